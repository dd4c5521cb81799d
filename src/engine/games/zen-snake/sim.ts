import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { BEND, FINGER, layWay, PLAIN, placeOn, STRIPE, sideFrom, turnsRound } from './body';
import { curl, startCurling } from './coil';
import { BUSHES, hedgeFrom, middleOf } from './garden';
import { fend, freeWay, KEEP, TOUCH, tooClose, wayTo } from './steer';
import { type Apple, dropApple, KINDS, lengthWith, moveOn, stripesOf, tellKept, type World } from './world';

/** Units a second. It never gets faster. */
const SPEED = 94;
const SLOWEST = 0.4;
/** After so many seconds without a hand it stops and waits. */
const PATIENCE = 11;
const KEPT_EVERY = 2;
/** Radians. */
const ROUND_AND_ROUND = 2.2 * Math.PI;
/**
 * An apple that lies so near before its nose is fetched with the tongue. One at its side it leaves alone, as it may want to lie round it:
 * unless it is too short for that, or does so already.
 */
const LICK = 58;
const BEFORE = 0.85;
const ASIDE = 1.8;
const RINGS_FROM = 230;
/** Seconds until it is in the mouth, and when the tongue has got there. */
const LICKS = 0.34;
export const THERE = 0.36;
/** A ring may have a gap, through which the head went in; once closed, it holds a little longer. */
const RING = 0.7;
const HELD = 0.56;
const TIRED = 1;
const CURLS = 2.6;
/** Seconds from note to note. */
const BEAT = 0.19;

/** A snake with so few stripes slips over its own tail, and on: nobody has to sleep before the game has begun. */
const LIMBER = FINGER + 5.5 * STRIPE;

/** Which way the hand, or its own nose, wants to bend: from -1 to 1. */
function leaning(world: World) {
  'worklet';
  const { body, course, aim, garden } = world;
  if (world.led) {
    const [first, second] = world.apples;
    const near =
      second && Math.hypot(second.x - body.x, second.y - body.y) < Math.hypot(first.x - body.x, first.y - body.y) ? second : first;
    return near ? wayTo(garden, body, course, near, world.untouched) : 0;
  }
  if (aim) {
    if (Math.hypot(aim.x - body.x, aim.y - body.y) < 16) world.aim = undefined;
    else if (tooClose(body.x, body.y, course, aim.x, aim.y)) return 0;
    else return clamp(3 * turnBetween(course, Math.atan2(aim.y - body.y, aim.x - body.x)), -1, 1);
  }
  if (world.want === undefined) return 0;
  const turn = turnBetween(course, world.want);
  // Right about: to the side where there is room.
  if (Math.abs(turn) > 2.5) {
    if (Math.abs(world.bend) > 0.5) return Math.sign(world.bend);
    const left = freeWay(garden, body, course, -1, 80).free;
    const right = freeWay(garden, body, course, 1, 80).free;
    if (left !== right) return left > right ? -1 : 1;
  }
  if (!world.finger && Math.abs(turn) < 0.04) world.want = undefined;
  return clamp(3.2 * turn, -1, 1);
}

