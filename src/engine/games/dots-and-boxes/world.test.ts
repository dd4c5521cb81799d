/*
 * Drives the drawn sheet with taps and strokes at several step rates, while a plain Table beside
 * it plays the part of the game. The world reports a finished stroke or tap as a 'drawn' event;
 * hear passes it to draw, which asks after for the new table and hands the result back through
 * take. Until that answer comes, the world accepts no further line, so events have to be heard
 * between strokes.
 */
import { layTable, screenX, screenY } from '../../shared/boards/table';
import type { Side } from '../../shared/rival/rules';
import { live, settle } from '../../shared/stage/live.testing';
import { gridOf } from './art';
import type { DotsEvent } from './events';
import { after, begin, type Table } from './rules';
import { LARGE, linesOn, numberOf, type Paper, SMALL, stretchOf } from './sheets';
import { DOTS_HANDS, newDots, stepDots, type Turn, take } from './world';

const { down, move, up, resting } = DOTS_HANDS;
const YOURS: Turn = { guest: 0, theirs: false, over: false, gone: false, wool: [] };

/** A sheet, and somebody who tells it what the game says to each line. */
function sit(paper: Paper, [width, height]: readonly [number, number], still = false) {
  const places = layTable({ width, height }, gridOf(paper.columns, paper.rows), 64 / height, 0);
  const world = newDots(places, [], [], YOURS, still);
  // Swapping the paper gives a large sheet without the lines that begin would put on it for a
  // later one.
  let table: Table = { ...begin(0), paper };
  const draw = (line: number, theirs = false) => {
    const next = after(table, line) as Table;
    // Just the boxes of this line, because take colours in whatever it is given.
    const closed = next.closed.slice(table.closed.length);
    table = next;
    const over = table.closed.length === paper.columns * paper.rows;
    // A fresh turn each time: stepEnd writes gone into it, and YOURS is shared by all tests.
    take(world, { how: 'line', line: stretchOf(paper, line), closed, theirs, turn: { ...YOURS, over } });
  };
  const hear = (events: DotsEvent[]) => {
    for (const event of events) if (event.what === 'drawn') draw(numberOf(paper, event));
    return events;
  };
  const at = (x: number, z: number) => [screenX(places, x, z), screenY(places, z)] as const;
  return { world, draw, hear, at, table: () => table };
}

test.each([
  [SMALL, [360, 640], 30],
  [LARGE, [412, 915], 60],
  [LARGE, [820, 1180], 120],
] as const)('every line can be drawn by a tap, animals stay on the sheet, and the longest hides the pencil', (paper, window, rate) => {
  const { world, hear, at, table } = sit(paper, window);
  for (let n = 0; n < linesOn(paper); n++) {
    const { x, z, down: towards } = stretchOf(paper, n + paper.from);
    const [left, top] = towards ? at(x, z + 0.5) : at(x + 0.5, z);
    down(world, 1, left, top);
    up(world, 1, left, top);
    hear(world.events.splice(0));
    // A tapped line needs 0.08 + 0.2 = 0.28 seconds. Were it still being drawn, the next tap would
    // only be kept waiting. Half a second is also less than the 1.1 for which a full sheet stands,
    // so no animal has walked off yet when the ways are checked.
    hear(live(world, stepDots, 0.5, { rate }));
    expect(table().drawn).toHaveLength(n + 1);
    for (const { way } of world.animals) {
      for (const spot of way) expect(spot.x >= 0 && spot.x < paper.columns && spot.z >= 0 && spot.z < paper.rows).toBe(true);
    }
  }
  const before = world.animals.length;
  const events = settle(world, stepDots, resting, 60, rate);
  // The sheet can't rest before the longest animal has gone. It is put back afterwards, hence the
  // same number of animals.
  expect(events.filter(({ what }) => what === 'away')).toHaveLength(1);
  expect([world.animals.length, world.turn.gone]).toEqual([before, true]);
});

test.each([30, 60, 120])(
  'a stroke becomes a line at %i steps a second; a short one is rubbed out; one that comes too early waits',
  (rate) => {
    const { world, hear, draw, at, table } = sit(SMALL, [360, 640]);
    const stroke = (from: readonly [number, number], to: readonly [number, number]) => {
      down(world, 1, ...at(...from));
      for (let n = 1; n <= 8; n++) {
        move(world, 1, ...at(from[0] + ((to[0] - from[0]) * n) / 8, from[1] + ((to[1] - from[1]) * n) / 8));
        hear(world.events.splice(0));
        hear(live(world, stepDots, 0.04, { rate }));
      }
      up(world, 1, ...at(...to));
      hear(world.events.splice(0));
    };
    stroke([1, 1], [1.9, 1.1]);
    expect(table().drawn).toEqual([numberOf(SMALL, { x: 1, z: 1, down: false })]);
    stroke([2, 2], [2.3, 2]);
    expect(table().drawn).toHaveLength(1);
    stroke([2, 2], [3, 2.9]); // aslant
    expect(table().drawn).toHaveLength(1);

    // The dog takes 0.34 + 0.4 = 0.74 seconds, the stroke after it about 8 × 0.04 = 0.32. So that
    // stroke ends while he still draws, is kept in waiting, and is replayed by catchUp once he is
    // done.
    draw(numberOf(SMALL, { x: 0, z: 0, down: true }), true); // the guest's
    stroke([3, 3], [3, 3.9]);
    expect(table().drawn).toHaveLength(2);
    hear(live(world, stepDots, 2, { rate }));
    expect(table().drawn[2]).toBe(numberOf(SMALL, { x: 3, z: 3, down: true }));
    settle(world, stepDots, resting, 10, rate);
    expect(world.lines.every(({ taut }) => taut)).toBe(true);
  },
);

test('without motion each line is there at once, and the sheet ends all the same', () => {
  const { world, draw } = sit(SMALL, [360, 640], true);
  const sides = new Set<Side>();
  for (let line = 0; line < linesOn(SMALL); line++) {
    // No steps are needed in between: when still, take adds the line and finishes it in the same
    // call.
    draw(line, line % 2 > 0);
    for (const { side } of world.boxes) sides.add(side);
  }
  expect(world.lines).toHaveLength(linesOn(SMALL));
  expect(settle(world, stepDots, resting, 5).some(({ what }) => what === 'away')).toBe(true);
});
