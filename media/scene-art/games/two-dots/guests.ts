import type { Colour } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { ball, box, type Far, grain, hoop, lathe, limb, meltInto, nearest, type Part, without } from '../../shared/solids/waxen';

export const egg =
  (cx: number, cy: number, cz: number, rx: number, ry: number, rz: number): Far =>
  (x, y, z) => {
    const [a, b, c] = [(x - cx) / rx, (y - cy) / ry, (z - cz) / rz];
    const near = Math.hypot(a, b, c);
    const slope = Math.hypot(a / rx, b / ry, c / rz);
    return near < 1e-5 ? -Math.min(rx, ry, rz) : Math.max(-0.3, (near * (near - 1)) / slope);
  };

/** All of these, pressed together. */
const melted =
  (soft: number, ...parts: Far[]): Far =>
  (x, y, z) => {
    let d = parts[0](x, y, z);
    for (let n = 1; n < parts.length; n++) d = meltInto(d, parts[n](x, y, z), soft);
    return d;
  };

const DARK: Colour = [38, 32, 34];
const eye = (x: number, y: number, z: number, r = 0.028): Part => ({ of: { colour: DARK, gloss: 0.9 }, far: ball(x, y, z, r) });

const [FRONT, BACK, HUB] = [-0.62, 0.56, 0.41];
const spokes =
  (cx: number): Far =>
  (x, y, z) => {
    const [dx, dy] = [x - cx, y - HUB];
    const round = Math.hypot(dx, dy);
    const turn = Math.atan2(dy, dx) * (7 / Math.PI);
    const aside = round * Math.sin(((turn - Math.round(turn)) * Math.PI) / 7);
    return Math.max(Math.hypot(aside, z) - 0.007, round - 0.36);
  };
/** The postwoman's bicycle. */
const bicycle: Part[] = [
  { of: { colour: [46, 46, 52], gloss: 0.3 }, far: nearest(hoop(FRONT, HUB, 0, 0.37, 0.036), hoop(BACK, HUB, 0, 0.37, 0.036)) },
  {
    of: { colour: [214, 222, 226], gloss: 0.8 },
    far: nearest(
      spokes(FRONT),
      spokes(BACK),
      ball(FRONT, HUB, 0, 0.045),
      ball(BACK, HUB, 0, 0.05),
      limb(-0.36, 1.2, 0, 0.022, -0.33, 1.5, 0, 0.022),
      limb(-0.33, 1.5, -0.2, 0.02, -0.33, 1.5, 0.2, 0.02),
      limb(-0.33, 1.5, 0.2, 0.02, -0.2, 1.47, 0.24, 0.02),
      ball(-0.47, 1.16, 0.05, 0.07),
    ),
  },
  {
    of: { colour: [206, 62, 54], gloss: 0.62, deep: 0.1 },
    far: nearest(
      limb(-0.37, 1.24, 0, 0.04, -0.44, 0.96, 0, 0.04),
      limb(-0.44, 0.98, 0.05, 0.024, FRONT, HUB, 0.06, 0.02),
      limb(-0.43, 1.02, 0, 0.034, -0.12, 0.56, 0, 0.034),
      limb(-0.12, 0.56, 0, 0.034, 0.06, 0.42, 0, 0.034),
      limb(0.06, 0.42, 0, 0.034, 0.2, 1.06, 0, 0.03),
      limb(0.06, 0.42, 0.04, 0.024, BACK, HUB, 0.05, 0.02),
      limb(0.17, 0.9, 0.04, 0.022, BACK, HUB, 0.05, 0.018),
      // mudguards
      (x, y, z) => Math.max(hoop(FRONT, HUB, 0, 0.425, 0.026)(x, y, z), HUB + 0.06 - y - 0.4 * (x - FRONT)),
      (x, y, z) => Math.max(hoop(BACK, HUB, 0, 0.425, 0.026)(x, y, z), HUB + 0.06 - y),
    ),
  },
  {
    of: { colour: [122, 74, 48], gloss: 0.35, deep: 0.2 },
    far: nearest(egg(0.22, 1.17, 0, 0.17, 0.05, 0.1), limb(-0.2, 1.47, 0.24, 0.03, -0.08, 1.45, 0.25, 0.03)),
  },
  {
    of: { colour: [226, 226, 220], gloss: 0.3 },
    far: nearest(
      hoop(0.06, 0.42, 0.07, 0.075, 0.016),
      limb(0.06, 0.42, 0.1, 0.016, 0.13, 0.27, 0.1, 0.016),
      box(0.14, 0.25, 0.14, 0.06, 0.018, 0.05, 0.01),
    ),
  },
  {
    // her bag, with a letter that looks out
    of: {
      colour: (x, y, z) => (z > 0.1 && Math.abs(y - 1.02) < 0.014 && Math.abs(x - 0.64) < 0.2 ? [186, 128, 34] : [240, 184, 62]),
      gloss: 0.18,
      deep: 0.3,
    },
    far: (x, y, z) => Math.min(box(0.64, 1.05, 0, 0.23, 0.15, 0.15, 0.05)(x, y, z), box(0.64, 1.13, 0.02, 0.24, 0.08, 0.16, 0.04)(x, y, z)),
  },
  {
    of: { colour: [250, 248, 240], gloss: 0.1, deep: 0.3 },
    far: (x, y, z) => box(0, 0, 0, 0.12, 0.1, 0.012, 0.008)(x - 0.6 + 0.2 * (y - 1.24), y - 1.24, z),
  },
];

