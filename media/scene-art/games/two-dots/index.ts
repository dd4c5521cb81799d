import type { SkCanvas } from '@shopify/react-native-skia';
import { COLUMNS, DOT, DYES, GOOSE, HALF, ROWS, SLAB, STEEP } from '@/engine/games/two-dots/looks';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { ball, box, type Far, grain, limb, meltInto, type Part, render, without } from '../../shared/solids/waxen';
import { egg, GUESTS } from './guests';

const body = box(0, -0.2, 0, HALF.x, 0.2, HALF.z, 0.13);
/** Each dot sits in a hollow of its own. */
const slabAt: Far = (x, y, z) => {
  const cx = clamp(Math.round(x + (COLUMNS - 1) / 2), 0, COLUMNS - 1) - (COLUMNS - 1) / 2;
  const cz = clamp(Math.round(z + (ROWS - 1) / 2), 0, ROWS - 1) - (ROWS - 1) / 2;
  const round = Math.max(Math.abs(x), Math.abs(z)) > 0 ? roundBody(x, y, z) : 0;
  return without(round, Math.hypot(x - cx, y - 0.5, z - cz) - 0.58, 0.05);
};
function roundBody(x: number, y: number, z: number) {
  const corner = 0.42;
  const [a, c] = [Math.abs(x) - HALF.x + corner, Math.abs(z) - HALF.z + corner];
  const flat = Math.min(Math.max(a, c), 0) + Math.hypot(Math.max(a, 0), Math.max(c, 0)) - corner;
  const [p, q] = [flat + 0.12, Math.abs(y + 0.2) - 0.2 + 0.12];
  return Math.max(body(x, y, z) - 0.4, Math.min(Math.max(p, q), 0) + Math.hypot(Math.max(p, 0), Math.max(q, 0)) - 0.12);
}

const slab = {
  width: Math.round(SLAB.width * SLAB.detail),
  height: Math.round(SLAB.height * SLAB.detail * Math.sin(STEEP)),
  quality: 86,
  draw(canvas: SkCanvas) {
    const { detail } = SLAB;
    const view = { width: slab.width, height: slab.height, detail, steep: STEEP, low: -0.42, high: 0.02, before: -0.34 };
    const colour = (x: number, _: number, z: number): Colour => {
      const share = 0.985 + 0.03 * grain(1.4 * x, 0, 1.4 * z);
      return [244 * share, 236 * share, 220 * share];
    };
    const place = { x: -SLAB.left * detail, y: -SLAB.top * detail * Math.sin(STEEP), ground: [120, 150, 175] as Colour };
    canvas.drawImage(render([{ of: { colour, gloss: 0.2, deep: 0.25 }, far: slabAt }], { ...view, ...place }), 0, 0);
  },
};

/** Pressed into the top of each dot, so that it is known without its colour: how far from the mark's edge, in a square of 1. */
const MARKS: ((x: number, z: number) => number)[] = [
  (x, z) => Math.abs(Math.hypot(x, z) - 0.42) - 0.11,
  (x, z) => Math.min(Math.max(Math.abs(x) - 0.12, Math.abs(z) - 0.5), Math.max(Math.abs(z) - 0.12, Math.abs(x) - 0.5)),
  (x, z) => Math.max(Math.abs(x) * 0.87 + z * 0.5, -z) - 0.3,
  (x, z) => Math.max(Math.abs(Math.abs(z) - 0.24) - 0.11, Math.abs(x) - 0.46),
  (x, z) => Math.abs(x) + Math.abs(z) - 0.52,
];

