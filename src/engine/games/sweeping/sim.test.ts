import { live, settle } from '../../shared/stage/live.testing';
import { emptyPan, leaveFloor, moveFloor, resting, stepFloor, sweepLine, sweepThird, touchFloor } from './sim';
import {
  ALL,
  COUNT,
  FIRST,
  type FloorEvent,
  HALF,
  IN_PAN,
  IN_STRAW,
  type Kept,
  ON_FLOOR,
  openFloor,
  placeFloor,
  type World,
} from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: true },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openFloor({ ...FIRST, ...kept }, placeFloor(room));
const keptBy = (events: FloorEvent[]) =>
  Object.assign({}, ...events.flatMap((event) => (event.what === 'keep' ? [event.save] : []))) as Partial<Kept>;

/** One finger along places of the floor, from its middle. */
function stroke(world: World, way: number[][], rate = 60, speed = 420) {
  const { x, y, scale } = world.place;
  let [u, v] = way[0];
  touchFloor(world, 1, x + u * scale, y + v * scale);
  const events = live(world, stepFloor, 0.2, { rate });
  for (const [toU, toV] of way.slice(1)) {
    const seconds = Math.hypot(toU - u, toV - v) / speed;
    const [fromU, fromV] = [u, v];
    const each = (time: number) => {
      const share = Math.min(1, (time + 1 / rate) / seconds);
      moveFloor(world, 1, x + (fromU + (toU - fromU) * share) * scale, y + (fromV + (toV - fromV) * share) * scale);
    };
    events.push(...live(world, stepFloor, seconds, { rate, each }));
    [u, v] = [toU, toV];
  }
  leaveFloor(world, 1);
  return [...events, ...live(world, stepFloor, 0.3, { rate })];
}

const downTo = (world: World, x: number) => [
  [x, -200],
  [world.pan.x, world.pan.y - 10],
];
const bits = ({ where }: World, at: number) => where.slice(0, COUNT).filter((one) => one === at).length;

test.each([30, 60, 120])('at %i steps a second a few strokes bring most of what lies in their way into the pan', (rate) => {
  const world = open();
  for (const x of [-60, -46, -30, -60, -46]) stroke(world, downTo(world, x), rate);
  expect(bits(world, IN_PAN)).toBeGreaterThan(50);
  expect(bits(world, IN_PAN) + bits(world, ON_FLOOR)).toBe(COUNT);
});

test('the pan comes to a broom that sweeps straight down, so no heap is left beside it', () => {
  const world = open();
  for (const x of [-150, -95, -40, 15, 70, 125, 160])
    stroke(world, [
      [x, x > 30 ? -230 : -290],
      [x, 230],
    ]);
  expect(bits(world, IN_PAN)).toBeGreaterThan(0.85 * COUNT);
});

test.each([0, 1, 2])('a finger alone empties floor %i: whatever it touches comes along to the pan', (floor) => {
  const world = open({ floor });
  for (let n = 0; n < 14; n++) {
    const x = 45 * (n % 7) - 150;
    stroke(world, [
      [x, x > 60 ? -225 : -270],
      [0.7 * x, 0],
      [0.5 * x, 225],
    ]);
  }
  for (let n = 0; n < 30 && world.phase === 'sweeping'; n++) {
    const lost = Array.from(world.where.keys()).filter((i) => world.where[i] === ON_FLOOR);
    // and of hair that hangs in the straw the broom is rid in the pan
    const one = lost.find((i) => i < COUNT) ?? lost[n % lost.length] ?? 0;
    const [x, y] = [world.x[one], Math.min(world.y[one], world.pan.y - 80)];
    stroke(world, [[x, y], y < world.y[one] ? [x, world.pan.y + 20] : [world.pan.x, world.pan.y + 20]]);
  }
  expect(world.phase).toBe('full');
});

test.each(ROOMS)(
  'in a window of $width × $height the line of dust goes at the third time, the pan is emptied, and somebody comes',
  (room) => {
    const world = open({}, room);
    const events = stroke(world, downTo(world, -46));
    const again = open(keptBy(events), room);
    // one or two still roll in after the hand has left
    expect(Math.abs(bits(again, IN_PAN) - bits(world, IN_PAN))).toBeLessThan(3);
    expect(Math.abs(again.left - world.left)).toBeLessThan(3);
    for (let third = 0; third < 3; third++) sweepThird(world, third);
    const thinner = [0, 1, 2, 3].map(() => {
      sweepLine(world);
      return world.left;
    });
    expect(thinner[0]).toBeGreaterThan(thinner[1]);
    expect(thinner[1]).toBeGreaterThan(thinner[2]);
    expect(thinner[3]).toBe(0);
    events.push(...live(world, stepFloor, 1));
    emptyPan(world);
    events.push(...settle(world, stepFloor, resting));
    expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['clean', 'emptied', 'fetched']));
    expect(open(keptBy(events), room).phase).toBe('done');
  },
);

