import { live, settle } from '../../shared/stage/live.testing';
import { HOLLOWS, MIDDLE, NEAR_CUP, TOP } from './hollows';
import { BOARD } from './looks';
import type { Kind } from './rules';
import { hands, lay, leftOn, marbleIn, stepBoard } from './sim';
import { type Board, newBoard, placeBoard } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616, still: false },
  { width: 1100, height: 700, top: 56, bottom: 690, still: false },
];
const boardIn = (room: (typeof ROOMS)[number], kind: Kind, on: readonly number[]) =>
  newBoard({ kind, on, rosy: on[0], waiting: 12 }, 1, placeBoard(room), false);
const rest = (board: Board, rate = 60) => settle(board, stepBoard, hands.resting, 60, rate);
const lying = ({ marbles }: Board) =>
  marbles
    .filter(({ hollow }) => hollow >= 0)
    .map(({ hollow }) => hollow)
    .sort((a, b) => a - b);

/** A finger goes along a way, in hollows from the middle. */
function draw(board: Board, way: readonly (readonly [number, number])[], seconds = 0.25, rate = 60) {
  const at = (x: number, y: number) => [board.place.x + x * board.place.unit, board.place.y + y * board.place.unit] as const;
  hands.down(board, 1, ...at(...way[0]));
  const seen = live(board, stepBoard, seconds, {
    rate,
    each: (s) => hands.move(board, 1, ...at(...way[Math.min(way.length - 1, Math.floor((s / seconds) * way.length))])),
  });
  hands.move(board, 1, ...at(...way[way.length - 1]));
  hands.up(board, 1);
  return [...seen, ...rest(board, rate)];
}
const from = (hollow: number, dx: number, dy: number) => {
  const { x, y } = HOLLOWS[hollow];
  return Array.from({ length: 9 }, (_, n) => [x + (dx * n) / 8, y + (dy * n) / 8] as const);
};

test.each(ROOMS)('one hops over its neighbour, who rolls to the others in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const board = boardIn(room, 'few', [15, 16, 30]);
    const seen = draw(board, from(15, 2, 0), 0.25, rate);
    expect(seen).toContainEqual({ what: 'hops', from: 15, to: 17 });
    expect(lying(board)).toEqual([17, 30]);
    expect(board.marbles.filter(({ where }) => where === 'groove')).toHaveLength(13);
    lay(board, [15, 16, 30], 15);
    rest(board, rate);
    expect(lying(board)).toEqual([15, 16, 30]);
    expect(board.marbles[marbleIn(board, 15)].rosy).toBe(true);
  }
});

test('with one left the board can be tipped, and all leap back into hollows of their own', () => {
  const board = boardIn(ROOMS[0], 'few', [15, 16]);
  draw(board, from(15, 2, 0));
  const seen = draw(
    board,
    [
      [-4, 0],
      [0, 0],
      [4, 0],
    ],
    0.9,
  );
  expect(seen.map(({ what }) => what)).toEqual(expect.arrayContaining(['tips', 'over']));
  const all = lying(board);
  expect(all).toHaveLength(14);
  expect(new Set(all).size).toBe(14);
  expect(all).not.toContain(MIDDLE);
});

test('a marble that is led up the groove goes through the gate', () => {
  const board = boardIn(ROOMS[0], 'gate', [15, 30]);
  const angle = Math.max(...board.marbles.filter(({ where }) => where === 'groove').map((one) => Math.PI / 2 - one.angle));
  const way = Array.from({ length: 30 }, (_, n) => {
    const at = Math.PI / 2 - angle - (n / 29) * (Math.PI - angle);
    return [BOARD.groove * Math.cos(at), BOARD.groove * Math.sin(at)] as const;
  });
  expect(draw(board, way, 1.2).map(({ what }) => what)).toContain('gate');
  expect(lying(board)).toEqual([TOP, 15, 30]);
});

test('the middle turns, and takes along who lies there', () => {
  const board = boardIn(ROOMS[0], 'disc', [0, 4]);
  const way = Array.from({ length: 20 }, (_, n) => [2 * Math.cos(0.07 * n), 2 * Math.sin(0.07 * n)] as const);
  expect(draw(board, way, 0.5)).toContainEqual({ what: 'turned', way: 1 });
  expect(lying(board)).toEqual([0, 18]);
});

test('hopping backwards calls one home; the last one of all goes into the tea', () => {
  const back = boardIn(ROOMS[0], 'back', [MIDDLE]);
  draw(back, from(MIDDLE, 2, 0));
  expect(lying(back)).toEqual([MIDDLE + 1, MIDDLE + 2]);
  const tea = boardIn(ROOMS[0], 'tea', [NEAR_CUP]);
  expect(draw(tea, from(NEAR_CUP, 1, -1)).map(({ what }) => what)).toEqual(expect.arrayContaining(['plops', 'over']));
  expect(leftOn(tea)).toBe(0);
});

test('one that is let go beside its way stays where it was', () => {
  const board = boardIn(ROOMS[0], 'few', [15, 16, 30]);
  draw(board, from(15, 1.2, 1.1));
  expect(lying(board)).toEqual([15, 16, 30]);
});
