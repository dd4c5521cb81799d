import { approach, swing } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { BALL, FLOOR, HELPERS, type Kept, moodOf, type Place, type World } from './foam';
import { squeeze, swellBack, press as takeHold } from './matter';
import { glowsEvenly, hiccup, hicsOf, knotsOf, letGo, loosen, rock, smoulder } from './moods';

/** Seconds of squeezing that take all heat out of it. */
const COOLING = 40;
/** After his last yawn he drops off by himself, if he is left alone. */
const DOZES = 0.16;
/** Where something else is the matter, squeezing alone takes so much longer. */
const SLOWER = 0.45;
/** Seconds without a hand after which he is as still as a ball, awake and asleep. */
const STILL_AWAKE = 16;
const STILL_ASLEEP = 240;
const KEEPS = 1.6;
/** A moth needs so many seconds to see his light. */
const MOTH_COMES = 7;

export function newBall(kept: Kept, place: Place, still: boolean): World {
  const { round, heat, asleep, stars } = kept;
  const now = { press: 0, held: 0, yawn: -1, blink: 2, looks: 3, breath: 0, idle: 0, helped: 0, due: 0, high: 0, rising: 0 };
  return {
    ...now,
    place,
    still,
    seed: 7 + 131 * round,
    round,
    heat,
    tint: heat,
    sleep: asleep ? 1 : 0,
    gaze: { x: 0, y: 0, toX: 0, toY: 0 },
    dents: [],
    fingers: [],
    puffs: [],
    stars: [...stars],
    knots: knotsOf(round, kept.knots, heat),
    ember: { x: 0, y: 0, left: 0, glow: 0, twin: { left: 0, glow: 0 }, due: 1.2, count: 0 },
    hic: 2.4,
    hics: hicsOf(round, heat),
    startled: -1,
    squash: { at: 0, speed: 0 },
    sway: { at: 0, speed: 0 },
    rocked: { id: -1, way: 0, most: 0, seconds: 0 },
    moth: asleep ? 0 : -99,
    away: 0,
    keeps: KEEPS,
    changed: false,
    events: [],
  };
}

function cool(world: World, dt: number) {
  'worklet';
  const before = world.heat;
  const slower = moodOf(world.round) === 'hot' ? 1 : SLOWER;
  const heat = before - (slower * dt * Math.min(1.4, world.press)) / COOLING;
  world.heat = heat < 0.001 ? 0 : heat;
  world.due -= dt * world.press * (0.4 + world.heat);
  if (world.due < 0 && world.heat > 0.04) {
    world.due = 0.26 + 0.3 * rand(world);
    const turn = -Math.PI * (0.2 + 0.6 * rand(world));
    world.puffs.push({ x: 0.86 * BALL.x * Math.cos(turn), y: 0.94 * BALL.y * Math.sin(turn), age: 0, size: 15 + 16 * rand(world) });
    world.events.push({ what: 'steams' });
  }
}

function keptOf({ round, heat, sleep, knots, stars }: World): Partial<Kept> {
  'worklet';
  const fine = (value: number) => Math.round(1000 * value) / 1000;
  const left = knots.map(({ x, y, size }) => [Math.round(x), Math.round(y), fine(size)] as const);
  return { round, heat: fine(heat), asleep: sleep >= 1, stars: [...stars], knots: left };
}

