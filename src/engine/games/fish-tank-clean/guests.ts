import { approach } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { look, rub } from '../../shared/wiping/coat';
import { BOWL, JAR, SAND } from './looks';
import { ALGAE, COLS, GUESTS, type Guest, MUD, type World } from './world';

/** Whether it has moved in. */
export function lives({ cleaned }: World, guest: Guest) {
  'worklet';
  return cleaned > GUESTS.indexOf(guest);
}

/** Seconds after the last green at which somebody new comes, and is there. */
export const COMES = [2.4, 3.9];

/** How far somebody is there, from 0 to 1: all are, but for the one who is just moving in. */
export function thereOf({ cleaned, clear }: World, guest: Guest) {
  'worklet';
  const n = GUESTS.indexOf(guest);
  return cleaned <= n ? 0 : cleaned > n + 1 || clear === 0 ? 1 : smoothstep(COMES[0], COMES[1], clear);
}

/** Where a shrimp likes to sit. */
export const PERCHES = [
  { x: -92, y: 22 },
  { x: 84, y: 52 },
  { x: -52, y: 52 },
  { x: 110, y: 30 },
] as const;
export const LEAP_SECONDS = 0.5;

/** Keeps to the glass under water, and leaves a clean lane. */
function graze(world: World, dt: number) {
  'worklet';
  const { coat, hand } = world;
  const { snail } = world.life;
  snail.hides = approach(snail.hides, hand?.tool === 'snail' ? 1 : 0, dt, 0.25);
  if (hand?.tool === 'snail') {
    snail.x = clamp(hand.x, -120, 120);
    snail.y = clamp(hand.y, -30, 88);
    return;
  }
  snail.hungry = Math.max(0, snail.hungry - dt);
  const quick = snail.hungry > 0 ? 5 : 1;
  const pace = 3.4 * quick * (0.6 + 0.4 * Math.sin(2.6 * world.time));
  const x = snail.x + Math.cos(snail.way) * pace * dt;
  const y = snail.y + Math.sin(snail.way) * pace * dt;
  const lane = { x1: snail.x + BOWL, y1: snail.y + BOWL, x2: x + BOWL, y2: y + BOWL };
  rub(coat, ALGAE, lane, quick > 1 ? 20 : 11, 0, 1 - Math.exp(-(quick > 1 ? 9 : 3.7) * dt));
  snail.x = x;
  snail.y = y;
  const cell = (at: number) => Math.floor(((at + BOWL) / (2 * BOWL)) * COLS);
  const green = (turn: number) => look(coat, cell(x + 30 * Math.cos(turn)), cell(y + 30 * Math.sin(turn)), ALGAE);
  const outside = Math.hypot(x, y) > BOWL - 40 || y < -16 || y > SAND.y - 30;
  const home = Math.sin(Math.atan2(26 - y, -x) - snail.way);
  const smells = quick > 1 ? Math.sign(green(snail.way + 0.7) - green(snail.way - 0.7)) : 0.12 * Math.sin(0.3 * world.time);
  snail.way += (outside ? 1.4 * quick * home : smells) * dt;
  // What nobody else gets off, she takes her time for.
  for (const spot of world.spots) {
    if (spot.holds === 0 || Math.hypot(spot.x - x, spot.y - y) > 24) continue;
    spot.rubbed += 34 * dt * quick;
  }
}

/** Everyone has a habit of their own. */
export function live(world: World, dt: number) {
  'worklet';
  const { coat, hand, life, clear } = world;
  const { shrimp, school, crab, fish } = life;
  if (lives(world, 'snail') && thereOf(world, 'snail') === 1) graze(world, dt);

  // He comes out of his jar when all is quiet, and tidies up before his door.
  const quiet =
    (!hand || Math.hypot(hand.vx, hand.vy) < 6) && fish.every((one) => Math.hypot(one.x - JAR.x, one.y - JAR.y) > 50 * one.size);
  life.peep = clamp(life.peep + (quiet ? 0.6 : -4) * dt, 0, 1);
  if (lives(world, 'shy') && life.peep === 1 && clear === 0) {
    const reach = 26 + 60 * (0.5 + 0.5 * Math.sin(0.5 * world.time));
    const at = { x1: JAR.x + BOWL - reach, y1: SAND.y + 16 + BOWL, x2: JAR.x + BOWL + reach, y2: SAND.y + 16 + BOWL };
    rub(coat, MUD, at, 22, 0, 1 - Math.exp(-0.9 * dt));
  }

  shrimp.leap = Math.min(1, shrimp.leap + dt / LEAP_SECONDS);
  if (lives(world, 'shrimp') && hand && shrimp.leap === 1) {
    const { x, y } = PERCHES[shrimp.perch];
    if (Math.hypot(hand.x - x, hand.y - y) < 52) {
      shrimp.from = shrimp.perch;
      shrimp.perch = (shrimp.perch + 1 + Math.floor(2 * rand(world))) % PERCHES.length;
      shrimp.leap = 0;
      world.events.push({ what: 'leap' });
    }
  }

  school.until -= dt;
  if (hand) {
    school.toX = clamp(hand.x * 0.6, -80, 80);
    school.toY = clamp(hand.y - 46, -34, 60);
  } else if (school.until < 0) {
    school.until = 2 + 3 * rand(world);
    school.toX = (rand(world) - 0.5) * 170;
    school.toY = -30 + 80 * rand(world);
  }
  const before = school.x;
  school.x = approach(school.x, school.toX, dt, 0.9);
  school.y = approach(school.y, school.toY, dt, 0.9);
  const heading = Math.abs(school.x - before) < 4 * dt ? school.turn : school.x > before ? 0 : 1;
  school.turn = approach(school.turn, heading, dt, 0.12);

  // It walks aside for the pipe, and never forwards.
  if (lives(world, 'crab') && hand?.tool === 'pipe' && Math.abs(hand.x - crab.x) < 44) {
    crab.x = clamp(crab.x + (crab.x > hand.x ? 1 : -1) * 70 * dt, -112, 112);
    if (Math.abs(crab.x) === 112) crab.x = -crab.x * 0.2;
    crab.walks += 14 * dt;
  }
}
