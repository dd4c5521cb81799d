import { readFileSync } from 'node:fs';
import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { GRID, KNOBS, knobX, PICTURE, SCALE, SIDE, UPRIGHT } from '@/engine/games/tone-matrix/layout';
import { fill, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { SOLIDS } from './shaders';

/** Painted so many times as large and made smaller, for smooth edges. */
const FINER = 1.5;

const LAMPS = { none: [0, 0, 0], often: [0.55, 0.97, 0.95], seldom: [1, 0.85, 0.4] } as const;
type Lamp = (typeof LAMPS)[keyof typeof LAMPS];
type Box = { left: number; top: number; width: number; height: number };

type Look = { night: boolean; scale: number; down?: number; lamp?: Lamp };

function cast(solid: keyof typeof SOLIDS, { left, top, width, height }: Box, { night, scale, down = 0, lamp = LAMPS.none }: Look) {
  const paint = newPaint();
  const fine = FINER * scale;
  paint.setShader(SOLIDS[solid].makeShader([left, top, fine, night ? 1 : 0, down, ...lamp]));
  return paintImage(Math.round(fine * width), Math.round(fine * height), (canvas) => canvas.drawPaint(paint));
}

function lay(canvas: SkCanvas, image: SkImage, x: number, y: number, width: number, height: number) {
  const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
  canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(x, y, width, height), FilterMode.Linear, MipmapMode.Linear, newPaint());
}

const CELL = { left: -GRID.pitch / 2, top: -GRID.pitch / 2, width: GRID.pitch, height: GRID.pitch };
const ROW = { left: -0.09, top: -0.13, width: 2 * KNOBS.apart + 0.194, height: 0.25 };

const FACE = require.resolve('@expo-google-fonts/manrope/700Bold/Manrope_700Bold.ttf');
const WORDS = ['pace', 'tone', 'echo'];

function print(canvas: SkCanvas, night: boolean) {
  const typeface = Skia.Typeface.MakeFreeTypeFaceFromData(Skia.Data.fromBytes(new Uint8Array(readFileSync(FACE)))) ?? undefined;
  const font = Skia.Font(typeface, 31); // in thousandths: letters are measured in whole points
  canvas.save();
  canvas.scale(0.001, 0.001);
  font.setSubpixel(true);
  const ink = fill(night ? '#A6ABDA' : '#565A96');
  WORDS.forEach((word, knob) => {
    const wide = font.getGlyphWidths(font.getGlyphIDs(word)).reduce((sum, one) => sum + one, 0);
    canvas.drawText(word, 1000 * knobX(knob) - wide / 2, 302, ink, font);
  });
  canvas.restore();
}

export const plate = (night: boolean, scale: number = SCALE) => ({
  width: Math.round(scale * PICTURE.width),
  height: Math.round(scale * PICTURE.height),
  quality: 82,
  draw(canvas: SkCanvas) {
    canvas.scale(scale, scale);
    canvas.translate(-PICTURE.left, -PICTURE.top);
    lay(canvas, cast('plate', PICTURE, { night, scale }), PICTURE.left, PICTURE.top, PICTURE.width, PICTURE.height);
    const knobs = cast('knobs', ROW, { night, scale });
    // Turning things are placed by the middle of their tops.
    lay(canvas, knobs, KNOBS.x + ROW.left, KNOBS.y + KNOBS.height * UPRIGHT + ROW.top, ROW.width, ROW.height);
    print(canvas, night);
    canvas.saveLayer();
    const square = cast('squares', CELL, { night, scale });
    for (let at = 0; at < SIDE * SIDE; at++) {
      lay(canvas, square, GRID.x + (at % SIDE) * GRID.pitch, GRID.y + Math.floor(at / SIDE) * GRID.pitch, GRID.pitch, GRID.pitch);
    }
    // Their shades end softly on the plate.
    canvas.saveLayer(newPaint(BlendMode.DstIn));
    const wide = SIDE * GRID.pitch - 0.009;
    canvas.drawRect(Skia.XYWHRect(GRID.x + 0.0045, GRID.y + 0.0045, wide, wide), fill('#FFFFFF', 1, 0.0022));
    canvas.restore();
    canvas.restore();
  },
});

/** Squares side by side: dark, lit at each round, lit now and then; each as it stands, then pressed down. */
export const squares = (night: boolean) => {
  const side = Math.round(SCALE * GRID.pitch);
  return {
    width: 6 * side,
    height: side,
    quality: 88,
    draw(canvas: SkCanvas) {
      Object.values(LAMPS).forEach((lamp, at) => {
        for (const down of [0, 1]) {
          lay(canvas, cast('squares', CELL, { night, scale: SCALE, down, lamp }), (2 * at + down) * side, 0, side, side);
        }
      });
    },
  };
};

export const pictures = {
  'tone-matrix-plate': plate(false),
  'tone-matrix-plate-dark': plate(true),
  'tone-matrix-squares': squares(false),
  'tone-matrix-squares-dark': squares(true),
};
