import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, newPaint, shape, stroke } from '@/kit/canvas/brush';
import type { Letters } from '@/kit/canvas/letters';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { paintLines } from '@/kit/canvas/written';
import type { PlayArea } from '@/kit/frame/area';
import { type Leaf, poseOf } from './leaves';
import { LEAF } from './pictures';

/** The outline of a leaf that lies along x from -1 to 1. */
export const leafBody = () => shape('M-1 0C-.5-.62 .45-.58 1 0C.45 .58-.5 .62-1 0Z');

export type LeafArt = { leaves: SkImage; shadow: Still; wave: SkPaint; paint: SkPaint };

export async function paintLeaves(): Promise<LeafArt> {
  return {
    leaves: await loadImage(artPictures['stream-leaves']),
    shadow: paintStill([-1.5, -0.9, 3, 1.8], (canvas) => canvas.drawPath(leafBody(), fill('#03130F', 1, 0.11)), 64),
    wave: newWave(),
    paint: newPaint(),
  };
}

export function freeLeaves({ leaves, shadow }: LeafArt) {
  'worklet';
  leaves.dispose();
  shadow.image.dispose();
}

export const HAND = { size: 14, leading: 1.18 };

/** A thought as it stands on its leaf: dark ink, and light at its lower edge as in a thing that was pressed in. */
export function writeOnLeaf(letters: Letters, lines: readonly string[], detail: number): Still {
  const ink = paintLines(letters, lines, { ...HAND, ink: '#33210C', detail });
  const light = paintLines(letters, lines, { ...HAND, ink: 'rgba(255,240,210,0.45)', detail });
  const { x, y, width, height } = ink.place;
  const paint = newPaint();
  const words = paintStill(
    [x, y, width + 1, height + 1],
    (canvas) => {
      drawStamp(canvas, light, 0.6, 0.8, 1, paint);
      drawStamp(canvas, ink, 0, 0, 1, paint);
    },
    detail,
  );
  ink.image.dispose();
  light.image.dispose();
  return words;
}

/** How far inwards the waves of a landing reach, as a part of its radius. */
const WAVES = 0.3;

/** Round waves of radius 1 seen from above: crests catch the light, troughs are dark. */
function newWave() {
  const [light, dark] = ['#EBFAF5', '#041E20'];
  const slope = [
    [0, light, 0],
    [0.2, light, 0.14],
    [0.34, dark, 0.1],
    [0.52, light, 0.3],
    [0.66, dark, 0.22],
    [0.78, dark, 0.1],
    [0.89, light, 0.62],
    [1, light, 0],
  ] as const;
  const stops = slope.map(([at, ink, opacity]) => [1 - WAVES + WAVES * at, ink, opacity] as const);
  return stroke(around([0, 0], 1, stops), WAVES);
}

/** The ripple where a leaf has come down. It lies on the water and passes below the banks. */
export function drawRipple(canvas: SkCanvas, leaf: Leaf, area: PlayArea, wave: SkPaint) {
  'worklet';
  const { x, y, ripple } = poseOf(leaf, area);
  if (ripple <= 0 || ripple >= 1) return;
  const radius = leaf.len * (0.45 + 0.9 * ripple);
  wave.setAlphaf(1 - ripple);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(radius, 0.7 * radius);
  canvas.drawCircle(0, 0, 1 - WAVES / 2, wave);
  canvas.restore();
}

const PLACE = Skia.XYWHRect(LEAF.left, LEAF.top, LEAF.width, LEAF.height);
const [WIDE, HIGH] = [LEAF.width * LEAF.detail, LEAF.height * LEAF.detail];

export function drawLeaf(canvas: SkCanvas, leaf: Leaf, area: PlayArea, { leaves, shadow, paint }: LeafArt) {
  'worklet';
  const { x, y, turn, fall } = poseOf(leaf, area);
  const { words, len, color } = leaf;
  const degrees = (turn * 180) / Math.PI;
  const size = 1 + 0.35 * fall; // a falling leaf is nearer
  const opacity = Math.min(1, 3 * (1 - fall));

  paint.setAlphaf((0.5 - 0.2 * fall) * opacity);
  drawStamp(canvas, shadow, x + 5 + 22 * fall, y + 8 + 30 * fall, (len / 2) * size * (1 - 0.1 * fall), paint, degrees);

  paint.setAlphaf(opacity);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(degrees, 0, 0);
  canvas.scale(size, size);
  canvas.save();
  canvas.scale(len / 2, len / 2);
  const source = { x: color * WIDE, y: words ? HIGH : 0, width: WIDE, height: HIGH };
  canvas.drawImageRectOptions(leaves, source, PLACE, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
  if (words) drawStamp(canvas, words, 0, 0, 1, paint);
  canvas.restore();
}
