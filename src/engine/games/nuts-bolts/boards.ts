import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import { wayToSort } from '../../shared/stacks/solve';
import { isWhole, type Stack } from '../../shared/stacks/stacks';
import { GLAZES } from './looks';

/** `room`: how many nuts a bolt takes. Of `rusty` nuts one sees only the uppermost; the others show their colour once they are on top. */
export type Board = { stacks: readonly Stack[]; room: number; rusty: boolean };
type Plan = { colours: number; room: number; bare: number; rusty: boolean };

/** Eight colours make a machine run: the first three boards together, then every two. Each asks for something the last one did not. */
const PLANS: readonly Plan[] = [
  { colours: 2, room: 4, bare: 1, rusty: false },
  { colours: 3, room: 3, bare: 2, rusty: true },
  { colours: 3, room: 5, bare: 1, rusty: false },
  { colours: 4, room: 4, bare: 2, rusty: true },
  { colours: 4, room: 4, bare: 1, rusty: false },
  { colours: 5, room: 4, bare: 2, rusty: false },
  { colours: 3, room: 5, bare: 1, rusty: true },
  { colours: 3, room: 5, bare: 2, rusty: true },
  { colours: 5, room: 5, bare: 2, rusty: false },
];
const AGAIN_FROM = 3;

export const planOf = (n: number) => PLANS[n < PLANS.length ? n : AGAIN_FROM + ((n - AGAIN_FROM) % (PLANS.length - AGAIN_FROM))];

/** With a single bare bolt most boards are closed: so many are shuffled until one opens. */
const MOST = 1200;

/** The nuts of a board, which have been sorted once before anybody sees them. The same for everybody. To be run in slices. */
export function* makeBoard(n: number): Generator<undefined, Board> {
  const { colours, room, bare, rusty } = planOf(n);
  for (let at = 0; ; at++) {
    const rand = rng(hashSeed(`nuts-bolts:${n}:${at}`));
    const kinds = shuffle(
      rand,
      GLAZES.map((_, kind) => kind),
    ).slice(0, colours);
    const nuts = shuffle(
      rand,
      kinds.flatMap((kind) => Array<number>(room).fill(kind)),
    );
    const full = kinds.map((_, bolt) => nuts.slice(room * bolt, room * (bolt + 1)));
    if (full.some((stack) => isWhole(stack, room))) continue;
    const stacks = [...full, ...Array<Stack>(bare).fill([])];
    if (yield* wayToSort(stacks, room, MOST)) return { stacks, room, rusty };
  }
}