/** It has heard of an ice age. */
const dinosaur: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const spot = 0.7 * smoothstep(0.63, 0.68, grain(6 * x, 6 * y, 6 * z)) * smoothstep(0.6, 0.75, y);
        const pale = smoothstep(0.72, 0.4, y);
        return [132 + 64 * pale - 40 * spot, 178 + 34 * pale - 38 * spot, 152 + 24 * pale - 26 * spot];
      },
      gloss: 0.2,
      deep: 0.35,
    },
    far: (x, y, z) => {
      let d = meltInto(egg(0.2, 0.7, 0, 0.48, 0.33, 0.31)(x, y, z), limb(0.5, 0.74, 0, 0.2, 0.82, 0.5, 0, 0.09)(x, y, z), 0.2);
      d = meltInto(d, limb(0.82, 0.5, 0, 0.09, 0.98, 0.26, 0, 0.03)(x, y, z), 0.1);
      d = meltInto(d, limb(-0.1, 0.84, 0, 0.2, -0.36, 1.16, 0, 0.115)(x, y, z), 0.18);
      d = meltInto(d, limb(-0.36, 1.16, 0, 0.115, -0.42, 1.64, 0, 0.095)(x, y, z), 0.1);
      d = meltInto(d, egg(-0.53, 1.74, 0, 0.2, 0.13, 0.125)(x, y, z), 0.08);
      for (const [lx, lz] of [
        [-0.08, 0.17],
        [0.44, 0.17],
        [0.06, -0.17],
        [0.56, -0.17],
      ])
        d = meltInto(d, Math.max(limb(lx, 0.6, lz, 0.13, lx, 0.08, lz, 0.11)(x, y, z), -y), 0.08);
      return d;
    },
  },
  eye(-0.57, 1.79, 0.112),
  {
    of: { colour: [86, 116, 104], gloss: 0.1 },
    far: nearest(ball(-0.7, 1.77, 0.06, 0.014), limb(-0.7, 1.68, 0.075, 0.008, -0.56, 1.665, 0.112, 0.008)),
  },
];

const WOOD: Colour = [168, 108, 66];
const hook = (side: number, z: number): Far =>
  nearest(
    limb(0, 1.58, 0, 0.028, 0.26 * side, 1.64, z, 0.026),
    limb(0.26 * side, 1.64, z, 0.026, 0.34 * side, 1.8, 1.2 * z, 0.022),
    ball(0.345 * side, 1.82, 1.2 * z, 0.04),
  );
