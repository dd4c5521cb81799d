import type { SkPath } from '@shopify/react-native-skia';
import { type Point, polygon, shape } from '@/kit/canvas/brush';
import { type Rand, randInt, randRange } from '@/kit/numbers/random';
import { type Brush, circle, type Fade } from './brush';

/** Subjects are painted on a card 100 wide; y grows downwards to `floor`, the lower edge. Angles are in radians. */
export type Easel = {
  brush: Brush;
  rand: Rand;
  floor: number;
  /** Where the land or the water begins. */
  ground: number;
};
export type Subject = (easel: Easel) => void;

/** How the two pigments are mixed: what grows is the companion's, what blooms and what is far is the deep one's. */
export const GREENERY = 0.75;
export const BLOOM = 0.08;

export const UP = -Math.PI / 2;
export const at = (x: number, y: number) => `${x.toFixed(2)} ${y.toFixed(2)}`;
export const step = (x: number, y: number, angle: number, length: number): Point => [
  x + Math.cos(angle) * length,
  y + Math.sin(angle) * length,
];

/** One press of a round brush: pointed where it leaves, full in its belly. */
export function leaf({ brush, rand }: Easel, x: number, y: number, angle: number, length: number, width: number, pigment: number) {
  const bend = randRange(rand, -0.22, 0.22);
  const [tipX, tipY] = step(x, y, angle + bend, length);
  const side = (turn: number, along: number, out: number) => {
    const [mx, my] = step(x, y, angle + bend * along, length * along);
    return step(mx, my, angle + turn, width * out);
  };
  const belly = randRange(rand, 0.42, 0.6);
  const path = shape(
    `M${at(x, y)} C${at(...side(-Math.PI / 2, 0.22, 0.5))} ${at(...side(-Math.PI / 2, belly + 0.15, 0.75))} ${at(tipX, tipY)} C${at(...side(Math.PI / 2, belly + 0.2, 0.6))} ${at(...side(Math.PI / 2, 0.2, 0.6))} ${at(x, y)}Z`,
  );
  const wet = randRange(rand, 0.35, 1.1);
  const [start, end] = rand() < 0.5 ? [wet, 1] : [1, wet];
  brush.lay(path, pigment, GREENERY + randRange(rand, -0.4, 0.25), along(`${x},${y} ${tipX},${tipY}`, start, end));
}

type Sprig = { length: number; leaves: number; size: number; slim: number; bend: number; pigment: number; spread?: number };

/** A stem with leaves on both sides, smaller towards its tip. */
export function sprig(
  easel: Easel,
  x0: number,
  y0: number,
  angle0: number,
  { length, leaves, size, slim, bend, pigment, spread = 0.85 }: Sprig,
) {
  const { brush, rand } = easel;
  let [x, y, angle] = [x0, y0, angle0];
  let stem = `M${at(x, y)}`;
  const bare = 0.18;
  for (let i = 0; i <= leaves; i++) {
    const part = i / leaves;
    const reach = (length / leaves) * (i === 0 ? 1 + bare * leaves : randRange(rand, 0.75, 1.25));
    angle += (bend / leaves) * randRange(rand, 0.6, 1.4);
    [x, y] = step(x, y, angle, reach);
    stem += ` L${at(x, y)}`;
    const full = size * (1 - 0.6 * part) * randRange(rand, 0.75, 1.2);
    if (i === leaves) leaf(easel, x, y, angle, full, full * slim, pigment);
    else
      for (const hand of i % 2 ? [1, -1] : [-1, 1]) {
        if (rand() < 0.1) continue;
        const [lx, ly] = step(x, y, angle, hand * 0.16 * reach);
        leaf(easel, lx, ly, angle + hand * spread * randRange(rand, 0.75, 1.2), full, full * slim, pigment * randRange(rand, 0.55, 1.15));
      }
  }
  brush.line(shape(stem), 0.42, pigment * 0.9, GREENERY);
}

