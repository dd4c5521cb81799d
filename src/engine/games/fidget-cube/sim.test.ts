import { live, settle } from '../../shared/stage/live.testing';
import { downBlock, moveBlock, PETALS, upBlock } from './hands';
import { placeBlock } from './places';
import {
  type Block,
  buttonAt,
  deepOf,
  FIRST,
  facing,
  feelSide,
  type KeptBlock,
  newBlock,
  onSide,
  poseWith,
  resting,
  SIDES,
  type Side,
  seenOf,
  stepBlock,
} from './sim';
import { finished } from './words';

const WIDE = placeBlock({ width: 412, height: 915, top: 92, bottom: 891, still: false });
const SMALL = placeBlock({ width: 360, height: 640, top: 64, bottom: 640, still: false });
const life = (n: number, more: Partial<KeptBlock> = {}, place = WIDE) =>
  newBlock({ ...FIRST, life: n, kinds: FIRST.kinds.map(() => n % 3), ...more }, place);

/** A finger on a place of a side, which stays for a moment, or goes on to others. */
function touch(block: Block, way: readonly (readonly [number, number])[], seconds = 0.2) {
  const [[x, y]] = way;
  downBlock(block, 1, x, y);
  const events = live(block, stepBlock, 0.05);
  for (const [toX, toY] of way.slice(1)) {
    moveBlock(block, 1, toX, toY);
    events.push(...live(block, stepBlock, seconds));
  }
  upBlock(block, 1);
  return [...events, ...live(block, stepBlock, 0.3)];
}
const buttonOf = (block: Block, n: number, side: 'buttons' | 'wheels' = 'buttons') => [
  seenOf(block, onSide(side, ...buttonAt(block, n), 0.08)),
];

test.each([WIDE, SMALL])('of five buttons one answers deeper, and that is kept', (place) => {
  const block = life(0, {}, place);
  for (let n = 0; n < 5; n++) {
    const found = touch(block, buttonOf(block, n)).filter(({ what }) => what === 'found');
    expect(found).toHaveLength(n === deepOf(block, 0, 5) ? 1 : 0);
  }
  expect(block.found).toEqual([true, false, false, false, false, false]);
});

/** What one does with a side without looking for anything. */
const strokes = (side: Side): readonly (readonly [u: number, v: number])[][] => {
  const round = (steps: number, r: number) =>
    Array.from({ length: steps }, (_, n) => [r * Math.cos(0.25 * n), r * Math.sin(0.25 * n)] as const);
  if (side === 'dial') return [round(60, 0.45)];
  if (side === 'hollow') return [round(40, 0.4), [[0, 0]], [[0, 0]], [[0, 0]], [[0, 0]]];
  if (side === 'switch') return [-0.4, 0.4, -0.4, 0.4].map((v) => [[0, v] as const, [0, -v] as const]);
  return [-0.3, 0.3].flatMap((u) => Array.from({ length: 20 }, () => [[u, 0.45] as const, [u, 0] as const, [u, -0.45] as const]));
};

test.each([0, 1, 2, 3, 4, 5])('in life %i every side answers to a hand that only fiddles', (n) => {
  const block = life(n);
  for (const [side, name] of SIDES.entries()) {
    for (let again = 0; again < 6 && !block.found[side] && block.life === n && !block.ends; again++) {
      block.pose = facing(side);
      const pushed = name === 'buttons' || (name === 'wheels' && block.twist === 'through');
      if (pushed) {
        if (name === 'wheels') block.ins.fill(true);
        for (let button = 0; button < 5; button++) touch(block, buttonOf(block, button, name));
      } else if (name === 'stick') {
        const [x, y] = seenOf(block, onSide('stick', 0, 0, 0.45));
        const way = Array.from(
          { length: 40 },
          (_, step) => [x + 120 * Math.sin(0.4 * step), y - 120 * Math.cos(0.4 * step) + 120] as const,
        );
        touch(block, [[x, y], ...way], 0.2);
      } else {
        for (const way of strokes(name))
          touch(
            block,
            way.map(([u, v]) => seenOf(block, onSide(name, u, v, 0.05))),
            0.25,
          );
      }
    }
    if (block.life === n && !block.ends) expect([name, block.found[side]]).toEqual([name, true]);
  }
});

