import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { solve } from '../../shared/stacks/solve';
import { isSorted, isWhole, movesFrom, run, type Stack, taken } from '../../shared/stacks/stacks';
import { type Board, makeBoard } from './boards';
import { GLAZES, ROOM } from './looks';

export type Table = Board & {
  /** How many nuts of each bolt, from below, are still under their rust. */
  hidden: readonly number[];
  tight: readonly boolean[];
};

/** One nut from a bolt to another; to itself, it is turned tight. */
export type Move = readonly [from: number, to: number];

/**
 * How many parts of the machine run by now, from boards before; slices that were buttered, and bites taken from this one; and which bolt
 * was left half tight.
 */
export type Own = { parts: number; slices: number; bites: number; turned?: readonly [bolt: number, tight: number] };
export const NOTHING: Own = { parts: 0, slices: 0, bites: 0 };

const NAMES = ['coral', 'teal', 'honey', 'cream', 'plum'] as const;
const topOf = (stack: Stack) => stack[stack.length - 1];
const hue = (kind: number) => NAMES[kind];
const capital = (words: string) => words[0].toUpperCase() + words.slice(1);

export const tightOnes = ({ tight }: Pick<Table, 'tight'>) => tight.filter(Boolean).length;
export const isFull = ({ stacks, room, tight }: Table, bolt: number) => isWhole(stacks[bolt], room) && !tight[bolt];
export const isStuck = ({ stacks, room }: Table) => !isSorted(stacks, room) && !movesFrom(stacks, room).length;
const isDone = ({ stacks, room, tight }: Table) => stacks.every((stack, n) => !stack.length || (isWhole(stack, room) && tight[n]));

/** What a screen reader says of a bolt, from the top down. */
export function describe(table: Table, bolt: number) {
  const { stacks, room, hidden, tight } = table;
  const name = `Bolt ${bolt + 1}`;
  const stack = stacks[bolt];
  if (!stack.length) return `${name}: bare`;
  if (tight[bolt]) return `${name}: ${hue(stack[0])}, tight`;
  if (isWhole(stack, room)) return `${name}: full of ${hue(stack[0])}. Turn it tight`;
  const seen = stack.slice(hidden[bolt]);
  const runs: string[] = [];
  for (let rest = seen; rest.length; rest = rest.slice(0, -run(rest))) runs.push(`${run(rest)} ${hue(topOf(rest))}`);
  if (hidden[bolt]) runs.push(`${hidden[bolt]} under rust`);
  return `${name}: ${runs.join(', then ')}${stack.length < room ? `, room for ${room - stack.length}` : ''}`;
}

function after(table: Table, [from, to]: Move): Table | undefined {
  const { stacks, room, hidden, tight } = table;
  if (!stacks[from] || !stacks[to]) return;
  if (from === to) return isFull(table, from) ? { ...table, tight: tight.map((is, n) => is || n === from) } : undefined;
  if (tight[from] || !taken(stacks[from], stacks[to], room)) return;
  const kind = topOf(stacks[from]);
  const next = stacks.map((stack, n) => (n === from ? stack.slice(0, -1) : n === to ? [...stack, kind] : stack));
  // The next one comes to the top, and its rust falls off.
  return {
    ...table,
    stacks: next,
    hidden: hidden.map((count, n) => (n === from ? Math.min(count, Math.max(0, next[from].length - 1)) : count)),
  };
}

function tell(before: Table, [from, to]: Move, now: Table) {
  const kind = topOf(before.stacks[from]);
  if (from === to)
    return isDone(now) ? `Bolt ${to + 1} is tight, and so is the board.` : `Bolt ${to + 1} is tight. A part of the machine moves.`;
  const below = topOf(now.stacks[from]);
  const bare = before.hidden[from] > now.hidden[from] ? ` Under it was ${hue(below)}.` : '';
  return `${capital(hue(kind))} onto bolt ${to + 1}.${isFull(now, to) ? ' It is full: turn it tight.' : bare}`;
}

/** A hint must be there at once: what a longer search would find is given up. */
const MOST = 3000;

function hintsFor(past: readonly Table[]): readonly Hint<Move, Move>[] {
  const table = past[past.length - 1];
  const { stacks, room } = table;
  const full = stacks.findIndex((_, n) => isFull(table, n));
  if (full >= 0)
    return [{ say: `All of bolt ${full + 1} is ${hue(stacks[full][0])}. Turn it tight.`, lit: [full, full], move: [full, full] }];
  const way = solve(stacks, room, MOST);
  if (!way) {
    let [good, lost] = [0, past.length - 1];
    while (lost - good > 1) {
      const middle = (good + lost) >> 1;
      if (solve(past[middle].stacks, room, MOST)) good = middle;
      else lost = middle;
    }
    const back = past.length - 1 - good;
    return [{ say: `This way is closed. ${back === 1 ? 'One nut' : `${back} nuts`} ago there was another.`, back }];
  }
  if (!way.length) return [];
  const [from, to, count] = way[0];
  const kind = hue(topOf(stacks[from]));
  const below = stacks[from][stacks[from].length - count - 1];
  const where = stacks[to].length ? 'onto its own colour' : 'onto a bare bolt';
  const why = below === undefined ? 'Then a bolt is free.' : count > 1 ? 'The one under it goes along.' : `Then ${hue(below)} is on top.`;
  return [{ say: `${capital(kind)} can go ${where}. ${why}`, lit: [from, to], move: [from, to] }];
}

/** Whether nuts were shuffled by the rules: each colour fills one bolt. */
function isSound({ stacks, room }: Board) {
  const counts = GLAZES.map(() => 0);
  for (const stack of stacks) {
    if (!Array.isArray(stack) || stack.length > room) return false;
    for (const kind of stack) counts[kind]++;
  }
  return room >= 3 && room <= ROOM && counts.length === GLAZES.length && counts.every((count) => count === 0 || count === room);
}

export const NUTS: PuzzleRules<'board', Board, Move, Table, Move> = {
  kinds: ['board'],
  make: (_, n) => makeBoard(n),
  slow: true,
  begin(board) {
    if (!isSound(board)) return;
    const { stacks, rusty } = board;
    return { ...board, hidden: stacks.map(({ length }) => (rusty ? Math.max(0, length - 1) : 0)), tight: stacks.map(() => false) };
  },
  after,
  isDone,
  hints: hintsFor,
  tell,
  fresh: 'A new board.',
};
