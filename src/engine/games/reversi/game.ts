import type { Place } from '../../shared/boards/carry';
import { REVERSI as GRID } from '../../shared/boards/grids';
import type { Stand, Way } from '../../shared/boards/play';
import { STOCK } from '../../shared/boards/setting';
import type { Carrying } from '../../shared/boards/standing';
import { MINDS } from '../../shared/rival/rivals';
import { type MatchRules, type Side, sideOpposite } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { weigh } from '../../shared/rival/weigh';
import { type Cells, finish, firmOf, LAST, movesOf, newBoard, sumOf, turnsAt } from './board';

export type Table = {
  cells: Cells;
  /** The squares in the order in which they were taken: the nth disc lies on the nth. */
  taken: readonly number[];
  /** Who has the dark side, and begins. */
  dark: Side;
  /** Nobody's turn, once neither can set. */
  turn?: Side;
  moves: readonly number[];
  /** Whether somebody had nowhere to set, so that the other one goes on. */
  passed: boolean;
  last?: number;
  /** How many it turned over. */
  turned: number;
  /** Whose disc on each square can't be turned any more. */
  firm: readonly boolean[];
};
/** The discs that turn over with a move, line by line, and which way each falls. */
export type Trap = Way & { turns: readonly { thing: number; way: number }[] };

export const DISCS = 64;
const [DARK, PALE] = [1, 0];
/** The four in the middle: two pale, two dark. */
const MIDDLE = [27, 36, 28, 35];
const ownOf = (side: Side) => (side ? -1 : 1);

const isSquare = (move: unknown): move is number => Number.isInteger(move);
export const nameOf = (square: number) => `${'abcdefgh'[square % 8]}${(square >> 3) + 1}`;
const placeOf = (square: number): Place => ({ x: (square % 8) + 0.5, z: (square >> 3) + 0.5 });

export const discsOf = ({ cells }: Table, side: Side) => cells.filter((one) => one === ownOf(side)).length;
export const colourOf = (side: Side, dark: Side) => (side === dark ? 'dark' : 'pale');

/** Behind by so much, a game is lost. */
const LOST = -90;

export const REVERSI: MatchRules<number, Table> = {
  begin(first) {
    const cells = new Array<number>(DISCS).fill(0);
    MIDDLE.forEach((square, n) => {
      cells[square] = (n < 2 ? -1 : 1) * ownOf(first);
    });
    return {
      cells,
      taken: MIDDLE,
      dark: first,
      turn: first,
      moves: movesOf(cells, ownOf(first)),
      passed: false,
      turned: 0,
      firm: firmOf(cells),
    };
  },
  after({ cells, taken, dark, turn }, move) {
    if (turn === undefined || !isSquare(move) || move < 0 || move >= DISCS) return;
    const own = ownOf(turn);
    const turned = turnsAt(cells, move, own);
    if (!turned.length) return;
    const after = [...cells];
    for (const { square } of turned) after[square] = own;
    after[move] = own;
    const other = movesOf(after, -own);
    const moves = other.length ? other : movesOf(after, own);
    const next = other.length ? sideOpposite(turn) : moves.length ? turn : undefined;
    const passed = next === turn;
    const firm = firmOf(after);
    return { cells: after, taken: [...taken, move], dark, turn: next, moves, passed, last: move, turned: turned.length, firm };
  },
  turnOf: ({ turn }) => turn,
  winnerOf({ cells }) {
    const ahead = sumOf(cells);
    return ahead ? (ahead > 0 ? 0 : 1) : undefined;
  },
  *mind(who, { table }, random) {
    const { cells, moves, taken, turn = 1 } = table;
    if (who === 'dog') {
      // He takes all he can get.
      const greed = (square: number) => turnsAt(cells, square, ownOf(turn)).length + 0.9 * random();
      return moves.map((square) => [square, greed(square)]).sort((a, b) => b[1] - a[1])[0][0];
    }
    if (who === 'owl' && DISCS - taken.length <= LAST) return yield* finish(cells, turn);
    return yield* weigh(newBoard(cells, turn, who), who === 'owl' ? { ...MINDS.owl, weighs: OWL } : { ...MINDS.cat, weighs: CAT }, random);
  },
  *tipped({ moves, first }) {
    const past = [REVERSI.begin(first)];
    for (const move of moves) {
      const last = past[past.length - 1];
      past.push(REVERSI.after(last, move) ?? last);
      yield;
    }
    return yield* findTipped(
      moves.length,
      (n) => past[n].turn === 0,
      (n) => newBoard(past[n].cells, 0, 'owl'),
      LOST,
    );
  },
  tell(who, move, after) {
    const { turn, passed, turned } = after;
    const end = turn === undefined ? ` ${discsOf(after, 0)} to ${discsOf(after, 1)}.` : '';
    const again = passed ? ` ${who === 'You' ? 'You go' : `${who} goes`} on: the other side has no move.` : '';
    return `${who}: ${nameOf(move)}, ${turned} turned.${end}${again}`;
  },
  sides: ['You', 'Your friend'],
  fresh: 'Four discs lie in the middle.',
};
/** How many positions they look at here. */
const [CAT, OWL] = [500, 3500];

export const standsOf = ({ cells, taken, dark, turn, firm }: Table): readonly Stand[] => {
  const kindOf = (own: number) => (own === ownOf(dark) ? DARK : PALE);
  const next = kindOf(ownOf(turn ?? 0));
  return Array.from({ length: DISCS }, (_, disc) =>
    disc < taken.length ? { ...placeOf(taken[disc]), kind: kindOf(cells[taken[disc]]), firm: firm[taken[disc]] } : { ...STOCK, kind: next },
  );
};

export function wayOf({ cells, taken, turn }: Table, move: number): Trap {
  const turns = turnsAt(cells, move, ownOf(turn ?? 0)).map(({ square, way }) => ({ thing: taken.indexOf(square), way }));
  return { thing: taken.length, stops: [placeOf(move)], takes: [undefined], sets: true, turns };
}

/** What a screen reader says of a square. */
export function describe({ cells, dark, moves, turn, firm }: Table, { x, z }: Place) {
  const square = Math.floor(x) + 8 * Math.floor(z);
  const one = cells[square];
  if (one) return `${nameOf(square)}: ${colourOf(one > 0 ? 0 : 1, dark)} disc${firm[square] ? ', stays' : ''}`;
  if (turn === undefined || !moves.includes(square)) return `${nameOf(square)}, empty`;
  return `${nameOf(square)}, free: turns ${turnsAt(cells, square, ownOf(turn)).length}`;
}

export const TURNING: Carrying<number, Table> = {
  rules: REVERSI,
  grid: GRID,
  things: { things: Array.from({ length: DISCS }, () => ({ side: 0, weight: 1 })), tall: 0.2 },
  standsOf,
  waysOf: (table) => table.moves.map((move) => ({ move, way: wayOf(table, move) })),
  wayOf,
  callsOf: () => [],
  lastOf: ({ last }) => (last === undefined ? [] : [placeOf(last)]),
};
