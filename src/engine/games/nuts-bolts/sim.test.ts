/*
 * Plays the game without a screen, by touching the world and stepping it until it rests. worldIn
 * sets up a world at a chosen stage, stroke moves a finger through it in widths of a nut, and
 * tapBolt and play stand for taps. The tests then compare the events and the state that is left.
 * Some run at several step rates or without motion, because the outcome must not depend on either.
 */
import { live, settle } from '../../shared/stage/live.testing';
import type { Room } from '../../shared/stage/room';
import { NUTS, type Table } from './game';
import { placeNuts, standsOf } from './places';
import { drag, match, play, release, resting, stepNuts, tapBolt, touch } from './sim';
import { BITES, type NutsEvent, newWorld, type World } from './world';

const SMALL: Room = { width: 360, height: 640, top: 60, bottom: 620, still: false };
const WIDE: Room = { width: 900, height: 620, top: 60, bottom: 600, still: false };
/**
 * One move solves this: the single nut on bolt 2 belongs on bolt 1, which has room for it. Bolt 0
 * is already full of one colour, so a tap there is enough to tighten it.
 */
const START = NUTS.begin({ stacks: [[0, 0, 0], [1, 1], [1]], room: 3, rusty: false }) as Table;

/**
 * With 7 parts one bolt is missing, and tightening bolt 0 completes the machine. The number of
 * slices chooses which machine that is: 0 to 5 give six different ones here, and 6, 12, 18 and 24
 * the toast again.
 */
function worldIn(room: Room, parts = 0, slices = 0): World {
  const place = placeNuts(room);
  return newWorld(place, standsOf(3, place), START, { parts, slices, bites: 0, done: false }, room.still);
}

/** A finger along a way in widths of a nut from the foot of a bolt. */
function stroke(world: World, bolt: number, way: (share: number) => readonly [number, number], seconds: number, rate = 60) {
  const { x, y, unit } = world.place;
  const at = (share: number) => {
    const [dx, dy] = way(share);
    return [x + (world.bolts[bolt].x + dx) * unit, y + (world.bolts[bolt].y + dy) * unit] as const;
  };
  touch(world, 1, ...at(0));
  // The finger is one step ahead of the clock, so that it arrives at the end of its way with the
  // last step and not after it. What happens while things settle is added to the events of the
  // stroke.
  const events = live(world, stepNuts, seconds, { rate, each: (now) => drag(world, 1, ...at(Math.min(1, (now + 1 / rate) / seconds))) });
  release(world, 1);
  return [...events, ...settle(world, stepNuts, resting, 60, rate)];
}

describe.each([
  ['small', SMALL],
  ['wide', WIDE],
])('in a %s window', (_, room) => {
  test('a flick lifts a nut, a tap sends it on, and a thumb turns the full bolt tight', () => {
    const world = worldIn(room);
    // The speed makes it a flick: 1.3 widths in 0.16 seconds is about 8 a second. The slow hand in
    // the next test makes less than 0.4.
    stroke(world, 2, (share) => [0, -0.4 - 1.3 * share], 0.16);
    expect(world.loose).toMatchObject({ from: 2, held: false });
    const sent = stroke(world, 1, () => [0, -0.5], 0.05);
    expect(sent).toContainEqual({ what: 'move', from: 2, to: 1 });
    expect(world.bolts.map(({ nuts }) => nuts.length)).toEqual([3, 3, 0]);
    // A circle around a point 0.7 above the foot, as a thumb would draw it: 19 radians are about
    // three times around.
    const turned = stroke(world, 1, (share) => [0.45 * Math.cos(19 * share), -0.7 + 0.45 * Math.sin(19 * share)], 1.6);
    expect(turned).toContainEqual({ what: 'tight', bolt: 1 });
    expect(turned.filter(({ what }) => what === 'click').length).toBeGreaterThan(30);
  });
});

test.each([30, 60, 120])('a slow hand or the wrong colour changes nothing, at %i steps a second', (rate) => {
  const world = worldIn(SMALL);
  stroke(world, 2, (share) => [0, -0.4 - 0.3 * share], 0.8, rate);
  // The nut has to be back near the foot, within 0.05 of 0.02, and at rest.
  expect(world.bolts[2].nuts).toMatchObject([{ at: expect.closeTo(0.02, 1), speed: 0 }]);
  tapBolt(world, 1);
  settle(world, stepNuts, resting, 60, rate);
  tapBolt(world, 0);
  const events = settle(world, stepNuts, resting, 60, rate);
  expect(events.some(({ what }) => what === 'move')).toBe(false);
});

test.each([
  ['is buttered', 0, false],
  ['falls on its butter', 6, false],
  ['comes back with a bite gone', 18, false],
  ['loses its butter again', 24, false],
  ['is there at once without motion', 0, true],
])('with eight parts the toast %s, and can be eaten', (_, slices, still) => {
  const world = worldIn({ ...SMALL, still }, 7, slices);
  tapBolt(world, 0);
  const events = settle(world, stepNuts, resting);
  expect(events.some(({ what }) => what === 'buttered')).toBe(true);
  expect(events.some(({ what }) => what === 'flop')).toBe(slices === 6);
  // With 18 slices one bite is gone from the start, so one tap fewer is accepted before the toast
  // is used up.
  for (let n = slices === 18 ? 1 : 0; n < BITES; n++) expect(play(world)).toBe(true);
  expect(play(world)).toBe(false);
});

