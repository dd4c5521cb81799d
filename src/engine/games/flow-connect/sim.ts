import { clamp, hash01 } from '@/kit/numbers/random';
import type { Place } from './art';
import type { Figure } from './walk';

/** A place on the board, in cells; the middle of the first cell is 0.5, 0.5. */
export type Spot = { x: number; y: number };

export type Tube = {
  colour: number;
  /** From the ball where it began. */
  cells: number[];
  /** Cells that it has let go, as long as it still springs back through them. */
  loose: number[];
  /** How much of it is seen, in cells from its first ball. */
  shown: number;
  speed: number;
  /** Its end under the finger. */
  head?: Spot;
  joined: boolean;
  /** It trembles sideways, and comes to rest. */
  tremble: number;
  age: number;
  /** A gulp on its way through the tube, in cells; none below 0. */
  gulp: number;
  /** Moves on with every change that can be seen. */
  turn: number;
};

/** A tube that was pulled off: a chain of points from the ball in the hand to the other. */
export type Rope = {
  colour: number;
  x: number[];
  y: number[];
  px: number[];
  py: number[];
  /** How high each lies above the board. */
  z: number[];
  /** So many points from the hand on are free. */
  free: number;
  /** Between two points, when nothing pulls. */
  rest: number;
  /** Its way on the board, to which it goes back as long as an end sticks. */
  homeX: number[];
  homeY: number[];
  cells: number[];
  thick: number;
  /** Seconds since the last point came off. */
  waits: number;
  held?: Spot;
  /** Its face is at its last point. */
  turned?: boolean;
  asleep: boolean;
  turn: number;
};

export type Event =
  /** It goes on into a cell; at a corner it squeaks. */
  | { what: 'grow' | 'squeak' | 'back'; colour: number; long: number }
  | { what: 'joined' | 'cut' | 'snap'; colour: number; long: number }
  /** `left` is the share that still sticks. */
  | { what: 'peel'; colour: number; left: number }
  | { what: 'full'; colour: number; long: number }
  /** All are off: they wake, are in line, and one after the other steps on. */
  | { what: 'wake' | 'lined' }
  | { what: 'steps'; colour: number }
  /** The finger has left: so all tubes lie now. */
  | { what: 'drawn'; tubes: (readonly [colour: number, cells: number[]])[] };

export type Flow = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  /** Cells that are holes. */
  holes: readonly number[];
  /** Which finger is at work. */
  hand?: number;
  /** How often the puzzle has laid all anew. */
  shown: number;
  /** Seconds that are too short for a step of their own. */
  spare: number;
  size: number;
  /** The cells of the two balls of each colour. */
  balls: (readonly [number, number])[];
  tubes: Tube[];
  ropes: Rope[];
  drawing?: Tube;
  /** How far each ball is pressed flat by a plop, and how fast that changes. */
  plops: { at: number; speed: number }[];
  /** Where what was pulled off can lie, in cells. */
  room: { left: number; top: number; right: number; bottom: number };
  /** Seconds since the board is full; below 0 it is not. */
  full: number;
  /** Seconds since all are off, and the tubes go for a walk; below 0 they don't. */
  walk: number;
  track?: { x: number[]; y: number[]; long: number };
  /** What it looks like. */
  figure: Figure;
  /** The walk is over, and each lies in its place. */
  inLine: boolean;
  events: Event[];
};

export const newFlow = (size: number, balls: Flow['balls'], holes: readonly number[], place: Place, still: boolean): Flow => ({
  place,
  still,
  holes,
  shown: 0,
  spare: 0,
  size,
  balls,
  tubes: [],
  ropes: [],
  plops: balls.flatMap(() => [
    { at: 0, speed: 0 },
    { at: 0, speed: 0 },
  ]),
  room: { left: 0, top: -1, right: size, bottom: 1.8 * size },
  full: -1,
  walk: -1,
  inLine: false,
  figure: 'ring',
  events: [],
});

export const middle = (size: number, cell: number): Spot => {
  'worklet';
  return { x: (cell % size) + 0.5, y: Math.floor(cell / size) + 0.5 };
};

const cellAt = ({ size }: Flow, x: number, y: number) => {
  'worklet';
  return clamp(Math.floor(y), 0, size - 1) * size + clamp(Math.floor(x), 0, size - 1);
};

const ballOf = ({ balls }: Flow, cell: number) => {
  'worklet';
  return balls.findIndex(([one, other]) => one === cell || other === cell);
};

function plop(world: Flow, cell: number, speed: number) {
  'worklet';
  const colour = ballOf(world, cell);
  if (colour >= 0) world.plops[2 * colour + (world.balls[colour][0] === cell ? 0 : 1)].speed += speed;
}

