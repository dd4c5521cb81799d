import {
  EV_EAT,
  EV_FEED,
  EV_GROW,
  EV_SCATTER,
  EV_TAP,
  growth,
  koiLook,
  makePond,
  type PondState,
  resetPond,
  step,
  touchDown,
  touchMove,
  touchUp,
  withBite,
} from './sim';

const [W, H] = [390, 844];

function newPond(count = 8, eaten: number[] = [], seed = 7) {
  const pond = makePond(W, H);
  resetPond(pond, count, eaten, seed);
  return pond;
}

/** Lets time pass; gives what happened. */
function live(pond: PondState, seconds: number, rate = 60, each?: () => void) {
  for (let frame = 0; frame < seconds * rate; frame++) {
    step(pond, 1 / rate);
    each?.();
  }
  return pond.events.splice(0);
}

/** A touch of so many seconds that moves so far. */
function touch(pond: PondState, seconds: number, far = 0, speed = 0) {
  touchDown(pond, 195, 400);
  live(pond, seconds, 100);
  if (far) touchMove(pond, 195 + far, 400, speed, 0);
  touchUp(pond);
  return pond.events.splice(0);
}

test('a koi looks the same at every visit', () => {
  const { base, cruise, depth, spots } = koiLook(0);
  expect([base, cruise, depth].map((n) => Number(n.toFixed(4)))).toEqual([92.7973, 44.372, 0.4827].map((n) => expect.closeTo(n, 3)));
  expect(spots).toHaveLength(4 * 12);
  expect(koiLook(1)).toMatchObject({ base: expect.closeTo(87.93, 3), spots: [] });
});

test('koi grow fast at first, and never by more than 35 parts in a hundred', () => {
  expect([0, 9, 10, 40, 170, 5000].map((bites) => Math.round(100 * growth(bites)))).toEqual([100, 107, 108, 122, 135, 135]);
});

test.each([
  { when: 'short and still', seconds: 0.39, far: 11, tap: true },
  { when: 'too far', seconds: 0.39, far: 12, tap: false },
  { when: 'too long', seconds: 0.4, far: 0, tap: false },
])('a touch that is $when counts as a tap: $tap', ({ seconds, far, tap }) => {
  const pond = newPond();
  expect(touch(pond, seconds, far)).toEqual(tap ? [[EV_TAP, 0]] : []);
  expect(pond.lureT > 0).toBe(tap);

  const feeding = newPond();
  feeding.mode = 1;
  expect(touch(feeding, seconds, far)).toEqual(tap ? [[EV_FEED, 0]] : []);
  expect(feeding.food.some(({ on }) => on === 1)).toBe(tap);
});

test('a finger calls the koi, and a fast swipe startles them once', () => {
  const pond = newPond();
  const near = () => pond.kois.filter(({ x, y }) => Math.hypot(x[0] - 195, y[0] - 400) < 120).length;
  touchDown(pond, 195, 400);
  live(pond, 12);
  expect(near()).toBeGreaterThan(3);

  touchMove(pond, 195, 400, 1250, 0);
  expect(pond.events).toEqual([]);
  touchMove(pond, 195, 400, 1251, 0);
  touchMove(pond, 195, 400, 1251, 0);
  expect(pond.events.splice(0)).toEqual([[EV_SCATTER, 0]]);
  live(pond, 1);
  expect(near()).toBeLessThan(2);
});

test.each([30, 60, 120])('at %i steps a second koi find all food, and the tenth bite of a life makes them grow', (rate) => {
  const pond = newPond(4, [9, 9, 9, 9]);
  pond.mode = 1;
  touch(pond, 0.1);
  const pellets = pond.food.filter(({ on }) => on === 1).length;
  const happened = live(pond, 30, rate);
  const eaters = happened.filter(([code]) => code === EV_EAT).map(([, koi]) => koi);
  expect(eaters).toHaveLength(pellets);
  for (const koi of new Set(eaters)) {
    const first = happened.findIndex(([code, who]) => code === EV_EAT && who === koi);
    expect(happened[first + 1]).toEqual([EV_GROW, koi]);
  }
});

test.each([30, 60, 120])('at %i steps a second everything stays in the pond, and no koi breaks or changes its place', (rate) => {
  const pond = newPond(12);
  let nearest = W;
  let longest = 0;
  live(pond, 120, rate, () => {
    for (const { x, y, len } of pond.kois) {
      nearest = Math.min(nearest, x[0], W - x[0], y[0], H - y[0]);
      longest = Math.max(longest, (13 * Math.hypot(x[13] - x[12], y[13] - y[12])) / len);
    }
  });
  expect(nearest).toBeGreaterThanOrEqual(pond.bank);
  expect(longest).toBeCloseTo(1, 6);
  expect(pond.kois.map(({ idx }) => idx)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]);
  for (const { x, y } of [...pond.pads, ...pond.petals]) expect(x > 0 && x < W && y > 0 && y < H).toBe(true);
});

test('a pond without a size stays empty', () => {
  const pond = makePond(0, 0);
  resetPond(pond, 8, [], 1);
  expect(pond.kois).toEqual([]);
  expect(live(pond, 1)).toEqual([]);
});

test('bites are kept by who ate them', () => {
  const saved = { fed: 3, eaten: [3] };
  expect(withBite(withBite(saved, 2), 2)).toEqual({ fed: 5, eaten: [3, 0, 2] });
  expect(saved).toEqual({ fed: 3, eaten: [3] });
});
