/*
 * Cubes are built, played and judged through the same `CUBES` rules that the game uses. Helpers
 * run work that comes as a thought to its end at once, so each check sees a finished start, hint
 * or reply. Most checks then let hints or replies choose the turns and look at whether the cube
 * ends whole; the rest hold shortened trails and refused input to exact results.
 */
import { rng } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { conclude, isThought } from '../../shared/thinking/think';
import { allTwists, straightened } from './cube';
import { awayOf, CUBES, KINDS, type Kind, type Lit, replyTo, type Table } from './game';
import type { Move } from './sim';

function cubeOf(kind: Kind, n: number) {
  const start = CUBES.make(kind, n, '');
  return CUBES.begin(isThought(start) ? conclude(start) : start) as Table;
}

function hintsOf(table: Table) {
  const found = CUBES.hints?.([table]) ?? [];
  return isThought<readonly Hint<Move, Lit>[]>(found) ? conclude(found) : found;
}

const moved = (table: Table, moves: readonly Move[]) => moves.reduce((now, move) => CUBES.after(now, move) as Table, table);

/** Does what hints say, until it is whole. */
function led(table: Table, most: number, all: boolean) {
  let now = table;
  let turns = 0;
  while (!CUBES.isDone(now) && turns < most) {
    // The last hint carries the move, and those before it only explain. With `all`, the rest of a
    // step goes in one round, so `turns` may pass `most`.
    const { move, further = [] } = hintsOf(now).at(-1) ?? {};
    const moves = [move as Move, ...(all ? further : [])];
    now = moved(now, moves);
    turns += moves.length;
  }
  return { whole: CUBES.isDone(now), turns };
}

test.each(KINDS)('each cube of %s is as far from whole as it says, and hints lead there', (kind) => {
  for (let n = 0; n < 200; n++) {
    const cube = cubeOf(kind, n);
    const away = awayOf(kind, n);
    expect(cube.trail).toHaveLength(away);
    expect(CUBES.isDone(cube)).toBe(false);
    // Beyond nine turns the trail no longer serves as a way back, and going layer by layer may
    // take more than `away`.
    if (away > 9) continue;
    const { whole, turns } = led(cube, away, false);
    expect(whole).toBe(true);
    // Scrambles this short are drawn again if a shorter way exists; longer ones may have one, so
    // there `away` is only a ceiling.
    if (away <= 5) expect(turns).toBe(away);
  }
});

test.each([
  { kind: 'two', each: true },
  { kind: 'three', each: false },
  { kind: 'three', each: true },
  { kind: 'four', each: false },
] as const)('from far off hints lead $kind home layer by layer, turned by a hand: $each', ({ kind, each }) => {
  const rand = rng(7);
  for (let n = 0; n < 2; n++) {
    const cube = cubeOf(kind, 0);
    const all = allTwists(cube.count);
    const far = moved(
      cube,
      Array.from({ length: 40 }, () => [all[Math.floor(rand() * all.length)].turn]),
    );
    expect(led(far, 600, !each).whole).toBe(true);
  }
});

test('a trail forgets detours', () => {
  const turn = (axis: number, layer: number, quarters: number) => ({ axis, layer, quarters });
  expect(straightened([turn(0, 0, 1), turn(0, 2, 1), turn(0, 0, -1)])).toEqual([turn(0, 2, 1)]);
  expect(straightened([turn(0, 0, 1), turn(1, 0, 1), turn(0, 0, -1)])).toHaveLength(3);
  expect(straightened([turn(1, 0, 1), turn(1, 0, 1)])).toEqual([turn(1, 0, 2)]);
  // The half turn and the first quarter make -1, which the last quarter cancels.
  expect(straightened([turn(1, 0, 2), turn(1, 0, 1), turn(1, 0, 1)])).toEqual([]);
});

test('the cube that plays, too, goes on towards home and takes back what leads away', () => {
  let cube = cubeOf('three', 5);
  expect(cube.plays).toBe(true);
  // On another axis than the trail's last turn, it can neither undo that turn nor merge with it.
  const wrong: Move = [{ axis: cube.trail.at(-1)?.axis === 0 ? 1 : 0, layer: 0, quarters: 1 }];
  const no = conclude(replyTo(cube, wrong));
  expect(no?.declines).toBe(true);
  expect(moved(cube, [wrong, no?.move as Move]).trail).toEqual(cube.trail);
  const far = cubeOf('three', 7);
  expect(conclude(replyTo(far, wrong))).toBeUndefined();
  // Hand and cube take one turn each: 5, 3, 1, then the hand finishes and no reply comes.
  for (let turns = 0; turns < 5 && !CUBES.isDone(cube); turns++) {
    const move = hintsOf(cube).at(-1)?.move as Move;
    const reply = conclude(replyTo(cube, move));
    expect(reply?.declines).not.toBe(true);
    cube = moved(cube, reply ? [move, reply.move] : [move]);
  }
  expect(CUBES.isDone(cube)).toBe(true);
});

test('what was kept and is damaged is no cube', () => {
  expect(CUBES.begin({ count: 9, turns: [] })).toBeUndefined();
  expect(CUBES.begin({ count: 3, turns: [{ axis: 1, layer: 5, quarters: 1 }] })).toBeUndefined();
  expect(CUBES.after(cubeOf('two', 0), [{ axis: 0, layer: 2, quarters: 1 }])).toBeUndefined();
});
