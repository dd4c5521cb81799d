import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import {
  after,
  allFit,
  canTurn,
  cellsOf,
  deal,
  EMPTY,
  isStuck,
  isWhole,
  laid,
  layersOf,
  type Move,
  type Piece,
  SIDE,
  seatFor,
  type Table,
  WAXES,
} from './rules';
import { FIGURES, NAMES, SHAPES } from './shapes';

export const COLOURS = ['cream', 'caramel', 'blue', 'red'];
/** What a hint means: where a piece of this wax goes, or a block. */
export type Lit = { cells: readonly number[]; wax: number };

export const nameOf = ({ shape, wax }: Piece) => `${COLOURS[wax]} ${NAMES[shape]}`;
const placeOf = (cell: number) => `row ${Math.floor(cell / SIDE) + 1}, column ${(cell % SIDE) + 1}`;
export const describe = ({ board, flowers, thick }: Table, cell: number) =>
  `Row ${Math.floor(cell / SIDE) + 1}, column ${(cell % SIDE) + 1}: ${board[cell] === EMPTY ? 'free' : `${COLOURS[board[cell]]} wax${flowers.includes(cell) ? ' with a flower' : ''}${thick?.includes(cell) ? ', two blocks thick' : ''}`}`;

/** The first board of all wants one pair, and its last row melts. */
const BARE = Array.from({ length: SIDE * SIDE }, () => EMPTY);
const FIRST_ROWS = [-1, 0, 0, -1, -1, -1, 3, -1, 1, 1, 0, -1, -1, 2, 2, 3];
const FIRST: Table = {
  board: [...BARE.slice(FIRST_ROWS.length), ...FIRST_ROWS],
  tray: [
    { shape: 1, turn: 0, wax: 3 },
    { shape: 4, turn: 0, wax: 0 },
    { shape: 3, turn: 2, wax: 2 },
  ],
  flowers: [],
  candle: [],
  pressed: [],
  pool: [],
  round: 0,
  seed: 7,
};

function newTable(round: number, seed: number): Table {
  if (!round) return FIRST;
  const board = FIGURES[(round - 1) % FIGURES.length].board;
  const thick = board.flatMap((wax, cell) => (wax === EMPTY ? [] : [cell]));
  const bare = { board, thick, flowers: [], candle: [], pressed: [], pool: [], round, seed };
  return { ...bare, ...deal(bare) };
}

const isOneOf = (count: number) => (value: number) => Number.isInteger(value) && value >= 0 && value < count;
function isTable(table: Partial<Table> | undefined): table is Table {
  const wax = isOneOf(WAXES);
  return (
    table?.board?.length === SIDE * SIDE &&
    table.board.every((one) => one === EMPTY || wax(one)) &&
    table.tray?.length === 3 &&
    table.tray.every((piece) => !piece || (isOneOf(SHAPES.length)(piece.shape) && isOneOf(4)(piece.turn) && wax(piece.wax))) &&
    Array.isArray(table.candle) &&
    table.candle.length <= layersOf(table.round ?? 0) &&
    table.candle.every(wax) &&
    (table.thick === undefined ||
      (Array.isArray(table.thick) && table.thick.every((cell) => isOneOf(SIDE * SIDE)(cell) && table.board?.[cell] !== EMPTY))) &&
    Array.isArray(table.flowers) &&
    table.flowers.every(isOneOf(SIDE * SIDE)) &&
    Array.isArray(table.pressed) &&
    table.pressed.every((one) => Number.isInteger(one?.layer) && wax(one.wax)) &&
    Array.isArray(table.pool) &&
    table.pool.every(wax) &&
    [table.round, table.seed].every(Number.isInteger)
  );
}

/** How many edges lie between wax and nothing: a smooth board has more room. */
function roughness(board: readonly number[]) {
  let edges = 0;
  for (let cell = 0; cell < board.length; cell++) {
    const free = board[cell] === EMPTY;
    if (cell % SIDE < SIDE - 1 && free !== (board[cell + 1] === EMPTY)) edges++;
    if (cell < SIDE * (SIDE - 1) && free !== (board[cell + SIDE] === EMPTY)) edges++;
    if (free && (cell % SIDE === 0 || cell % SIDE === SIDE - 1)) edges++;
    if (free && (cell < SIDE || cell >= SIDE * (SIDE - 1))) edges++;
  }
  return edges;
}

