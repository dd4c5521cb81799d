import { candleGeometry } from './geometry';
import { leanAt } from './lean';

test('the candle fits its room, and is never too small or too large', () => {
  const { cw, ch, top, fh, glowY } = candleGeometry(390, 620);
  expect([cw, ch, top, fh, glowY].map((length) => Number(length.toFixed(2)))).toEqual([93.6, 186, 315.62, 104.16, 264.74]);
  expect(candleGeometry(200, 300)).toMatchObject({ cw: 70, ch: 110, fh: 64 });
  expect(candleGeometry(600, 1000)).toMatchObject({ cw: 120, ch: 240 });
});

test.each([
  { finger: 'beside the flame', dx: 0.25, dy: 0, lean: -0.5 },
  { finger: 'far below it', dx: 0.25, dy: 0.6, lean: -0.1 },
  { finger: 'at the left edge', dx: -0.5, dy: 0, lean: 0.9 },
])('the flame leans away from a finger $finger', ({ dx, dy, lean }) => {
  expect(leanAt(400 * dx, 700 * dy, 400, 700)).toBeCloseTo(lean);
});
