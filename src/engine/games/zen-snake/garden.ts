import { lerp, rand } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';

/** A clipped bush, or the bed of a snake that still sleeps from another day: the newest has number 0. */
export type Bush = { x: number; y: number; size: number; bed?: number };
/** The garden is measured in its own units, so that a snake is as long on every phone. Inside of a hedge all round lies sand. */
export type Garden = {
  /** Where it lies in the window. */
  room: Room;
  width: number;
  height: number;
  /** Points for each unit. */
  scale: number;
  left: number;
  top: number;
  right: number;
  bottom: number;
  bushes: Bush[];
};

export const BUSHES = [25, 34, 44] as const;
/** How round the corners of the sand are. */
export const CORNER = 62;
const EDGE = 13;
/** So much sand stays free in the middle, for a long snake to sleep on. */
const CLEARING = 96;
/** A snake gets through wherever there is a way. */
const WAY = 62;
/** Which bushes a garden has, if there is room. */
const WANTED = [1, 2, 0, 1, 2, 0, 0];

export const middleOf = ({ left, top, right, bottom }: Garden) => {
  'worklet';
  return { x: (left + right) / 2, y: (top + bottom) / 2 };
};

/** Some bushes stand alone, others grow out of the hedge. Each seed gives another garden, in which so many snakes sleep. */
export function plant(garden: Garden, seed: number, beds = 0): Bush[] {
  'worklet';
  const { left, top, right, bottom } = garden;
  const dice = { seed: seed * 7919 + 17 };
  const middle = middleOf(garden);
  const bushes: Bush[] = [];
  for (let turn = -beds; turn < WANTED.length; turn++) {
    const size = turn < 0 ? 2 : WANTED[turn];
    const radius = BUSHES[size];
    const rooted = turn >= 0 && turn % 3 === 1;
    for (let attempt = 0; attempt < 120; attempt++) {
      const edge = rand(dice) < 0.5 ? left - 4 : right + 4;
      const x = rooted ? edge : lerp(left + radius + WAY, right - radius - WAY, rand(dice));
      const y = lerp(top + radius + WAY, bottom - radius - WAY, rand(dice));
      if (Math.hypot(x - middle.x, y - middle.y) < CLEARING + radius) continue;
      if (bushes.some((other) => Math.hypot(x - other.x, y - other.y) < BUSHES[other.size] + radius + WAY)) continue;
      bushes.push(turn < 0 ? { x, y, size, bed: -1 - turn } : { x, y, size });
      break;
    }
  }
  return bushes;
}

export function layGarden(room: Room, seed: number, beds = 0): Garden {
  const { width, height, top, bottom } = room;
  const scale = Math.min(width / 340, height / 600);
  const garden: Garden = {
    room,
    width: width / scale,
    height: height / scale,
    scale,
    left: EDGE,
    top: Math.max(EDGE, top / scale + 4),
    right: width / scale - EDGE,
    bottom: height / scale - Math.max(EDGE, (height - bottom) / scale + 6),
    bushes: [],
  };
  garden.bushes = plant(garden, seed, beds);
  return garden;
}

/** How far the sand reaches from a place to a hedge, and which way leads back from it. The hedge all round is number -1. */
export type Near = { far: number; nx: number; ny: number };

export function hedgeFrom({ left, top, right, bottom, bushes }: Garden, which: number, x: number, y: number): Near {
  'worklet';
  if (which >= 0) {
    const bush = bushes[which];
    const dx = x - bush.x;
    const dy = y - bush.y;
    const away = Math.hypot(dx, dy) || 1;
    return { far: away - BUSHES[bush.size], nx: dx / away, ny: dy / away };
  }
  const dx = x - (left + right) / 2;
  const dy = y - (top + bottom) / 2;
  const qx = Math.abs(dx) - (right - left) / 2 + CORNER;
  const qy = Math.abs(dy) - (bottom - top) / 2 + CORNER;
  const sx = dx > 0 ? -1 : 1;
  const sy = dy > 0 ? -1 : 1;
  if (qx > 0 && qy > 0) {
    const out = Math.hypot(qx, qy);
    return { far: CORNER - out, nx: (sx * qx) / out, ny: (sy * qy) / out };
  }
  return qx > qy ? { far: CORNER - qx, nx: sx, ny: 0 } : { far: CORNER - qy, nx: 0, ny: sy };
}

/** How much sand there is around a place. */
export function roomAt(garden: Garden, x: number, y: number) {
  'worklet';
  let room = hedgeFrom(garden, -1, x, y).far;
  for (let i = 0; i < garden.bushes.length; i++) room = Math.min(room, hedgeFrom(garden, i, x, y).far);
  return room;
}
