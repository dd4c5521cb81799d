import { clamp } from '@/kit/numbers/random';
import { outside, type Place } from './places';
import { REPLIES, readWord, unlike, write } from './reading';
import { type Box, boxOf, type Line } from './strokes';

/** What somebody draws next to what you drew. */
export type Answer =
  | 'face'
  | 'fish'
  | 'sun'
  | 'apple'
  | 'balloon'
  | 'hat'
  | 'ears'
  | 'petals'
  | 'bird'
  | 'boat'
  | 'flower'
  | 'snail'
  | 'star'
  | 'says'
  | 'heart'
  | 'arrow'
  | 'writes'
  | 'begun';

type Sketch = readonly (readonly number[])[];

const arc = (x: number, y: number, rx: number, ry: number, from: number, to: number, count = 14): number[] => {
  const line: number[] = [];
  for (let n = 0; n <= count; n++) {
    const turn = from + ((to - from) * n) / count;
    line.push(x + rx * Math.cos(turn), y + ry * Math.sin(turn));
  }
  return line;
};
const ROUND = 2 * Math.PI;

/** In units of half the size of what they belong to, around its middle. */
const FACES: readonly Sketch[] = [
  [arc(-0.34, -0.2, 0.05, 0.1, 0, ROUND, 6), arc(0.34, -0.22, 0.05, 0.1, 0, ROUND, 6), arc(0, 0.08, 0.5, 0.42, 0.3, 2.85)],
  [arc(-0.34, -0.2, 0.05, 0.1, 0, ROUND, 6), arc(0.34, -0.12, 0.16, 0.12, 3.5, 5.9, 6), arc(0.05, 0.05, 0.42, 0.42, 0.2, 2.6)],
  [arc(-0.32, -0.2, 0.11, 0.13, 0, ROUND, 9), arc(0.32, -0.2, 0.11, 0.13, 0, ROUND, 9), arc(0, 0.36, 0.15, 0.18, 0, ROUND, 10)],
  [
    arc(-0.36, -0.12, 0.17, 0.14, 3.4, 6, 6),
    arc(0.36, -0.12, 0.17, 0.14, 3.4, 6, 6),
    arc(0, 0.1, 0.46, 0.36, 0.1, 3.04),
    arc(0.2, 0.46, 0.13, 0.2, -0.3, 3.4, 8),
  ],
];

/** What else a ring can be. */
const FISH: Sketch = [[0.66, 0.38, 0.28, 0, 0, -0.34, -0.36, -0.36, -0.66, 0, -0.36, 0.36, 0, 0.34, 0.28, 0, 0.66, -0.38]];
const SUN: Sketch = Array.from({ length: 9 }, (_, n) => {
  const [x, y] = [Math.sin((ROUND * n) / 9), -Math.cos((ROUND * n) / 9)];
  return [1.42 * x, 1.42 * y, 1.86 * x, 1.86 * y];
});
const APPLE: Sketch = [
  [0, -0.72, 0.04, -1.2, 0.22, -1.62],
  [0.24, -1.3, 0.5, -1.66, 0.98, -1.62, 0.76, -1.22, 0.24, -1.3],
];
const BALLOON: Sketch = [
  [0, 1.18, -0.2, 1.5, 0.2, 1.5, 0, 1.18],
  [0, 1.5, 0.16, 1.84, -0.14, 2.2, 0.12, 2.6, -0.04, 3],
];

