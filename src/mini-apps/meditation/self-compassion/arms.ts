import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { smoothstep } from '@/kit/numbers/random';

/**
 * Two arms that reach around a light. There is a picture of one straight arm, which is bent along a circle with its hand first, so
 * that it really reaches. In the picture the arm is measured in its own thickness: x from the shoulder to the fingertips, y towards
 * the light.
 */
export const ARM = [0, -1.5, 14.7, 3] as const;
const [LENGTH, REACH] = [14.2, 1.5];

/** Parts of the radius of the whole art, in which all of this is drawn. */
const CIRCLE = 0.38;
const THICK = 0.07;

/** From just beside the lowest point, up on the left and on the right. */
const SIDES = [
  { start: (100 * Math.PI) / 180, sweep: (150 * Math.PI) / 180 },
  { start: (80 * Math.PI) / 180, sweep: (-150 * Math.PI) / 180 },
];
const PIECES = 30;

/** The part of each arm that has come, up to its fingertips. It comes out of the dark softly. */
function bendArms(hug: number) {
  'worklet';
  return SIDES.map(({ start, sweep }) => {
    const points: SkPoint[] = [];
    const places: SkPoint[] = [];
    const colours: SkColor[] = [];
    for (let piece = 0; piece <= PIECES; piece++) {
      const along = (piece / PIECES) * (hug + 0.03);
      const angle = start + along * sweep;
      const shown = smoothstep(0, 0.2, along);
      for (const edge of [-REACH, REACH]) {
        const far = CIRCLE - THICK * edge;
        points.push({ x: far * Math.cos(angle), y: far * Math.sin(angle) });
        places.push({ x: LENGTH * (1 - hug + along), y: edge });
        colours.push(new Float32Array([1, 1, 1, shown]));
      }
    }
    return Skia.MakeVertices(VertexMode.TriangleStrip, points, places, joined(colours));
  });
}

export type Arms = { image: SkImage; paint: SkPaint; closed: SkVertices[] };

export function makeArms(image: SkImage): Arms {
  const [x, y, width] = ARM;
  const place = Skia.Matrix().translate(x, y);
  place.scale(width / image.width(), width / image.width());
  const paint = newPaint();
  paint.setShader(image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None, place));
  return { image, paint, closed: bendArms(1) };
}

/** `hug` goes from 0 to 1. Closed arms are ready; only while they move they are bent anew. */
export function drawArms(canvas: SkCanvas, { paint, closed }: Arms, hug: number, breath: number) {
  'worklet';
  if (hug < 0.01) return;
  const swell = 1 + 0.014 * breath;
  paint.setAlphaf(Math.min(1, 1.6 * hug));
  canvas.save();
  canvas.scale(swell, swell);
  const moving = hug < 0.999;
  for (const arm of moving ? bendArms(hug) : closed) {
    canvas.drawVertices(arm, BlendMode.Modulate, paint);
    if (moving) arm.dispose();
  }
  canvas.restore();
}
