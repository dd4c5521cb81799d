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

/** A deal and what was done since: all that has to be kept. */
export type Played = { deal: number; moves: readonly Move[] };

/** Moves cards without asking any rules. */
export function carry(piles: Piles, [from, to, count]: Move): Piles {
  const after = piles.slice();
  after[from] = piles[from].slice(0, -count);
  after[to] = piles[to].concat(piles[from].slice(-count));
  return after;
}

/** What lay on the table after each move, the deal first. A move that the rules don't know ends it. */
export function replay({ deal, play }: Rules, { deal: number, moves }: Played): Piles[] {
  const past = [deal(number)];
  for (const move of moves) {
    const after = play(past[past.length - 1], move)?.at(-1);
    if (!after) break;
    past.push(after);
  }
  return past;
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
  const last: number[] = Array(52).fill(0);
  const at: number[] = Array(52).fill(-1);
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
