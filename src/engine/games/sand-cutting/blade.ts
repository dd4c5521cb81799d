import { clamp } from '@/kit/numbers/random';
import { crestOf, isWet } from './castles';
import { scatter } from './fall';
import { handOf } from './room';
import { type Piece, type Sand, WAIT, type Wish } from './world';

/** Whoever taps so quickly wants the whole cut. In seconds. */
const TAP = 0.24;
/** A wet layer holds until the hand has leant on the blade: half as far below it takes twice as long. In points times seconds. */
const HOLDS = 9;
/** Until then it sinks in by so much a second. */
const YIELDS = 20;
/** Cuts that wait their turn, as many as fingers can want. */
const MOST_WISHES = 9;
/** So far apart stand slices. */
const GAP = 8;
/** No slice is thinner. */
const THINNEST = 7;

/** A hand that has gone so far past the blade wanted to cut, however high it went. */
const ACROSS = 40;
/** Without a hand the blade hangs above the castle: so much of its length. */
const HANGS = 0.8;

/** The piece under a place, or the nearest one. */
function pieceNear({ pieces }: Sand, x: number) {
  'worklet';
  let near = pieces[0];
  let least = 1e4;
  for (const piece of pieces) {
    const far = Math.max(piece.from + piece.aside - x, x - piece.to - piece.aside);
    if (far < least) [near, least] = [piece, far];
  }
  return near;
}

/** Where the blade goes down for a finger: into a piece, if it is near one, and not so near its edge that nothing would be cut. */
function aim(sand: Sand, x: number) {
  'worklet';
  const { from, to, aside } = pieceNear(sand, x);
  const [left, right] = [from + aside + THINNEST + 1, to + aside - THINNEST - 1];
  return left > right || x < left - 18 || x > right + 18 ? x : clamp(x, left, right);
}

/** Whether a hand is in the sand, and not above it or beside it. */
function isIn({ pieces, castle }: Sand, x: number, y: number) {
  'worklet';
  return y < castle.high && pieces.some(({ from, to, aside }) => x > from + aside && x < to + aside);
}

function take(sand: Sand, { finger, x, y, left }: Wish) {
  'worklet';
  const piece = sand.pieces.find(({ from, to }) => x >= from && x <= to);
  Object.assign(sand.blade, {
    finger: left ? undefined : finger,
    held: 0,
    set: false,
    through: false,
    loose: left,
    toX: x + (piece?.aside ?? 0),
    to: left ? 0 : y,
  });
}

function wishFor(sand: Sand, wish: Wish) {
  'worklet';
  const { blade, wishes, events } = sand;
  if (blade.finger === undefined && !blade.loose) take(sand, wish);
  else if (wishes.length < MOST_WISHES) {
    wishes.push(wish);
    events.push({ what: 'waits' });
  }
}

/** A cut without a hand. */
export function wishCut(sand: Sand, x: number) {
  'worklet';
  wishFor(sand, { finger: -1, x: x - pieceNear(sand, x).aside, y: 0, left: true });
}

/** The finger comes down: the blade moves over to it, or comes as soon as it is free. It also waits for a mould that still lifts. On a bare heap a resting finger calls the mould. */
export function touchSand(sand: Sand, finger: number, px: number, py: number) {
  'worklet';
  const { pieces, events } = sand;
  if (!pieces.length) {
    sand.packing = true;
    return;
  }
  const { x, y } = handOf(sand.place, px, py);
  events.push({ what: 'touches' });
  wishFor(sand, { finger, x: x - pieceNear(sand, x).aside, y, left: false });
}

export function moveSand(sand: Sand, finger: number, px: number, py: number) {
  'worklet';
  const { blade, wishes, place, pieces } = sand;
  const { x, y } = handOf(place, px, py);
  if (blade.finger === finger) {
    // a hand that sweeps across is quicker than the blade, which goes in where the two met the sand
    if (blade.set || !isIn(sand, blade.toX, blade.to)) blade.toX = x;
    blade.to = y;
    return;
  }
  const wish = wishes.find((one) => one.finger === finger && !one.left);
  if (wish && pieces.length) Object.assign(wish, { x: x - pieceNear(sand, x).aside, y });
}

/** What was begun while the blade was still busy is done now. */
function takeUp(sand: Sand) {
  'worklet';
  const { blade, castle } = sand;
  blade.loose = false;
  blade.to = crestOf(castle) + WAIT;
  blade.toX = clamp(blade.x, -HANGS * castle.long, HANGS * castle.long);
  blade.set = false;
  const wish = sand.wishes.shift();
  if (wish) take(sand, wish);
}

export function leaveSand(sand: Sand, finger: number) {
  'worklet';
  const { blade, castle, wishes, pieces, events } = sand;
  if (!pieces.length) {
    if (sand.packing && sand.mould < 1 && !sand.lumps.length) events.push({ what: 'early' });
    sand.packing = false;
  }
  for (const wish of wishes) if (wish.finger === finger) wish.left = true;
  if (blade.finger !== finger) return;
  // more than halfway down is meant to be all the way
  const across = blade.set && Math.abs(blade.toX - blade.x) > ACROSS;
  blade.loose = !blade.through && (blade.held < TAP || blade.to < 0.5 * castle.high || across);
  blade.finger = undefined;
  blade.to = blade.loose ? 0 : crestOf(castle) + WAIT;
  if (!blade.loose) takeUp(sand);
}

const pieceAt = ({ pieces }: Sand, x: number) => {
  'worklet';
  return pieces.find(({ from, to, aside, lean }) => x > from + aside + THINNEST && x < to + aside - THINNEST && lean < 0.02);
};

