import { type Coat, type Kind, put } from '../wiping/coat';

/** Amounts are kept in so many steps: enough for edges as sharp as a ruler's. */
const STEPS = 15;
const DIGITS = 36;

/** Kinds of dirt as a text, cell by cell in runs of the same amount: some thousand characters in the middle of a job. */
export function packGrime({ cols, rows, cells }: Coat, kinds: readonly Kind[]) {
  'worklet';
  let text = `${cols}x${rows}`;
  for (const kind of kinds) {
    text += ';';
    let last = -1;
    let run = 0;
    for (let at = kind; at < cells.length; at += 4) {
      const step = Math.round((cells[at] * STEPS) / 255);
      if (step === last) {
        run++;
        continue;
      }
      if (run > 0) text += String.fromCharCode(65 + last) + (run > 1 ? run.toString(DIGITS) : '');
      last = step;
      run = 1;
    }
    text += String.fromCharCode(65 + last) + (run > 1 ? run.toString(DIGITS) : '');
  }
  return text;
}

/** Lays on a coat what was kept of another, also if that had another size. Says whether it could be read. */
export function unpackGrime(coat: Coat, text: string, kinds: readonly Kind[]) {
  const [size, ...packed] = text.split(';');
  const [cols, rows] = size.split('x').map(Number);
  if (!(cols > 0 && rows > 0 && cols * rows < 1e5) || packed.length !== kinds.length) return false;
  const kept = packed.map((runs) => {
    const amounts = new Uint8Array(cols * rows);
    let at = 0;
    for (const [, step, run] of runs.matchAll(/([A-P])([0-9a-z]*)/g)) {
      const end = at + (run ? Number.parseInt(run, DIGITS) : 1);
      amounts.fill(Math.round(((step.charCodeAt(0) - 65) * 255) / STEPS), at, end);
      at = end;
    }
    return at === amounts.length ? amounts : undefined;
  });
  if (kept.includes(undefined)) return false;
  for (let row = 0; row < coat.rows; row++) {
    const from = Math.floor(((row + 0.5) / coat.rows) * rows) * cols;
    for (let col = 0; col < coat.cols; col++) {
      const at = from + Math.floor(((col + 0.5) / coat.cols) * cols);
      kinds.forEach((kind, n) => {
        put(coat, col, row, kind, kept[n]?.[at] ?? 0);
      });
    }
  }
  return true;
}
