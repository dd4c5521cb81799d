import { clamp } from '@/kit/numbers/random';
import { COLUMNS, ROWS } from './looks';
import { needleOf } from './place';
import { BUTTON, beside, colourOf, FULL, goesWith, LOOKS_IN, type Row, suits } from './rules';
import { type Dot, type Rope, STITCHES, type World, xOf, yOf } from './world';

/** A finger is at a dot within this distance. */
const NEAR = 0.44;
/** From one point of the rope to the next. */
const STEP = 0.2;
const MOST_POINTS = 110;
/** Seconds that a dot takes to vanish. */
export const POPS = 0.18;

/** Seconds of the visitor's way here, and until the scarf is round the neck. */
export const COMES = 1.9;
export const WRAPPED = 4.6;
/** And of its way out. */
export const LEAVES = 2.6;
/** Seconds for which it looks round the corner, and of its way back. */
export const LOOKS = 5.5;
export const DUCKS = 0.45;
/** It has seen the needles, and so long after it came it stands still, if it waits for a colour. */
const SEES = 1.6;
export const WAITS = 3.2;

function cellAt(x: number, y: number) {
  'worklet';
  const column = Math.round(x + (COLUMNS - 1) / 2);
  const row = Math.round(y + (ROWS - 1) / 2);
  if (column < 0 || column >= COLUMNS || row < 0 || row >= ROWS) return -1;
  const cell = row * COLUMNS + column;
  return Math.hypot(x - xOf(cell), y - yOf(cell)) < NEAR ? cell : -1;
}

const colourIn = ({ dots, chain }: World) => {
  'worklet';
  return colourOf(
    dots.map((dot) => dot?.kind),
    chain,
  );
};

export function touchDots(world: World, x: number, y: number) {
  'worklet';
  const cell = cellAt(x, y);
  const dot = world.dots[cell];
  if (!dot || dot.kind === BUTTON) return;
  world.idle = 0;
  world.chain = [cell];
  world.strings = [];
  world.looped = false;
  world.finger = { x, y };
  dot.hopping = -2.2;
  world.events.push({ what: 'linked', nth: 1 });
}

function reach(world: World, x: number, y: number) {
  'worklet';
  const { chain, dots, strings } = world;
  const cell = cellAt(x, y);
  const last = chain[chain.length - 1];
  if (cell < 0 || cell === last) return;
  const before = chain[chain.length - 2];
  if (cell === before) {
    // back along the line: the last one is let go
    chain.pop();
    strings.pop();
    world.looped = false;
    world.events.push({ what: 'unlinked', nth: chain.length });
    return;
  }
  const dot = dots[cell];
  if (world.looped || !dot || !goesWith(dot.kind, colourIn(world)) || !beside(cell, last)) return;
  world.looped = chain.includes(cell);
  chain.push(cell);
  // it was slack, and tightens
  const aside = (x - xOf(last)) * (yOf(cell) - yOf(last)) - (y - yOf(last)) * (xOf(cell) - xOf(last));
  strings.push({ bend: clamp(1.2 * aside, -0.3, 0.3) + (aside < 0 ? -0.14 : 0.14), speed: 0 });
  dot.hopping = -2.2;
  world.events.push({ what: world.looped ? 'looped' : 'linked', nth: chain.length });
  const colour = colourIn(world);
  if (world.looped || (colour === world.likes && suits(world.next, chain)))
    for (const other of dots) if (other && other.kind === colour) other.hopping = -2.8;
}

/** A quick finger jumps over dots: they are linked all the same. */
export function drawOn(world: World, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (!finger) return;
  const steps = Math.max(1, Math.ceil(Math.hypot(x - finger.x, y - finger.y) / 0.2));
  for (let n = 1; n <= steps; n++) reach(world, finger.x + ((x - finger.x) * n) / steps, finger.y + ((y - finger.y) * n) / steps);
  finger.x = x;
  finger.y = y;
}

/** All dots that the thread takes, in the order in which it visits them. */
function taken(world: World) {
  'worklet';
  const { chain, looped, dots } = world;
  if (!looped) return [...chain];
  const all = [...new Set(chain)];
  const kind = colourIn(world);
  const others = dots.map((_, cell) => cell).filter((cell) => dots[cell]?.kind === kind && !all.includes(cell));
  while (others.length) {
    const from = all[all.length - 1];
    let best = 0;
    for (let n = 1; n < others.length; n++) {
      const far = (cell: number) => Math.hypot(xOf(cell) - xOf(from), yOf(cell) - yOf(from));
      if (far(others[n]) < far(others[best])) best = n;
    }
    all.push(others[best]);
    others.splice(best, 1);
  }
  return all;
}

