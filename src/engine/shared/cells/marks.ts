import {
  BlurStyle,
  ClipOp,
  PaintStyle,
  type SkCanvas,
  type SkFont,
  Skia,
  type SkPaint,
  type SkTypeface,
  StrokeCap,
  TileMode,
} from '@shopify/react-native-skia';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { type Board, middleOf } from './layout';

/** Light, thread and chalk that lie on the board: what is chosen, where a hint points, and notes. Made once. */
export type Marks = {
  wash: SkPaint;
  glow: SkPaint;
  ring: SkPaint;
  edge: SkPaint;
  thread: SkPaint;
  threadShade: SkPaint;
  chalk: SkPaint;
  sheen: SkPaint;
  font: SkFont;
  widths: number[];
};

export function newMarks(board: Board, light: Colour, chalk: Colour, typeface: SkTypeface): Marks {
  const paint = (colour: Colour, opacity: number, stroke = 0, blur = 0) => {
    const made = Skia.Paint();
    made.setAntiAlias(true);
    made.setColor(Float32Array.of(colour[0] / 255, colour[1] / 255, colour[2] / 255, opacity));
    if (stroke) {
      made.setStyle(PaintStyle.Stroke);
      made.setStrokeWidth(stroke);
      made.setStrokeCap(StrokeCap.Round);
    }
    if (blur) made.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
    return made;
  };
  const stitch = 0.15 * board.pitch;
  const sewn = (made: SkPaint) => {
    made.setPathEffect(Skia.PathEffect.MakeDash([1.5 * stitch, stitch], 0));
    return made;
  };
  const sheen = paint(WHITE, 1);
  const band = [0, 0.22, 0.07, 0.15, 0].map((opacity) => Float32Array.of(1, 0.97, 0.88, opacity));
  sheen.setShader(
    Skia.Shader.MakeLinearGradient(
      { x: 0, y: 0 },
      { x: 0.34 * board.width, y: 0.2 * board.width },
      band,
      [0, 0.35, 0.6, 0.75, 1],
      TileMode.Decal,
    ),
  );
  const font = Skia.Font(typeface, 0.36 * board.cell);
  return {
    wash: paint(mix(chalk, WHITE, 0.3), 0.2),
    glow: paint(light, 0.75, 0.12 * board.cell, 0.08 * board.cell),
    ring: paint(light, 1, 0.065 * board.cell),
    edge: paint(mix(light, WHITE, 0.7), 0.9, 0.02 * board.cell),
    thread: sewn(paint(light, 1, 0.062 * board.pitch)),
    threadShade: sewn(paint([12, 8, 20], 0.5, 0.07 * board.pitch, 0.5)),
    chalk: paint(chalk, 0.92),
    sheen,
    font,
    widths: font.getGlyphWidths(font.getGlyphIDs('123456789')),
  };
}

const hollow = (board: Board, column: number, row: number, out: number) => {
  'worklet';
  const side = board.cell + 2 * out;
  const corner = 0.13 * board.cell + out;
  return Skia.RRectXY(Skia.XYWHRect(middleOf(board, column) - side / 2, middleOf(board, row) - side / 2, side, side), corner, corner);
};

/** Light in a hollow that belongs to the chosen one's row, column or box. Below the tiles. */
export function drawWash(canvas: SkCanvas, board: Board, column: number, row: number, { wash }: Marks) {
  'worklet';
  canvas.drawRRect(hollow(board, column, row, 0), wash);
}

/** A brass ring round the chosen cell. Above the tiles; `rise` is how far its tile stands up, and a weaker ring has no glow. */
export function drawRing(canvas: SkCanvas, board: Board, column: number, row: number, rise: number, marks: Marks, strength = 1) {
  'worklet';
  const { glow, ring, edge } = marks;
  canvas.save();
  canvas.translate(0, -rise);
  if (strength === 1) canvas.drawRRect(hollow(board, column, row, 0.5), glow);
  ring.setAlphaf(strength);
  canvas.drawRRect(hollow(board, column, row, 0), ring);
  canvas.translate(-0.35, -0.45);
  if (strength === 1) canvas.drawRRect(hollow(board, column, row, 0), edge);
  canvas.restore();
}

/** A thread sewn round the cells at which a hint asks to look. */
export function drawThread(canvas: SkCanvas, board: Board, from: readonly [number, number], to: readonly [number, number], marks: Marks) {
  'worklet';
  const out = 0.5 * board.cell + 0.45 * (board.pitch - board.cell) + 0.3 * board.ridge;
  const [left, top] = [middleOf(board, from[0]) - out, middleOf(board, from[1]) - out];
  const [right, bottom] = [middleOf(board, to[0]) + out, middleOf(board, to[1]) + out];
  const round = 0.2 * board.cell;
  const line = Skia.RRectXY(Skia.XYWHRect(left, top, right - left, bottom - top), round, round);
  canvas.save();
  canvas.translate(0.7, 1.1);
  canvas.drawRRect(line, marks.threadShade);
  canvas.translate(-0.7, -1.1);
  canvas.drawRRect(line, marks.thread);
  canvas.restore();
}

/** Notes in chalk, each digit in its own place. */
export function drawNotes(canvas: SkCanvas, board: Board, column: number, row: number, digits: readonly number[], marks: Marks) {
  'worklet';
  const third = 0.305 * board.cell;
  for (const digit of digits) {
    const x = middleOf(board, column) + (((digit - 1) % 3) - 1) * third - marks.widths[digit - 1] / 2;
    const y = middleOf(board, row) + (Math.floor((digit - 1) / 3) - 1) * third + 0.13 * board.cell;
    canvas.drawText(String(digit), x, y, marks.chalk, marks.font);
  }
}

/** Light that slides over a finished board, smooth as it now is. `way` runs from 0 to 1. */
export function drawSheen(canvas: SkCanvas, board: Board, way: number, { sheen }: Marks) {
  'worklet';
  const shift = (1.9 * way - 0.65) * board.width;
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(3, 3, board.width - 6, board.height - 6), ClipOp.Intersect, true);
  canvas.translate(shift, 0);
  canvas.drawRect(Skia.XYWHRect(-shift, 0, board.width, board.height), sheen);
  canvas.restore();
}
