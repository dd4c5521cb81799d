import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { line, newPaint, tint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { toAddress } from '../../shared/strokes/address';
import { evenly } from '../../shared/strokes/line';
import { newSheet } from '../../shared/strokes/sheet';
import { HIGH, WIDE } from './board';
import { type Dust, drawAlong, drawHairs, drawLine, freeDust, newDust, plainly } from './dust';
import { hairsAlong } from './fur';
import { GUESTS, type Lines } from './guests';
import { readMark, visible, type Work } from './marks';

/** Between two places of a line as it is drawn. */
const FINE = 4;

function drawLines(canvas: SkCanvas, lines: Lines, dust: Dust) {
  for (const [half, text] of lines) {
    const path = Skia.Path.MakeFromSVGString(text);
    if (path) drawAlong(canvas, path, half, dust);
    path?.dispose();
  }
}

/** Draws one mark as it is kept. */
function drawMark(canvas: SkCanvas, text: string, dust: Dust) {
  const mark = readMark(text);
  if (mark.what === 'pen') return drawLine(canvas, evenly(mark.points, FINE), dust);
  if (mark.what === 'magnet') return drawHairs(canvas, hairsAlong(mark.points, middleOf(mark.guest)), dust);
  if (mark.what === 'wipe') {
    canvas.drawRect(Skia.XYWHRect(mark.from * WIDE, 0, (mark.to - mark.from) * WIDE, HIGH), newPaint(BlendMode.Clear));
    return;
  }
  const { lines, cold, warm } = GUESTS[mark.guest];
  if (mark.what === 'guest') drawLines(canvas, [...lines, ...cold], dust);
  else {
    for (const one of cold) wipeAway(canvas, one, lines, dust);
    drawLines(canvas, warm, dust);
  }
}

/** Takes a part of a face off the board. What else it touches comes up again. */
function wipeAway(canvas: SkCanvas, [half, text]: Lines[number], others: Lines, dust: Dust) {
  const path = Skia.Path.MakeFromSVGString(text);
  if (!path) return;
  const gone = line('#000000', 2 * half + 6);
  gone.setBlendMode(BlendMode.Clear);
  const { x, y, width, height } = path.getBounds();
  const room = half + 3;
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(x - room, y - room, width + 2 * room, height + 2 * room), ClipOp.Intersect, true);
  canvas.drawPath(path, gone);
  drawLines(canvas, others, dust);
  canvas.restore();
  path.dispose();
}

export const middleOf = (guest: number) => {
  if (guest < 0) return;
  const [x, y] = GUESTS[guest].middle;
  return { x, y };
};

/** The finished strokes of a board, so many pixels a unit. They are given as texts. */
export const newBoardSheet = (detail: number, linear: Dust) => {
  const dust = plainly(linear);
  return newSheet<string>(
    Math.ceil(WIDE * detail),
    Math.ceil(HIGH * detail),
    (canvas) => canvas.clear(tint('#000000', 0)),
    (canvas, text) => {
      canvas.save();
      canvas.scale(detail, detail);
      drawMark(canvas, text, dust);
      canvas.restore();
    },
  );
};

/** A drawing alone, so many pixels wide, in daylight. */
export function addressOf(work: Work, width: number) {
  const detail = width / WIDE;
  const high = Math.round(HIGH * detail);
  const dust = plainly(newDust(Math.min(3, Math.max(1, detail)), false));
  const strokes = paintImage(width, high, (canvas) => {
    canvas.scale(detail, detail);
    for (const text of visible(work)) drawMark(canvas, text, dust);
  });
  const image = paintImage(width, high, (canvas) => {
    canvas.clear(tint('#F5EAD4'));
    canvas.drawImage(strokes, 0, 0);
  });
  strokes.dispose();
  freeDust(dust);
  return toAddress(image, 90);
}
