import type { SLEEPERS } from '@/engine/games/zipper/sheet';
import { clamp } from '@/kit/numbers/random';
import { type Body, blend, type Matter, type Rgb, stick } from '../../shared/solids/bodies';

export const ball = (x: number, y: number, z: number, a: Rgb, rx: number, ry = rx, rz = rx) => {
  const k = Math.hypot((x - a[0]) / rx, (y - a[1]) / ry, (z - a[2]) / rz);
  return (k - 1) * Math.min(rx, ry, rz) * 0.95;
};

/** Tells the matter of the nearest of some parts, given as distances and matters by turns. */
function nearest(tell: { matter: number }, ...parts: number[]) {
  let near = parts[0];
  tell.matter = parts[1];
  for (let n = 2; n < parts.length; n += 2) {
    if (parts[n] >= near) continue;
    near = parts[n];
    tell.matter = parts[n + 1];
  }
  return 0.82 * near;
}

/** Whoever sleeps: as far down as the blanket does not hide it. `face` says whether cheeks and a mouth are painted on. */
export type Who = { body: Body; kinds: Matter[]; hairy?: number[]; face?: number };

const matt = (r: number, g: number, b: number, gloss = 0.3): Matter => ({ colour: [r, g, b], gloss });
const WHITE = matt(0.97, 0.95, 0.95);
const ORANGE = matt(0.96, 0.62, 0.22, 0.5);

/** A round head on a body. */
const trunk = (x: number, y: number, z: number, wide = 0.85) => ball(x, y, z, [0, -0.75, 0], wide, 0.9, 0.75);

/** A woollen cap with a pompon that hangs down to the right. */
function nightcap(x: number, y: number, z: number, from: number, wide: number) {
  const t = clamp((y - from) / 0.95, 0, 1);
  const cone = Math.max(0.6 * (Math.hypot(x - 0.5 * t * t, z) - wide * (1 - t) ** 0.9 - 0.05), from - y, y - from - 0.95);
  return {
    cap: blend(cone, stick(x, y, z, [0.5, from + 0.92, 0], [0.76, from + 0.7, 0.1], 0.07), 0.08),
    wool: Math.min(Math.hypot(Math.hypot(x, z) - wide, y - from) - 0.11, ball(x, y, z, [0.8, from + 0.58, 0.14], 0.17)),
  };
}

