import { hashSeed } from '@/kit/numbers/random';
import { COMBS, combAt, spelling } from '../../shared/lexicon/comb';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';

/** Whether the gold stays, goes to the last letter of each word, or wants short and long words by turns. */
export type Rule = 'golden' | 'wandering' | 'striped';
export type Start = { letters: string; rule: Rule };
export type Table = Start & {
  words: readonly string[];
  /** Which letter is golden. */
  gold: number;
  /** How much of the jar each word fills: all of them together 1, at the end. */
  sizes: readonly number[];
  /** From half a jar on: on which letter the queen has left her crown, or -1. */
  crown: number;
};
/** What lights up for a hint. */
export type Lit = readonly number[];

/** What is kept besides: letters that are tapped but not sent, and the last jars. */
export type Own = { typed: string; jars: readonly Jar[]; filled: number };
/** The lengths of its words. */
export type Jar = readonly number[];
export const NO_JARS: Own = { typed: '', jars: [], filled: 0 };
/** So many jars stand behind the one that is being filled. */
export const SHELF = 5;

export const SHORTEST = 4;
/** From here on honey is dark. */
export const LONG = 6;
const LETTERS = 7;
const ALL = new RegExp(`^[a-z]{${LETTERS}}$`);

let last = { letters: '', ...spelling('') };
/** All words of a comb; those of the last one are remembered. */
export function wordsIn(letters: string) {
  if (last.letters !== letters) last = { letters, ...spelling(letters) };
  return last;
}

/** A long word is a larger drop. */
const weightOf = (word: string) => 1 + 0.25 * Math.min(4, word.length - SHORTEST) + (isWhole(word) ? 0.5 : 0);
/** What she adds of her own when somebody brings back her crown. */
const ROYAL = 0.5;

/** Whether it uses all seven letters. */
export const isWhole = (word: string) => new Set(word).size === LETTERS;

/** What fills a jar: about half of what everybody could find, and never a whole evening. */
function needOf({ letters, rule }: Start) {
  const { common } = wordsIn(letters);
  const golden = rule === 'wandering' ? common.length / 2 : common.filter((word) => word.includes(letters[0])).length;
  return Math.min(rule === 'golden' ? 12 : 10, Math.max(8, golden / 2));
}

export const wantsLong = ({ rule, words }: Pick<Table, 'rule' | 'words'>) => rule === 'striped' && words.length % 2 === 1;

/** Why a word does not go into the jar. Nothing if it does. */
export function whyNot(table: Table, word: string) {
  const { letters, gold, words, rule } = table;
  if (word.length < SHORTEST) return 'The bee wants four letters or more.';
  if (!word.includes(letters[gold])) return `Without the golden ${letters[gold].toUpperCase()} she does not come.`;
  if (words.includes(word)) return 'That one is in the jar already.';
  const { common, rare } = wordsIn(letters);
  if (!common.includes(word) && !rare.includes(word)) return 'The bee does not know that word.';
  if (rule !== 'striped' || word.length >= LONG === wantsLong(table)) return;
  return wantsLong(table) ? 'Now a dark stripe: six letters or more.' : 'Now a light stripe: four or five letters.';
}

/** Words that everybody knows, and that would go in now. */
const open = (table: Table) => wordsIn(table.letters).common.filter((word) => !whyNot(table, word));

/** How a word begins that would go in now. */
export function wayInto(table: Table, letters: number) {
  const [word = ''] = open(table);
  return Array.from(word.slice(0, letters), (letter) => table.letters.indexOf(letter));
}

/** It goes where the word has ended; if nothing more can be found there, to the next letter that has something. */
function goldAfter(table: Table, word: string) {
  if (table.rule !== 'wandering') return table.gold;
  const first = table.letters.indexOf(word[word.length - 1]);
  for (let n = 0; n < LETTERS; n++) {
    const gold = (first + n) % LETTERS;
    if (open({ ...table, gold }).length > 1) return gold;
  }
  return first;
}

/** Whether a word begins with the letter that wears the crown. */
export const isCrowned = ({ letters, crown }: Pick<Table, 'letters' | 'crown'>, word: string) => word[0] === letters[crown];

/** She leaves it where words begin that are still to be found, and not where it was. */
function crownAfter(table: Table, word: string) {
  const full = table.sizes.reduce((sum, size) => sum + size, 0);
  if (full < 0.5 || full > 0.999) return -1;
  const left = wordsIn(table.letters).common.filter((one) => one.includes(table.letters[table.gold]) && !table.words.includes(one));
  const begun = Array.from(table.letters, (letter) => left.filter((one) => one[0] === letter).length);
  if (begun[table.crown] && !isCrowned(table, word)) return table.crown;
  const [best] = begun.map((_, n) => n).sort((a, b) => Number(a === table.crown) - Number(b === table.crown) || begun[b] - begun[a]);
  return begun[best] ? best : -1;
}

