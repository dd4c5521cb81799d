import { ClipOp, type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { around, channels, fill, inside, line, placed, shape, stroke } from '@/kit/canvas/brush';
import { bodyWidth, FIN_ROOT, SHADOW_CELL, SHEET } from '@/mini-apps/sleep/koi-pond/pictures';
import { koiLook, ROSTER, SPINE, VARIETIES } from '@/mini-apps/sleep/koi-pond/sim';
import { blend, flood } from './ink';
import { BAKE_RELIEF, bakeSkin } from './shaders';

const TAIL = 0.27;
const SPREAD = 0.15;
const BREAST_FIN = 0.19;

/** How strongly the scales show as a net, by variety. */
const NETTING = [0.02, 0.16, 0.02, 0.05, 0.01, 0.62, 0.14, 0.3, 0.42, 0.12, 0.4];
/** How ragged the shores of its patches are; a full 1 if nothing is said. The crown of a tancho is round. */
const RAGGED: Record<string, number> = { Tancho: 0.2, Asagi: 0.6 };

/** The outline of a koi that lies stretched out. */
function bodyPath() {
  const last = SPINE - 1;
  const half = (i: number) => 0.125 * bodyWidth(i / last);
  const path = Skia.PathBuilder.Make();
  path.moveTo(0, -half(0));
  path.cubicTo(-1.45 * half(0), -half(0), -1.45 * half(0), half(0), 0, half(0));
  for (let i = 1; i < last; i++) path.quadTo(i / last, half(i), (i + 0.5) / last, (half(i) + half(i + 1)) / 2);
  path.lineTo(1, half(last));
  path.quadTo(1 + 1.6 * half(last), 0, 1, -half(last));
  for (let i = last - 1; i > 0; i--) path.quadTo(i / last, -half(i), (i - 0.5) / last, -(half(i) + half(i - 1)) / 2);
  return path.close().detach();
}

function tailPath() {
  const path = Skia.PathBuilder.Make();
  path.moveTo(-0.03, 0.02);
  path.cubicTo(0.04, 0.03, 0.09, 0.85 * SPREAD, TAIL * 0.9, SPREAD);
  path.cubicTo(TAIL * 1.08, SPREAD, TAIL * 1.02, 0.42 * SPREAD, 0.62 * TAIL, 0);
  path.cubicTo(TAIL * 1.02, -0.42 * SPREAD, TAIL * 1.08, -SPREAD, TAIL * 0.9, -SPREAD);
  path.cubicTo(0.09, -0.85 * SPREAD, 0.04, -0.03, -0.03, -0.02);
  return path.close().detach();
}

/** A fan; its front edge is the lower one. */
const finPath = (length: number) => shape('M0 .1C.35 .36 .82 .4 1 .2C1.06 .02 .86 -.24 .5 -.32C.28 -.3 .12 -.16 0 -.12Z', length);

type Fin = { reach: number; spread: number; opacity: number; bones: number };

/** Silk on fine bones: dense at its root, clear towards its hem, with folds that hold more or less light. */
function paintSilk(canvas: SkCanvas, outline: SkPath, colour: string, { reach, spread, opacity, bones }: Fin) {
  const silk = around([0, 0], reach * 1.05, [
    [0, colour, Math.min(1, opacity * 1.35)],
    [0.3, colour, opacity * 1.15],
    [0.75, colour, opacity * 0.7],
    [1, colour, opacity * 0.5],
  ]);
  canvas.drawPath(outline, silk);
  const ray = (angle: number) => {
    const path = Skia.PathBuilder.Make();
    path.moveTo(0, 0);
    const [bend, far] = [0.5 * reach, 1.1 * reach];
    path.quadTo(bend * Math.cos(angle * 0.7), bend * Math.sin(angle * 0.7), far * Math.cos(angle), far * Math.sin(angle));
    return path.detach();
  };
  inside(canvas, outline, () => {
    for (let i = 0; i < 7; i++) {
      const angle = ((i + 0.3 + 0.4 * Math.sin(i * 5.1)) / 6.5 - 0.5) * 2 * spread;
      const fold = i % 2 ? fill('#FFFFFF', 0.22, 0.05 * reach) : fill(blend(colour, '#24423E', 0.6), 0.2, 0.05 * reach);
      canvas.drawPath(ray(angle), stroke(fold, 0.1 * reach));
    }
    for (let i = 0; i <= bones; i++) {
      const bone = i % 2 ? line('#FFFFFF', 0.0026, 0.34) : line(blend(colour, '#3A2A20', 0.4), 0.0026, 0.24);
      canvas.drawPath(ray(((i / bones) * 2 - 1) * spread), bone);
    }
  });
}

function paintFins(canvas: SkCanvas, colour: string) {
  placed(canvas, [1, 0], 0, () => paintSilk(canvas, tailPath(), colour, { reach: 0.29, spread: 0.56, opacity: 0.55, bones: 22 }));
  for (const side of [-1, 1]) {
    placed(canvas, [0.52, side * 0.07], 0, () => {
      canvas.scale(1, side);
      canvas.rotate(32, 0, 0);
      paintSilk(canvas, finPath(0.1), colour, { reach: 0.1, spread: 0.5, opacity: 0.5, bones: 8 });
    });
  }
  placed(canvas, [FIN_ROOT.x, FIN_ROOT.y], 0, () =>
    paintSilk(canvas, finPath(BREAST_FIN), colour, { reach: BREAST_FIN, spread: 0.5, opacity: 0.6, bones: 14 }),
  );
}

const DORSAL = shape(
  'M.235 -.002C.29 .02 .36 .036 .44 .034C.53 .034 .6 .03 .665 .016C.63 .008 .6 .002 .6 0C.48 -.005 .36 -.006 .235 -.002Z',
);

/** The fin on the back lies folded to one side. */
function paintDorsal(canvas: SkCanvas, colour: string) {
  placed(canvas, [0.008, 0.008], 0, () => canvas.drawPath(DORSAL, fill('#1A1210', 0.3, 0.008)));
  canvas.drawPath(DORSAL, fill(blend(colour, '#3A2A20', 0.12), 0.55));
  inside(canvas, DORSAL, () => {
    for (let i = 0; i < 15; i++) {
      const x = 0.25 + i * 0.025;
      const bone = i % 2 ? line('#FFFFFF', 0.003, 0.4) : line(blend(colour, '#3A2A20', 0.5), 0.003, 0.35);
      canvas.drawLine(x, -0.003, x + 0.065, 0.04, bone);
    }
  });
  canvas.drawLine(0.235, -0.002, 0.6, 0, line(blend(colour, '#3A2A20', 0.45), 0.0045, 0.5));
}

const BARBEL = shape('M-.062 .035Q-.085 .055 -.07 .078');

/** Shaders count in pixels of the sheet, from its corner. */
function inPixels(canvas: SkCanvas, paint: () => void) {
  canvas.save();
  canvas.translate(SHEET.left, SHEET.top);
  canvas.scale(1 / SHEET.unit, 1 / SHEET.unit);
  paint();
  canvas.restore();
}

const MEASURE = [SHEET.unit, -SHEET.left * SHEET.unit, -SHEET.top * SHEET.unit];

function paintBody(canvas: SkCanvas, idx: number) {
  const { kind, spots } = koiLook(idx);
  const { name, base, a, b } = VARIETIES[kind];
  const places: number[] = [];
  for (let i = 0; i < spots.length; i += 4) {
    const [t, side, radius, slot] = spots.slice(i, i + 4);
    places.push(t, side * 0.125 * bodyWidth(t), radius, slot);
  }
  if (places.length === 0) places.push(-9, 0, 0, 0); // a shader cannot have a list of none
  const colours = [base, a, b].flatMap((colour) => channels(colour).map((channel) => channel / 255));
  const uniforms = [...MEASURE, idx * 3.7 + 1, ...colours, NETTING[kind], RAGGED[name] ?? 1, ...places];
  inPixels(canvas, () => {
    // The breast fin lies on the same sheet.
    canvas.clipRect(Skia.XYWHRect(0, 0, SHEET.width * SHEET.unit, 0.42 * SHEET.unit), ClipOp.Intersect, false);
    flood(canvas, bakeSkin(places.length / 4), uniforms);
  });
}

function paintKoi(canvas: SkCanvas, idx: number) {
  const { base, fin } = VARIETIES[ROSTER[idx].kind];
  paintFins(canvas, fin);
  for (const side of [-1, 1]) {
    placed(canvas, [0, 0], 0, () => {
      canvas.scale(1, side);
      canvas.drawPath(BARBEL, line(blend(base, '#8A5A3C', 0.35), 0.007, 0.9));
    });
  }
  paintBody(canvas, idx);
  paintDorsal(canvas, fin);
}

function paintShadow(canvas: SkCanvas) {
  const thin = fill('#04161A', 0.5, 0.03);
  canvas.drawPath(bodyPath(), fill('#04161A', 1, 0.03));
  placed(canvas, [1, 0], 0, () => canvas.drawPath(tailPath(), thin));
  placed(canvas, [FIN_ROOT.x, FIN_ROOT.y], 0, () => canvas.drawPath(finPath(BREAST_FIN), thin));
}

/** One sheet: that of a koi, or the shadow of them all. */
export function paintSheet(canvas: SkCanvas, cell: number) {
  canvas.scale(SHEET.unit, SHEET.unit);
  canvas.translate(-SHEET.left, -SHEET.top);
  if (cell < SHADOW_CELL) paintKoi(canvas, cell);
  else if (cell === SHADOW_CELL) paintShadow(canvas);
}

export const paintRelief = (canvas: SkCanvas) => flood(canvas, BAKE_RELIEF, MEASURE);
