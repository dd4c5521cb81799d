import { live, settle } from '../../shared/stage/live.testing';
import { leaveLamp, moveLamp, touchLamp, warmGlass } from './hands';
import { FIRST, type Kept, type Lamp, type LampEvent, placeLamp } from './lamp';
import { GLASS } from './looks';
import { afterWhile, newLamp, resting, stepLamp, switchLamp } from './sim';
import { poolOf, wallAt } from './wax';

const PLACE = placeLamp({ width: 412, top: 56, bottom: 895 });
const open = (kept: Partial<Kept> = {}, still = false) => newLamp({ ...FIRST, ...kept }, PLACE, still);
const WARM: Partial<Kept> = { lit: true, light: 1, warm: 1, evenings: 1 };
const told = (events: LampEvent[], what: LampEvent['what']) => events.filter((event) => event.what === what).length;
const at = (x: number, y: number) => [PLACE.x + x * PLACE.scale, PLACE.y - (y + 153) * PLACE.scale] as const;

/** Looked at once a second. */
function inside(seconds: number, lamp: Lamp) {
  if (seconds % 1 > 0.001) return;
  for (const { x, y, size, vx, vy } of lamp.balls) {
    const r = Math.sqrt(size);
    expect(Math.abs(x)).toBeLessThan(wallAt(y) - 0.3 * r);
    expect(y).toBeGreaterThan(0);
    expect(y).toBeLessThan(GLASS.high);
    // nothing moves quicker than a yawn
    expect(Math.hypot(vx, vy)).toBeLessThan(90);
  }
  expect(poolOf(lamp)).toBeGreaterThan(15);
}

test.each([30, 60, 120])('at %i steps a second an evening begins cold, finds its pace, and ends in hills with a lit window', (rate) => {
  const lamp = open();
  switchLamp(lamp);
  const evening = live(lamp, stepLamp, 200, { rate, each: inside });
  const first = evening.find((event) => event.what === 'home');
  expect(first).toMatchObject({ first: true });
  expect([told(evening, 'breathes'), told(evening, 'moves in'), told(evening, 'post')]).toEqual([1, 1, 1]);
  switchLamp(lamp);
  const night = settle(lamp, stepLamp, resting, 120, rate);
  expect(night.at(-1)).toMatchObject({ what: 'kept', kept: { lit: false, warm: 0, evenings: 1, moved: true } });
  expect(lamp.houses).toHaveLength(1);
  const pool = poolOf(lamp);
  for (const { y, size } of lamp.balls) expect(y).toBeLessThan(pool + 2.2 * Math.sqrt(size) + 40);
});

test('a hand on the cold glass wakes the wax: it rises there, earlier, and is soon warm', () => {
  const [alone, held] = [false, true].map((hand) => {
    const lamp = open();
    switchLamp(lamp);
    if (hand) touchLamp(lamp, 1, ...at(40, 170));
    let rises = 0;
    live(lamp, stepLamp, 25, {
      each: (now) => {
        if (rises === 0 && lamp.balls.some(({ born, wants }) => born >= 0 && wants === 0)) rises = now;
        inside(now, lamp);
      },
    });
    return { rises, warm: lamp.warm };
  });
  expect(held.rises).toBeLessThan(alone.rises - 2);
  expect(held.warm).toBeGreaterThan(3 * alone.warm);
});

test('wax comes to a warm finger, and a quick one parts it', () => {
  const lamp = open(WARM);
  live(lamp, stepLamp, 60);
  touchLamp(lamp, 1, ...at(30, 200));
  live(lamp, stepLamp, 14);
  const near = lamp.balls.filter(({ x, y, size }) => Math.hypot(x - 30, y - 200) < Math.sqrt(size) + 40);
  expect(near.length).toBeGreaterThan(1);
  leaveLamp(lamp, 1);
  const [{ x, y }] = [...near].sort((a, b) => b.size - a.size);
  const before = lamp.balls.length;
  touchLamp(lamp, 1, ...at(x - 50, y));
  for (let way = -30; way <= 60; way += 18) moveLamp(lamp, 1, ...at(x + way, y));
  leaveLamp(lamp, 1);
  expect(lamp.balls.length).toBe(before + 1);
  expect(told(live(lamp, stepLamp, 120, { each: inside }), 'met')).toBeGreaterThan(0);
});

test('houses stay on the wax, and each evening brings one more until there are seven', () => {
  const lamp = open();
  for (let evening = 1; evening <= 9; evening++) {
    switchLamp(lamp);
    live(lamp, stepLamp, 150, { rate: 30 });
    expect(lamp.houses).toHaveLength(Math.min(7, evening));
    for (const { x, y } of lamp.houses) expect([x, y].every(Number.isFinite) && Math.abs(x) < wallAt(y)).toBe(true);
    switchLamp(lamp);
    settle(lamp, stepLamp, resting, 120, 30);
  }
});