/** Lets go: the thread is pulled off the slab, and goes to the needles. */
export function letGo(world: World, rows: readonly Row[]) {
  'worklet';
  const { dots } = world;
  world.finger = undefined;
  const cells = taken(world);
  const { kind } = rows[0];
  const rope: Rope = { kind, rows: rows.length, x: [], y: [], wasX: [], wasY: [], pins: [], all: 0, since: 0 };
  let long = 0;
  for (let n = 1; n < cells.length; n++) long += Math.hypot(xOf(cells[n]) - xOf(cells[n - 1]), yOf(cells[n]) - yOf(cells[n - 1]));
  const step = Math.max(STEP, long / (MOST_POINTS - 20));
  const add = (x: number, y: number) => {
    rope.x.push(x);
    rope.y.push(y);
    rope.wasX.push(x);
    rope.wasY.push(y);
  };
  cells.forEach((cell, n) => {
    const [x, y] = [xOf(cell), yOf(cell)];
    if (n) {
      const [fromX, fromY] = [xOf(cells[n - 1]), yOf(cells[n - 1])];
      const steps = Math.max(1, Math.round(Math.hypot(x - fromX, y - fromY) / step));
      for (let i = 1; i < steps; i++) add(fromX + ((x - fromX) * i) / steps, fromY + ((y - fromY) * i) / steps);
    }
    rope.pins.push({ point: rope.x.length, cell });
    add(x, y);
  });
  rope.all = rope.x.length;
  world.rope = rope;
  world.chain = [];
  world.strings = [];
  world.knitted = 0;
  world.coming = rows.length;
  const before = world.rows.length;
  world.rows.push(...rows);
  if (LOOKS_IN.some(({ row }) => before < row && world.rows.length >= row)) {
    world.looks ??= 0;
    world.events.push({ what: 'looks' });
  }
  // the one at the needles' end goes first
  cells.forEach((cell, n) => {
    const dot = dots[cell];
    if (dot) dot.going = 0.06 + Math.min(0.07, 0.9 / cells.length) * (cells.length - 1 - n);
  });
}

/** Dots fall down where some have gone; new ones come from above, column by column, from the lowest. */
export function fillUp(world: World, kinds: number[]) {
  'worklet';
  let next = 0;
  for (let column = 0; column < COLUMNS; column++) {
    let gap = 0;
    for (let row = ROWS - 1; row >= 0; row--) {
      const cell = row * COLUMNS + column;
      const dot = world.dots[cell];
      if (!dot) {
        gap++;
        continue;
      }
      if (!gap) continue;
      dot.above += gap;
      world.dots[cell + gap * COLUMNS] = dot;
      world.dots[cell] = undefined;
    }
    for (let row = gap - 1; row >= 0; row--) {
      world.dots[row * COLUMNS + column] = {
        kind: kinds[next++] ?? 0,
        above: gap + 0.7 + 0.18 * (gap - row),
        speed: 0,
        hop: 0,
        hopping: 0,
      };
    }
  }
}

/** With no link left, each dot rolls over and is of another kind. */
export function rollOver(world: World, kinds: readonly number[]) {
  'worklet';
  world.events.push({ what: 'roll' });
  world.dots.forEach((dot, cell) => {
    if (dot) dot.rolling = { to: kinds[cell], at: -0.05 * ((cell % COLUMNS) + Math.floor(cell / COLUMNS)) };
  });
}

