import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { isCalm, stepHeap, stir } from '../../shared/balls/balls';
import { fall } from './lift';
import { KINDS } from './looks';
import { movePaw } from './paw';
import { type Bouncer, type Bouncy, barsIn, floorOf, lyingIn, pourIn, ROOMS } from './room';
import { runOut, swim } from './water';

const STEP = 1 / 120;
/** Slower than that nobody sees a bounce: it would be lower than a fifth of a point. */
const LEAST = 14;
/** Balls that lie on each other keep still. */
const LEAST_BETWEEN = 45;
/** How far the plank leans at most. */
const MOST_TILT = 0.17;
const SILENCE = 0.7;

/** Where the floor is below a place, and how fast it goes down there. */
export function surfaceAt({ box, room, tilt, dip, dipAt }: Bouncy, x: number, out: { y: number; speed: number }) {
  'worklet';
  if (floorOf(room) !== 'skin') {
    const far = x - box.width / 2;
    out.y = box.floor + far * Math.tan(tilt.at);
    out.speed = far * tilt.speed;
    return;
  }
  const share = clamp(x < dipAt ? (x - box.left) / (dipAt - box.left) : (box.right - x) / (box.right - dipAt), 0, 1);
  out.y = box.floor + share * dip.at;
  out.speed = share * dip.speed;
}

/** The floor goes back to where it was, or follows the hand; the walls of the heap follow it. */
function moveFloor(world: Bouncy, dt: number) {
  'worklet';
  const { box, room, hand, tilt, dip, walls, heap, tips } = world;
  const pulled = hand?.holds === 'floor' ? hand : undefined;
  if (floorOf(room) !== 'skin') {
    const far = pulled ? pulled.x - box.width / 2 : 0;
    const arm = Math.abs(far) < 40 ? 40 * Math.sign(far || 1) : far;
    let to = pulled ? clamp((pulled.y - pulled.off - box.floor) / arm, -MOST_TILT, MOST_TILT) : 0;
    if (tips) to = MOST_TILT;
    // below the stairs it leans back, so that nobody leaves unasked
    else if (!pulled && room === 'stairs') to = -0.03;
    swing(tilt, to, dt, pulled || tips ? 16 : 11, pulled || tips ? 0.8 : 0.3);
    const [sin, cos] = [Math.sin(tilt.at), Math.cos(tilt.at)];
    for (let n = 2; n < 4; n++) {
      walls[n].nx = -sin;
      walls[n].ny = cos;
      walls[n].far = -sin * (box.width / 2) + cos * box.floor;
    }
  } else {
    // pulled down beside the open flap, the skin slopes out of the room
    const out = world.flap > 0.9 && (tips || (pulled && pulled.x > 0.62 * box.width));
    if (out) world.dipAt = box.right + 50;
    else if (pulled || world.dipAt > box.right) world.dipAt = clamp(pulled?.x ?? 0, box.left + 12, box.right - 12);
    // the skin gives way less and less
    const wish = tips ? 90 : pulled ? Math.max(0, pulled.y - pulled.off - box.floor) : 0;
    swing(dip, 52 * box.scale * (1 - Math.exp(-wish / 60)), dt, pulled || tips ? 24 : 42, pulled || tips ? 0.8 : 0.16);
    for (let n = 2; n < 4; n++) {
      const end = n === 2 ? box.left : box.right;
      const [dx, dy] = n === 2 ? [world.dipAt - end, dip.at] : [end - world.dipAt, -dip.at];
      const long = Math.sqrt(dx * dx + dy * dy);
      walls[n].nx = -dy / long;
      walls[n].ny = dx / long;
      walls[n].far = walls[n].nx * end + walls[n].ny * box.floor;
    }
    if (out) Object.assign(walls[3], walls[2]);
  }
  for (const touch of heap.touches) {
    if (!touch.wall) continue;
    touch.nx = touch.wall.nx;
    touch.ny = touch.wall.ny;
  }
}

/** A floor that comes up takes along what lies on it, and throws it if it is quick. */
function throwUp(world: Bouncy) {
  'worklet';
  const { heap } = world;
  const under = { y: 0, speed: 0 };
  for (const ball of heap.balls) {
    surfaceAt(world, ball.x, under);
    const room = under.y - ball.y - ball.radius;
    if (room > 0.6) continue;
    if (room < -0.5) ball.y += room + 0.5;
    if (under.speed < -20 && ball.vy > under.speed) ball.vy = under.speed;
  }
}

