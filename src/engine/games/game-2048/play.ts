import { create } from 'zustand';
import { after, boardsOf, lastSlide, newGame, numberOf, type Record2048, type Saved, type Step, tell, withStep } from './game';
import { type Board, isStuck, slide, smallest, type Way } from './rules';
import type { Change } from './world';

export type Play = {
  saved: Saved;
  game: Record2048;
  /** All boards of this game, the last one is the one that stands. */
  boards: readonly Board[];
  /** What a screen reader announces. */
  says: string;
};

/** From 512 on a visit has brought something; 2048 is the top of the pyramid. */
const COMPLETE = 9;
export const TOP = 11;

type Answer = {
  /** What the board shall show. */
  show: (change: Change) => void;
  onComplete: () => void;
  onTop: (breaths: number) => void;
};

export const boardOf = ({ boards }: Pick<Play, 'boards'>) => boards[boards.length - 1];

/** A game under somebody's hands. */
export function newPlay(kept: Saved, keep: (saved: Saved) => void, seed: () => number, { show, onComplete, onTop }: Answer) {
  const begun = boardsOf(kept.game);
  const first = begun && kept.game ? kept.game : newGame(seed());
  const play = create<Play>(() => ({ saved: { ...kept, game: first }, game: first, boards: begun ?? [first.from], says: '' }));

  const put = (next: Pick<Play, 'game' | 'boards' | 'says'>, more: Partial<Saved> = {}) => {
    const saved = { ...play.getState().saved, ...more, game: next.game };
    play.setState({ ...next, saved });
    keep(saved);
  };

  const step = (what: Step, board: Board, says: string, more?: Partial<Saved>) => {
    const now = play.getState();
    const { told } = now.saved;
    put({ ...withStep(now.game, now.boards, what, board), says }, { ...more, told: Math.max(told, board.tallest) });
    if (told < COMPLETE && board.tallest >= COMPLETE) onComplete();
    if (told < TOP && board.tallest >= TOP) onTop(board.breaths);
  };

  return {
    play,
    swipe(way: Way) {
      const before = boardOf(play.getState());
      const board = after(before, way);
      if (!board) {
        play.setState({ says: 'Nothing moves that way.' });
        return show({ how: 'refuse' });
      }
      const slid = slide(before.cells, way);
      const stuck = isStuck(board.cells) ? ' Nothing slides any more. Breathe out, and the smallest blocks go.' : '';
      step(way, board, tell(before.cells, slid.cells, board.cells) + stuck);
      show({ how: 'slide', way, to: slid.to, cells: board.cells, tallest: board.tallest });
    },
    /** The smallest blocks are blown away; with a longer breath the next ones too. */
    blow(longer: boolean) {
      const before = boardOf(play.getState());
      const board = after(before, longer ? 'longer' : 'breath');
      if (!board) return;
      step(longer ? 'longer' : 'breath', board, `All ${numberOf(smallest(before.cells))}s are blown away.`, { breathed: true });
      show({ how: 'blow', cells: board.cells });
    },
    undo() {
      const { boards, game, saved } = play.getState();
      const { left } = saved;
      const way = lastSlide(game);
      const before = boards.length > 1 ? undefined : boardsOf(left);
      if (boards.length > 1) put({ game: { ...game, steps: game.steps.slice(0, -1) }, boards: boards.slice(0, -1), says: 'Taken back.' });
      else if (left && before) {
        put({ game: left, boards: before, says: 'The game before is back.' }, { left: undefined, told: before[before.length - 1].tallest });
      } else return;
      const { cells, tallest } = boardOf(play.getState());
      show({ how: 'back', cells, tallest, to: boards.length > 1 && way ? slide(cells, way).to : undefined });
    },
    /** All is blown away for a new game. Until that has begun, the old one can be taken back. */
    fresh() {
      const { game } = play.getState();
      const next = newGame(seed());
      put({ game: next, boards: [next.from], says: 'A new game.' }, { left: game, told: 0 });
      show({ how: 'sweep', cells: next.from.cells, tallest: next.from.tallest });
    },
  };
}

export type Player = ReturnType<typeof newPlay>;

export const canGoBack = ({ boards, saved: { left } }: Pick<Play, 'boards' | 'saved'>) => boards.length > 1 || left !== undefined;
