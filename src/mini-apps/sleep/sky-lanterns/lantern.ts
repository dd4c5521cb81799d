import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, type Ink, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStamp, type Still } from '@/kit/canvas/still';
import type { OwnLantern } from './sim';

/** The paper, in lantern heights around its middle: a domed top, sides that narrow downwards, a rounded rim. */
const BODY = shape('M-.36-.5C-.38-.56 .38-.56 .36-.5L.27 .42C.26 .5-.26 .5-.27 .42Z');

/** Paper is darkest where it turns away from us. */
const paper = (edge: Ink, middle: Ink, hot: Ink) =>
  across(
    [-0.38, 0],
    [0.38, 0],
    [
      [0, edge],
      [0.3, middle],
      [0.5, hot],
      [0.7, middle],
      [1, edge],
    ],
  );

/** The flame lights the paper from below: towards the top it is deeper in colour. */
const deeperUpwards = (opacity: number) =>
  across(
    [0, -0.55],
    [0, 0.2],
    [
      [0, '#C74512', opacity],
      [0.45, '#E0661C', 0.5 * opacity],
      [1, '#F28029', 0],
    ],
  );

/** The picture that all far lanterns share, and beside it what the water makes of one. The middle of its paper is at (32, 44). */
export const SPRITE = { width: 64, height: 88 };
export const PAPER = { x: 32, y: 44, height: 34 };

export function drawSprite(canvas: SkCanvas) {
  const glow = softLight('#FFBE6E', [
    [0, '#FFBE6E', 0.55],
    [0.25, '#FFA354', 0.34],
    [0.5, '#FF8C3C', 0.16],
    [0.75, '#FF802E', 0.045],
    [1, '#FF7828', 0],
  ]);
  drawLight(canvas, 32, 46, 31, 1, glow);
  canvas.save();
  canvas.translate(PAPER.x, PAPER.y);
  canvas.scale(PAPER.height, PAPER.height);
  canvas.drawPath(BODY, paper('#E8742E', '#FFD58C', '#FFE9B8'));
  canvas.drawPath(BODY, deeperUpwards(0.5));
  canvas.drawPath(BODY, line('#963C14', 0.8 / PAPER.height, 0.35));
  canvas.restore();
  canvas.drawCircle(32, 58, 5.4, fill('#FFF6D8', 0.6, 1.6));
  canvas.drawCircle(32, 58, 3.2, fill('#FFF6D8'));
}

/** Water gives back the glow rather than the paper, drawn out and broken by its ripples. */
export function drawGlimmer(canvas: SkCanvas) {
  for (let i = 0; i < 9; i++) {
    const far = Math.abs(i - 3.2) / 6;
    const half = (13 - 1.1 * i) * (i % 2 ? 1 : 0.72) * (1 - 0.4 * far);
    const x = 32 + 3 * Math.sin(2.3 * i);
    const light = fill('#FFA85C', 0.95 * (1 - far) ** 1.4, 1.3);
    canvas.drawOval(Skia.XYWHRect(x - half, 10 + 8 * i, 2 * half, 3.6), light);
  }
}

// A lantern near us is drawn from these, at its own size: nothing is made while it flies.
const HALO = softLight('#FFBF6B', [
  [0, '#FFBF6B', 0.6],
  [0.22, '#FFA857', 0.36],
  [0.45, '#FF8C40', 0.18],
  [0.72, '#FF8538', 0.05],
  [1, '#FF8033', 0],
]);
const UNLIT = paper('#735242', '#9E8066', '#B39980');
const LIT = paper('#E8752E', '#FFE0B3', '#FFF2CC');
const DEEP = deeperUpwards(0.62);
const INNER = softLight('#FFF7CC', [
  [0, '#FFF7CC', 0.7],
  [0.5, '#FFEBA8', 0.34],
  [1, '#FFD980', 0],
]);
const FLAME_GLOW = softLight('#FFF7D1', [
  [0, '#FFF7D1'],
  [0.35, '#FFDB85', 0.62],
  [1, '#FFCC73', 0],
]);
const FLAME = fill('#FFFAD9');
/** Round at its foot, and drawn out to a tip. */
const TONGUE = shape('M0-.62C.12-.3 .5 0 .5 .2C.5 .62-.5 .62-.5 .2C-.5 0-.12-.3 0-.62Z');
const RIM = fill('#40261A', 0.9);
const FRAME = line('#8C401A', 0.012, 0.3);
const OUTLINE = line('#73331A', 0.012, 0.5);
/** Three ribs, and two hoops that are round, so they sag a little. */
const BAMBOO = shape(
  'M-.189-.53Q-.225 0-.148 .46M0-.53Q0 0 0 .46M.189-.53Q.225 0 .148 .46M-.33-.2Q0-.175 .33-.2M-.298 .12Q0 .145 .298 .12',
);
const INK = newPaint(BlendMode.Multiply);
/** The widest that words on the paper may be, in lantern heights, and the tallest. */
export const WRITING = { width: 0.56, height: 0.62 };

function drawWords(canvas: SkCanvas, words: Still, h: number) {
  'worklet';
  const { width, height } = words.place;
  // Far away nobody could read them, and they would be dirt on the paper.
  const seen = Math.min(1, (h - 26) / 20);
  if (seen <= 0) return;
  INK.setAlphaf(0.78 * seen);
  drawStamp(canvas, words, 0, -0.1, Math.min(WRITING.width / width, WRITING.height / height), INK);
}

/** A lantern of height `h` from dark (`lit` 0) to burning (1). `t` lets its flame flicker, `sway` tilts it by degrees. */
export function drawLantern(canvas: SkCanvas, { x, y, lit, words }: OwnLantern, h: number, t: number, sway: number) {
  'worklet';
  const flicker = 0.9 + 0.1 * Math.sin(9 * t) * Math.sin(13.7 * t + 1);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(sway, 0, 0);
  canvas.scale(h, h);
  drawLight(canvas, 0, 0.08, 1.3, lit * flicker, HALO);

  canvas.drawPath(BODY, UNLIT);
  if (lit > 0) {
    LIT.setAlphaf(lit);
    canvas.drawPath(BODY, LIT);
    DEEP.setAlphaf(lit * (1.6 - 0.6 * flicker));
    canvas.drawPath(BODY, DEEP);
    canvas.save();
    canvas.clipPath(BODY, ClipOp.Intersect, true);
    drawLight(canvas, 0, 0.32, 0.55, lit * flicker, INNER);
    canvas.restore();
  }

  const width = Math.max(0.6 / h, 0.012);
  FRAME.setStrokeWidth(width);
  OUTLINE.setStrokeWidth(width);
  canvas.drawPath(BAMBOO, FRAME);
  canvas.drawPath(BODY, OUTLINE);
  canvas.drawRect({ x: -0.26, y: 0.44, width: 0.52, height: 0.025 }, RIM);
  if (words) drawWords(canvas, words, h);

  if (lit > 0) {
    drawLight(canvas, 0, 0.38, 0.2 * flicker, 0.8 * lit, FLAME_GLOW);
    FLAME.setAlphaf(lit);
    canvas.translate(0, 0.33 + 0.01 * flicker);
    canvas.scale(0.06, 0.1 * flicker);
    canvas.drawPath(TONGUE, FLAME);
  }
  canvas.restore();
}
