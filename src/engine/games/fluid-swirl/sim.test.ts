import { live, settle } from '../../shared/stage/live.testing';
import { DROPS, FIGURES, WAYS } from './figures';
import { holdIt, leaveSyrup, moveSyrup, stirIt, touchSyrup } from './hands';
import { keptStrokes, resting, stepSyrup } from './sim';
import { FIRST, type Kept, newSyrup, pearlsOf, type SwirlEvent, type Syrup } from './syrup';

const TALL = { width: 412, height: 915, top: 100, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };
const TODAY = '2027-01-02';

const syrupOf = (kept: Partial<Kept> = {}, room = TALL) => newSyrup({ ...FIRST, day: TODAY, ...kept }, room, TODAY);
const wholes = (events: SwirlEvent[]) => events.flatMap((event) => (event.what === 'whole' ? [event.figure] : []));

/** One finger goes round for so many seconds, to the right or to the left; then it holds still until all has run back. */
function stirAndHold(syrup: Syrup, seconds: number, way = 1, rate = 60) {
  const { width, height } = syrup.room;
  const at = (time: number) => [width * (0.5 + 0.3 * Math.cos(5 * way * time)), height * (0.48 + 0.2 * Math.sin(5 * way * time))] as const;
  touchSyrup(syrup, 1, ...at(0));
  const events = live(syrup, stepSyrup, seconds, { rate, each: (time) => moveSyrup(syrup, 1, ...at(time)) });
  expect(syrup.folds.length).toBeGreaterThan(4);
  for (let n = 0; n < 60 && !wholes(events).length; n++) events.push(...live(syrup, stepSyrup, 0.5, { rate }));
  leaveSyrup(syrup, 1);
  events.push(...settle(syrup, stepSyrup, resting, 10, rate));
  return wholes(events);
}

test.each([30, 60, 120])('at %i steps a second the three drops are whole again after the first stirring, pearls and all', (rate) => {
  const syrup = syrupOf();
  expect(stirAndHold(syrup, 15, 1, rate)).toEqual([DROPS]);
  expect(syrup.pearls).toEqual(pearlsOf(syrup.middle, DROPS));
});

test('what was stirred beyond recognition comes back as something else, and which way decides what', () => {
  const syrup = syrupOf({ returns: 1 });
  expect(stirAndHold(syrup, 1)).toEqual([DROPS]);
  expect(stirAndHold(syrup, 6)).toEqual([WAYS[0][0]]); // nobody stirs for longer to find out
  expect(stirAndHold(syrup, 16)).toEqual([WAYS[0][1]]);
  expect(stirAndHold(syrup, 16, -1)).toEqual([WAYS[1][0]]);
});

test.each([SMALL, TALL, WIDE])('in a window of $width × $height a spoon finds all figures, and they lie inside', (room) => {
  const syrup = syrupOf({ returns: 1, found: [DROPS] }, room);
  for (let n = 0; n < 12; n++) {
    stirIt(syrup, n % 3);
    live(syrup, stepSyrup, 16);
    holdIt(syrup);
    settle(syrup, stepSyrup, resting, 30);
    for (const { x, y, radius } of syrup.pearls) {
      expect(Math.min(x, room.width - x, y, room.height - y)).toBeGreaterThan(radius);
    }
  }
  expect(syrup.found).toHaveLength(FIGURES.length);
});

test('once it runs back it does so to the end, also without the finger, and a new one stops it', () => {
  for (const stops of [false, true]) {
    const syrup = syrupOf({ returns: 1 });
    touchSyrup(syrup, 1, 100, 300);
    live(syrup, stepSyrup, 6, { each: (time) => moveSyrup(syrup, 1, 206 + 120 * Math.cos(5 * time), 430 + 150 * Math.sin(5 * time)) });
    while (syrup.back === undefined) live(syrup, stepSyrup, 0.1);
    leaveSyrup(syrup, 1);
    live(syrup, stepSyrup, 0.5);
    if (stops) touchSyrup(syrup, 1, 200, 400);
    expect(wholes(live(syrup, stepSyrup, 0.4))).toEqual([]);
    expect(syrup.back === undefined).toBe(stops);
    if (!stops) expect(wholes(settle(syrup, stepSyrup, resting, 20))).toEqual([WAYS[0][0]]);
  }
});

