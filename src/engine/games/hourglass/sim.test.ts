import { live, settle } from '../../shared/stage/live.testing';
import { kindOf } from './evenings';
import { FIRST, type GlassEvent, type Hourglass, type Kept, newHourglass, placeGlass } from './glass';
import { leaveGlass, moveGlass, tip, touchGlass } from './hands';
import { catchUp, groundAt, holdPhone, keepTime, resting, restOf, stepHourglass } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 60, bottom: 890, still: false },
];
const glassOf = (kept: Partial<Kept> = {}, room = ROOMS[1]) => newHourglass({ ...FIRST, ...kept }, placeGlass(room));
const last = (events: readonly GlassEvent[], what: GlassEvent['what']) => events.findLast((event) => event.what === what);
const colours = ({ sand }: Hourglass) => sand.cells.filter(Boolean).sort().join('');

/** Lets it run to its end, and tells how long that took from when it stood. */
function ranFor(glass: Hourglass, rate: number) {
  let [stood, done] = [-1, -1];
  for (let frame = 0; done < 0 && frame < 200 * rate; frame++) {
    stepHourglass(glass, 1 / rate);
    for (const { what } of glass.events) {
      if (what === 'stands') stood = frame / rate;
      if (what === 'done') done = frame / rate;
    }
    glass.events = [];
  }
  return done - stood;
}

test.each(ROOMS)('a finger turns it over in a window of $width', (room) => {
  const glass = glassOf({}, room);
  const { x, y, scale } = glass.place;
  touchGlass(glass, 1, x - 100 * scale, y - 150 * scale);
  const events = live(glass, stepHourglass, 1, {
    each: (seconds) => {
      const way = -2.2 + 3.1 * seconds;
      moveGlass(glass, 1, x + 180 * scale * Math.cos(way), y + 180 * scale * Math.sin(way));
    },
  });
  leaveGlass(glass, 1);
  events.push(...live(glass, stepHourglass, 4));
  expect(last(events, 'stands')).toMatchObject({ over: true });
  expect(glass.left).toBeGreaterThan(700);
});

test.each([
  { way: 'sideways at the top', from: [0, -180], to: [170, -160], over: true },
  { way: 'down the middle', from: [5, -180], to: [0, 150], over: true },
  { way: 'up the middle', from: [5, 150], to: [0, -180], over: true },
  { way: 'a little', from: [0, -180], to: [45, -180], over: false },
])('a push $way turns it over: $over', ({ from, to, over }) => {
  const glass = glassOf();
  const { x, y, scale } = glass.place;
  touchGlass(glass, 1, x + from[0] * scale, y + from[1] * scale);
  const at = (n: number, seconds: number) => from[n] + (to[n] - from[n]) * Math.min(1, seconds / 0.4);
  live(glass, stepHourglass, 0.45, { each: (seconds) => moveGlass(glass, 1, x + at(0, seconds) * scale, y + at(1, seconds) * scale) });
  leaveGlass(glass, 1);
  live(glass, stepHourglass, 4);
  expect(glass.over).toBe(over);
});

test('a number on the rim is taken by a tap', () => {
  const glass = glassOf({ minutes: 5 });
  const { x, table, scale } = glass.place;
  touchGlass(glass, 1, x + 78 * scale, table + 55 * scale);
  leaveGlass(glass, 1);
  expect(glass.minutes).toBe(7);
});

test.each([30, 60, 120])('a minute is a minute at %i frames a second, and no grain is lost', (rate) => {
  const glass = glassOf();
  const before = colours(glass);
  tip(glass);
  expect(ranFor(glass, rate)).toBeCloseTo(60, 0);
  settle(glass, stepHourglass, resting);
  expect(colours(glass)).toBe(before);
});

test('behind a locked screen it runs on, and after its time it is done', () => {
  const glass = glassOf({ minutes: 5 });
  tip(glass);
  live(glass, stepHourglass, 4);
  keepTime(glass, 1000);
  keepTime(glass, 1000 + 120_000);
  expect(restOf(glass)).toBeGreaterThan(174);
  expect(restOf(glass)).toBeLessThan(180);
  catchUp(glass, 400);
  expect(live(glass, stepHourglass, 3).some(({ what }) => what === 'done')).toBe(true);
});

