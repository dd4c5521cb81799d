import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, rand, smoothstep } from '@/kit/numbers/random';
import { rollBall, throwBall } from './ball';
import { clumpAt, shed, sway } from './crown';
import { ALMOST, TEMPTS, watch } from './dog';
import { sail } from './flight';
import { lies } from './gardens';
import { CELL, COLS, cellAt, HEAP, heightFor, liesFlat, measure, pile } from './heap';
import { LAWN, POND } from './looks';
import { CLUMPS, hangingIn, packed, TINES, type World } from './world';

const STEP = 1 / 60;
/** Half as wide as the rake, and how far above the finger its tines are. */
export const REACH = 48;
const ABOVE = 46;
/** After so many seconds it is put aside. */
const PUTS = 0.7;
/** How steep a heap may be. */
const STEEP = 0.55;
/** How near to the ball a finger takes it, and to the dog it strokes him. */
const TAKES = 27;
const STROKES = 40;
/** So often a long stroke is kept, in steps. */
const KEEPS = 180;

export function move({ hand, place }: World, id: number, x: number, y: number) {
  'worklet';
  if (hand.id !== id) return;
  hand.fingerX = (x - place.x) / place.scale;
  hand.fingerY = (y - place.y) / place.scale;
  hand.x = hand.fingerX;
  hand.y = hand.fingerY - ABOVE;
}

/** The rake goes to another place, and is seen to come there. */
function setDown({ rake }: World, x: number, y: number) {
  'worklet';
  rake.fromX = rake.x - x;
  rake.fromY = rake.y - y;
  rake.x = x;
  rake.y = y;
  rake.lift = 1;
}

/** Let go on the heap, it makes room for a dog. */
function putAside(world: World) {
  'worklet';
  const { rake, heap, hand, phase, kind } = world;
  if (phase !== 'raking' || hand.down || hand.away < PUTS || heap.share < 0.5 || kind === 'pond') return;
  // neither tines nor handle may lie there
  const [midX, midY] = [rake.x + 100 * Math.cos(rake.turn), rake.y + 100 * Math.sin(rake.turn)];
  if (Math.min(Math.hypot(rake.x - heap.x, rake.y - heap.y), Math.hypot(midX - heap.x, midY - heap.y)) > HEAP) return;
  rake.turn = 1.25;
  setDown(world, heap.x > 0 ? -96 : 70, heap.y > 50 ? -70 : 184);
}

export function down(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, rake, crown, ball, dog, heights, phase } = world;
  if (hand.down || hand.holds) return;
  hand.id = id;
  hand.played = true;
  hand.away = 0;
  move(world, id, x, y);
  const [px, py] = [hand.fingerX, hand.fingerY];
  if (phase === 'raking') {
    const clump = clumpAt(world, px, py);
    if (clump >= 0) {
      if (crown.clump !== clump) {
        crown.x = 0;
        crown.y = 0;
      }
      crown.clump = clump;
      hand.holds = 'branch';
      return;
    }
    if (ball.seen && dog.errand !== 'back' && heights[cellAt(ball.x, ball.y)] < 4 && Math.hypot(ball.x - px, ball.y - py) < TAKES) {
      hand.holds = 'ball';
      ball.backX = ball.x;
      ball.backY = ball.y;
      if (dog.errand === 'ball') dog.errand = 'home';
      return;
    }
    if (dog.does === 'sits' && Math.hypot(dog.x - 6 - px, dog.y - 34 - py) < STROKES) {
      dog.wag = 1;
      world.stirred = 1;
      world.events.push({ what: 'stroked' });
      return;
    }
  }
  hand.down = true;
  // it rakes there at once
  if (Math.hypot(rake.x - hand.x, rake.y - hand.y) >= 24) setDown(world, hand.x, hand.y);
}

/** Where everything lies now is where it goes on the next time. */
function note(world: World) {
  'worklet';
  const { x, y, count, phase } = world;
  if (!world.changed || phase !== 'raking') return;
  world.changed = false;
  const all: number[] = [];
  for (let i = 0; i < count; i++) all.push(packed(x[i], y[i]));
  world.events.push({ what: 'lies', share: world.heap.share, kept: { lies: all } });
}

