import { clamp } from '@/kit/numbers/random';

/** A point of a soft body's edge. Its home is where it is pulled back to, seen from the middle of the body, before that turns. */
export type SoftPoint = { x: number; y: number; vx: number; vy: number; homeX: number; homeY: number };

/** Anything that gives way and finds its shape again: points round its edge, clockwise. `y` grows downwards. */
export type SoftBody = {
  points: SoftPoint[];
  /** The area within the edge at rest: pressed flat, the body swells at its sides. */
  size: number;
  /** How strongly each point is pulled home: the square of its wobble, in radians a second. */
  hold: number;
  /** How quickly the wobble dies, a second. */
  calm: number;
  /** While it flies in front of the others, it touches none. */
  alone: boolean;
  // What follows is found anew at each step.
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Where the right of the body points to now. */
  cos: number;
  sin: number;
  /** Radians a second, clockwise. */
  spin: number;
  /** Seconds since it last touched anything, and how fast it met something after that, in this frame. */
  free: number;
  met: number;
};

/** A finger that holds a body: it pulls each point by its share, and all shares together are 1. */
export type Grip = {
  body: SoftBody;
  shares: number[];
  x: number;
  y: number;
  /** As `hold`. */
  firm: number;
};

/** A point of one body that touches, or soon may, the edge of another one, which begins at a point of that. */
type Touch = { of: SoftBody; point: SoftPoint; on: SoftBody; edge: number };

/** Where bodies can be: between two walls, above a floor at 0. */
export type SoftRoom = { half: number; gravity: number };

/** Seconds. */
const STEP = 1 / 240;
/** A phone that is too slow for more shows them a little slower. */
const MOST_STEPS = 8;
/** How strongly a body keeps its size, and how much a dent spreads along its edge. */
const SWELL = 900;
const SPREAD = 1100;
const RIPPLE = 0.018;
const GRIP = 0.55;
/** Skins as near as this, in points, cling to each other a little: it is what lets a pile of them stand. */
const STICKY = 1.5;
const CLING = 3000;
/** Seconds: what touched nothing for so long has flown. */
const ALOFT = 0.07;
/** What lies in another body parts at this speed at most. */
const PARTING = 160;

export function newSoft(homes: readonly (readonly [number, number])[], x: number, y: number, hold: number, calm: number): SoftBody {
  'worklet';
  const points = homes.map(([homeX, homeY]) => ({ x: x + homeX, y: y + homeY, vx: 0, vy: 0, homeX, homeY }));
  const size = homes.reduce((sum, [hx, hy], i) => {
    const [nextX, nextY] = homes[(i + 1) % homes.length];
    return sum + (hx * nextY - nextX * hy) / 2;
  }, 0);
  return { points, size, hold, calm, alone: false, x, y, vx: 0, vy: 0, cos: 1, sin: 0, spin: 0, free: 0, met: 0 };
}

/** Finds where a body is, and how it lies and moves as a whole. */
function sense(body: SoftBody) {
  'worklet';
  const { points } = body;
  const share = 1 / points.length;
  let x = 0;
  let y = 0;
  let vx = 0;
  let vy = 0;
  for (const point of points) {
    x += point.x;
    y += point.y;
    vx += point.vx;
    vy += point.vy;
  }
  x *= share;
  y *= share;
  vx *= share;
  vy *= share;
  let along = 0;
  let across = 0;
  let swing = 0;
  let weight = 1;
  for (const point of points) {
    const dx = point.x - x;
    const dy = point.y - y;
    along += point.homeX * dx + point.homeY * dy;
    across += point.homeX * dy - point.homeY * dx;
    swing += dx * (point.vy - vy) - dy * (point.vx - vx);
    weight += dx * dx + dy * dy;
  }
  const long = Math.sqrt(along * along + across * across) || 1;
  body.x = x;
  body.y = y;
  body.vx = vx;
  body.vy = vy;
  body.cos = along / long;
  body.sin = across / long;
  body.spin = swing / weight;
}

export type SoftEdges = { left: number; right: number; top: number; low: number };

/** How far a body reaches to each side, however it lies. */
export function edgesOf(points: readonly SoftPoint[]): SoftEdges {
  'worklet';
  const edges = {
    left: Number.POSITIVE_INFINITY,
    right: Number.NEGATIVE_INFINITY,
    top: Number.POSITIVE_INFINITY,
    low: Number.NEGATIVE_INFINITY,
  };
  for (const { x, y } of points) {
    if (x < edges.left) edges.left = x;
    if (x > edges.right) edges.right = x;
    if (y < edges.top) edges.top = y;
    if (y > edges.low) edges.low = y;
  }
  return edges;
}

