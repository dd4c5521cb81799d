import { rand } from '@/kit/numbers/random';
import { SHAPES } from './shapes';

export const SIDE = 8;
export const EMPTY = -1;
export const WAXES = 4;
/** A candle has so many layers, and a layer takes as much wax as a line has. The first ones are shorter. */
export const LAYERS = 30;
export const layersOf = (round: number) => [12, 20][round] ?? LAYERS;

/** In the wax of one of its cells there may be a dried flower. */
export type Piece = { shape: number; turn: number; wax: number; flower?: number };

export type Pressed = { layer: number; wax: number };

/** A table is plain, so that a long game can go on from where it stands. */
export type Table = {
  /** The wax on each cell, row by row. */
  board: readonly number[];
  tray: readonly (Piece | null)[];
  /** Cells on which two blocks lie one on the other: the upper one melts first. */
  thick?: readonly number[];
  /** The cells in whose wax there is a flower. */
  flowers: readonly number[];
  /** The wax of each layer, from below. */
  candle: readonly number[];
  /** Flowers that came into the candle: in which layer, and out of which wax. */
  pressed: readonly Pressed[];
  /** Blocks that have melted, and are no layer yet. */
  pool: readonly number[];
  /** So many candles were made before this one. */
  round: number;
  seed: number;
};

/** A piece sits down with its corner on a cell, makes a quarter turn, or a single block melts. */
export type Move = readonly ['lay', which: number, cell: number] | readonly ['turn', which: number] | readonly ['melt', cell: number];

export type Offset = readonly [x: number, y: number];

/** Each shape in its four turns: whoever looks for a place asks for them thousands of times. */
const TURNED = SHAPES.map((shape) => {
  const turns: (readonly Offset[])[] = [shape];
  while (turns.length < 4) {
    const last = turns[turns.length - 1];
    const high = Math.max(...last.map(([, y]) => y));
    turns.push(last.map(([x, y]) => [high - y, x]));
  }
  return turns;
});

/** The cells of a piece from its corner. */
export const cellsOf = ({ shape, turn }: Piece) => (TURNED[shape] ?? TURNED[0])[turn % 4];

/** The cells on which it would sit, or nothing if it does not fit there. */
export function seatFor(board: readonly number[], piece: Piece, cell: number) {
  const cells = cellsOf(piece);
  const [left, top] = [cell % SIDE, Math.floor(cell / SIDE)];
  for (const [x, y] of cells) if (left + x >= SIDE || top + y >= SIDE || board[cell + SIDE * y + x] !== EMPTY) return;
  return cells.map(([x, y]) => cell + SIDE * y + x);
}

const LINES = Array.from({ length: SIDE }, (_, n) => [
  Array.from({ length: SIDE }, (__, i) => SIDE * n + i),
  Array.from({ length: SIDE }, (__, i) => SIDE * i + n),
]).flat();

export const fullLines = (board: readonly number[]) => LINES.filter((line) => line.every((cell) => board[cell] !== EMPTY));

/** The board after a piece has sat down, and its full lines have melted: what lay under a thick block is still there. */
export function laid(board: readonly number[], seat: readonly number[], wax: number, thick: readonly number[] = []) {
  const full = board.map((was, cell) => (seat.includes(cell) ? wax : was));
  const lines = fullLines(full);
  const melts = (cell: number) => lines.some((line) => line.includes(cell));
  return {
    full,
    lines,
    after: lines.length ? full.map((was, cell) => (melts(cell) && !thick.includes(cell) ? EMPTY : was)) : full,
    thick: lines.length ? thick.filter((cell) => !melts(cell)) : thick,
  };
}

const PLACES = Array.from({ length: SIDE * SIDE }, (_, cell) => cell);

/** Whether all of them can be laid in some order. It looks at so many ways at most, and then says no. */
export function allFit({ board, thick }: Pick<Table, 'board' | 'thick'>, pieces: readonly Piece[], budget = { ways: 600 }): boolean {
  if (!pieces.length) return true;
  return pieces.some((piece, n) =>
    PLACES.some((cell) => {
      if (budget.ways <= 0) return false;
      const seat = seatFor(board, piece, cell);
      if (!seat) return false;
      budget.ways--;
      const next = laid(board, seat, piece.wax, thick);
      return allFit(
        { board: next.after, thick: next.thick },
        pieces.filter((_, other) => other !== n),
        budget,
      );
    }),
  );
}

const fitsSomewhere = (board: readonly number[], piece: Piece, turns: boolean) =>
  [0, 1, 2, 3].some((turn) => (turn === 0 || turns) && PLACES.some((cell) => seatFor(board, { ...piece, turn: piece.turn + turn }, cell)));

