import { live as liveOn, settle } from '../../shared/stage/live.testing';
import { leaveBoard, moveBoard, touchBoard } from './hands';
import { MOST } from './machines';
import { type Board, flip, litOf, NEW_BOARD, newBoard, resting, stepBoard } from './sim';
import { dealWall, fallTimes, placeBoard, SWITCHES } from './walls';

const PLACE = placeBoard({ width: 412, height: 915, top: 55, bottom: 915 });
const open = (kept = NEW_BOARD) => newBoard(kept, PLACE, false);
const live = (board: Board, seconds: number) => liveOn(board, stepBoard, seconds).map(({ what }) => what);

const indexOf = (board: Board, kind: string) => board.switches.findIndex((one) => one.kind === kind);

// Places as one sees them in a picture of each window.
test.each([
  { width: 360, height: 640, lever: [67, 94], button: [142, 238], slide: [67, 598], knife: [196, 590], window: [215, 470] },
  { width: 800, height: 600, lever: [57, 170], button: [155, 377], slide: [253, 274], knife: [615, 470], window: [640, 300] },
])('at $width × $height a finger flicks what it sees, and knocks at the window', ({ width, height, window, ...switches }) => {
  const board = newBoard(NEW_BOARD, placeBoard({ width, height, top: 52, bottom: height }), false);
  for (const [x, y] of Object.values(switches)) {
    touchBoard(board, 1, x, y);
    leaveBoard(board, 1);
  }
  expect(board.switches.flatMap(({ kind, end }) => (end ? [kind] : [])).sort()).toEqual(Object.keys(switches).sort());
  for (const [kind, [x, y]] of Object.entries(switches)) {
    const one = board.switches.find(({ end, ...other }) => end && other.kind === kind);
    const cells = kind === 'knife' ? 1 : 0.4;
    expect([Math.abs((one?.x ?? 0) - x) < cells * board.place.across, Math.abs((one?.y ?? 0) - y) < cells * board.place.down]).toEqual([
      true,
      true,
    ]);
  }
  board.events = [];
  touchBoard(board, 1, window[0], window[1]);
  leaveBoard(board, 1);
  expect(board.events).toEqual([{ what: 'knock', scene: 'fan' }]);
});

test('every second switch blows a sheet off the desk, draws a moth, or stirs the train; without a hand all of it comes to rest', () => {
  const [fan, train, moths] = [0, 1, 2].map((wall) => {
    const board = open({ wall, on: '' });
    for (let index = 0; index < 10; index++) flip(board, index);
    live(board, 6);
    return board.machine;
  });
  expect(fan.sheets).toBe(MOST - 5);
  expect(moths.fliers).toHaveLength(5);
  expect(train.way).toBeGreaterThan(100);

  const board = open({ wall: 2, on: '1'.repeat(20) });
  expect(board.machine.fliers).toHaveLength(10); // they are still there on the next day
  settle(board, stepBoard, resting);
  expect(litOf(board)).toBe(20);
});

test.each(['lever', 'rocker', 'slide', 'button', 'knob', 'knife'])('a tap switches a %s over, and another one back', (kind) => {
  const board = open();
  const at = indexOf(board, kind);
  const { x, y } = board.switches[at];
  for (const end of [1, 0]) {
    touchBoard(board, 1, x, y);
    live(board, 0.08);
    expect(board.switches[at].end).toBe(1 - end);
    leaveBoard(board, 1);
    live(board, 2);
    expect(board.switches[at]).toMatchObject({ end, at: end, lamp: end });
  }
  expect(litOf(board)).toBe(0);
  settle(board, stepBoard, resting);
});

