import { live, settle } from '../../shared/stage/live.testing';
import { placeTable, toScreen } from './basin';
import { drip, dropAt, leaveWater, moveWater, sendDuck, touchWater } from './hands';
import { DUCK, FIRST, type Kept, roundAt } from './rounds';
import { resting, stepWater } from './sim';
import { newWater, pour, type RippleEvent, type Water } from './world';

const TALL = { width: 412, height: 915, top: 100, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };

const basin = (kept: Partial<Kept> = {}, room = TALL) => newWater({ ...FIRST, ...kept }, placeTable(room), room.still, '2027-01-02');
const whatOf = (events: RippleEvent[], what: string) => events.filter((event) => event.what === what);

/** A finger at one of the two hearts, for so many seconds. */
function press(water: Water, heart: number, seconds: number, rate = 60) {
  const { x, y } = toScreen(water.basin, water.hearts[heart].x, water.hearts[heart].y);
  touchWater(water, 1, x + 12, y - 9);
  const events = live(water, stepWater, seconds, { rate });
  leaveWater(water, 1);
  return events;
}

test.each([30, 60, 120])('at %i steps a second a heavy drop at one end rings the bell at the other, and a light one does not', (rate) => {
  const water = basin();
  press(water, 1, 0.1, rate);
  expect(whatOf(settle(water, stepWater, resting, 60, rate), 'bell')).toEqual([]);
  press(water, 1, 1.2, rate);
  const events = settle(water, stepWater, resting, 60, rate);
  expect(whatOf(events, 'bell')).toMatchObject([{ bell: 0 }]);
  expect(events.at(-1)).toMatchObject({ what: 'set', kept: { set: true } });
  expect(water.fallen).toHaveLength(2);
});

test.each([SMALL, TALL, WIDE])('every basin can be finished in a window of $width × $height, also without a finger', (room) => {
  const water = basin({}, room);
  for (let round = 0; round < 8; round++) {
    for (let tries = 0; water.set === undefined && tries < 8; tries++) {
      const missing = water.bells.find((bell) => !water.rung.includes(bell)) ?? 0;
      const { duck, hearts } = water;
      if (missing === DUCK && duck) {
        sendDuck(water);
        settle(water, stepWater, resting);
      }
      const from = missing === DUCK && duck ? (Math.abs(duck.y - hearts[0].y) < 6 ? 1 : 0) : 1 - missing;
      dropAt(water, hearts[from].x, hearts[from].y);
      settle(water, stepWater, resting);
    }
    expect([round, water.set]).toEqual([round, expect.any(Number)]);
    pour(water, roundAt(round + 1));
  }
  expect(water.bowls).toHaveLength(4);
});

test('a tap is answered at once', () => {
  const water = basin();
  press(water, 1, 0.05);
  expect(whatOf(live(water, stepWater, 0.25), 'splash')).toHaveLength(1);
});

test('small drops ring the bell only when they keep time', () => {
  const tapping = (gap: number) => {
    const water = basin({ round: 3 });
    for (let n = 0; n < 6; n++) {
      press(water, 1, 0.06);
      live(water, stepWater, gap - 0.06);
    }
    return whatOf(settle(water, stepWater, resting), 'bell').length;
  };
  expect([0.31, 0.9].map(tapping)).toEqual([1, 0]);
});

test('drops that fall anywhere else never ring a bell, however many there are', () => {
  const water = basin();
  const { x, y, wide, high } = water.basin;
  const events: RippleEvent[] = [];
  for (let n = 0; n < 60; n++) {
    const [right, down] = [0.8 * Math.sin(2.4 * n), 0.25 * Math.cos(1.7 * n)];
    touchWater(water, 1, x + right * wide, y + down * high);
    events.push(...live(water, stepWater, n % 3 ? 0.1 : 1));
    leaveWater(water, 1);
    events.push(...live(water, stepWater, 0.5));
  }
  expect([whatOf(events, 'bell').length, whatOf(events, 'splash').length > 50]).toEqual([0, true]);
});

test('the drop from a bell shows the place, and rings nothing', () => {
  const water = basin();
  drip(water);
  const events = settle(water, stepWater, resting);
  expect(whatOf(events, 'leap')).toContainEqual(expect.objectContaining({ heart: 1, meant: true }));
  expect(whatOf(events, 'bell')).toEqual([]);
});

test('however wildly it is stirred, the water stays in its bounds and the duck in the basin, and all comes to rest', () => {
  const water = basin({ round: 2, bowls: [{ round: 1, drops: [], day: '2027-01-01' }] });
  for (const id of [1, 2, 3, 4, 5]) touchWater(water, id, 206, 400 + 20 * id);
  let highest = 0;
  const events = live(water, stepWater, 20, {
    each(seconds) {
      for (const id of [1, 2, 3, 4, 5])
        moveWater(water, id, 206 + 260 * Math.sin(9 * seconds + id), 500 + 300 * Math.cos(7 * seconds * id));
      highest = Math.max(highest, water.waves.top);
    },
  });
  expect(whatOf(events, 'slop').length).toBeGreaterThan(3);
  expect(highest).toBeLessThan(6);
  for (const id of [1, 2, 3, 4, 5]) leaveWater(water, id);
  settle(water, stepWater, resting);
  const { duck, basin: place } = water;
  const at = toScreen(place, duck?.x ?? 0, duck?.y ?? 0);
  expect(Math.hypot((at.x - place.x) / place.wide, (at.y - place.y) / place.high)).toBeLessThan(1);
});

test('a basin that has set is found so, and its bowls stand inside the window', () => {
  const bowls = [0, 1, 2, 3].map((round) => ({ round, drops: [], day: '2027-01-01' }));
  for (const room of [SMALL, TALL, WIDE]) {
    const water = basin({ set: true, round: 4, bowls }, room);
    expect(settle(water, stepWater, resting, 1)).toEqual([]);
    // touched, it rings: deep in the middle, high at the rim
    const { x: middle, y: up, wide: far } = water.basin;
    for (const away of [0, 0.9]) touchWater(water, 1, middle + away * far, up);
    expect(water.events).toEqual([0, 3].map((note) => ({ what: 'bowl', note })));
    settle(water, stepWater, resting, 20);
    expect(water.gleams).toEqual([]);
    for (const { x, y, wide } of water.table.stands) {
      expect(x - wide).toBeGreaterThan(0);
      expect(x + wide).toBeLessThan(room.width);
      expect(y + 1.3 * wide).toBeLessThan(room.height);
      expect(y - 1.3 * wide).toBeGreaterThan(room.top - 20);
    }
  }
});
