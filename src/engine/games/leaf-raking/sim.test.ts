import { live, settle } from '../../shared/stage/live.testing';
import { kindOf } from './gardens';
import { herdOf } from './herd';
import { down, help, move, resting, step, up } from './sim';
import { CLUMPS, FIRST, hangingIn, type Kept, openGarden, placeLeaves, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: true },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openGarden({ ...FIRST, ...kept }, placeLeaves(room));
const onWindow = ({ place }: World, x: number, y: number) => [place.x + x * place.scale, place.y + y * place.scale] as const;

/** Draws the rake from one place of the lawn to another. */
function rake(world: World, from: [number, number], to: [number, number], { seconds = 0.8, rate = 60 } = {}) {
  const at = (k: number) => onWindow(world, from[0] + (to[0] - from[0]) * k, from[1] + (to[1] - from[1]) * k + 46);
  down(world, 1, ...at(0));
  const events = live(world, step, seconds, { rate, each: (time) => move(world, 1, ...at(Math.min(1, (1.1 * time) / seconds))) });
  up(world, 1);
  return [...events, ...live(world, step, 0.1, { rate })];
}

/** From all sides to one place, as somebody does who wants a heap. */
function rakeAll(world: World, [x, y]: [number, number], rounds: number) {
  const events = [];
  for (let n = 0; n < 26 * rounds && world.heap.share < 0.9 && world.phase === 'raking'; n++) {
    const turn = 2.4 * n;
    const [fromX, fromY] = [x + 240 * Math.cos(turn), y + 330 * Math.sin(turn)];
    const from: [number, number] = [Math.max(-160, Math.min(160, fromX)), Math.max(-250, Math.min(250, fromY))];
    const far = Math.hypot(from[0] - x, from[1] - y) || 1;
    events.push(...rake(world, from, [x + (44 * (from[0] - x)) / far, y + (44 * (from[1] - y)) / far]));
  }
  return events;
}

const happens = (events: { what: string }[], what: string) => events.some((event) => event.what === what);

test('raked together in any window, the leaves are worth a leap, and lie there as those of the next garden', () => {
  for (const room of ROOMS) {
    const world = open({}, room);
    const events = [...rakeAll(world, [0, 40], 3), ...live(world, step, 14)];
    expect(happens(events, 'leaps')).toBe(true);
    expect(happens(events, 'landed')).toBe(true);
    expect([world.round, world.count, world.heap.share < 0.6]).toEqual([1, 400, true]);
    settle(world, step, resting);
  }
});

test('of two heaps the larger one counts, not the lawn between them', () => {
  const world = open();
  for (let i = 0; i < world.count; i++) {
    world.x[i] = 40 * Math.sin(i);
    world.y[i] = (i % 5 < 2 ? -190 : 120) + 30 * Math.cos(2.3 * i);
  }
  rake(world, [-160, 250], [-150, 250], { seconds: 0.3 });
  expect(Math.abs(world.heap.y - 120)).toBeLessThan(30);
  expect(world.heap.share).toBeCloseTo(0.6, 1);
});

test('a stroke carries as much at any number of frames', () => {
  const carried = [30, 60, 120].map((rate) => {
    const world = open();
    rake(world, [0, -200], [0, 60], { rate });
    let count = 0;
    for (let i = 0; i < world.count; i++) if (Math.abs(world.x[i]) < 60 && Math.abs(world.y[i] - 70) < 34) count++;
    return count;
  });
  expect(Math.min(...carried)).toBeGreaterThan(35);
  expect(Math.max(...carried) - Math.min(...carried)).toBeLessThan(12);
});

