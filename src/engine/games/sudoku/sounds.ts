import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { SudokuPuzzle } from './play';
import type { SudokuEvent } from './world';

/** Notes that sound well in any order. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

export const SUDOKU_SOUNDS = [
  'wood-place',
  'tick',
  'tap',
  'brush',
  'back',
  'stone-place',
  'bell-soft',
  'chime',
  ...variants('kalimba', KALIMBA),
];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>;

/** Lets the board be heard and felt. Tiles that sink ring from low to high, by where they lie. */
export function answer(event: SudokuEvent, { play, note, feel }: Tell) {
  if (event.what === 'click') {
    play('wood-place', { volume: 0.55, rate: 1.15 });
    feel('rigid');
  } else if (event.what === 'sink') {
    note('kalimba', KALIMBA[(Math.floor(event.n / 9) + (event.n % 9)) % KALIMBA.length], { volume: 0.32 });
    feel('soft');
  } else if (event.what === 'sheen') {
    play('chime', { volume: 0.5 });
  } else if (event.what === 'cup') {
    play('stone-place', { volume: 0.6, rate: 1.3 });
    feel('medium');
  }
}

/** What a hand does on the board besides laying a tile, which is heard when it lands. */
export function answerMove({ by, moves }: Pick<ReturnType<SudokuPuzzle['now']>, 'by' | 'moves'>, { play, feel }: Tell) {
  if (by === 'open') return;
  const [how, , what] = moves[moves.length - 1] ?? [];
  const notes = by === 'move' && how === 'note';
  if (by === 'move' && !notes && (how === 'lay' ? what !== 0 : what !== -1)) return;
  if (notes) play('brush', { volume: 0.35, rate: 1.6 });
  else play('back', { volume: 0.4 });
  feel('light');
}