const dots = {
  width: DYES.length * DOT.size,
  height: DOT.size,
  quality: 90,
  draw(canvas: SkCanvas) {
    const { size, x, y, detail, radius } = DOT;
    DYES.forEach((dye, kind) => {
      const mark = (px: number, pz: number) => smoothstep(0.045, -0.045, MARKS[kind](px / 0.235, (pz - 0.085) / 0.235));
      const far: Far = (px, py, pz) => {
        const d = ball(0, 0, 0, radius)(px, py, pz);
        return d > 0.04 || py < 0 ? d : d + 0.013 * mark(px, pz);
      };
      const colour = (px: number, py: number, pz: number): Colour => {
        const share = py > 0 ? 1 - 0.26 * mark(px, pz) : 1;
        return [255 * dye[0] * share, 255 * dye[1] * share, 255 * dye[2] * share];
      };
      const view = {
        width: size,
        height: size,
        detail,
        x,
        y,
        steep: STEEP,
        low: -radius,
        high: radius + 0.01,
        fine: 3,
        before: -0.3,
        floor: -0.36,
      };
      const window = [-0.8, 0.62, -0.72] as const;
      canvas.drawImage(
        render([{ of: { colour, gloss: 0.62, deep: 0.3 }, far }], { ...view, window, ground: [235, 225, 205] }),
        kind * size,
        0,
      );
    });
  },
};

/** A ball of undyed wool, which takes any colour; and a button, which somebody lost. */
const loose = {
  width: 2 * DOT.size,
  height: DOT.size,
  quality: 90,
  draw(canvas: SkCanvas) {
    const { size, x, y, detail, radius } = DOT;
    const view = {
      width: size,
      height: size,
      detail,
      x,
      y,
      steep: STEEP,
      fine: 3,
      before: -0.3,
      floor: -0.36,
      ground: [235, 225, 205] as Colour,
    };
    // three windings lie over each other
    const strand = (px: number, py: number, pz: number) => {
      const turns = [px + 0.3 * pz, 0.5 * px - 0.9 * pz + 0.3 * py, pz + 0.4 * py];
      const which = Math.floor(3 * grain(4 * px + 9, 4 * py, 4 * pz)) % 3;
      return Math.abs(Math.sin(46 * turns[which]));
    };
    const wool: Far = (px, py, pz) => ball(0, 0, 0, radius)(px, py, pz) - 0.012 * strand(px, py, pz);
    const undyed = (px: number, py: number, pz: number): Colour => {
      const share = 0.8 + 0.2 * strand(px, py, pz);
      return [240 * share, 229 * share, 206 * share];
    };
    canvas.drawImage(
      render([{ of: { colour: undyed, gloss: 0.06, deep: 0.3 }, far: wool }], { ...view, low: -radius, high: radius + 0.02 }),
      0,
      0,
    );

    const disc: Far = (px, py, pz) => {
      const round = Math.hypot(px, pz);
      const [out, up] = [round - radius + 0.05, Math.abs(py) - 0.05];
      let d = Math.min(Math.max(out, up), 0) + Math.hypot(Math.max(out, 0), Math.max(up, 0)) - 0.05;
      d = without(d, Math.hypot(round, py - 0.42) - 0.4, 0.04);
      for (const [cx, cz] of [
        [1, 1],
        [1, -1],
        [-1, 1],
        [-1, -1],
      ])
        d = Math.max(d, 0.042 - Math.hypot(px - 0.085 * cx, pz - 0.085 * cz));
      return d;
    };
    const wood = (px: number, _: number, pz: number): Colour => {
      const ring = 0.86 + 0.14 * Math.sin(34 * (px + 0.25 * pz) + 5 * grain(5 * px, 0, 2 * pz));
      return [186 * ring, 124 * ring, 74 * ring];
    };
    canvas.drawImage(render([{ of: { colour: wood, gloss: 0.3, deep: 0.15 }, far: disc }], { ...view, low: -0.12, high: 0.14 }), size, 0);
  },
};

