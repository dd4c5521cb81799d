import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, evenly, fill, oval } from '@/kit/canvas/brush';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import type { Room } from '../../shared/stage/room';
import { RIGHT, UP, type Vector } from './view';

export type Mode = {
  wall: [string, string, string];
  window: [string, number];
  shade: string;
  /** What reaches the sand. */
  sunlight: Vector;
  sky: Vector;
  /** What is left of the colours of plate, blade and mould. */
  dim: Vector;
};

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: {
    wall: ['#BFE0E6', '#A3CDD7', '#84B3C2'],
    window: ['#FFFFFF', 0.2],
    shade: '#2A5468',
    sunlight: [0.9, 0.84, 0.74],
    sky: [0.5, 0.53, 0.57],
    dim: [1, 1, 1],
  },
  dark: {
    wall: ['#2B4A5E', '#1C3245', '#101E2E'],
    window: ['#9CC4DC', 0.1],
    shade: '#050D16',
    sunlight: [0.84, 0.7, 0.52],
    sky: [0.25, 0.29, 0.37],
    dim: [0.6, 0.6, 0.68],
  },
};

/** Where the middle of the plate is on the screen, how large all is, and where the header ends. */
export type Place = { x: number; y: number; scale: number; top: number };

/** The castle with the blade above it reaches so far up from the middle of the plate, and the plate so far down. */
const ABOVE = 440;
const BELOW = 100;
/** Below it, words have room. */
const WORDS = 78;

/** The plate is as wide as the window; above the castle there is room for the blade, below the header. */
export function placeSand({ width, top, bottom }: Room): Place {
  const high = bottom - top - WORDS;
  const scale = Math.min(width / 376, high / (ABOVE + BELOW));
  const free = high - (ABOVE + BELOW) * scale;
  return { x: width / 2, y: top + ABOVE * scale + 0.5 * free, scale, top };
}

export const busyAt = ({ y, scale }: Place) => ({ top: y - 330 * scale, bottom: y + BELOW * scale });

/** What a finger in the window points at: how far along the castle, and how high. */
export function handOf({ x, y, scale }: Place, px: number, py: number) {
  'worklet';
  const along = (px - x) / scale / RIGHT[0];
  return { x: along, y: -((py - y) / scale + UP[0] * along) / UP[1] };
}

/** A round wall with the light of a window on it, and the shadow of the plate. All of it is soft: few pixels are enough. */
export function paintWall(canvas: SkCanvas, { width, height }: PlayArea, { x, y, scale }: Place, { wall, window, shade }: Mode) {
  canvas.drawPaint(around([0.14 * width, 0.08 * height], 1.08 * height, evenly(wall)));
  drawWindow(canvas, { x: 0.22 * width, y: 0.14 * height, scale: width / 310 }, ...window);
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.drawOval(oval(34, 52, 190, 76), fill(shade, 0.34, 22));
  canvas.drawOval(oval(12, 40, 182, 80), fill(shade, 0.4, 8));
  canvas.drawPaint(
    across(
      [0, 30],
      [0, 330],
      [
        [0, shade, 0],
        [1, shade, 0.22],
      ],
    ),
  );
}
