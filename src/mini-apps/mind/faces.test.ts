import { geom } from './faces';

const rounded = (m: number) => Object.values(geom(m)).map((value) => Math.round(value * 1e4) / 1e4);

test('a face changes from one mood to the next', () => {
  // The mouth's curve, half width and height; how open it is; brows, eyes, blush, tear.
  expect(rounded(1)).toEqual([-0.22, 0.27, 0.424, 0, 1, 0.55, 0, 1]);
  expect(rounded(1.5)).toEqual([-0.165, 0.295, 0.413, 0, 0.9375, 0.775, 0, 0.2857]);
  expect(rounded(2)).toEqual([-0.11, 0.32, 0.402, 0, 0.625, 1, 0, 0]);
  expect(rounded(3)).toEqual([0, 0.37, 0.38, 0, 0, 1, 0, 0]);
  expect(rounded(4)).toEqual([0.11, 0.42, 0.358, 0, 0, 1, 0.5, 0]);
  expect(rounded(5)).toEqual([0.22, 0.47, 0.336, 1, 0, 1, 1, 0]);
});
