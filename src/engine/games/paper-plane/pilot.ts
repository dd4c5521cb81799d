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

/** What it does, and the best of its ideas so far. */
export type Pilot = { steer: number; idea: number; best: number; most: number };

export const newPilot = (): Pilot => {
  'worklet';
  return { steer: 0, idea: 0, best: 0, most: -1e9 };
};

/** Steers as a practised hand would, who looks three seconds ahead. It tries one idea a frame: all at once would be felt. */
export function steerBy(pilot: Pilot, plane: Plane, wing: number, lit: number, seconds: number) {
  'worklet';
  const idea = TRIES[pilot.idea];
  const score = tryOut(plane, wing, lit, seconds, idea) - 0.05 * Math.abs(idea);
  if (score > pilot.most) Object.assign(pilot, { most: score, best: idea });
  pilot.idea++;
  if (pilot.idea === TRIES.length) Object.assign(pilot, newPilot(), { steer: pilot.best });
  return clamp(pilot.steer - 0.6 * tugAt(seconds), -1, 1);
}
