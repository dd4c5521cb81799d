/*
 * Plays whole evenings without a screen, through the same hands and steps as the game. A world is
 * made from a kept state and a room, touched in window points, and moved on by live, which returns
 * the events of that time. Two helpers carry most tests: until waits for a state, blink plays a
 * rhythm on the lantern. The fireflies wander, so tests look up where one is right before they
 * touch it.
 */
import { live } from '../../shared/stage/live.testing';
import { beatsOf, type Evening, type EveningEvent, FIRST, type Kept, KINDS, REST, RIM } from './evening';
import { answerFly, leaveEvening, moveInEvening, openJar, placeEvening, touchEvening } from './hands';
import { JAR, LANTERN } from './looks';
import { kindsOf, missOf, newEvening, resting, stepEvening } from './sim';

/**
 * In TALL a garden point is one window point. SMALL is held back by its width, 360 / 412 or about
 * 0.87, and WIDE by its height, 600 / 640 or about 0.94, so both sides of the scale are tried.
 */
const TALL = { width: 412, height: 915, top: 100, bottom: 903, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 628, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };

const evening = (kept: Partial<Kept> = {}, room = TALL) => newEvening({ ...FIRST, ...kept }, placeEvening(room));
/**
 * The reverse of what touchEvening does with a finger. In TALL the garden's 44, 64 becomes 250,
 * 851, since y runs up there and down in the window.
 */
const windowOf = ({ place }: Evening, x: number, y: number) => [place.x + x * place.scale, place.y - y * place.scale] as const;

/** Lets it live until something has happened; fireflies never hold still for long. */
function until(world: Evening, done: () => boolean, most = 60, rate = 60) {
  const events: EveningEvent[] = [];
  // Asks before the first half second, so a state already reached costs no time and gives no
  // events. The error keeps a state that never comes from hanging the test.
  for (let seconds = 0; !done(); seconds += 0.5) {
    if (seconds > most) throw new Error(`Not within ${most} seconds`);
    events.push(...live(world, stepEvening, 0.5, { rate }));
  }
  return events;
}

/** A finger on the lantern, in the rhythm of a kind. */
function blink(world: Evening, kind: number, pace = 1, rate = 60) {
  const events: EveningEvent[] = [];
  // Where the last beat ended, so that only the dark between two beats is waited for. Kind 3 at
  // pace 1 is held for 0.26, dark for 0.32 and held for 0.82.
  let now = 0;
  for (const { at, lasts } of beatsOf(kind)) {
    events.push(...live(world, stepEvening, at * pace - now, { rate }));
    touchEvening(world, 1, ...windowOf(world, LANTERN.x, LANTERN.y + 40));
    events.push(...live(world, stepEvening, lasts * pace, { rate }));
    leaveEvening(world, 1);
    now = (at + lasts) * pace;
  }
  // The rhythm is only understood after it has ended, so the events of this last wait belong to
  // the result.
  return [...events, ...live(world, stepEvening, 1.2, { rate })];
}

test('each rhythm means its own kind, also when it is tapped slowly or quickly', () => {
  for (const pace of [0.85, 1, 1.3]) {
    KINDS.forEach((_, kind) => {
      const taps = beatsOf(kind).map(({ at, lasts }) => ({ down: at * pace, up: (at + lasts) * pace }));
      // A rhythm that cannot be compared at all counts as 9, so that it loses against a real miss.
      const misses = KINDS.map((_, other) => missOf(taps, other) ?? 9);
      // Pace and kind stand on both sides just so that a failure names them.
      expect([pace, kind, misses.indexOf(Math.min(...misses))]).toEqual([pace, kind, kind]);
    });
  }
});

test.each([30, 60, 120])('at %i steps a second a firefly answers its rhythm and comes into the jar', (rate) => {
  const world = evening();
  const [first] = world.flies;
  expect(blink(world, first.kind, 1, rate)).toContainEqual(expect.objectContaining({ what: 'heard', kind: first.kind }));
  const events = until(world, () => world.flies.some(({ phase }) => phase === 'jar'), 30, rate);
  expect(events).toContainEqual(expect.objectContaining({ what: 'enter', kept: { caught: expect.arrayContaining([true]) } }));
});

test.each([SMALL, TALL, WIDE])('many evenings end in the trees, in a window of $width × $height, also without a finger', (room) => {
  for (const number of [0, 1, 5, 20, 39]) {
    const world = evening({ evening: number, friends: 12 }, room);
    for (const [n] of world.flies.entries()) {
      // One that is in the jar already is left alone by answerFly, and until returns at once.
      answerFly(world, n);
      until(world, () => world.flies[n].phase === 'jar');
    }
    // Nobody closes the jar here: the lid goes on by itself after the last one, and can be opened
    // only then.
    until(world, () => world.lid.phase === 'on');
    openJar(world);
    const events = until(world, () => world.flies.every(({ phase }) => phase === 'tree'));
    // The twelve friends from before must not count as coming home.
    expect([number, events.filter(({ what }) => what === 'home').length]).toEqual([number, kindsOf(number, 3).length]);
  }
});

