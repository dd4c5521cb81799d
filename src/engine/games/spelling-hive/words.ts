import { isFull, isWhole, type Own, type Rule, type Table, wantsLong } from './game';

const WORDS: Record<Rule, { name: string; about: string }> = {
  golden: { name: 'The golden letter', about: 'It must be in every word.' },
  wandering: { name: 'The gold wanders', about: 'It runs to the letter that your word ended with.' },
  striped: { name: 'A striped jar', about: 'A short word, a long one, a short one.' },
};

/** What the other combs are like. */
export const KINDS = {
  icon: 'hexagon-multiple-outline',
  label: 'Combs',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#F4F8FC', dark: '#DCE6F2' };

/** One line in the place of the tools: what is asked for, where it is new, and how a jar ended. */
export function wordsFor(table: Table, { filled }: Own) {
  const { words, rule, letters } = table;
  const golden = letters[table.gold].toUpperCase();
  if (isFull(table)) {
    const long = [...words].sort((a, b) => b.length - a.length)[0];
    return words.some(isWhole)
      ? `${words.length} words, and one used every letter. Tap the jar for the others.`
      : `The darkest is “${long}”. Tap the jar for the others.`;
  }
  if (words.length === 0 && rule === 'wandering') return `${golden} is golden. Then the letter that your word ends with.`;
  if (words.length === 0 && rule === 'striped') return 'She wants stripes: first a short word, four or five letters.';
  if (words.length === 1 && wantsLong(table)) return 'Now a dark stripe: six letters or more.';
  // Said once, in the first jar: later the crown says it.
  if (table.crown >= 0 && !filled && table.sizes.slice(0, -1).reduce((sum, size) => sum + size, 0) < 0.5)
    return `Her crown lies on ${letters[table.crown].toUpperCase()}: begin there.`;
  if (words.length === 0 && !filled) return `Slide over letters to spell a word with the golden ${golden}.`;
}
