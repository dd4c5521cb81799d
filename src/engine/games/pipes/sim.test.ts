import { hashSeed, rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { type Board, isTight, KINDS, turned } from './board';
import { PIPES } from './game';
import { makeWall, solve } from './maker';
import { layPipes, middleOf } from './places';
import { drag, letGo, newWorld, type PipesEvent, resting, stepWorld, touch, type World } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 790 },
];
const begin = (kind: Board['kind'], room = ROOMS[0], n = 0) => {
  const board = conclude(makeWall(rng(hashSeed(`${kind}:${n}`)), kind, n)) as Board;
  return { board, world: newWorld(board, layPipes(room, board), 0, false) };
};

function tap(world: World, pipe: number) {
  const { x, y } = middleOf(world.place, world.columns, pipe);
  touch(world, 1, x, y);
  letGo(world, 1);
}

/** A finger that goes to and fro around the middle of a pipe. */
function work(world: World, pipe: number) {
  const { x, y } = middleOf(world.place, world.columns, pipe);
  const far = 0.35 * world.place.cell;
  touch(world, 1, x + far, y);
  const heard = live(world, stepWorld, 3, {
    each: (s) => drag(world, 1, x + far * Math.cos(Math.sin(14 * s)), y + far * Math.sin(Math.sin(14 * s))),
  });
  letGo(world, 1);
  return heard;
}

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(KINDS)('a wall of the kind "%s" fits, is closed by hand, and falls silent', (kind) => {
    const { board, world } = begin(kind, room);
    const { x, y, cell, gutter, toolsTop } = world.place;
    expect(x).toBeGreaterThanOrEqual(8);
    expect(y + board.rows * cell).toBeLessThan(gutter.y);
    expect(gutter.y + gutter.height).toBeLessThanOrEqual(toolsTop);
    expect(cell).toBeGreaterThan(42);
    let now = board;
    const heard: PipesEvent[] = [];
    const hear = (more: PipesEvent[]) => {
      heard.push(...more);
      for (const event of more) {
        if (event.what === 'turned') now = PIPES.after(now, ['turn', event.pipe, event.quarters]) ?? now;
        if (event.what === 'freed') now = PIPES.after(now, ['free', event.pipe]) ?? now;
      }
    };
    for (const { cell: pipe, sides } of solve(board) ?? []) {
      if (now.stuck.includes(pipe)) hear(work(world, pipe));
      for (let taps = 0; taps < 4 && now.sides[pipe] !== sides; taps++) {
        tap(world, pipe);
        hear(live(world, stepWorld, 0.3));
      }
    }
    expect(isTight(now)).toBe(true);
    expect(world.pipes.map(({ sides }) => sides)).toEqual(now.sides);
    hear(settle(world, stepWorld, resting, 60));
    expect(heard.filter(({ what }) => what === 'quiet')).toHaveLength(1);
    expect(newWorld(now, world.place, 0, true).hush).toBe(1);
  });
});

test.each([30, 60, 120])('at %i steps a second a pipe that is turned by hand falls into the nearest quarter', (rate) => {
  const { board, world } = begin('thirsty');
  const pipe = board.sides.findIndex((sides) => [3, 6, 9, 12].includes(sides));
  const { x, y } = middleOf(world.place, world.columns, pipe);
  const far = 0.4 * world.place.cell;
  touch(world, 1, x + far, y);
  live(world, stepWorld, 0.8, { rate, each: (s) => drag(world, 1, x + far * Math.cos(2.2 * s), y + far * Math.sin(2.2 * s)) });
  letGo(world, 1);
  expect(world.events.filter(({ what }) => what === 'turned')).toEqual([{ what: 'turned', pipe, quarters: 1 }]);
  live(world, stepWorld, 1, { rate });
  expect(world.pipes[pipe]).toMatchObject({ sides: turned(board.sides[pipe], 1), turn: { at: 0 } });
});

test('a wall that is left alone holds its breath after a while', () => {
  const { world } = begin('thirsty');
  expect(() => settle(world, stepWorld, resting, 70)).not.toThrow();
});
