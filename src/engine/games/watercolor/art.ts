import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { across, evenly, fill, inside, line, mottle, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import { drawTabletop } from '../../shared/rooms/tables';
import type { Looks } from '../../shared/stage/useToy';
import { type Brush, drawBrush, paintBrush, rehearseBrush } from './brush';
import { drawSheet, LAMPS, type Lamp } from './look';
import { paintTooth } from './paper';
import type { Places } from './places';
import { COLS, ROWS } from './sheet';
import { type Easel, placeOfSheet } from './sim';

export type SheetArt = {
  table: SkImage;
  wall: SkImage;
  window: SkRect;
  tooth: SkImage;
  lamp: Lamp;
  over: SkPaint;
  brush: Brush;
  line: SkPaint;
  peg: Still;
  shade: Still;
};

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

/** A table in the light of a window, with all that lies still on it; without `things` it is a wall. */
function paintTable({ x, y, cell, below, palette }: Places, dark: boolean, area: PlayArea, detail: number, things = true) {
  const [near, far, pane, deep] = dark ? ['#232A4A', '#161B33', '#5A5F92', '#05070F'] : ['#BBD3F0', '#A5BEE2', '#DDEBFC', '#54709F'];
  return paintImage(Math.ceil(area.width * detail), Math.ceil(area.height * detail), (canvas) => {
    canvas.scale(detail, detail);
    drawTabletop(canvas, area, { near, far, pane, shine: dark ? 0.2 : 0.55 });
    if (!things) return;
    const [w, h] = [cell * COLS, cell * ROWS];
    canvas.drawRect(Skia.XYWHRect(x + 5, y + 9, w - 2, h - 3), fill(deep, dark ? 0.7 : 0.4, 9));
    canvas.drawRect(Skia.XYWHRect(x + 1, y + 2, w - 1, h), fill(deep, dark ? 0.6 : 0.5, 1.6));
    const wide = Math.min(0.97 * area.width, 560);
    drawWood(canvas, (area.width - wide) / 2, below, wide, palette, dark);
  });
}

/** A clothes peg, seen from the front: it holds at (0, 0). */
const paintPeg = (dark: boolean) =>
  paintStill(
    [-8, -20, 18, 44],
    (canvas) => {
      const wood = dark ? ['#C09468', '#8C6440'] : ['#F2D3A6', '#CE9C66'];
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-4, -15, 11, 34), 3, 3), fill('#0B1430', 0.3, 2));
      for (const side of [-1, 1]) {
        const half = Skia.RRectXY(Skia.XYWHRect(side < 0 ? -5.4 : 0.4, -17, 5, 34), 2, 2);
        canvas.drawRRect(half, across([-6, 0], [6, 0], evenly(wood)));
      }
      canvas.drawLine(-5.5, -4, 5.5, -4, line('#8892A6', 1.8));
      canvas.drawLine(-5.5, -5, 5.5, -5, line('#E9EEF8', 0.6));
    },
    3,
  );

export function paintArt(places: Places, { dark, area, pixelRatio }: Looks): SheetArt {
  return {
    table: paintTable(places, dark, area, Math.min(1.5, pixelRatio)),
    wall: paintTable(places, dark, area, 0.4, false),
    line: line(dark ? '#B9A88E' : '#8D7A62', 1.6),
    peg: paintPeg(dark),
    // Of a sheet that is 1 wide and high.
    shade: paintStill(
      [-0.1, -0.1, 1.2, 1.2],
      (canvas) => canvas.drawRect(Skia.XYWHRect(0, 0, 1, 1), fill(dark ? '#05070F' : '#3E5A8C', 0.5, 0.022)),
      120,
    ),
    window: Skia.XYWHRect(0, 0, area.width, area.height),
    tooth: paintTooth(256),
    lamp: LAMPS[dark ? 'dark' : 'light'],
    over: newPaint(),
    brush: paintBrush(),
  };
}