function glide(world: World, dt: number) {
  'worklet';
  const { garden, body } = world;
  const lean = leaning(world);
  const before = world.fending;
  world.fending = fend(garden, body.x, body.y, world.course, lean, before);
  // In a nook each hedge would send it back to the other: there it goes on turning the way it began.
  if (!world.fending) world.caught = false;
  else if (world.caught) world.fending = before;
  if (world.fending && !before) world.events.push({ what: 'rustle' });
  const bend = world.fending || lean;
  world.bend += (bend - world.bend) * Math.min(1, dt * (world.fending ? 26 : 13));

  // Where it is tight it slows down, and there is time to think.
  const long = body.length > LIMBER;
  const tight = sideFrom(body, body.x + 9 * Math.cos(world.course), body.y + 9 * Math.sin(world.course), 9, world.course) - TOUCH;
  const pace = SPEED * (long ? SLOWEST + (1 - SLOWEST) * smoothstep(0, 44, tight) : 1);
  world.pace += (pace - world.pace) * Math.min(1, 5 * dt);
  const way = world.pace * dt;
  world.course += (world.bend * way) / BEND;
  world.travelled += way;
  // Once all round, and it did not get there: it gives up.
  world.turned += (world.bend * way) / BEND;
  if (Math.abs(world.turned) > ROUND_AND_ROUND && !world.led) {
    world.turned = 0;
    world.want = undefined;
    world.aim = undefined;
  }
  // It winds a little, as snakes do.
  const wind = 0.17 * Math.max(0, 1 - Math.abs(world.bend)) * Math.sin(world.travelled / 17);
  const { x, y } = body;
  let outX = 0;
  let outY = 0;
  body.x += Math.cos(world.course + wind) * way;
  body.y += Math.sin(world.course + wind) * way;
  for (let i = -1; i < garden.bushes.length; i++) {
    const { far, nx, ny } = hedgeFrom(garden, i, body.x, body.y);
    if (far < KEEP + 4) {
      outX += nx;
      outY += ny;
    }
    if (far >= KEEP - 1) continue;
    const back = Math.min(KEEP - 1 - far, way + 0.4);
    body.x += nx * back;
    body.y += ny * back;
  }
  if (world.fending && !world.caught && Math.hypot(body.x - x, body.y - y) < 0.2 * way) {
    world.caught = true;
    world.fending = turnBetween(world.course, Math.atan2(outY, outX)) < 0 ? -1 : 1;
    world.want = undefined;
    world.aim = undefined;
  }
  layWay(body);

  const nose = placeOn(body, 6);
  if (long && sideFrom(body, nose.x, nose.y, 0, world.course) < TOUCH) {
    world.phase = 'tired';
    world.since = 0;
    world.finger = undefined;
    world.events.push({ what: 'tired' });
    tellKept(world);
  }
}

function bite(world: World, which: number) {
  'worklet';
  const [apple] = world.apples.splice(which, 1);
  const worth = apple.ringed ? 3 : 1;
  const last = world.lumps.length ? Math.min(0, world.lumps[world.lumps.length - 1].at - 30) : 0;
  for (let i = 0; i < worth; i++) world.lumps.push({ at: last - 30 * i, kind: (apple.kind + i) % KINDS });
  world.events.push({ what: 'bite', worth });
  const stripes = stripesOf(world);
  if (world.longest >= 5 && stripes > world.longest && stripes - worth <= world.longest) world.events.push({ what: 'longest' });
  dropApple(world, -0.5);
  if (world.led) {
    world.led = false;
    world.phase = 'waiting';
    world.since = 0;
  }
  tellKept(world);
}

/** Out with the tongue: it is longer than one thinks. */
function lick(world: World, apple: Apple) {
  'worklet';
  if (world.lick) return;
  world.lick = { apple, x: apple.x, y: apple.y, t: 0 };
  world.events.push({ what: 'lick' });
}

/** The tongue brings the apple. Gives how wide the mouth is open. */
function fetch(world: World, dt: number) {
  'worklet';
  const { lick: out, apples, body } = world;
  if (!out) return 0;
  out.t += dt / LICKS;
  const back = smoothstep(THERE, 1, out.t);
  out.apple.x = lerp(out.x, body.x, back);
  out.apple.y = lerp(out.y, body.y, back);
  if (out.t < 1) return 1;
  world.lick = undefined;
  bite(world, apples.indexOf(out.apple));
  return 1;
}