const coatStand: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const share = 0.9 + 0.12 * Math.sin(40 * x + 9 * grain(4 * x, 2 * y, 4 * z));
        return [WOOD[0] * share, WOOD[1] * share, WOOD[2] * share];
      },
      gloss: 0.5,
      deep: 0.2,
    },
    far: nearest(
      lathe((y) => 0.052 + 0.03 * smoothstep(0.06, 0, Math.abs(y - 0.5)) + 0.026 * smoothstep(0.05, 0, Math.abs(y - 1.12)), 0.28, 1.82),
      egg(0, 1.86, 0, 0.08, 0.09, 0.08),
      hook(1, 0.08),
      hook(-1, 0.08),
      hook(0.3, -0.24),
      melted(
        0.05,
        limb(0, 0.36, 0, 0.05, 0.4, 0.05, 0.12, 0.042),
        limb(0, 0.36, 0, 0.05, -0.4, 0.05, 0.12, 0.042),
        limb(0, 0.36, 0, 0.05, 0, 0.05, -0.3, 0.04),
      ),
    ),
  },
  {
    // a hat that nobody has called for
    of: {
      colour: (x, y) => (Math.abs(y - 0.22 * (x - 0.37) - 1.8) < 0.026 ? [178, 60, 58] : [62, 72, 100]),
      gloss: 0.14,
      deep: 0.25,
    },
    far: (x, y, z) => {
      const [px, py] = [x - 0.37 + 0.22 * (y - 1.74), y - 0.22 * (x - 0.37)];
      const round = Math.hypot(px, z - 0.1);
      const crown = Math.max(egg(0, 1.72, 0, 0.165, 0.22, 0.165)(px, py, z - 0.1), 1.72 - py);
      const brim = Math.max(round - 0.27, Math.abs(py - 1.7 - 0.7 * round * round) - 0.014);
      return 0.8 * Math.min(crown, brim);
    },
  },
];

const curls = (x: number, y: number, z: number) =>
  0.05 * Math.abs(grain(11 * x, 11 * y, 11 * z) - 0.5) + 0.03 * Math.abs(grain(23 * x + 5, 23 * y, 23 * z) - 0.5);
/** It thinks that it knows the wool. */
const alpaca: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const share = 0.86 + 5 * curls(x, y, z);
        return [238 * share, 206 * share, 164 * share];
      },
      gloss: 0.04,
      deep: 0.45,
    },
    far: (x, y, z) => {
      let d = egg(0.2, 0.84, 0, 0.46, 0.32, 0.3)(x, y, z);
      d = meltInto(d, limb(-0.16, 0.96, 0, 0.2, -0.3, 1.5, 0, 0.135)(x, y, z), 0.16);
      d = meltInto(d, ball(-0.3, 1.72, 0, 0.165)(x, y, z), 0.06);
      d = meltInto(d, ball(0.66, 0.98, 0, 0.1)(x, y, z), 0.08);
      for (const [lx, lz] of [
        [-0.06, 0.14],
        [0.42, 0.14],
        [0.04, -0.14],
        [0.52, -0.14],
      ])
        d = meltInto(d, limb(lx, 0.66, lz, 0.13, lx, 0.3, lz, 0.09)(x, y, z), 0.05);
      return 0.85 * (d - curls(x, y, z));
    },
  },
  {
    of: { colour: [214, 172, 128], gloss: 0.1, deep: 0.35 },
    far: nearest(
      melted(0.06, egg(-0.44, 1.62, 0, 0.17, 0.11, 0.105), egg(-0.36, 1.64, 0, 0.14, 0.14, 0.13)),
      limb(-0.22, 1.84, 0.08, 0.04, -0.16, 1.95, 0.1, 0.014),
      limb(-0.26, 1.84, -0.08, 0.04, -0.22, 1.95, -0.1, 0.014),
      ...[
        [-0.06, 0.14],
        [0.42, 0.14],
        [0.04, -0.14],
        [0.52, -0.14],
      ].map(([lx, lz]) => limb(lx, 0.34, lz, 0.06, lx - 0.02, 0.05, lz, 0.05)),
    ),
  },
  eye(-0.45, 1.68, 0.098, 0.027),
  {
    of: { colour: [112, 78, 62], gloss: 0.4 },
    far: nearest(ball(-0.6, 1.635, 0.03, 0.024), limb(-0.57, 1.57, 0.075, 0.008, -0.46, 1.55, 0.1, 0.008)),
  },
];

