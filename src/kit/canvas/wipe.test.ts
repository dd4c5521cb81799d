import { newGrid, sameGrid, wipeAt } from './wipe';

test('one tap in the middle wipes the cells under the brush, and only once', () => {
  const grid = newGrid(360, 480, 36);
  expect(grid.total).toBe(1728);
  expect(wipeAt(grid, 180, 240, 20)).toBe(12);
  expect(wipeAt(grid, 180, 240, 20)).toBe(0);
});

test('at the edge it stays inside', () => {
  const grid = newGrid(360, 480, 36);
  expect(wipeAt(grid, 0, 0, 20)).toBe(3);
  expect(wipeAt(grid, 1000, -50, 20)).toBe(0);
});

test('outside a region nothing counts', () => {
  const left = (x: number) => x < 180;
  const grid = newGrid(360, 480, 36, left);
  expect(grid.total).toBe(864);
  expect(wipeAt(grid, 300, 240, 20)).toBe(0);
  expect(wipeAt(grid, 180, 240, 20)).toBe(6);
  expect(newGrid(360, 480, 36, () => false).total).toBe(1);
  expect(sameGrid(newGrid(360, 480, 36, left), newGrid(360, 480, 36, left))).toBe(true);
  expect(sameGrid(newGrid(360, 480, 36, left), newGrid(360, 480, 36))).toBe(false);
});

test('before the layout is known there is a small grid', () => {
  expect(newGrid(0, 0, 36)).toMatchObject({ cols: 36, rows: 36 });
});