const trunk = egg(0.14, 0.62, 0, 0.64, 0.4, 0.38);
const chest = egg(-0.22, 0.68, 0, 0.34, 0.36, 0.31);
const tail = limb(0.6, 0.74, 0, 0.16, 0.9, 0.94, 0, 0.035);
const neckLow = limb(-0.33, 0.84, 0, 0.2, -0.42, 1.14, 0, 0.125);
const neckHigh = limb(-0.42, 1.14, 0, 0.125, -0.47, 1.58, 0, 0.12);
const skull = egg(-0.53, 1.64, 0, 0.2, 0.165, 0.15);
const goose: Far = (x, y, z) => {
  let d = meltInto(trunk(x, y, z), chest(x, y, z), 0.2);
  d = meltInto(d, tail(x, y, z), 0.16);
  d = meltInto(d, neckLow(x, y, z), 0.2);
  d = meltInto(d, neckHigh(x, y, z), 0.06);
  return meltInto(d, skull(x, y, z), 0.1);
};
const wing: Far = (x, y, z) => {
  const lean = 0.16;
  const [px, py] = [(x - 0.24) * Math.cos(lean) - (y - 0.72) * Math.sin(lean), (x - 0.24) * Math.sin(lean) + (y - 0.72) * Math.cos(lean)];
  // three rows of feathers
  const edge = 0.016 * Math.abs(Math.sin(9.5 * (px + 0.5 * py * py))) * smoothstep(-0.2, 0.3, px);
  return egg(0, 0, 0.3, 0.46, 0.235, 0.12)(px, py, z) + edge;
};
const foot = (cx: number, cz: number): Far => {
  const leg = limb(cx, 0.36, cz, 0.045, cx - 0.02, 0.05, cz, 0.038);
  const toes = [-0.17, 0, 0.17].map((side) => limb(cx, 0.045, cz, 0.045, cx - 0.25, 0.028, cz + side, 0.026));
  return (x, y, z) => {
    let d = leg(x, y, z);
    for (const toe of toes) d = meltInto(d, toe(x, y, z), 0.09);
    return d;
  };
};
const bill = limb(-0.68, 1.625, 0, 0.085, -0.93, 1.585, 0, 0.042);

const WHITE: Colour = [247, 243, 232];
const ORANGE: Colour = [238, 140, 56];
const parts: Part[] = [
  { of: { colour: WHITE, gloss: 0.16, deep: 0.35 }, far: goose },
  { of: { colour: [236, 230, 216], gloss: 0.14, deep: 0.3 }, far: wing },
  { of: { colour: ORANGE, gloss: 0.34, deep: 0.2 }, far: bill },
  { of: { colour: ORANGE, gloss: 0.3, deep: 0.2 }, far: foot(-0.04, 0.15) },
  { of: { colour: [222, 122, 46], gloss: 0.3, deep: 0.2 }, far: foot(0.2, -0.14) },
  { of: { colour: [38, 32, 34], gloss: 0.9 }, far: ball(-0.6, 1.685, 0.118, 0.03) },
];

// Others with a cold neck.

