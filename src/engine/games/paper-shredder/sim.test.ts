import type { SkImage } from '@shopify/react-native-skia';
import { live, settle } from '../../shared/stage/live.testing';
import { drag, layPage, leave, pullFor, pushFor, touch } from './hands';
import { resting, stepShredder } from './sim';
import { BOX, FIRST, FULL, type Kept, newWorld, placeShredder, type ShredderEvent, type World } from './world';

const PLACE = placeShredder({ width: 412, top: 56, bottom: 915 });
const open = (kept: Partial<Kept> = {}, still = false, place = PLACE) => newWorld({ ...FIRST, ...kept }, place, still);
const told = (events: ShredderEvent[], what: ShredderEvent['what']) => events.filter((event) => event.what === what).length;
const pageOf = () => ({ dispose: jest.fn() }) as unknown as SkImage;

/** A finger goes down or up the sheet by so many points. */
function pull(world: World, by: number, seconds: number, rate = 60) {
  const { x, y, scale } = world.place;
  touch(world, 1, x, y - 150 * scale);
  const each = (now: number) => drag(world, 1, x, y + (-150 + (by * now) / seconds) * scale);
  const events = live(world, stepShredder, seconds, { rate, each });
  leave(world, 1);
  return events;
}

test.each([30, 60, 120])('at %i steps a second a sheet goes through, its strips stay in the box, and its words are freed', (rate) => {
  const world = open();
  const page = pageOf();
  layPage(world, page, false);
  const events = pull(world, 120, 1, rate);
  expect(told(events, 'grip')).toBe(1);
  events.push(
    ...live(world, stepShredder, 6, {
      rate,
      each: () => {
        expect(Math.max(...world.x.map(Math.abs))).toBeLessThan(BOX.half + 4);
        expect(Math.max(...world.y)).toBeLessThanOrEqual(BOX.floor);
      },
    }),
  );
  expect(told(events, 'through')).toBe(1);
  expect(page.dispose).toHaveBeenCalledTimes(1);
  expect(world).toMatchObject({ page: null, sheets: 1 });
  settle(world, stepShredder, resting, 20, rate);
  expect(events.find(({ what }) => what === 'kept')).toEqual({ what: 'kept', kept: { sheets: 1, boxes: 0 } });
});

test('until it is half through it can be had back, then no more', () => {
  const world = open();
  pull(world, 60, 1);
  expect(told(pull(world, -200, 2.5), 'free')).toBe(1);
  expect(world).toMatchObject({ gripped: false, sheets: 0 });
  pull(world, 200, 1.6);
  pullFor(world);
  expect(told([...pull(world, -200, 1), ...live(world, stepShredder, 5)], 'through')).toBe(1);
});

test('a tap takes the sheet out to write on it, and the pen does not push it in', () => {
  const world = open();
  const { x, y } = PLACE;
  touch(world, 1, x, y - 100);
  leave(world, 1);
  expect(told(world.events, 'tapped')).toBe(1);
  layPage(world, null, true);
  pull(world, 90, 0.6);
  expect(told(world.events, 'stroke')).toBe(1);
  live(world, stepShredder, 1);
  expect(world).toMatchObject({ gripped: false, writing: true });
  expect(world.ink).toHaveLength(1);
  touch(world, 1, x, y + 200);
  expect(told(world.events, 'aside')).toBe(1);
});

test('a box of sheets, with all that happens to them, becomes a new one, without seeing it and without motion too', () => {
  for (const still of [false, true]) {
    const world = open({}, still);
    const events: ShredderEvent[] = [];
    for (let n = 0; n < FULL; n++) {
      pushFor(world);
      events.push(...settle(world, stepShredder, resting, 40));
      expect(world.sheets).toBe(n + 1);
    }
    for (const what of ['askew', 'chokes', 'spits', 'dark', 'tight'] as const) expect(told(events, what)).toBe(1);
    pushFor(world);
    events.push(...settle(world, stepShredder, resting, 40));
    expect(told(events, 'new')).toBe(1);
    expect(world).toMatchObject({ sheets: 0, boxes: 1, press: 0 });
  }
});

