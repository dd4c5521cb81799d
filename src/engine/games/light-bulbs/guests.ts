import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';

/** Follows whichever lamp was lit last, sits down on it, and leaves by the window when all is dark. */
export type Moth = { x: number; y: number; vx: number; vy: number; wings: number; sits: number; gone: boolean };

export const newMoth = (x: number, y: number): Moth => {
  'worklet';
  return { x, y, vx: 0, vy: 0, wings: 0, sits: 0, gone: false };
};

/** Seconds of fluttering until it sits. */
const FLUTTERS = 6;

/** Gives whether it still moves. `to` is where it wants to be, and `leaves` that this is the window. */
export function stepMoth(moth: Moth, to: { x: number; y: number }, leaves: boolean, dt: number, seconds: number) {
  'worklet';
  if (moth.gone) return false;
  const [dx, dy] = [to.x - moth.x, to.y - moth.y];
  const far = Math.hypot(dx, dy);
  if (far > 90) moth.sits = 0;
  else moth.sits += dt;
  if (leaves && far < 30) {
    moth.gone = true;
    return true;
  }
  if (moth.sits > FLUTTERS && !leaves) {
    moth.x = approach(moth.x, to.x + 20, dt, 0.2);
    moth.y = approach(moth.y, to.y + 6, dt, 0.2);
    moth.wings = approach(moth.wings, 0.35, dt, 0.4);
    return moth.wings !== 0.35 || moth.x !== to.x + 20;
  }
  // it never flies where it is going
  const beat = Math.floor(seconds * 4);
  const stray = 420 * (hash01(beat) - 0.5);
  moth.vx += (clamp(3 * dx, -300, 300) + stray * (dy / (far + 1)) - 1.6 * moth.vx) * dt;
  moth.vy += (clamp(3 * dy, -300, 300) - stray * (dx / (far + 1)) + 260 * (hash01(beat + 0.5) - 0.5) - 1.6 * moth.vy) * dt;
  moth.x += moth.vx * dt;
  moth.y += moth.vy * dt;
  moth.wings = 0.5 + 0.5 * Math.sin(34 * seconds);
  return true;
}

/** Two fingers in the light are its ears. */
export type Rabbit = { ears: [x: number, y: number][]; there: number; chews: number };

export const newRabbit = (): Rabbit => {
  'worklet';
  return {
    ears: [
      [0, 0],
      [0, 0],
    ],
    there: 0,
    chews: 0,
  };
};

/** Where its head is, below its ears. */
export function headOf({ ears: [[ax, ay], [bx, by]] }: Rabbit, size: number) {
  'worklet';
  return { x: (ax + bx) / 2 + 6 * size, y: Math.max(ay, by) + 112 * size };
}
