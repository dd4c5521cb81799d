import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Wet } from '../../shared/jet/film';
import { countParts, cut, NOBODY, type Parts } from '../../shared/jet/grime';
import { packGrime, unpackGrime } from '../../shared/jet/keep';
import { newRunoff, pour, type Runoff, stepRunoff } from '../../shared/jet/runoff';
import { newSpray, type Spray, splash, stepSpray } from '../../shared/jet/spray';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import type { Room } from '../../shared/stage/room';
import { type Coat, newCoat, put } from '../../shared/wiping/coat';
import { BEAT, GATHERED, guestsAt, SITS, STANDS, TUNE } from './guest';
import { lookAgain, newPieces, type Pieces, stir } from './pieces';
import { FACE, FOOT, GAP, layPlace, type Matter, PARTS, type Place } from './places';

export const GRIME = 0;
/** Points: a cell of dirt, and one of water. */
export const CELL = 4;
export const POOL = 12;

/** Half the breadth of the lane, and how much of the dirt the jet takes in a second. */
const JETS: Record<Matter, Record<'narrow' | 'wide', { half: number; bite: number }>> = {
  stone: { narrow: { half: 11, bite: 90 }, wide: { half: 29, bite: 9 } },
  wood: { narrow: { half: 9, bite: 90 }, wide: { half: 22, bite: 9 } },
  metal: { narrow: { half: 12, bite: 19 }, wide: { half: 27, bite: 5 } },
};
/** Along the grain of wood a lane is so many times as broad. */
const GRAINED = 2.1;

/** The jet hits so far above the finger, where it can be seen; at the foot of the place less far, or no finger would reach that edge. */
const ABOVE = 42;
const AT_FOOT = 9;
const FOOTED = 110;
/** Held higher than the place is, it still hits its upper edge. */
const HIGHEST = 6;
/** A part is clean when so little is left of it; the rest runs off by itself. */
const DONE = 0.08;
/** Seconds between two savings, and between two words to whoever listens. */
const KEEP_EVERY = 3;
const TELL_EVERY = 0.09;
/** A finger that is quicker than this, and stays where it is, taps. */
const TAP = { seconds: 0.3, far: 9 };
const NEAR_HOME = { x: 66, y: 30 };

export type Wand = {
  /** Where the jet hits, or would. */
  x: number;
  y: number;
  /** 0 at its place, 1 in the hand. */
  held: number;
  /** How the hand's pace leans it, in radians. */
  lean: number;
  /** How strong the jet is, from 0 to 1. */
  jet: number;
};

export type Kept = { round: number; dirt: string; order: number[]; wide: boolean };
export const FIRST: Kept = { round: 0, dirt: '', order: [], wide: false };

export type WashEvent =
  | { what: 'jet'; tears: number; pace: number }
  | { what: 'drain'; much: number }
  | { what: 'clean' | 'note'; part: number; nth: number }
  | { what: 'nozzle'; kept: Pick<Kept, 'wide'> }
  | { what: 'left' | 'stands' }
  | { what: 'kept'; kept: Pick<Kept, 'dirt' | 'order'> };

export type World = {
  place: Place;
  still: boolean;
  coat: Coat;
  pieces: Pieces;
  parts: Parts;
  clean: boolean[];
  order: number[];
  runoff: Runoff;
  spray: Spray;
  wide: boolean;
  /** Before the first touch there is no tool to see. */
  begun: boolean;
  /** It has `left` when it was lifted: the jet still goes to where it was. */
  hand?: { id: number; x: number; y: number; left: boolean };
  /** A finger on the washer where it lies: a tap turns its nozzle. */
  tap?: { id: number; x: number; y: number; since: number };
  wand: Wand;
  /** How much the jet follows the grain, from 0 to 1. */
  along: number;
  /** How much dirt gives way just now, from 0 to 1. */
  tears: number;
  /** Seconds since the last touch, and since all is clean. */
  idle: number;
  done: number;
  /** How strong the rings in the last puddle are, from 0 to 1. */
  rings: number;
  /** Which quarter of the rows is finished next. */
  sweep: number;
  /** For what shimmers and trembles. */
  time: number;
  /** The dirt must be shown anew, and seconds of work that are not kept yet. */
  stale: boolean;
  unkept: number;
  untold: number;
  drained: number;
  wet?: Wet;
  events: WashEvent[];
};

