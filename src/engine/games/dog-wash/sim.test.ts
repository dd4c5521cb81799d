import { live, settle } from '../../shared/stage/live.testing';
import { helpDog, leaveDog, moveDog, takeShower, touchDog } from './hands';
import { DOGS } from './looks';
import { ENOUGH, resting, stepDog } from './sim';
import { type DogEvent, FIRST, type Kept, newWorld, placeDog, type World } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: false },
];

/** A hand in small circles around a place, in points of the dog. */
function circle(world: World, seconds: number, x: number, y: number, rate: number) {
  const { place } = world;
  const at = (t: number) =>
    [place.x + place.scale * (x + 40 * Math.cos(9 * t)), place.y + place.scale * (y + 26 * Math.sin(9 * t))] as const;
  touchDog(world, 1, ...at(0));
  const events = live(world, stepDog, seconds, { rate, each: (t) => moveDog(world, 1, ...at(t)) });
  leaveDog(world, 1);
  return events;
}

const heard = (events: DogEvent[]) => new Set(events.map(({ what }) => what));
const keptOf = (kept: Kept, events: DogEvent[]): Kept =>
  Object.assign({ ...kept }, ...events.flatMap((event) => (event.what === 'kept' ? event.kept : [])));

test.each([30, 60, 120])('at %i steps a second a hand makes about as much foam, and it stays on him', (rate) => {
  const world = newWorld(FIRST, placeDog(ROOMS[0]), false);
  for (const [x, y] of [[-40, -70], [40, -70], [0, -100]]) circle(world, 2, x, y, rate); // biome-ignore format: a table
  live(world, stepDog, 1, { rate });
  const { length } = world.lumps;
  expect(length).toBeGreaterThan(28);
  expect(length).toBeLessThan(75);
  for (const { x, y } of world.lumps) expect(Math.hypot(x, y)).toBeLessThan(260);
});

test.each(DOGS.map(({ name }, round) => ({ name, round })))(
  'the $name dog is washed by a helping hand, and goes on after each step',
  ({ round }) => {
    const place = placeDog(ROOMS[round % 2]);
    let kept: Kept = { ...FIRST, round };
    let world = newWorld(kept, place, round > 5);
    const all = new Set<string>();
    for (let n = 0; n < 14 && kept.phase !== 'fluffy'; n++) {
      if (kept.phase === 'suds' && world.lumps.length > ENOUGH) takeShower(world);
      else helpDog(world, false);
      const events: DogEvent[] = [];
      do events.push(...live(world, stepDog, 0.5));
      while (world.helped || world.phase === 'shake' || world.own.busy);
      do events.push(...live(world, stepDog, 1));
      while (world.own.busy);
      for (const what of heard(events)) all.add(what);
      kept = keptOf(kept, events);
      const again = newWorld(kept, place, false); // as after a reload
      expect(again.phase).toBe(world.phase);
      expect(Math.abs(again.lumps.length - world.lumps.length)).toBeLessThan(20);
      world = again;
    }
    expect(kept.phase).toBe('fluffy');
    expect([...all]).toEqual(expect.arrayContaining(['shower', 'shakes', 'wet', 'towel', 'fluffy']));
    const own = {
      leans: 'touch',
      sneezes: 'sneeze',
      hurries: 'hurried',
      drinks: 'gulp',
      sings: 'howl',
      dips: 'up',
      licks: 'lick',
      tugs: 'gives',
    };
    expect(all).toContain(own[DOGS[round].quirk]);
    // hair stands where the hat was
    expect(Math.max(...world.tufts.map(({ style }) => style))).toBeGreaterThan(0.5);
    settle(world, stepDog, resting, 40);
  },
);

test('a bath that can’t be read begins anew', () => {
  const broken = { ...FIRST, phase: 'towel', hair: 'zz', foam: [1, null], drops: 'x' } as unknown as Kept;
  const world = newWorld(broken, placeDog(ROOMS[0]), false);
  expect([world.phase, world.lumps, world.drops]).toEqual(['suds', [], []]);
});