const face = (x: number, y: number) => Math.min(Math.hypot(x + 0.17, y - 1.45), Math.hypot(x - 0.13, y - 1.45));
const owl: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        if (z > 0 && face(x, y) < 0.165) return face(x, y) < 0.15 ? [246, 230, 198] : [120, 82, 56];
        const belly = z > 0 && Math.hypot((x + 0.03) / 0.28, (y - 0.62) / 0.42) < 1;
        const [across, up] = [x * 9 + (Math.floor(y * 9) % 2) * 0.5, y * 9];
        const fleck = Math.hypot(across - Math.round(across), 1.5 * (up - Math.floor(up) - 0.5)) < 0.3;
        if (belly) return fleck ? [162, 112, 72] : [236, 210, 168];
        return fleck ? [130, 88, 58] : [166, 118, 78];
      },
      gloss: 0.08,
      deep: 0.3,
    },
    far: (x, y, z) => {
      let d = meltInto(egg(0, 0.57, 0, 0.43, 0.53, 0.37)(x, y, z), egg(-0.02, 1.42, 0, 0.38, 0.31, 0.3)(x, y, z), 0.12);
      d = meltInto(d, limb(-0.27, 1.62, 0.06, 0.07, -0.36, 1.9, 0.06, 0.012)(x, y, z), 0.08);
      return meltInto(d, limb(0.23, 1.62, 0.06, 0.07, 0.32, 1.9, 0.06, 0.012)(x, y, z), 0.08);
    },
  },
  {
    of: { colour: (x, y) => (Math.sin(26 * y + 6 * Math.abs(x)) > 0.5 ? [110, 74, 50] : [142, 98, 64]), gloss: 0.08, deep: 0.25 },
    far: nearest(egg(0.37, 0.66, 0, 0.1, 0.46, 0.3), egg(-0.37, 0.66, 0, 0.1, 0.46, 0.3)),
  },
  { of: { colour: [250, 190, 70], gloss: 0.8, deep: 0.3 }, far: nearest(ball(-0.17, 1.45, 0.235, 0.085), ball(0.13, 1.45, 0.235, 0.085)) },
  eye(-0.18, 1.45, 0.29, 0.05),
  eye(0.12, 1.45, 0.29, 0.05),
  {
    of: { colour: [232, 160, 72], gloss: 0.4, deep: 0.2 },
    far: nearest(
      limb(-0.02, 1.4, 0.29, 0.045, -0.02, 1.29, 0.34, 0.014),
      ...[-0.2, -0.13, -0.06, 0.06, 0.13, 0.2].map((side) => limb(side, 0.07, 0.2, 0.04, 1.1 * side, 0.04, 0.4, 0.03)),
    ),
  },
];

/** It went two ahead, and one aside. */
const knight: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const share = 0.9 + 0.13 * Math.sin(28 * z + 12 * x + 7 * grain(3 * x, 1.4 * y, 3 * z));
        return [236 * share, 204 * share, 152 * share];
      },
      gloss: 0.62,
      deep: 0.3,
    },
    far: (x, y, z) => {
      const foot = lathe(
        (h) => 0.44 - 0.1 * smoothstep(0.13, 0.2, h) + 0.05 * smoothstep(0.05, 0, Math.abs(h - 0.28)) - 0.1 * smoothstep(0.3, 0.42, h),
        0,
        0.44,
      )(x, y, z);
      let d = meltInto(limb(0.06, 0.46, 0, 0.25, 0.14, 0.95, 0, 0.2)(x, y, z), limb(0.14, 0.95, 0, 0.2, 0.02, 1.5, 0, 0.17)(x, y, z), 0.12);
      d = meltInto(d, limb(-0.02, 1.52, 0, 0.18, -0.4, 1.28, 0, 0.115)(x, y, z), 0.1);
      d = meltInto(d, egg(-0.42, 1.26, 0, 0.12, 0.1, 0.1)(x, y, z), 0.06);
      d = Math.min(
        d,
        limb(0.05, 1.62, 0.09, 0.055, 0.1, 1.86, 0.1, 0.012)(x, y, z),
        limb(0.05, 1.62, -0.09, 0.055, 0.1, 1.86, -0.1, 0.012)(x, y, z),
      );
      // its mane: a comb of locks
      const lock = 0.016 * Math.sin(30 * (y - 0.5 * x));
      d = meltInto(d, Math.max(limb(0.3, 0.72, 0, 0.1, 0.34, 1.1, 0, 0.12)(x, y, z), Math.abs(z) - 0.07) + lock, 0.04);
      d = meltInto(d, Math.max(limb(0.34, 1.1, 0, 0.12, 0.14, 1.64, 0, 0.1)(x, y, z), Math.abs(z) - 0.07) + lock, 0.04);
      // the mouth
      d = without(d, Math.max(limb(-0.55, 1.18, 0, 0.014, -0.36, 1.24, 0, 0.01)(x, y, z), -0.2), 0.02);
      return 0.9 * Math.min(foot, d);
    },
  },
  { of: { colour: [120, 62, 44], gloss: 0.9 }, far: nearest(ball(-0.12, 1.52, 0.155, 0.032), ball(-0.48, 1.3, 0.075, 0.02)) },
  { of: { colour: [58, 110, 92], gloss: 0.05, deep: 0.2 }, far: lathe(() => 0.45, 0, 0.05) },
];

