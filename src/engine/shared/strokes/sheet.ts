import { type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { newSurface } from '@/kit/canvas/surface';

/** After so many strokes the sheet is remembered as it is: a step back does not have to paint all of them again. */
const BETWEEN = 8;
const REMEMBERED = 4;
const NOTHING = Skia.Color('transparent');

/**
 * Finished strokes as one picture, with steps back down to the first. It works on the script thread, so that no hand waits for it: what
 * is not in the picture yet is drawn by the game itself. `clear` paints the bare sheet.
 */
export function newDrawing<Stroke>(
  width: number,
  height: number,
  clear: (canvas: SkCanvas) => void,
  draw: (canvas: SkCanvas, stroke: Stroke) => void,
) {
  const surface = newSurface(width, height);
  if (!surface) throw new Error('There is no memory for the sheet');
  const canvas = surface.getCanvas();
  let painted: Stroke[] = [];
  let marks: { count: number; image: SkImage }[] = [];

  const keepMarks = (wanted: (count: number, i: number) => boolean) => {
    const kept = marks.filter(({ count }, i) => wanted(count, i));
    for (const mark of marks) if (!kept.includes(mark)) mark.image.dispose();
    marks = kept;
  };

  const goBackTo = (same: number) => {
    keepMarks((count) => count <= same);
    const mark = marks[marks.length - 1];
    canvas.clear(NOTHING);
    if (mark) canvas.drawImage(mark.image, 0, 0);
    else clear(canvas);
    painted = painted.slice(0, mark?.count ?? 0);
  };

  clear(canvas);
  return {
    /** A picture of these strokes, or of the first `count` of them: at most so many are painted at once. The picture is the caller's. */
    show(strokes: readonly Stroke[], most = Number.POSITIVE_INFINITY) {
      const differs = painted.findIndex((stroke, i) => stroke !== strokes[i]);
      if (differs >= 0) goBackTo(differs);
      for (const stroke of strokes.slice(painted.length, painted.length + most)) {
        draw(canvas, stroke);
        painted.push(stroke);
        if (painted.length % BETWEEN) continue;
        surface.flush();
        marks.push({ count: painted.length, image: surface.makeImageSnapshot() });
        if (marks.length > REMEMBERED) keepMarks((_, i) => i % 2 === 1 || i === REMEMBERED);
      }
      surface.flush();
      return { image: surface.makeImageSnapshot(), count: painted.length };
    },
    free() {
      keepMarks(() => false);
      surface.dispose();
    },
  };
}

export type Sheet<Stroke> = ReturnType<typeof newDrawing<Stroke>>;
