import { live, settle } from '../../shared/stage/live.testing';
import { settleCoat, shareOf } from '../../shared/wiping/coat';
import { BOWL, placeTank } from './looks';
import { helpTank, leanOf, leaveTank, moveTank, resting, stepTank, touchTank, waitingPipe } from './sim';
import { ALGAE, asOfToday, FIRST, GUESTS, type Kept, MUD, newWorld, type TankEvent, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: false },
];
const TODAY = '2027-03-08';
const open = (kept: Partial<Kept> = {}, room = ROOMS[0], still = false) => newWorld({ ...FIRST, ...kept }, placeTank(room), still, TODAY);

/** To and fro over a part of the bowl, in its own points. */
function rubOver(world: World, from: number, to: number, { rate = 60, speed = 600 } = {}) {
  const { x, y, scale } = world.place;
  const rows = Math.ceil((to - from) / 22);
  const seconds = (rows * 300) / speed;
  const at = (time: number) => {
    const way = (time * speed) / 300;
    const row = Math.min(rows - 1, Math.floor(way));
    const share = way - row;
    return [x + scale * (row % 2 ? 150 - 300 * share : 300 * share - 150), y + scale * (from + 22 * row)] as const;
  };
  touchTank(world, 1, ...at(0));
  const events = live(world, stepTank, seconds, { rate, each: (time) => moveTank(world, 1, ...at(time)) });
  leaveTank(world, 1);
  return [...events, ...live(world, stepTank, 0.1, { rate })];
}

const keptBy = (events: TankEvent[]) => Object.assign({}, ...events.map((event) => ('kept' in event ? event.kept : {}))) as Partial<Kept>;

test('a hand takes as much off at any number of frames, and what is done is kept', () => {
  const left = [30, 60, 120].map((rate) => {
    const world = open();
    rubOver(world, -30, 50, { rate });
    return shareOf(world.coat, ALGAE);
  });
  expect(Math.max(...left) / Math.min(...left)).toBeLessThan(1.1);

  const world = open();
  const kept = keptBy(rubOver(world, -30, 50));
  expect(shareOf(open(kept).coat, ALGAE)).toBeCloseTo(shareOf(world.coat, ALGAE), 1);
  for (const coat of ['nonsense', '3x3;A']) expect(shareOf(open({ coat }).coat, ALGAE)).toBe(shareOf(open().coat, ALGAE));
});

test.each(ROOMS)('in a window of $width × $height each clean glass brings somebody new, who is there the next day', (room) => {
  let kept: Partial<Kept> = {};
  for (let cleaned = 0; cleaned < 3; cleaned++) {
    const world = open(kept, room);
    const events: TankEvent[] = [];
    for (let round = 0; round < 6 && world.clear === 0; round++) events.push(...rubOver(world, -50, 78), ...rubOver(world, 92, 128));
    events.push(...settle(world, stepTank, resting, 120));
    expect(events.filter(({ what }) => what === 'stands')).toHaveLength(1);
    for (const { x, y } of world.life.fish) expect(Math.hypot(x, y)).toBeLessThan(BOWL);
    kept = { ...kept, ...keptBy(events), day: '2027-03-01' };
    expect(kept.cleaned).toBe(cleaned + 1);
    expect(asOfToday({ ...FIRST, ...kept }, TODAY).clear).toBe(false);
    expect(asOfToday({ ...FIRST, ...kept, day: TODAY }, TODAY).clear).toBe(true);
  }
});

test('from the fourth bowl on there is another kind of work each time', () => {
  const works = [3, 4, 5].map((cleaned) => open({ cleaned, green: 0.74 }));
  const [drawn, sandy, cushions] = works.map(({ coat, spots }) => ({ glass: coat.sums[ALGAE], sand: coat.sums[MUD], spots: spots.length }));
  expect(drawn.glass).toBeLessThan(sandy.glass);
  expect(sandy.sand).toBeGreaterThan(2 * cushions.sand);
  expect(cushions.spots).toBeGreaterThan(8 + drawn.spots);
  // A wiped glass alone does not finish a bed of dirty sand.
  const world = works[1];
  for (let n = 0; n < 4; n++) rubOver(world, -50, 70);
  expect(world.clear).toBe(0);
  for (let n = 0; n < 4; n++) rubOver(world, 92, 128);
  settle(world, stepTank, resting, 120);
  expect(world.clear).toBeGreaterThan(0);
});

test('with only sand left the pipe comes by itself, and can be taken where it stands', () => {
  const world = open();
  settleCoat(world.coat, ALGAE, 0, 0, 1);
  live(world, stepTank, 2.5);
  const pipe = waitingPipe(world);
  if (!pipe) throw new Error('No pipe waits.');
  expect(pipe.come).toBe(1);
  const { x, y, scale } = world.place;
  const up = 60;
  touchTank(world, 1, x + scale * (pipe.x - up * Math.tan(leanOf(pipe.x, pipe.y))), y + scale * (pipe.y - up));
  expect(world.hand?.tool).toBe('pipe');
  expect(waitingPipe(world)).toBeUndefined();
});

test('it can be cleaned without a stroke and without motion, whoever lives there', () => {
  for (let cleaned = 0; cleaned <= GUESTS.length; cleaned += 2) {
    const world = open({ cleaned }, ROOMS[1], true);
    let helped = 0;
    for (; world.clear === 0 && helped < 60; helped++) {
      helpTank(world);
      live(world, stepTank, 0.5);
    }
    expect(helped).toBeLessThan(30);
    settle(world, stepTank, resting, 60);
  }
});
