import { boxPoint } from './Box';

const H = 90;
const radius = 26;

test('the dot goes round without a jump, at an even speed', () => {
  const way = Array.from({ length: 400 }, (_, i) => boxPoint(Math.floor(i / 100), (i % 100) / 100, H, radius));
  const steps = way.map(({ x, y }, i) => {
    const next = way[(i + 1) % way.length];
    return Math.hypot(next.x - x, next.y - y);
  });
  const length = (2 * (H - radius) + (Math.PI * radius) / 2) / 100;
  for (const step of steps) expect(step).toBeCloseTo(length, 1);
});

test.each([
  { side: 0, x: -H, y: 0 },
  { side: 1, x: 0, y: -H },
  { side: 2, x: H, y: 0 },
  { side: 3, x: 0, y: H },
])('side $side runs through ($x, $y)', ({ side, x, y }) => {
  const middle = (H - radius) / (2 * (H - radius) + (Math.PI * radius) / 2);
  const point = boxPoint(side, middle, H, radius);
  expect(point.x).toBeCloseTo(x, 6);
  expect(point.y).toBeCloseTo(y, 6);
});