/** The best place there is now, after which the other pieces fit too, if that can be. */
export function bestMove({ board, tray, thick }: Table) {
  const ways = tray
    .flatMap((piece, which) =>
      board.flatMap((_, cell) => {
        const seat = piece ? seatFor(board, piece, cell) : undefined;
        if (!piece || !seat) return [];
        const { lines, ...free } = laid(board, seat, piece.wax, thick);
        return [{ which, cell, piece, seat, free, lines: lines.length, worth: 7 * lines.length - roughness(free.after) }];
      }),
    )
    .sort((a, b) => b.worth - a.worth);
  const leaves = ({ which, free }: (typeof ways)[number]) =>
    allFit(
      { board: free.after, thick: free.thick },
      tray.flatMap((piece, n) => (piece && n !== which ? [piece] : [])),
      { ways: 200 },
    );
  const good = ways.slice(0, 12).find(leaves);
  return { way: good ?? ways[0], sure: good !== undefined };
}

/** The block whose melting makes room for a piece. */
export function blockToMelt(table: Table) {
  const filled = table.board.flatMap((wax, cell) => (wax === EMPTY ? [] : [cell]));
  const makesRoom = (cell: number) => {
    const board = table.thick?.includes(cell) ? table.board : table.board.map((wax, at) => (at === cell ? EMPTY : wax));
    return table.tray.find((piece) => piece && board.some((_, at) => seatFor(board, piece, at)));
  };
  const cell = filled.find(makesRoom);
  if (cell !== undefined) return { cell, piece: makesRoom(cell) };
  // else the one with most room around it
  const room = (at: number) => [at - SIDE, at + SIDE, at - 1, at + 1].filter((next) => table.board[next] === EMPTY).length;
  return { cell: filled.sort((a, b) => room(b) - room(a))[0], piece: undefined };
}

function hintsFor(past: readonly Table[]): readonly Hint<Move, Lit>[] {
  const table = past[past.length - 1];
  const { way, sure } = bestMove(table);
  if (!way) {
    const turned = canTurn(table)
      ? table.tray.findIndex(
          (piece) =>
            piece && [1, 2, 3].some((turn) => table.board.some((_, at) => seatFor(table.board, { ...piece, turn: piece.turn + turn }, at))),
        )
      : -1;
    const piece = table.tray[turned];
    if (piece) return [{ say: `The ${nameOf(piece)} fits once it is turned.`, move: ['turn', turned] }];
    const { cell, piece: next } = blockToMelt(table);
    const say = next ? `With this block gone, the ${nameOf(next)} has room.` : 'This block has most room around it. Melt it.';
    return [{ say, lit: { cells: [cell], wax: EMPTY }, move: ['melt', cell] }];
  }
  const { piece, cell, lines, seat, which } = way;
  const why =
    lines > 1
      ? `There it closes ${lines} lines at once.`
      : lines
        ? 'There it closes a line, and that melts.'
        : sure && table.tray.filter(Boolean).length > 1
          ? 'There it leaves room for the others.'
          : 'There it lies snug, and leaves most room.';
  return [
    { say: `Look at the ${nameOf(piece)}.`, lit: { cells: seat, wax: piece.wax } },
    { say: why, lit: { cells: seat, wax: piece.wax }, move: ['lay', which, cell] },
  ];
}

/** What a screen reader announces. */
function tell(before: Table, move: Move, now: Table) {
  const layers = now.candle.length - before.candle.length;
  const stuck = isStuck(now) ? ' Nothing fits any more. Melt a block.' : '';
  if (move[0] === 'turn') return `Turned: ${cellsOf(now.tray[move[1]] as Piece).length} blocks.`;
  if (move[0] === 'melt') return `The block at ${placeOf(move[1])} melts.${stuck}`;
  const piece = before.tray[move[1]] as Piece;
  const { lines } = laid(before.board, seatFor(before.board, piece, move[2]) ?? [], piece.wax);
  const melted = lines.length ? ` ${lines.length === 1 ? 'A line melts' : `${lines.length} lines melt`}.` : '';
  const grown = layers ? ` The candle has ${now.candle.length} of ${layersOf(now.round)} layers.` : '';
  const flower = now.pressed.length > before.pressed.length ? ' A flower is in it now.' : '';
  const whole = isWhole(now) ? ' It burns.' : '';
  const anew = now.tray.filter(Boolean).length > before.tray.filter(Boolean).length - 1 && !whole ? ' Three new pieces.' : '';
  return `The ${nameOf(piece)} lies at ${placeOf(move[2])}.${melted}${grown}${flower}${whole}${anew}${stuck}`;
}

export const WAX: PuzzleRules<'wax', Table, Move, Table, Lit> = {
  kinds: ['wax'],
  make: (_, n) => newTable(n, n ? (Date.now() % 1e9) + n : 7),
  begin: (table) => (isTable(table) ? table : undefined),
  after,
  isDone: isWhole,
  startAt: (table) => table,
  hints: hintsFor,
  tell,
  fresh: 'A new candle.',
};
