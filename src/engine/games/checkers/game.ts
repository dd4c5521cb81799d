import { pick } from '@/kit/numbers/random';
import type { Place } from '../../shared/boards/carry';
import { CHECKERS as GRID } from '../../shared/boards/grids';
import type { Stand, Way } from '../../shared/boards/play';
import type { Carrying } from '../../shared/boards/standing';
import { MINDS } from '../../shared/rival/rivals';
import type { MatchRules, Side } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { type Mind, weigh } from '../../shared/rival/weigh';
import { isDrawn, type Move, newBoard, type Position } from './board';
import { BARE, KING, MAN } from './crown';

/** One of the 24: where it stands, or less than 0 once it is taken. */
type Disc = { at: number; crowned: boolean };
export type Table = {
  position: Position;
  /** Red's first. */
  discs: readonly Disc[];
  /** Who has red, and begins. */
  red: Side;
  moves: readonly Move[];
  last?: Move;
};

export const EACH = 12;
/** The dark squares, from the far left corner. */
const DARK = Array.from({ length: 64 }, (_, square) => square).filter((square) => ((square >> 3) + square) % 2);
const START: readonly Disc[] = [...DARK.slice(-EACH), ...DARK.slice(0, EACH)].map((at) => ({ at, crowned: false }));
/** Red is 0, black is 1. */
const colourOf = (disc: number) => (disc < EACH ? 0 : 1);
export const ownerOf = (colour: number, red: Side): Side => (colour === red ? 0 : 1);

const FIRST: Position = {
  cells: Array.from({ length: 64 }, (_, square) => {
    const disc = START.findIndex(({ at }) => at === square);
    return disc < 0 ? 0 : colourOf(disc) ? -1 : 1;
  }),
  turn: 0,
  quiet: 0,
};

const tableOf = (board: ReturnType<typeof newBoard>, discs: readonly Disc[], red: Side, last?: Move): Table => ({
  position: board.position(),
  discs,
  red,
  moves: board.moves(),
  last,
});

export const isJump = (move: Move) => Math.abs(move[1] - move[0]) > 9;
/** The squares that a move jumps over. */
const overOf = (move: Move) => (isJump(move) ? move.slice(1).map((to, n) => (to + move[n]) >> 1) : []);
const isSame = (one: Move, other: Move) => one.length === other.length && one.every((square, n) => square === other[n]);
const takenBy = ({ discs }: Table, colour: number) => discs.filter(({ at }, disc) => at < 0 && colourOf(disc) !== colour).length;

function boardAfter(moves: readonly Move[]) {
  const board = newBoard(FIRST);
  moves.forEach(board.play);
  return board;
}

/** One disc less decides a game here, and who must jump can be led: those who think as at other tables would beat everybody who plays for
 * pleasure. So these two look less far, and now and then not at all. */
const EASY: Record<'dog' | 'cat', { dreams: number; mind: Mind }> = {
  dog: { dreams: 0.2, mind: { weighs: 20, careless: 6, hasty: 1 } },
  cat: { dreams: 0.05, mind: { weighs: 60, careless: 4, hasty: 0.6 } },
};
/** Behind by so much, a game is lost. */
const LOST = -170;