export const WHO: Record<(typeof SLEEPERS)[number], Who> = {
  dormouse: {
    hairy: [0, 1],
    kinds: [matt(0.83, 0.55, 0.3, 0), matt(0.98, 0.9, 0.78, 0), matt(0.93, 0.6, 0.6, 0.4)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const head = ball(x, y, z, [0, 0.22, 0.3], 0.74, 0.64, 0.66);
      const cheeks = ball(side, y, z, [0.32, 0.04, 0.62], 0.36, 0.3, 0.33);
      const snout = ball(x, y, z, [0, 0.02, 0.86], 0.23, 0.18, 0.22);
      const ear = Math.max(ball(side, y, z, [0.56, 0.76, 0.12], 0.31, 0.33, 0.2), -ball(side, y, z, [0.57, 0.77, 0.36], 0.22, 0.24, 0.2));
      const furry = blend(blend(head, blend(cheeks, snout, 0.14), 0.14), trunk(x, y, z, 0.95), 0.1);
      const paw = ball(side, y, z, [0.24, -0.48, 0.95], 0.14, 0.11, 0.13);
      const pale = Math.hypot(x * 1.1, y + 0.12) < 0.4 && z > 0.5 ? 1 : 0;
      return nearest(tell, furry, pale, ear, z > 0.16 ? 2 : 0, ball(x, y, z, [0, 0.1, 1.07], 0.075, 0.055, 0.06), 2, paw, 2);
    },
  },
  radish: {
    face: -0.25,
    kinds: [matt(0.9, 0.22, 0.4, 0.7), matt(0.38, 0.68, 0.32, 0.35)],
    body: (x, y, z, tell) => {
      let leaves = 9;
      for (const [to, tall, wide] of [
        [-0.62, 1.2, 0.19],
        [-0.22, 1.5, 0.23],
        [0.26, 1.44, 0.22],
        [0.66, 1.1, 0.18],
      ] as const) {
        // biome-ignore format: a table
        const t = clamp((y - 0.5) / (tall - 0.5), 0, 1.1);
        const across = x - to * t ** 1.3;
        const w = 0.05 + wide * Math.sin(Math.PI * clamp(t, 0, 1) ** 1.4);
        const rib = 0.012 * Math.abs(Math.sin(14 * t));
        leaves = Math.min(leaves, 0.5 * Math.max(Math.abs(across) - w, Math.abs(z - 0.08 * to - 0.5 * across * across) - 0.05 - rib, y - tall, 0.5 - y)); // biome-ignore format: one shape
      }
      return nearest(tell, ball(x, y, z, [0, -0.28, 0], 0.94, 0.92, 0.92), 0, leaves, 1);
    },
  },
  moon: {
    face: -0.28,
    hairy: [2],
    kinds: [matt(0.98, 0.87, 0.56), matt(0.36, 0.42, 0.76, 0.1), matt(0.97, 0.95, 0.99, 0)],
    body: (x, y, z, tell) => {
      let face = ball(x, y, z, [0, -0.24, 0], 0.95);
      for (const [a, b, r] of [[-0.55, 0.1, 0.17], [0.6, -0.25, 0.13], [0.42, 0.22, 0.09]] as const) // biome-ignore format: a table
        face = Math.max(face, -ball(x, y, z, [a, b, 0.94 * Math.sqrt(Math.max(0, 0.9 - a * a - (b + 0.24) ** 2)) + 0.05], r, r, 0.08));
      const { cap, wool } = nightcap(x, y, z, 0.42, 0.72);
      return nearest(tell, face, 0, cap, 1, wool, 2);
    },
  },
  owl: {
    hairy: [0, 1],
    kinds: [matt(0.56, 0.4, 0.34, 0), matt(0.93, 0.84, 0.72, 0), ORANGE],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const tuft = stick(side, y, z, [0.42, 0.72, 0.1], [0.68, 1.12, 0.05], 0.1);
      const head = blend(blend(ball(x, y, z, [0, 0.2, 0.1], 0.84, 0.72, 0.7), trunk(x, y, z, 0.9), 0.15), tuft, 0.2);
      const disc = Math.hypot(side - 0.32, y - 0.22) < 0.35 && z > 0.3 ? 1 : 0;
      return nearest(tell, head, disc, ball(x, y, z, [0, 0.02, 0.82], 0.09, 0.17, 0.12), 2);
    },
  },
  egg: {
    face: -0.05,
    hairy: [2],
    kinds: [matt(0.98, 0.92, 0.84, 0.4), matt(0.3, 0.62, 0.6, 0.05), matt(0.97, 0.95, 0.99, 0)],
    body: (x, y, z, tell) => {
      const { cap, wool } = nightcap(x, y, z, 0.5, 0.62);
      const ribbed = cap - 0.015 * Math.cos(16 * Math.atan2(x, z));
      return nearest(tell, ball(x, y, z, [0, -0.1, 0], 0.84, 1.04, 0.84), 0, ribbed, 1, wool, 2);
    },
  },
  cockerel: {
    hairy: [0],
    kinds: [matt(0.98, 0.95, 0.9, 0), matt(0.88, 0.2, 0.22, 0.35), ORANGE],
    body: (x, y, z, tell) => {
      const head = blend(ball(x, y, z, [0, 0.25, 0.12], 0.6, 0.62, 0.58), trunk(x, y, z, 0.95), 0.4);
      let comb = ball(x, y, z, [0, 0.92, 0.1], 0.14, 0.3, 0.2);
      for (const a of [-0.24, 0.24]) comb = blend(comb, ball(x, y, z, [a, 0.84, 0.1], 0.13, 0.24, 0.18), 0.05);
      const wattle = ball(Math.abs(x), y, z, [0.1, -0.2, 0.68], 0.09, 0.17, 0.08);
      return nearest(tell, head, 0, Math.min(comb, wattle), 1, ball(x, y, z, [0, 0.1, 0.76], 0.13, 0.1, 0.2), 2);
    },
  },
  strawberry: {
    face: -0.22,
    kinds: [matt(0.92, 0.2, 0.24, 0.6), matt(0.98, 0.84, 0.5, 0.3), matt(0.36, 0.66, 0.3, 0.3)],
    body: (x, y, z, tell) => {
      const turn = Math.atan2(x, z);
      const [u, v] = [turn * 3.2, y * 4.6];
      const odd = Math.round(v) % 2 ? 0.5 : 0;
      const seed = Math.hypot((u + odd - Math.round(u + odd)) / 0.7, v - Math.round(v)) < 0.17 && Math.abs(turn) > 0.62 ? 1 : 0;
      const fruit = ball(x, y, z, [0, -0.12, 0], 0.98, 0.9, 0.9);
      const r = Math.hypot(x, z);
      const star = 0.5 * Math.max(r - 0.42 - 0.34 * Math.cos(5 * Math.atan2(x, z)), Math.abs(y - 0.86 + 0.32 * r * r) - 0.06);
      return nearest(tell, fruit, seed, Math.min(star, stick(x, y, z, [0, 0.85, 0], [0.14, 1.2, 0], 0.07)), 2);
    },
  },
  frog: {
    face: -0.12,
    kinds: [matt(0.45, 0.74, 0.36, 0.6), matt(0.82, 0.92, 0.62, 0.4)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const lids = ball(side, y, z, [0.44, 0.62, 0.2], 0.27, 0.27, 0.27);
      const head = blend(ball(x, y, z, [0, 0.05, 0.1], 0.95, 0.6, 0.75), lids, 0.12);
      return nearest(tell, blend(head, trunk(x, y, z, 0.9), 0.15), y < -0.28 ? 1 : 0);
    },
  },
  cloud: {
    face: -0.05,
    kinds: [matt(0.95, 0.96, 1, 0.05)],
    body: (x, y, z, tell) => {
      let puffs = ball(x, y, z, [0, -0.1, 0.1], 0.78, 0.72, 0.7);
      for (const [
        a,
        b,
        r,
      ] of [[-0.62, -0.22, 0.5], [0.64, -0.2, 0.48], [-0.36, 0.5, 0.46], [0.3, 0.62, 0.52], [0.78, 0.26, 0.34], [-0.78, 0.24, 0.3]] as const) // biome-ignore format: a table
        puffs = blend(puffs, ball(x, y, z, [a, b, -0.05], r), 0.07);
      return nearest(tell, puffs, 0);
    },
  },
  hedgehog: {
    hairy: [0],
    kinds: [matt(0.5, 0.36, 0.28, 0), matt(0.95, 0.82, 0.66, 0.05), matt(0.2, 0.14, 0.16, 0.8)],
    body: (x, y, z, tell) => {
      const spikes = 0.05 * Math.cos(15 * Math.atan2(x, y - 0.1)) * Math.cos(9 * z);
      const coat = ball(x, y, z, [0, 0.12, -0.1], 0.96, 0.86, 0.7) - spikes;
      const face = blend(ball(x, y, z, [0, 0, 0.4], 0.58, 0.52, 0.45), ball(x, y, z, [0, -0.08, 0.86], 0.2, 0.17, 0.24), 0.2);
      const ear = ball(Math.abs(x), y, z, [0.5, 0.44, 0.42], 0.15, 0.16, 0.1);
      return nearest(tell, blend(coat, trunk(x, y, z), 0.1), 0, Math.min(face, ear), 1, ball(x, y, z, [0, -0.02, 1.1], 0.09), 2);
    },
  },
  lemon: {
    face: -0.12,
    kinds: [matt(0.98, 0.86, 0.26, 0.55), matt(0.36, 0.62, 0.3, 0.3)],
    body: (x, y, z, tell) => {
      const pores = 0.006 * Math.cos(34 * x) * Math.cos(34 * y) * Math.cos(34 * z);
      const fruit = blend(ball(x, y, z, [0, -0.12, 0], 0.86, 0.94, 0.86), ball(x, y, z, [0, 0.84, 0], 0.25, 0.3, 0.25), 0.25) + pores;
      const leaf = 0.6 * Math.max(ball(x, y, z, [0.42, 1.14, 0], 0.42, 0.17, 0.3), Math.abs(z - 0.3 * (x - 0.4) ** 2) - 0.05);
      return nearest(tell, fruit, 0, Math.min(leaf, stick(x, y, z, [0, 1.05, 0], [0.1, 1.22, 0], 0.05)), 1);
    },
  },
  rabbit: {
    hairy: [0],
    kinds: [matt(0.86, 0.82, 0.84, 0), matt(0.95, 0.66, 0.7, 0.2)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      // one ear stands, the other has fallen asleep already
      const tip: Rgb = x < 0 ? [0.36, 1.5, 0] : [0.78, 1.06, 0.2];
      const ear = blend(stick(side, y, z, [0.28, 0.7, 0], [0.34, 1.02, 0], 0.16), stick(side, y, z, [0.34, 1.02, 0], tip, 0.15), 0.05);
      const cheeks = ball(side, y, z, [0.2, -0.06, 0.62], 0.26, 0.2, 0.22);
      const head = blend(ball(x, y, z, [0, 0.15, 0.15], 0.72, 0.64, 0.62), cheeks, 0.12);
      return nearest(tell, blend(blend(head, ear, 0.1), trunk(x, y, z), 0.15), 0, ball(x, y, z, [0, 0.09, 0.82], 0.08, 0.06, 0.07), 1);
    },
  },
  cactus: {
    face: -0.05,
    kinds: [matt(0.36, 0.64, 0.44, 0.3), matt(0.97, 0.6, 0.72, 0.3), matt(0.98, 0.86, 0.5, 0.2)],
    body: (x, y, z, tell) => {
      const ribs = 0.035 * Math.cos(11 * Math.atan2(x, z));
      const main = ball(x, y, z, [0, -0.05, 0], 0.72, 1.05, 0.72) - ribs;
      const arm = Math.min(
        stick(x, y, z, [-0.6, -0.1, 0], [-0.96, 0.05, 0], 0.17),
        stick(x, y, z, [-0.96, 0.05, 0], [-0.98, 0.42, 0], 0.17),
      );
      let flower = 9;
      for (let n = 0; n < 6; n++)
        flower = Math.min(
          flower,
          ball(x, y, z, [0.16 + 0.2 * Math.cos(n * 1.047), 1.04 + 0.2 * Math.sin(n * 1.047), 0.2], 0.13, 0.13, 0.08),
        );
      return nearest(tell, blend(main, arm, 0.08), 0, flower, 1, ball(x, y, z, [0.16, 1.04, 0.28], 0.1), 2);
    },
  },
  cat: {
    hairy: [0, 1, 3],
    kinds: [matt(0.93, 0.62, 0.34, 0), matt(0.98, 0.93, 0.88, 0), matt(0.93, 0.55, 0.56, 0.4), matt(0.72, 0.4, 0.2, 0)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const ear = stick(side, y, z, [0.46, 0.6, 0.05], [0.64, 1.08, 0], 0.07 + 0.18 * clamp(1 - (y - 0.55) / 0.55, 0, 1));
      const head = blend(ball(x, y, z, [0, 0.15, 0.15], 0.8, 0.64, 0.62), ear, 0.08);
      const cheeks = ball(side, y, z, [0.16, -0.08, 0.7], 0.22, 0.16, 0.16);
      const stripe = y > 0.42 + 0.9 * side && Math.cos(19 * x) > 0.2 ? 3 : 0;
      return nearest(tell, blend(head, trunk(x, y, z), 0.15), stripe, cheeks, 1, ball(x, y, z, [0, 0.05, 0.86], 0.07, 0.05, 0.06), 2);
    },
  },
  pumpkin: {
    face: -0.15,
    kinds: [matt(0.95, 0.54, 0.16, 0.5), matt(0.42, 0.52, 0.26, 0.2)],
    body: (x, y, z, tell) => {
      const ribs = 0.07 * Math.abs(Math.cos(5 * Math.atan2(x, z)));
      const stalk = stick(x, y, z, [0, 0.5, 0], [0.2, 1.05, 0], 0.12);
      return nearest(tell, ball(x, y, z, [0, -0.2, 0], 1, 0.84, 0.96) - ribs + 0.04, 0, stalk, 1);
    },
  },
  penguin: {
    kinds: [matt(0.22, 0.26, 0.4, 0.35), WHITE, ORANGE],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const head = blend(ball(x, y, z, [0, 0.25, 0.05], 0.72, 0.72, 0.64), trunk(x, y, z, 0.92), 0.2);
      const pale = z > 0.2 && Math.min(Math.hypot(side - 0.26, y - 0.22), Math.hypot(x, y + 0.55) - 0.25) < 0.33 ? 1 : 0;
      return nearest(tell, head, pale, ball(x, y, z, [0, 0.06, 0.72], 0.15, 0.08, 0.18), 2);
    },
  },
  star: {
    face: -0.05,
    kinds: [matt(0.98, 0.8, 0.34, 0.45)],
    body: (x, y, z, tell) => {
      const turn = Math.atan2(x, y + 0.05);
      const point = Math.abs(((((turn / (0.4 * Math.PI)) % 1) + 1.5) % 1) - 0.5) * 2;
      const r = Math.hypot(x, y + 0.05);
      const reach = 0.66 + 0.6 * (1 - point) ** 1.5;
      return nearest(tell, 0.55 * (Math.hypot(r / reach, z / 0.5) - 1) * 0.62, 0);
    },
  },
  bee: {
    hairy: [0, 1],
    kinds: [matt(0.98, 0.76, 0.24, 0), matt(0.24, 0.18, 0.2, 0), matt(0.9, 0.95, 1, 0.6)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const head = ball(x, y, z, [0, 0.18, 0.1], 0.74, 0.66, 0.64);
      const feeler = Math.min(stick(side, y, z, [0.2, 0.7, 0.2], [0.4, 1.16, 0.3], 0.045), ball(side, y, z, [0.42, 1.2, 0.3], 0.1));
      const wing = ball(side, y, z, [0.92, 0.1, -0.4], 0.3, 0.52, 0.08);
      return nearest(tell, blend(head, trunk(x, y, z), 0.05), y < -0.36 || y > 0.62 ? 1 : 0, feeler, 1, wing, 2);
    },
  },
  sheep: {
    kinds: [matt(0.97, 0.94, 0.9, 0), matt(0.36, 0.3, 0.34, 0.15)],
    body: (x, y, z, tell) => {
      let wool = trunk(x, y, z, 0.95);
      for (const [
        a,
        b,
        c,
      ] of [[0, 0.82, 0], [-0.36, 0.72, 0.1], [0.36, 0.72, 0.1], [-0.66, 0.42, -0.1], [0.66, 0.42, -0.1], [0, 0.7, 0.36], [-0.8, 0, -0.2], [0.8, 0, -0.2]] as const) // biome-ignore format: a table
        wool = blend(wool, ball(x, y, z, [a, b, c], 0.33), 0.05);
      const ear = ball(Math.abs(x), y, z, [0.72, 0.2, 0.3], 0.28, 0.12, 0.1);
      return nearest(tell, wool, 0, Math.min(ball(x, y, z, [0, 0.08, 0.25], 0.52, 0.62, 0.5), ear), 1);
    },
  },
  acorn: {
    face: -0.25,
    kinds: [matt(0.84, 0.6, 0.32, 0.6), matt(0.5, 0.36, 0.24, 0.05)],
    body: (x, y, z, tell) => {
      const scales = 0.03 * Math.cos(12 * Math.atan2(x, z)) * Math.cos(17 * y);
      const cup = Math.max(ball(x, y, z, [0, 0.3, 0], 0.98, 0.62, 0.98) - scales, 0.26 - y);
      return nearest(
        tell,
        ball(x, y, z, [0, -0.3, 0], 0.84, 1, 0.84),
        0,
        Math.min(cup, stick(x, y, z, [0, 0.85, 0], [0.1, 1.2, 0], 0.07)),
        1,
      );
    },
  },
  mushroom: {
    face: -0.28,
    kinds: [matt(0.97, 0.92, 0.84, 0.1), matt(0.86, 0.22, 0.2, 0.6), WHITE],
    body: (x, y, z, tell) => {
      const cap = Math.max(ball(x, y, z, [0, 0.28, 0], 1.12, 0.86, 1), 0.2 - y - 0.05 * (x * x + z * z));
      let dots = 9;
      for (const [a, b, r] of [
        [-0.5, 0.72, 0.17],
        [0.2, 0.86, 0.2],
        [0.72, 0.54, 0.14],
        [-0.86, 0.42, 0.1],
        [-0.1, 0.46, 0.1],
      ] as const) {
        // biome-ignore format: a table
        const c = Math.sqrt(Math.max(0, 1 - (a / 1.12) ** 2 - ((b - 0.28) / 0.86) ** 2));
        dots = Math.min(dots, ball(x, y, z, [a, b, c], r, r, 0.07));
      }
      return nearest(tell, ball(x, y, z, [0, -0.4, 0], 0.66, 0.9, 0.66), 0, cap, 1, dots, 2);
    },
  },
  fox: {
    hairy: [0, 1],
    kinds: [matt(0.9, 0.45, 0.2, 0), matt(0.98, 0.94, 0.9, 0), matt(0.2, 0.14, 0.16, 0.7)],
    body: (x, y, z, tell) => {
      const side = Math.abs(x);
      const ear = stick(side, y, z, [0.44, 0.58, 0], [0.6, 1.2, -0.05], 0.08 + 0.17 * clamp(1 - (y - 0.55) / 0.65, 0, 1));
      const snout = stick(x, y, z, [0, 0.05, 0.5], [0, -0.06, 0.98], 0.16);
      const head = blend(blend(ball(x, y, z, [0, 0.15, 0.1], 0.78, 0.58, 0.58), snout, 0.2), ear, 0.06);
      const pale = y < 0.02 + 0.35 * side && z > 0.3 ? 1 : 0;
      return nearest(tell, blend(head, trunk(x, y, z), 0.15), y > 1.02 ? 2 : pale, ball(x, y, z, [0, 0.02, 1.14], 0.08), 2);
    },
  },
  bun: {
    face: -0.16,
    kinds: [matt(0.9, 0.62, 0.3, 0.6), matt(0.99, 0.93, 0.8, 0.1)],
    body: (x, y, z, tell) => {
      const rise = y - 0.16 * x;
      const scored = Math.min(Math.abs(rise - 0.12 - 0.1 * x * x), Math.abs(rise - 0.4), Math.abs(rise - 0.62 + 0.1 * x * x));
      const dent = y > 0.1 ? 0.03 * Math.max(0, 1 - scored / 0.06) : 0;
      return nearest(tell, ball(x, y, z, [0, -0.24, 0], 1.08, 0.98, 0.94) + dent, scored < 0.045 && y > 0.1 ? 1 : 0);
    },
  },
  sun: {
    face: -0.1,
    kinds: [matt(1, 0.8, 0.3, 0.3), matt(0.98, 0.6, 0.24, 0.3)],
    body: (x, y, z, tell) => {
      const turn = Math.atan2(x, y + 0.1);
      const r = Math.hypot(x, y + 0.1);
      const ray = 0.5 * Math.max(r - 1.08 - 0.14 * Math.cos(13 * turn), Math.abs(z + 0.2) - 0.1) - 0.03;
      return nearest(tell, ball(x, y, z, [0, -0.1, 0], 0.86), 0, ray, 1);
    },
  },
};
