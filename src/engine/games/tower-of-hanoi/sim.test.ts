import { live, settle } from '../../shared/stage/live.testing';
import { THICK, UPRIGHT } from './looks';
import { pegX, placeHanoi } from './places';
import { hands, lay, resting, stepHanoi } from './sim';
import { type Hanoi, newHanoi, RINGLET_LIES } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616, still: false },
  { width: 1100, height: 700, top: 56, bottom: 690, still: false },
];
const THREE = { pegs: [[2, 1, 0], [], []], knows: 1, gap: false };
const FOUR = { pegs: [[3, 2, 1, 0], [], []], knows: 3, gap: false };
const hanoiIn = (room: (typeof ROOMS)[number], start = THREE) => newHanoi(placeHanoi(room), start);

const at = ({ place: { x, y, size } }: Hanoi, peg: number, high: number) => [x + size * pegX(peg), y - size * UPRIGHT * high] as const;

/** Draws a ring, or all from it upwards, over to another peg. */
function pull(world: Hanoi, from: number, ring: number, to: number, rate = 60) {
  const [x, y] = at(world, from, (ring + 0.5) * THICK);
  const [overX, overY] = at(world, to, 200);
  hands.down?.(world, 1, x, y);
  const seen = live(world, stepHanoi, 0.3, {
    rate,
    each: (s) => hands.move?.(world, 1, x + (s / 0.3) * (overX - x), y + (s / 0.3) * (overY - y)),
  });
  hands.up?.(world, 1, overX, overY);
  return [...seen, ...settle(world, stepHanoi, resting, 60, rate)];
}

test.each(ROOMS)('three rings go over one by one, and the tower bows in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const world = hanoiIn(room);
    const seen = [
      [0, 2, 2],
      [0, 1, 1],
      [2, 0, 1],
      [0, 0, 2],
      [1, 1, 0],
      [1, 0, 2],
      [0, 0, 2],
    ].flatMap(([from, ring, to]) => pull(world, from, ring, to, rate));
    expect(world.pegs).toEqual([[], [], [2, 1, 0]]);
    expect(seen.map(({ what }) => what).filter((what) => ['moved', 'refused', 'stands', 'over'].includes(what))).toEqual([
      ...Array(7).fill('moved'),
      'stands',
      'over',
    ]);
  }
});

test('a large ring comes back from a small one', () => {
  const world = hanoiIn(ROOMS[0]);
  pull(world, 0, 2, 2);
  const seen = pull(world, 0, 1, 2).map(({ what }) => what);
  expect(seen).toContain('refused');
  expect(world.pegs).toEqual([[2, 1], [], [0]]);
});

test('rings that know the way walk over together; the largest is too heavy; a step back calls them home', () => {
  const world = hanoiIn(ROOMS[0], FOUR);
  expect(pull(world, 0, 0, 1).map(({ what }) => what)).toContain('heavy');
  pull(world, 0, 1, 1);
  expect(world.pegs).toEqual([[3], [2, 1, 0], []]);
  lay(world, FOUR.pegs);
  settle(world, stepHanoi, resting);
  expect(world.pegs).toEqual(FOUR.pegs);
  expect(world.rings.map(({ high }) => high / THICK)).toEqual([3, 2, 1, 0]);
});

test('where the middle peg is missing, rings only stay if a finger was there', () => {
  const world = hanoiIn(ROOMS[0], { ...FOUR, gap: true });
  expect(pull(world, 0, 1, 1).map(({ what }) => what)).toContain('no-way');
  hands.down?.(world, 2, ...at(world, 1, 150));
  live(world, stepHanoi, 0.5);
  hands.up?.(world, 2, ...at(world, 1, 150));
  const seen = pull(world, 0, 1, 1).map(({ what }) => what);
  expect(world.pegs).toEqual([[3], [2, 1, 0], []]);
  expect(seen).toContain('slips'); // and there they lie until it comes back
});

test('the tower bends to a brass ring, and wears it', () => {
  const world = hanoiIn(ROOMS[0]);
  world.ringlet = { finger: -1, ...RINGLET_LIES };
  const [x, y] = at(world, 1, RINGLET_LIES.high);
  const from = x + world.place.size * RINGLET_LIES.x;
  hands.down?.(world, 1, from, y);
  const seen = live(world, stepHanoi, 2, { each: (s) => hands.move?.(world, 1, from - 130 * s, y - 140 * s) });
  hands.up?.(world, 1, 0, 0);
  settle(world, stepHanoi, resting);
  expect(seen.map(({ what }) => what)).toContain('ringlet');
  expect(world.worn).toBe(1);
});

test('a finger may land one ring too low, or tap anywhere on a tower', () => {
  const world = hanoiIn(ROOMS[0]);
  pull(world, 0, 1, 1);
  expect(world.pegs).toEqual([[2, 1], [0], []]);
  lay(world, THREE.pegs);
  settle(world, stepHanoi, resting);
  const low = at(world, 0, 0.5 * THICK);
  hands.down?.(world, 1, ...low);
  hands.up?.(world, 1, ...low);
  expect(world.picked).toEqual({ peg: 0, rings: [0] });
});

test('drawn slowly straight across, a ring climbs over the tip and comes along', () => {
  const world = hanoiIn(ROOMS[0]);
  const [x, y] = at(world, 0, 2.5 * THICK);
  const [overX] = at(world, 2, 0);
  hands.down?.(world, 1, x, y);
  live(world, stepHanoi, 1.2, { each: (s) => hands.move?.(world, 1, x + Math.min(1, s) * (overX - x), y) });
  expect(world.rings[0].x).toBeGreaterThan(pegX(2) - 20);
});