/** Yawns come as he cools, blinks and looks come by themselves. */
function live(world: World, before: number, dt: number) {
  'worklet';
  const { gaze } = world;
  for (const line of [0.62, 0.36, 0.16]) if (before > line && world.heat <= line) world.yawn = -2;
  if (world.sleep > 0 && world.heat === 0 && world.yawn < 0) world.yawn = -1;
  // A yawn waits until the hand has let go.
  if (world.yawn <= -2 && world.idle > 0.7) {
    world.yawn = 0;
    world.events.push({ what: 'yawns' });
  }
  if (world.yawn >= 0) {
    world.yawn += dt;
    if (world.yawn > 2.6) world.yawn = -1;
  }
  // left alone, he looks straight ahead
  const lonely = world.still || world.idle > STILL_AWAKE - 4;
  if (!world.still) world.blink -= dt;
  if (world.blink < -0.16) world.blink = 1.6 + 3.4 * rand(world);
  if (lonely) gaze.toX = gaze.toY = 0;
  else world.looks -= dt;
  if (world.looks < 0) {
    world.looks = 1.2 + 2.6 * rand(world);
    const away = rand(world) > 0.45 ? 1 : 0;
    gaze.toX = away * (rand(world) - 0.5) * 2;
    gaze.toY = away * (rand(world) - 0.6);
  }
  const awake = world.press > 0.1 || world.sleep > 0 ? 0 : 1;
  gaze.x = approach(gaze.x, awake * gaze.toX, dt, 0.09);
  gaze.y = approach(gaze.y, awake * gaze.toY, dt, 0.09);
}

function fallAsleep(world: World, dt: number) {
  'worklet';
  const before = world.sleep;
  const cold = world.heat <= 0.001;
  if (!cold) world.sleep = Math.max(0, before - dt / 1.6);
  // in a hand it takes him longer
  else if (before < 1 && world.yawn < 0) world.sleep = Math.min(1, before + dt / (world.idle > 0.4 ? 4 : 7));
  if (before < 1 && world.sleep >= 1) {
    world.events.push({ what: 'sleeps' });
    world.moth = -MOTH_COMES;
    world.idle = 0;
  }
  if (world.sleep < 1) return;
  const seen = world.moth;
  world.moth += dt;
  if (seen < 0 && world.moth >= 0) {
    world.away = world.still ? 0 : 2.4;
    world.events.push({ what: 'moth' });
  }
  // it comes nearer in loops, and settles; touched, he is no good place to sit
  const shy = world.idle < 1.2 && world.moth > 4 && !world.still ? 0.9 : 0;
  world.away = approach(world.away, shy, dt, shy ? 0.5 : 2.1);
}

/** How much he still breathes so that one sees it: left alone for long, he is quite still. */
export function alive({ idle, sleep, still }: World) {
  'worklet';
  if (still) return 0;
  const end = sleep >= 1 ? STILL_ASLEEP : STILL_AWAKE;
  return smoothstep(end, end - 6, idle);
}

/** Nothing moves: he has been left alone for long. Under a resting finger he still gives way. */
function quiet(world: World) {
  'worklet';
  const { dents, puffs, press, yawn, sleep, heat, squash, sway, high, hics, moth, gaze } = world;
  if (dents.length + puffs.length + high + Math.abs(squash.at) + Math.abs(sway.at) + press > 0 || yawn >= 0 || yawn <= -2) return false;
  if (world.sleep === 0 && !glowsEvenly(world)) return false;
  if (world.blink < 0 || gaze.x !== 0 || gaze.y !== 0 || world.tint !== heat) return false;
  if (sleep > 0 ? sleep < 1 || heat > 0 || moth < 0 || world.away > 0 : heat <= 0.001) return false;
  // hiccups are for somebody who is there
  return hics > 0 ? world.idle > 60 : world.still || alive(world) === 0;
}

