import { live, settle } from '../../shared/stage/live.testing';
import { kindOf } from './pots';
import { rimOf, SHAPES } from './shapes';
import { down, help, move, resting, shelve, step, up } from './sim';
import { FIRST, type HedgeEvent, type Kept, openHedge, placeHedge, seatOf, type World, wildAmong } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openHedge({ ...FIRST, ...kept }, placeHedge(room), 'today');
const lead = (world: World, x: number, y: number, above = 66) =>
  move(world, 1, world.place.x + x * world.place.scale, world.place.y + (y + above) * world.place.scale);
const happens = (events: HedgeEvent[], what: HedgeEvent['what']) => events.some((event) => event.what === what);

/** From side to side, from below to above, as somebody does who mows a wall. */
function trim(world: World, { rate = 60, rows = 22, seconds = 0.6 } = {}) {
  const events: HedgeEvent[] = [];
  const { phase } = world;
  down(world, 1, 0, 9999);
  for (let row = 0; row < rows && world.phase === phase; row++) {
    const side = row % 2 ? -1 : 1;
    events.push(
      ...live(world, step, seconds, { rate, each: (time) => lead(world, side * (130 - (260 * time) / seconds), -96 - row * 13) }),
    );
  }
  up(world, 1);
  return [...events, ...live(world, step, 0.1, { rate })];
}

test('a side is cut, the pot turns, and both sides make a tree for the shelf', () => {
  for (const room of ROOMS) {
    const world = open({}, room);
    const events = [...trim(world), ...live(world, step, 2), ...trim(world), ...settle(world, step, resting)];
    expect([happens(events, 'turns'), happens(events, 'clean'), happens(events, 'stands'), world.phase]).toEqual([
      true,
      true,
      true,
      'done',
    ]);
    shelve(world);
    expect([happens(settle(world, step, resting), 'shelved'), world.phase]).toEqual([true, 'away']);
  }
});

test('as much falls at any number of frames', () => {
  const left = [30, 60, 120].map((rate) => {
    const world = open();
    trim(world, { rate, rows: 6 });
    return world.left / world.all;
  });
  expect(Math.max(...left) - Math.min(...left)).toBeLessThan(0.08);
  expect(Math.max(...left)).toBeLessThan(0.85);
});

test('each pot can be finished without a finger, and what was cut is cut at the next visit', () => {
  for (let round = 0; round < 14; round++) {
    const world = open({ round });
    help(world);
    const kept = live(world, step, 0.5).find((event) => event.what === 'cut');
    const again = open({ round, ...(kept?.what === 'cut' && kept.kept) }, ROOMS[1]);
    live(again, step, 0.2);
    if (kindOf(round) !== 'young') expect([round, again.left]).toEqual([round, world.left]);
    const events: HedgeEvent[] = [];
    for (let n = 0; n < 14 && again.phase !== 'done'; n++) {
      help(again);
      events.push(...live(again, step, 4));
    }
    expect([round, happens(events, 'clean'), again.phase]).toEqual([round, true, 'done']);
    settle(again, step, resting);
  }
});

test('the shears do not close on a nest', () => {
  const world = open({ round: 1 });
  const { nest } = world;
  const events = trim(world);
  expect(happens(events, 'nest')).toBe(true);
  expect(nest.seen).toBe(true);
});

test('a bush that hurried shears bite grows back', () => {
  const world = open();
  trim(world);
  live(world, step, 2);
  world.size.fill(0, world.lumps, world.count - 30);
  const events = [...trim(world, { rows: 3, seconds: 0.2 }), ...live(world, step, 6)];
  expect(happens(events, 'bite')).toBe(true);
  expect(world.size.slice(0, world.lumps).every((size) => size === 1)).toBe(true);
});

test('young shoots hold on wherever they are led along the string', () => {
  const world = open({ round: 3 });
  const rim = rimOf(SHAPES.heart, 9, 15);
  down(world, 1, 0, 9999);
  const events: HedgeEvent[] = [];
  for (const { x, y } of rim) events.push(...live(world, step, 0.08, { each: () => lead(world, x, y, 34) }));
  up(world, 1);
  events.push(...settle(world, step, resting));
  expect([happens(events, 'holds'), happens(events, 'fills'), world.phase]).toEqual([true, true, 'done']);
});

test('the young bird needs a quiet hand', () => {
  const world = open({ round: 5 });
  const events: HedgeEvent[] = [];
  for (let n = 0; n < 3 && world.bird.does === 'away'; n++) events.push(...trim(world, { rows: 9 }));
  down(world, 1, 0, 9999);
  events.push(...live(world, step, 2, { each: () => lead(world, 120, -250) }));
  expect(world.bird.does).toBe('sits');
  events.push(...live(world, step, 0.8, { each: (time) => lead(world, 120 - 300 * time, -250) }));
  expect(happens(events, 'flees')).toBe(true);
  events.push(...live(world, step, 9, { each: () => lead(world, 0, -300) }));
  expect(world.bird.does).toBe('home');
});

test('trees of yesterday have sprouted, and a touch makes them round', () => {
  const kept = { done: ['hare', 'balls'] as Kept['done'], days: ['yesterday', 'today'] };
  expect(wildAmong(kept, 'today')).toEqual([true, false]);
  const world = open({ round: 2, ...kept });
  const { place, shelf } = world;
  down(world, 1, place.x + seatOf(0) * place.scale, place.y + (shelf - 30) * place.scale);
  expect([world.events.some((event) => event.what === 'neat'), world.wild, world.hand.down]).toEqual([true, [false, false], false]);
});

test('what was kept badly opens all the same', () => {
  for (const bad of [{ cut: 7 }, { round: -1, phase: 'x' }, { done: ['nobody', null], days: null }] as unknown as Partial<Kept>[])
    settle(open(bad), step, resting);
});
