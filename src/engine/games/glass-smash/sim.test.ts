import { live, settle } from '../../shared/stage/live.testing';
import { move, press, release, strikeFor } from './hands';
import { PANES } from './panes';
import { placeGlass } from './room';
import { resting, stepGlass } from './sim';
import { deedsFor } from './words';
import { FIRST, type GlassEvent, type Kept, newWorld, PLATE, type World } from './world';

const PLACE = placeGlass({ width: 412, top: 56, bottom: 915 });
const open = (kept: Partial<Kept> = {}, still = false, place = PLACE) => newWorld({ ...FIRST, ...kept }, place, still);
const told = (events: GlassEvent[], what: GlassEvent['what']) => events.filter((event) => event.what === what).length;

/** Places are those of the window. */
function blow(world: World, x: number, y: number, held = 0.06, rate = 60) {
  press(world, 1, x, y);
  const events = live(world, stepGlass, held, { rate });
  release(world, 1);
  return [...events, ...live(world, stepGlass, 0.6, { rate })];
}

function stroke(world: World, from: readonly [number, number], to: readonly [number, number], seconds = 0.3) {
  press(world, 1, ...from);
  const at = (n: 0 | 1, part: number) => from[n] + (to[n] - from[n]) * part;
  const events = live(world, stepGlass, seconds, { each: (now) => move(world, 1, at(0, now / seconds), at(1, now / seconds)) });
  move(world, 1, ...to);
  release(world, 1);
  return [...events, ...live(world, stepGlass, 1.5)];
}

test.each([30, 60, 120])('at %i steps a second a glass breaks, lies on its plate, and becomes the next one', (rate) => {
  const world = open();
  const events: GlassEvent[] = [];
  for (let n = 0; n < 30 && world.standing.length; n++)
    events.push(...blow(world, 110 + ((n * 67) % 200), 220 + ((n * 131) % 400), 0.5, rate));
  events.push(...settle(world, stepGlass, resting, 30, rate));
  expect(told(events, 'heap')).toBe(1);
  expect(world.lying.length).toBeGreaterThan(20);
  for (const { x, near } of world.lying) expect((x / PLATE.wide) ** 2 + ((near - PLATE.y) / PLATE.deep) ** 2).toBeLessThan(1.15);

  press(world, 1, 200, 700);
  const melts = live(world, stepGlass, 6, { rate });
  expect(told(melts, 'new')).toBe(1);
  expect(world).toMatchObject({ round: 1, lying: [] });
  expect(settle(world, stepGlass, resting, 20, rate).length).toBeLessThan(5);
});

test('safety glass holds in its middle and bursts at its rim, a singing one swings up, and mirrors fall along a line', () => {
  const safe = open({ round: 2 });
  for (let n = 0; n < 5; n++) expect(told(blow(safe, 206, 420, 1), 'holds')).toBe(1);
  expect(safe.standing).toHaveLength(1);
  expect(told(blow(safe, 66, 500), 'dice')).toBe(1);
  expect(told(settle(safe, stepGlass, resting), 'heap')).toBe(1);

  const sings = open({ round: 3 });
  for (let n = 0; n < 12 && sings.standing.length; n++) stroke(sings, [130, 300], [280, n % 2 ? 300 : 420]);
  expect(sings.standing).toEqual([]);

  const mirror = open({ round: 5 });
  for (const y of [200, 600]) expect(told(blow(mirror, 206, y), 'holds')).toBe(1);
  const area = () => mirror.standing.reduce((sum, shard) => sum + shard.area, 0) / mirror.whole;
  stroke(mirror, [40, 300], [380, 360]);
  expect(area()).toBeCloseTo(0.7, 0);
  // the upper bruise has fallen with its piece
  expect(mirror.marks).toHaveLength(1);
  stroke(mirror, [200, 700], [210, 250]);
  expect(area()).toBeLessThan(0.5);
  expect(mirror.standing).toHaveLength(1);
});

