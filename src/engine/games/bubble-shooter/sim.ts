import { clamp, lerp } from '@/kit/numbers/random';
import { isCalm, stepHeap } from '../../shared/balls/balls';
import { homeX, homeY } from './ceiling';
import { burnFuses, dropOne, letFall, lower, nestle, refill, SMALL, swingAll } from './chandelier';
import { bestShot, MOST_TURN, metAfter, SLIM } from './shots';
import { type Fallen, LAMPS, type Soap, type World } from './world';

const STEP = 1 / 240;
const MOST_STEPS = 12;
/** A shorter touch is a tap: nobody has aimed yet. */
const TAP = 0.13;
const [SOFT, HARD] = [620, 1300];
/** A breath lasts so many seconds; a longer one is too much for the skin. */
const BREATH = 1.7;
const TOO_MUCH = 2.6;
/** So many bubbles soap takes in before it turns back. */
const MOUTHFUL = 4;

/** So many lamps have room on one garland. */
const ON_ONE = 14;

/** How the lamps of the end hang: on so many garlands, each in two or three bows. */
export function garlandsOf({ heap }: World) {
  'worklet';
  return Math.max(1, Math.ceil((heap.balls.length - 1) / ON_ONE));
}

/** The wire of a garland, from 0 at its left end to 1 at its right one. */
export function wireY({ place }: World, garland: number, along: number) {
  'worklet';
  const bows = 2 + (garland % 2);
  const t = (bows * along) % 1;
  return (
    place.ceiling + place.height * (0.05 + 0.15 * garland + (0.26 / bows) * 4 * t * (1 - t) * (0.85 + 0.15 * Math.sin(5 * along + garland)))
  );
}

/** Where on its wire a lamp hangs. */
export function alongOf(world: World, n: number) {
  'worklet';
  const garlands = garlandsOf(world);
  const lamps = Math.ceil((world.heap.balls.length - 1) / garlands);
  return lerp(0.06, 0.94, (Math.floor(n / garlands) + 0.5) / lamps);
}

function fly(world: World, dt: number) {
  'worklet';
  const { flying, place } = world;
  if (!flying) return;
  const r = SLIM * place.radius;
  flying.x += flying.vx * dt;
  flying.y += flying.vy * dt;
  if (flying.x < r || flying.x > place.width - r) {
    flying.x = clamp(flying.x, r, place.width - r);
    flying.vx = -flying.vx;
  }
  const pace = Math.hypot(flying.vx, flying.vy);
  const near = metAfter(world.hung, place, flying.x, flying.y, flying.vx / pace, flying.vy / pace);
  if (near > pace * dt && flying.y > homeY(place, 0)) return;
  world.flying = undefined;
  nestle(world, flying.colour, flying.x, flying.y, flying.vx, flying.vy);
}

function endSoap(world: World, soap: Soap) {
  'worklet';
  world.pops.push({ x: soap.x, y: soap.y, size: soap.size, colour: -1, age: 0, seed: world.seconds });
  for (const { colour, x, y } of soap.load) dropOne(world, colour, soap.x + x, soap.y + y, 0.5 * x, 20);
  world.events.push({ what: 'soapburst' });
  world.soap = undefined;
  world.finger = undefined;
}

/** A breath makes it grow. The skin trembles before it gives way. */
function blow(world: World, soap: Soap) {
  'worklet';
  const { radius, from } = world.place;
  const age = world.finger?.since ?? 0;
  soap.size = radius * lerp(0.9, 2.7, Math.min(1, age / BREATH) ** 0.6);
  soap.x = from.x + 0.12 * soap.size * Math.sin(world.aim.turn);
  soap.y = from.y + 0.6 * radius - soap.size;
  soap.wobble = clamp((age - BREATH) / (TOO_MUCH - BREATH), 0.15, 1);
  if (age > TOO_MUCH) endSoap(world, soap);
}

/** What it holds gathers at the bottom of it, and keeps a little room. */
function carry({ load, size }: Soap, radius: number, dt: number) {
  'worklet';
  const most = size - 0.72 * radius;
  for (const one of load) {
    const out = Math.hypot(one.x, one.y);
    const back = out > most ? 1 - (1 - most / out) * 6 * dt : 1;
    one.x *= back;
    one.y = one.y * back + 18 * dt;
    for (const other of load) {
      const [dx, dy] = [other.x - one.x, other.y - one.y];
      const far = Math.hypot(dx, dy) || 1;
      const over = 1.5 * radius - far;
      if (other === one || over <= 0) continue;
      one.x -= (dx / far) * over * 5 * dt;
      one.y -= (dy / far) * over * 5 * dt;
    }
  }
}