/** Each bounce keeps a fixed share of the speed: so the last ball patters faster and faster, and nobody stops it. */
function bounce(world: Bouncy) {
  'worklet';
  const { heap, events, room, dip, walls, rings } = world;
  for (const { a, b, wall, bar, nx, ny, met } of heap.touches) {
    if (met < (b ? LEAST_BETWEEN : LEAST)) continue;
    const one = a as Bouncer;
    const other = b as Bouncer | undefined;
    const onFloor = wall !== undefined && ny > 0.5;
    const drum = onFloor && room === 'drum';
    const bell = bar && room === 'bells' ? heap.bars.indexOf(bar) : -1;
    const keeps = other ? 0.85 * Math.min(KINDS[one.kind].bounce, KINDS[other.kind].bounce) : KINDS[one.kind].bounce + (drum ? 0.05 : 0);
    const lightA = 1 / (a.radius * a.radius);
    const lightB = b ? 1 / (b.radius * b.radius) : 0;
    // in the step of the blow it may still be on its way: what counts is how fast it leaves
    const left = (a.vx - (b?.vx ?? 0)) * nx + (a.vy - (b?.vy ?? 0)) * ny;
    const push = Math.max(0, Math.min(0.97, keeps) * met + left) / (lightA + lightB);
    a.vx -= lightA * push * nx;
    a.vy -= lightA * push * ny;
    if (b) {
      b.vx += lightB * push * nx;
      b.vy += lightB * push * ny;
    }
    if (drum && met > 60 && world.hand?.holds !== 'floor' && wall === walls[2]) {
      world.dipAt = clamp(one.x, world.box.left + 12, world.box.right - 12);
      dip.speed += Math.min(160, (met * one.radius) / 140);
    }
    for (const ball of other ? [one, other] : [one]) {
      if (met < 90 || (ball.since < 0.05 && ball.flat > met / 4200)) continue;
      ball.flat = Math.min(0.3, met / 4200);
      ball.pressed = Math.atan2(ny, nx);
      ball.since = 0;
    }
    const hard = Math.min(1, met / 1300);
    if (bell >= 0 && met > 40) {
      rings[bell] = Math.max(rings[bell], hard);
      events.push({ what: 'rings', bell, hard });
    } else if (events.length < 9) events.push({ what: 'bounce', kind: one.kind, hard, floor: onFloor });
  }
}

/** What is in the hand swarms around the finger. */
function carry({ hand }: Bouncy) {
  'worklet';
  if (!hand) return;
  for (const ball of hand.balls) {
    ball.vx += 0.3 * (13 * (hand.x - ball.x) - ball.vx);
    ball.vy += 0.3 * (13 * (hand.y - ball.y) - ball.vy) - 14;
  }
}

/** The ceiling, the wall above the open flap, and those that are out. */
function hem(world: Bouncy) {
  'worklet';
  const { box, heap, flap, events } = world;
  const { balls } = heap;
  for (let n = balls.length - 1; n >= 0; n--) {
    const ball = balls[n];
    if (ball.y - ball.radius < box.top && ball.vy < 0) {
      if (ball.vy < -120) events.push({ what: 'bounce', kind: ball.kind, hard: Math.min(1, -ball.vy / 1300), floor: false });
      ball.vy *= -0.6;
    }
    if (flap < 0.9) continue;
    const high = ball.y < box.floor - box.flap;
    if (high && ball.x + ball.radius > box.right && ball.x < box.right) {
      ball.x = box.right - ball.radius;
      if (ball.vx > 0) ball.vx *= -0.6;
    }
    if (ball.x < box.right + 1.3 * ball.radius) continue;
    balls.splice(n, 1);
    events.push({ what: 'through', left: balls.length, kind: ball.kind });
  }
}

/** The next room slides in. */
function enter(world: Bouncy) {
  'worklet';
  const { heap, walls, box } = world;
  world.round++;
  world.room = ROOMS[world.round % ROOMS.length];
  world.silence = -1;
  world.tossed = false;
  world.tips = false;
  world.flap = 0;
  world.pan = box.still ? 0 : 1;
  world.hand = undefined;
  world.paw = undefined;
  world.tilt = { at: 0, speed: 0 };
  world.dip = { at: 0, speed: 0 };
  world.level = 1;
  world.drains = 0;
  world.storey = 3;
  world.fallen = 0;
  walls[1].far = box.right;
  heap.bars = barsIn(world);
  heap.touches = [];
  pourIn(world, 0.7);
  stir(heap);
  const { round, seed } = world;
  world.events.push({ what: 'room', round, kept: { round, seed, lying: [], storey: 3, open: false, touched: false } });
}