/** Keeps so many cells; the rest springs back. */
function cut(world: Flow, tube: Tube, keep: number, event: boolean) {
  'worklet';
  if (keep >= tube.cells.length) return;
  tube.loose = tube.cells.slice(keep);
  tube.cells.length = keep;
  tube.joined = false;
  tube.gulp = -1;
  tube.tremble = Math.min(0.16, 0.05 + 0.02 * tube.loose.length);
  tube.age = 0;
  if (event) world.events.push({ what: 'cut', colour: tube.colour, long: tube.loose.length });
}

/** A finger goes down on a ball, or anywhere on a tube. */
export function touch(world: Flow, x: number, y: number) {
  'worklet';
  if (world.full >= 0) return;
  const cell = cellAt(world, x, y);
  const colour = ballOf(world, cell);
  let tube = world.tubes.find(({ cells }) => cells.includes(cell));
  if (colour >= 0) {
    tube = world.tubes.find((one) => one.colour === colour);
    if (!tube) {
      tube = { colour, cells: [cell], loose: [], shown: 0, speed: 0, joined: false, tremble: 0, age: 0, gulp: -1, turn: 0 };
      world.tubes.push(tube);
    } else if (tube.cells[0] !== cell) {
      // From the other end: it turns round.
      if (tube.joined) tube.cells.reverse();
      else tube.cells = [cell];
      tube.shown = Math.min(tube.shown, tube.cells.length - 1);
    }
    cut(world, tube, 1, false);
    plop(world, cell, 6);
  } else if (tube) cut(world, tube, tube.cells.indexOf(cell) + 1, false);
  if (!tube) return;
  world.drawing = tube;
  tube.head = { x, y };
}

function enter(world: Flow, tube: Tube, cell: number) {
  'worklet';
  const { cells } = tube;
  const own = cells.indexOf(cell);
  if (own >= 0) {
    cells.length = own + 1;
    tube.joined = false;
    world.events.push({ what: 'back', colour: tube.colour, long: cells.length });
    return true;
  }
  const ball = ballOf(world, cell);
  if (tube.joined || (ball >= 0 && ball !== tube.colour) || world.holes.includes(cell)) return false;
  const other = world.tubes.find((one) => one !== tube && one.cells.includes(cell));
  if (other) cut(world, other, other.cells.indexOf(cell), true);
  const [last, before] = [cells[cells.length - 1], cells[cells.length - 2]];
  cells.push(cell);
  tube.loose = [];
  const corner = before !== undefined && cell - last !== last - before;
  world.events.push({ what: corner ? 'squeak' : 'grow', colour: tube.colour, long: cells.length });
  if (ball < 0) return true;
  tube.joined = true;
  tube.head = undefined;
  tube.gulp = 0;
  plop(world, cell, 13);
  world.events.push({ what: 'joined', colour: tube.colour, long: cells.length });
  return true;
}

/** The finger goes on. However quick it is, the tube takes every cell on the way. */
export function lead(world: Flow, x: number, y: number) {
  'worklet';
  const tube = world.drawing;
  if (!tube) return;
  for (let n = 0; n < 2 * world.size; n++) {
    const at = tube.cells[tube.cells.length - 1];
    const from = middle(world.size, at);
    const [dx, dy] = [x - from.x, y - from.y];
    // A little beyond the edge counts only when it is meant.
    if (Math.max(Math.abs(dx), Math.abs(dy)) < 0.56) break;
    const steps = Math.abs(dx) > Math.abs(dy) ? [Math.sign(dx), world.size * Math.sign(dy)] : [world.size * Math.sign(dy), Math.sign(dx)];
    const other = Math.min(Math.abs(dx), Math.abs(dy)) > 0.56;
    const fits = (step: number) => {
      const [column, row] = [at % world.size, Math.floor(at / world.size)];
      if (Math.abs(step) === 1) return column + step >= 0 && column + step < world.size;
      return row + Math.sign(step) >= 0 && row + Math.sign(step) < world.size;
    };
    if (fits(steps[0]) && enter(world, tube, at + steps[0])) continue;
    if (other && fits(steps[1]) && enter(world, tube, at + steps[1])) continue;
    break;
  }
  if (tube.joined) return;
  // The end reaches for the finger, but not into another cell.
  const from = middle(world.size, tube.cells[tube.cells.length - 1]);
  const far = Math.hypot(x - from.x, y - from.y);
  const reach = Math.min(far, 0.5) / (far || 1);
  tube.head = { x: from.x + (x - from.x) * reach, y: from.y + (y - from.y) * reach };
}