const HAT: Sketch = [
  [-1.05, -0.86, 0, -0.98, 1.05, -0.84],
  [-0.6, -0.94, -0.56, -1.62, 0.56, -1.64, 0.62, -0.94],
  [-0.58, -1.14, 0.6, -1.14],
];
const EARS: Sketch = [
  [-0.86, -0.56, -0.9, -1.36, -0.28, -0.96],
  [0.86, -0.56, 0.9, -1.36, 0.28, -0.96],
  [-0.9, 0.14, -1.46, 0.02],
  [-0.9, 0.3, -1.44, 0.4],
  [0.9, 0.14, 1.46, 0.02],
  [0.9, 0.3, 1.44, 0.4],
];
const PETALS: Sketch = [
  ...[0, 1, 2, 3, 4].map((n) =>
    arc(
      1.5 * Math.sin((ROUND * n) / 5),
      -1.5 * Math.cos((ROUND * n) / 5),
      0.82,
      0.82,
      (ROUND * n) / 5 + 1.7,
      (ROUND * n) / 5 + 1.7 + 5.6,
      12,
    ),
  ),
  [0.1, 2.6, 0.3, 4.2, -0.1, 6],
  [0.2, 4.6, 1.5, 3.6, 1.9, 3.9, 0.2, 5],
];
/** These stand on a line: (0, 0) is its middle, and a unit a third of its length. */
const BIRD: Sketch = [
  [-0.62, -0.5, -0.2, -0.66, 0.2, -0.86, 0.52, -0.7, 0.5, -0.36, 0.16, -0.14, -0.3, -0.2, -0.82, -0.46, -0.62, -0.5],
  [0.54, -0.68, 0.78, -0.58, 0.54, -0.5],
  arc(0.34, -0.62, 0.02, 0.03, 0, ROUND, 4),
  [0.06, -0.14, 0.04, 0],
  [0.2, -0.16, 0.2, 0],
];
const BOAT: Sketch = [
  [-1, -0.62, 1, -0.64, 0.62, -0.14, -0.66, -0.14, -1, -0.62],
  [0, -0.66, 0.02, -2],
  [0.14, -1.9, 0.92, -0.92, 0.14, -0.92],
];
/** On top of a stem: a unit is a third of its height. */
const FLOWER: Sketch = [
  arc(0, -0.5, 0.2, 0.2, 0, ROUND, 9),
  ...[0, 1, 2, 3, 4].map((n) => arc(0.52 * Math.sin((ROUND * n) / 5), -0.5 - 0.52 * Math.cos((ROUND * n) / 5), 0.28, 0.28, 0, ROUND, 10)),
  [0.02, 1.5, 0.6, 0.9, 0.86, 1, 0.04, 1.7],
];
const SNAIL: Sketch = [
  Array.from({ length: 22 }, (_, n) => [0.026 * n * Math.cos(0.62 * n), -0.5 + 0.026 * n * Math.sin(0.62 * n)]).flat(),
  [-0.8, 0.1, 0.7, 0.1, 1, -0.3, 1.06, -0.62],
  [0.96, -0.3, 0.8, -0.62],
];
const STAR: Sketch = [[0, -1, 0.59, 0.81, -0.95, -0.31, 0.95, -0.31, -0.59, 0.81, 0, -1]];

const HEART: Sketch = [
  Array.from({ length: 25 }, (_, n) => {
    const turn = (ROUND * n) / 24;
    const up = 13 * Math.cos(turn) - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn);
    return [Math.sin(turn) ** 3, -up / 16];
  }).flat(),
];

/** From the lower left through a heart: what is behind it doesn't show. */
const ARROW: Sketch = [
  [-1.75, 0.95, -1.15, 0.62],
  [1.1, -0.62, 1.8, -1],
  [1.38, -1.06, 1.8, -1, 1.62, -0.6],
  [-1.75, 0.95, -2, 0.78],
  [-1.75, 0.95, -1.74, 1.26],
];

/** Round a word, as if somebody said it: nearly a rectangle, with a tail. */
function bubbleAround({ x, y, width, height }: Box): Line[] {
  const [a, b] = [0.5 * width + 26, 0.5 * height + 24];
  const line: Line = [];
  for (let n = 0; n <= 44; n++) {
    const turn = 2 + ((ROUND - 0.3) * n) / 44;
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    line.push(x + a * Math.sign(cos) * Math.abs(cos) ** 0.3, y + b * Math.sign(sin) * Math.abs(sin) ** 0.3);
  }
  line.push(x - 0.86 * a, y + b + 26, line[0], line[1]);
  return [line];
}

/** A swing under a word, and a heart. */
const heartUnder = ({ x, y, width, height }: Box): Line[] => {
  const [half, under] = [0.5 * width, y + 0.5 * height + 24];
  return [[x - half, under + 4, x - 0.3 * half, under - 2, x + half, under, x + 0.3 * half, under + 9], ...lay(HEART, x, under + 40, 17)];
};

/** `slope` is that of the line it stands on. */
const lay = (sketch: Sketch, x: number, y: number, size: number, slope = 0): Line[] =>
  sketch.map((line) => line.map((value, n) => (n % 2 ? y + size * (value + slope * line[n - 1]) : x + size * value)));

type Drawn = { what: Answer; lines: Line[] };

/** Whether it would be drawn over something else. */
const covers = ({ lines }: Drawn, others: readonly Line[]) =>
  lines.some((line) =>
    line.some((x, n) => {
      const y = line[n + 1];
      return n % 2 === 0 && others.some((other) => farFrom(other, x, y) < 19);
    }),
  );

function farFrom(line: Line, x: number, y: number) {
  let least = Number.POSITIVE_INFINITY;
  for (let n = 0; n < line.length - 3; n += 2) {
    const [dx, dy] = [line[n + 2] - line[n], line[n + 3] - line[n + 1]];
    const along = clamp(((x - line[n]) * dx + (y - line[n + 1]) * dy) / (dx * dx + dy * dy || 1), 0, 1);
    least = Math.min(least, Math.hypot(x - line[n] - along * dx, y - line[n + 1] - along * dy));
  }
  return least;
}

