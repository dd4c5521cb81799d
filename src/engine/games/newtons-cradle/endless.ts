import type { Cradles } from './cradle';
import { BALLS } from './looks';
import { hangStill, swingOn } from './swinging';

/** Balls a second that a clack passes. */
const FAST = 17;
/** So many balls away it can't be heard any more. */
const FAINT = 34;
/** Seconds that one waits, also for those who send another one meanwhile. */
const AWAY = 7.5;
const AFTER = 3.4;

/** The row has no other end: what was let go stays where it struck, and its clack wanders off. */
export function sendAway(world: Cradles, hard: number) {
  'worklet';
  const { lefts, rights } = world.swings;
  const balls = Math.max(lefts, rights);
  hangStill(world);
  world.runs.push({ at: balls, way: 1, balls, hard });
  // what has come home and leaves again stays out for the night
  if (world.away < 0) {
    world.away = 0;
    return;
  }
  world.away += balls;
  world.back = world.back > 0 ? Math.max(world.back, AFTER) : AWAY;
}

/** At the far end is somebody who sends one more than he got. */
function arrive(world: Cradles, back: number) {
  'worklet';
  const sent = world.away;
  world.away = -1;
  world.done = true;
  world.events.push({ what: 'home', sent, back, kept: { done: true } });
  swingOn(world, 0, 0.34, 0, back, 0.5);
}

export function runAlong(world: Cradles, dt: number) {
  'worklet';
  const { runs, events } = world;
  for (const run of runs) {
    const before = Math.floor(run.at);
    run.at += run.way * FAST * dt;
    if (Math.floor(run.at) !== before && before % 2 === 0 && before >= 0) events.push({ what: 'runs', far: before, hard: run.hard });
  }
  const home = runs.find(({ at, way }) => way < 0 && at < 0);
  if (home) arrive(world, home.balls);
  world.runs = runs.filter(({ at, way }) => (way > 0 ? at < FAINT : at >= 0));
}

export function waitFor(world: Cradles, dt: number) {
  'worklet';
  const { hands, since, runs, away } = world;
  if (world.back === 0) return;
  world.back = Math.max(0, world.back - dt);
  if (world.back > 0) return;
  if (hands.length || since >= 0 || runs.length) {
    world.back = 0.4; // it waits until there is room for it
    return;
  }
  runs.push({ at: FAINT - 1, way: -1, balls: Math.min(BALLS - 1, away + 1), hard: 0.6 });
}
