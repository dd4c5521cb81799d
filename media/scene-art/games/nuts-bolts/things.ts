import type { SkCanvas } from '@shopify/react-native-skia';
import { THING_SHEET, THINGS } from '@/engine/games/nuts-bolts/looks';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { ball, box, type Far, grain, hoop, lathe, limb, meltInto, nearest, type Part, render, without } from '../../shared/solids/waxen';

// What the later machines play with. A thing stands on 0, 0, 0, or hangs from there.

const BRASS: Colour = [246, 196, 96];
const CORAL: Colour = [226, 102, 90];
const TEAL: Colour = [69, 168, 148];
const CREAM: Colour = [242, 230, 204];

const candle: Part[] = [
  {
    of: { colour: TEAL, gloss: 0.6, deep: 0.15 },
    far: (x, y, z) => {
      const dish = Math.max(Math.abs(Math.hypot(x, z) - 0.02) - 0.5 - 0.3 * y, -y, y - 0.16) - 0.015;
      const hollow = Math.max(Math.hypot(x, z) - 0.44 - 0.3 * y, 0.07 - y);
      const cup = lathe((h) => 0.22 + 0.05 * smoothstep(0.3, 0.36, h), 0.02, 0.38, 0.02)(x, y, z);
      return 0.85 * Math.min(without(dish, hollow, 0.03), cup, hoop(0.62, 0.16, 0, 0.11, 0.035)(x, y, z));
    },
  },
  {
    of: { colour: [250, 242, 222], gloss: 0.3, deep: 0.9 },
    far: (x, y, z) => {
      let d = without(lathe(() => 0.165, 0.2, 1.68, 0.02)(x, y, z), ball(0, 1.76, 0, 0.13)(x, y, z), 0.05);
      d = meltInto(d, limb(-0.12, 1.62, 0.12, 0.045, -0.13, 1.28, 0.13, 0.055)(x, y, z), 0.05);
      d = meltInto(d, limb(0.08, 1.62, 0.15, 0.04, 0.08, 1.44, 0.15, 0.05)(x, y, z), 0.05);
      return meltInto(d, limb(0.16, 1.62, 0.04, 0.04, 0.165, 1.05, 0.04, 0.045)(x, y, z), 0.05);
    },
  },
  { of: { colour: [52, 44, 44], gloss: 0.1 }, far: limb(0, 1.6, 0, 0.018, 0.02, 1.8, 0, 0.016) },
];

/** It blows to the left. */
const horn: Part[] = [
  {
    of: { colour: BRASS, gloss: 0.6, metal: true },
    far: (x, y, z) => {
      const round = Math.hypot(y, z);
      const side = 0.06 + 0.3 * smoothstep(-0.2, -0.95, x) ** 1.8;
      const bell = Math.max(Math.abs(round - side) - 0.02, -0.9 - x, x - 0.3);
      const rim = Math.hypot(round - 0.345, x + 0.89) - 0.032;
      return 0.6 * Math.min(bell, rim, limb(-0.2, 0, 0, 0.06, 0.3, 0, 0, 0.06)(x, y, z));
    },
  },
  {
    of: { colour: CORAL, gloss: 0.5, deep: 0.2 },
    far: (x, y, z) => {
      const bulb = Math.hypot((x - 0.56) / 1.16, y, z) - 0.29;
      return 0.85 * meltInto(bulb, limb(0.22, 0, 0, 0.1, 0.4, 0, 0, 0.12)(x, y, z), 0.06);
    },
  },
];

/** Its spout is on the right. */
const can: Part[] = [
  {
    of: { colour: TEAL, gloss: 0.55, deep: 0.15 },
    far: (x, y, z) => {
      const body = lathe((h) => 0.4 - 0.06 * h + 0.02 * smoothstep(0.04, 0, Math.abs(h - 0.2)), -0.36, 0.4, 0.02)(x, y, z);
      const open = Math.max(Math.hypot(x, z) - 0.33, 0.3 - y);
      const spout = limb(0.3, -0.16, 0, 0.1, 0.96, 0.42, 0, 0.05)(x, y, z);
      return 0.9 * Math.min(without(meltInto(body, spout, 0.06), open, 0.03), hoop(-0.42, 0.1, 0, 0.25, 0.042)(x, y, z));
    },
  },
  {
    of: { colour: BRASS, gloss: 0.5, metal: true },
    far: (x, y, z) => {
      // its rose looks where the spout points
      const [along, across] = [0.75 * (x - 0.98) + 0.66 * (y - 0.44), -0.66 * (x - 0.98) + 0.75 * (y - 0.44)];
      const round = Math.hypot(across, z);
      return 0.7 * Math.max(round - 0.08 - 0.5 * (along + 0.08), Math.abs(along) - 0.08) - 0.012;
    },
  },
];