/** The part that a point of the place belongs to; -1 in a joint. */
export function partAt({ slabs, round }: Place, x: number, y: number) {
  const far = Math.sqrt((x - round.x) ** 2 + (y - round.y) ** 2);
  if (far < round.radius) return round.part;
  if (far < round.radius + GAP) return -1;
  for (const one of slabs) if (x >= one.x && y >= one.y && x < one.x + one.width && y < one.y + one.height) return one.part;
  return -1;
}

/** `room.still` is for people who want little motion: nothing splashes, and the guest just sits there. */
export function newWorld(kept: Kept, room: Room): World {
  const place = layPlace(room, kept.round);
  const { width, height, home } = place;
  const coat = newCoat(width, height + FOOT, Math.round(width / CELL), [255, 0, 0]);
  const known = kept.dirt !== '' && unpackGrime(coat, kept.dirt, [GRIME]);
  for (let row = Math.round((height + FACE) / coat.cell); row < coat.rows; row++) {
    for (let col = 0; col < coat.cols; col++) put(coat, col, row, GRIME, 0);
  }
  const order = known ? [...new Set(kept.order)].filter((part) => part >= 0 && part < PARTS) : [];
  const parts = countParts(coat, GRIME, PARTS, (x, y) => partAt(place, x, y));
  // What was still running off a clean part has gone meanwhile.
  for (let n = 0; n < parts.owner.length; n++) {
    const part = parts.owner[n];
    if (order.length < PARTS && !order.includes(part)) continue;
    coat.cells[4 * n + GRIME] = 0;
    if (part !== NOBODY) parts.left[part] = 0;
  }
  // A cell that a joint touches belongs to it: water finds its way along.
  const near = [-0.4, 0.4];
  const bedAt = (x: number, y: number) =>
    y > height || near.some((dx) => near.some((dy) => partAt(place, x + dx * POOL, y + dy * POOL) < 0)) ? 0 : 1;
  return {
    place,
    still: room.still,
    coat,
    pieces: newPieces(width, height + FOOT, coat),
    parts,
    clean: parts.left.map((_, part) => order.includes(part)),
    order,
    runoff: newRunoff(width, height + FOOT - 4, POOL, bedAt),
    spray: newSpray(),
    wide: kept.wide === true,
    begun: known,
    hand: undefined,
    tap: undefined,
    wand: { x: home.x - place.x, y: home.y - place.y, held: 0, lean: 0, jet: 0 },
    along: 0,
    tears: 0,
    idle: 0,
    done: order.length === PARTS ? SITS - 8 : 0,
    rings: 0,
    sweep: 0,
    time: 0,
    stale: true,
    unkept: 0,
    untold: 0,
    drained: 0,
    wet: undefined,
    events: [],
  };
}

export function keepWash(world: World) {
  'worklet';
  world.unkept = 0;
  world.events.push({ what: 'kept', kept: { dirt: packGrime(world.coat, [GRIME]), order: world.order.slice() } });
}

function aim({ y: top, height }: Place, y: number) {
  'worklet';
  const down = y - top;
  return Math.max(HIGHEST, down - lerp(ABOVE, AT_FOOT, clamp((down - height + FOOTED) / FOOTED, 0, 1)));
}

function take(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, wand } = world;
  world.tap = undefined;
  world.begun = true;
  world.hand = { id, x: x - place.x, y: aim(place, y), left: false };
  if (wand.held < 0.05) {
    wand.x = world.hand.x;
    wand.y = world.hand.y;
  }
}

/** A finger lies on the window: it takes the washer, or taps it where it lies. */
export function touchWash(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, wand, hand, tap } = world;
  const { home } = place;
  world.idle = 0;
  if ((hand && !hand.left) || tap) return;
  const lies = world.begun && wand.held < 0.05 && world.done === 0;
  if (lies && Math.abs(x - home.x - 34) < NEAR_HOME.x && Math.abs(y - home.y) < NEAR_HOME.y) {
    world.tap = { id, x, y, since: 0 };
    return;
  }
  take(world, id, x, y);
}

export function moveWash(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, hand, tap } = world;
  if (tap?.id === id && Math.hypot(x - tap.x, y - tap.y) > TAP.far) take(world, id, x, y);
  if (hand?.id !== id || hand.left) return;
  hand.x = x - place.x;
  hand.y = aim(place, y);
}

export function turnNozzle(world: World) {
  'worklet';
  world.wide = !world.wide;
  world.events.push({ what: 'nozzle', kept: { wide: world.wide } });
}