/** What an edge encloses; less than nothing where it is inside out. */
export function areaOf(points: readonly SoftPoint[]) {
  'worklet';
  let twice = 0;
  let before = points[points.length - 1];
  for (const point of points) {
    twice += before.x * point.y - point.x * before.y;
    before = point;
  }
  return twice / 2;
}

/** Pulls each point home, lets the body keep its size, and the wobble die. Its flight and its turning go on. */
function pullHome(body: SoftBody, gravity: number) {
  'worklet';
  sense(body);
  const { points, size, hold, calm, x, y, vx, vy, cos, sin, spin } = body;
  const count = points.length;
  const swell = (SWELL * clamp(1 - areaOf(points) / size, -0.6, 0.8) * Math.max(1, hold / 760)) / 2;
  const fade = Math.min(0.5, calm * STEP);
  // How far the last point, this one and the next are from home: a dent spreads to its neighbours.
  const [last, first] = [points[count - 1], points[0]];
  let lastX = x + last.homeX * cos - last.homeY * sin - last.x;
  let lastY = y + last.homeX * sin + last.homeY * cos - last.y;
  let offX = x + first.homeX * cos - first.homeY * sin - first.x;
  let offY = y + first.homeX * sin + first.homeY * cos - first.y;
  let before = last;
  let lastVx = last.vx;
  let lastVy = last.vy;
  for (let i = 0; i < count; i++) {
    const point = points[i];
    const next = points[i + 1 < count ? i + 1 : 0];
    const nextX = x + next.homeX * cos - next.homeY * sin - next.x;
    const nextY = y + next.homeX * sin + next.homeY * cos - next.y;
    const { vx: mineX, vy: mineY } = point;
    point.vx +=
      STEP * (hold * offX + SPREAD * (2 * offX - lastX - nextX) + swell * (next.y - before.y)) +
      RIPPLE * (lastVx + next.vx - 2 * mineX) -
      fade * (mineX - vx + spin * (point.y - y));
    point.vy +=
      STEP * (hold * offY + SPREAD * (2 * offY - lastY - nextY) + swell * (before.x - next.x) + gravity) +
      RIPPLE * (lastVy + next.vy - 2 * mineY) -
      fade * (mineY - vy - spin * (point.x - x));
    lastVx = mineX;
    lastVy = mineY;
    lastX = offX;
    lastY = offY;
    offX = nextX;
    offY = nextY;
    before = point;
  }
}

/** However many fingers pull, and however far: none is stronger than the body can bear. */
function pull({ body, shares, x, y, firm }: Grip, reach: number) {
  'worklet';
  const { points } = body;
  let atX = 0;
  let atY = 0;
  let vx = 0;
  let vy = 0;
  let weight = 0;
  for (let i = 0; i < points.length; i++) {
    const share = shares[i];
    atX += share * points[i].x;
    atY += share * points[i].y;
    vx += share * points[i].vx;
    vy += share * points[i].vy;
    weight += share * share;
  }
  const far = Math.sqrt((x - atX) ** 2 + (y - atY) ** 2);
  const most = far > reach ? reach / far : 1;
  const damp = 1.2 * Math.sqrt(firm);
  const forceX = ((x - atX) * most * firm - vx * damp) * (STEP / weight);
  const forceY = ((y - atY) * most * firm - vy * damp) * (STEP / weight);
  for (let i = 0; i < points.length; i++) {
    points[i].vx += shares[i] * forceX;
    points[i].vy += shares[i] * forceY;
  }
}

/** The points of one body that are in the edge of another one, or get there within this frame. */
function findTouches(of: SoftBody, on: SoftBody, touches: Touch[], near: number) {
  'worklet';
  const skin = on.points;
  const count = skin.length;
  const { left, right, top, low } = edgesOf(skin);
  for (const point of of.points) {
    const { x, y } = point;
    if (x < left - near || x > right + near || y < top - near || y > low + near) continue;
    let best = Number.POSITIVE_INFINITY;
    let edge = 0;
    let at = 0;
    for (let i = 0; i < count; i++) {
      const a = skin[i];
      const b = skin[i + 1 < count ? i + 1 : 0];
      const ex = b.x - a.x;
      const ey = b.y - a.y;
      const t = clamp(((x - a.x) * ex + (y - a.y) * ey) / (ex * ex + ey * ey || 1), 0, 1);
      const gapX = x - a.x - ex * t;
      const gapY = y - a.y - ey * t;
      const gap = gapX * gapX + gapY * gapY;
      if (gap >= best) continue;
      best = gap;
      edge = i;
      at = t;
    }
    // Beside a corner of the other one: there it is that corner which touches, not this point.
    if (at === 0 || at === 1) {
      const corner = (edge + at) % count;
      const before = skin[(corner + count - 1) % count];
      const after = skin[(corner + 1) % count];
      const { x: cornerX, y: cornerY } = skin[corner];
      if ((x - cornerX) * (after.y - before.y) + (y - cornerY) * (before.x - after.x) > 0) continue;
    }
    touches.push({ of, point, on, edge });
  }
}

