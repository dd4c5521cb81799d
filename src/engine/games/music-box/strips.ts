import { fiveNotes, pitchOf } from '../../shared/voice/notes';
import { PIECES } from '../../shared/voice/pieces';
import { COLUMNS, LANES } from './looks';

/** Which comb is in the box: one that cannot sound wrong, or one with all seven notes for old tunes. */
export type Comb = 'five' | 'seven';
/** What a round is about: my own strip, the same upside down, an old tune with holes missing, and that one from its end. */
export type Task = 'own' | 'over' | 'tune' | 'about';

const TASKS: readonly Task[] = ['own', 'over', 'tune', 'about'];
export const taskOf = (round: number) => {
  'worklet';
  return TASKS[round % TASKS.length];
};

const WHITE = [0, 2, 4, 5, 7, 9, 11];
const C4 = pitchOf('C4');
const seven = Array.from({ length: LANES }, (_, lane) => WHITE[lane % 7] + 12 * Math.floor(lane / 7));
export const PITCHES: Readonly<Record<Comb, readonly number[]>> = {
  five: fiveNotes('C4', LANES),
  seven: seven.map((step) => C4 + 12 + step),
};

export type Strip = { title: string; comb: Comb; holes: number[]; marks: number[] };

const holeAt = (lane: number, column: number) => lane + LANES * column;

/** Run from its end, a strip leaves every third of its notes to the hand. */
export function leftToHand(holes: readonly number[]) {
  'worklet';
  return [...holes].sort((a, b) => a - b).filter((_, at) => at % 3 === 2);
}

const TUNES = PIECES.filter(({ notes }) => notes.every(({ pitch }) => seven.includes(pitch - C4)));

/** The beginning of an old tune. Here and there only a printed ring shows where its hole belongs. */
function tuneStrip(n: number): Strip {
  const { title, notes } = TUNES[n % TUNES.length];
  const fine = notes.slice(0, 12).some(({ at }) => at % 1 !== 0) ? 2 : 1;
  const all = notes.flatMap(({ pitch, at }) => {
    const column = at * fine;
    return column < COLUMNS && column % 1 === 0 ? [holeAt(seven.indexOf(pitch - C4), column)] : [];
  });
  const missing = (at: number) => at > 1 && at % 5 === 3;
  return { title, comb: 'seven', holes: all.filter((_, at) => !missing(at)), marks: all.filter((_, at) => missing(at)) };
}

/** A few notes to begin with: a question, and much later its answer. */
const BEGINNINGS = [
  [5, 7, 8, 10],
  [10, 8, 7, 5],
  [5, 8, 6, 10],
  [7, 5, 9, 8],
];
function ownStrip(n: number): Strip {
  const asks = BEGINNINGS[n % BEGINNINGS.length].map((lane, at) => holeAt(lane, 2 * at));
  const answers = BEGINNINGS[(n + 1) % BEGINNINGS.length].map((lane, at) => holeAt(at === 3 ? 5 : lane, 16 + 2 * at));
  return { title: '', comb: 'five', holes: [...asks, ...answers], marks: [] };
}

/** The strip that a round begins with: those in between turn the one that is there. */
export const stripOf = (round: number) => {
  const turn = Math.floor(round / TASKS.length);
  return round % TASKS.length < 2 ? ownStrip(turn) : tuneStrip(turn);
};