const inside = (ring: Box, box: Box) => Math.abs(box.x - ring.x) < 0.5 * ring.width && Math.abs(box.y - ring.y) < 0.5 * ring.height;

/** A line that comes back to where it began, with room in it. */
function isRing(line: Line) {
  const { width, height, long } = boxOf(line);
  const size = Math.max(width, height);
  const end = line.length - 2;
  return Math.min(width, height) > 30 && long > 2 * size && Math.hypot(line[end] - line[0], line[end + 1] - line[1]) < 0.42 * size;
}

/** The box of what looks like writing: several small strokes side by side, upright ones of a short word, or one that goes up and down a lot. */
function wordOf(fresh: readonly Line[], boxes: readonly Box[]): Box | undefined {
  const all = boxOf(fresh.flat());
  const upright = boxes.filter(({ width, height }) => height > 2 * width && height > 0.6 * all.height).length > 1;
  if (all.width < (upright ? 0.6 : 1.5) * all.height || all.height < 16) return;
  const letters = boxes.length > 2 && boxes.every(({ width }) => width < (upright ? 0.7 : 0.5) * all.width);
  return letters || (boxes.length === 1 && boxes[0].long > 2.6 * all.width) ? all : undefined;
}

/** How high a line is in its middle, from left to right: there somebody can sit on it. */
function heightAt(line: Line, x: number) {
  let best = 0;
  for (let n = 0; n < line.length; n += 2) if (Math.abs(line[n] - x) < Math.abs(line[best] - x)) best = n;
  return line[best + 1];
}

const fits = (place: Place, lines: Line[]) =>
  lines.every((line) => line.every((x, n) => n % 2 === 1 || (outside(place, x, line[n + 1]) < -13 && line[n + 1] > 8)));

/**
 * An answer to the lines that were drawn since the last one: a word is said aloud, a ring gets a face, a face a hat, a dot its petals, a line somebody who
 * sits on it. `all` is what stands on the glass.
 */
export function answerTo(fresh: readonly Line[], all: readonly Line[], place: Place, seed: number): Drawn {
  const boxes = fresh.map(boxOf);
  let main: Box = boxes[0];
  let line = fresh[0];
  boxes.forEach((box, n) => {
    if (box.long > main.long) [main, line] = [box, fresh[n]];
  });
  const size = Math.max(main.width, main.height);
  const end = line.length - 2;
  // A face may have been drawn into a ring that stood there before.
  const rings = all.filter(isRing).map(boxOf);
  const ring = isRing(line) ? main : rings.find((box) => inside(box, main) && size < 0.9 * Math.max(box.width, box.height));
  const within = ring
    ? all
        .map(boxOf)
        .filter(
          (box) =>
            Math.abs(box.x - ring.x) < 0.4 * ring.width && Math.abs(box.y - ring.y) < 0.4 * ring.height && box.width < 0.8 * ring.width,
        )
    : [];

  const tries: Drawn[] = [];
  const read = readWord(fresh);
  if (read) {
    const written = boxOf(fresh.flat());
    const aside = 0.5 * written.height + 44;
    // below it, above it, or wherever there is room
    const { width: wide, height: high } = place.glass;
    for (const [x, y] of [
      [written.x, written.y + aside],
      [written.x, written.y - aside],
      [wide / 2, written.y + aside],
      [wide / 2, written.y - aside],
      [wide / 2, high - 60],
      [wide / 2, 62],
      [0.3 * wide, 0.5 * high],
      [0.7 * wide, 0.5 * high],
    ])
      tries.push(
        REPLIES[read] === '♥' ? { what: 'heart', lines: lay(HEART, x, y, 26) } : { what: 'writes', lines: write(REPLIES[read], x, y, 42) },
      );
  }
  const word = read ? undefined : wordOf(fresh, boxes);
  if (word && !rings.some((box) => inside(box, word) && box.width > word.width)) {
    const replies: Drawn[] = [
      { what: 'says', lines: bubbleAround(word) },
      { what: 'heart', lines: heartUnder(word) },
    ];
    tries.push(...(seed % 2 ? replies : replies.reverse()));
  } else if (read) {
    // it has its reply
  } else if (ring && fresh.length === 1 && unlike([line], lay(HEART, 0, 0, 1)) < 0.07) {
    tries.push({ what: 'arrow', lines: lay(ARROW, main.x, main.y, 0.5 * main.width) });
  } else if (ring) {
    const half = 0.5 * Math.min(ring.width, ring.height);
    if (within.length === 0) {
      // The first one gets a face; each further one turns out to be something else.
      const around: Drawn[] = [
        { what: 'sun', lines: lay(SUN, ring.x, ring.y, half) },
        { what: 'apple', lines: lay(APPLE, ring.x, ring.y, half) },
        { what: 'balloon', lines: lay(BALLOON, ring.x, ring.y, half) },
      ];
      const inner: Drawn[] = [
        { what: 'face', lines: lay(FACES[seed % FACES.length], ring.x, ring.y, half) },
        { what: 'fish', lines: lay(FISH, ring.x, ring.y, half) },
      ];
      // In a small ring there is no room for a finger.
      const rest = half < 34 ? [...around, ...inner] : [...inner, ...around];
      const first = (Math.max(1, rings.length) - 1 + Math.floor(seed / 4)) % rest.length;
      tries.push(...rest.slice(first), ...rest.slice(0, first));
    } else {
      const tops = [
        { what: 'hat' as const, lines: lay(HAT, ring.x, ring.y, half) },
        { what: 'ears' as const, lines: lay(EARS, ring.x, ring.y, half) },
      ];
      tries.push(...(seed % 2 ? tops.reverse() : tops));
    }
  } else if (size < 24) tries.push({ what: 'petals', lines: lay(PETALS, main.x, main.y, 15) });
  else if (main.width > 1.8 * main.height) {
    const at = heightAt(line, main.x);
    const third = Math.min(64, Math.max(34, main.width / 3));
    const slope = clamp((heightAt(line, main.x + third) - heightAt(line, main.x - third)) / (2 * third), -0.6, 0.6);
    const sitting = [
      { what: 'bird' as const, lines: lay(BIRD, main.x, at - 12, third, slope) },
      { what: 'boat' as const, lines: lay(BOAT, main.x, at - 12, third, slope) },
    ];
    tries.push(...(seed % 2 ? sitting.reverse() : sitting));
  } else if (main.height > 1.8 * main.width) {
    const top = line[1] < line[end + 1] ? 0 : end;
    tries.push({ what: 'flower', lines: lay(FLOWER, line[top], line[top + 1], Math.min(52, Math.max(34, main.height / 3))) });
  } else tries.push({ what: 'snail', lines: lay(SNAIL, main.x, main.y - main.height / 2 - 16, 34) });

  const { width, height } = place.glass;
  for (const [x, y] of [
    [main.x, main.y + main.height / 2 + 44],
    [main.x > width / 2 ? 0.22 * width : 0.78 * width, main.y],
    [width / 2, height - 50],
    [0.24 * width, 0.5 * height],
    [0.76 * width, 0.5 * height],
    [width / 2, 50],
  ])
    tries.push({ what: 'star', lines: lay(STAR, x, y, 22) });
  const others = all.filter((one) => one !== line && (!ring || !inside(ring, boxOf(one))));
  const possible = tries.filter(({ lines }) => fits(place, lines));
  return possible.find((one) => !covers(one, others)) ?? possible[0] ?? tries[tries.length - 1];
}

