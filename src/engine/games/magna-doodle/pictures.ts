/*
 * Turns the marks of a drawing, kept as texts, into dust on a Skia canvas. Drawing happens in
 * board units, and the sheet and the exported picture scale the canvas to pixels first. A photo
 * sends the boards inside it through the same path as any other mark. Marks have to be drawn in
 * the order they were kept, because wipes and warmed faces clear what already lies there. Clearing
 * leaves pixels transparent, so strokes need a layer of their own, with the paper put below them
 * afterwards.
 */
import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { line, newPaint, tint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { toAddress } from '../../shared/strokes/address';
import { evenly } from '../../shared/strokes/line';
import { newDrawing } from '../../shared/strokes/sheet';
import { HIGH, WIDE } from './board';
import { type Dust, drawAlong, drawHairs, drawLine, freeDust, newDust, plainly } from './dust';
import { hairsAlong } from './fur';
import { GUESTS, type Lines } from './guests';
import { readMark, type Visit, visible, type Work } from './marks';
import type { Companion } from './world';

/** Between two places of a line as it is drawn. */
const FINE = 4;

function drawLines(canvas: SkCanvas, lines: Lines, dust: Dust) {
  for (const [half, text] of lines) {
    const path = Skia.Path.MakeFromSVGString(text);
    if (path) drawAlong(canvas, path, half, dust);
    // A path holds native memory and is freed as soon as it is drawn; a text that cannot be parsed
    // gives null and is skipped.
    path?.dispose();
  }
}

/** Draws one mark as it is kept. */
function drawMark(canvas: SkCanvas, text: string, dust: Dust) {
  const mark = readMark(text);
  if (mark.what === 'pen') return drawLine(canvas, evenly(mark.points, FINE), dust);
  if (mark.what === 'magnet') return drawHairs(canvas, hairsAlong(mark.points, middleOf(mark.guest)), dust);
  if (mark.what === 'wipe') {
    // Inside a photo, the clip around each print keeps this strip within one friend's quarter.
    canvas.drawRect(Skia.XYWHRect(mark.from * WIDE, 0, (mark.to - mark.from) * WIDE, HIGH), newPaint(BlendMode.Clear));
    return;
  }
  if (mark.what === 'photo') return drawPhoto(canvas, mark.friends, dust);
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
  // Reaches 3 units past the line on either side: a half of 2 gives a stroke 10 wide, 5 from its
  // centre, which is also the `room` below.
  const gone = line('#000000', 2 * half + 6);
  gone.setBlendMode(BlendMode.Clear);
  const { x, y, width, height } = path.getBounds();
  const room = half + 3;
  canvas.save();
  // Bounds leave out the width of the stroke, hence the room. The clip keeps the lines drawn again
  // from doubling over the rest of the face.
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

/** Somebody as the board knows them. */
export function companionOf({ guest, warm }: Visit): Companion {
  const { lines, gait, middle } = GUESTS[guest];
  const [x, y] = middle;
  if (!warm) return { x, y };
  let [from, to] = [x, x];
  for (const [half, text] of lines) {
    const path = Skia.Path.MakeFromSVGString(text);
    const bounds = path?.getBounds();
    // The span starts at the middle and only widens. With x at 100, a line from 80 to 130 and a
    // half of 2, it runs from 78 to 132, and its middle is 105.
    if (bounds) [from, to] = [Math.min(from, bounds.x - half), Math.max(to, bounds.x + bounds.width + half)];
    path?.dispose();
  }
  return { x, y, goes: { gait, from, middle: (from + to) / 2 } };
}

/** Each of those who came back as a small board, side by side. */
function drawPhoto(canvas: SkCanvas, friends: readonly Work[], dust: Dust) {
  friends.forEach((friend, n) => {
    canvas.save();
    // Rows of two: friend 3 lands in column 1, row 1, the lower right quarter.
    canvas.translate(((n % 2) * WIDE) / 2, (Math.floor(n / 2) * HIGH) / 2);
    canvas.scale(0.5, 0.5);
    // Set after the scaling, so 12 here is 6 on the board, just where the edges of the prints run.
    canvas.clipRect(Skia.XYWHRect(12, 12, WIDE - 24, HIGH - 24), ClipOp.Intersect, true);
    for (const text of friend) drawMark(canvas, text, dust);
    canvas.restore();
  });
  drawLines(canvas, PRINTS, dust);
}

/** The edges of the four prints. */
const PRINTS: Lines = [0, 1, 2, 3].map((n) => [
  1.2,
  `M${6 + ((n % 2) * WIDE) / 2} ${6 + (Math.floor(n / 2) * HIGH) / 2} h${WIDE / 2 - 12} v${HIGH / 2 - 12} h${12 - WIDE / 2}Z`,
]);

/** The finished strokes of a board, so many pixels a unit. They are given as texts. */
export const newBoardSheet = (detail: number, linear: Dust) => {
  const dust = plainly(linear);
  return newDrawing<string>(
    Math.ceil(WIDE * detail),
    Math.ceil(HIGH * detail),
    (canvas) => canvas.clear(tint('#000000', 0)),
    (canvas, text) => {
      // Without the restore, the scale would pile up from mark to mark on a canvas that is used
      // again.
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
