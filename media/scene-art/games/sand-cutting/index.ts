import { BlendMode, ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { CRAB, FIND, FINDS, PICTURES, POSES } from '@/engine/games/sand-cutting/pictures';
import { NEAR, RIGHT, SUN, UP } from '@/engine/games/sand-cutting/view';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { pictureOf } from '../../picture';
import { CRAB_SHADER } from './crab';
import { THINGS_SHADER } from './shader';

type Box = readonly [x: number, y: number, width: number, height: number];

/** `what` are the last uniforms of the shader. */
function trace(canvas: SkCanvas, shader: string, [x, y, width, height]: Box, detail: number, what: number[]) {
  const paint = newPaint(BlendMode.Plus);
  paint.setShader(compile(shader).makeShader([...RIGHT, ...UP, ...NEAR, ...SUN, 1 / detail, ...what]));
  // four looks at each pixel, for edges inside the shape
  for (const [dx, dy] of [
    [0.25, 0.1],
    [-0.1, 0.25],
    [-0.25, -0.1],
    [0.1, -0.25],
  ]) {
    canvas.save();
    canvas.clipRect({ x, y, width, height }, ClipOp.Intersect, false);
    canvas.translate(dx / detail, dy / detail);
    paint.setAlphaf(0.25);
    canvas.drawRect({ x: x - 1, y: y - 1, width: width + 2, height: height + 2 }, paint);
    canvas.restore();
  }
}

const thing = (kind: number, box: Box, detail: number, quality: number) =>
  pictureOf({ x: box[0], y: box[1], width: box[2], height: box[3], detail }, quality, (canvas) =>
    trace(canvas, THINGS_SHADER, box, detail, [kind]),
  );

/** Pictures side by side, as a strip. */
const strip = (count: number, box: Box, detail: number, what: (n: number) => number[]) =>
  pictureOf({ x: box[0], y: box[1], width: count * box[2], height: box[3], detail }, 82, (canvas) => {
    for (let n = 0; n < count; n++) {
      canvas.save();
      canvas.translate(n * box[2], 0);
      trace(canvas, CRAB_SHADER, box, detail, what(n));
      canvas.restore();
    }
  });

export const pictures = {
  'sand-plate': thing(0, PICTURES.plate, 2, 80),
  'sand-blade': thing(1, PICTURES.blade, 2, 84),
  'sand-mould': thing(2, PICTURES.mould, 1.6, 80),
  'sand-crab': strip(POSES, CRAB, 3, (pose) => [pose, -1]),
  'sand-finds': strip(FINDS.length, FIND, 3, (find) => [0, find]),
};
