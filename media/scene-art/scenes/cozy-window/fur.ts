import { BlendMode, type SkCanvas, Skia, StrokeCap } from '@shopify/react-native-skia';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, lerp, type Rand, rng } from '@/kit/numbers/random';

/** An ellipse seen from the front of a round body. `turn` is in radians. */
export type Bulge = { x: number; y: number; rx: number; ry: number; turn?: number };

/** Bulges that grow into one another, `depth` units thick. */
export type Form = { bulges: Bulge[]; depth: number; blend: number };

/** 1 in the middle of a form, 0 at its outline, less outside. */
export function inside({ bulges, blend }: Form, x: number, y: number) {
  let most = -4;
  for (const bulge of bulges) {
    const [cos, sin] = [Math.cos(bulge.turn ?? 0), Math.sin(bulge.turn ?? 0)];
    const u = ((x - bulge.x) * cos + (y - bulge.y) * sin) / bulge.rx;
    const v = ((y - bulge.y) * cos - (x - bulge.x) * sin) / bulge.ry;
    const here = 1 - u * u - v * v;
    const share = clamp(0.5 + (0.5 * (here - most)) / blend, 0, 1);
    most = lerp(most, here, share) + blend * share * (1 - share);
  }
  return most;
}

export type Normal = [x: number, y: number, z: number];

/** A form worked out once on a grid: thousands of hairs ask for it. */
type Relief = { left: number; top: number; columns: number; rows: number; inside: Float32Array; height: Float32Array };

const CELL = 1.5;

function reliefOf(form: Form): Relief {
  const sides = form.bulges.map(({ x, y, rx, ry }) => [x, y, Math.max(rx, ry) + 3 * CELL]);
  const left = Math.min(...sides.map(([x, , r]) => x - r));
  const top = Math.min(...sides.map(([, y, r]) => y - r));
  const columns = Math.ceil((Math.max(...sides.map(([x, , r]) => x + r)) - left) / CELL) + 1;
  const rows = Math.ceil((Math.max(...sides.map(([, y, r]) => y + r)) - top) / CELL) + 1;
  const relief = { left, top, columns, rows, inside: new Float32Array(columns * rows), height: new Float32Array(columns * rows) };
  for (let i = 0; i < columns * rows; i++) {
    relief.inside[i] = inside(form, left + (i % columns) * CELL, top + Math.floor(i / columns) * CELL);
    relief.height[i] = form.depth * Math.sqrt(Math.max(0.012, relief.inside[i]));
  }
  return relief;
}

function read(grid: Float32Array, { left, top, columns, rows }: Relief, x: number, y: number) {
  const column = clamp((x - left) / CELL, 0, columns - 1.01);
  const row = clamp((y - top) / CELL, 0, rows - 1.01);
  const at = Math.floor(row) * columns + Math.floor(column);
  const [u, v] = [column % 1, row % 1];
  return lerp(lerp(grid[at], grid[at + 1], u), lerp(grid[at + columns], grid[at + columns + 1], u), v);
}

/** Where the surface looks to: x to the right, y down, z to the viewer. */
function normalAt(relief: Relief, x: number, y: number): Normal {
  const dx = read(relief.height, relief, x - 0.8, y) - read(relief.height, relief, x + 0.8, y);
  const dy = read(relief.height, relief, x, y - 0.8) - read(relief.height, relief, x, y + 0.8);
  const length = Math.hypot(dx, dy, 1.6);
  return [dx / length, dy / length, 1.6 / length];
}

/** How a coat looks in the light of the room: once by lamp light, once by what comes through the window. */
export type Light = { lamp: Colour; from: Normal; room: Colour; window: Colour };

export function lit(colour: Colour, [nx, ny, nz]: Normal, { lamp, from, room, window }: Light, shade: number): Colour {
  const facing = nx * from[0] + ny * from[1] + nz * from[2];
  const key = Math.max(0, (facing + 0.3) / 1.3) ** 1.35;
  const rim = (1 - nz) ** 2; // light that shines through the tips of the hairs
  const behind = rim * clamp(0.25 - ny, 0, 1);
  const glow = rim * Math.max(0, facing) * 0.55;
  const seen = [0, 1, 2].map((i) => {
    const own = colour[i] * (room[i] + lamp[i] * key) * shade;
    return own + (lerp(colour[i], 255, 0.35) * lamp[i] * glow + lerp(colour[i], 255, 0.5) * window[i] * behind) * lerp(shade, 1, 0.5);
  }) as unknown as Colour;
  // What is too bright turns paler, as on film, and not yellow.
  const over = Math.max(...seen) / 235;
  return over > 1 ? mix(mix(BLACK, seen, 1 / over), WHITE, Math.min(0.5, (over - 1) * 0.6)) : seen;
}

