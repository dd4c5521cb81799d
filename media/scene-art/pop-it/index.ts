import { AlphaType, ColorType, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { sizeOf } from '@/engine/pop-it/boards';
import { BOARD_PICTURES, BUCKLED, SILICONE } from '@/engine/pop-it/looks';
import { BOARDS } from '@/engine/pop-it/shapes';
import { paintDomes } from './domes';
import { type Cut, type Disc, paintSlab } from './slab';

const steps = (count: number) => Array.from({ length: count + 1 }, (_, i) => i / count);

/** Fills the notches between the domes of a circle, or of its upper half. */
const rim = (radius: number, wide: number, half: boolean) =>
  steps(240).map((at): Disc => {
    const angle = half ? -Math.PI * at : 2 * Math.PI * at;
    return [radius * Math.cos(angle), radius * Math.sin(angle), wide];
  });

const EDGE = 1.93;
const SIDES = steps(400).flatMap((at): Disc[] => {
  const along = EDGE * (2 * at - 1);
  return [-EDGE, EDGE].flatMap((edge): Disc[] => [
    [along, edge, 0.2],
    [edge, along, 0.2],
  ]);
});

/** In the order of the boards. */
const CUTS: readonly Cut[] = [
  { hollow: 0.5, more: SIDES },
  { hollow: 1.1 },
  { hollow: 0.35, more: steps(40).map((at) => [2.5 * (2 * at - 1), 1, 0.62] as const) },
  { hollow: 0.5, more: [3.6, 2.6, 1.6].flatMap((radius) => rim(radius, 0.62, true)) },
  { hollow: 0.5 },
  { hollow: 0.5, more: [3.36, 2.38].flatMap((radius) => rim(radius, 0.62, false)) },
];

/** Pixels across a board, and across a dome with its shadow. */
const BOARD = 660;
const DOME = 176;

type Pixels = { pixels: Uint8Array; width: number; height: number };

/** Puts what was worked out pixel by pixel on a canvas, at half its size, which smooths its edges. */
function lay(canvas: SkCanvas, { pixels, width, height }: Pixels, scale: number) {
  const format = { width, height, alphaType: AlphaType.Unpremul, colorType: ColorType.RGBA_8888 };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * width);
  if (!image) throw new Error('There is no image of these pixels');
  canvas.scale(scale, scale);
  canvas.drawImageOptions(image, 0, 0, FilterMode.Linear, MipmapMode.None);
}

const board = (n: number, mirrored = false) => ({
  width: BOARD,
  height: Math.round((BOARD * sizeOf(BOARDS[n].spots).height) / sizeOf(BOARDS[n].spots).width),
  quality: 80,
  draw: (canvas: SkCanvas) => lay(canvas, paintSlab(BOARDS[n], CUTS[n], SILICONE, 2 * BOARD, mirrored), 0.5),
});

export const pictures = {
  ...Object.fromEntries(
    BOARD_PICTURES.flatMap(([front, back], n) => [[front, board(n)], ...(back === front ? [] : [[back, board(n, true)]])]),
  ),
  'pop-domes': {
    width: BUCKLED.length * DOME,
    height: SILICONE.length * DOME,
    quality: 78,
    draw: (canvas: SkCanvas) => lay(canvas, paintDomes(SILICONE, 2 * DOME), 0.5),
  },
};
