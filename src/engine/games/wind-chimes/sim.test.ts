import { live } from '../../shared/stage/live.testing';
import { LENGTHS, RING } from './looks';
import {
  blow,
  type Chimes,
  FIRST,
  FLEDGES,
  hangOthers,
  type Kept,
  leaveFinger,
  moveChimes,
  newChimes,
  nextMorning,
  placeChimes,
  resting,
  stepChimes,
  touchChimes,
} from './sim';
import { WINDOWS } from './valley';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617 };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580 };

const chimesIn = (room: typeof SMALL, kept: Partial<Kept> = {}) => newChimes({ ...FIRST, ...kept }, placeChimes(room), false, 0.1);
const rings = (events: { what: string }[]) => events.filter(({ what }) => what === 'ring').length;

function swipe(chimes: Chimes, speed: number, rate = 60) {
  touchChimes(chimes, 1, 40, 560);
  const events = live(chimes, stepChimes, 0.2, { rate, each: (s) => moveChimes(chimes, 1, 40 + speed * s, 560) });
  leaveFinger(chimes, 1);
  return events;
}

test.each([30, 60, 120])('at %i steps a second three swipes light the village, and then it is dusk', (rate) => {
  const chimes = chimesIn(SMALL);
  const events = [1, 2, 3].flatMap(() => [...swipe(chimes, 1500, rate), ...live(chimes, stepChimes, 8, { rate })]);
  expect(rings(events)).toBeGreaterThan(18);
  expect(events.filter(({ what }) => what === 'answer')).toHaveLength(6);
  const kept = events.flatMap((event) => (event.what === 'dusk' ? event.kept : []))[0];
  expect(kept.lit?.length).toBeGreaterThan(12);
  expect(newChimes({ ...FIRST, ...kept }, chimes.place, false).lights).toEqual(chimes.lights.map((light) => (light > 0 ? 1 : 0)));
  nextMorning(chimes);
  expect(chimes.lights.some((light) => light > 0)).toBe(false);
});

test('what the air plays by itself lights no window', () => {
  const chimes = newChimes(FIRST, placeChimes(SMALL), false, 1);
  expect(rings(live(chimes, stepChimes, 60))).toBeGreaterThan(3);
  expect(chimes.sent).toBe(0);
});

test.each([
  [700, [false, true]],
  [1500, [true, false]],
])('gusts of %i points a second light the furthest hill and the nearest: %j', (speed, reached) => {
  const chimes = chimesIn(SMALL);
  for (let n = 0; n < 3; n++) {
    blow(chimes, speed);
    live(chimes, stepChimes, 9);
  }
  expect([0, 3].map((hill) => chimes.lights.some((light, at) => light > 0 && WINDOWS[at].hill === hill))).toEqual(reached);
});

test('a breath hardly touches steel, a gust plays it, and bamboo clatters', () => {
  const count = (speed: number, times: number) => {
    const chimes = chimesIn(SMALL);
    for (let n = 0; n < times; n++) hangOthers(chimes);
    live(chimes, stepChimes, 6);
    blow(chimes, speed);
    return rings(live(chimes, stepChimes, 7));
  };
  expect(count(300, 0)).toBeLessThan(count(1500, 0) / 2);
});

test.each([SMALL, WIDE])(
  'in a window of $width × $height a tube is drawn to another note, and whatever hands do stays in its bounds',
  (room) => {
    const chimes = chimesIn(room);
    const { x, y, scale } = chimes.place;
    const { around, length } = chimes.tubes[1];
    const [left, end] = [x + scale * RING.r * Math.cos(around), y + scale * (RING.top + length - 6)];
    touchChimes(chimes, 1, left, end);
    moveChimes(chimes, 1, left, end + 200);
    leaveFinger(chimes, 1);
    live(chimes, stepChimes, 1);
    expect([chimes.tubes[1].step, Math.round(chimes.tubes[1].length)]).toEqual([0, Math.round(LENGTHS[0])]);
    touchChimes(chimes, 1, x, y + 370 * scale);
    let widest = 0;
    live(chimes, stepChimes, 12, {
      each(s) {
        moveChimes(chimes, 1, x + 400 * Math.sin(19 * s), y + 300 * scale);
        blow(chimes, 4000 * Math.sin(3 * s));
        widest = Math.max(widest, ...chimes.tubes.map((tube) => Math.abs(tube.x)), Math.abs(chimes.clapper.x) / 150);
      },
    });
    expect(widest).toBeLessThan(1.3);
    leaveFinger(chimes, 1);
    live(chimes, stepChimes, 960, { rate: 30 });
    expect(resting(chimes)).toBe(true);
  },
);

test('young birds leave the nest in a soft wind only, and the next morning there are others', () => {
  const chimes = chimesIn(SMALL, { round: FLEDGES });
  const left = [1500, 500, 500].map((speed) => {
    blow(chimes, speed);
    live(chimes, stepChimes, 8);
    return [chimes.young, chimes.flown];
  });
  expect(left).toEqual([
    [2, 0],
    [1, 1],
    [0, 2],
  ]);
  nextMorning(chimes);
  expect([chimes.young, chimes.flown]).toEqual([2, 2]);
});
