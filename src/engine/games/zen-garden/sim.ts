import { clamp, lerp } from '@/kit/numbers/random';
import { birdRests, stepBird } from './bird';
import { keepWay } from './hands';
import { type Garden, poleOf } from './world';

/** Seconds between two words to the ear, and to the memory. */
const HEARD = 0.08;
const KEPT = 0.3;
const FALLS = 3.2;
/** Seconds until a flame stands, or its light has gone. */
const FLARES = 0.7;
const FADES = 0.3;

export function stepGarden(garden: Garden, dt: number) {
  'worklet';
  const { hands, off, stones, petals, still } = garden;
  const near = Math.exp(-16 * dt);
  off.x *= near;
  off.y *= near;
  if (Math.hypot(off.x, off.y) < 0.4) off.x = off.y = 0;
  const turn = poleOf(garden) - garden.pole;
  garden.pole += Math.atan2(Math.sin(turn), Math.cos(turn)) * (still ? 1 : 1 - Math.exp(-9 * dt));
  stones.forEach((stone, n) => {
    const held = hands.some((hand) => hand.does === 'carry' && hand.moved && hand.stone === n);
    stone.lift = still ? Number(held) : lerp(stone.lift, Number(held), 1 - Math.exp(-18 * dt));
    if (!held && stone.lift < 0.02) stone.lift = 0;
  });
  for (const petal of petals) if (petal.fall > 0) petal.fall = Math.max(0, petal.fall - dt / FALLS);

  if (still) garden.flame = Number(garden.burns);
  else garden.flame = clamp(garden.flame + (garden.burns ? dt / FLARES : -dt / FADES), 0, 1);

  stepBird(garden, dt);
  if (!hands.some(({ does }) => does === 'rake')) return;
  const before = garden.since;
  garden.since += dt;
  if (Math.floor(before / HEARD) !== Math.floor(garden.since / HEARD)) {
    garden.events.push({ what: 'hiss', pace: garden.travel / HEARD, tool: garden.tool });
    garden.travel = 0;
  }
  if (Math.floor(before / KEPT) !== Math.floor(garden.since / KEPT)) keepWay(garden);
}

export function resting(garden: Garden) {
  'worklet';
  const { hands, off, stones, petals, pole, burns, flame } = garden;
  const moves = flame !== Number(burns) || off.x !== 0 || off.y !== 0 || Math.abs(Math.sin((poleOf(garden) - pole) / 2)) > 0.01;
  return (
    !moves && hands.length === 0 && birdRests(garden) && stones.every(({ lift }) => lift === 0) && petals.every(({ fall }) => fall === 0)
  );
}