/** It was shaking before anybody had thrown. */
const skittle: Part[] = [
  {
    of: {
      colour: (_, y) => {
        return Math.abs(y - 0.9) < 0.035 || Math.abs(y - 1.0) < 0.022 ? [206, 66, 58] : [250, 246, 234];
      },
      gloss: 0.85,
      deep: 0.3,
    },
    far: (x, y, z) => {
      const side = (h: number) => {
        const belly = 0.2 + 0.16 * Math.sin(Math.PI * clamp((h + 0.12) / 1.46, 0, 1));
        const neck = 0.13 + 0.07 * smoothstep(1.36, 1.62, h);
        return belly + (neck - belly) * smoothstep(0.72, 1.3, h);
      };
      const top = Math.hypot(x, Math.max(0, y - 1.64) * 1.02, z) - 0.2;
      return 0.8 * Math.max(y > 1.64 ? top : Math.hypot(x, z) - side(y), 0.02 - y) - 0.012;
    },
  },
];

const SHELL = { x: 0.26, y: 0.36 };
const plates = (x: number, z: number) => {
  // the two nearest of a six-cornered grid: between them runs a groove
  let [first, second] = [9, 9];
  const [across, down] = [Math.round(x / 0.27), Math.round(z / 0.235)];
  for (let row = down - 1; row <= down + 1; row++) {
    for (let column = across - 2; column <= across + 1; column++) {
      const far = Math.hypot(x - 0.27 * (column + (row % 2 ? 0.5 : 0)), z - 0.235 * row);
      if (far < first) [first, second] = [far, first];
      else if (far < second) second = far;
    }
  }
  return second - first;
};
/** It set off in June. */
const tortoise: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const edge = plates(x - SHELL.x, 1.25 * (y - SHELL.y) - 0.5 * z);
        if (y < SHELL.y + 0.03) return [196, 156, 88];
        return edge < 0.035 ? [92, 68, 42] : edge < 0.12 ? [206, 164, 92] : [150, 108, 62];
      },
      gloss: 0.42,
      deep: 0.2,
    },
    far: (x, y, z) => {
      const dome = Math.max(egg(SHELL.x, SHELL.y, 0, 0.6, 0.52, 0.46)(x, y, z), SHELL.y - 0.06 - y);
      const groove = dome < 0.05 ? 0.014 * smoothstep(0.05, 0, plates(x - SHELL.x, 1.25 * (y - SHELL.y) - 0.5 * z)) : 0;
      return 0.85 * Math.min(dome + groove, egg(SHELL.x, SHELL.y - 0.02, 0, 0.66, 0.07, 0.52)(x, y, z));
    },
  },
  {
    of: {
      colour: (x, y, z) => (grain(13 * x, 13 * y, 13 * z) > 0.62 ? [136, 150, 92] : [166, 178, 116]),
      gloss: 0.14,
      deep: 0.3,
    },
    far: (x, y, z) => {
      let d = meltInto(
        limb(-0.2, 0.42, 0, 0.14, -0.52, 0.72, 0, 0.12)(x, y, z),
        limb(-0.52, 0.72, 0, 0.12, -0.6, 1.2, 0, 0.11)(x, y, z),
        0.12,
      );
      d = meltInto(d, egg(-0.7, 1.31, 0, 0.2, 0.145, 0.145)(x, y, z), 0.08);
      for (const [lx, lz] of [
        [-0.16, 0.28],
        [0.62, 0.28],
        [-0.1, -0.28],
        [0.7, -0.28],
      ])
        d = Math.min(d, Math.max(limb(lx, 0.34, lz, 0.13, lx - 0.03, 0.07, 1.1 * lz, 0.12)(x, y, z), -y));
      return Math.min(d, limb(0.8, 0.3, 0, 0.06, 0.97, 0.24, 0, 0.012)(x, y, z));
    },
  },
  eye(-0.75, 1.36, 0.128),
  {
    of: { colour: [98, 108, 66], gloss: 0.1 },
    far: nearest(limb(-0.88, 1.26, 0.05, 0.009, -0.72, 1.235, 0.135, 0.009), ball(-0.875, 1.33, 0.05, 0.012)),
  },
];

