import { fill, line } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { paintStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawTabletop } from '../../shared/rooms/tables';
import { type Clay, drawLit } from './clay';
import { NEEDLE } from './disc';
import { ball } from './pictures';

/** A table in the light of a window, with the shadow of the disc. It is soft: a third of a pixel for a point is enough. */
export function paintTable(x: number, y: number, radius: number, dark: boolean, area: PlayArea) {
  const [near, far, pane, deep] = dark ? ['#232A4A', '#161B33', '#5A5F92', '#080A18'] : ['#B9CFEE', '#9DB4DA', '#DCEAFC', '#5E74A8'];
  const detail = 0.34;
  return paintImage(Math.ceil(area.width * detail), Math.ceil(area.height * detail), (canvas) => {
    canvas.scale(detail, detail);
    drawTabletop(canvas, area, { near, far, pane, shine: dark ? 0.22 : 0.5 });
    canvas.drawCircle(x + radius * 0.05, y + radius * 0.08, radius * 0.98, fill(deep, dark ? 0.75 : 0.42, radius * 0.07));
    canvas.drawCircle(x + radius * 0.012, y + radius * 0.02, radius, fill(deep, dark ? 0.7 : 0.45, radius * 0.012));
  });
}

/** It is painted as it lies, round the middle of the disc. */
export function paintNeedle(radius: number, dark: boolean, clay: Clay, pixelRatio: number) {
  const at = (far: number) => [radius * far * Math.cos(NEEDLE), radius * far * Math.sin(NEEDLE)] as const;
  const side = 1.3 * radius;
  return paintStill(
    [-0.1 * radius, -side, side + 0.1 * radius, side + 0.1 * radius],
    (canvas) => {
      const [[x0, y0], [x1, y1]] = [at(0.1), at(1.1)];
      const rod = (width: number, colour: string, opacity: number, blur: number, dx: number, dy: number) =>
        canvas.drawLine(x0 + dx, y0 + dy, x1 + dx, y1 + dy, line(colour, width, opacity, blur));
      rod(5, '#2A1740', 0.35, 3, 3, 5);
      rod(4.4, dark ? '#7A6248' : '#A8794A', 1, 0, 0, 0);
      rod(2.6, dark ? '#B39468' : '#E0B87A', 1, 0, -0.5, -0.5);
      rod(0.9, dark ? '#D8C09A' : '#FFF0CC', 0.9, 0, -0.9, -0.9);
      const body = ball(0.062);
      canvas.translate(x1, y1);
      canvas.scale(radius, radius);
      drawLit(canvas, clay, 1, [body], 1, 0);
      body.dispose();
    },
    pixelRatio,
  );
}
