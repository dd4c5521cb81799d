import { clamp } from '@/kit/numbers/random';
import { SPECIES } from './species';

/** All lengths in points, times in seconds, speeds in points a second; y grows downwards. */
export type TankLayout = {
  W: number;
  H: number;
  /** Lengths that grow with the tank are multiplied by this. */
  s: number;
  /** How deep the line of the sand lies. */
  sand: number;
};

export type TankFish = {
  /** Its place in `SPECIES`. */
  sp: number;
  /** Its size beside others of its kind. */
  k: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** The beat of its tail, in radians. It only grows. */
  ph: number;
  /** 1 looks right, -1 left; between them it is turning. */
  face: number;
  /** Where it is wandering to, and for how much longer. */
  tx: number;
  ty: number;
  tt: number;
  hunger: number;
};

export type FoodFlake = { x: number; y: number; vx: number; age: number };
export type TankBubble = { x: number; y: number; r: number; vy: number; ph: number };

export type TankState = {
  t: number;
  W: number;
  H: number;
  fish: TankFish[];
  food: FoodFlake[];
  bubbles: TankBubble[];
  /** A finger's current: its strength from 1 to 0, its place, and how fast it went sideways. */
  touch: number;
  fx: number;
  fy: number;
  fvx: number;
  /** Flakes eaten in the last step. */
  ateNow: number;
  /** Until the air stone's next bubble. */
  stoneT: number;
};

export const FLAKE_SECONDS = 40;
export const MOST_BUBBLES = 110;
const MOST_STONE_BUBBLES = 90;

export function makeTankLayout(W: number, H: number): TankLayout {
  'worklet';
  return { W, H, s: clamp(Math.min(W / 390, H / 700), 0.8, 1.3), sand: 0.84 * H };
}

export function newTank(W: number, H: number): TankState {
  return { t: 0, W, H, fish: [], food: [], bubbles: [], touch: 0, fx: 0, fy: 0, fvx: 0, ateNow: 0, stoneT: 0 };
}

/** A fish that swims in from just outside the picture. The same seed gives the same fish. */
export function spawnFish(sp: number, W: number, _H: number, sand: number, seed: number): TankFish {
  'worklet';
  const one = Math.abs(Math.sin(seed * 12.9898) * 43758.5453) % 1;
  const two = Math.abs(Math.sin(seed * 78.233) * 12543.123) % 1;
  const way = one < 0.5 ? 1 : -1;
  const y = 40 + two * (sand - 100);
  return {
    ...{ sp, k: 0.85 + 0.3 * two, x: way > 0 ? -30 : W + 30, y, vx: 30 * way, vy: 0, ph: 6.28 * one, face: way },
    ...{ tx: W * (0.2 + 0.6 * one), ty: y, tt: 3, hunger: 0.4 },
  };
}

/** Adds and removes fish until each species has its number. */
export function reconcile(tank: TankState, counts: readonly number[], sand: number) {
  'worklet';
  for (let sp = 0; sp < counts.length; sp++) {
    let count = 0;
    for (const fish of tank.fish) if (fish.sp === sp) count++;
    for (let i = tank.fish.length - 1; count > counts[sp]; i--) {
      if (tank.fish[i].sp !== sp) continue;
      tank.fish.splice(i, 1);
      count--;
    }
    for (; count < counts[sp]; count++) {
      tank.fish.push(spawnFish(sp, tank.W, tank.H, sand, tank.t * 7.1 + tank.fish.length * 3.7 + sp));
    }
  }
}

export function addBubbles(tank: TankState, x: number, y: number, n: number, scale: number, rand: () => number = Math.random) {
  'worklet';
  for (let i = 0; i < n && tank.bubbles.length < MOST_BUBBLES; i++) {
    tank.bubbles.push({ x: x + (rand() - 0.5) * 10, y: y + (rand() - 0.5) * 6, r: (1.2 + 2.2 * rand()) * scale, vy: 10, ph: 6 * rand() });
  }
}

function nearestFlake(tank: TankState, fish: TankFish, reach: number) {
  'worklet';
  let nearest = -1;
  let least = reach * reach;
  for (let i = 0; i < tank.food.length; i++) {
    const far = (tank.food[i].x - fish.x) ** 2 + (tank.food[i].y - fish.y) ** 2;
    if (far >= least) continue;
    least = far;
    nearest = i;
  }
  return nearest;
}

