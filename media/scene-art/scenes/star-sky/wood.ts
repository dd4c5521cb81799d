import type { SkCanvas } from '@shopify/react-native-skia';
import { across, fill, type Point, polygon, type Stop } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { WOOD } from '@/mini-apps/sleep/star-gazing/pictures';
import { drawFir } from './firs';

type Ground = (x: number) => number;

function drawGround(canvas: SkCanvas, ground: Ground, colour: string) {
  const { width, height } = WOOD;
  const edge: Point[] = [];
  for (let x = 0; x <= width + 8; x += 4) edge.push([x, ground(x)]);
  canvas.drawPath(polygon([[0, height], ...edge, [width + 8, height]]), fill(colour));
}

/** A wood far away: so many tops that only their rhythm is left. */
function drawFarWood(canvas: SkCanvas, ground: Ground, tall: number, colour: string, seed: number) {
  drawGround(canvas, ground, colour);
  for (let x = -6, i = 0; x < WOOD.width + 6; i++) {
    const grove = 0.45 + 0.55 * hash01(Math.floor(x / 37) + seed) + 0.25 * Math.sin(x * 0.021 + seed);
    const height = tall * grove * (0.6 + 0.6 * hash01(i * 2.3 + seed));
    drawFir(canvas, x, ground(x) + 2, height, height * 0.19, colour, seed + i);
    x += height * (0.12 + 0.22 * hash01(i * 5.1 + seed));
  }
}

function drawMist(canvas: SkCanvas, top: number, bottom: number, stops: Stop[]) {
  canvas.drawRect({ x: 0, y: top, width: WOOD.width, height: bottom - top }, across([0, top], [0, bottom], stops));
}

/** Grass along the edge of the clearing. */
function drawGrass(canvas: SkCanvas, ground: Ground, colour: string) {
  const blade = fill(colour);
  for (let x = 0, i = 0; x < WOOD.width; i++, x += 0.8 + 1.4 * hash01(i)) {
    const high = 1.5 + 5.5 * hash01(i * 1.9) ** 3;
    const bend = (hash01(i * 4.3) - 0.4) * high;
    canvas.drawPath(
      polygon([
        [x - 0.45, ground(x) + 2],
        [x + 0.3 * bend, ground(x) - 0.6 * high],
        [x + bend, ground(x) - high],
        [x + 0.45, ground(x) + 2],
      ]),
      blade,
    );
  }
}

/** The edge of the wood that the stars set behind. */
export function paintWood(canvas: SkCanvas) {
  const { width, height, horizon, detail } = WOOD;
  canvas.scale(detail, detail);
  const near: Ground = (x) => horizon + 26 - 8 * Math.sin(0.012 * x + 1) - 4 * Math.sin(0.031 * x);
  const middle: Ground = (x) => horizon + 12 + 7 * Math.sin(0.009 * x + 2.2) + 2 * Math.sin(0.05 * x);
  const far: Ground = (x) => horizon - 2 - 13 * Math.sin(0.0085 * x + 0.4) - 4 * Math.sin(0.023 * x + 1);

  drawMist(canvas, horizon - 90, height, [
    [0, '#3C285A', 0],
    [0.6, '#463264', 0.28],
    [1, '#1E1432', 0.4],
  ]);
  drawFarWood(canvas, far, 14, '#171130', 3);
  drawMist(canvas, horizon - 26, horizon + 34, [
    [0, '#4A386C', 0],
    [0.75, '#4A386C', 0.34],
    [1, '#3C2C5C', 0.2],
  ]);
  drawFarWood(canvas, middle, 32, '#0B0818', 11);
  drawMist(canvas, horizon - 6, horizon + 46, [
    [0, '#423264', 0],
    [0.7, '#423264', 0.26],
    [1, '#1E1432', 0.1],
  ]);

  const black = '#03040B';
  drawGround(canvas, near, black);
  drawGrass(canvas, near, black);
  for (let x = -10, tree = 0; x < width + 20; tree++) {
    const tall = (34 + 52 * hash01(3.7 * tree)) * (tree % 4 === 1 ? 1.3 : 1);
    const half = tall * (0.22 + 0.06 * hash01(1.3 * tree));
    drawFir(canvas, x, near(x) + 4, tall, half, black, 20 + tree);
    x += tall * (0.34 + 0.1 * hash01(1.3 * tree)) * (0.9 + 1.6 * hash01(5.9 * tree));
  }
}
