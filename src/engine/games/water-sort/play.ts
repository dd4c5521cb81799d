import { create } from 'zustand';
import { isSorted, isWhole, type Move, moved, movesFrom, type Stack, taken } from '../../shared/stacks/stacks';
import { glassesOf, NOTHING, newShelf, readShelf, type Saved, type Shelf, sizeAfter, tell } from './game';
import { type Hint, hintFor } from './hint';
import { SIZES, type Size } from './levels';
import { ROOM } from './waters';

export type Play = {
  saved: Saved;
  shelf: Shelf;
  glasses: readonly Stack[];
  /** The glass that is lifted, or -1. */
  chosen: number;
  hint?: Hint;
  /** What a screen reader announces. */
  says: string;
};

/** What the player's moves look and sound like. */
type Answer = {
  onPour: (pour: Move, kind: number, back: boolean) => void;
  onLift: (up: boolean) => void;
  /** A glass that has nothing to give is touched. */
  onTouch: (glass: number) => void;
  onShelf: (glasses: readonly Stack[]) => void;
  onSorted: () => void;
};

/** A shelf of glasses under somebody's hands. */
export function newPlay(kept: Saved, keep: (saved: Saved) => void, answer: Answer) {
  const saved = withShelf(kept);
  const play = create<Play>(() => ({ saved, ...stand(saved), chosen: -1, says: '' }));
  if (saved !== kept) keep(saved);

  const put = (pours: readonly Move[], says: string) => {
    const { saved: before, shelf } = play.getState();
    const after = { ...before, shelves: { ...before.shelves, [before.size]: { ...shelf, pours } } };
    play.setState({ saved: after, ...stand(after), chosen: -1, hint: undefined, says });
    keep(after);
  };

  const open = (after: Saved) => {
    play.setState({ saved: after, ...stand(after), chosen: -1, hint: undefined, says: 'Other glasses.' });
    keep(after);
    answer.onShelf(play.getState().glasses);
  };

  const lift = (chosen: number) => {
    const { chosen: before, hint } = play.getState();
    if (chosen === before && !hint) return;
    play.setState({ chosen, hint: undefined });
    answer.onLift(chosen >= 0);
  };

  const fits = (from: number, to: number) => {
    const { glasses } = play.getState();
    return from >= 0 && to >= 0 && from !== to ? taken(glasses[from], glasses[to], ROOM) : 0;
  };

  const pour = (from: number, to: number) => {
    const count = fits(from, to);
    if (!count) return false;
    const { glasses, shelf } = play.getState();
    const move: Move = [from, to, count];
    const after = moved(glasses, move);
    put([...shelf.pours, move], tell(move, after));
    answer.onPour(move, after[to][after[to].length - 1], false);
    if (isSorted(after, ROOM)) answer.onSorted();
    return true;
  };

  const takeBack = () => {
    const { shelf, glasses } = play.getState();
    const last = shelf.pours.at(-1);
    if (!last || isSorted(glasses, ROOM)) return false;
    const [from, to, count] = last;
    put(shelf.pours.slice(0, -1), 'Taken back.');
    answer.onPour([to, from, count], glasses[to][glasses[to].length - 1], true);
    return true;
  };

  return {
    play,
    fits,
    pour,
    lift,
    /** A tap: lifts a glass, pours the lifted one into this, or sets it down again. */
    touch(glass: number) {
      const { chosen } = play.getState();
      if (glass === chosen) return lift(-1);
      if (pour(chosen, glass)) return;
      const { glasses } = play.getState();
      if (glasses[glass].length && !isWhole(glasses[glass], ROOM)) return lift(glass);
      lift(-1);
      answer.onTouch(glass);
    },
    undo() {
      if (takeBack()) return;
      const { saved: now } = play.getState();
      if (now.left && canGoBack(play.getState())) open({ ...now, left: undefined, shelves: { ...now.shelves, [now.size]: now.left } });
    },
    hint() {
      const hint = hintFor(play.getState().shelf);
      play.setState({ hint, chosen: hint?.pour?.[0] ?? -1 });
    },
    /** Does what the hint says. */
    follow() {
      const { hint } = play.getState();
      if (hint?.pour) pour(hint.pour[0], hint.pour[1]);
      for (let n = 0; n < (hint?.back ?? 0); n++) takeBack();
    },
    next() {
      const { saved: now, shelf } = play.getState();
      open(withOpen(now, sizeAfter(now.size, shelf.n)));
    },
    /** The shelf of another size as it was left; another shelf of the same size. */
    turnTo(size: Size) {
      const { saved: now, shelf, glasses } = play.getState();
      if (size !== now.size || isSorted(glasses, ROOM)) return open(withOpen(now, size));
      const left = shelf.pours.length ? shelf : undefined;
      open({ ...now, left, shelves: { ...now.shelves, [size]: newShelf(size, shelf.n + 1) } });
    },
  };
}

export type Player = ReturnType<typeof newPlay>;

/** Even another shelf can be taken back, as long as nothing was poured there. */
export const canGoBack = ({ shelf, saved: { left } }: Pick<Play, 'shelf' | 'saved'>) =>
  shelf.pours.length > 0 || readShelf(left) !== undefined;

/** Whether nothing can be poured that would change anything. */
export const isStuck = ({ glasses }: Pick<Play, 'glasses'>) => !isSorted(glasses, ROOM) && !movesFrom(glasses, ROOM).length;

/** The shelf of a size that was begun, or the one after it. */
function withOpen(saved: Saved, size: Size): Saved {
  const begun = readShelf(saved.shelves[size]);
  const sorted = begun && isSorted(glassesOf(begun) ?? [], ROOM);
  const shelf = begun && !sorted ? begun : newShelf(size, begun ? begun.n + 1 : 0);
  return { size, shelves: { ...saved.shelves, [size]: shelf } };
}

function stand({ size, shelves }: Saved) {
  const shelf = shelves[size] as Shelf;
  return { shelf, glasses: glassesOf(shelf) ?? shelf.mixed };
}

/** What was kept, with a shelf to play on. */
function withShelf(kept: Saved): Saved {
  if (!SIZES.includes(kept.size)) return withOpen(NOTHING, NOTHING.size);
  return readShelf(kept.shelves[kept.size]) ? kept : withOpen(kept, kept.size);
}
