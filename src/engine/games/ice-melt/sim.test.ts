import { live, settle } from '../../shared/stage/live.testing';
import { BLOCKS, freedOf, numberOf } from './blocks';
import { FIRST, type Ice, type IceEvent, type Kept, NESTS } from './ice';
import type { Thing } from './looks';
import { placeIce } from './place';
import { helpIce, liftIce, moveIce, newIce, restingIce, stepIce, touchIce } from './sim';
import { BUBBLES } from './ways/bubbles';
import { LARGE, PIECES } from './ways/join';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];
const keptOf = (kept: Kept, events: IceEvent[]): Kept =>
  Object.assign({ ...kept }, ...events.flatMap((event) => (event.what === 'kept' ? event.kept : [])));

/** Everybody else is free already. */
const keptFor = (at: number | string): Kept => {
  const wanted = typeof at === 'number' ? at : BLOCKS.findIndex(({ thing }) => thing === at);
  const freed = BLOCKS.map((_, n) => n).filter((n) => n !== wanted);
  return { ...FIRST, round: freed.length, freed };
};

const SPOTS = [
  [-50, -130],
  [40, -70],
  [-30, -40],
] as const;

/** Fingers rest on the ice, and wander a little. */
function rest(ice: Ice, fingers: number, seconds: number, rate = 60) {
  const { x, y, scale } = ice.place;
  const at = (n: number, t = 0) => [x + scale * (SPOTS[n][0] + 30 * Math.sin(0.4 * t + n)), y + scale * SPOTS[n][1]] as const;
  for (let n = 0; n < fingers; n++) touchIce(ice, n, ...at(n));
  const each = (t: number) => {
    for (let n = 0; n < fingers; n++) moveIce(ice, n, ...at(n, t));
  };
  const events = live(ice, stepIce, seconds, { rate, each });
  for (let n = 0; n < fingers; n++) liftIce(ice, n);
  return [...events, ...live(ice, stepIce, 0.2, { rate })];
}

test.each([30, 60, 120])('at %i steps a second a hand melts as much, more fingers more, and drops come to rest', (rate) => {
  const [one, three] = [1, 3].map((fingers) => {
    const ice = newIce(keptFor('frog'), placeIce(ROOMS[0]));
    rest(ice, fingers, 8, rate);
    return ice;
  });
  expect(one.left).toBeGreaterThan(0.7);
  expect(one.left).toBeLessThan(0.97);
  expect(three.left).toBeLessThan(one.left - 0.05);
  settle(one, stepIce, restingIce, 60, rate);
});

type Way = (t: number) => readonly [x: number, y: number];

/** A finger goes its way, in points of the dish, and is lifted. */
function stroke(ice: Ice, seconds: number, way: Way, rate = 60) {
  const at = (t: number) => [ice.place.x + ice.place.scale * way(t)[0], ice.place.y + ice.place.scale * way(t)[1]] as const;
  touchIce(ice, 1, ...at(0));
  const events = live(ice, stepIce, seconds, { rate, each: (t) => moveIce(ice, 1, ...at(Math.min(1, t / seconds))) });
  liftIce(ice, 1);
  return [...events, ...live(ice, stepIce, 0.4, { rate })];
}

