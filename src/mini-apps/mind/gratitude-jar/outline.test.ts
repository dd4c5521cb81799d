import type { SkPathBuilder } from '@shopify/react-native-skia';
import { addFacets, addMorph } from './outline';

type Corner = [x: number, y: number];

/** A path that only notes its corners, contour by contour. */
function cornersOf(draw: (path: SkPathBuilder) => void) {
  const contours: Corner[][] = [];
  draw({
    moveTo: (x: number, y: number) => contours.push([[x, y]]),
    lineTo: (x: number, y: number) => contours.at(-1)?.push([x, y]),
    close() {},
  } as unknown as SkPathBuilder);
  return contours;
}

const near = ([x, y]: Corner) => [expect.closeTo(x, 6), expect.closeTo(y, 6)];

test('a square turns into a star', () => {
  const [square] = cornersOf((path) => addMorph(path, 10, 20, 5, 8, 0, 0));
  expect(square).toHaveLength(10);
  expect(square[0]).toEqual(near([10, 15]));
  expect(square[2]).toEqual(near([15, 20 - 5 * Math.tan(Math.PI / 10)]));

  const [star] = cornersOf((path) => addMorph(path, 10, 20, 5, 8, 1, 0));
  const tenth = Math.PI / 5;
  expect(star[0]).toEqual(near([10, 12]));
  expect(star[1]).toEqual(near([10 + 0.56 * 8 * Math.sin(tenth), 20 - 0.56 * 8 * Math.cos(tenth)]));
});

test('of its ten facets four are lit from the upper left, four lie in the shade', () => {
  const middles = (side: number) =>
    cornersOf((path) => addFacets(path, 0, 0, 1, 0, side)).map(([, [x1, y1], [x2, y2]]) => {
      const turn = Math.atan2(x1 + x2, -y1 - y2) / (Math.PI / 5); // from the top clockwise, in facets
      return Math.floor((turn + 10) % 10);
    });
  expect(middles(1)).toEqual([0, 7, 8, 9]);
  expect(middles(-1)).toEqual([2, 3, 4, 5]);
});
