/** A line in the glass's own points: x, y, x, y, and so on. */
export type Line = number[];

/** Lines are kept as text: two digits for each number, in parts of the glass's width, so that they fit each phone. */
const PARTS = 700;
const DIGITS = 36;
const MOST = DIGITS * DIGITS - 1;

export function packLine(line: Line, width: number) {
  'worklet';
  let text = '';
  for (const value of line) {
    const part = Math.min(MOST, Math.max(0, Math.round((PARTS * value) / width)));
    text += (part < DIGITS ? '0' : '') + part.toString(DIGITS);
  }
  return text;
}

export function unpackLine(text: unknown, width: number): Line {
  if (typeof text !== 'string' || !/^([0-9a-z]{4})+$/.test(text)) return [];
  return (text.match(/../g) ?? []).map((part) => (Number.parseInt(part, DIGITS) * width) / PARTS);
}

export type Box = { x: number; y: number; width: number; height: number; long: number };

/** Where a line is, by its middle, how large, and how long its way was. */
export function boxOf(line: Line): Box {
  'worklet';
  let [left, right, top, bottom, long] = [line[0], line[0], line[1], line[1], 0];
  for (let n = 0; n < line.length; n += 2) {
    left = Math.min(left, line[n]);
    right = Math.max(right, line[n]);
    top = Math.min(top, line[n + 1]);
    bottom = Math.max(bottom, line[n + 1]);
    if (n) long += Math.hypot(line[n] - line[n - 2], line[n + 1] - line[n - 1]);
  }
  return { x: (left + right) / 2, y: (top + bottom) / 2, width: right - left, height: bottom - top, long };
}
