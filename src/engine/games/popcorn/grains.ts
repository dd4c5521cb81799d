import { BOX, COUNTER, POT } from './place';

/** Where a grain is. */
export const IN = { pot: 0, air: 1, box: 2, counter: 3, hand: 4, cob: 5, gone: 6 } as const;

/** A kernel of maize, and what becomes of it. Each knows its own moment. */
export type Grain = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  radius: number;
  turn: number;
  spin: number;
  /** See `IN`. */
  at: number;
  /** Warmth that it has, and that it takes to burst. */
  heat: number;
  bursts: number;
  /** Seconds since it burst; less than nothing before. */
  open: number;
  /** Which picture it becomes. */
  look: number;
  /** Where it was before this step. */
  fromX: number;
  fromY: number;
  /** How many others stick to it. */
  ties: number;
};

/** Sugar between two flakes: pulled apart they draw a golden thread, until it tears. */
export type Bond = { a: Grain; b: Grain; holds: number };

/** What holds grains, and where it shall go: the pot, which may lean, and the paper box. */
export type Vessel = {
  x: number;
  y: number;
  lean: number;
  vx: number;
  vy: number;
  turning: number;
  toX: number;
  toY: number;
  toLean: number;
};

/** `y` is its rim, from the floor of the pot. `hit` is how hard it was knocked since the last frame. */
export type Lid = { on: boolean; y: number; speed: number; rock: number; rocking: number; hit: number };

export type Pile = {
  /** In the order in which they are drawn, and from left to right. */
  grains: Grain[];
  sorted: Grain[];
  pairs: number[];
  bonds: Bond[];
  /** There is sugar in the pot. */
  sticky: boolean;
  pot: Vessel;
  box: Vessel;
  lid: Lid;
  /** A thumb lies on the lid. */
  pressed: boolean;
  due: number;
};

export const GRAIN = 4.8;
export const FLAKE = 11.6;
const STEP = 1 / 120;
export const GRAVITY = 1300;
/** Flakes are light and rough: they hold on to each other, and lie where they fall. */
const GRIP = 0.3;
/** Those that lie in each other part no faster than this, in points a step, so that a burst shoots nobody away. */
const PARTING = 0.9;
/** The ground in front of the stove, where lost ones lie. */
const GROUND = COUNTER + 12;

/** Neighbours, by a pass from left to right: most pairs are never looked at. */
function findPairs(pile: Pile) {
  'worklet';
  const { pairs } = pile;
  // On its way to another thread a world is copied, and what stood in two lists is two things.
  if (pile.sorted.length === 0) pile.sorted = [...pile.grains];
  const { sorted: grains } = pile;
  // They are nearly sorted from the last time, so this takes one short pass.
  for (let n = 1; n < grains.length; n++) {
    const grain = grains[n];
    let to = n - 1;
    while (to >= 0 && grains[to].x > grain.x) {
      grains[to + 1] = grains[to];
      to--;
    }
    grains[to + 1] = grain;
  }
  pairs.length = 0;
  for (let one = 0; one < grains.length; one++) {
    const a = grains[one];
    if (a.at >= IN.hand) continue;
    const reach = a.x + a.radius + FLAKE + 2;
    for (let two = one + 1; two < grains.length && grains[two].x < reach; two++) {
      const b = grains[two];
      const near = a.radius + b.radius + 2;
      const high = b.y - a.y;
      if (high > near || high < -near) continue;
      // What flies up passes behind the box.
      if (a.at === b.at || (a.at + b.at === IN.air + IN.box && a.vy + b.vy > -200)) pairs.push(one, two);
    }
  }
}

/** Keeps two apart, and slows what slides along the other. */
function part(a: Grain, b: Grain) {
  'worklet';
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const near = a.radius + b.radius;
  const square = dx * dx + dy * dy;
  if (square >= near * near || square === 0) return;
  const far = Math.sqrt(square);
  const nx = dx / far;
  const ny = dy / far;
  const push = 0.5 * Math.min(near - far, PARTING);
  const slide = 0.5 * GRIP * STEP * ((b.vy - a.vy) * nx - (b.vx - a.vx) * ny);
  const x = push * nx + slide * ny;
  const y = push * ny - slide * nx;
  // A hard kernel is the heavier one: in shaking it finds its way down to the heat.
  const hardA = a.open < 0;
  const gives = hardA === b.open < 0 ? 1 : hardA ? 0.3 : 1.7;
  a.x -= gives * x;
  a.y -= gives * y;
  b.x += (2 - gives) * x;
  b.y += (2 - gives) * y;
}

/** Longer than this a thread tears, and sooner or later it cools and breaks. */
const THREAD = 52;
const COOLS = 7;