/** It presses in among the glass until it holds a few, and closes behind them. */
function takeIn(world: World, soap: Soap, dt: number) {
  'worklet';
  const { place, hung, events } = world;
  const { radius, ceiling } = place;
  let held = 0;
  let left = 0;
  for (let cell = 0; cell < hung.length; cell++) {
    const one = hung[cell];
    if (!one) continue;
    const far = Math.hypot(homeX(place, cell) + one.x - soap.x, homeY(place, cell) + one.y - soap.y);
    left++;
    if (far < soap.size - 0.5 * radius) held++;
    if (far > soap.size + 0.8 * radius) continue;
    one.vy -= 260 * dt;
    one.rings = Math.max(one.rings, 0.3);
    soap.wobble = Math.max(soap.wobble, 0.7);
    soap.vy = Math.max(soap.vy, -42);
  }
  if (soap.y - soap.size > ceiling && (held === 0 || held < Math.min(left, MOUTHFUL))) return;
  hung.forEach((one, cell) => {
    if (!one) return;
    const [x, y] = [homeX(place, cell) + one.x - soap.x, homeY(place, cell) + one.y - soap.y];
    if (Math.hypot(x, y) > soap.size + 0.15 * radius) return;
    soap.load.push({ colour: one.colour, x, y });
    hung[cell] = undefined;
  });
  soap.phase = 'sinks';
  soap.wobble = 1;
  events.push({ what: 'taken' });
  letFall(world);
}

/** Soap on the ring, then in the air: it rises, takes in what it meets, and sinks under the load. */
function stepSoap(world: World, soap: Soap, dt: number) {
  'worklet';
  const { place, seconds, aim } = world;
  const { width, stone, radius } = place;
  soap.wobble *= Math.exp(-dt / 0.9);
  if (soap.phase === 'blown') return blow(world, soap);
  const up = soap.phase === 'rises';
  // Down it goes beside the stone.
  const aside = up ? 60 * Math.sin(aim.turn) : 0.4 * (width * (soap.x < width / 2 ? 0.2 : 0.8) - soap.x);
  soap.vx += (aside + 14 * Math.sin(1.7 * seconds) - soap.vx) * 1.6 * dt;
  soap.vy += ((up ? -150 : 34 + 13 * soap.load.length) - soap.vy) * (up ? 2.4 : 1.1) * dt;
  soap.x = clamp(soap.x + soap.vx * dt, soap.size, width - soap.size);
  soap.y += soap.vy * dt;
  carry(soap, radius, dt);
  if (up) takeIn(world, soap, dt);
  else if (soap.y + soap.size > stone.y - 0.4 * stone.radius) endSoap(world, soap);
}

/** The ball leans after the finger in its ring, and rolls back. */
function sit(world: World, dt: number) {
  'worklet';
  const { seat, finger, place, aim } = world;
  const { radius } = place;
  const held = finger && finger.since > TAP;
  const low = finger && finger.y > place.from.y + 6;
  const toX = held ? (low ? clamp((finger.x - place.from.x) / 140, -0.35, 0.35) : -0.24 * Math.sin(aim.turn)) * radius : 0;
  const toY = held && !low ? 0.2 * radius * Math.cos(aim.turn) : 0;
  seat.vx += ((toX - seat.x) * 420 - 13 * seat.vx) * dt;
  seat.vy += ((toY - seat.y) * 420 - 13 * seat.vy) * dt;
  seat.x += seat.vx * dt;
  seat.y += seat.vy * dt;
}

function follow(world: World, dt: number) {
  'worklet';
  const { finger, aim, place } = world;
  let sure = 0;
  if (finger) {
    finger.since += dt;
    finger.pace *= Math.exp(-dt / 0.09);
    if (finger.y < place.from.y - 6 && finger.since > TAP) {
      const wanted = clamp(Math.atan2(finger.x - place.from.x, place.from.y - finger.y), -MOST_TURN, MOST_TURN);
      aim.turn = lerp(aim.turn, wanted, aim.sure < 0.05 ? 1 : 1 - Math.exp(-dt / 0.035));
      sure = 1;
    }
  }
  aim.sure = lerp(aim.sure, sure, 1 - Math.exp(-dt / 0.06));
  if (aim.sure < 0.01) aim.sure = 0;
}

/** When nothing hangs any more, all that fell floats up again and becomes light. */
function hangLamps(world: World, dt: number) {
  'worklet';
  const { heap, bare, place } = world;
  for (let n = 1; n < heap.balls.length; n++) {
    const one = heap.balls[n];
    const turn = clamp((bare - 1.6 - 0.09 * one.to) / 2.4, 0, 1);
    if (turn === 0) continue;
    const soft = 1 - Math.exp(-dt / lerp(0.9, 0.32, turn));
    const along = alongOf(world, one.to);
    one.x = lerp(one.x, along * place.width, soft);
    one.y = lerp(one.y, wireY(world, one.to % garlandsOf(world), along) + one.radius, soft * (0.4 + 0.6 * turn));
    one.radius = lerp(one.radius, 0.62 * place.radius, soft);
    one.light = clamp((bare - 3.4 - 0.07 * one.to) / 1.2, 0, 1);
  }
}

