import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { paintImage } from '@/kit/canvas/paint';
import { newSurface } from '@/kit/canvas/surface';
import { type Colour, parseColor, WHITE } from '@/kit/numbers/colour';
import { COLOURS } from '../../shared/strokes/colours';
import { evenly } from '../../shared/strokes/line';
import { newDrawing } from '../../shared/strokes/sheet';
import { coil, globe, petal } from './bodies';
import { bodyOf, type Clay, cushion, drawColour, drawLean, drawLit, freeClay, newClay, type Skin, skin } from './clay';
import { TURN, turned } from './disc';
import { type Mark, outlineOf } from './marks';
import { clearDisc, drawBare } from './plate';

export const COLOUR: Colour[] = COLOURS.map(({ colour }) => parseColor(colour) ?? WHITE);

/** Between two sections of a coil. */
export const GAP = 0.022;

/** The angle at which a mark lies. */
export const middleOf = ({ points }: Pick<Mark, 'points'>) => {
  'worklet';
  const i = 3 * Math.floor(points.length / 6);
  return Math.atan2(points[i + 1], points[i]);
};

/** The places of a bead and its copies. In the middle they are one. */
export function ringOf(x: number, y: number, copies: number) {
  'worklet';
  const places: { x: number; y: number }[] = [];
  for (let copy = 0; copy < (x === 0 && y === 0 ? 1 : copies); copy++) places.push(turned(x, y, (copy * TURN) / copies));
  return places;
}

/** The body of a mark, `grown` from 0, the line as it was drawn, to 1. */
export function skinOf({ shape, copies, points }: Mark, grown: number, pixel: number): Skin {
  'worklet';
  if (shape === 'cushion') return cushion(outlineOf(points), Math.min(1, grown), pixel);
  return skin(shape === 'petal' ? petal(points, copies, grown) : coil(evenly(points, GAP)), pixel);
}

/** The picture of a disc without its beads: its colours, and beside them how it leans. */
export const newDiscSheet = (radius: number, dark: boolean) => {
  const size = 2 * Math.round(radius);
  const half = (canvas: SkCanvas, n: number, draw: () => void) => {
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(n * size, 0, size, size), ClipOp.Intersect, false);
    canvas.translate((n + 0.5) * size, size / 2);
    canvas.scale(size / 2, size / 2);
    draw();
    canvas.restore();
  };
  const bodyIn = (mark: Mark) => skinOf(mark, 1, 2 / size);
  const colour = (canvas: SkCanvas, { colour, ...mark }: Mark, body: Skin, step?: number) =>
    half(canvas, 0, () => drawColour(canvas, body, { copies: mark.copies, at: middleOf(mark), step }, COLOUR[colour]));
  const lean = (canvas: SkCanvas, mark: Mark, body: Skin, step?: number) =>
    half(canvas, 1, () => drawLean(canvas, body, { copies: mark.copies, at: middleOf(mark), step }));
  const layer = newSurface(2 * size, size);
  /** Each copy takes two steps, one in either half. */
  let ahead: { mark: Mark; body: Skin; steps: number } | undefined;
  const isReady = (mark: Mark) => ahead?.mark === mark && ahead.steps > 2 * mark.copies + 1;
  const sheet = newDrawing<Mark>(
    2 * size,
    size,
    (canvas) => clearDisc(canvas, size, dark),
    (canvas, mark) => {
      if (!layer || !isReady(mark)) {
        const body = bodyIn(mark);
        colour(canvas, mark, body);
        lean(canvas, mark, body);
        return;
      }
      layer.flush();
      const image = layer.makeImageSnapshot();
      canvas.drawImage(image, 0, 0);
      image.dispose();
    },
  );
  return {
    ...sheet,
    /** Paints a little more of a mark ahead of its turn, so that no frame has to wait for all. Returns whether it is ready. */
    prepare(mark: Mark) {
      if (!layer || mark.copies < 2) return true;
      if (ahead?.mark !== mark) {
        layer.getCanvas().clear(Skia.Color('transparent'));
        ahead = { mark, body: bodyIn(mark), steps: 0 };
      } else if (!isReady(mark)) {
        const paint = ahead.steps % 2 ? lean : colour;
        paint(layer.getCanvas(), mark, ahead.body, ahead.steps++ >> 1);
      }
      return isReady(mark);
    },
    free() {
      sheet.free();
      layer?.dispose();
    },
  };
};

/** A ball of clay as a body: it is drawn round a middle of its own. */
export const ball = (size: number, halo?: number) => bodyOf(skin(globe(size), size / 40, halo));

/** A finished work round the middle of a canvas, with a radius of 1. `pixel` is a share of that. */
function drawWork(canvas: SkCanvas, marks: readonly Mark[], clay: Clay, pixel: number) {
  drawBare(canvas);
  for (const mark of marks) {
    if (mark.shape === 'bead') continue;
    const body = bodyOf(skinOf(mark, 1, pixel));
    drawLit(canvas, clay, mark.colour, [body], mark.copies, middleOf(mark));
    body.dispose();
  }
  for (const { shape, points, colour, copies } of marks) {
    if (shape !== 'bead') continue;
    const body = ball(points[2]);
    for (const { x, y } of ringOf(points[0], points[1], copies)) {
      canvas.save();
      canvas.translate(x, y);
      drawLit(canvas, clay, colour, [body], 1, 0);
      canvas.restore();
    }
    body.dispose();
  }
}

/** The work alone, so many pixels wide, in daylight. */
export function paintWork(marks: readonly Mark[], width: number) {
  const clay = newClay(COLOUR, WHITE);
  const image = paintImage(width, width, (canvas) => {
    canvas.translate(width / 2, width / 2);
    canvas.scale(width / 2, width / 2);
    drawWork(canvas, marks, clay, 2 / width);
  });
  freeClay(clay);
  return image;
}