function cutThrough(sand: Sand, piece: Piece) {
  'worklet';
  const { blade, events, pieces } = sand;
  const at = blade.x - piece.aside;
  // it may just have begun to lean
  const upright = { alone: 0, way: 0, lean: 0, spin: 0 } as const;
  const right: Piece = { ...piece, ...upright, id: ++sand.ids, from: at };
  Object.assign(piece, { ...upright, to: at, id: ++sand.ids });
  pieces.splice(pieces.indexOf(piece) + 1, 0, right);
  sand.parts = blade.x < 0 ? { id: piece.id, way: -1, left: GAP } : { id: right.id, way: 1, left: GAP };
  sand.fresh = true;
  events.push({ what: 'through' });
}

/** Moves a piece, and all that stands close behind it, as far as the plate has room. */
function shove(sand: Sand, first: number, by: number) {
  'worklet';
  const { pieces, castle } = sand;
  const way = by > 0 ? 1 : -1;
  let last = first;
  for (let k = first + way; pieces[k]; k += way) {
    const [here, there] = [pieces[last], pieces[k]];
    const gap = way > 0 ? there.from + there.aside - here.to - here.aside : here.from + here.aside - there.to - there.aside;
    if (gap > GAP + 1) break;
    last = k;
  }
  const end = pieces[last];
  if ((way > 0 ? end.to + end.aside : -end.from - end.aside) > castle.long + 46) return false;
  for (let k = first; k !== last + way; k += way) pieces[k].aside += by;
  sand.fresh = true;
  return true;
}

/** With a blade that has gone through, the hand pushes aside what stands there. */
function pushAside(sand: Sand, dt: number) {
  'worklet';
  const { blade, pieces } = sand;
  const push = clamp(blade.toX - blade.x, -260 * dt, 260 * dt);
  const way = push > 0 ? 1 : -1;
  if (Math.abs(push) < 0.01) return;
  const next = pieces.findIndex(({ from, to, aside }) => {
    'worklet';
    const far = way * ((way > 0 ? from : to) + aside - blade.x);
    return far > -3 && far < Math.abs(push);
  });
  if (next < 0 || shove(sand, next, push)) blade.x += push;
}

/** The steel is thin, but what it has parted stands a little apart, and shows its colours. */
function part(sand: Sand, dt: number) {
  'worklet';
  const { parts, pieces } = sand;
  if (!parts) return;
  const by = Math.min(parts.left, 90 * dt);
  const next = pieces.findIndex(({ id }) => id === parts.id);
  parts.left -= by;
  if (parts.left <= 0 || next < 0 || !shove(sand, next, parts.way * by)) sand.parts = undefined;
}

/** How far the blade gets in a wet layer, which gives way all at once. */
function leanOn(sand: Sand, by: number, dt: number) {
  'worklet';
  const { blade, castle, events } = sand;
  if (!isWet(castle, blade.y)) blade.pressed = 0;
  else if (blade.pressed < HOLDS) {
    blade.pressed += (blade.y - Math.max(0, blade.to)) * dt;
    if (blade.pressed < HOLDS) return Math.max(by, -YIELDS * dt);
    events.push({ what: 'gives' });
    for (let i = 0; i < 10; i++) scatter(sand, blade.x, blade.y, 0.9 * castle.deep, 0, 80);
  }
  return by;
}

export function moveBlade(sand: Sand, dt: number) {
  'worklet';
  const { blade, castle, events, wishes } = sand;
  const top = crestOf(castle) + 19;
  if (blade.finger !== undefined) blade.held += dt;
  part(sand, dt);
  if (!blade.set) {
    // first up, then over to its place
    const hangs = blade.finger === undefined && !blade.loose;
    const toX = hangs ? blade.toX : clamp(aim(sand, blade.toX), -castle.long - 50, castle.long + 50);
    if (blade.y > top - 4) blade.x += (toX - blade.x) * (1 - Math.exp(-28 * dt));
    if (blade.y > top - 4 && Math.abs(toX - blade.x) < 1) blade.set = !hangs;
  } else if (blade.through && blade.finger !== undefined) pushAside(sand, dt);
  const piece = pieceAt(sand, blade.x);
  const wants = clamp(blade.to, blade.set ? 0 : top + 2, top + WAIT - 19);
  let by = (wants - blade.y) * (1 - Math.exp(-26 * dt));
  const within = piece !== undefined && blade.y < castle.high + 14;
  if (by < 0 && within) {
    // grains give way in small jerks, and never faster than sand can
    const grip = 0.62 + 0.38 * Math.sin(blade.y * 0.9 + Math.sin(blade.y * 0.37) * 2);
    by = Math.max(by, (blade.loose ? -900 - 160 * wishes.length : -620) * grip * dt);
    by = leanOn(sand, by, dt);
    if (by < -0.05) events.push({ what: 'crunch', speed: -by / dt, high: clamp(blade.y / castle.high, 0, 1) });
  }
  blade.y += by;
  if (blade.y > 1.5 || !blade.set) return;
  if (!blade.through) {
    if (piece) cutThrough(sand, piece);
    else events.push({ what: 'plate' });
    blade.through = true;
  }
  if (blade.loose) takeUp(sand);
}

export function bladeRests({ blade, castle, wishes, parts }: Sand) {
  'worklet';
  const hangs = Math.abs(blade.y - crestOf(castle) - WAIT) < 0.5 && Math.abs(blade.x - blade.toX) < 0.5;
  return blade.finger === undefined && !blade.loose && !wishes.length && !parts && hangs;
}
