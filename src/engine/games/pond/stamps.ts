import {
  BlendMode,
  FilterMode,
  MipmapMode,
  PaintStyle,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Colour, hex, mix, rgba } from '@/kit/numbers/colour';

/** A small picture that is painted once and then drawn at any size: gradients and petals are too dear to work out in each frame. */
export type Stamp = { picture: SkImage; whole: SkRect };

const UNIT = Skia.XYWHRect(-1, -1, 2, 2);

/** Draws a stamp with its middle at 0, reaching `radius` to each side. */
export function drawStamp(canvas: SkCanvas, { picture, whole }: Stamp, radius: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.scale(radius, radius);
  canvas.drawImageRectOptions(picture, whole, UNIT, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

/** The canvas of a stamp goes from -1 to 1. */
function newStamp(pixels: number, draw: (canvas: SkCanvas) => void): Stamp {
  const picture = paintImage(pixels, pixels, (canvas) => {
    canvas.scale(pixels / 2, pixels / 2);
    canvas.translate(1, 1);
    draw(canvas);
  });
  return { picture, whole: Skia.XYWHRect(0, 0, pixels, pixels) };
}

/** The still water, from the top of the screen to its bottom. */
export function paintWater(depths: readonly Colour[], width: number, height: number) {
  const paint = newPaint(BlendMode.Src);
  const colours = depths.map((colour) => Skia.Color(hex(colour)));
  paint.setDither(true);
  paint.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: 0 }, { x: 0, y: height }, colours, null, TileMode.Clamp));
  return paintImage(Math.ceil(width), Math.ceil(height), (canvas) => canvas.drawPaint(paint));
}

/** A spot that falls off as softly as light does. */
export function paintSpot(colour: Colour, middle: number) {
  const paint = newPaint(BlendMode.Src);
  const colours = [1, 0.7, 0.3, 0.08, 0].map((part) => Skia.Color(rgba(colour, part * middle)));
  paint.setShader(Skia.Shader.MakeRadialGradient({ x: 0, y: 0 }, 1, colours, [0, 0.18, 0.4, 0.65, 1], TileMode.Clamp));
  return newStamp(160, (canvas) => canvas.drawPaint(paint));
}

/** A ring of petals. A flower is three of them, one on the other, which turn and spread as it opens. */
export type Petals = {
  stamp: Stamp;
  /** How far it reaches while the flower is closed and when it is open, as a part of the flower's size. */
  closed: number;
  open: number;
  /** How far it is turned while closed, in degrees. */
  turn: number;
};

const RINGS = [
  { count: 9, width: 0.3, root: 0.1, tip: 0.8, closed: 0.5, open: 1, turn: 0 },
  { count: 8, width: 0.34, root: 0.25, tip: 0.95, closed: 0.42, open: 0.76, turn: 18 },
  { count: 6, width: 0.42, root: 0.3, tip: 1, closed: 0.34, open: 0.5, turn: 40 },
];

const WIDEST_FLOWER = 90;
const STAMENS = 9;

export function paintPetals([heart, tips]: readonly [Colour, Colour], pixelRatio: number): Petals[] {
  return RINGS.map(({ count, width, root, tip, ...ring }, i) => {
    const petal = Skia.Path.MakeFromSVGString(`M0 0 C${width} -0.3 ${width} -0.78 0 -0.98 C${-width} -0.78 ${-width} -0.3 0 0Z`);
    const fill = newPaint(BlendMode.SrcOver);
    const colours = [rgba(mix(heart, tips, root), 0.95), rgba(mix(heart, tips, tip), 0.94)].map((colour) => Skia.Color(colour));
    fill.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: -0.35 }, { x: 0, y: -0.95 }, colours, null, TileMode.Clamp));
    const edge = newPaint(BlendMode.SrcOver);
    edge.setStyle(PaintStyle.Stroke);
    edge.setStrokeWidth(0.018);
    edge.setColor(Skia.Color(rgba(heart, 0.4)));
    const stamen = newPaint(BlendMode.SrcOver);
    stamen.setColor(Skia.Color(hex(tips)));

    const stamp = newStamp(Math.round(WIDEST_FLOWER * pixelRatio), (canvas) => {
      for (let n = 0; petal && n < count; n++) {
        canvas.drawPath(petal, fill);
        canvas.drawPath(petal, edge);
        canvas.rotate(360 / count, 0, 0);
      }
      const innermost = i === RINGS.length - 1;
      for (let n = 0; innermost && n < STAMENS; n++) {
        canvas.drawCircle(0, -0.26, 0.05, stamen);
        canvas.rotate(360 / STAMENS, 0, 0);
      }
    });
    return { ...ring, stamp };
  });
}
