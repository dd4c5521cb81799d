import { create } from 'zustand';
import type { Rand } from '@/kit/numbers/random';
import { HURRIED_MS } from '@/kit/touch/gate';
import { isThought, think } from '../thinking/think';
import { ponder } from './ponder';
import { afterWin, FIRST_SEAT, type Guest, isSeat, NAMES, type Seat } from './rivals';
import type { MatchRules, Played, Side } from './rules';

export type KeptMatch<Move, Own> = {
  game: Played<Move>;
  seat: Seat;
  /** The game before, until it is taken back, and who sat there. */
  left?: { game: Played<Move>; seat: Seat };
  /** Moves that were taken back, the next one first: one can go there again until another one is made. */
  ahead?: readonly Move[];
  /** What the game keeps besides. */
  own: Own;
};

export type MatchNow<Move, Table, Own> = Played<Move> & {
  table: Table;
  /** What lay there after each move, the beginning first and `table` last. */
  past: readonly Table[];
  /** The same, and on through what was taken back. */
  line: readonly Table[];
  seat: Seat;
  turn?: Side;
  /** Whether one of the three has to move: your hands rest. */
  thinks: boolean;
  over: boolean;
  winner?: Side;
  /** Your move with which a lost game began, once it is found. */
  tipped?: number;
  /** Your move that was heard, and waits until the last one has come to rest. Let it be seen. */
  waits?: Move;
  /** How it came to what lies there now: `start` is as it was found when the game opened, `guest` is somebody else in the chair. */
  by: 'start' | 'move' | 'undo' | 'again' | 'guest';
  canUndo: boolean;
  /** The game before, and who sat there. */
  left?: { game: Played<Move>; seat: Seat };
  own: Own;
  /** What a screen reader announces. */
  says: string;
};

const last = <Item>(list: readonly Item[]) => list[list.length - 1];