export function lift(world: Flow) {
  'worklet';
  const tube = world.drawing;
  world.drawing = undefined;
  if (!tube) return;
  tube.head = undefined;
  if (tube.cells.length < 2) world.tubes = world.tubes.filter((one) => one !== tube);
  const cells = world.tubes.reduce((sum, one) => sum + (one.joined ? one.cells.length : 0), 0);
  if (cells < world.size * world.size - world.holes.length) return;
  world.full = 0;
  world.events.push({ what: 'full', colour: tube.colour, long: cells });
  for (const one of world.tubes) {
    one.tremble = 0.05;
    one.age = 0;
  }
}

/** Points along a tube, from its first ball: two for each half of a cell, and round corners. */
export function pathOf(size: number, cells: readonly number[], fine: number): Spot[] {
  'worklet';
  const spots: Spot[] = [middle(size, cells[0])];
  for (let n = 1; n < cells.length; n++) {
    const [a, b] = [middle(size, cells[n - 1]), middle(size, cells[n])];
    const next = cells[n + 1];
    const [mx, my] = [(a.x + b.x) / 2, (a.y + b.y) / 2];
    if (n === 1) for (let i = 1; i < fine; i++) spots.push({ x: a.x + ((mx - a.x) * i) / fine, y: a.y + ((my - a.y) * i) / fine });
    if (next === undefined) {
      for (let i = 0; i <= fine; i++) spots.push({ x: mx + ((b.x - mx) * i) / fine, y: my + ((b.y - my) * i) / fine });
      break;
    }
    const c = middle(size, next);
    const [ex, ey] = [(b.x + c.x) / 2, (b.y + c.y) / 2];
    for (let i = 0; i < 2 * fine; i++) {
      const t = i / (2 * fine);
      if (a.x + c.x === 2 * b.x && a.y + c.y === 2 * b.y) {
        spots.push({ x: mx + (ex - mx) * t, y: my + (ey - my) * t });
        continue;
      }
      // A quarter of a circle around the corner between the two edges.
      const [ox, oy] = [mx + ex - b.x, my + ey - b.y];
      const [u, v] = [Math.cos((Math.PI / 2) * t), Math.sin((Math.PI / 2) * t)];
      spots.push({ x: ox + u * (mx - ox) + v * (ex - ox), y: oy + u * (my - oy) + v * (ey - oy) });
    }
  }
  return spots;
}

const LINKS = 3;
/** On the board the tubes are stretched. Off it, one that was so many cells long is that short. */
export const shortOf = (cells: number) => {
  'worklet';
  return clamp(0.7 + 0.42 * cells, 1.5, 4.2);
};

/** On a full board: takes the ball there, if it has not been pulled off yet, or one that lies on the table. */
export function grip(world: Flow, x: number, y: number) {
  'worklet';
  const lying = world.ropes.find((rope) =>
    rope.x.some((px, n) => (n % 3 === 0 || n === rope.x.length - 1) && Math.hypot(px - x, rope.y[n] - y) < 0.42),
  );
  if (lying) {
    const end = lying.x.length - 1;
    if (Math.hypot(lying.x[end] - x, lying.y[end] - y) < Math.hypot(lying.x[0] - x, lying.y[0] - y)) {
      for (const list of [lying.x, lying.y, lying.px, lying.py, lying.z]) list.reverse();
      lying.turned = !lying.turned;
    }
    lying.held = { x, y };
    lying.asleep = false;
    return;
  }
  if (world.full < 0 || x < -0.3 || y < -0.3 || x > world.size + 0.3 || y > world.size + 0.3) return;
  const cell = cellAt(world, x, y);
  const tube = world.tubes.find(({ cells }) => cells[0] === cell || cells[cells.length - 1] === cell);
  if (!tube) return;
  if (tube.cells[0] !== cell) tube.cells.reverse();
  const spots = pathOf(world.size, tube.cells, LINKS);
  // Every other point is enough, and the last one.
  const few = spots.filter((_, n) => n % 2 === 0 || n === spots.length - 1);
  world.tubes = world.tubes.filter((one) => one !== tube);
  world.ropes.push({
    colour: tube.colour,
    x: few.map((spot) => spot.x),
    y: few.map((spot) => spot.y),
    px: few.map((spot) => spot.x),
    py: few.map((spot) => spot.y),
    z: few.map(() => 0),
    free: 1,
    rest: (tube.cells.length - 1) / (few.length - 1),
    homeX: few.map((spot) => spot.x),
    homeY: few.map((spot) => spot.y),
    cells: tube.cells,
    thick: 1,
    waits: 0,
    held: { x, y },
    asleep: false,
    turn: 0,
  });
}

