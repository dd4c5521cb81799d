import { type Rand, shuffle } from '@/kit/numbers/random';

/**
 * From 0 to 51, suit by suit, from ace to king; a second deck goes on from 52. What lies on its face is the number's complement, `~card`.
 */
export type Card = number;

export const SUITS = ['hearts', 'spades', 'diamonds', 'clubs'] as const;
const RANKS = ['ace', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'jack', 'queen', 'king'];

/** Which card it is, whether one sees its face or not. */
export function cardOf(value: Card): Card {
  'worklet';
  return value < 0 ? ~value : value;
}

/** The place of its suit in `SUITS`. */
export function suitOf(card: Card) {
  'worklet';
  return Math.floor(card / 13) % SUITS.length;
}

/** From 1, the ace, to 13, the king. */
export function rankOf(card: Card) {
  'worklet';
  return (card % 13) + 1;
}

export const isRed = (card: Card) => suitOf(card) % 2 === 0;

/** Such as "7 of hearts". */
export const nameOf = (card: Card) => (card < 0 ? 'a hidden card' : `${RANKS[card % 13]} of ${SUITS[suitOf(card)]}`);

export const newDeck = (rand: Rand): Card[] =>
  shuffle(
    rand,
    Array.from({ length: 52 }, (_, card) => card),
  );
