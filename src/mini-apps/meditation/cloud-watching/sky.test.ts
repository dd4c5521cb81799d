import type { Still } from '@/kit/canvas/still';
import { rng } from '@/kit/numbers/random';
import { type CloudSpec, cloudAt, cloudX, giveThought, middleCloud, newCloud, openingSky, type Sky, tidy } from './sky';

const AREA = { width: 400, height: 700 };
const cloud = (seed: number, x0: number, more?: Partial<CloudSpec>): CloudSpec => ({ seed, x0, w: 200, y: 300, v: 10, born: 0, ...more });
const skyOf = (...clouds: CloudSpec[]): Sky => ({ seconds: 0, time: 0, clouds, events: [] });
const thought = () => ({ image: { dispose: jest.fn() } }) as unknown as Still;
const seeds = ({ clouds }: Sky) => clouds.map(({ seed }) => seed);

test('every visit opens on the same clouds, spread over the sky', () => {
  const { clouds } = openingSky(AREA);
  expect(clouds).toEqual(openingSky(AREA).clouds);
  expect(new Set(clouds.map(({ seed }) => seed % 12)).size).toBe(5); // no two of one kind
  for (const [i, { y, x0 }] of clouds.entries()) {
    expect(y / AREA.height).toBeGreaterThan(0.1);
    expect(y / AREA.height).toBeLessThan(0.6);
    expect(x0 - 88 * i).toBeGreaterThanOrEqual(-40);
    expect(x0 - 88 * i).toBeLessThan(0);
  }
});

test.each([
  { when: 'few are free', xs: [200, 250, 300], extra: false, comes: true },
  { when: 'one is still coming in', xs: [109, 250], extra: true, comes: false },
  { when: 'four are free', xs: [200, 230, 260, 290], extra: false, comes: false },
  { when: 'four are free and chance wants one more', xs: [200, 230, 260, 290], extra: true, comes: true },
  { when: 'the sky is full', xs: [200, 210, 220, 230, 240, 250, 260], extra: true, comes: false },
])('when $when, another comes: $comes', ({ xs, extra, comes }) => {
  const sky = skyOf(...xs.map((x, i) => cloud(i, x)));
  sky.time = 5;
  for (const each of sky.clouds) each.born = 5;
  const next = { ...newCloud(rng(1), AREA), seed: 11 };
  tidy(sky, { ...next, seed: 12 }, extra, AREA.width); // the first cloud's twin
  expect(sky.clouds).toHaveLength(xs.length);
  tidy(sky, next, extra, AREA.width);
  expect(sky.clouds).toHaveLength(xs.length + (comes ? 1 : 0));
  if (comes) expect(cloudX(sky.clouds[xs.length], 5)).toBeCloseTo(-0.6 * next.w);
});

test('a thought counts once, when it has dissolved or drifted away with its cloud', () => {
  const words = [thought(), thought()];
  const sky = skyOf(cloud(1, 200), cloud(2, 300), cloud(3, 539), cloud(4, 539));
  giveThought(sky, 1, words[0]);
  giveThought(sky, 3, words[1]);
  const count = (seconds: number) => {
    sky.seconds = seconds;
    sky.time = seconds / 10;
    for (let tick = 0; tick < 3; tick++) tidy(sky, cloud(9, 0), false, AREA.width);
    return sky.events.splice(0).length;
  };
  expect(count(0.5)).toBe(0);
  expect(count(2)).toBe(1); // both at the edge are gone, but one was free
  expect(count(17.4)).toBe(0);
  expect(count(17.5)).toBe(1);
  for (const { image } of words) expect(image.dispose).toHaveBeenCalledTimes(1);
  expect(seeds(sky)).toContain(2);
});

test('a finger finds the nearest cloud, the earlier of two', () => {
  const sky = skyOf(cloud(1, 150), cloud(2, 250), cloud(3, 250));
  expect(cloudAt(sky, 200, 280)?.seed).toBe(1);
  expect(cloudAt(sky, 240, 280)?.seed).toBe(2);
  expect(cloudAt(sky, 30, 280)).toBeUndefined();
});

test('the arrow finds the free cloud nearest to the middle, the later of two', () => {
  const sky = skyOf(cloud(1, 150), cloud(2, 250), cloud(3, 20), cloud(4, 390));
  expect(middleCloud(sky, AREA.width)?.seed).toBe(2);
  giveThought(sky, 2, thought());
  expect(middleCloud(sky, AREA.width)?.seed).toBe(1);
  giveThought(sky, 1, thought());
  expect(middleCloud(sky, AREA.width)).toBeUndefined();
});
