import { type Bubble, reachOf, type Sheet } from './sheets';

/** What the bang of a fat bubble sends out over its sheet. */
export type Wave = {
  sheet: Sheet;
  x: number;
  y: number;
  air: number;
  age: number;
  /** Points a second. */
  speed: number;
  /** So far it takes others with it, in points, and how many it took. */
  strong: number;
  took: number;
};

const SECONDS = 1.1;
/** How much farther than its own edge it takes others with it. */
const STRONG = 1.7;

export function newWave(sheet: Sheet, bubble: Bubble, width: number): Wave {
  'worklet';
  const reach = reachOf(bubble);
  return { sheet, x: bubble.x, y: bubble.y, air: bubble.air, age: 0, speed: 1.5 * width, strong: STRONG * reach, took: 0 };
}

/** Whether it comes to a bubble in this very step, and is still strong there. */
export function reaches({ x, y, speed, age, strong }: Wave, bubble: Bubble, dt: number) {
  'worklet';
  const far = Math.hypot(bubble.x - x, bubble.y - y);
  return far < strong && far <= speed * (age + dt);
}

/** Tells whether it goes on. */
export function stepWave(wave: Wave, dt: number) {
  'worklet';
  wave.age += dt;
  return wave.age < SECONDS;
}

/** How far it pushes what lies so far away from it, in points outwards: it rocks there, and comes to rest. */
export function pushAt({ speed, age, air }: Wave, far: number) {
  'worklet';
  const since = age - far / speed;
  if (since <= 0 || since > 0.7) return 0;
  const fades = Math.exp(-since / 0.13 - far / (0.45 * speed)) * (1 - age / SECONDS);
  return 6.5 * Math.cbrt(air) * fades * Math.sin(34 * since);
}
