import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { ASIDE, FETCHES, moveBears } from './bears';
import { flyTo, LASTS, TOUCHES } from './flight';
import { TABLE } from './place';
import { isWet, wipe } from './puddles';
import { BLADE, LONG, sendUp, strokeOfOurs, strokeOfTheirs } from './strokes';
import type { World } from './world';

const STEP = 1 / 120;
export const NET = { low: 15, tall: 60 };
/** So high one reaches. */
export const ARM = 44;
export const RISES = 5.2;
/** A match is won with so many points. */
export const POINTS = 7;
/** After so many strokes the evening has been long enough, however often one missed. */
const ENOUGH = 44;
/** So long he plays on alone while nobody comes. */
const ALONE = 25;

function letLoose(world: World, vx: number, vy: number, vz: number) {
  'worklet';
  world.loose = { vx, vy, vz };
  world.phase = 'falls';
  world.since = 0;
}

/** The ball waits on the bat of somebody who plays without a hand. */
function waitsForWord(world: World) {
  'worklet';
  const { guided, mine, word, ball, bat } = world;
  if (!guided || mine || world.t < LASTS) return false;
  bat.x = ball.x;
  if (word) return false;
  if (world.t > LASTS) world.events.push({ what: 'yours' });
  world.t = LASTS;
  return true;
}

function play(world: World, dt: number) {
  'worklet';
  const { ball, flight, bat, bear, cub, mine, evening } = world;
  const before = world.t;
  world.t += dt;
  const wasZ = ball.z;
  if (waitsForWord(world)) return;
  const { t } = world;
  flyTo(ball, flight, Math.min(t, LASTS));
  ball.turn += dt * (3 + flight.curve * 0.5);
  if (before < TOUCHES && t >= TOUCHES) {
    if (!mine && isWet(world.puddles, ball.x, ball.z)) {
      ball.y = 0;
      world.events.push({ what: 'splash' });
      return letLoose(world, 0, 0, 0);
    }
    world.events.push({ what: 'table' });
  }
  const middle = TABLE.long / 2;
  if (mine && wasZ < middle && ball.z >= middle && ball.y < (evening === 'tall' ? NET.tall : NET.low)) {
    ball.z = middle - 3;
    world.net.speed += 9;
    world.events.push({ what: 'net' });
    return letLoose(world, flight.curve * 0.4, 20, -46);
  }
  if (t < LASTS) return;
  const hers = mine && cub !== undefined && world.strokes % 2 === 0;
  if (hers && flight.to.y > 30) {
    world.phase = 'fetches';
    world.since = 0;
    world.events.push({ what: 'fetches' });
    return;
  }
  const met = mine ? hers || Math.abs(bear.batX - ball.x) < 22 : Math.abs(bat.x - ball.x) < BLADE * 1.15 && Math.abs(bat.y - ball.y) < 36;
  if (!met) return letLoose(world, (flight.to.x - flight.touch.x) * 2, 35, mine ? 150 : -190);
  if (mine) strokeOfTheirs(world, hers && cub ? cub : bear);
  else strokeOfOurs(world);
  // What this frame was late is not lost: the beat stays the same at any number of frames.
  world.t = t - LASTS;
}

/** Who has not got it back. In a match that is a point; otherwise the rally ends, and a long one has earned a moon. */
function settle(world: World) {
  'worklet';
  const { rally, strokes, points, match, mine, ball } = world;
  // A ball of ours that came past him was good.
  const won = mine && ball.z > TABLE.long / 2;
  if (match) {
    points[won ? 0 : 1]++;
    world.events.push({ what: 'point', mine: won, kept: { points: [points[0], points[1]] } });
    world.last = Math.max(points[0], points[1]) >= POINTS;
  } else {
    world.last = rally >= LONG || strokes >= ENOUGH;
  }
  if (won && !match) return;
  world.rally = 0;
  world.events.push({ what: 'missed', rally, kept: { rally: 0 } });
}

function takeNew({ ball, bear }: World) {
  'worklet';
  ball.x = bear.x - 16;
  ball.y = 30;
  ball.z = TABLE.long + 14;
}

/** It jumps on the table, a little lower each time, and rolls off it. */
function fall(world: World, dt: number) {
  'worklet';
  const { ball, loose, since } = world;
  loose.vy -= 800 * dt;
  ball.x += loose.vx * dt;
  ball.y += loose.vy * dt;
  ball.z += loose.vz * dt;
  const over = Math.abs(ball.x) < TABLE.half && ball.z > 0 && ball.z < TABLE.long;
  if (over && ball.y < 0 && ball.y > -12 && loose.vy < 0) {
    ball.y = 0;
    loose.vy *= -0.6;
    if (loose.vy > 25) world.events.push({ what: 'table' });
  }
  if (since < 1.9) return;
  settle(world);
  world.phase = 'waits';
  world.since = 0;
  takeNew(world);
}

/** He has a new ball in his paw, and waits until a hand has been there; a tap is enough. */
function wait(world: World, dt: number) {
  'worklet';
  const { ball, bear, bat, guided, last } = world;
  if (bat.finger === undefined && !guided && !last && world.since < 1.5 * STEP) world.since = 0;
  const lift = clamp((world.since - 0.35) / 0.5, 0, 1);
  ball.x = approach(ball.x, bear.x - 16 + 30 * lift, dt, 0.06);
  ball.y = 30 + 46 * Math.sin(Math.PI * lift);
  ball.z = TABLE.long + 14 - 2 * lift;
  if (lift < 1) return;
  if (last) sendUp(world);
  else strokeOfTheirs(world, bear);
}