const petals: Far = (x, y, z) => {
  const [px, py, pz] = [x, y - 1.56, z - 0.1];
  // it looks a little up, and at us
  const [up, out] = [0.94 * py - 0.34 * pz, 0.34 * py + 0.94 * pz];
  const turn = Math.atan2(up, px);
  const at = turn - (Math.PI / 6) * Math.round(turn / (Math.PI / 6));
  const round = Math.hypot(px, up);
  const [along, across] = [round * Math.cos(at) - 0.24, round * Math.sin(at)];
  return 0.6 * (Math.hypot(along / 1.7, across, (out - 0.1 * round) * 1.8) - 0.085);
};
const daisy: Part[] = [
  { of: { colour: [252, 248, 238], gloss: 0.14, deep: 0.5 }, far: petals },
  {
    of: { colour: (x, y, z) => (grain(30 * x, 30 * y, 30 * z) > 0.6 ? [226, 150, 44] : [246, 190, 70]), gloss: 0.1, deep: 0.3 },
    far: (x, y, z) => Math.hypot(x, y - 1.58, (z - 0.14) * 1.5) - 0.115,
  },
  {
    of: { colour: [104, 164, 102], gloss: 0.2, deep: 0.4 },
    far: nearest(
      limb(0, 0.5, 0, 0.035, 0.03, 1.1, 0, 0.032),
      limb(0.03, 1.1, 0, 0.032, 0, 1.52, 0.04, 0.03),
      (x, y, z) => Math.hypot((x - 0.2) * 0.8 + (y - 0.86) * 0.34, ((y - 0.86) * 0.9 - (x - 0.2) * 0.34) * 2.2, z * 2) - 0.15,
      (x, y, z) => Math.hypot((x + 0.18) * 0.8 - (y - 0.72) * 0.34, ((y - 0.72) * 0.9 + (x + 0.18) * 0.34) * 2.2, z * 2) - 0.14,
    ),
  },
  {
    of: { colour: [206, 116, 82], gloss: 0.14, deep: 0.2 },
    far: (x, y, z) =>
      Math.min(lathe((h) => 0.27 + 0.2 * h, 0, 0.46, 0.02)(x, y, z), Math.max(Math.hypot(x, z) - 0.4, Math.abs(y - 0.47) - 0.05) - 0.02),
  },
];

const RIBS = 8;
/** Open; 0, 0, 0 is in the middle of its edge. */
const umbrella: Part[] = [
  {
    of: {
      colour: (x, _, z) => (Math.floor((Math.atan2(z, x) / (2 * Math.PI)) * RIBS + 8.5) % 2 ? CORAL : CREAM),
      gloss: 0.32,
      deep: 0.35,
    },
    far: (x, y, z) => {
      const turn = (Math.atan2(z, x) / (2 * Math.PI)) * RIBS;
      const bow = Math.abs(Math.sin(Math.PI * (turn + 0.5)));
      const near = Math.hypot(x / 1.3, y / 0.86, z / 1.3) + 0.035 * bow;
      const skin = Math.abs(near - 1) * 0.86 - 0.012;
      return 0.6 * Math.max(skin, 0.1 * bow - 0.02 - y);
    },
  },
  { of: { colour: BRASS, gloss: 0.5, metal: true }, far: nearest(limb(0, 0.82, 0, 0.045, 0, 1.0, 0, 0.024), ball(0, 1.02, 0, 0.04)) },
];

