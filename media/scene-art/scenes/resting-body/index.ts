import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, evenly, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { BOXES } from '@/mini-apps/sleep/yoga-nidra/pictures';
import { pictureOf } from '../../picture';
import { drawFigure } from '../breath/draw';
import { BED, BODY } from './figure';

/** Boards, a hand wide, along the body. */
function drawFloor(canvas: SkCanvas) {
  const { x, y, width, height } = BOXES['resting-bed'];
  const floor = Skia.XYWHRect(x, y, width, height);
  canvas.drawRect(floor, across([x, 0], [x + width, 0], evenly(['#3A2318', '#2C1A12'])));
  const seam = line('#0E0704', 0.7, 0.8, 0.3);
  for (let at = x + 3; at < x + width; at += 9.4) canvas.drawLine(at, y, at, y + height, seam);
}

/** The lamp's light reaches only so far: rug and floor melt into the dark room. */
function paintBed(canvas: SkCanvas) {
  drawFloor(canvas);
  canvas.drawPath(shape(BED.paths.panel), fill('#000000', 0.6, 2.4));
  drawFigure(canvas, BED);
  const reach = newPaint(BlendMode.DstIn);
  canvas.saveLayer(reach);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(11, 4, 78, 220), 32, 38), fill('#FFFFFF', 1, 7));
  canvas.restore();
}

export const pictures = {
  'resting-bed': pictureOf(BOXES['resting-bed'], 78, paintBed),
  'resting-aura': pictureOf(BOXES['resting-aura'], 92, (canvas) => canvas.drawPath(shape(BODY.paths.figure), fill('#FFFFFF', 1, 6))),
  'resting-body': pictureOf(BOXES['resting-body'], 92, (canvas) => drawFigure(canvas, BODY)),
};
