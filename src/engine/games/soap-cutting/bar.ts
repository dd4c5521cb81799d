import { clamp, hash01 } from '@/kit/numbers/random';

/** A bar seen from the side: a row of heights, in points. */
export const BAR = { long: 264, high: 150, step: 4 };
/** Where the back of the bar lies on the screen, seen from its front. */
export const BACK = { x: 25, y: -47 };
export const COLUMNS = BAR.long / BAR.step;
/** So many curls and so many flat pieces lie in the dish and leave the bar free; a further one takes the place of an old one. */
const MOST = { curls: 12, pieces: 30 };

/** What is cut off in one go. It wears the colours that lay at its level in the bar. */
export type Curl = {
  thick: number;
  /** Where the knife went: to the left or to the right. */
  way: -1 | 1;
  /** Columns, in the order in which they were cut. */
  first: number;
  last: number;
  level: number;
  /** It was cut across beforehand, and came off as a flat piece. */
  flat?: boolean;
  /** Its foot, from the lower left corner of the bar, up. */
  x: number;
  y: number;
  turn: number;
  /** On its way down. */
  fall?: { vx: number; vy: number; spin: number; restY: number; over?: Curl };
};

/** Its corners are worn. */
export function newHeights() {
  'worklet';
  return Array.from({ length: COLUMNS + 1 }, (_, column) => {
    const worn = Math.max(0, 12 - Math.min(column, COLUMNS - column) * BAR.step);
    return BAR.high - (12 - Math.sqrt(144 - worn * worn));
  });
}

/** How much of a whole bar is left, from 0 to 1. */
export function soapLeft(heights: number[]) {
  'worklet';
  let sum = 0;
  for (const height of heights) sum += height;
  return sum / (BAR.high * (COLUMNS + 1));
}

export function columnAt(x: number) {
  'worklet';
  return clamp(Math.round(x / BAR.step), 0, COLUMNS);
}

/** Half of the width of a rolled curl, tight if thin, wide if thick; or of a flat piece. */
export function curlSize({ first, last, thick, flat }: Curl) {
  'worklet';
  if (flat) return Math.max(thick, (Math.abs(last - first) * BAR.step) / 2);
  const inner = 3.5 + 1.4 * thick;
  return Math.sqrt((Math.abs(last - first) * BAR.step * (thick + 1.2)) / Math.PI + inner * inner);
}

/** Curls lie in front of the bar, where the dish has room. */
const DISH = { left: -30, right: BAR.long + 34, far: -46, near: -106 };

/** A free place, or where the fewest lie already. `chance` is any whole number. */
function findRoom(curls: Curl[], chance: number) {
  'worklet';
  let found = { x: 0, y: 0 };
  let most = -1;
  for (let i = 0; i < 14; i++) {
    const down = hash01(chance * 31 + i * 7.7);
    const y = DISH.far + (DISH.near - DISH.far) * down;
    // The dish is round: there is less room at its near edge.
    const inset = 72 * down * down;
    const x = DISH.left + inset + (DISH.right - DISH.left - 2 * inset) * hash01(chance * 17 + i * 3.1 + 0.5);
    let nearest = 400;
    for (const curl of curls) {
      const lies = curl.fall?.restY ?? curl.y;
      nearest = Math.min(nearest, Math.hypot(curl.x - x, 1.7 * (lies - y)));
    }
    if (nearest <= most) continue;
    most = nearest;
    found = { x, y };
  }
  return found;
}

const GRAVITY = 1500;

/** The one that a further one will cover: small, and among the oldest of its kind. */
function coveredBy({ flat }: Curl, curls: readonly Curl[]) {
  'worklet';
  const alike = curls.filter((one) => !one.flat === !flat && !curls.some(({ fall }) => fall?.over === one));
  if (alike.length < (flat ? MOST.pieces : MOST.curls)) return;
  const [first, ...others] = alike.filter(({ fall }) => !fall).slice(0, 4);
  return others.reduce((least, one) => (curlSize(one) < curlSize(least) ? one : least), first);
}

/** It falls so that it comes to lie there. */
export function throwTo(curl: Curl, room: { x: number; y: number }, chance: number, over?: Curl) {
  'worklet';
  const vy = 70;
  const seconds = (vy + Math.sqrt(vy * vy + 2 * GRAVITY * Math.max(1, curl.y - room.y))) / GRAVITY;
  const turn = (curl.flat ? 0.16 : 0.9) * (hash01(chance * 5.3) - 0.5);
  curl.fall = { vx: (room.x - curl.x) / seconds, vy, spin: (turn - curl.turn) / seconds, restY: room.y, over };
}

/** Lets a curl go. It will lie at a free place; where there is none left, over an old one. */
export function dropCurl(curls: Curl[], curl: Curl, chance: number) {
  'worklet';
  const over = coveredBy(curl, curls);
  throwTo(curl, over ?? findRoom(curls, chance), chance, over);
  curls.push(curl);
}

/** Returns whether it has come to lie in this step, or at least struck the dish. */
export function fallOn(curl: Curl, dt: number): 'falls' | 'strikes' | 'lies' {
  'worklet';
  const { fall } = curl;
  if (!fall) return 'lies';
  fall.vy -= GRAVITY * dt;
  curl.x += fall.vx * dt;
  curl.y += fall.vy * dt;
  curl.turn += fall.spin * dt;
  if (curl.y > fall.restY) return 'falls';
  curl.y = fall.restY;
  if (fall.vy > -130) {
    curl.fall = undefined;
    return 'lies';
  }
  fall.vy *= -0.24;
  fall.vx *= 0.1;
  fall.spin *= 0.25;
  return 'strikes';
}
