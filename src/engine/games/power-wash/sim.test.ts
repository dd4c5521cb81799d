/*
 * Plays the simulation without a screen. Strokes go in through touch, move and leave while live or
 * settle runs step, and the tests judge the events, the clean share and single cells of the coat.
 * Each world is opened afresh from FIRST, with a few kept fields laid over it. What keptBy gathers
 * from the events can be opened again, as a save would be.
 */
import { live, settle } from '../../shared/stage/live.testing';
import { look } from '../../shared/wiping/coat';
import { PARTS, PLACES } from './places';
import {
  cleanShare,
  FIRST,
  GRIME,
  type Kept,
  leaveWash,
  moveWash,
  newWorld,
  resting,
  step,
  touchWash,
  type WashEvent,
  type World,
  washPart,
} from './sim';

/**
 * The last one is wide enough to meet the layout's limit: the place stays 560 wide and starts at x
 * 170.
 */
const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => newWorld({ ...FIRST, ...kept }, room);

/** One finger along a straight way, so many points a second. */
function stroke(world: World, [x1, y1]: number[], [x2, y2]: number[], { speed = 450, rate = 60 } = {}) {
  touchWash(world, 1, x1, y1);
  const events = live(world, step, 0.3, { rate });
  const seconds = Math.hypot(x2 - x1, y2 - y1) / speed;
  // The position follows from the time passed and not from a count of frames, so the finger takes
  // the same way at 30 frames a second as at 120. 300 points at speed 450 take two thirds of a
  // second.
  const each = (time: number) => moveWash(world, 1, x1 + ((x2 - x1) * time) / seconds, y1 + ((y2 - y1) * time) / seconds);
  events.push(...live(world, step, seconds, { rate, each }));
  // Frames need not fall exactly on the end of the way, so the finger is put there before it
  // lifts.
  moveWash(world, 1, x2, y2);
  leaveWash(world, 1);
  events.push(...live(world, step, 0.2, { rate }));
  return events;
}

const keptBy = (events: WashEvent[]) => {
  const kept: Partial<Kept> = {};
  // Later events overwrite the fields of earlier ones, which leaves the last state kept.
  for (const event of events) if ('kept' in event) Object.assign(kept, event.kept);
  return kept;
};

test('a lane is as broad at any number of frames, wood gives way along its grain, and rust to a slow hand', () => {
  const taken = (round: number, to: number[], how: Parameters<typeof stroke>[3]) => {
    const world = open({ round });
    stroke(world, [60, 200], to, how);
    return cleanShare(world);
  };
  const [across, down] = [
    [360, 200],
    [60, 500],
  ];
  const lanes = [30, 60, 120].map((rate) => taken(0, across, { rate }));
  // Between the broadest and the narrowest lane less than 6 per cent is allowed.
  expect(Math.max(...lanes) / Math.min(...lanes)).toBeLessThan(1.06);
  expect(taken(1, down, {})).toBeGreaterThan(1.8 * taken(1, across, {}));
  expect(taken(3, across, { speed: 200 })).toBeGreaterThan(1.15 * taken(3, across, { speed: 1200 }));
  // A quick swipe over stone leaves no gaps.
  expect(taken(0, across, { speed: 3000 })).toBeGreaterThan(0.9 * taken(0, across, {}));
});

test.each(['upper', 'lower'])('a finger at the %s edge washes that edge', (edge) => {
  const world = open();
  const { x, y, width, height } = world.place;
  const at = y + (edge === 'upper' ? 4 : height - 2);
  stroke(world, [x, at], [x + width, at]);
  const row = edge === 'upper' ? 1 : Math.floor(height / world.coat.cell) - 1;
  expect(look(world.coat, Math.floor(world.coat.cols / 2), row, GRIME)).toBe(0);
});

test('work is kept in the middle, and a broken save opens', () => {
  const world = open();
  const kept = keptBy([...stroke(world, [30, 130], [380, 130]), ...stroke(world, [30, 150], [380, 150])]);
  expect(cleanShare(open(kept))).toBeCloseTo(cleanShare(world), 2);
  // The other window has a different size, so the dirt has to fit a new layout. One decimal allows
  // a difference of 0.05, where the same window must agree within 0.005.
  expect(cleanShare(open(kept, ROOMS[1]))).toBeCloseTo(cleanShare(world), 1);
  // Dirt that cannot be read counts as untouched, even though the order names two parts as clean.
  for (const dirt of ['97x', 'nonsense;', '3x3;A4']) expect(cleanShare(open({ dirt, order: [1, 2] }))).toBe(0);
});

test.each(ROOMS)('in a window of $width × $height a hand cleans a place to the last speck, and somebody comes', (room) => {
  const world = open({}, room);
  const { x, y, width, height } = world.place;
  const events: WashEvent[] = [];
  // Lanes lie 21 points apart and go on below the foot of the place.
  for (let down = y + 50; down < y + height + 46; down += 21) events.push(...stroke(world, [x, down], [x + width, down], { speed: 900 }));
  events.push(...settle(world, step, resting, 90));
  expect(events.filter(({ what }) => what === 'clean')).toHaveLength(PARTS);
  // One note for each part, in the very order in which the world lists them as clean.
  expect(events.filter(({ what }) => what === 'note').map((event) => 'part' in event && event.part)).toEqual(world.order);
  expect(cleanShare(world)).toBe(1);
  expect(open(keptBy(events), room).done).toBeGreaterThan(0);
});

test('every place can be washed without a stroke, and comes to rest', () => {
  for (let round = 0; round < PLACES.length; round++) {
    // Even rounds run with still set and odd ones without, so both ways have to come to rest.
    const world = open({ round }, { ...ROOMS[1], still: round % 2 === 0 });
    for (let part = 0; part < PARTS; part++) washPart(world, part);
    const events = settle(world, step, resting, 90);
    expect(events).toContainEqual({ what: 'stands' });
    expect(cleanShare(world)).toBe(1);
  }
});