const chest: Part[] = [
  {
    of: {
      colour: (x, y, z) => {
        const share = 0.88 + 0.12 * Math.sin(26 * y + 5 * grain(2 * x, 6 * y, 2 * z));
        return [206 * share, 142 * share, 84 * share];
      },
      gloss: 0.4,
      deep: 0.2,
    },
    far: (x, y, z) => without(box(0, 0.64, 0, 1.22, 0.62, 0.42, 0.07)(x, y, z), box(-0.34, 1.3, 0, 0.66, 0.5, 0.3, 0.03)(x, y, z), 0.02),
  },
  {
    of: { colour: BRASS, gloss: 0.5, metal: true },
    far: (x, y, z) => {
      const corner = Math.max(Math.abs(Math.abs(x) - 1.12) - 0.13, Math.abs(Math.abs(y - 0.64) - 0.54) - 0.13);
      return Math.min(
        Math.max(box(0, 0.64, 0, 1.235, 0.635, 0.435, 0.07)(x, y, z), corner),
        box(0.66, 1.27, 0.06, 0.2, 0.045, 0.16, 0.03)(x, y, z),
      );
    },
  },
  { of: { colour: [70, 52, 44], gloss: 0.2 }, far: nearest(ball(0, 0.74, 0.41, 0.07), limb(0, 0.7, 0.43, 0.03, 0, 0.56, 0.43, 0.045)) },
];

/** A glove that points to the right; 0, 0, 0 is its wrist. */
const hand: Part[] = [
  {
    of: { colour: [250, 244, 230], gloss: 0.14, deep: 0.4 },
    far: (x, y, z) => {
      let d = meltInto(ball(0, 0.42, 0, 0.2)(x, y, z), limb(0, 0.14, 0, 0.13, 0, 0.34, 0, 0.16)(x, y, z), 0.1);
      d = meltInto(d, limb(0.08, 0.56, 0, 0.075, 0.46, 0.66, 0, 0.06)(x, y, z), 0.04);
      for (const [n, high] of [0.46, 0.34, 0.23].entries())
        d = meltInto(d, limb(0.1, high, 0.06, 0.07, 0.2 - 0.02 * n, high, 0.1, 0.066)(x, y, z), 0.02);
      return meltInto(d, limb(-0.12, 0.5, 0.1, 0.07, -0.04, 0.74, 0.12, 0.055)(x, y, z), 0.03);
    },
  },
  { of: { colour: CORAL, gloss: 0.3, deep: 0.2 }, far: lathe(() => 0.17, 0, 0.14, 0.02) },
];

const lamp: Part[] = [
  { of: { colour: BRASS, gloss: 0.5, metal: true }, far: lathe((h) => 0.14 + 0.016 * Math.sin(70 * h), -0.36, 0, 0.02) },
  {
    of: { colour: (_, y) => [250, 240 - 6 * clamp(-y, 0, 1), 214], gloss: 0.9, deep: 0.8 },
    far: (x, y, z) => meltInto(ball(0, -0.78, 0, 0.32)(x, y, z), limb(0, -0.34, 0, 0.13, 0, -0.56, 0, 0.18)(x, y, z), 0.14),
  },
];

const ALL: Record<keyof typeof THINGS, { parts: readonly Part[]; low: number; high: number }> = {
  candle: { parts: candle, low: 0, high: 1.84 },
  horn: { parts: horn, low: -0.4, high: 0.4 },
  can: { parts: can, low: -0.4, high: 0.62 },
  daisy: { parts: daisy, low: 0, high: 2 },
  umbrella: { parts: umbrella, low: -0.1, high: 1.08 },
  box: { parts: chest, low: 0, high: 1.34 },
  hand: { parts: hand, low: 0, high: 0.84 },
  lamp: { parts: lamp, low: -1.12, high: 0.02 },
};

export const things = {
  width: THING_SHEET.width,
  height: THING_SHEET.height,
  quality: 86,
  draw(canvas: SkCanvas) {
    for (const [name, { parts, low, high }] of Object.entries(ALL)) {
      const { left, ...place } = THINGS[name as keyof typeof THINGS];
      const view = { ...place, detail: THING_SHEET.detail, steep: 0.26, low, high, fine: 3, ground: [100, 118, 145] as Colour };
      canvas.drawImage(render(parts, view), left, 0);
    }
  },
};
