/*
 * Plays the flight, the folding and the throwing without a screen. The first tests call fly on a
 * bare plane; the later ones make a whole world, play the hand through HANDS or goOn, and let time
 * pass with live. What happened is then read from the world's state and from the events live
 * gathered. Time goes in fixed steps, so what counts is the number of frames and not how fast the
 * machine is.
 */
import { BROAD, fly, NARROW, type Plane, WINGS } from './air';
import { goOn, HANDS } from './hands';
import { LETTERS } from './letters';
import { stepWorld } from './sim';
import { lotAt, lotOf, placeAt, roofAt, roomOf, WINDOWS } from './town';
import { FIRST, newWorld, type PlaneEvent, postOn, SILL, viewIn, type World } from './world';

const VIEW = { width: 412, height: 915, top: 90, bottom: 24, scale: 24, still: false };
const CALM = { x: 0, y: 0 };

const glideFrom = (speed: number, pitch = 0.05): Plane => ({ x: 0, y: 100, vx: speed, vy: 0, pitch, spin: 0 });

/**
 * Steps the world until the condition holds or `most` seconds have gone by, and moves its events
 * to a list of its own after each step, so none is counted twice. Running out of time throws
 * nothing, so callers check the state afterwards. A condition that never holds simply lets time
 * pass; one that holds already takes no step.
 */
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
    // Metres forward for each metre lost, as it started at 0 and 100: 80 along and 10 down make 8.
    const glide = plane.x / (100 - plane.y);
    expect(glide).toBeGreaterThan(least);
    expect(glide).toBeLessThan(most);
  });

  test('pulled up it slows, stalls, drops its nose, and flies again', () => {
    const wing = WINGS[BROAD];
    const plane = glideFrom(wing.speed);
    // One second with the hand pulling fully, then six without it. The nose must dip below -0.2
    // radians somewhere on the way, not at the end.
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
    // Steps of a fast screen and of one that stutters, since an error in the sums grows with the
    // step.
    for (const dt of [1 / 120, 1 / 20]) {
      const plane = { ...glideFrom(9, 2.5), vx: -4 };
      // The pull changes sides about every 0.35 seconds, on a plane that starts out tail first.
      for (let t = 0; t < 30; t += dt) fly(plane, WINGS[NARROW], CALM, Math.sign(Math.sin(9 * t)), dt);
      expect(Math.hypot(plane.vx, plane.vy)).toBeLessThan(20);
    }
  });
});

test('windows near and far can be reached by a practised hand, and the way in is free', () => {
  expect(LETTERS).toHaveLength(WINDOWS);
  // A window counts as missed only if neither wing gets there: the first that does returns
  // undefined. The filter below compares with undefined because 0 is a window too.
  const missed = [0, 1, 2, 5, 9, 13, 17, 21, 25, WINDOWS - 1].map((n) => {
    const { x, floor } = roomOf(lotOf(n));
    // Three metres before the room, the roof next door has to be lower than the room's floor.
    expect(roofAt(placeAt(lotOf(n) - 1, lotOf(n)), x - 3)).toBeLessThan(floor);
    for (const wing of [NARROW, BROAD]) {
      const world = newWorld(VIEW, { ...FIRST, wing, reached: Array(n).fill('2026-01-01') });
      goOn(world);
      live(world, ({ phase }) => phase === 'landed');
      if (world.window) return undefined;
    }
    return n;
  });
  expect(missed.filter((n) => n !== undefined)).toEqual([]);
});

test('four strokes fold it, a flick throws it, and it is found where it comes down', () => {
  const world = newWorld(VIEW, FIRST);
  const stroke = (...[x1, y1, x2, y2]: number[]) => {
    HANDS.down(world, 1, x1, y1);
    for (let i = 1; i <= 5; i++) HANDS.move(world, 1, x1 + ((x2 - x1) * i) / 5, y1 + ((y2 - y1) * i) / 5);
    HANDS.up(world, 1, x2, y2);
    return live(world, ({ fold, phase }) => !fold.going && phase !== 'settling', 3);
  };
  // The sheet is about 231 points wide here with its middle at 206, so this stroke starts left of
  // it and takes the left flap. It goes 170 points, far beyond the 0.3 at which dropFold lets the
  // paper finish. The third stroke runs straight down, which picks the tip and so the broad wing.
  stroke(100, 140, 220, 260);
  stroke(310, 140, 190, 260);
  stroke(206, 140, 206, 300);
  expect(stroke(300, 300, 120, 300).map(({ what }) => what)).toContain('folded');
  expect(world).toMatchObject({ phase: 'ready', wing: BROAD });
  stroke(100, 500, 180, 490);
  const events = live(world, ({ phase }) => phase === 'landed');
  expect(events).toContainEqual(expect.objectContaining({ what: 'landed', metres: Math.round(world.plane.x) }));
});

