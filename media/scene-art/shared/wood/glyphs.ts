import { BlendMode, BlurStyle, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, type SkTypeface } from '@shopify/react-native-skia';
import { paintImage } from '@/kit/canvas/paint';
import { textWidth } from '@/kit/canvas/textWidth';
import { type Colour, luminance } from '@/kit/numbers/colour';

/** What stands on a tile, and in which colour it is inlaid. */
type Glyph = { text: string; ink: Colour };

const COLUMNS = 8;

/** Digits and letters pressed into the tile and filled with colour: the upper left edge throws a shadow in, the lower right one shines. */
export function paintGlyphs(glyphs: readonly Glyph[], side: number, height: number, typeface: SkTypeface, pixelRatio: number): SkImage {
  const size = Math.ceil(side * pixelRatio);
  const depth = Math.max(0.45, 0.022 * height);
  const paint = (colour: readonly number[], opacity: number, blur = 0) => {
    const made = Skia.Paint();
    made.setAntiAlias(true);
    made.setColor(Float32Array.of(colour[0] / 255, colour[1] / 255, colour[2] / 255, opacity));
    if (blur) made.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
    return made;
  };
  const brink = paint([20, 10, 12], 0.3, 0.3 * depth);
  /** Pale inlays are filled almost to the brim: deep ones would look printed twice. */
  const fills = [false, true].map((pale) => ({
    shine: paint([255, 248, 232], pale ? 0.2 : 0.6, 0.3 * depth),
    dark: paint([40, 16, 14], pale ? 0.34 : 0.62),
    deep: depth * (pale ? 0.6 : 1),
  }));
  const clear = paint([0, 0, 0], 1, 0.9 * depth);
  clear.setBlendMode(BlendMode.DstOut);
  const within = Skia.Paint();
  within.setBlendMode(BlendMode.SrcATop);

  return paintImage(size * Math.min(COLUMNS, glyphs.length), size * Math.ceil(glyphs.length / COLUMNS), (canvas) => {
    glyphs.forEach(({ text, ink }, n) => {
      const { shine, dark, deep } = fills[luminance(ink) > 0.4 ? 1 : 0];
      const write = newWriter(canvas, text, side, height, typeface);
      canvas.save();
      canvas.translate((n % COLUMNS) * size, Math.floor(n / COLUMNS) * size);
      canvas.scale(pixelRatio, pixelRatio);
      canvas.clipRect(Skia.XYWHRect(0, 0, side, side), ClipOp.Intersect, false);
      write(1.1 * deep, 1.3 * deep, shine);
      write(-0.5 * deep, -0.6 * deep, brink);
      canvas.saveLayer();
      write(0, 0, paint(ink, 1));
      canvas.saveLayer(within);
      canvas.drawPaint(dark);
      write(1.3 * deep, 1.7 * deep, clear);
      canvas.restore();
      canvas.restore();
      canvas.restore();
    });
  });
}

/** Writes a text in the middle of a tile; long numbers become smaller. */
function newWriter(canvas: SkCanvas, text: string, side: number, height: number, typeface: SkTypeface) {
  const widthAt = (size: number) => textWidth(Skia.Font(typeface, size), text);
  const size = Math.min(height, (height * 0.78 * side) / widthAt(height));
  const font = Skia.Font(typeface, size);
  const left = (side - widthAt(size)) / 2;
  const base = side / 2 + 0.36 * size;
  return (x: number, y: number, paint: SkPaint) => canvas.drawText(text, left + x, base + y, paint, font);
}