export function up(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (hand.id !== id) return;
  if (hand.holds === 'ball') throwBall(world);
  // raked, and nobody will leap while the tree has more
  if (hand.down && hangingIn(world) && (world.count === 0 || world.heap.share > 0.6)) world.events.push({ what: 'hang' });
  hand.holds = undefined;
  hand.down = false;
  hand.away = 0;
  note(world);
}

/** For those who play without a finger: a quarter of the leaves comes to the heap, or down from the tree. */
export function help(world: World) {
  'worklet';
  const { hand, heap, dog, kind, x, y, vx, vy, up: air, count, place, phase } = world;
  if (phase !== 'raking') return;
  hand.played = true;
  hand.away = 0;
  if (hangingIn(world)) {
    for (let n = 0, shaken = 0; n < CLUMPS.length && shaken < 3; n++) {
      if (world.crown.hangs[n] > 0) shaken++;
      shed(world, n, 80);
    }
    return;
  }
  const middle = kind === 'bed' ? dog : heap.share > 0.35 ? heap : { x: 0, y: 30 };
  let moved = 0;
  for (let i = 0; i < count && moved < count / 4; i++) {
    if (Math.hypot(x[i] - middle.x, y[i] - middle.y) < HEAP - 20) continue;
    const [turn, far] = [6.283 * rand(world), 74 * Math.sqrt(rand(world))];
    x[i] = middle.x + far * Math.cos(turn);
    y[i] = middle.y + far * Math.sin(turn);
    vx[i] = 0;
    vy[i] = 0;
    air[i] = place.still ? 1 : 40 + 60 * rand(world);
    moved++;
  }
  world.stirred = 1;
  world.changed = true;
  world.events.push({ what: 'rustle', much: 0.8, pace: 0.6, wet: kind === 'pond' });
}

/** Notes what lies near enough to the rake for this step, and how much that is. */
function gather({ rake, x, y, up: air, count, near }: World, reach: number) {
  'worklet';
  let found = 0;
  for (let i = 0; i < count; i++) {
    const [dx, dy] = [x[i] - rake.x, y[i] - rake.y];
    if (dx > reach || dx < -reach || dy > reach || dy < -reach || air[i] > 10) continue;
    near[found++] = i;
  }
  return found;
}

/** Its tines carry what lies before them. In a hurry leaves fly up, and some slip through. */
function push(world: World, found: number, wayX: number, wayY: number, pace: number) {
  'worklet';
  const { rake, x, y, vx, vy, layer, up: air, rises, turn, tumble, near, place } = world;
  const pond = world.kind === 'pond';
  const [ax, ay] = [-Math.sin(rake.turn), Math.cos(rake.turn)];
  const side = -ay * wayX + ax * wayY > 0 ? 1 : -1;
  const [nx, ny] = [-ay * side, ax * side];
  const onward = Math.max(0, wayX * nx + wayY * ny) * pace;
  const quick = smoothstep(480, 1100, pace);
  let carried = 0;
  for (let n = 0; n < found; n++) {
    const i = near[n];
    const [dx, dy] = [x[i] - rake.x, y[i] - rake.y];
    if (air[i] > 10 || rises[i] > 0) continue;
    const along = dx * ax + dy * ay;
    const before = dx * nx + dy * ny;
    if (Math.abs(along) > REACH + 3 || before < -9) continue;
    // the outer tines reach ahead, and keep things together
    const front = 7 + 8 * (along / REACH) ** 2;
    if (before > front) continue;
    if (quick > 0 && rand(world) < 0.3 * quick) {
      rises[i] = place.still ? 0 : 150 + 190 * rand(world);
      // the air holds them back: they come down near, not all at the far edge
      vx[i] = 0.3 * vx[i] + 260 * (rand(world) - 0.5);
      vy[i] = 0.3 * vy[i] + 260 * (rand(world) - 0.5);
      tumble[i] = 6 * rand(world);
      continue;
    }
    const far = pond ? 0.5 * (front - before) : front - before;
    x[i] += nx * far;
    y[i] += ny * far;
    vx[i] = nx * onward * (pond ? 0.5 : 0.92);
    vy[i] = ny * onward * (pond ? 0.5 : 0.92);
    // they slide up over each other
    layer[i] += (1 - layer[i]) * 0.06 * rand(world);
    turn[i] += 0.05 * far * (hash01(i) - 0.5);
    carried++;
    const tine = clamp(Math.round((along / REACH + 1) * 0.5 * (TINES - 1)), 0, TINES - 1);
    rake.bend[tine] = Math.min(9, rake.bend[tine] + 0.5);
  }
  return carried;
}

