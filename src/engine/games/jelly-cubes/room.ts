/*
 * Paints the still surroundings of the cubes in a light or a dark set of colours: the wall with
 * the shadow of the tray, and the table with tray, plate and spoon. paintWall starts in the units
 * of its area and then moves the canvas into those of the world, while paintTable uses world units
 * from the start. Later layers cover earlier ones, so the order of the calls gives the depth.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, channels, evenly, fill, type Ink, oval, type Point, type Stop, shape, stroke } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import { mix } from '@/kit/numbers/colour';
import type { Place } from './cubes';

export type Mode = {
  wall: [string, string, string];
  tray: [string, string, string];
  china: [string, string, string];
  shade: string;
  steel: [string, string];
};

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: {
    wall: ['#B9DED2', '#9CCBC0', '#7FB0A9'],
    tray: ['#A8D8CC', '#6FB0A3', '#3F7F77'],
    china: ['#FFFDF7', '#F3ECE2', '#C9CFC7'],
    shade: '#2B4F5A',
    steel: ['#F4F7F8', '#8E9DA3'],
  },
  dark: {
    wall: ['#27484B', '#1A3338', '#0F2127'],
    tray: ['#3F716E', '#234A4B', '#122C30'],
    china: ['#AEBFBB', '#879C9B', '#435B5F'],
    shade: '#04100F',
    steel: ['#B7C4C8', '#43545B'],
  },
};

const half = (a: string, b: string) => mix(channels(a), channels(b), 0.5);

/** A round wall without corners, with the shadow of the tray. All of it is soft: few pixels are enough. */
export function paintWall(canvas: SkCanvas, { width, height }: PlayArea, { x, y, scale }: Place, { wall, shade }: Mode) {
  // The gradient is measured in the area's own units, so it is painted before the canvas moves.
  // The move is not undone: whatever is drawn on this canvas afterwards is in world units.
  canvas.drawPaint(around([0.16 * width, 0.1 * height], 1.05 * height, evenly(wall)));
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.drawOval(oval(26, 62, 196, 50), fill(shade, 0.5, 20));
  canvas.drawOval(oval(8, 52, 190, 52), fill(shade, 0.4, 7));
}

/** What the table takes in the world: left, top, width and height. */
export const TABLE = [-205, -50, 410, 160] as const;

/** A tray with a plate on it, and a spoon. */
export function paintTable(canvas: SkCanvas, mode: Mode) {
  const { tray, china, shade } = mode;
  // The height follows from the width: -170 to 170 runs from (-170, -42.5) to (170, 51), so the
  // shading slants a little downwards.
  const slope = (from: number, to: number, inks: Ink[]) => across([from, -0.25 * to], [to, 0.3 * to], evenly(inks));
  // The tray reaches about 200 to each side and from -42 to 92 in height, which has to stay inside
  // TABLE.
  slab(canvas, 12, 191, 54, 26, tray);
  canvas.drawOval(oval(0, 11, 176, 45), slope(-170, 170, [tray[1], tray[1], half(tray[1], tray[2])]));
  canvas.drawOval(oval(10, 17, 158, 38), fill(shade, 0.34, 6));
  slab(canvas, 4, 157, 38, 7, china);
  canvas.drawOval(oval(0, 2.5, 151, 35), slope(-120, 120, [china[1], china[0], china[0]]));
  canvas.drawOval(oval(0, 4.5, 124, 26), slope(-110, 90, [half(china[1], china[2]), china[1], china[0], china[0]]));
  canvas.drawOval(oval(0, 5.6, 122, 25), fill(china[0], 0.9, 1.2));
  paintSpoon(canvas, mode);
}

/** It lies on the front of the plate, its handle over the rim. */
function paintSpoon(canvas: SkCanvas, { steel: [bright, deep], shade }: Mode) {
  const handle = shape('M 62 31 C 84 29 108 24 150 17 C 160 15.4 165 18 164 21 C 163 24 158 25.4 150 25 C 112 27 86 32 62 34 Z');
  canvas.save();
  canvas.translate(3, 6);
  canvas.drawPath(handle, fill(shade, 0.4, 3));
  canvas.drawOval(oval(38, 32, 29, 7.5), fill(shade, 0.45, 3));
  canvas.restore();
  const metal = (from: Point, to: Point, inks: Ink[]) => across(from, to, evenly(inks));
  canvas.drawPath(handle, metal([110, 17], [113, 29], [bright, half(bright, deep), deep]));
  canvas.drawOval(oval(38, 32, 29, 7.8), metal([30, 24], [42, 40], [bright, half(bright, deep), deep]));
  // The inks run the other way round than on the rim, dark first, which makes the bowl look
  // hollow.
  canvas.drawOval(oval(38, 31.6, 26, 6), metal([24, 25], [50, 38], [deep, half(bright, deep), bright]));
}

/** Thick and round: rings laid on each other, each a little higher and turned a little more to the light. */
function slab(canvas: SkCanvas, y: number, rx: number, ry: number, thick: number, [bright, middle, deep]: [string, string, string]) {
  // A thickness of 26 gives 15 steps, so 16 rings about 1.7 apart; at a stroke of 5 they overlap
  // without gaps.
  const rings = Math.ceil(0.4 * thick) + 4;
  const shade = (light: number): Ink =>
    light < 0.5 ? mix(channels(deep), channels(middle), 2 * light) : mix(channels(middle), channels(bright), 2 * light - 1);
  for (let i = 0; i <= rings; i++) {
    const up = i / rings;
    // Nothing at the bottom and the top, most halfway up: about 9.4 for the tray.
    const out = 0.36 * thick * Math.sin(up * Math.PI);
    const gloss = Math.exp(-(((up - 0.66) / 0.09) ** 2));
    const stops: Stop[] = [
      [0, shade(0.25 + 0.4 * up + 0.35 * gloss)],
      [0.3, shade(0.35 + 0.4 * up + 0.6 * gloss)],
      [0.75, shade(0.12 + 0.4 * up + 0.1 * gloss)],
      [1, shade(0.05 + 0.35 * up)],
    ];
    const ring = stroke(across([-rx, 0], [rx, 0], stops), 5);
    canvas.drawOval(oval(0, y + (1 - up) * thick, rx + out - 2.5, ry + 0.5 * out - 2.5), ring);
  }
  // Covers the inner edge of the top ring, which ends at rx - 5, so that no gap shows between
  // them.
  canvas.drawOval(oval(0, y, rx - 3, ry - 3), fill(middle));
}
