import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { across, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type SceneId, sceneArt } from '@/kit/look/art';
import { rng } from '@/kit/numbers/random';
import { VIEW } from '@/mini-apps/sleep/cozy-window/pictures';
import { box } from './sheet';
import { imageOf } from './surfaces';

const { width, height, detail } = VIEW;

/** What shines outside: lamps and windows, or the moon between the trees. Colour matrices. */
const SHINE = {
  lamps: [3.4, 0.9, 0, 0, -2.3, 2.2, 1.2, 0, 0, -1.86, 0.9, 1.2, 0, 0, -1.2, 0, 0, 0, 1, 0],
  moon: [0.5, 0.6, 0, 0, -0.56, 0.6, 0.8, 0, 0, -0.7, 0.6, 1, 0, 0, -0.78, 0, 0, 0, 1, 0],
};
const INVERTED = [-1, 0, 0, 0, 1, 0, -1, 0, 0, 1, 0, 0, -1, 0, 1, 0, 0, 0, 1, 0];

/** Blurs look past the edge of the glass. */
const BEYOND = box(-150, -150, width + 300, height + 300);

/** Mirrored at its edges: a blur would mix in the nothing around it. */
function photograph(canvas: SkCanvas, photo: SkImage, blur: number, paint = newPaint()) {
  const scale = Math.max((width + 20) / photo.width(), (height + 20) / photo.height());
  const place = Skia.Matrix();
  place.translate((width - photo.width() * scale) / 2, (height - photo.height() * scale) / 2);
  place.scale(scale, scale);
  paint.setShader(photo.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.Linear, place));
  paint.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, TileMode.Clamp, null));
  canvas.drawRect(BEYOND, paint);
}

const filtered = (paint: SkPaint, matrix: number[]) => {
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix(matrix));
  return paint;
};

/** Turns a picture, of the day or of the evening, into a rainy night. */
function night(canvas: SkCanvas, photo: SkImage, shine: keyof typeof SHINE, blur: number, sky = '#28306A', dark = 0.35) {
  canvas.drawRect(BEYOND, fill('#141A3A'));
  photograph(canvas, photo, blur);
  const blue = fill(sky, 0.94);
  blue.setBlendMode(BlendMode.Multiply);
  canvas.drawRect(BEYOND, blue);
  canvas.drawRect(BEYOND, fill('#0A0C22', dark));
  shineOn(canvas, photo, shine, Math.min(blur, 7));
}

/** By night only lamps and windows keep their colour: what is brighter than its surroundings. A bright sky is not. */
function shineOn(canvas: SkCanvas, photo: SkImage, shine: keyof typeof SHINE, blur: number) {
  canvas.saveLayer(filtered(newPaint(BlendMode.Plus), SHINE[shine]));
  photograph(canvas, photo, blur);
  photograph(canvas, photo, 46, filtered(fill('#FFFFFF', 0.5), INVERTED));
  canvas.restore();
}

/** Mist is water: thousands of beads, larger towards the bottom, and pale runs where some have already gone down. */
function paintBeads(canvas: SkCanvas) {
  const rand = rng(3);
  for (let i = 0; i < 16; i++) {
    const [x, top, bend] = [rand() * width, rand() ** 0.6 * height, (rand() - 0.5) * 6];
    const run = `M${x} ${top}q${bend} ${0.05 * height} ${0.4 * bend} ${0.1 * height}t${-0.6 * bend} ${0.09 * height}t${0.5 * bend} ${(0.04 + 0.2 * rand()) * height}`;
    canvas.drawPath(shape(run), line('#0E1430', 1.2 + 1.6 * rand(), 0.1, 0.5));
  }
  const [dark, pale] = [fill('#0A1030', 0.14), fill('#F2F6FF', 0.13)];
  for (let i = 0; i < 1500; i++) {
    const [x, y] = [rand() * width, rand() ** 0.75 * height];
    const r = 0.35 + 0.75 * rand() ** 3;
    canvas.drawCircle(x, y, r, dark);
    canvas.drawCircle(x - 0.2 * r, y + 0.35 * r, 0.6 * r, pale);
  }
}

const FOG = [
  [0, '#C9D2E6', 0.16],
  [0.6, '#CFD6E8', 0.22],
  [1, '#D9DEEA', 0.34],
] as const;

/** The mist spreads the light of each lamp. */
function misted(canvas: SkCanvas, photo: SkImage, shine: keyof typeof SHINE) {
  const spread = newPaint();
  spread.setImageFilter(Skia.ImageFilter.MakeBlur(8, 8, TileMode.Clamp, null));
  canvas.saveLayer(spread);
  night(canvas, photo, shine, 13);
  shineOn(canvas, photo, shine, 3);
  canvas.restore();
  canvas.drawPaint(across([0, 0], [0, height], FOG));
  paintBeads(canvas);
}

/** What one sees outside, on the left through clear glass and on the right through mist. */
export function view(scene: SceneId, shine: keyof typeof SHINE) {
  const [columns, rows] = [Math.ceil(width * detail), Math.ceil(height * detail)];
  return {
    width: 2 * columns,
    height: rows,
    draw(canvas: SkCanvas) {
      const photo = imageOf(sceneArt[scene]);
      const sides = [(side: SkCanvas) => night(side, photo, shine, 0.6, '#505C94', 0.16), (side: SkCanvas) => misted(side, photo, shine)];
      for (const [i, paint] of sides.entries()) {
        const image = paintImage(columns, rows, (side) => {
          side.scale(detail, detail);
          paint(side);
        });
        canvas.drawImage(image, i * columns, 0);
      }
    },
  };
}