export function freeArt({ table, wall, tooth, brush, peg, shade }: SheetArt) {
  'worklet';
  for (const image of [brush.body, wall, peg.image, shade.image]) image.dispose();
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

/** The line from wall to wall, and the sheets that hang there already. */
function drawLineUp(canvas: SkCanvas, easel: Easel, art: SheetArt, width: number) {
  'worklet';
  const { up, beside, line, sag } = easel;
  const { wall, window, over, shade, peg } = art;
  const [wide, high] = [line.cell * COLS, line.cell * ROWS];
  const there = smoothstep(0, 0.7, up);
  over.setAlphaf(there);
  canvas.drawImageRect(wall, wholeOf(wall), window, over);
  art.line.setAlphaf(there);
  const low = line.y - 6 + sag.at;
  const [left, right] = [line.x + 0.14 * wide, line.x + 0.86 * wide];
  canvas.drawLine(-20, line.y - 24, left, low, art.line);
  canvas.drawLine(left, low, right, low, art.line);
  canvas.drawLine(right, low, width + 20, line.y - 24, art.line);
  beside.forEach((image, n) => {
    const side = n % 2 ? 1 : -1;
    const x = line.x + side * (wide + 22);
    const y = line.y - 10 + 0.4 * sag.at;
    over.setAlphaf(0.7 * there);
    canvas.drawImageRect(
      shade.image,
      shade.whole,
      { x: x - 0.1 * wide + 5, y: y - 0.1 * high + 8, width: 1.2 * wide, height: 1.2 * high },
      over,
    );
    over.setAlphaf(there);
    canvas.drawImageRectOptions(image, wholeOf(image), { x, y, width: wide, height: high }, FilterMode.Linear, MipmapMode.None, over);
    drawStamp(canvas, peg, x + (side < 0 ? 0.86 : 0.14) * wide, y, 1, over);
  });
}

/** The table and the sheet, which change only when the water has run; or the sheet on its line. */
export function drawTable(canvas: SkCanvas, easel: Easel, { width }: PlayArea, art: SheetArt) {
  'worklet';
  const { table, window, tooth, lamp, over, shade, peg } = art;
  const { up, now } = easel;
  over.setAlphaf(1);
  if (up < 0.7) canvas.drawImageRect(table, wholeOf(table), window, over);
  const place = placeOfSheet(easel);
  const [wide, high] = [place.cell * COLS, place.cell * ROWS];
  if (up > 0) {
    drawLineUp(canvas, easel, art, width);
    const far = 1 + 2.4 * Math.sin(Math.PI * up);
    over.setAlphaf(0.7 * Math.min(1, 4 * up));
    const at = { x: place.x - 0.1 * wide + 5 * far, y: place.y - 0.1 * high + 8 * far, width: 1.2 * wide, height: 1.2 * high };
    canvas.drawImageRect(shade.image, shade.whole, at, over);
    over.setAlphaf(1);
  }
  if (now) drawSheet(canvas, now.seen, tooth, place, lamp);
  const pinned = smoothstep(0.9, 1, up);
  if (pinned === 0) return;
  over.setAlphaf(pinned);
  for (const share of [0.14, 0.86]) drawStamp(canvas, peg, place.x + share * wide, place.y - 12 * (1 - pinned), 1, over);
  over.setAlphaf(1);
}

/** What lies over the sheet. It has a canvas of its own, so that a brush follows its finger at every frame for little. */
export function drawEasel(canvas: SkCanvas, easel: Easel, _area: unknown, { over, brush }: SheetArt) {
  'worklet';
  const { sketch, hands } = easel;
  const { x, y, cell } = placeOfSheet(easel);
  if (sketch) canvas.drawImageRect(sketch, wholeOf(sketch), { x, y, width: COLS * cell, height: ROWS * cell }, over);
  for (const hand of hands) if (hand.tool !== 'salt') drawBrush(canvas, brush, hand, easel);
  if (easel.steps === 0 && !hands.length) rehearseBrush(canvas, brush);
}
