import { approach } from '@/kit/numbers/motion';
import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { burst } from './flight';
import { countOf, homeOf, kindOf, PUP_SEAT, SEAT, type Spot, treeOf } from './gardens';
import { HEAP } from './heap';
import { ballOf, crownOf, findsOf, hangingIn, type World } from './world';

/** So many of the leaves must lie in the heap: then the dog comes, once the rake has rested for so long. */
export const ENOUGH = 0.9;
const WAITS = 1.1;
/** Seconds of his run, until the last leaf has come down, and for how long he stays under the leaves. */
const RUN = 1.25;
const FLIGHT = 4.4;
const HIDES = 2.2;
/** Points a second. */
const SPEED = 250;
/** From so many on, the wind helps with those that are left: soon with the last, later with a third. */
export const ALMOST = 0.62;
const LAST = 0.82;
const WIND = 3;
const LATE = 7;
const GUST = 0.8;
/** The pup leaps when the heap is so large, once and then again, if nobody rakes. */
export const TEMPTS = [0.42, 0.7];
const HOP = 0.8;
/** Where he holds a ball, from his feet. */
const MUZZLE = { x: 49, y: 26 };
const PEEPS = 1.7;
const TROTS = 0.9;

function enter(world: World, phase: World['phase']) {
  'worklet';
  world.phase = phase;
  world.since = 0;
}

/** He runs in a wide bow around the heap, which he is saving. Tells whether he is there. */
function runTo({ dog, heap }: World, { x, y }: Spot, dt: number, spares: boolean) {
  'worklet';
  const [dx, dy] = [x - dog.x, y - dog.y];
  const far = Math.hypot(dx, dy);
  const step = SPEED * dt;
  dog.does = 'runs';
  dog.up = 0;
  if (far <= step + 1) {
    dog.x = x;
    dog.y = y;
    return true;
  }
  let [wayX, wayY] = [dx / far, dy / far];
  const [outX, outY] = [dog.x - heap.x, dog.y - heap.y];
  const out = Math.max(1, Math.hypot(outX, outY));
  const wide = spares && heap.share > 0.3 ? Math.min(HEAP + 14, Math.hypot(x - heap.x, y - heap.y) - 4) : 0;
  if (wide > 0 && out < wide + 26 && wayX * outX + wayY * outY < 0) {
    const side = -outY * wayX + outX * wayY >= 0 ? 1 : -1;
    const away = clamp((wide - out) / 20, -0.5, 1);
    wayX = (-outY * side + away * outX) / out;
    wayY = (outX * side + away * outY) / out;
  }
  dog.x = clamp(dog.x + wayX * step, -168, 168);
  dog.y = clamp(dog.y + wayY * step, -250, 262);
  if (Math.abs(wayX) > 0.2) dog.face = wayX < 0 ? -1 : 1;
  return false;
}

/** Whatever he runs for on his own. */
function errands(world: World, dt: number) {
  'worklet';
  const { dog, ball, heap, events } = world;
  if (dog.errand === 'ball') {
    if (!runTo(world, ball, dt, true)) return;
    ball.vx = 0;
    ball.vy = 0;
    dog.errand = 'back';
  } else if (dog.errand === 'back') {
    // he stops beside it, on the side from which he comes
    const side = dog.x > ball.backX ? 1 : -1;
    const there = runTo(world, { x: ball.backX + MUZZLE.x * side, y: ball.backY - 4 }, dt, true);
    ball.x = dog.x + MUZZLE.x * dog.face;
    ball.y = dog.y - MUZZLE.y;
    if (!there) return;
    ball.x = ball.backX;
    ball.y = ball.backY;
    dog.errand = 'home';
    events.push({ what: 'fetched' });
  } else if (dog.errand === 'home') {
    if (!runTo(world, SEAT, dt, true)) return;
    dog.errand = undefined;
    dog.does = 'sits';
    dog.face = -1;
  } else if (dog.errand === 'heap') {
    if (!runTo(world, heap, dt, false)) return;
    dog.errand = undefined;
    dog.does = 'lies';
    dog.face = -1;
    world.stirred = 1;
  }
}

