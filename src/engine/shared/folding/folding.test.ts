import { bandAround, clothIn, foldOver, layFlat, lyingPoints, reachOf } from './layers';
import { foldBy, layersNow, leadSheet, leaveSheet, newCloth, openFold, type Sheet, stepSheet, takeSheet } from './sheet';

const TOWEL = [-100, -130, 100, -130, 100, 130, -100, 130];

type Way = readonly [x1: number, y1: number, x2: number, y2: number];

function rest(sheet: Sheet) {
  for (let frame = 0; frame < 200 && sheet.fold; frame++) stepSheet(sheet, 1 / 60, false);
}

function fold(sheet: Sheet, [x1, y1, x2, y2]: Way) {
  takeSheet(sheet, x1, y1);
  for (let n = 1; n <= 12; n++) leadSheet(sheet, x1 + ((x2 - x1) * n) / 12, y1 + ((y2 - y1) * n) / 12);
  const how = leaveSheet(sheet);
  rest(sheet);
  return how;
}

const box = (sheet: Sheet) => {
  const [across, down] = [reachOf(sheet.band, 1, 0), reachOf(sheet.band, 0, 1)];
  return [across.least, across.most, down.least, down.most].map(Math.round);
};

test('a fold along any line keeps all of the cloth, turns what it lays over, and lets it touch the crease', () => {
  let layers = [layFlat(TOWEL)];
  for (const [angle, far] of [
    [0.3, 20],
    [2.1, 35],
    [4, 10],
  ]) {
    const crease = { nx: Math.cos(angle), ny: Math.sin(angle), far };
    const next = foldOver(layers, crease);
    expect(clothIn(next.layers)).toBeCloseTo(200 * 260, 3);
    expect(reachOf(next.layers.flatMap(lyingPoints), crease.nx, crease.ny).most).toBeCloseTo(far, 6);
    expect(next.layers.slice(next.rest).some(({ back }) => back)).toBe(true);
    layers = next.layers;
  }
  expect(bandAround(layers).length).toBeGreaterThan(3);
});

test.each<[name: string, ways: Way[], box: number[], layers: number]>([
  ['an edge that nearly meets the other one meets it', [[10, 125, 2, -104]], [-100, 100, -130, 0], 2],
  ['taken in the middle, the edge behind the finger comes along', [[20, 10, 24, -240]], [-100, 100, -130, 0], 2],
  ['a corner that is pulled straight takes its edge along', [[95, 125, 99, -110]], [-100, 100, -130, 0], 2],
  [
    'a third from each side',
    [
      [0, 125, 0, -40],
      [0, -125, 0, 50],
    ],
    [-100, 100, -43, 43],
    3,
  ],
  ['beyond the other edge it is folded in half', [[0, 125, 0, -600]], [-100, 100, -130, 0], 2],
])('%s', (_, ways, place, layers) => {
  const sheet = newCloth(TOWEL);
  for (const way of ways) expect(fold(sheet, way)).toBe('falls');
  expect(box(sheet)).toEqual(place);
  expect(sheet.layers).toHaveLength(layers);
});

test('a corner follows the finger freely, and meets another one', () => {
  const sheet = newCloth(TOWEL);
  takeSheet(sheet, 98, 128);
  leadSheet(sheet, 40, 60);
  for (let frame = 0; frame < 60; frame++) stepSheet(sheet, 1 / 60, false);
  const { at } = sheet.fold as NonNullable<Sheet['fold']>;
  expect([at.x, at.y].map(Math.round)).toEqual([42, 62]);
  leadSheet(sheet, -90, -120);
  leaveSheet(sheet);
  rest(sheet);
  const [crease] = sheet.creases;
  expect(crease.far).toBeCloseTo(0, 6);
});

test('every fold opens again, a slight one falls back by itself, and what was kept lies as it lay', () => {
  const sheet = newCloth(TOWEL);
  expect(fold(sheet, [0, 125, 0, 110])).toBe('back');
  expect(sheet.layers).toHaveLength(1);
  expect(fold(sheet, [0, 125, 2, 123])).toBe('tapped');
  foldBy(sheet, 0, 1);
  rest(sheet);
  foldBy(sheet, 1, 0, 0.4);
  rest(sheet);
  expect(newCloth(TOWEL, sheet.creases).layers).toEqual(sheet.layers);
  expect(layersNow(sheet).layers.length).toBeGreaterThan(3);
  openFold(sheet);
  rest(sheet);
  openFold(sheet);
  rest(sheet);
  expect(sheet.layers).toEqual(newCloth(TOWEL).layers);
  expect(openFold(sheet)).toBe(false);
});

test('a finger far from the sheet takes nothing, and a second one neither', () => {
  const sheet = newCloth(TOWEL);
  expect(takeSheet(sheet, 0, 220)).toBe(false);
  expect(takeSheet(sheet, 0, 150)).toBe(true);
  expect(takeSheet(sheet, 0, -120)).toBe(false);
});
