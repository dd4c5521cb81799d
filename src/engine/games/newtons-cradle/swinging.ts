import { type Cradles, freeFrom, freeTo, NONE } from './cradle';
import { BALLS } from './looks';

/** Swings a minute of the first; each one behind it makes one less, so that all meet at the full minute. */
const SWINGS = 60;
export const MINUTE = 60;
/** Seconds until two thirds of a swing are gone. */
const FADES = 52;
/** So many of these seconds come back when all have met. */
const CARRIED = 42;
/** Radians that nobody sees any more. */
const STILL = 0.004;
/** The farthest that a push can throw one. */
export const WIDEST = 0.56;

/** Where in its swing a row is, in half turns: at each half one, steel meets steel. */
export function phaseOf({ swings, since, met }: Cradles, row: number) {
  'worklet';
  // they meet, and stay together: all then swing like the first
  const own = met > 0 ? MINUTE : since;
  return (2 * (own * (SWINGS - row) + (since - own) * SWINGS)) / MINUTE + swings.phase;
}

/** Whether a row is in a half of its swing in which everything is on the side from which it was let go. */
export function athome(half: number) {
  'worklet';
  return Math.abs(Math.floor(half + 0.5) % 2) === 0;
}

export function fadeOf({ since, fades, met, kind }: Cradles) {
  'worklet';
  // where all meet they carry each other, and swing wide again
  const carried = kind === 'rows' ? CARRIED * (1 - Math.exp(-met / 1.6)) : 0;
  return Math.exp((carried - since) / fades);
}

/** How wide they swing by now, in radians. */
export function wideOf(world: Cradles) {
  'worklet';
  return Math.max(world.swings.left, world.swings.right) * fadeOf(world);
}

/** Who takes all of them along hears nothing: there is nobody left to be hit. */
export function silent(world: Cradles) {
  'worklet';
  const free = freeTo(world) - freeFrom(world);
  return world.swings.lefts >= free || world.swings.rights >= free;
}

/** From now on they swing like this. */
export function swingOn(world: Cradles, left: number, right: number, lefts: number, rights: number, phase: number, fades?: number) {
  'worklet';
  world.swings = { left, right, lefts, rights, phase };
  world.since = 0;
  world.met = 0;
  world.fades = fades ?? FADES;
}

export function hangStill(world: Cradles) {
  'worklet';
  world.swings = NONE;
  world.since = -1;
  world.met = 0;
  world.moves = true;
}

export function nearlyStill(world: Cradles) {
  'worklet';
  return wideOf(world) <= STILL;
}

/** Equal balls hand on their speed: what came from the left leaves to the right, and what comes from both sides changes sides. */
export function swingRow(world: Cradles, row: number, dt: number) {
  'worklet';
  const { swings, since, at } = world;
  const { left, right, lefts, rights } = swings;
  const half = phaseOf(world, row);
  const home = athome(half);
  const fade = fadeOf(world);
  const out = Math.abs(Math.cos(Math.PI * half)) * fade;
  // little by little some of it goes into all of them
  const sway = 0.07 * Math.max(left, right) * (1 - Math.exp(-since / 18)) * fade * Math.cos(Math.PI * half);
  // what the hand let go is there at once, what was elsewhere comes along
  const soft = since < 0.2 ? 1 - Math.exp(-dt / 0.03) : 1;
  const [from, to] = [freeFrom(world), freeTo(world)];
  for (let n = from; n < to; n++) {
    const toLeft = n < from + (home ? lefts : rights) ? out * (home ? left : right) : 0;
    const toRight = n >= to - (home ? rights : lefts) ? out * (home ? right : left) : 0;
    const place = row * BALLS + n;
    at[place] += soft * (toRight - toLeft - sway - at[place]);
  }
}
