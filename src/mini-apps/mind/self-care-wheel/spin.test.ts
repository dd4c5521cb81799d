/*
 * Runs the wheel's motion without a screen, frame by frame, and checks the wedge under the pointer
 * and the speed of a flick.
 */
import { coast, flickOf, type Motion, segOf, wedgeAt } from './spin';

function run(omega: number, wedges = 12) {
  let wheel: Motion = { rot: 0, omega, peg: 0 };
  let pegs = 0;
  // Ends because `coast` sets a speed below its threshold to exactly 0.
  while (wheel.omega !== 0) {
    const next = coast(wheel, segOf(wedges), 0.016);
    if (next.passed) pegs++;
    wheel = next;
  }
  return { pegs, rot: wheel.rot, wedge: wedgeAt(wheel.rot, wedges) };
}

test('a wheel slows down, clicks over its pegs and rests', () => {
  expect(run(12)).toMatchObject({ pegs: 42, wedge: 5 });
  expect(run(-12).rot).toBeCloseTo(-run(12).rot, 0);
});

test.each([
  { rot: 0, wedges: 12, wedge: 0 },
  { rot: 0.1, wedges: 12, wedge: 11 },
  { rot: -0.1, wedges: 12, wedge: 0 },
  { rot: 40 * Math.PI + 0.1, wedges: 12, wedge: 11 },
  { rot: -1e-17, wedges: 10, wedge: 0 },
])('at $rot the pointer is on wedge $wedge of $wedges', ({ rot, wedges, wedge }) => {
  expect(wedgeAt(rot, wedges)).toBe(wedge);
});

test('a flick turns the wheel the way the finger went, and a finger that stops does not', () => {
  // 100 × 500 / 100² is 5 radians a second, times 1.4 is 7. A speed of 160 gives 1.6, which is not
  // above the limit and counts as standing.
  expect(flickOf(100, 0, 0, 500)).toBeCloseTo(7);
  expect(flickOf(100, 0, 0, -500)).toBeCloseTo(-7);
  expect(flickOf(100, 0, 0, 9000)).toBe(24);
  expect(flickOf(100, 0, 0, 160)).toBe(0);
});