test('cold, it is lit by any touch; while it fades, only by its button', () => {
  const lamp = open();
  touchLamp(lamp, 1, ...at(30, 200));
  leaveLamp(lamp, 1);
  expect(lamp.lit).toBe(true);
  live(lamp, stepLamp, 100);
  switchLamp(lamp);
  const fading = live(lamp, stepLamp, 5);
  expect(told(fading, 'breathes')).toBe(0);
  touchLamp(lamp, 1, ...at(30, 200));
  expect(lamp.lit).toBe(false);
});

test('letters are answered with lanterns, which hang there all night and are out on the next evening', () => {
  const lamp = open({ ...WARM, houses: [[20, -1]], moved: true });
  expect(told(live(lamp, stepLamp, 250), 'answers')).toBe(3);
  switchLamp(lamp);
  const last = settle(lamp, stepLamp, resting, 120).at(-1);
  expect(last).toMatchObject({ what: 'kept', kept: { lanterns: 3 } });
  const again = open({ ...(last?.what === 'kept' ? last.kept : {}) });
  expect(again.lanterns.map(({ x }) => Math.round(x))).toEqual(lamp.lanterns.map(({ x }) => Math.round(x)));
  switchLamp(again);
  live(again, stepLamp, 5);
  expect(again.lanterns).toEqual([]);
});

test('who comes back finds it as it was, or, much later, cold and in the dark', () => {
  const lamp = open({ ...WARM, houses: [[20, 0]] });
  const last = live(lamp, stepLamp, 80).findLast((event) => event.what === 'kept');
  const kept: Kept = { ...FIRST, ...(last?.what === 'kept' ? last.kept : {}) };
  const soon = newLamp(afterWhile(kept, 5), PLACE, false);
  expect(soon).toMatchObject({ lit: true, warm: 1 });
  expect(soon.balls.length).toBe(kept.balls.length);
  const later = newLamp(afterWhile(kept, 9000), PLACE, false);
  expect(later).toMatchObject({ lit: false, warm: 0, light: 0 });
  settle(later, stepLamp, resting, 20);
  expect(later.houses).toHaveLength(kept.houses.length);
});

test.each([
  { window: [360, 640], button: [180, 512], glass: [200, 300] },
  { window: [1000, 600], button: [500, 480], glass: [515, 280] },
])('in a window of $window points the button and the glass are where one sees them', ({ window: [width, height], button, glass }) => {
  const lamp = newLamp(FIRST, placeLamp({ width, top: 56, bottom: height - 10 }), false);
  touchLamp(lamp, 1, button[0], button[1]);
  expect(lamp.lit).toBe(true);
  touchLamp(lamp, 2, glass[0], glass[1]);
  expect(lamp.fingers).toHaveLength(1);
  touchLamp(lamp, 3, 12, 300);
  expect(lamp.fingers).toHaveLength(1);
});

test('a finger that goes on from the button to the glass leaves the lamp lit; one that lets go there puts it out', () => {
  const lamp = open(WARM);
  const button = [PLACE.x, PLACE.y - 52 * PLACE.scale] as const;
  touchLamp(lamp, 1, ...button);
  moveLamp(lamp, 1, ...at(20, 120));
  expect(lamp).toMatchObject({ lit: true, fingers: [{ id: 1 }] });
  leaveLamp(lamp, 1);
  expect(lamp.lit).toBe(true);
  touchLamp(lamp, 2, ...button);
  leaveLamp(lamp, 2);
  expect(lamp.lit).toBe(false);
});

test('a finger that rests on the button warms the wax, and the lamp stays lit', () => {
  const lamp = open(WARM);
  touchLamp(lamp, 1, PLACE.x, PLACE.y - 52 * PLACE.scale);
  live(lamp, stepLamp, 3);
  expect(lamp.rise).toBeGreaterThan(5);
  leaveLamp(lamp, 1);
  expect(lamp).toMatchObject({ lit: true, fingers: [] });
});

test('somebody moves in although a hand keeps the wax up, and sends up lanterns when one knocks, until there are nine', () => {
  const lamp = open(WARM);
  touchLamp(lamp, 1, ...at(30, 250));
  expect(told(live(lamp, stepLamp, 110), 'moves in')).toBe(1);
  leaveLamp(lamp, 1);
  let answers = 0;
  for (let n = 0; n < 400 && lamp.lanterns.length < 9; n++) {
    const [{ x, y }] = lamp.houses;
    touchLamp(lamp, 1, ...at(x, y));
    leaveLamp(lamp, 1);
    answers += told(live(lamp, stepLamp, 1), 'answers');
  }
  expect([answers, lamp.lanterns.length]).toEqual([9, 9]);
});

test('a hand can be laid on it without seeing it, and takes itself away', () => {
  const lamp = open(WARM, true);
  warmGlass(lamp);
  live(lamp, stepLamp, 8);
  expect(lamp.rise).toBeGreaterThan(10);
  live(lamp, stepLamp, 3);
  expect(lamp.fingers).toEqual([]);
});
