import { newRatchet, run } from './ratchet';
import { newSpring, pushSpring, settleSpring } from './spring';

test.each([24, 60, 120])('at %d frames a second each tooth is counted once, and the pace is right', (frames) => {
  const ratchet = newRatchet();
  let passed = 0;
  for (let frame = 0; frame < frames; frame++) passed += run(ratchet, 30.5 / frames, 1 / frames);
  expect(passed).toBe(30);
  expect(ratchet.pace).toBeCloseTo(30.5, 1);
  expect(run(ratchet, -1, 1 / frames)).toBe(1);
});

test.each([24, 60, 120])(
  'at %d frames a second a spring gives way less and less, jumps over at the middle, and comes to rest',
  (frames) => {
    const spring = newSpring(0);
    const rest = () => {
      for (let frame = 0; frame < frames && settleSpring(spring, 1 / frames, 60); frame++);
      return spring.at;
    };
    const places = [0, 0.25, 0.5, 0.75, 0.99].map((share) => {
      expect(pushSpring(spring, share)).toBe(false);
      return rest();
    });
    const steps = places.slice(1).map((place, i) => place - places[i]);
    expect(steps).toEqual([...steps].sort((a, b) => b - a));
    expect(places[4]).toBeLessThan(0.5);
    expect(pushSpring(spring, 1)).toBe(true);
    expect(rest()).toBe(1);
  },
);
