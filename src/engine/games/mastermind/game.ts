/*
 * Holds the rules for three locks opened one after the other, each by finding a row of four out of
 * six colours. A game is a Lock value that is replaced, not changed: begin gives the first, and
 * after gives the next, or undefined when a move is refused. The list of possible codes starts
 * full for each lock and shrinks with each answer, and hints and spoken counts are read from it.
 * One function judges rows for the real pull, for sifting codes and for weighing hints, so these
 * cannot disagree.
 */
import { counted } from '@/kit/numbers/counted';
import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';

export const COLOURS = ['yellow', 'blue', 'green', 'black', 'pink', 'purple'] as const;
const SOCKETS = [0, 1, 2, 3];
export const NONE = -1;

export type Row = readonly number[];
export type Try = { marbles: Row; clacks: number; ticks: number };
/** Three locks, one in the other. */
export type Start = readonly Row[];
export type Lock = {
  codes: Start;
  stage: number;
  /** What is set by now: colours, or nothing. */
  row: Row;
  tries: readonly Try[];
  /** All codes that fit what was heard so far. */
  possible: readonly Row[];
};
/** Marbles are set, or the bow is pulled on them. */
export type Move = readonly [what: 'row' | 'pull', ...marbles: number[]];

/**
 * Reads n as a number in base 6, lowest digit first: n = 9 gives [3, 1, 0, 0]. That makes 1296
 * rows, of which 360 have four different colours.
 */
const ALL: readonly Row[] = Array.from({ length: 6 ** 4 }, (_, n) => SOCKETS.map((at) => Math.floor(n / 6 ** at) % 6));
const DIFFERENT = ALL.filter((code) => new Set(code).size === 4);

/** In the first all four differ. In the second a colour may come twice. The third is old, and only clacks. */
const LOCKS = [
  { codes: DIFFERENT, ticks: true },
  { codes: ALL, ticks: true },
  { codes: DIFFERENT, ticks: false },
];
export const possibleIn = (stage: number) => LOCKS[stage].codes.length;

/** Deep clacks for a right place, light ticks for a right colour elsewhere. */
export function answerTo(code: Row, marbles: Row, stage: number) {
  // Marbles shared by both rows are counted per colour, whatever their place, and the clacks are
  // then taken off. Code [0, 0, 1, 2] against [0, 3, 0, 0] shares two of colour 0, one of them in
  // place: one clack, one tick. Taking the smaller count keeps a repeated colour from being heard
  // too often.
  let [clacks, same] = [0, 0];
  for (const at of SOCKETS) if (code[at] === marbles[at]) clacks++;
  for (let colour = 0; colour < 6; colour++) {
    let [here, there] = [0, 0];
    for (const at of SOCKETS) {
      if (code[at] === colour) here++;
      if (marbles[at] === colour) there++;
    }
    same += Math.min(here, there);
  }
  return { clacks, ticks: LOCKS[stage].ticks ? same - clacks : 0 };
}

const EMPTY: Row = SOCKETS.map(() => NONE);
/**
 * After the last lock the stage is 3 and LOCKS has no entry for it, so the list of possible codes
 * is empty.
 */
const closed = (codes: Start, stage: number): Lock => ({ codes, stage, row: EMPTY, tries: [], possible: LOCKS[stage]?.codes ?? [] });
/**
 * With least at NONE empty sockets are allowed; with 0 the row must be full.
 */
const isRow = (row: Row, least: number) =>
  row.length === 4 && row.every((colour) => Number.isInteger(colour) && colour >= least && colour < 6);

export const isDone = ({ stage, codes }: Lock) => stage === codes.length;

const NUMBERS = ['none', 'one', 'two', 'three', 'four'];
/**
 * A count of zero is dropped, and when both are zero the answer is Silence.
 */
const heard = ({ clacks, ticks }: Pick<Try, 'clacks' | 'ticks'>) =>
  [clacks && counted(clacks, 'clack'), ticks && counted(ticks, 'tick')].filter(Boolean).join(', ') || 'Silence';

/** The row of which one learns most, out of some that fit. */
function bestOf(lock: Lock) {
  const { possible, stage, tries } = lock;
  // The seeds depend only on the stage and the number of tries, so asking again before the next
  // pull gives the same hint.
  const some = shuffle(rng(tries.length + 7 * stage), possible).slice(0, 12);
  const sample = possible.length > 90 ? shuffle(rng(3), possible).slice(0, 90) : possible;
  // Judges a row by its worst case: codes that would give the same answer fall in one heap, and
  // the row whose largest heap is smallest wins. Heaps of 5, 3 and 2 beat heaps of 7, 2 and 1. At
  // most 12 rows are weighed against 90 codes, which bounds the work.
  let [best, least] = [some[0], Number.POSITIVE_INFINITY];
  for (const row of some) {
    const heaps = new Map<number, number>();
    for (const code of sample) {
      const { clacks, ticks } = answerTo(code, row, stage);
      // Ticks never pass 4, so ten times the clacks plus the ticks is a different key for each
      // answer.
      heaps.set(10 * clacks + ticks, (heaps.get(10 * clacks + ticks) ?? 0) + 1);
    }
    const most = Math.max(...heaps.values());
    if (most >= least) continue;
    best = row;
    least = most;
  }
  return best;
}

