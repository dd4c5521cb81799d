import { boxOf, type Line } from './strokes';

type Sketch = readonly Line[];

const round = (half: number): Sketch => [
  Array.from({ length: 17 }, (_, n) => [half + half * Math.sin(n / 2.546), 0.5 - 0.5 * Math.cos(n / 2.546)]).flat(),
];

/** Letters as a finger writes them, a unit high: first as they are written in an answer, then otherwise. */
const LETTERS: Readonly<Record<string, readonly Sketch[]>> = {
  a: [
    [
      [0, 1, 0.34, 0, 0.68, 1],
      [0.13, 0.62, 0.55, 0.62],
    ],
    [[0.55, 0.2, 0.25, 0, 0, 0.45, 0.2, 1, 0.5, 0.8, 0.55, 0.1, 0.58, 1]],
  ],
  b: [
    [
      [0, 0, 0, 1],
      [0, 0, 0.4, 0.04, 0.48, 0.25, 0.38, 0.45, 0, 0.5, 0.45, 0.56, 0.56, 0.76, 0.42, 0.97, 0, 1],
    ],
    [
      [0, 0, 0, 1],
      [0, 0.6, 0.3, 0.42, 0.55, 0.7, 0.3, 1, 0, 0.95],
    ],
  ],
  e: [
    [
      [0.55, 0, 0, 0, 0, 1, 0.55, 1],
      [0, 0.5, 0.45, 0.5],
    ],
    [[0.02, 0.52, 0.6, 0.48, 0.5, 0.13, 0.28, 0, 0.05, 0.2, 0, 0.55, 0.12, 0.9, 0.35, 1, 0.6, 0.85]],
  ],
  h: [
    [
      [0, 0, 0, 1],
      [0, 0.5, 0.62, 0.5],
      [0.62, 0, 0.62, 1],
    ],
    [
      [0, 0, 0, 1],
      [0, 0.62, 0.22, 0.44, 0.45, 0.52, 0.5, 1],
    ],
  ],
  i: [
    [[0, 0, 0, 1]],
    [
      [0, 0.32, 0, 1],
      [0, 0, 0, 0.03],
    ],
  ],
  k: [
    [
      [0, 0, 0, 1],
      [0.55, 0, 0, 0.55, 0.58, 1],
    ],
  ],
  l: [[[0, 0, 0, 1, 0.52, 1]], [[0, 0, 0, 1]]],
  m: [
    [[0, 1, 0.06, 0, 0.42, 0.6, 0.78, 0, 0.84, 1]],
    [
      [0, 0, 0, 1],
      [0, 0.25, 0.2, 0, 0.4, 0.25, 0.4, 1],
      [0.4, 0.25, 0.6, 0, 0.8, 0.25, 0.8, 1],
    ],
  ],
  n: [
    [[0, 1, 0, 0, 0.62, 1, 0.62, 0]],
    [
      [0, 0, 0, 1],
      [0, 0.25, 0.3, 0, 0.58, 0.2, 0.6, 1],
    ],
  ],
  o: [round(0.36), round(0.25), round(0.5)],
  s: [[[0.55, 0.12, 0.3, 0, 0.05, 0.15, 0.1, 0.4, 0.5, 0.6, 0.55, 0.85, 0.3, 1, 0, 0.88]]],
  u: [[[0, 0, 0, 0.7, 0.14, 0.95, 0.33, 1, 0.52, 0.95, 0.64, 0.7, 0.64, 0]]],
  v: [[[0, 0, 0.33, 1, 0.66, 0]]],
  w: [[[0, 0, 0.22, 1, 0.45, 0.3, 0.68, 1, 0.9, 0]]],
  y: [
    [
      [0, 0, 0.33, 0.48],
      [0.66, 0, 0.33, 0.48, 0.33, 1],
    ],
    [
      [0, 0, 0.3, 0.5],
      [0.6, 0, 0.1, 1],
    ],
  ],
};

/** In words that have no reply, but must not be taken for others. */
const STRANGERS: readonly Sketch[] = [
  [[0.6, 0.15, 0.3, 0, 0.05, 0.2, 0, 0.5, 0.05, 0.8, 0.3, 1, 0.6, 0.85]],
  [
    [0, 0, 0, 1],
    [0, 0, 0.4, 0.1, 0.6, 0.5, 0.4, 0.9, 0, 1],
  ],
  [
    [0.55, 0, 0, 0, 0, 1],
    [0, 0.5, 0.42, 0.5],
  ],
  [[0.6, 0.15, 0.3, 0, 0, 0.5, 0.3, 1, 0.6, 0.9, 0.6, 0.55, 0.35, 0.55]],
  [[0.5, 0, 0.5, 0.8, 0.25, 1, 0, 0.8]],
  [
    [0, 0, 0, 1],
    [0, 0, 0.45, 0.05, 0.52, 0.28, 0.42, 0.5, 0, 0.55],
  ],
  [
    [0, 0, 0, 1],
    [0, 0, 0.45, 0.05, 0.52, 0.28, 0.42, 0.5, 0, 0.52, 0.55, 1],
  ],
  [
    [0, 0, 0.7, 0],
    [0.35, 0, 0.35, 1],
  ],
  [
    [0, 0, 0.62, 1],
    [0.62, 0, 0, 1],
  ],
  [[0, 0, 0.6, 0, 0, 1, 0.6, 1]],
];

