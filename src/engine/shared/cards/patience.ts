import type { PuzzleNow } from '../puzzle/puzzle';
import type { PuzzleRules } from '../puzzle/rules';
import { type Card, cardOf } from './deck';

/** What lies where, each pile from its lowest card to its uppermost. */
export type Piles = readonly (readonly Card[])[];

/** The uppermost cards of a pile go to another one, in the order in which they lie. */
export type Move = readonly [from: number, to: number, count: number];

/** The rules of a patience. */
export type Rules = {
  deal(number: number): Piles;
  /** What a move leads to, step by step: first the player's own, then what follows by itself. Nothing if it is not allowed. */
  play(piles: Piles, move: Move): readonly Piles[] | undefined;
};

/** What a hint lights up. */
export type Marked = { cards: readonly Card[]; piles: readonly number[] };

type Patience<Kind extends string> = PuzzleRules<Kind, number, Move, Piles, Marked>;

/** A patience as a puzzle that is kept, taken back and hinted at: a beginning is the number of a deal. */
export const puzzleOf = <Kind extends string = 'deal'>(
  { deal, play }: Rules,
  rest: Pick<Patience<Kind>, 'make' | 'daily' | 'isDone' | 'hints' | 'tell' | 'kindAfter'>,
  kinds: readonly Kind[] = ['deal' as Kind],
): Patience<Kind> => ({
  ...rest,
  kinds,
  begin: (number) => (Number.isInteger(number) ? deal(number) : undefined),
  after: (piles, move) => play(piles, move)?.at(-1),
  fresh: 'The cards are dealt.',
});

/** How it came to what lies there now, step by step. The same list as long as nothing is moved. */
export function stepsTo(
  { play }: Pick<Rules, 'play'>,
  { by, past, moves }: Pick<PuzzleNow<'deal', number, Move, Piles, Marked, object>, 'by' | 'past' | 'moves'>,
) {
  const table = past[past.length - 1];
  if (by === 'open' && !moves.length) return dealing(table);
  return (by === 'move' && play(past[past.length - 2], moves[moves.length - 1])) || [table];
}

/** Moves cards without asking any rules. */
export function carry(piles: Piles, [from, to, count]: Move): Piles {
  const after = piles.slice();
  after[from] = piles[from].slice(0, -count);
  after[to] = piles[to].concat(piles[from].slice(-count));
  return after;
}

/** Whether somebody has been through the whole stock, and nothing but that has changed since the time before. */
export function isCircling(past: readonly Piles[], stock: number, turned: number) {
  const rounds = past.flatMap((piles, n) => (n && piles[stock].length > past[n - 1][stock].length && !piles[turned].length ? n : []));
  const [last, before] = [rounds.at(-1), rounds.at(-2)];
  if (last !== past.length - 1 || before === undefined) return false;
  return past[last].every((pile, n) => n === turned || pile.length === past[before][n].length);
}

/** What follows from a pile alone. It is kept, as most piles stay the same from one position to the next. */
export function ofPile<Value>(work: (pile: readonly Card[]) => Value) {
  const known = new WeakMap<readonly Card[], Value>();
  return (pile: readonly Card[]) => {
    let value = known.get(pile);
    if (value === undefined) {
      value = work(pile);
      known.set(pile, value);
    }
    return value;
  };
}

/** A deal card by card, round by round. */
export function dealing(piles: Piles): Piles[] {
  const steps = [piles.map((): Card[] => [])];
  for (let round = 0; piles.some((pile) => pile.length > round); round++)
    piles.forEach((pile, n) => {
      if (pile.length > round) steps.push(steps[steps.length - 1].map((laid, other) => (other === n ? [...laid, pile[round]] : laid)));
    });
  return steps;
}

/** At which step each card gets to where it lies in the end. */
export function stepsOf(steps: readonly Piles[]): number[] {
  const last: number[] = [];
  const at: number[] = [];
  steps.forEach((piles, step) => {
    piles.forEach((pile, n) => {
      for (const value of pile) {
        const card = cardOf(value);
        if (at[card] !== n) last[card] = step;
        at[card] = n;
      }
    });
  });
  return last;
}