/** It used to be the warm one. */
const hotBottle: Part[] = [
  {
    of: { colour: [216, 84, 76], gloss: 0.34, deep: 0.35 },
    far: (x, y, z) => {
      const flat = box(0, 0.7, 0, 0.5, 0.66, 0.4, 0.22)(x, y, z);
      const thick = Math.abs(z) - 0.1 - 0.1 * smoothstep(0.05, -0.4, flat);
      let d = Math.min(Math.max(flat, thick), 0) + Math.hypot(Math.max(flat, 0), Math.max(thick, 0)) - 0.04;
      // ribs, so that it can be held
      const rib = smoothstep(-0.06, -0.12, flat) * (z > 0 ? 1 : 0);
      d -= 0.014 * rib * smoothstep(-0.2, 0.5, Math.sin(34 * x + 34 * Math.abs(y - 0.7)));
      d = meltInto(d, limb(0, 1.28, 0, 0.17, 0, 1.5, 0, 0.13)(x, y, z), 0.14);
      const funnel = Math.max(Math.abs(Math.hypot(x, z) - 0.15 - 0.42 * (y - 1.52)) - 0.022, 1.5 - y, y - 1.68);
      return 0.75 * Math.min(d, funnel);
    },
  },
  {
    of: { colour: [70, 66, 74], gloss: 0.5, deep: 0.1 },
    far: nearest(
      (x, y, z) => Math.max(Math.hypot(x, z) - 0.11, 1.5 - y, y - 1.76) - 0.01,
      (x, y, z) => Math.max(Math.hypot(x, y - 1.82) - 0.11, Math.abs(z) - 0.03) - 0.015,
    ),
  },
];

