import { approach, towards } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { DRUM, GLASS, PHOTO } from './looks';
import { type Bit, freeStar, keptOf, LIGHTS, mirrorsFor, packed, reachOf, type World } from './tube';

const GRAVITY = 1500;
/** The drum is filled with oil, which turns along with it. */
const OIL = 5.5;
const STEP = 1 / 120;
/** Shards lie a little over each other. */
const SNUG = 0.8;
/** Faster the tube does not turn: bits that are pressed against its wall make no star. */
const FASTEST = 8;
export const MOST = 30;
/** Glass is what the light comes through, so the drawer never drives out all of it. */
export const MOST_THINGS = 16;
/** Into so many pieces a photograph breaks. */
const PIECES = 6;
/** So long a star throws its light on the wall, in seconds, before it moves into the window. */
const SHINES = 4.6;
/** And so long the other mirrors need to come. */
const MOVES = 1.8;
/** Somebody walks over the glass from the second star on, when it has been still for so long; and needs so long for it. */
const COMES_AFTER = 5;
const WALKS = 9;
const ROUND = 2 * Math.PI;

function newBit(world: World, kind: number, x: number): Bit {
  'worklet';
  const y = -DRUM / 2;
  const radius = kind < GLASS || kind >= PHOTO ? 14 + 11 * rand(world) : 21;
  return { kind, x, y, vx: 0, vy: 0, radius, turn: ROUND * rand(world), spin: 0, fromX: x, fromY: y };
}

/** When the drum is full, the oldest bit makes room: one from the drawer, if many of those lie there. */
function makeRoom({ bits }: World) {
  'worklet';
  if (bits.length < MOST) return;
  const things = bits.filter(({ kind }) => kind >= GLASS);
  bits.splice(things.length < MOST_THINGS ? 0 : bits.indexOf(things[0]), 1);
}

/** Drops something in from the drawer; a photograph breaks. */
export function dropBit(world: World, kind: number) {
  'worklet';
  const pieces = kind >= PHOTO ? PIECES : 1;
  for (let n = 0; n < pieces; n++) {
    makeRoom(world);
    world.bits.push(newBit(world, kind + n, pieces === 1 ? 0 : 16 * (n - 2.5)));
  }
  world.still = 0;
  world.calm = 0;
  world.events.push({ what: 'dropped', kind });
}

/** Presses the eyepiece: the star is kept, and its light falls on the wall. Pressed again, it moves into the window at once. */
export function pressEye(world: World) {
  'worklet';
  world.pressing = true;
  world.calm = 0;
  if (world.shines > 0) {
    world.shines = 0;
    world.events.push({ what: 'pressed' });
    return;
  }
  const { bits, turn, stars } = world;
  // What lies nearest to the corner of the mirrors is the heart of the star, and its chord.
  const near = bits.map(({ kind, x, y }) => ({ kind, far: (x + 30) ** 2 + (y - 50) ** 2 })).sort((a, b) => a.far - b.far);
  stars.push({ bits: packed(bits), turn, mirrors: Math.round(world.mirrors) });
  if (stars.length > LIGHTS) {
    const oldest = stars.shift();
    if (oldest) freeStar(oldest);
  }
  world.shown++;
  world.shines = SHINES;
  world.events.push({ what: 'star', kinds: near.slice(0, 5).map(({ kind }) => kind), kept: keptOf(world) });
}

/** Gives the tube a turn, for those who don't drag it. */
export function turnOn(world: World) {
  'worklet';
  world.calm = 0;
  world.spin = 5;
}

export function leanTube(world: World, lean: number) {
  'worklet';
  if (Math.abs(lean - world.lean) < 0.05) return;
  world.lean = lean;
  world.still = 0;
  world.calm = 0;
}

/** Keeps the bits out of each other and in the drum. */
function part({ bits, events, quiet }: World, first: boolean) {
  'worklet';
  for (let i = 0; i < bits.length; i++) {
    const a = bits[i];
    for (let j = i + 1; j < bits.length; j++) {
      const b = bits[j];
      const near = SNUG * (a.radius + b.radius);
      const dy = b.y - a.y;
      if (dy >= near || dy <= -near) continue;
      const dx = b.x - a.x;
      const square = dx * dx + dy * dy;
      if (square >= near * near) continue;
      const far = Math.sqrt(square) || 0.01;
      const nx = dx / far;
      const ny = dy / far;
      if (first) {
        const speed = (a.vx - b.vx) * nx + (a.vy - b.vy) * ny;
        if (speed > 60 && !quiet && events.length < 6) events.push({ what: 'clack', speed, kind: a.kind, x: a.x / DRUM });
        // what slides past turns them
        const slide = (a.vy - b.vy) * nx - (a.vx - b.vx) * ny;
        a.spin -= (0.12 * slide) / a.radius;
        b.spin -= (0.12 * slide) / b.radius;
      }
      const push = (0.9 * (near - far)) / (a.radius + b.radius);
      a.x -= nx * push * b.radius;
      a.y -= ny * push * b.radius;
      b.x += nx * push * a.radius;
      b.y += ny * push * a.radius;
    }
  }
  for (const bit of bits) {
    const far = Math.sqrt(bit.x * bit.x + bit.y * bit.y);
    const room = reachOf(bit.radius);
    if (far <= room) continue;
    const [nx, ny] = [bit.x / far, bit.y / far];
    const speed = bit.vx * nx + bit.vy * ny;
    if (first && speed > 60 && !quiet && events.length < 6) events.push({ what: 'clack', speed, kind: bit.kind, x: bit.x / DRUM });
    bit.x = nx * room;
    bit.y = ny * room;
  }
}

