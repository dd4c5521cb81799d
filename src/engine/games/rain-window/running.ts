import { clamp, hash01, rand } from '@/kit/numbers/random';
import { look, rub } from '../../shared/wiping/coat';
import { insetAt } from './places';
import { NOTHING } from './showers';
import { CLEAR, type Drop, GREASE, ICE, newDrop, type Rain } from './world';

/** Radius from which on a drop may run, in points. */
const HOLDS = 16;
/** Seconds that dust can hold one of the two that race, if nobody feeds it. */
export const PATIENCE = 4.5;
/** As much ice as stops a drop. */
const FROZEN = 110;
const LARGEST = 31;

/** How much dust there is on the glass, from 0 to 1. */
function dustAt(x: number, y: number) {
  'worklet';
  return hash01(Math.floor(x / 23) + 57 * Math.floor(y / 31));
}

/** How large a drop must be to run at this place: dust holds it, a wet track hardly does. */
function holdAt({ mist }: Rain, x: number, y: number) {
  'worklet';
  const wet = look(mist, Math.floor(x / mist.cell), Math.floor((y + 8) / mist.cell), CLEAR) / 255;
  return HOLDS * (0.84 + 1.15 * dustAt(x, y) ** 4) * (1 - 0.2 * wet);
}

/** Where a wet track beside it leads, from -1 to 1. */
function leanAt({ mist }: Rain, { x, y, size }: Drop) {
  'worklet';
  const row = Math.floor((y + size + 6) / mist.cell);
  const col = Math.floor(x / mist.cell);
  const right = look(mist, col + 2, row, CLEAR) + look(mist, col + 4, row, CLEAR);
  return (right - look(mist, col - 2, row, CLEAR) - look(mist, col - 4, row, CLEAR)) / 510;
}

export function frozenAt({ mist }: Rain, x: number, y: number) {
  'worklet';
  return look(mist, Math.floor(x / mist.cell), Math.floor(y / mist.cell), ICE) > FROZEN;
}

export function drink(rain: Rain, one: Drop) {
  'worklet';
  let drank = 0;
  for (const other of rain.drops) {
    if (other === one || other.size === 0 || (one.carries !== NOTHING && other.carries !== NOTHING)) continue;
    const dx = other.x - one.x;
    const dy = other.y - one.y;
    const reach = 0.92 * (one.size + other.size) + 1;
    if (dx > reach || dx < -reach || dy > reach || dy < -reach || dx * dx + dy * dy > reach * reach) continue;
    // what a finger leads can only be fed to the two that race
    const finger = rain.fingers.find(({ drop: held }) => held === other);
    if (other.carries !== NOTHING || (finger && one.carries === NOTHING)) continue;
    if (finger) finger.drop = undefined;
    const weight = one.size ** 3 + other.size ** 3;
    const part = other.size ** 3 / weight;
    one.x += 0.5 * part * dx;
    one.y += 0.5 * part * dy;
    one.size = Math.min(LARGEST, Math.cbrt(weight));
    one.drunk += 1 + other.drunk;
    one.led ||= other.led;
    drank = Math.max(drank, other.size);
    other.size = 0;
  }
  if (drank > 2 && one.carries !== NOTHING) one.waits = Math.max(one.waits, PATIENCE);
  if (drank > 2) rain.events.push({ what: 'drink', size: drank });
}

/** A drop waits, starts, and waits again. */
export function run(rain: Rain, one: Drop, dt: number) {
  'worklet';
  const { pane, mist, wind } = rain;
  const races = one.carries !== NOTHING;
  // what has hung for a while lets go more easily
  const hold = holdAt(rain, one.x, one.y) * (1 - 0.3 * Math.min(1.6, one.waits / 3)) * (1 - 0.25 * Math.abs(wind));
  const below = one.y + one.size + 3;
  const frozen = frozenAt(rain, one.x, below);
  // in a race only dust counts, and who is fed
  const dust = races ? dustAt(one.x, one.y + one.size) : 0;
  const starts = races ? one.waits >= PATIENCE * dust : one.size > hold;
  const stops = races ? dust > 0.68 : one.size < 0.9 * hold;
  if (!one.runs && starts && one.age > 0.6 && !frozen) {
    one.runs = true;
    one.waits = 0;
    one.free = 36;
    rain.events.push({ what: 'run', size: one.size });
  } else if (one.runs && (frozen || (one.free <= 0 && stops))) {
    one.runs = false;
    one.waits = 0;
  }
  // a drop is warmer than ice, if only a little
  if (frozen && races) rub(mist, ICE, { x1: one.x, y1: below, x2: one.x, y2: below + 2 }, one.size, 0, 0.02);
  if (!one.runs && one.size > 0.74 * HOLDS) one.waits += dt;
  const to = one.runs ? Math.min(races ? 44 + 2.4 * (one.size - 15) : 430, 30 + 7.5 * Math.max(0, one.size - 0.8 * hold) ** 1.6) : 0;
  one.vy += (to - one.vy) * (1 - Math.exp(-dt / (one.runs ? 0.22 : 0.07)));
  const sway = one.runs
    ? to * (0.75 * leanAt(rain, one) + 0.3 * (hash01(Math.floor(one.y / 26) + Math.floor(one.x / 40)) - 0.5)) + 95 * wind
    : 0;
  one.vx += (sway - one.vx) * (1 - Math.exp(-dt / 0.12));
  if (one.vy < 2) return;
  const { x, y } = one;
  const inset = insetAt(pane, y) + one.size + 1;
  one.x = clamp(x + one.vx * dt, inset, pane.width - inset);
  one.y = y + one.vy * dt;
  const way = { x1: x, y1: y - one.size * 0.4, x2: one.x, y2: one.y };
  rub(mist, CLEAR, way, Math.max(5, 0.8 * one.size), 255, 0.8);
  // it takes along what fingers have left
  rub(mist, GREASE, way, 0.7 * one.size, 0, 0.5);
  one.free -= one.vy * dt;
  one.bead -= one.vy * dt;
  if (one.bead < 0 && one.size > 10) {
    one.bead = 12 + 44 * rand(rain);
    const size = one.size * (0.12 + 0.17 * rand(rain));
    one.size = Math.cbrt(one.size ** 3 - size ** 3);
    const up = y - 2.1 * one.size - size;
    const edge = insetAt(pane, up) + size + 1;
    rain.drops.push(newDrop(clamp(x + (rand(rain) - 0.5) * 0.7 * one.size, edge, pane.width - edge), up, size));
  }
}
