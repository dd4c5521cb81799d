import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { ARM, GRAMOPHONE, PETALS } from '@/engine/games/bloom/layout';
import { silhouette } from '@/engine/games/bloom/paint';
import { around, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { PETAL, SOLID } from './shaders';

/** Pixels a width. */
const SCALE = 1000;
/** Painted so many times as large and made smaller, for smooth edges. Minutes of work: each pixel is a ray. */
const FINER = 1.5;

const rays = new Map<number, SkImage>();

function cast({ left, top, width, height }: typeof ARM, arm: number) {
  const paint = newPaint();
  paint.setShader(SOLID.makeShader([left, top, FINER * SCALE, arm]));
  const size = [width, height].map((side) => Math.round(FINER * SCALE * side));
  const image = rays.get(arm) ?? paintImage(size[0], size[1], (canvas) => canvas.drawPaint(paint));
  rays.set(arm, image);
  return image;
}

/** At night under one warm lamp, at the upper left of the record. */
const lamp = ({ left, top }: typeof ARM) =>
  around(
    [(-0.25 - left) * SCALE, (-0.35 - top) * SCALE],
    1.1 * SCALE,
    [
      [0, '#D2B0A4'],
      [1, '#4C3C4C'],
    ],
    BlendMode.Modulate,
  );

const solid = (part: typeof ARM, arm: number, night = false) => ({
  width: Math.round(SCALE * part.width),
  height: Math.round(SCALE * part.height),
  quality: 80,
  draw(canvas: SkCanvas) {
    const image = cast(part, arm);
    const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
    const to = Skia.XYWHRect(0, 0, SCALE * part.width, SCALE * part.height);
    canvas.drawImageRectOptions(image, whole, to, FilterMode.Linear, MipmapMode.Linear, newPaint());
    if (night) canvas.drawPaint(lamp(part));
  },
});

export function drawPetals(canvas: SkCanvas) {
  const [width, high] = [PETALS.width * PETALS.scale, PETALS.length * PETALS.scale];
  for (let at = 0; at < PETALS.count; at++) {
    const paint = newPaint();
    paint.setShader(PETAL.makeShader([width, high, (2 * Math.PI * at) / PETALS.count]));
    canvas.save();
    canvas.translate(at * width, 0);
    canvas.drawRect(Skia.XYWHRect(0, 0, width, high), paint);
    canvas.restore();
  }
}

/** The petals, and below them smaller the shades that they throw. */
function drawFlower(canvas: SkCanvas) {
  drawPetals(canvas);
  const [wide, high] = [PETALS.count * PETALS.width * PETALS.scale, PETALS.length * PETALS.scale];
  const petals = paintImage(wide, high, drawPetals);
  const to = Skia.XYWHRect(0, high, wide * PETALS.shade, high * PETALS.shade);
  const shade = silhouette('#1E1438', 0.34);
  shade.setImageFilter(Skia.ImageFilter.MakeBlur(1.1, 1.1, TileMode.Decal, null));
  canvas.drawImageRectOptions(petals, Skia.XYWHRect(0, 0, wide, high), to, FilterMode.Linear, MipmapMode.Linear, shade);
}

export const pictures = {
  'bloom-gramophone': solid(GRAMOPHONE, 0),
  'bloom-gramophone-dark': solid(GRAMOPHONE, 0, true),
  'bloom-arm': solid(ARM, 1),
  'bloom-arm-dark': solid(ARM, 1, true),
  'bloom-petals': {
    width: PETALS.count * PETALS.width * PETALS.scale,
    height: Math.ceil(PETALS.length * PETALS.scale * (1 + PETALS.shade)),
    quality: 88,
    draw: drawFlower,
  },
};