/** The crown of a broad tree: a wet ball of paint, then single leaves on it, denser below. */
export function crown(easel: Easel, x: number, y: number, r: number, pigment: number) {
  const { brush, rand } = easel;
  for (let i = 0; i < 9; i++) {
    const [bx, by] = step(x, y, randRange(rand, 0, 2 * Math.PI), r * randRange(rand, 0.2, 0.62));
    const rim = Array.from({ length: 9 }, (_, k) => step(bx, by, k * 0.698, r * randRange(rand, 0.36, 0.54)));
    brush.lay(blob(rim), pigment * randRange(rand, 0.3, 0.55), GREENERY, along(`${bx},${by - r / 2} ${bx},${by + r / 2}`, 0.5, 1.1));
  }
  for (let i = 0; i < 150; i++) {
    const [lx, ly] = step(x, y, randRange(rand, 0, 2 * Math.PI), r * Math.sqrt(rand()));
    const low = 0.5 + (ly - y) / (2 * r);
    leaf(
      easel,
      lx,
      ly,
      randRange(rand, 0, 2 * Math.PI),
      r * randRange(rand, 0.13, 0.24),
      r * 0.11,
      pigment * (0.5 + 0.6 * low) * randRange(rand, 0.6, 1.1),
    );
  }
}

/** A blade of grass, one pull of the brush upwards. */
export function blade({ brush, rand }: Easel, x: number, y: number, length: number, lean: number, width: number, pigment: number) {
  const tipX = x + lean * length;
  const midX = x + lean * length * randRange(rand, 0.1, 0.3);
  const tipY = y - length;
  const midY = y - length * 0.6;
  brush.lay(
    shape(
      `M${at(x - width / 2, y)} Q${at(midX - width / 2, midY)} ${at(tipX, tipY)} Q${at(midX + width / 2, midY)} ${at(x + width / 2, y)}Z`,
    ),
    pigment,
    GREENERY + randRange(rand, -0.3, 0.2),
    along(`${x},${y} ${tipX},${tipY}`, 0.3, 1.1),
  );
  return [tipX, tipY] as const;
}

export function dot({ brush }: Easel, x: number, y: number, radius: number, pigment: number, hue = BLOOM) {
  brush.lay(circle(x, y, radius), pigment, hue);
}

/** Drops from a tapped brush: many small ones, few large. */
export function splatter(easel: Easel, x: number, y: number, reach: number, count: number, pigment: number) {
  const { rand } = easel;
  for (let i = 0; i < 2 * count; i++) {
    const [dx, dy] = step(x, y, randRange(rand, 0, 2 * Math.PI), reach * rand());
    dot(easel, dx, dy, 0.14 + 0.5 * rand() ** 4, pigment * randRange(rand, 0.3, 0.9));
  }
}

/** A flower seen a little from the side: wet petals round a dark eye. Pale ones keep the paper's white inside their rims. */
export function flower(easel: Easel, x: number, y: number, size: number, pigment: number, pale = 0) {
  const { brush, rand } = easel;
  const petals = randInt(rand, 5, 6);
  const turn = randRange(rand, 0, 6);
  const squash = randRange(rand, 0.62, 0.95);
  for (let i = 0; i < petals; i++) {
    const angle = turn + ((i + randRange(rand, -0.12, 0.12)) * 2 * Math.PI) / petals;
    const long = size * randRange(rand, 0.85, 1.1);
    const petal = (inset: number) => {
      const p = (a: number, r: number) =>
        at(x + Math.cos(angle + a * inset) * r * inset * long, y + Math.sin(angle + a * inset) * r * inset * long * squash);
      return shape(
        `M${p(0, 0.08)} C${p(-0.9, 0.45)} ${p(-0.62, 1.05)} ${p(-0.12, 1)} Q${p(0, 0.88)} ${p(0.14, 1.02)} C${p(0.62, 1.02)} ${p(0.9, 0.42)} ${p(0, 0.08)}Z`,
      );
    };
    brush.lay(
      petal(1),
      pigment * randRange(rand, 0.7, 1.15),
      BLOOM + randRange(rand, -0.08, 0.15),
      along([[x, y], step(x, y, angle, long)], 1.5, 0.6),
    );
    if (pale) brush.keep(petal(0.93), pale * randRange(rand, 0.75, 1.1), size * 0.035);
  }
  if (pale) brush.lay(circle(x, y, size * 0.17), pigment * 1.1, BLOOM, along(`${x},${y - size * 0.17} ${x},${y + size * 0.17}`, 0.5, 1.2));
  for (let i = 0; i < 9; i++) {
    const angle = randRange(rand, 0, 2 * Math.PI);
    const reach = size * randRange(rand, 0.16, 0.36);
    const [sx, sy] = [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach * squash];
    brush.line(shape(`M${at(x, y)} L${at(sx, sy)}`), size * 0.018, pigment, 0.5);
    dot(easel, sx, sy, size * 0.036, pigment * 2, 0.6);
  }
}