test.each([
  { window: 'a small', room: { width: 360, height: 640, top: 52, bottom: 640, still: false } },
  { window: 'a wide', room: { width: 1180, height: 820, top: 60, bottom: 800, still: false } },
])(
  'in $window window the plane comes along with the finger, and the very first one finds its window, however it is flicked',
  ({ room }) => {
    const view = viewIn(room);
    const [x, y] = [0.3 * room.width, 0.6 * room.height];
    const missed = [0.4, 1, 3].filter((pace) => {
      const world = newWorld(view, { ...FIRST, wing: pace > 2 ? NARROW : BROAD });
      HANDS.down(world, 1, x, y);
      HANDS.move(world, 1, x + view.scale, y - view.scale);
      live(world, () => false, 0.5);
      // A finger one metre right and up, held for half a second, brings the plane to this place
      // from the sill, within 0.05.
      expect([world.plane.x - SILL.x, world.plane.y - SILL.y]).toEqual([expect.closeTo(0.7, 1), expect.closeTo(1.05, 1)]);
      let now = 0;
      // The loop below takes almost no real time, so the clock is moved by hand, 16 milliseconds a
      // move. The throw then looks back 96 milliseconds and finds just the pace that was meant: 3
      // widths a second give 0.9 + 0.14 * 3 = 1.32 times the wing's speed.
      const clock = jest.spyOn(performance, 'now').mockImplementation(() => now);
      for (let i = 1; i <= 12; i++) {
        now += 16;
        HANDS.move(world, 1, x + view.scale + i * 0.016 * pace * room.width, y - view.scale);
      }
      HANDS.up(world, 1, x + view.scale + 12 * 0.016 * pace * room.width, y - view.scale);
      clock.mockRestore();
      live(world, ({ phase }) => phase === 'landed');
      return !world.window;
    });
    expect(missed).toEqual([]);
  },
);

test('an answer is on the sill as soon as a window is reached, and opens the day after', () => {
  const kept = { reached: ['2027-01-01', '2027-01-02'], read: 1 };
  // The second window was reached today, so only the first answer can be read.
  expect(postOn(kept, '2027-01-02')).toEqual({ answers: 1, sill: 'sealed' });
  expect(postOn(kept, '2027-01-03')).toEqual({ answers: 2, sill: 'come' });
  // With both read, nothing is left on the sill.
  expect(postOn({ ...kept, read: 2 }, '2027-01-03').sill).toBeUndefined();
});

test('on a roof it lies with its tail on the tiles', () => {
  const hanging: number[] = [];
  for (let x = 10; x < 110; x += 0.7) {
    const world = newWorld(VIEW, { ...FIRST, reached: Array(WINDOWS - 1).fill('2026-01-01'), wing: BROAD });
    Object.assign(world, { phase: 'falling', plane: { x, y: 14, vx: 0.5, vy: -2, pitch: -0.3, spin: 0 } });
    live(world, ({ phase }) => phase === 'landed', 20);
    const { plane, lit, phase } = world;
    const onStreet = plane.y < 1.2;
    // Off the street there must be a roof one metre behind the plane's middle, under its tail. Not
    // having landed in 20 seconds counts as hanging too. The list keeps where each drop began, so
    // it can be repeated.
    if (phase !== 'landed' || (!onStreet && !roofAt(placeAt(lotAt(plane.x), lit), plane.x - 1))) hanging.push(x);
  }
  expect(hanging).toEqual([]);
});

test('left in the air it hangs there until a finger comes', () => {
  const flight = { x: 60, y: 12, vx: 5, vy: 0, pitch: 0, spin: 0, wing: BROAD };
  const world = newWorld(VIEW, { ...FIRST, wing: BROAD, flight });
  live(world, () => false, 3);
  expect(world.plane).toMatchObject({ x: 60, y: 12 });
  HANDS.down(world, 1, 200, 400);
  live(world, () => false, 1);
  // At 5 metres a second, one second with the finger down must bring it more than 3 metres on.
  expect(world.plane.x).toBeGreaterThan(63);
});
