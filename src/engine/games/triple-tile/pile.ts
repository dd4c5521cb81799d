import { type Rand, rng, shuffle } from '@/kit/numbers/random';
import { KINDS } from './looks';

/** Where a tile lies: in sides from the middle of the pile, and on which layer. */
export type Home = { x: number; y: number; z: number };

const LAYERS = [
  { wide: 6, high: 6 },
  { wide: 5, high: 5 },
  { wide: 4, high: 4 },
  { wide: 2, high: 2 },
];

export function isOn(above: Home, below: Home) {
  'worklet';
  return above.z > below.z && Math.abs(above.x - below.x) < 0.95 && Math.abs(above.y - below.y) < 0.95;
}

/** From the lowest layer up, and from the back to the front: so they are drawn. A `low` one has no lowest layer. */
export function heap(showsHead: boolean, low: boolean): Home[] {
  const homes: Home[] = [];
  (low ? LAYERS.slice(1) : LAYERS).forEach(({ wide, high }, z) => {
    for (let row = 0; row < high; row++) {
      for (let column = 0; column < wide; column++) {
        const [x, y] = [column - (wide - 1) / 2, row - (high - 1) / 2];
        const isCorner = wide > 2 && (column === 0 || column === wide - 1) && (row === 0 || row === high - 1);
        const isHead = showsHead && x < 0.7 && y > -0.6 && y < 2 + 0.5 * z;
        if ((!isCorner || (showsHead && z === 0 && x < 0 && y > 0)) && !isHead) homes.push({ x, y, z });
      }
    }
  });
  // three go together, and one is hidden somewhere else
  while (homes.length % 3 !== 2) homes.pop();
  return homes;
}

/** Deals the kinds one after the other: all of them, before one comes again. */
function bagOf(rand: Rand) {
  let bag: number[] = [];
  return () => {
    if (!bag.length)
      bag = shuffle(
        rand,
        Array.from({ length: KINDS }, (_, n) => n),
      );
    return bag.pop() as number;
  };
}

/**
 * Dealt by a player who takes one free tile after the other, and never needs more than so many `places` on the shelf: with three he takes
 * three alike at a time, with more he begins others meanwhile. The last two wait for a third, which is not in the pile. `way` is how he did
 * it.
 */
export function deal(seed: number, homes: readonly Home[], places: number) {
  const rand = rng(seed);
  const next = bagOf(rand);
  const kinds: number[] = homes.map(() => -1);
  const way: number[] = [];
  /** Those of whom one or two are on the shelf. */
  let open: { kind: number; lie: number }[] = [];
  while (way.length < homes.length) {
    const load = open.reduce((sum, { lie }) => sum + lie, 0);
    const most = Math.max(0, ...open.map(({ lie }) => lie));
    const left = homes.length - way.length;
    // Another one may be begun, as long as there is room and enough tiles to end them all.
    const wanted = open.reduce((sum, { lie }) => sum + 3 - lie, 0);
    const begins = !open.length || (load + 1 + 3 - Math.max(1, most) <= places && wanted + 2 < left && rand() < 0.6);
    const one = begins ? { kind: next(), lie: 0 } : open[Math.floor(open.length * rand())];
    if (begins) open.push(one);
    const free = homes
      .map((_, at) => at)
      .filter((at) => kinds[at] < 0 && !homes.some((home, other) => kinds[other] < 0 && isOn(home, homes[at])));
    const at = free[Math.floor(free.length * rand())];
    kinds[at] = one.kind;
    way.push(at);
    one.lie++;
    open = open.filter(({ lie }) => lie < 3);
  }
  return { kinds, missing: open[0].kind, way };
}
