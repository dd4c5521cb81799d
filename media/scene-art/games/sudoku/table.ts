import { BlurStyle, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Colour, mix } from '@/kit/numbers/colour';
import { surface } from '../../shared/wood/matter';

export type TableColours = {
  cloth: Colour;
  light: Colour;
  dark: Colour;
  /** By day light falls in through a window, at night a lamp burns. */
  by: 'window' | 'lamp';
};

/** One leaf, one long. */
const LEAF = shape('M0 0 Q.38 -.3 1 0 Q.42 .24 0 0Z');
const STEM = shape('M-20 0 Q90 -2 206 26 L206 27 Q90 2 -20 5Z');

/** The shadow of a twig that stands outside: leaves left and right, the younger the smaller. */
function drawTwig(canvas: SkCanvas, paint: SkPaint) {
  canvas.drawPath(STEM, paint);
  for (let n = 0; n < 13; n++) {
    const along = 8 + 15.5 * n;
    const long = 74 - 3.4 * n;
    canvas.save();
    canvas.translate(along, 2 + 0.0006 * along * along);
    canvas.rotate((n % 2 ? 1 : -1) * (54 - 2.6 * n) + ((n * 37) % 13) - 4, 0, 0);
    canvas.scale(long, long);
    canvas.drawPath(LEAF, paint);
    canvas.restore();
  }
}

/** What the board lies on. All is soft, so one pixel a point is enough. Painted once. */
export function paintTable({ cloth, light, dark, by }: TableColours, width: number, height: number, grain: SkImage) {
  const glass = (colour: Colour, opacity: number) => Float32Array.of(colour[0] / 255, colour[1] / 255, colour[2] / 255, opacity);
  return paintImage(Math.ceil(width), Math.ceil(height), (canvas) => {
    canvas.drawPaint(surface({ of: 'clay', pale: mix(cloth, light, 0.1), deep: mix(cloth, dark, 0.07) }, grain, { x: 0, y: 0 }));
    const paint = Skia.Paint();
    paint.setAntiAlias(true);
    if (by === 'lamp') {
      const lamp = [0.26, 0.11, 0].map((opacity) => glass(light, opacity));
      paint.setShader(
        Skia.Shader.MakeRadialGradient({ x: 0.2 * width, y: 0.1 * height }, 0.95 * height, lamp, [0, 0.4, 1], TileMode.Clamp),
      );
      canvas.drawPaint(paint);
    } else {
      // Six panes of sun, and a twig that stands outside.
      canvas.save();
      canvas.translate(0.02 * width, -0.04 * height);
      canvas.skew(-0.42, 0.16);
      paint.setColor(glass(light, 0.62));
      paint.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 7, true));
      const [wide, high] = [0.48 * width, 0.3 * height];
      for (let pane = 0; pane < 6; pane++) {
        canvas.drawRect(Skia.XYWHRect(0.26 * width + (pane % 2) * (wide + 16), Math.floor(pane / 2) * (high + 18), wide, high), paint);
      }
      canvas.restore();
      canvas.save();
      canvas.translate(1.03 * width, -0.012 * height);
      canvas.rotate(143, 0, 0);
      // One layer, so that leaves that overlap do not darken each other.
      const veil = Skia.Paint();
      veil.setAlphaf(0.34);
      veil.setImageFilter(Skia.ImageFilter.MakeBlur(3.2, 3.2, TileMode.Decal, null));
      canvas.saveLayer(veil);
      paint.setMaskFilter(null);
      paint.setColor(glass(mix(cloth, dark, 0.36), 1));
      drawTwig(canvas, paint);
      canvas.restore();
      canvas.restore();
    }
    paint.setMaskFilter(null);
    paint.setAlphaf(1);
    const corners = [0, by === 'lamp' ? 0.5 : 0.16].map((opacity) => glass(dark, opacity));
    paint.setShader(Skia.Shader.MakeRadialGradient({ x: 0.4 * width, y: 0.38 * height }, 0.8 * height, corners, [0.4, 1], TileMode.Clamp));
    canvas.drawPaint(paint);
  });
}
