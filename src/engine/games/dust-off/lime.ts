import { clamp, hash01 } from '@/kit/numbers/random';

/** A crust around a vessel that comes off in flakes. It is as wide as the vessel is round. */
export type Lime = {
  /** For each cell which flake it belongs to, or 255; and for each flake its cells. */
  owner: Uint8Array;
  cells: number[][];
  /** How much each flake still bears, from 1 to 0. */
  hold: Float32Array;
  bytes: Uint8Array;
  /** Flakes whose cells are to be shown anew. */
  touched: number[];
  stale: boolean;
  left: number;
  all: number;
};

export const LIME = { cols: 112, rows: 64 };

/** How much of the crust's width a vessel shows when it is not turned: patches that don't go around lie there. */
const FRONT = { from: 0.09, wide: 0.22 };

/** Patches of lime, each broken into flakes. `off` are those that are gone. */
export function newLime(seed: number, patches: number, around: boolean, off: readonly number[]): Lime {
  const { cols, rows } = LIME;
  const chance = (n: number) => hash01(17.3 * seed + n);
  const spots = Array.from({ length: patches }, (_, n) => ({
    x: cols * (around ? (n + 0.6 * chance(n)) / patches : FRONT.from + FRONT.wide * ((n + 0.5) / patches)),
    y: rows * (0.24 + 0.5 * chance(n + 40)),
    r: 3.5 + 5.5 * chance(n + 80),
  }));
  const seeds = Array.from({ length: 84 }, (_, n) => ({
    x: cols * (((n % 12) + chance(n + 200)) / 12),
    y: rows * ((Math.floor(n / 12) + chance(n + 300)) / 7),
  }));
  const owner = new Uint8Array(cols * rows).fill(255);
  const hold = new Float32Array(seeds.length);
  const apart = (a: number, b: number) => {
    const far = Math.abs(a - b) % cols;
    return Math.min(far, cols - far);
  };
  for (let n = 0; n < cols * rows; n++) {
    const [x, y] = [n % cols, Math.floor(n / cols)];
    if (y < 5 || y > rows - 5) continue;
    const wobble = 1.6 * Math.sin(0.9 * x + 0.5 * y) + 1.3 * Math.sin(0.6 * y - 0.4 * x);
    if (!spots.some((spot) => Math.hypot(apart(x, spot.x), y - spot.y) < spot.r + wobble)) continue;
    let best = 1e9;
    seeds.forEach((seed, i) => {
      const far = Math.hypot(apart(x, seed.x), 1.15 * (y - seed.y));
      if (far < best) [best, owner[n]] = [far, i];
    });
    hold[owner[n]] = 1;
  }
  const cells = seeds.map((): number[] => []);
  for (const [n, one] of owner.entries()) cells[one]?.push(n);
  const all = hold.filter((one) => one > 0).length;
  for (const one of off) if (hold[one] > 0) hold[one] = 0;
  const bytes = new Uint8Array(4 * cols * rows);
  for (let n = 3; n < bytes.length; n += 4) bytes[n] = 255;
  const left = hold.filter((one) => one > 0).length;
  const lime: Lime = { owner, cells, hold, bytes, touched: cells.map((_, n) => n), stale: true, left, all };
  tellLime(lime);
  return lime;
}

/** Writes for the shader which cells still bear lime, and where cracks run: flakes that have been rubbed part from each other. */
export function tellLime({ owner, cells, hold, bytes, touched }: Lime) {
  'worklet';
  const { cols } = LIME;
  for (const one of touched) {
    const there = hold[one] > 0;
    for (const n of cells[one]) {
      bytes[4 * n] = there ? 255 : 0;
      const next = n % cols ? owner[n - 1] : one;
      const above = n >= cols ? owner[n - cols] : one;
      const border = there && (next !== one || above !== one);
      bytes[4 * n + 1] = border ? 255 * clamp(1.25 - Math.min(hold[one], hold[next] ?? 1, hold[above] ?? 1), 0.2, 1) : 0;
    }
  }
  touched.length = 0;
}

/** What stands on its dish has none. */
export function cleanLime(lime: Lime) {
  lime.hold.fill(0);
  lime.left = 0;
  lime.touched = lime.cells.map((_, n) => n);
  tellLime(lime);
}

export function rubFlake(lime: Lime, one: number, much: number) {
  'worklet';
  lime.hold[one] = Math.max(0, lime.hold[one] - much);
  if (!lime.touched.includes(one)) lime.touched.push(one);
  lime.stale = true;
  if (lime.hold[one] > 0) return false;
  lime.left--;
  return true;
}

/** The flake at a place around the vessel, both from 0 to 1. */
export function flakeAt({ owner, hold }: Lime, around: number, down: number) {
  'worklet';
  const { cols, rows } = LIME;
  const col = Math.floor((around - Math.floor(around)) * cols);
  const one = owner[clamp(Math.floor(down * rows), 0, rows - 1) * cols + col];
  return one < 255 && hold[one] > 0 ? one : -1;
}