function stepDot(world: World, dot: Dot, cell: number, dt: number) {
  'worklet';
  dot.hopping += (-dot.hop * 320 - dot.hopping * 15) * dt;
  dot.hop += dot.hopping * dt;
  if (dot.rolling) {
    dot.rolling.at += 2.2 * dt;
    if (dot.rolling.at >= 0.5) dot.kind = dot.rolling.to;
    if (dot.rolling.at >= 1) dot.rolling = undefined;
  }
  if (dot.going !== undefined) {
    const was = dot.going;
    dot.going -= dt;
    if (dot.going < -POPS) world.dots[cell] = undefined;
    if (dot.going > 0 || was <= 0) return;
    const { pins } = world.rope ?? { pins: [] };
    const nth = pins.findIndex((pin) => pin.cell === cell);
    if (nth >= 0) pins.splice(nth, 1);
    world.events.push({ what: 'pop', nth: pins.length });
    return;
  }
  if (dot.above <= 0) return;
  // those above wait for those below
  dot.speed += 26 * dt;
  dot.above -= dot.speed * dt;
  if (dot.above > 0) return;
  dot.above = 0;
  dot.hopping = Math.min(5, 0.42 * dot.speed);
  dot.speed = 0;
  world.events.push({ what: 'fallen' });
}

/** The rope hangs on its pins, and the needles pull at its other end. */
function stepRope(rope: Rope, needle: { x: number; y: number }, dt: number) {
  'worklet';
  const { x, y, wasX, wasY, pins } = rope;
  rope.since += dt;
  const held = new Set(pins.map(({ point }) => point));
  for (let n = 0; n < x.length; n++) {
    const [vx, vy] = [(x[n] - wasX[n]) * 0.965, (y[n] - wasY[n]) * 0.965];
    wasX[n] = x[n];
    wasY[n] = y[n];
    if (held.has(n)) continue;
    x[n] += vx;
    y[n] += vy + 9 * dt * dt;
  }
  const last = x.length - 1;
  if (last < 0) return;
  // the free end flies to the needle, and is drawn in there
  if (!held.has(last)) {
    const [dx, dy] = [needle.x - x[last], needle.y - y[last]];
    const far = Math.hypot(dx, dy);
    if (far < 0.15) rope.caught = true;
    const go = rope.caught ? far : Math.min(far, 15 * dt * Math.min(1, 4 * rope.since + 0.2));
    if (far > 0.01) {
      x[last] += (dx / far) * go;
      y[last] += (dy / far) * go;
    }
    wasX[last] = x[last];
    wasY[last] = y[last];
  }
  for (let round = 0; round < 7; round++) {
    for (let n = last; n > 0; n--) {
      const [dx, dy] = [x[n - 1] - x[n], y[n - 1] - y[n]];
      const far = Math.hypot(dx, dy) || 1;
      const more = (far - STEP) / far;
      if (more <= 0) continue;
      const here = n === last || held.has(n);
      const there = held.has(n - 1);
      if (here && there) continue;
      const share = here ? 1 : there ? 0 : 0.5;
      x[n - 1] -= dx * more * share;
      y[n - 1] -= dy * more * share;
      x[n] += dx * more * (1 - share);
      y[n] += dy * more * (1 - share);
    }
  }
}

/** Each stitch takes a piece of the thread. */
function knit(world: World, rope: Rope, needle: { x: number; y: number }, dt: number) {
  'worklet';
  if (!rope.caught) return;
  const before = Math.floor(world.knitted * STITCHES);
  // while the next thread is drawn, the needles hurry
  world.knitted = Math.min(1, world.knitted + (dt * rope.rows) / (world.chain.length ? 0.5 : 0.65 + 0.5 * rope.rows));
  const now = Math.floor(world.knitted * STITCHES);
  world.needles = world.knitted * STITCHES;
  if (now > before) {
    world.swaying += now % 2 ? 0.5 : -0.36;
    world.events.push({ what: 'stitch' });
  }
  const used = (rope.rows - world.coming + world.knitted) / rope.rows;
  const left = Math.max(0, Math.ceil(rope.all * (1 - 1.3 * used)));
  while (rope.x.length > left && !rope.pins.some(({ point }) => point === rope.x.length - 1)) {
    for (const list of [rope.x, rope.y, rope.wasX, rope.wasY]) list.pop();
  }
  const last = rope.x.length - 1;
  if (last >= 0) {
    rope.x[last] = needle.x;
    rope.y[last] = needle.y;
  }
  if (world.knitted < 1) return;
  world.events.push({ what: 'row' });
  world.coming--;
  if (world.coming > 0) world.knitted = 0;
  else world.rope = undefined;
}

/** Whether each dot is in its own hollow, or on its way there: then the next thread can be drawn. */
export function isClear({ dots, queue }: World) {
  'worklet';
  if (queue.length) return false;
  for (const dot of dots) if (!dot || dot.going !== undefined || dot.rolling) return false;
  return true;
}