function fall(world: World, dt: number) {
  'worklet';
  const { bits, spin, lean, still } = world;
  // left alone, the oil thickens until nothing creeps any more
  const hold = Math.exp(-(OIL + 34 * still * still) * dt);
  const [across, down] = [GRAVITY * Math.sin(1.3 * lean), GRAVITY * Math.cos(1.3 * lean)];
  for (const bit of bits) {
    const wx = -spin * bit.y;
    const wy = spin * bit.x;
    bit.vx = wx + (bit.vx - wx) * hold + across * dt;
    bit.vy = wy + (bit.vy - wy) * hold + down * dt;
    bit.fromX = bit.x;
    bit.fromY = bit.y;
    bit.x += bit.vx * dt;
    bit.y += bit.vy * dt;
    bit.spin = spin + (bit.spin - spin) * hold;
    bit.turn += bit.spin * dt;
  }
  for (let round = 0; round < 3; round++) part(world, round === 0);
  for (const bit of bits) {
    bit.vx = (bit.x - bit.fromX) / dt;
    bit.vy = (bit.y - bit.fromY) / dt;
  }
}

function turnTube(world: World, dt: number) {
  'worklet';
  const { hand, events } = world;
  const before = world.turned;
  if (hand) {
    hand.seconds += dt;
    // the tube is heavy enough to smooth a hasty hand
    world.spin += (clamp(hand.way / dt, -FASTEST, FASTEST) - world.spin) * (1 - Math.exp(-28 * dt));
    hand.way = 0;
    if (Math.abs(world.spin) < 0.002) world.spin = 0;
  } else {
    world.spin *= Math.exp((world.steady ? -14 : -2.6) * dt);
    if (Math.abs(world.spin) < 0.02) world.spin = 0;
  }
  world.turn += world.spin * dt;
  world.turned += Math.abs(world.spin) * dt;
  if (before < 0.5 && world.turned >= 0.5) events.push({ what: 'turns' });
  if (Math.floor(before / ROUND) === Math.floor(world.turned / ROUND)) return;
  events.push({ what: 'round' });
  // Who has seen what it does gets more to put in.
  if (before < ROUND) events.push({ what: 'drawer' });
}

/** The light of a star goes out, and stays in the window. */
function glow(world: World, dt: number) {
  'worklet';
  const before = world.shines;
  world.shines = Math.max(0, before - dt);
  world.shine = approach(world.shine, world.shines > 0 ? 1 : 0, dt, world.shines > 0 ? 0.5 : 0.7);
  if (world.shines === 0) world.mirrors = towards(world.mirrors, mirrorsFor(world.shown), world.steady ? 1 : dt / MOVES);
  if (before === 0 || world.shines > 0) return;
  world.events.push({ what: 'dark', kept: keptOf(world) });
  if (world.stars.length === LIGHTS && world.shown % LIGHTS === 0) world.events.push({ what: 'window' });
}

export function stepTube(world: World, seconds: number) {
  'worklet';
  const dt = Math.min(seconds, 1 / 20);
  const { hand, bits, events } = world;
  world.time += dt;
  turnTube(world, dt);
  world.still = hand?.way || Math.abs(world.spin) > 0.02 ? 0 : Math.min(1, world.still + 0.6 * dt);
  if (world.calm < 0.5) {
    const steps = Math.max(1, Math.round(dt / STEP));
    for (let i = 0; i < steps; i++) fall(world, dt / steps);
  }
  world.press = approach(world.press, world.pressing ? 1 : 0, dt, 0.045);
  if (world.press > 0.9) world.pressing = false;
  glow(world, dt);
  world.drawer = approach(world.drawer, world.turned > ROUND ? 1 : 0, dt, 0.4);

  let moves = world.spin !== 0;
  for (const { vx, vy } of bits) if (vx * vx + vy * vy > 30) moves = true;
  const before = world.calm;
  const shining = world.shines > 0 || world.shine > 0 || world.mirrors % 1 > 0;
  world.calm = moves ? 0 : shining ? Math.min(1, before + dt) : before + dt;
  world.quiet = false;
  if (before < 0.5 && world.calm >= 0.5) events.push({ what: 'calm', kept: keptOf(world) });
  else if (moves && world.time > world.keptAt + 2) {
    world.keptAt = world.time;
    events.push({ what: 'kept', kept: keptOf(world) });
  }
  if (world.beetle >= 0) world.beetle = moves || world.beetle >= 1 ? -1 : world.beetle + dt / WALKS;
  else if (before < COMES_AFTER && world.calm >= COMES_AFTER && world.shown > 1 && !world.steady) {
    world.beetle = 0;
    events.push({ what: 'beetle' });
  }
}

export function resting({ calm, hand, carried, press, pressing, shine, shines, drawer, beetle, mirrors, turned, shown, steady }: World) {
  'worklet';
  return (
    calm > (shown > 1 && !steady ? COMES_AFTER + 0.1 : 0.5) &&
    !hand?.way &&
    !carried &&
    press === 0 &&
    !pressing &&
    shine === 0 &&
    shines === 0 &&
    beetle < 0 &&
    mirrors % 1 === 0 &&
    drawer === (turned > ROUND ? 1 : 0)
  );
}
