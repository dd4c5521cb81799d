import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { type Cell, GLOW_SHEET, ROOM_SHEET, SMOKE, THINGS_SHEET } from '@/mini-apps/sleep/fireplace/pictures';
import { paintBed } from './bed';
import { paintRoom } from './room';
import { paintSmoke } from './smoke';
import { paintAndiron, paintBar, paintCandle, paintFlame } from './things';
import { paintLog } from './wood';

const sized = ({ width, height }: { width: number; height: number }, quality: number, draw: (canvas: SkCanvas) => void) => ({
  ...{ width, height, quality, draw },
});

/** Paints each picture of a sheet into its cell. A name may end with a number. */
function fillSheet(canvas: SkCanvas, cells: Record<string, Cell>, detail: number, paint: Record<string, (n: number, cell: Cell) => void>) {
  for (const [name, cell] of Object.entries(cells)) {
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(cell.x, cell.y, cell.width, cell.height), ClipOp.Intersect, false);
    canvas.translate(cell.x, cell.y);
    if (!/^(log|charcoal|vein|belly)/.test(name)) canvas.scale(detail, detail);
    paint[name.replace(/\d+$/, '')](Number(name.match(/\d+$/)), cell);
    canvas.restore();
  }
}

function paintThings(canvas: SkCanvas) {
  fillSheet(canvas, THINGS_SHEET.cells, THINGS_SHEET.detail, {
    log: (look, { width, height }) => paintLog(canvas, width, height, look, 0),
    charcoal: (look, { width, height }) => paintLog(canvas, width, height, look, 1),
    black: () => paintBed(canvas, 'black'),
    ash: () => paintBed(canvas, 'ash'),
    andiron: () => paintAndiron(canvas),
    bar: () => paintBar(canvas),
    flame: () => paintFlame(canvas),
    candle: (candle) => paintCandle(canvas, candle, 0),
    shine: (candle) => paintCandle(canvas, candle, 1),
  });
}

function paintGlows(canvas: SkCanvas) {
  fillSheet(canvas, GLOW_SHEET.cells, GLOW_SHEET.detail, {
    vein: (look, { width, height }) => paintLog(canvas, width, height, look, 2),
    belly: (look, { width, height }) => paintLog(canvas, width, height, look, 3),
    bed: (group) => paintBed(canvas, group),
  });
}

export const pictures = {
  'fire-room': sized(ROOM_SHEET, 84, (canvas) => paintRoom(canvas, 0)),
  'fire-light': sized(ROOM_SHEET, 84, (canvas) => paintRoom(canvas, 1)),
  'fire-things': sized(THINGS_SHEET, 90, paintThings),
  'fire-glow': sized(GLOW_SHEET, 92, paintGlows),
  // It is no colour: it is kept as it is.
  'fire-smoke': sized({ width: SMOKE.pixels, height: SMOKE.pixels }, 100, paintSmoke),
};
