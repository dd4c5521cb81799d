import { clamp } from '@/kit/numbers/random';
import { SIDES } from './place';
import { KINDS } from './sheet';
import type { Brick, World } from './world';

// What is struck falls behind the net, bursts on the ground, and stays there as a heap of stones.

const GRAVITY = 1150;
const MOST_STONES = 110;
const STRIP = 10;

function chance(world: World) {
  'worklet';
  world.seed = (Math.imul(world.seed, 1664525) + 1013904223) >>> 0;
  return world.seed / 4294967296;
}

/** A struck brick comes apart; one whose cord is cut falls whole. */
export function letFall(world: World, { x, y, hue, way }: Brick, whole: boolean, push: number) {
  'worklet';
  if (whole) {
    world.pieces.push({ x, y, vx: push, vy: 0, turn: 0, spin: 2 * (chance(world) - 0.5), hue, kind: KINDS.whole });
    return;
  }
  const drift = 26 + 30 * chance(world);
  for (const side of [-1, 1]) {
    const spin = side * (1.2 + 2.4 * chance(world));
    const kind = (side < 0 ? KINDS.left : KINDS.right) + way;
    world.pieces.push({ x, y, vx: push + side * drift, vy: -30 * chance(world), turn: 0, spin, hue, kind });
  }
}

function stripOf(x: number) {
  'worklet';
  return clamp(Math.floor((x - SIDES.left) / STRIP), 1, 37);
}

function burst(world: World, x: number, y: number, hue: number, count: number) {
  'worklet';
  for (let n = 0; n < count && world.stones.length < MOST_STONES; n++) {
    const vx = 170 * (chance(world) - 0.5);
    const vy = -90 - 130 * chance(world);
    const spin = 14 * (chance(world) - 0.5);
    world.stones.push({ x: x + 10 * (n - count / 2), y: y - 6, vx, vy, turn: 6 * chance(world), spin, hue, shape: n % 3, lies: false });
  }
}

/** A stone rolls to where it is lower, and stays. */
function lay(world: World, stone: World['stones'][number]) {
  'worklet';
  const { heap, place } = world;
  let strip = stripOf(stone.x);
  for (let n = 0; n < 9; n++) {
    const next = heap[strip - 1] < heap[strip + 1] ? strip - 1 : strip + 1;
    if (next < 1 || next > 37 || heap[next] > heap[strip] - 3) break;
    strip = next;
    stone.x = SIDES.left + (strip + 0.5) * STRIP;
    stone.turn += 0.9;
  }
  stone.y = place.floor - heap[strip] - 4;
  stone.lies = true;
  heap[strip] += 5;
  heap[strip - 1] += 2;
  heap[strip + 1] += 2;
}

/** The stones of a brick that fell before. */
export function strew(world: World, { x, hue }: Brick) {
  'worklet';
  for (let n = 0; n < 3 && world.stones.length < MOST_STONES; n++) {
    const at = SIDES.left + 16 + 0.5 * (x - SIDES.left) + 0.5 * (SIDES.right - SIDES.left - 32) * chance(world);
    const stone = { x: at, y: 0, vx: 0, vy: 0, turn: 6 * chance(world), spin: 0, hue, shape: n, lies: true };
    world.stones.push(stone);
    lay(world, stone);
  }
}

export function stepFalling(world: World, dt: number) {
  'worklet';
  const { pieces, stones, heap, place } = world;
  for (let n = pieces.length - 1; n >= 0; n--) {
    const piece = pieces[n];
    piece.vy += GRAVITY * dt;
    piece.x = clamp(piece.x + piece.vx * dt, SIDES.left + 14, SIDES.right - 14);
    piece.y += piece.vy * dt;
    piece.turn += piece.spin * dt;
    if (piece.y < place.floor - 8 - heap[stripOf(piece.x)]) continue;
    burst(world, piece.x, piece.y, piece.hue, piece.kind === KINDS.whole ? 3 : 1 + (n % 2));
    world.events.push({ what: 'lands', row: piece.hue });
    pieces.splice(n, 1);
  }
  for (const stone of stones) {
    if (stone.lies) continue;
    stone.vy += GRAVITY * dt;
    stone.x = clamp(stone.x + stone.vx * dt, SIDES.left + 6, SIDES.right - 6);
    stone.y += stone.vy * dt;
    stone.turn += stone.spin * dt;
    if (stone.vy > 0 && stone.y > place.floor - 4 - heap[stripOf(stone.x)]) lay(world, stone);
  }
}
