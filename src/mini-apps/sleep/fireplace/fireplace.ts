import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import type { FlameId } from './data';
import { addSparks, type FireLayout, type FireState, freeSlot, makeLayout, newFire, SLOTS, stepFire } from './sim';

// What hands do to the fire, and what the screen hears of it.

export type FireEvent =
  /** `level` is from 0, ashes, to 6. */
  { what: 'burn'; level: number; logs: number } | { what: 'log' } | { what: 'full' } | { what: 'stir' };

export type Fireplace = FireState & {
  flame: FlameId;
  /** How high the burning pile is, in layers of logs: its flames rise from there. */
  pile: number;
  /** The scene time of the last sound of a stirring poker. */
  stirredAt: number;
  events: FireEvent[];
};

export const newFireplace = ({ width, height }: PlayArea): Fireplace => ({
  ...newFire(makeLayout(width, height)),
  ...{ flame: 'classic', pile: 0, stirredAt: 0, events: [] },
});

export function stepFireplace(fire: Fireplace, dt: number, { width, height }: PlayArea) {
  'worklet';
  stepFire(fire, makeLayout(width, height), dt);
  let pile = 0;
  for (const { slot, landed, ignite } of fire.logs) if (landed) pile = Math.max(pile, SLOTS[slot][1] * ignite);
  fire.pile += (pile - fire.pile) * Math.min(1, dt);
  const level = Math.round(5 * fire.heat);
  const known = 10 * level + fire.n;
  if (known === fire.q) return;
  fire.q = known;
  fire.events.push({ what: 'burn', level, logs: fire.n });
}

export function setFlame(fire: Fireplace, flame: FlameId) {
  'worklet';
  fire.flame = flame;
}

/** A new log falls in from above. `seed` is its look. */
export function addLog(fire: Fireplace, { width, height }: PlayArea, seed: number) {
  'worklet';
  const slot = freeSlot(fire.logs);
  if (slot < 0) {
    fire.events.push({ what: 'full' });
    return;
  }
  const y = makeLayout(width, height).fbTop - 30;
  fire.logs.push({ slot, burn: 1, ignite: 0, y, vy: 0, landed: false, jig: 0, seed });
  fire.events.push({ what: 'log' });
}

/** A fire that tends itself has so many logs. */
const TENDED = 3;

/** It looks at the fire itself: while the phone is locked, the screen hears nothing of it. */
export function tend(fire: Fireplace, area: PlayArea, seed: number) {
  'worklet';
  if (fire.logs.length < TENDED) addLog(fire, area, seed);
}

export function inFirebox({ fbX, fbW, fbTop, fbBot }: FireLayout, x: number, y: number) {
  'worklet';
  return x >= fbX && x <= fbX + fbW && y >= fbTop && y <= fbBot;
}

/** Where a poker strikes sparks: on the logs, however low it reaches. */
const strikeY = ({ grate, logD }: FireLayout, y: number) => {
  'worklet';
  return Math.min(y, grate - 0.5 * logD);
};

export function poke(fire: Fireplace, { width, height }: PlayArea, x: number, y: number) {
  'worklet';
  const L = makeLayout(width, height);
  fire.pokeX = clamp((x - L.fbX) / L.fbW, 0, 1);
  fire.flare = Math.min(1.3, fire.flare + 0.55);
  fire.embers = Math.min(1, fire.embers + 0.03);
  addSparks(fire, x, strikeY(L, y), 30, 1.1);
  for (const log of fire.logs) if (Math.abs(L.fbX + SLOTS[log.slot][0] * L.fbW - x) < 0.6 * L.logLen) log.jig = 1;
}

const STIR_SOUND_SECONDS = 0.14;

/** One movement of a poker that is drawn through the fire. Outside of the firebox it does nothing. */
export function stir(fire: Fireplace, { width, height }: PlayArea, x: number, y: number, random: () => number = Math.random) {
  'worklet';
  const L = makeLayout(width, height);
  if (!inFirebox(L, x, y)) return;
  fire.pokeX = clamp((x - L.fbX) / L.fbW, 0, 1);
  fire.flare = Math.min(1.1, fire.flare + 0.02);
  if (random() < 0.35) addSparks(fire, x, strikeY(L, y), 2, 0.7, random);
  if (Math.abs(fire.t - fire.stirredAt) <= STIR_SOUND_SECONDS) return;
  fire.stirredAt = fire.t;
  fire.events.push({ what: 'stir' });
}

/** Lights a candle, or blows it out. */
export function toggleCandle(fire: Fireplace, candle: number) {
  'worklet';
  fire.candles ^= 1 << candle;
}

/** Where the candles stand on the mantel, as parts of the scene's width. */
export const CANDLE_X = [0.17, 0.25, 0.8];

/** The first candle within reach of a finger, or -1. */
export const candleAt = ({ W, s, beamTop }: FireLayout, x: number, y: number) =>
  y > beamTop - 80 * s && y < beamTop + 4 ? CANDLE_X.findIndex((part) => Math.abs(x - part * W) < 22) : -1;
