import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, newPaint, onto, oval, placed, shape } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { Mouse } from './sim';

/** Head and paws, in radii of the sound hole; the eyes are looked at anew in each frame. */
export type MouseArt = { head: Still; paws: Still; lids: Still; eye: Still; over: SkPaint };

const FUR = { light: '#B9A08C', mid: '#8B715F', deep: '#4A372E', ear: '#D89A8C' };

function paintHead(canvas: SkCanvas) {
  const fur = around([-0.16, -0.22], 0.86, [
    [0, FUR.light],
    [0.5, FUR.mid],
    [1, FUR.deep],
  ]);
  const ear = (side: number) =>
    placed(canvas, [0.4 * side, -0.36], 0.35 * side, () => {
      canvas.drawOval(oval(0, 0, 0.27, 0.3), fur);
      canvas.drawOval(oval(0.02 * side, 0.03, 0.19, 0.22), fill(FUR.ear, 0.85));
      canvas.drawOval(oval(0.05, 0.1, 0.15, 0.15), fill(FUR.deep, 0.3, 0.05));
    });
  ear(-1);
  ear(1);
  canvas.drawPath(
    shape(
      'M0 -0.42 C0.34 -0.42 0.5 -0.14 0.46 0.1 C0.42 0.36 0.2 0.52 0 0.54 C-0.2 0.52 -0.42 0.36 -0.46 0.1 C-0.5 -0.14 -0.34 -0.42 0 -0.42Z',
    ),
    fur,
  );
  // Fur: short strokes that run away from the nose.
  for (let n = 0; n < 90; n++) {
    const turn = n * 2.4;
    const far = 0.14 + 0.3 * Math.sqrt(n / 90);
    const [x, y] = [far * Math.cos(turn), 0.05 + far * Math.sin(turn)];
    const light = n % 3 === 0;
    const hair = line(light ? '#E4CDB8' : FUR.deep, 0.012, light ? 0.3 : 0.22);
    canvas.drawLine(x, y, x + 0.07 * Math.cos(turn), y + 0.07 * Math.sin(turn), hair);
  }
  canvas.drawOval(oval(0, 0.34, 0.2, 0.15), fill('#D9C6B4', 0.75, 0.05));
  canvas.drawPath(
    shape('M-0.06 0.27 C-0.03 0.23 0.03 0.23 0.06 0.27 C0.05 0.33 0.02 0.35 0 0.36 C-0.02 0.35 -0.05 0.33 -0.06 0.27Z'),
    fill('#C9746C'),
  );
  canvas.drawCircle(-0.02, 0.275, 0.014, fill('#FFFFFF', 0.7));
  canvas.drawPath(
    shape('M0 0.36 V0.4 M0 0.4 C-0.03 0.44 -0.08 0.44 -0.1 0.41 M0 0.4 C0.03 0.44 0.08 0.44 0.1 0.41'),
    line('#5A3A30', 0.016, 0.8),
  );
  for (const side of [-1, 1]) {
    for (const rise of [-0.1, 0, 0.1]) {
      const whisker = shape(`M${0.14 * side} ${0.33 + 0.3 * rise} Q${0.4 * side} ${0.3 + rise} ${0.66 * side} ${0.36 + 1.7 * rise}`);
      canvas.drawPath(whisker, line('#F4E8DA', 0.009, 0.6));
    }
  }
}

function paintPaws(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    canvas.drawOval(oval(0.36 * side, 0.07, 0.15, 0.1), fill('#2A0E06', 0.5, 0.04));
    for (const toe of [-1, 0, 1]) {
      const pink = around([0.36 * side + 0.075 * toe - 0.02, -0.02], 0.1, [
        [0, '#F2BFAE'],
        [1, '#B9776A'],
      ]);
      canvas.drawOval(oval(0.36 * side + 0.075 * toe, 0.03 - 0.012 * (1 - Math.abs(toe)), 0.042, 0.075), pink);
    }
  }
}

/** An eye is a bead of black glass that mirrors the window. */
function paintEye(canvas: SkCanvas) {
  const glass = around([-0.3, -0.3], 1.5, [
    [0, '#5A4034'],
    [0.4, '#1A0E0A'],
    [1, '#000000'],
  ]);
  canvas.drawCircle(0, 0, 1.16, fill(FUR.deep, 0.75, 0.1));
  canvas.drawCircle(0, 0, 1, glass);
  canvas.drawOval(oval(-0.34, -0.38, 0.27, 0.23), fill('#FFFFFF', 0.95));
  canvas.drawCircle(0.4, 0.42, 0.13, fill('#FFD9A8', 0.45));
}

function paintLids(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    canvas.drawOval(oval(0.2 * side, 0.01, 0.115, 0.11), fill(FUR.mid));
    canvas.drawPath(shape(`M${0.2 * side - 0.09} 0.03 Q${0.2 * side} 0.09 ${0.2 * side + 0.09} 0.03`), line('#2A1A14', 0.022));
  }
}

export function paintMouse(dark: boolean, radius: number): MouseArt {
  const detail = 3 * radius;
  const shade = onto(fill('#1A0A06', dark ? 0.42 : 0.14), BlendMode.SrcATop);
  const still = (paint: (canvas: SkCanvas) => void, size = 1) =>
    paintStill(
      [-size, -size, 2 * size, 2 * size],
      (canvas) => {
        paint(canvas);
        canvas.drawPaint(shade);
      },
      detail,
    );
  return {
    head: still(paintHead),
    paws: still(paintPaws),
    lids: still(paintLids),
    eye: paintStill([-1.4, -1.4, 2.8, 2.8], paintEye, 0.1 * detail),
    over: newPaint(),
  };
}

const HOLE = Skia.RRectXY(Skia.XYWHRect(-1, -1, 2, 2), 1, 1);
const SIDES = [-1, 1];
/** So much larger than the hole is its picture: it lives in there, and only just. */
const BIG = 1.14;

/** Somebody lives in there. The canvas stands in the middle of the hole. */
export function drawMouse(canvas: SkCanvas, { up, looks, seconds }: Mouse, radius: number, { head, paws, lids, eye, over }: MouseArt) {
  'worklet';
  if (up === 0) return;
  canvas.save();
  canvas.scale(radius, radius);
  canvas.save();
  canvas.clipRRect(HOLE, ClipOp.Intersect, true);
  const [x, y] = [0.1 * looks, 1.5 - 1.26 * up];
  drawStamp(canvas, head, x, y, BIG, over, 7 * looks);
  const blinks = seconds % 4.3 < 0.13 || seconds % 11 < 0.1;
  if (blinks) drawStamp(canvas, lids, x, y, BIG, over, 7 * looks);
  else for (const side of SIDES) drawStamp(canvas, eye, x + BIG * (0.2 * side + 0.03 * looks), y + 0.025 * side * looks, 0.1 * BIG, over);
  canvas.restore();
  // Its paws lie on the rim.
  const grip = Math.min(1, Math.max(0, 3 * up - 1.6));
  if (grip > 0) drawStamp(canvas, paws, 0, 0.93 + 0.16 * (1 - grip), 0.4 + 0.6 * grip, over);
  canvas.restore();
}