/** She comes back with it, and he may begin. Nobody minds. */
function fetch(world: World) {
  'worklet';
  const { ball, cub, since } = world;
  if (!cub) return;
  const back = since > FETCHES * 0.5;
  ball.x = back ? cub.x - 14 : ball.x - 2.4;
  ball.y = back ? 34 : 30;
  ball.z = TABLE.long + 14;
  if (since < FETCHES) return;
  world.phase = 'waits';
  world.since = 0;
  world.events.push({ what: 'fetched' });
}

/** Your half of the table is folded up, and he plays against it, until it comes down. */
function playAlone(world: World, dt: number) {
  'worklet';
  const { ball, bear, since, unfolds, place } = world;
  if (unfolds) {
    world.folded = approach(world.folded, 0, dt, 0.16);
    if (world.folded > 0) return;
    world.unfolds = false;
    world.phase = 'waits';
    world.since = 0;
    world.events.push({ what: 'table' });
    return takeNew(world);
  }
  if (since > ALONE || place.still) return takeNew(world);
  const beat = 0.86;
  const u = (since % beat) / beat;
  const there = Math.abs(2 * u - 1);
  const near = TABLE.long / 2 + 5;
  ball.x = bear.batX - 12 * (1 - there);
  ball.z = near + (TABLE.long + 12 - near) * there;
  ball.y = 24 + 52 * there * (1 - there);
  const turned = Math.floor(since / beat) !== Math.floor((since - dt) / beat);
  if (turned) {
    bear.push.speed += 6;
    world.events.push({ what: 'tick', hard: 0 });
  }
}

/** The moon comes back to his paw, and it is early in the evening again. */
function comeDown(world: World, dt: number) {
  'worklet';
  world.since -= 6 * dt;
  if (world.since > 0) return;
  world.back = false;
  world.phase = 'waits';
  world.since = 0;
  takeNew(world);
  world.events.push({ what: 'comes' });
}

function moveBat(world: World, dt: number) {
  'worklet';
  const { bat, puddles } = world;
  const [x, y, z] = [bat.x, bat.y, bat.z];
  bat.x = approach(bat.x, bat.toX, dt, 0.035);
  bat.y = approach(bat.y, bat.toY, dt, 0.035);
  bat.z = approach(bat.z, bat.toZ, dt, 0.035);
  const share = 1 - Math.exp(-dt / 0.03);
  bat.vx += ((bat.x - x) / dt - bat.vx) * share;
  bat.vy += ((bat.y - y) / dt - bat.vy) * share;
  swing(bat.turn, clamp(bat.x / 260 + bat.vx / 1500, -0.5, 0.5), dt, 16, 0.42);
  swing(bat.push, 0, dt, 17, 0.5);
  const wipes = bat.wipes && !(world.phase === 'plays' && !world.mine);
  bat.low = approach(bat.low, wipes ? 1 : 0, dt, 0.05);
  if (!wipes || bat.low < 0.7) return;
  const moved = Math.hypot(bat.x - x, bat.z - z);
  if (moved < 0.05 || !wipe(puddles, bat.x, bat.z, moved)) return;
  world.events.push({ what: puddles.every(({ wet }) => wet === 0) ? 'dry' : 'wiped' });
}

function tick(world: World, dt: number) {
  'worklet';
  world.since += dt;
  world.seconds += dt;
  if (world.tap) world.tap.age += dt;
  moveBat(world, dt);
  moveBears(world, dt);
  swing(world.net, 0, dt, 13, 0.14);
  for (let n = 0; n < world.sights.length; n++) {
    const comes = n < world.joined;
    world.sights[n] = approach(world.sights[n], comes ? 1 : 0, dt, comes ? 1.1 : 0.3);
  }
  world.up = approach(world.up, 1, dt, 0.2);
  if (world.phase === 'waits') wait(world, dt);
  else if (world.phase === 'plays') play(world, dt);
  else if (world.phase === 'falls') fall(world, dt);
  else if (world.phase === 'fetches') fetch(world);
  else if (world.phase === 'folded') playAlone(world, dt);
  else if (world.back) comeDown(world, dt);
  else if (world.since > RISES) {
    world.phase = 'stands';
    world.events.push({ what: 'stands' });
  }
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.due = Math.min(world.due + dt, 0.1);
  for (; world.due > 0.5 * STEP && world.phase !== 'stands'; world.due -= STEP) tick(world, STEP);
}

export function resting(world: World) {
  'worklet';
  const { phase, bat, bear, sights, joined, net, guided, since, unfolds, place, t, mine, word, last } = world;
  if (phase === 'stands') return true;
  if (bat.finger !== undefined || last) return false;
  if (guided && phase === 'plays') return !mine && !word && t === LASTS;
  if (phase === 'folded') return !unfolds && (since > ALONE + 1 || place.still);
  if (phase !== 'waits' || guided || since > 0) return false;
  const slow = Math.abs(bat.vx) + Math.abs(bat.vy) + Math.abs(bat.turn.speed) + Math.abs(net.speed) + Math.abs(bear.push.speed);
  const there = Math.abs(bear.batX - bear.toX - ASIDE) < 0.1 && sights.every((come, n) => (n < joined ? come > 0.99 : come === 0));
  return slow < 0.05 && there;
}
