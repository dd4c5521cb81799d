import { hashSeed } from '@/kit/numbers/random';
import { LETTERS } from './rules';
import type { Printed } from './world';

/** What stands between words, for one to seven of them; "/" begins a new line. Each underline is a word. */
const FORMS: readonly (readonly string[])[] = [
  ['_.', '_!', '_ …'],
  ['_: /_.', '_? /_.', '_, /_.', '_ … /_!'],
  ['_, _: /_.', '_. /_, _.', '_? _? /_!', '_, _, /_.', '_ – _, /_.'],
  ['_, _. /_: _.', '_, _, /_, _.', '_? _. /_, _.', '_, _ … /_, _!', '_: _, /_ – _.'],
  ['_, _, /_, _: /_.', '_. _, /_. _, /_.', '_? _? /_, _. /_!', '_, _. /_, _ … /_.', '_: _, /_ – _, /_.'],
  ['_, _, /_, _. /_: _.', '_. _, /_, _, /_ – _.', '_? _, /_? _. /_, _!', '_, _ … /_, _. /_, _.'],
  ['_, _, /_, _, /_, _: /_.', '_. _, /_, _. /_, _ … /_.', '_? _, /_. _? /_, _, /_.', '_, _. /_: _, /_ – _. /_.'],
];

/** The tries in their order, with a comma here and a full stop there. The same tries are always the same poem. */
export function poemOf(words: readonly string[]) {
  const forms = FORMS[words.length - 1];
  const form = forms[hashSeed(words.join(' ')) % forms.length];
  let next = 0;
  const text = form.replaceAll('_', () => words[next++]).replaceAll(/ ?\//g, '\n');
  // A capital at the beginning, and after what ends a sentence.
  return text.replaceAll(/(^|[.!?…]\s+)([a-z])/g, (_, before, letter) => before + letter.toUpperCase());
}

const FIRST = 0.1;
/** Seconds from word to word and from letter to letter, and how long one flies. */
const WORD = 0.62;
const LETTER = 0.06;
const FLIES = 0.42;

/** The signs of a poem in their order, each with the tile that brings it. A word that comes by itself takes its time. */
export function printed(poem: string, tries: number): Printed[] {
  const signs: Printed[] = [];
  const last = poem.match(/[a-z]+/gi)?.length ?? 0;
  let count = 0;
  poem.split('\n').forEach((text, line) => {
    for (const char of text) {
      const letter = /[a-z]/i.test(char);
      const tile = letter ? count++ : -1;
      const word = Math.floor((letter ? tile : count - 1) / LETTERS);
      const leaves = FIRST + WORD * word + (word === tries ? 0.7 : 0) + LETTER * (letter ? tile % LETTERS : LETTERS + 1);
      signs.push({
        char,
        line,
        tile,
        glyph: letter ? char.toLowerCase().charCodeAt(0) - 97 : -1,
        answer: letter && word === last - 1,
        leaves,
        lands: leaves + FLIES,
      });
    }
  });
  return signs;
}