function moveFish(tank: TankState, index: number, dt: number, sand: number, scale: number, rand: () => number) {
  'worklet';
  const fish = tank.fish[index];
  const kind = SPECIES[fish.sp];
  const length = kind.len * fish.k * scale;
  const cruise = 38 * kind.speed * scale;

  fish.tt -= dt;
  if (fish.tt <= 0 || (Math.abs(fish.tx - fish.x) < 20 && Math.abs(fish.ty - fish.y) < 20)) {
    fish.tt = 4 + 6 * rand();
    fish.tx = 30 + rand() * (tank.W - 60);
    fish.ty = 40 + rand() * (sand - 110);
  }
  let ax = (fish.tx - fish.x) * 0.06;
  let ay = (fish.ty - fish.y) * 0.06;

  let mates = 0;
  let [midX, midY, midVx, midVy] = [0, 0, 0, 0];
  for (let j = 0; j < tank.fish.length; j++) {
    if (j === index) continue;
    const other = tank.fish[j];
    const dx = fish.x - other.x;
    const dy = fish.y - other.y;
    const far2 = dx * dx + dy * dy;
    const room = (length + SPECIES[other.sp].len * other.k * scale) * 0.55;
    if (far2 < room * room && far2 > 0.01) {
      const far = Math.sqrt(far2);
      ax += (dx / far) * (room - far) * 3;
      ay += (dy / far) * (room - far) * 3;
    }
    if (!kind.school || other.sp !== fish.sp || far2 >= (110 * scale) ** 2) continue;
    mates++;
    midX += other.x;
    midY += other.y;
    midVx += other.vx;
    midVy += other.vy;
  }
  if (mates > 0) {
    ax += (midX / mates - fish.x) * 0.5 + (midVx / mates - fish.vx) * 0.6 - (fish.tx - fish.x) * 0.03;
    ay += (midY / mates - fish.y) * 0.5 + (midVy / mates - fish.vy) * 0.6 - (fish.ty - fish.y) * 0.03;
  }

  fish.hunger = Math.min(1, fish.hunger + dt / 90);
  const flake = fish.hunger > 0.25 ? nearestFlake(tank, fish, 280 * scale) : -1;
  if (flake >= 0) {
    const dx = tank.food[flake].x - fish.x;
    const dy = tank.food[flake].y - fish.y;
    ax += dx * 1.4;
    ay += dy * 1.4;
    if (dx * dx + dy * dy < 0.18 * length * length) {
      tank.food.splice(flake, 1);
      fish.hunger = Math.max(0, fish.hunger - 0.45);
      tank.ateNow++;
      addBubbles(tank, fish.x + fish.face * 0.45 * length, fish.y, 3, scale, rand);
    }
  }

  if (tank.touch > 0) {
    const reach = 120 * scale;
    const dx = fish.x - tank.fx;
    const dy = fish.y - tank.fy;
    const far = Math.hypot(dx, dy) + 0.01;
    if (far < reach) {
      ax += (dx / far) * (reach - far) * 6 * tank.touch;
      ay += (dy / far) * (reach - far) * 6 * tank.touch;
    }
  }

  ax += 4 * (Math.max(0, 36 - fish.x) - Math.max(0, fish.x - (tank.W - 36)));
  ay += 4 * Math.max(0, 34 - fish.y) - 5 * Math.max(0, fish.y - (sand - 28));

  fish.vx += ax * dt;
  fish.vy += ay * dt * 0.7;
  const speed = Math.hypot(fish.vx, fish.vy);
  const limit = cruise * (flake >= 0 ? 2 : 1) * (tank.touch > 0 ? 1.6 : 1);
  const band = speed > limit ? limit / speed : speed < 0.3 * cruise ? (0.3 * cruise) / (speed + 0.001) : 1;
  fish.vx *= band;
  fish.vy *= band * (1 - Math.min(1, 0.8 * dt));
  fish.x += fish.vx * dt;
  fish.y += fish.vy * dt;
  fish.ph += dt * (3 + (7 * speed) / cruise) * (kind.id === 'betta' ? 0.6 : 1);
  if (Math.abs(fish.vx) > 4) fish.face += ((fish.vx >= 0 ? 1 : -1) - fish.face) * Math.min(1, 3.2 * dt);
}

function sinkFood(tank: TankState, dt: number, sand: number, scale: number) {
  'worklet';
  for (let i = tank.food.length - 1; i >= 0; i--) {
    const flake = tank.food[i];
    flake.age += dt;
    if (flake.y < sand - 2) {
      flake.y += 16 * scale * dt;
      flake.x += (Math.sin(2.4 * flake.age + i) * 8 + flake.vx) * dt;
      flake.vx *= 1 - Math.min(1, 1.5 * dt);
    }
    if (flake.age > FLAKE_SECONDS) tank.food.splice(i, 1);
  }
}

function raiseBubbles(tank: TankState, dt: number, sand: number, scale: number, rand: () => number) {
  'worklet';
  tank.stoneT -= dt;
  if (tank.stoneT <= 0 && tank.bubbles.length < MOST_STONE_BUBBLES) {
    tank.stoneT = 0.12 + 0.25 * rand();
    tank.bubbles.push({ x: 0.08 * tank.W + (rand() - 0.5) * 8, y: sand, r: (1.5 + 3.5 * rand()) * scale, vy: 0, ph: 6 * rand() });
  }
  for (let i = tank.bubbles.length - 1; i >= 0; i--) {
    const bubble = tank.bubbles[i];
    bubble.vy = Math.min(bubble.vy + 120 * dt, (40 + 9 * bubble.r) * scale);
    bubble.y -= bubble.vy * dt;
    bubble.x += Math.sin(3 * tank.t + bubble.ph) * 12 * dt;
    if (bubble.y < 4) tank.bubbles.splice(i, 1);
  }
}

/** Moves the tank on by `dt` seconds, in place. */
export function stepTank(tank: TankState, dt: number, sand: number, scale: number, rand: () => number = Math.random) {
  'worklet';
  tank.t += dt;
  tank.ateNow = 0;
  for (let i = 0; i < tank.fish.length; i++) moveFish(tank, i, dt, sand, scale, rand);
  sinkFood(tank, dt, sand, scale);
  raiseBubbles(tank, dt, sand, scale, rand);
  tank.touch = Math.max(0, tank.touch - 0.8 * dt);
}