/** Flakes that lie against each other stick together, each to two others at most. */
function stick({ sorted, pairs, bonds, lid }: Pile) {
  'worklet';
  for (let n = 0; n < pairs.length && bonds.length < 70; n += 2) {
    const a = sorted[pairs[n]];
    const b = sorted[pairs[n + 1]];
    if (a.open < 0.5 || b.open < 0.5 || a.ties > 1 || b.ties > 1) continue;
    if (a.at !== b.at || !(a.at === IN.box || (a.at === IN.pot && lid.on))) continue;
    if (Math.hypot(b.x - a.x, b.y - a.y) > a.radius + b.radius + 1) continue;
    if (bonds.some((bond) => (bond.a === a && bond.b === b) || (bond.a === b && bond.b === a))) continue;
    a.ties++;
    b.ties++;
    bonds.push({ a, b, holds: COOLS * (0.5 + 0.5 * ((n * 0.37) % 1)) });
  }
}

/** Whoever is pulled out of sugar has a few others by the hand. */
export function clingTo({ grains, bonds }: Pile, grain: Grain) {
  'worklet';
  for (const one of grains) {
    const near = Math.hypot(one.x - grain.x, one.y - grain.y);
    if (one === grain || one.at !== IN.box || one.open < 0 || near > 2.5 * FLAKE || grain.ties > 4) continue;
    grain.ties++;
    one.ties++;
    bonds.push({ a: grain, b: one, holds: COOLS });
  }
}

function pullThreads({ bonds }: Pile, cools: boolean) {
  'worklet';
  for (const bond of bonds) {
    const { a, b } = bond;
    const dx = b.x - a.x;
    const dy = b.y - a.y;
    const far = Math.sqrt(dx * dx + dy * dy);
    const over = far - a.radius - b.radius;
    // In the box it stays soft.
    if (cools && !(a.at >= IN.box && b.at >= IN.box)) bond.holds -= STEP;
    if (over <= 0) continue;
    if (over > THREAD) bond.holds = 0;
    const pull = (0.006 * over) / far;
    if (a.at < IN.hand) {
      a.x += pull * dx;
      a.y += pull * dy;
    }
    if (b.at < IN.hand) {
      b.x -= pull * dx;
      b.y -= pull * dy;
    }
  }
}

/** Gives how many have torn. */
export function tearThreads(pile: Pile) {
  'worklet';
  const before = pile.bonds.length;
  for (const { a, b, holds } of pile.bonds) {
    if (holds > 0) continue;
    a.ties--;
    b.ties--;
  }
  pile.bonds = pile.bonds.filter(({ holds }) => holds > 0);
  return before - pile.bonds.length;
}

function knock(lid: Lid, push: number, lx: number, pressed: boolean) {
  'worklet';
  const gives = pressed ? 0.3 : 0.45;
  lid.y -= gives * push;
  lid.speed -= (pressed ? 9 : 14) * push;
  lid.rocking -= (pressed ? 0.004 : 0.012) * push * lx;
  lid.hit = Math.max(lid.hit, push);
  return (1 - gives) * push;
}

function holdInPot(grain: Grain, pot: Vessel, lid: Lid, pressed: boolean) {
  'worklet';
  const { half, high, round } = POT;
  // A flake is drawn larger than its body, and must not stick out of the glass.
  const radius = 1.35 * grain.radius;
  const c = Math.cos(pot.lean);
  const s = Math.sin(pot.lean);
  const dx = grain.x - pot.x;
  const dy = grain.y - pot.y;
  let lx = c * dx + s * dy;
  let ly = c * dy - s * dx;
  // A heap holds together above the rim, until the pot tips.
  const over = ly < -high - (pot.lean < 0.6 ? 34 : 0);
  if (over && (!lid.on || lid.y < -high - 4 * FLAKE) && Math.abs(lx) > half - 0.3 * radius) {
    grain.at = IN.air;
    grain.spin = 0.03 * grain.vx;
    return;
  }
  const room = half - radius;
  const aside = (!over || lid.on) && Math.abs(lx) > room;
  if (aside) lx = lx > 0 ? room : -room;
  const low = ly > -radius;
  // The floor takes along what lies on it.
  if (low) {
    ly = -radius;
    lx += 0.25 * STEP * (pot.vx - grain.vx) * c;
  }
  const inX = Math.abs(lx) - half + round;
  const inY = ly + round;
  const most = round - radius;
  const corner = inX > 0 && inY > 0 && inX * inX + inY * inY > most * most;
  if (corner) {
    const less = 1 - most / Math.sqrt(inX * inX + inY * inY);
    lx -= Math.sign(lx) * inX * less;
    ly -= inY * less;
  }
  const under = lid.on && ly < lid.y + radius;
  if (under) ly += knock(lid, lid.y + radius - ly, lx, pressed);
  if (!aside && !low && !corner && !under) return;
  grain.x = pot.x + c * lx - s * ly;
  grain.y = pot.y + s * lx + c * ly;
}

