/*
 * Plays stretches of the laundry game without a screen. Strokes are given in the cloth's own
 * points, turned into window points and fed to the touch, move and leave calls; live then lets
 * time pass in steps of a sixtieth of a second. What came of it is read from the gathered events
 * and from the world itself. Stroke takes no time, so a fold or pair reaches the kept state only
 * once live has run. Kept states written by hand let a test begin in the middle of a basket.
 */
import { LOADS } from './pieces';
import { placesIn } from './places';
import { carryAway, help, leaveLaundry, moveLaundry, resting, stepLaundry, touchLaundry } from './sim';
import { CAT, type Kept, type LaundryEvent, NEW_LAUNDRY, newLaundry, nextBasket, type World } from './world';

const [PLAIN] = LOADS;
const places = placesIn({ width: 412, height: 915 }, { top: 0.09, bottom: 0.03 });
const SMALL = placesIn({ width: 360, height: 640 }, { top: 0.09, bottom: 0 });
const WIDE = placesIn({ width: 1180, height: 820 }, { top: 0.08, bottom: 0 });

/** Lets time pass, and returns what happened in it. */
function live(world: World, seconds: number, until = () => false) {
  const events: LaundryEvent[] = [];
  for (let t = 0; t < seconds && !until(); t += 1 / 60) {
    stepLaundry(world, 1 / 60);
    // The simulation only appends to this list, so it is emptied after each step, or the same
    // event would be counted again. Events from touches made before the call come out with the
    // first step.
    events.push(...world.events);
    world.events = [];
  }
  return events;
}

/**
 * Undefined when nothing was kept, in spite of the cast; the test of the loose sock relies on
 * that.
 */
const keptIn = (events: LaundryEvent[]) => events.flatMap((event) => (event.what === 'changed' ? [event.kept] : [])).at(-1) as Kept;

/** A stroke in the cloth's own points. */
function stroke(world: World, x1: number, y1: number, x2: number, y2: number) {
  const { x, y, scale } = places.cloth;
  const at = (px: number, py: number) => [x + px * scale, y + py * scale] as const;
  touchLaundry(world, 1, ...at(x1, y1));
  for (let n = 1; n <= 10; n++) moveLaundry(world, 1, ...at(x1 + ((x2 - x1) * n) / 10, y1 + ((y2 - y1) * n) / 10));
  leaveLaundry(world, 1);
}

test('a whole basket can be folded by whoever does not drag, and then the cat sleeps; the next one is full', () => {
  const world = newLaundry(NEW_LAUNDRY, places, false);
  const events: LaundryEvent[] = [];
  // The bound ends the loop if a piece never gets done. Help folds only while a piece lies there,
  // so calls made while one comes or goes do nothing.
  for (let step = 0; step < 200 && world.phase !== 'cat'; step++) {
    help(world, 'fold');
    events.push(...live(world, 1.4));
  }
  expect(world.stack).toHaveLength(PLAIN.length);
  expect(world.stack.map((layers) => layers > 0)).toEqual(PLAIN.map(({ what }) => what === 'cloth'));
  // Each fold of the fitted sheet adds a quarter to its ball, so the fourth brings it to 1 and the
  // sheet counts as done.
  expect(events.filter(({ what }) => what === 'spring')).toHaveLength(4);
  expect(live(world, CAT.sleeps + 1).map(({ what }) => what)).toContain('asleep');
  expect(resting(world)).toBe(true);
  carryAway(world);
  expect(live(world, 2).map(({ what }) => what)).toEqual(['carry', 'gone']);
});

test('in every second basket a sock is lost and found in a cover, and what shrank fits the cat', () => {
  const world = newLaundry({ ...nextBasket(0), piece: 1, stack: [4] }, places, false);
  const events: LaundryEvent[] = [];
  for (let step = 0; step < 200 && world.phase !== 'cat'; step++) {
    // The step that tells of the lost sock also raises found above 0, so the two must agree
    // whenever this is looked at.
    if (world.piece === 6) expect(events.some(({ what }) => what === 'lost')).toBe(world.found > 0);
    help(world, 'fold');
    events.push(...live(world, 1.4));
  }
  expect(events.filter(({ what }) => what === 'lost')).toHaveLength(1);
  // A shrunken piece goes beside the pile and is entered with 0 layers.
  expect([world.found, world.stack[3]]).toEqual([1, 0]);
  expect(live(world, 12).map(({ what }) => what)).toContain('worn');
  expect(newLaundry({ ...NEW_LAUNDRY, ...JSON.parse('{"basket":1,"piece":3,"stack":[4,4,3]}') }, places, false).load).toBe(0); // an old basket stays what it was
});