test('a switch is tapped like any other: its raised end goes down, the other one only trembles', () => {
  const block = life(0);
  block.pose = facing(SIDES.indexOf('switch'));
  const tap = (v: number) => touch(block, [seenOf(block, onSide('switch', 0, v, 0.05))]).some(({ what }) => what === 'flick');
  const raised = 0.4 * block.flips.end;
  expect([tap(-raised), tap(raised), tap(raised), tap(-raised)]).toEqual([false, true, false, true]);
  for (let n = 0; n < 10; n++) tap(n % 2 ? -raised : raised);
  expect(block.found[SIDES.indexOf('switch')]).toBe(true);
});

test('after the sixth side it opens, and is another block', () => {
  const block = life(0);
  for (const side of SIDES.keys()) for (let n = 0; n < 3; n++) feelSide(block, side);
  const events = live(block, stepBlock, 6);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['sighs', 'opens', 'turned']));
  expect([block.life, block.kinds, block.found.includes(true)]).toEqual([1, [1, 1, 1, 1, 1, 1], false]);
});

test('a button that goes right through waits on the far side', () => {
  const block = life(3);
  touch(block, buttonOf(block, 0));
  expect(block.ins[0]).toBe(true);
  expect(touch(block, buttonOf(block, 0))).toContainEqual({ what: 'stiff' });
  feelSide(block, SIDES.indexOf('wheels'));
  live(block, stepBlock, 1);
  touch(block, buttonOf(block, 0, 'wheels'));
  expect(block.ins[0]).toBe(false);
});

test('wound up, it runs, and comes to rest', () => {
  const block = life(4);
  const dial = (turn: number) => seenOf(block, onSide('dial', 0.45 * Math.cos(turn), 0.45 * Math.sin(turn)));
  touch(
    block,
    Array.from({ length: 40 }, (_, n) => dial(0.3 * n)),
    1 / 60,
  );
  expect(block.wound).toBeGreaterThan(6);
  const events = settle(block, stepBlock, resting);
  expect(block.wound).toBe(0);
  expect(events.filter(({ what }) => what === 'found').length).toBeLessThanOrEqual(1);
  expect(events.filter(({ what }) => what === 'down').length).toBeGreaterThan(10);
});

test('the sixth stays open until four sides are pushed in, and has those that were chosen', () => {
  const block = life(5);
  block.found.fill(true);
  block.ends = 0.001;
  live(block, stepBlock, 4);
  const at = (n: number, far: number): [number, number] => [WIDE.x + PETALS[n][0] * far, WIDE.y + 0.45 * WIDE.size + PETALS[n][1] * far];
  touch(block, [at(0, 90)]);
  expect(block.kinds[0]).toBe(0);
  for (let n = 0; n < 4; n++) {
    expect(block.life).toBe(5);
    touch(block, [at(n, 100), at(n, 50), at(n, 10)]);
  }
  settle(block, stepBlock, resting);
  expect([block.life, block.kinds]).toEqual([6, [0, 2, 2, 2, 2, 2]]);
});

test('however it is thrown about, it stands again, and on another day with its favourite side up', () => {
  const block = life(0);
  const far = WIDE.x + 1.15 * WIDE.size;
  for (let n = 0; n < 12; n++) {
    touch(
      block,
      [
        [far, WIDE.y + 10 * n],
        [far - 60 * (n % 3), WIDE.y - 90],
        [far - 240, WIDE.y + 30 * n],
      ],
      1 / 60,
    );
    settle(block, stepBlock, resting);
    const upright = [0, 3, 6].filter((way) => Math.abs(block.pose[way + 1]) > 0.85);
    expect(upright).toHaveLength(1);
  }
  SIDES.forEach((side, n) => {
    const { pose } = newBlock({ ...FIRST, touched: FIRST.touched.map((_, one) => (one === n ? 20 : 1)) }, WIDE, true);
    expect(pose).toEqual(poseWith(n));
    const there: Block = { ...block, pose };
    expect(seenOf(there, onSide(side, 0, 0))[1]).toBeLessThan(WIDE.y);
  });
  expect(finished(3)).toBe('The sand block, inside out');
});
