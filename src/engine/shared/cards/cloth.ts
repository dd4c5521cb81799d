import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, fill, inside, line, newPaint, shape, tint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { CARD_HEIGHT, CORNER } from './sheet';
import { suitAt } from './suits';

const NIGHT: Colour = [14, 18, 26];
/** What a lamp at night leaves of a colour. */
const LAMPLIT = 0.4;

/** A thing's colour by day or by lamplight. */
export function litBy(dark: boolean, ink: string): Colour {
  const [red, green, blue] = channels(ink);
  return dark ? [red * LAMPLIT, green * LAMPLIT, blue * LAMPLIT + 6] : [red, green, blue];
}

/** A table's far edge is a wide bow, highest in the middle: so much it falls towards the sides, as a part of the width. */
const BOW = 0.06;

function edgeOf(width: number, rim: number) {
  const low = rim + width * BOW + 8;
  return `M-20 ${low}Q${width / 2} ${rim - width * BOW} ${width + 20} ${low}`;
}

/** How far down the brass is at a place along it: it bows. */
export function rimAt(width: number, rim: number, x: number) {
  'worklet';
  const part = (x + 20) / (width + 40);
  const low = rim + width * BOW + 8;
  return low - 2 * part * (1 - part) * (2 * width * BOW + 8);
}

/** Its far side lies `rim` below the top of the window, behind it is the wall. */
export type Cloth = { ink: string; rim: number };

/** Pixels a point for its lights. */
const SOFT = 0.25;

/** The cloth from edge to edge. It is soft: its lights are painted small, and one pixel a point is enough for the rest. */
export async function paintCloth({ width, height }: PlayArea, { ink, rim }: Cloth, dark: boolean) {
  const colour = litBy(dark, ink);
  const wall = mix(colour, dark ? NIGHT : [60, 50, 52], dark ? 0.45 : 0.2);
  const whole = [0, 0, width, height] as const;
  const felt = await loadImage(artPictures['card-felt']);
  const lights = paintStill(
    whole,
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [width, rim * 1.6],
          [
            [0, mix(wall, WHITE, 0.1)],
            [1, mix(wall, NIGHT, 0.22)],
          ],
        ),
      );
      inside(canvas, shape(`${edgeOf(width, rim)}V${height + 20}H-20Z`), () => {
        canvas.drawPaint(
          across(
            [width * 0.1, rim],
            [width * 0.9, height],
            [
              [0, mix(colour, WHITE, 0.1)],
              [0.45, colour],
              [1, mix(colour, NIGHT, 0.3)],
            ],
          ),
        );
        // The lamp hangs to the upper left.
        canvas.drawPaint(
          around([width * 0.36, height * 0.34], height * 0.62, [
            [0, [255, 232, 186], dark ? 0.13 : 0.11],
            [1, [255, 232, 186], 0],
          ]),
        );
      });
    },
    SOFT,
  );
  const large = Skia.Matrix();
  large.scale(1 / SOFT, 1 / SOFT);
  const light = lights.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, large);
  const weave = felt.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Nearest, MipmapMode.None);
  const faint = Skia.Shader.MakeColor(tint(NIGHT, dark ? 0.16 : 0.27));
  // In one go: a whole window takes long to fill.
  const woven = newPaint();
  woven.setShader(Skia.Shader.MakeBlend(BlendMode.SoftLight, light, Skia.Shader.MakeBlend(BlendMode.DstIn, weave, faint)));
  const cloth = paintStill(whole, (canvas) => canvas.drawPaint(woven), 1);
  for (const image of [lights.image, felt]) image.dispose();
  return cloth;
}

const BRASS = ['#7A4A18', '#E6B655', '#FFE9AE', '#C08A30', '#6A3E14'];

/** Brass along the table's far edge. */
export function paintRim(canvas: SkCanvas, width: number, rim: number, dark: boolean) {
  BRASS.forEach((brass, i) => {
    canvas.save();
    canvas.translate(0, i === 0 ? 0 : i * 1.3 - 3.4);
    canvas.drawPath(shape(edgeOf(width, rim)), line(mix(NIGHT, channels(brass), dark ? 0.55 : 1), i === 0 ? 6.4 : 1.4));
    canvas.restore();
  });
}

/** A place for a card, pressed into the cloth, with a suit if it waits for an ace. Its upper left corner lies at (0, 0). */
export function pressPlace(canvas: SkCanvas, width: number, ink: string, dark: boolean, suit?: number) {
  const felt = litBy(dark, ink);
  canvas.save();
  canvas.scale(width / 100, width / 100);
  const outline = Skia.RRectXY(Skia.XYWHRect(1, 1, 98, CARD_HEIGHT - 2), CORNER, CORNER);
  canvas.drawRRect(outline, fill(mix(felt, NIGHT, 0.24)));
  canvas.save();
  canvas.clipRRect(outline, ClipOp.Intersect, true);
  canvas.translate(2, 3);
  canvas.drawRRect(outline, line(NIGHT, 7, 0.45, 3));
  canvas.restore();
  canvas.drawRRect(outline, line(mix(felt, WHITE, 0.35), 1.4, 0.4));
  if (suit !== undefined) {
    const mark = shape(suitAt(suit, 50, CARD_HEIGHT / 2, 50));
    canvas.translate(-1, -1.4);
    canvas.drawPath(mark, fill(NIGHT, 0.5));
    canvas.translate(1, 1.4);
    canvas.drawPath(mark, fill(mix(felt, WHITE, dark ? 0.1 : 0.16)));
  }
  canvas.restore();
}