const IRON: Colour = [52, 74, 70];
const pillar = (from: number, to: number, r: number, top = r) => limb(0, from, 0, r, 0, to, 0, top);
const ring = (high: number, wide: number, thick: number): Far => {
  return (x, y, z) => Math.hypot(Math.hypot(x, z) - wide, y - high) - thick;
};
const post: Far = (x, y, z) => {
  let d = Math.max(pillar(0, 0.3, 0.19, 0.12)(x, y, z), -y);
  d = meltInto(d, pillar(0.3, 1.42, 0.066, 0.05)(x, y, z) + 0.006 * Math.sin(6 * Math.atan2(z, x)), 0.08);
  for (const [high, wide, thick] of [
    [0.36, 0.1, 0.035],
    [0.92, 0.05, 0.03],
    [1.42, 0.05, 0.035],
  ])
    d = meltInto(d, ring(high, wide, thick)(x, y, z), 0.02);
  d = meltInto(d, limb(-0.24, 1.36, 0, 0.022, 0.24, 1.36, 0, 0.022)(x, y, z), 0.03);
  return meltInto(d, Math.min(ball(-0.25, 1.36, 0, 0.036)(x, y, z), ball(0.25, 1.36, 0, 0.036)(x, y, z)), 0.02);
};
/** Four panes that lean out, under a roof with a knob. */
const square = (low: number, high: number, from: number, to: number): Far => {
  return (x, y, z) => {
    const wide = from + ((to - from) * clamp(y - low, 0, high - low)) / (high - low);
    return Math.max(Math.max(Math.abs(x), Math.abs(z)) - wide, low - y, y - high) * 0.8 - 0.006;
  };
};
const lampGlass = square(1.5, 1.76, 0.095, 0.15);
const lampIron: Far = (x, y, z) => {
  const wide = 0.1 + 0.21 * clamp(y - 1.49, 0, 0.28);
  const edges = Math.max(Math.hypot(Math.abs(x) - wide, Math.abs(z) - wide) - 0.016, 1.47 - y, y - 1.78);
  const roof = Math.min(square(1.76, 1.9, 0.19, 0.04)(x, y, z), square(1.46, 1.5, 0.08, 0.105)(x, y, z));
  return Math.min(edges, roof, ball(0, 1.925, 0, 0.034)(x, y, z));
};
const lamp: Part[] = [
  { of: { colour: IRON, gloss: 0.42, deep: 0.1 }, far: post },
  { of: { colour: IRON, gloss: 0.42, deep: 0.1 }, far: lampIron },
  { of: { colour: [255, 214, 120], gloss: 0.5, deep: 1 }, far: lampGlass },
];

const snow = (x: number, y: number, z: number) => 0.012 * grain(9 * x, 9 * y, 9 * z);
const snowman: Part[] = [
  {
    of: { colour: [244, 248, 252], gloss: 0.05, deep: 0.5 },
    far: (x, y, z) => {
      let d = Math.max(ball(0, 0.4, 0, 0.46)(x, y, z), -y);
      d = meltInto(d, ball(0.01, 0.92, 0, 0.31)(x, y, z), 0.07);
      return meltInto(d, ball(-0.02, 1.42, 0, 0.25)(x, y, z), 0.05) - snow(x, y, z);
    },
  },
  { of: { colour: [236, 132, 52], gloss: 0.2, deep: 0.3 }, far: limb(-0.12, 1.41, 0.22, 0.045, -0.36, 1.37, 0.36, 0.012) },
  {
    of: { colour: [40, 38, 44], gloss: 0.3 },
    far: (x, y, z) =>
      Math.min(
        ball(-0.17, 1.51, 0.18, 0.03)(x, y, z),
        ball(0.0, 1.52, 0.235, 0.03)(x, y, z),
        ball(-0.08, 1.02, 0.3, 0.03)(x, y, z),
        ball(-0.08, 0.86, 0.315, 0.03)(x, y, z),
      ),
  },
  {
    // somebody's pot
    of: { colour: [196, 74, 60], gloss: 0.6, deep: 0.1 },
    far: (x, y, z) => {
      const [px, py] = [x + 0.02 + 0.16 * (y - 1.62), y + 0.16 * x];
      const round = Math.hypot(px, z);
      const brim = Math.hypot(Math.max(round - 0.2, 0), py - 1.62) - 0.02;
      return Math.min(Math.max(round - 0.18, py - 1.86, 1.62 - py) - 0.012, Math.max(brim, round - 0.235));
    },
  },
  {
    of: { colour: [112, 78, 52], gloss: 0.1 },
    far: (x, y, z) =>
      Math.min(
        limb(0.28, 0.98, 0, 0.026, 0.66, 1.24, 0.05, 0.016)(x, y, z),
        limb(0.52, 1.14, 0.03, 0.016, 0.6, 1.36, 0.05, 0.01)(x, y, z),
        limb(-0.27, 0.98, 0.05, 0.026, -0.66, 0.84, 0.16, 0.016)(x, y, z),
        limb(-0.52, 0.89, 0.12, 0.014, -0.68, 1.0, 0.16, 0.01)(x, y, z),
      ),
  },
];

