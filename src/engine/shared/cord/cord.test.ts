import { aside, KNOTS, loosen, newSpan, stepLoose, stepSpan } from './cord';

test.each([30, 60, 120])('a loose cord is reeled in to the hand at %i frames a second, and never grows longer', (fps) => {
  const cord = loosen(
    [
      { x: 0, y: 0 },
      { x: 0, y: 0 },
      { x: 90, y: 20 },
      { x: 120, y: 200 },
    ],
    300,
    -200,
  );
  let seconds = 0;
  while (stepLoose(cord, 40, 10, 1 / fps)) {
    seconds += 1 / fps;
    expect(seconds).toBeLessThan(1);
    for (const { x, y } of cord.knots) expect(Math.hypot(x - 40, y - 10)).toBeLessThan(1.3 * cord.long);
  }
  expect(seconds).toBeGreaterThan(0.5);
  const end = cord.knots[KNOTS - 1];
  expect(Math.hypot(end.x - 40, end.y - 10)).toBeLessThan(30);
});

test('a plucked cord keeps its ends, and comes to rest', () => {
  const span = newSpan(900);
  stepSpan(span, 150, 1 / 60);
  expect(Math.abs(aside(span, 0.4))).toBeGreaterThan(1);
  expect(aside(span, 0)).toBeCloseTo(0);
  expect(aside(span, 1)).toBeCloseTo(0);
  let seconds = 0;
  while (stepSpan(span, 150, 1 / 60)) seconds += 1 / 60;
  expect(seconds).toBeLessThan(8);
});
