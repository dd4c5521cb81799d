import { kindFor, type Meadow, newMeadow, newNight, sendQuietly, sendSheep, stepMeadow } from './sim';

const AREA = { width: 390, height: 640 };

/** Lets time pass at 60 frames a second; gives what happened, and when. */
function live(meadow: Meadow, seconds: number, each?: () => void) {
  const happened: { what: string; at: number }[] = [];
  for (let frame = 0; frame < seconds * 60; frame++) {
    stepMeadow(meadow, 1 / 60, AREA);
    for (const { what } of meadow.events) happened.push({ what, at: Number(meadow.t.toFixed(2)) });
    meadow.events = [];
    each?.();
  }
  return happened;
}

test('the sheep of a night are always the same', () => {
  expect(Array.from({ length: 10 }, (_, id) => kindFor(id))).toEqual([2, 0, 0, 2, 0, 2, 0, 1, 1, 4]);
  expect([12, 25, 38, 649, 49, 99].map(kindFor)).toEqual([3, 3, 3, 5, 5, 5]);
});

test('the first sheep comes on its own, leaps and is counted', () => {
  const meadow = newMeadow();
  expect(live(meadow, 5)).toEqual([
    { what: 'hop', at: 3.25 },
    { what: 'count', at: 4.12 },
  ]);
  live(meadow, 5);
  expect(meadow).toMatchObject({ sheep: [], count: 1 });
  expect(meadow.shown).toBeGreaterThan(0.99);
});

test('of many taps six sheep wait, and come one after the other', () => {
  const meadow = newMeadow();
  live(meadow, 1);
  for (let tap = 0; tap < 7; tap++) sendSheep(meadow);
  expect(meadow.pending).toBe(6);
  let nearest = Number.POSITIVE_INFINITY;
  live(meadow, 40, () => {
    for (let i = 1; i < meadow.sheep.length; i++) nearest = Math.min(nearest, meadow.sheep[i - 1].x - meadow.sheep[i].x);
  });
  expect(meadow.count).toBe(7);
  expect(nearest).toBeGreaterThan(170); // 180, less what the first gains in its leap
});

test('a long night stays as it is, and the next one begins anew', () => {
  const meadow = newMeadow();
  let most = 0;
  let stars = 0;
  live(meadow, 3600, () => {
    sendQuietly(meadow);
    most = Math.max(most, meadow.sheep.length);
    if (meadow.shoot === 1.4) stars++;
  });
  expect(most).toBe(3);
  expect(meadow.count).toBeGreaterThan(1000);
  expect(stars).toBe(Math.floor(meadow.count / 10));

  newNight(meadow, 1);
  expect(meadow).toEqual({ ...newMeadow(), night: 1 });
});