test('he waits for as long as somebody rakes, and for a touch after a return', () => {
  const world = open();
  const events = [];
  for (let n = 0; n < 5; n++) {
    help(world);
    events.push(...live(world, step, 0.9));
  }
  expect(world.heap.share).toBeGreaterThan(0.9);
  down(world, 1, ...onWindow(world, -120, 200));
  events.push(...live(world, step, 6));
  expect(happens(events, 'runs')).toBe(false);
  up(world, 1);
  const kept = events.findLast((event) => event.what === 'lies');
  const again = open(kept?.what === 'lies' ? kept.kept : {}, ROOMS[1]);
  expect(again.heap.share).toBeGreaterThan(0.9);
  expect(happens(live(again, step, 6), 'runs')).toBe(false);
  expect(happens(live(world, step, 6), 'leaps')).toBe(true);
});

test('each garden can be finished without a finger', () => {
  for (let round = 0; round < 7; round++) {
    const world = open({ round });
    const events = [];
    for (let n = 0; n < 12 && world.round === round; n++) {
      help(world);
      events.push(...live(world, step, 5));
    }
    events.push(...live(world, step, 8));
    expect([kindOf(round), happens(events, 'landed')]).toEqual([kindOf(round), true]);
  }
});

test('the pond wants to be stirred', () => {
  const world = open({ round: 2 });
  const round = (time: number) => onWindow(world, 100 * Math.cos(3 * time), 46 + 120 * Math.sin(3 * time));
  down(world, 1, ...round(0));
  live(world, step, 14, { each: (time) => move(world, 1, ...round(time)) });
  up(world, 1);
  expect(happens(live(world, step, 12), 'leaps')).toBe(true);
});

test('shaken by its shadow, the tree sheds all its leaves', () => {
  const world = open({ round: 3 });
  expect([world.count, hangingIn(world)]).toEqual([0, 400]);
  const shake = (seconds: number) => {
    const { x, y } =
      CLUMPS[
        Math.max(
          0,
          world.crown.hangs.findIndex((left) => left > 0),
        )
      ];
    down(world, 1, ...onWindow(world, x, y));
    const events = live(world, step, seconds, { each: (time) => move(world, 1, ...onWindow(world, x + 60 * Math.sin(22 * time), y)) });
    up(world, 1);
    return [...events, ...live(world, step, 0.2)];
  };
  const kept = [...shake(1), ...settle(world, step, resting)].findLast((event) => event.what === 'lies');
  const again = open({ round: 3, ...(kept?.what === 'lies' && kept.kept) });
  expect(again.count).toBe(world.count);
  expect(again.count + hangingIn(again)).toBe(400);
  for (let n = 0; n < 14 && hangingIn(world); n++) shake(1.6);
  expect([world.count, hangingIn(world)]).toEqual([400, 0]);
});

test('he fetches a ball that was flicked, and sits down again', () => {
  const world = open({ round: 1 });
  rake(world, [34, -10], [34, 160]);
  const { ball } = world;
  down(world, 1, ...onWindow(world, ball.x, ball.y));
  const from = { ...ball };
  live(world, step, 0.15, { each: (time) => move(world, 1, ...onWindow(world, from.x - 600 * time, from.y - 600 * time)) });
  up(world, 1);
  expect(happens(live(world, step, 8), 'fetched')).toBe(true);
  expect([world.dog.does, Math.hypot(ball.x - from.x, ball.y - from.y) < 70]).toEqual(['sits', true]);
  settle(world, step, resting);
});

test('a heap beside the dog who lies there brings him to it', () => {
  const world = open({ round: 5 });
  const events = [...rakeAll(world, [-40, 170], 4), ...live(world, step, 14)];
  expect(happens(events, 'moves') || happens(events, 'buried')).toBe(true);
  expect(happens(events, 'leaps')).toBe(true);
});

test('the chestnuts of yesterday stand before the lawn, those of today do not', () => {
  expect(herdOf({ nuts: 7, herd: 4, day: '2026-10-03' }, '2026-10-03')).toBe(4);
  expect(herdOf({ nuts: 7, herd: 4, day: '2026-10-03' }, '2026-10-04')).toBe(7);
});

test('what was kept badly opens all the same', () => {
  for (const lies of [7, null, ['x'], Array(900).fill(3)] as unknown as number[][]) settle(open({ lies, round: -3 }), step, resting);
});
