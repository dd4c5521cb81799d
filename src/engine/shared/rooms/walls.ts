import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, evenly, type Ink, line, type Point } from '@/kit/canvas/brush';
import { drawWindow, type WindowPlace, windowOn } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';

// All of this is soft: painted with half a pixel a point it looks the same, and is ready at once.

/** From the corner where the light falls in to the far one; and the light of a window. */
export type WallTones = { wall: readonly Ink[]; pane: Ink; shine: number };

/** A wall that bends forward and becomes the table, with a window's light on it: how far down it, as a share, or at a place of its own. */
export function drawWall(canvas: SkCanvas, area: PlayArea, { wall, pane, shine }: WallTones, window: number | WindowPlace = 0.12) {
  canvas.drawPaint(across([0, 0], [0.8 * area.width, area.height], evenly(wall)));
  drawWindow(canvas, typeof window === 'number' ? windowOn(area, window) : window, pane, shine);
}

/** Light that gathers around what stands in a room. */
export function drawGlow(canvas: SkCanvas, at: Point, reach: number, ink: Ink, strength: number) {
  canvas.drawPaint(
    around(at, reach, [
      [0, ink, strength],
      [1, ink, 0],
    ]),
  );
}

export type HallTones = { near: Ink; far: Ink; ring: Ink; shade: Ink; pane: Ink; shine: number };

/** The room of an instrument: a round wall with a small window's light, which becomes the floor. */
export function drawHall(canvas: SkCanvas, area: PlayArea, { near, far, pane, shine }: HallTones) {
  canvas.drawPaint(around([0.1 * area.width, 0.12 * area.height], 1.02 * area.height, evenly([near, far])));
  drawWindow(canvas, windowOn(area, 0.045, 0.76), pane, shine);
}

/** Around what on the floor they run, how large the first is and how much larger the next, and how flat one sees them. */
export type Rings = { x?: number; y: number; first: number; step: number; flat: number };

/** Rings that sound has drawn on the floor. */
export function drawRings(canvas: SkCanvas, { ring, shade }: HallTones, { x = 0, y, first, step, flat }: Rings) {
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, flat);
  for (let n = 1; n <= 9; n++) {
    const out = first + step * n * (1 + 0.06 * n);
    canvas.drawCircle(0, 0, out, line(ring, 0.27 * step, 0.17 - 0.016 * n, 0.12 * step));
    canvas.drawCircle(0, 0.3 * step, out, line(shade, 0.27 * step, 0.13 - 0.012 * n, 0.12 * step));
  }
  canvas.restore();
}