export type Fur = {
  form: Form;
  /** Where the hairs grow: every `gap` units. */
  gap: number;
  length: number;
  width: number;
  /** Which way a hair lies, in radians. */
  lie(x: number, y: number): number;
  /** Hairs with a greater order lie below those with a smaller one. */
  order(x: number, y: number): number;
  colour(x: number, y: number): Colour;
  /** How much light reaches a place, 0 to 1: less in folds and near the ground. */
  open?(x: number, y: number): number;
  /** Which part of the form is painted, if not all of it. */
  only?(x: number, y: number): boolean;
  /** How long a hair is here, as a part of `length`. */
  grown?(x: number, y: number): number;
};

const HAIR = Skia.Paint();
HAIR.setAntiAlias(true);
HAIR.setBlendMode(BlendMode.SrcOver);
HAIR.setStrokeCap(StrokeCap.Round);
const INK = new Float32Array(4);

function ink([red, green, blue]: Colour, opacity: number) {
  INK[0] = clamp(red / 255, 0, 1);
  INK[1] = clamp(green / 255, 0, 1);
  INK[2] = clamp(blue / 255, 0, 1);
  INK[3] = opacity;
  HAIR.setColor(INK);
}

type Hair = { x: number; y: number; order: number };

/** Roots on a loose grid, the lowest layer first. */
function roots(relief: Relief, order: Fur['order'], gap: number, inset: number, rand: Rand) {
  const hairs: Hair[] = [];
  const { left, top, columns, rows } = relief;
  for (let column = 0; column < columns * CELL; column += gap) {
    for (let row = 0; row < rows * CELL; row += gap) {
      const [x, y] = [left + column + (rand() - 0.5) * gap * 1.3, top + row + (rand() - 0.5) * gap * 1.3];
      if (read(relief.inside, relief, x, y) > inset) hairs.push({ x, y, order: order(x, y) + rand() * 3 });
    }
  }
  return hairs.sort((a, b) => b.order - a.order);
}

/** From a soft ground to single hairs: each coat is finer and more varied than the one below it. */
const COATS = [
  { gap: 2, width: 4.2, length: 0.4, opacity: 1, vary: 0.02, inset: 0.08 },
  { gap: 1.5, width: 1.7, length: 0.75, opacity: 0.6, vary: 0.1, inset: 0.06 },
  { gap: 0.95, width: 0.44, length: 1, opacity: 0.66, vary: 0.26, inset: 0.02 },
];

/** Paints a furry form hair by hair. */
export function paintFur(canvas: SkCanvas, light: Light, fur: Fur) {
  const rand = rng(11); // the same hairs in every light
  const { lie, order, colour, open, grown, only } = fur;
  const relief = reliefOf(fur.form);
  for (const coat of COATS) {
    for (const { x, y } of roots(relief, order, coat.gap * fur.gap, coat.inset, rand)) {
      if (only && !only(x, y)) continue;
      const normal = normalAt(relief, x, y);
      const edge = 1 - normal[2];
      // At the outline the hairs stand away from the body a little.
      const way = lie(x, y) + (rand() - 0.5) * 0.5;
      const dx = Math.cos(way) * (0.4 + 0.6 * normal[2]) + normal[0] * edge * 0.42;
      const dy = Math.sin(way) * (0.4 + 0.6 * normal[2]) + normal[1] * edge * 0.42;
      const length = fur.length * coat.length * (grown?.(x, y) ?? 1) * (0.7 + 0.6 * rand());
      const own = mix(BLACK, colour(x, y), 1 + (rand() - 0.5) * 2 * coat.vary);
      const room = Math.min(1, 0.25 + 2.2 * read(relief.inside, relief, x, y)); // a thick hair at the outline would make a bump
      HAIR.setStrokeWidth(coat.width * fur.width * (0.8 + 0.4 * rand()) * (coat.width > 1 ? room : 1));
      const shade = open?.(x, y) ?? 1;
      ink(lit(own, normal, light, shade), coat.opacity);
      canvas.drawLine(x, y, x + dx * length, y + dy * length, HAIR);
    }
  }
}
