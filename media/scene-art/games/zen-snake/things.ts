import { BlurStyle, ClipOp, type SkCanvas, Skia, type SkPaint, type SkRRect } from '@shopify/react-native-skia';
import type { Look } from '@/engine/games/zen-snake/colours';
import { CORNER } from '@/engine/games/zen-snake/garden';
import { EDGE } from '@/engine/games/zen-snake/sheet';
import { across, fill, line, oval, stroke } from '@/kit/canvas/brush';

/** An apple of radius 1, round its middle. */
export function paintApple(canvas: SkCanvas, colour: string, gloss: SkPaint) {
  canvas.drawCircle(0, 0, 1, fill(colour));
  canvas.drawCircle(0, 0, 1.05, gloss);
  canvas.drawOval(oval(0.02, -0.12, 0.26, 0.18), fill('#3A1C1A', 0.35));
  canvas.drawPath(Skia.PathBuilder.Make().moveTo(0.03, -0.1).quadTo(0.02, -0.5, 0.22, -0.82).detach(), line('#5B3A2A', 0.17));
  const leaf = Skia.PathBuilder.Make().moveTo(0.12, -0.5).quadTo(0.5, -1.05, 1.02, -0.72).quadTo(0.7, -0.22, 0.12, -0.5).close().detach();
  canvas.drawPath(leaf, fill('#6FB765'));
  canvas.drawPath(Skia.PathBuilder.Make().moveTo(0.16, -0.51).quadTo(0.55, -0.7, 0.94, -0.7).detach(), line('#CBEBB0', 0.05, 0.8));
}

/** It is as high as a bush, so its shadow lies on the sand to the right and below. */
function paintShadow(canvas: SkCanvas, inner: SkRRect, outer: SkRRect, { shade }: Look) {
  canvas.save();
  canvas.translate(3, 4);
  canvas.drawDRRect(outer, inner, fill(shade, 0.42, 2.5));
  canvas.translate(4, 6);
  canvas.drawDRRect(outer, inner, fill(shade, 0.34, 7));
  canvas.restore();
}

/** Clipped flat on top, round at the edge: bright where it faces the sun. */
function paintRim(canvas: SkCanvas, inner: SkRRect, whole: number, { sun, shade, glow }: Look) {
  canvas.save();
  canvas.translate(-3.5, -4.5);
  canvas.drawRRect(inner, line(shade, 12, 0.75, 3.5));
  canvas.translate(6.5, 8.5);
  const bright = across(
    [0.3 * whole, 0],
    [0.7 * whole, whole],
    [
      [0.35, sun, 0],
      [0.75, sun, 0.34 * glow],
    ],
  );
  bright.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 2, true));
  canvas.drawRRect(inner, stroke(bright, 5));
  canvas.restore();
}

/** The edge of a small hedge, whose middle can be stretched. */
export function paintEdge(canvas: SkCanvas, look: Look) {
  const whole = 2 * (EDGE.out + EDGE.in) + EDGE.between;
  const inner = Skia.RRectXY(Skia.XYWHRect(EDGE.out, EDGE.out, whole - 2 * EDGE.out, whole - 2 * EDGE.out), CORNER, CORNER);
  const outer = Skia.RRectXY(Skia.XYWHRect(-40, -40, whole + 80, whole + 80), 0, 0);
  canvas.save();
  canvas.clipRRect(inner, ClipOp.Intersect, true);
  paintShadow(canvas, inner, outer, look);
  canvas.restore();
  canvas.save();
  canvas.clipRRect(inner, ClipOp.Difference, true);
  paintRim(canvas, inner, whole, look);
  canvas.restore();
}
