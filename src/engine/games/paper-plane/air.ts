import { clamp, lerp, smoothstep } from '@/kit/numbers/random';

/** A folded plane in the air: metres, seconds, radians. `pitch` is where its nose points, upwards from the horizon. */
export type Plane = { x: number; y: number; vx: number; vy: number; pitch: number; spin: number };
/** `speed` is how fast it glides by itself; `rub` is what the air holds back even without lift. */
export type Wing = { speed: number; rub: number };
export type Wind = { x: number; y: number };

/** From its middle to its nose. */
export const NOSE = 1.2;

/** Narrow is fast, broad floats. */
export const NARROW = 0;
export const BROAD = 1;
export const WINGS: readonly Wing[] = [
  { speed: 6.2, rub: 0.037 },
  { speed: 5, rub: 0.05 },
];

const GRAVITY = 9.8;
/** The angle at which it meets the air when nobody steers, and how far steering takes that up and down. */
const TRIM = 0.09;
const UP = 0.17;
const DOWN = 0.12;
/** From this angle on the air no longer follows the wing. */
const STALL = 0.23;
const LOST = 0.36;

/** From 0, where the air clings to the wing, to 1, where it has torn off. */
export function stalled(angle: number) {
  'worklet';
  return smoothstep(STALL, LOST, Math.abs(angle));
}

const liftAt = (angle: number, off: number) => {
  'worklet';
  return lerp(6 * angle + 0.1, 0.95 * Math.sin(2 * angle), off);
};

const LEVEL = liftAt(TRIM, 0);

/** The angle between the plane and the air that it meets, from -π to π. */
export function angleOf({ vx, vy, pitch }: Plane, wind: Wind) {
  'worklet';
  const angle = pitch - Math.atan2(vy - wind.y, vx - wind.x);
  return angle - 2 * Math.PI * Math.round(angle / (2 * Math.PI));
}

/** One short step: lift across the way, drag against it, and a tail that turns the nose into the wind. `steer` goes from -1 to 1. */
export function glide(plane: Plane, { speed, rub }: Wing, wind: Wind, steer: number, dt: number) {
  'worklet';
  const [rx, ry] = [plane.vx - wind.x, plane.vy - wind.y];
  const pace = Math.hypot(rx, ry);
  const angle = angleOf(plane, wind);
  const off = stalled(angle);
  const lift = liftAt(angle, off);
  const drag = lerp(rub + 0.085 * lift * lift, 0.1 + 1.5 * Math.sin(angle) ** 2, off);
  const force = (GRAVITY / (speed * speed * LEVEL)) * pace;
  plane.vx += (-lift * ry - drag * rx) * force * dt;
  plane.vy += ((lift * rx - drag * ry) * force - GRAVITY) * dt;

  const wanted = TRIM + steer * (steer > 0 ? UP : DOWN) - 0.3 * off; // a stalled wing drops its nose
  const share = pace / speed;
  plane.spin += (-70 * share * share * clamp(angle - wanted, -0.7, 0.7) - (10 * share + 0.6) * plane.spin) * dt;
  plane.pitch += plane.spin * dt;
  plane.x += plane.vx * dt;
  plane.y += plane.vy * dt;
}

const STEP = 1 / 240;
const TUG = 0.6;

export function fly(plane: Plane, wing: Wing, wind: Wind, steer: number, dt: number) {
  'worklet';
  const steps = Math.max(1, Math.ceil(dt / STEP));
  for (let i = 0; i < steps; i++) glide(plane, wing, wind, steer, dt / steps);
}

/** Paper keeps no straight line: the longer it is out, the more it has to be held. As a part of what steering does. */
export function tugAt(seconds: number) {
  'worklet';
  const strength = TUG * smoothstep(2, 12, seconds);
  return strength * (0.6 * Math.sin(1.05 * seconds) + 0.4 * Math.sin(1.9 * seconds + 1) - 0.3);
}
