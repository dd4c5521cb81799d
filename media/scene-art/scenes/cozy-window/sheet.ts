import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import type { Part } from '@/mini-apps/sleep/cozy-window/pictures';

export const box = Skia.XYWHRect;

export const rounded = (x: number, y: number, width: number, height: number, r: number) => Skia.RRectXY(box(x, y, width, height), r, r);

type Sheet = { width: number; height: number; detail: number };

/** A picture for the maker: everything by lamp light, and below it the same by night. */
export const inBothLights = ({ width, height, detail }: Sheet, paint: (canvas: SkCanvas, lampOn: boolean) => void) => ({
  width: Math.ceil(width * detail),
  height: Math.ceil(2 * height * detail),
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    for (const lampOn of [true, false]) {
      canvas.save();
      canvas.clipRect(box(0, 0, width, height), ClipOp.Intersect, false);
      paint(canvas, lampOn);
      canvas.restore();
      canvas.translate(0, height);
    }
  },
});

/** Paints a part around the point where it stands, at its place on the sheet. */
export function onSheet(canvas: SkCanvas, { left, top, width, height, x, y }: Part, paint: () => void) {
  canvas.save();
  canvas.translate(x - left, y - top);
  canvas.clipRect(box(left, top, width, height), ClipOp.Intersect, false);
  paint();
  canvas.restore();
}
