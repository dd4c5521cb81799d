import { ClipOp, type SkCanvas, Skia, type SkShader } from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { rng } from '@/kit/numbers/random';
import { newBanks } from '@/mini-apps/meditation/leaves-on-stream/course';
import { LEAF_COLORS } from '@/mini-apps/meditation/leaves-on-stream/leaves';
import { BANKS, BED, LEAF, PLACES, RIPPLES, ROCKS, TUFTS, WAKE } from '@/mini-apps/meditation/leaves-on-stream/pictures';
import { paintBank } from './banks';
import { paintTuft } from './grass';
import { paintLeaf } from './leaf';
import { paintBed } from './pebbles';
import * as shaders from './shaders';

type Size = { left?: number; top?: number; width: number; height: number; detail?: number };

/** A picture with places of one size, in rows. Each is painted in its own measure, and nothing beyond it. */
const sheet = (
  size: Size,
  columns: number,
  rows: number,
  quality: number,
  draw: (canvas: SkCanvas, column: number, row: number) => void,
) => {
  const { left = 0, top = 0, width, height, detail = 1 } = size;
  return {
    width: Math.round(columns * width * detail),
    height: Math.round(rows * height * detail),
    quality,
    draw(canvas: SkCanvas) {
      canvas.scale(detail, detail);
      for (let i = 0; i < columns * rows; i++) {
        const [column, row] = [i % columns, Math.floor(i / columns)];
        canvas.save();
        canvas.translate(column * width - left, row * height - top);
        canvas.clipRect(Skia.XYWHRect(left, top, width, height), ClipOp.Intersect, false);
        draw(canvas, column, row);
        canvas.restore();
      }
    },
  };
};

function paintAll(canvas: SkCanvas, shader: SkShader) {
  const paint = newPaint();
  paint.setShader(shader);
  canvas.drawPaint(paint);
}

const { rocks, tufts } = newBanks(1, 1); // rocks and grass are the same on every screen, only their places are not

export const pictures = {
  'stream-bed': sheet({ width: BED.size, height: BED.size, detail: BED.detail }, 1, 1, 78, (canvas) =>
    paintBed(canvas, BED.size, BED.detail, rng(19)),
  ),
  'stream-banks': sheet({ width: BANKS.wide, height: BANKS.long, detail: BANKS.detail }, 2, 1, 80, (canvas, i) =>
    paintBank(canvas, i ? 1 : -1),
  ),
  'stream-rocks': sheet(ROCKS, rocks.length, 1, 88, (canvas, i) => {
    const [rx, ry] = [rocks[i].width / 2, rocks[i].height / 2];
    canvas.drawOval(Skia.XYWHRect(5 - rx, 7 - ry, 2 * rx, 2 * ry), fill('#021010', 0.6, 4));
    paintAll(canvas, shaders.ROCK.makeShader([rx, ry, 9.7 * i, ROCKS.detail]));
  }),
  'stream-tufts': sheet(TUFTS, TUFTS.columns, tufts.length / TUFTS.columns, 85, (canvas, column, row) => {
    const n = row * TUFTS.columns + column;
    paintTuft(canvas, tufts[n], n);
  }),
  'stream-leaves': sheet(LEAF, LEAF_COLORS.length, 2, 88, (canvas, color, written) =>
    paintLeaf(canvas, LEAF_COLORS[color], 7.3 * color + 2, written ? 0.12 : 1),
  ),
  'stream-ripples': sheet({ width: RIPPLES, height: RIPPLES }, 1, 1, 100, (canvas) =>
    paintAll(canvas, shaders.RIPPLE.makeShader([RIPPLES])),
  ),
  'stream-places': sheet(PLACES, 1, 1, 96, (canvas) => {
    const [width, height] = [412, 780];
    canvas.scale(PLACES.width / width, PLACES.height / height);
    paintAll(canvas, shaders.PLACES.makeShader([width, height]));
  }),
  'stream-wake': sheet(WAKE, 1, 1, 96, (canvas) => paintAll(canvas, shaders.WAKE.makeShader([]))),
};
