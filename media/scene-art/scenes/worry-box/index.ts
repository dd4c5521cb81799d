import type { SkCanvas } from '@shopify/react-native-skia';
import { BACK, FRONT, LID, type Part, SLIP_LAYOUT, slipPart } from '@/mini-apps/mind/worry-time/pictures';
import { drawBack, drawFront, drawLid } from './box';
import { drawSlip } from './slip';

/** Pixels for each unit: sharp on any phone. */
const DETAIL = 3;

const sized = ({ left, top, width, height }: Part, paint: (canvas: SkCanvas) => void) => ({
  width: width * DETAIL,
  height: height * DETAIL,
  quality: 90,
  draw(canvas: SkCanvas) {
    canvas.scale(DETAIL, DETAIL);
    canvas.translate(-left, -top);
    paint(canvas);
  },
});

export const pictures = {
  'worry-lid': sized(LID, drawLid),
  'worry-back': sized(BACK, drawBack),
  'worry-front': sized(FRONT, drawFront),
  ...Object.fromEntries(SLIP_LAYOUT.map((slip, i) => [`worry-slip-${i}`, sized(slipPart(slip), (canvas) => drawSlip(canvas, i))])),
};
