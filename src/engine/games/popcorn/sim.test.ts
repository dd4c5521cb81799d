import { live } from '../../shared/stage/live.testing';
import { FLAKE, IN } from './grains';
import { help, touchDown, touchMove, touchUp } from './hands';
import { BOX, POT, placeKitchen } from './place';
import { resting, stepPopcorn } from './sim';
import { endOf, leftOf } from './words';
import { COUNT, EVENINGS, FIRST, type Kept, newPopcorn, type World } from './world';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 616, still: false },
  { width: 412, height: 915, top: 88, bottom: 891, still: false },
];
const kitchen = (kept: Partial<Kept> = {}, window = 1) => newPopcorn({ ...FIRST, ...kept }, placeKitchen(WINDOWS[window]), false);
const names = (events: { what: string }[]) => events.map(({ what }) => what);

/** Plays an evening to its film, by the hand that those have who can't see it. */
function play(world: World, rate = 60) {
  const events = [];
  let seconds = 0;
  for (; seconds < 120 && world.showing < 9; seconds += 0.5) {
    help(world);
    events.push(...live(world, stepPopcorn, 0.5, { rate }));
  }
  return { events, seconds };
}

test.each(EVENINGS.map((name, round) => ({ name, round, window: round % 2 })))(
  '$name ends with a full box, in window $window',
  ({ round, window }) => {
    const world = kitchen({ round }, window);
    const { events, seconds } = play(world);
    expect(names(events).filter((what) => what === 'full')).toHaveLength(1);
    expect(seconds).toBeLessThan(75);
    expect(world.lost + world.hard).toBeLessThan(0.35 * COUNT);
    live(world, stepPopcorn, 60, { rate: 30 });
    expect(resting(world)).toBe(true);
  },
);

test('a pot is the same at any number of frames', () => {
  const popped = [30, 60, 120].map((rate) => {
    const world = kitchen();
    play(world, rate);
    return world.popped;
  });
  for (const count of popped) expect(count).toBeGreaterThan(0.75 * COUNT);
});

test('nothing leaves the glass while the lid is on, and nothing bursts while nobody is there', () => {
  const world = kitchen();
  const { place, grains } = world;
  const [x, y] = [place.x, place.y - 60 * place.scale];
  let outside = 0;
  touchDown(world, 1, x, y);
  live(world, stepPopcorn, 14, {
    each: (seconds) => {
      touchMove(world, 1, x + 90 * Math.sin(9 * seconds), y);
      for (const { at, x: gx } of grains) if (at !== IN.pot || Math.abs(gx - world.pot.x) > POT.half + FLAKE) outside++;
    },
  });
  touchUp(world, 1);
  expect(outside).toBe(0);
  live(world, stepPopcorn, 8);
  const { popped } = world;
  expect(popped).toBeGreaterThan(10);
  live(world, stepPopcorn, 30);
  expect(world.popped).toBe(popped);
});

test('a raw pot does not leave its flame', () => {
  const world = kitchen();
  const { place } = world;
  touchDown(world, 1, place.x, place.y - 60);
  expect(
    names(live(world, stepPopcorn, 2, { each: (seconds) => touchMove(world, 1, place.x, place.y - 60 - 300 * seconds) })),
  ).not.toContain('lifted');
});

test('who is lifted out lands in the box, and plays the lead', () => {
  const world = kitchen({ grains: '1'.repeat(COUNT) });
  const duck = world.grains[66];
  const { place } = world;
  const at = [place.x + duck.x * place.scale, place.y + duck.y * place.scale] as const;
  touchDown(world, 1, ...at);
  const events = live(world, stepPopcorn, 1, { each: () => touchMove(world, 1, at[0], at[1] - 180) });
  touchUp(world, 1);
  live(world, stepPopcorn, 2);
  expect(events).toContainEqual({ what: 'found', kept: { star: duck.look } });
  expect(duck.at).toBe(IN.box);
  expect(Math.abs(duck.x - world.box.x)).toBeLessThan(BOX.top);
});

test('what was kept is there again: in the pot, in the box, on the cob', () => {
  const signs = '0'.repeat(20) + '1'.repeat(30) + '2'.repeat(20) + '4'.repeat(6);
  const world = kitchen({ grains: signs });
  expect([world.inPot, world.inBox, world.lost]).toEqual([50, 20, 6]);
  live(world, stepPopcorn, 2);
  expect([world.inPot, world.inBox, world.lost]).toEqual([50, 20, 6]);
  expect(kitchen({ round: 3, grains: '5'.repeat(6) + '0'.repeat(70) }).lid.on).toBe(false);
  const done = kitchen({ done: true, grains: '2'.repeat(COUNT) });
  expect(names(live(done, stepPopcorn, 5))).not.toContain('full');
});

test.each([
  { grains: '2'.repeat(COUNT), left: { beside: 0, hard: 0 }, says: 'Not one lost' },
  { grains: `3${'2'.repeat(75)}`, left: { beside: 0, hard: 1 }, says: 'One hard one. The dark will find it.' },
  { grains: `44${'2'.repeat(74)}`, left: { beside: 2, hard: 0 }, says: '2 beside the box.' },
  { grains: `3344${'2'.repeat(72)}`, left: { beside: 2, hard: 2 }, says: '2 hard ones, and 2 beside the box.' },
  { grains: '3'.repeat(COUNT), left: { beside: 0, hard: 76 }, says: 'Mostly hard' },
  { grains: '1'.repeat(40) + '2'.repeat(36), left: { beside: 0, hard: 0, stayed: 40 }, says: 'stayed in the pot' },
])('says "$says"', ({ grains, left, says }) => {
  expect(leftOf(grains)).toMatchObject(left);
  expect(endOf({ ...FIRST, grains })).toContain(says);
});
