import { live, settle } from '../../shared/stage/live.testing';
import { placeOf } from './forest';
import { beginFall, blowTo, HANDS, sling } from './hands';
import { stepWorld } from './sim';
import { FIRST, forestOf, type Kept, type LeafEvent, newWorld, type World } from './world';

const TALL = { width: 412, height: 915, top: 100, bottom: 903, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 628, still: false };
const fallFor = (kept: Partial<Kept> = {}, room = TALL) => newWorld({ ...FIRST, ...kept }, placeOf(room));

/** Blown off its twig, and then blown to one side or the other whenever `way` says so, until it lies. */
function fallDown(world: World, way: (world: World) => number = () => 0, rate = 60) {
  const events: LeafEvent[] = [];
  let seconds = 0;
  for (; world.leaf.does !== 'lies'; seconds += 0.5) {
    if (seconds > 400) throw new Error(`${world.kind}: it still ${world.leaf.does}, at ${Math.round(world.leaf.y)}`);
    if (world.leaf.does === 'sticks') sling(world);
    const to = world.leaf.does === 'hangs' ? 1 : way(world);
    if (to) blowTo(world, to);
    events.push(...live(world, stepWorld, 0.5, { rate }));
  }
  return { events, seconds };
}

test.each([0, 1, 2, 3, 4, 5, 6])('fall %i ends, after a minute or two, in every window', (round) => {
  for (const room of [TALL, SMALL]) {
    const world = fallFor({ round }, room);
    const { events, seconds } = fallDown(world);
    expect(seconds).toBeGreaterThan(25);
    expect(seconds).toBeLessThan(200);
    expect(events.findLast(({ what }) => what === 'lands')).toMatchObject({ kept: { does: 'lies' } });
    expect(settle(world, stepWorld, HANDS.resting).filter(({ what }) => what === 'stands')).toHaveLength(1);
  }
});

test('each place below can be reached by a breeze', () => {
  let reached = 0;
  let tries = 0;
  for (let round = 0; round < 19; round += 6) {
    for (const n of [1, 2, 3, 4]) {
      const world = fallFor({ seed: 3 + n, round });
      const goal = world.forest.spots[n];
      fallDown(world, ({ leaf }) => (Math.abs(goal.x - leaf.x) > 45 ? Math.sign(goal.x - leaf.x) : 0));
      tries++;
      if (world.spot === n) reached++;
    }
  }
  expect(reached / tries).toBeGreaterThan(0.7);
});

test('the same breezes bring it to the same place at 30, 60 and 120 steps a second', () => {
  const ends = [30, 60, 120].map((rate) => {
    const world = fallFor();
    fallDown(world, undefined, rate);
    return Math.round(world.leaf.x);
  });
  expect(new Set(ends).size).toBe(1);
});

test('it goes on where it was, and another one begins on its twig', () => {
  const half = fallFor({ does: 'falls', x: 50, y: 4000 });
  expect([half.leaf.does, half.leaf.y]).toEqual(['falls', 4000]);
  const done = fallFor({ does: 'lies', x: 50, y: 6790, spot: 2 });
  expect(live(done, stepWorld, 1)).toEqual([]);
  beginFall(done, fallFor({ round: 3 }));
  expect([done.leaf.does, done.mate?.does, done.spot]).toEqual(['hangs', 'hangs', -1]);
});

test('what was not found yet lies below first, and yesterday’s leaf is there', () => {
  const found = ['dog', 'cup', 'pond', 'book'] as const;
  for (let seed = 0; seed < 200; seed++) {
    const kinds = forestOf({ ...FIRST, seed, round: 1, before: [...found] }).spots.map(({ kind }) => kind);
    expect(kinds.filter((kind) => (found as readonly string[]).includes(kind))).toEqual([]);
    expect(forestOf({ ...FIRST, seed, round: 1, used: 'boat' }).spots.some(({ kind }) => kind === 'boat')).toBe(true);
  }
});
