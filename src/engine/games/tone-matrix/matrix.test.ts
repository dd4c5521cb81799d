import { Beat } from '../../shared/voice/Beat';
import { GRID, KNOBS, knobX, PLATE, type Place, placePlate, SIDE, squareAt } from './layout';
import { freshLoop, type Kept, MOST_LOOPS, NEW_KEPT, turnPage } from './loops';
import { leaveMatrix, type Matrix, type MatrixEvent, moveMatrix, newMatrix, period, resting, stepMatrix, touchMatrix } from './sim';

const PLACE: Place = { x: 4, y: 100, width: 400 };
const DARK = '0'.repeat(64);
let matrix: Matrix;
let seconds = 0;
let returns = 0;
let columns: { squares: number[]; at: number }[] = [];

const open = (squares: string) => {
  matrix = newMatrix(PLACE, false, { ...NEW_KEPT, loops: [squares], knobs: [5, 5, 5] });
  seconds = 0;
  returns = 0;
  columns = [];
};

function live(wanted: number, frame = 1 / 60) {
  for (const end = seconds + wanted; seconds < end; seconds += frame) {
    stepMatrix(matrix, frame);
    for (const event of matrix.events) if (event.what === 'column') columns.push({ squares: event.squares, at: seconds + event.after });
    returns += told('again').length;
    matrix.events = [];
  }
}

const pointOf = (square: number) =>
  [
    PLACE.x + (GRID.x + ((square % SIDE) + 0.5) * GRID.pitch) * PLACE.width,
    PLACE.y + (GRID.y + (Math.floor(square / SIDE) + 0.5) * GRID.pitch) * PLACE.width,
  ] as const;

const tap = (square: number) => {
  touchMatrix(matrix, 1, ...pointOf(square));
  leaveMatrix(matrix, 1);
};

const heard = (square: number) => columns.filter(({ squares }) => squares.includes(square)).map(({ at }) => at);
const told = (what: MatrixEvent['what']) => matrix.events.filter((event) => event.what === what);

test.each([60, 24])('a lit square is heard in each round, in time at %i frames a second', (rate) => {
  open(`1${DARK.slice(1)}`);
  live(20, 1 / rate);
  const times = heard(0);
  expect(times).toHaveLength(10);
  times.slice(1).forEach((at, n) => {
    expect(at - times[n]).toBeCloseTo(2, 1);
  });
});

test('a hand that stays lets a square sound now and then, and the same round comes back after a minute', () => {
  open(`1234${DARK.slice(4)}`);
  expect(period(matrix.squares)).toBe(30);
  live(121);
  expect([0, 1, 2, 3].map((square) => heard(square).length)).toEqual([61, 31, 21, 13]);
  expect(returns).toBe(1);
  open(DARK);
  const hold = (wanted: number) => {
    touchMatrix(matrix, 1, ...pointOf(9));
    live(wanted);
    moveMatrix(matrix, 1, ...pointOf(10)); // it slips a little
    leaveMatrix(matrix, 1);
    return matrix.squares.slice(9, 11);
  };
  expect([0.6, 0.6, 1.3, 0.6].map(hold)).toEqual([2, 3, 1, 2].map((state) => [state, 0]));
});

test('a stroke lights squares, one that begins on a lit square puts them out, and so does a tap', () => {
  open(DARK);
  const stroke = (from: number, to: number) => {
    touchMatrix(matrix, 1, ...pointOf(from));
    moveMatrix(matrix, 1, ...pointOf(to));
    leaveMatrix(matrix, 1);
  };
  stroke(8, 15);
  expect(matrix.squares.slice(8, 16)).toEqual([1, 1, 1, 1, 1, 1, 1, 1]);
  stroke(8, 14);
  expect(matrix.squares.slice(8, 16)).toEqual([0, 0, 0, 0, 0, 0, 0, 1]);
  tap(15);
  expect(matrix.squares.join('')).toBe(DARK);
  live(6);
  expect(resting(matrix)).toBe(true);
});

test('a knob turns with a finger that goes round it or up, stops at its ends, and goes on by a tap', () => {
  open(DARK);
  const [x, y] = [PLACE.x + knobX(0) * PLACE.width, PLACE.y + KNOBS.y * PLACE.width];
  const r = 0.8 * KNOBS.r * PLACE.width;
  const turn = (angles: number[]) => {
    touchMatrix(matrix, 1, x + r * Math.sin(angles[0]), y - r * Math.cos(angles[0]));
    for (const angle of angles) moveMatrix(matrix, 1, x + r * Math.sin(angle), y - r * Math.cos(angle));
    leaveMatrix(matrix, 1);
  };
  turn([0, 0.2, 0.4, 0.6, 0.8]);
  expect(matrix.knobs[0]).toBe(7);
  turn([3.2, 2.9, 2.6, 2.3, 2]);
  expect(matrix.knobs[0]).toBe(3);
  touchMatrix(matrix, 1, x, y);
  moveMatrix(matrix, 1, x, y - 200);
  leaveMatrix(matrix, 1);
  expect(matrix.knobs[0]).toBe(10);
  matrix.events = [];
  touchMatrix(matrix, 1, x, y);
  leaveMatrix(matrix, 1);
  expect(matrix.knobs[0]).toBe(0);
  expect(told('knob')).toHaveLength(1);
});

test('the beat stays even though it is told unevenly, and begins anew after a stall', () => {
  const beat = new Beat();
  const times = Array.from({ length: 40 }, (_, n) => {
    const now = 0.25 * n + 0.02 * ((n * 7) % 5) * 0.25;
    return now + beat.next(now, 0.14, 0.25).after;
  });
  times.slice(1).forEach((at, n) => {
    expect(Math.abs(at - times[n] - 0.25)).toBeLessThan(0.002);
  });
  expect(beat.next(20, 0.14, 0.25)).toEqual({ after: expect.closeTo(0.14), late: 0 });
});

test('after the last loop comes a new one, a loop that was put out is not kept, and there is an end', () => {
  let kept: Kept = { ...NEW_KEPT, loops: [`1${DARK.slice(1)}`] };
  kept = turnPage(kept, 1);
  expect(kept).toMatchObject({ at: 1, loops: [expect.any(String), freshLoop(2)] });
  expect(turnPage(kept, 1)).toMatchObject({ at: 0 }); // nobody has touched it: there is no need for another
  expect(turnPage({ ...kept, loops: [kept.loops[0], DARK] }, -1)).toMatchObject({ at: 0, loops: [kept.loops[0]] });
  expect(turnPage({ ...kept, loops: [DARK], at: 0 }, -1)).toMatchObject({ at: 0, loops: [freshLoop(1)] });
  const full = { ...kept, loops: Array.from({ length: MOST_LOOPS }, () => `2${DARK.slice(1)}`), at: MOST_LOOPS - 1 };
  expect(turnPage(full, 1)).toMatchObject({ at: 0, loops: full.loops });
  for (let number = 1; number <= MOST_LOOPS; number++) expect(freshLoop(number).replaceAll('0', '')).toBe('111');
});

test.each([
  [412, 915],
  [360, 640],
  [800, 600],
])('the plate has room between the bars at %i × %i, and its squares are as large as the glass allows', (width, height) => {
  const place = placePlate({ top: 52 / height, bottom: 0 }, { width, height });
  expect(place.y).toBeGreaterThanOrEqual(52);
  expect(place.y + PLATE.height * place.width).toBeLessThanOrEqual(height - 52);
  if (height > width) expect(GRID.pitch * place.width).toBeGreaterThan(width / 8.6);
  expect(squareAt(GRID.x - 0.01, GRID.y + 0.01)).toBe(0);
});
