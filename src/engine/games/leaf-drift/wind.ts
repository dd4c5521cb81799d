import { approach, type Swing } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';

/** What pulls at it, and how air holds it: hardly along its blade, strongly across it. From this alone it glides, stalls and swings back. */
const FALLS = { weight: 900, along: 1.2, across: 13, lift: 0.0235, soft: 2.6 };
/** The air that a breeze takes along, in units, and for how many seconds. */
export const PUFF = { reach: 78, seconds: 1.9, apart: 20, most: 36 };
/** A breeze turns a fall; it never stops it, and hardly hurries it. */
const UPWARDS = -46;
const DOWNWARDS = 60;
/** So quick a seed turns at most, in radians a second. */
const WOUND = 30;

/** What blows at a place; `rough` is how much of it blows in all directions at once. */
export type Air = { x: number; y: number; strong: number; rough: number };
export type Puff = { x: number; y: number; vx: number; vy: number; age: number; seed: number };
export type Leaf = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** How it slants, in radians: half a turn is upside down. */
  turn: number;
  spin: number;
  /** Where its tip looks to. */
  heads: number;
  whirl: number;
  curl: Swing;
  does: 'hangs' | 'falls' | 'sticks' | 'flies' | 'lies';
  /** Seconds since it began that. */
  since: number;
};

export function begin(leaf: Leaf, does: Leaf['does']) {
  'worklet';
  leaf.does = does;
  leaf.since = 0;
}

/** All the air that moves. */
type Breath = { puffs: readonly Puff[]; seconds: number; place: { still: boolean } };

/** What blows at a place: all puffs near it together. */
export function windAt({ puffs, seconds, place }: Breath, x: number, y: number, out: Air) {
  'worklet';
  let [wx, wy, sum, speed] = [0, 0, 0, 0];
  for (const puff of puffs) {
    const [dx, dy] = [x - puff.x, y - puff.y];
    const far = (dx * dx + dy * dy) / (PUFF.reach * PUFF.reach);
    if (far > 3) continue;
    const share = Math.exp(-far) * smoothstep(1, 0.35, puff.age / PUFF.seconds);
    wx += share * puff.vx;
    wy += share * puff.vy;
    sum += share;
    speed += share * Math.sqrt(puff.vx * puff.vx + puff.vy * puff.vy);
  }
  const all = Math.max(1, sum);
  // the forest itself breathes a little
  out.x = wx / all + (place.still ? 0 : 12 * Math.sin(0.31 * seconds + 0.003 * y));
  out.y = wy / all;
  out.strong = Math.min(1, sum);
  out.rough = speed / all - Math.sqrt(wx * wx + wy * wy) / all;
}

export function fall(leaf: Leaf, air: Air, dt: number) {
  'worklet';
  const { weight, along, across, lift, soft } = FALLS;
  const [c, s] = [Math.cos(leaf.turn), Math.sin(leaf.turn)];
  const [rx, ry] = [leaf.vx - air.x, leaf.vy - clamp(air.y, UPWARDS, DOWNWARDS)];
  const glides = rx * c + ry * s;
  const sinks = ry * c - rx * s;
  const [a, b] = [-(along + 0.0036 * Math.abs(glides)) * glides, -(across + 0.02 * Math.abs(sinks)) * sinks];
  leaf.vx += (a * c - b * s) * dt;
  leaf.vy += (a * s + b * c + weight - 7 * Math.max(0, leaf.vy - 120)) * dt;
  // the edge that goes first is lifted, the more the quicker it glides
  leaf.spin += (-lift * glides * Math.min(1.6, 0.35 + Math.abs(sinks) / 50) * c - soft * leaf.spin) * dt;
}

/** A maple seed turns like a propeller. A breeze along its turn winds it up, and the quicker it turns, the slower it sinks. */
export function whirlDown(leaf: Leaf, air: Air, dt: number) {
  'worklet';
  const way = leaf.whirl < 0 ? -1 : 1;
  const quick = Math.abs(leaf.whirl);
  leaf.whirl = clamp(approach(leaf.whirl, way * 9, dt, 5) + 0.2 * air.x * air.strong * dt, -WOUND, WOUND);
  const sinks = 210 - 175 * Math.min(1, quick / WOUND) ** 0.6;
  leaf.vx = approach(leaf.vx, 0.62 * air.x, dt, 0.7);
  leaf.vy = approach(leaf.vy, sinks + 0.2 * clamp(air.y, UPWARDS, DOWNWARDS), dt, 0.6);
  leaf.spin = 0;
  leaf.turn = approach(leaf.turn, clamp(0.0016 * leaf.vx, -0.4, 0.4), dt, 0.3);
}
