import type { SkCanvas } from '@shopify/react-native-skia';
import { Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, shape } from '@/kit/canvas/brush';

const rounded = (x: number, y: number, width: number, height: number, round: number) =>
  Skia.RRectXY(Skia.XYWHRect(x, y, width, height), round, round);

/** The snow plough from the side, driving to the right; the road is at 0. */
export function drawPlough(canvas: SkCanvas) {
  canvas.drawOval(Skia.XYWHRect(-92, -8, 196, 20), fill('#22304F', 0.45, 5));
  const body = across([0, -70], [0, -12], evenly(['#FFC46A', '#F39A34', '#C96A1E']));
  canvas.drawRRect(rounded(-88, -52, 104, 38, 9), body);
  canvas.drawRRect(rounded(-82, -60, 92, 14, 7), fill('#F4F8FD'));
  canvas.drawRRect(rounded(18, -76, 46, 62, 11), body);
  canvas.drawRRect(rounded(30, -68, 28, 25, 6), across([30, -68], [58, -43], evenly(['#EAF6FF', '#9CC6E4', '#5C8FB8'])));
  canvas.drawRRect(rounded(34, -86, 14, 11, 5), around([39, -84], 12, evenly(['#FFF1B8', '#FFB52E', '#D97A12'])));
  // the blade, and what rolls before it
  canvas.drawPath(
    shape('M70 -46 C92 -40 96 -14 88 2 L74 2 C80 -14 78 -32 66 -40 Z'),
    across([66, 0], [94, 0], evenly(['#F1766A', '#D9483F', '#9C2E30'])),
  );
  for (const [x, y, r] of [
    [96, -8, 15],
    [108, -2, 11],
    [90, -24, 10],
    [104, -22, 8],
  ])
    canvas.drawCircle(x, y, r, around([x - 0.3 * r, y - 0.4 * r], 1.5 * r, evenly(['#FFFFFF', '#E6EEF9', '#A9BEDF'])));
  for (const x of [-64, -34, 38]) {
    canvas.drawCircle(x, -8, 14, fill('#2B2F3A'));
    canvas.drawCircle(x, -8, 6.5, around([x - 2, -10], 9, evenly(['#F4F6FA', '#B8C2D2', '#7A869C'])));
  }
}

/** A block of hard snow, its middle at 0. */
export function drawBlock(canvas: SkCanvas) {
  canvas.drawRRect(rounded(-17, -9, 36, 24, 6), fill('#2C3F6E', 0.3, 3));
  canvas.drawRRect(rounded(-18, -12, 36, 24, 7), across([0, -12], [0, 12], evenly(['#FFFFFF', '#E3ECF8', '#A6BCDF'])));
  canvas.drawRRect(rounded(-15, -11, 30, 8, 4), fill('#FFFFFF', 0.8, 1));
}

/** Somebody has moved in. */
export function drawEntrance(canvas: SkCanvas) {
  canvas.drawPath(shape('M-15 16 V0 A15 15 0 0 1 15 0 V16 Z'), around([0, 8], 24, evenly(['#FFCB78', '#C77F47', '#4A3550'])));
  canvas.drawPath(shape('M-15 16 V0 A15 15 0 0 1 15 0 V16'), line('#F4F8FE', 5));
  // two ears against the light
  canvas.drawPath(shape('M-8 16 C-9 6 -7 4 -6 -1 L-2 3 H2 L6 -1 C7 4 9 6 8 16 Z'), fill('#3A2A3C'));
  for (const x of [-3, 3]) canvas.drawCircle(x, 7, 1.2, fill('#FFE9A8'));
}

/** A plate of frozen snow, its middle at 0. */
export function drawPlate(canvas: SkCanvas) {
  const plate = 'M-33 -8 L-17 -23 L9 -25 L32 -11 L35 9 L13 24 L-15 22 L-34 8 Z';
  canvas.save();
  canvas.translate(0, 6);
  canvas.drawPath(shape(plate), fill('#7E99C6'));
  canvas.restore();
  canvas.drawPath(shape(plate), across([-30, -24], [30, 24], evenly(['#FFFFFF', '#EAF1FB', '#C3D3EC'])));
  canvas.drawPath(shape('M-17 -23 L-2 2 L-15 22 M-2 2 L35 9 M-2 2 L9 -25'), line('#9DB4DA', 1.6, 0.75));
  canvas.drawPath(shape(plate), line('#FFFFFF', 1.6, 0.9));
}

/** The cat, who knew the way, sitting at the door; her paws are at 0. */
export function drawCat(canvas: SkCanvas) {
  const fur = around([-5, -26], 34, evenly(['#8C90A4', '#5D6178', '#33364A']));
  canvas.drawOval(Skia.XYWHRect(-13, -4, 32, 9), fill('#22304F', 0.4, 3));
  canvas.drawPath(shape('M10 -2 C26 -2 24 -18 17 -20 C21 -13 17 -8 8 -8 Z'), fur);
  canvas.drawPath(shape('M-11 0 C-14 -16 -9 -24 0 -24 C9 -24 14 -16 11 0 Z'), fur);
  canvas.drawPath(shape('M-11 -28 L-10 -43 L-3 -37 H3 L10 -43 L11 -28 C11 -18 -11 -18 -11 -28 Z'), fur);
  for (const x of [-4.5, 4.5]) {
    canvas.drawOval(Skia.XYWHRect(x - 2.2, -32, 4.4, 4.8), fill('#FFE07A'));
    canvas.drawOval(Skia.XYWHRect(x - 0.8, -31.6, 1.6, 4), fill('#1D1F2C'));
  }
  canvas.drawPath(shape('M-1.6 -26 H1.6 L0 -24.2 Z'), fill('#F0A0A0'));
}
