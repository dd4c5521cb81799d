/*
 * Plays the matrix through its pointer and step functions, without drawing it, and checks what the
 * squares, knobs, loops and events become. The tests share one `matrix` and one list of `columns`,
 * which `open` must set anew before `live` or a touch. From there `live` runs the frames, keeps
 * the moments of the columns in that list and returns the names of the other events. Beat and
 * `turnPage` are tested on their own, without a matrix.
 */
import { live as liveOn, settle } from '../../shared/stage/live.testing';
import { Beat } from '../../shared/voice/Beat';
import { GRID, KNOBS, knobX, PLATE, type Place, placePlate, SIDE } from './layout';
import { freshLoop, MOST_LOOPS, NEW_KEPT, turnPage } from './loops';
import { period } from './night';
import { leaveMatrix, type Matrix, type MatrixEvent, moveMatrix, newMatrix, resting, stepMatrix, touchMatrix, wake } from './sim';

const PLACE: Place = { x: 4, y: 100, width: 400 };
const DARK = '0'.repeat(64);
let matrix: Matrix;
let columns: { squares: number[]; at: number }[] = [];

/**
 * Knobs at 5 give a round of 4 * 2 ** -1 = 2 seconds, so a column lasts 0.25. The times and counts
 * below rest on this.
 */
const open = (squares: string, place = PLACE) => {
  matrix = newMatrix({ ...NEW_KEPT, loops: [squares], knobs: [5, 5, 5] }, place, false);
  columns = [];
};

/** Gives what happened but for the columns, which are written down with their moments. */
function live(wanted: number, rate = 60) {
  const happened: string[] = [];
  for (let frame = 0; frame < wanted * rate; frame++) {
    for (const event of liveOn(matrix, stepMatrix, 1 / rate, { rate })) {
      // A column is told before it sounds, so its moment is the frame's time plus `after`. Frames
      // count from 0 in each call: moments from two calls without `open` between them can't be
      // compared.
      if (event.what === 'column') columns.push({ squares: event.squares, at: frame / rate + event.after });
      else happened.push(event.what);
    }
  }
  return happened;
}

const pointOf = (square: number) =>
  [
    PLACE.x + (GRID.x + ((square % SIDE) + 0.5) * GRID.pitch) * PLACE.width,
    PLACE.y + (GRID.y + (Math.floor(square / SIDE) + 0.5) * GRID.pitch) * PLACE.width,
  ] as const;

const tap = (x: number, y: number) => {
  touchMatrix(matrix, 1, x, y);
  leaveMatrix(matrix, 1);
};

const heard = (square: number) => columns.filter(({ squares }) => squares.includes(square)).map(({ at }) => at);
/**
 * Sees just what still lies in `matrix.events`, not what `live` has returned.
 */
const told = (what: MatrixEvent['what']) => matrix.events.filter((event) => event.what === what);

// Places as one sees them in a picture of each window.
test.each([
  { width: 360, height: 640, column: [30, 347], row: [159, 262], last: [244, 516], off: [159, 300], pace: [41, 134], next: [333, 134] },
  { width: 800, height: 600, column: [252, 325], row: [379, 241], last: [463, 493], off: [379, 279], pace: [262, 113], next: [552, 113] },
])('at $width × $height a finger lights the square that it sees, turns its knob, and turns the page', ({ width, height, ...at }) => {
  const place = placePlate({ width, top: 52, bottom: height });
  open(DARK, place);
  for (const [x, y] of [at.column, at.row, at.last]) tap(x, y);
  // The list goes by the number of the square, not by the order of the taps.
  expect(matrix.squares.flatMap((state, square) => (state ? [square] : []))).toEqual([SIDE + 3, 3 * SIDE, 7 * SIDE + 5]);
  touchMatrix(matrix, 1, at.row[0], at.row[1]);
  moveMatrix(matrix, 1, at.last[0], at.row[1]); // puts out what lies between
  leaveMatrix(matrix, 1);
  tap(at.off[0], at.off[1]);
  expect(matrix.squares[SIDE + 3]).toBe(0);
  expect(matrix.squares[2 * SIDE + 3]).toBe(1);
  tap(at.pace[0], at.pace[1]);
  // A tap takes a knob two stops on.
  expect(matrix.knobs).toEqual([7, 5, 5]);
  tap(at.next[0], at.next[1]);
  expect(matrix).toMatchObject({ at: 1, loops: [expect.any(String), freshLoop(2)] });
  expect(place.y + PLATE.height * place.width).toBeLessThanOrEqual(height - 52);
});

test.each([60, 24])('a lit square is heard in each round, in time at %i frames a second', (rate) => {
  open(`1${DARK.slice(1)}`);
  live(20, rate);
  const times = heard(0);
  expect(times).toHaveLength(10);
  times.slice(1).forEach((at, n) => {
    // One decimal allows 0.05 seconds either way, about a frame at 24 a second.
    expect(at - times[n]).toBeCloseTo(2, 1);
  });
});

