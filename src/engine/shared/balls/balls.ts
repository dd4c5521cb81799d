/** A ball among others. Places are in points, `y` grows downwards; `turn` is in radians, clockwise, and `spin` in radians a second. */
export type Ball = { x: number; y: number; radius: number; vx: number; vy: number; turn: number; spin: number };

/** A straight wall without an end: no ball gets to where `x · nx + y · ny` is more than `far`. A round one is a few of them. */
export type Wall = { nx: number; ny: number; far: number };

/**
 * A straight piece with two round ends, such as a step, a plank, or the side of a box; `half` is half its thickness. Balls lie on either
 * side of it, roll off its end and pass beside it. One that is given a speed goes on by itself, once the heap is stirred, and takes along
 * what lies on it.
 */
export type Bar = { ax: number; ay: number; bx: number; by: number; half: number; vx: number; vy: number };

/** A ball that touches, or soon may, another one, a wall or a bar. */
export type Touch = {
  a: Ball;
  b?: Ball;
  wall?: Wall;
  bar?: Bar;
  /** From `a` to the other one. */
  nx: number;
  ny: number;
  /** How hard they press on each other, and how hard they rub. It stays from step to step: so a heap carries itself. */
  press: number;
  rub: number;
  /** How fast they met in this frame, in points a second. */
  met: number;
};

export type Heap<One extends Ball = Ball> = {
  balls: One[];
  walls: readonly Wall[];
  bars: readonly Bar[];
  gravity: number;
  /** How well they hold on to each other, from 0 to 1: with much of it, small ones wedge and leave holes. */
  grip: number;
  /** How much of its speed a ball keeps when it bounces, from 0 to 1. */
  bounce: number;
  /** Seconds since anything moved that could be seen. */
  calm: number;
  /** Seconds since the last `stir`: an old heap gets tired, so that it comes to rest and does not creep. */
  age: number;
  /** Seconds that are still to be lived. */
  due: number;
  touches: Touch[];
};

export const newHeap = <One extends Ball>(
  balls: One[],
  walls: readonly Wall[],
  { gravity = 1500, grip = 0.25, bounce = 0.1, bars = [] as readonly Bar[] } = {},
): Heap<One> => ({ balls, walls, bars, gravity, grip, bounce, calm: 0, age: 0, due: 0, touches: [] });

/** Bars along a way, x and y by turns: stairs, or a tub. One that is `closed` leads back to its beginning: a box, however it is turned. */
export function barsAlong(way: readonly number[], half: number, closed = false): Bar[] {
  'worklet';
  const bars: Bar[] = [];
  for (let n = 0; n < way.length - (closed ? 0 : 2); n += 2) {
    const next = (n + 2) % way.length;
    bars.push({ ax: way[n], ay: way[n + 1], bx: way[next], by: way[next + 1], half, vx: 0, vy: 0 });
  }
  return bars;
}

/** Seconds: four steps for each frame of most phones. */
const STEP = 1 / 240;
/** A phone that is too slow for more shows the heap a little slower. */
const MOST_STEPS = 8;
/** Points a second that nobody sees. */
const SLOW = 3;
const CALM_SECONDS = 0.35;
/** Slower than that, in points a second, they lie down and do not bounce. */
const SOFTLY = 60;

// Those that lie in each other part like on a stiff spring that hardly swings, at this speed at most, and keep none of it.
const SPRING = 2 * Math.PI * 45;
const STIFF = 20 + STEP * SPRING;
const FIRM = (STEP * SPRING * STIFF) / (1 + STEP * SPRING * STIFF);
const PARTING = 80;
/** So far they may lie in each other, in points: what just touches would else come and go. */
const SLACK = 0.1;

/** Whether the heap lies still. It then takes no time at all, until it is stirred. */
export function isCalm({ calm }: Pick<Heap, 'calm'>) {
  'worklet';
  return calm >= CALM_SECONDS;
}

