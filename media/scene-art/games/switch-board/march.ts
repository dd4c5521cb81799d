import { AlphaType, ColorType, type SkCanvas, Skia } from '@shopify/react-native-skia';

/** A place or a direction: to the right, down, and towards whoever looks. */
export type Vec = readonly [number, number, number];
export type Rgb = readonly [number, number, number];

/** How far a place is from a body; below nothing inside it. */
export type Body = (x: number, y: number, z: number) => number;
export type Skin = {
  colour: Rgb | ((x: number, y: number, z: number) => Rgb);
  /** How much it shines, and how sharp its highlight is. */
  shine?: number;
  metal?: boolean;
  /** Light that comes through it from below. */
  glow?: number;
};
export type Part = { body: Body; skin: Skin };

const unit = ([x, y, z]: Vec): Vec => {
  const length = Math.hypot(x, y, z);
  return [x / length, y / length, z / length];
};
/** One soft lamp, upper left, a little in front of the wall. */
const SUN = unit([-0.52, -0.66, 0.72]);
const HALF = unit([SUN[0], SUN[1], SUN[2] + 1]);

const smooth = (from: number, to: number, x: number) => {
  const t = Math.min(1, Math.max(0, (x - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

function nearest(parts: readonly Part[], x: number, y: number, z: number) {
  let best = 1e9;
  for (const { body } of parts) best = Math.min(best, body(x, y, z));
  return best;
}

/** How much of the lamp a place sees. */
function lit(parts: readonly Part[], x: number, y: number, z: number) {
  let light = 1;
  let t = 0.7;
  for (let step = 0; step < 34 && t < 70; step++) {
    const far = nearest(parts, x + SUN[0] * t, y + SUN[1] * t, z + SUN[2] * t);
    light = Math.min(light, 0.5 + (3.4 * far) / t);
    if (light <= 0) return 0;
    t += Math.min(5, Math.max(0.5, far));
  }
  return smooth(0, 1, light);
}

const CORNERS = [
  [1.5, 0.3],
  [4, 0.14],
  [9, 0.06],
];

/** How much of the room a place sees: less in corners. */
function open(parts: readonly Part[], [x, y, z]: Vec, [nx, ny, nz]: Vec) {
  let closed = 0;
  for (const [far, weight] of CORNERS)
    closed += weight * Math.max(0, far - Math.max(0, nearest(parts, x + nx * far, y + ny * far, z + nz * far)));
  return Math.min(1, Math.max(0, 1 - closed * 0.8));
}

function slope(parts: readonly Part[], x: number, y: number, z: number): Vec {
  const e = 0.12;
  const at = nearest;
  return unit([
    at(parts, x + e, y, z) - at(parts, x - e, y, z),
    at(parts, x, y + e, z) - at(parts, x, y - e, z),
    at(parts, x, y, z + e) - at(parts, x, y, z - e),
  ]);
}

function shade(parts: readonly Part[], place: Vec, { colour: given, shine = 0.3, metal, glow = 0 }: Skin): Rgb {
  const [x, y, z] = place;
  const n = slope(parts, x, y, z);
  const colour = typeof given === 'function' ? given(x, y, z) : given;
  const facing = n[0] * SUN[0] + n[1] * SUN[1] + n[2] * SUN[2];
  const sun = facing > 0 ? lit(parts, x + n[0] * 0.4, y + n[1] * 0.4, z + n[2] * 0.4) : 0;
  const room = open(parts, place, n);
  const bright = smooth(-0.42, 1.02, facing) * (0.35 + 0.65 * sun) * (0.45 + 0.55 * room);
  const gleam = Math.max(0, n[0] * HALF[0] + n[1] * HALF[1] + n[2] * HALF[2]);
  // the lamp is a soft box: its mirror image has an edge, and a breath around it
  const mirrored = shine * (0.62 * smooth(0.968, 0.992, gleam) + 0.16 * gleam ** 18) * (0.25 + 0.75 * sun);
  const rim = (1 - Math.max(0, n[2])) ** 3 * 0.16 * room;
  return [0, 1, 2].map((i) => {
    const c = colour[i];
    const deep = c * c * 0.46 + c * 0.14;
    let value = deep + (c * 1.04 + 0.01 - deep) * bright;
    // what lies around it shines back: the violet of the plates, the yellow of the wall
    value += rim * [0.75, 0.55, 0.8][i] * (0.4 + 0.6 * c);
    // polished, it mirrors a room with windows: bands that run aslant over it
    if (metal) {
      const band = smooth(-0.7, 0.9, Math.sin(0.055 * (x + 0.5 * y) + 1.6 * n[0] + 2.2 * n[1]));
      value = value * (0.84 + 0.26 * band) + mirrored * (0.4 + 0.6 * c);
    } else value += mirrored;
    return Math.min(1, value + glow * c * (0.5 + 0.5 * (1 - bright)));
  }) as unknown as Rgb;
}

type Box = { width: number; height: number; detail: number };
const HIGH = 64;

/**
 * Paints bodies as they stand in that light, seen from straight ahead. What is `below` them hides parts of them, and is not
 * painted.
 */
export function paintBodies(canvas: SkCanvas, { width, height, detail }: Box, parts: readonly Part[], below: readonly Part[] = []) {
  const [columns, rows] = [Math.ceil(width * detail), Math.ceil(height * detail)];
  const all = [...parts, ...below];
  const ray = (column: number, row: number) => look(column / detail - width / 2, row / detail - height / 2, parts, below, all);
  const once = Array.from({ length: columns * rows }, (_, i) => ray((i % columns) + 0.5, Math.floor(i / columns) + 0.5));
  const pixels = new Uint8Array(columns * rows * 4);
  for (let i = 0; i < once.length; i++) {
    const [column, row] = [i % columns, Math.floor(i / columns)];
    const beside = [column > 0 ? i - 1 : i, column < columns - 1 ? i + 1 : i, row > 0 ? i - columns : i, row < rows - 1 ? i + columns : i];
    const edge = beside.some((other) => once[other].some((value, at) => Math.abs(value - once[i][at]) > 0.07));
    const rays = edge ? FINE.map(([x, y]) => ray(column + x, row + y)) : [once[i]];
    for (const [red, green, blue, alpha] of rays)
      for (const [at, value] of [red * alpha, green * alpha, blue * alpha, alpha].entries())
        pixels[4 * i + at] += (255 * value) / rays.length;
  }
  const info = { width: columns, height: rows, alphaType: AlphaType.Premul, colorType: ColorType.RGBA_8888 };
  const image = Skia.Image.MakeImage(info, Skia.Data.fromBytes(pixels), 4 * columns);
  if (image) canvas.drawImage(image, 0, 0);
}

/** Where an edge runs through a pixel, these places in it are looked at. */
const FINE = [0.17, 0.5, 0.83].flatMap((x) => [0.17, 0.5, 0.83].map((y) => [x, y]));

function look(x: number, y: number, parts: readonly Part[], below: readonly Part[], all: readonly Part[]) {
  let z = HIGH;
  for (let step = 0; step < 70 && z > -14; step++) {
    const far = nearest(all, x, y, z);
    if (far < 0.03) break;
    z -= far * 0.94;
  }
  if (z <= -14) return [0, 0, 0, 0];
  let hit: Part | undefined;
  let least = 1e9;
  for (const part of all) {
    const far = part.body(x, y, z);
    if (far < least) [least, hit] = [far, part];
  }
  if (!hit) return [0, 0, 0, 0];
  return below.includes(hit) ? [0, 0, 0, 0] : [...shade(all, [x, y, z], hit.skin), 1];
}