/** A far ridge: dark along its line, lost in mist below. */
export function ridge({ brush, rand, floor }: Easel, y: number, height: number, rough: number, pigment: number) {
  const points: number[] = [randRange(rand, 0.1, 0.9), randRange(rand, 0.1, 0.9), randRange(rand, 0.1, 0.9), randRange(rand, 0.1, 0.9)];
  let line = points;
  for (let pass = 0, jitter = rough; pass < 5; pass++, jitter *= 0.52) {
    const finer: number[] = [];
    line.forEach((value, i) => {
      finer.push(value);
      const next = line[i + 1];
      if (next !== undefined) finer.push((value + next) / 2 + jitter * (rand() - 0.5));
    });
    line = finer;
  }
  const top = (i: number) => y - height * (line[i] ?? 0);
  const path = line.map((_, i) => `L${at(-6 + (112 * i) / (line.length - 1), top(i))}`).join(' ');
  const hill = shape(`M-6 ${floor + 9} ${path} L106 ${floor + 9}Z`);
  brush.hide(hill);
  brush.lay(hill, pigment, 0.25, along(`0,${y - height} 0,${y + height * 0.75}`, 1, 0));
  return (x: number) => top(Math.round(((x + 6) / 112) * (line.length - 1)));
}

/** A conifer in a few dabs. */
export function pine(easel: Easel, x: number, y: number, height: number, pigment: number) {
  const { brush, rand } = easel;
  const tiers = Math.round(randRange(rand, 6, 9));
  let outline = `M${at(x, y - height)}`;
  const back: string[] = [];
  for (let i = 1; i <= tiers; i++) {
    const part = i / tiers;
    const wide = height * 0.2 * part * randRange(rand, 0.75, 1.2);
    const low = y - height * (1 - part) * 0.96;
    outline += ` L${at(x - wide, low)} L${at(x - wide * 0.45, low - height * 0.02)}`;
    back.unshift(`L${at(x + wide * 0.45, low - height * 0.02)} L${at(x + wide * randRange(rand, 0.8, 1.15), low)}`);
  }
  brush.lay(shape(`${outline} ${back.join(' ')}Z`), pigment, randRange(rand, 0.4, 0.9), along(`${x},${y - height} ${x},${y}`, 1.1, 0.35));
}

export function bird({ brush, rand }: Easel, x: number, y: number, size: number, pigment: number) {
  const tilt = randRange(rand, -0.25, 0.25) * size;
  const lift = randRange(rand, 0.35, 0.75) * size;
  brush.lay(
    shape(
      `M${at(x - size, y - lift * 0.6 + tilt)} Q${at(x - size * 0.4, y - lift)} ${at(x, y)} Q${at(x + size * 0.45, y - lift * 1.1)} ${at(x + size, y - lift * 0.5 - tilt)} Q${at(x + size * 0.45, y - lift * 0.75)} ${at(x, y + size * 0.2)} Q${at(x - size * 0.4, y - lift * 0.65)} ${at(x - size, y - lift * 0.6 + tilt)}Z`,
    ),
    pigment,
    0.5,
  );
}

export function flock(easel: Easel, x: number, y: number, count: number, pigment: number) {
  const { rand } = easel;
  for (let i = 0; i < count; i++)
    bird(easel, x + i * randRange(rand, 3, 5.5), y + randRange(rand, -4, 4), randRange(rand, 1, 2.1), pigment);
}

/** Water in a few level strokes, longer towards the viewer. */
export function ripples({ brush, rand, floor }: Easel, x: number, y: number, count: number, pigment: number) {
  for (let i = 0; i < count; i++) {
    const part = (i + rand()) / count;
    const long = randRange(rand, 3, 9) * (0.5 + part);
    const cx = x + randRange(rand, -10, 10) * (0.4 + part);
    const cy = y + (floor - y) * part;
    const thick = randRange(rand, 0.25, 0.6) * (0.5 + part);
    brush.lay(
      shape(`M${at(cx - long, cy)} Q${at(cx, cy - thick)} ${at(cx + long, cy)} Q${at(cx, cy + thick * 1.5)} ${at(cx - long, cy)}Z`),
      pigment,
      0.2,
    );
  }
}

