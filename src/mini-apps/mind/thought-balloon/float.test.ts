import { DOWN } from '../balloon/balloon';
import { type Float, holdNear, newBalloon, newFloat, poseOf, release, stepFloat, tie } from './float';
import { skyAt } from './words';

const AREA = { width: 412, height: 915 };

function pass(float: Float, seconds: number) {
  const events: Float['events'] = [];
  for (let t = 0; t < seconds; t += 1 / 60) {
    stepFloat(float, 1 / 60);
    events.push(...float.events.splice(0));
  }
  return events;
}

test('the tag hangs in the hand that writes, then below its balloon, and leaves once', () => {
  const float = newFloat(3);
  holdNear(float, { x: 206, y: 300, scale: 1.8 });
  const near = poseOf(float, AREA);
  expect(near.y + DOWN * near.r).toBeCloseTo(300);
  expect(near.air).toBe(0); // or the words would not lie on it

  tie(float, true);
  expect(pass(float, 2)).toEqual([]);
  const held = poseOf(float, AREA);
  expect(held.r).toBeLessThan(near.r);
  expect(held.y - 1.1 * held.r).toBeGreaterThan(60);

  release(float);
  expect(pass(float, 40)).toEqual([{ what: 'gone', balloon: 3 }]);
  expect(poseOf(float, AREA).r).toBeLessThan(4);
  expect(float.climb).toBeCloseTo(2.4);

  newBalloon(float, 4);
  expect(pass(float, 4)).toEqual([]);
  expect(float.climb).toBeLessThan(0.01);
});

test.each([
  { hour: 4, dark: false, sky: 'night' },
  { hour: 5, dark: false, sky: 'dawn' },
  { hour: 12, dark: false, sky: 'day' },
  { hour: 12, dark: true, sky: 'dusk' },
  { hour: 18, dark: false, sky: 'dusk' },
  { hour: 21, dark: true, sky: 'night' },
])('at $hour, dark: $dark, it is $sky', ({ hour, dark, sky }) => {
  expect(skyAt(hour, dark)).toBe(sky);
});
