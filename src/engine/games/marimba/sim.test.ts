/*
 * Plays the simulation without a screen, through whole rounds, reloads, wild hands and the mode
 * without motion. `live` lets seconds pass and returns the events, while `settle` runs on towards
 * `resting`. Fingers are imitated by calling the touch functions with points of the window. A
 * reload is a new marimba made from the `kept` parts of all events so far.
 */
import { live, settle } from '../../shared/stage/live.testing';
import { BARS, HOME, placeMarimba } from './layout';
import { asksIn, songIn, TICKLISH } from './rounds';
import {
  callBall,
  FIRST,
  type Kept,
  leaveMarimba,
  type Marimba,
  type MarimbaEvent,
  moveMarimba,
  newMarimba,
  playBar,
  playOn,
  resting,
  stepMarimba,
  touchMarimba,
} from './sim';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617 };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580 };

/**
 * `kept` is laid over `FIRST`, so a test names only the fields that matter to it.
 */
const marimbaIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) =>
  newMarimba({ ...FIRST, ...kept }, placeMarimba(room), still);
const pointOf = ({ place }: Marimba, x: number, y: number) => [place.x + place.scale * x, place.y + place.scale * y] as const;

function tap(marimba: Marimba, x: number, y: number) {
  touchMarimba(marimba, 1, ...pointOf(marimba, x, y));
  leaveMarimba(marimba, 1);
}

/** What a reload would find. */
const keptOf = (events: MarimbaEvent[], before: Partial<Kept> = {}) =>
  Object.assign({}, before, ...events.map((event) => ('kept' in event ? event.kept : {}))) as Partial<Kept>;

function catchAll(marimba: Marimba) {
  const events: MarimbaEvent[] = [];
  for (const ball of marimba.balls) {
    live(marimba, stepMarimba, 1);
    // `y` is the place on the ground, and height counts for 0.78 of itself on the screen. With
    // `up` at 50 the tap lands 39 + 16 = 55 points above `y`.
    tap(marimba, ball.x, ball.y - 0.78 * ball.up - 16);
    events.push(...live(marimba, stepMarimba, 0.5));
  }
  return events;
}

// The rate changes only the size of a step, so coarse and fine steps must lead to the same end.
test.each([30, 60, 120])('at %i steps a second balls learn from the hand, land on the beat, and leave the last one to it', (rate) => {
  const marimba = marimbaIn(SMALL);
  const events = live(marimba, stepMarimba, 9, {
    rate,
    each: (seconds) => {
      // It counts half seconds: at 60 steps, 1.5 seconds give 90 / 30 = 3, which strikes bar 1
      // again. Rounding keeps small errors in `seconds` from hiding a whole number.
      const stroke = Math.round(seconds * rate) / (rate / 2);
      if (Number.isInteger(stroke)) tap(marimba, BARS[[1, 3, 4][stroke % 3]].x, 60);
    },
  });
  const landings = events.filter(({ what }) => what === 'lands').length;
  expect(landings).toBeGreaterThan(20);
  expect(marimba.balls.map(({ is, way }) => [is, way.length])).toEqual(Array(3).fill(['hops', 3]));
  const caught = catchAll(marimba);
  const { does, strikes } = keptOf(caught);
  // Counts are compared, not bars, so she may sit on any of several bars that were struck equally
  // often.
  expect([does, strikes?.[marimba.beetle.at]]).toEqual(['waits', Math.max(...(strikes ?? []))]);
  expect(live(marimba, stepMarimba, 20, { rate }).filter(({ what }) => what === 'lands')).toEqual([]);
  tap(marimba, BARS[6].x, 0);
  expect(settle(marimba, stepMarimba, resting, 60, rate).map(({ what }) => what)).toContain('through');
  // Bar 0 was not struck, so it must not be the tallest. Equal growth everywhere would also give
  // index 0 and fail.
  expect(marimba.growth.indexOf(Math.max(...marimba.growth))).not.toBe(0);
});

