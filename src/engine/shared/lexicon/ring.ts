import combs from './combs.json';
import list from './rings.json';

/** Rings of letters without an S, each as the words that are asked for; the first one has all its letters. */
export const RINGS = {
  five: list.five.split(';'),
  six: list.six.split(';'),
  seven: list.seven.split(';'),
  /** The last words of these need a letter twice. */
  twice: list.twice.split(';'),
};

/** Four letters, and what another one brings. */
export const BLANKS = list.blank.split(';').map((text) => {
  const [letters, ...rings] = text.split(' ');
  return { letters, words: Object.fromEntries(rings.map((ring) => [ring[0], ring.slice(2).split(',')])) as Record<string, string[]> };
});

const LISTS = [list.three, ...combs.lists];

/** Whether letters are enough for a word, each used once; with `twice`, one of them may stand there doubled. */
export function isSpeltBy(letters: string, word: string, twice = false) {
  const left = letters.split('');
  let doubled = false;
  for (let n = 0; n < word.length; n++) {
    const at = left.indexOf(word[n]);
    if (at >= 0) left.splice(at, 1);
    else if (twice && !doubled && n > 0 && word[n] === word[n - 1]) doubled = true;
    else return false;
  }
  return true;
}

/** All words that letters can spell, short ones first: what everybody knows, and rarer ones. */
export function speltBy(letters: string, twice = false) {
  const bits = (text: string, from: number, to: number) => {
    let all = 0;
    for (let n = from; n < to; n++) all |= 1 << (text.charCodeAt(n) - 97);
    return all;
  };
  const others = ~bits(letters, 0, letters.length);
  const find = (length: number, text: string) => {
    const found: string[] = [];
    for (let from = 0; from < text.length; from += length) {
      if (bits(text, from, from + length) & others) continue;
      const word = text.slice(from, from + length);
      if (isSpeltBy(letters, word, twice)) found.push(word);
    }
    return found;
  };
  const within = LISTS.filter(({ length }) => length <= letters.length + (twice ? 1 : 0));
  return {
    common: within.flatMap(({ length, common }) => find(length, common)),
    rare: within.flatMap(({ length, rare }) => find(length, rare)),
  };
}
