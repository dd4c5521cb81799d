import {
  BlurStyle,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRRect,
  TileMode,
} from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, type Stop, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Look } from './colours';
import { CORNER, type Garden } from './garden';
import { type Box, FINE, SHEET } from './sheet';

/** A part of the shipped picture, and where it stands round (0, 0). */
export type Piece = { from: SkRect; to: SkRect };

export type Ground = {
  sheet: SkImage;
  bushes: Piece[];
  rings: Piece[];
  sand: SkPaint;
  /** The light on the sand, and the shadow of the hedge. */
  light: Still;
  /** The hedge all round: its leaves, the light on them, and what it stands between. */
  leaves: SkPaint;
  rim: SkPaint;
  inner: SkRRect;
  outer: SkRRect;
  plain: SkPaint;
};

const piece = ({ x, y, width, height }: Box): Piece => ({
  from: Skia.XYWHRect(x * FINE, y * FINE, width * FINE, height * FINE),
  to: Skia.XYWHRect(-width / 2, -height / 2, width, height),
});

/** A paint that lays an image beside itself, and takes it over. */
function laying(image: SkImage, detail: number, tiles: TileMode) {
  const toUnits = Skia.Matrix();
  toUnits.scale(1 / detail, 1 / detail);
  const paint = newPaint();
  paint.setShader(image.makeShaderOptions(tiles, tiles, 1, 0, toUnits));
  image.dispose(); // the paint keeps what it needs
  return paint;
}

const repeated = (sheet: SkImage, { x, y, width, height }: Box) =>
  laying(
    paintImage(width * FINE, height * FINE, (canvas) => canvas.drawImage(sheet, -x * FINE, -y * FINE)),
    FINE,
    TileMode.Repeat,
  );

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

/** It is as high as a bush, so its shadow lies on the sand to the right and below. */
function paintShadow(canvas: SkCanvas, inner: SkRRect, outer: SkRRect, { shade }: Look) {
  canvas.save();
  canvas.translate(3, 4);
  canvas.drawDRRect(outer, inner, fill(shade, 0.42, 2.5));
  canvas.translate(4, 6);
  canvas.drawDRRect(outer, inner, fill(shade, 0.34, 7));
  canvas.restore();
}

/** Clipped flat on top, round at the edge: bright where it faces the sun. */
function paintRim(canvas: SkCanvas, inner: SkRRect, { left, top, right, bottom }: Garden, { sun, shade, glow }: Look) {
  canvas.save();
  canvas.translate(-3.5, -4.5);
  canvas.drawRRect(inner, line(shade, 12, 0.75, 3.5));
  canvas.translate(6.5, 8.5);
  const bright = across(
    [left, top],
    [right, bottom],
    [
      [0.35, sun, 0],
      [0.75, sun, 0.34 * glow],
    ],
  );
  bright.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 2, true));
  canvas.drawRRect(inner, stroke(bright, 5));
  canvas.restore();
}

/** Leaves and rakes are shipped; what depends on the size of the window is soft, and so painted small. */
export function paintGround(garden: Garden, look: Look, sheet: SkImage): Ground {
  const { width, height, left, top, right, bottom } = garden;
  const inner = Skia.RRectXY(Skia.XYWHRect(left, top, right - left, bottom - top), CORNER, CORNER);
  const outer = Skia.RRectXY(Skia.XYWHRect(-40, -40, width + 80, height + 80), 0, 0);
  const small = 0.45;
  const soft = (paint: (canvas: SkCanvas) => void) =>
    paintStill(
      [0, 0, width, height],
      (canvas) => {
        paint(canvas);
        paintLight(canvas, garden, look);
      },
      small,
    );
  return {
    sheet,
    bushes: SHEET.bushes.map(piece),
    rings: SHEET.rings.map(piece),
    sand: repeated(sheet, SHEET.sand),
    light: soft((canvas) => paintShadow(canvas, inner, outer, look)),
    leaves: repeated(sheet, SHEET.leaves),
    rim: laying(soft((canvas) => paintRim(canvas, inner, garden, look)).image, small, TileMode.Clamp),
    inner,
    outer,
    plain: newPaint(),
  };
}

export function freeGround({ light, sheet }: Ground) {
  'worklet';
  light.image.dispose();
  sheet.dispose();
}
