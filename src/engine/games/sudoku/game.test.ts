import { rng } from '@/kit/numbers/random';
import { type Board, crooked, isFull, lay, type Move, NO_TEA, SUDOKU, describe as say, serveTea, startOf, sunken } from './game';
import { hintsFor } from './hint';
import { HOUSES, makePuzzle } from './puzzle';

const start = startOf(makePuzzle(rng(3), 'row'));
const empty = start.given.flatMap((digit, cell) => (digit ? [] : [cell]));
const play = (board: Board, ...moves: Move[]) => moves.reduce((now, move) => SUDOKU.after(now, move) as Board, board);

test('a digit that is laid rubs out its notes, and the same digit noted where it cannot be any more', () => {
  const [cell] = empty;
  const digit = start.solution[cell];
  const peer = empty.find((other) => other !== cell && Math.floor(other / 9) === Math.floor(cell / 9)) as number;
  const withNotes = play(start, ['note', peer, digit], ['note', cell, 5]);
  expect(say(withNotes, cell)).toContain('empty, noted 5');
  const laid = play(withNotes, ['lay', cell, digit]);
  expect(say(laid, peer)).toMatch(/: empty$/);
  expect(laid.notes[cell]).toBe(0);
});

test('a tile is carried elsewhere, or off the board, in one move', () => {
  const [from, to] = empty;
  const laid = lay(start, from, 4);
  const carried = play(laid, ['carry', from, to]);
  expect([carried.cells[from], carried.cells[to]]).toEqual([0, 4]);
  expect(play(laid, ['carry', from, -1]).cells).toEqual(start.cells);
  expect(play(laid, ['carry', from, start.given.findIndex(Boolean)])).toBe(laid);
});

test('given tiles stay, and so does a finished board', () => {
  const given = start.given.findIndex(Boolean);
  expect(lay(start, given, 0)).toBe(start);
  const full = empty.reduce((board, cell) => lay(board, cell, board.solution[cell]), start);
  expect(isFull(full)).toBe(true);
  expect(sunken(full)).toEqual(Array(81).fill(true));
});

test('a wrong tile keeps its row up, and the hint finds it first', () => {
  const [cell, ...rest] = empty;
  const wrong = (start.solution[cell] % 9) + 1;
  const board = rest.reduce((now, other) => lay(now, other, now.solution[other]), lay(start, cell, wrong));
  expect(sunken(board)[cell]).toBe(false);
  expect(hintsFor(board).at(-1)).toMatchObject({ lit: { choose: cell } });
});

test('a tile beside its like sits crooked until one of them goes, and a given one never does', () => {
  const row = HOUSES.find((house) => house.filter((cell) => !start.given[cell]).length > 1) as readonly number[];
  const [one, other] = row.filter((cell) => !start.given[cell]);
  const bent = (board: Board) => crooked(board).flatMap((is, cell) => (is ? [cell] : []));
  const right = lay(start, one, start.solution[one]);
  expect(bent(right)).toEqual([]);
  const twice = lay(right, other, start.solution[one]);
  expect(bent(twice)).toEqual([one, other]);
  expect(say(twice, other)).toContain('does not fit');
  expect(bent(lay(twice, other, 0))).toEqual([]);
  const given = row.find((cell) => start.given[cell]) as number;
  expect(bent(lay(start, one, start.given[given]))).toEqual([one]);
});

test('two tiles that changed places in their row stand up as soon as no cell is empty', () => {
  const row = HOUSES.findIndex((house) => house.filter((cell) => !start.given[cell]).length > 1);
  const [one, other] = HOUSES[row].filter((cell) => !start.given[cell]);
  const cells = [...start.solution];
  [cells[one], cells[other]] = [cells[other], cells[one]];
  const sunk = sunken({ cells });
  expect([sunk[one], sunk[other]]).toEqual([false, false]);
  expect(sunk).toContain(true);
});

test('one cup a day, and a new month begins with the first', () => {
  const once = serveTea(NO_TEA, '2027-01-30');
  expect(serveTea(once, '2027-01-30').days).toEqual([30]);
  expect(serveTea(once, '2027-01-31').days).toEqual([30, 31]);
  expect(serveTea(once, '2027-02-01')).toMatchObject({ month: '2027-02', days: [1] });
});

test.each([
  ['half a board', { ...start, given: [1, 2, 3] }],
  ['another solution', { ...start, solution: Array(81).fill(1) }],
])('%s is not played on', (_, board) => {
  expect(SUDOKU.begin(board)).toBeUndefined();
});
