/*
 * Plays games through the rules with fixed seeds. One test follows hints to a whole candle, one
 * lets a careless player crowd the board, and one tries moves and tables that must be refused.
 * `begin` and `follow` both accept a result that is ready or a thought still to be concluded.
 */
import { conclude, isThought } from '../../shared/thinking/think';
import { bestMove, WAX } from './game';
import { after, allFit, canTurn, deal, EMPTY, fullLines, isStuck, isWhole, layersOf, type Move, type Table } from './rules';
import { FIGURES } from './shapes';

const begin = (round: number) => {
  const made = WAX.make('wax', round, '2027-01-02');
  return isThought(made) ? conclude(made) : made;
};
/**
 * Takes the move of the last hint. It throws if there is none or the rules refuse it, so a dead
 * end fails at once.
 */
const follow = (table: Table): Table => {
  const found = WAX.hints?.([table]) ?? [];
  const { move } = (isThought(found) ? conclude(found) : found).at(-1) ?? {};
  const next = move && after(table, move);
  if (!next) throw new Error('The hint leads nowhere.');
  return next;
};

test('a candle can be made by following the hints, whatever the figure it begins with', () => {
  // Goes one round past the number of figures.
  for (let round = 0; round <= FIGURES.length; round++) {
    let table: Table = { ...begin(round), seed: 11 + round };
    let moves = 0;
    let melted = 0;
    // The limit of 600 ends a game that gets nowhere, and the check of the candle's length then
    // fails.
    for (; !isWhole(table) && moves < 600; moves++) {
      const stuck = isStuck(table);
      const before = table;
      table = follow(table);
      if (stuck) melted++;
      expect(fullLines(table.board)).toEqual([]);
      // nothing is lost
      const wax = ({ board, candle, pool }: Table) => board.filter((one) => one !== EMPTY).length + 8 * candle.length + pool.length;
      // A layer counts as 8 blocks. The whole candle is left out, because `pour` discards full
      // pools beyond the last layer.
      if (!isWhole(table)) expect(wax(table)).toBeGreaterThanOrEqual(wax(before));
    }
    expect(table.candle).toHaveLength(layersOf(round));
    // the first one is done before one is tired of it, and has something in it
    if (round === 0) expect(moves).toBeLessThan(36);
    expect(table.pressed.length).toBeGreaterThan(0);
    // Flowers loosened by the last lines must still land in a layer that exists.
    for (const { layer } of table.pressed) expect(layer).toBeLessThan(layersOf(round));
    expect(melted).toBeLessThan(moves / 8);
  }
});

test('three new pieces fit in some order, also when the board is crowded', () => {
  let table: Table = { ...begin(1), seed: 5 };
  for (let n = 0; n < 150 && !isWhole(table); n++) {
    // a careless player: the last place that there is
    const which = table.tray.findIndex(Boolean);
    // Tries the first piece left on each cell and keeps the tables that the rules allow.
    const ways = table.board.flatMap((_, cell) => {
      const next = after(table, ['lay', which, cell]);
      return next ? [next] : [];
    });
    // With no place for that piece, a hint leads on.
    table = ways.at(-1) ?? follow(table);
    if (table.tray.every(Boolean))
      expect(
        allFit(
          table,
          table.tray.flatMap((piece) => (piece ? [piece] : [])),
          { ways: 4000 },
        ),
      ).toBe(true);
  }
  // Free cells lie on the diagonal alone, one to each row and column. The tray expected here is
  // the fallback of `deal`, three pieces of shape 0.
  const crowded = Array.from({ length: 64 }, (_, cell) => (cell % 9 === 0 ? EMPTY : 0));
  expect(deal({ board: crowded, seed: 1, candle: [], round: 2 }).tray.every((piece) => piece?.shape === 0)).toBe(true);
});

test('pieces turn once the wax is warm, and what makes no sense changes nothing', () => {
  const first = begin(0);
  expect(canTurn(first)).toBe(false);
  // A turn too early, a corner on the last cell, a slot the tray lacks, a negative cell, an empty
  // cell and one past the board.
  const nonsense: Move[] = [
    ['turn', 0],
    ['lay', 0, 63],
    ['lay', 7, 0],
    ['lay', 0, -1],
    ['melt', 0],
    ['melt', 99],
  ];
  for (const move of nonsense) expect(after(first, move)).toBeUndefined();
  expect(bestMove(first).way?.lines).toBe(1);
  expect(WAX.begin({ ...first, board: [] })).toBeUndefined();
  expect(WAX.begin({ ...first, tray: [{ shape: 99, turn: 0, wax: 0 }, null, null] })).toBeUndefined();
});
