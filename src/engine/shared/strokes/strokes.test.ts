import { rng } from '@/kit/numbers/random';
import { evenly, growLine, lengthOf, startLine } from './line';
import { newDrawing } from './sheet';
import { read, thinned, write } from './text';
import { begin, PLACES, remove, type Shelf, workOn } from './works';

const mockSurface = () => {
  let drawn: string[] = [];
  const images = { open: 0 };
  const canvas = {
    clear: () => {
      drawn = [];
    },
    drawImage: (image: { drawn: string[] }) => drawn.push(...image.drawn),
    draw: (stroke: string) => drawn.push(stroke),
  };
  const makeImageSnapshot = () => {
    images.open++;
    return { drawn: [...drawn], dispose: () => images.open-- };
  };
  return { getCanvas: () => canvas, flush() {}, makeImageSnapshot, dispose() {}, images };
};
let mockLast: ReturnType<typeof mockSurface>;
jest.mock('@shopify/react-native-skia', () => ({
  Skia: {
    Color: () => 0,
    Surface: {
      Make: () => {
        mockLast = mockSurface();
        return mockLast;
      },
    },
  },
}));

const PEN = { gap: 2, slow: 5, quick: 2, quickSpeed: 600 };

/** A trembling hand on a circle, with its points so many degrees apart. */
function drawCircle(step: number, dt: number, pressure?: number) {
  const random = rng(3);
  const at = (degrees: number) => {
    const far = 100 + random() - 0.5;
    return [far * Math.cos((degrees * Math.PI) / 180), far * Math.sin((degrees * Math.PI) / 180)] as const;
  };
  const line = startLine(...at(0), PEN);
  for (let degrees = step; degrees <= 300; degrees += step) {
    const [x, y] = at(degrees);
    growLine(line, x, y, dt, PEN, pressure);
    expect(line.points.slice(-3, -1)).toEqual([x, y]); // the tip never lags
  }
  return line.points;
}

test.each([
  { hand: 'slow', step: 1, dt: 1 / 60, wide: 4.5 },
  { hand: 'quick', step: 20, dt: 1 / 60, wide: 2.1 },
  { hand: 'slow, with a pen that is barely pressed', step: 1, dt: 1 / 60, pressure: 0.05, wide: 2.4 },
])('a line is smooth and has its width from the hand: $hand', ({ step, dt, pressure, wide }) => {
  const points = drawCircle(step, dt, pressure);
  expect(Math.abs(points[points.length - 1] - wide)).toBeLessThan(0.7);
  const even = evenly(points, 4);
  const gaps = [];
  for (let i = 3; i < even.length - 6; i += 3) {
    gaps.push(Math.hypot(even[i] - even[i - 3], even[i + 1] - even[i - 2]));
    expect(Math.abs(Math.hypot(even[i], even[i + 1]) - 100)).toBeLessThan(1.5); // also between the few points of a quick hand
  }
  expect(Math.max(...gaps)).toBeLessThan(5);
  expect(lengthOf(even) / lengthOf(points)).toBeCloseTo(1, 1);
});

test('a line is kept in a few letters, and comes back where it was', () => {
  const points = drawCircle(2, 1 / 60);
  const text = write(thinned(points, 0.3), { reach: 110, width: 8 });
  expect(text.length).toBeLessThan(points.length);
  expect(JSON.stringify(text)).toHaveLength(text.length + 2); // no letter needs another one before it
  const again = read(text, { reach: 110, width: 8 });
  for (let i = 0; i < again.length; i += 3) expect(Math.abs(Math.hypot(again[i], again[i + 1]) - 100)).toBeLessThan(1);
  expect(read(write([0, 0, 4], { reach: 110, width: 8 }), { reach: 110, width: 8 }).slice(0, 2)).toEqual([0, 0]);
  expect(read('?!', { reach: 1, width: 1 })).toEqual([]);
});

test('a sheet shows what it is asked for, after any steps back, and holds few pictures', () => {
  const bare = (canvas: unknown) => (canvas as { draw(stroke: string): void }).draw('bare');
  const sheet = newDrawing<string>(8, 8, bare, (canvas, stroke) => (canvas as unknown as { draw(stroke: string): void }).draw(stroke));
  const random = rng(8);
  let strokes: string[] = [];
  const check = (most?: number) => {
    const { image, count } = sheet.show(strokes, most);
    expect((image as unknown as { drawn: string[] }).drawn).toEqual(['bare', ...strokes.slice(0, count)]);
    image.dispose();
    return count;
  };
  for (let n = 0; n < 300; n++) {
    if (random() < 0.6) strokes = [...strokes, `stroke ${n}`];
    else strokes = strokes.slice(0, -Math.ceil(random() * 9));
    check();
  }
  while (strokes.length) {
    strokes = strokes.slice(0, -1);
    check();
  }
  strokes = Array.from({ length: 10 }, (_, n) => `other ${n}`);
  expect([check(4), check(4), check(4)]).toEqual([4, 8, 10]);
  expect(mockLast.images.open).toBeLessThan(6);
  sheet.free();
  expect(mockLast.images.open).toBe(0);
});

test('a shelf has room for its works, and always one on the table', () => {
  let shelf: Shelf<string> = { works: ['a'], open: 0 };
  shelf = begin(shelf, '');
  shelf = { ...shelf, ...workOn(shelf, 'b') };
  expect(shelf).toEqual({ works: ['a', 'b'], open: 1 });
  while (shelf.works.length < PLACES) shelf = begin(shelf, 'more');
  expect(begin(shelf, 'too many')).toBe(shelf);
  shelf = remove({ works: ['a', 'b'], open: 0 }, '');
  expect(shelf).toEqual({ works: ['b'], open: 0 });
  expect(remove(shelf, '')).toEqual({ works: [''], open: 0 });
});