/** Whether each dot lies in its hollow, and no thread holds any. */
export function isCalm({ dots, rope }: World) {
  'worklet';
  if (rope?.pins.length) return false;
  for (const dot of dots) if (dot && (dot.going !== undefined || dot.above > 0 || dot.rolling)) return false;
  return true;
}

/** Seconds without a hand until a loop shows itself, and how often it does. */
const [GLINTS, TIMES] = [2.2, 3];
const TURN = 1.5;

/** Its dots hop one after the other, round and round. */
function glint(world: World, dt: number) {
  'worklet';
  const { loop, idle, dots } = world;
  if (!loop || world.chain.length || world.still) return;
  world.idle += dt;
  const since = idle - GLINTS;
  if (since < 0 || since > TIMES * TURN) return;
  const nth = Math.floor((since % TURN) / 0.16);
  if (nth === Math.floor(((since + dt) % TURN) / 0.16)) return;
  const dot = nth < loop.length ? dots[loop[nth]] : undefined;
  if (dot) dot.hopping = -3.4;
}

export const glints = ({ loop, idle, still }: World) => {
  'worklet';
  return loop !== undefined && !still && idle < GLINTS + TIMES * TURN;
};

/** It looks round the corner, shows which colour it would like, and waits for it. */
function stepLook(world: World, dt: number) {
  'worklet';
  const { looks, likes } = world;
  if (looks === undefined) return;
  const now = looks + dt;
  if (likes === undefined) {
    world.looks = now > LOOKS ? undefined : now;
    return;
  }
  world.looks = Math.min(now, Math.max(looks, WAITS));
  if (looks < SEES && now >= SEES) for (const dot of world.dots) if (dot?.kind === likes) dot.hopping = -3.4;
}

function stepFor(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  const needle = needleOf(world);
  for (const string of world.strings) {
    string.speed += (-string.bend * 1500 - string.speed * 13) * dt;
    string.bend += string.speed * dt;
  }
  for (let cell = world.dots.length - 1; cell >= 0; cell--) {
    const dot = world.dots[cell];
    if (dot) stepDot(world, dot, cell, dt);
  }
  glint(world, dt);
  if (world.button) {
    world.button.at += dt / 0.7;
    if (world.button.at >= 1) world.button = undefined;
  }
  const [next] = world.queue;
  if (next && isCalm(world)) {
    world.queue = world.queue.slice(1);
    if (next.how === 'fill') fillUp(world, next.kinds);
    if (next.how === 'roll') rollOver(world, next.kinds);
    if (next.how === 'out') {
      for (const cell of next.cells) {
        world.dots[cell] = undefined;
        world.button = { x: xOf(cell), at: 0 };
      }
      world.events.push({ what: 'button' });
    }
  }
  if (world.rows.length >= FULL && !world.rope && !world.queue.length && isCalm(world) && world.visit === undefined) {
    world.visit = 0;
    world.events.push({ what: 'comes' });
  }
  const { rope } = world;
  if (rope) {
    stepRope(rope, needle, dt);
    knit(world, rope, needle, dt);
  }
  world.swaying += (-world.sway * 26 - world.swaying * 2.4) * dt;
  world.sway += world.swaying * dt;
  if (world.poked !== undefined) world.poked += dt;
  stepLook(world, dt);
  if (world.visit === undefined) return;
  const was = world.visit;
  world.visit += dt;
  if (world.leaving !== undefined) {
    world.leaving += dt;
    if (world.leaving >= LEAVES) {
      // the needles are bare again
      world.visit = undefined;
      world.leaving = undefined;
      world.rows = [];
      world.round = world.next;
      world.events.push({ what: 'left' });
      return;
    }
  }
  if (was < WRAPPED && world.visit >= WRAPPED) world.events.push({ what: 'wrapped' });
}

/** It goes on its way, with the scarf. */
export function sendOff(world: World) {
  'worklet';
  if ((world.visit ?? 0) > WRAPPED) world.leaving ??= 0;
}

/** Springs and threads are the same on every phone. */
const STEP_SECONDS = 1 / 120;

export function stepDots(world: World, dt: number) {
  'worklet';
  const steps = Math.max(1, Math.round(Math.min(dt, 0.1) / STEP_SECONDS));
  for (let n = 0; n < steps; n++) stepFor(world, Math.min(dt, 0.1) / steps);
}
