import { isFlat } from './sheets';
import {
  type KeptRoll,
  keptRoll,
  leaveWrap,
  moveWrap,
  NEW_ROLL,
  newWrap,
  placeSheet,
  popNext,
  resting,
  stepWrap,
  touchWrap,
  type Wrap,
} from './sim';

const TOP = 50;
const open = (kept: KeptRoll = NEW_ROLL, still = false) => newWrap(kept, { left: 0, top: TOP, width: 400 }, still);

/** Lets time pass and tells what happened. */
function live(wrap: Wrap, seconds: number) {
  for (let frame = 0; frame < 60 * seconds; frame++) stepWrap(wrap, 1 / 60);
  return wrap.events.splice(0).map(({ what }) => what);
}

function press(wrap: Wrap, index: number, seconds: number) {
  const { x, y } = wrap.sheets[0].bubbles[index];
  touchWrap(wrap, 1, x, TOP + y);
  const heard = live(wrap, seconds);
  leaveWrap(wrap, 1);
  return [...heard, ...live(wrap, 0.4)];
}

const airIn = ({ sheets: [{ bubbles }] }: Wrap) => bubbles.reduce((sum, { air }) => sum + air, 0);
const flatten = (wrap: Wrap) => {
  while (!isFlat(wrap.sheets[0])) popNext(wrap);
  return live(wrap, 2);
};

test('a bubble dents at the touch and bursts when the finger leaves', () => {
  const wrap = open();
  const [first] = wrap.sheets[0].bubbles;
  touchWrap(wrap, 1, first.x, TOP + first.y);
  expect([first.dent > 0.5, first.air]).toEqual([true, 1]);
  leaveWrap(wrap, 1);
  expect([first.air, first.whole]).toEqual([0, false]);
  expect(live(wrap, 1)).toEqual(['pop', 'changed']);
  expect(resting(wrap)).toBe(true);
  expect(press(wrap, 0, 0.6)).toEqual(['crackle']); // there is nothing left to burst
  live(wrap, 1);
  expect([resting(wrap), first.dent]).toEqual([true, 0]);
});

test('a hasty stroke leaves no bubble of its row out', () => {
  const wrap = open();
  const row = wrap.sheets[0].bubbles.slice(0, 7);
  touchWrap(wrap, 1, row[0].x, TOP + row[0].y);
  moveWrap(wrap, 1, row[6].x, TOP + row[6].y);
  leaveWrap(wrap, 1);
  expect(row.map(({ whole }) => whole)).toEqual(row.map(() => false));
  expect(airIn(wrap)).toBe(77);
});

test.each([
  { window: [360, 640], corners: [22, 338, 85, 545] },
  { window: [900, 640], corners: [279, 621, 88, 602] },
])('in a window of $window points the finger bursts what it is on', ({ window: [width, height], corners }) => {
  const wrap = newWrap(NEW_ROLL, placeSheet({ width, height, top: 56, bottom: 628, still: false }), false);
  const [left, right, top, bottom] = corners;
  const burst = () => wrap.sheets[0].bubbles.flatMap(({ whole }, n) => (whole ? [] : n));
  for (const [x, y, n] of [
    [left, top, 0],
    [right - 20, top, 6],
    [left + 20, bottom, 77],
    [right, bottom, 83],
  ]) {
    touchWrap(wrap, 1, x, y);
    leaveWrap(wrap, 1);
    expect(burst()).toContain(n);
  }
  expect(burst()).toHaveLength(4);
});

test('a fat one takes its neighbours with it, leaves a star, and throws off who sits on it', () => {
  const wrap = open({ ...NEW_ROLL, sheet: 4 });
  const [sheet] = wrap.sheets;
  const fat = sheet.bubbles[38];
  fat.air = 18;
  live(wrap, 1);
  expect(wrap.guest).toMatchObject({ x: expect.closeTo(sheet.bubbles[wrap.guest?.on ?? 0].x) });
  if (wrap.guest) wrap.guest.on = 38;
  const before = sheet.bubbles.filter(({ air }) => air > 0).length;
  touchWrap(wrap, 1, fat.x, TOP + fat.y);
  leaveWrap(wrap, 1);
  const heard = live(wrap, 4);
  const after = sheet.bubbles.filter(({ air }) => air > 0);
  expect(before - after.length).toBeGreaterThan(8);
  expect(after.length).toBeGreaterThan(40);
  expect(heard).toEqual(expect.arrayContaining(['took', 'flutter']));
  expect([resting(wrap), after.includes(sheet.bubbles[wrap.guest?.on ?? 38])]).toEqual([true, true]);
  expect(open(keptRoll(wrap)).sheets[0].bubbles[38]).toMatchObject({ whole: false, bang: 24 });
});

