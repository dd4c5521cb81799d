import { newPaint } from './brush';
import type { Letters } from './letters';
import { breakLines, characters } from './lines';
import { drawStill, paintStill, SHARP, type Still } from './still';

/** Breaks a text, as one paragraph, into lines for a canvas. Where lines are cut off, the last one ends in "…". */
export function wrapText(letters: Pick<Letters, 'width'>, text: string, maxWidth: number, maxLines = 3) {
  const fits = (line: string) => letters.width(line) <= maxWidth;
  const lines = breakLines(text, fits).filter(Boolean);
  if (lines.length <= maxLines) return lines;
  const last = characters(lines[maxLines - 1]);
  while (last.length > 1 && !fits(`${last.join('')}…`)) last.pop();
  return [...lines.slice(0, maxLines - 1), `${last.join('').trimEnd()}…`];
}

/** The same in lines of much the same length: no last word stands alone. */
export function evenLines(letters: Pick<Letters, 'width'>, text: string, widest: number, maxLines = 3) {
  let lines = wrapText(letters, text, widest, maxLines);
  for (let width = 0.95 * widest; lines.length > 1 && !lines.at(-1)?.endsWith('…'); width *= 0.95) {
    const narrower = wrapText(letters, text, width, maxLines);
    if (narrower.length > lines.length || narrower.at(-1)?.endsWith('…')) break;
    lines = narrower;
  }
  return lines;
}

export type LinesLook = {
  /** Of the font, in points. */
  size: number;
  /** From one line to the next, in sizes of the font. */
  leading: number;
  ink: string;
  /** In pixels a point. */
  detail?: number;
};

/** Centred lines as one picture, for `drawStamp`: their middle is at (0, 0). */
export function paintLines(letters: Letters, lines: readonly string[], { size, leading, ink, detail = SHARP }: LinesLook): Still {
  const wide = Math.max(0, ...lines.map(letters.width)) + size;
  const first = 0.34 * size - ((lines.length - 1) * leading * size) / 2;
  const high = ((lines.length - 1) * leading + 2.2) * size; // letters and emoji reach beyond their line
  // On whole pixels, or each line would lose its sharpness on the way into the picture.
  const whole = (length: number) => Math.round(length * detail) / detail;
  const [left, top] = [whole(-wide / 2), whole(first - 1.5 * size)];
  const plain = newPaint();
  return paintStill(
    [left, top, wide, high],
    (canvas) => {
      for (const [i, text] of lines.entries()) {
        const line = letters.paint(text, ink, detail);
        const { x, y } = line.place;
        canvas.save();
        canvas.translate(whole(x - letters.width(text) / 2) - x, whole(y + first + i * leading * size) - y);
        drawStill(canvas, line, plain);
        canvas.restore();
        line.image.dispose();
      }
    },
    detail,
  );
}
