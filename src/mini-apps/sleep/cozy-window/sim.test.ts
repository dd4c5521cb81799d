import { DROP_CAP, spawnDrop } from './drops';
import { makeLayout, thingAt } from './layout';
import { EV_THUNDER, EV_WIPE, flashAt, makeScene, refit, set, step, type WindowScene, wipeAt } from './sim';

const LAYOUT = makeLayout(390, 660);
const SETTINGS = { rain: 1, thunder: 0, fog: 1, lights: 1, lamp: 1 };

const newWindow = (settings: Partial<typeof SETTINGS> = {}) => {
  const scene = makeScene(LAYOUT);
  set(scene, { ...SETTINGS, ...settings });
  return scene;
};

/** A glass without rain, and with these drops only. */
function dryWindow(drops: { x: number; y: number; r: number; slide?: number }[]) {
  const scene = newWindow();
  for (const drop of scene.drops) drop.on = 0;
  for (const [i, drop] of drops.entries()) Object.assign(scene.drops[i], { on: 1, slide: 0, ly: drop.y, ...drop });
  return scene;
}

/** Lets time pass; gives the moments at which something of this kind happened. */
function live(
  scene: WindowScene,
  seconds: number,
  { fps = 60, code = EV_THUNDER, each }: { fps?: number; code?: number; each?: () => void } = {},
) {
  const moments: number[] = [];
  for (let frame = 0; frame < seconds * fps; frame++) {
    step(scene, 1 / fps);
    for (const [what] of scene.events) if (what === code) moments.push(scene.t);
    scene.events = [];
    each?.();
  }
  return moments;
}

test.each([
  { x: 210, y: 390, thing: 'cat' },
  { x: 225, y: 390, thing: 'tea' },
  { x: 306, y: 300, thing: 'lamp' },
  { x: 200, y: 100, thing: undefined },
])('a tap at $x, $y is for: $thing', ({ x, y, thing }) => {
  expect(thingAt(LAYOUT, x, y)).toBe(thing);
});

test.each([
  { move: 6, spots: 1, heard: 1 },
  { move: 15, spots: 2, heard: 2 },
  { move: 40, spots: 3, heard: 2 },
  { move: 120, spots: 2, heard: 2 },
])('a finger that moves by $move points clears $spots spots', ({ move, spots, heard }) => {
  const scene = dryWindow([]);
  wipeAt(scene, 100, 200, true);
  wipeAt(scene, 100 + move, 200, false);
  expect(scene.wipes.filter(({ age }) => age === 0)).toHaveLength(spots);
  expect(scene.events.filter(([code]) => code === EV_WIPE)).toHaveLength(heard);
});

test('a finger takes drops with it, also from clear glass, which makes no sound', () => {
  const scene = dryWindow([
    { x: 100, y: 200, r: 3 },
    { x: 150, y: 200, r: 3 },
  ]);
  set(scene, { ...SETTINGS, fog: 0 });
  wipeAt(scene, 105, 200, true);
  expect(scene.drops.filter(({ on }) => on)).toHaveLength(1);
  expect(scene.events).toEqual([]);
});

test.each([30, 60, 120])('rain runs together and down, however fast the screen is (%i steps a second)', (fps) => {
  const scene = newWindow();
  let runs = 0;
  let running = new Set<number>();
  let longest = 0;
  live(scene, 300, {
    fps,
    each() {
      const now = new Set(scene.drops.flatMap(({ on, slide }, i) => (on && slide ? [i] : [])));
      for (const i of now) if (!running.has(i)) runs++;
      running = now;
      for (const { x1, y1, x2, y2 } of scene.trails) longest = Math.max(longest, Math.hypot(x2 - x1, y2 - y1));
    },
  });
  expect(runs / 5).toBeGreaterThan(6);
  expect(runs / 5).toBeLessThan(18);
  expect(longest).toBeLessThan(16);
});

test('a running drop takes in what it meets, but not what it has just left', () => {
  const scene = dryWindow([
    { x: 100, y: 100, r: 5, slide: 1 },
    { x: 100, y: 130, r: 3 },
  ]);
  scene.spawnAcc = -99;
  live(scene, 1.5);
  expect(scene.drops[0].y).toBeGreaterThan(130);
  expect(scene.drops[1]).not.toMatchObject({ y: 130, on: 1 });
  expect(scene.drops.filter(({ on, slide }) => on && !slide).length).toBeGreaterThan(1);
});

test('on a full glass a new drop replaces none that runs', () => {
  const places = Array.from({ length: DROP_CAP }, (_, i) => ({ x: -500, y: -500 - 50 * i, r: 4, slide: i === 7 ? 0 : 1 }));
  const scene = dryWindow(places);
  for (let i = 0; i < 5; i++) spawnDrop(scene);
  expect(scene.drops.filter(({ slide }) => slide).length).toBeGreaterThanOrEqual(DROP_CAP - 1);
  expect(scene.drops[7].x).toBeGreaterThan(0);
});

test('thunder comes after 12 seconds, then after 24 to 60, and sooner when it has just been asked for', () => {
  const [first, ...others] = live(newWindow({ thunder: 1 }), 600);
  expect(first).toBeCloseTo(12, 1);
  let before = first;
  for (const at of others) {
    expect(at - before).toBeGreaterThan(24);
    expect(at - before).toBeLessThan(60.1);
    before = at;
  }

  const scene = newWindow();
  expect(live(scene, 30)).toEqual([]);
  scene.nextBolt = 80;
  set(scene, { ...SETTINGS, thunder: 1 });
  expect(live(scene, 10)[0]).toBeCloseTo(38, 1);
  expect([0.06, 0.16, 0.22, 1.4].map(flashAt).map((flash) => Number(flash.toFixed(3)))).toEqual([1, 0.2, 0.8, 0]);
});

test('the cat sleeps and purrs, and the tea grows cold', () => {
  const scene = newWindow();
  live(scene, 420.1);
  expect(scene.warmth).toBe(0);
  scene.purr = 9;
  live(scene, 5);
  expect(scene.zs.some(({ on }) => on)).toBe(false);
  live(scene, 4.1);
  expect(scene.zs.filter(({ on }) => on)).toHaveLength(1);
});

test('a window that is not measured yet is empty, and one that is turned keeps what runs on it', () => {
  const scene = makeScene(makeLayout(0, 0));
  live(scene, 15);
  expect(scene.streaks).toEqual([]);

  refit(scene, LAYOUT, 5);
  live(scene, 30);
  const { t } = scene;
  refit(scene, makeLayout(360, 584), 6);
  live(scene, 900, { fps: 30 });
  expect(scene.t).toBeCloseTo(t + 900, 0);
  for (const { x, y, r, on } of scene.drops) if (on) expect(Math.abs(x) + Math.abs(y) + r).toBeLessThan(2000);
});