/** To be called after every change from outside. */
export function stir(heap: Pick<Heap, 'calm' | 'age'>) {
  'worklet';
  heap.calm = 0;
  heap.age = 0;
}

/**
 * Adds a touch, or keeps the one of the last frame. Both lists are in the same order: it is near where the last one was found, and the
 * next one will be near what is returned.
 */
function addTouch(touches: Touch[], old: readonly Touch[], from: number, a: Ball, b?: Ball, wall?: Wall, bar?: Bar) {
  'worklet';
  for (let at = from; at < old.length && at < from + 24; at++) {
    const touch = old[at];
    if (touch.a !== a || touch.b !== b || touch.wall !== wall || touch.bar !== bar) continue;
    touch.met = 0;
    touches.push(touch);
    return at + 1;
  }
  touches.push({ a, b, wall, bar, nx: wall?.nx ?? 0, ny: wall?.ny ?? 0, press: 0, rub: 0, met: 0 });
  return from;
}

/** How far a ball may get within so many seconds. */
function reachOf({ radius, vx, vy }: Ball, seconds: number) {
  'worklet';
  return radius + 1 + (Math.abs(vx) + Math.abs(vy) + 40) * seconds;
}

/** The place of a bar that is nearest to a ball, as a share of its way. */
function nearestOn({ ax, ay, bx, by }: Bar, { x, y }: Ball) {
  'worklet';
  const wide = bx - ax;
  const high = by - ay;
  return Math.max(0, Math.min(1, ((x - ax) * wide + (y - ay) * high) / (wide * wide + high * high || 1)));
}

/** All that can touch within the next steps. */
function findTouches({ balls, walls, bars, touches: old }: Heap, seconds: number) {
  'worklet';
  const touches: Touch[] = [];
  const reaches: number[] = [];
  for (const ball of balls) reaches.push(reachOf(ball, seconds));
  let from = 0;
  for (let one = 0; one < balls.length; one++) {
    const a = balls[one];
    const reach = reaches[one];
    for (const wall of walls) {
      if (a.x * wall.nx + a.y * wall.ny + reach > wall.far) from = addTouch(touches, old, from, a, undefined, wall);
    }
    for (const bar of bars) {
      const along = nearestOn(bar, a);
      const dx = bar.ax + along * (bar.bx - bar.ax) - a.x;
      const dy = bar.ay + along * (bar.by - bar.ay) - a.y;
      const gap = reach + bar.half + (Math.abs(bar.vx) + Math.abs(bar.vy)) * seconds;
      if (dx * dx + dy * dy < gap * gap) from = addTouch(touches, old, from, a, undefined, undefined, bar);
    }
    for (let two = one + 1; two < balls.length; two++) {
      const b = balls[two];
      const gap = reach + reaches[two];
      const dx = b.x - a.x;
      if (dx >= gap || dx <= -gap) continue;
      const dy = b.y - a.y;
      if (dx * dx + dy * dy < gap * gap) from = addTouch(touches, old, from, a, b);
    }
  }
  return touches;
}

/** What a push between the two has to move. */
function weightOf({ a, b }: Touch) {
  'worklet';
  return 1 / (1 / (a.radius * a.radius) + (b ? 1 / (b.radius * b.radius) : 0));
}

/** A push along the line between the two, and one across it, which also turns them. */
function push({ a, b, nx, ny }: Touch, along: number, across: number) {
  'worklet';
  const x = along * nx - across * ny;
  const y = along * ny + across * nx;
  const light = 1 / (a.radius * a.radius);
  a.vx -= light * x;
  a.vy -= light * y;
  a.spin -= (2 * light * across) / a.radius;
  if (!b) return;
  const lightB = 1 / (b.radius * b.radius);
  b.vx += lightB * x;
  b.vy += lightB * y;
  b.spin -= (2 * lightB * across) / b.radius;
}

