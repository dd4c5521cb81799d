import { turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { BEND, type Body, HEAD, RADIUS, sideFrom } from './body';
import { type Garden, hedgeFrom, type Near } from './garden';

/** A nose keeps so far from a hedge. */
export const KEEP = HEAD + 2;
/** Its own side stops a snake when they are so near, from middle to middle. */
export const TOUCH = 1.75 * RADIUS;

/** Up to here a nose meets a hedge head on. */
const EITHER = 0.5;
/** So much tighter than usual it may bend to get round a hedge. */
const HARDEST = 1.4;
/** From here on it is bent for certain, and no longer by chance. */
const SURE = 0.3;

/**
 * Which way a hedge turns a nose, and how tightly: 1 or -1, or a little more where there is not much room left; 0 while there is nothing
 * in its way. It is turned just in time to glide along. Head on, it may go to either side: as before, or where it `leans`.
 */
export function fend(garden: Garden, x: number, y: number, course: number, leans: number, before: number) {
  'worklet';
  const hx = Math.cos(course);
  const hy = Math.sin(course);
  const wish = Math.sign(before || (Math.abs(leans) > SURE ? leans : 0));
  let least = 0;
  let tight = 1;
  let either = 0;
  let met: Near | undefined;
  for (let i = -1; i < garden.bushes.length; i++) {
    const near = hedgeFrom(garden, i, x, y);
    if (near.far > KEEP + 2 * BEND) continue;
    const into = -(hx * near.nx + hy * near.ny);
    if (into < 0.01) continue;
    const aside = hx * near.ny - hy * near.nx;
    const may = Math.abs(aside) < EITHER && (before !== 0 || HARDEST * (near.far - KEEP) > BEND * (1 - wish * aside));
    const way = (may && wish) || Math.sign(aside);
    // How deep the tightest bend reaches: deeper the long way round.
    const deep = BEND * (1 - way * aside);
    let room = near.far - KEEP - deep;
    if (i < 0) {
      // A corner comes nearer all along the bend.
      const middle = hedgeFrom(garden, i, x - way * hy * BEND, y + way * hx * BEND);
      if (hx * middle.nx + hy * middle.ny < 0) room = Math.min(room, middle.far - KEEP - BEND);
    }
    const slack = room - 0.12 * deep - 1;
    if (slack >= least) continue;
    least = slack;
    tight = deep / Math.max(1, deep + room);
    met = near;
    either = may ? wish : 0;
  }
  if (!met) return 0;
  let side = hx * met.ny - hy * met.nx;
  // Where two hedges meet there is a way out on one side only.
  for (let i = -1; i < garden.bushes.length; i++) {
    const { far, nx, ny } = hedgeFrom(garden, i, x, y);
    if (far < KEEP + BEND && nx * met.nx + ny * met.ny < 0.98) side += (1 - (far - KEEP) / BEND) * (hx * ny - hy * nx);
  }
  return ((Math.abs(side) < EITHER && either) || (side < 0 ? -1 : 1)) * clamp(tight, 1, HARDEST);
}

/** Whether a place lies inside the circle of the tightest bend: then one has to go on before turning to it. */
export function tooClose(x: number, y: number, course: number, toX: number, toY: number) {
  'worklet';
  const side = turnBetween(course, Math.atan2(toY - y, toX - x)) < 0 ? -1 : 1;
  const cx = x - side * Math.sin(course) * BEND;
  const cy = y + side * Math.cos(course) * BEND;
  return Math.hypot(toX - cx, toY - cy) < 1.08 * BEND;
}

const REACH = 170;
const PACE = 11;

/** How far a nose would get before it touches its own side: first so much bent, then straight, or towards a place. */
export function freeWay(garden: Garden, body: Body, course: number, bend: number, bentFor: number, to?: { x: number; y: number }) {
  'worklet';
  let { x, y } = body;
  let turned = course;
  let before = 0;
  let nearest = 1e6;
  for (let gone = PACE; gone <= REACH; gone += PACE) {
    let turn = gone <= bentFor ? bend : 0;
    if (to && gone > bentFor && !tooClose(x, y, turned, to.x, to.y)) {
      turn = clamp((turnBetween(turned, Math.atan2(to.y - y, to.x - x)) * BEND) / PACE, -1, 1);
    }
    before = fend(garden, x, y, turned, turn, before);
    turned += ((before || turn) * PACE) / BEND;
    x += Math.cos(turned) * PACE;
    y += Math.sin(turned) * PACE;
    if (sideFrom(body, x, y, gone) < TOUCH + 4) return { free: gone, nearest };
    if (to) nearest = Math.min(nearest, Math.hypot(to.x - x, to.y - y));
  }
  return { free: REACH, nearest };
}

const BENDS = [0, -0.5, 0.5, -1, 1];

/** Finds its own way to a place, past its own side: which way to bend now. The longer it looks for it, the more it dares. */
export function wayTo(garden: Garden, body: Body, course: number, to: { x: number; y: number }, seconds: number) {
  'worklet';
  const care = Math.max(0.5, 4 - seconds / 5);
  let best = -1e9;
  let chosen = 0;
  const straight = tooClose(body.x, body.y, course, to.x, to.y)
    ? 0
    : clamp(2 * turnBetween(course, Math.atan2(to.y - body.y, to.x - body.x)), -1, 1);
  for (let i = -1; i < BENDS.length; i++) {
    const bend = i < 0 ? straight : BENDS[i];
    const { free, nearest } = freeWay(garden, body, course, bend, i < 0 ? 0 : 60, to);
    const score = (nearest < 14 ? 60 : 0) + care * free - nearest + (i < 0 ? 12 : 0);
    if (score <= best) continue;
    best = score;
    chosen = bend;
  }
  return chosen;
}
