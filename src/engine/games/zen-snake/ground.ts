import { FilterMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRRect, TileMode } from '@shopify/react-native-skia';
import { around, newPaint, type Stop, unsmoothed } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Look } from './colours';
import { CORNER, type Garden } from './garden';
import { type Box, EDGE, SHEET } from './sheet';

export type Ground = {
  sheet: SkImage;
  bushes: Still[];
  rings: Still[];
  sand: SkPaint;
  /** The light on sand and hedge, and the hedge's shadow. */
  light: Still;
  /** The hedge all round: its leaves, and what it stands between. */
  leaves: SkPaint;
  inner: SkRRect;
  outer: SkRRect;
  plain: SkPaint;
};

/** A part of the shipped picture, round (0, 0). */
export const cut = (image: SkImage, { x, y, width, height, fine }: Box): Still => ({
  image,
  whole: Skia.XYWHRect(x, y, width, height),
  place: Skia.XYWHRect(-width / 2 / fine, -height / 2 / fine, width / fine, height / fine),
});

/** A paint that lays a part of the picture beside itself. */
function repeated(sheet: SkImage, { x, y, width, height, fine }: Box) {
  const image = paintImage(width, height, (canvas) => canvas.drawImage(sheet, -x, -y));
  const toUnits = Skia.Matrix();
  toUnits.scale(1 / fine, 1 / fine);
  const paint = newPaint();
  paint.setShader(image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, 1, 0, toUnits));
  image.dispose(); // the paint keeps what it needs
  return paint;
}

function paintLight(canvas: SkCanvas, { width, height }: Garden, { sun, shade, glow }: Look) {
  const morning: Stop[] = [
    [0, sun, 0.2 * glow],
    [1, sun, 0],
  ];
  const corners: Stop[] = [
    [0.4, shade, 0],
    [1, shade, 0.4],
  ];
  canvas.drawPaint(around([0.1 * width, 0.06 * height], 0.8 * height, morning));
  canvas.drawPaint(around([0.42 * width, 0.42 * height], 0.8 * height, corners));
}

/** Stretches the shipped edge round the whole garden. */
function layEdge(canvas: SkCanvas, { left, top, right, bottom }: Garden, sheet: SkImage) {
  const { x, y, width, height, fine } = SHEET.edge;
  const image = paintImage(width, height, (to) => to.drawImage(sheet, -x, -y));
  const corner = (EDGE.out + EDGE.in) * fine;
  const middle = Skia.XYWHRect(corner, corner, EDGE.between * fine, EDGE.between * fine);
  const [wide, high] = [right - left + 2 * EDGE.out, bottom - top + 2 * EDGE.out];
  canvas.save();
  canvas.scale(1 / fine, 1 / fine); // its corners keep their pixels
  const place = Skia.XYWHRect((left - EDGE.out) * fine, (top - EDGE.out) * fine, wide * fine, high * fine);
  canvas.drawImageNine(image, middle, place, FilterMode.Linear);
  canvas.restore();
  image.dispose();
}

/** Leaves, rakes and shadows are shipped; what depends on the size of the window is soft, and so painted small. */
export function paintGround(garden: Garden, look: Look, sheet: SkImage): Ground {
  const { width, height, left, top, right, bottom } = garden;
  const inner = Skia.RRectXY(Skia.XYWHRect(left, top, right - left, bottom - top), CORNER, CORNER);
  const outer = Skia.RRectXY(Skia.XYWHRect(-40, -40, width + 80, height + 80), 0, 0);
  const light = paintStill(
    [0, 0, width, height],
    (canvas) => {
      layEdge(canvas, garden, sheet);
      paintLight(canvas, garden, look);
    },
    SHEET.edge.fine,
  );
  return {
    sheet,
    bushes: SHEET.bushes.map((box) => cut(sheet, box)),
    rings: SHEET.rings.map((box) => cut(sheet, box)),
    sand: repeated(sheet, SHEET.sand),
    light,
    leaves: repeated(sheet, SHEET.leaves),
    inner,
    outer,
    plain: unsmoothed(),
  };
}

export function freeGround({ light, sheet }: Ground) {
  'worklet';
  light.image.dispose();
  sheet.dispose();
}
