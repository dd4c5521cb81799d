import { live, settle } from '../../shared/stage/live.testing';
import { FIRST, type Globe, type Kept, keptOf, newGlobe, placeGlobe } from './globe';
import { HANDS, knock, leaveGlobe, moveGlobe, touchGlobe } from './hands';
import { GLOBE, seen } from './looks';
import { changeVillage, dropBlindly, resting, setLate, shakeGlobe, stepGlobe, windKey } from './sim';
import { FLAKES } from './snow';
import { AT_FIRST, CHANGES, lightsIn } from './village';

const PLACE = placeGlobe({ width: 412, height: 915, top: 60, bottom: 895, still: false });
const open = (kept: Partial<Kept> = {}, still = false) => newGlobe({ ...FIRST, ...kept }, PLACE, still);
const names = (events: { what: string }[]) => events.map(({ what }) => what);

/** How far the snow reaches out of its glass, at most. */
function furthest({ flakes }: Globe) {
  let most = 0;
  for (let i = 0; i < FLAKES; i++) most = Math.max(most, Math.hypot(flakes[6 * i], flakes[6 * i + 1] - GLOBE.up, flakes[6 * i + 2]));
  return most;
}

test.each([30, 60, 120])('at %d steps a second a fall takes its time, stays in the glass, and leaves one thing behind', (rate) => {
  const globe = open();
  shakeGlobe(globe, 1, 1);
  const early = live(globe, stepGlobe, 15, { rate, each: () => expect(furthest(globe)).toBeLessThan(GLOBE.radius) });
  expect(names(early)).not.toContain('changed');
  expect(globe.floating).toBeGreaterThan(0.8 * FLAKES);
  const events = settle(globe, stepGlobe, resting, 150, rate);
  expect(names(events).filter((what) => what === 'changed' || what === 'settled')).toEqual(['changed', 'settled']);
  expect(globe.changes).toBe(AT_FIRST + 1);
  expect(globe.lying.every((seconds) => seconds >= 0)).toBe(true);
});

test.each([1, 0.5])('shaken by %d again and again, the snow fills the glass, and gathers neither in a ring nor under the top', (force) => {
  const globe = open();
  for (let shake = 0; shake < 7; shake++) {
    shakeGlobe(globe, force, 1);
    live(globe, stepGlobe, 9, { rate: 30 });
    const heights = globe.lying.flatMap((seconds, i) => (seconds < 0 ? [globe.flakes[6 * i + 1]] : [])).sort((a, b) => a - b);
    const share = (part: number) => heights[Math.floor(part * heights.length)];
    expect(share(0.9) - share(0.1)).toBeGreaterThan(90);
    expect(share(0.5)).toBeLessThan(1.6 * GLOBE.up);
  }
});

test('whatever comes, the village stays whole, and is found as it was left', () => {
  const globe = open();
  for (let fall = 1; fall <= CHANGES.length; fall++) {
    changeVillage(globe);
    live(globe, stepGlobe, 14, { rate: 30 });
    expect(globe.walkers.every(({ way }) => way.length === 0)).toBe(true);
    for (const { x, z } of globe.walkers) expect(Math.hypot(x, z)).toBeLessThan(125);
  }
  expect(globe.walkers.map(({ who }) => who)).toEqual(['hare', 'fox']);
  expect(lightsIn(globe.village)).toBe(9);
  const again = open({ changes: globe.changes, falls: globe.falls, thief: globe.thief });
  expect(again.village).toEqual(globe.village);
});

test('left in the middle of a fall, it goes on falling', () => {
  const globe = open();
  shakeGlobe(globe, 1, 1);
  const { kept } = live(globe, stepGlobe, 20).findLast((event) => event.kept) ?? {};
  const again = open(kept);
  expect(again.floating / globe.floating).toBeCloseTo(1, 0);
  expect(names(settle(again, stepGlobe, resting, 150))).toContain('changed');
});

test('a finger that rests on the glass gathers the snow, carries it, and brings it down sooner', () => {
  const seconds = [false, true].map((plays) => {
    const globe = open();
    shakeGlobe(globe, 1, 1);
    let passed = 0;
    for (; globe.changes === AT_FIRST && passed < 60; passed += 4) {
      if (plays) touchGlobe(globe, 1, PLACE.x, PLACE.y - 150 * PLACE.scale);
      live(globe, stepGlobe, 2);
      moveGlobe(globe, 1, PLACE.x - 70 * PLACE.scale, PLACE.y - 90 * PLACE.scale);
      live(globe, stepGlobe, 1);
      if (plays) expect(globe.turn).toBe(0);
      leaveGlobe(globe, 1);
      live(globe, stepGlobe, 1, { each: () => expect(furthest(globe)).toBeLessThan(GLOBE.radius) });
    }
    return passed;
  });
  expect(seconds[1]).toBeLessThan(0.7 * seconds[0]);
});

