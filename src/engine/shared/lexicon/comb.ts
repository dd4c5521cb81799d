import list from './combs.json';
import { isWord, type Lexicon } from './words';

const COMB = 7;
export const COMBS = list.combs.length / COMB;

/** Seven letters, the golden one first. */
export const combAt = (n: number) => list.combs.substr((n % COMBS) * COMB, COMB);

const bitOf = (text: string, at: number) => 1 << (text.charCodeAt(at) - 97);

function spelt(letters: string, { length }: Lexicon, text: string) {
  let all = 0;
  for (let n = 0; n < letters.length; n++) all |= bitOf(letters, n);
  const found: string[] = [];
  for (let from = 0; from < text.length; from += length) {
    let at = 0;
    while (at < length && bitOf(text, from + at) & all) at++;
    if (at === length) found.push(text.substr(from, length));
  }
  return found;
}

/** What letters can spell, short words first, each letter as often as one likes: what everybody knows, and what may be played as well. */
export const spelling = (letters: string) => ({
  common: list.lists.flatMap((one) => spelt(letters, one, one.common)),
  rare: list.lists.flatMap((one) => spelt(letters, one, one.rare)),
});

export const isSpelt = (word: string) => {
  const lexicon = list.lists.find(({ length }) => length === word.length);
  return lexicon !== undefined && isWord(lexicon, word);
};
