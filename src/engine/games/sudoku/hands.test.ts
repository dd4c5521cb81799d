import { newPuzzle } from '../../shared/puzzle/puzzle';
import { NO_TEA, SUDOKU } from './game';
import { newHands } from './hands';
import { placesIn } from './places';
import { newPlay } from './play';

const FRONTS = 9;

describe.each([
  { name: 'a small phone', width: 360, height: 640 },
  { name: 'a wide window', width: 1280, height: 800 },
])('on $name', ({ width, height }) => {
  const places = placesIn({ width, height, top: 56, bottom: height });
  const { table, rack } = places;
  /** Where a cell of a board with so many columns and rows is seen. */
  const at = ({ x, y, board }: typeof table, cell: number): [number, number] => [
    x + (((cell % board.columns) + 0.5) / board.columns) * board.width,
    y + ((Math.floor(cell / board.columns) + 0.5) / board.rows) * board.height,
  ];
  const sit = () => {
    const puzzle = newPuzzle(SUDOKU, {}, () => {}, NO_TEA);
    const game = newPlay(puzzle);
    const { fingers } = newHands(places, game);
    const tap = (x: number, y: number) => {
      fingers.down(1, x, y);
      fingers.up(1);
    };
    return { ...puzzle, game, fingers, tap, cells: () => puzzle.now().table.cells };
  };

  test('board, rack and tools lie inside the window, one below the other', () => {
    expect(table.x).toBeGreaterThanOrEqual(0);
    expect(table.x + table.board.width).toBeLessThanOrEqual(width);
    expect(table.y + table.board.height + FRONTS).toBeLessThan(rack.y);
    expect(rack.y + rack.board.height + FRONTS).toBeLessThanOrEqual(places.toolsTop + 1);
    expect(places.toolsTop + 60).toBeLessThanOrEqual(height);
  });

  test('a whole board is filled by taps on cells and numbers', () => {
    const { tap, now, cells } = sit();
    const { given, solution } = now().table;
    jest.useFakeTimers();
    for (const [cell, digit] of solution.entries()) {
      if (given[cell]) continue;
      jest.advanceTimersByTime(1000);
      tap(...at(table, cell));
      tap(...at(rack, digit - 1));
      expect(cells()[cell]).toBe(digit);
    }
    jest.useRealTimers();
    expect(now().done).toBe(true);
  });

  test('a dragged number hangs over the finger, and lies where it is let go; thrown off the board it is gone', () => {
    const { fingers, game, now, cells } = sit();
    const free = now().table.given.flatMap((digit, cell) => (digit ? [] : [cell]));
    const [first, last] = [free[0], free[free.length - 1]];
    const lift = 0.6 * table.board.cell;
    fingers.down(1, ...at(rack, 6));
    for (const cell of [first, last]) {
      const [x, y] = at(table, cell);
      fingers.move(1, x, y + lift);
      const { held } = game.hand.getState();
      expect(held).toMatchObject({ digit: 7, over: cell });
      expect(Math.abs((held?.x ?? 0) + table.x - x)).toBeLessThan(1);
    }
    fingers.up(1);
    expect(cells()[last]).toBe(7);
    fingers.down(1, ...at(table, last));
    fingers.move(1, width / 2, rack.y + rack.board.height);
    fingers.up(1);
    expect(cells()[last]).toBe(0);
  });
});
