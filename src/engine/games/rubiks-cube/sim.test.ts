import { live, settle } from '../../shared/stage/live.testing';
import { awayOf, CUBES, type Start } from './game';
import { downCube, moveCube, upCube } from './hands';
import { FIRST_VIEW, placeCube } from './places';
import { arrive, beWhole, bring, type CubeWorld, newCube, resting, stepCube } from './sim';

const WINDOWS = [
  { width: 360, height: 640, top: 56, bottom: 620, still: false },
  { width: 412, height: 915, top: 60, bottom: 890, still: false },
];

const lying = (n: number, room = WINDOWS[1], more = {}) => {
  const { count, turns, lives = false } = CUBES.make('three', n, '') as Start;
  return newCube({ count, turns, moves: [], balls: 0, view: FIRST_VIEW, lives, done: false, ...more }, placeCube(room));
};

/** Pushes from one place to another, in parts of the half edge around the cube's middle. */
function push(world: CubeWorld, [fromX, fromY]: number[], [toX, toY]: number[], rate = 60) {
  const { x, y, size } = world;
  downCube(world, 1, x + fromX * size, y + fromY * size);
  const events = live(world, stepCube, 0.3, {
    rate,
    each: (seconds) =>
      moveCube(world, 1, x + (fromX + (toX - fromX) * (seconds / 0.3)) * size, y + (fromY + (toY - fromY) * (seconds / 0.3)) * size),
  });
  upCube(world, 1);
  return [...events, ...settle(world, stepCube, resting, 20, rate)];
}

test.each(WINDOWS)('a push turns the row under the finger in a window of $width', (room) => {
  for (const rate of [30, 60, 120]) {
    const world = lying(0, room);
    const events = push(world, [0.3, -0.3], [-0.8, -0.75], rate);
    expect(events.find(({ what }) => what === 'turned')).toMatchObject({ by: 'hand', move: [{ axis: 1, layer: 0 }] });
    expect(world.layers.every(({ at }) => at === 0)).toBe(true);
  }
});

test.each([
  { way: 'level', to: [-0.5, -0.42] },
  { way: 'down along the row', to: [0, -0.05] },
  { way: 'far across both sides', to: [-1, -0.3] },
])('a push $way from the far end of a row turns that row by a quarter', ({ to }) => {
  const events = push(lying(0), [0.95, -0.48], to);
  expect(events.find(({ what }) => what === 'turned')).toMatchObject({ move: [{ axis: 1, layer: 0, quarters: expect.any(Number) }] });
});

test('a ball in the row hops when it is touched, and lies still again', () => {
  const world = lying(1, WINDOWS[1], { balls: 2 });
  const { row } = world;
  downCube(world, 1, row.x - 2 * row.apart, row.y);
  upCube(world, 1);
  expect(world.nudged?.slot).toBe(1);
  settle(world, stepCube, resting);
  expect(world.nudged).toBeUndefined();
});

test('a push beside it turns the whole cube, which lies down on another side', () => {
  const world = lying(1);
  const events = push(world, [-1.7, 1.4], [0.4, 1.4]);
  expect(events.some(({ what }) => what === 'turned')).toBe(false);
  expect(events.find(({ what }) => what === 'looks')).toBeDefined();
  expect(world.view).not.toEqual(FIRST_VIEW);
});

test('two resting fingers lead it home, also after detours', () => {
  const world = lying(awayOf('three', 6));
  push(world, [0.3, -0.3], [-0.8, -0.75]);
  push(world, [-0.5, 0.2], [-0.4, 1.1]);
  for (const id of [1, 2]) downCube(world, id, world.x + (id - 1.5) * 40, world.y);
  live(world, stepCube, 8);
  expect(world.trail).toEqual([]);
});

test('it comes to what lies there, turn by turn, and back', () => {
  const world = lying(3);
  const turn = { axis: 0, layer: 2, quarters: 1 };
  const before = JSON.stringify(world.tiles);
  bring(world, [[turn], [turn, { ...turn, layer: 0 }]]);
  settle(world, stepCube, resting);
  expect(world.moves).toHaveLength(2);
  bring(world, []);
  expect(settle(world, stepCube, resting).some(({ what }) => what === 'turned')).toBe(false);
  expect(JSON.stringify(world.tiles)).toBe(before);
});

test('whole, it becomes a ball that stands, and the next one comes when the ball lies in the row', () => {
  const world = lying(0);
  beWhole(world);
  const events = settle(world, stepCube, resting);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['melts', 'stands']));
  const next = lying(1, WINDOWS[1], { balls: 1 });
  arrive(next, true);
  expect(next.balls).toBe(0);
  settle(next, stepCube, resting);
  expect(next.balls).toBe(1);
  expect(next.end).toBeUndefined();
});

test('long careless play keeps it a cube', () => {
  const world = lying(5);
  let down = false;
  live(world, stepCube, 120, {
    rate: 30,
    each: (seconds) => {
      const [x, y] = [world.x + 150 * Math.sin(7.3 * seconds), world.y + 150 * Math.sin(5.1 * seconds)];
      if (Math.floor(seconds * 4) % 3 === 0) {
        if (!down) downCube(world, 1, x, y);
        else moveCube(world, 1, x, y);
        down = true;
      } else if (down) {
        upCube(world, 1);
        down = false;
      }
    },
  });
  upCube(world, 1);
  settle(world, stepCube, resting);
  expect(new Set(world.tiles.map(({ at, looks }) => `${at} ${looks}`)).size).toBe(54);
  expect(world.pose.every(Number.isFinite)).toBe(true);
});