function ripen(world: World, dt: number) {
  'worklet';
  const { body, apples } = world;
  let gape = 0;
  for (let i = apples.length - 1; i >= 0; i--) {
    const apple = apples[i];
    const fell = apple.age < 0.34;
    apple.age += dt;
    if (fell && apple.age >= 0.34) world.events.push({ what: 'land', kind: apple.kind });
    if (world.phase !== 'gliding' || apple.age < 0.3) continue;
    const reached = turnsRound(body, apple.x, apple.y);
    const ringed = reached > (apple.ringed ? HELD : RING);
    if (ringed && !apple.ringed) world.events.push({ what: 'ring' });
    apple.ringed = ringed;
    apple.round += ((ringed ? 1 : Math.min(1, reached / RING)) - apple.round) * Math.min(1, 9 * dt);
    const away = Math.hypot(apple.x - body.x, apple.y - body.y);
    if (away < LICK + 10) gape = Math.max(gape, 1 - away / (LICK + 10));
    const aside = Math.abs(turnBetween(world.course, Math.atan2(apple.y - body.y, apple.x - body.x)));
    if (away < 16 || (away < LICK && aside < (ringed || body.length < RINGS_FROM ? ASIDE : BEFORE))) lick(world, apple);
  }
  gape = Math.max(gape, fetch(world, dt));
  world.gape += (gape - world.gape) * Math.min(1, 14 * dt);
}

function digest(world: World, dt: number) {
  'worklet';
  const { lumps, bands, body } = world;
  for (const lump of lumps) lump.at += 84 * dt;
  if (lumps.length && lumps[0].at >= PLAIN) {
    const { kind } = lumps[0];
    lumps.shift();
    bands.push({ kind, grown: 0 });
    world.events.push({ what: 'stripe', kind });
  }
  let growing = false;
  for (let i = bands.length - 1; i >= 0 && bands[i].grown < 1; i--) {
    bands[i].grown = Math.min(1, bands[i].grown + 2.6 * dt);
    growing = true;
  }
  if (growing) body.length = lengthWith(bands);
}

/** Tired, it rolls up, hums its stripes from the first to the last, and sleeps. */
function lieDown(world: World, dt: number) {
  'worklet';
  const { bands, body, garden } = world;
  if (world.phase === 'tired') {
    world.sleep = Math.min(0.55, world.sleep + 0.8 * dt);
    if (world.since < TIRED || world.lumps.length) return;
    world.curling = startCurling(body, middleOf(garden));
    world.phase = 'curling';
    world.since = 0;
  }
  if (world.phase === 'curling') {
    const t = world.still ? 1 : Math.min(1, world.since / CURLS);
    world.dusk = Math.max(world.dusk, t);
    world.sleep = Math.max(world.sleep, t);
    if (world.curling) curl(body, world.curling, t);
    if (t < 1) return;
    world.phase = 'asleep';
    world.since = 0;
    const stripes = bands.length;
    world.events.push({ what: 'asleep', stripes, longest: world.longest });
    world.before = world.longest;
    world.longest = Math.max(world.longest, stripes);
    tellKept(world);
  }
  if (world.sung) return;
  // A long snake leaves some out, so that its song is no longer than a breath or two.
  const each = Math.ceil(bands.length / 40);
  const note = Math.floor((world.since - 0.5) / BEAT);
  if (note < world.hummed) return;
  if (world.hummed * each < bands.length) {
    world.lit = world.hummed * each;
    world.events.push({ what: 'hum', kind: bands[world.lit].kind });
    world.hummed++;
    return;
  }
  world.lit = -1;
  world.sung = true;
  world.events.push({ what: 'sung', stripes: bands.length, longest: world.before });
  // Those who sleep here already answer, one after the other.
  world.sleepers.forEach((sleeper, n) => {
    sleeper.stirred = -0.4 - 1.3 * n;
    sleeper.murmured = 0;
  });
}

/** Some notes of its own song, of all that it has eaten. */
const MURMURS = 5;

