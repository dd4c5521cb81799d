import { CAT, SHADOWS } from './looks';

/** What an evening asks of the hand, or who comes by; then the first again, with other pictures. */
export const EVENINGS = ['straight', 'aside', 'pair', 'loose', 'moth', 'rabbit'] as const;
export type Evening = (typeof EVENINGS)[number];

export const eveningOf = (evening: number): Evening => {
  'worklet';
  return EVENINGS[evening % EVENINGS.length];
};

/** So many pictures make an evening: after them it may get dark. */
export const ENOUGH = 3;
/** The lamp that lies on the shelf, one evening in six. */
export const LOOSE = 4;
/** What its bent thread throws on the wall is none of the pictures. */
export const SWALLOW = -1;

/** By bulb and evening, in such an order that all forty have been there before one comes again. */
export const pictureOf = (bulb: number, evening: number, bulbs: number) => {
  'worklet';
  if (eveningOf(evening) === 'loose' && bulb === LOOSE) return SWALLOW;
  return 1 + ((bulb + evening * bulbs) % (CAT - 1));
};

const AN = /^[aeiou]/;
/** What stands on the wall, as one says it. */
export const thrown = (picture: number) => {
  const name = picture === SWALLOW ? 'swallow' : picture === 0 ? 'rabbit' : SHADOWS[picture];
  return `${AN.test(name) ? 'an' : 'a'} ${name}`;
};
