import { clamp, hash01 } from '@/kit/numbers/random';
import type { Thing } from '../../shared/boards/carry';
import { STOCK } from '../../shared/boards/setting';
import { LINES } from './board';

/** How a stone leaves a tilted board. */
export type Slide = { does: 'rests' | 'slides' | 'drops' | 'in'; vx: number; vz: number; gone: number };
export type PourEvent = { what: 'chink'; speed: number } | { what: 'pour'; side: 0 | 1; n: number };

const LAST = LINES - 1;
/** Where a stone leaves the board. */
export const EDGE = LAST + 0.52;
const NEAR = 0.9;

export const newSlide = (): Slide => ({ does: 'rests', vx: 0, vz: 0, gone: 0 });

/** For the board it lies somewhere: what becomes of it is told here. */
function take(stone: Thing) {
  'worklet';
  [stone.how, stone.lean, stone.spin, stone.h, stone.vh] = ['lies', 1.5, 0, 0, 0];
}

export function putIn(stone: Thing, slide: Slide) {
  'worklet';
  take(stone);
  [stone.x, stone.z] = [STOCK.x, STOCK.z];
  slide.does = 'in';
}

function slideOn(stone: Thing, slide: Slide, n: number, tilt: number, dt: number) {
  'worklet';
  // Each holds to the wood in its own way, and the near ones make room first.
  const holds = 0.3 + 0.22 * hash01(n) + 0.02 * (LAST - stone.z);
  if (slide.does === 'rests' && tilt > holds) {
    slide.does = 'slides';
    take(stone);
  }
  if (slide.does !== 'slides') return;
  // Dark ones keep to the left, pale ones to the right.
  const aim = stone.side ? 0.76 * LAST : 0.24 * LAST;
  slide.vz += (60 * tilt - 1.6 * slide.vz) * dt;
  slide.vx += (7 * (aim - stone.x) * (0.3 + stone.z / LAST) - 3 * slide.vx) * dt;
  stone.x += slide.vx * dt;
  stone.z += slide.vz * dt;
  if (stone.z >= EDGE) [slide.does, slide.gone] = ['drops', 0];
}

/** Stones that slide push each other, and take along what lies there. */
function jostle(stones: Thing[], slides: Slide[], events: PourEvent[]) {
  'worklet';
  const there: number[] = [];
  for (let n = 0; n < stones.length; n++) {
    if (stones[n].z <= EDGE && (slides[n].does === 'slides' || slides[n].does === 'rests')) there.push(n);
  }
  there.sort((a, b) => stones[a].z - stones[b].z);
  for (let n = 0; n < there.length; n++) {
    for (let m = n + 1; m < there.length && stones[there[m]].z - stones[there[n]].z < NEAR; m++) {
      const [a, b] = [stones[there[n]], stones[there[m]]];
      const [one, other] = [slides[there[n]], slides[there[m]]];
      const [dx, dz] = [b.x - a.x, b.z - a.z];
      const far = Math.hypot(dx, dz);
      if (far > NEAR || far < 1e-4 || (one.does === 'rests' && other.does === 'rests')) continue;
      const push = (NEAR - far) / far / 2;
      const speed = Math.hypot(one.vx - other.vx, one.vz - other.vz);
      if (speed > 4) events.push({ what: 'chink', speed });
      a.x -= dx * push;
      a.z -= dz * push;
      b.x += dx * push;
      b.z += dz * push;
      const share = 0.5 * (one.vz + other.vz);
      [one.vz, other.vz] = [share, share + 0.4];
      for (const [stone, slide] of [
        [a, one],
        [b, other],
      ] as const) {
        slide.does = 'slides';
        take(stone);
      }
    }
  }
}

/** Returns how many of those that lay on the board have not come to their bowl. */
export function pourOn(stones: Thing[], slides: Slide[], taken: number, tilt: number, dt: number, events: PourEvent[]) {
  'worklet';
  const steps = Math.max(1, Math.round(clamp(dt, 0, 0.05) * 120));
  const part = clamp(dt, 0, 0.05) / steps;
  let left = 0;
  for (let n = 0; n < taken; n++) {
    const [stone, slide] = [stones[n], slides[n]];
    if (slide.does === 'in') continue;
    left++;
    for (let step = 0; step < steps; step++) slideOn(stone, slide, n, tilt, part);
    if (slide.does !== 'drops') continue;
    slide.gone += dt / 0.34;
    if (slide.gone < 1) continue;
    putIn(stone, slide);
    events.push({ what: 'pour', side: stone.side, n });
  }
  if (tilt > 0.25) jostle(stones, slides, events);
  return left;
}