export function stepBall(world: World, dt: number) {
  'worklet';
  const { dents, puffs } = world;
  if (world.helped > 0) {
    world.helped -= dt;
    if (world.helped <= 0) for (const id of HELPERS) letGo(world, id);
  }
  let press = 0;
  let holding = false;
  for (const dent of dents) {
    if (dent.id < 0) continue;
    dent.since += dt;
    squeeze(world, dent, dt);
    holding = true;
    press += dent.depth * (0.85 + 0.008 * Math.sqrt(dent.asideX ** 2 + dent.asideY ** 2));
  }
  if (dents.length > 0) world.dents = dents.filter((dent) => dent.id >= 0 || swellBack(dent, dt));
  world.press = approach(world.press, press, dt, 0.125);
  world.idle = holding ? 0 : world.idle + dt;
  const before = world.heat;
  if (holding) {
    world.held += dt;
    if (world.sleep === 0) cool(world, dt);
  } else if (world.idle > 2 && world.heat < DOZES && moodOf(world.round) === 'hot') {
    world.heat = Math.max(0, world.heat - dt / COOLING);
  }
  if (world.sleep === 0) {
    smoulder(world, dt);
    if (world.hics > 0) hiccup(world, holding, dt);
    if (world.knots.length > 0) loosen(world, dt);
  }
  rock(world, dt);
  for (const puff of puffs) {
    puff.age += dt;
    puff.y -= dt * (26 - 6 * puff.age);
    puff.x += dt * 7 * Math.sin(2.2 * puff.age + puff.size);
  }
  if (puffs.length > 0) world.puffs = puffs.filter(({ age }) => age < 2.4);
  if (world.high > 0 || world.rising > 0) {
    world.rising -= 1500 * dt;
    world.high = Math.max(0, world.high + world.rising * dt);
    if (world.high === 0) {
      world.events.push({ what: 'lands', hard: clamp(-world.rising / 400, 0, 1) });
      world.squash.speed += -world.rising / 60;
      world.rising = 0;
      for (const finger of world.fingers) takeHold(world, finger);
    }
  }
  swing(world.squash, 0, dt, 15, 0.32);
  world.tint = approach(world.tint, world.heat, dt, 0.5);
  live(world, before, dt);
  fallAsleep(world, dt);
  const breath = world.breath;
  world.breath += dt * (1.5 + 1.1 * world.heat) * (1 - 0.42 * world.sleep);
  if (world.sleep >= 1 && world.idle < 40) {
    const [was, is] = [Math.floor(breath / Math.PI - 0.5), Math.floor(world.breath / Math.PI - 0.5)];
    if (was !== is) world.events.push({ what: 'breathes', in: is % 2 !== 0 });
  }
  const rests = quiet(world);
  if (!rests) world.changed = true;
  world.keeps -= dt;
  if (!world.changed || (world.keeps > 0 && !rests)) return;
  world.keeps = KEEPS;
  world.changed = false;
  world.events.push({ what: 'kept', kept: keptOf(world) });
}

export function resting(world: World) {
  'worklet';
  return !world.changed && quiet(world);
}

/** What his face does: how much he smiles, purses his lips, opens his mouth and his eyes; all from 0 to 1. */
export function faceOf({ press, yawn, blink, sleep, heat, idle, startled, high }: World) {
  'worklet';
  const yawns = yawn < 0 ? 0 : smoothstep(0.1, 0.9, yawn) * smoothstep(2.5, 1.8, yawn);
  const fright = startled >= 0 ? smoothstep(0, 0.06, startled) * smoothstep(3.2, 2.4, startled) : 0;
  const starts = Math.max(fright, smoothstep(0, 10, high));
  const wide = Math.max(yawns, 0.7 * fright);
  const pout = Math.max(smoothstep(0.18, 0.58, press), starts);
  const tired = 0.35 * smoothstep(0.5, 0, heat);
  const blinking = blink < 0 ? 1 - Math.abs(blink + 0.08) / 0.08 : 0;
  const sigh = idle < 1.1 ? smoothstep(0, 0.15, idle) * smoothstep(1.1, 0.5, idle) * smoothstep(0.02, 0.2, press) : 0;
  const closed = Math.max(yawns, blinking, sleep, tired, smoothstep(0.2, 0.6, pout), 0.9 * sigh);
  const eyes = starts > 0.3 ? 1 : 1 - closed;
  return { smile: (1 - wide) * (1 - 0.8 * pout), pout: Math.max(pout, 0.7 * sigh), wide, eyes: clamp(eyes, 0, 1) };
}

export function floorOf(heat: number) {
  'worklet';
  return FLOOR - 7 * (1 - heat);
}