/** What is left elsewhere is blown to the heap, a third at a time. */
function blow(world: World, gust: number) {
  'worklet';
  const { x, y, vx, vy, rises, heap, count, place, events } = world;
  for (let i = gust % 3; i < count; i += 3) {
    const [dx, dy] = [heap.x - x[i], heap.y - y[i]];
    if (Math.hypot(dx, dy) < HEAP - 8) continue;
    rises[i] = place.still ? 30 : 130 + 50 * rand(world);
    const push = place.still ? 5 : 1.9;
    vx[i] = push * dx;
    vy[i] = push * dy;
  }
  world.stirred = 1;
  world.changed = true;
  if (gust === 0) events.push({ what: 'breeze' });
}

/** The next garden, in which the leaves have just come down. */
function arrive(world: World) {
  'worklet';
  const { dog, hand } = world;
  const round = world.round + 1;
  const kind = kindOf(round);
  world.round = round;
  world.kind = kind;
  world.tree = treeOf(round);
  world.count = kind === 'shadow' ? 0 : countOf(kind);
  world.finds = findsOf(round, 0);
  world.ball = ballOf(kind);
  world.crown = crownOf(kind, countOf(kind) - world.count);
  world.water.spin = 0;
  world.heap.share = 0;
  world.stirred = 1;
  world.changed = false;
  const home = homeOf(kind);
  dog.x = home.x;
  dog.y = home.y;
  dog.does = kind === 'bed' ? 'lies' : 'sits';
  dog.face = -1;
  dog.waits = 0;
  world.pup = { ...PUP_SEAT, up: 0, face: -1, does: 'sits', since: 0, leaps: 0 };
  hand.away = 0;
  hand.played = hand.down;
  enter(world, 'raking');
  world.events.push({ what: 'landed' });
}

function leap(world: World) {
  'worklet';
  burst(world);
  enter(world, 'flies');
  world.events.push({ what: 'leaps', wet: world.kind === 'pond', kept: { round: world.round + 1, lies: [], seen: 0 } });
}

/** He waits for as long as one wants to rake; then he takes a run. */
function waitFor(world: World, dt: number) {
  'worklet';
  const { dog, heap, hand, events, kind, pup } = world;
  dog.wag = approach(dog.wag, smoothstep(0.5, ENOUGH, heap.share), dt, 0.6);
  if (dog.errand) return errands(world, dt);
  if (hand.down || hand.holds || !hand.played || pup.does !== 'sits' || hangingIn(world)) {
    dog.waits = 0;
    return;
  }
  if (heap.share < ENOUGH) {
    dog.waits = 0;
    if (heap.share < ALMOST) return;
    const since = hand.away - (heap.share > LAST ? WIND : LATE);
    if (since >= 0 && Math.floor(since / GUST) !== Math.floor((since - dt) / GUST)) blow(world, Math.floor(since / GUST));
    return;
  }
  if (hand.away < WAITS) return;
  if (kind !== 'bed') {
    enter(world, 'runs');
    events.push({ what: 'runs' });
    return;
  }
  if (Math.hypot(dog.x - heap.x, dog.y - heap.y) > 62) {
    // the heap is elsewhere: then he has to go there
    dog.errand = 'heap';
    events.push({ what: 'moves' });
    return;
  }
  if (dog.waits === 0) events.push({ what: 'buried' });
  dog.waits += dt;
  if (dog.waits > HIDES) leap(world);
}

