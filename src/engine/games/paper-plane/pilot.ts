import { clamp } from '@/kit/numbers/random';
import { glide, NOSE, type Plane, tugAt, WINGS } from './air';
import { heightAt, roomOf, windAt } from './town';

const TRIES = [-0.9, -0.5, -0.2, 0, 0.2, 0.4, 0.6, 0.85];
const HELD = 0.8;
const AHEAD = 3.2;
/** Coarse steps do for a look ahead. */
const STEP = 1 / 40;

/** How well a plane does if it is steered so for a moment. */
function tryOut(from: Plane, wing: number, lit: number, seconds: number, steer: number) {
  'worklet';
  const plane = { ...from };
  const room = roomOf(lit);
  const middle = (room.floor + room.ceiling) / 2;
  for (let t = 0; t < AHEAD; t += STEP) {
    const tug = 0.4 * tugAt(seconds + t); // a hand holds most of it
    glide(plane, WINGS[wing], windAt(plane.x, plane.y, seconds, lit), clamp((t < HELD ? steer : 0) + tug, -1, 1), STEP);
    const nose = plane.x + NOSE;
    if (nose > room.x && nose < room.x + 2) return 500 - 60 * Math.max(0, Math.abs(plane.y - middle) - 1.2);
    if (plane.y < heightAt(nose, lit) + 0.5) return -200 + 30 * t;
  }
  const left = room.x - plane.x;
  const high = plane.y + (plane.vx * plane.vx + plane.vy * plane.vy) / 21;
  if (left < 0 || left > 26) return high;
  return 10 - Math.abs(plane.y - middle - 0.13 * left);
}

/** Steers as a practised hand would, who looks three seconds ahead. */
export function pilot(plane: Plane, wing: number, lit: number, seconds: number) {
  'worklet';
  let best = 0;
  let most = -1e9;
  for (const steer of TRIES) {
    const score = tryOut(plane, wing, lit, seconds, steer) - 0.05 * Math.abs(steer);
    if (score <= most) continue;
    most = score;
    best = steer;
  }
  return clamp(best - 0.6 * tugAt(seconds), -1, 1);
}