test.each([-90, 0, 40])('when only dust is left, wherever it lies, three strokes into the pan are enough: at %i', (x) => {
  const world = open();
  for (let third = 0; third < 3; third++) sweepThird(world, third);
  for (let n = 0; n < 3; n++)
    stroke(world, [
      [x, 110],
      [x, 240],
    ]);
  expect(world.phase).toBe('full');
});

test('whoever leaves the last grains is told how many, and a pan that was drawn back comes forward for the next time', () => {
  const world = open();
  for (let third = 0; third < 3; third++) sweepThird(world, third);
  world.where[0] = ON_FLOOR;
  world.left++;
  expect(live(world, stepFloor, 4)).toContainEqual({ what: 'left', grains: 1 });

  const home = world.pan.y;
  const rim = [world.pan.x, home + 50];
  stroke(world, [rim, [rim[0], rim[1] + 60]]);
  live(world, stepFloor, 1);
  expect(world.pan.y).toBeGreaterThan(home + 20);
  stroke(world, downTo(world, -46));
  live(world, stepFloor, 2);
  expect(world.pan.y).toBeCloseTo(home, 0);
});

test('hair hangs in the straw until it is shaken, and sand in a seam moves only along it', () => {
  const barber = open({ floor: 1 });
  for (const x of [-90, -46, 0, 60]) stroke(barber, downTo(barber, x));
  const hung = bits(barber, IN_STRAW);
  expect(hung).toBeGreaterThan(3);
  const fro = Array.from({ length: 9 }, (_, n) => [-46, n % 2 ? 150 : 90]);
  stroke(barber, fro, 60, 700);
  expect(bits(barber, IN_STRAW)).toBeLessThan(0.5 * hung);

  const workshop = open({ floor: 2 });
  const sand = workshop.kind.findIndex((kind, i) => kind === 1 && i % 3 !== 0 && Math.abs(workshop.x[i]) < 100 && workshop.y[i] < 60);
  live(workshop, stepFloor, 0.5);
  const [x, y] = [workshop.x[sand], workshop.y[sand]];
  workshop.pan.x = x > 0 ? -118 : 118;
  stroke(workshop, [
    [x - 60, y - 46],
    [x + 60, y - 46],
  ]);
  expect(workshop.x[sand]).toBeCloseTo(x, 0);
  stroke(workshop, [
    [x, y - 110],
    [x, y + 20],
  ]);
  expect(workshop.y[sand]).toBeGreaterThan(y + 30);
});

test('a bead rolls on into the pan by itself, and past it bounces back', () => {
  const world = open({ floor: 4 });
  const bead = world.kind.indexOf(0);
  Object.assign(world.pan, { x: 0, y: 100 });
  const roll = (x: number) => {
    world.where[bead] = ON_FLOOR;
    world.x[bead] = x;
    world.y[bead] = -40;
    world.vy[bead] = 400;
    live(world, stepFloor, 3);
    return world.where[bead];
  };
  expect(roll(0)).toBe(IN_PAN);
  expect(roll(130)).toBe(ON_FLOOR);
});

test('a spring hops when it is pushed, and a boat rolls what is round to and fro until nobody sweeps', () => {
  const shop = open({ floor: 6 });
  expect(stroke(shop, downTo(shop, -60)).some(({ what }) => what === 'hops')).toBe(true);

  const boat = open({ floor: 7 });
  const peas = Array.from(boat.kind.slice(0, COUNT).keys()).filter((i) => boat.kind[i] === 0);
  const middle = () => peas.reduce((sum, i) => sum + boat.x[i], 0) / peas.length;
  const seen = [0, 1, 2, 3].map(() => {
    live(boat, stepFloor, 1.8);
    return middle();
  });
  expect(Math.max(...seen) - Math.min(...seen)).toBeGreaterThan(20);
  settle(boat, stepFloor, resting);
});

test('careless hands lose nothing, all comes to rest, and a broken save opens', () => {
  const world = open({ floor: 3 });
  for (let n = 0; n < 20; n++) {
    const far = (k: number) => [170 * Math.sin(2.4 * n + k), 250 * Math.cos(1.7 * n + k)];
    stroke(world, [far(0), far(2)], 60, 2000);
  }
  settle(world, stepFloor, resting);
  for (let i = 0; i < ALL; i++) {
    expect(Math.abs(world.x[i])).toBeLessThanOrEqual(HALF.width);
    expect(Math.abs(world.y[i])).toBeLessThanOrEqual(HALF.height);
  }
  expect(open({ floor: -1, grains: 'x', veil: 3, pan: null, phase: 'done' } as unknown as Partial<Kept>).phase).toBe('sweeping');
});