const coat = (x: number, y: number, z: number): Colour => {
  // patches with pale seams between them
  let [first, second] = [9, 9];
  const scale = 7.2;
  const [px, py, pz] = [scale * x, scale * y, scale * z * 0.6];
  for (let i = -1; i <= 1; i++) {
    for (let j = -1; j <= 1; j++) {
      const [cx, cy] = [Math.floor(px) + i, Math.floor(py) + j];
      const far = Math.hypot(cx + 0.2 + 0.6 * grain(3 * cx, 5 * cy, 0) - px, cy + 0.2 + 0.6 * grain(5 * cx, 3 * cy, 7) - py, pz * 0.2);
      if (far < first) [first, second] = [far, first];
      else if (far < second) second = far;
    }
  }
  return second - first < 0.17 ? [250, 226, 176] : [206, 136, 70];
};
/** The rest of its neck waits for the next one. */
const giraffe: Part[] = [
  {
    of: { colour: (x, y, z) => (y < 0.3 || x < -0.5 ? [248, 224, 178] : coat(x, y, z)), gloss: 0.14, deep: 0.3 },
    far: (x, y, z) => {
      let d = egg(0.3, 0.74, 0, 0.34, 0.2, 0.19)(x, y, z);
      d = meltInto(d, limb(0.06, 0.82, 0, 0.16, -0.1, 1.1, 0, 0.095)(x, y, z), 0.14);
      d = meltInto(d, limb(-0.1, 1.1, 0, 0.095, -0.32, 1.68, 0, 0.07)(x, y, z), 0.06);
      d = meltInto(d, limb(-0.34, 1.73, 0, 0.095, -0.6, 1.62, 0, 0.06)(x, y, z), 0.05);
      for (const [lx, lz] of [
        [0.06, 0.1],
        [0.5, 0.1],
        [0.13, -0.1],
        [0.57, -0.1],
      ])
        d = meltInto(d, limb(lx, 0.66, lz, 0.075, lx, 0.08, lz, 0.045)(x, y, z), 0.06);
      return Math.min(d, limb(-0.26, 1.76, 0.09, 0.035, -0.14, 1.78, 0.16, 0.012)(x, y, z));
    },
  },
  {
    of: { colour: [112, 70, 46], gloss: 0.2, deep: 0.1 },
    far: nearest(
      limb(-0.3, 1.8, 0.04, 0.018, -0.28, 1.91, 0.05, 0.018),
      limb(-0.34, 1.8, -0.04, 0.018, -0.32, 1.91, -0.05, 0.018),
      ball(-0.28, 1.925, 0.05, 0.03),
      ball(-0.32, 1.925, -0.05, 0.03),
      limb(0.62, 0.8, 0, 0.02, 0.74, 0.5, 0.02, 0.014),
      egg(0.75, 0.44, 0.02, 0.035, 0.08, 0.035),
      ...[
        [0.06, 0.1],
        [0.5, 0.1],
        [0.13, -0.1],
        [0.57, -0.1],
      ].map(([lx, lz]) => limb(lx, 0.06, lz, 0.052, lx - 0.01, 0.03, lz, 0.056)),
      // its mane
      (x, y, z) => Math.max(limb(0.0, 1.12, 0, 0.035, -0.23, 1.72, 0, 0.035)(x, y, z), Math.abs(z) - 0.02),
    ),
  },
  eye(-0.41, 1.745, 0.082, 0.026),
  eye(-0.635, 1.63, 0.035, 0.012),
];

const petal = (turn: number, x: number, y: number, z: number) => {
  const [px, pz] = [x * Math.cos(turn) - z * Math.sin(turn), x * Math.sin(turn) + z * Math.cos(turn)];
  return egg(0, 1.6, 0.085, 0.17, 0.3, 0.125)(px, y, pz);
};
/** It came out too early. */
const tulip: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const edge = smoothstep(1.74, 1.9, y) + 0.1 * Math.sin(60 * Math.atan2(z, x));
        return [232, 92 + 90 * clamp(edge, 0, 1), 88 + 20 * clamp(edge, 0, 1)];
      },
      gloss: 0.24,
      deep: 0.6,
    },
    far: (x, y, z) => {
      let d = 9;
      for (let n = 0; n < 6; n++) d = Math.min(d, petal((n * Math.PI) / 3 + 0.2, x, y, z) + 0.012 * (n % 2));
      return d;
    },
  },
  {
    of: { colour: (x, y) => [110 + 14 * Math.sin(70 * (x - 0.2 * y)), 168, 104], gloss: 0.22, deep: 0.5 },
    far: (x, y, z) => {
      const stem = limb(0, 0.4, 0, 0.06, 0, 1.36, 0, 0.055)(x, y, z);
      const leaf = (side: number, reach: number, high: number) => {
        const t = clamp((y - 0.4) / high, 0, 1);
        const [cx, cz] = [side * (0.06 + reach * t * t), 0.1 * Math.sin(3 * t)];
        const wide = 0.15 * Math.sin(Math.PI * (0.16 + 0.84 * t)) ** 0.8 + 0.005;
        const across = Math.abs(x - cx);
        return 0.5 * Math.max(across - wide, Math.abs(z - cz - 0.9 * across * across) - 0.016, 0.36 - y, y - 0.4 - high);
      };
      return Math.min(stem, leaf(1, 0.42, 0.78), leaf(-1, 0.36, 0.62));
    },
  },
  {
    of: {
      colour: (x, y, z) => {
        const wave = Math.abs(y - 0.25 - 0.03 * Math.sin(9 * Math.atan2(z, x))) < 0.02;
        return wave ? [250, 246, 236] : [74, 116, 170];
      },
      gloss: 0.75,
      deep: 0.15,
    },
    far: nearest(
      lathe((h) => 0.24 + 0.22 * h, 0, 0.42),
      (x, y, z) => Math.hypot(Math.hypot(x, z) - 0.335, y - 0.42) - 0.035,
    ),
  },
  {
    of: { colour: [96, 70, 54], gloss: 0.02 },
    far: (x, y, z) => Math.max(Math.hypot(x, z) - 0.32, Math.abs(y - 0.39) - 0.02) - 0.012 * grain(20 * x, 0, 20 * z),
  },
];

