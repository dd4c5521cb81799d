/** The same place at four times of the day. The lower half stays calm and deep, for white text. */

import { mix } from '../core/colour.js';
import { noise, smooth } from '../core/noise.js';
import { birds } from '../kit/figures.js';
import { shadowOver } from '../kit/light.js';
import { backdrop } from '../kit/places.js';
import { paintCloudSheet, paintCumulus, paintMoon, paintSky, paintStars } from '../kit/sky.js';
import { createStage } from '../kit/stage.js';
import { fir } from '../kit/trees.js';
import { paintWater } from '../kit/water.js';

const TIMES = {
  morning: {
    sky: ['#6f9cc8', '#b9cfdc', '#fbd9b4', '#ffe6bc'],
    sun: { x: 0.38, y: 0.335, colour: '#ffdca0', glow: 0.85, size: 0.028 },
    air: ['#6f93a8', '#f6d6b8'],
    light: '#ffe2b0',
    fill: '#6f94c0',
    grass: '#4f7058',
    rock: '#667088',
    leaves: ['#1c3830', '#3f6a48', '#8fa458', '#f2dc8c'],
    deep: '#17384a',
    clouds: ['#fff0dc', '#c4b8cc'],
  },
  afternoon: {
    sky: ['#2f78bd', '#6fb0dc', '#bfe0ea', '#e6f2ea'],
    sun: { x: 0.38, y: 0.085, colour: '#fff6dc', glow: 0.35, disc: 0 },
    air: ['#5f94b4', '#cfe6ea'],
    light: '#fff2d4',
    fill: '#6fa0d0',
    grass: '#4c7a44',
    rock: '#6a7a92',
    leaves: ['#17382a', '#3a7038', '#86ae48', '#e4e88a'],
    deep: '#123f48',
    clouds: ['#ffffff', '#a4bcd8'],
  },
  evening: {
    sky: ['#3a3f7c', '#8a5f98', '#ee8f72', '#ffc27c'],
    sun: { x: 0.38, y: 0.37, colour: '#ffb060', glow: 0.95, size: 0.034 },
    air: ['#5a5480', '#ffb088'],
    light: '#ffb070',
    fill: '#6a5fa0',
    grass: '#5a5a58',
    rock: '#6a5a78',
    leaves: ['#241c34', '#5a3c4c', '#b06a4c', '#ffc070'],
    deep: '#241c40',
    clouds: ['#ffc096', '#9a6a94'],
  },
  night: {
    sky: ['#0a1130', '#142250', '#2b3f78', '#4f6498'],
    sun: null,
    air: ['#1c2c58', '#50659a'],
    light: '#8fa8e0',
    fill: '#30488c',
    grass: '#3c5070',
    rock: '#4a5a80',
    leaves: ['#0a1428', '#1c3050', '#40608c', '#a0b8dc'],
    deep: '#0a1230',
    clouds: ['#7088b8', '#304478'],
  },
};

export const HEADERS = Object.keys(TIMES);

/** The shore in front at the right, with its firs: [x, foot, size], as parts of the picture. */
const FIRS = [
  [0.775, 0.65, 0.2],
  [0.815, 0.66, 0.27],
  [0.985, 0.68, 0.5],
  [0.87, 0.67, 0.36],
  [0.93, 0.68, 0.44],
];

export default function paintHeader(id, w, h) {
  const t = TIMES[id];
  const night = id === 'night';
  // one seed for all four, so that the land stays the same
  const s = createStage('header', w, h, { horizon: 0.535, focal: 1.2, eye: 34, sky: t.sky, sun: t.sun, air: t.air, thick: 5600 });
  const { pic, random } = s;
  paintSky(s);
  if (night) {
    paintStars(s, { count: 1500, band: { x: 0.55, y: 0.2, angle: -0.5, width: 0.16, strength: 0.14 } });
    paintMoon(s, { x: 0.38, y: 0.325, radius: 0.032, phase: 0.35, side: -1 });
  }
  if (id === 'evening') paintCloudSheet(s, { cover: 0.45, light: t.clouds[0], shade: t.clouds[1], seed: 8, size: 1.2 });
  const [light, shade] = t.clouds;
  paintCumulus(s, { x: 0.66, y: 0.3, width: 0.22, height: 0.045, light, shade, under: shade, opacity: night ? 0.4 : 0.8 });
  backdrop(s, {
    chains: [
      { at: 1500, top: 0.52, vary: 0.03, width: 0.5, deep: 0.25, seed: 2 },
      { at: 2600, top: 0.495, vary: 0.06, width: 0.5, deep: 0.3, seed: 9 },
      { at: 5000, top: 0.405, vary: 0.13, width: 0.36, seed: 91.8 },
      { at: 9000, top: 0.355, vary: 0.13, width: 0.3, seed: 67.6 },
    ],
    near: 900,
    far: 14000,
    steps: 1200,
    light: { from: [-0.4, 0.4, 0.5], colour: t.light, sky: t.fill },
    ground: { rock: t.rock, grass: t.grass, patch: 300 },
    trees: { count: 30000, near: 1150, far: 3600, size: 44, dark: t.leaves[0], light: t.leaves[2], lit: -1, cover: 0.95, above: 1 },
    mist: { amount: 0.7, top: 90, bottom: -10, from: 1000 },
  });
  const shore = s.horizon + h * 0.022;
  paintWater(s, { top: shore, deep: t.deep, ripple: 0.4, scale: 14, glint: 1 });
  if (!night) birds(s, { x: 0.5, y: 0.255, size: 9, colour: t.deep });
  // The water deepens toward us: white words stand there.
  shadowOver(s, t.deep, (u, v) => 0.88 * smooth(0.54, 0.62, v));
  const dark = mix(t.leaves[0], t.deep, 0.5);
  const bank = [0.66, 0.667];
  for (let x = 0.68; x < 1.01; x += 0.02) bank.push(x, 0.662 - 0.02 * smooth(0.68, 0.85, x) + 0.004 * noise(x * 40, 3));
  for (let x = 1; x > 0.66; x -= 0.02) bank.push(x, 0.67 + 0.13 * smooth(0.66, 1.05, x) ** 2 + 0.006 * noise(x * 30, 8));
  pic.fill(
    bank.map((v, i) => v * (i % 2 ? h : w)),
    dark,
  );
  for (const [x, y, size] of FIRS) fir(pic, random, w * x, h * y, h * size, { dark, light: mix(t.leaves[1], t.leaves[2], 0.3), lit: -1 });
  return s;
}