function after(table: Table, word: string): Table | undefined {
  if (typeof word !== 'string' || whyNot(table, word)) return;
  const full = table.sizes.reduce((sum, size) => sum + size, 0);
  const rest = 1 - full;
  const size = (weightOf(word) + (isCrowned(table, word) ? ROYAL : 0)) / needOf(table);
  const next = { ...table, words: [...table.words, word], sizes: [...table.sizes, size > rest - 0.03 ? rest : size] };
  const led = { ...next, gold: goldAfter(next, word) };
  return { ...led, crown: crownAfter(led, word) };
}

export const isFull = ({ sizes }: Table) => sizes.length > 0 && sizes.reduce((sum, size) => sum + size, 0) > 0.999;

/** What everybody could have found besides, the longest first. */
export const missed = ({ letters, words, rule }: Table) =>
  wordsIn(letters)
    .common.filter((word) => (rule === 'wandering' || word.includes(letters[0])) && !words.includes(word))
    .reverse();

function hints(past: readonly Table[]): readonly Hint<string, Lit>[] {
  const table = past[past.length - 1];
  const [word] = open(table);
  if (!word) return [{ say: 'The common words are all found. She would take a rare one.' }];
  const cells = Array.from(word, (letter) => table.letters.indexOf(letter));
  return [
    { say: `There is one with ${word.length} letters. It begins here.`, lit: cells.slice(0, 1) },
    { say: `It goes on like this: ${word.slice(0, 3).toUpperCase()}.`, lit: cells.slice(0, 3) },
    { say: `It is “${word}”.`, lit: cells, move: word },
  ];
}

/** Whether there is enough of both, for stripes. */
function isStriped(letters: string) {
  const golden = wordsIn(letters).common.filter((word) => word.includes(letters[0]));
  const long = golden.filter((word) => word.length >= LONG).length;
  return long >= 8 && golden.length - long >= 8;
}

export const HIVE: PuzzleRules<Rule, Start, string, Table, Lit> = {
  kinds: ['golden', 'wandering', 'striped'],
  kindAfter: (kind) => (kind === 'golden' ? 'wandering' : kind === 'wandering' ? 'striped' : 'golden'),
  daily: true,
  make(rule, n, day) {
    let at = hashSeed(`${rule} ${n} ${day}`) % COMBS;
    while (rule === 'striped' && !isStriped(combAt(at))) at++;
    return { letters: combAt(at), rule };
  },
  begin: (start) =>
    ALL.test(start.letters) && isWhole(start.letters) && HIVE.kinds.includes(start.rule)
      ? { ...start, words: [], gold: 0, sizes: [], crown: -1 }
      : undefined,
  after,
  isDone: isFull,
  hints,
  tell(_, word, { words, sizes, letters, gold, rule, crown }) {
    const full = Math.round(100 * sizes.reduce((sum, size) => sum + size, 0));
    const golden = rule === 'wandering' ? ` Now ${letters[gold].toUpperCase()} is golden.` : '';
    const crowned = crown < 0 ? '' : ` The queen’s crown lies on ${letters[crown].toUpperCase()}.`;
    return `${word}. ${words.length === 1 ? 'The first word' : `${words.length} words`}. The jar is ${full} percent full.${golden}${crowned}`;
  },
  fresh: 'A new comb.',
};

/** From a cell to the one opposite a finger crosses the golden middle, meant or not. */
const crosses = (cells: readonly number[], n: number) =>
  cells[n] === 0 && n > 0 && n < cells.length - 1 && Math.abs(cells[n - 1] - cells[n + 1]) === 3;

/**
 * What a finger may have written that swept over these cells. It can't stop on a letter to write it twice, so every letter may be meant
 * twice.
 */
export function readSweep(table: Table, cells: readonly number[]) {
  const plain = cells.map((cell) => table.letters[cell]).join('');
  if (!whyNot(table, plain)) return plain;
  const pattern = cells.map((cell, n) => `${table.letters[cell]}{${crosses(cells, n) ? 0 : 1},2}`).join('');
  const fits = new RegExp(`^${pattern}$`);
  const { common, rare } = wordsIn(table.letters);
  const found = [...common, ...rare].filter((word) => fits.test(word));
  return found.find((word) => !whyNot(table, word)) ?? found[0] ?? plain;
}
