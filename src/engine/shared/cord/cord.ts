import { type Swing, swing } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';

type Spot = { x: number; y: number };

/** Between two buttons a cord is tight, and swings when it is plucked. */
export type Span = { wave: Swing; over: Swing };
/** A cord that has come loose: knots that remember where they were, and pull each other together. */
export type Loose = { knots: (Spot & { wasX: number; wasY: number })[]; long: number; age: number };

export const KNOTS = 36;
/** So many seconds until a loose cord is reeled in. */
const REELS = 0.62;

export const newSpan = (speed: number): Span => {
  'worklet';
  return { wave: { at: 0, speed }, over: { at: 0, speed: -0.7 * speed } };
};

/** Short ones swing quickly. Tells whether it still does. */
export function stepSpan({ wave, over }: Span, long: number, dt: number) {
  'worklet';
  const quick = clamp(9000 / (long + 40), 34, 90);
  const a = swing(wave, 0, dt, quick, 0.045);
  const b = swing(over, 0, dt, 1.9 * quick, 0.05);
  return a || b;
}

/** How far a cord stands off the straight way, `t` of the way along. */
export function aside({ wave, over }: Span, t: number) {
  'worklet';
  return wave.at * Math.sin(Math.PI * t) + over.at * Math.sin(2 * Math.PI * t);
}

/** A cord along two places or more, evenly knotted. `kick` sends its free end off. */
export function loosen(places: readonly Spot[], kickX: number, kickY: number): Loose {
  'worklet';
  const ways = [0];
  for (let n = 1; n < places.length; n++) ways.push(ways[n - 1] + Math.hypot(places[n].x - places[n - 1].x, places[n].y - places[n - 1].y));
  const all = ways[ways.length - 1];
  const knots = [];
  let at = 1;
  for (let n = 0; n < KNOTS; n++) {
    const way = (all * n) / (KNOTS - 1);
    while (at < places.length - 1 && ways[at] < way) at++;
    const t = clamp((way - ways[at - 1]) / Math.max(0.001, ways[at] - ways[at - 1]), 0, 1);
    const x = lerp(places[at - 1].x, places[at].x, t);
    const y = lerp(places[at - 1].y, places[at].y, t);
    const far = (n / (KNOTS - 1)) ** 2 / 60;
    knots.push({ x, y, wasX: x - kickX * far, wasY: y - kickY * far });
  }
  return { knots, long: all, age: 0 };
}

const STEP = 1 / 120;

/** Its first knot is held at a place, and reels the others in. Tells whether something is left of it. */
export function stepLoose(cord: Loose, x: number, y: number, dt: number) {
  'worklet';
  const { knots } = cord;
  for (let left = dt; left > 1e-6; left -= STEP) {
    const part = Math.min(STEP, left);
    cord.age += part;
    const link = (cord.long * (1 - clamp(cord.age / REELS, 0, 1) ** 1.6)) / (KNOTS - 1);
    const keeps = Math.exp(-5 * part);
    for (const knot of knots) {
      const [vx, vy] = [(knot.x - knot.wasX) * keeps, (knot.y - knot.wasY) * keeps];
      knot.wasX = knot.x;
      knot.wasY = knot.y;
      knot.x += vx;
      knot.y += vy;
    }
    for (let round = 0; round < 5; round++) {
      knots[0].x = x;
      knots[0].y = y;
      for (let n = 1; n < KNOTS; n++) {
        const [a, b] = [knots[n - 1], knots[n]];
        const [dx, dy] = [b.x - a.x, b.y - a.y];
        const far = Math.hypot(dx, dy);
        if (far <= link) continue; // a cord pulls and does not push
        const share = (0.5 * (far - link)) / Math.max(0.001, far);
        a.x += dx * share;
        a.y += dy * share;
        b.x -= dx * share;
        b.y -= dy * share;
      }
    }
  }
  return cord.age < REELS;
}
