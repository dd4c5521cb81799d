import { live, settle } from '../../shared/stage/live.testing';
import { HANDS, inTray } from './hands';
import { DRUM, GLASS, PHOTO } from './looks';
import { dropBit, leanTube, MOST, pressEye, resting, stepTube, turnOn } from './sim';
import { FIRST, type Kept, keptOf, newWorld, placeTube, TRAY, type World } from './tube';
import { labelFor } from './words';

const PLACE = placeTube({ width: 412, height: 915, top: 60, bottom: 895, still: false });
const open = (kept: Partial<Kept> = {}, photos = 0) => newWorld({ ...FIRST, ...kept }, PLACE, false, photos);
const names = (events: { what: string }[]) => events.map(({ what }) => what);
const outside = ({ bits }: World) => bits.filter(({ x, y, radius }) => Math.hypot(x, y) > DRUM - 0.5 * radius).length;

test.each([30, 60, 120])('at %d steps a second the glass falls, stays in its drum, and comes to rest', (rate) => {
  const world = open();
  expect(names(live(world, stepTube, 1))).not.toContain('clack'); // what lies there when one opens it lies still
  turnOn(world);
  const events = live(world, stepTube, 2, { rate, each: () => expect(outside(world)).toBe(0) });
  expect(names(events)).toEqual(expect.arrayContaining(['turns', 'clack']));
  settle(world, stepTube, resting, 20, rate);
  expect(outside(world)).toBe(0);
  // and lies low
  expect(world.bits.reduce((sum, { y }) => sum + y, 0) / world.bits.length).toBeGreaterThan(15);
});

test('after a whole turn the drawer comes; what is dropped in makes room for itself, and a photograph breaks', () => {
  const world = open();
  for (let turn = 0; turn < 6; turn++) {
    turnOn(world);
    live(world, stepTube, 1);
  }
  expect(world.drawer).toBeCloseTo(1, 1);
  const { length } = world.bits;
  dropBit(world, GLASS + 3);
  dropBit(world, PHOTO);
  expect(world.bits).toHaveLength(Math.min(MOST, length + 7));
  const events = settle(world, stepTube, resting, 20);
  const { kept } = events.findLast((event) => event.kept) ?? {};
  expect(open(kept).bits.map(({ kind }) => kind)).toEqual(world.bits.map(({ kind }) => kind));
});

test('a kept star shines, then stands in the window; the fourth takes the place of the first', () => {
  const world = open({ turned: 9 });
  const first = [...FIRST.bits];
  for (let star = 1; star <= 4; star++) {
    pressEye(world);
    const events = live(world, stepTube, 8);
    expect(names(events)).toContain('dark');
    expect(names(events).includes('window')).toBe(star === 3);
    turnOn(world);
    live(world, stepTube, 3);
  }
  expect(world.stars).toHaveLength(3);
  expect(world.stars[0].bits).not.toEqual(first);
  const again = open({ stars: world.stars, shown: world.shown });
  expect(again.stars).toEqual(world.stars);
});

test('each window brings other mirrors, and its stars are counted anew', () => {
  const old = { bits: FIRST.bits, turn: 0, square: true };
  const world = open({ turned: 9, stars: [old, old, old], shown: 6 });
  expect(world.stars[0].mirrors).toBe(1); // as it was kept when there were only two kinds
  pressEye(world);
  live(world, stepTube, 8);
  expect(world.stars[2].mirrors).toBe(2);
  expect(labelFor({ ...FIRST, ...keptOf(world) })).toContain('1 star of 3');
});

test('however much is dropped in, there is always glass for the light', () => {
  const world = open({ turned: 9 });
  for (let n = 0; n < 60; n++) dropBit(world, GLASS + (n % 2 ? 3 : 4));
  expect(world.bits).toHaveLength(MOST);
  expect(world.bits.filter(({ kind }) => kind < GLASS).length).toBeGreaterThan(10);
  expect(labelFor({ ...FIRST, ...keptOf(world) })).toMatch(/a star of (keys, buttons|buttons, keys) and .* glass/);
});

test('somebody walks over the glass when it has been still for a while, and leaves when it turns', () => {
  const world = open({ turned: 9, shown: 2 });
  expect(names(settle(world, stepTube, resting, 30))).toContain('beetle');
  turnOn(world);
  settle(world, stepTube, (now) => now.beetle > 0.2, 30);
  turnOn(world);
  live(world, stepTube, 0.1);
  expect(world.beetle).toBe(-1);
});

test('a phone that lies on its side lets the glass slide there', () => {
  const world = open();
  leanTube(world, 1);
  live(world, stepTube, 3);
  expect(world.bits.reduce((sum, { x }) => sum + x, 0) / world.bits.length).toBeGreaterThan(15);
});

test.each([
  [360, 640],
  [1100, 620],
])('in a window of %d × %d a finger turns the tube, carries a key to it, and keeps a star with a tap', (width, height) => {
  const place = placeTube({ width, height, top: 56, bottom: height - 16, still: false });
  const world = newWorld({ ...FIRST, turned: 9 }, place, false);
  const drag = (from: readonly [number, number], to: readonly [number, number]) => {
    HANDS.down?.(world, 1, ...from);
    live(world, stepTube, 0.3, {
      each: (now) => HANDS.move?.(world, 1, from[0] + ((to[0] - from[0]) * now) / 0.3, from[1] + ((to[1] - from[1]) * now) / 0.3),
    });
    HANDS.move?.(world, 1, ...to);
    HANDS.up?.(world, 1, ...to);
  };
  drag([place.x, place.y - 140 * place.scale], [place.x + 120 * place.scale, place.y - 40 * place.scale]);
  expect(world.turn).toBeGreaterThan(0.5);
  const key = [place.tray.x + 0.5 * TRAY.each * place.tray.scale, place.tray.y] as const;
  expect(inTray(place, 0, ...key)).toBe(GLASS + 3);
  expect(place.tray.y + 31 * place.tray.scale).toBeLessThan(height);
  drag(key, [place.x, place.y]);
  expect(world.bits.at(-1)?.kind).toBe(GLASS + 3);
  HANDS.down?.(world, 1, place.x, place.y);
  HANDS.up?.(world, 1, place.x, place.y);
  expect(names(world.events)).toContain('star');
});
