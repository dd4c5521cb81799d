import { towards } from '@/kit/numbers/motion';
import { lerp } from '@/kit/numbers/random';
import { APART, type Machine, type Marble, PARTS, type World } from './world';

/** The lift: a belt with cups around two wheels, one above the other. */
export const LIFT = { x: 46, top: 50, bottom: 262, radius: 30 } as const;
/** Four gutters, one under the other. Each goes on where the one above it ends, and has a bell over its middle. */
export const GUTTERS = [
  [100, 54, 346, 82],
  [372, 118, 130, 146],
  [104, 182, 346, 210],
  [372, 246, 92, 278],
] as const;
export const RADIUS = 11;
/** How fast the lift's wheels turn, in radians a second, and how far apart its cups are. */
export const SPIN = 3.4;
export const CUPS = 58;
/** Seconds on the lift, of which the last ones tip it over; then on a gutter, and from one to the next. */
const UP = (278 - 54) / (SPIN * LIFT.radius);
const RISES = UP + 0.18;
const ROLLS = 1.15;
const DROPS = 0.2;
const WHOLE = RISES + 4 * (ROLLS + DROPS);
/** A new one falls from above onto the first gutter. */
const FALLS = 0.45;
/** Once it has shown what it does, it runs for so long by itself. */
const RUNS = 40;

/** Where the lift takes them. */
const [FROM_X, FROM_Y, STOP, STOP_Y] = GUTTERS[3];

/** On a gutter a marble gets faster. */
const rolled = (share: number) => {
  'worklet';
  return (0.4 + 0.6 * share) * share;
};

/** How far down its gutter, and which: before the first it is on the lift. */
function wayOf({ at }: Marble) {
  'worklet';
  const which = Math.floor((at - RISES) / (ROLLS + DROPS));
  return { which, seconds: at - RISES - which * (ROLLS + DROPS) };
}

export function marbleAt(marble: Marble) {
  'worklet';
  const { at, x, falls } = marble;
  if (at <= 0) return { x: STOP + x, y: lerp(STOP_Y, FROM_Y, x / (FROM_X - STOP)) - RADIUS };
  const first = GUTTERS[0];
  if (at < RISES) {
    if (falls) return { x: first[0] + 4, y: first[1] - RADIUS - 330 * (RISES - at) ** 2 };
    const over = Math.max(0, (at - UP) / (RISES - UP));
    return { x: lerp(STOP - 4, first[0], over), y: lerp(STOP_Y, first[1], Math.min(1, at / UP)) - RADIUS - 6 * Math.sin(Math.PI * over) };
  }
  const { which, seconds } = wayOf(marble);
  const gutter = GUTTERS[Math.min(3, which)];
  if (seconds < ROLLS || which >= 3) {
    const share = rolled(Math.min(1, seconds / ROLLS));
    return { x: lerp(gutter[0], gutter[2], share), y: lerp(gutter[1], gutter[3], share) - RADIUS };
  }
  const next = GUTTERS[which + 1];
  const down = (seconds - ROLLS) / DROPS;
  return { x: lerp(gutter[2], next[0] + Math.sign(next[2] - next[0]) * 4, down), y: lerp(gutter[3], next[1], down * down) - RADIUS };
}

/** One more, from above. Not while the last one still falls. */
export function addMarble({ marbles, wound, after }: Machine) {
  'worklet';
  if (after < 1 || marbles.length > 5 || (wound > 0 && marbles.some(({ falls }) => falls))) return false;
  marbles.push({ glass: marbles.length, at: RISES - FALLS, x: 0, falls: true });
  return true;
}

export function marblesLie({ marbles }: Machine) {
  'worklet';
  return marbles.every(({ at, x }, n) => at <= 0 && x === n * APART);
}

/** Lifts marbles, so that they can roll down. */
export function stepMarbles({ machine, events, still }: World, dt: number) {
  'worklet';
  const { marbles, run, chimes, pace } = machine;
  for (let n = 0; n < 4; n++) chimes[n] = Math.min(9, chimes[n] + dt);
  if (machine.parts < PARTS || run[7] < 0.4) return;
  if (still) {
    // Without motion each lies there at once, and a bell says so.
    if (marbles.some(({ falls }) => falls)) events.push({ what: 'chime', n: (marbles.length - 1) % GUTTERS.length });
    if (!marbles.length) marbles.push({ glass: 0, at: 0, x: 0, falls: false });
    for (let n = 0; n < marbles.length; n++) Object.assign(marbles[n], { at: 0, x: n * APART, falls: false });
    if (machine.after < 1) events.push({ what: 'buttered' });
    machine.after = 1;
    return;
  }
  if (!marbles.length) marbles.push({ glass: 0, at: RISES - FALLS, x: 0, falls: true });
  let waiting = 0;
  for (const { at } of marbles) if (at <= 0) waiting++;
  // One goes along whenever a cup comes by, until the machine has run down.
  const cup = Math.floor((machine.turn * LIFT.radius) / CUPS);
  const comes = (machine.wound > 0 || machine.after < 1) && cup > Math.floor(((machine.turn - SPIN * pace * dt) * LIFT.radius) / CUPS);
  let place = 0;
  for (let n = 0; n < marbles.length; n++) {
    const marble = marbles[n];
    if (marble.at <= 0) {
      marble.x = towards(marble.x, place * APART, 130 * dt);
      if (!place && comes && marble.x <= 0) marble.at = 0.001;
      place++;
      continue;
    }
    const before = wayOf(marble);
    const was = before.seconds / ROLLS;
    // The lift stands when the machine does; what rolls, rolls.
    marble.at += marble.at < RISES && !marble.falls ? pace * dt : dt;
    const { which, seconds } = wayOf(marble);
    if (which < 0) continue;
    if (which > before.which) {
      marble.falls = false;
      events.push({ what: 'knock' });
    }
    if (which === before.which && rolled(was) < 0.5 && rolled(seconds / ROLLS) >= 0.5) {
      chimes[which] = 0;
      events.push({ what: 'chime', n: which });
    }
    const x = marbleAt(marble).x - STOP;
    if (which < 3 || (x > waiting * APART && marble.at < WHOLE)) continue;
    // Whoever comes last waits last.
    marbles.splice(n--, 1);
    marbles.push({ ...marble, at: 0, x: Math.max(x, waiting * APART) });
    waiting++;
    if (machine.after >= 1) continue;
    machine.after = 1;
    machine.wound = RUNS;
    events.push({ what: 'buttered' });
  }
}