test('whoever moves on while it runs back goes on from there', () => {
  const syrup = syrupOf();
  touchSyrup(syrup, 1, 100, 300);
  live(syrup, stepSyrup, 6, { each: (time) => moveSyrup(syrup, 1, 206 + 120 * Math.cos(5 * time), 430 + 150 * Math.sin(5 * time)) });
  const all = syrup.folds.length;
  while (syrup.back === undefined || syrup.back > 0.5 * all) live(syrup, stepSyrup, 0.1);
  moveSyrup(syrup, 1, 300, 500);
  live(syrup, stepSyrup, 0.1);
  expect(syrup.back).toBeUndefined();
  expect(syrup.folds.length).toBeLessThan(0.55 * all);
  expect(syrup.folds.length).toBeGreaterThan(2);
});

test('after a reload it is stirred on to where it was, and can still run back', () => {
  const syrup = syrupOf();
  touchSyrup(syrup, 1, 100, 300);
  live(syrup, stepSyrup, 6, { each: (time) => moveSyrup(syrup, 1, 206 + 120 * Math.cos(4 * time), 430 + 150 * Math.sin(4 * time)) });
  const kept: Partial<Kept>[] = [];
  leaveSyrup(syrup, 1);
  for (const event of syrup.events) if (event.what === 'kept' && event.kept) kept.push(event.kept);
  const again = syrupOf(kept.at(-1), SMALL);
  live(again, stepSyrup, 3);
  expect(again.ghosts).toEqual([]);
  expect(Math.abs(again.folds.length - syrup.folds.length)).toBeLessThan(12);
  expect(stirAndHold(again, 1)).toEqual([DROPS]);
});

test.each([15, 20, 60])('a stroke is kept at %i pictures a second', (rate) => {
  for (const late of [0, 1, 2]) {
    const syrup = syrupOf();
    syrup.step = late;
    touchSyrup(syrup, 1, 120, 300);
    live(syrup, stepSyrup, 0.6, { rate, each: (time) => moveSyrup(syrup, 1, 120 + 200 * time, 300 + 300 * time) });
    leaveSyrup(syrup, 1);
    expect(syrup.strokes).toHaveLength(1);
  }
});

test('overnight somebody has stirred; and wild hands leave little behind', () => {
  const syrup = newSyrup({ ...FIRST, returns: 1, day: '2027-01-01' }, TALL, TODAY);
  live(syrup, stepSyrup, 5);
  expect(syrup.folds.length).toBeGreaterThan(80);
  for (const id of [1, 2, 3, 4, 5]) touchSyrup(syrup, id, 80 * id, 400);
  live(syrup, stepSyrup, 60, {
    each: (time) => {
      for (const id of [1, 2, 3, 4, 5]) moveSyrup(syrup, id, 206 + 250 * Math.sin(7 * time + id), 450 + 500 * Math.cos(5 * time * id));
    },
  });
  expect(syrup.folds.length).toBeLessThan(250);
  expect(JSON.stringify(syrup.events).length).toBeLessThan(100_000);
  for (const id of [1, 2, 3, 4, 5]) leaveSyrup(syrup, id);
  settle(syrup, stepSyrup, resting, 10);
});

test('for somebody new it is stirred a little, in silence; whoever touches it has it for themselves, and keeps what was done', () => {
  for (const seconds of [2, 8]) {
    const syrup = syrupOf({ day: '' });
    expect(live(syrup, stepSyrup, seconds)).toEqual([]);
    expect(syrup.folds.length).toBeGreaterThan(2);
    touchSyrup(syrup, 1, 100, 300);
    live(syrup, stepSyrup, 0.4, { each: (time) => moveSyrup(syrup, 1, 100 + 300 * time, 300) });
    const { length } = syrup.folds;
    leaveSyrup(syrup, 1);
    const again = syrupOf({ strokes: keptStrokes(syrup) });
    live(again, stepSyrup, 3);
    expect(Math.abs(again.folds.length - length)).toBeLessThan(5);
    expect(stirAndHold(syrup, 1)).toEqual([DROPS]);
  }
  expect(syrupOf({}, { ...TALL, still: true }).ghosts).toEqual([]);
});
