import { level, newFilm, pour } from './film';

const disc = (x: number, y: number) => 100 - Math.hypot(x, y);
const all = (high: Float32Array) => high.reduce((sum, one) => sum + one, 0);

test('a puddle spreads until it lies level, and nothing of it is lost', () => {
  const film = newFilm(disc, 4);
  for (let n = 0; n < 30; n++) pour(film, -30, 0, 0.2, 40);
  const [much, most] = [all(film.high), Math.max(...film.high)];
  const wide = film.high.filter((high) => high > 0.1).length;
  for (let n = 0; n < 1200; n++) level(film, 0);
  expect(all(film.high)).toBeCloseTo(much, 1);
  expect(Math.max(...film.high)).toBeLessThan(0.7 * most);
  expect(film.high.filter((high) => high > 0.1).length).toBeGreaterThan(1.2 * wide);
});

test('what is still missing comes by itself, up to the edge and not beyond', () => {
  const film = newFilm(disc, 4);
  pour(film, 0, 0, 1, 60);
  let covered = 0;
  for (let n = 0; n < 400 && covered < 1; n++) covered = level(film, 0.02);
  expect(covered).toBe(1);
  const wet = new Set(film.cells);
  film.high.forEach((high, n) => void expect(high > 0).toBe(wet.has(n)));
});