/** Notes that a body touches something. */
function land(body: SoftBody, speed: number) {
  'worklet';
  if (body.free > ALOFT) body.met = speed;
  body.free = 0;
}

/** Lets no point into the other body: the heavier of the two gives way less. */
function part({ of, point, on, edge }: Touch) {
  'worklet';
  const a = on.points[edge];
  const b = on.points[edge + 1 < on.points.length ? edge + 1 : 0];
  const ex = b.x - a.x;
  const ey = b.y - a.y;
  const long = Math.sqrt(ex * ex + ey * ey) || 1;
  const nx = ey / long;
  const ny = -ex / long;
  const t = clamp(((point.x - a.x) * ex + (point.y - a.y) * ey) / (long * long), 0, 1);
  const room = (point.x - a.x) * nx + (point.y - a.y) * ny;
  const vx = point.vx - a.vx * (1 - t) - b.vx * t;
  const vy = point.vy - a.vy * (1 - t) - b.vy * t;
  const parting = vx * nx + vy * ny;
  const wanted = room > 0 ? -room / STEP : Math.min(PARTING, (-0.15 * room) / STEP);
  if (room > STICKY && parting >= wanted) return;
  const met = Math.abs(of.vx - on.vx) + Math.abs(of.vy - on.vy);
  land(of, met);
  land(on, met);
  // Shares of the two in what has to change, by their weight.
  const spread = (1 - t) * (1 - t) + t * t;
  const light = 1 / of.size;
  const lightOn = 1 / on.size;
  const press = Math.max(wanted - parting, -CLING * STEP) / (light + lightOn * spread);
  const slide = vy * nx - vx * ny;
  const rub = clamp(-slide / (light + lightOn * spread), -GRIP * Math.abs(press), GRIP * Math.abs(press));
  const pushX = press * nx - rub * ny;
  const pushY = press * ny + rub * nx;
  point.vx += light * pushX;
  point.vy += light * pushY;
  a.vx -= lightOn * (1 - t) * pushX;
  a.vy -= lightOn * (1 - t) * pushY;
  b.vx -= lightOn * t * pushX;
  b.vy -= lightOn * t * pushY;
}

function move(body: SoftBody, half: number) {
  'worklet';
  for (const point of body.points) {
    const down = point.vy * STEP;
    if (point.y + down > 0) {
      const hit = point.vy;
      land(body, Math.abs(body.vx) + Math.abs(body.vy));
      point.vy = point.y > 0 ? Math.max(-PARTING, (-0.15 * point.y) / STEP) : -point.y / STEP;
      point.vx -= clamp(point.vx, GRIP * (point.vy - hit), GRIP * (hit - point.vy));
    }
    const beyond = Math.abs(point.x + point.vx * STEP) - half;
    if (beyond > 0) {
      const back = Math.min(PARTING, (0.15 * Math.max(0, Math.abs(point.x) - half)) / STEP);
      point.vx = point.x > 0 ? -back : back;
    }
    point.x += point.vx * STEP;
    point.y += point.vy * STEP;
  }
}

/** Moves soft bodies on by about `dt` seconds, under any number of fingers, and gives how many it were. Each then knows how hard it was hit. */
export function stepSoft(bodies: readonly SoftBody[], grips: readonly Grip[], { half, gravity }: SoftRoom, dt: number) {
  'worklet';
  const steps = clamp(Math.round(dt / STEP), 1, MOST_STEPS);
  const touches: Touch[] = [];
  for (const body of bodies) {
    sense(body);
    body.free += steps * STEP;
    body.met = 0;
  }
  // The points of the smaller one lie closer: they are enough for both.
  for (const of of bodies) {
    for (const on of bodies) {
      if (of === on || of.size > on.size || of.alone || on.alone) continue;
      const reach = 1.2 * (Math.sqrt(of.size) + Math.sqrt(on.size));
      if (Math.abs(of.x - on.x) > reach || Math.abs(of.y - on.y) > reach) continue;
      findTouches(of, on, touches, 3 + (Math.abs(of.vx - on.vx) + Math.abs(of.vy - on.vy)) * steps * STEP);
    }
  }
  for (let n = 0; n < steps; n++) {
    for (const body of bodies) pullHome(body, gravity);
    for (const grip of grips) pull(grip, 1.3 * Math.sqrt(grip.body.size));
    for (const touch of touches) part(touch);
    for (const body of bodies) move(body, half);
  }
  return steps * STEP;
}
