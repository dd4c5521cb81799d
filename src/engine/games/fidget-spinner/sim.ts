import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { invite, moveGuest, quiet } from './guest';
import { type Hand, keptOf, newSpinner, restOf, SIZES, THIRD, WAITING, type World, wantOf } from './spinners';

const FASTEST = 76;
/** From the pace of a hand to that of what it lets go. */
const FORCE = 4.6;
/** Slower than this, arms are heard one by one. */
const SINGLE = 16;
/** All five have to be so fast to rise. */
const RISES = 30;
/** As fast as this, arms are a whirl in which a flower of light opens: in rings of so many petals. */
const WHIRLS = 13;
export const RING = 6;
export const WHOLE = 3 * RING;
/** From one petal that lights up to the next, in seconds; and how long the flower shines. */
export const PETAL = 0.44;
const SHINES = 6;
/** Flowers in the rim of the table. */
export const MOST = 12;

const offersNext = ({ offers, spinners }: Pick<World, 'offers' | 'spinners'>) => {
  'worklet';
  return offers && spinners.length < SIZES.length;
};

/** Wound up by so much, it clicks once more; and so fast it runs when it is let go: a whole turn is a good flick. */
const TOOTH = Math.PI / 8;
const SPRING = { least: 0.35, first: 8, each: 7.2 };
/** Where they rub, so much is lost in a second while two neighbours run the same way. */
const RUBS = 0.2;

/** A slow arm lies under the finger; a fast ring rubs along it. */
const gripOf = (speed: number) => {
  'worklet';
  return Math.abs(speed) < 9 ? 60 : 2.4;
};

/** Lets go of an arm in motion. */
export function flick(world: World, spinner: number, pace: number) {
  'worklet';
  const one = world.spinners[spinner];
  const force = pace * FORCE;
  const along = one.speed * force > 0 ? 0.55 * one.speed : 0;
  one.speed = clamp(along + force, -FASTEST, FASTEST);
  one.run = 0;
  world.ran = true;
  world.stands = -1;
  world.events.push({ what: 'flicked', spinner, speed: Math.abs(one.speed), kept: keptOf(world) });
}

/** Sets the next one onto the axle. */
export function setNext(world: World) {
  'worklet';
  const { spinners } = world;
  if (spinners.length >= SIZES.length) return;
  spinners.push(newSpinner(spinners.length, world.still ? 0.05 : 1));
  world.next = { x: WAITING.x, y: WAITING.y + 120 };
  world.stands = -1;
}

/** Five others, of which one lies on the table. */
export function beginAnew(world: World) {
  'worklet';
  world.set++;
  world.spinners = [newSpinner(0, 1)];
  world.order = [];
  world.stands = -1;
  world.ran = false;
  world.events.push({ what: 'kept', kept: keptOf(world) });
}

/** All are slowed by the cap in the middle, for those who want to see the flower now. */
function slowAll({ spinners }: World, dt: number) {
  'worklet';
  for (const spinner of spinners)
    spinner.speed -= spinner.speed * Math.min(1, 1.7 * dt) + Math.sign(spinner.speed) * Math.min(Math.abs(spinner.speed), 2 * dt);
}

function follow(world: World, hand: Hand, dt: number) {
  'worklet';
  const { on, x, y, lastX, lastY } = hand;
  hand.seconds += dt;
  hand.lastX = x;
  hand.lastY = y;
  if (on === 'cap') return slowAll(world, dt);
  if (on === 'next') {
    world.next.x = x;
    world.next.y = y - 24;
    return;
  }
  const spinner = world.spinners[on];
  if (!spinner) return;
  const far = Math.max(900, x * x + y * y);
  const pace = (lastX * (y - lastY) - lastY * (x - lastX)) / far / dt;
  if (!hand.left || pace !== 0) hand.pace += (pace - hand.pace) * (1 - Math.exp(-dt / 0.03));
  if (hand.wound !== undefined) {
    const before = Math.floor(Math.abs(hand.wound) / TOOTH);
    hand.wound += pace * dt;
    if (Math.floor(Math.abs(hand.wound) / TOOTH) > before) world.events.push({ what: 'winds' });
  }
  const rubs = Math.abs(spinner.speed) >= 9 && hand.wound === undefined;
  spinner.speed = clamp(
    spinner.speed + (pace - spinner.speed) * (1 - Math.exp(-gripOf(hand.wound === undefined ? spinner.speed : 0) * dt)),
    -FASTEST,
    FASTEST,
  );
  if (rubs) world.events.push({ what: 'rubs', speed: Math.abs(spinner.speed) });
}

