/*
 * Paints the background once, so that a frame only has to copy one picture. The light is drawn
 * first, on its own: slopes from bright to dark, a lamp or a window, a shadow at the foot of the
 * wall and a pool near the pile. Then wall and table are filled with tinted clay, the light is
 * laid over both, and the rim comes last.
 */
import { FilterMode, MipmapMode, type SkImage, Skia, type SkRect, TileMode } from '@shopify/react-native-skia';
import { across, around, line, newPaint } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { Colour } from '@/kit/numbers/colour';
import type { Places } from './places';

type Tones = { wall: Colour; table: Colour; rim: string; shade: string; glow: string };
const ROOM: Record<'light' | 'dark', Tones> = {
  light: { wall: [190, 230, 212], table: [176, 226, 204], rim: '#F1FFF8', shade: '#1F5443', glow: '#FFFFFF' },
  dark: { wall: [30, 58, 52], table: [46, 88, 77], rim: '#6FA892', shade: '#04100D', glow: '#FFC98A' },
};

/** Felt clay in a colour, from its light and shade. */
function clay(image: SkImage, colour: Colour, size: number, relief: number) {
  const paint = newPaint();
  const scale = Skia.Matrix();
  scale.scale(size, size);
  paint.setShader(image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, scale));
  // Only red is read, and a middle grey gives the colour itself: a relief of 0.08 moves a channel
  // of 190 between 182.4 and 197.6.
  const rows = colour.flatMap((channel) => [(relief * channel) / 255, 0, 0, 0, ((1 - relief / 2) * channel) / 255]);
  // The last row sets alpha to 1, so the clay is opaque whatever alpha its picture has.
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 0, 1]));
  return paint;
}

/** The wall, the table, and the light of a window or of a lamp on both: one picture, as it fills the screen at each frame. */
export function paintRoom({ width, height, edge, pile }: Places, waves: SkImage, dark: boolean): Still {
  const { wall, table, rim, shade, glow } = ROOM[dark ? 'dark' : 'light'];
  const back = Skia.XYWHRect(0, 0, width, edge);
  const front = Skia.XYWHRect(0, edge, width, height - edge);
  const light = paintStill(
    [0, 0, width, height],
    (canvas) => {
      // Both colours are fully clear at the two stops in the middle, so the glow has ended where
      // the shade begins and the two never blend.
      const slope = (area: SkRect, [lit, dim]: readonly [number, number]) =>
        across(
          [area.x + 0.1 * width, area.y],
          [area.x + 0.85 * width, area.y + area.height],
          [
            [0, glow, lit],
            [0.5, glow, 0],
            [0.5, shade, 0],
            [1, shade, dim],
          ],
        );
      canvas.drawRect(back, slope(back, dark ? [0.1, 0.42] : [0.34, 0.2]));
      canvas.drawRect(front, slope(front, dark ? [0.08, 0.44] : [0.36, 0.2]));
      if (dark) {
        const lamp = around([0.08 * width, 0.4 * edge], 0.95 * width, [
          [0, glow, 0.42],
          [0.4, '#FFB870', 0.16],
          [1, '#FFB870', 0],
        ]);
        canvas.drawRect(back, lamp);
      } else {
        const place = { x: 0.55 * width, y: 0.3 * edge, scale: Math.min(width / 540, edge / 390) };
        drawWindow(canvas, place, '#FFFBE6', 0.5);
      }
      const foot = across(
        [0, edge - 34],
        [0, edge],
        [
          [0, shade, 0],
          [1, shade, dark ? 0.5 : 0.26],
        ],
      );
      canvas.drawRect({ x: 0, y: edge - 34, width, height: 34 }, foot);
      const pool = around([0.3 * width, pile.y + 60], width, [
        [0, glow, dark ? 0.22 : 0.2],
        [1, glow, 0],
      ]);
      // The pool reaches a whole screen width around its centre; filling only the table keeps it
      // off the wall.
      canvas.drawRect(front, pool);
    },
    0.35,
  );
  const room = paintStill([0, 0, width, height], (canvas) => {
    canvas.drawRect(back, clay(waves, wall, 0.9, 0.08));
    canvas.drawRect(front, clay(waves, table, 0.9, 0.05));
    drawStill(canvas, light, newPaint());
    // Two points wide around edge + 1, the line covers the first two points of the table and none
    // of the wall.
    canvas.drawLine(0, edge + 1, width, edge + 1, line(rim, 2, dark ? 0.5 : 0.85));
  });
  // Not before the room is painted, as that draws from it. The room's own image is left to
  // freeLaundry.
  light.image.dispose();
  return room;
}