test('pulled, a lever resists up to the middle, jumps over, and can be taken back on the way', () => {
  const board = open();
  const at = indexOf(board, 'lever');
  const lever = board.switches[at];
  touchBoard(board, 1, lever.x, lever.y + 20);
  moveBoard(board, 1, lever.x, lever.y + 20 - 15 * PLACE.unit);
  live(board, 0.5);
  expect(lever.end).toBe(0);
  expect(lever.at).toBeGreaterThan(0.3);
  expect(lever.at).toBeLessThan(0.5);
  moveBoard(board, 1, lever.x, lever.y + 45);
  leaveBoard(board, 1);
  live(board, 0.5);
  expect(lever).toMatchObject({ end: 0, at: 0 });

  touchBoard(board, 1, lever.x, lever.y + 20);
  moveBoard(board, 1, lever.x, lever.y - 8);
  expect(lever.end).toBe(1); // while the finger is still down
  leaveBoard(board, 1);
  expect(lever.end).toBe(1);
});

test('a switch that is half taken back springs home when the finger slips off its side', () => {
  const board = open();
  const at = indexOf(board, 'lever');
  const lever = board.switches[at];
  touchBoard(board, 1, lever.x, lever.y + 20);
  moveBoard(board, 1, lever.x, lever.y - 8);
  moveBoard(board, 1, lever.x, lever.y + 4);
  moveBoard(board, 1, lever.x + 0.6 * PLACE.across, lever.y + 4);
  leaveBoard(board, 1);
  live(board, 2);
  expect(lever).toMatchObject({ end: 1, at: 1 });
});

test('a finger that runs down a column switches all of it on, and on its way back off again', () => {
  const board = open();
  const column = board.switches.filter((one) => one.column === 0);
  const [first, last] = [column[0], column[column.length - 1]];
  touchBoard(board, 1, first.x, first.y);
  moveBoard(board, 1, last.x, last.y);
  expect(column.map(({ end }) => end)).toEqual(column.map(() => 1));
  expect(litOf(board)).toBe(column.length);
  moveBoard(board, 1, first.x, first.y);
  expect(column.slice(0, -1).map(({ end }) => end)).toEqual(column.slice(1).map(() => 0));
  leaveBoard(board, 1);
});

test('when all are on the fuse drops out, all fall back, and the next wall comes', () => {
  const board = open({ wall: 3, on: '1'.repeat(SWITCHES - 1) });
  expect(litOf(board)).toBe(SWITCHES - 1);
  flip(board, SWITCHES - 1);
  expect(live(board, 1)).toContain('full');
  flip(board, 4); // there is still time to change one's mind
  expect(live(board, 3)).not.toContain('dropped');
  flip(board, 4);
  const events = live(board, 2.2);
  expect(board.phase).toBe('dropped');
  flip(board, 2);
  const dead = board.switches[2];
  touchBoard(board, 1, dead.x, dead.y);
  events.push(...live(board, 0.1));
  expect(dead.at).toBeGreaterThan(0.1);
  leaveBoard(board, 1);
  events.push(...live(board, 0.6));
  expect(dead).toMatchObject({ end: 0, at: 0 });
  events.push(...live(board, 6));
  expect(events.filter((what) => what === 'dropped' || what === 'landed' || what === 'next')).toEqual(['dropped', 'landed', 'next']);
  expect(events.filter((what) => what === 'clack')).toHaveLength(1 + SWITCHES);
  expect(board).toMatchObject({ wall: 4, phase: 'play' });
  expect(litOf(board)).toBe(0);
  expect(resting(board)).toBe(true);
});

test.each([
  [4, 8],
  [8, 4],
])('sixty walls of %d by %d have six kinds of switches, and the big one falls last', (columns, rows) => {
  for (let wall = 0; wall < 60; wall++) {
    const spots = dealWall(wall, columns, rows);
    expect(spots).toHaveLength(SWITCHES);
    expect(new Set(spots.map(({ kind }) => kind)).size).toBe(6);
    const times = fallTimes(wall, spots, spots[5]);
    const big = times[spots.findIndex(({ kind }) => kind === 'knife')];
    expect(Math.max(...times)).toBe(big);
    expect(big).toBeLessThan(3.5);
    expect(Math.min(...times)).toBe(0);
  }
});
