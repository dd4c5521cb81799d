import { ClipOp, type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, oval, polygon } from '@/kit/canvas/brush';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import type { Room } from '../../shared/stage/room';
import { READY } from './sands';

type Rgb = readonly [number, number, number];
export type Mode = {
  wall: [string, string, string];
  table: [string, string];
  window: [string, number];
  shade: string;
  /** What falls on the table through the glass. */
  gleam: string;
  sunlight: Rgb;
  sky: Rgb;
  dim: Rgb;
};

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: {
    wall: ['#F8C8A8', '#F0AE90', '#DE957B'],
    table: ['#F3B99B', '#D88F75'],
    window: ['#FFE6D2', 0.34],
    shade: '#8A4638',
    gleam: '#FFEBD8',
    sunlight: [0.56, 0.53, 0.48],
    sky: [0.66, 0.65, 0.65],
    dim: [1, 1, 1],
  },
  dark: {
    wall: ['#5A3D40', '#422C34', '#271B26'],
    table: ['#583A3D', '#2C1E28'],
    window: ['#FFCDA4', 0.1],
    shade: '#120A12',
    gleam: '#FFC99C',
    sunlight: [0.56, 0.46, 0.37],
    sky: [0.36, 0.34, 0.37],
    dim: [0.68, 0.62, 0.64],
  },
};

/** Where the middle of the bottle is, and how large it is; and the heaps of sand in front of it. */
export type Place = PlayArea & { x: number; y: number; scale: number; heaps: { x: number; y: number; scale: number }[]; tools: number };

/** The paper cone reaches so far above the bottle's middle, and the heaps so far below it. */
const ABOVE = 284;
const BELOW = 246;
/** Buttons below the heaps. */
export const TOOLS = 50;

export function placeBottle({ width, height, top, bottom }: Room): Place {
  const high = bottom - top - TOOLS;
  const scale = Math.min((0.9 * width) / 296, high / (ABOVE + BELOW));
  const free = high - (ABOVE + BELOW) * scale;
  const y = top + ABOVE * scale + 0.35 * free;
  const row = y + 198 * scale + 0.3 * free;
  const heaps = Array.from({ length: READY }, (_, i) => {
    const front = i % 2;
    const apart = Math.min(width, 620 * scale) / (READY + 0.85);
    return { x: width / 2 + apart * (i - (READY - 1) / 2), y: row + front * 28 * scale, scale: 0.66 * scale * (1 + 0.1 * front) };
  });
  return { width, height, x: width / 2, y, scale, heaps, tools: Math.min(bottom - TOOLS, row + 52 * scale) };
}

export const busyAt = ({ y, scale, tools }: Place) => ({ top: y - 196 * scale, bottom: tools + TOOLS });

/** From the newest to the oldest: how far beside the middle, and how large. */
const ON_SILL = [
  [0, 0.62],
  [-0.36, 0.34],
  [0.37, 0.34],
  [-0.225, 0.27],
  [0.235, 0.27],
] as const;
export const SHOWN = ON_SILL.length;

/** The middle of a bottle that stands on the sill. */
export function sillPlace({ width, height }: Place, k: number) {
  'worklet';
  const [beside, large] = ON_SILL[Math.min(k, ON_SILL.length - 1)];
  const size = large * Math.min(width / 390, height / 760);
  return { x: width * 0.5 + beside * Math.min(width, 480), y: (0.722 + (k === 0 ? 0.008 : -0.006)) * height - 140 * size, size };
}

/** Words lie below the sill. */
export const sillIn = ({ height }: Place) => ({ top: 0.14 * height, bottom: 0.8 * height });

export function catOn({ width, height }: Place) {
  'worklet';
  const size = 0.62 * Math.min(width / 390, height / 760);
  return { x: width * 0.5 + 0.33 * Math.min(width, 480), y: 0.765 * height, size };
}

/** The window behind the sill. */
export function paneOf({ width, height }: PlayArea) {
  'worklet';
  return { x: 0.07 * width, y: 0.14 * height, width: 0.86 * width, height: 0.56 * height };
}

