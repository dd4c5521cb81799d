/** Half of a snake's width, and the measures that follow from it. */
export const RADIUS = 10.5;
export const HEAD = 1.3 * RADIUS;
/** The tightest bend. Any tighter, and the inner side of the neck would fold. */
export const BEND = 26;
/** Points of the way lie so far apart. */
export const STEP = 4;
/** A new snake is as long as a finger; its stripes come between its plain front and the tip of its tail. */
export const FINGER = 112;
export const TIP = 1.7 * RADIUS;
export const PLAIN = FINGER - TIP;
export const STRIPE = 1.5 * RADIUS;

/** The way that the nose took, oldest point first. The body lies on it, whatever the head does. */
export type Body = { xs: number[]; ys: number[]; x: number; y: number; length: number };

/** How far the nose is beyond the last point that was laid. */
export function ahead({ xs, ys, x, y }: Body) {
  'worklet';
  return Math.hypot(x - xs[xs.length - 1], y - ys[ys.length - 1]);
}

/** Lays the way of a nose that has moved on, and forgets what lies far behind the tail. */
export function layWay(body: Body) {
  'worklet';
  const { xs, ys, x, y } = body;
  for (let gap = ahead(body); gap >= STEP; gap = ahead(body)) {
    const last = xs.length - 1;
    xs.push(xs[last] + ((x - xs[last]) * STEP) / gap);
    ys.push(ys[last] + ((y - ys[last]) * STEP) / gap);
  }
  const needed = Math.ceil(body.length / STEP) + 20;
  if (xs.length > needed + 60) {
    xs.splice(0, xs.length - needed);
    ys.splice(0, ys.length - needed);
  }
}

/** A place on the body, so far behind the nose. */
export function placeOn(body: Body, behind: number) {
  'worklet';
  const { xs, ys, x, y } = body;
  const over = ahead(body);
  const last = xs.length - 1;
  if (behind <= over) {
    const k = over > 0 ? behind / over : 0;
    return { x: x + (xs[last] - x) * k, y: y + (ys[last] - y) * k };
  }
  const at = Math.max(0.001, last - (behind - over) / STEP);
  const i = Math.min(last - 1, Math.floor(at));
  const k = at - i;
  return { x: xs[i] + (xs[i + 1] - xs[i]) * k, y: ys[i] + (ys[i + 1] - ys[i]) * k };
}

/** How far the body reaches round a place: a full turn for a ring, nothing for a body that lies beside it. */
export function turnsRound(body: Body, x: number, y: number) {
  'worklet';
  const { xs, ys, length } = body;
  const last = xs.length - 1;
  const end = Math.max(0, last - Math.floor(length / STEP));
  let sum = 0;
  // The head is left out: close to the apple it would point anywhere.
  let px = xs[last - 7] - x;
  let py = ys[last - 7] - y;
  for (let i = last - 10; i >= end; i -= 3) {
    const qx = xs[i] - x;
    const qy = ys[i] - y;
    sum += Math.atan2(px * qy - py * qx, px * qx + py * qy);
    px = qx;
    py = qy;
  }
  return Math.abs(sum) / (2 * Math.PI);
}

/** Its neck can't be in its way. */
const NECK = 76;

/**
 * How near its own side comes to a place, from middle to middle, once it has gone `later` units on. Only what lies in front counts,
 * if a course is given.
 */
export function sideFrom({ xs, ys, length }: Body, x: number, y: number, later = 0, course?: number) {
  'worklet';
  const last = xs.length - 1;
  const end = Math.max(0, last - Math.floor((length - later) / STEP));
  const cx = course === undefined ? 0 : Math.cos(course);
  const cy = course === undefined ? 0 : Math.sin(course);
  let least = 1e6;
  for (let i = last - Math.floor(Math.max(0, NECK - later) / STEP); i >= end; i -= 2) {
    const dx = xs[i] - x;
    const dy = ys[i] - y;
    if (course !== undefined && dx * cx + dy * cy < 0) continue;
    const d = dx * dx + dy * dy;
    if (d < least) least = d;
  }
  return Math.sqrt(least);
}

/** A body along a list of places, nose first. */
export function bodyAlong(places: { x: number; y: number }[], length: number): Body {
  'worklet';
  const xs: number[] = [];
  const ys: number[] = [];
  for (let i = places.length - 1; i >= 0; i--) {
    xs.push(places[i].x);
    ys.push(places[i].y);
  }
  return { xs, ys, x: places[0].x, y: places[0].y, length };
}