/** Silence after a toss opens the flap; when all have rolled out, the next room comes. */
function goOn(world: Bouncy, dt: number) {
  'worklet';
  const { heap, events, walls, room, storey } = world;
  if (world.tossed && world.silence < 0 && !world.hand && world.drains === 0 && isCalm(heap)) {
    world.silence = 0;
    // a lift opens on the ground
    const open = room !== 'lift' || storey === 0;
    events.push({ what: 'still', kept: { lying: lyingIn(world), open } });
    if (!open) {
      world.silence = -1;
      world.tossed = false;
    }
  }
  if (world.silence >= 0 && world.silence < SILENCE) {
    world.silence += dt;
    if (world.silence >= SILENCE) events.push({ what: 'opens' });
  }
  if (world.silence >= SILENCE && room !== 'bath' && world.flap < 1) {
    world.flap = approach(world.flap, 1, dt, 0.16);
    if (world.flap > 0.9) walls[1].far = 1e6;
    if (world.flap === 1) {
      // bells draw back into the wall, with whatever lay on them
      if (room === 'bells') heap.bars = [];
      stir(heap);
    }
  }
  if (heap.balls.length === 0) enter(world);
  world.pan = approach(world.pan, 0, dt, 0.2);
}

function settle(world: Bouncy) {
  'worklet';
  const { heap, lean } = world;
  const { balls } = heap;
  moveFloor(world, STEP);
  throwUp(world);
  const still = isCalm(heap);
  for (const ball of balls) {
    ball.since += STEP;
    // only a heap that creeps gets tired, never a ball that bounces
    if (Math.abs(ball.vx) + Math.abs(ball.vy) > 40) heap.age = 0;
    if (ball.waits > 0) {
      ball.waits -= STEP;
      ball.vx *= 0.999;
      ball.y = world.box.top - ball.radius - 4;
      ball.vy = 60;
      heap.calm = 0;
    } else if (!still) ball.vx += lean * heap.gravity * STEP;
  }
  if (world.drains > 0) return;
  if (world.room === 'bath' && !still) swim(world, STEP);
  carry(world);
  stepHeap(heap, STEP + 1e-9);
  if (!still) bounce(world);
  hem(world);
}

export function resting({
  paw,
  heap,
  hand,
  tilt,
  dip,
  pan,
  silence,
  tossed,
  flap,
  room,
  rough,
  drains,
  falls,
  tips,
  rings,
  crack,
}: Bouncy) {
  'worklet';
  if (paw || hand || pan > 0 || tilt.speed !== 0 || dip.speed !== 0 || drains > 0 || falls > 0 || tips || !isCalm(heap)) return false;
  if (rough > 0 || crack > 0 || rings.some((ring) => ring > 0)) return false;
  return !tossed || (silence >= SILENCE && (flap === 1 || room === 'bath'));
}

export function stepBouncy(world: Bouncy, dt: number) {
  'worklet';
  if (resting(world)) return;
  const { hand, heap, rings } = world;
  world.seconds += dt;
  if (hand) {
    stir(heap);
    hand.vx = approach(hand.vx, 0, dt, 0.09);
    hand.vy = approach(hand.vy, 0, dt, 0.09);
  }
  if (world.tips) stir(heap);
  for (let n = 0; n < rings.length; n++) rings[n] = approach(rings[n], 0, dt, 0.25);
  if (world.room === 'bath') runOut(world, dt);
  fall(world, dt);
  world.due = Math.min(world.due + dt, 6 * STEP);
  for (; world.due >= STEP; world.due -= STEP) settle(world);
  movePaw(world, dt);
  goOn(world, dt);
}

/** The phone leans: from -1, to the left, to 1. */
export function leanBouncy(world: Bouncy, lean: number) {
  'worklet';
  if (Math.abs(world.lean - lean) < 0.02) return;
  world.lean = lean;
  stir(world.heap);
}

/** A first look at what comes next, until somebody touches something. */
export function openCrack(world: Bouncy) {
  'worklet';
  if (world.flap === 0 && world.room !== 'bath') world.crack = 1;
}
