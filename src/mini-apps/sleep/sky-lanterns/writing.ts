import type { Letters } from '@/kit/canvas/letters';
import { breakLines } from '@/kit/canvas/lines';
import type { Still } from '@/kit/canvas/still';
import { paintLines } from '@/kit/canvas/written';
import { WRITING } from './lantern';

/** Of the font, in points: the words are painted so, and drawn as small as their lantern asks. */
export const HAND = 16;
const LEADING = 1.2;
/** Widths of the lines that are tried, in sizes of the font: the longer a wish, the smaller its words. */
const WIDTHS = [4.5, 6, 7.5, 9, 11, 13, 16];

/** A wish as it stands on its paper, in any script. */
export function writeOnPaper(letters: Letters, wish: string): Still | undefined {
  if (!wish) return undefined;
  const longestWord = Math.max(...wish.split(/\s+/).map(letters.width)) / HAND;
  const tries = WIDTHS.map((width) => breakLines(wish, (line) => letters.width(line) <= width * HAND));
  const fits = (lines: string[], i: number) =>
    longestWord <= WIDTHS[i] && lines.length * LEADING <= (WIDTHS[i] * WRITING.height) / WRITING.width;
  const lines = tries.find(fits) ?? tries[tries.length - 1];
  return paintLines(letters, lines, { size: HAND, leading: LEADING, ink: '#6B2E12', detail: 2 });
}
