import { clamp, smoothstep } from '@/kit/numbers/random';
import { keepIn } from './places';
import { press, slopeAcross, slopeDown } from './waves';
import type { Leaf, World } from './world';

/** Of the net, and of the ball. */
export const RING = 43;
export const BALL = 27;

/** Seconds without a hand until the current dies down, and is still. */
export const DOZES = [15, 19];

const WIND_EVERY = 9;
const WIND_LASTS = 3;
/** How strong the wind is, from 0 to 1. */
export function windAt({ pool, time, still }: World) {
  'worklet';
  if (!pool.wind || still) return 0;
  const since = time % WIND_EVERY;
  return smoothstep(0, 0.6, since) * smoothstep(WIND_LASTS, WIND_LASTS - 1, since);
}

/** Seconds from one turn of a restless current to the next but one. */
const TURNS = 13;
function currentOf({ pool, idle, time }: World) {
  'worklet';
  return 13 * pool.current * smoothstep(DOZES[1], DOZES[0], idle) * (pool.turns ? Math.cos((2 * Math.PI * time) / TURNS) : 1);
}

/** Round and round, with a quiet middle; two whirls turn against each other. */
function flowAcross(world: World, x: number, y: number) {
  'worklet';
  const { place, pool } = world;
  return currentOf(world) * Math.sin((x / place.pool.width) * Math.PI) * Math.cos((y / place.pool.height) * Math.PI * pool.whirls);
}

function flowDown(world: World, x: number, y: number) {
  'worklet';
  const { place, pool } = world;
  return -currentOf(world) * Math.cos((x / place.pool.width) * Math.PI) * Math.sin((y / place.pool.height) * Math.PI * pool.whirls);
}

/** Sunk leaves rise where the water is stirred, and sink again if nobody takes them. */
function rise(world: World, leaf: Leaf, dt: number) {
  'worklet';
  const { net, place } = world;
  const far = Math.hypot(net.x - place.pool.x - leaf.x, net.y - place.pool.y - leaf.y);
  const stirred = net.down && net.high < 0.3 && far < RING + 60 ? smoothstep(150, 420, net.speed) : 0;
  if (stirred > 0) {
    leaf.deep -= 3.6 * stirred * dt;
    leaf.spin += 7 * stirred * dt;
    leaf.vx += 0.5 * net.vx * stirred * dt;
    leaf.vy += 0.5 * net.vy * stirred * dt;
  } else leaf.deep = Math.min(1, leaf.deep + 0.09 * dt);
  leaf.vx *= Math.exp(-1.4 * dt);
  leaf.vy *= Math.exp(-1.4 * dt);
  leaf.x += leaf.vx * dt;
  leaf.y += leaf.vy * dt;
  leaf.spin *= Math.exp(-1.2 * dt);
  leaf.turn += leaf.spin * dt;
  keepIn(place, leaf, 18);
  if (leaf.deep > 0) return;
  leaf.deep = 0;
  world.events.push({ what: 'rises' });
}

/** Seconds that a leaf takes down to the water. */
const FALLS = 1.9;

/** Those that still hang in the tree come one after the other, at once if nothing else floats, and not while nobody is there. */
export function fall(world: World, leaf: Leaf, dt: number, wanted: boolean) {
  'worklet';
  if (leaf.away < 0) {
    if (wanted) leaf.away = 0;
    else if (world.idle < DOZES[0] - 4) leaf.away = Math.min(0, leaf.away + dt);
    return;
  }
  leaf.away += dt / FALLS;
  leaf.turn += 1.3 * Math.cos(5 * leaf.away + leaf.kind) * dt;
  if (leaf.away < 1) return;
  leaf.away = 0;
  leaf.where = 'water';
  press(world.waves, leaf.x, leaf.y, 17, 0.8);
  world.events.push({ what: 'alights' });
}

