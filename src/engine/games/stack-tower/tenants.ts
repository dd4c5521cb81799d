import { hash01 } from '@/kit/numbers/random';
import { DOWN, SIDE, THICK } from './places';
import type { Slab } from './rules';

/** Who moves in on a tower that gets high enough. */
export const KINDS = ['bird', 'neighbour', 'lamp', 'washing', 'cat', 'stargazer', 'kite'] as const;
export type Tenant = {
  kind: (typeof KINDS)[number];
  /** On the outside of which slab they live, and to which side. */
  slab: number;
  left: boolean;
  /** Seconds since they came. */
  age: number;
};

/** With so many slabs the next one comes; above these, at every sixteenth. */
const COME_AT = [5, 10, 16, 23, 31, 40, 50];
const LATER = 16;
/** They live below the top: there the next slab is busy. */
const BELOW = 2;
/** Before that, they were there already. */
const SETTLED = 9;

/** Who comes when a tower has so many slabs. `built` is how many towers there were before: on each somebody else is first. */
export function movesIn(slabs: number, built: number): Tenant | undefined {
  'worklet';
  const last = COME_AT[COME_AT.length - 1];
  const nth = slabs > last ? ((slabs - last) % LATER ? -1 : COME_AT.length - 1 + (slabs - last) / LATER) : COME_AT.indexOf(slabs);
  if (nth < 0) return undefined;
  const left = (nth + built) % 2 === 0;
  return { kind: KINDS[(nth + 3 * built) % KINDS.length], slab: slabs - BELOW, left, age: 0 };
}

/** All who live on a tower that was built before. */
export function tenantsOf(slabs: number, built: number): Tenant[] {
  return Array.from({ length: slabs }, (_, n) => movesIn(n + 1, built)).flatMap((tenant) => (tenant ? { ...tenant, age: SETTLED } : []));
}

/** The middle of the outer edge of a slab, in the tower's own measure. */
export function wallOf({ u, v, wide, deep }: Slab, number: number, left: boolean) {
  'worklet';
  const [across, down] = [((wide + deep) / 2) * SIDE, ((deep - wide) / 2) * DOWN];
  return { x: (u - v) * SIDE + (left ? -across : across), y: (u + v) * DOWN + (left ? down : -down) - (number + 0.5) * THICK };
}

/** When they stir, from 0 to 1: each has moments of their own. */
export function stirs({ slab }: Tenant, seconds: number) {
  'worklet';
  const turn = 0.55 * seconds + 6.28 * hash01(slab);
  return Math.max(0, Math.sin(turn)) ** 2;
}
