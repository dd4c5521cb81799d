import { rand } from '@/kit/numbers/random';
import { LAWN, POND, TREES } from './looks';

/**
 * What a garden asks for: to rake; to throw a ball as well; to stir a pond; to shake the shadow of a tree; to be quicker than a pup; to
 * bury a dog.
 */
export type Kind = 'lawn' | 'ball' | 'pond' | 'shadow' | 'pup' | 'bed';
const KINDS: readonly Kind[] = ['lawn', 'ball', 'pond', 'shadow', 'pup', 'bed'];
const SHED_BY = [0, 2, 3, 1, 0, 2];

export const LEAVES = 400;
const AFLOAT = 250;
/** Where he sits and waits, where the small one does, and where he lies down in the sixth garden. */
export const SEAT = { x: 124, y: -196 } as const;
export const PUP_SEAT = { x: 70, y: -205 } as const;
export const BED = { x: 10, y: 24 } as const;

export type Spot = { x: number; y: number };

export function kindOf(round: number): Kind {
  'worklet';
  return KINDS[round % KINDS.length];
}

/** Whose leaves lie there: after six gardens the same ones stand under other trees. */
export function treeOf(round: number) {
  'worklet';
  return (SHED_BY[round % KINDS.length] + Math.floor(round / KINDS.length)) % TREES.length;
}

export function countOf(kind: Kind) {
  'worklet';
  return kind === 'pond' ? AFLOAT : LEAVES;
}

export function homeOf(kind: Kind): Spot {
  'worklet';
  return kind === 'bed' ? BED : SEAT;
}

/** Whether a leaf may lie there. */
export function lies(pond: boolean, x: number, y: number) {
  'worklet';
  if (pond) return (x / (POND.rx - 18)) ** 2 + (y / (POND.ry - 18)) ** 2 < 1;
  const [a, b] = [LAWN.width / 2 - 16, LAWN.height / 2 - 16];
  const [dx, dy] = [Math.max(0, Math.abs(x) - a + LAWN.round), Math.max(0, Math.abs(y) - b + LAWN.round)];
  return Math.abs(x) < a && Math.abs(y) < b && dx * dx + dy * dy < LAWN.round * LAWN.round;
}

/** Where something may lie without hiding somebody who sits there. */
export function spotIn(chance: { seed: number }, kind: Kind, near: number): Spot {
  'worklet';
  const home = homeOf(kind);
  for (;;) {
    const [x, y] = [(rand(chance) - 0.5) * LAWN.width, (rand(chance) - 0.5) * LAWN.height];
    if (!lies(kind === 'pond', x, y) || Math.hypot(x - home.x, y - home.y) < 62 + near) continue;
    if (kind === 'pup' && Math.hypot(x - PUP_SEAT.x, y - PUP_SEAT.y) < 40 + near) continue;
    return { x, y };
  }
}

export function seedOf(round: number) {
  'worklet';
  return 101 + 977 * round;
}