export function pull(world: Flow, x: number, y: number) {
  'worklet';
  for (const rope of world.ropes) if (rope.held) rope.held = { x, y };
}

/** Short and thick, it needs fewer points, and makes no small folds. */
function shorten(rope: Rope, rest: number) {
  'worklet';
  const count = clamp(Math.round(shortOf(rope.cells.length - 1) / 0.36) + 1, 4, 13);
  const last = rope.x.length - 1;
  for (const key of ['x', 'y', 'px', 'py', 'z'] as const) {
    const all = rope[key];
    rope[key] = Array.from({ length: count }, (_, n) => all[Math.round((n * last) / (count - 1))]);
  }
  rope.free = count;
  rope.rest = rest;
}

function comeOff(world: Flow, rope: Rope, natural: number) {
  'worklet';
  shorten(rope, (natural * rope.x.length) / (shortOf(rope.cells.length - 1) / 0.36));
  world.events.push({ what: 'snap', colour: rope.colour, long: rope.cells.length });
}

/** Of a tube, how much must be off when it is let go, so that the rest follows by itself. */
const ENOUGH = 0.22;

export function drop(world: Flow) {
  'worklet';
  for (const rope of world.ropes) {
    if (!rope.held) continue;
    rope.held = undefined;
    const count = rope.x.length;
    if (rope.free < count && rope.free > ENOUGH * count) comeOff(world, rope, rope.rest);
  }
}

function stepRope(world: Flow, rope: Rope, dt: number) {
  'worklet';
  const { x, y, px, py, z } = rope;
  const count = x.length;
  const off = rope.free >= count;
  const { room } = world;
  const back = !off && !rope.held;
  rope.turn++;
  if (off) {
    // Nothing holds it any more, and it is as short as it was made.
    rope.rest += (shortOf(rope.cells.length - 1) / (count - 1) - rope.rest) * (1 - Math.exp(-16 * dt));
    rope.thick += (1.16 - rope.thick) * (1 - Math.exp(-9 * dt));
  }
  let moving = 0;
  // What is free already draws itself together, and pulls at the rest.
  const natural = off ? rope.rest : (4.6 * (1 - Math.exp((-rope.free * rope.rest) / 4.6))) / rope.free;
  for (let n = 0; n < rope.free; n++) {
    const keep = back ? 0.72 : rope.held ? (off ? 0.93 : 0.955) : z[n] > 0.06 ? 0.93 : 0.84;
    const [vx, vy] = [(x[n] - px[n]) * keep, (y[n] - py[n]) * keep];
    px[n] = x[n];
    py[n] = y[n];
    x[n] += vx;
    y[n] += vy;
    if (off) {
      x[n] = clamp(x[n], room.left, room.right);
      y[n] = clamp(y[n], room.top, room.bottom);
    }
    if (back) {
      x[n] += (rope.homeX[n] - x[n]) * 0.16;
      y[n] += (rope.homeY[n] - y[n]) * 0.16;
    }
    moving = Math.max(moving, Math.abs(vx) + Math.abs(vy));
    const high = rope.held ? Math.max(0.08, 0.62 - 0.035 * n) * Math.min(1, (rope.free - n) / 4) : 0;
    z[n] += (high - z[n]) * (1 - Math.exp(-(rope.held ? 12 : 9) * dt));
  }
  for (let pass = 0; pass < (back ? 0 : 7); pass++) {
    if (rope.held) {
      x[0] = rope.held.x;
      y[0] = rope.held.y;
    }
    for (let n = 1; n <= rope.free && n < count; n++) {
      const [dx, dy] = [x[n] - x[n - 1], y[n] - y[n - 1]];
      const far = Math.hypot(dx, dy) || 1e-4;
      // It can be squeezed together a little without bending.
      const wrong = far - natural;
      if (wrong < 0 && !off) continue;
      const share = (wrong > 0 ? 0.42 : 0.2) * (wrong / far);
      const stuck = n >= rope.free;
      const first = n === 1 && rope.held;
      const [a, b] = [first ? 0 : stuck ? 1 : 0.5, stuck ? 0 : first ? 1 : 0.5];
      x[n - 1] += a * share * dx;
      y[n - 1] += a * share * dy;
      x[n] -= b * share * dx;
      y[n] -= b * share * dy;
    }
    // It is thick, and does not fold flat.
    for (let n = 2; n < count && n < rope.free + 2; n++) {
      const [dx, dy] = [x[n] - x[n - 2], y[n] - y[n - 2]];
      const far = Math.hypot(dx, dy) || 1e-4;
      const wrong = far - 1.84 * (off ? natural : Math.min(natural, 0.24));
      if (wrong >= 0) continue;
      const share = (0.24 * wrong) / far;
      x[n - 2] += share * dx;
      y[n - 2] += share * dy;
      if (n >= rope.free) continue;
      x[n] -= share * dx;
      y[n] -= share * dy;
    }
  }
  if (!off && rope.held) {
    let long = 0;
    for (let n = 1; n <= rope.free; n++) long += Math.hypot(x[n] - x[n - 1], y[n] - y[n - 1]);
    // It holds on, stretches, and gives way point by point; once that has begun, it goes on as long as it is held away.
    let tension = long / (rope.free * natural) - 1;
    rope.waits += dt;
    const away = Math.hypot(x[0] - x[rope.free], y[0] - y[rope.free]);
    if (rope.free > 3 && away > 1.3 && rope.waits > 0.04) tension = Math.max(tension, 0.25);
    if (tension > 0.22 && rope.waits > 0.017) {
      const at = rope.free;
      const side = hash01(at + rope.colour) - 0.5;
      px[at] = x[at] - 0.05 * side;
      py[at] = y[at] + 0.05 * side;
      rope.free++;
      rope.waits = 0;
      if (at % LINKS === 0) world.events.push({ what: 'peel', colour: rope.colour, left: 1 - rope.free / count });
    }
    if (rope.free >= count) comeOff(world, rope, natural);
  }
  if (rope.held || moving > 0.0012 || z[0] > 0.01) return;
  rope.asleep = true;
  if (off) return;
  // Let go too early, it is a tube on the board again.
  const long = rope.cells.length - 1;
  const { colour, cells } = rope;
  world.ropes = world.ropes.filter((one) => one !== rope);
  world.tubes.push({ colour, cells, loose: [], shown: long, speed: 0, joined: true, tremble: 0.05, age: 0, gulp: -1, turn: rope.turn + 1 });
}

