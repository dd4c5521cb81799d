// Things of clay, lit by one large lamp from the upper left: solids given by their distance, seen from the front and a little from above.

/** The distance to the nearest surface; its colour is left in `hue`, as the number of a paint. */
export type Solid = (x: number, y: number, z: number) => number;
export type Model = {
  solid: Solid;
  paint: (x: number, y: number, z: number) => readonly number[];
  /** From front to back. */
  depth: number;
};

const TILT = 0.16;
const [COS, SIN] = [Math.cos(TILT), Math.sin(TILT)];
const LAMP = [-0.52, 0.66, 0.54];
const NEAR = 0.004;

export const linear = (colour: string) =>
  [1, 3, 5].map((at) => (Number.parseInt(colour.slice(at, at + 2), 16) / 255) ** 2.2) as [number, number, number];

function march(solid: Solid, x: number, y: number, z: number, dx: number, dy: number, dz: number, far: number) {
  let way = 0;
  for (let step = 0; step < 90 && way < far; step++) {
    const distance = solid(x + dx * way, y + dy * way, z + dz * way);
    if (distance < NEAR) return way;
    way += Math.max(distance * 0.9, NEAR);
  }
  return way < far ? way : -1; // it runs along a wall
}

/** How much of the lamp can be seen, from 0 to 1. */
function lampAt(solid: Solid, x: number, y: number, z: number) {
  let light = 1;
  for (let way = 0.05, step = 0; step < 22 && way < 4; step++) {
    const distance = solid(x + LAMP[0] * way, y + LAMP[1] * way, z + LAMP[2] * way);
    light = Math.min(light, 0.5 + (3.2 * distance) / way);
    if (light <= 0) return 0;
    way += Math.min(Math.max(distance, 0.05), 0.4);
  }
  return light * light * (3 - 2 * light);
}

/** How open the place is. */
function airAt(solid: Solid, x: number, y: number, z: number, n: readonly number[]) {
  let closed = 0;
  for (let i = 1, weight = 1; i <= 5; i++, weight *= 0.62) {
    const way = 0.11 * i * i * 0.5 + 0.03;
    closed += (weight * Math.max(0, way - solid(x + n[0] * way, y + n[1] * way, z + n[2] * way))) / way;
  }
  return Math.max(0, 1 - 0.42 * closed);
}

function shade({ solid, paint }: Model, x: number, y: number, z: number) {
  const e = 0.012;
  const n = [solid(x + e, y, z) - solid(x - e, y, z), solid(x, y + e, z) - solid(x, y - e, z), solid(x, y, z + e) - solid(x, y, z - e)];
  const size = Math.hypot(...n) || 1;
  for (let i = 0; i < 3; i++) n[i] /= size;
  const facing = n[0] * LAMP[0] + n[1] * LAMP[1] + n[2] * LAMP[2];
  const key = Math.max(0, (facing + 0.25) / 1.25) ** 1.25 * lampAt(solid, x + n[0] * 0.02, y + n[1] * 0.02, z + n[2] * 0.02);
  const air = airAt(solid, x, y, z, n);
  const sky = 0.5 + 0.5 * n[1];
  const rim = Math.max(0, 1 - n[2]) ** 3 * Math.max(0, n[0]) * 0.12;
  const colour = paint(x, y, z);
  const lamp = [1.12, 1.0, 0.86];
  const fill = [0.24 + 0.1 * sky, 0.29 + 0.12 * sky, 0.34 + 0.14 * sky];
  return colour.map((channel, i) => channel * (lamp[i] * key + fill[i] * air) * (0.72 + 0.28 * air) + rim * fill[i] * air);
}

type Box = { x: number; y: number; width: number; height: number };

/** Edges get so many rays across and down, what lies between them one. */
const FINE = 3;
const UNLIKE = 0.035;

/** Paints a model into the pixels of a sheet that is `across` wide. Its (0, 0) stands at `left`, `foot`, and each metre has `detail` pixels. */
export function model(pixels: Uint8Array, across: number, box: Box, detail: number, foot: number, left: number, thing: Model) {
  const start = thing.depth + 1;
  /** Red, green, blue and how much is covered. */
  const look = (column: number, row: number) => {
    const [x, y] = [(column - left) / detail, (foot - row) / detail + (start * SIN) / COS]; // the front of things keeps its place whatever the tilt
    const way = march(thing.solid, x, y, start, 0, -SIN, -COS, 2 * start + 4);
    if (way < 0) return [0, 0, 0, 0];
    return [...shade(thing, x, y - SIN * way, start - COS * way).map((light) => Math.min(1, light) ** (1 / 2.2)), 1];
  };
  const first = Array.from({ length: box.width * box.height }, (_, i) => look((i % box.width) + 0.5, Math.floor(i / box.width) + 0.5));
  const unlike = (i: number, j: number) => first[j]?.some((value, k) => Math.abs(value - first[i][k]) > UNLIKE);
  first.forEach((seen, i) => {
    const [column, row] = [i % box.width, Math.floor(i / box.width)];
    let sum = seen;
    let rays = 1;
    if ([i - 1, i + 1, i - box.width, i + box.width].some((j) => unlike(i, j))) {
      rays = FINE * FINE;
      sum = [0, 0, 0, 0];
      for (let ray = 0; ray < rays; ray++) {
        const part = look(column + ((ray % FINE) + 0.5) / FINE, row + (Math.floor(ray / FINE) + 0.5) / FINE);
        sum = sum.map((value, k) => value + part[k]);
      }
    }
    const at = 4 * ((box.y + row) * across + box.x + column);
    for (let k = 0; k < 3; k++) pixels[at + k] = Math.round((255 * sum[k]) / (sum[3] || 1));
    pixels[at + 3] = Math.round((255 * sum[3]) / rays);
  });
}
