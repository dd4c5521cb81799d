import { clamp, smoothstep } from '@/kit/numbers/random';
import { look } from './lanes';
import { CAT } from './looks';
import { cardOf, HALF, type World } from './world';

const ROWS = [26, 130, -70];
const ASLEEP = CAT.all - 1;
/** A stroke of the hand wakes her for so many seconds, a little. */
const PURRS = 2.4;

/** She has seen the carpet: where she will lie, and how she gets there. */
export function callCat(world: World) {
  'worklet';
  const { cat, chair, toy, pile } = world;
  const seen = look(pile);
  const lies = toy?.at === 'carpet' ? toy : undefined;
  world.seen = seen;
  world.sealed = seen.pattern === cardOf(world.day);
  cat.toX = lies ? clamp(lies.x + 62 * cat.side, -92, 92) : seen.x;
  // around the chair
  cat.y = lies ? clamp(lies.y, -180, 150) : ROWS[0];
  for (const row of ROWS) {
    if (!chair || Math.abs(chair.y - cat.y) > 96) break;
    cat.y = row;
  }
  cat.x = cat.side * (HALF.width + 120);
}

/** She walks in, turns round once, and sleeps. */
export function walk(world: World, dt: number) {
  'worklet';
  const { cat, pile, since } = world;
  if (since < 0.7) return;
  const left = cat.side * (cat.x - cat.toX);
  if (left > 1) {
    const pace = 74 * smoothstep(0, 34, left + 8);
    cat.x -= cat.side * Math.min(left, pace * dt);
    cat.gone += pace * dt;
    cat.frame = (cat.gone / 12.5) % CAT.steps;
    if (cat.gone - cat.stepped < 19) return;
    cat.stepped = cat.gone;
    const foot = Math.round(cat.gone / 19) % 2 ? 1 : -1;
    for (const at of [-27, 33]) {
      const x = cat.x + cat.side * at;
      if (Math.abs(x + 4 * foot) > HALF.width - 8) continue;
      const turn = cat.side * (-1.5 + 0.2 * foot);
      pile.marks.push({ what: 'paw', x: x + 4 * foot, y: cat.y + 6 + 8 * foot * Math.sign(at), turn, long: 0, way: 0 });
    }
    world.events.push({ what: 'step', strength: 0.3 });
    return;
  }
  if (cat.frame < CAT.steps) cat.frame = CAT.steps;
  const before = cat.frame;
  if (cat.purrs > 0) {
    cat.purrs = Math.max(0, cat.purrs - dt);
    // she lifts her head, and lays it down again
    cat.frame = ASLEEP - 3.4 * smoothstep(0, 0.5, cat.purrs) * smoothstep(PURRS, PURRS - 0.5, cat.purrs);
    return;
  }
  cat.frame = Math.min(ASLEEP, cat.frame + 5 * dt);
  if (before < ASLEEP && cat.frame === ASLEEP && !world.asleep) {
    world.asleep = true;
    world.events.push({ what: 'asleep' });
  }
  if (cat.frame === ASLEEP) cat.breath += 1.5 * dt;
}

/** Who comes back, or wants no motion, finds her asleep. */
export function layDown(world: World) {
  'worklet';
  world.since = 1;
  for (let i = 0; i < 900 && !world.asleep; i++) walk(world, 1 / 30);
}

export function strokeCat({ cat, events, place }: World, x: number, y: number) {
  'worklet';
  if (Math.abs(x - cat.x) > 62 || Math.abs(y - cat.y + 18) > 56) {
    events.push({ what: 'shy', strength: 1 });
    return;
  }
  if (cat.purrs > 0) return;
  cat.purrs = place.still ? 0 : PURRS;
  events.push({ what: 'purr', strength: 1 });
}
