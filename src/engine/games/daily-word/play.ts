import { create } from 'zustand';
import { dayKey } from '@/kit/time/days';
import five from '../../shared/lexicon/five.json';
import { isWord } from '../../shared/lexicon/words';
import { ANSWERS } from './answers';
import { describe, EMPTY, furtherWord, goesOn, ideaFor, isOver, ofDay, type Round, readRound, type Saved, wordsOf } from './game';
import { poemOf } from './poem';
import { LETTERS } from './rules';

export type Play = {
  saved: Saved;
  round: Round;
  /** Where the next letter goes; behind the last place when the row is full. */
  at: number;
  /** Whether that place was chosen by hand. */
  chosen: boolean;
  /** What the game has to say, until the next letter. */
  note: string;
  /** What a screen reader announces. */
  says: string;
  /** How many words were refused: each time the row shakes its head. */
  refused: number;
};

const withLetter = (row: string, at: number, letter: string) => row.slice(0, at) + letter + row.slice(at + 1);
const nextGap = (row: string, from: number) => {
  const gap = row.indexOf(' ', from);
  return gap < 0 ? row.indexOf(' ') : gap;
};
const spoken = (word: string) => word[0].toUpperCase() + word.slice(1);

/** What was kept goes on, unless nothing was tried yet and a new day has its own word, or today's is still to be found. */
function beginWith(saved: Saved, today: string): Round {
  const round = readRound(saved.round);
  const begun = round && (round.tries.length > 0 || round.row !== EMPTY);
  if (!begun) return !saved.poems[today] ? ofDay(today) : (round ?? furtherWord(today, saved.further));
  return isOver(round) && !saved.poems[today] ? ofDay(today) : round;
}

/** Whether the word of the day still waits, behind another one. */
export const todayWaits = ({ saved, round }: Pick<Play, 'saved' | 'round'>, today: string) => round.day !== today && !saved.poems[today];

/** A word under somebody's hands. */
export function newPlay(kept: Saved, keep: (saved: Saved) => void, onPoem: () => void) {
  const open = (round: Round) => ({ round, at: Math.max(0, nextGap(round.row, 0)), chosen: false, note: '' });
  const play = create<Play>(() => ({ saved: kept, ...open(beginWith(kept, dayKey())), says: '', refused: 0 }));

  const put = (next: Partial<Play> & { round: Round }, more: Partial<Saved> = {}) => {
    const saved = { ...play.getState().saved, ...more, round: next.round };
    play.setState({ ...next, saved });
    keep(saved);
  };
  const refuse = (note: string) => play.setState(({ refused }) => ({ note, says: note, refused: refused + 1 }));

  return {
    play,
    /** A full row takes no more letters, but a word that was refused or lent gives way to the next one. */
    type(letter: string) {
      const { round, at, note } = play.getState();
      const full = at >= LETTERS;
      if (isOver(round) || (full && !note)) return;
      const row = full ? letter.padEnd(LETTERS) : withLetter(round.row, at, letter);
      const gap = nextGap(row, at);
      put({ round: { ...round, row }, at: gap < 0 ? LETTERS : gap, chosen: false, note: '', says: letter.toUpperCase() });
    },
    /** Takes out the letter at the chosen place, or the one before it. */
    erase() {
      const { round, at, chosen } = play.getState();
      const { row } = round;
      if (isOver(round) || row === EMPTY) return;
      let from = chosen && row[at] !== ' ' ? at : at - 1;
      while (from >= 0 && row[from] === ' ') from--;
      if (from < 0) from = row.search(/[a-z](?= *$)/);
      put({
        round: { ...round, row: withLetter(row, from, ' ') },
        at: from,
        chosen: false,
        note: '',
        says: `${row[from].toUpperCase()} taken out`,
      });
    },
    /** The next letter goes there; the same place once more means nothing special again. */
    choose(cell: number) {
      const { round, at, chosen } = play.getState();
      if (isOver(round)) return;
      const again = chosen && at === cell;
      const gap = nextGap(round.row, 0);
      play.setState({ at: again ? (gap < 0 ? LETTERS : gap) : cell, chosen: !again, note: '' });
    },
    send() {
      const { round, saved } = play.getState();
      const { row, answer, tries, day } = round;
      if (isOver(round)) return;
      if (row.includes(' ')) return refuse('It takes five letters.');
      if (!isWord(five, row)) return refuse(`${spoken(row)}? I don’t know that word.`);
      if (tries.includes(row)) return refuse('You have tried that one.');
      const next = { ...round, tries: [...tries, row], row: EMPTY };
      const told = `${spoken(row)}: ${describe(answer, row)}.`;
      if (!isOver(next)) {
        const first = tries.length === 0 && Object.keys(saved.poems).length === 0;
        return put({ ...open(next), note: first ? 'Green: right. Yellow: elsewhere. Flat: not in it.' : '', says: told });
      }
      const poem = poemOf(wordsOf(next));
      const poems = day ? { ...saved.poems, [day]: poem } : saved.poems;
      put({ ...open(next), says: `${told} The word is ${answer}. Your tries are a poem: ${poem}` }, { poems });
      onPoem();
    },
    /** Lays a word that could be the one. It can be changed before it is sent. */
    suggest() {
      const { round } = play.getState();
      if (isOver(round)) return;
      const row = ideaFor(round, ANSWERS, Math.random());
      const known = round.tries.length ? 'It fits all that you know.' : 'Any word is a good beginning.';
      const note = !round.row.includes(' ') || goesOn(round.row, row) ? known : 'No word begins that way. This one fits.';
      put({ round: { ...round, row }, at: LETTERS, chosen: false, note, says: `${spoken(row)}. ${note}` });
    },
    /** Today's word, one that was left, or a further one. */
    next() {
      const { saved, round } = play.getState();
      const today = dayKey();
      const left = isOver(round) ? saved.aside : [...saved.aside, round];
      if (todayWaits({ saved, round }, today)) return put({ ...open(ofDay(today)), says: 'The word of today.' }, { aside: left });
      const [again, ...aside] = saved.aside;
      const begun = readRound(again);
      if (begun) return put({ ...open(begun), says: 'The word that you had left.' }, { aside });
      put({ ...open(furtherWord(today, saved.further)), says: 'A new word.' }, { aside, further: saved.further + 1 });
    },
  };
}

export type Player = ReturnType<typeof newPlay>;