/** The small one can't wait. He leaps into the heap when nobody rakes, and it only grows a little broader. */
function tempt(world: World, dt: number) {
  'worklet';
  const { pup, heap, hand, x, y, vx, vy, rises, tumble, count, place, events } = world;
  pup.since += dt;
  if (pup.does === 'sits') {
    if (hand.down || hand.away < 0.5 || !hand.played || pup.leaps >= TEMPTS.length || heap.share < TEMPTS[pup.leaps]) return;
    pup.leaps++;
    pup.since = 0;
    pup.does = 'runs';
  } else if (pup.does === 'runs' || pup.does === 'leaps') {
    const k = Math.min(1, pup.since / HOP);
    pup.does = k < 0.45 ? 'runs' : 'leaps';
    pup.face = heap.x < PUP_SEAT.x ? -1 : 1;
    pup.x = lerp(PUP_SEAT.x, heap.x, k);
    pup.y = lerp(PUP_SEAT.y, heap.y + 4, k);
    pup.up = k < 0.45 ? 3 * Math.abs(Math.sin(24 * k)) : 62 * Math.sin(Math.PI * clamp((k - 0.45) / 0.6, 0, 1)) + 0.5 * heap.high;
    if (k < 1) return;
    pup.does = 'peeps';
    pup.since = 0;
    pup.up = 0;
    events.push({ what: 'pup' });
    for (let i = 0; i < count; i++) {
      const [dx, dy] = [x[i] - heap.x, y[i] - heap.y];
      const far = Math.hypot(dx, dy);
      if (far > 64) continue;
      rises[i] = place.still ? 0 : 90 + 190 * rand(world);
      vx[i] = 2.2 * dx + 120 * (rand(world) - 0.5);
      vy[i] = 2.2 * dy + 120 * (rand(world) - 0.5);
      tumble[i] = 6 * rand(world);
    }
    world.stirred = 1;
    world.changed = true;
  } else {
    const k = Math.min(1, (pup.since - PEEPS) / TROTS);
    if (k < 0) return;
    pup.does = k < 1 ? 'trots' : 'sits';
    pup.x = lerp(heap.x, PUP_SEAT.x, k);
    pup.y = lerp(heap.y, PUP_SEAT.y, k);
    pup.face = k < 1 && heap.x < PUP_SEAT.x ? 1 : -1;
  }
}

/** What the two do, or one of them. */
export function watch(world: World, dt: number) {
  'worklet';
  const { dog, pup, heap, phase, since, round } = world;
  if (phase === 'raking') {
    waitFor(world, dt);
    if (world.kind === 'pup' && world.phase === 'raking') tempt(world, dt);
    return;
  }
  if (phase === 'runs') {
    const k = since / RUN;
    dog.face = heap.x < SEAT.x - 10 ? -1 : 1;
    dog.does = k < 0.5 ? 'runs' : 'leaps';
    dog.x = lerp(SEAT.x, heap.x, k);
    dog.y = lerp(SEAT.y, heap.y + 6, smoothstep(0, 1, k));
    dog.up = k < 0.5 ? 4 * Math.abs(Math.sin(20 * k)) : 86 * Math.sin(Math.PI * clamp((k - 0.5) / 0.56, 0, 1)) + heap.high * 0.5;
    if (k >= 1) leap(world);
    return;
  }
  const home = homeOf(kindOf(round + 1));
  // where nothing comes down he sits on the bare lawn, and shakes himself
  dog.does = since >= 3.1 ? 'runs' : kindOf(round + 1) === 'shadow' ? 'sits' : 'peeps';
  if (since <= dt + 0.001) {
    dog.x = heap.x;
    dog.y = heap.y + 6;
  }
  dog.up = 0;
  if (dog.does === 'runs') {
    const k = smoothstep(3.1, FLIGHT, since);
    dog.face = home.x > heap.x ? 1 : -1;
    dog.x = lerp(heap.x, home.x, k);
    dog.y = lerp(heap.y + 6, home.y, k);
  }
  if (since - dt < 1 && since >= 1) world.events.push({ what: 'peeps', wet: world.kind === 'pond' });
  // the small one has seen enough for today
  if (since > 2) {
    pup.does = 'trots';
    pup.face = 1;
    pup.x += 190 * dt;
  }
  if (since >= FLIGHT) arrive(world);
}
