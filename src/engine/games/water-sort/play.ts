import { create } from 'zustand';
import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { isWhole, type Move, type Stack, taken } from '../../shared/stacks/stacks';
import type { Size } from './levels';
import { ROOM } from './waters';

type Glasses = readonly Stack[];
/** What is kept besides: the flowers of earlier shelves, by their water. */
export type Own = { flowers: readonly number[] };
export type WaterPuzzle = ReturnType<typeof usePuzzle<Size, Glasses, Move, Glasses, unknown, Own>>;

type Answer = {
  onLift: (up: boolean) => void;
  /** A glass that has nothing to give is touched. */
  onTouch: (glass: number) => void;
};

/** A shelf of glasses under somebody's hands. */
export function newPlay(puzzle: WaterPuzzle, answer: Answer) {
  /** The glass that is lifted, or -1. */
  const lifted = create(() => ({ glass: -1 }));
  const { now } = puzzle;
  puzzle.listen(() => lifted.setState({ glass: -1 }));
  puzzle.use.subscribe(({ hints }, before) => {
    if (hints.length && hints !== before.hints) lifted.setState({ glass: hints[0].move?.[0] ?? -1 });
  });

  const lift = (glass: number) => {
    if (glass === lifted.getState().glass && !now().hints.length) return;
    puzzle.endHint();
    lifted.setState({ glass });
    answer.onLift(glass >= 0);
  };

  const fits = (from: number, to: number) => {
    const glasses = now().table;
    return from >= 0 && to >= 0 && from !== to ? taken(glasses[from], glasses[to], ROOM) : 0;
  };

  const pour = (from: number, to: number) => puzzle.move([from, to, fits(from, to)]);

  return {
    puzzle,
    lifted,
    fits,
    pour,
    lift,
    /** A tap: lifts a glass, pours the lifted one into this, or sets it down again. */
    touch(glass: number) {
      const { glass: up } = lifted.getState();
      if (glass === up) return lift(-1);
      if (pour(up, glass)) return;
      const waters = now().table[glass];
      if (waters.length && !isWhole(waters, ROOM)) return lift(glass);
      lift(-1);
      answer.onTouch(glass);
    },
  };
}

export type Player = ReturnType<typeof newPlay>;