export const CHECKERS: MatchRules<Move, Table> = {
  begin: (first) => tableOf(newBoard(FIRST), START, first),
  after(table, move) {
    if (!Array.isArray(move)) return;
    const { position, discs, moves } = table;
    if (!moves.some((one) => isSame(one, move))) return;
    const board = newBoard(position);
    board.play(move);
    const { cells } = board.position();
    const [to, over, taken] = [move[move.length - 1], overOf(move), takenBy(table, position.turn)];
    const after = discs.map((disc): Disc => {
      if (disc.at === move[0]) return { at: to, crowned: Math.abs(cells[to]) === 2 };
      const jumped = over.indexOf(disc.at);
      return jumped < 0 ? disc : { ...disc, at: -1 - taken - jumped };
    });
    return tableOf(board, after, table.red, move);
  },
  turnOf: ({ position, moves, red }) => (moves.length && !isDrawn(position) ? ownerOf(position.turn, red) : undefined),
  winnerOf: ({ position: { turn }, moves, red }) => (moves.length ? undefined : ownerOf(1 - turn, red)),
  *mind(who, { moves, table }, random) {
    if (who === 'owl') return yield* weigh(boardAfter(moves), MINDS.owl, random);
    const { dreams, mind } = EASY[who];
    // The dog jumps first, and thinks later.
    if ((who === 'dog' && isJump(table.moves[0])) || random() < dreams) return pick(random, table.moves);
    return yield* weigh(boardAfter(moves), mind, random);
  },
  tipped: ({ moves, first }) =>
    findTipped(
      moves.length,
      (n) => n % 2 === first,
      (n) => boardAfter(moves.slice(0, n)),
      LOST,
    ),
  tell(who, move, { discs, moves }) {
    const to = move[move.length - 1];
    const jumped = overOf(move).length;
    const crowned = discs.some(({ at, crowned }) => at === to && crowned) && (to < 8 || to > 55);
    const how = jumped ? `, over ${jumped === 1 ? 'one' : jumped}` : '';
    return `${who}: ${nameOf(move[0])} to ${nameOf(to)}${how}.${crowned ? ' A king.' : ''}${moves.length ? '' : ' That was the last move.'}`;
  },
  sides: ['You', 'Your friend'],
  fresh: 'The discs are set up.',
};

const nameOf = (square: number) => `${'abcdefgh'[square % 8]}${8 - (square >> 3)}`;
/** Whoever has red sits at its edge: if you don't, the board is turned. */
const placeOf = (square: number, red: Side): Place => {
  const seen = red ? 63 - square : square;
  return { x: (seen % 8) + 0.5, z: (seen >> 3) + 0.5 };
};
/** Those who were jumped sit on the edge of the board, on the side of whoever did it, and watch. */
const seatOf = (nth: number, taker: Side): Place => ({ x: 0.4 + 0.655 * nth, z: taker ? -0.5 : 8.62 });

export const standsOf = ({ discs, red }: Table): readonly Stand[] =>
  discs.map(({ at, crowned }, disc) => ({
    ...(at < 0 ? seatOf(-1 - at, ownerOf(1 - colourOf(disc), red)) : placeOf(at, red)),
    kind: crowned ? (at < 0 ? BARE : KING) : MAN,
  }));

export function wayOf(table: Table, move: Move): Way {
  const { discs, position, red } = table;
  const taken = takenBy(table, position.turn);
  const takes = overOf(move).map((square, n) => ({
    thing: discs.findIndex(({ at }) => at === square),
    ...seatOf(taken + n, ownerOf(position.turn, red)),
  }));
  return { thing: discs.findIndex(({ at }) => at === move[0]), stops: move.slice(1).map((to) => placeOf(to, red)), takes };
}

export const waysOf = (table: Table) => table.moves.map((move) => ({ move, way: wayOf(table, move) }));
/** Who can jump has to, and leans forward. */
export const callsOf = ({ moves, discs }: Table) => [
  ...new Set(moves.filter(isJump).map(([from]) => discs.findIndex(({ at }) => at === from))),
];
export const lastOf = ({ last, red }: Table): readonly Place[] =>
  last ? [placeOf(last[0], red), placeOf(last[last.length - 1], red)] : [];

/** What a screen reader says of a square. */
export function describe({ position: { cells }, red }: Table, { x, z }: Place) {
  const seen = Math.floor(x) + 8 * Math.floor(z);
  const square = red ? 63 - seen : seen;
  const piece = cells[square];
  return `${nameOf(square)}${piece ? `: ${piece > 0 ? 'red' : 'black'} ${Math.abs(piece) === 2 ? 'king' : 'disc'}` : ', empty'}`;
}

export const DISCS: Carrying<Move, Table> = {
  rules: CHECKERS,
  grid: GRID,
  things: { things: START.map((_, disc) => ({ side: colourOf(disc), weight: 1 })), tall: 0.2, telling: true },
  standsOf,
  waysOf,
  wayOf,
  callsOf,
  lastOf,
};
