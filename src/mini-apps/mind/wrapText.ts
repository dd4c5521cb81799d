import type { Letters } from '@/kit/canvas/letters';
import { breakLines } from '@/kit/canvas/lines';

/** Breaks a text into lines for a canvas and keeps its paragraphs. Where lines are cut off, "…" stands for the last word. */
export function wrapText(letters: Pick<Letters, 'width'>, text: string, maxWidth: number, maxLines = 99) {
  const fits = (line: string) => letters.width(line) <= maxWidth;
  const lines = text.split('\n').flatMap((paragraph) => breakLines(paragraph, fits));
  while (lines.length > 1 && lines.at(-1) === '') lines.pop();
  if (lines.length <= maxLines) return lines;
  const shown = lines.slice(0, maxLines);
  return shown.map((line, i) => (i < maxLines - 1 ? line : `${line.replace(/\s*\S+$/, '')}…`));
}
