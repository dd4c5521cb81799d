import { rand, type Seeded } from '@/kit/numbers/random';
import { type Coat, look, rub } from '../../shared/wiping/coat';
import { DIRT, FOAM } from './stuff';

/** A lump of foam that slips down the glass. */
export type Drip = {
  x: number;
  y: number;
  /** Points that it will still go. */
  left: number;
  size: number;
  pace: number;
};
/** A soap bubble that has flown off. */
export type Bubble = { x: number; y: number; size: number; age: number; life: number; look: number };

/** Starts at the lower edge of the foam under a place, if there is dirt to run over. */
export function newDrip(coat: Coat, x: number, y: number, chance: number): Drip | undefined {
  'worklet';
  const col = Math.floor(x / coat.cell);
  let row = Math.max(0, Math.floor(y / coat.cell));
  const last = Math.min(coat.rows - 4, row + 26);
  while (row < last && look(coat, col, row, FOAM) > 60) row++;
  if (row >= last || look(coat, col, row + 1, DIRT) < 120) return;
  return { x, y: (row - 0.5) * coat.cell, left: 16 + 70 * chance * chance, size: 4.5 + 3 * chance, pace: 0 };
}

/** They gather, let go, and stick again; never on a beat. */
export function moveDrips(coat: Coat, drips: Drip[], dt: number, chance: Seeded) {
  'worklet';
  for (let n = drips.length - 1; n >= 0; n--) {
    const drip = drips[n];
    if (rand(chance) < 2.2 * dt) drip.pace = rand(chance) < 0.35 ? 3 : 12 + 34 * rand(chance);
    const way = drip.pace * dt;
    const next = drip.x + (rand(chance) - 0.5) * 0.5 * way;
    const stretch = { x1: drip.x, y1: drip.y, x2: next, y2: drip.y + way };
    rub(coat, DIRT, stretch, drip.size, 0, 0.3);
    rub(coat, FOAM, stretch, drip.size + 1.5, 188, 0.25);
    drip.x = next;
    drip.y += way;
    drip.left -= way + 2 * dt;
    if (drip.left <= 0 || drip.y > coat.rows * coat.cell) drips.splice(n, 1);
  }
}

export function newBubble(x: number, y: number, chance: number): Bubble {
  'worklet';
  return { x, y: y - 20, size: 7 + 15 * chance * chance, age: 0, life: 3 + 3 * chance, look: 6.28 * chance };
}

export function moveBubbles(bubbles: Bubble[], dt: number, lively: number) {
  'worklet';
  for (let n = bubbles.length - 1; n >= 0; n--) {
    const bubble = bubbles[n];
    bubble.age += dt;
    bubble.y -= (18 + 320 / bubble.size) * dt * lively;
    bubble.x += Math.sin(bubble.look + 1.9 * bubble.age) * 14 * dt * lively;
    if (bubble.age > bubble.life) bubbles.splice(n, 1);
  }
}

/** Takes away a bubble under a finger. */
export function popBubble(bubbles: Bubble[], x: number, y: number) {
  'worklet';
  const at = bubbles.findIndex((bubble) => Math.hypot(bubble.x - x, bubble.y - y) < bubble.size + 16);
  return at < 0 ? undefined : bubbles.splice(at, 1)[0];
}