test('each of the first evenings brings a rhythm that nobody had before, and the fortieth nine fireflies', () => {
  const met = new Set<number>();
  for (let number = 0; met.size < KINDS.length; number++) {
    const fresh = kindsOf(number, 3).filter((kind) => !met.has(kind));
    // Two new kinds on the first evening and one on each of the next ten make all twelve. A wrong
    // number throws here, so the loop cannot run forever.
    expect([number, fresh.length]).toEqual([number, number ? 1 : 2]);
    // First and last are the same when only one is new, and a set takes it once.
    met.add(fresh[0]).add(fresh[fresh.length - 1]);
  }
  expect([0, 1, 39].map((number) => new Set(kindsOf(number, 3)).size)).toEqual([2, 3, 9]);
});

test('a hand frightens them, hammering makes them dizzy, and all stay in the garden', () => {
  const world = evening({ evening: 12 });
  const [fly] = world.flies;
  // The finger lies exactly on the fly, so the distance is 0 and touchEvening reckons with 1
  // instead of dividing by it.
  touchEvening(world, 1, ...windowOf(world, fly.x, fly.y));
  leaveEvening(world, 1);
  // The dodge was noted by the touch itself, but comes out only with the next live.
  expect(live(world, stepEvening, 0.1)).toContainEqual(expect.objectContaining({ what: 'dodge' }));
  const events = live(world, stepEvening, 4, {
    each(seconds) {
      // Four sixtieths down and four up make about seven and a half presses a second.
      if (Math.floor(seconds * 60) % 8 === 0) touchEvening(world, 1, ...windowOf(world, LANTERN.x, LANTERN.y));
      else if (Math.floor(seconds * 60) % 8 === 4) leaveEvening(world, 1);
    },
  });
  // The hammering may stop with the finger down. If it is up already, this does nothing.
  leaveEvening(world, 1);
  events.push(...live(world, stepEvening, 2));
  expect(events).toContainEqual(expect.objectContaining({ what: 'dizzy' }));
  live(world, stepEvening, 30, {
    each() {
      // Wider than the 178 that wayOf keeps to, because a frightened one may shoot past its way.
      for (const { x, y } of world.flies) expect(Math.abs(x) < 320 && y > 0 && y < 900).toBe(true);
    },
  });
});

test.each([SMALL, TALL, WIDE])('a tired one rides on a gentle finger, and falls off one that hurries, in $width × $height', (room) => {
  const world = evening({ evening: 1 }, room);
  const tired = world.flies[world.flies.length - 1];
  // Takes the tired one from the grass to the rim in the given time: 0.1 seconds are 6 steps and
  // far too quick, 1.2 seconds are 72. What leaveEvening adds at the end is no longer read, so a
  // takeoff found here happened while the finger was still down.
  const carry = (seconds: number) => {
    touchEvening(world, 1, ...windowOf(world, REST.x, REST.y - 10));
    const events = live(world, stepEvening, 0.5);
    const steps = Math.round(seconds * 60);
    for (let i = 1; i <= steps; i++) {
      const part = i / steps;
      moveInEvening(world, 1, ...windowOf(world, REST.x + part * (RIM.x - REST.x), REST.y - 10 + part * (RIM.y - REST.y)));
      events.push(...live(world, stepEvening, 1 / 60));
    }
    events.push(...live(world, stepEvening, 0.3));
    leaveEvening(world, 1);
    return events.map(({ what }) => what);
  };
  blink(world, tired.kind);
  // It does not answer even its own rhythm, it has to be carried.
  expect(tired.phase).toBe('rest');
  expect(carry(0.1)).toContain('slip');
  // Only one within 46 points of the finger climbs on, so it has to be back near its place before
  // the second try.
  until(world, () => Math.hypot(tired.x - REST.x, tired.y - REST.y) < 40, 8);
  expect(carry(1.2)).toContain('takeoff');
  until(world, () => tired.phase === 'jar', 8);
});

test('a shy one comes when the lantern is dark, and to nobody who blinks', () => {
  const world = evening({ evening: 2 });
  const shy = world.flies[world.flies.length - 1];
  expect(shy.shy).toBe(true);
  blink(world, shy.kind);
  expect(shy.phase).toBe('roam');
  // With the others put away, the blink can only concern the shy one.
  for (const one of world.flies) if (one !== shy) one.phase = 'jar';
  expect(blink(world, shy.kind)).toContainEqual(expect.objectContaining({ what: 'hide' }));
  until(world, () => shy.phase === 'jar', 30);
});

test('a playful one answers nobody, and lets itself be caught when it was chased', () => {
  const world = evening({ evening: 3 });
  const playful = world.flies[world.flies.length - 1];
  for (const one of world.flies) if (one !== playful) one.phase = 'jar';
  expect(blink(world, playful.kind)).toContainEqual(expect.objectContaining({ what: 'teases' }));
  // With chases at 3, two touches make it dodge and count down to 1, and the third turns it to
  // come. So it must still roam before each of them.
  for (let n = 0; n < 3; n++) {
    expect(playful.phase).toBe('roam');
    touchEvening(world, 1, ...windowOf(world, playful.x, playful.y));
    leaveEvening(world, 1);
    live(world, stepEvening, 1);
  }
  until(world, () => playful.phase === 'jar', 12);
});