/** After so many layers pieces can be turned, and crooked ones come. */
export const TURNS_FROM = 4;
/** After so many layers there are flowers in the wax. */
const FLOWERS_FROM = 1;
export const canTurn = ({ candle, round }: Pick<Table, 'candle' | 'round'>) => round > 0 || candle.length >= TURNS_FROM;

/** Whether only a finger on a block helps. */
export const isStuck = (table: Table) =>
  !isWhole(table) && !table.tray.some((piece) => piece && fitsSomewhere(table.board, piece, canTurn(table)));

export const isWhole = ({ candle, round }: Table) => candle.length >= layersOf(round);

/** The first ones are plain; later all come. */
const PLAIN = 12;

/** Three pieces that fit in some order, and the next chance. */
export function deal(table: Pick<Table, 'board' | 'thick' | 'seed' | 'candle' | 'round'>): Pick<Table, 'tray' | 'seed'> {
  const chance = { seed: table.seed };
  const roll = (count: number) => Math.floor(count * rand(chance));
  for (let tries = 0; tries < 14; tries++) {
    // after some bad luck only small ones are left to try
    const most = tries > 8 ? 4 : canTurn(table) ? SHAPES.length : PLAIN;
    const first = roll(WAXES);
    const tray = [0, 1, 2].map((n) => ({ shape: roll(most), turn: roll(4), wax: (first + n + (n === 2 ? roll(2) : 0)) % WAXES }));
    if (!allFit(table, tray, { ways: 150 })) continue;
    if (table.round === 0 && table.candle.length < FLOWERS_FROM) return { tray, seed: chance.seed };
    // the first one surely comes
    const grows = roll(table.candle.length < TURNS_FROM ? 3 : 4);
    return {
      tray: tray.map((piece, n) => (n === grows ? { ...piece, flower: roll(SHAPES[piece.shape].length) } : piece)),
      seed: chance.seed,
    };
  }
  // A board without a full line has a free cell in each row.
  return { tray: [0, 1, 2].map((wax) => ({ shape: 0, turn: 0, wax })), seed: chance.seed };
}

const most = (pool: readonly number[]) =>
  pool.reduce((best, wax) => {
    const count = (one: number) => pool.filter((other) => other === one).length;
    return count(wax) > count(best) ? wax : best;
  }, pool[0]);

/** Nothing is lost: what melts is candle. */
function pour({ candle, pool, pressed, board, flowers, round }: Table, melted: readonly number[], cells: readonly number[]) {
  const layers = [...candle];
  let drops = [...pool];
  for (const wax of melted) {
    drops.push(wax);
    if (drops.length < SIDE) continue;
    if (layers.length < layersOf(round)) layers.push(most(drops));
    drops = [];
  }
  const loose = flowers.filter((cell) => cells.includes(cell));
  const layerOf = (nth: number) => Math.min(layersOf(round) - 1, candle.length + nth);
  return {
    candle: layers,
    pool: drops,
    flowers: flowers.filter((cell) => !loose.includes(cell)),
    pressed: [...pressed, ...loose.map((cell, nth) => ({ layer: layerOf(nth), wax: board[cell] }))],
  };
}

export function after(table: Table, move: Move): Table | undefined {
  const { board, tray } = table;
  if (move[0] === 'melt') {
    const cell = move[1];
    const wax = board[cell];
    if (wax === undefined || wax === EMPTY) return;
    const { thick = [] } = table;
    const free = thick.includes(cell) ? board : board.map((was, at) => (at === cell ? EMPTY : was));
    return { ...table, board: free, thick: thick.filter((at) => at !== cell), ...pour(table, [wax], [cell]) };
  }
  const which = move[1];
  const piece = tray[which];
  if (!piece) return;
  if (move[0] === 'turn') {
    if (!canTurn(table)) return;
    return { ...table, tray: tray.map((one, n) => (n === which ? { ...piece, turn: (piece.turn + 1) % 4 } : one)) };
  }
  const seat = Number.isInteger(move[2]) && move[2] >= 0 ? seatFor(board, piece, move[2]) : undefined;
  if (!seat) return;
  const { full, lines, after: free, thick } = laid(board, seat, piece.wax, table.thick);
  const melted = PLACES.filter((cell) => lines.some((line) => line.includes(cell)));
  const flowers = piece.flower === undefined ? table.flowers : [...table.flowers, seat[piece.flower]];
  const now = {
    ...table,
    board: free,
    thick,
    tray: tray.map((one, n) => (n === which ? null : one)),
    ...pour(
      { ...table, board: full, flowers },
      melted.map((cell) => full[cell]),
      melted,
    ),
  };
  if (isWhole(now)) return { ...now, tray: [null, null, null] };
  return now.tray.some(Boolean) ? now : { ...now, ...deal(now) };
}
