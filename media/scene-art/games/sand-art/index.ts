import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { PICTURES } from '@/engine/games/sand-art/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { pictureOf } from '../../picture';
import { THINGS_SHADER } from './shader';

type Box = readonly [number, number, number, number];
const thing = (kind: number, [x, y, width, height]: Box, detail: number, quality: number) =>
  pictureOf({ x, y, width, height, detail }, quality, (canvas: SkCanvas) => {
    const paint = newPaint(BlendMode.Plus);
    paint.setShader(compile(THINGS_SHADER).makeShader([1 / detail, kind]));
    paint.setAlphaf(0.25);
    // four looks at each pixel, for edges inside the shape
    for (const [dx, dy] of [
      [0.25, 0.1],
      [-0.1, 0.25],
      [-0.25, -0.1],
      [0.1, -0.25],
    ]) {
      canvas.save();
      canvas.translate(dx / detail, dy / detail);
      canvas.drawRect({ x: x - 1, y: y - 1, width: width + 2, height: height + 2 }, paint);
      canvas.restore();
    }
  });

export const pictures = {
  'sand-bottle': thing(0, PICTURES.glass, 2, 82),
  'sand-flask': thing(4, PICTURES.glass, 1.6, 80),
  'sand-jar': thing(5, PICTURES.glass, 1.6, 80),
  'sand-cork': thing(1, PICTURES.cork, 2.4, 80),
  'sand-heap': thing(2, PICTURES.heap, 2, 78),
  'sand-paper': thing(3, PICTURES.paper, 2, 80),
};