/** What somebody in a tub has to say to that; a heart says the rest. */
export const REPLIES: Readonly<Record<string, string>> = {
  hi: 'hey',
  hey: 'hi',
  hello: 'hey',
  bye: 'bye',
  who: 'me',
  you: 'me',
  me: 'you',
  yes: 'ok',
  ok: 'yes',
  no: 'oh',
  oh: 'oh',
  why: 'oh',
  ha: 'ha',
  haha: 'ha',
  love: '♥',
};

const POINTS = 36;

/** Points at even distances along all of a figure, around its middle, as large as one another. */
function cloudOf(lines: Sketch): number[] {
  const { x, y, width, height, long } = boxOf(lines.flat());
  const size = Math.max(width, height, 1e-6);
  // the way from one line to the next was not drawn
  const drawn = lines.reduce((sum, line) => sum + boxOf(line).long, 0) || long || 1;
  const points: number[] = [];
  for (const line of lines) {
    for (let n = 2; n < line.length; n += 2) {
      const [dx, dy] = [line[n] - line[n - 2], line[n + 1] - line[n - 1]];
      const count = Math.max(1, Math.round((POINTS * Math.hypot(dx, dy)) / drawn));
      for (let m = 0; m < count; m++)
        points.push((line[n - 2] + (dx * (m + 0.5)) / count - x) / size, (line[n - 1] + (dy * (m + 0.5)) / count - y) / size);
    }
  }
  return points;
}

/** From each point of one cloud to the nearest of the other, on average. */
function strays(cloud: readonly number[], other: readonly number[]) {
  let sum = 0;
  for (let n = 0; n < cloud.length; n += 2) {
    let least = 9;
    for (let m = 0; m < other.length; m += 2) least = Math.min(least, Math.hypot(cloud[n] - other[m], cloud[n + 1] - other[m + 1]));
    sum += least;
  }
  return (2 * sum) / cloud.length;
}

/** How unlike two figures are, whatever their size and place: 0 for the same, some 0.1 for a stranger. */
export function unlike(a: Sketch, b: Sketch) {
  const [one, other] = [cloudOf(a), cloudOf(b)];
  return Math.max(strays(one, other), strays(other, one));
}

/** Strokes that touch each other, seen from below, are one letter. */
function lettersOf(lines: readonly Line[]) {
  const letters: { from: number; to: number; lines: Line[] }[] = [];
  const boxes = lines.map((line) => ({ line, ...boxOf(line) })).sort((a, b) => a.x - a.width / 2 - b.x + b.width / 2);
  for (const { line, x, width } of boxes) {
    const last = letters.at(-1);
    if (last && x - width / 2 < last.to + 7) {
      last.lines.push(line);
      last.to = Math.max(last.to, x + width / 2);
    } else letters.push({ from: x - width / 2, to: x + width / 2, lines: [line] });
  }
  return letters.map((letter) => letter.lines);
}

/** The word that was written, if it is one of those that have a reply. */
export function readWord(lines: readonly Line[]): string | undefined {
  const letters = lettersOf(lines);
  const all = boxOf(lines.flat());
  if (
    !Object.keys(REPLIES).some(({ length }) => length === letters.length) ||
    letters.some((one) => boxOf(one.flat()).height < 0.4 * all.height)
  )
    return;
  // no letter may look more like another one
  const nearest = letters.map((one) => Math.min(...[...Object.values(LETTERS).flat(), ...STRANGERS].map((sketch) => unlike(one, sketch))));
  let best: string | undefined;
  let least = 0.07;
  for (const word of Object.keys(REPLIES)) {
    if (word.length !== letters.length) continue;
    const far = letters.map((one, n) => Math.min(...LETTERS[word[n]].map((sketch) => unlike(one, sketch))));
    const mean = far.reduce((sum, one) => sum + one, 0) / far.length;
    if (mean < least && far.every((one, n) => one < 0.11 && one < nearest[n] + 0.008)) [best, least] = [word, mean];
  }
  return best;
}

/** A word in one's own hand, so high, with its middle at a place. */
export function write(word: string, x: number, y: number, high: number): Line[] {
  const letters = [...word].map((letter) => LETTERS[letter][0]);
  const wide = letters.map((lines) => boxOf(lines.flat()).width);
  const gap = 0.46;
  let left = -(wide.reduce((sum, one) => sum + one, 0) + gap * (word.length - 1)) / 2;
  return letters.flatMap((lines, n) => {
    const from = left;
    left += wide[n] + gap;
    return lines.map((line) => line.map((value, m) => (m % 2 ? y + high * (value - 0.5) : x + high * (value + from))));
  });
}
