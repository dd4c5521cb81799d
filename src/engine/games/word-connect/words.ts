import { counted } from '@/kit/numbers/counted';
import { isSpeltBy } from '../../shared/lexicon/ring';
import { tips } from './lay';
import { cellsOf, type Kept, type Laid, type Rule } from './world';

export const INK = { light: '#F2F7F8', dark: '#DCE8EC' };

/** What is new about a ring, until its first word is there. */
const NEW: Partial<Record<Rule, string>> = {
  dog: 'The dog sleeps where words should go. Stroke him slowly.',
  edge: 'The table is too short for these. Carry on.',
  twice: 'Wind the cord right round a letter, and it counts twice.',
  blank: 'One button is blank. Tap any letter up there.',
};

export function lineFor({ n, rule, letters, found, words }: Kept) {
  const left = words.filter((_, at) => !found.includes(at));
  if (found.length && rule === 'twice' && left.every(({ word }) => !isSpeltBy(letters, word))) return TWICE;
  if (found.length) return;
  if (n === 0) return 'Draw from letter to letter, and spell a word.';
  if (rule === 'blank' && words.length) return 'Those are its words. Another letter brings others.';
  if (rule === 'edge' && !words.some(tips)) return;
  // What was new once is known; a blank button always wants a letter.
  if (n < 6 || rule === 'blank') return NEW[rule];
}

const quoted = (word: string) => `“${word}”`;
/** At the beginning of a sentence. */
const leading = (word: string) => quoted(word[0].toUpperCase() + word.slice(1));
const TWICE = 'These need a letter twice. Wind the cord right round it.';
export const SLEEPS = 'The dog is asleep on it. Stroke him slowly.';
export const crumb = (word: string) => `${leading(word)}: a crumb for the dog.`;
export const fewWith = (letter: string) => `Too few words with ${letter.toUpperCase()}. Try another letter.`;
export const nightly = (word: string, many: number) =>
  many > 1 ? `The dog ate ${many} crumbs. He liked ${quoted(word)} best.` : `The dog ate his crumb. He liked ${quoted(word)}.`;

export const crosses = (one: Laid, other: Laid) =>
  one !== other && cellsOf(one).some(({ x, y }) => cellsOf(other).some((cell) => cell.x === x && cell.y === y));

/** One dry line about what has been laid. */
export function afterwards({ n, words, before }: Kept) {
  const all = before.length + words.length;
  if (n === 1) return `${all} words. The dog has counted them, lying down.`;
  if (n === 2) return `${all} words. The floor has room for more.`;
  const holds = words.map((word) => ({ word, many: words.filter((other) => crosses(word, other)).length }));
  const [{ word, many }] = holds.sort((a, b) => b.many - a.many);
  return `${n % 2 ? `${all} words. ` : ''}${leading(word.word)} holds up ${counted(many, 'other')}.`;
}

/** A word as far as it can be read, for the ear. */
export function patternOf(word: Laid, isThere: (x: number, y: number) => boolean) {
  const letters = cellsOf(word).map(({ letter, x, y }) => (isThere(x, y) ? String.fromCharCode(65 + letter) : 'blank'));
  return letters.every((letter) => letter === 'blank') ? counted(word.word.length, 'letter') : letters.join(' ');
}

const LENGTHS = ['', '', '', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight'];

/** A hint, sentence by sentence: where it goes, how it begins, and what it is. So many of its letters are seen meanwhile. */
export function hintsFor({ word, down }: Laid, crossed: Laid | undefined) {
  const begins = word.length > 4 ? 2 : 1;
  return [
    {
      say: `${LENGTHS[word.length]} letters, ${down ? 'down' : 'across'}${crossed ? `, through ${quoted(crossed.word)}` : ''}.`,
      letters: 0,
    },
    { say: `It begins with ${word.slice(0, begins).toUpperCase()}.`, letters: begins },
    { say: `It is ${quoted(word)}.`, letters: word.length },
  ];
}
