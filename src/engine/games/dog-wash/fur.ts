import { clamp, hash01, smoothstep } from '@/kit/numbers/random';

/** Half of his head in points: across, down, and towards us. */
export const HEAD = { x: 95, y: 100, z: 90 } as const;
export const MUZZLE = { x: 0, y: 42, z: 58, wide: 55, high: 40, deep: 56 } as const;
export const EYE = { x: 42, y: -14, z: 76 } as const;
export const NOSE = { x: 0, y: 17, z: 112 } as const;
export const EAR = { x: 74, y: -62, long: 146, wide: 33 } as const;

/** Where his tail comes out of the foam. */
export const TAIL = { x: -116, y: 122, long: 92 } as const;

export const PART = { head: 0, crown: 1, muzzle: 2, left: 3, right: 4, chest: 5, tail: 6 } as const;

/** A tuft of hair: its root, the way out of the skin, and the way it lies. Those of an ear lie flat: across, and down from its root. */
export type Tuft = {
  part: number;
  x: number;
  y: number;
  z: number;
  nx: number;
  ny: number;
  nz: number;
  fx: number;
  fy: number;
  fz: number;
  /** Where it is seen while he holds still. */
  sx: number;
  sy: number;
  /** Each is a little different. */
  own: number;
  /** From 0 to 1. */
  mud: number;
  wet: number;
  fluff: number;
  /** How high foam has stood here: so high the hair will stand. */
  style: number;
  /** Where a hand has pushed it. */
  bentX: number;
  bentY: number;
};

const GOLDEN = Math.PI * (3 - Math.sqrt(5));

function unit(x: number, y: number, z: number) {
  const long = Math.hypot(x, y, z) || 1;
  return [x / long, y / long, z / long] as const;
}

/** It grows away from the nose, and the lower it is, the more it hangs. */
function lie([nx, ny, nz]: readonly [number, number, number], x: number, y: number, z: number) {
  const hang = 0.25 + 0.75 * smoothstep(-70, 90, y);
  const [ax, ay, az] = unit(x - NOSE.x, y - 6, (z - NOSE.z) * 0.8);
  const [bx, by, bz] = [ax, ay * (1 - 0.3 * hang) + 0.55 * hang, az];
  const out = bx * nx + by * ny + bz * nz;
  return unit(bx - out * nx, by - out * ny, bz - out * nz);
}

function tuft(part: number, at: readonly number[], n: readonly [number, number, number], f: readonly number[], own: number): Tuft {
  const [x, y, z] = at;
  const side = part === PART.left ? -1 : part === PART.right ? 1 : 0;
  const sx = side ? side * (EAR.x + 0.2 * y) + x : x;
  return {
    part,
    x,
    y,
    z,
    sx,
    sy: side ? EAR.y + y : y,
    nx: n[0],
    ny: n[1],
    nz: n[2],
    fx: f[0],
    fy: f[1],
    fz: f[2],
    own,
    mud: 0,
    wet: 0,
    fluff: 0,
    style: 0,
    bentX: 0,
    bentY: 0,
  };
}

/** Over an egg of three half sizes, as evenly as the seeds of a sunflower. */
function cover(
  part: number,
  count: number,
  rx: number,
  ry: number,
  rz: number,
  middle: readonly number[],
  keep: (x: number, y: number, z: number) => boolean,
) {
  const tufts: Tuft[] = [];
  for (let i = 0; i < count; i++) {
    const dz = 1 - (1.32 * (i + 0.5)) / count;
    const r = Math.sqrt(Math.max(0, 1 - dz * dz));
    const [dx, dy] = [r * Math.cos(i * GOLDEN), r * Math.sin(i * GOLDEN)];
    const [x, y, z] = [middle[0] + dx * rx, middle[1] + dy * ry, middle[2] + dz * rz];
    if (!keep(x, y, z)) continue;
    const n = unit(dx / rx, dy / ry, dz / rz);
    const own = hash01(i + 31 * part);
    const f = lie(n, x, y, z);
    const stray = 0.7 * (hash01(i + 0.5) - 0.5); // no hair lies quite like the next
    const across = [n[1] * f[2] - n[2] * f[1], n[2] * f[0] - n[0] * f[2], n[0] * f[1] - n[1] * f[0]];
    tufts.push(tuft(part, [x, y, z], n, unit(f[0] + stray * across[0], f[1] + stray * across[1], f[2] + stray * across[2]), own));
  }
  return tufts;
}

