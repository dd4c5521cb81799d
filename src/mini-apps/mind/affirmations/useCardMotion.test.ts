/*
 * Checks wayOf at its limits, for a card 300 wide.
 */
import { wayOf } from './useCardMotion';

// Exactly 0.3 × 300 = 90 still stays. Flicked back, 40 − 90 is −50: left.
test.each([
  { what: 'far enough, without speed', moved: 93, speed: 0, way: 1 },
  { what: 'not far enough', moved: 90, speed: -850, way: 0 },
  { what: 'a short flick', moved: -20, speed: -851, way: -1 },
  { what: 'flicked back over the middle', moved: 40, speed: -900, way: -1 },
  { what: 'neither left nor right', moved: 95, speed: -950, way: -1 },
])('a card that is let go leaves or stays: $what', ({ moved, speed, way }) => {
  expect(wayOf(moved, speed, 300)).toBe(way);
});
