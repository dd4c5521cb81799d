import { makeHouses, makeStars, moonAt, starlight, windowLight } from './town';

test('a town is the same on every evening, and all its windows are lit at dusk and dark by night', () => {
  const houses = makeHouses(412, 250);
  expect(makeHouses(412, 250)).toEqual(houses);
  expect(makeStars(11, 70, 412, 187).flat()).toHaveLength(70);

  const windows = houses.flatMap((house) => house.windows.map((window) => ({ ...window, house })));
  expect(windows.length).toBeGreaterThan(10);
  for (const { x, y, dark, house } of windows) {
    expect([windowLight(dark, 0), windowLight(dark, 0.95)]).toEqual([1, 0]);
    expect(x).toBeGreaterThan(house.x);
    expect(y).toBeGreaterThan(250 - house.height);
    expect(y + 8).toBeLessThan(250);
  }
  expect([0.4, 0.45, 0.5].map((progress) => windowLight(0.5, progress))).toEqual([expect.closeTo(1), expect.closeTo(0.5), 0]);
});

test.each([
  { progress: 0, x: 0.12, y: 0.727, glow: 0.25, stars: [0.15, 0, 0, 0] },
  { progress: 0.5, x: 0.43, y: 0.257, glow: 0.5, stars: [0.95, 0.52, 0.24, 0] },
  { progress: 1, x: 0.74, y: 0.23, glow: 0.75, stars: [1, 1, 1, 0.76] },
])('at $progress the moon and the stars stand as they should', ({ progress, x, y, glow, stars }) => {
  const moon = moonAt({ width: 1, height: 1 }, progress);
  expect(moon.x).toBeCloseTo(x, 3);
  expect(moon.y).toBeCloseTo(y, 3);
  expect(moon.glow).toBeCloseTo(glow);
  for (const [group, light] of stars.entries()) expect(starlight(group, progress)).toBeCloseTo(light);
});
