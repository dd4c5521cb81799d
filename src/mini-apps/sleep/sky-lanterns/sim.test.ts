import { type LanternField, makeField, makeLayout, mineAt, otherAt, readAt, release, show, stepField } from './sim';

const AREA = { width: 390, height: 560 };
const { hz } = makeLayout(AREA.width, AREA.height);

function live(field: LanternField, seconds: number, each?: () => void) {
  for (let frame = 0; frame < seconds * 60; frame++) {
    stepField(field, 1 / 60, AREA);
    each?.();
  }
}

test.each([
  [390, 560, 1],
  [320, 480, 0.82],
  [200, 300, 0.8],
  [1024, 1366, 1.3],
])('on %i × %i the scale is %f', (W, H, s) => {
  expect(makeLayout(W, H).s).toBeCloseTo(s);
});

test('a released lantern lights, lifts off, and is gone', () => {
  const field = makeField(0, 0);
  release(field, AREA, 195, 0, 1);
  expect(field.mine[0]).toMatchObject({ y: 454, lit: 0 });
  live(field, 1.5);
  expect(field.events).toEqual([]);
  expect(Math.abs(field.mine[0].y - 454)).toBeLessThan(2);
  live(field, 0.2);
  expect(field.events).toEqual([{ what: 'lift' }]);

  release(field, AREA, 195, 0, 2);
  field.selMine = 1;
  field.events = [];
  let farthest = 0;
  live(field, 90, () => {
    for (const { z } of field.mine) farthest = Math.max(farthest, z);
    if (field.mine.length === 1) expect(field.selMine).toBe(0); // the ring stays with its lantern
  });
  expect(field).toMatchObject({ mine: [], selMine: -1 });
  expect(field.events.filter(({ what }) => what === 'gone')).toHaveLength(2);
  expect(farthest).toBeLessThanOrEqual(0.9);
});

test('the sky stays full all night', () => {
  const field = makeField(AREA.width, hz);
  field.sel = 5;
  live(field, 1800);
  expect(field.sel).toBe(-1); // it has left, and come back as another
  for (let i = 0; i < field.x.length; i++) {
    expect(field.y[i]).toBeGreaterThan(-31);
    expect(field.y[i]).toBeLessThanOrEqual(hz);
    expect(field.x[i]).toBeLessThan(AREA.width + 41);
  }
  const windward = field.x.filter((x, i) => x > 0 && x < AREA.width / 3 && field.y[i] < hz / 2);
  expect(windward.length).toBeGreaterThan(12);
});

const at = (x: number, y: number, z: number) => ({ x, y, z, lit: 1, vy: 0, ph: 0, key: x, t: 9 });

test('a tap finds one’s own lantern before all others, and the older of two', () => {
  const field = makeField(0, 0);
  Object.assign(field, { x: [100, 100, 140], y: [100, 100, 100], z: [0.5, 0.5, 0.9] });
  expect(otherAt(field, 100, 100, 1)).toBe(0);
  expect(otherAt(field, 125, 100, 1)).toBe(2);
  expect(otherAt(field, 100, 140, 1)).toBe(-1);
  field.mine = [at(80, 100, 0.9), at(120, 100, 0.9)];
  expect(mineAt(field, 100, 100, 1)).toBe(0);
  readAt(field, 100, 100, AREA);
  expect(field).toMatchObject({ selMine: 0, sel: -1, events: [{ what: 'read', mine: 80 }] });
});

test('hidden lanterns are not read, and reading one ends when it is hidden', () => {
  const field = makeField(AREA.width, hz);
  const [x, y] = [field.x[200], field.y[200]];
  field.sel = 200;
  show(field, 108);
  expect(field).toMatchObject({ sel: -1, events: [{ what: 'leave' }] });
  expect(otherAt(field, x, y, 1)).toBeLessThan(108);
});