test('one short push is enough for each sheet, two for one that is spat out: left alone, the machine gets over its troubles', () => {
  const world = open();
  for (let n = 0; n < FULL; n++) {
    for (let pushes = 0; world.sheets === n; pushes++) {
      expect(pushes).toBeLessThan(2);
      pull(world, 30, 0.2);
      settle(world, stepShredder, resting, 40);
    }
  }
});

test('a hand may be early: what it asks of the next sheet, or of the full head, is done when its time comes', () => {
  const { x, y, scale } = PLACE;
  const soon = () => {
    const world = open();
    pushFor(world);
    for (let n = 0; n < 600 && world.loose < 0; n++) live(world, stepShredder, 0.05);
    return world;
  };
  const tapped = soon();
  touch(tapped, 1, x, y - 100);
  leave(tapped, 1);
  expect(told(tapped.events, 'tapped')).toBe(0);
  expect(told(live(tapped, stepShredder, 2), 'tapped')).toBe(1);
  const flung = soon();
  pull(flung, 120, 0.2);
  expect(told(live(flung, stepShredder, 12), 'through')).toBe(1);
  expect(flung.sheets).toBe(2);

  for (const from of [-150, 50]) {
    const full = open({ sheets: FULL });
    touch(full, 1, x, y + from * scale);
    drag(full, 1, x, y + (from + 60) * scale);
    live(full, stepShredder, 0.2);
    leave(full, 1);
    expect(told(settle(full, stepShredder, resting, 30), 'new')).toBe(1);
    expect(full).toMatchObject({ sheets: 0, boxes: 1, alone: false });
  }
});

test('choked, it goes on when the sheet is pulled up a little; the full head waits until the mouse is out', () => {
  const world = open({ sheets: 3 });
  live(world, stepShredder, 1);
  pull(world, 60, 1);
  live(world, stepShredder, 4);
  expect(world.choked).toBe('yes');
  expect(told(pull(world, -50, 0.8), 'coughs')).toBe(1);
  settle(world, stepShredder, resting, 30);
  expect(world.sheets).toBe(4);

  for (const place of [PLACE, placeShredder({ width: 360, top: 56, bottom: 640 }), placeShredder({ width: 1000, top: 56, bottom: 600 })]) {
    const full = open({ sheets: FULL }, false, place);
    touch(full, 1, place.x, place.y + 50 * place.scale);
    drag(full, 1, place.x, place.y + 170 * place.scale);
    expect(told(live(full, stepShredder, 0.9), 'pressed')).toBe(0);
    expect(told(live(full, stepShredder, 1.5), 'pressed')).toBe(1);
    expect(full.mouse.does).toBe('watches');
  }
});

test('a sheet that goes in askew runs once it is pulled straight, one that is spat out has to be pushed again, and the last one leant on', () => {
  const { x, y, scale } = PLACE;
  const seconds = (steer: number) => {
    const world = open({ sheets: 1 });
    pull(world, 60, 0.5);
    live(world, stepShredder, 1);
    touch(world, 1, x, y - 150 * scale);
    drag(world, 1, x + steer * scale, y - 150 * scale);
    let now = 0;
    for (; now < 20 && world.loose < 0; now += 0.1) live(world, stepShredder, 0.1);
    return now;
  };
  expect(seconds(-34)).toBeLessThan(0.75 * seconds(0));

  const spat = open({ sheets: 4 });
  expect(told([...pull(spat, 60, 0.5), ...live(spat, stepShredder, 4)], 'free')).toBe(1);
  expect(spat).toMatchObject({ gripped: false, sheets: 4 });
  expect(told([...pull(spat, 60, 0.5), ...live(spat, stepShredder, 6)], 'through')).toBe(1);

  const last = open({ sheets: FULL - 1 });
  pull(last, 60, 0.5);
  const before = last.cut;
  live(last, stepShredder, 1);
  const idle = last.cut - before;
  pull(last, 120, 1);
  expect(last.cut - before - idle).toBeGreaterThan(2 * idle);
});

test('whoever has written pushes the sheet in with the pen', () => {
  const world = open();
  layPage(world, null, true);
  expect(told(pull(world, 240, 0.5), 'pushed')).toBe(1);
  expect(world.ink).toEqual([]);
});
