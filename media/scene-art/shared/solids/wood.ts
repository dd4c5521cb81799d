import { AlphaType, type SkImage } from '@shopify/react-native-skia';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { imageOf } from '../../pixels';

/** Things are seen from above and a little from the front: what is so high is drawn this much further up. */
export const LEAN = 0.42;

/** How far a place is from a body, less than nothing inside. */
export type Solid = (x: number, y: number, z: number) => number;
/** Red, green and blue as a screen shows them, from 0 to 1, and how much the surface shines. */
export type Tone = readonly [number, number, number, number];
export type Skin = (x: number, y: number, z: number, up: number) => Tone;

type Sight = { x: number; y: number; width: number; height: number; detail: number };
type Work = Sight & {
  top: number;
  bottom?: number;
  /** What is drawn. */
  seen: Solid;
  /** What throws shade. */
  all?: Solid;
  skin: Skin;
};

const LIGHT = [-0.58, -0.36, 0.73] as const;
const FILL = [-0.3, 0.8, 0.52] as const;

/** A box with round edges, from corner to corner. */
export function block([x0, y0, z0]: readonly number[], [x1, y1, z1]: readonly number[], round: number): Solid {
  const [mx, my, mz] = [(x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2];
  const [hx, hy, hz] = [(x1 - x0) / 2 - round, (y1 - y0) / 2 - round, (z1 - z0) / 2 - round];
  return (x, y, z) => {
    const [a, b, c] = [Math.abs(x - mx) - hx, Math.abs(y - my) - hy, Math.abs(z - mz) - hz];
    const out = Math.hypot(Math.max(a, 0), Math.max(b, 0), Math.max(c, 0));
    return out + Math.min(Math.max(a, b, c), 0) - round;
  };
}

export const together =
  (...solids: Solid[]): Solid =>
  (x, y, z) => {
    let near = 99;
    for (const solid of solids) near = Math.min(near, solid(x, y, z));
    return near;
  };

/** Wood grown along x. */
export function timber(pale: readonly number[], deep: readonly number[], shine: number, seed: number, strength = 1): Skin {
  return (x, y, z) => {
    const far = Math.hypot(y + 0.3 * noise(0.35 * x + seed, 2 * y) + 1.7 + 0.3 * Math.sin(seed), z + 1.1 + 0.24 * noise(0.5 * x, seed));
    const year = (7.5 * far + 0.5 * noise(0.9 * x + seed, 5 * y)) % 1;
    const ring = year ** 1.7 * (1 - smoothstep(0.84, 1, year));
    const thread = noise(1.6 * x + 9 * seed, 46 * y + 46 * z) - 0.5;
    const pore = smoothstep(0.8, 0.94, noise(7 * x + seed, 80 * y + 70 * z)) * 0.3;
    const cloud = noise(0.9 * x + seed, 1.3 * y + z) - 0.5;
    const t = clamp(strength * (0.46 * ring + 0.34 * thread + 0.3 * cloud + pore) + 0.14, 0, 1);
    return [lerp(pale[0], deep[0], t), lerp(pale[1], deep[1], t), lerp(pale[2], deep[2], t), shine];
  };
}

/** From "#rrggbb" to shares. */
export const ink = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);

const linear = (share: number) => share ** 2.2;
const shown = (light: number) => {
  // The brightest parts run out softly, as on film.
  const soft = light > 0.8 ? 0.8 + 0.2 * (1 - Math.exp(-(light - 0.8) / 0.2)) : light;
  return 255 * soft ** (1 / 2.2);
};

/** One body in a soft light from the upper left, with shade and all; clear where there is nothing. */
export function carve({ x: left, y: up, width, height, detail, top, bottom = -0.2, seen, all = seen, skin }: Work): SkImage {
  const [columns, rows] = [Math.round(width * detail), Math.round(height * detail)];
  const pixels = new Uint8Array(4 * columns * rows);
  const long = Math.hypot(1, LEAN);
  const light = [0, 0, 0, 0];
  const once = (u: number, v: number) => {
    let z = top;
    let far = 1;
    for (let n = 0; n < 70 && z > bottom; n++) {
      far = seen(u, v + LEAN * z, z);
      if (far < 0.0015) break;
      z -= (0.96 * far) / long;
    }
    if (far > 0.006 || z <= bottom) return;
    const [x, y] = [u, v + LEAN * z];
    const e = 0.003;
    let nx = seen(x + e, y, z) - seen(x - e, y, z);
    let ny = seen(x, y + e, z) - seen(x, y - e, z);
    let nz = seen(x, y, z + e) - seen(x, y, z - e);
    const size = Math.hypot(nx, ny, nz) || 1;
    [nx, ny, nz] = [nx / size, ny / size, nz / size];
    let open = 1;
    for (let n = 1; n <= 4; n++) {
      const off = 0.07 * n;
      open -= ((off - all(x + nx * off, y + ny * off, z + nz * off)) * 1.5) / n;
    }
    open = clamp(open, 0.12, 1);
    let key = Math.max(0, nx * LIGHT[0] + ny * LIGHT[1] + nz * LIGHT[2]);
    if (key > 0) {
      let clear = 1;
      for (let t = 0.03, n = 0; n < 26 && t < 1.6; n++) {
        const near = all(x + nx * 0.01 + LIGHT[0] * t, y + ny * 0.01 + LIGHT[1] * t, z + nz * 0.01 + LIGHT[2] * t);
        clear = Math.min(clear, 0.5 + (9 * near) / t / 2);
        if (clear <= 0) break;
        t += clamp(near, 0.025, 0.2);
      }
      key *= smoothstep(0, 1, clear);
    }
    const fill = Math.max(0, nx * FILL[0] + ny * FILL[1] + nz * FILL[2]);
    const [r, g, b, shine] = skin(x, y, z, nz);
    const warm = 0.75 * key;
    const sky = 0.3 * (0.5 + 0.5 * nz) * open;
    // What the table and the room throw back is warm.
    const back = 0.44 * fill * (0.35 + 0.65 * open);
    // What is bright comes back from the window, and a little from the whole sky where one looks along the surface.
    const [hx, hy, hz] = [LIGHT[0], LIGHT[1] + LEAN / long, LIGHT[2] + 1 / long];
    const glance = Math.max(0, (nx * hx + ny * hy + nz * hz) / Math.hypot(hx, hy, hz));
    const facing = clamp((ny * LEAN + nz) / long, 0, 1);
    const mirror = shine * (0.5 * glance ** 70 * Math.min(1, key * 2) + 0.07 * glance ** 9 + 0.3 * (1 - facing) ** 4 * open);
    light[0] += linear(r) * (1.02 * warm + 0.95 * sky + 1.16 * back) + mirror;
    light[1] += linear(g) * (0.99 * warm + sky + 0.95 * back) + mirror;
    light[2] += linear(b) * (0.95 * warm + 1.08 * sky + 0.74 * back) + mirror;
    light[3] += 1;
  };
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      light.fill(0);
      for (const [a, b] of [
        [0.125, 0.375],
        [0.625, 0.125],
        [0.375, 0.875],
        [0.875, 0.625],
      ])
        once(left + (column + a) / detail, up + (row + b) / detail);
      if (!light[3]) continue;
      const cover = light[3] / 4;
      const at = 4 * (row * columns + column);
      for (let part = 0; part < 3; part++) pixels[at + part] = shown(light[part] / light[3]) * cover;
      pixels[at + 3] = 255 * cover;
    }
  }
  return imageOf(pixels, columns, rows, AlphaType.Premul);
}
