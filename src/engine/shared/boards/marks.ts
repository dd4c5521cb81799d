import { ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, fill, line, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Place } from './carry';
import type { BoardWorld } from './play';
import type { Scene } from './scene';
import { columnAt, rowAt } from './table';

/** Light that comes up through the squares, and the shadow of somebody who stands in it. */
export type Marks = { glow: Still; dread: Still };

export const paintMarks = (): Marks => ({
  glow: paintStill(
    [-0.5, -0.5, 1, 1],
    (canvas) => {
      const square = Skia.RRectXY(Skia.XYWHRect(-0.46, -0.46, 0.92, 0.92), 0.1, 0.1);
      canvas.drawRRect(square, fill([255, 196, 92], 0.5, 0.03));
      canvas.drawRRect(square, line([206, 120, 30], 0.045, 0.75));
      canvas.drawRRect(
        square,
        around([0, 0], 0.6, [
          [0, [255, 244, 200], 0.85],
          [0.5, [255, 214, 124], 0.4],
          [1, [255, 190, 90], 0.1],
        ]),
      );
    },
    64,
  ),
  dread: paintStill(
    [-0.5, -0.5, 1, 1],
    (canvas) => {
      const dark = fill([40, 18, 30], 0.8, 0.028);
      canvas.clipRect(Skia.XYWHRect(-0.46, -0.46, 0.92, 0.92), ClipOp.Intersect, true);
      canvas.drawPath(shape('M-.7 -.2 L-.2 -.7 L-.04 -.2 Q.1 -.13 .04 .02 Q-.08 .1 -.17 -.02 Z'), dark);
      canvas.drawCircle(0.13, 0.13, 0.19, dark);
    },
    64,
  ),
});

/** Where the thing in the hand may go, where the last move went, who calls, and a touch that was heard and waits. */
export function drawMarks(canvas: SkCanvas, world: BoardWorld, { matrix, plain }: Scene, { glow, dread }: Marks) {
  'worklet';
  const { now, reach, hand, held, things, places, waiting, glow: lit } = world;
  canvas.save();
  canvas.concat(matrix);
  const mark = ({ x, z }: Place, still: Still, opacity: number) => {
    'worklet';
    canvas.save();
    canvas.translate(x, z);
    plain.setAlphaf(opacity);
    canvas.drawImageRectOptions(still.image, still.whole, still.place, FilterMode.Linear, MipmapMode.None, plain);
    canvas.restore();
  };
  if (held < 0) {
    for (const place of now.last) mark(place, glow, 0.5);
    for (const thing of now.calls) mark(things[thing].home, glow, 0.85);
  }
  for (const tap of [waiting?.first, waiting]) {
    if (!tap) continue;
    const z = Math.floor(rowAt(places, tap.y));
    const x = Math.floor(columnAt(places, tap.x, z + 0.5));
    if (x >= 0 && z >= 0 && x < places.columns && z < places.rows) mark({ x: x + 0.5, z: z + 0.5 }, glow, 0.5);
  }
  if (lit > 0) {
    for (const place of reach) {
      const near = Math.abs(place.x - hand.x) < 0.5 && Math.abs(place.z - hand.z) < 0.5;
      mark(place, glow, lit * (near ? 1 : 0.7));
    }
    for (const way of now.ways) if (way.dread && way.thing === held) mark(way.stops[0], dread, lit);
  }
  canvas.restore();
}