export function float(world: World, leaf: Leaf, dt: number) {
  'worklet';
  const { waves, net, place, ball } = world;
  const { pool } = place;
  if (leaf.deep > 0) return rise(world, leaf, dt);
  const [across, down] = waves.calm ? [0, 0] : [slopeAcross(waves, leaf.x, leaf.y), slopeDown(waves, leaf.x, leaf.y)];
  let driftX = flowAcross(world, leaf.x, leaf.y);
  let driftY = flowDown(world, leaf.x, leaf.y);
  const wind = windAt(world);
  let ax = -2300 * across + 40 * wind;
  let ay = -2300 * down + 62 * wind;
  const [dx, dy] = [net.x - pool.x - leaf.x, net.y - pool.y - leaf.y];
  const far = Math.hypot(dx, dy) || 1;
  let hold = 1.5;
  if (net.down && net.high < 0.3 && far < RING + 34) {
    // A slow ring dips under, and draws in what is near; a quick one pushes a wall of water.
    const slow = smoothstep(600, 320, net.speed);
    const pull = slow * (far > RING - 12 ? 270 : 40);
    ax += (pull * dx) / far;
    ay += (pull * dy) / far;
    if (far < RING) {
      hold += 6 * slow;
      driftX += (net.vx - driftX) * slow * 0.96;
      driftY += (net.vy - driftY) * slow * 0.96;
    }
    // It shoves them before it, until they slip off to the side.
    const inside = RING + 7 - far;
    if (slow < 0.5 && inside > 0) {
      net.shoves = true;
      const [ox, oy] = [-dx / far, -dy / far];
      const out = Math.min(inside, 780 * dt);
      leaf.x += ox * out;
      leaf.y += oy * out;
      const side = Math.sign(net.vx * oy - net.vy * ox) || 1;
      const pace = 0.62 * net.speed;
      leaf.vx += 0.4 * (pace * (ox - (0.7 * side * net.vy) / net.speed) - leaf.vx);
      leaf.vy += 0.4 * (pace * (oy + (0.7 * side * net.vx) / net.speed) - leaf.vy);
      leaf.spin += 40 * side * dt;
    }
  }
  if (ball) {
    const [bx, by] = [ball.x - leaf.x, ball.y - leaf.y];
    const off = Math.hypot(bx, by) || 1;
    // What floats clings together; a steep wave parts it.
    const steep = Math.abs(across) + Math.abs(down);
    if (off < BALL + 62 && steep < 0.05) {
      ax += (46 * bx) / off;
      ay += (46 * by) / off;
    }
    const into = BALL + 13 - off;
    if (into > 0) {
      leaf.x -= (bx / off) * into;
      leaf.y -= (by / off) * into;
      leaf.vx += 0.2 * (ball.vx - leaf.vx);
      leaf.vy += 0.2 * (ball.vy - leaf.vy);
    }
  }
  leaf.vx += (ax + hold * (driftX - leaf.vx)) * dt;
  leaf.vy += (ay + hold * (driftY - leaf.vy)) * dt;
  leaf.x += leaf.vx * dt;
  leaf.y += leaf.vy * dt;
  leaf.spin += (0.066 * (leaf.vx * down - leaf.vy * across) + 0.004 * leaf.vx - 0.7 * leaf.spin) * dt;
  leaf.turn += (leaf.spin + (world.idle < DOZES[0] ? 0.05 * Math.sin(world.time * 0.7 + leaf.kind) : 0)) * dt;
  keepIn(place, leaf, 15);
}

/** Leaves lie beside each other, not on each other. */
export function part(leaves: Leaf[]) {
  'worklet';
  for (let n = 1; n < leaves.length; n++) {
    const a = leaves[n];
    if (a.where !== 'water' || a.deep > 0) continue;
    for (let m = 0; m < n; m++) {
      const b = leaves[m];
      const dy = a.y - b.y;
      if (dy > 19 || dy < -19 || b.where !== 'water' || b.deep > 0) continue;
      const dx = a.x - b.x;
      const far = Math.sqrt(dx * dx + dy * dy) || 1;
      if (far > 19) continue;
      const off = (0.06 * (19 - far)) / far;
      a.x += dx * off;
      a.y += dy * off;
      b.x -= dx * off;
      b.y -= dy * off;
    }
  }
}

/** Too large for the net: it can only be pushed, best by a wave. */
export function roll(world: World, dt: number) {
  'worklet';
  const { ball, net, place, waves } = world;
  if (!ball) return;
  const [across, down] = waves.calm ? [0, 0] : [slopeAcross(waves, ball.x, ball.y), slopeDown(waves, ball.x, ball.y)];
  const wind = windAt(world);
  const drag = Math.exp(-0.9 * dt);
  ball.vx = (ball.vx + (-2600 * across + 50 * wind + 0.5 * flowAcross(world, ball.x, ball.y)) * dt) * drag;
  ball.vy = (ball.vy + (-2600 * down + 70 * wind + 0.5 * flowDown(world, ball.x, ball.y)) * dt) * drag;
  const [dx, dy] = [ball.x - (net.x - place.pool.x), ball.y - (net.y - place.pool.y)];
  const far = Math.hypot(dx, dy) || 1;
  const into = RING + BALL - far;
  if (net.down && net.high < 0.4 && into > 0) {
    ball.x += (dx / far) * into;
    ball.y += (dy / far) * into;
    const push = Math.max(0, (net.vx * dx + net.vy * dy) / far);
    if (push > 60 && ball.vx * dx + ball.vy * dy < 20 * far) world.events.push({ what: 'bump' });
    ball.vx = clamp(ball.vx + (0.5 * push * dx) / far, -420, 420);
    ball.vy = clamp(ball.vy + (0.5 * push * dy) / far, -420, 420);
  }
  ball.x += ball.vx * dt;
  ball.y += ball.vy * dt;
  ball.turn += 0.012 * ball.vx * dt;
  keepIn(place, ball, BALL + 4);
}
