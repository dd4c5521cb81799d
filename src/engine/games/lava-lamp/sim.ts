import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { bringPost, carryHouses, hungLantern, lanternPlace, moveIn, moveOn, sendLanterns, stringsOf } from './houses';
import { ALL, type Ball, type Finger, type House, type Kept, type Lamp, NOBALL, type Place, WIDE } from './lamp';
import { GLASS } from './looks';
import { float, gather, growHorn, MOST, meet, poolOf, sprout, wallAt, warmest } from './wax';

const BREATH_SECONDS = 10;
/** The light falls to an ember at once, and needs ten minutes for the rest. */
const EMBER = 0.34;
const FADE_SECONDS = 600;
/** Left alone for so many seconds, it goes out by itself. */
const FORGOTTEN = 1500;
/** A hand that rests on the glass warms the wax so many times as fast. */
const HAND = 4;
const KEEPS = 4;
/** Whoever rests a finger on the button for so many seconds wants to warm the lamp, not to put it out. */
const RESTS = 1;
/** The hand of those who do not see where the glass is. */
export const NOBODY = -1;

export function newLamp(kept: Kept, place: Place, still: boolean): Lamp {
  const { lit, light, warm, evenings, moved } = kept;
  const balls = kept.balls.map(
    ([x, y, r], n): Ball => ({
      born: -1 - n,
      x,
      y,
      vx: 0,
      vy: 0,
      size: r * r,
      heat: 0.5 * warm,
      wants: 0,
      root: x,
      torn: 1,
      neck: 0,
      risen: true,
      apart: 0,
      into: NOBALL,
    }),
  );
  const houses = kept.houses.map(([x, on]): House => ({ x, y: 0, on: balls[on]?.born ?? NOBALL, climb: 0, out: 1 }));
  const now = { lean: 0, rise: 0, time: 0, next: 3, count: 0, home: 0, breath: 0, strings: -1, pressed: lit ? 1 : 0, lived: 0, post: -1 };
  const lamp: Lamp = {
    ...now,
    place,
    still,
    lit,
    light,
    warm,
    balls,
    houses,
    lanterns: Array.from({ length: kept.lanterns }, (_, n) => hungLantern(n)),
    fingers: [],
    presser: undefined,
    pressing: 0,
    breathes: false,
    evenings,
    moved,
    idle: 0,
    tick: 2,
    helped: 0,
    due: KEEPS,
    changed: true,
    events: [],
  };
  carryHouses(lamp, poolOf(lamp), 60);
  return lamp;
}

/** The wax as it fell, for somebody who comes back after so many seconds. */
export function afterWhile(kept: Kept, seconds: number): Kept {
  const lit = kept.lit && seconds < FORGOTTEN;
  const off = kept.lit ? seconds - FORGOTTEN : seconds;
  if (lit || off <= 0) return { ...kept, lit };
  const light = Math.max(0, Math.min(kept.light, EMBER) - off / FADE_SECONDS);
  const warm = Math.max(0, kept.warm - off / 30);
  if (warm > 0) return { ...kept, lit, light, warm };
  const out = kept.balls.reduce((sum, [, , r]) => sum + r * r, 0);
  const pool = Math.max(16, ALL - (Math.PI * out) / WIDE);
  return { ...kept, lit, light, warm, balls: kept.balls.map(([x, y, r]) => [x, Math.min(y, pool + 0.35 * r), r] as const) };
}

function keptOf({ lit, light, warm, balls, houses, lanterns, evenings, moved }: Lamp): Partial<Kept> {
  'worklet';
  const fine = (value: number) => Math.round(10 * value) / 10;
  return {
    lit,
    light: Math.round(1000 * light) / 1000,
    warm: Math.round(1000 * warm) / 1000,
    // what still hangs on the pool is part of it the next time
    balls: balls.filter(({ wants }) => wants === 0).map(({ x, y, size }) => [fine(x), fine(y), fine(Math.sqrt(size))] as const),
    houses: houses.map(({ x, on }) => [fine(x), balls.filter(({ wants }) => wants === 0).findIndex(({ born }) => born === on)] as const),
    evenings,
    moved,
    lanterns: lanterns.filter(({ burnt }) => !burnt).length,
  };
}