function release(world: World, { on, x, y, pace, stood, seconds, wound }: Hand) {
  'worklet';
  if (typeof on === 'number' && wound !== undefined && Math.abs(wound) > SPRING.least) {
    // back it goes, the way it came
    world.spinners[on].speed = 0;
    flick(world, on, (-Math.sign(wound) * (SPRING.first + SPRING.each * Math.abs(wound))) / FORCE);
    return;
  }
  if (on === 'next') {
    const tapped = seconds < 0.35 && (x - WAITING.x) ** 2 + (y - WAITING.y) ** 2 < 62 ** 2;
    if (tapped || x * x + y * y < 160 * 160) setNext(world);
  } else if (on !== 'cap' && wound === undefined && Math.abs(pace) > 2.2) flick(world, on, pace);
  else if (on !== 'cap' && stood && seconds < 0.3) flick(world, on, x < 0 ? 3 : -3); // a tap is a small push
}

/** A good bearing; only the last turn feels that one arm is heavier. */
function coast(world: World, index: number, dt: number) {
  'worklet';
  const { spinners, still } = world;
  const spinner = spinners[index];
  const pace = Math.abs(spinner.speed);
  spinner.speed -= spinner.speed * (0.0125 + 0.8 * clamp(1 - pace / 2.2, 0, 1)) * dt;
  spinner.speed -= Math.sign(spinner.speed) * Math.min(pace, 0.2 * dt);
  spinner.speed -= 2.6 * Math.sin(3 * (spinner.turn - restOf(index))) * dt * clamp(1.6 - pace / 5, 0, 1) * (still ? 2 : 1);
  // the one below takes it along a little
  if (index > 0 && spinner.above === 0) spinner.speed += (spinners[index - 1].speed - spinner.speed) * 0.012 * dt;
}

/** Whether two neighbours run the same way, where they should not. */
function rubbing({ spinners, set }: World, index: number) {
  'worklet';
  return wantOf(set) === 'against' && index > 0 && spinners[index].above === 0 && spinners[index].speed * spinners[index - 1].speed > 40;
}

/** Moves one spinner on, in steps that are short enough for its last swing. Gives whether it still moves. */
function turnOne(world: World, index: number, dt: number) {
  'worklet';
  const { spinners, hands, events } = world;
  const spinner = spinners[index];
  if (spinner.above > 0) {
    spinner.above = Math.max(0, spinner.above - dt / 0.22);
    if (spinner.above === 0) events.push({ what: 'set', spinner: index, speed: 0, kept: keptOf(world) });
  }
  const held = hands.some(({ on }) => on === index);
  if (rubbing(world, index)) {
    spinner.speed *= 1 - RUBS * dt;
    spinners[index - 1].speed *= 1 - RUBS * dt;
  }
  const before = spinner.speed;
  if (spinner.run >= 0) spinner.run += dt;
  const third = Math.floor((spinner.turn + Math.PI / 2) / THIRD);
  const steps = Math.max(1, Math.round(dt * 120));
  for (let n = 0; n < steps; n++) {
    if (!held) coast(world, index, dt / steps);
    spinner.turn += (spinner.speed * dt) / steps;
  }
  if (Math.abs(spinner.speed) < SINGLE && Math.floor((spinner.turn + Math.PI / 2) / THIRD) !== third) {
    events.push({ what: 'swish', spinner: index, speed: Math.abs(spinner.speed) });
  }
  const off = Math.abs(Math.sin(1.5 * (spinner.turn - restOf(index))));
  if (Math.abs(spinner.speed) > 0.03 || off > 0.03 || held) {
    if (Math.abs(spinner.speed) > 0.3) world.order = world.order.filter((other) => other !== index);
    return true;
  }
  if (before !== 0 || !world.order.includes(index)) {
    // it stands exactly, so that no wheel turns forever
    spinner.turn = restOf(index) + Math.round((spinner.turn - restOf(index)) / THIRD) * THIRD;
    if (spinner.run >= 0) events.push({ what: 'rest', spinner: index, seconds: spinner.run });
    if (!world.order.includes(index)) world.order.push(index);
    spinner.run = -1;
  }
  spinner.speed = 0;
  return spinner.above > 0;
}