/** What a hand does where resting is the long way, and what is heard then. */
const HANDS: Partial<Record<Thing, { hears: IceEvent['what'][]; play: (ice: Ice, rate: number) => IceEvent[] }>> = {
  bottle: {
    hears: ['loose', 'pops'],
    play(ice, rate) {
      const [x, y] = BUBBLES[Math.max(0, ice.marks.indexOf(0))];
      return stroke(ice, 0.3, () => [x, y], rate);
    },
  },
  penguin: {
    hears: ['tugs', 'back'],
    play(ice, rate) {
      const { x, y } = ice.scarf[ice.scarf.length - 1];
      return stroke(ice, 1.6, (t) => [x - 170 * t, y + 50 * t], rate);
    },
  },
  butterfly: { hears: ['cuts', 'opens'], play: (ice, rate) => stroke(ice, 1, (t) => [8 + 9 * Math.sin(9 * t), -200 + 195 * t], rate) },
  snail: {
    hears: ['bumps'],
    play(ice, rate) {
      const { x } = ice.pose;
      return stroke(ice, 0.4, (t) => [x + (x > 0 ? -150 : 150) * t * t, -90], rate);
    },
  },
  star: { hears: ['chimes'], play: (ice, rate) => stroke(ice, 3, (t) => [110 * Math.sin(6.28 * t), -60], rate) },
  dinosaur: { hears: ['layer'], play: (ice, rate) => stroke(ice, 0.8, (t) => [150 * t, -90], rate) },
  chameleon: { hears: ['clear'], play: (ice, rate) => stroke(ice, 3, (t) => [60 * Math.sin(7 * t), -140 + 120 * t], rate) },
  swan: {
    hears: ['freezes'],
    play(ice, rate) {
      // each piece to the first: one takes it by its middle
      const piece = PIECES.findIndex((_, n) => ice.marks[3 * n + 2] !== ice.marks[2]);
      const [x, y] = PIECES[piece].middle.map((middle, i) => ice.marks[3 * piece + i] + LARGE * middle);
      const [dx, dy] = [ice.marks[0] - ice.marks[3 * piece], ice.marks[1] - ice.marks[3 * piece + 1]];
      return stroke(ice, 1, (t) => [x + dx * t, y + dy * t], rate);
    },
  },
  robin: {
    hears: ['sings', 'verse'],
    play: (ice, rate) => stroke(ice, 4, (t) => [60 * Math.cos(24 * t), -96 + 60 * Math.sin(24 * t)], rate),
  },
  elephant: { hears: ['throws', 'blows'], play: (ice, rate) => stroke(ice, 0.35, (t) => [-30 + 40 * t, 50 - 150 * t], rate) },
};

test.each(BLOCKS.map(({ thing, brood }, at) => ({ thing: brood ? 'brood' : thing, at })))(
  'the $thing comes free, does what it was made for, and comes to rest',
  ({ at }) => {
    for (const [n, room] of ROOMS.entries()) {
      const place = placeIce(room);
      let kept = keptFor(at);
      let ice = newIce(kept, place, room.still);
      const own = HANDS[BLOCKS[at].thing];
      const heard = new Set<IceEvent['what']>();
      for (let turn = 0; turn < 60 && !ice.free; turn++) {
        const events = own ? own.play(ice, n ? 30 : 60) : rest(ice, 3, 8, 30);
        for (const { what } of events) heard.add(what);
        kept = keptOf(kept, events);
        // a call comes in between
        if (turn === 1 && !ice.free) ice = newIce(JSON.parse(JSON.stringify(kept)), place, room.still);
      }
      const after = live(ice, stepIce, 12);
      for (const { what } of after) heard.add(what);
      expect([...heard]).toEqual(expect.arrayContaining([...(own?.hears ?? ['melts', 'tick', 'clear']), 'free', 'splash', 'does']));
      expect(keptOf(kept, after).free).toBe(true);
      settle(ice, stepIce, restingIce, 60, 20);
      expect(Math.hypot(ice.thing.x / 170, ice.thing.y / 78)).toBeLessThan(1);
      // and so it is found again
      const again = newIce(keptOf(kept, after), place, room.still);
      settle(again, stepIce, restingIce, 60, 20);
      expect(again.free).toBe(true);
    }
  },
);

test('nobody comes twice before all have been there, also for those who began with fewer blocks', () => {
  const known = BLOCKS.slice(0, 3).map((_, n) => n);
  for (const begun of [FIRST, { ...FIRST, round: 3 }, { ...FIRST, round: 15 }]) {
    let gone: Pick<Kept, 'round' | 'freed'> = begun;
    const came: number[] = [];
    for (let n = freedOf(gone).length; n < BLOCKS.length; n++) {
      const at = numberOf(gone);
      came.push(at);
      gone = { round: gone.round + 1, freed: [...new Set([...freedOf(gone), at])] };
    }
    if (begun.round === 3) expect(came).toEqual(expect.not.arrayContaining(known));
    if (begun.round === 0) expect(new Set(came).size).toBe(BLOCKS.length);
  }
});

