import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { DOWN, type Pose, RADIUS } from '../balloon/balloon';
import { FLIGHT_SECONDS, flight } from '../balloon/flight';

/** Where the tag hangs while somebody writes on it: the hole for its string, and its size beside its own. */
export type Near = { x: number; y: number; scale: number };

export type Float = {
  seconds: number;
  near: Near;
  tied: boolean;
  /** How far it has gone from the hand that writes to the end of its string, from 0 to 1. */
  away: number;
  /** Seconds since it was let go; below 0 it is held. */
  flown: number;
  /** How high the view has followed it, in screen heights. */
  climb: number;
  /** `balloon` is its number: what an old one still reports is passed over. */
  balloon: number;
  events: { what: 'gone'; balloon: number }[];
};

/** `balloon` is the first number. */
export const newFloat = (balloon: number): Float => ({
  seconds: 0,
  near: { x: 0, y: 0, scale: 1 },
  tied: false,
  away: 0,
  flown: -1,
  climb: 0,
  balloon,
  events: [],
});

export function holdNear(float: Float, near: Near) {
  'worklet';
  float.near = near;
}

/** Ties the tag to its balloon, or takes it back to be written on. */
export function tie(float: Float, tied: boolean) {
  'worklet';
  float.tied = tied;
}

export function release(float: Float) {
  'worklet';
  float.tied = true; // even if somebody could not wait
  float.flown = 0;
}

export function newBalloon(float: Float, balloon: number) {
  'worklet';
  float.balloon = balloon;
  float.tied = false;
  float.away = 0;
  float.flown = -1;
  float.events = [];
}

export const AWAY_SECONDS = 1.1;

export function stepFloat(float: Float, dt: number) {
  'worklet';
  float.seconds += dt;
  float.away = clamp(float.away + ((float.tied ? 1 : -1) * dt) / AWAY_SECONDS, 0, 1);
  if (float.flown < 0) {
    float.climb *= Math.exp(-2.4 * dt); // back to the ground
    return;
  }
  const flying = float.flown < FLIGHT_SECONDS;
  float.flown += dt;
  float.climb = Math.max(float.climb, flight(float.flown).climb);
  if (flying && float.flown >= FLIGHT_SECONDS) float.events.push({ what: 'gone', balloon: float.balloon });
}

/** The balloon's radius on a screen, at the end of its string. */
const radiusOn = ({ width, height }: PlayArea) => {
  'worklet';
  return Math.min(0.165 * width, 0.082 * height);
};

/** Where the balloon is. It is so near at first that only its lower end is to be seen, above the tag. */
export function poseOf({ near, away, flown }: Float, area: PlayArea): Pose {
  'worklet';
  const air = smoothstep(0, 1, away);
  const { x, y, scale } = flight(Math.max(0, flown));
  const far = { x: x * area.width, y: y * area.height, r: scale * radiusOn(area) };
  const close = near.scale * RADIUS;
  const r = close * (far.r / close) ** air;
  // The hole goes straight from one place to the other, and the balloon stays above it.
  const hole = lerp(near.y, far.y + DOWN * far.r, air);
  return { x: lerp(near.x, far.x, air), y: hole - DOWN * r, r, air };
}
