import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { drawStamp, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { byLamp, dye } from './cloths';
import { ROLLS } from './pictures';
import { fabricOf, LOADS } from './pieces';
import type { World } from './world';

/** How a weave looks on the pile, before it is dyed. */
type Undyed = Record<keyof typeof ROLLS, { top: Still; roll: Still }>;
export type Folded = { top: Still; roll: Still; each: number; dyed: SkPaint };

export function foldAll(load: number, basket: number, undyed: Undyed, dark: boolean) {
  return LOADS[load].map((piece, at): Folded | undefined => {
    if (piece.what !== 'cloth') return undefined;
    const { colour, accent } = fabricOf(load, at, basket);
    return { ...undyed[piece.weave], each: ROLLS[piece.weave], dyed: dye(byLamp(colour, dark), byLamp(accent, dark), dark) };
  });
}

/** How high the first pieces stand. */
export function heightOf(stack: readonly number[], folded: readonly (Folded | undefined)[]) {
  'worklet';
  let high = 0;
  stack.forEach((layers, at) => {
    high += layers ? Math.ceil(layers / 2) * (folded[at]?.each ?? 0) + 1 : 0;
  });
  return high;
}

/** Nobody stacks quite straight, and a high pile leans. */
const leanOf = (at: number, up: number) => {
  'worklet';
  return 7 * (hash01(at * 3.7) - 0.5) + 0.00034 * up * up;
};

/** Draws the pile with the middle of its foot at (0, 0). Returns how high it is and where its top lies. */
export function drawStack(
  canvas: SkCanvas,
  { stack, pressed }: Pick<World, 'stack' | 'pressed'>,
  folded: readonly (Folded | undefined)[],
  press: number,
) {
  'worklet';
  // What falls on a pile goes through all of it, and comes back.
  const squash = press * (1 - 0.09 * Math.sin(pressed * Math.PI) * pressed);
  let up = 0;
  let lean = 0;
  stack.forEach((layers, at) => {
    const piece = folded[at];
    if (!layers || !piece) return;
    const rolls = Math.ceil(layers / 2);
    lean = leanOf(at, up);
    const wide = 0.95 + 0.06 * hash01(at * 7.1);
    canvas.save();
    canvas.translate(lean, -up);
    canvas.scale(wide, squash);
    for (let n = 0; n < rolls; n++) drawStamp(canvas, piece.roll, 2.4 * (hash01(at * 5 + n) - 0.5), -(n + 1) * piece.each, 1, piece.dyed);
    drawStamp(canvas, piece.top, 0, -rolls * piece.each, 1, piece.dyed);
    canvas.restore();
    up += (rolls * piece.each + 1) * squash;
  });
  return { up, lean };
}