test.each([
  { thing: 'seal', likes: 'a hand that strokes', better: (t: number) => [40 * Math.sin(5 * t), -90], worse: () => [0, -90] },
  { thing: 'snowman', likes: 'warm sides', better: () => [-78, -150], worse: () => [0, -80] },
])('the $thing likes $likes', ({ thing, better, worse }) => {
  const [more, less] = [better, worse].map((where) => {
    const ice = newIce(keptFor(thing), placeIce(ROOMS[0]));
    const at = (t: number) => [ice.place.x + ice.place.scale * where(t)[0], ice.place.y + ice.place.scale * where(t)[1]] as const;
    touchIce(ice, 1, ...at(0));
    live(ice, stepIce, 8, { each: (t) => moveIce(ice, 1, ...at(t)) });
    return 1 - ice.left;
  });
  expect(more).toBeGreaterThan(1.3 * less);
});

test('ducklings get out one by one, where a finger rests on them, and swim in a row', () => {
  const place = placeIce(ROOMS[0]);
  const at = (n: number) => [place.x + place.scale * NESTS[n][0], place.y + place.scale * NESTS[n][1]] as const;
  let kept = keptFor(BLOCKS.findIndex(({ brood }) => brood));
  let ice = newIce(kept, place);
  for (const n of [1, 0, 2]) {
    touchIce(ice, 1, ...at(n));
    for (let second = 0; second < 40 && !ice.out[n]; second++) kept = keptOf(kept, live(ice, stepIce, 1));
    liftIce(ice, 1);
    kept = keptOf(kept, live(ice, stepIce, 1));
    expect([n, ice.out[n]]).toEqual([n, true]);
    if (n === 1) {
      expect(ice.out).toEqual([false, true, false]);
      ice = newIce(kept, place);
      expect(ice.out).toEqual([false, true, false]);
    }
  }
  expect([ice.free, ice.chicks.length]).toEqual([true, 2]);
  live(ice, stepIce, 12);
  const [first, second] = ice.chicks;
  expect(Math.hypot(first.x - second.x, (first.y - second.y) / 0.46)).toBeLessThan(75);
});

test('a return finds the ice as it was left, with its cracks', () => {
  const place = placeIce(ROOMS[0]);
  const ice = newIce(keptFor('frog'), place);
  const kept = keptOf(keptFor('frog'), rest(ice, 3, 14));
  const again = newIce(JSON.parse(JSON.stringify(kept)), place);
  expect(again.cracks.length).toBe(ice.cracks.length);
  expect(ice.cracks.length).toBeGreaterThan(0);
  const away = ice.gone.reduce((sum, gone, n) => sum + Math.abs(gone - again.gone[n]), 0);
  expect(away / ice.gone.length).toBeLessThan(0.05);
});

test.each([
  { thing: 'buoy', does: 'rings' },
  { thing: 'whale', does: 'blows' },
  { thing: 'lantern', does: 'lights' },
])('the $thing hears a knock as soon as it is seen, and the ice suffers', ({ thing, does }) => {
  const place = placeIce(ROOMS[0]);
  const ice = newIce(keptFor(thing), place);
  const knock = () => {
    touchIce(ice, 1, place.x, place.y - 110 * place.scale);
    liftIce(ice, 1);
    return ice.events.splice(0).map(({ what }) => what);
  };
  expect(knock()).not.toContain(does);
  for (let n = 0; n < 30 && ice.clear < 0.35; n++) rest(ice, 3, 1);
  live(ice, stepIce, 4);
  ice.cracks = [];
  const { left } = ice;
  expect(knock()).toContain(does);
  live(ice, stepIce, 1);
  expect(ice.cracks.length > 0 || ice.left < left - 0.005).toBe(true);
});

test('a knock on a crack breaks a piece off; what can’t be read begins anew', () => {
  const broken = { round: 'x', ice: 9, free: null, marks: 'y', freed: 3 } as unknown as Kept;
  expect(newIce(broken, placeIce(ROOMS[0])).left).toBe(1);
  const ice = newIce(keptFor('frog'), placeIce(ROOMS[0]));
  rest(ice, 1, 12);
  expect(ice.cracks.length).toBeGreaterThan(0);
  const { left } = ice;
  const { x, y } = ice.cracks[0];
  touchIce(ice, 1, ice.place.x + ice.place.scale * x, ice.place.y + ice.place.scale * y);
  liftIce(ice, 1);
  const heard = live(ice, stepIce, 0.5).map(({ what }) => what);
  expect(heard).toContain('breaks');
  expect(ice.left).toBeLessThan(left - 0.015);
  for (let n = 0; n < 40 && !ice.free; n++) {
    helpIce(ice);
    live(ice, stepIce, 5.5);
  }
  expect(ice.free).toBe(true);
});
