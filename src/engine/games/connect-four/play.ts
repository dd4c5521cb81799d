import { create } from 'zustand';
import type { Rand } from '@/kit/numbers/random';
import { ponder } from '../../shared/rival/ponder';
import { afterWin, type Guest, MINDS, NAMES } from '../../shared/rival/rivals';
import { weigh } from '../../shared/rival/weigh';
import { type FourGame, movesOf, readSaved, type Saved, turnOf } from './game';
import { boardFor, CELLS, cellsOf, fourIn, heightOf, ROWS, type Side } from './rules';
import { findSlip } from './slip';
import type { Change, Turn } from './world';

export type Play = {
  saved: Saved;
  cells: readonly number[];
  /** All discs in a row of four. */
  four: readonly number[];
  /** Who has won, if somebody has; -1 if the board is full. */
  winner?: Side | -1;
  /** The cell of the disc with which you have lost, if one of the three has won. */
  slip?: number;
  /** What a screen reader announces. */
  says: string;
};

type Answer = { show: (change: Change) => void; onComplete: () => void };

function stateOf({ game, seat }: Saved): Pick<Play, 'cells' | 'four' | 'winner' | 'slip'> {
  const moves = movesOf(game);
  const cells = cellsOf(moves, game.first) ?? [];
  const four = fourIn(cells);
  const winner = four.length ? (cells[four[0]] as Side) : moves.length === CELLS ? -1 : undefined;
  return { cells, four, winner, slip: winner === 1 && seat.guest !== 'friend' ? findSlip(moves, game.first) : undefined };
}

/** Who has the next disc. */
export function turnIn({ saved, winner }: Pick<Play, 'saved' | 'winner'>): Turn {
  if (winner !== undefined) return { side: -1, paw: false };
  const side = turnOf(saved.game);
  return { side, paw: side === 1 && saved.seat.guest !== 'friend' };
}

const ARMS: readonly Guest[] = ['dog', 'cat', 'owl'];
/** Whose arm reaches for the discs opposite; a friend has their own. */
export const armOf = ({ saved }: Pick<Play, 'saved'>) => ARMS.indexOf(saved.seat.guest);

/** A game under somebody's hands. */
export function newPlay(kept: Saved, keep: (saved: Saved) => void, random: Rand, { show, onComplete }: Answer) {
  const first = readSaved(kept);
  const play = create<Play>(() => ({ saved: first, ...stateOf(first), says: '' }));
  let stop = () => {};
  /** Who was asked over after a game: they sit down when the discs have fallen. */
  let asked: Guest | undefined;

  const put = (next: Partial<Saved>, says: string) => {
    const saved = { ...play.getState().saved, ...next };
    play.setState({ saved, ...stateOf(saved), says });
    keep(saved);
  };
  /** The one opposite thinks, if it is their turn. */
  const ask = () => {
    stop();
    stop = () => {};
    const { saved } = play.getState();
    const { guest } = saved.seat;
    if (guest === 'friend' || !turnIn(play.getState()).paw) return;
    stop = ponder(weigh(boardFor(guest, movesOf(saved.game), saved.game.first), MINDS[guest], random), (column) => set(column));
  };

  const set = (column: number) => {
    const { saved, cells } = play.getState();
    const { game, seat } = saved;
    const side = turnOf(game);
    const row = heightOf(cells, column);
    const names = seat.guest === 'friend' ? ['Star', 'Ring'] : ['You', `The ${NAMES[seat.guest].toLowerCase()}`];
    put({ game: { ...game, moves: game.moves + column }, left: turnIn(play.getState()).paw ? saved.left : undefined }, '');
    const { four, winner, slip } = play.getState();
    const end = winner === undefined ? '' : winner < 0 ? ' The board is full.' : ' Four in a row!';
    const began = slip === undefined ? '' : ` It began with yours in column ${Math.floor(slip / ROWS) + 1}, row ${(slip % ROWS) + 1}.`;
    play.setState({ says: `${names[side]}: column ${column + 1}, row ${row + 1}.${end}${began}` });
    show({ how: 'drop', drop: { side, column, row, four, slip }, turn: turnIn(play.getState()) });
    ask();
  };
  const showAll = () => {
    const now = play.getState();
    show({ how: 'set', cells: now.cells, four: now.four, slip: now.slip, turn: turnIn(now), guest: armOf(now) });
  };

  return {
    play,
    /** Lets the one opposite begin, or go on. */
    ask,
    stop: () => stop(),
    /** A disc of whoever sits on this side. Tells whether it may fall there. */
    drop(column: number) {
      const now = play.getState();
      const turn = turnIn(now);
      if (turn.side < 0 || turn.paw) return false;
      const full = heightOf(now.cells, column) === ROWS;
      if (full) play.setState({ says: `Column ${column + 1} is full.` });
      else set(column);
      return !full;
    },
    /** All discs have hailed out of the board: the next game. Who has lost begins. */
    pull() {
      const { saved, winner } = play.getState();
      const { seat, game } = saved;
      const next = asked ? { guest: asked, won: 0 } : winner === 0 ? afterWin(seat) : seat;
      asked = undefined;
      const first: Side = winner === 0 || (winner === -1 && !game.first) ? 1 : 0;
      const chair = next.guest === seat.guest ? '' : ` The ${NAMES[next.guest].toLowerCase()} takes the chair.`;
      if (winner !== undefined) onComplete();
      const left = game.moves ? { game, seat } : saved.left;
      put({ game: { moves: '', first }, seat: next, pulled: true, left }, `The board is empty.${chair}`);
      show({ how: 'turn', turn: turnIn(play.getState()), guest: armOf(play.getState()) });
      ask();
    },
    /** Back to your last turn, to the disc with which a lost game began, or to the game before. */
    undo() {
      stop();
      asked = undefined;
      const { saved, slip = -1 } = play.getState();
      const { game, left, seat } = saved;
      if (canTake(game, seat.guest)) {
        const isYours = (before: FourGame) => !turnOf(before) && cellsOf(movesOf(before), before.first)?.[slip] !== 0;
        let moves = game.moves.slice(0, -1);
        while (seat.guest !== 'friend' && !isYours({ ...game, moves })) moves = moves.slice(0, -1);
        put({ game: { ...game, moves } }, 'Taken back.');
      } else if (left) put({ ...left, left: undefined }, 'The game before is back.');
      else return;
      showAll();
      ask();
    },
    /** Somebody else sits down, and plays on; if the game was over, the discs fall for a new one. */
    invite(guest: Guest) {
      stop();
      if (play.getState().winner !== undefined) {
        asked = guest;
        return show({ how: 'pull' });
      }
      put({ seat: { guest, won: 0 } }, `${guest === 'friend' ? 'A friend' : `The ${NAMES[guest].toLowerCase()}`} sits down.`);
      showAll();
      ask();
    },
  };
}

/** Whether a move of yours can be taken back. */
const canTake = ({ moves, first }: FourGame, guest: Guest) => moves.length > (guest === 'friend' ? 0 : first);
export const canGoBack = ({ saved: { game, left, seat } }: Play) => canTake(game, seat.guest) || left !== undefined;
