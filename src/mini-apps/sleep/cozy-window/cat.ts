import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { CAT, CAT_PARTS, type Part } from './pictures';
import type { WindowScene } from './sim';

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

/** Puts the sleeping cat together. It is painted hair by hair, which takes too long for a phone. */
export function drawCat(canvas: SkCanvas, scene: WindowScene, sheet: SkImage, shadow: Still) {
  'worklet';
  const { catX, catK, base, lampK, breath, purr, tail, twitch, t } = scene;
  const swell = Math.sin(breath);
  const tremble = purr > 0 ? 0.25 * Math.sin(55 * t) : 0;
  const swish = tail > 0 ? 6 * Math.min(1, tail) * Math.sin(7 * (1.6 - tail)) : 0;
  const flick = twitch > 0 ? 7 * (twitch / 0.7) * Math.sin(30 * twitch) : 0;

  canvas.save();
  canvas.translate(catX, base);
  canvas.scale(catK, catK);
  PAINT.setAlphaf(1);
  drawStill(canvas, shadow, PAINT);

  canvas.save();
  canvas.translate(tremble, 0);
  canvas.scale(1 + 0.012 * swell, 1 + 0.04 * swell);
  drawLimb(canvas, sheet, BODY, lampK, PAINT);
  canvas.restore();
  // The flank rises and falls behind the thigh, which hardly moves.
  canvas.save();
  canvas.translate(tremble, 0);
  canvas.scale(1 + 0.003 * swell, 1 + 0.01 * swell);
  drawLimb(canvas, sheet, THIGH, lampK, PAINT);
  canvas.restore();

  drawLimb(canvas, sheet, PAWS, lampK, PAINT);
  // The tail lies over the paws. Its tip turns under the fur of the rest, as the hairs do.
  canvas.save();
  canvas.translate(-8, 4.4);
  canvas.rotate(swish * 1.6, 0, 0);
  canvas.translate(8, -4.4);
  drawLimb(canvas, sheet, TIP, lampK, PAINT);
  canvas.restore();
  drawLimb(canvas, sheet, TAIL, lampK, PAINT);

  canvas.save();
  canvas.translate(-50 + tremble, -24 - 1.2 * swell);
  canvas.rotate(-8, 0, 0);
  canvas.save();
  canvas.translate(-15, -12);
  canvas.rotate(-18 + flick, 0, 0);
  drawLimb(canvas, sheet, LEFT_EAR, lampK, PAINT);
  canvas.restore();
  canvas.save();
  canvas.translate(10, -14);
  canvas.rotate(12, 0, 0);
  drawLimb(canvas, sheet, RIGHT_EAR, lampK, PAINT);
  canvas.restore();
  drawLimb(canvas, sheet, HEAD, lampK, PAINT);
  canvas.restore();
  canvas.restore();
}
