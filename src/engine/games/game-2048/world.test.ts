import { rng } from '@/kit/numbers/random';
import { HANDS } from './hands';
import { placesIn } from './places';
import { blown, newBoard, slide, swiped, type Way } from './rules';
import { newWorld, stepWorld, take, type World } from './world';

const PLACES = placesIn({ width: 412, height: 915, top: 55, bottom: 915 });
const run = (world: World, seconds: number) => {
  for (let frame = 0; frame < 60 * seconds; frame++) stepWorld(world, 1 / 60);
};
const seen = (world: World) => {
  const cells = Array(16).fill(0);
  for (const { cell, power, x, y } of world.blocks) {
    expect([x, y]).toEqual([cell % 4, Math.floor(cell / 4)]);
    expect(cells[cell]).toBe(0);
    cells[cell] = power;
  }
  return cells;
};

test('however quickly somebody swipes, breathes and takes back, the board shows what is true', () => {
  const rand = rng(11);
  const ways: readonly Way[] = ['left', 'down', 'right', 'up'];
  let board = newBoard(2);
  const world = newWorld(PLACES, board.cells, board.tallest, false);
  for (let step = 0; step < 600; step++) {
    const way = ways[Math.floor(4 * rand())];
    const next = swiped(board, way);
    const before = board;
    if (step % 50 === 49) {
      board = blown(board, false);
      take(world, { how: 'blow', cells: board.cells });
    } else if (!next) take(world, { how: 'refuse' });
    else {
      board = next;
      take(world, { how: 'slide', way, to: slide(before.cells, way).to, cells: board.cells, tallest: board.tallest });
      if (step % 17 === 16) {
        board = before;
        take(world, { how: 'back', cells: board.cells, tallest: board.tallest, to: slide(board.cells, way).to });
      }
    }
    run(world, 0.4 * rand() ** 2);
    if (step % 20 === 0) {
      run(world, 9); // a full board asks for a while
      expect(seen(world)).toEqual(board.cells);
      expect(HANDS.resting(world)).toBe(true);
      expect(world.pyramid.map(({ power }) => power)).toEqual(Array.from({ length: Math.max(0, board.tallest - 1) }, (_, n) => n + 2));
    }
  }
});

test('a full board asks for a breath: its smallest blocks tremble, at once under a finger, and then it rests', () => {
  const full = [1, 2, 1, 3, 2, 4, 3, 1, 5, 3, 6, 2, 1, 7, 2, 8];
  const world = newWorld(PLACES, full, 8, false);
  const trembling = () => world.blocks.filter(({ lifted }) => lifted > 0.1).map(({ power }) => power);
  run(world, 1.5);
  expect(trembling()).toEqual([1, 1, 1, 1]);
  run(world, 9);
  expect([trembling(), HANDS.resting(world)]).toEqual([[], true]);
  HANDS.down(world, 1, 200, 600);
  run(world, 0.2);
  expect(trembling()).toHaveLength(4);
});

test.each([
  { tallest: 4, lit: 0 },
  { tallest: 5, lit: 4 },
  { tallest: 9, lit: 7 },
  { tallest: 11, lit: 10 },
])('of a pyramid up to 2^$tallest $lit blocks shine', ({ tallest, lit }) => {
  const world = newWorld(PLACES, [1, 1, ...Array(14).fill(0)], 1, false);
  take(world, { how: 'back', cells: world.cells, tallest });
  run(world, 12);
  expect([world.lit, HANDS.resting(world)]).toEqual([lit, true]);
});

test.each([
  { name: 'a small phone', width: 360, height: 640 },
  { name: 'a wide window', width: 1280, height: 800 },
])('on $name a finger presses the block under it, and swipes go where it does', ({ width, height }) => {
  const places = placesIn({ width, height, top: 55, bottom: height });
  for (const cell of [0, 3, 6, 12, 15]) {
    const cells = Array(16).fill(1);
    const world = newWorld(places, cells, 1, false);
    const x = places.x + ((0.5 + (cell % 4)) / 4) * places.board.width;
    const y = places.y + ((0.5 + Math.floor(cell / 4)) / 4) * places.board.height;
    HANDS.down(world, 1, x, y);
    expect(world.blocks.filter(({ rung }) => rung === 0).map((block) => block.cell)).toEqual([cell]);
    HANDS.up(world, 1);
    for (const [dx, dy, way] of [
      [40, 6, 'right'],
      [-40, 6, 'left'],
      [6, 40, 'down'],
      [6, -40, 'up'],
    ] as const) {
      HANDS.down(world, 1, x, y);
      HANDS.move(world, 1, x + dx / 4, y + dy / 4);
      expect(world.lean.way).toBe(way);
      HANDS.move(world, 1, x + dx, y + dy);
      HANDS.up(world, 1);
      expect(world.events.at(-1)).toEqual({ what: 'swipe', way });
    }
  }
});

test.each([
  { when: 'a quick swipe', seconds: 0, to: 60, events: ['swipe'] },
  { when: 'a finger that rests and lets go early', seconds: 3, to: 0, events: ['breath', 'breath'] },
  { when: 'a breath', seconds: 4.6, to: 0, events: ['breath', 'blow', 'breath'] },
  { when: 'a long breath', seconds: 9, to: 0, events: ['breath', 'blow', 'blow', 'breath'] },
  { when: 'a finger that wanders while it rests', seconds: 4.6, to: 4, events: ['breath', 'blow', 'breath'] },
])('$when is understood', ({ seconds, to, events }) => {
  const world = newWorld(PLACES, newBoard(2).cells, 1, false);
  HANDS.down(world, 1, 200, 600);
  for (let n = 1; n <= 10; n++) {
    run(world, seconds / 10);
    HANDS.move(world, 1, 200 + (to * n) / (seconds ? 1 : 10), 600);
  }
  HANDS.up(world, 1);
  expect(world.events.map(({ what }) => what).filter((what) => ['swipe', 'breath', 'blow'].includes(what))).toEqual(events);
});