test('a buttered nut only hops', () => {
  const world = worldIn(SMALL, 7, 12);
  tapBolt(world, 0);
  settle(world, stepNuts, resting);
  // Twice as many taps as there are bites are all accepted, because a hop takes no bite.
  for (let n = 0; n < 2 * BITES; n++) expect(play(world)).toBe(true);
  expect(settle(world, stepNuts, resting)).toContainEqual({ what: 'refuse' });
  expect(world.machine.bites).toBe(0);
});

test.each([30, 120])('the second machine lifts marbles and lets them ring, at %i steps a second', (rate) => {
  const world = worldIn(SMALL, 7, 1);
  tapBolt(world, 0);
  const tune = (events: NutsEvent[]) => events.flatMap((event) => (event.what === 'chime' ? [event.n] : []));
  const events = live(world, stepNuts, 11, { rate });
  expect(tune(events).slice(0, 4)).toEqual([0, 1, 2, 3]);
  expect(events.some(({ what }) => what === 'buttered')).toBe(true);
  // Each tap is given 0.7 seconds, so the marbles set out one after the other.
  for (let n = 0; n < BITES; n++) {
    expect(play(world)).toBe(true);
    live(world, stepNuts, 0.7, { rate });
  }
  expect(play(world)).toBe(false);
  // Six of them, one close behind the other.
  expect(tune(live(world, stepNuts, 20, { rate })).length).toBeGreaterThan(40);
  // After enough time all six are back at the start, or the machine would never come to rest.
  settle(world, stepNuts, resting, 90, rate);
  expect(world.machine.marbles.map(({ at }) => at)).toEqual([0, 0, 0, 0, 0, 0]);
});

test.each([
  ['as it moves', false],
  ['without motion', true],
])('the third machine blows up a balloon, which can be let go again and again, %s', (_, still) => {
  const world = worldIn({ ...SMALL, still }, 7, 2);
  tapBolt(world, 0);
  for (let n = 0; n < 3; n++) {
    const events = settle(world, stepNuts, resting, 60);
    // The first round ends with the machine completed, the later ones with the balloon that was
    // let go; each time it has to be full again.
    expect(events.some(({ what }) => what === (n ? 'flop' : 'buttered'))).toBe(true);
    expect(world.machine.air).toBe(1);
    expect(play(world)).toBe(true);
  }
});

test.each<[string, number, NutsEvent['what'][]]>([
  ['lights a candle and blows it out', 3, ['match', 'puff']],
  ['waters a flower under its umbrella', 4, ['drip', 'opens', 'drip']],
  ['switches itself off', 5, ['switch', 'lid', 'switch', 'lid']],
])('a machine %s, and does it again at each tap once it is over', (_, slices, heard) => {
  for (const still of [false, true]) {
    const world = worldIn({ ...SMALL, still }, 7, slices);
    tapBolt(world, 0);
    const whats = (events: NutsEvent[]) => events.map(({ what }) => what);
    expect(whats(settle(world, stepNuts, resting))).toContain('buttered');
    // Four rounds, because the umbrella opens at one of two moments and the switch is pushed at
    // one of three, depending on how often the show has run.
    for (let n = 0; n < 4; n++) {
      expect(play(world)).toBe(true);
      // A running show refuses a second tap. Without motion there is nothing to wait for, so the
      // tap switches between the held picture and the end.
      expect(play(world)).toBe(still);
      const told = whats(settle(world, stepNuts, resting));
      let from = 0;
      for (const what of still ? [] : heard) from = told.indexOf(what, from) + 1 || Number.NaN;
      expect(from).not.toBeNaN();
    }
  }
});

test('a bolt that a thumb has left half tight is so the next time', () => {
  const world = worldIn(SMALL);
  // Nine radians are not quite one and a half times around, too little to make the bolt tight, so
  // the stroke ends with an event that tells how far it came.
  const [turned] = stroke(world, 0, (share) => [0.45 * Math.cos(9 * share), -0.7 + 0.45 * Math.sin(9 * share)], 0.8).filter(
    ({ what }) => what === 'turned',
  );
  if (turned?.what !== 'turned') throw new Error('Nothing was turned');
  const place = placeNuts(SMALL);
  const next = newWorld(
    place,
    standsOf(3, place),
    START,
    { parts: 0, slices: 0, bites: 0, turned: [turned.bolt, turned.tight], done: false },
    false,
  );
  expect(next.bolts.map(({ tight }) => tight)).toEqual([turned.tight, 0, 0]);
});

test('what is taken back flies home', () => {
  const world = worldIn(SMALL);
  tapBolt(world, 2);
  settle(world, stepNuts, resting);
  tapBolt(world, 1);
  // The move has been made by now, so going back to START has to carry the nut from bolt 1 to bolt
  // 2 again.
  match(world, START);
  settle(world, stepNuts, resting);
  expect(world.bolts.map(({ nuts }) => nuts.length)).toEqual([3, 2, 1]);
});