/** Turns a touch towards something round, and tells how much room is left before it. */
function face(touch: Touch, x: number, y: number, radius: number) {
  'worklet';
  const { a } = touch;
  const dx = x - a.x;
  const dy = y - a.y;
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  touch.nx = dx / far;
  touch.ny = dy / far;
  return far - a.radius - radius;
}

function roomOf(touch: Touch) {
  'worklet';
  const { a, b, wall, bar, nx, ny } = touch;
  if (b) return face(touch, b.x, b.y, b.radius);
  if (wall) return wall.far - a.x * nx - a.y * ny - a.radius;
  if (!bar) return 0;
  const along = nearestOn(bar, a);
  return face(touch, bar.ax + along * (bar.bx - bar.ax), bar.ay + along * (bar.by - bar.ay), bar.half);
}

/** Lets no two come nearer than they may. `easing` also parts those that lie in each other. */
function hold(touch: Touch, grip: number, easing: boolean) {
  'worklet';
  const { a, b, bar } = touch;
  const room = roomOf(touch) + SLACK;
  const { nx, ny } = touch;
  const vx = (b?.vx ?? bar?.vx ?? 0) - a.vx;
  const vy = (b?.vy ?? bar?.vy ?? 0) - a.vy;
  const parting = vx * nx + vy * ny;
  const weight = weightOf(touch);
  let press = touch.press;
  if (room > 0) press -= weight * (parting + room / STEP);
  else if (easing) press = FIRM * (press - weight * (parting + Math.max((SPRING / STIFF) * room, -PARTING)));
  else press -= weight * parting;
  press = Math.max(0, press);
  if (press > 0) touch.met = Math.max(touch.met, -parting);
  const slide = vy * nx - vx * ny - a.spin * a.radius - (b ? b.spin * b.radius : 0);
  const most = grip * press;
  const rub = Math.max(-most, Math.min(most, touch.rub - (weight * slide) / 3));
  push(touch, press - touch.press, rub - touch.rub);
  touch.press = press;
  touch.rub = rub;
}

function step({ balls, bars, touches, gravity, grip }: Heap, keep: number) {
  'worklet';
  for (const ball of balls) ball.vy += gravity * STEP;
  for (const touch of touches) if (touch.press > 0) push(touch, touch.press, touch.rub);
  for (const touch of touches) hold(touch, grip, true);
  for (const ball of balls) {
    ball.x += ball.vx * STEP;
    ball.y += ball.vy * STEP;
    ball.turn += ball.spin * STEP;
  }
  for (const bar of bars) {
    bar.ax += bar.vx * STEP;
    bar.bx += bar.vx * STEP;
    bar.ay += bar.vy * STEP;
    bar.by += bar.vy * STEP;
  }
  for (const touch of touches) hold(touch, grip, false);
  for (const ball of balls) {
    ball.vx *= keep;
    ball.vy *= keep;
    ball.spin *= keep;
  }
}

/** Lets a heap fall, roll and settle for `dt` seconds. Each of its `touches` then tells how hard two have `met`. */
export function stepHeap(heap: Heap, dt: number) {
  'worklet';
  if (isCalm(heap)) return;
  heap.due = Math.min(heap.due + dt, MOST_STEPS * STEP);
  const steps = Math.floor(heap.due / STEP);
  heap.due -= steps * STEP;
  heap.age += dt;
  heap.touches = findTouches(heap, steps * STEP);
  const keep = 0.9994 - Math.min(0.1, 0.01 * Math.max(0, heap.age - 1.5));
  for (let n = 0; n < steps; n++) step(heap, keep);
  for (const touch of heap.touches) if (touch.met > SOFTLY) push(touch, heap.bounce * touch.met * weightOf(touch), 0);
  let fastest = 0;
  for (const { vx, vy } of heap.balls) fastest = Math.max(fastest, Math.abs(vx), Math.abs(vy));
  heap.calm = fastest < SLOW ? heap.calm + dt : 0;
}