/** A wall that becomes the table without a corner, with a window's light, and the shadow of the bottle with what its glass lets through. */
export function paintRoom(
  canvas: SkCanvas,
  { width, height }: PlayArea,
  { x, y, scale }: Place,
  { wall, table, window, shade, gleam }: Mode,
) {
  canvas.drawPaint(around([0.2 * width, 0.1 * height], 1.05 * height, evenly(wall)));
  const foot = y + 142 * scale;
  canvas.drawRect(
    { x: 0, y: foot - 90 * scale, width, height },
    across(
      [0, foot - 90 * scale],
      [0, foot + 60 * scale],
      [
        [0, table[0], 0],
        [0.6, table[0], 0.9],
        [1, table[0]],
      ],
    ),
  );
  canvas.drawRect(
    { x: 0, y: foot, width, height },
    across(
      [0.2 * width, foot],
      [0.5 * width, height],
      [
        [0, table[1], 0],
        [1, table[1], 0.8],
      ],
    ),
  );
  drawWindow(canvas, { x: 0.42 * width, y: 0.1 * height, scale: width / 290 }, ...window);
  canvas.translate(x, foot);
  canvas.scale(scale, scale);
  // the light comes from the upper left: the shadow lies to the right, and up the wall a little
  canvas.drawOval(oval(92, -6, 150, 30), fill(shade, 0.34, 14));
  canvas.drawOval(oval(40, 0, 92, 15), fill(shade, 0.5, 7));
  canvas.drawOval(oval(6, 1, 46, 6), fill(shade, 0.66, 3));
  canvas.drawOval(oval(118, 2, 64, 9), fill(gleam, 0.4, 7));
  canvas.drawPath(
    polygon([
      [58, 4],
      [104, -3],
      [170, 0],
      [112, 8],
    ]),
    fill(gleam, 0.36, 5),
  );
}

/** The back of the bottle, seen through its front. */
export function paintBack(canvas: SkCanvas, hull: SkPath, { shade, gleam }: Mode) {
  canvas.drawPath(
    hull,
    around([-30, -40], 180, [
      [0, gleam, 0.2],
      [0.6, gleam, 0.07],
      [1, shade, 0.2],
    ]),
  );
  canvas.drawOval(oval(0, -180, 32, 5), line(gleam, 1.5, 0.5));
  canvas.drawOval(oval(30, 104, 74, 20), fill(gleam, 0.16, 9));
}

/** What is seen through the window, above the land. */
export function paintSky(canvas: SkCanvas, area: PlayArea, dark: boolean, { wall, gleam }: Mode) {
  const { width, height } = area;
  canvas.drawPaint(around([0.5 * width, 0.4 * height], 0.9 * height, evenly(wall)));
  const pane = paneOf(area);
  const sill = pane.y + pane.height;
  const sky = dark ? ['#1D2748', '#4B3D68', '#A3616F', '#E2946A'] : ['#8FC3D6', '#D3DFD8', '#FBDDB0', '#F9BE8B'];
  canvas.drawRect(pane, across([0, pane.y], [0, sill], evenly(sky)));
  canvas.save();
  canvas.clipRect(pane, ClipOp.Intersect, true);
  const sun = [0.3 * width, sill - 0.31 * height] as const;
  canvas.drawCircle(
    sun[0],
    sun[1],
    0.42 * width,
    around(sun, 0.42 * width, [
      [0, gleam, 0.8],
      [1, gleam, 0],
    ]),
  );
  canvas.drawCircle(sun[0], sun[1], 0.065 * width, fill(dark ? '#FFD9A8' : '#FFF6E2', 1, 1));
  canvas.restore();
}

/** The window's frame and the sill on which bottles stand. */
export function paintSill(canvas: SkCanvas, area: PlayArea, dark: boolean, { table, shade }: Mode) {
  const { width, height } = area;
  const { x: left, y: top, width: wide, height: high } = paneOf(area);
  const [right, sill] = [left + wide, top + high];
  const frame = dark ? ['#7D5F5C', '#513B42'] : ['#FFF3E8', '#E3BBA4'];
  const bar = (x: number, y: number, barWide: number, barHigh: number) => {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 3, y + 4, barWide, barHigh), 4, 4), fill(shade, 0.3, 4));
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(x, y, barWide, barHigh), 4, 4),
      across([x, y], [x + Math.min(barWide, 16), y + Math.min(barHigh, 16)], evenly(frame)),
    );
  };
  bar(width / 2 - 5, top, 10, high);
  bar(left, top + 0.3 * high, wide, 9);
  bar(left - 12, top - 12, wide + 24, 14);
  bar(left - 12, top - 12, 14, high + 20);
  bar(right - 2, top - 12, 14, high + 20);
  canvas.drawRect({ x: 0, y: sill + 0.075 * height, width, height: 26 }, fill(shade, 0.34, 10));
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(-10, sill, width + 20, 0.08 * height), 6, 6),
    across(
      [0, sill],
      [0, sill + 0.08 * height],
      [
        [0, frame[0]],
        [0.72, frame[1]],
        [0.74, table[1]],
        [1, table[1]],
      ],
    ),
  );
}