/** Light on the water under something pale, broken by small waves. */
export function glints({ brush, rand }: Easel, x: number, y: number, wide: number, count: number, white: number) {
  for (let i = 0; i < count; i++) {
    const part = i / count;
    const half = wide * (1 - 0.6 * part) * randRange(rand, 0.25, 1);
    const [cx, cy] = [x + wide * randRange(rand, -0.35, 0.35), y + i * randRange(rand, 1, 1.5)];
    brush.keep(blob(`${cx - half},${cy} ${cx},${cy - 0.22} ${cx + half},${cy} ${cx},${cy + 0.22}`), white * (1 - 0.8 * part), 0.12);
  }
}

/** Rain, falling a little aslant; `spared` says where none falls. */
export function drizzle({ brush, rand, floor }: Easel, spared: (x: number, y: number) => boolean = () => false) {
  for (let i = 0; i < 130; i++) {
    const [x, y, long] = [randRange(rand, 0, 104), floor * rand(), randRange(rand, 1.4, 4)];
    if (!spared(x, y)) brush.line(shape(`M${at(x, y)} l${at(-0.16 * long, long)}`), 0.2, randRange(rand, 0.12, 0.3), 0.2);
  }
}

export function disc({ brush }: Easel, x: number, y: number, radius: number, white: number, halo: number) {
  brush.keep(circle(x, y, radius * 1.15), halo, radius * 0.7);
  brush.keep(circle(x, y, radius), white);
}

export function crescent({ brush }: Easel, x: number, y: number, r: number, white: number) {
  const path = shape(
    `M${at(x + r * 0.25, y - r)} A${r} ${r} 0 1 0 ${at(x + r, y + r * 0.35)} A${r * 0.86} ${r * 0.86} 0 0 1 ${at(x + r * 0.25, y - r)}Z`,
  );
  brush.keep(path, 0.25, r * 0.8);
  brush.keep(path, white);
}

export function stars({ brush, rand }: Easel, bottom: number, count: number) {
  for (let i = 0; i < count; i++) {
    brush.keep(circle(randRange(rand, 3, 97), bottom * rand() ** 1.2, 0.12 + 0.42 * rand() ** 5), randRange(rand, 0.3, 0.9), 0.12);
  }
}

/** Points, also as a text: "-4,0 3.5,2". Tables of numbers are long enough as it is. */
export type Drawing = string | readonly Point[];

export const points = (drawing: Drawing) =>
  typeof drawing === 'string' ? drawing.split(' ').map((pair) => pair.split(',').map(Number) as unknown as Point) : drawing;

/** Turns points of a small drawing around (0, 0) to where it stands on the card. `hand` −1 mirrors it. */
export function frame(x: number, y: number, size = 1, turn = 0, hand: 1 | -1 = 1) {
  const [cos, sin] = [Math.cos(turn) * size, Math.sin(turn) * size];
  return (drawing: Drawing) => points(drawing).map(([dx, dy]): Point => [x + hand * dx * cos - dy * sin, y + hand * dx * sin + dy * cos]);
}

/** A line that runs softly through its points, as a hand draws it. */
export function through(drawing: Drawing, closed = false): SkPath {
  const knots = points(drawing);
  const count = knots.length;
  const knot = (i: number) => (closed ? knots[(i + count) % count] : knots[Math.min(count - 1, Math.max(0, i))]);
  const bend = (near: Point, from: Point, to: Point) => at(near[0] + (to[0] - from[0]) / 6, near[1] + (to[1] - from[1]) / 6);
  const curves = Array.from({ length: closed ? count : count - 1 }, (_, i) => {
    const [before, here, next, after] = [knot(i - 1), knot(i), knot(i + 1), knot(i + 2)];
    return `C${bend(here, before, next)} ${bend(next, after, here)} ${at(...next)}`;
  });
  return shape(`M${at(...knots[0])} ${curves.join(' ')}${closed ? 'Z' : ''}`);
}

/** The shape inside such a line. */
export const blob = (drawing: Drawing) => through(drawing, true);

/** A shape with straight edges. */
export const flat = (drawing: Drawing) => polygon(points(drawing));

/** Pigment from the first point to the second: 0 is clear water, more than 1 is richer paint. */
export function along(drawing: Drawing, start: number, end: number): Fade {
  const [from, to] = points(drawing);
  return { from, to, ends: [start, end] };
}
