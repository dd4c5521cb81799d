import { type Burn, type BurnEvent, ignite, layPaper, lightMiddle, newBurn, stepBurn, TOUCHES } from './burn';
import { fieldAt } from './field';
import { placeSheet } from './sheet';

const AREA = { width: 412, height: 760 };
const STEP = 1 / 60;

function paper(seed = 13) {
  const burn = newBurn(AREA);
  layPaper(burn, 1, seed);
  return burn;
}

/** A place on the sheet, in points. */
const at = ({ sheet }: Burn, u: number, v: number) => [sheet.x + u * sheet.w, sheet.y + v * sheet.h] as const;

function pass(burn: Burn, seconds: number) {
  const events: BurnEvent[] = [];
  for (let t = 0; t < seconds; t += STEP) {
    stepBurn(burn, STEP, AREA);
    events.push(...burn.events.splice(0));
  }
  return events;
}

const secondsToBurn = (burn: Burn) => {
  let seconds = 0;
  for (; !burn.done && seconds < 100; seconds += STEP) stepBurn(burn, STEP, AREA);
  return seconds;
};

test.each([
  { held: false, from: 50, to: 62 },
  { held: true, from: 7, to: 9 },
])('lit in a corner, the paper is gone after $from to $to seconds when held is $held', ({ held, from, to }) => {
  for (const seed of [0.4, 13, 39]) {
    const burn = paper(seed);
    TOUCHES.down(burn, 1, ...at(burn, 0.01, 0.01));
    if (!held) TOUCHES.up(burn, 1);
    const seconds = secondsToBurn(burn);
    expect(seconds).toBeGreaterThan(from);
    expect(seconds).toBeLessThan(to);
    for (const u of [0, 0.5, 1]) for (const v of [0, 0.5, 1]) expect(fieldAt(burn.fire, u, v, 354, 467)).toBeLessThan(0);
  }
});

test('a burn tells in its order what happens, each time with its number', () => {
  const burn = paper();
  TOUCHES.down(burn, 1, ...at(burn, 0.5, 0.5));
  const events = pass(burn, 14);
  expect(events.every(({ burn }) => burn === 1)).toBe(true);
  expect(events.slice(0, 2)).toMatchObject([{ what: 'lit' }, { what: 'held' }]);
  const percents = events.flatMap((event) => (event.what === 'burned' ? [event.percent] : []));
  expect(percents).toEqual([...percents].sort((a, b) => a - b));
  expect(percents.every((percent) => percent % 5 === 0)).toBe(true);
  expect(events.slice(-2)).toMatchObject([{ what: 'gone' }, { what: 'settled' }]);
  TOUCHES.down(burn, 1, ...at(burn, 0.5, 0.5));
  expect(pass(burn, 1)).toEqual([]);
});

test('where and how often the paper can be lit', () => {
  const burn = paper();
  const { x, y } = burn.sheet;
  TOUCHES.down(burn, 1, x - 10, y + 40); // beside it
  expect(burn.fire.n).toBe(0);
  TOUCHES.move(burn, 1, x + 30, y + 40);
  TOUCHES.move(burn, 1, x + 300, y + 400);
  expect(burn.fire.n).toBe(1);
  pass(burn, 2);
  ignite(burn, x + 30, y + 40); // burned
  expect(burn.fire.n).toBe(1);
  for (const u of [0.6, 0.7, 0.8, 0.9]) ignite(burn, ...at(burn, u, 0.95));
  expect(burn.fire.n).toBe(4);
});

test('without a finger it is lit in its middle, and not once it has been taken away', () => {
  const burn = paper();
  lightMiddle(burn);
  expect([burn.fire.px[0], burn.fire.py[0]]).toEqual([0.5, 0.5]);
  layPaper(burn, 2); // the note is edited
  lightMiddle(burn);
  TOUCHES.up(burn, 1);
  expect(pass(burn, 2)).toEqual([]);
});

test.each([
  { area: { width: 412, height: 760 }, writing: true, sheet: [28.84, 12, 354.32, 467.7] },
  { area: { width: 412, height: 760 }, writing: false, sheet: [28.84, 136.15, 354.32, 467.7] },
  { area: { width: 360, height: 500 }, writing: false, sheet: [25.2, 65, 309.6, 350] },
  { area: { width: 360, height: 190 }, writing: true, sheet: [25.2, 12, 309.6, 120] }, // above the keyboard
  { area: { width: 800, height: 1200 }, writing: false, sheet: [200, 326, 400, 528] },
])('the sheet lies in $area.width × $area.height, to be written on: $writing', ({ area, writing, sheet }) => {
  Object.values(placeSheet(area, writing)).forEach((value, i) => {
    expect(value).toBeCloseTo(sheet[i], 0);
  });
});