test.each([
  { window: 'a small', seen: SMALL },
  { window: 'a wide', seen: WIDE },
])('in $window window the edge is where the finger is, and what is folded cannot be folded on', ({ seen }) => {
  const world = newLaundry({ ...NEW_LAUNDRY, piece: 1, stack: [4] }, seen, false);
  const { x, y, scale } = seen.cloth;
  const drag = (from: [number, number], to: [number, number], lifts = true) => {
    touchLaundry(world, 1, x + from[0] * scale, y + from[1] * scale);
    for (let n = 1; n <= 10; n++) {
      const at = (of: 0 | 1) => from[of] + ((to[of] - from[of]) * n) / 10;
      moveLaundry(world, 1, x + at(0) * scale, y + at(1) * scale);
      live(world, 1 / 60);
    }
    if (lifts) leaveLaundry(world, 1);
  };
  drag([10, 96], [10, 2], false);
  live(world, 0.5);
  // A precision of 0 lets each number be off by less than half a point.
  expect(world.sheet.fold?.at).toMatchObject({ x: expect.closeTo(10, 0), y: expect.closeTo(0, 0) });
  leaveLaundry(world, 1);
  live(world, 1);
  help(world, 'open');
  live(world, 1.5);
  drag([0, 96], [0, -96]);
  live(world, 1);
  drag([96, 0], [-96, 0]);
  // Stops as soon as the piece is done: a little later it would leave, and a touch would no longer
  // reach it.
  live(world, 2, () => world.ready !== undefined);
  const folds = world.sheet.creases.length;
  // The band is in the sheet's own points, while drag knows nothing of the shift that brings the
  // sheet back to the middle, so it is added here.
  const middle = world.sheet.band.reduce((sum, point) => sum + point.x / world.sheet.band.length, 0) + world.shift.x;
  drag([middle + 40, 0], [middle - 40, 0]);
  expect(world.sheet.creases).toHaveLength(folds);
  expect(live(world, 3, () => world.piece === 2).map(({ what }) => what)).toContain('piled');
});

test('a shirt: the sleeves to the middle, then the hem up', () => {
  const world = newLaundry({ ...NEW_LAUNDRY, piece: 2, stack: [4, 4] }, places, false);
  stroke(world, -110, -60, 0, -60);
  live(world, 1);
  stroke(world, 110, -60, 0, -60);
  live(world, 1);
  expect(world.phase).toBe('lies');
  stroke(world, 0, 135, 0, -120);
  live(world, 3, () => world.piece === 3);
  expect(world.piece).toBe(3);
  // A cloth on the pile is entered with at least 2 layers, so only more than 2 shows that the
  // folds were counted.
  expect(world.stack[2]).toBeGreaterThan(2);
});

test('it goes on where it was left: half folded, with one pair found, with the cat asleep', () => {
  const world = newLaundry(NEW_LAUNDRY, places, false);
  stroke(world, 0, 130, 0, -130);
  const half = keptIn(live(world, 1));
  const again = newLaundry(JSON.parse(JSON.stringify(half)), places, false);
  expect(again.sheet.layers).toEqual(world.sheet.layers);
  expect(again.phase).toBe('lies');

  const socks = newLaundry({ ...NEW_LAUNDRY, piece: 3, stack: [4, 4, 3] }, places, false);
  const [one, other] = [socks.socks[0], socks.socks.slice(1).find(({ look }) => look === socks.socks[0].look)];
  stroke(socks, one.x, one.y, 0, -150);
  // Laying a sock down alone keeps nothing; that happens when a pair has finished rolling.
  expect(keptIn(live(socks, 2))).toBeUndefined();
  stroke(socks, 0, -150, other?.x ?? 0, other?.y ?? 0);
  const pair = keptIn(live(socks, 2));
  expect(pair.paired).toEqual([one.look]);
  // Kept holds each look once, and it stands for both socks of the pair.
  expect(newLaundry(pair, places, false).socks.filter(({ paired }) => paired)).toHaveLength(2);

  const done = newLaundry({ ...NEW_LAUNDRY, piece: 12, stack: PLAIN.map(() => 4) }, places, false);
  live(done, 1);
  expect(done.phase).toBe('cat');
  expect(resting(done)).toBe(true);
});

test('a sock that is tapped waits for a tap on its twin', () => {
  const world = newLaundry({ ...NEW_LAUNDRY, piece: 3, stack: [4, 4, 3] }, places, true);
  const [one, stranger] = world.socks;
  const twin = world.socks.find((sock) => sock !== one && sock.look === one.look);
  // Two points of movement stay under the 7 that still count as a tap. The place is read at each
  // call, so the sock is found where it lies now.
  const tap = (sock = one) => stroke(world, sock.x, sock.y, sock.x + 2, sock.y);
  tap();
  tap(); // put down again
  tap(twin);
  // The twin was waiting, but it is not the stranger's match, so the stranger now waits in its
  // place.
  tap(stranger);
  expect(world.socks.some(({ paired }) => paired)).toBe(false);
  tap();
  tap(twin);
  expect(keptIn(live(world, 1)).paired).toEqual([one.look]);
});

test('it rests when nothing moves, also under a finger that holds an edge', () => {
  const world = newLaundry(NEW_LAUNDRY, places, true);
  live(world, 1);
  expect(resting(world)).toBe(true);
  const { x, y, scale } = places.cloth;
  touchLaundry(world, 1, x, y + 130 * scale);
  expect(resting(world)).toBe(false);
  // A held edge rests only when it is fully lifted and within 0.3 of its aim, which takes time to
  // reach.
  live(world, 1);
  expect(resting(world)).toBe(true);
});
