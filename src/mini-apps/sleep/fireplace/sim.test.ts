import { rng } from '@/kit/numbers/random';
import { addLog, candleAt, type Fireplace, newFireplace, poke, stepFireplace, stir, tend, toggleCandle } from './fireplace';
import { addSparks, freeSlot, MOST_SPARKS, makeLayout, restY, settle } from './sim';

const AREA = { width: 390, height: 640 };
const LAYOUT = makeLayout(AREA.width, AREA.height);

/** Lets time pass; gives what was told of the fire. */
function live(fire: Fireplace, seconds: number, fps = 60, each?: () => void) {
  const told: Fireplace['events'] = [];
  for (let frame = 0; frame < seconds * fps; frame++) {
    stepFireplace(fire, 1 / fps, AREA);
    told.push(...fire.events);
    fire.events = [];
    each?.();
  }
  return told;
}

const slots = (fire: Fireplace) => fire.logs.map(({ slot }) => slot);

test.each([
  { taken: [], free: 0 },
  { taken: [0, 2], free: 1 },
  { taken: [0, 1, 2], free: 3 },
  { taken: [5, 4, 3, 2, 1, 0], free: -1 },
])('beside logs at $taken the next one lies at $free', ({ taken, free }) => {
  const [log] = newFireplace(AREA).logs;
  expect(freeSlot(taken.map((slot) => ({ ...log, slot })))).toBe(free);
});

test.each([30, 60, 120])('a fire that nobody tends burns down to ashes, however fast the screen is (%i steps a second)', (fps) => {
  const fire = newFireplace(AREA);
  const [first] = live(fire, 6, fps);
  expect(first).toEqual({ what: 'burn', level: 3, logs: 3 });
  expect(fire.heat).toBeCloseTo(1.11, 2);

  const ends: number[][] = [];
  let before = slots(fire);
  const told = live(fire, 330, fps, () => {
    const now = slots(fire);
    for (const slot of before) if (!now.includes(slot)) ends.push([slot, Math.round(fire.t)]);
    before = now;
  });
  expect(ends).toEqual([
    [2, 187],
    [1, 231],
    [0, 277],
  ]);
  expect(told.at(-1)).toEqual({ what: 'burn', level: 0, logs: 0 });
  live(fire, 30, fps);
  expect(fire.heat).toBeCloseTo(0.12 * fire.embers, 2);
});

test('a log falls, bounces twice, lies still and catches', () => {
  const fire = newFireplace(AREA);
  fire.logs = [];
  addLog(fire, AREA, 7);
  const [log] = fire.logs;
  let bounces = 0;
  let fastest = 0;
  let last = 0;
  live(fire, 1.2, 60, () => {
    if (log.vy < 0 && last > 0) bounces++;
    fastest = Math.max(fastest, log.vy);
    last = log.vy;
  });
  expect(bounces).toBe(2);
  expect(fastest).toBeGreaterThan(900);
  expect(log).toMatchObject({ slot: 0, landed: true, vy: 0, y: restY(LAYOUT, 0) });
  live(fire, 5);
  expect(log.ignite).toBe(1);
});

test('a cold firebox takes its time', () => {
  const fire = newFireplace(AREA);
  Object.assign(fire, { heat: 0, embers: 0, logs: [] });
  addLog(fire, AREA, 7);
  live(fire, 5);
  expect(fire.logs[0].ignite).toBeLessThan(0.2);
  live(fire, 10);
  expect(fire.logs[0].ignite).toBe(1);
});

test('logs that are added at once have places of their own, until none is left', () => {
  const fire = newFireplace(AREA);
  for (let i = 0; i < 4; i++) addLog(fire, AREA, i);
  expect(slots(fire)).toEqual([0, 1, 2, 3, 4, 5]);
  expect(fire.events.map(({ what }) => what)).toEqual(['log', 'log', 'log', 'full']);

  // The one that came last falls into the place of one that has burnt out.
  live(fire, 3);
  fire.logs = fire.logs.filter(({ slot }) => slot !== 5);
  fire.logs[1].burn = 0.00001;
  live(fire, 0.1);
  expect(slots(fire)).toEqual([0, 2, 3, 1]);
  expect(fire.logs[3].landed).toBe(false);
});

test('a fire that tends itself never has more than three logs for it', () => {
  const fire = newFireplace(AREA);
  fire.logs = fire.logs.slice(0, 1);
  for (let i = 0; i < 10; i++) tend(fire, AREA, i); // nothing burns while the phone is locked
  expect(slots(fire)).toEqual([0, 1, 2]);
});

test('a poker strikes sparks and shakes the logs beside it', () => {
  const fire = newFireplace(AREA);
  poke(fire, AREA, LAYOUT.fbX + 0.2 * LAYOUT.fbW, LAYOUT.fbBot - 1);
  expect(fire).toMatchObject({ flare: 0.55, pokeX: expect.closeTo(0.2, 5), embers: 0.63 });
  expect(fire.logs.map(({ jig }) => jig)).toEqual([1, 0, 0]);
  expect(fire.sparks).toHaveLength(30);
  expect(Math.max(...fire.sparks.map(({ y }) => y))).toBe(LAYOUT.grate - 0.5 * LAYOUT.logD);
  for (let i = 0; i < 4; i++) poke(fire, AREA, 195, 400);
  expect(fire.flare).toBe(1.3);

  const random = rng(1);
  const drag = (x: number) => stir(fire, AREA, x, 400, random);
  live(fire, 1);
  drag(LAYOUT.fbX - 5);
  expect(fire.events).toEqual([]);
  for (let i = 0; i < 20; i++) drag(150 + i);
  expect(fire.events).toEqual([{ what: 'stir' }]);
  expect(fire.flare).toBeLessThanOrEqual(1.1);

  addSparks(fire, 0, 0, 400, 1);
  expect(fire.sparks).toHaveLength(MOST_SPARKS);
});

test.each([
  { when: 'on the first', x: 0.17 * 390, y: 100, candle: 0 },
  { when: 'between the first two', x: 0.22 * 390, y: 100, candle: 0 },
  { when: 'on the second', x: 0.25 * 390 + 5, y: 100, candle: 1 },
  { when: 'on the last', x: 0.8 * 390, y: 100, candle: 2 },
  { when: 'beside them', x: 200, y: 100, candle: -1 },
  { when: 'below the mantel', x: 0.8 * 390, y: 140, candle: -1 },
])('a finger $when finds candle $candle', ({ x, y, candle }) => expect(candleAt(LAYOUT, x, y)).toBe(candle));

test('candles go out and come back one by one, and a turned screen moves the logs that lie', () => {
  const fire = newFireplace({ width: 0, height: 0 });
  toggleCandle(fire, 1);
  expect(fire.candles).toBe(5);
  toggleCandle(fire, 1);
  expect(fire.candles).toBe(7);
  settle(fire, AREA);
  expect(fire.logs.map(({ y }) => y)).toEqual([0, 1, 2].map((slot) => restY(LAYOUT, slot)));
});