/** A bottle of milk that was left outside. */
const bottleSide = (y: number) => 0.37 - 0.235 * smoothstep(0.78, 1.24, y) + 0.03 * smoothstep(1.5, 1.56, y);
const bottle: Part[] = [
  {
    of: {
      colour: (_, y) => (y > 1.36 ? [214, 228, 232] : [250, 247, 238]),
      gloss: 0.95,
      deep: 0.45,
    },
    far: (x, y, z) => {
      const d = 0.72 * (Math.hypot(x, z) - bottleSide(y));
      return Math.max(d, 0.02 - y, y - 1.62) - 0.02;
    },
  },
  {
    of: { colour: [206, 66, 58], gloss: 0.7, deep: 0.1 },
    far: (x, y, z) => Math.max(Math.hypot(x, z) - 0.185 + 0.008 * Math.sin(22 * Math.atan2(z, x)), 1.6 - y, y - 1.7) - 0.014,
  },
];

const ROSE: Colour = [240, 150, 152];
/** It stands on one leg, and hops on it. */
const flamingo: Part[] = [
  {
    of: { colour: (x, y) => (y < 1.2 && x > 0.34 ? [226, 112, 122] : ROSE), gloss: 0.14, deep: 0.35 },
    far: (x, y, z) => {
      let d = meltInto(egg(0.14, 0.98, 0, 0.4, 0.24, 0.23)(x, y, z), limb(0.42, 1.0, 0, 0.11, 0.62, 0.9, 0, 0.03)(x, y, z), 0.12);
      d = meltInto(d, limb(-0.12, 1.0, 0, 0.13, -0.36, 1.12, 0, 0.08)(x, y, z), 0.14);
      d = meltInto(d, limb(-0.36, 1.12, 0, 0.08, -0.36, 1.46, 0, 0.07)(x, y, z), 0.08);
      d = meltInto(d, limb(-0.36, 1.46, 0, 0.07, -0.44, 1.72, 0, 0.07)(x, y, z), 0.06);
      return meltInto(d, egg(-0.52, 1.75, 0, 0.135, 0.105, 0.1)(x, y, z), 0.06);
    },
  },
  {
    of: { colour: [226, 106, 116], gloss: 0.14, deep: 0.3 },
    far: (x, y, z) => egg(0.24, 1.02, 0.19, 0.32, 0.15, 0.08)(x, y, z) + 0.012 * Math.abs(Math.sin(13 * (x + 0.5 * y * y))),
  },
  { of: { colour: [250, 226, 206], gloss: 0.4, deep: 0.2 }, far: limb(-0.62, 1.745, 0, 0.055, -0.73, 1.7, 0, 0.045) },
  { of: { colour: [42, 36, 40], gloss: 0.6 }, far: limb(-0.745, 1.69, 0, 0.045, -0.77, 1.6, 0, 0.02) },
  { of: { colour: [42, 36, 40], gloss: 0.9 }, far: ball(-0.55, 1.78, 0.088, 0.021) },
  {
    of: { colour: [226, 112, 108], gloss: 0.3, deep: 0.2 },
    far: (x, y, z) => {
      let d = Math.min(limb(0.1, 0.84, 0.06, 0.034, 0.1, 0.03, 0.06, 0.026)(x, y, z), ball(0.1, 0.46, 0.06, 0.044)(x, y, z));
      for (const side of [-0.12, 0, 0.12]) d = meltInto(d, limb(0.1, 0.035, 0.06, 0.03, -0.1, 0.024, 0.06 + side, 0.02)(x, y, z), 0.05);
      d = Math.min(d, limb(0.2, 0.84, -0.06, 0.032, -0.08, 0.58, -0.06, 0.026)(x, y, z));
      return Math.min(d, limb(-0.08, 0.58, -0.06, 0.028, 0.24, 0.52, -0.06, 0.02)(x, y, z));
    },
  },
];

