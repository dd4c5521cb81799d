import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { across, fill, inside, mottle, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import type { PlayArea } from '@/kit/frame/area';
import { drawGround, drawPanes, type Panes } from '../../shared/strokes/table';
import { type Brush, drawBrush, paintBrush, rehearseBrush } from './brush';
import { drawSheet, LAMPS, type Lamp } from './look';
import { paintTooth } from './paper';
import type { Places } from './places';
import { COLS, ROWS } from './sheet';
import type { Easel } from './sim';

export type SheetArt = { table: SkImage; window: SkRect; tooth: SkImage; lamp: Lamp; over: SkPaint; brush: Brush };

/** The palette is a piece of wood with round corners. */
function drawWood(canvas: SkCanvas, x: number, y: number, width: number, height: number, dark: boolean) {
  const radius = height * 0.36;
  const board = (dx: number, dy: number, grow = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x + dx - grow, y + dy - grow, width + 2 * grow, height + 2 * grow), radius, radius);
  canvas.drawRRect(board(5, 9), fill(dark ? '#05070F' : '#54709F', 0.45, 9));
  canvas.drawRRect(board(1, 3), fill(dark ? '#3E2C20' : '#A97C4E'));
  const [lit, wood, deep] = dark ? ['#8C6B4D', '#77583F', '#644833'] : ['#F4D2A4', '#E9BF8C', '#DDAE78'];
  canvas.drawRRect(
    board(0, 0),
    across(
      [x, y],
      [x + width * 0.6, y + height],
      [
        [0, lit],
        [0.5, wood],
        [1, deep],
      ],
    ),
  );
  const outline = Skia.PathBuilder.Make().addRRect(board(0, 0)).detach();
  inside(canvas, outline, () => canvas.drawPaint(mottle(deep, [120, 9], 0.35, 4)));
  const rim = across(
    [x, y],
    [x, y + height],
    [
      [0, '#FFF3DC', dark ? 0.3 : 0.75],
      [0.25, '#FFF3DC', 0],
      [0.8, deep, 0],
      [1, '#7A4F28', 0.35],
    ],
  );
  rim.setStyle(1);
  rim.setStrokeWidth(2);
  canvas.drawRRect(board(1, 1, -1), rim);
}

const WINDOW: Panes = {
  from: [
    [-0.11, -0.02],
    [0.44, 0.04],
    [-0.08, 0.44],
    [0.48, 0.5],
  ],
  sides: [
    [0.5, 0.06],
    [0.16, 0.42],
  ],
};

/** A table in the light of a window, with all that lies still on it. */
function paintTable({ x, y, cell, below, palette }: Places, dark: boolean, area: PlayArea, detail: number) {
  const [near, far, pane, deep] = dark ? ['#232A4A', '#161B33', '#5A5F92', '#05070F'] : ['#BBD3F0', '#A5BEE2', '#DDEBFC', '#54709F'];
  return paintImage(Math.ceil(area.width * detail), Math.ceil(area.height * detail), (canvas) => {
    canvas.scale(detail, detail);
    drawGround(canvas, area, near, far);
    drawPanes(canvas, area, WINDOW, fill(pane, dark ? 0.2 : 0.55, 8));
    const [w, h] = [cell * COLS, cell * ROWS];
    canvas.drawRect(Skia.XYWHRect(x + 5, y + 9, w - 2, h - 3), fill(deep, dark ? 0.7 : 0.4, 9));
    canvas.drawRect(Skia.XYWHRect(x + 1, y + 2, w - 1, h), fill(deep, dark ? 0.6 : 0.5, 1.6));
    const wide = Math.min(0.97 * area.width, 560);
    drawWood(canvas, (area.width - wide) / 2, below, wide, palette, dark);
  });
}

export function paintArt(places: Places, dark: boolean, area: PlayArea, pixelRatio: number): SheetArt {
  return {
    table: paintTable(places, dark, area, Math.min(1.5, pixelRatio)),
    window: Skia.XYWHRect(0, 0, area.width, area.height),
    tooth: paintTooth(256),
    lamp: LAMPS[dark ? 'dark' : 'light'],
    over: newPaint(),
    brush: paintBrush(),
  };
}

export function freeArt({ table, tooth, brush }: SheetArt) {
  'worklet';
  brush.body.dispose();
  table.dispose();
  tooth.dispose();
}

const wholeOf = (image: SkImage) => {
  'worklet';
  return { x: 0, y: 0, width: image.width(), height: image.height() };
};

/** The table with a picture of the sheet from afar. */
export function drawFromAfar(canvas: SkCanvas, sheet: SkImage, { x, y, cell }: Places, { table, window, over }: SheetArt) {
  canvas.drawImageRect(table, wholeOf(table), window, over);
  const place = { x, y, width: COLS * cell, height: ROWS * cell };
  canvas.drawImageRectOptions(sheet, wholeOf(sheet), place, FilterMode.Linear, MipmapMode.None, over);
}

/** The table and the sheet, which change only when the water has run. */
export function drawTable(canvas: SkCanvas, easel: Easel, { table, window, tooth, lamp, over }: SheetArt) {
  'worklet';
  canvas.drawImageRect(table, wholeOf(table), window, over);
  if (easel.now) drawSheet(canvas, easel.now.seen, tooth, easel, lamp);
}

/** What lies over the sheet. It has a canvas of its own, so that a brush follows its finger at every frame for little. */
export function drawEasel(canvas: SkCanvas, easel: Easel, _area: unknown, { over, brush }: SheetArt) {
  'worklet';
  const { sketch, x, y, cell, hands } = easel;
  if (sketch) canvas.drawImageRect(sketch, wholeOf(sketch), { x, y, width: COLS * cell, height: ROWS * cell }, over);
  for (const hand of hands) if (hand.tool !== 'salt') drawBrush(canvas, brush, hand, easel);
  if (easel.steps === 0 && !hands.length) rehearseBrush(canvas, brush);
}
