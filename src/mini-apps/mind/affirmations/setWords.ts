/** How many lines words of these widths take. */
function linesIn(width: number, words: readonly number[], gap: number) {
  let lines = 1;
  let end = -gap;
  for (const word of words) {
    end += gap + word;
    if (end <= width || end === word) continue;
    lines++;
    end = word;
  }
  return lines;
}

const FITS = [1, 0.9, 0.8, 0.7, 0.6];

/**
 * Finds how wide words must be set so that their lines are of much the same length, or a last word stands alone; and, if there are
 * more lines than have room, how much smaller.
 */
export function setWords(words: readonly number[], gap: number, lineHeight: number, room: number, height: number) {
  const sized = (fit: number) => words.map((word) => Math.min(room, word * fit));
  const fit = FITS.find((fit) => linesIn(room, sized(fit), gap * fit) * lineHeight * fit <= height) ?? 0.6;
  const set = sized(fit);
  const lines = linesIn(room, set, gap * fit);
  let width = Math.ceil(Math.max(...set)) + 1;
  while (width < room && linesIn(width - 1, set, gap * fit) > lines) width += 2;
  return { fit, width: Math.min(room, width) };
}
