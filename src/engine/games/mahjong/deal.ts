import { pick, type Rand, randInt, shuffle } from '@/kit/numbers/random';
import { LAYOUTS, neighboursOf } from './layouts';
import { SPRING } from './sheet';

export const SIZES = ['small', 'middle', 'large'] as const;
export type Size = (typeof SIZES)[number];

/** What a table asks for: nothing; held tiles lie on their faces; some are frozen to it until the first season has gone; or snow has to be wiped off. */
export const TWISTS = ['open', 'shy', 'frost', 'snowed'] as const;
export type Twist = (typeof TWISTS)[number];

export type Deal = {
  layout: number;
  twist: Twist;
  /** By spot. */
  kinds: readonly number[];
  frozen: readonly number[];
  /** The pairs as they can be taken, one after the other: two spots each. */
  way: readonly number[];
};

/** Which tiles still lie there. */
export type Lying = readonly boolean[];
export type Held = Pick<Deal, 'layout' | 'kinds' | 'frozen'>;

const isSeason = (kind: number) => kind >= SPRING;

/** How many pairs of seasons have been taken. */
export const seasonsGone = (kinds: readonly number[], lying: Lying) => kinds.filter((kind, n) => isSeason(kind) && !lying[n]).length / 2;

/** The tiles that can be taken: nothing lies on them, and one of their sides is open. */
export function freeTiles({ layout, kinds, frozen }: Held, lying: Lying, thawed = seasonsGone(kinds, lying) > 0) {
  const around = neighboursOf(layout);
  const there = (n: number) => lying[n];
  return kinds.flatMap((_, n) => {
    if (!lying[n] || (!thawed && frozen.includes(n)) || around[n].above.some(there)) return [];
    return around[n].left.some(there) && around[n].right.some(there) ? [] : [n];
  });
}

/** All two alike that can be taken now. */
export function pairsOf(held: Held, lying: Lying) {
  const free = freeTiles(held, lying);
  return free.flatMap((a, n) => free.slice(n + 1).flatMap((b) => (held.kinds[a] === held.kinds[b] ? [[a, b] as const] : [])));
}

export const without = (lying: Lying, [a, b]: readonly [number, number]): Lying => lying.map((there, n) => there && n !== a && n !== b);

/** The seasons lie deeper and deeper: they are taken after such shares of all pairs. */
const SEASONS = [0.16, 0.4, 0.62, 0.82];
const FROZEN = 8;

/** Of the pairs, so many have kinds of their own; the others come twice, so that one may pair the wrong ones. */
const OWN: Record<Size, number> = { small: 1, middle: 0.72, large: 0.42 };

/** Takes an empty table's tiles away, two at a time, and names them afterwards: so there is a way. */
export function deal(rand: Rand, size: Size, layout: number, twist: Twist): Deal {
  const count = LAYOUTS[layout].length;
  const pairs = count / 2;
  const ground = LAYOUTS[layout].flatMap(([, , floor], n) => (floor ? [] : [n]));
  for (;;) {
    const frozen = twist === 'frost' ? shuffle(rand, [...ground]).slice(0, FROZEN) : [];
    const kinds: number[] = Array(count).fill(0);
    const way: number[] = [];
    let lying: Lying = kinds.map(() => true);
    const seasons = SEASONS.map((share) => Math.round(share * pairs));
    const names = namesFor(rand, size, pairs - seasons.length);
    for (let n = 0; n < pairs; n++) {
      const free = freeTiles({ layout, kinds, frozen }, lying, n > seasons[0]);
      if (free.length < 2) break;
      const first = pick(rand, free);
      const second = pick(
        rand,
        free.filter((other) => other !== first),
      );
      const season = seasons.indexOf(n);
      const kind = season < 0 ? (names.pop() as number) : SPRING + season;
      kinds[first] = kinds[second] = kind;
      way.push(first, second);
      lying = without(lying, [first, second]);
    }
    if (way.length === count) return { layout, twist, kinds, frozen, way };
  }
}

function namesFor(rand: Rand, size: Size, pairs: number) {
  const own = Math.min(SPRING, Math.ceil(OWN[size] * pairs));
  const kinds = shuffle(
    rand,
    Array.from({ length: SPRING }, (_, n) => n),
  ).slice(0, own);
  return shuffle(
    rand,
    Array.from({ length: pairs }, (_, n) => kinds[n % own]),
  );
}

/** The pairs of the dealt way that still lie there; nothing if one of them was torn apart. */
export function restOfWay({ way }: Deal, lying: Lying) {
  const rest: (readonly [number, number])[] = [];
  for (let n = 0; n < way.length; n += 2) {
    const [a, b] = [way[n], way[n + 1]];
    if (lying[a] !== lying[b]) return;
    if (lying[a]) rest.push([a, b]);
  }
  return rest;
}

/** Plays on as somebody would who only looks at what is open: takes what cannot be wrong first, and then anything. */
function playOn(held: Held, start: Lying, rand: Rand) {
  const taken: (readonly [number, number])[] = [];
  let lying = start;
  for (;;) {
    const pairs = pairsOf(held, lying);
    if (!pairs.length) return { taken, lying };
    const left = (kind: number) => held.kinds.filter((one, n) => one === kind && lying[n]).length;
    const sure = pairs.find(([a]) => left(held.kinds[a]) === 2);
    const pair = sure ?? pairs[randInt(rand, 0, pairs.length - 1)];
    taken.push(pair);
    lying = without(lying, pair);
  }
}

/** Looks for a way to the bare table from anywhere. Rests after each try. */
export function* findWay(
  held: Deal,
  lying: Lying,
  rand: Rand,
  tries: number,
): Generator<undefined, readonly (readonly [number, number])[] | undefined> {
  const known = restOfWay(held, lying);
  if (known) return known;
  for (let n = 0; n < tries; n++) {
    const { taken, lying: left } = playOn(held, lying, rand);
    if (!left.includes(true)) return taken;
    yield;
  }
}

/** How often a careless player gets stuck, from 0 to 1. */
export function riskOf(held: Deal, rand: Rand, tries: number) {
  const all = held.kinds.map(() => true);
  let stuck = 0;
  for (let n = 0; n < tries; n++) if (playOn(held, all, rand).lying.includes(true)) stuck++;
  return stuck / tries;
}
