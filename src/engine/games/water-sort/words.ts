import { coloursOf, type Size, sizeAfter } from './levels';

const WORDS: Record<Size, { name: string; about: string }> = {
  few: { name: 'A few', about: 'Four to six colours.' },
  some: { name: 'Some more', about: 'Seven to nine colours.' },
  many: { name: 'A whole wall', about: 'Ten to twelve colours.' },
};

/** What the other shelves are like. */
export const KINDS = { icon: 'test-tube', label: 'Glasses', words: WORDS, fresh: 'New' };

const NTH = ['fifth', 'sixth', 'seventh', 'eighth', 'ninth', 'tenth', 'eleventh', 'twelfth'];

/** What is new on the shelf after the nth one of a size, if anything is. */
export function whatComes(size: Size, n: number) {
  const next = sizeAfter(size, n);
  const colours = coloursOf(next, next === size ? n + 1 : 0);
  return colours > coloursOf(size, n) ? `A${colours === 8 || colours === 11 ? 'n' : ''} ${NTH[colours - 5]} colour is waiting.` : undefined;
}