export function leaveWash(world: World, id: number) {
  'worklet';
  if (world.tap?.id === id) {
    world.tap = undefined;
    turnNozzle(world);
  }
  if (world.hand?.id === id) world.hand.left = true;
}

function comeClean(world: World, part: number) {
  'worklet';
  world.clean[part] = true;
  world.order.push(part);
  world.events.push({ what: 'clean', part, nth: world.order.length - 1 });
}

/** For who can't see where it lies: a part runs clean by itself. */
export function washPart(world: World, part: number) {
  'worklet';
  if (world.clean[part]) return;
  world.idle = 0;
  comeClean(world, part);
  keepWash(world);
}

/** How broad the lane is just now: wood gives way along its grain. */
export function jetOf({ place, wide, along }: World) {
  'worklet';
  const { matter } = place.kind;
  const { half, bite } = JETS[matter][wide ? 'wide' : 'narrow'];
  return { half: matter === 'wood' ? half * lerp(0.75, GRAINED, along) : half, bite };
}

function wash(world: World, dt: number, fromX: number, fromY: number) {
  'worklet';
  const { wand, coat, parts, runoff, spray, still } = world;
  const [dx, dy] = [wand.x - fromX, wand.y - fromY];
  const long = Math.sqrt(dx * dx + dy * dy);
  if (long > 0.5) world.along = lerp(world.along, (dy / long) ** 4, 1 - Math.exp(-0.05 * long));
  const { half, bite } = jetOf(world);
  const way = { x1: fromX, y1: fromY, x2: wand.x, y2: wand.y };
  const taken = cut(coat, GRIME, way, half * (0.6 + 0.4 * wand.jet), Math.min(1, bite * dt), parts);
  if (taken > 0) {
    world.stale = true;
    const [x, y] = [Math.min(fromX, wand.x), Math.min(fromY, wand.y)];
    stir(world.pieces, x - half, y - half, x + Math.abs(dx) + half, y + Math.abs(dy) + half);
  }
  const now = clamp((taken / (2 + 0.4 * half)) * (0.0167 / dt), 0, 1);
  world.tears = lerp(world.tears, now, 1 - Math.exp(-14 * dt));
  // Along a quick way the water lies everywhere, not only at its end.
  const drops = Math.max(1, Math.min(12, Math.ceil(long / POOL)));
  const spread = world.wide ? 20 : 5;
  for (let n = 1; n <= drops; n++) {
    const [x, y] = [lerp(fromX, wand.x, n / drops), lerp(fromY, wand.y, n / drops)];
    for (const aside of [-1, 1]) pour(runoff, x + aside * spread, y + 8, (8 * dt) / drops, (0.12 * taken) / drops);
  }
  if (!still) splash(spray, wand.x, wand.y, half, dt, world.tears);
  world.untold += dt;
  if (world.untold < TELL_EVERY) return;
  world.untold = 0;
  world.events.push({ what: 'jet', tears: world.tears, pace: long / dt });
}

/** What is left of a clean part runs off by itself: in each frame a quarter of the rows goes on. */
function finish(world: World, dt: number) {
  'worklet';
  const { coat, pieces, parts, clean, done } = world;
  world.sweep = (world.sweep + 1) % 4;
  const { cols, rows, cell, cells, sums } = coat;
  const less = Math.ceil(2000 * dt);
  for (let row = world.sweep; row < rows; row += 4) {
    for (let n = row * cols; n < (row + 1) * cols; n++) {
      if (cells[4 * n] === 0) continue;
      const part = parts.owner[n];
      if (!(part === NOBODY ? done > 0 : clean[part])) continue;
      const gone = Math.min(cells[4 * n], less);
      const [x, y] = [(n - row * cols) * cell, row * cell];
      stir(pieces, x, y, x + cell, y + cell);
      cells[4 * n] -= gone;
      sums[GRIME] -= gone;
      if (part !== NOBODY) parts.left[part] -= gone;
    }
  }
}

function end(world: World, dt: number) {
  'worklet';
  const { done, order } = world;
  world.done = done + dt;
  const beat = (time: number) => {
    'worklet';
    return Math.floor((time - TUNE) / BEAT);
  };
  const now = beat(world.done);
  if (now !== beat(done) && now >= 0 && now < PARTS) world.events.push({ what: 'note', part: order[now], nth: now });
  if (done < STANDS && world.done >= STANDS) world.events.push({ what: 'stands' });
}