/** His coat, in the order in which it is drawn: what lies on top comes last, like tiles on a roof. */
export function growFur(): Tuft[] {
  const { x, y, z, wide, high, deep } = MUZZLE;
  const inMuzzle = (px: number, py: number, pz: number) => Math.hypot((px - x) / wide, (py - y) / high, (pz - z) / deep) < 0.97;
  const inHead = (px: number, py: number, pz: number) => Math.hypot(px / HEAD.x, py / HEAD.y, pz / HEAD.z) < 0.98;
  const head = cover(PART.head, 286, HEAD.x, HEAD.y, HEAD.z, [0, 0, 0], (px, py, pz) => !inMuzzle(px, py, pz));
  const muzzle = cover(PART.muzzle, 98, wide, high, deep, [x, y, z], (px, py, pz) => !inHead(px, py, pz));
  const far = (one: Tuft) => Math.hypot(one.x - NOSE.x, one.y - NOSE.y, one.z - NOSE.z);
  const tiles = (list: Tuft[]) => list.sort((a, b) => far(b) - far(a));
  const ears = [PART.left, PART.right].flatMap((part) => {
    const side = part === PART.left ? -1 : 1;
    const list: Tuft[] = [];
    for (let row = 11; row >= 0; row--) {
      const v = (row + 0.4) / 12;
      const half = earHalf(v);
      for (let i = 0; i < 5; i++) {
        const u = ((i + (row % 2 ? 0.25 : 0.75) + 0.3 * (hash01(row + 13 * i) - 0.5)) / 5) * 2 - 1;
        const n = unit(0.75 * u, 0.15, 0.8);
        list.push(
          tuft(
            part,
            [u * half * 0.74, (v + 0.05 * (hash01(i + 7 * row) - 0.5)) * EAR.long, 0],
            n,
            [0.22 * u, 1, 0],
            hash01(row * 5 + i + 77 * side),
          ),
        );
      }
    }
    return list;
  });
  const chest = cover(PART.chest, 130, 84, 92, 60, [0, 112, -24], (_px, py) => py > 60 && py < 156).sort((a, b) => b.y - a.y);
  const tail: Tuft[] = [];
  for (let i = 30; i >= 0; i--) {
    const side = [-1, 1, 0][i % 3];
    const wide = 13 * Math.sin(Math.PI * (0.2 + (0.62 * i) / 30));
    tail.push(
      tuft(PART.tail, [side * wide * 0.7, (i / 30) * TAIL.long, 0], unit(0.6 * side, -0.2, 0.7), [0.42 * side, 1, 0], hash01(i + 5)),
    );
  }
  // what grows above the ears falls over their roots
  for (const one of head) if (one.y < -24 - 0.5 * Math.abs(one.x)) one.part = PART.crown;
  const all = [...tail, ...chest, ...ears, ...tiles(head), ...tiles(muzzle)];
  return [...all.filter((one) => one.part !== PART.crown), ...all.filter((one) => one.part === PART.crown)];
}

/** Ears that are raised are washed where they are. */
export function raiseEars(tufts: Tuft[], long: number, raised: readonly [left: number, right: number]) {
  for (const one of tufts) {
    if (one.part !== PART.left && one.part !== PART.right) continue;
    const side = one.part === PART.left ? -1 : 1;
    const out = side * (0.2 + raised[one.part - PART.left]);
    one.sx = side * EAR.x + one.x * Math.cos(out) + one.y * long * Math.sin(out);
    one.sy = EAR.y - one.x * Math.sin(out) + one.y * long * Math.cos(out);
  }
}

/** Half of an ear's width, from its root at 0 to its tip at 1. */
export function earHalf(v: number) {
  'worklet';
  return (
    EAR.wide *
    (0.22 + 0.78 * smoothstep(-0.04, 0.5, v)) *
    Math.sqrt(clamp(1 - ((v - 0.62) / 0.385) ** 4, 0, 1) * (v > 0.62 ? 1 : 0) + (v > 0.62 ? 0 : 1))
  );
}