test('three balls of gathered snow are a snowman: he outlives the next fall, and what was only begun does not', () => {
  const globe = open();
  const drop = (across: number) => {
    touchGlobe(globe, 1, PLACE.x + across * PLACE.scale, PLACE.y - 90 * PLACE.scale);
    live(globe, stepGlobe, 2.5);
    leaveGlobe(globe, 1);
    return live(globe, stepGlobe, 1).flatMap((event) => (event.what === 'piled' ? event.balls : []));
  };
  shakeGlobe(globe, 1, 1);
  live(globe, stepGlobe, 15); // most of it is down again
  expect([0, 8, 0, -60].flatMap(drop)).toEqual([1, 2, 3, 1]);
  expect(open(keptOf(globe)).heaps.map(({ balls }) => balls)).toEqual([3, 1]);
  shakeGlobe(globe, 1, 1);
  settle(globe, stepGlobe, resting, 150);
  expect(globe.heaps.map(({ balls }) => balls)).toEqual([3]);
  for (const balls of [1, 2, 3, 1]) {
    dropBlindly(globe);
    expect(globe.events.at(-1)).toMatchObject({ what: 'piled', balls });
  }
});

/** Turns the village until somebody is in the front, and knocks there. */
function knockOn(globe: Globe, { x, z }: Globe['walkers'][number]) {
  globe.turn = -Math.PI / 2 - Math.atan2(z, x);
  const [across, down] = seen(x, 12, z, Math.cos(globe.turn), Math.sin(globe.turn));
  knock(globe, across, down);
}

test('found for the third time, the hare gives up, runs round the village and sits where one sees him; then it begins anew', () => {
  const globe = open();
  changeVillage(globe);
  const [hare] = globe.walkers;
  for (const times of [1, 2, 3, 0, 1]) {
    live(globe, stepGlobe, 20, { rate: 30 });
    const before = hare.gone;
    knockOn(globe, hare);
    expect(globe.events).toContainEqual(expect.objectContaining({ what: 'found', times }));
    const { turn } = globe;
    live(globe, stepGlobe, 20, { rate: 30 });
    if (times < 3) continue;
    expect(hare.gone - before).toBeGreaterThan(700);
    expect(hare.x * Math.sin(turn) + hare.z * Math.cos(turn)).toBeLessThan(-90);
  }
});

test('the hare takes the nose, hides, and brings it back when it is caught', () => {
  const theft = CHANGES.findIndex(({ what }) => what === 'theft');
  const globe = open({ changes: theft, falls: theft - AT_FIRST });
  changeVillage(globe);
  live(globe, stepGlobe, 14);
  expect(globe.thief).toBe(true);
  const [hare] = globe.walkers;
  knockOn(globe, hare);
  expect(names(live(globe, stepGlobe, 14))).toContain('nose');
  expect(globe.thief).toBe(false);
});

test('the key plays a tune that runs down, and late in the evening all lights go out', () => {
  const globe = open({ changes: 14, falls: 3 });
  for (let turn = 0; turn < 8; turn++) windKey(globe);
  setLate(globe, true);
  const events = settle(globe, stepGlobe, resting, 200, 30);
  expect(names(events).filter((what) => what === 'note').length).toBeGreaterThan(80);
  expect(names(events)).toEqual(expect.arrayContaining(['teeth', 'run-down', 'asleep']));
  expect(lightsIn(globe.village)).toBe(0);
});

test.each([
  [360, 640],
  [1100, 620],
])('in a window of %d × %d a flick whirls up the snow, a tap knocks, a slow hand only looks round', (width, height) => {
  const place = placeGlobe({ width, height, top: 56, bottom: height - 16, still: false });
  const drag = (seconds: number) => {
    const globe = newGlobe(FIRST, place, false);
    touchGlobe(globe, 1, place.x - 90 * place.scale, place.y - 100 * place.scale);
    const events = live(globe, stepGlobe, seconds, {
      each: (now) => moveGlobe(globe, 1, place.x + (180 * (now / seconds) - 90) * place.scale, place.y - 100 * place.scale),
    });
    leaveGlobe(globe, 1);
    return { events: names([...events, ...live(globe, stepGlobe, 0.3)]), turn: globe.turn };
  };
  expect(drag(0.2).events).toContain('shaken');
  const slow = drag(3);
  expect(slow.events).not.toContain('shaken');
  expect(slow.turn).toBeGreaterThan(1);
  const globe = newGlobe(FIRST, place, false);
  HANDS.down?.(globe, 1, place.x + 34 * place.scale, place.y - 40 * place.scale);
  HANDS.up?.(globe, 1, place.x + 34 * place.scale, place.y - 40 * place.scale);
  expect(globe.events).toEqual(expect.arrayContaining([{ what: 'knock', on: 'house' }]));
});

test('with reduced motion the snow drifts, nothing rocks, and everybody is there at once', () => {
  const globe = open({}, true);
  shakeGlobe(globe, 1, 1);
  live(globe, stepGlobe, 40, { each: () => expect(globe.tilt).toBe(0) });
  expect(globe.changes).toBe(AT_FIRST + 1);
  expect(globe.walkers).toEqual([expect.objectContaining({ who: 'hare', way: [] })]);
});
