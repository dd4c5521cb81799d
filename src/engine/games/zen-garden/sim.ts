import { approach } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import { birdsRest, invite, stepBirds } from './birds';
import { IN_A_FRAME } from './pull';
import { drag, keepWay, runOn } from './raking';
import { type Garden, LIES, poleOf } from './world';

/** Seconds between two words to the ear, and to the memory. */
const HEARD = 0.08;
const KEPT = 0.3;
const FALLS = 3.2;
/** Seconds until a flame stands, or its light has gone. */
const FLARES = 0.7;
const FADES = 0.3;
/** For how long the light goes over the garden, and when somebody has seen it. */
export const SHINES = 4.2;
const SEEN = 2.2;

/** Whether the tool shall be among the others. */
function goesHome({ idle, offered, to }: Garden) {
  'worklet';
  return !offered && !to && idle >= LIES;
}

function stepTool(garden: Garden, dt: number) {
  'worklet';
  const { off, still, hands } = garden;
  garden.idle = hands.length > 0 || garden.to ? 0 : garden.idle + dt;
  const near = Math.exp(-16 * dt);
  off.x *= near;
  off.y *= near;
  if (Math.hypot(off.x, off.y) < 0.4) off.x = off.y = 0;
  const home = Number(goesHome(garden));
  garden.home = still ? home : approach(garden.home, home, dt, 0.16);
  garden.speaks = Math.max(0, garden.speaks - dt);
  const laid = Number(garden.speaks === 0);
  garden.laid = still ? laid : approach(garden.laid, laid, dt, 0.18);
  const turn = poleOf(garden) - garden.pole;
  garden.pole += Math.atan2(Math.sin(turn), Math.cos(turn)) * (still ? 1 : 1 - Math.exp(-9 * dt));
}

function stepLight(garden: Garden, dt: number) {
  'worklet';
  if (garden.still) garden.flame = Number(garden.burns);
  else garden.flame = clamp(garden.flame + (garden.burns ? dt / FLARES : -dt / FADES), 0, 1);
  if (garden.shine === undefined) return;
  const before = garden.shine;
  garden.shine += dt;
  if (before < SEEN && garden.shine >= SEEN) invite(garden);
  if (garden.shine > SHINES) garden.shine = undefined;
}

/** What the ear and the memory hear of a rake that moves. */
function tell(garden: Garden, dt: number) {
  'worklet';
  garden.pace = lerp(garden.pace, garden.went / dt, 1 - Math.exp(-dt / 0.08));
  garden.went = 0;
  const before = garden.since;
  garden.since += dt;
  if (Math.floor(before / HEARD) !== Math.floor(garden.since / HEARD)) {
    garden.events.push({ what: 'hiss', pace: garden.travel / HEARD, tool: garden.tool });
    garden.travel = 0;
  }
  if (Math.floor(before / KEPT) !== Math.floor(garden.since / KEPT)) keepWay(garden);
}

export function stepGarden(garden: Garden, dt: number) {
  'worklet';
  const { hands, stones, petals, still } = garden;
  stepTool(garden, dt);
  stones.forEach((stone, n) => {
    const held = hands.some((hand) => hand.does === 'carry' && hand.moved && hand.stone === n);
    stone.lift = still ? Number(held) : approach(stone.lift, Number(held), dt, 0.055);
  });
  for (const petal of petals) if (petal.fall > 0) petal.fall = Math.max(0, petal.fall - dt / FALLS);
  stepLight(garden, dt);
  stepBirds(garden, dt);
  const raking = hands.find((hand) => hand.does === 'rake');
  if (raking?.behind) drag(garden, raking, IN_A_FRAME);
  runOn(garden, dt);
  if (raking || garden.to) tell(garden, dt);
}

export function resting(garden: Garden) {
  'worklet';
  const { hands, off, stones, petals, pole, burns, flame, home, laid, shine, to } = garden;
  const moves = flame !== Number(burns) || off.x !== 0 || off.y !== 0 || Math.abs(Math.sin((poleOf(garden) - pole) / 2)) > 0.01;
  const settles = home !== Number(!garden.offered) || laid < 1 || shine !== undefined || to !== undefined;
  return (
    !moves &&
    !settles &&
    hands.length === 0 &&
    birdsRest(garden) &&
    stones.every(({ lift }) => lift === 0) &&
    petals.every(({ fall }) => fall === 0)
  );
}
