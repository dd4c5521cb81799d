import { live, settle } from '../../shared/stage/live.testing';
import { BLOCKS } from './blocks';
import { placeIce } from './place';
import { FIRST, helpIce, type Ice, type IceEvent, type Kept, liftIce, moveIce, NESTS, newIce, restingIce, stepIce, touchIce } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];
const keptOf = (kept: Kept, events: IceEvent[]): Kept =>
  Object.assign({ ...kept }, ...events.flatMap((event) => (event.what === 'kept' ? event.kept : [])));

const roundOf = (thing: string) => BLOCKS.findIndex((block) => block.thing === thing);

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
    const ice = newIce(FIRST, placeIce(ROOMS[0]));
    rest(ice, fingers, 8, rate);
    return ice;
  });
  expect(one.left).toBeGreaterThan(0.7);
  expect(one.left).toBeLessThan(0.97);
  expect(three.left).toBeLessThan(one.left - 0.08);
  settle(one, stepIce, restingIce, 60, rate);
});

test.each(BLOCKS.map(({ thing }, round) => ({ thing, round })))(
  'the $thing comes free, does what it was made for, and comes to rest',
  ({ round }) => {
    for (const room of ROOMS) {
      const place = placeIce(room);
      let kept: Kept = { ...FIRST, round };
      let ice = newIce(kept, place, room.still);
      const heard = new Set<IceEvent['what']>();
      for (let n = 0; n < 30 && !ice.free; n++) {
        const events = rest(ice, 3, 8, 30);
        for (const { what } of events) heard.add(what);
        kept = keptOf(kept, events);
        if (n === 1) ice = newIce(kept, place, room.still); // a call comes in between
      }
      const after = live(ice, stepIce, 12);
      for (const { what } of after) heard.add(what);
      expect([...heard]).toEqual(expect.arrayContaining(['melts', 'tick', 'clear', 'free', 'splash', 'does']));
      expect(keptOf(kept, after).free).toBe(true);
      settle(ice, stepIce, restingIce, 60, 20);
      expect(Math.hypot(ice.thing.x / 170, ice.thing.y / 78)).toBeLessThan(1);
    }
  },
);

test.each([
  { thing: 'seal', likes: 'a hand that strokes', better: (t: number) => [40 * Math.sin(5 * t), -90], worse: () => [0, -90] },
  { thing: 'snowman', likes: 'warm sides', better: () => [-78, -150], worse: () => [0, -80] },
])('the $thing likes $likes', ({ thing, better, worse }) => {
  const [more, less] = [better, worse].map((where) => {
    const ice = newIce({ ...FIRST, round: roundOf(thing) }, placeIce(ROOMS[0]));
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
  const round = BLOCKS.findIndex(({ brood }) => brood);
  let ice = newIce({ ...FIRST, round }, place);
  let kept: Kept = { ...FIRST, round };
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
  const ice = newIce(FIRST, place);
  const kept = keptOf(FIRST, rest(ice, 3, 14));
  const again = newIce(JSON.parse(JSON.stringify(kept)), place);
  expect(again.cracks.length).toBe(ice.cracks.length);
  expect(ice.cracks.length).toBeGreaterThan(0);
  const away = ice.gone.reduce((sum, gone, n) => sum + Math.abs(gone - again.gone[n]), 0);
  expect(away / ice.gone.length).toBeLessThan(0.05);
});

test('a whale blows itself a way up, and a bell answers knocks', () => {
  const place = placeIce(ROOMS[0]);
  const { x, y, scale } = place;
  const whale = newIce({ ...FIRST, round: roundOf('whale') }, place);
  expect(rest(whale, 3, 30).some(({ what }) => what === 'blows')).toBe(true);
  const buoy = newIce({ ...FIRST, round: roundOf('buoy') }, place);
  rest(buoy, 3, 22);
  buoy.cracks = [];
  touchIce(buoy, 1, x, y - 110 * scale);
  liftIce(buoy, 1);
  expect([buoy.events.some(({ what }) => what === 'rings'), buoy.cracks.length]).toEqual([true, 1]);
});

test('a knock on a crack breaks a piece off; what can’t be read begins anew', () => {
  const broken = { round: 'x', ice: 9, free: null } as unknown as Kept;
  const ice = newIce(broken, placeIce(ROOMS[0]));
  expect(ice.left).toBe(1);
  rest(ice, 1, 7);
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