test('when all has been heard the ring closes, the windows answer and go dark, and the house can be woken', () => {
  open(`1234${DARK.slice(4)}`);
  matrix.touches = 1;
  live(2 * 20);
  // The piece has 30 rounds, a minute, and 40 seconds of it have gone by.
  expect(matrix.ring).toBeCloseTo(0.63, 1);
  tap(...pointOf(9)); // whoever goes on composing is left alone
  // The tap on square 9 has set the ring back, so even a full minute later it is not closed. That
  // square also makes the fifth window below.
  live(2 * 30);
  expect(matrix.house).toBeUndefined();
  const events = [...live(2 * 2), ...settle(matrix, stepMatrix, resting).map(({ what }) => what)];
  // Five windows answer 0.13 seconds apart, the last at 0.52. The first goes dark at 3.2 and the
  // others 0.75 apart, so no sleep comes between the answers.
  expect(events.filter((what) => what !== 'round' && what !== 'column')).toEqual([
    'closed',
    ...Array.from({ length: 5 }, () => 'answer'),
    ...Array.from({ length: 5 }, () => 'sleep'),
    'asleep',
  ]);
  // This tap only wakes the house: square 0 stays lit.
  tap(...pointOf(0));
  expect(matrix.house).toBeUndefined();
  expect(matrix.squares.slice(0, 4)).toEqual([1, 2, 3, 4]);
  wake(matrix); // there is nobody left to wake
  expect(told('woken')).toHaveLength(1);
  expect(live(3)).toContain('round');
});

test('a hand that stays lets a square sound now and then, and the same round comes back after a minute', () => {
  open(`1234${DARK.slice(4)}`);
  expect(period(matrix.squares)).toBe(30);
  live(121);
  // In 121 seconds rounds 0 to 60 begin, and the last second still reaches the first four columns.
  // Every second round of these makes 31, every third 21, every fifth 13.
  expect([0, 1, 2, 3].map((square) => heard(square).length)).toEqual([61, 31, 21, 13]);
  open(DARK);
  const hold = (wanted: number) => {
    touchMatrix(matrix, 1, ...pointOf(9));
    live(wanted);
    moveMatrix(matrix, 1, ...pointOf(10)); // it slips a little
    leaveMatrix(matrix, 1);
    return matrix.squares.slice(9, 11);
  };
  // The longer hold goes from 3 round to 1 and leaves out dark. Square 10, onto which the finger
  // slips, stays dark.
  expect([0.6, 0.6, 1.3, 0.6].map(hold)).toEqual([2, 3, 1, 2].map((state) => [state, 0]));
});

test('a stroke lights squares, one that begins on a lit square puts them out, and so does a tap', () => {
  open(DARK);
  const stroke = (from: number, to: number) => {
    touchMatrix(matrix, 1, ...pointOf(from));
    // A single move spans the whole row, so the squares between must be filled in.
    moveMatrix(matrix, 1, ...pointOf(to));
    leaveMatrix(matrix, 1);
  };
  stroke(8, 15);
  expect(matrix.squares.slice(8, 16)).toEqual([1, 1, 1, 1, 1, 1, 1, 1]);
  stroke(8, 14);
  expect(matrix.squares.slice(8, 16)).toEqual([0, 0, 0, 0, 0, 0, 0, 1]);
  tap(...pointOf(15));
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
  // 3.2 is more than half a turn, so the finger passes the bottom of the knob, where an angle
  // measured from the top jumps from one sign to the other.
  turn([3.2, 2.9, 2.6, 2.3, 2]);
  expect(matrix.knobs[0]).toBe(3);
  touchMatrix(matrix, 1, x, y);
  moveMatrix(matrix, 1, x, y - 200);
  leaveMatrix(matrix, 1);
  expect(matrix.knobs[0]).toBe(10);
  // Earlier turns have left their events here; without this the count below would include them.
  matrix.events = [];
  touchMatrix(matrix, 1, x, y);
  leaveMatrix(matrix, 1);
  expect(matrix.knobs[0]).toBe(0);
  expect(told('knob')).toHaveLength(1);
});

test('the beat stays even though it is told unevenly, and begins anew after a stall', () => {
  const beat = new Beat();
  const times = Array.from({ length: 40 }, (_, n) => {
    // Each call comes 0 to 0.02 seconds late, in a changing order, yet the beats may stray by no
    // more than 0.002.
    const now = 0.25 * n + 0.02 * ((n * 7) % 5) * 0.25;
    return now + beat.next(now, 0.14, 0.25).after;
  });
  times.slice(1).forEach((at, n) => {
    expect(Math.abs(at - times[n] - 0.25)).toBeLessThan(0.002);
  });
  // The last call was near 9.75, so ten seconds are missing. The beat doesn't make up for them but
  // starts again 0.14 ahead.
  expect(beat.next(20, 0.14, 0.25)).toEqual({ after: expect.closeTo(0.14), late: 0 });
});

test('after the last loop comes a new one, a loop that was put out is not kept, and there is an end', () => {
  const one = `1${DARK.slice(1)}`;
  expect(turnPage({ loops: [one], at: 0 }, 1)).toEqual({ at: 1, loops: [one, freshLoop(2)] });
  expect(turnPage({ loops: [one, freshLoop(2)], at: 1 }, 1)).toMatchObject({ at: 0 }); // nobody has touched it: there is no need for another
  expect(turnPage({ loops: [one, DARK], at: 1 }, -1)).toEqual({ at: 0, loops: [one] });
  expect(turnPage({ loops: [DARK], at: 0 }, -1)).toEqual({ at: 0, loops: [freshLoop(1)] });
  // With 24 loops there is no room for another, so the page after the last is the first.
  const full = Array.from({ length: MOST_LOOPS }, () => `2${DARK.slice(1)}`);
  expect(turnPage({ loops: full, at: MOST_LOOPS - 1 }, 1)).toEqual({ at: 0, loops: full });
  // Three lit squares for each number: no two may fall on the same place.
  for (let number = 1; number <= MOST_LOOPS; number++) expect(freshLoop(number).replaceAll('0', '')).toBe('111');
});
