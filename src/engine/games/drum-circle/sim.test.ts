import { live, settle } from '../../shared/stage/live.testing';
import { placeCircle } from './looks';
import {
  type Circle,
  type CircleEvent,
  FIRST,
  type Kept,
  layHand,
  leaveCircle,
  lightAgain,
  moveCircle,
  newCircle,
  resting,
  slap,
  stepCircle,
  strikeSkin,
  touchCircle,
} from './sim';

const SMALL = { width: 360, height: 640, top: 73 };
const WIDE = { width: 900, height: 600, top: 70 };

const circleIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) =>
  newCircle({ ...FIRST, ...kept }, placeCircle(room), still);
const keptOf = (events: CircleEvent[], before: Partial<Kept> = {}) =>
  Object.assign({}, before, ...events.map((event) => ('kept' in event ? event.kept : {}))) as Partial<Kept>;

function tap(circle: Circle) {
  touchCircle(circle, 1, circle.place.x, circle.place.y);
  leaveCircle(circle, 1);
}

/** Drums evenly for so many beats. */
function drumFor(circle: Circle, beats: number, pace: number, rate = 60) {
  const events: CircleEvent[] = [];
  for (let n = 0; n < beats; n++) {
    tap(circle);
    events.push(...live(circle, stepCircle, pace, { rate }));
  }
  return events;
}

test.each([30, 60, 120])('at %i steps a second five friends come, find my pace, and all end on one stroke', (rate) => {
  const circle = circleIn(SMALL);
  const events = drumFor(circle, 44, 0.5, rate);
  expect(events.flatMap((event) => (event.what === 'joins' ? event.who : []))).toEqual([0, 1, 2, 3, 4]);
  expect(circle.pace).toBeCloseTo(0.5, 1);
  drumFor(circle, 40, 0.7, rate);
  expect(circle.pace).toBeCloseTo(0.7, 1);
  touchCircle(circle, 1, circle.place.x, circle.place.y);
  const end = live(circle, stepCircle, 2.2, { rate });
  leaveCircle(circle, 1);
  expect(end.filter(({ what }) => what === 'last')).toHaveLength(1);
  expect(settle(circle, stepCircle, resting, 60, rate).filter(({ what }) => what !== 'sleep')).toEqual([]);
});

test.each([SMALL, WIDE])(
  'five evenings in a window of $width × $height go on after a reload: a beat, an answer, slaps, a lullaby, an echo',
  (room) => {
    let circle = circleIn(room);
    let kept: Partial<Kept> = {};
    const evening = (play: () => void) => {
      play();
      kept = keptOf(live(circle, stepCircle, 2), kept);
      circle = circleIn(room, kept);
      expect(circle.friends.every(({ here }) => here === 1)).toBe(true);
      layHand(circle);
      kept = keptOf(live(circle, stepCircle, 0.1), kept);
      circle = circleIn(room, kept);
      expect(circle.night).toBe(1);
      lightAgain(circle);
      kept = keptOf(live(circle, stepCircle, 1), kept);
    };
    const drums = (beats: number) => {
      kept = keptOf(drumFor(circle, beats, 0.5), kept);
    };
    evening(() => drums(40));
    evening(() => {
      drums(6);
      // Whoever calls plays a bar; I answer on its first and fourth quaver.
      for (let n = 0; n < 9000 && (circle.caller >= 0 || circle.friends[4].here < 1); n++) {
        const { step } = circle;
        kept = keptOf(live(circle, stepCircle, 1 / 60), kept);
        if (circle.step !== step && [8, 11].includes(circle.step)) strikeSkin(circle, 0);
      }
    });
    expect(kept.habits).toEqual(Array(5).fill([1, 0, 0, 1, 0, 0, 0, 0]));
    evening(() => {
      for (let n = 0; n < 8; n++) slap(circle);
    });
    // Nobody can sleep: quick beats keep all awake, and slower and slower ones do not.
    expect([kept.round, kept.friends]).toEqual([3, 5]);
    kept = keptOf(drumFor(circle, 20, 0.42), kept);
    expect(kept.asleep).toBe(0);
    kept = keptOf(drumFor(circle, 12, 0.7), kept);
    expect(kept.asleep).toBe(2);
    circle = circleIn(room, kept);
    const lulled = drumFor(circle, 17, 0.95);
    kept = keptOf(lulled, kept);
    expect([lulled.filter(({ what }) => what === 'lulled').length, kept.over, kept.asleep]).toEqual([1, true, 5]);
    circle = circleIn(room, kept);
    lightAgain(circle);
    kept = keptOf(live(circle, stepCircle, 1), kept);
    // They show what they were taught, one after the other; it is right only on its own quavers.
    drums(6);
    let shown = 0;
    for (let n = 0; n < 9000 && (circle.caller >= 0 || circle.friends[4].here < 1); n++) {
      const { step, caller } = circle;
      const events = live(circle, stepCircle, 1 / 60);
      shown += events.filter(({ what }) => what === 'shows').length;
      kept = keptOf(events, kept);
      const right = shown > 0 || caller !== 0 ? [8, 11] : [9, 10, 14];
      if (circle.step !== step && right.includes(circle.step)) strikeSkin(circle, 0);
    }
    expect([shown, kept.friends, kept.round]).toEqual([1, 5, 4]);
  },
);

