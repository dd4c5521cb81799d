import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Sheet } from './sheets';

/** Somebody who likes to sit on bubbles. Places are those of the sheet in hand. */
export type Guest = {
  x: number;
  y: number;
  /** Which bubble it sits on, or flies to. None at all on a flat sheet. */
  on: number;
  /** From where it flies, and how much of the way is done; it sits if there is none. */
  from: { x: number; y: number };
  flight?: number;
  /** How high it goes, for its usual hop: a bang throws it. */
  thrown: number;
  /** Where it looks, in radians: 0 is up. */
  turn: number;
};

const FLIGHT_SECONDS = 0.95;
const NONE = -1;

/** A full bubble that is neither near nor far, and best a fat one. What is left at last is found by it. */
function choose({ bubbles }: Sheet, x: number, y: number, seed: number) {
  'worklet';
  let found = NONE;
  let best = Number.NEGATIVE_INFINITY;
  bubbles.forEach((bubble, n) => {
    if (bubble.air === 0) return;
    const far = Math.hypot(bubble.x - x, bubble.y - y) / bubble.radius;
    const score = hash01(n + 17.3 * seed) - Math.max(0, 4 - far) - 0.1 * Math.max(0, far - 9) + 0.3 * Math.min(bubble.air, 9);
    if (score <= best) return;
    best = score;
    found = n;
  });
  return found;
}

/** It sits there already, or comes in over the right edge of a sheet that is so wide. */
export function newGuest(sheet: Sheet, width?: number): Guest {
  'worklet';
  const on = choose(sheet, 0, 0, sheet.number + 1);
  const { x, y } = width || on === NONE ? { x: 1.2 * (width ?? 60), y: 0.2 * (width ?? 60) } : sheet.bubbles[on];
  return { x, y, on, from: { x, y }, flight: width ? 0 : undefined, thrown: 1, turn: 0.5 };
}

/** Something happens below it: it flies to another one. Tells whether it does. */
export function startle(guest: Guest, sheet: Sheet, seed: number, thrown = 1) {
  'worklet';
  if (guest.flight !== undefined && guest.flight < 0.6) return false;
  guest.on = choose(sheet, guest.x, guest.y, seed);
  if (guest.on === NONE) return false; // on a flat sheet it sits as well as anywhere
  guest.from = { x: guest.x, y: guest.y };
  guest.flight = 0;
  guest.thrown = thrown;
  return true;
}

/** Moves it on while it flies. Tells whether it does. */
export function flyOn(guest: Guest, { bubbles }: Sheet, dt: number, still: boolean) {
  'worklet';
  if (guest.flight === undefined) return false;
  const t = still ? 1 : Math.min(1, guest.flight + dt / (FLIGHT_SECONDS * Math.sqrt(guest.thrown)));
  const { from } = guest;
  const to = bubbles[guest.on] ?? from;
  guest.x = lerp(from.x, to.x, smoothstep(0, 1, t));
  guest.y = lerp(from.y, to.y, smoothstep(0, 1, t));
  if (t < 1) guest.turn = Math.atan2(to.x - from.x, from.y - to.y) + 0.5 * Math.sin(9 * t);
  guest.flight = t < 1 ? t : undefined;
  return true;
}

/** Whether its bubble has gone, and how high that throws it. */
export function unseated({ on }: Guest, { bubbles }: Sheet) {
  'worklet';
  const bubble = bubbles[on];
  return bubble?.air > 0 ? 0 : clamp(Math.cbrt(bubble?.bang ?? 1), 1, 3);
}
