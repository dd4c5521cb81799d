import { dayIndex, noonOf } from '@/kit/time/days';
import { ANSWERS } from './answers';
import { fits, LETTERS, marksOf, TRIES } from './rules';

/** A word that is looked for. */
export type Round = {
  /** The day whose word it is; none for a further one. */
  day?: string;
  answer: string;
  tries: readonly string[];
  /** What is typed but not sent; a space is a gap. */
  row: string;
};

/** What is kept. */
export type Saved = {
  round?: Round;
  /** Begun, and left for the word of a new day. */
  aside: readonly Round[];
  /** The almanac: the poem of each day. */
  poems: Readonly<Record<string, string>>;
  /** How many further words there were. */
  further: number;
};

export const NOTHING: Saved = { aside: [], poems: {}, further: 0 };

export const EMPTY = ' '.repeat(LETTERS);
export const isFound = ({ answer, tries }: Round) => tries.includes(answer);
export const isOver = (round: Round) => isFound(round) || round.tries.length === TRIES;
/** The lines of the poem: after six tries the word comes by itself. */
export const wordsOf = (round: Round) => (isFound(round) ? round.tries : [...round.tries, round.answer]);

const FIRST_DAY = noonOf('2026-01-01').getTime();
const placeOf = (day: string) => dayIndex(FIRST_DAY, noonOf(day).getTime());
const wordAt = (n: number) => ANSWERS[((n % ANSWERS.length) + ANSWERS.length) % ANSWERS.length];

/** The same for everybody. */
export const ofDay = (day: string): Round => ({ day, answer: wordAt(placeOf(day)), tries: [], row: EMPTY });

/** Days around today whose words are no further ones. */
const APART = 90;
export const furtherWord = (day: string, n: number): Round => ({
  answer: wordAt(placeOf(day) + APART + (n % (ANSWERS.length - 2 * APART))),
  tries: [],
  row: EMPTY,
});

/** Whether a word has what is typed of it in the same places. */
export const goesOn = (row: string, word: string) => Array.from(row).every((letter, at) => letter === ' ' || letter === word[at]);

/** A word that fits all that is known and, if there is one, what is typed. It is the one that is looked for only if no other is left. */
export function ideaFor({ answer, tries, row }: Round, words: readonly string[], chance: number) {
  const fitting = words.filter((word) => word !== row && fits(answer, tries, word));
  const goingOn = fitting.filter((word) => goesOn(row, word));
  const others = (goingOn.length ? goingOn : fitting).filter((word) => word !== answer);
  return others.length ? others[Math.floor(chance * others.length)] : answer;
}

const isFive = (word: unknown): word is string => typeof word === 'string' && /^[a-z]{5}$/.test(word);

/** What was kept, if it can still be played. */
export function readRound(round: Round | undefined): Round | undefined {
  if (!round || !isFive(round.answer) || !Array.isArray(round.tries) || !round.tries.every(isFive) || round.tries.length > TRIES) return;
  return /^[a-z ]{5}$/.test(round.row) ? round : { ...round, row: EMPTY };
}

/** By kind of tile. */
export const SAID = ['', 'right', 'elsewhere', 'not in it'];

/** What a screen reader says of a try. */
export const describe = (answer: string, word: string) =>
  marksOf(answer, word)
    .map((mark, at) => `${word[at].toUpperCase()} ${SAID[mark]}`)
    .join(', ');
