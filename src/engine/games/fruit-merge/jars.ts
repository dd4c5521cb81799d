import { type Fruit, KINDS, kilosOf, PUMPKIN } from './fruits';

/** What a full bowl turns into: jam in layers, the heaviest fruit at the bottom. Its lid is golden if the order was filled. */
export type Jar = { layers: number[]; golden: boolean };

/** So many stand on the shelf: the oldest are eaten. */
export const JARS = 10;
const LAYERS = 6;
/** Seconds: a jar is filled, closed, looked at, and put on the shelf. */
export const BOILING = { full: 1.3, closed: 1.7, goes: 2.7, there: 3.3 };

/** The layers of a jar, as kinds of fruit: each has its share by weight. Soup is boiled down with the rest. */
export function boil(fruits: readonly Fruit[], pots: number) {
  'worklet';
  const kilos = KINDS.map(() => 0);
  for (const { kind } of fruits) kilos[kind] += kilosOf(kind);
  kilos[PUMPKIN] += 2 * pots * kilosOf(PUMPKIN);
  const all = kilos.reduce((sum, some) => sum + some, 0);
  const layers: number[] = [];
  let kind = PUMPKIN;
  let below = kilos[kind];
  for (let layer = 0; layer < LAYERS; layer++) {
    while (kind > 0 && below < ((layer + 0.5) / LAYERS) * all) below += kilos[--kind];
    layers.push(kind);
  }
  return layers;
}

/** What somebody would like to have out of a bowl: so many of a kind, grown before it is full. */
export type Order = { kind: number; count: number };

const MELON = PUMPKIN - 1;
/** The first bowl is only there to be filled. */
const ORDERS: readonly Order[] = [
  { kind: MELON, count: 2 },
  { kind: PUMPKIN, count: 1 },
  { kind: MELON, count: 3 },
  { kind: MELON - 1, count: 8 },
  { kind: PUMPKIN, count: 2 },
  { kind: MELON, count: 5 },
];

/** The order for the bowl after so many full ones. */
export function orderFor(bowls: number): Order | undefined {
  'worklet';
  return bowls > 0 ? ORDERS[(bowls - 1) % ORDERS.length] : undefined;
}

const NUMBERS = ['no', 'a', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight'];

export const inWords = ({ kind, count }: Order) => `${NUMBERS[count]} ${KINDS[kind].name}${count === 1 ? '' : 's'}`;