test('a slow finger moves the air on, and none is lost, until a whole sheet is in one bubble', () => {
  const wrap = open();
  expect(press(wrap, 10, 1)).toEqual(expect.arrayContaining(['seep', 'swell']));
  expect(wrap.sheets[0].bubbles[10]).toMatchObject({ air: 0, whole: true });
  const full = () => wrap.sheets[0].bubbles.map((bubble, index) => ({ ...bubble, index })).filter(({ air }) => air > 0);
  let presses = 1;
  for (; full().length > 1 && presses < 200; presses++) press(wrap, full().sort((a, b) => a.air - b.air)[0].index, 1.2);
  expect(full()).toHaveLength(1);
  expect(airIn(wrap)).toBeCloseTo(84);
  expect(presses).toBeLessThan(120);
});

test.each([{ still: false }, { still: true }])(
  'a flat sheet is told once, torn off, and the next one comes (no motion: $still)',
  ({ still }) => {
    const wrap = open(NEW_ROLL, still);
    expect(flatten(wrap).filter((what) => what === 'flat')).toHaveLength(1);
    touchWrap(wrap, 1, 40, 300);
    moveWrap(wrap, 1, 120, 260);
    expect(wrap.sheets[0].number).toBe(0);
    for (let x = 140; x < 400; x += 20) moveWrap(wrap, 1, x, 200);
    expect(live(wrap, 3)).toContain('torn');
    moveWrap(wrap, 1, 100, 200);
    leaveWrap(wrap, 1);
    expect(wrap).toMatchObject({ sheets: [{ number: 1 }, { number: 2 }], off: undefined, slide: 0, busy: false });
    expect(airIn(wrap)).toBe(28); // the hand that pulled has burst none of them
  },
);

test('taps alone tear it off as well, but not the hasty ones after the last bang', () => {
  const wrap = open();
  while (!isFlat(wrap.sheets[0])) popNext(wrap);
  for (let tap = 0; tap < 5; tap++) {
    touchWrap(wrap, 1, 200, 300);
    leaveWrap(wrap, 1);
    live(wrap, 0.1);
  }
  expect(wrap.sheets[0].number).toBe(0);
  live(wrap, 1);
  for (let tap = 0; tap < 3; tap++) {
    touchWrap(wrap, 1, 200, 300);
    leaveWrap(wrap, 1);
  }
  expect(wrap.sheets[0].number).toBe(1);
});

test('a hand that rubs on does not tear the flat sheet off; after a pause it does', () => {
  const wrap = open();
  while (!isFlat(wrap.sheets[0])) popNext(wrap);
  const stroke = (pause: number) => {
    live(wrap, pause);
    touchWrap(wrap, 1, 40, 300);
    for (let x = 60; x < 400; x += 20) {
      moveWrap(wrap, 1, x, 300);
      live(wrap, 1 / 60);
    }
    leaveWrap(wrap, 1);
    return wrap.sheets[0].number;
  };
  expect([stroke(0.2), stroke(0.2), stroke(0.2), stroke(0.4)]).toEqual([0, 0, 0, 1]);
});

test('goes on where it was: what burst, what swelled, and the next sheet', () => {
  const wrap = open({ ...NEW_ROLL, sheet: 3 });
  press(wrap, 5, 0);
  press(wrap, 40, 1);
  const [, next] = wrap.sheets;
  touchWrap(wrap, 1, next.bubbles[0].x, TOP + 576 + next.bubbles[0].y);
  leaveWrap(wrap, 1);
  const kept = JSON.parse(JSON.stringify(keptRoll(wrap)));
  const again = open(kept);
  expect(keptRoll(again)).toEqual(kept);
  expect(again.sheets.map(({ bubbles }) => bubbles.filter(({ whole }) => !whole).length)).toEqual([1, 1]);
});

test('two fingers on one bubble burst it once; a save of another shape is a new sheet', () => {
  const wrap = open({ ...NEW_ROLL, air: [0, 0, 0] });
  const [{ x, y }] = wrap.sheets[0].bubbles;
  for (const id of [1, 2]) touchWrap(wrap, id, x, TOP + y);
  for (const id of [1, 2]) leaveWrap(wrap, id);
  expect(live(wrap, 1).filter((what) => what === 'pop')).toHaveLength(1);
  expect(airIn(wrap)).toBe(83);
});
