/** As auto-play counts them. */
export const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean);

type Word = {
  word: string;
  /** Its place in the text. */
  i: number;
};

/** The lines that were written, each in pieces that stay together: a lone "I" at the end of a line would look lost. */
export function piecesOf(text: string): Word[][][] {
  let i = 0;
  return text.split('\n').map((line) => {
    const pieces: Word[][] = [];
    let last = '';
    for (const word of wordsOf(line)) {
      if (/^“?I$/.test(last)) pieces.at(-1)?.push({ word, i });
      else pieces.push([{ word, i }]);
      last = word;
      i++;
    }
    return pieces;
  });
}

/** How many lines pieces of these widths take, where each list begins a line of its own. */
function linesIn(width: number, written: readonly (readonly number[])[], gap: number) {
  let lines = written.length;
  for (const pieces of written) {
    let end = -gap;
    for (const piece of pieces) {
      end += gap + piece;
      if (end <= width || end === piece) continue;
      lines++;
      end = piece;
    }
  }
  return lines;
}

const FITS = [1, 0.9, 0.8, 0.7, 0.6, 0.5, 0.4];
const SMALLEST = 0.4;

/**
 * Finds how wide the pieces must be set so that their lines are of much the same length, or a last word stands alone; and, if there are
 * more lines than have room, how much smaller.
 */
export function setWords(written: readonly (readonly number[])[], gap: number, lineHeight: number, room: number, height: number) {
  const sized = (fit: number) => written.map((pieces) => pieces.map((piece) => Math.min(room, piece * fit)));
  const fit = FITS.find((fit) => linesIn(room, sized(fit), gap * fit) * lineHeight * fit <= height) ?? SMALLEST;
  const set = sized(fit);
  const lines = linesIn(room, set, gap * fit);
  let width = Math.ceil(Math.max(...set.flat())) + 1;
  while (width < room && linesIn(width - 1, set, gap * fit) > lines) width += 2;
  return { fit, width: Math.min(room, width) };
}