const cactus: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const thorn = Math.abs(Math.sin(5 * Math.atan2(z, x))) < 0.2 && Math.sin(46 * y) > 0.72;
        return thorn ? [240, 236, 200] : [98, 158, 104];
      },
      gloss: 0.16,
      deep: 0.3,
    },
    far: (x, y, z) => {
      const trunk = limb(0, 0.4, 0, 0.215, 0, 1.6, 0, 0.2)(x, y, z) + 0.022 * Math.abs(Math.sin(5 * Math.atan2(z, x)));
      const left = meltInto(
        limb(-0.18, 0.76, 0, 0.085, -0.46, 0.8, 0, 0.09)(x, y, z),
        limb(-0.46, 0.8, 0, 0.095, -0.47, 1.04, 0, 0.085)(x, y, z),
        0.05,
      );
      const right = meltInto(
        limb(0.18, 0.62, 0, 0.08, 0.42, 0.66, 0, 0.085)(x, y, z),
        limb(0.42, 0.66, 0, 0.09, 0.44, 0.98, 0, 0.08)(x, y, z),
        0.05,
      );
      return 0.9 * meltInto(trunk, Math.min(left, right), 0.05);
    },
  },
  {
    of: { colour: [196, 104, 72], gloss: 0.12, deep: 0.2 },
    far: (x, y, z) => {
      const round = Math.hypot(x, z);
      const side = Math.max(0.9 * (round - 0.25 - 0.2 * y), 0.02 - y, y - 0.4) - 0.014;
      return Math.min(side, Math.max(round - 0.36, Math.abs(y - 0.4) - 0.045) - 0.016);
    },
  },
  {
    of: { colour: [238, 128, 150], gloss: 0.2, deep: 0.4 },
    far: (x, y, z) => egg(0.06, 1.83, 0.06, 0.1, 0.07, 0.1)(x, y, z) + 0.014 * Math.abs(Math.sin(3 * Math.atan2(z - 0.06, x - 0.06))),
  },
];

const penguin: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const belly = z > 0 && Math.hypot((x + 0.08) / 0.29, (y - 0.6) / 0.52) < 1;
        const cheeks = z > 0 && Math.min(Math.hypot(x + 0.17, y - 1.47), Math.hypot(x - 0.03, y - 1.47)) < 0.105;
        return belly || cheeks ? [248, 246, 238] : [58, 66, 84];
      },
      gloss: 0.22,
      deep: 0.25,
    },
    far: (x, y, z) => meltInto(egg(0, 0.68, 0, 0.44, 0.66, 0.38)(x, y, z), egg(-0.03, 1.46, 0, 0.27, 0.25, 0.25)(x, y, z), 0.16),
  },
  {
    of: { colour: [50, 57, 74], gloss: 0.22, deep: 0.2 },
    far: (x, y, z) =>
      Math.min(limb(0.36, 1.02, 0, 0.08, 0.58, 0.5, 0.04, 0.05)(x, y, z), limb(-0.36, 1.02, 0, 0.08, -0.6, 0.54, 0.04, 0.05)(x, y, z)),
  },
  { of: { colour: [240, 156, 60], gloss: 0.4, deep: 0.2 }, far: limb(-0.08, 1.41, 0.23, 0.055, -0.13, 1.37, 0.4, 0.014) },
  {
    of: { colour: [240, 156, 60], gloss: 0.3, deep: 0.2 },
    far: (x, y, z) => Math.min(egg(-0.2, 0.05, 0.24, 0.16, 0.055, 0.2)(x, y, z), egg(0.16, 0.05, 0.24, 0.16, 0.055, 0.2)(x, y, z)),
  },
  {
    of: { colour: [30, 28, 34], gloss: 0.9 },
    far: (x, y, z) => Math.min(ball(-0.16, 1.5, 0.215, 0.028)(x, y, z), ball(0.03, 1.5, 0.238, 0.028)(x, y, z)),
  },
];

