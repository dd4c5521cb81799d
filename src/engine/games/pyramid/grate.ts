import { hash01 } from '@/kit/numbers/random';
import type { Card } from '../../shared/cards/deck';

/** A slab that is pulled aside. Its lengths are in slab widths. */
export type Slab = {
  card: Card;
  /** Its upper left corner in points, where it lay. */
  x: number;
  y: number;
  /** To which side: -1 or 1. */
  way: number;
  /** How far the pull has gone, and how far the stone has followed. */
  pull: number;
  at: number;
  speed: number;
  stuck: boolean;
  /** Once it hangs over, it falls. */
  falls: boolean;
  down: number;
  fall: number;
  /** In degrees. */
  tilt: number;
  spin: number;
};

/** In points; `left` goes from 1 to 0. */
export type Grain = { x: number; y: number; vx: number; vy: number; size: number; left: number };

/** `touch`: sand trickles; `grate`: a jerk, with its strength; `fall`: it has tipped over; `thud`: it lies below. */
export type GrateEvent = { what: 'touch' | 'grate' | 'fall' | 'thud'; strength: number };

export type Grating = { slabs: Slab[]; grains: Grain[]; width: number; floor: number; chance: number; events: GrateEvent[] };

/** `floor` is where a falling slab can't be seen any more. */
export const newGrating = (width: number, floor: number): Grating => ({ slabs: [], grains: [], width, floor, chance: 0, events: [] });

/** Stone sticks until the pull is strong enough, jumps on, and sticks again. */
const SPRING = 480;
const HOLDS = 64;
const RUBS = 19;
const DRAG = 1.2;
const PACE = 1.15;
/** Over so much of its width it tips. */
const EDGE = 0.56;
const WEIGHT = 24;
const MOST_GRAINS = 70;

/** The hand: a slab is pulled to the left or to the right. */
export function grateSlab({ slabs }: Grating, card: Card, x: number, y: number, way: number) {
  'worklet';
  slabs.push({ card, x, y, way, pull: 0.06, at: 0, speed: 0, stuck: true, falls: false, down: 0, fall: 0, tilt: 0, spin: 0 });
}

/** Sand from the joint between two stones. */
function crumble(grating: Grating, slab: Pick<Slab, 'x' | 'y' | 'way' | 'at'>, many: number) {
  'worklet';
  const { grains, width } = grating;
  for (let n = 0; n < many && grains.length < MOST_GRAINS; n++) {
    const [a, b, c] = [hash01(++grating.chance), hash01(grating.chance + 0.3), hash01(grating.chance + 0.7)];
    grains.push({
      x: slab.x + (slab.way * slab.at + a) * width,
      y: slab.y + width * (1.3 + 0.1 * b),
      vx: slab.way * width * (0.3 + 1.2 * b) * (c - 0.3),
      vy: -width * 0.9 * c,
      size: 0.6 + 1.1 * a * a,
      left: 0.75 + 0.25 * b,
    });
  }
}

/** A finger rests on a slab: sand trickles from its joint. */
export function touchSlab(grating: Grating, x: number, y: number) {
  'worklet';
  crumble(grating, { x, y, way: 1, at: 0 }, 7);
  grating.events.push({ what: 'touch', strength: 0.5 });
}

export function stepGrating(grating: Grating, dt: number) {
  'worklet';
  const { slabs, grains, width, floor, events } = grating;
  for (let n = slabs.length - 1; n >= 0; n--) {
    const slab = slabs[n];
    if (slab.falls) {
      slab.fall += WEIGHT * dt;
      slab.down += slab.fall * dt;
      slab.at += slab.speed * dt;
      slab.tilt += slab.spin * dt;
      if (slab.y + slab.down * width < floor) continue;
      events.push({ what: 'thud', strength: 1 });
      slabs.splice(n, 1);
      continue;
    }
    slab.pull += PACE * dt;
    const force = SPRING * (slab.pull - slab.at);
    if (slab.stuck) {
      if (force < HOLDS) continue;
      slab.stuck = false;
      events.push({ what: 'grate', strength: 0.6 + 0.4 * hash01(++grating.chance) });
      crumble(grating, slab, 14);
    }
    slab.speed += (force - RUBS - DRAG * slab.speed) * dt;
    slab.at += slab.speed * dt;
    // It rattles a little as it goes.
    slab.tilt =
      slab.way * (0.5 + 0.9 * Math.sin(slab.at * 60)) * Math.min(1, slab.speed / 2) + slab.way * 7 * Math.max(0, slab.at - EDGE * 0.6);
    if (slab.speed <= 0) {
      slab.speed = 0;
      slab.stuck = true;
    }
    if (slab.at < EDGE) continue;
    slab.falls = true;
    slab.speed = Math.max(0.7, slab.speed * 0.4);
    slab.spin = slab.way * 60;
    events.push({ what: 'fall', strength: 1 });
    crumble(grating, slab, 14);
  }
  for (let n = grains.length - 1; n >= 0; n--) {
    const grain = grains[n];
    grain.vy += width * 16 * dt;
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
    grain.left -= 1.3 * dt;
    if (grain.left > 0) continue;
    grains[n] = grains[grains.length - 1];
    grains.pop();
  }
}

export const isQuiet = ({ slabs, grains }: Grating) => {
  'worklet';
  return !slabs.length && !grains.length;
};
