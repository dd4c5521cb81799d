import { Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, type Stop } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { mix } from '@/kit/numbers/colour';
import type { WallColours } from './colours';

/** In points; larger windows see it enlarged. */
export const WALL_SIZE = { width: 620, height: 960 };
export const WALL_DETAIL = 1.5;

export async function loadWall({ width, height }: PlayArea, dark: boolean): Promise<Still> {
  const image = await loadImage(artPictures[dark ? 'tiled-wall-evening' : 'tiled-wall-day']);
  const size = Math.max(1, width / WALL_SIZE.width, height / WALL_SIZE.height);
  const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
  return { image, whole, place: Skia.XYWHRect((width - size * WALL_SIZE.width) / 2, 0, size * WALL_SIZE.width, size * WALL_SIZE.height) };
}

/**
 * A board of burnt clay on which glasses stand: its top, its front and its shadow. Its height is where they touch it; it is
 * painted narrow, and drawn as wide as the window.
 */
export function paintLedge({ clay, sun, shade }: WallColours, detail: number): Still {
  const fade = (from: number, to: number, stops: readonly Stop[]) =>
    [Skia.XYWHRect(0, from, 2, to - from), across([0, from], [0, to], stops)] as const;
  return paintStill(
    [0, -30, 2, 100],
    (canvas) => {
      canvas.drawRect(
        ...fade(-30, -10, [
          [0, shade, 0],
          [1, shade, 0.24],
        ]),
      );
      canvas.drawRect(
        ...fade(20, 70, [
          [0, shade, 0.55],
          [0.35, shade, 0.22],
          [1, shade, 0],
        ]),
      );
      const top = mix(clay, sun, 0.36);
      canvas.drawRect(
        ...fade(-10, 9, [
          [0, mix(top, shade, 0.3)],
          [1, top],
        ]),
      );
      const front = mix(clay, shade, 0.14);
      canvas.drawRect(
        ...fade(9, 22, [
          [0, mix(front, sun, 0.08)],
          [1, mix(front, shade, 0.3)],
        ]),
      );
      canvas.drawRect(Skia.XYWHRect(0, 8, 2, 1.6), fill(sun, 0.6));
    },
    detail,
  );
}
