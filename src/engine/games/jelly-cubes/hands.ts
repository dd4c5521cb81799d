import { clamp, lerp } from '@/kit/numbers/random';
import { type Cube, type Finger, ROOM, type World } from './cubes';
import { spinOn } from './flights';
import { squash } from './sim';

/** How fast the skin starts under a finger, in points a second. */
const POKE = 1100;

/** The nearest cube under a finger: small ones may be missed by a little, and what flies by a little more. */
function find({ cubes }: World, x: number, y: number) {
  'worklet';
  let found: Cube | undefined;
  let nearest = 16;
  for (const cube of cubes) {
    const away = Math.max(Math.abs(x - cube.x), Math.abs(y - cube.y)) - cube.half - (cube.flight ? 14 : 0);
    if (away >= nearest) continue;
    nearest = away;
    found = cube;
  }
  return found;
}

function wake(world: World) {
  'worklet';
  world.calm = 0;
  world.slow = 0;
  world.age = 0;
  world.played = true;
}

/** A knock on the dish or the table: all of them start. */
export function knock(world: World) {
  'worklet';
  wake(world);
  for (const { points, half, flight } of world.cubes) {
    if (flight) continue;
    for (const point of points) point.vy -= 70 + 1500 / half;
  }
  world.events.push({ what: 'knock' });
}

/** Takes hold of the cube's upper edge near the finger, and lets the skin start there. */
function press(cube: Cube, id: number, x: number, y: number): Finger {
  'worklet';
  const { points, half } = cube;
  let all = 0;
  const shares: number[] = [];
  for (const point of points) {
    const across = (point.x - lerp(cube.x, x, 0.4)) / half;
    const down = (point.y - Math.min(y, cube.y) + 0.7 * half) / half;
    const share = Math.exp(-0.9 * across * across - 1.6 * down * down) + 0.004;
    shares.push(share);
    all += share;
  }
  const aside = POKE * clamp((x - cube.x) / half, -1, 1);
  let atX = 0;
  let atY = 0;
  for (let i = 0; i < points.length; i++) {
    const point = points[i];
    shares[i] /= all;
    atX += shares[i] * point.x;
    atY += shares[i] * point.y;
    point.vx -= aside * shares[i];
    point.vy += POKE * shares[i] * Math.min(1, half / 40);
    point.y += 0.2 * half * shares[i]; // seen in the very next frame
  }
  const grip = { body: cube, shares, x: atX, y: atY, firm: 1500 };
  return { id, x, y, cube, grip, gripX: atX - x, gripY: atY - y, press: 0.16 * half, moved: 0 };
}

export function touchJelly(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, zoom, fingers, events } = world;
  const x = (px - place.x) / place.scale / zoom;
  const y = (py - place.y) / place.scale / zoom;
  const cube = find(world, x, y);
  if (!cube) return knock(world);
  wake(world);
  if (cube.flight) return spinOn(world, cube, cube.flight);
  cube.alone = false;
  fingers.push(press(cube, id, x, y));
  events.push({ what: 'poke', half: cube.half });
}

export function moveJelly({ fingers, place, zoom }: World, id: number, px: number, py: number) {
  'worklet';
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  const x = clamp((px - place.x) / place.scale / zoom, -ROOM.half, ROOM.half);
  const y = (py - place.y) / place.scale / zoom;
  // Pressing down with the finger is pressing, too.
  finger.moved += Math.abs(x - finger.x) + Math.max(0, finger.y - y);
  finger.x = x;
  finger.y = y;
}

export function leaveJelly(world: World, id: number) {
  'worklet';
  const finger = world.fingers.find((one) => one.id === id);
  if (!finger) return;
  world.fingers = world.fingers.filter((one) => one !== finger);
  const { cube, x } = finger;
  const depth = squash(cube);
  world.events.push({ what: 'let-go', half: cube.half, depth });
  if (depth < 0.12 || world.fingers.some((one) => one.cube === cube)) return;
  world.sling = { from: cube.rank, lean: clamp((x - cube.x) / cube.half, -1, 1), depth, since: 0 };
}
