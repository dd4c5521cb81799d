import { counted } from '@/kit/numbers/counted';
import { hashSeed, type Rand, randInt, rng } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { conclude } from '../../shared/thinking/think';
import { back, type Cells, isWholeCube, straightened, turned, wholeCells } from './cube';
import { type Leg, nextLeg } from './layers';
import { FIRST_VIEW, type View } from './places';
import type { Move } from './sim';
import type { Turn } from './tiles';
import { FAR, shortest } from './ways';

export const KINDS = ['three', 'two', 'four'] as const;
export type Kind = (typeof KINDS)[number];

/** A cube, and the turns that lead to it from a whole one. */
export type Start = {
  count: number;
  turns: readonly Turn[];
  /** Somebody lives on it. */
  lives?: boolean;
  /** It plays, too, once it is near enough to whole: one turn by a hand, one by the cube. */
  plays?: boolean;
};
export type Table = Start & { cells: Cells; trail: readonly Turn[] };

export type Own = {
  balls: number;
  /** Whether the last ball still stands where its cube was. */
  stands: boolean;
  view: View;
  /** When a ball was last put in the row. After a night one of them has grown corners. */
  day: string;
};
export const FIRST: Own = { balls: 0, stands: false, view: FIRST_VIEW, day: '' };

const COUNTS: Record<Kind, number> = { three: 3, two: 2, four: 4 };
/** Up to so many turns, the way that it came is the easier way back. */
const KNOWN = 9;
/** Nobody could tell twenty turns from thirty. */
const MOST = 20;

/** The third cube of all is a larger one, for a change: two layers of it are off, for two fingers. */
const isGuest = (kind: Kind, n: number) => kind === 'three' && n === 2;

/** How many turns the nth cube of a kind is from whole. */
export const awayOf = (kind: Kind, n: number) =>
  Math.min(MOST, kind === 'four' ? n + 2 : isGuest(kind, n) ? 2 : kind === 'three' && n > 2 ? n : n + 1);

function mixed(rand: Rand, count: number, away: number): Turn[] {
  const turns: Turn[] = [];
  if (count === 4) {
    // two layers side by side, as one hand would turn them
    const [axis, low, quarters] = [randInt(rand, 0, 2), rand() < 0.5 ? 0 : 2, rand() < 0.5 ? 1 : -1];
    turns.push({ axis, layer: low, quarters }, { axis, layer: low + 1, quarters });
  }
  while (turns.length < away) {
    const last = turns.at(-1);
    // The first is always the upper layer: it is seen from all sides.
    const axis = last ? (last.axis + randInt(rand, 1, 2)) % 3 : 1;
    const layer = last && rand() < 0.5 ? count - 1 : 0;
    turns.push({ axis, layer, quarters: rand() < 0.5 ? 1 : -1 });
  }
  return turns;
}

function make(kind: Kind, n: number): Start {
  const count = isGuest(kind, n) ? 4 : COUNTS[kind];
  const away = awayOf(kind, n);
  const rand = rng(hashSeed(`cube:${kind}:${n}`));
  const start = { count, lives: kind === 'three' && n > 2, plays: count < 4 && away >= FAR };
  for (;;) {
    const turns = mixed(rand, count, away);
    // Up to five turns, no shorter way leads home.
    if (away > FAR || !conclude(shortest(count, turned(count, wholeCells(count), turns), away - 1))) return { ...start, turns };
  }
}

const isTurn = (count: number, { axis, layer, quarters }: Turn) =>
  [0, 1, 2].includes(axis) && Number.isInteger(layer) && layer >= 0 && layer < count && [-1, 1, 2].includes(quarters);

const COLOUR_NAMES = ['blue', 'green', 'white', 'yellow', 'red', 'orange'];
export const colourName = (colour: number) => COLOUR_NAMES[colour];

/** A layer that stirs, or one small cube by the places of its tiles. */
export type Lit = { turn?: Turn; tiles?: readonly number[] };

/** A step that was begun is gone to its end, also turn by turn by a hand. */
let begun: { at: string; leg: Leg; left: readonly Turn[] } | undefined;

