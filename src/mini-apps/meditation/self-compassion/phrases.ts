import { fill } from '../guided/fill';
import { DEFAULT_PHRASES, type Move } from './script';

export type CompassionRecord = {
  v: 1;
  /** What was chosen for each move. */
  phrases: Record<Move, string>;
  /** What the user wrote for it, chosen or not. */
  own: Record<Move, string>;
  /** How many breaks went to the journal. */
  saves: number;
};

export const NEW_RECORD: CompassionRecord = { v: 1, phrases: { ...DEFAULT_PHRASES }, own: { p1: '', p2: '', p3: '' }, saves: 0 };

/** Of phrases that are stored wrongly, the first one of their list takes the place. */
export const USABLE = { phrases: '', own: '' };

/** The words of a move, as they are said. */
export const phraseOf = ({ phrases }: CompassionRecord, move: Move) => phrases[move]?.trim() || DEFAULT_PHRASES[move];

/** Puts the chosen words into a line of the script. */
export const withPhrases = (text: string, record: CompassionRecord) =>
  fill(text, { p1: phraseOf(record, 'p1'), p2: phraseOf(record, 'p2'), p3: phraseOf(record, 'p3') });

export const choose = (record: CompassionRecord, move: Move, phrase: string): CompassionRecord => ({
  ...record,
  phrases: { ...record.phrases, [move]: phrase },
});

/** Words of one's own are chosen as they are written. Without them the first phrase of the list is back. */
export const write = (record: CompassionRecord, move: Move, words: string): CompassionRecord => ({
  ...choose(record, move, words.trim() ? words : DEFAULT_PHRASES[move]),
  own: { ...record.own, [move]: words },
});

/** What the journal keeps of a break. */
export function journalText(situation: string, record: CompassionRecord) {
  const hard = situation.trim();
  return [
    ...(hard ? [`What was hard: ${hard}`] : []),
    `Mindfulness — “${phraseOf(record, 'p1')}”`,
    `Common humanity — “${phraseOf(record, 'p2')}”`,
    `Kindness — “${phraseOf(record, 'p3')}”`,
  ].join('\n');
}