/** Stirred round and round, the water turns, and carries them to its middle, as tea does. */
function stir({ water, rake, hand }: World, dt: number) {
  'worklet';
  const r2 = Math.max(1200, rake.x * rake.x + rake.y * rake.y);
  const inside = (rake.x / POND.rx) ** 2 + (rake.y / POND.ry) ** 2 < 1.1;
  if (hand.down && inside) {
    const round = clamp((rake.x * rake.vy - rake.y * rake.vx) / r2, -2.2, 2.2);
    water.spin += (round - water.spin) * 0.9 * dt;
  }
  water.spin = approach(water.spin, 0, dt, 4.5);
  if (!hand.down && Math.abs(water.spin) < 0.05) water.spin = 0;
  water.turned += water.spin * dt;
}

function carry(world: World, dt: number) {
  'worklet';
  const { rake, hand, phase, events } = world;
  for (let i = 0; i < TINES; i++) rake.bend[i] *= Math.exp(-9 * dt);
  rake.lift = Math.max(0, rake.lift - 6 * dt);
  if (!hand.down || phase !== 'raking') {
    hand.away += dt;
    rake.vx = 0;
    rake.vy = 0;
    return;
  }
  const wide = LAWN.width / 2 - 6;
  const [toX, toY] = [clamp(hand.x, -wide, wide), clamp(hand.y, -LAWN.height / 2 + 8, LAWN.height / 2 - 8)];
  const soon = 1 - Math.exp(-dt / 0.028);
  const [dx, dy] = [(toX - rake.x) * soon, (toY - rake.y) * soon];
  const far = Math.hypot(dx, dy);
  rake.vx = dx / dt;
  rake.vy = dy / dt;
  if (far < 0.04) return;
  const steps = clamp(Math.ceil(far / 5), 1, 10);
  const found = gather(world, 64 + far);
  let carried = 0;
  for (let n = 0; n < steps; n++) {
    // the handle stays on your side, and the tines stand across the way
    const way = Math.atan2(dy, dx);
    const other = way + Math.PI;
    const nearest = Math.abs(turnBetween(rake.turn, way)) < Math.abs(turnBetween(rake.turn, other)) ? way : other;
    const goal = Math.sin(nearest) < -0.35 ? nearest + Math.PI : nearest;
    const turns = (0.03 * far) / steps;
    rake.turn += clamp(turnBetween(rake.turn, goal), -turns, turns);
    rake.x += dx / steps;
    rake.y += dy / steps;
    carried += push(world, found, dx / far, dy / far, far / dt);
  }
  world.stirred = 1;
  world.changed = true;
  if (far > 0.6)
    events.push({ what: 'rustle', much: Math.min(1, carried / steps / 60), pace: Math.min(1, far / dt / 900), wet: world.kind === 'pond' });
}

