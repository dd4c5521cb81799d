import { live, settle } from '../../shared/stage/live.testing';
import { CARS } from './cars';
import { layStage } from './room';
import { type CarEvent, FIRST, helpCar, type Kept, leaveCar, moveCar, newWorld, resting, step, touchCar, turnCar, type World } from './sim';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => newWorld({ ...FIRST, ...kept }, layStage(room));

/** One finger along places in the car's points. */
function stroke(world: World, way: number[][], speed = 400, rate = 60) {
  const { x, y, scale } = world.place;
  let [u, v] = way[0];
  touchCar(world, 1, x + u * scale, y + v * scale);
  const events: CarEvent[] = [];
  for (const [toU, toV] of way.slice(1)) {
    const seconds = Math.hypot(toU - u, toV - v) / speed;
    const [fromU, fromV] = [u, v];
    const each = (time: number) =>
      moveCar(world, 1, x + (fromU + ((toU - fromU) * time) / seconds) * scale, y + (fromV + ((toV - fromV) * time) / seconds) * scale);
    events.push(...live(world, step, seconds, { rate, each }));
    [u, v] = [toU, toV];
  }
  leaveCar(world, 1);
  events.push(...live(world, step, 0.6, { rate }));
  return events;
}

const rows = (above: number, from = 100, to = 290) =>
  Array.from({ length: Math.ceil((to - from) / 11) }, (_, n) => [
    (n + (n >> 1)) % 2 ? 370 : 40,
    Math.min(300, from + 22 * Math.floor(n / 2) + above),
  ]);

function washSide(world: World, rate = 60) {
  const events: CarEvent[] = [];
  for (const above of [40, 14, 40]) events.push(...stroke(world, rows(above), 450, rate));
  events.push(...live(world, step, 3, { rate }));
  events.push(...stroke(world, rows(14), 450, rate), ...live(world, step, 3, { rate }));
  return events;
}

test.each([30, 60, 120])('at %i steps a second a side asks for foam, sponge, hose and cloth, and shines', (rate) => {
  const world = open();
  const tasks = washSide(world, rate).flatMap((event) => (event.what === 'task' ? [event.task] : []));
  expect(tasks).toEqual(['sponge', 'hose', 'cloth', 'shines']);
  expect(world.side.beads.length).toBeGreaterThan(20);
});

test('the floor turns the car to its next side, one for each pull, and round again', () => {
  const world = open();
  const sides = [0, 1, 2, 3].map(() => {
    const events = stroke(world, [
      [320, 345],
      [180, 345],
    ]);
    expect(events).toContainEqual({ what: 'side', task: 'foam' });
    live(world, step, 2);
    return world.side.n;
  });
  expect(new Set(sides).size).toBe(4);
  expect(world.turn.pace).toBe(0);
});

test('once a side shines, the gate snows foam on the next one; after two, it rinses as well; the last one only wants its polish', () => {
  const world = open();
  const washed = () => live(world, step, 8).flatMap((event) => (event.what === 'task' ? [event.task] : []));
  washSide(world);
  turnCar(world);
  expect(washed()).toEqual(['sponge']);
  expect(world.suds.lumps.length).toBeGreaterThan(150);
  stroke(world, rows(14), 450);
  washed();
  expect(world.side.task).toBe('hose');
  while (world.side.task !== 'shines') {
    helpCar(world);
    live(world, step, 3);
  }
  turnCar(world);
  expect(washed()).toEqual(['sponge']);
  stroke(world, rows(14), 450);
  washed();
  expect(world.side.task).toBe('cloth');
  helpCar(world);
  live(world, step, 3);
  turnCar(world);
  expect(washed()).toEqual(['hose', 'cloth']);
});

test('a tap keeps the tool that has come by itself, and puts one back that works in foam', () => {
  const world = open();
  const { tools } = world.place;
  const tap = (n: number) => {
    touchCar(world, 1, tools[n].x, tools[n].y);
    leaveCar(world, 1);
    return world.tool;
  };
  expect([tap(0), tap(0)]).toEqual(['foam', 'foam']);
  stroke(world, rows(40));
  expect(tap(1)).toBe('sponge');
  stroke(world, rows(14, 100, 140));
  expect([tap(1), tap(2)]).toEqual(['finger', 'hose']);
});

test.each(ROOMS)('in a window of $width × $height a half-washed car is found so, with its foam', (room) => {
  const world = open({}, room);
  const events = stroke(world, rows(40));
  const kept: Partial<Kept> = {};
  for (const event of events) if (event.what === 'kept') Object.assign(kept, event.kept);
  const again = open(kept, room);
  expect([again.side.task, again.tool]).toEqual(['sponge', 'sponge']);
  expect(again.suds.lumps.length).toBeGreaterThan(100);
  for (const { x, y } of again.suds.lumps) expect(Math.max(Math.abs(x - 200), Math.abs(y - 165))).toBeLessThan(260);
  expect(open({ sides: [{ task: 'hose', coat: 'broken' }], suds: '!!' }, room).side.task).toBe('foam');
});

test('without a stroke every car is washed as well; then it says thanks, and is gone', () => {
  for (let round = 0; round < CARS.length; round++) {
    const world = open({ round }, { ...ROOMS[1], still: round === 1 });
    const events: CarEvent[] = [];
    for (let side = 0; side < 4; side++) {
      for (let n = 0; n < 3 && world.side.task !== 'shines'; n++) {
        helpCar(world);
        events.push(...live(world, step, 3));
      }
      if (side < 3) turnCar(world);
      events.push(...live(world, step, 2));
    }
    events.push(...settle(world, step, resting, 40));
    expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['blink', 'drives', 'gone']));
  }
});