test('a finger that was forgotten on the skin ends nothing, five careless ones neither; a palm does', () => {
  const circle = circleIn(SMALL, { friends: 3 });
  const { x, y } = circle.place;
  const lay = (fingers: number, seconds: number) => {
    for (let id = 0; id < fingers; id++) touchCircle(circle, id, x + 20 * id, y);
    const events = live(circle, stepCircle, seconds);
    for (let id = 0; id < fingers; id++) leaveCircle(circle, id);
    return events.some(({ what }) => what === 'last');
  };
  expect([lay(1, 8), lay(5, 0.3), lay(4, 1.2)]).toEqual([false, false, true]);
  // With all of them there one finger is enough, and whoever lifts it in time hears them go on.
  const full = circleIn(SMALL, { friends: 5 });
  touchCircle(full, 1, x, y);
  live(full, stepCircle, 1.2);
  expect(full.friends.every(({ left, right }) => left > 0.7 && right > 0.7)).toBe(true);
  leaveCircle(full, 1);
  expect(live(full, stepCircle, 3).filter(({ what }) => what === 'friend').length).toBeGreaterThan(5);
  expect(full.over).toBe(false);
});

test('left alone they doze off and the fire burns down; wild hands and old saves break nothing', () => {
  const circle = circleIn(SMALL, { friends: 5, habits: [[1]] });
  live(circle, stepCircle, 25);
  expect(circle.friends.every(({ dozes }) => dozes)).toBe(true);
  const { x, y, r } = circle.place;
  live(circle, stepCircle, 10, {
    each: (s) => {
      touchCircle(circle, 1, x + 1.4 * r * Math.sin(9 * s), y + r * Math.cos(7 * s));
      moveCircle(circle, 1, x + r * Math.sin(19 * s), y);
      leaveCircle(circle, 1);
    },
  });
  expect(Math.max(...circle.grains.map((grain) => Math.hypot(grain.x, grain.y)))).toBeLessThan(1);
  expect(circle.sparks.length).toBeLessThanOrEqual(48);
  settle(circle, stepCircle, resting);
});

test('damp wood wants two fingers, but who has only one drums it dry as well', () => {
  const circle = circleIn(SMALL, { round: 2 });
  const joins = drumFor(circle, 42, 0.5).filter(({ what }) => what === 'joins');
  expect(joins).toHaveLength(5);
});

test('a pat at night lights the fireflies, and nobody wakes', () => {
  const circle = circleIn(SMALL, { friends: 5, over: true, beats: [0, 1], strokes: 9 });
  settle(circle, stepCircle, resting);
  touchCircle(circle, 1, circle.place.x, circle.place.y);
  leaveCircle(circle, 1);
  const events = live(circle, stepCircle, 1);
  expect(events).toEqual([{ what: 'hit', loud: 0.25, bright: 0, kept: {} }]);
  expect([circle.over, circle.count, resting(circle)]).toEqual([true, 9, false]);
  settle(circle, stepCircle, resting);
});

test('without motion the friends are simply there, and nothing flies', () => {
  const circle = circleIn(SMALL, {}, true);
  drumFor(circle, 16, 0.5);
  expect([circle.friends[1].here, circle.sparks.length, Math.max(...circle.grains.map(({ up }) => up))]).toEqual([1, 0, 0]);
  expect(circle.friends.map(({ left, right }) => left + right)).toEqual(Array(5).fill(0));
  settle(circle, stepCircle, resting);
});
