import { live, settle } from '../../shared/stage/live.testing';
import { type Cradles, FIRST, freshOf, type Kept, MOST, newCradles, placeOf, rowAt } from './cradle';
import { leaveCradles, letFall, moveCradles, touchCradles } from './hands';
import { BALLS, CRADLE, LONG, PIVOT } from './looks';
import { bring, comeHome, resting, stepCradles } from './sim';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 88, bottom: 890, still: false },
  { width: 800, height: 1280, top: 88, bottom: 1250, still: false },
];
const cradle = (kept: Partial<Kept> = {}, window = 1) => newCradles({ ...FIRST, ...kept }, placeOf(WINDOWS[window]));
const letGo = (world: Cradles, balls = 1, far = 0.42) => {
  letFall(world, balls, far);
  return live(world, stepCradles, 1 / 60);
};
const count = (events: { what: string }[], what: string) => events.filter((event) => event.what === what).length;

/** Where a ball is seen. */
function ballAt(world: Cradles, ball: number) {
  const foot = { x: 0, y: 0, scale: 1 };
  rowAt(world, 0, foot);
  const angle = world.at[ball];
  return [
    foot.x + foot.scale * (2 * CRADLE.radius * (ball - 2) + LONG * Math.sin(angle)),
    foot.y + foot.scale * (LONG * Math.cos(angle) - PIVOT),
  ] as const;
}

/** A finger draws a ball aside, and lets it go. */
function draw(world: Cradles, ball: number, by: number) {
  const [x, y] = ballAt(world, ball);
  touchCradles(world, 1, x, y);
  const events = live(world, stepCradles, 0.4, { each: (seconds) => moveCradles(world, 1, x + (by * seconds) / 0.4, y) });
  live(world, stepCradles, 0.3);
  leaveCradles(world, 1);
  return [...events, ...live(world, stepCradles, 1 / 60)];
}

test.each([
  { ball: 0, by: -80, balls: 1 },
  { ball: 1, by: -80, balls: 2 },
  { ball: 2, by: 80, balls: 3 },
  { ball: 4, by: 60, balls: 1 },
])('$balls drawn up at ball $ball: as many leave on the other side', ({ ball, by, balls }) => {
  for (const window of WINDOWS.keys()) {
    const world = cradle({}, window);
    draw(world, ball, by);
    live(world, stepCradles, 0.5);
    const out = world.at.slice(0, BALLS).map((angle) => (Math.abs(angle) > 0.1 ? Math.sign(angle) : 0));
    const other = Array.from({ length: BALLS }, (_, n) => (by < 0 ? (n >= BALLS - balls ? 1 : 0) : n < balls ? -1 : 0));
    expect(out).toEqual(other);
  }
});

test('seven start as one, fall apart, meet at the full minute, and hang still in the end', () => {
  for (const rate of [30, 60, 120]) {
    const world = cradle({ rows: MOST });
    letGo(world);
    const minute = live(world, stepCradles, 59.9, { rate });
    expect(count(minute, 'clack')).toBeGreaterThan(790);
    expect(count(minute, 'meet')).toBe(0);
    expect(count(live(world, stepCradles, 0.3, { rate }), 'meet')).toBe(1);
    expect(world.done).toBe(true);
  }
  const world = cradle({ rows: 2 });
  letGo(world);
  settle(world, stepCradles, resting, 300);
  expect(world.at.every((angle) => angle === 0)).toBe(true);
});

test('a frame is pulled until another one stands behind it, and pushed away again', () => {
  const world = cradle();
  const pull = (by: number) => {
    touchCradles(world, 1, 200, 700);
    moveCradles(world, 1, 200, 700 + by);
    leaveCradles(world, 1);
    return live(world, stepCradles, 1).find(({ what }) => what === 'another' || what === 'fewer')?.kept;
  };
  expect(pull(90)).toEqual({ rows: 2 });
  expect(pull(-90)).toEqual({ rows: 1 });
  expect(pull(-90)).toBeUndefined();
  // by the rail while all swing, and by a ball at rest
  for (const [y, stops] of [
    [world.place.first - 270 * world.place.scale, false],
    [world.place.first - 82 * world.place.scale, true],
  ] as const) {
    letFall(world, 1, 0.4);
    live(world, stepCradles, 1);
    if (stops) {
      touchCradles(world, 1, 206, y);
      leaveCradles(world, 1);
    }
    const { rows } = world;
    touchCradles(world, 1, 206, y);
    moveCradles(world, 1, 206, y + 40);
    moveCradles(world, 1, 206, y + 130);
    leaveCradles(world, 1);
    expect([world.rows, world.since >= 0]).toEqual([rows + 1, !stops]);
  }
});