const coil = (x: number, y: number) => {
  const round = Math.hypot(x, y);
  // one turn more, and it is 1.75 times as wide
  const turns = Math.log(Math.max(round, 0.02) / 0.5) / Math.log(1.75) - Math.atan2(y, x) / (2 * Math.PI);
  return Math.abs(turns - Math.round(turns));
};
/** Its house has no stove. */
const snail: Part[] = [
  {
    of: {
      colour: (x, y) => {
        const band = coil(x - 0.26, y - 0.72);
        return band < 0.09 ? [128, 70, 50] : band > 0.33 ? [244, 208, 150] : [222, 148, 92];
      },
      gloss: 0.6,
      deep: 0.3,
    },
    far: (x, y, z) => {
      const groove = 0.03 * smoothstep(0.12, 0, coil(x - 0.26, y - 0.72));
      return 0.8 * (egg(0.26, 0.72, 0, 0.5, 0.5, 0.33)(x, y, z) + groove);
    },
  },
  {
    of: {
      colour: (x, y, z) => {
        const share = 0.88 + 0.16 * grain(22 * x, 22 * y, 22 * z);
        return [216 * share, 200 * share, 170 * share];
      },
      gloss: 0.36,
      deep: 0.45,
    },
    far: (x, y, z) => {
      const sole = Math.max(limb(-0.5, 0.13, 0, 0.15, 0.5, 0.12, 0, 0.13)(x, y, z), 0.01 - y);
      let d = meltInto(sole, Math.max(limb(0.5, 0.1, 0, 0.12, 0.98, 0.03, 0, 0.025)(x, y, z), 0.01 - y), 0.1);
      d = meltInto(d, limb(-0.48, 0.2, 0, 0.17, -0.6, 0.6, 0, 0.13)(x, y, z), 0.14);
      d = meltInto(d, limb(-0.6, 0.6, 0, 0.13, -0.62, 1.0, 0, 0.125)(x, y, z), 0.08);
      d = meltInto(d, egg(-0.68, 1.12, 0, 0.18, 0.15, 0.15)(x, y, z), 0.08);
      d = meltInto(d, limb(-0.68, 1.2, 0.08, 0.036, -0.76, 1.56, 0.14, 0.026)(x, y, z), 0.04);
      d = meltInto(d, limb(-0.62, 1.2, -0.06, 0.036, -0.54, 1.58, -0.1, 0.026)(x, y, z), 0.04);
      return Math.min(d, ball(-0.765, 1.6, 0.145, 0.056)(x, y, z), ball(-0.535, 1.62, -0.1, 0.056)(x, y, z));
    },
  },
  eye(-0.785, 1.605, 0.185, 0.026),
  eye(-0.555, 1.625, -0.058, 0.026),
  { of: { colour: [150, 126, 104], gloss: 0.1 }, far: limb(-0.83, 1.08, 0.07, 0.009, -0.68, 1.05, 0.148, 0.009) },
];

export const GUESTS = {
  bicycle,
  dinosaur,
  'coat-stand': coatStand,
  alpaca,
  owl,
  knight,
  skittle,
  tortoise,
  'hot-bottle': hotBottle,
  giraffe,
  tulip,
  snail,
};
