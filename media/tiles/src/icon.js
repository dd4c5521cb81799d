// Makes the app's icon and what goes with it: node src/icon.js [--out folder]
//
// A sun in the lap of its shade, in the clay of the mini-apps' pictures. The same outline, flat, is the
// one-coloured icon and the sign of notifications. The shortcuts of the icon have pictures of their own.
import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { createCanvas, ImageData, Path2D } from '@napi-rs/canvas';
import { ball, blob, egg, pose, ring, symbol } from './parts.js';
import { render } from './render.js';
import { PUFFS } from './stills/props.js';
import { compose } from './studio.js';

const PAPER = '#F3F0E7';
const SAFE = 0.6; // of a launcher's icon, whatever its shape

// In the 24 x 24 box of an icon: a disc with a round bite, and the sun in it.
const SHADE = { x: 12, y: 12, r: 10.6 };
const BITE = { x: 14.5, y: 9.5, r: 7.1 };
const SUN = { x: 14.5, y: 9.5, r: 5.2 };

/** The crescent left of the disc: along the disc from corner to corner, then back along the bite. */
function crescent() {
  const [dx, dy] = [BITE.x - SHADE.x, BITE.y - SHADE.y];
  const apart = Math.hypot(dx, dy);
  const along = (SHADE.r ** 2 - BITE.r ** 2 + apart ** 2) / (2 * apart);
  const aside = Math.sqrt(SHADE.r ** 2 - along ** 2);
  const corner = (side) =>
    [SHADE.x + (along * dx - side * aside * dy) / apart, SHADE.y + (along * dy + side * aside * dx) / apart]
      .map((v) => v.toFixed(3))
      .join(' ');
  return `M${corner(1)}A${SHADE.r} ${SHADE.r} 0 1 1 ${corner(-1)}A${BITE.r} ${BITE.r} 0 1 0 ${corner(1)}Z`;
}

/** Photographs parts that stand on nothing. */
function cutOut(parts, size, view = [0, 0.62, 0.85]) {
  const scene = compose({ id: 'icon', colors: ['#C9683F', PAPER], category: 'mind' }, () => ({ parts, view, stage: {}, ground: PAPER }));
  const canvas = createCanvas(size, size);
  canvas.getContext('2d').putImageData(new ImageData(render({ ...scene, cut: true }, size), size, size), 0, 0);
  return canvas;
}

/** Sets a picture in the middle of a larger sheet. */
function place(picture, size, share, paper) {
  const canvas = createCanvas(size, size);
  const ctx = canvas.getContext('2d');
  if (paper) {
    ctx.fillStyle = paper;
    ctx.fillRect(0, 0, size, size);
    ctx.shadowColor = 'rgba(90, 50, 30, 0.28)';
    ctx.shadowBlur = size * 0.05;
    ctx.shadowOffsetY = size * 0.025;
  }
  ctx.imageSmoothingQuality = 'high';
  const width = size * share;
  ctx.drawImage(picture, (size - width) / 2, (size - width) / 2, width, width);
  return canvas;
}

/** The outline in one colour, as wide as `share` of the sheet. */
function flat(size, share) {
  const canvas = createCanvas(size, size);
  const ctx = canvas.getContext('2d');
  const unit = (size * share) / 24;
  ctx.translate((size - 24 * unit) / 2, (size - 24 * unit) / 2);
  ctx.scale(unit, unit);
  ctx.fillStyle = '#FFFFFF';
  ctx.fill(new Path2D(crescent()));
  ctx.beginPath();
  ctx.arc(SUN.x, SUN.y, SUN.r, 0, 2 * Math.PI);
  ctx.fill();
  return canvas;
}

const at = (x, y, z) => [((x - 12) / 24) * 1.6, 0.62 + ((12 - y) / 24) * 1.6, z];
const mark = [
  symbol(crescent(), at(12, 12, 0), 1.6, '#C05A33 clay', { puff: 0.09 }),
  ball(at(SUN.x, SUN.y, 0.05), (SUN.r / 24) * 1.6, '#F6C98F clay'),
];

const SHORTCUTS = {
  calm: pose(
    [
      ring([0, 0, 0], 0.5, 0.22, '#FBF6EC rubber').stamp(
        'M9 0H15L13 11H11ZM9 24H15L13 13H11ZM0 9V15L11 13V11ZM24 9V15L13 13V11Z',
        1.6,
        '#E0633F rubber',
        { top: true, raise: 0.004 },
      ),
    ],
    [0, 0.62, 0],
    66,
    0,
    0,
  ),
  pop: [
    egg([-0.26, 0.82, 0], [0.36, 0.36, 0.26], '#7FB3DE ceramic'),
    egg([0.42, 0.62, 0], [0.28, 0.28, 0.2], '#F0A08C ceramic'),
    egg([0, 0.2, 0], [0.24, 0.24, 0.18], '#F3C877 ceramic'),
  ],
  sleep: [
    symbol('M15.6 2.4A10 10 0 1 0 21.6 15.8A8.4 8.4 0 0 1 15.6 2.4Z', [0.04, 0.68, 0], 1.44, '#5F6BB0 clay', { puff: 0.1 }),
    blob(
      [0.22, 0.24, 0.24],
      PUFFS.map((drop) => drop.map((v) => v * 0.92)),
      '#DCE6F4 clay',
      0.07,
    ),
  ],
};

const i = process.argv.indexOf('--out');
const folder = i < 0 ? fileURLToPath(new URL('../../../assets/icon', import.meta.url)) : process.argv[i + 1];
const save = (name, canvas) => writeFileSync(`${folder}/${name}.png`, canvas.toBuffer('image/png'));

const picture = cutOut(mark, 1024);
save('icon', place(picture, 1024, 0.78, PAPER));
save('foreground', place(picture, 432, SAFE));
save('splash', place(picture, 640, 1));
save('monochrome', flat(432, SAFE));
save('notification', flat(96, 0.94));
for (const [name, parts] of Object.entries(SHORTCUTS)) save(`shortcut-${name}`, place(cutOut(parts, 432), 432, 0.7));