test('what was let go swings on while nobody looks, and nobody misses the meeting', () => {
  const swings = { left: 0.4, right: 0, lefts: 1, rights: 0, phase: 0 };
  const back = (away: number) => newCradles({ ...FIRST, rows: 3, swings }, placeOf(WINDOWS[0]), away);
  expect(back(12).since).toBe(12);
  expect(count(live(back(90), stepCradles, 5), 'meet')).toBe(1);
  expect(back(4000).since).toBe(-1);
});

test('the magnet keeps one of those that reach it, until all five hang there', () => {
  const world = cradle({ round: 1 });
  let throws = 0;
  for (; !world.done && throws < 12; throws++) {
    letGo(world, 1);
    live(world, stepCradles, 3);
  }
  expect([world.held, throws]).toEqual([BALLS, BALLS]);
  settle(world, stepCradles, resting);
  draw(world, 2, 60);
  expect(world.held).toBe(2);
});

test('putty swallows three blows, falls, and four clack without it', () => {
  const world = cradle({ round: 2 });
  const events = [];
  for (let n = 0; n < 3; n++) {
    letGo(world);
    events.push(...live(world, stepCradles, 4));
  }
  expect([count(events, 'blow'), count(events, 'clack'), count(events, 'plop')]).toEqual([3, 0, 1]);
  letGo(world);
  expect(count(live(world, stepCradles, 5), 'four')).toBe(1);
});

test('a clack leaves the picture, and comes home with one more', () => {
  const world = cradle({ round: 3 });
  letGo(world, 2);
  const events = settle(world, stepCradles, resting);
  expect(events.find(({ what }) => what === 'home')).toMatchObject({ sent: 2, back: 3, kept: { done: true } });
  // also for those who can't wait
  const hasty = cradle({ round: 3 });
  const all = live(hasty, stepCradles, 30, { each: (seconds) => Math.abs(seconds % 2.5) < 0.01 && seconds < 20 && letFall(hasty, 1, 0.4) });
  expect(count(all, 'home')).toBeGreaterThan(0);
});

test('one ball lights the ends, three light the middle', () => {
  const world = cradle({ round: 4 });
  letGo(world);
  live(world, stepCradles, 30);
  expect(world.lit.map((glow) => glow === 1)).toEqual([true, false, false, false, true]);
  letGo(world, 3);
  expect(count(live(world, stepCradles, 25), 'alight')).toBe(1);
  settle(world, stepCradles, resting, 300);
});

test('the egg answers soft clacks only, and hatches', () => {
  const world = cradle({ round: 5 });
  letGo(world, 1, 0.5);
  const hard = live(world, stepCradles, 4);
  expect([count(hard, 'ducks'), count(hard, 'knock')]).toEqual([1, 0]);
  letGo(world, 1, 0.2);
  const soft = live(world, stepCradles, 20);
  expect([count(soft, 'knock'), count(soft, 'beak')]).toEqual([12, 1]);
});

test('the next cradle takes the place of the last, and a clack of yesterday comes home in each', () => {
  const world = cradle({ rows: 4 });
  for (let round = 1; round <= 6; round++) {
    bring(world, round, freshOf({ ...FIRST, rows: 4 }));
    expect(count(live(world, stepCradles, 3), 'stands')).toBe(1);
    comeHome(world);
    expect(count(live(world, stepCradles, 2), 'go')).toBe(1);
  }
  expect([world.kind, world.rows]).toEqual(['rows', 4]);
});

test('nobody’s careless hands break one', () => {
  for (let round = 0; round < 6; round++) {
    const world = cradle({ round });
    let seed = round;
    const dice = () => {
      seed = (seed * 16807 + 11) % 2147483647;
      return seed / 2147483647;
    };
    live(world, stepCradles, 120, {
      each: () => {
        const finger = Math.floor(3 * dice());
        const [x, y] = [412 * dice(), 300 + 350 * dice()];
        if (dice() < 0.1) touchCradles(world, finger, x, y);
        else if (dice() < 0.5) moveCradles(world, finger, x, y);
        else if (dice() < 0.2) leaveCradles(world, finger);
      },
    });
    for (const finger of [0, 1, 2]) leaveCradles(world, finger);
    expect(world.at.every((angle) => Math.abs(angle) < 0.8)).toBe(true);
    settle(world, stepCradles, resting, 400);
  }
});
