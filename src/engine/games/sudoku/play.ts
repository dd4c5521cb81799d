import { create } from 'zustand';
import { dayKey } from '@/kit/time/days';
import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { type Board, type Move, serveTea, type Tea } from './game';
import type { Lit } from './hint';
import { PENCIL } from './places';
import type { Grade, Puzzle } from './puzzle';

export type SudokuPuzzle = ReturnType<typeof usePuzzle<Grade, Puzzle, Move, Board, Lit, Tea>>;

export type Held = {
  x: number;
  y: number;
  digit: number;
  over: number;
  /** Where it was taken up, on the board. */
  from?: number;
};

/** What is under somebody's eyes and thumbs, besides the board. */
export type Eye = {
  chosen: number;
  /** Whether numbers are noted instead of laid. */
  writing: boolean;
  pressed: number;
  /** The number whose tiles shine, when there is no cell to lay it into. */
  lit: number;
};
const OPEN: Eye = { chosen: -1, writing: false, pressed: -1, lit: 0 };

/** A board under somebody's hands. */
export function newPlay(puzzle: SudokuPuzzle) {
  const eye = create<Eye>(() => OPEN);
  /** What hangs at the finger; apart, because it changes with every frame. */
  const hand = create<{ held?: Held }>(() => ({}));
  const { now, move } = puzzle;

  puzzle.listen(({ by, done, own }) => {
    if (by === 'open') eye.setState(OPEN);
    if (by === 'move' && done) puzzle.remember(serveTea(own, dayKey()));
  });
  puzzle.use.subscribe(({ hints }, before) => {
    if (hints.length && hints !== before.hints) eye.setState({ chosen: hints[0].lit?.choose ?? -1 });
  });

  const write = () => {
    const { writing } = eye.getState();
    eye.setState({ writing: !writing });
    puzzle.say(writing ? 'Numbers are put in.' : 'Numbers are noted.');
  };
  /** Lays a digit into a cell; the same once more takes it out. */
  const put = (digit: number, cell = eye.getState().chosen) =>
    cell >= 0 && move(['lay', cell, now().table.cells[cell] === digit ? 0 : digit]);
  const noteDown = (digit: number) => {
    const { chosen } = eye.getState();
    return chosen >= 0 && move(['note', chosen, digit]);
  };

  return {
    puzzle,
    eye,
    hand,
    choose(chosen: number) {
      puzzle.endHint();
      eye.setState({ chosen, lit: 0 });
    },
    press: (pressed: number) => eye.setState({ pressed }),
    hold: (held?: Held) => hand.setState({ held }),
    put,
    note: noteDown,
    /** A key of the rack. */
    strike(key: number) {
      if (key === PENCIL) return write();
      const { writing, chosen } = eye.getState();
      if (chosen < 0 || now().table.given[chosen]) eye.setState({ chosen: -1, lit: key + 1 });
      else if (writing) noteDown(key + 1);
      else put(key + 1);
    },
    carry: (from: number, to = -1) => move(['carry', from, to]),
  };
}

export type Player = ReturnType<typeof newPlay>;
