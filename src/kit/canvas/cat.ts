import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { fill, newPaint } from './brush';
import { drawStill, paintStill, type Still } from './still';

/** `left` and `top` are seen from the point that a part turns around, `x` and `y` from the corner of the picture. */
type Part = { left: number; top: number; width: number; height: number; x: number; y: number };

/** Where its parts lie in its picture, which has them twice: by lamp light, and below it by night. The cat's own units: 0, 0 is the middle of the line it lies on, and its body is 120 long. */
export const CAT = { width: 222, height: 188, detail: 3 };
export const CAT_PARTS = {
  body: { left: -72, top: -72, width: 144, height: 84, x: 0, y: 0 },
  thigh: { left: -4, top: -46, width: 72, height: 54, x: 0, y: 132 },
  head: { left: -36, top: -30, width: 72, height: 60, x: 146, y: 0 },
  leftEar: { left: -14, top: -24, width: 29, height: 34, x: 146, y: 62 },
  rightEar: { left: -14, top: -24, width: 29, height: 34, x: 177, y: 62 },
  tail: { left: -40, top: -26, width: 110, height: 44, x: 0, y: 86 },
  paws: { left: -62, top: -14, width: 48, height: 26, x: 112, y: 98 },
  tip: { left: -40, top: -14, width: 50, height: 28, x: 162, y: 98 },
} satisfies Record<string, Part>;

/** Where it lies and how large it is, how much lamp light falls on it, and what it does in its sleep. */
export type SleepingCat = {
  catX: number;
  base: number;
  catK: number;
  lampK: number;
  /** Turns of its breath, in radians. */
  breath: number;
  /** Seconds that it still purrs, swishes its tail and twitches an ear. */
  purr: number;
  tail: number;
  twitch: number;
  t: number;
};

type Limb = { lamp: SkRect; night: SkRect; place: SkRect };

function limb({ left, top, width, height, x, y }: Part): Limb {
  const { detail } = CAT;
  const at = (row: number) => Skia.XYWHRect(x * detail, (y + row * CAT.height) * detail, width * detail, height * detail);
  return { lamp: at(0), night: at(1), place: Skia.XYWHRect(left, top, width, height) };
}

const BODY = limb(CAT_PARTS.body);
const THIGH = limb(CAT_PARTS.thigh);
const HEAD = limb(CAT_PARTS.head);
const LEFT_EAR = limb(CAT_PARTS.leftEar);
const RIGHT_EAR = limb(CAT_PARTS.rightEar);
const TAIL = limb(CAT_PARTS.tail);
const TIP = limb(CAT_PARTS.tip);
const PAWS = limb(CAT_PARTS.paws);

export const paintCatShadow = () =>
  paintStill(
    [-92, -14, 180, 34],
    (canvas) => {
      canvas.drawOval(Skia.XYWHRect(-78, -5, 146, 16), fill('#1A0E08', 0.55, 5));
      canvas.drawOval(Skia.XYWHRect(-64, -2, 126, 11), fill('#0A0503', 0.6, 2.2));
    },
    1,
  );

function drawLimb(canvas: SkCanvas, sheet: SkImage, { lamp, night, place }: Limb, lampK: number, paint: SkPaint) {
  'worklet';
  paint.setAlphaf(1);
  if (lampK < 0.99) canvas.drawImageRectOptions(sheet, night, place, FilterMode.Linear, MipmapMode.Linear, paint);
  if (lampK < 0.99) paint.setAlphaf(lampK);
  if (lampK > 0.01) canvas.drawImageRectOptions(sheet, lamp, place, FilterMode.Linear, MipmapMode.Linear, paint);
}

const PAINT = newPaint();

/** Puts the sleeping cat together. It is painted hair by hair, which takes too long for a phone. `wear` draws what it has on, over its back. */
export function drawCat(
  canvas: SkCanvas,
  cat: SleepingCat,
  sheet: SkImage,
  shadow: Still,
  paint?: SkPaint,
  wear?: (canvas: SkCanvas) => void,
) {
  'worklet';
  const brush = paint ?? PAINT;
  const { catX, catK, base, lampK, breath, purr, tail, twitch, t } = cat;
  const swell = Math.sin(breath);
  const tremble = purr > 0 ? 0.25 * Math.sin(55 * t) : 0;
  const swish = tail > 0 ? 6 * Math.min(1, tail) * Math.sin(7 * (1.6 - tail)) : 0;
  const flick = twitch > 0 ? 7 * (twitch / 0.7) * Math.sin(30 * twitch) : 0;

  canvas.save();
  canvas.translate(catX, base);
  canvas.scale(catK, catK);
  brush.setAlphaf(1);
  drawStill(canvas, shadow, brush);

  canvas.save();
  canvas.translate(tremble, 0);
  canvas.scale(1 + 0.012 * swell, 1 + 0.04 * swell);
  drawLimb(canvas, sheet, BODY, lampK, brush);
  canvas.restore();
  // The flank rises and falls behind the thigh, which hardly moves.
  canvas.save();
  canvas.translate(tremble, 0);
  canvas.scale(1 + 0.003 * swell, 1 + 0.01 * swell);
  drawLimb(canvas, sheet, THIGH, lampK, brush);
  canvas.restore();

  wear?.(canvas);
  drawLimb(canvas, sheet, PAWS, lampK, brush);
  // The tail lies over the paws. Its tip turns under the fur of the rest, as the hairs do.
  canvas.save();
  canvas.translate(-8, 4.4);
  canvas.rotate(swish * 1.6, 0, 0);
  canvas.translate(8, -4.4);
  drawLimb(canvas, sheet, TIP, lampK, brush);
  canvas.restore();
  drawLimb(canvas, sheet, TAIL, lampK, brush);

  canvas.save();
  canvas.translate(-50 + tremble, -24 - 1.2 * swell);
  canvas.rotate(-8, 0, 0);
  canvas.save();
  canvas.translate(-15, -12);
  canvas.rotate(-18 + flick, 0, 0);
  drawLimb(canvas, sheet, LEFT_EAR, lampK, brush);
  canvas.restore();
  canvas.save();
  canvas.translate(10, -14);
  canvas.rotate(12, 0, 0);
  drawLimb(canvas, sheet, RIGHT_EAR, lampK, brush);
  canvas.restore();
  drawLimb(canvas, sheet, HEAD, lampK, brush);
  canvas.restore();
  canvas.restore();
}