/** Heaps that are too steep slide; what flies sails down. */
function settle(world: World, dt: number) {
  'worklet';
  const { x, y, vx, vy, z, layer, up: air, rises, tumble, turn, heights, count, water, time, tick, hand } = world;
  const pond = world.kind === 'pond';
  // left alone, they cling to each other on the water too
  const most = pond ? 0.2 + (hand.down ? 0 : 0.2 * hand.away) : STEEP;
  let moves = 0;
  for (let i = 0; i < count; i++) {
    // what lies still is looked at in every third step
    if (vx[i] === 0 && vy[i] === 0 && air[i] === 0 && rises[i] === 0 && (i + tick) % 3) continue;
    if (air[i] > 0 || rises[i] > 0) {
      rises[i] = Math.max(-62, rises[i] - 330 * dt);
      air[i] = Math.max(0, air[i] + rises[i] * dt);
      x[i] += (vx[i] + 26 * Math.sin(4 * time + i)) * dt;
      y[i] += vy[i] * dt;
      tumble[i] += 5 * dt;
      turn[i] += 1.6 * dt * (hash01(i) - 0.5);
      vx[i] *= Math.exp(-2 * dt);
      vy[i] *= Math.exp(-2 * dt);
      if (air[i] === 0) {
        rises[i] = 0;
        tumble[i] = liesFlat(i);
        layer[i] = 0.9 + 0.1 * hash01(i);
      }
      moves++;
    } else {
      const at = cellAt(x[i], y[i]);
      const [gx, gy] = [(heights[at + 1] - heights[at - 1]) / (2 * CELL), (heights[at + COLS] - heights[at - COLS]) / (2 * CELL)];
      const slope = Math.sqrt(gx * gx + gy * gy);
      if (slope > most) {
        const slides = (900 * (slope - most) * dt) / slope;
        vx[i] -= gx * slides;
        vy[i] -= gy * slides;
      }
      if (pond) {
        // water has them: round, and inwards
        const pull = Math.min(0.4, 0.26 * water.spin * water.spin);
        const k = 1 - Math.exp(-2.4 * dt);
        vx[i] += (-water.spin * y[i] - pull * x[i] - vx[i]) * k;
        vy[i] += (water.spin * x[i] - pull * y[i] - vy[i]) * k;
        // along the circle, not along its tangent
        vx[i] -= water.spin * water.spin * x[i] * dt;
        vy[i] -= water.spin * water.spin * y[i] * dt;
        turn[i] += water.spin * dt;
      } else {
        const stays = Math.exp(-11 * dt);
        vx[i] *= stays;
        vy[i] *= stays;
      }
      const speed = Math.abs(vx[i]) + Math.abs(vy[i]);
      if (speed < 2.5) {
        vx[i] = 0;
        vy[i] = 0;
        if (Math.abs(heightFor(world, i) - z[i]) <= 0.3) continue;
      } else {
        x[i] += vx[i] * dt;
        y[i] += vy[i] * dt;
        moves++;
      }
      const goal = heightFor(world, i);
      if (Math.abs(goal - z[i]) > 0.3) moves++;
      z[i] += (goal - z[i]) * Math.min(1, 18 * dt);
    }
    if (!lies(pond, x[i], y[i])) {
      const back = pond ? 0.985 : 0.99;
      x[i] *= back;
      y[i] *= back;
      vx[i] *= 0.5;
      vy[i] *= 0.5;
    }
  }
  if (moves > 0) world.stirred = Math.max(world.stirred, 0.25);
}

function find(world: World) {
  'worklet';
  const { finds, heights, events, ball } = world;
  for (let n = 0; n < finds.length; n++) {
    if (finds[n].seen || heights[cellAt(finds[n].x, finds[n].y)] > 0.7) continue;
    finds[n].seen = true;
    let seen = 0;
    for (let bit = 0; bit < finds.length; bit++) if (finds[bit].seen) seen |= 1 << bit;
    events.push({ what: 'found', thing: finds[n].thing, kept: { seen } });
  }
  if (!ball.there || ball.seen || heights[cellAt(ball.x, ball.y)] > 0.7) return;
  ball.seen = true;
  events.push({ what: 'ball' });
}

export function step(world: World, dt: number) {
  'worklet';
  for (world.rest += dt; world.rest >= STEP - 1e-6; world.rest -= STEP) {
    world.time += STEP;
    world.tick++;
    world.since += STEP;
    world.stirred = Math.max(0, world.stirred - STEP);
    carry(world, STEP);
    putAside(world);
    if (world.kind === 'pond') stir(world, STEP);
    if (world.kind === 'shadow') sway(world, STEP);
    if (world.ball.there) rollBall(world, STEP);
    if (world.phase === 'flies') {
      sail(world);
      if (world.tick % 6 === 0) pile(world);
    } else if (world.stirred > 0 || world.water.spin) {
      if (world.tick % 3 === 0) pile(world);
      settle(world, STEP);
      if (world.tick % 10 === 0) {
        measure(world);
        if (world.phase === 'raking' && world.hand.played) find(world);
      }
    }
    watch(world, STEP);
    if (world.tick % KEEPS === 0 || world.stirred === 0) note(world);
  }
}

export function resting(world: World) {
  'worklet';
  const { phase, stirred, water, rake, hand, heap, dog, pup, ball, crown, kind } = world;
  if (phase !== 'raking' || stirred > 0 || water.spin || rake.lift > 0 || crown.clump >= 0) return false;
  if (dog.errand || pup.does !== 'sits' || hand.holds || Math.abs(ball.vx) + Math.abs(ball.vy) > 0) return false;
  if (hand.down || !hand.played || hangingIn(world)) return true;
  // somebody is about to leap, or the wind about to help
  return heap.share < ALMOST && !(kind === 'pup' && heap.share >= TEMPTS[pup.leaps]);
}
