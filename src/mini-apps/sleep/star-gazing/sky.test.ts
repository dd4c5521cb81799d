import { CONSTELLATIONS } from './constellations';
import { NOTES } from './notes';
import { makeBasis, project } from './projection';
import { CENTERS, LINES, STARS, toVec } from './sky';

const indexOf = (name: string) => STARS.findIndex((star) => star.name === name);

test.each([
  ['Sirius', 35, -0.18733, 0.93922, -0.28769],
  ['Polaris', 7, 0.01018, 0.00794, 0.99992],
  ['Betelgeuse', 27, 0.02103, 0.99143, 0.12897],
  ['Elnath', 51, 0.1287, 0.86841, 0.47885],
  ['Markab', 73, 0.93706, -0.23042, 0.26236],
  ['Acrux', 149, -0.4494, -0.05235, -0.8918],
  ['Anwar al Farkadain', 13, -0.10636, -0.2218, 0.96927],
  ['Gienah', 118, 0.55007, -0.62065, 0.55876],
  ['Ras Elased', 89, -0.7628, 0.50565, 0.40307],
])('%s stands where it belongs', (name, index, x, y, z) => {
  expect(indexOf(name)).toBe(index);
  for (const [part, value] of Object.entries({ x, y, z })) expect(STARS[index][part as 'x']).toBeCloseTo(value, 4);
});

test('the whole sky is there', () => {
  expect(STARS).toHaveLength(158);
  expect(new Set(STARS.map(({ name }) => name)).size).toBe(158);
  expect([0, 1, 2, 3, 4, 5].map((cls) => STARS.filter((star) => star.cls === cls).length)).toEqual([57, 32, 16, 17, 28, 8]);
  expect(LINES).toHaveLength(3 * 143);
  expect(LINES.slice(0, 3)).toEqual([0, 1, 0]);
  expect(LINES.slice(-3)).toEqual([153, 154, 21]);
  const auriga = [62, 63, 9, 63, 64, 9, 64, 51, 9, 51, 65, 9, 65, 66, 9, 66, 62, 9];
  expect(LINES.filter((_, i) => LINES[i - (i % 3) + 2] === 9)).toEqual(auriga);
});

test.each([
  ['uma', -3.0371, 0.9863],
  ['ori', 1.4653, 0.0052],
  ['solo', 0.4378, -0.9899],
])('the middle of %s', (id, ra, dec) => {
  const centre = CENTERS[CONSTELLATIONS.findIndex((constellation) => constellation.id === id)];
  expect(centre.ra).toBeCloseTo(ra, 3);
  expect(centre.dec).toBeCloseTo(dec, 3);
});

test('what is told is short, and of stars that are there', () => {
  expect(CONSTELLATIONS.filter(({ story }) => story.length < 115 || story.length > 168).map(({ id }) => id)).toEqual([]);
  const notes = Object.entries(NOTES);
  expect(notes).toHaveLength(36);
  expect(notes.filter(([name, told]) => indexOf(name) < 0 || !told || told.note.length < 27 || told.note.length > 99)).toEqual([]);
});

test('north is up and east is left, as one sees it from below', () => {
  const basis = makeBasis(0, 0, 100, 200, 300);
  const at = [0, 0, 0];
  const seen = (ra: number, dec: number) => (project(basis, ...toVec(ra, dec), at) ? at.map(Math.round) : undefined);
  expect(seen(0, 0)).toEqual([200, 300, 1]);
  expect(seen(0.2, 0)?.[0]).toBeLessThan(200);
  expect(seen(0, 0.2)?.[1]).toBeLessThan(300);
  expect(seen(Math.PI / 2, 0)).toEqual([0, 300, 0]);
  expect(seen(2, 0)).toBeUndefined();
});
