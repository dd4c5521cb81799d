import { type Coat, type Kind, put } from './coat';

/** Amounts are kept in so many steps. */
const STEPS = 6;
const KINDS: readonly Kind[] = [0, 1, 2];
const DIGITS = 36;
/** Half a step: so much may have been lost by rounding. Any more, and it would grow each time it is kept. */
const HALF = Math.floor(255 / STEPS / 2);

/**
 * A coat as a short text, some thousand characters long: blocks of two by two cells, in runs of the same amount. Thin lines keep their
 * strength, since a block counts as much as its fullest cell.
 */
export function packCoat({ cols, rows, cells }: Coat) {
  'worklet';
  let text = `${cols}x${rows}`;
  for (const kind of KINDS) {
    text += ';';
    let last = -1;
    let run = 0;
    for (let row = 0; row < rows; row += 2) {
      for (let col = 0; col < cols; col += 2) {
        const at = 4 * (row * cols + col) + kind;
        const right = col + 1 < cols ? 4 : 0;
        const below = at + (row + 1 < rows ? 4 * cols : 0);
        const most = Math.max(cells[at], cells[at + right], cells[below], cells[below + right]);
        const step = Math.round((most * STEPS) / 255);
        if (step !== last && run > 0) {
          text += String.fromCharCode(65 + last) + (run > 1 ? run.toString(DIGITS) : '');
          run = 0;
        }
        last = step;
        run++;
      }
    }
    text += String.fromCharCode(65 + last) + run.toString(DIGITS);
  }
  return text;
}

/** Lays on a new coat what was kept of another, also if that had another size. Says whether it could be read. */
export function unpackCoat(coat: Coat, text: string) {
  const [size, ...kinds] = text.split(';');
  const [cols, rows] = size.split('x').map(Number);
  const [across, down] = [Math.ceil(cols / 2), Math.ceil(rows / 2)];
  const blocks = kinds.map((runs) =>
    [...runs.matchAll(/([A-Z])([0-9a-z]*)/g)].flatMap(([, step, run]) =>
      new Array<number>(Math.min(run ? Number.parseInt(run, DIGITS) : 1, 1e5)).fill(((step.charCodeAt(0) - 65) * 255) / STEPS),
    ),
  );
  if (blocks.length !== KINDS.length || !blocks.every((block) => block.length === across * down)) return false;
  for (let row = 0; row < coat.rows; row++) {
    for (let col = 0; col < coat.cols; col++) {
      const from = Math.floor(((row + 0.5) / coat.rows) * down) * across + Math.floor(((col + 0.5) / coat.cols) * across);
      for (const kind of KINDS) put(coat, col, row, kind, blocks[kind][from]);
    }
  }
  return true;
}

/** The same for a coat of which one kind only ever gets less: where nothing has been taken away, it stays as fine as it is. */
export function unpackLess(coat: Coat, text: string, kind: Kind) {
  const { cols, rows, cells } = coat;
  const whole = cells.slice();
  if (!unpackCoat(coat, text)) return false;
  const left = new Float32Array(cols * rows).map((_, n) => Math.min(1, (cells[4 * n + kind] + HALF) / Math.max(1, whole[4 * n + kind])));
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      const n = row * cols + col;
      const at = 4 * n + kind;
      if (cells[at] === 0) continue;
      // blocks have corners, and what was wiped has none
      const beside = [col > 0 ? n - 1 : n, col < cols - 1 ? n + 1 : n, row > 0 ? n - cols : n, row < rows - 1 ? n + cols : n];
      const soft = beside.reduce((sum, one) => sum + left[one], 0) / 4;
      put(coat, col, row, kind, whole[at] * Math.min(left[n], soft));
    }
  }
  return true;
}