test.each([SMALL, WIDE])(
  'four rounds in a window of $width × $height ask for something else each time, and go on after a reload',
  (room) => {
    let marimba = marimbaIn(room);
    let kept: Partial<Kept> = {};
    const hear = (seconds: number) => {
      kept = keptOf(live(marimba, stepMarimba, seconds), kept);
    };
    const asked: string[] = [];
    for (let round = 0; round < 4; round++) {
      const asks = asksIn(marimba.round);
      asked.push(asks);
      if (asks === 'listen') for (let n = 0; n < 15; n++) playBar(marimba, n % 4);
      if (asks === 'tune') for (const at of songIn(round).bars) playBar(marimba, at);
      if (asks === 'roll') for (const at of TICKLISH) playBar(marimba, at);
      // Only the throw needs a finger: it takes the ball up and moves in five steps from 200 to 0,
      // with 0.02 seconds before each, and then lets go.
      if (asks === 'throw')
        for (const ball of marimba.balls) {
          hear(1);
          touchMarimba(marimba, 2, ...pointOf(marimba, ball.x, ball.y - 16));
          for (let y = 200; y >= 0; y -= 50) {
            hear(0.02);
            moveMarimba(marimba, 2, ...pointOf(marimba, BARS[2].x, y));
          }
          leaveMarimba(marimba, 2);
        }
      hear(2);
      expect(marimba.balls.every(({ is }) => is === 'hops')).toBe(true);
      // The first reload comes while the balls hop, the next when all are called home, the last
      // just after the missing beat. Each must go on from there.
      marimba = marimbaIn(room, kept);
      expect(marimba.balls.every(({ is, been }) => is === 'hops' && been)).toBe(true);
      for (const at of [0, 1, 2]) callBall(marimba, at);
      hear(1);
      marimba = marimbaIn(room, kept);
      playBar(marimba, 5);
      hear(0.1);
      marimba = marimbaIn(room, kept);
      expect([marimba.bloom > 0, marimba.spots]).toEqual([true, round + 1]);
      playOn(marimba);
      hear(3);
      expect([marimba.bloom, marimba.round]).toEqual([-1, round + 1]);
    }
    expect(asked).toEqual(['listen', 'tune', 'throw', 'roll']);
    expect(marimba.vases).toEqual(kept.vases);
    // In the first round bars 0, 1 and 2 were struck four times each, bar 3 three times and bar 5
    // once.
    expect(marimba.vases[0]).toEqual([0, 1, 2]);
    // Under the balls there is room for a line and a button.
    const { place } = marimba;
    expect(Math.max(...HOME.map(({ y }) => place.y + (y + 5) * place.scale))).toBeLessThan(room.bottom - 100);
  },
);

test('wild hands break nothing, and all comes to rest', () => {
  // Saved state that does not fit: a bar 99 that is not there, and too few ways and strikes.
  const marimba = marimbaIn(SMALL, { ways: [[99], [2, 3]], strikes: [1] });
  for (const id of [1, 2, 3]) touchMarimba(marimba, id, 60 * id, 320);
  live(marimba, stepMarimba, 10, {
    each: (s) => {
      // Sideways the fingers swing from -50 to 410, beyond both edges of a window 360 wide.
      for (const id of [1, 2, 3]) moveMarimba(marimba, id, 180 + 230 * Math.sin(9 * s + id), 330 + 300 * Math.cos(7 * s));
    },
  });
  for (const id of [1, 2, 3]) leaveMarimba(marimba, id);
  catchAll(marimba);
  // This also fails if a place has become NaN, since NaN is not less than anything.
  for (const { x, y, up } of marimba.balls) expect(Math.hypot(x, y) + up).toBeLessThan(600);
  marimba.balls.forEach(({ is }, at) => {
    // A ball that `catchAll` missed is called home here, so that `settle` can come to its end.
    if (is === 'hops') callBall(marimba, at);
  });
  settle(marimba, stepMarimba, resting);
});

test('without motion balls are on their bars in time, and never in the air', () => {
  const marimba = marimbaIn(SMALL, {}, true);
  for (let n = 0; n < 5; n++) playBar(marimba, n % 3);
  let highest = 0;
  const events = live(marimba, stepMarimba, 5, {
    each: () => {
      // Looked at in each step, as a short hop between two strokes would not show at the end.
      highest = Math.max(highest, ...marimba.balls.map(({ up }) => up));
    },
  });
  expect([highest, events.filter(({ what }) => what === 'lands').length > 7]).toEqual([0, true]);
  callBall(marimba, 0);
  settle(marimba, stepMarimba, resting);
});