function carry(world: World, dt: number) {
  'worklet';
  const { wand, hand } = world;
  const fromX = wand.x;
  wand.held = clamp(wand.held + (hand ? 10 : -3) * dt, 0, 1);
  if (hand) {
    // It trails a little: it has weight.
    const share = 1 - Math.exp(-34 * dt);
    wand.x = lerp(wand.x, hand.x, share);
    wand.y = lerp(wand.y, hand.y, share);
  }
  const pace = hand && !world.still ? (wand.x - fromX) / Math.max(dt, 1e-3) : 0;
  wand.lean = lerp(wand.lean, clamp(pace / 2600, -0.22, 0.22), 1 - Math.exp(-9 * dt));
  wand.jet = clamp(wand.jet + (hand && wand.held > 0.5 ? 9 : -7) * dt, 0, 1);
}

/** The water that has run down rushes into the drain. */
function drain(world: World, dt: number) {
  'worklet';
  const { out } = world.runoff;
  let much = 0;
  for (let col = 0; col < out.length; col++) much += out[col];
  world.drained += much * dt;
  if (world.drained < 0.9) return;
  world.drained = 0;
  world.events.push({ what: 'drain', much: clamp(much / 6, 0, 1) });
}

/** How much of the place is clean, from 0 to 1. */
export function cleanShare({ parts }: World) {
  'worklet';
  let [left, whole] = [0, 0];
  for (let part = 0; part < parts.left.length; part++) {
    left += parts.left[part];
    whole += parts.whole[part];
  }
  return 1 - left / whole;
}

export function step(world: World, dt: number) {
  'worklet';
  const { wand, hand, place, coat, parts, clean, runoff, spray, tap } = world;
  world.time += dt;
  const before = shimmerAfter(world.idle, true);
  world.idle = hand || tap ? 0 : world.idle + dt;
  if (before === 0 && shimmerAfter(world.idle, true) > 0 && world.done === 0 && cleanShare(world) > 0.5)
    world.events.push({ what: 'left' });
  if (tap) {
    tap.since += dt;
    if (tap.since > TAP.seconds) take(world, tap.id, tap.x, tap.y);
  }
  const [fromX, fromY] = [wand.x, wand.y];
  carry(world, dt);
  if (hand && wand.jet > 0.1) {
    wash(world, dt, fromX, fromY);
    world.unkept += dt;
    const there = hand.left && Math.abs(hand.x - wand.x) + Math.abs(hand.y - wand.y) < 2;
    if (there) world.hand = undefined;
    if (there || world.unkept > KEEP_EVERY) keepWash(world);
  } else world.tears *= Math.exp(-9 * dt);
  let ending = world.done > 0 && world.done < 1;
  for (let part = 0; part < clean.length; part++) {
    const share = parts.left[part] / Math.max(1, parts.whole[part]);
    if (!clean[part] && share < DONE) comeClean(world, part);
    if (clean[part] && share > 0) ending = true;
  }
  lookAgain(world.pieces, coat);
  if (ending) {
    finish(world, dt);
    world.stale = true;
  }
  if (world.order.length === PARTS) end(world, dt);
  let bathing = false;
  for (const guest of guestsAt(world, hand && wand.jet > 0.1 ? wand : undefined)) {
    if (!guest.bathing) continue;
    bathing = true;
    splash(spray, guest.x, guest.y - 10, 14, dt, 0);
  }
  world.rings = lerp(world.rings, world.done > GATHERED ? (bathing ? 1 : 0.3) : 0.5, 1 - Math.exp(-3 * dt));
  stepSpray(spray, dt, (drop) => {
    'worklet';
    if (drop.x > 0 && drop.y > 0 && drop.x < place.width && drop.y < place.height) {
      pour(runoff, drop.x, drop.y, 0.012 * drop.size, drop.kind === 'bit' ? 0.01 * drop.size : 0);
    }
  });
  stepRunoff(runoff, dt);
  drain(world, dt);
}

/** The last of the dirt glints; and all that is left does, when nobody has touched it for a while. */
export const glintOf = (world: World) => {
  'worklet';
  if (world.done > 0) return 0;
  const share = cleanShare(world);
  return Math.max(smoothstep(0.88, 0.93, share), share > 0.5 ? shimmerAfter(world.idle, true) : 0);
};

/** Nothing moves, and no frame is needed until a finger comes. */
export const resting = ({ hand, tap, wand, runoff, spray, done, idle }: World) => {
  'worklet';
  if (hand || tap || wand.held > 0 || runoff.moving > 0 || spray.drops.length > 0) return false;
  return done === 0 ? !maybeShimmers(idle) : done > SITS;
};