function holdInBox(grain: Grain, box: Vessel) {
  'worklet';
  const { radius } = grain;
  const up = box.y - grain.y;
  const lx = grain.x - box.x;
  // They are light, and go where the paper goes.
  grain.x += 0.2 * STEP * (box.vx - grain.vx);
  if (up > BOX.high) {
    if (Math.abs(lx) > BOX.top + 0.5 * radius) grain.at = IN.air;
    return;
  }
  const room = BOX.foot + ((BOX.top - BOX.foot) * up) / BOX.high - 1.45 * radius;
  if (lx > room) grain.x = box.x + room;
  else if (lx < -room) grain.x = box.x - room;
  if (up > radius) return;
  grain.y = box.y - radius;
}

/** What flies may fall into something, or past it. */
function catchIt(grain: Grain, { pot, box, lid }: Pile) {
  'worklet';
  const { x, y, radius, fromY: before } = grain;
  const rim = box.y - BOX.high;
  const lip = pot.y - POT.high;
  const aside = x - box.x;
  const near = Math.abs(aside) < BOX.top + 40;
  // Nobody has to aim to a hair.
  if (near && y > rim - 110 && y < rim) {
    grain.x -= 0.03 * aside;
    grain.fromX -= 0.03 * aside;
  }
  const lies = y > rim - 70 && grain.vy < 40 && grain.vy > -40 && Math.abs(aside) < BOX.top;
  if (lies || (y > rim && before <= rim + 5 && Math.abs(aside) < BOX.top + 4)) grain.at = IN.box;
  else if (!lid.on && pot.lean < 0.3 && y > lip && before <= lip + 3 && Math.abs(x - pot.x) < POT.half - radius) grain.at = IN.pot;
  else if (y > GROUND - radius) grain.at = IN.counter;
}

function lieOnCounter(grain: Grain) {
  'worklet';
  if (grain.y <= GROUND - grain.radius) return;
  grain.y = GROUND - grain.radius;
  grain.x -= 0.2 * STEP * grain.vx;
}

/** A vessel follows the hand like something that has a weight. */
function follow(vessel: Vessel, quickness: number) {
  'worklet';
  const pull = quickness * quickness * STEP;
  const brake = 1.8 * quickness * STEP;
  vessel.vx += (vessel.toX - vessel.x) * pull - vessel.vx * brake;
  vessel.vy += (vessel.toY - vessel.y) * pull - vessel.vy * brake;
  vessel.turning += 0.16 * ((vessel.toLean - vessel.lean) * pull - vessel.turning * brake * 2.4);
  vessel.x += vessel.vx * STEP;
  vessel.y += vessel.vy * STEP;
  vessel.lean += vessel.turning * STEP;
}

function settleLid(lid: Lid, pressed: boolean) {
  'worklet';
  lid.speed += (pressed ? 1000 : 700) * STEP;
  lid.y += lid.speed * STEP;
  if (lid.y > -POT.high) {
    lid.y = -POT.high;
    lid.speed *= lid.speed > 60 ? -0.25 : 0;
  }
  lid.rocking += (-900 * lid.rock - 9 * lid.rocking) * STEP;
  lid.rock += lid.rocking * STEP;
}

function step(pile: Pile) {
  'worklet';
  const { grains, sorted, pairs, pot, box, lid, pressed } = pile;
  follow(pot, pot.toY < -20 ? 11 : 22);
  follow(box, 26);
  if (lid.on) settleLid(lid, pressed);
  for (const grain of grains) {
    grain.fromX = grain.x;
    grain.fromY = grain.y;
    if (grain.at >= IN.hand) continue;
    grain.vy += GRAVITY * STEP;
    grain.x += grain.vx * STEP;
    grain.y += grain.vy * STEP;
  }
  for (let n = 0; n < pairs.length; n += 2) part(sorted[pairs[n]], sorted[pairs[n + 1]]);
  if (pile.bonds.length) pullThreads(pile, !lid.on);
  for (const grain of grains) {
    const { at } = grain;
    if (at >= IN.hand) continue;
    if (at === IN.pot) holdInPot(grain, pot, lid, pressed);
    else if (at === IN.box) holdInBox(grain, box);
    else if (at === IN.air) catchIt(grain, pile);
    else lieOnCounter(grain);
    // What was pushed gets its speed from where it is now. Only in the air is nothing lost.
    const keep = (at === IN.air ? 1 : 0.985) / STEP;
    grain.vx = (grain.x - grain.fromX) * keep;
    grain.vy = (grain.y - grain.fromY) * keep;
    if (at !== IN.air) grain.spin = (0.4 * grain.vx) / grain.radius;
    grain.turn += grain.spin * STEP;
  }
}

/** Lets all of them fall, slide and heap up. */
export function stepPile(pile: Pile, dt: number) {
  'worklet';
  pile.due = Math.min(pile.due + dt, 5 * STEP);
  const steps = Math.floor(pile.due / STEP + 0.001);
  pile.due -= steps * STEP;
  if (!steps) return;
  findPairs(pile);
  if (pile.sticky) stick(pile);
  for (let n = 0; n < steps; n++) step(pile);
}