test.each([1, 2, 3])('whoever only taps on evening %i gets to its end', (number) => {
  const world = evening({ evening: number });
  for (let n = 0; n < 40 && world.lid.phase !== 'off'; n++) {
    // Spreads the taps over the garden in a fixed order, so each run is the same: first -150, 120,
    // then -83, 217, then -16, 314. Nothing is aimed at.
    touchEvening(world, 1, ...windowOf(world, ((n * 67) % 300) - 150, 120 + ((n * 97) % 400)));
    leaveEvening(world, 1);
    live(world, stepEvening, 1.6);
  }
  expect(world.lid.phase).toBe('off');
});

test('whoever tries again and again is understood in the end', () => {
  const world = evening({});
  let tries = 0;
  // The 9 only ends the loop if nobody ever comes; the answer has to arrive between the second and
  // the sixth try.
  while (world.flies.every(({ phase }) => phase === 'roam') && tries < 9) {
    blink(world, 11);
    tries++;
  }
  expect(tries).toBeGreaterThan(1);
  expect(tries).toBeLessThan(7);
});

test.each(['closed', 'empty'] as const)('the lantern is never dead: with the jar %s, all blink back what it said', (jar) => {
  const world = evening({ evening: 6, friends: 12, jar, caught: [true, true, true] });
  expect(blink(world, 3)).toContainEqual(expect.objectContaining({ what: 'chorus' }));
  // The brightest and the darkest of each firefly start at the wrong ends, so the first look
  // replaces them.
  const most = world.flies.map(() => 0);
  const least = world.flies.map(() => 1);
  live(world, stepEvening, 2, {
    each() {
      for (const [n, { light }] of world.flies.entries()) {
        most[n] = Math.max(most[n], light);
        least[n] = Math.min(least[n], light);
      }
    },
  });
  // The weakest peak and the brightest low are tested, so a single one that stays dark or keeps
  // shining is enough to fail.
  expect(Math.min(...most)).toBeGreaterThan(0.8);
  expect(Math.max(...least)).toBeLessThan(0.1);
  live(world, stepEvening, 4);
  expect(world.chorus).toEqual([]);
});

test('a knock makes the lid hop and clink, and another one opens it', () => {
  const world = evening({ jar: 'closed', caught: [true, true] });
  const knock = () => {
    // Within the reach of the lid, and let go without moving, so it is a knock and not a lift.
    touchEvening(world, 1, ...windowOf(world, JAR.x, JAR.y + 80));
    leaveEvening(world, 1);
    return live(world, stepEvening, 1);
  };
  expect(knock()).toContainEqual(expect.objectContaining({ what: 'clink' }));
  expect(world.lid).toMatchObject({ phase: 'on', up: 0 });
  expect(knock()).toContainEqual(expect.objectContaining({ what: 'lift' }));
});

test.each([0, 1, 2, 3, 4])('who only looks on sees evening %i from its beginning to its end', (number) => {
  const world = evening({ evening: number, friends: 2 * number });
  const events = until(world, () => world.flies.every(({ phase }) => phase === 'tree'), 100);
  // Exactly once: the lid opens by itself, and not a second time while they rise.
  expect(events.filter(({ what }) => what === 'lift')).toHaveLength(1);
});

test('a tired one that is only touched, again and again, flies in the end', () => {
  const world = evening({ evening: 1 });
  const tired = world.flies[world.flies.length - 1];
  // Each release from the finger counts as a try and puts it back into the grass, until there are
  // enough and it flies by itself.
  for (let n = 0; n < 4; n++) {
    touchEvening(world, 1, ...windowOf(world, tired.x, tired.y));
    leaveEvening(world, 1);
    live(world, stepEvening, 0.2);
  }
  until(world, () => tired.phase === 'jar', 8);
});

test('the lid wants to be lifted far enough; it goes on where it was, and sleeps when nobody is there', () => {
  const closed = evening({ jar: 'closed', caught: [true, true] });
  const lid = [JAR.x, JAR.y + JAR.high] as const;
  // The low lift has to come first, as the high one leaves the lid off. The phase is read right
  // after the finger leaves, without a step between.
  for (const high of [20, 80]) {
    touchEvening(closed, 1, ...windowOf(closed, ...lid));
    moveInEvening(closed, 1, ...windowOf(closed, lid[0], lid[1] + high));
    leaveEvening(closed, 1);
    expect([high, closed.lid.phase]).toEqual([high, high > 54 ? 'off' : 'on']);
  }
  const half = evening({ caught: [true, false] });
  expect(half.flies.map(({ phase }) => phase)).toEqual(['jar', 'roam']);
  until(half, () => resting(half), 140);
  // The touch sets idle back to 0, and one second later nothing of the sleep may be left.
  touchEvening(half, 1, ...windowOf(half, LANTERN.x, LANTERN.y));
  leaveEvening(half, 1);
  live(half, stepEvening, 1);
  expect(half.sleep).toBe(0);
});
