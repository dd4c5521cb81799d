import { type Coat, type Kind, mostOf, newCoat, rub, settleCoat, shareOf } from './coat';
import { packCoat, unpackCoat, unpackLess } from './pack';

const sumOf = ({ cells }: Coat, kind: Kind) => cells.reduce((sum, amount, at) => sum + (at % 4 === kind ? amount : 0), 0);

test('what lies there is known without counting, however it was rubbed', () => {
  const coat = newCoat(300, 500, 100, [0, 255, 0]);
  expect(shareOf(coat, 1)).toBe(1);
  for (let n = 0; n < 40; n++) rub(coat, 1, { x1: 7 * n, y1: 60, x2: 7 * n + 7, y2: 60 + n }, 30, n % 3 ? 0 : 90, 0.4);
  settleCoat(coat, 1, 20, 240, 0.3);
  expect(coat.sums[1]).toBe(sumOf(coat, 1));

  for (let n = 0; n < 30; n++) rub(coat, 1, { x1: -20, y1: 250, x2: 320, y2: 250 }, 400, 0, 0.5);
  expect(shareOf(coat, 1)).toBe(0); // strokes of any strength come to an end

  rub(coat, 2, { x1: 210, y1: 400, x2: 214, y2: 400 }, 9, 200);
  const { x, y } = mostOf(coat, 2);
  expect(Math.hypot(x - 212, y - 400)).toBeLessThan(25);
});

test('a coat is kept as a short text, also for another size, and no broken text is read', () => {
  const coat = newCoat(300, 500, 100, [0, 255, 0]);
  for (let y = 30; y < 300; y += 30) rub(coat, 0, { x1: 20, y1: y, x2: 280, y2: y + 12 }, 22, 150, 0.8);
  rub(coat, 1, { x1: 150, y1: 0, x2: 150, y2: 500 }, 40, 0);
  const text = packCoat(coat);
  expect(text.length).toBeLessThan(4000);
  for (const [width, height] of [
    [300, 500],
    [380, 520],
  ]) {
    const again = newCoat(width, height, 110);
    expect(unpackCoat(again, text)).toBe(true);
    for (const kind of [0, 1, 2] as const) expect(shareOf(again, kind)).toBeCloseTo(shareOf(coat, kind), 1);
  }
  for (const broken of ['', 'nonsense', text.slice(0, 200), text.replace('x', ';')]) {
    const fresh = newCoat(300, 500, 100, [0, 255, 0]);
    expect(unpackCoat(fresh, broken)).toBe(false);
    expect(shareOf(fresh, 1)).toBe(1);
  }
});

test('where nothing was rubbed off, a coat that is kept twice stays as fine as it was', () => {
  const make = () => {
    const coat = newCoat(300, 500, 100);
    for (let y = 30; y < 450; y += 30) rub(coat, 0, { x1: 20, y1: y, x2: 280, y2: y + 12 }, 13, 250, 0.9);
    return coat;
  };
  let coat = make();
  rub(coat, 0, { x1: 0, y1: 400, x2: 300, y2: 400 }, 90, 0);
  const left = shareOf(coat, 0);
  for (let n = 0; n < 2; n++) {
    const again = make();
    expect(unpackLess(again, packCoat(coat), 0)).toBe(true);
    coat = again;
  }
  const upper = (one: Coat) => one.cells.slice(0, 4 * one.cols * 50).filter((_, at) => at % 4 === 0);
  const whole = upper(make());
  expect(Math.max(...upper(coat).map((amount, at) => Math.abs(amount - whole[at])))).toBeLessThan(22);
  expect(shareOf(coat, 0)).toBeCloseTo(left, 1);
  expect(coat.sums[0]).toBe(sumOf(coat, 0));
  // what was thinned out doesn't grow again from visit to visit
  rub(coat, 0, { x1: 0, y1: 200, x2: 300, y2: 200 }, 90, 110, 0.7);
  const thin = sumOf(coat, 0);
  for (let n = 0; n < 6; n++) {
    const again = make();
    unpackLess(again, packCoat(coat), 0);
    coat = again;
  }
  expect(sumOf(coat, 0)).toBeLessThan(1.05 * thin);
  expect(sumOf(coat, 0)).toBeGreaterThan(0.8 * thin);
});