/** The button on its foot clicks, and the light comes or goes. */
export function switchLamp(lamp: Lamp, byItself = false) {
  'worklet';
  lamp.lit = !lamp.lit;
  lamp.idle = 0;
  lamp.changed = true;
  lamp.due = 0;
  lamp.breathes = false;
  if (lamp.lit) {
    lamp.next = 1;
    lamp.home = 0;
    lamp.moved = false;
    lamp.evenings++;
    for (const lantern of lamp.lanterns) lantern.burnt = true;
  }
  lamp.events.push({ what: 'switched', on: lamp.lit, byItself });
}

/** The last light fades while nothing else moves: this is all that is left to do, and it needs no frames. */
export function fade(lamp: Lamp, seconds: number) {
  'worklet';
  if (lamp.lit) return;
  const quick = Math.max(0, Math.min(lamp.light, lamp.light - EMBER));
  lamp.light = Math.max(0, lamp.light - Math.min(quick, seconds / 11) - (quick > 0 ? 0 : seconds / FADE_SECONDS));
}

function glow(lamp: Lamp, dt: number) {
  'worklet';
  if (lamp.lit) lamp.light = Math.min(1, lamp.light + dt / 2.5);
  else fade(lamp, dt);
  lamp.pressed = approach(lamp.pressed, lamp.lit ? 1 : 0, dt, 0.04);
  const hand = lamp.fingers.some(({ since }) => since > 0.7) ? HAND : 1;
  lamp.warm = clamp(lamp.warm + (lamp.lit ? (hand * dt) / 80 : -dt / 30), 0, 1);
  if (lamp.warm <= 0 || lamp.warm >= 1) return;
  // metal grows as it warms, and shrinks again
  lamp.tick -= dt;
  if (lamp.tick > 0) return;
  lamp.tick = lerp(1.2, 6, hash01(lamp.time)) * (lamp.lit ? 1 + 2 * lamp.warm : 1.4);
  lamp.events.push({ what: 'ticks' });
}

/** The hand that is longest there warms the pool, which leans up to it. */
function warmUp(lamp: Lamp, hand: Finger | undefined, pool: number, dt: number) {
  'worklet';
  for (const finger of lamp.fingers) finger.since += dt;
  if (hand) {
    const x = clamp(hand.x, -76, 76);
    if (lamp.rise < 4) lamp.lean = x;
    lamp.lean += (x - lamp.lean) * (1 - Math.exp(-dt / 0.8));
  }
  const near = hand ? 1 - smoothstep(60, 330, hand.y - pool) : 0;
  lamp.rise = approach(lamp.rise, hand ? (14 + 26 * near) * lerp(0.75, 1, lamp.warm) : 0, dt, hand ? 0.9 : 2.2);
}

function moveBall(lamp: Lamp, ball: Ball, pool: number, dt: number) {
  'worklet';
  const r = Math.sqrt(ball.size);
  ball.x += ball.vx * dt;
  ball.y += ball.vy * dt;
  // Wax spreads on the glass a little.
  const wall = Math.max(4, wallAt(ball.y) - 0.8 * r);
  ball.x += (clamp(ball.x, -wall, wall) - ball.x) * (1 - Math.exp(-dt / 0.25));
  ball.y = Math.min(ball.y, GLASS.high - 0.66 * r);
  if (ball.wants > 0) return;
  const lying = pool + 0.35 * r;
  if (ball.risen && lamp.lit && lamp.warm > 0.2 && ball.y < pool + 0.9 * r && ball.vy < 4) {
    // Home: it sinks in, and the pool rises.
    ball.size -= Math.min(ball.size, dt * (60 + 0.7 * ball.size));
    ball.y = Math.max(ball.y, pool - r);
    ball.into = NOBALL;
  } else if (ball.y < lying + 1) {
    ball.y = approach(ball.y, Math.max(lying, ball.y), dt, 0.5);
    ball.vy = Math.max(0, ball.vy);
    // cold wax stays where it fell
    if (lamp.warm === 0) ball.vx = 0;
  }
}

