import { BROAD, fly, NARROW, type Plane, WINGS } from './air';
import { goOn, HANDS } from './hands';
import { LETTERS } from './letters';
import { stepWorld } from './sim';
import { lotAt, lotOf, placeAt, roofAt, roomOf, WINDOWS } from './town';
import { FIRST, newWorld, type PlaneEvent, type World } from './world';

const VIEW = { width: 412, height: 915, top: 90, bottom: 24, scale: 24, still: false };
const CALM = { x: 0, y: 0 };

const glideFrom = (speed: number, pitch = 0.05): Plane => ({ x: 0, y: 100, vx: speed, vy: 0, pitch, spin: 0 });

function live(world: World, until: (world: World) => boolean, most = 120) {
  const events: PlaneEvent[] = [];
  for (let frame = 0; frame < 60 * most && !until(world); frame++) {
    stepWorld(world, 1 / 60);
    events.push(...world.events);
    world.events = [];
  }
  return events;
}

describe('paper in air', () => {
  test.each([
    ['narrow', NARROW, 7, 10],
    ['broad', BROAD, 5.5, 8.5],
  ])('a %s plane glides, and sinks a metre for every few', (_, wing, least, most) => {
    const plane = glideFrom(WINGS[wing].speed);
    for (let frame = 0; frame < 60 * 12; frame++) fly(plane, WINGS[wing], CALM, 0, 1 / 60);
    const glide = plane.x / (100 - plane.y);
    expect(glide).toBeGreaterThan(least);
    expect(glide).toBeLessThan(most);
  });

  test('pulled up it slows, stalls, drops its nose, and flies again', () => {
    const wing = WINGS[BROAD];
    const plane = glideFrom(wing.speed);
    for (let frame = 0; frame < 60; frame++) fly(plane, wing, CALM, 1, 1 / 60);
    expect(Math.hypot(plane.vx, plane.vy)).toBeLessThan(0.8 * wing.speed);
    let lowest = 1;
    for (let frame = 0; frame < 60 * 6; frame++) {
      fly(plane, wing, CALM, 0, 1 / 60);
      lowest = Math.min(lowest, plane.pitch);
    }
    expect(lowest).toBeLessThan(-0.2);
    expect(plane.vx).toBeGreaterThan(0.6 * wing.speed);
  });

  test('no hand and no stall of the phone tears it apart', () => {
    for (const dt of [1 / 120, 1 / 20]) {
      const plane = { ...glideFrom(9, 2.5), vx: -4 };
      for (let t = 0; t < 30; t += dt) fly(plane, WINGS[NARROW], CALM, Math.sign(Math.sin(9 * t)), dt);
      expect(Math.hypot(plane.vx, plane.vy)).toBeLessThan(20);
    }
  });
});

test('windows near and far can be reached by a practised hand, and the way in is free', () => {
  expect(LETTERS).toHaveLength(WINDOWS);
  const missed = [0, 1, 2, 5, 9, 13, 17, 21, 25, WINDOWS - 1].map((n) => {
    const { x, floor } = roomOf(lotOf(n));
    expect(roofAt(placeAt(lotOf(n) - 1, lotOf(n)), x - 3)).toBeLessThan(floor);
    for (const wing of [NARROW, BROAD]) {
      const world = newWorld(VIEW, { ...FIRST, wing, reached: Array(n).fill('2026-01-01') }, false);
      goOn(world);
      live(world, ({ phase }) => phase === 'landed');
      if (world.window) return undefined;
    }
    return n;
  });
  expect(missed.filter((n) => n !== undefined)).toEqual([]);
});

test('four strokes fold it, a flick throws it, and it is found where it comes down', () => {
  const world = newWorld(VIEW, FIRST, false);
  const stroke = (...[x1, y1, x2, y2]: number[]) => {
    HANDS.down(world, 1, x1, y1);
    for (let i = 1; i <= 5; i++) HANDS.move(world, 1, x1 + ((x2 - x1) * i) / 5, y1 + ((y2 - y1) * i) / 5);
    HANDS.up(world, 1, x2, y2);
    return live(world, ({ fold, phase }) => !fold.going && phase !== 'settling', 3);
  };
  stroke(100, 140, 220, 260);
  stroke(310, 140, 190, 260);
  stroke(206, 140, 206, 300);
  expect(stroke(300, 300, 120, 300).map(({ what }) => what)).toContain('folded');
  expect(world).toMatchObject({ phase: 'ready', wing: BROAD });
  stroke(100, 500, 180, 490);
  const events = live(world, ({ phase }) => phase === 'landed');
  expect(events).toContainEqual(expect.objectContaining({ what: 'landed', metres: Math.round(world.plane.x) }));
});

test('on a roof it lies with its tail on the tiles', () => {
  const hanging: number[] = [];
  for (let x = 10; x < 110; x += 0.7) {
    const world = newWorld(VIEW, { ...FIRST, reached: Array(WINDOWS - 1).fill('2026-01-01'), wing: BROAD }, false);
    Object.assign(world, { phase: 'falling', plane: { x, y: 14, vx: 0.5, vy: -2, pitch: -0.3, spin: 0 } });
    live(world, ({ phase }) => phase === 'landed', 20);
    const { plane, lit, phase } = world;
    const onStreet = plane.y < 1.2;
    if (phase !== 'landed' || (!onStreet && !roofAt(placeAt(lotAt(plane.x), lit), plane.x - 1))) hanging.push(x);
  }
  expect(hanging).toEqual([]);
});

test('left in the air it hangs there until a finger comes', () => {
  const flight = { x: 60, y: 12, vx: 5, vy: 0, pitch: 0, spin: 0, wing: BROAD };
  const world = newWorld(VIEW, { ...FIRST, wing: BROAD, flight }, false);
  live(world, () => false, 3);
  expect(world.plane).toMatchObject({ x: 60, y: 12 });
  HANDS.down(world, 1, 200, 400);
  live(world, () => false, 1);
  expect(world.plane.x).toBeGreaterThan(63);
});
