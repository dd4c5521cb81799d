import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, evenly, fill, line, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { drawHead, freeBody, freeFace, paintBody, paintFace, type Strokes } from './body';
import { readDo } from './keep';
import { DOGS } from './looks';
import { FIRST, newWorld, type Place } from './world';

/** A print with a white edge, and a point of its picture in points of the dog. */
const PRINT = { width: 42, height: 50, picture: 36, dog: 0.094 } as const;

/** One dog, as he went home: hair stands where foam stood. */
function paintPrint(canvas: SkCanvas, n: number, looks: string, place: Place, strokes: Omit<Strokes, 'body' | 'face'>) {
  const { width, height, picture, dog } = PRINT;
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-width / 2 + 1, 2, width, height), 2, 2), fill('#5E1B30', 0.3, 2));
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(-width / 2, 0, width, height), 2, 2),
    across([0, 0], [20, height], evenly(['#FFFFFF', '#F3E6E4'])),
  );
  canvas.save();
  canvas.translate(0, 3);
  canvas.clipRect(Skia.XYWHRect(-picture / 2, 0, picture, picture), 1, true);
  canvas.drawPaint(across([0, 0], [16, picture], evenly([n % 2 ? '#D6ECE6' : '#F9D9DF', n % 2 ? '#A9CFC6' : '#E8AEBB'])));
  canvas.translate(0, 0.66 * picture);
  canvas.scale(dog, dog);
  const world = newWorld({ ...FIRST, round: n }, place, true);
  readDo(world.tufts, looks);
  world.phase = 'fluffy';
  const body = paintBody(DOGS[n], 0.35);
  const face = paintFace(DOGS[n], 0.35);
  drawHead(canvas, world, { ...strokes, body, face });
  freeBody(body);
  freeFace(face);
  canvas.restore();
  // a peg holds it
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-2.5, -6, 5, 12), 1.5, 1.5), across([-2, 0], [3, 0], evenly(['#F3D3A6', '#B9824E'])));
}

/** A string along the wall, with a photograph of each dog that has been here. */
export function paintPhotos(photos: readonly string[], place: Place, strokes: Omit<Strokes, 'body' | 'face'>): Still {
  const { width, top } = place;
  const size = Math.min(1.15, width / (DOGS.length * (PRINT.width + 4)));
  const step = width / DOGS.length;
  const sag = (x: number) => top + 16 + 12 * Math.sin((Math.PI * x) / Math.max(1, width));
  const taken = photos.slice(0, DOGS.length);
  const any = taken.some(Boolean);
  return paintStill([0, top, any ? width : 1, any ? 84 : 1], (canvas) => {
    if (!any) return;
    const way = Array.from({ length: 17 }, (_, n) => `${n ? 'L' : 'M'}${(n * width) / 16} ${sag((n * width) / 16)}`).join(' ');
    canvas.drawPath(shape(way), line('#7A3148', 1.2, 0.6));
    taken.forEach((looks, n) => {
      if (!looks) return;
      const x = (n + 0.5) * step;
      canvas.save();
      canvas.translate(x, sag(x));
      canvas.rotate(3.5 * Math.sin(5 * n + 1), 0, 0);
      canvas.scale(size, size);
      paintPrint(canvas, n, looks, place, strokes);
      canvas.restore();
    });
  });
}
