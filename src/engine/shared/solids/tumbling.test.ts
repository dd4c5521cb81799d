import { rng } from '@/kit/numbers/random';
import { type Blow, meet, newBody, SHAPES, stepBody, upper } from './tumbling';
import { spinPose } from './turns';

const GROUND = { radius: 9, gravity: 150 };

/** Throws one as a hand does, and waits for it. */
function thrown(sides: number, rand: () => number) {
  const die = newBody(sides, [6 * rand() - 3, -4, 6 * rand() - 3]);
  spinPose(die.pose, 3 * rand(), 3 * rand(), 3 * rand());
  for (let i = 0; i < 3; i++) {
    die.speed[i] = 60 * (rand() - 0.5);
    die.spin[i] = 50 * (rand() - 0.5);
  }
  const blows: Blow[] = [];
  let seconds = 0;
  for (; !die.asleep && seconds < 9; seconds += 1 / 240) stepBody(die, GROUND, 1 / 240, blows);
  return { die, blows, seconds };
}

test.each([6, 8, 12, 20])('a die with %i sides lies flat on the ground within a few seconds, and each of its numbers comes up', (sides) => {
  const rand = rng(sides);
  const seen = new Set<number>();
  for (let n = 0; n < 14 * sides; n++) {
    const { die, blows, seconds } = thrown(sides, rand);
    const { face, much } = upper(die);
    seen.add(die.shape.values[face]);
    expect(seconds).toBeLessThan(6);
    expect(much).toBeGreaterThan(0.999);
    expect(die.at[1]).toBeCloseTo(-die.shape.inner, 6);
    expect(Math.hypot(die.at[0], die.at[2])).toBeLessThan(GROUND.radius);
    expect(blows.some(({ on }) => on === 'floor')).toBe(true);
  }
  expect([...seen].sort((a, b) => a - b)).toEqual(Array.from({ length: sides }, (_, n) => n + 1));
});

test('numbers that lie across from each other add up to one more than there are', () => {
  for (const [sides, { faces, values }] of Object.entries(SHAPES))
    faces.forEach((way, n) => {
      const across = faces.findIndex((other) => way.every((part, i) => Math.abs(part + other[i]) < 1e-9));
      expect(values[n] + values[across]).toBe(Number(sides) + 1);
    });
});

test('two that meet part again, and one that slept wakes', () => {
  const [one, other] = [newBody(6, [0, -1, 0]), newBody(6, [2, -1, 0])];
  other.asleep = true;
  one.speed[0] = 12;
  const blows: Blow[] = [];
  meet(one, other, 2.5, blows);
  expect(other.at[0] - one.at[0]).toBeCloseTo(2.5, 2);
  expect(other.speed[0]).toBeGreaterThan(one.speed[0]);
  expect(other.asleep).toBe(false);
  expect(blows).toHaveLength(1);
});