test('what was kept goes on', () => {
  const glass = glassOf({ minutes: 2 });
  tip(glass);
  const events = live(glass, stepHourglass, 30);
  const { kept } = last(events, 'runs') as { kept: Partial<Kept> };
  const { kept: stood } = last(events, 'stands') as { kept: Partial<Kept> };
  const again = glassOf({ minutes: 2, ...stood, ...kept });
  expect(Math.abs(restOf(again) - restOf(glass))).toBeLessThan(6);
});

test('a shell holds the sand up until the glass is shaken, and the time is kept all the same', () => {
  for (const shaken of [true, false]) {
    const glass = glassOf({ evening: 1 });
    tip(glass);
    const events = live(glass, stepHourglass, 30);
    expect(last(events, 'stuck')).toBeDefined();
    const left = glass.left;
    live(glass, stepHourglass, 5);
    expect(glass.left).toBe(left);
    if (shaken) glass.shook = 6;
    expect(ranFor(glass, 60)).toBeLessThan(45);
  }
});

test('what is strewn into the open glass lies in it afterwards, and takes no time', () => {
  const glass = glassOf({ evening: 2 });
  const before = glass.all;
  tip(glass);
  live(glass, stepHourglass, 4);
  const { x, y, scale } = glass.place;
  touchGlass(glass, 1, x - 30 * scale, y - 170 * scale);
  live(glass, stepHourglass, 2, { each: (seconds) => moveGlass(glass, 1, x + (30 * seconds - 30) * scale, y - 170 * scale) });
  leaveGlass(glass, 1);
  live(glass, stepHourglass, 1);
  const { all, rest } = { all: glass.sand.cells.filter(Boolean).length + glass.falling.length, rest: restOf(glass) };
  expect(all).toBeGreaterThan(before + 60);
  expect(rest).toBeGreaterThan(48);
  expect(ranFor(glass, 60)).toBeLessThan(rest + 2);
});

test('one evening sand runs up, and the next time down again', () => {
  const glass = glassOf({ evening: 3 });
  expect(kindOf(3)).toBe('up');
  for (const up of [true, false]) {
    tip(glass);
    ranFor(glass, 60);
    expect(glass.up).toBe(up);
    expect(glass.left).toBe(0);
    settle(glass, stepHourglass, resting);
  }
});

test('the stream leans to a finger that rubs the glass, and two hills grow', () => {
  const glass = glassOf({ evening: 5 });
  tip(glass);
  live(glass, stepHourglass, 3);
  const { x, y, scale } = glass.place;
  for (let turn = 0; turn < 8; turn++) {
    touchGlass(glass, 1, x + (turn % 2 ? 36 : -36) * scale, y + 90 * scale);
    live(glass, stepHourglass, 4);
    leaveGlass(glass, 1);
  }
  for (const x of [-36, 36]) expect(groundAt(glass, 0) - groundAt(glass, x)).toBeGreaterThan(8);
});

test('on its head the phone lets it run back', () => {
  const glass = glassOf();
  holdPhone(glass, true);
  live(glass, stepHourglass, 6);
  expect(glass.left).toBeLessThan(glass.all);
  expect(glass.left).toBeGreaterThan(0);
  holdPhone(glass, false);
  live(glass, stepHourglass, 20);
  expect(glass.left).toBe(0);
});

test('careless hands lose no sand, and it comes to rest', () => {
  const glass = glassOf({ evening: 0 });
  const before = colours(glass);
  const { x, y } = glass.place;
  live(glass, stepHourglass, 24, {
    each: (seconds) => {
      const beat = Math.floor(seconds * 6) % 5;
      const at = [x + 130 * Math.sin(9 * seconds), y + 200 * Math.cos(7 * seconds)] as const;
      if (beat === 0) touchGlass(glass, 1, ...at);
      else if (beat === 4) leaveGlass(glass, 1);
      else moveGlass(glass, 1, ...at);
    },
  });
  leaveGlass(glass, 1);
  settle(glass, stepHourglass, resting, 120);
  expect(colours(glass)).toBe(before);
});