/** What somebody drew before you ever came: it shows when one breathes on it. */
export const before = ({ glass: { width, height } }: Place): Line[] => {
  const [x, y, size] = [0.5 * width, 0.42 * height, 0.24 * width];
  return [arc(x, y, size, size, -1.4, ROUND - 1.35, 30), ...lay(FACES[0], x, y, size)];
};

/** What somebody has begun, for those who come back to a mirror that is full of steam. It wants to be finished. */
const BEGUN: readonly Sketch[] = [
  [arc(0, 0, 1, 1, -1.5, ROUND - 1.45, 30)],
  [
    [-0.8, 1, -0.8, -0.1, 0, -0.9, 0.8, -0.1, 0.8, 1, -0.8, 1],
    [0.3, -0.66, 0.3, -1.1, 0.54, -1.1, 0.54, -0.4],
  ],
  [[...arc(-0.1, 0, 0.9, 0.5, 0.42, ROUND - 0.42, 26), 1.2, 0.5, 1.14, -0.46, 0.72, 0.2]],
  [
    [-1.3, -0.6, -1.3, 0.5],
    [-0.86, -0.6, -0.86, 0.5],
    [-1.3, -0.02, -0.86, -0.02],
    [-0.56, 0.1, -0.2, 0.06, -0.28, -0.16, -0.5, -0.1, -0.56, 0.2, -0.4, 0.5, -0.16, 0.4],
    [0.06, -0.6, 0.06, 0.5],
    [0.3, -0.6, 0.3, 0.5],
    arc(0.78, 0.2, 0.24, 0.3, -1.5, ROUND - 1.45, 14),
  ],
];

export const begunFor = ({ glass: { width, height } }: Place, round: number) =>
  lay(BEGUN[(round - 1) % BEGUN.length], 0.5 * width, 0.42 * height, 0.22 * width);

/** A ring, for those who draw without a finger. */
export const ringFor = ({ glass: { width, height } }: Place, n: number) => [
  arc((n % 2 ? 0.68 : 0.34) * width, (0.36 + 0.22 * (n % 3)) * height, 0.13 * width, 0.13 * width, -1.5, ROUND - 1.45, 24),
];