/** Each gets the lamp that lies above it, so that no two cross. */
function chooseLamps({ heap }: World) {
  'worklet';
  const order = heap.balls.slice(1).sort((a, b) => a.x - b.x);
  order.forEach((one, n) => {
    one.to = n;
  });
}

function settleHeap(world: World, dt: number) {
  'worklet';
  const { heap, place, events } = world;
  if (world.bare > 1.5) return hangLamps(world, dt);
  const [stone] = heap.balls;
  if (isCalm(heap)) return;
  for (let n = 1; n < heap.balls.length; n++) {
    const one = heap.balls[n];
    one.radius = lerp(one.radius, SMALL * place.radius, 1 - Math.exp(-dt / 0.45));
  }
  stepHeap(heap, dt);
  // The stone does not give way; the floor carries it.
  stone.x = place.stone.x;
  stone.vx = 0;
  stone.spin = 0;
  for (const { a, b, met } of heap.touches) {
    if (met < 190 || events.length > 6) continue;
    const one = (a === stone ? b : a) as Fallen | undefined;
    if (one) events.push({ what: 'chime', colour: one.colour, high: clamp(met / 900, 0, 1) });
  }
}

/** What hangs, and what has fallen, is where it goes on. The last ball that one hangs ends that round. */
function tellAll(world: World) {
  'worklet';
  const { hung, heap, queue, kind, events } = world;
  world.told = true;
  const hanging = hung.map((one) => (one ? one.colour : -1));
  events.push({
    what: 'rests',
    kept: { hanging, queue: [...queue], more: world.more.length, fallen: heap.balls.slice(1).map(({ colour }) => colour) },
  });
  if (kind !== 'hang' || queue.length || world.bare >= 0) return;
  for (const one of hung) if (one) one.rings = 4;
  world.bare = 1.5;
  events.push({ what: 'bare' });
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { pops, soap } = world;
  world.seconds += dt;
  if (world.bare >= 0) {
    if (world.bare < 1.5 && world.bare + dt >= 1.5) chooseLamps(world);
    if (world.bare < LAMPS && world.bare + dt >= LAMPS) world.events.push({ what: 'stands' });
    world.bare += dt;
  }
  follow(world, dt);
  burnFuses(world, dt);
  if (soap) stepSoap(world, soap, dt);
  settleHeap(world, dt);
  world.swap = Math.max(0, world.swap - dt / 0.32);
  if (!world.flying) world.loaded = Math.min(1, world.loaded + dt / 0.3);
  for (const pop of pops) pop.age += dt;
  if (pops[0]?.age > 0.9) pops.shift();
  world.due = Math.min(world.due + dt, MOST_STEPS * STEP);
  let most = 0;
  for (; world.due >= STEP; world.due -= STEP) {
    sit(world, STEP);
    fly(world, STEP);
    most = swingAll(world, STEP);
  }
  const moves = most > 1.5 || Math.abs(world.seat.vx) + Math.abs(world.seat.vy) > 1;
  world.calm = moves || world.flying || world.soap || pops.length || world.aim.sure > 0 ? 0 : world.calm + dt;
  if (world.comes > 0) {
    world.calm = 0;
    world.comes -= dt;
    const next = world.comes > 0 ? undefined : world.more.shift();
    if (next) lower(world, next.hung, next.queue);
  }
  // It is told while the glass still swings: whoever shoots without a pause, and leaves, finds it as it was.
  const changes = world.flying || soap || world.comes > 0 || world.hung.some((one) => one && one.fuse >= 0);
  if (changes) world.told = false;
  world.steady = changes ? 0 : world.steady + dt;
  if (world.steady > 0.3 && !world.told) tellAll(world);
}

export function down(world: World, id: number, x: number, y: number) {
  'worklet';
  if (world.finger || world.bare >= 0 || world.soap) return;
  world.calm = 0;
  world.finger = { id, x, y, fromX: x, fromY: y, since: 0, pace: 0, moved: world.seconds };
  const { from, radius } = world.place;
  if (world.blows && Math.hypot(x - from.x, y - from.y) < 3 * radius) {
    world.soap = { x: from.x, y: from.y, vx: 0, vy: 0, size: radius, wobble: 0, phase: 'blown', load: [] };
    world.events.push({ what: 'blown' });
  }
}

