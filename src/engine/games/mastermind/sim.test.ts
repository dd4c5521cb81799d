import { live, settle } from '../../shared/stage/live.testing';
import { placeLock, triedAt } from './places';
import { answerPull, leaveLock, moveOnLock, newPadlock, resting, type Setup, setRow, socketAt, stepPadlock, touchLock } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 52, bottom: 640, still: false },
  { width: 412, height: 915, top: 90, bottom: 890, still: false },
];
const SETUP: Setup = { stage: 0, row: [-1, -1, -1, -1], tries: [], possible: 360, codes: [360, 1296, 360], done: false, mints: 0 };
const lockIn = (room = ROOMS[0], setup = SETUP) => newPadlock(setup, placeLock(room), room.still);

test.each(ROOMS)('marbles are tapped and carried into sockets, and the bow is pulled: at $width', (room) => {
  const lock = lockIn(room);
  const { tray, tried, toolsTop } = lock.places;
  for (const colour of [4, 2, 0]) {
    touchLock(lock, 1, tray[colour].x, tray[colour].y);
    leaveLock(lock, 1);
  }
  const { x, y } = socketAt(lock.places, 3);
  touchLock(lock, 1, tray[5].x, tray[5].y);
  moveOnLock(lock, 1, x + 5, y + 24);
  leaveLock(lock, 1);
  live(lock, stepPadlock, 0.5);
  expect(lock.sockets).toEqual([4, 2, 0, 5]);
  const bow = { x: lock.places.lock.x + 130 * lock.places.lock.scale, y: lock.places.lock.y + 50 };
  touchLock(lock, 1, bow.x, bow.y);
  moveOnLock(lock, 1, bow.x, bow.y - 70);
  expect(live(lock, stepPadlock, 0.4)).toContainEqual({ what: 'pull', n: 0, row: [4, 2, 0, 5] });
  expect(tray[0].y).toBeLessThan(toolsTop);
  // Ten tries lie on the felt, none over a marble.
  for (let n = 0; n < 10; n++) expect(triedAt(lock.places, n, 10).y).toBeLessThan(tried.y + tried.height);
});

test.each([true, false])('an old row is set again under a finger, and the next marble begins a new one: still %s', (still) => {
  const tries = [
    { marbles: [0, 1, 2, 3], clacks: 1, ticks: 1 },
    { marbles: [0, 2, 4, 5], clacks: 0, ticks: 2 },
  ];
  const lock = lockIn({ ...ROOMS[0], still }, { ...SETUP, tries, row: [0, 2, 4, 5] });
  const { x, y, size } = triedAt(lock.places, 0, 2);
  touchLock(lock, 1, x + size, y);
  leaveLock(lock, 1);
  expect(live(lock, stepPadlock, 1)).toContainEqual({ what: 'row', n: 0, row: [0, 1, 2, 3] });
  expect(lock.sockets).toEqual([0, 1, 2, 3]);
  touchLock(lock, 1, lock.places.tray[5].x, lock.places.tray[5].y);
  leaveLock(lock, 1);
  live(lock, stepPadlock, 1);
  expect(lock.sockets).toEqual([5, -1, -1, -1]);
});

test.each([30, 60, 120])('pins fall one by one, as many grains run out, and the next lock comes: at %i steps a second', (rate) => {
  const lock = lockIn();
  setRow(lock, [0, 1, 2, 3]);
  live(lock, stepPadlock, 6, { rate });
  answerPull(lock, 1, 2, 40);
  const pins = settle(lock, stepPadlock, resting, 40, rate).map(({ what }) => what);
  expect(pins.filter((what) => what === 'clack' || what === 'tick')).toEqual(['clack', 'tick', 'tick']);
  expect(lock.grains.above).toBe(40);
  answerPull(lock, 4, 0, 1);
  settle(lock, stepPadlock, resting, 60, rate);
  expect(lock).toMatchObject({ stage: 1, sockets: [-1, -1, -1, -1], tries: [], grains: { above: 1296 } });
});

test.each([
  { answer: 'wrong', clacks: 3, open: -1 },
  { answer: 'right', clacks: 4, open: expect.any(Number) },
])('held up, the bow waits at a $answer row or springs out of the hand', ({ clacks, open }) => {
  const lock = lockIn(ROOMS[0], { ...SETUP, stage: 2, row: [0, 1, 2, 3] });
  const { x, y, scale } = lock.places.lock;
  touchLock(lock, 1, x + 130 * scale, y + 50);
  moveOnLock(lock, 1, x + 130 * scale, y - 20);
  live(lock, stepPadlock, 0.4);
  answerPull(lock, clacks, 0, 1);
  const events = live(lock, stepPadlock, 6).map(({ what }) => what);
  expect([lock.open, events.includes('stands')]).toEqual([open, clacks === 4]);
  leaveLock(lock, 1);
});