function stepSleepers(world: World, dt: number) {
  'worklet';
  const { body, sleepers } = world;
  for (const sleeper of sleepers) {
    const { bed, bands } = sleeper;
    sleeper.stirred += dt;
    const near = Math.hypot(bed.x - body.x, bed.y - body.y) - BUSHES[bed.size] < KEEP + 4;
    if (near && world.phase === 'gliding' && sleeper.murmured === MURMURS && sleeper.stirred > 3) {
      sleeper.stirred = 0;
      sleeper.murmured = 0;
      world.events.push({ what: 'stir' });
    }
    // It looks who that was, with both eyes half open.
    const peeks = world.phase === 'gliding' && sleeper.stirred < 1.6 && sleeper.stirred >= 0;
    sleeper.sleep = approach(sleeper.sleep, peeks ? 0.4 : 1, dt, 0.12);
    sleeper.gaze.x = approach(sleeper.gaze.x, Math.sign(body.x - bed.x), dt, 0.1);
    sleeper.gaze.y = approach(sleeper.gaze.y, Math.sign(body.y - bed.y), dt, 0.1);
    if (sleeper.murmured === MURMURS || sleeper.stirred < BEAT * (sleeper.murmured + 1)) continue;
    world.events.push({ what: 'murmur', kind: bands[Math.floor((sleeper.murmured * bands.length) / MURMURS)].kind });
    sleeper.murmured++;
  }
}

function passNight(world: World, dt: number) {
  'worklet';
  if (!world.nightfall) {
    world.night = Math.max(0, world.night - 1.3 * dt);
    return;
  }
  world.night = Math.min(1, world.night + 2.2 * dt);
  if (world.night < 1) return;
  world.nightfall = false;
  moveOn(world);
  world.events.push({ what: 'wake', sleepers: world.past.length });
  tellKept(world);
}

function look(world: World, dt: number) {
  'worklet';
  const { body, apples, gaze } = world;
  let x = Math.cos(world.course);
  let y = Math.sin(world.course);
  let least = 200;
  for (const apple of apples) {
    const away = Math.hypot(apple.x - body.x, apple.y - body.y);
    if (away >= least || apple.age < 0) continue;
    least = away;
    x = (apple.x - body.x) / away;
    y = (apple.y - body.y) / away;
  }
  const k = Math.min(1, 8 * dt);
  gaze.x += (x - gaze.x) * k;
  gaze.y += (y - gaze.y) * k;
  // Out for a moment, twice, every few seconds.
  const beat = (world.travelled / SPEED + (world.phase === 'waiting' ? world.since : 0)) % 3.4;
  const out = beat < 0.9 && world.gape < 0.1 && world.sleep === 0 ? Math.abs(Math.sin((beat / 0.9) * 2 * Math.PI)) : 0;
  world.tongue += (out - world.tongue) * Math.min(1, 20 * dt);
}

/** Stops the snake where it is; the next touch sends it on. */
export function halt(world: World) {
  'worklet';
  if (world.phase !== 'gliding') return;
  world.phase = 'waiting';
  world.since = 0;
  world.pace = 0;
  world.led = false;
  tellKept(world);
}

export function stepSnake(world: World, dt: number) {
  'worklet';
  world.since += dt;
  world.untouched = world.finger ? 0 : world.untouched + dt;
  if (world.phase === 'gliding') {
    glide(world, dt);
    world.unkept += dt;
    if (world.unkept > KEPT_EVERY) tellKept(world);
    if (world.untouched > PATIENCE && !world.led) halt(world);
  } else if (world.phase !== 'waiting') lieDown(world, dt);
  ripen(world, dt);
  digest(world, dt);
  look(world, dt);
  stepSleepers(world, dt);
  passNight(world, dt);
}

export function resting(world: World) {
  'worklet';
  if (world.nightfall || world.night > 0) return false;
  if (world.sleepers.some(({ murmured, sleep }) => murmured < MURMURS || sleep < 1)) return false;
  if (world.phase === 'waiting') return world.since > 4 && world.lumps.length === 0 && world.tongue < 0.02;
  return world.phase === 'asleep' && world.sung;
}
