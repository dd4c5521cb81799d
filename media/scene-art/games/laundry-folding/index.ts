import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { type Part, TERRY, THINGS, UNDYED } from '@/engine/games/laundry-folding/pictures';
import { pair, sock } from './socks';
import { drawTerry } from './terry';
import { ball, basket, heap, hollow } from './things';
import { roll, seams, top } from './undyed';

function put(canvas: SkCanvas, { x, y, left, top, width, height }: Part, paint: (canvas: SkCanvas) => void) {
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, false);
  canvas.translate(x - left, y - top);
  paint(canvas);
  canvas.restore();
}

function drawThings(canvas: SkCanvas) {
  canvas.scale(THINGS.detail, THINGS.detail);
  THINGS.socks.forEach((part, look) => put(canvas, part, () => sock(canvas, look)));
  THINGS.pairs.forEach((part, look) => put(canvas, part, () => pair(canvas, look)));
  put(canvas, THINGS.hollow, hollow);
  put(canvas, THINGS.front, basket);
  put(canvas, THINGS.ball, ball);
  put(canvas, THINGS.heap, heap);
}

function drawUndyed(canvas: SkCanvas) {
  canvas.scale(UNDYED.detail, UNDYED.detail);
  put(canvas, UNDYED.seams, seams);
  for (const weave of ['terry', 'shirt', 'linen'] as const) {
    put(canvas, UNDYED[weave].top, () => top(canvas, weave));
    put(canvas, UNDYED[weave].roll, () => roll(canvas, weave));
  }
}

const sized = ({ width, height, detail }: { width: number; height: number; detail: number }) => ({
  width: Math.ceil(width * detail),
  height: Math.ceil(height * detail),
});

export const pictures = {
  'laundry-terry': { width: TERRY.pixels, height: TERRY.pixels, quality: 50, draw: drawTerry },
  'laundry-things': { ...sized(THINGS), quality: 84, draw: drawThings },
  // Its channels are no colours, so little may be lost.
  'laundry-undyed': { ...sized(UNDYED), quality: 97, draw: drawUndyed },
};
