/*
 * Holds what the game says about its houses, and picks the one line that stands below a house.
 * Every table is a Record over Kind, so a new kind does not compile until it has a name, news and
 * an ending. wordsFor chooses between hints while a house is being played and a remark once it is
 * done, and gives undefined where there is nothing to say.
 */
import type { Own, Table } from './game';
import type { Kind } from './house';

const WORDS: Record<Kind, { name: string; about: string }> = {
  cottage: { name: 'Cottage', about: 'A few windows, a few taps. Then good night.' },
  candles: { name: 'Power cut', about: 'Candles. They are blown out, not switched off.' },
  blind: { name: 'House with a blind', about: 'One window can be spared by its neighbours.' },
  tower: { name: 'Round tower', about: 'It turns, and it has no first window and no last.' },
  flats: { name: 'Flats', about: 'Twenty-five windows, and one more tap each evening.' },
  morning: { name: 'Early morning', about: 'All dark, and they have to get up.' },
};

/** What the other houses are like. */
export const KINDS = {
  icon: 'home-city-outline',
  label: 'Houses',
  title: 'New house',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = '#E9E6FB';

/** What is new here, before it is touched. */
const NEWS: Record<Kind, string | undefined> = {
  cottage: undefined,
  candles: 'Power cut. Blow candles out with a quick stroke across.',
  blind: 'Pull the blind down, and its neighbours leave that window alone.',
  tower: 'Push the tower, and it turns. Put out every window.',
  flats: undefined,
  morning: 'Now the other way round: light every window.',
};

/**
 * Shown for a house that is done, unless the count of exact houses has its turn.
 */
const ASLEEP: Record<Kind, string> = {
  cottage: 'All asleep. Well, nearly.',
  candles: 'Blown out. One was lit again, for the last chapter.',
  blind: 'Behind the blind somebody snores.',
  tower: 'Asleep all round. Except for page 212.',
  flats: 'Twenty-three sleep. One reads, and one knocks.',
  morning: 'All up. The one who read so late is not.',
};

/** One line in the place of tools. */
export function wordsFor({ kind, taps, fewest }: Table, done: boolean, moves: number, n: number, { exact }: Own) {
  if (!done) {
    // what nobody can know is said where it has just been seen
    if (kind === 'cottage' && n === 0) return moves === 1 ? 'A switch also changes the windows next to it.' : undefined;
    // News is there only before the first move, and only in the houses with n 0 and 1.
    return moves === 0 && n < 2 ? NEWS[kind] : undefined;
  }
  // Comes at 3, 6, 9 and so on, and only if this house too took no more taps than the fewest. The
  // check for more than 1 keeps out 0, which 3 divides as well.
  if (taps <= fewest && exact > 1 && exact % 3 === 0) return `Not a tap too many: ${exact} houses by now.`;
  return ASLEEP[kind];
}
