import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import { RINGS, speltBy } from '../../shared/lexicon/ring';
import { GONE, type Grown, type Kept, type Rule, restOf } from './garden';
import { BED_HOLDS } from './places';

/** The first six flowers hold something new each; then they come round again. */
const RULES: readonly Rule[] = ['plain', 'bud', 'rain', 'fading', 'storm', 'carrot'];
/** These come first, for everybody: their words are easy. */
const EASY = ['bloom', 'heart', 'water', 'plant', 'dream', 'table'];
const FIVES = RINGS.five.map((ring) => ring.split(' ')[0]);

/** All words that a flower's letters spell, those that everybody knows first. */
export function knownOf(letters: string) {
  const { common, rare } = speltBy(letters);
  return [...common, ...rare];
}

/** Whether it can be plucked down to three letters, with a word each time. */
function canFade(letters: string) {
  const { common } = speltBy(letters);
  return Array.from(letters, (_, n) => n).some((n) => restOf(letters, n, common));
}

function lettersOf(round: number, rule: Rule) {
  if (EASY[round]) return EASY[round];
  const from = hashSeed(`garden ${round}`) % FIVES.length;
  const some = [...FIVES.slice(from), ...FIVES.slice(0, from)];
  return some.find((letters) => rule !== 'fading' || canFade(letters)) ?? EASY[3];
}

/** The next flower, and nothing has been spelt with it yet. */
export function flowerAt(round: number): Omit<Kept, 'bed' | 'day'> {
  const rule = RULES[round % RULES.length];
  const word = lettersOf(round, rule);
  const chance = rng(hashSeed(`petals ${round}`));
  const all = [0, 1, 2, 3, 4];
  return {
    round,
    rule,
    // The first one can be read off its petals, and so can one that fades.
    letters: round === 0 || rule === 'fading' ? word : shuffle(chance, Array.from(word)).join(''),
    words: rule === 'fading' ? [word] : [],
    shut: rule === 'bud' || rule === 'storm' ? all : [],
    wet: rule === 'rain' || rule === 'storm' ? shuffle(chance, all).slice(0, rule === 'rain' ? 2 : 3) : [],
    planted: false,
  };
}

export const FIRST: Kept = { ...flowerAt(0), bed: [], day: '' };

/** The bed with one more in it. When it is full, the oldest makes room. */
export function bedWith({ bed, round, letters, words }: Kept): readonly Grown[] {
  const next = [...bed];
  next[round % BED_HOLDS] = { letters, words };
  return next;
}

const isLong = (word: string) => word.length === 5;

/** The petal where a long word begins: yesterday's bee has slept in the last flower, and flies there. */
export function guideOf({ rule, letters, words, bed, round, day, planted }: Kept) {
  const slept = bed[(round - 1) % BED_HOLDS]?.words.some(isLong) && day !== dayKey();
  if (!slept || planted || rule === 'fading' || words.some(isLong)) return -1;
  const long = speltBy(letters).common.find(isLong);
  return long ? letters.indexOf(long[0]) : -1;
}

/** A word to lend letters of: one with a wet petal, else a short one that everybody knows. */
export function lendable({ letters, words, wet }: Kept) {
  const open = speltBy(letters).common.filter((word) => !words.includes(word));
  const dries = (word: string) => wet.some((n) => word.includes(letters[n]));
  return (
    open.find((word) => word.length > 3 && dries(word)) ??
    open.find(dries) ??
    open.find((word) => word.length > 3) ??
    open[0] ??
    knownOf(letters).find((word) => !words.includes(word))
  );
}

/** A petal that can be plucked. */
export const loosest = (letters: string, known: readonly string[]) =>
  Array.from(letters, (_, n) => n).find((n) => letters[n] !== GONE && restOf(letters, n, known)) ?? -1;
