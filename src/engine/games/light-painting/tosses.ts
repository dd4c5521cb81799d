import { clamp, hash01 } from '@/kit/numbers/random';
import { FIR, onFir } from './fir';
import { hasShown } from './guide';
import type { Night } from './night';

/** Something on its way: a dolphin through a ring so large, or a star that was thrown. */
export type Flight = { x: number; y: number; speedX: number; speedY: number; size: number; since: number };

/** Here dolphins leave the water, and come back to it. */
export const SURFACE = 474;
export const LEAPS = 1.5;
export const RINGS = 3;

/** The ring that somebody has drawn into the air: its middle and how large it is. */
export function ringIn(points: readonly number[]) {
  'worklet';
  const count = points.length / 2;
  let [x, y, around] = [0, 0, 0];
  for (let i = 0; i < points.length; i += 2) {
    x += points[i] / count;
    y += points[i + 1] / count;
  }
  let size = 0;
  for (let i = 0; i < points.length; i += 2) {
    size += Math.hypot(points[i] - x, points[i + 1] - y) / count;
    if (i === 0) continue;
    const turn = Math.atan2(points[i + 1] - y, points[i] - x) - Math.atan2(points[i - 1] - y, points[i - 2] - x);
    around += turn - 2 * Math.PI * Math.round(turn / (2 * Math.PI));
  }
  return Math.abs(around) > 4.9 && size > 17 && y < SURFACE - 30 ? { x, y, size: Math.min(110, size) } : undefined;
}

/** Where a dolphin is on its way through a ring, which way it looks, and how large it is. */
export function leapAt({ x, y, size, since }: Pick<Flight, 'x' | 'y' | 'size' | 'since'>) {
  'worklet';
  const share = 2 * clamp(since / LEAPS, 0, 1) - 1;
  const far = 62 + 0.3 * (SURFACE - y);
  const low = SURFACE + 30;
  return {
    x: x + far * share,
    y: y + (low - y) * share * share,
    turn: (Math.atan2(2 * (low - y) * share, far) * 180) / Math.PI,
    size: clamp(size / 52, 0.5, 1.15),
  };
}

/** Somebody out there leaps through every ring. */
export function leapThrough(night: Night, points: readonly number[]) {
  'worklet';
  const ring = ringIn(points);
  if (!ring) return false;
  night.flights.push({ ...ring, speedX: 0, speedY: 0, since: -0.25 });
  night.own.push(ring.x, ring.y, ring.size / 200);
  night.gone = Math.min(1, night.gone + 1 / RINGS);
  if (night.gone > 0.99) night.gone = 1;
  night.unkept ||= 0.1;
  const all = night.gone === 1 && night.comes < 1;
  night.comes = night.gone;
  return all;
}

export function stepLeaps(night: Night, dt: number) {
  'worklet';
  const { flights, events } = night;
  // they also like the ring of a firefly
  if (hasShown(night, dt)) flights.push({ x: 206, y: 300, size: 50, speedX: 0, speedY: 0, since: 0 });
  for (const leap of flights) {
    const before = leap.since;
    leap.since += dt;
    if (before < 0.12 && leap.since >= 0.12) events.push({ what: 'leaps' });
    if (before < LEAPS - 0.12 && leap.since >= LEAPS - 0.12) events.push({ what: 'splashes' });
  }
  // its last drops fall a little later
  while (flights.length && flights[0].since > LEAPS + 0.7) flights.shift();
}

export const STARS = 9;
const [THROWN, FALLS] = [220, 620];

/** A star flies so many seconds to the fir. Who only lets it fall has lost it. */
const FLIES = 0.75;
const LOST = -1;

/** A place on the fir for one more star: about as high as it was thrown, and apart from the others. */
function placeFor(own: readonly number[], speed: number, nth: number) {
  'worklet';
  let best = { x: FIR.x, y: FIR.top, apart: -1 };
  for (let n = 0; n < 9; n++) {
    const seed = nth + 31 * n;
    const down = clamp(0.95 - (speed - THROWN) / 3400 - 0.55 * hash01(seed), 0.16, 0.93);
    const x = FIR.x + 0.72 * FIR.wide * down * (2 * hash01(seed + 20) - 1);
    const y = FIR.top + (FIR.foot - FIR.top) * down;
    let apart = 999;
    for (let i = 0; i < own.length; i += 3) apart = Math.min(apart, Math.hypot(own[i] - x, own[i + 1] - y));
    if (apart > best.apart) best = { x, y, apart };
  }
  return best;
}

/** Who swings the torch and lets go throws a star: the harder, the higher it hangs. Who only lets go on the fir has hung one up there. */
export function throwStar({ torch, flights, own, events }: Night) {
  'worklet';
  const { x, y, speedX, speedY } = torch;
  const speed = Math.hypot(speedX, speedY);
  if (speed < THROWN) {
    if (onFir(x, y)) flights.push({ x, y, speedX: 0, speedY: 0, size: 1, since: FLIES });
    return;
  }
  events.push({ what: 'throws' });
  const to = placeFor(own, speed, own.length / 3 + flights.length);
  const aims = (to.x - x) * speedX + (to.y - y) * speedY > 0;
  flights.push({
    x,
    y,
    speedX: aims ? (to.x - x) / FLIES : speedX,
    speedY: aims ? (to.y - y) / FLIES - 0.5 * FALLS * FLIES : speedY,
    size: aims ? 1 : LOST,
    since: 0,
  });
}

/** Stars stay where they fall on the fir. Says when there are enough of them for the last one, at its top. */
export function stepThrows(night: Night, dt: number) {
  'worklet';
  const { flights, own, events } = night;
  let all = false;
  // what a firefly throws goes out again
  if (hasShown(night, dt)) flights.push({ x: 160, y: 420, speedX: 90, speedY: -180, size: 0, since: 0 });
  for (let n = flights.length - 1; n >= 0; n--) {
    const star = flights[n];
    star.since += dt;
    star.x += star.speedX * dt;
    star.y += star.speedY * dt + 0.5 * FALLS * dt * dt;
    star.speedY += FALLS * dt;
    if (star.size === LOST ? star.y < 600 : star.since < FLIES) continue;
    flights.splice(n, 1);
    if (star.size === LOST) continue;
    events.push({ what: 'hangs', nth: star.size * (own.length / 3 + 1) });
    if (star.size === 0) continue;
    own.push(star.x, star.y, 0.5 + 0.5 * hash01(own.length + 5));
    night.unkept ||= 0.1;
    all ||= night.gone < 1 && own.length >= 3 * STARS;
    night.gone = Math.min(1, own.length / 3 / STARS);
    night.comes = night.gone;
  }
  return all;
}
