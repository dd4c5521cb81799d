/** The words in pieces that stay on one line: a lone "I" at its end would look lost. Each word comes with its place in the text. */
export function piecesOf(words: readonly string[]) {
  const pieces: { word: string; i: number }[][] = [];
  words.forEach((word, i) => {
    if (/^“?I$/.test(words[i - 1] ?? '')) pieces.at(-1)?.push({ word, i });
    else pieces.push([{ word, i }]);
  });
  return pieces;
}

/** How many lines pieces of these widths take. */
function linesIn(width: number, pieces: readonly number[], gap: number) {
  let lines = 1;
  let end = -gap;
  for (const piece of pieces) {
    end += gap + piece;
    if (end <= width || end === piece) continue;
    lines++;
    end = piece;
  }
  return lines;
}

const FITS = [1, 0.9, 0.8, 0.7, 0.6];

/**
 * Finds how wide the pieces must be set so that their lines are of much the same length, or a last word stands alone; and, if there are
 * more lines than have room, how much smaller.
 */
export function setWords(pieces: readonly number[], gap: number, lineHeight: number, room: number, height: number) {
  const sized = (fit: number) => pieces.map((piece) => Math.min(room, piece * fit));
  const fit = FITS.find((fit) => linesIn(room, sized(fit), gap * fit) * lineHeight * fit <= height) ?? 0.6;
  const set = sized(fit);
  const lines = linesIn(room, set, gap * fit);
  let width = Math.ceil(Math.max(...set)) + 1;
  while (width < room && linesIn(width - 1, set, gap * fit) > lines) width += 2;
  return { fit, width: Math.min(room, width) };
}