/** What has become part of another ball, or of the pool. */
function arrive(lamp: Lamp) {
  'worklet';
  if (!lamp.balls.some(({ size }) => size < 14)) return;
  for (const { size, born, into, x } of lamp.balls) {
    if (size >= 14) continue;
    const other = into === NOBALL ? undefined : lamp.balls.find((one) => one.born === into);
    moveOn(lamp, born, other ? other.born : NOBALL);
    if (other) lamp.events.push({ what: 'met', size: other.size });
    // what lay there cold only melts
    else if (born >= 0) {
      lamp.home++;
      lamp.events.push({ what: 'home', size: 700, first: lamp.home === 1 });
      if (lamp.home > 1) moveIn(lamp, x);
    }
  }
  lamp.balls = lamp.balls.filter(({ size }) => size >= 14);
}

/** Cold, dark but for its embers, and nobody there. */
function quiet({ lit, warm, light, rise, fingers, balls, pressed, houses, lanterns, post }: Lamp) {
  'worklet';
  if (lit || post >= 0 || warm + rise + pressed > 0 || light > EMBER || fingers.length > 0) return false;
  for (const { vx, vy } of balls) if (Math.abs(vx) + Math.abs(vy) > 0.4) return false;
  if (lanterns.some(({ y, bright }, n) => bright < 1 || y < lanternPlace(n).y)) return false;
  return houses.every(({ out }) => out === 1);
}

export function stepLamp(lamp: Lamp, seconds: number) {
  'worklet';
  const dt = Math.min(seconds, 0.05);
  lamp.time += dt;
  lamp.idle = lamp.fingers.length > 0 ? 0 : lamp.idle + dt;
  lamp.breath = (lamp.breath + dt / BREATH_SECONDS) % 1;
  if (lamp.helped > 0) {
    lamp.helped -= dt;
    if (lamp.helped <= 0) lamp.fingers = lamp.fingers.filter(({ id }) => id !== NOBODY);
  }
  if (lamp.presser !== undefined) {
    lamp.pressing += dt;
    if (lamp.pressing > RESTS) {
      lamp.fingers.push({ id: lamp.presser, x: 0, y: 60, since: 0 });
      lamp.presser = undefined;
    }
  }
  glow(lamp, dt);
  const pool = poolOf(lamp);
  const hand = warmest(lamp);
  warmUp(lamp, hand, pool, dt);

  lamp.next -= dt * (hand ? 2.4 : 1);
  const growing = lamp.balls.some(({ wants }) => wants > 0);
  if (lamp.lit && lamp.warm > 0.04 && lamp.next <= 0 && !growing && lamp.balls.length < MOST && pool > 52) sprout(lamp, pool);

  let largest: Ball | undefined;
  for (const ball of lamp.balls) if (ball.wants === 0 && (!largest || ball.size > largest.size)) largest = ball;
  for (const ball of lamp.balls) {
    ball.apart = Math.max(0, ball.apart - dt);
    if (ball.wants > 0) growHorn(lamp, ball, pool, dt);
    else {
      ball.torn = Math.min(1, ball.torn + dt / 1.5);
      float(lamp, ball, ball === largest && ball.size > 1000, pool, dt);
    }
    // on its horn it would wait below the finger instead of coming off
    if (ball.wants === 0) gather(lamp, ball, dt);
  }
  meet(lamp, largest, dt);
  for (const ball of lamp.balls) moveBall(lamp, ball, pool, dt);
  arrive(lamp);
  carryHouses(lamp, pool, dt);
  bringPost(lamp, dt);
  sendLanterns(lamp, dt);
  const strings = stringsOf(lamp);
  if (lamp.strings >= 0 && strings > lamp.strings) lamp.events.push({ what: 'neighbours', count: strings });
  lamp.strings = strings;
  if (lamp.lit && lamp.idle > FORGOTTEN) switchLamp(lamp, true);

  const rests = quiet(lamp);
  if (!rests) lamp.changed = true;
  lamp.due -= dt;
  if (!lamp.changed || (lamp.due > 0 && !rests)) return;
  lamp.due = KEEPS;
  lamp.changed = false;
  lamp.events.push({ what: 'kept', kept: keptOf(lamp) });
}

export function resting(lamp: Lamp) {
  'worklet';
  return !lamp.changed && quiet(lamp);
}
