/*
 * Paints the table around the board and makes the brushes for the bar and the hollow. The table is
 * one still picture, built from the back: wood, sunlight through the panes, then the shadows of
 * the board. Wood and panes are laid out in window points, the shadows in board units, so the move
 * to the board's place has to come between them.
 */
import { Skia } from '@shopify/react-native-skia';
import { across, fill, line, type Stop, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawPanes, WINDOW } from '../../shared/rooms/tables';
import { BODY, HANDLE } from './board';
import type { Places } from './places';

const TABLES = {
  light: { wood: ['#F6D498', '#EEC27A', '#DFAB60'], sun: '#FFE9BC', sunny: 0.55, shade: '#8A5A1E' },
  dark: { wood: ['#7A5428', '#523819', '#2C1D10'], sun: '#FFC877', sunny: 0.14, shade: '#080503' },
};

/** A table in the afternoon sun, with the shadow of the board. It is soft: a few pixels are enough. */
export function paintTable({ x, y, scale, handle }: Places, dark: boolean, { width, height }: PlayArea): Still {
  const { wood, sun, sunny, shade } = TABLES[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      // Three inks land at 0, 0.5 and 1; a fourth would fall at 1.5, past the end of the gradient.
      canvas.drawPaint(
        across(
          [0, 0],
          [width * 0.7, height],
          wood.map((ink, i): Stop => [i / 2, ink]),
        ),
      );
      drawPanes(canvas, { width, height }, WINDOW, fill(sun, sunny, 10));
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      const [left, top, wide, high, corner] = [BODY.x, BODY.y, BODY.width, BODY.height, BODY.corner];
      const board = (grow: number) =>
        Skia.RRectXY(Skia.XYWHRect(left - grow, top - grow, wide + 2 * grow, high + 2 * grow), corner, corner);
      // The wide, faint shadow falls right and down, and the handle casts one only where there is
      // room for it to show.
      canvas.translate(9, 14);
      if (handle) canvas.drawPath(shape(HANDLE), line(shade, 17, 0.4, 6));
      canvas.drawRRect(board(0), fill(shade, 0.55, 11));
      // Adds to the shift before: 9 - 9 leaves nothing sideways, and 14 + thick - 14 leaves just
      // the board's thickness downwards, for the tight shadow at its foot.
      canvas.translate(-9, BODY.thick - 14);
      canvas.drawRRect(board(1), fill(shade, 0.6, 3));
    },
    0.4,
  );
}

/** The bar behind the pane, as it shimmers through around 0. */
export const barShade = (dark: boolean) =>
  across(
    [-13, 0],
    [9, 0],
    [
      [0, '#5A4A38', 0],
      [0.45, '#5A4A38', dark ? 0.2 : 0.12],
      [0.55, '#5A4A38', dark ? 0.42 : 0.3],
      [0.72, '#FFFFFF', dark ? 0.12 : 0.4],
      [1, '#FFFFFF', 0],
    ],
  );

/** A hollow in the table, below the tool that the hand has chosen. */
export const hollow = (dark: boolean) => {
  const [light, shade] = dark ? ['#FFC877', '#080503'] : ['#FFF3D0', '#A8742C'];
  return { floor: fill(light, dark ? 0.16 : 0.6), rim: line(shade, 1.6, dark ? 0.8 : 0.55) };
};