export function hintsFor(lock: Lock): readonly Hint<Move, Row>[] {
  const { possible, tries } = lock;
  const row = bestOf(lock);
  const last = tries.at(-1);
  const move: Move = ['row', ...row];
  if (!last) return [{ say: 'Nothing is known yet. Any row tells you something.' }, { say: 'This one tells a good deal.', lit: row, move }];
  // The hinted row fits the last answer, so it must share exactly that many places with the last
  // row. The words can therefore come from the answer without comparing the rows.
  const stay = NUMBERS[last.clacks];
  const why = last.clacks
    ? `It keeps ${stay} of your last row in place${last.ticks ? `, and moves ${NUMBERS[last.ticks]}` : ''}, as the lock said.`
    : last.ticks
      ? `It moves ${NUMBERS[last.ticks]} of your last row, and keeps none in place, as the lock said.`
      : 'It keeps nothing of your last row in place, as the lock said.';
  return [
    { say: `${possible.length === 1 ? 'One grain is left: one code' : `${possible.length} grains are left. Each is a code`} that fits.` },
    { say: 'Here is one that fits all you heard.', lit: row },
    { say: why, lit: row, move },
  ];
}

export const CODES: PuzzleRules<'locks', Start, Move, Lock, Row> = {
  kinds: ['locks'],
  daily: true,
  make(_, n, day) {
    // The same day and number give the same three locks.
    const random = rng(hashSeed(`mastermind ${day} ${n}`));
    // One never finds it at the first pull by setting the marbles as they lie.
    return LOCKS.map(({ codes }, stage) => {
      // The second lock gets exactly one colour twice, such as [0, 0, 1, 2], but never [0, 0, 1,
      // 1]. Its list of possible codes still starts with all 1296.
      const usual = stage === 1 ? codes.filter((code) => new Set(code).size === 3) : codes;
      return usual[Math.floor(random() * usual.length)];
    });
  },
  begin: (codes) =>
    Array.isArray(codes) && codes.length === LOCKS.length && codes.every((code) => isRow(code, 0)) ? closed(codes, 0) : undefined,
  after(lock, [what, ...row]) {
    const { codes, stage, tries, possible } = lock;
    // Returning undefined refuses the move. Marbles may be set with gaps, but a pull needs four
    // colours.
    if (!isRow(row, what === 'pull' ? 0 : NONE) || isDone(lock)) return;
    if (what === 'row') return row.join() === lock.row.join() ? undefined : { ...lock, row };
    // It says nothing twice.
    if (tries.some(({ marbles }) => marbles.join() === row.join())) return;
    const answer = answerTo(codes[stage], row, stage);
    // The pull that opens a lock is not kept in tries: the next lock starts with an empty row and
    // no tries.
    if (answer.clacks === 4) return closed(codes, stage + 1);
    // A code stays if it would have given this same answer to this row.
    const fits = possible.filter((code) => {
      const { clacks, ticks } = answerTo(code, row, stage);
      return clacks === answer.clacks && ticks === answer.ticks;
    });
    return { ...lock, row, tries: [...tries, { marbles: row, ...answer }], possible: fits };
  },
  isDone,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(before, [what, ...row], after) {
    if (what === 'row') return `${describeRow(row)}.`;
    // The last opening raises the stage too, so this must be asked before the stages are compared.
    // Only a lock that stayed shut has a last try to read.
    if (isDone(after)) return 'Four clacks. It springs open, and in it lies a peppermint.';
    if (after.stage > before.stage) return 'Four clacks. It springs open, and in it lies a smaller lock.';
    return `${heard(after.tries.at(-1) as Try)}. ${counted(after.possible.length, 'code')} still possible.`;
  },
  fresh: 'A new lock.',
};

/**
 * NONE is -1, which finds no colour and so reads as nothing.
 */
export const describeRow = (row: Row) => row.map((colour) => COLOURS[colour] ?? 'nothing').join(', ');
export const describeTry = (one: Try, n: number) => `Try ${n + 1}: ${describeRow(one.marbles)}. ${heard(one)}.`;