/** All stand: their petals light up in the order in which they came to rest, and somebody comes to sit there. */
function shine(world: World, dt: number) {
  'worklet';
  const { spinners, order, events, guest } = world;
  if (world.stands < 0) {
    world.stands = 0;
    events.push({ what: 'all', count: spinners.length, kept: keptOf(world) });
  }
  const before = world.stands;
  world.stands += dt;
  const lit = (seconds: number) => Math.floor((seconds - 0.4) / PETAL);
  for (let n = Math.max(0, lit(before) + 1); n <= lit(world.stands) && n < order.length; n++)
    events.push({ what: 'petal', spinner: order[n] });
  const after = 0.9 + PETAL * order.length;
  if (before >= after || world.stands < after) return;
  invite(guest);
  if (spinners.length < SIZES.length) return;
  world.wreath.push(world.set);
  if (world.wreath.length > MOST) world.wreath.shift();
  events.push({ what: 'flower', kept: keptOf(world) });
}

/** How many petals of light are open. After each ring it waits a little. */
export function opened(whirl: number) {
  'worklet';
  const ring = clamp(Math.floor((whirl - 1.5) / 6), 0, 2);
  return clamp(RING * ring + Math.min(RING, (whirl - 1.5 - 6 * ring) / 0.5), 0, WHOLE);
}

/** It needs no more than one good flick, and folds when all get slow. */
function whirl(world: World, dt: number) {
  'worklet';
  const { spinners, events } = world;
  const before = Math.floor(opened(world.whirl));
  const fast = spinners.some(({ speed }) => Math.abs(speed) > WHIRLS);
  world.whirl = clamp(world.whirl + (fast ? dt : -10 * dt), 0, 20);
  const now = Math.floor(opened(world.whirl));
  if (now > before) events.push({ what: 'opens', petal: now - 1 });
}

/** Five fast ones rise from the table together. */
function rise(world: World, dt: number) {
  'worklet';
  const { spinners, events, still } = world;
  let slowest = spinners.length < SIZES.length || still ? 0 : FASTEST;
  for (const { speed, above } of spinners) slowest = Math.min(slowest, above > 0 ? 0 : Math.abs(speed));
  const before = world.lift;
  world.lift = approach(before, smoothstep(RISES - 4, RISES + 8, slowest), dt, 0.9);
  if (before < 0.08 && world.lift >= 0.08) events.push({ what: 'off' });
  if (before >= 0.01 && world.lift < 0.01) events.push({ what: 'down' });
}

export function stepSpinners(world: World, dt: number) {
  'worklet';
  const { hands, spinners, events, guest } = world;
  world.time += dt;
  for (const hand of hands) follow(world, hand, dt);
  for (const hand of hands) if (hand.left) release(world, hand);
  if (hands.some(({ left }) => left)) world.hands = hands.filter(({ left }) => !left);
  if (world.offers && !world.hands.some(({ on }) => on === 'next')) {
    world.next.x = approach(world.next.x, WAITING.x, dt, 0.11);
    world.next.y = approach(world.next.y, WAITING.y, dt, 0.11);
  }
  world.dish = approach(world.dish, offersNext(world) ? 1 : 0, dt, 0.11);
  let moves = false;
  for (let i = 0; i < spinners.length; i++) if (turnOne(world, i, dt)) moves = true;
  if (moves) {
    world.stands = -1;
    world.offers = true;
  } else if (world.ran) shine(world, dt);
  whirl(world, dt);
  rise(world, dt);

  const told = moveGuest(guest, spinners[0].turn, spinners[0].speed, dt, world.still);
  if (told) events.push({ what: told });
  if (told === 'sits' && !world.met) {
    world.met = true;
    events.push({ what: 'kept', kept: keptOf(world) });
  }
  if (moves && world.time > world.toldAt + 0.08) {
    world.toldAt = world.time;
    events.push({ what: 'runs', speeds: spinners.map(({ speed }) => Math.abs(speed)), rub: spinners.some((_, i) => rubbing(world, i)) });
  }
  if (moves && world.time > world.keptAt + 2) {
    world.keptAt = world.time;
    events.push({ what: opened(world.whirl) === WHOLE ? 'whole' : 'kept', kept: keptOf(world) });
  }
}

/** After the flower has lit up, nothing moves. */
export function resting(world: World) {
  'worklet';
  const { hands, spinners, stands, ran, next, offers, dish, guest, lift } = world;
  return (
    hands.length === 0 &&
    spinners.every(({ speed, above }) => speed === 0 && above === 0) &&
    (!ran || stands > SHINES) &&
    (!offers || (next.y === WAITING.y && next.x === WAITING.x)) &&
    dish === (offersNext({ offers, spinners }) ? 1 : 0) &&
    lift === 0 &&
    world.whirl === 0 &&
    quiet(guest)
  );
}
