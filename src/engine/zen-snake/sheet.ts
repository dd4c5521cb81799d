import { BUSHES } from './garden';

/** Pixels for each unit of the shipped picture. */
export const FINE = 2.5;
/** Round a bush there is room for its shadow. */
export const AROUND = 22;
/** The leaves of the hedge repeat after so many units. */
export const LEAVES = 104;

/** Where things stand in the picture, in units: three bushes below each other, and beside them a piece of hedge. */
export const SHEET = (() => {
  let y = 0;
  const bushes = BUSHES.map((radius) => {
    const size = 2 * (radius + AROUND);
    const box = { x: 0, y, size };
    y += size;
    return box;
  });
  const widest = Math.max(...bushes.map(({ size }) => size));
  return { bushes, leaves: { x: widest, y: 0, size: LEAVES }, width: widest + LEAVES, height: y };
})();