/** A game against somebody. `own` is what the game keeps besides, as it is in the beginning. */
export function newMatch<Move, Table, Own extends object>(
  rules: MatchRules<Move, Table>,
  kept: Partial<KeptMatch<Move, Own>>,
  keep: (kept: KeptMatch<Move, Own>) => void,
  own: Own,
  random: Rand = Math.random,
) {
  type Now = MatchNow<Move, Table, Own>;
  const { turnOf, winnerOf } = rules;

  /** Nothing if it was never a game. */
  const replay = ({ moves, first, on }: Played<Move>) => {
    const past = [rules.begin(first, on)];
    for (const move of moves) {
      const after = turnOf(last(past)) === undefined ? undefined : rules.after(last(past), move);
      if (after === undefined) return;
      past.push(after);
    }
    return past;
  };
  const isGame = (game: Partial<Played<Move>> | undefined): game is Played<Move> => {
    try {
      return (game?.first === 0 || game?.first === 1) && Array.isArray(game.moves) && replay(game as Played<Move>) !== undefined;
    } catch {
      return false;
    }
  };
  const firstWith = (guest: Guest, usual: Side) => rules.firstWith?.(guest, usual) ?? usual;
  const seat = isSeat(kept.seat) ? kept.seat : FIRST_SEAT;
  let saved: KeptMatch<Move, Own> = {
    game: isGame(kept.game) ? kept.game : { moves: [], first: firstWith(seat.guest, 0) },
    seat,
    left: isGame(kept.left?.game) && isSeat(kept.left.seat) ? kept.left : undefined,
    own: { ...own, ...kept.own },
  };
  /** What lay there before it was taken back. */
  let back: readonly Table[] = [];
  const { ahead } = kept;
  if (Array.isArray(ahead) && ahead.length && isGame(kept.game)) {
    const line = { ...kept.game, moves: [...kept.game.moves, ...ahead] };
    if (isGame(line)) {
      saved = { ...saved, ahead };
      back = (replay(line) ?? []).slice(kept.game.moves.length + 1);
    }
  }

  /** Back to where it was your turn before, or with a friend one move; further to where a lost game tipped. Nothing if there is no such place. */
  const placeBefore = ({ past, seat: { guest }, tipped }: Pick<Now, 'past' | 'seat' | 'tipped'>) => {
    if (guest === 'friend') return past.length > 1 ? past.length - 2 : undefined;
    for (let at = tipped ?? past.length - 2; at >= 0; at--) if (turnOf(past[at]) === 0) return at;
  };
  const stand = (past: readonly Table[], by: Now['by'], says: string): Now => {
    const table = last(past);
    const turn = turnOf(table);
    const over = turn === undefined;
    const winner = over ? winnerOf(table) : undefined;
    const now = { ...saved.game, table, past, line: [...past, ...back], seat: saved.seat, turn, over, winner, by, says };
    const canUndo = placeBefore(now) !== undefined || saved.left !== undefined;
    return { ...now, thinks: turn === 1 && saved.seat.guest !== 'friend', canUndo, left: saved.left, own: saved.own };
  };

  /** Where a lost game tipped. */
  const lookBack = ({ winner, seat: { guest } }: Now) => (winner === 1 && guest !== 'friend' ? rules.tipped?.(saved.game) : undefined);
  const withTipped = (now: Now): Now => {
    const tipped = lookBack(now);
    return isThought(tipped) ? now : { ...now, tipped };
  };

  const use = create<Now>(() => withTipped(stand(replay(saved.game) ?? [], 'start', '')));
  const now = use.getState;

  let awake = false;
  /** Whether the picture is still behind: what was moved has not come to rest. */
  let moving = false;
  /** When a hand made its last move. */
  let movedAt = 0;
  /** What the one opposite has made up their mind to do meanwhile. */
  let answer: Move | undefined;
  /** Who was asked over after a game: they sit down with the next one. */
  let asked: Guest | undefined;

  let stopThinking = () => {};
  /** Whoever sits opposite thinks, if it is their turn; and the long look back at a lost game is taken. */
  const thinkOn = () => {
    stopThinking();
    if (!awake) return;
    const { thinks, table, seat, tipped } = now();
    const back = tipped === undefined ? lookBack(now()) : undefined;
    if (isThought(back)) stopThinking = think(back, (found) => use.setState({ tipped: found }));
    if (!thinks || seat.guest === 'friend') return;
    stopThinking = ponder(rules.mind(seat.guest, { ...saved.game, table }, random), (move) => {
      if (moving) answer = move;
      else set(move);
    });
  };

  const put = (next: Partial<KeptMatch<Move, Own>>, past: readonly Table[], by: Now['by'], says: string) => {
    answer = undefined;
    moving = by === 'move';
    saved = { ...saved, ahead: undefined, ...next };
    if (!saved.ahead) back = [];
    // What was there before, and is not any more, has to go.
    use.setState({ winner: undefined, tipped: undefined, waits: undefined, ...withTipped(stand(past, by, says)) });
    keep(saved);
    thinkOn();
  };

  const set = (move: Move) => {
    const { table, past, turn, seat } = now();
    const after = turn === undefined ? undefined : rules.after(table, move);
    if (after === undefined || turn === undefined) return false;
    const who = seat.guest === 'friend' ? rules.sides[turn] : turn ? `The ${NAMES[seat.guest].toLowerCase()}` : 'You';
    const game = { ...saved.game, moves: [...saved.game.moves, move] };
    put({ game }, [...past, after], 'move', rules.tell(who, move, after));
    return true;
  };

  /** Stands at one of the places of the line, from which one can go on to the others. */
  const standAt = (at: number, says: string) => {
    const { line } = now();
    const moves = [...saved.game.moves, ...(saved.ahead ?? [])];
    back = line.slice(at + 1);
    put({ game: { ...saved.game, moves: moves.slice(0, at) }, ahead: moves.slice(at) }, line.slice(0, at + 1), 'undo', says);
  };

  return {
    /** Follows it in a component. */
    use,
    now,
    /** Tells of every other table that lies there, and of whoever sits down. Gives the way to stop. */
    listen: (onChange: (now: Now, before: Now) => void) =>
      use.subscribe((now, before) => now.past !== before.past && onChange(now, before)),
    /** Your move, or your friend's. One that comes before the last one has come to rest waits for that. False if it can't be done. */
    move(move: Move) {
      const { thinks, table, over } = now();
      if (moving && performance.now() - movedAt < HURRIED_MS) return true; // the second tap of a double tap is no move
      if (thinks || over) return false;
      if (!moving) {
        movedAt = performance.now();
        return set(move);
      }
      if (rules.after(table, move) === undefined) return false;
      use.setState({ waits: move });
      return true;
    },
    /** To be called when what was moved has come to rest, after each move: then the next one follows. */
    settled() {
      moving = false;
      const { waits } = now();
      const next = answer ?? waits;
      answer = undefined;
      if (waits !== undefined) use.setState({ waits: undefined });
      if (next !== undefined) set(next);
    },
    /** Back to your last turn, to where a lost game tipped, or to the game before. */
    undo() {
      const at = placeBefore(now());
      const { left } = saved;
      asked = undefined;
      if (at !== undefined) standAt(at, 'Taken back.');
      else if (left) put({ ...left, left: undefined }, replay(left.game) ?? [], 'undo', 'The game before is back.');
    },
    /** Back or forth to where so many moves have been made, or to the nearest place where one can go on. */
    goTo(moves: number) {
      const { line, past, seat } = now();
      const on = moves < past.length - 1 ? -1 : 1;
      const fits = (at: number) => seat.guest === 'friend' || turnOf(line[at]) !== 1;
      for (let off = 0; off < line.length; off++) {
        const at = [moves + on * off, moves - on * off].find((one) => line[one] !== undefined && fits(one));
        if (at !== undefined) return standAt(at, `After ${at} ${at === 1 ? 'move' : 'moves'}.`);
      }
    },
    /** The next game, once the board is cleared. Who has lost begins; who was beaten twice makes room for the next. `on` names another table. */
    again(on = saved.game.on) {
      const { winner, over } = now();
      const { seat, game } = saved;
      const next = asked ? { guest: asked, won: 0 } : winner === 0 ? afterWin(seat) : seat;
      asked = undefined;
      const usual: Side = winner === 0 || (over && winner === undefined && !game.first) ? 1 : 0;
      const played = { moves: [], first: firstWith(next.guest, usual), on };
      const chair = next.guest === seat.guest ? '' : ` The ${NAMES[next.guest].toLowerCase()} sits down.`;
      const left = game.moves.length ? { game, seat } : saved.left;
      put({ game: played, seat: next, left }, [rules.begin(played.first, on)], 'again', rules.fresh + chair);
    },
    /** Somebody else sits down and plays on. After a game they wait until the board is cleared. */
    invite(guest: Guest) {
      if (now().over) asked = guest;
      else
        put(
          { seat: { guest, won: 0 } },
          [...now().past],
          'guest',
          `${guest === 'friend' ? 'A friend' : `The ${NAMES[guest].toLowerCase()}`} sits down.`,
        );
    },
    /** Lets the one opposite begin, or go on; gives the way to let them rest. */
    wake() {
      awake = true;
      thinkOn();
      return () => {
        awake = false;
        stopThinking();
      };
    },
    /** Keeps something of the game's own. */
    remember(more: Partial<Own>) {
      saved = { ...saved, own: { ...saved.own, ...more } };
      use.setState({ own: saved.own });
      keep(saved);
    },
    /** Lets a screen reader announce something. */
    say: (says: string) => use.setState({ says }),
  };
}