function* hintFor(table: Table): Generator<undefined, readonly Hint<Move, Lit>[]> {
  const { count, cells, trail } = table;
  if (begun?.at === cells.join()) return stepOn(table, begun.leg, begun.left);
  const most = count === 4 ? FAR - 1 : FAR;
  const known = trail.length <= KNOWN ? back(trail) : undefined;
  const shorter = yield* shortest(count, cells, known ? Math.min(most, known.length - 1) : most);
  const way = shorter ?? known;
  if (!way) {
    const leg = yield* nextLeg(count, cells);
    return leg ? stepOn(table, leg, leg.turns) : [];
  }
  const [turn] = way;
  if (way.length === 1) return [{ say: 'One turn from whole. This layer.', lit: { turn }, move: [turn] }];
  return [
    { say: `${counted(way.length, 'turn')} from whole${way.length > most + 1 ? ', back the way it came' : '. No way is shorter'}.` },
    { say: 'It begins with this layer.', lit: { turn }, move: [turn] },
  ];
}

/** What is `left` of a step, all of it at once for whoever likes. */
function stepOn({ count, cells }: Table, leg: Leg, left: readonly Turn[]): Hint<Move, Lit>[] {
  const [turn, ...rest] = left;
  begun = rest.length ? { at: turned(count, cells, [turn]).join(), leg, left: rest } : undefined;
  const does = { lit: { turn }, move: [turn], further: rest.map((next): Move => [next]) };
  if (left.length < leg.turns.length) return [{ say: `${counted(left.length, 'turn')} left of this step.`, ...does }];
  return [
    { say: whyOf(leg), lit: { tiles: leg.evens ? [] : leg.lies } },
    { say: howOf(leg), ...does },
  ];
}

const SORTS = ['', 'tile', 'edge', 'corner'];

function whyOf({ piece, first, evens }: Leg) {
  if (evens) return 'Two have swapped places, and that never comes right by itself.';
  const names = piece.map(colourName);
  const name = names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names[0];
  const where = piece.includes(first) ? `belongs on the ${colourName(first)} side` : 'comes next';
  return `Layer by layer, from ${colourName(first)}. The ${name} ${SORTS[piece.length]} ${where}.`;
}

const howOf = ({ turns, evens }: Leg) =>
  evens
    ? 'One turn evens it out.'
    : turns.length === 1
      ? 'One turn, and it is there.'
      : `${turns.length} turns bring it there${turns.length > 3 ? ', and the others back' : ''}.`;

export const CUBES: PuzzleRules<Kind, Start, Move, Table, Lit> = {
  kinds: KINDS,
  stays: true,
  make,
  begin(start) {
    const { count, turns } = start;
    if (![2, 3, 4].includes(count) || !turns.every((turn) => isTurn(count, turn))) return;
    return { ...start, cells: turned(count, wholeCells(count), turns), trail: straightened(turns) };
  },
  after(table, move) {
    const { count, cells, trail } = table;
    if (!move.length || !move.every((turn) => isTurn(count, turn))) return;
    return { ...table, cells: turned(count, cells, move), trail: straightened([...trail, ...move]) };
  },
  isDone: ({ count, cells }) => isWholeCube(count, cells),
  hints: (past) => hintFor(past[past.length - 1]),
  tell(_, move, { count, cells }) {
    if (isWholeCube(count, cells)) return 'The cube is whole. Its seams close, and it turns into a ball.';
    const sides = sidesWhole(count, cells);
    return `${move.length > 1 ? `${move.length} layers` : 'A layer'} turned. ${sides ? `${counted(sides, 'side')} in one colour.` : 'No side in one colour.'}`;
  },
  fresh: 'A new cube.',
};

function sidesWhole(count: number, cells: Cells) {
  const each = count * count;
  const colours = cells.map((tile) => Math.floor(tile / each));
  return [0, 1, 2, 3, 4, 5].filter((side) =>
    colours.slice(side * each, (side + 1) * each).every((colour) => colour === colours[side * each]),
  ).length;
}

/**
 * What the cube does after a turn by a hand: one nearer to whole, or back, if that was not the way. Nothing at its end, and nothing while
 * it is too far off to know.
 */
export function* replyTo(before: Table, move: Move): Generator<undefined, { move: Move; declines: boolean } | undefined> {
  const { count, cells } = before;
  const after = turned(count, cells, move);
  if (isWholeCube(count, after)) return;
  const way = yield* shortest(count, after);
  const far = (yield* shortest(count, cells))?.length ?? FAR + 1;
  if (way && way.length < far) return { move: [way[0]], declines: false };
  if (far <= FAR) return { move: back(move), declines: true };
}