export const isStill = ({ tubes, ropes, plops, drawing, walk, inLine, balls }: Flow) => {
  'worklet';
  return (
    !drawing &&
    (walk < 0 ? ropes.length < balls.length || tubes.length > 0 : inLine) &&
    ropes.every(({ asleep }) => asleep) &&
    plops.every(({ at, speed }) => !at && !speed) &&
    tubes.every((tube) => tube.gulp < 0 && !tube.tremble && !tube.speed && !tube.loose.length)
  );
};

function stepTubes(world: Flow, dt: number) {
  'worklet';
  for (const tube of world.tubes) {
    const long = tube.cells.length - 1;
    if (tube.shown !== long || tube.speed) {
      // Out it comes quickly; let go, it springs back and a little further.
      const back = tube.shown > long;
      const pull = back ? 900 : 1500;
      tube.speed += (pull * (long - tube.shown) - (back ? 44 : 74) * tube.speed) * dt;
      tube.shown = Math.max(0, tube.shown + tube.speed * dt);
      if (Math.abs(tube.shown - long) < 0.01 && Math.abs(tube.speed) < 0.2) {
        tube.shown = long;
        tube.speed = 0;
        tube.loose = [];
      }
      tube.turn++;
    }
    if (tube.tremble) {
      tube.age += dt;
      if (tube.age > 0.9) tube.tremble = 0;
      tube.turn++;
    }
    if (tube.gulp >= 0) {
      tube.gulp += (9 + 0.5 * long) * dt;
      if (tube.gulp > long + 1) {
        tube.gulp = -1;
        plop(world, tube.cells[0], 9);
      }
      tube.turn++;
    }
    if (tube.head) tube.turn++;
  }
  for (const one of world.plops) {
    if (!one.at && !one.speed) continue;
    one.speed += (-620 * one.at - 17 * one.speed) * dt;
    one.at += one.speed * dt;
    if (Math.abs(one.at) + 0.04 * Math.abs(one.speed) < 0.003) one.at = one.speed = 0;
  }
}

/** Ropes keep their pace on every phone, and springs want shorter steps. */
const STEP = 1 / 60;

export function stepFlow(world: Flow, dt: number) {
  'worklet';
  if (world.full >= 0) world.full += dt;
  world.spare = Math.min(0.1, world.spare + dt);
  for (; world.spare > STEP - 1e-6; world.spare -= STEP) {
    stepTubes(world, STEP / 2);
    stepTubes(world, STEP / 2);
    for (const rope of world.ropes) if (!rope.asleep) stepRope(world, rope, STEP);
  }
}