test('whoever only taps, beside the glass too, still gets through each of the first eleven', () => {
  const world = open();
  for (let round = 0; round < 11; round++) {
    let taps = 0;
    // a second pane may stand behind the first
    while (world.standing.length && taps < 60) {
      for (; world.standing.length && taps < 60; taps++) blow(world, 60 + ((taps * 97) % 300), 180 + ((taps * 131) % 480));
      settle(world, stepGlass, resting, 30);
    }
    expect([round, taps < 60]).toEqual([round, true]);
    press(world, 1, 200, 700);
    live(world, stepGlass, 2);
    release(world, 1);
    live(world, stepGlass, 5);
    expect(world.round).toBe(round + 1);
  }
});

test('in the middle of a round it goes on where it was, in a lower room too', () => {
  const world = open({ round: 1 });
  const events = [...blow(world, 200, 400, 0.5), ...blow(world, 150, 480, 0.5), ...settle(world, stepGlass, resting)];
  const last = events.findLast((event) => event.what === 'kept');
  const kept = last?.what === 'kept' ? last.kept : FIRST;
  expect(JSON.stringify(kept).length).toBeLessThan(20_000);
  for (const place of [PLACE, placeGlass({ width: 360, top: 56, bottom: 640 }), placeGlass({ width: 1000, top: 56, bottom: 600 })]) {
    const again = open(kept, false, place);
    expect(again.standing).toHaveLength(world.standing.length);
    expect(again.lying).toHaveLength(world.lying.length);
    // what stood still holds together
    const next = live(again, stepGlass, 1);
    expect(told(next, 'fallen')).toBe(0);
    const { x, y } = again.standing.reduce((one, other) => (other.area > one.area ? other : one));
    expect(told(blow(again, place.x + x * place.scale, place.y + y * place.scale, 0.8), 'crack')).toBe(1);
  }
});

test('whoever leaves right after a blow finds its pieces falling, and the last one counts', () => {
  const world = open({ round: 3 });
  for (let n = 0; n < 3; n++) strikeFor(world, 'stroke');
  const kept = live(world, stepGlass, 0.02).findLast((event) => event.what === 'kept');
  if (kept?.what !== 'kept') throw new Error('nothing was kept');
  expect(kept.kept.falling).toBeGreaterThan(0);
  const again = open(kept.kept);
  expect(again.flying).toHaveLength(world.flying.length);
  expect(told(settle(again, stepGlass, resting), 'heap')).toBe(1);

  press(again, 1, 200, 700);
  const melts = live(again, stepGlass, 2).findLast((event) => event.what === 'kept');
  if (melts?.what !== 'kept') throw new Error('the heap was not kept');
  expect(told(live(open(melts.kept), stepGlass, 4), 'new')).toBe(1);
});

test('however it is struck by five fingers, it comes to rest', () => {
  const world = open({ round: 4 });
  for (let n = 0; n < 240; n++) {
    const [x, y] = [206 + 190 * Math.sin(1.7 * n), 450 + 300 * Math.sin(2.3 * n + 1)];
    press(world, n % 5, x, y);
    live(world, stepGlass, 0.04);
    if (n > 3) release(world, (n + 1) % 5);
  }
  for (let finger = 0; finger < 5; finger++) release(world, finger);
  settle(world, stepGlass, resting, 30);
  expect(world.standing.length + world.lying.length).toBeLessThan(400);
});

test('all of them can be broken without seeing them, and without motion', () => {
  const world = open({}, true);
  let kept: Kept = FIRST;
  const wait = (seconds: number) => {
    for (const event of live(world, stepGlass, seconds)) if (event.what === 'kept') kept = event.kept;
  };
  for (let round = 0; round < PANES.length; round++) {
    for (let n = 0; n < 60 && world.standing.length; n++) {
      const deeds = deedsFor(kept);
      strikeFor(world, (deeds[2] ?? deeds[n % 2]).name as 'activate');
      wait(1);
    }
    wait(1);
    expect(deedsFor(kept)).toEqual([{ name: 'activate', label: 'Melt the heap' }]);
    strikeFor(world, 'activate');
    wait(4);
    expect(kept.round).toBe(round + 1);
  }
});