export function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  const { from, radius } = world.place;
  if (world.dust > 0 && Math.hypot(x - from.x, y - from.y) < 2.4 * radius) {
    world.dust = Math.max(0, world.dust - Math.hypot(x - finger.x, y - finger.y) / (9 * radius));
    if (world.dust === 0) world.events.push({ what: 'clean' });
    finger.since = 0;
  }
  // Its pace is told by the time between two moves, not by frames.
  const gap = world.seconds - finger.moved;
  if (gap > 0) finger.pace = Math.max(finger.pace, Math.hypot(x - finger.x, y - finger.y) / Math.max(gap, 0.008));
  finger.moved = world.seconds;
  finger.x = x;
  finger.y = y;
}

/** The faster the finger still is, the harder the ball goes. A tap or a flick aims as well; one that points nowhere makes it hop in its ring. */
export function up(world: World, id: number) {
  'worklet';
  const { finger, aim, place, seat, queue, soap, events } = world;
  if (finger?.id !== id) return;
  world.finger = undefined;
  if (soap?.phase === 'blown') {
    soap.phase = 'rises';
    soap.wobble = 0.8;
    soap.vy = -60;
    return;
  }
  const quick = finger.since <= TAP;
  const near = Math.hypot(finger.x - place.from.x, finger.y - place.from.y) < 2.4 * place.radius;
  if (quick && near && queue.length > 1) {
    [queue[0], queue[1]] = [queue[1], queue[0]];
    world.swap = 1;
    world.told = false;
    events.push({ what: 'swap' });
    return;
  }
  if (quick && !near && finger.y < place.from.y - 2 * place.radius) {
    aim.turn = clamp(Math.atan2(finger.x - place.from.x, place.from.y - finger.y), -MOST_TURN, MOST_TURN);
    aim.sure = 1;
  }
  if (aim.sure < 0.4 || world.comes > 0 || world.flying || world.loaded < 1 || !queue.length || world.blows) {
    seat.vx += 2.2 * clamp(finger.x - place.from.x, -50, 50);
    seat.vy -= 90;
    events.push({ what: 'refuse' });
    return;
  }
  const pace = lerp(SOFT, HARD, clamp((finger.pace - 120) / 1100, 0, 1));
  world.flying = {
    colour: queue[0],
    x: place.from.x + seat.x,
    y: place.from.y + seat.y,
    vx: pace * Math.sin(aim.turn),
    vy: -pace * Math.cos(aim.turn),
  };
  queue.shift();
  refill(world);
  world.dust = 0;
  world.loaded = 0;
  events.push({ what: 'shot', hard: pace / HARD });
}

/** Plays without a hand: the ball goes where it brings down most, and soap rises by itself. */
export function playBest(world: World) {
  'worklet';
  const { place, hung, queue, aim } = world;
  if (world.bare >= 0 || world.comes > 0 || world.flying || world.soap || world.finger) return;
  world.calm = 0;
  if (world.blows) {
    const { x, y } = place.from;
    // Towards what still hangs.
    const cells = hung.flatMap((one, cell) => (one ? [homeX(place, cell)] : []));
    const middle = cells.reduce((sum, at) => sum + at, 0) / Math.max(1, cells.length);
    aim.turn = Math.asin(clamp((middle - x) / 130, -1, 1));
    world.soap = { x, y: y - 2.7 * place.radius, vx: 0, vy: -60, size: 2.7 * place.radius, wobble: 0.8, phase: 'rises', load: [] };
    return;
  }
  const shot = queue.length
    ? bestShot(
        hung.map((one) => (one ? one.colour : -1)),
        place,
        queue[0],
      )
    : undefined;
  if (!shot) return;
  aim.turn = shot.turn;
  world.flying = { colour: queue[0], ...place.from, vx: SOFT * Math.sin(shot.turn), vy: -SOFT * Math.cos(shot.turn) };
  queue.shift();
  refill(world);
  world.loaded = 0;
  world.events.push({ what: 'shot', hard: SOFT / HARD });
}

export function swapBalls(world: World) {
  'worklet';
  const { queue, flying, bare } = world;
  if (queue.length < 2 || flying || bare >= 0) return;
  [queue[0], queue[1]] = [queue[1], queue[0]];
  world.swap = 1;
  world.calm = 0;
  world.told = false;
  world.events.push({ what: 'swap' });
}

/** Another round: the lamps go, and the first chandelier comes down from the rod. */
export function begin(world: World, kind: World['kind'], [first, ...more]: World['more']) {
  'worklet';
  world.kind = kind;
  world.blows = kind === 'soap';
  world.more = more;
  world.heap.balls.length = 1;
  world.bare = -1;
  world.loaded = 0;
  world.calm = 0;
  lower(world, first.hung, first.queue);
}

export function resting({ calm, heap, bare, finger }: World) {
  'worklet';
  return !finger && calm > 0.5 && (bare < 0 ? isCalm(heap) : bare > 9);
}