const EBONY: Colour = [52, 38, 36];
const cello: Part[] = [
  {
    of: {
      colour: (x, y) => {
        const hole = Math.abs(Math.abs(x) - 0.15 - 0.03 * Math.sin(16 * (y - 0.66))) < 0.013 && Math.abs(y - 0.66) < 0.13;
        const grained = 0.94 + 0.06 * Math.sin(60 * x + 5 * grain(3 * x, y, 0));
        return hole ? EBONY : [192 * grained, 102 * grained, 52 * grained];
      },
      gloss: 0.62,
      deep: 0.2,
    },
    far: (x, y, z) => {
      let flat = meltInto(Math.hypot(x, y - 0.46) - 0.37, Math.hypot(x, y - 1.0) - 0.28, 0.16);
      flat = without(flat, Math.hypot(Math.abs(x) - 0.44, y - 0.76) - 0.17, 0.03);
      const [out, deep] = [flat + 0.04, Math.abs(z) - 0.12 - 0.03 * clamp(-4 * flat, 0, 1) + 0.04];
      return 0.85 * (Math.min(Math.max(out, deep), 0) + Math.hypot(Math.max(out, 0), Math.max(deep, 0)) - 0.04);
    },
  },
  {
    of: { colour: EBONY, gloss: 0.5, deep: 0.1 },
    far: (x, y, z) =>
      Math.min(
        limb(0, 0.72, 0.2, 0.042, 0, 1.62, 0.1, 0.03)(x, y, z),
        limb(0, 0.2, 0.17, 0.05, 0, 0.42, 0.19, 0.03)(x, y, z),
        limb(0, 0.01, 0, 0.014, 0, 0.14, 0, 0.02)(x, y, z),
        limb(-0.15, 1.74, 0.02, 0.02, 0.15, 1.74, 0.02, 0.02)(x, y, z),
        limb(-0.14, 1.67, 0.02, 0.02, 0.14, 1.67, 0.02, 0.02)(x, y, z),
      ),
  },
  {
    of: { colour: [176, 92, 48], gloss: 0.6, deep: 0.2 },
    far: (x, y, z) => Math.min(limb(0, 1.2, 0.03, 0.055, 0, 1.78, 0.03, 0.042)(x, y, z), ball(0, 1.85, 0.05, 0.07)(x, y, z)),
  },
  { of: { colour: [232, 196, 140], gloss: 0.3, deep: 0.2 }, far: limb(-0.09, 0.56, 0.2, 0.022, 0.09, 0.56, 0.2, 0.022) },
];

const guest = (parts: readonly Part[]) => ({
  width: Math.round(GOOSE.width * GOOSE.detail),
  height: Math.round(GOOSE.height * GOOSE.detail),
  quality: 86,
  draw(canvas: SkCanvas) {
    const { width, height, detail, steep, left, top } = GOOSE;
    const view = { width: Math.round(width * detail), height: Math.round(height * detail), detail, steep, low: 0, high: 1.97, floor: 0 };
    canvas.drawImage(render(parts, { ...view, x: -left * detail, y: -top * detail, ground: [130, 155, 180] as Colour }), 0, 0);
  },
});

export const pictures = {
  'two-dots-slab': slab,
  'two-dots-dots': dots,
  'two-dots-loose': loose,
  'two-dots-goose': guest(parts),
  'two-dots-lamp': guest(lamp),
  'two-dots-snowman': guest(snowman),
  'two-dots-bottle': guest(bottle),
  'two-dots-flamingo': guest(flamingo),
  'two-dots-cactus': guest(cactus),
  'two-dots-penguin': guest(penguin),
  'two-dots-cello': guest(cello),
  ...Object.fromEntries(Object.entries(GUESTS).map(([name, parts]) => [`two-dots-${name}`, guest(parts)])),
};
