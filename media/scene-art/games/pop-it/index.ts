import { AlphaType, BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { layBoard, sizeOf } from '@/engine/games/pop-it/boards';
import { drawFace, looksIn, UNIT } from '@/engine/games/pop-it/face';
import { BOARD_PICTURES, BUCKLED, FRONT, ROW_LOOKS, SHADOW_SIDE, SILICONE, SPREAD, WAITING_SIDE } from '@/engine/games/pop-it/looks';
import { BOARDS } from '@/engine/games/pop-it/shapes';
import { imageOf } from '../../pixels';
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

const SHADOW = SHADOW_SIDE + 2 * SPREAD;

type Pixels = { pixels: Uint8Array; width: number; height: number };

/** Colours are multiplied by how opaque they are: else edges turn dark when the picture is made smaller. */
function softImage({ pixels, width, height }: Pixels) {
  const shares = pixels.map((value, at) => (at % 4 === 3 ? value : (value * pixels[at | 3]) / 255));
  return imageOf(shares, width, height, AlphaType.Premul);
}

/** Puts what was worked out pixel by pixel on a canvas, at half its size, which smooths its edges. */
function lay(canvas: SkCanvas, pixels: Pixels) {
  canvas.scale(0.5, 0.5);
  canvas.drawImageOptions(softImage(pixels), 0, 0, FilterMode.Linear, MipmapMode.None);
}

/** Of each board and its back, for any colour of shade. */
function paintShadows(canvas: SkCanvas) {
  const paint = Skia.Paint();
  paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('black'), BlendMode.SrcIn));
  paint.setImageFilter(Skia.ImageFilter.MakeBlur(3.4, 3.4, TileMode.Decal, null));
  ROW_LOOKS.forEach(([n, back], place) => {
    const slab = softImage(paintSlab(BOARDS[n], CUTS[n], SILICONE, 2 * SHADOW_SIDE, back === 1));
    const whole = Skia.XYWHRect(0, 0, slab.width(), slab.height());
    const lies = Skia.XYWHRect(place * SHADOW + SPREAD, SPREAD, SHADOW_SIDE, slab.height() / 2);
    canvas.drawImageRectOptions(slab, whole, lies, FilterMode.Linear, MipmapMode.None, paint);
  });
}

/** All boards as they wait in their row, side by side. */
function paintWaiting(canvas: SkCanvas) {
  const domes = softImage(paintDomes(SILICONE, DOME));
  const edge = Skia.Paint();
  edge.setColorFilter(Skia.ColorFilter.MakeMatrix([0.78, 0, 0, 0, 0, 0, 0.78, 0, 0, 0, 0, 0, 0.78, 0, 0, 0, 0, 0, 1, 0]));
  ROW_LOOKS.forEach(([n, back], place) => {
    const slab = softImage(paintSlab(BOARDS[n], CUTS[n], SILICONE, BOARD, back === 1));
    const laid = layBoard(n, { width: BOARD, height: 2 * BOARD }, back === 1);
    const high = Math.ceil(laid.height + FRONT * BOARD);
    const large = Skia.Surface.Make(BOARD, high);
    if (!large) throw new Error('There is no surface to paint on');
    large.getCanvas().translate(BOARD / 2, laid.height / 2);
    const slabs = BOARDS.map((): [typeof slab, typeof slab] => [slab, slab]);
    drawFace(large.getCanvas(), laid, back, undefined, { slabs, domes, looks: looksIn(domes), unit: UNIT, paint: Skia.Paint(), edge });
    const size = WAITING_SIDE / BOARD;
    canvas.drawImageRectOptions(
      large.makeImageSnapshot(),
      Skia.XYWHRect(0, 0, BOARD, high),
      Skia.XYWHRect(place * WAITING_SIDE, 0, WAITING_SIDE, high * size),
      FilterMode.Linear,
      MipmapMode.Linear,
    );
  });
}

const board = (n: number, mirrored = false) => ({
  width: BOARD,
  height: Math.round((BOARD * sizeOf(BOARDS[n].spots).height) / sizeOf(BOARDS[n].spots).width),
  quality: 80,
  draw: (canvas: SkCanvas) => lay(canvas, paintSlab(BOARDS[n], CUTS[n], SILICONE, 2 * BOARD, mirrored)),
});

export const pictures = {
  ...Object.fromEntries(
    BOARD_PICTURES.flatMap(([front, back], n) => [[front, board(n)], ...(back === front ? [] : [[back, board(n, true)]])]),
  ),
  'pop-domes': {
    width: BUCKLED.length * DOME,
    height: SILICONE.length * DOME,
    quality: 78,
    draw: (canvas: SkCanvas) => lay(canvas, paintDomes(SILICONE, 2 * DOME)),
  },
  'pop-waiting': { width: ROW_LOOKS.length * WAITING_SIDE, height: WAITING_SIDE + 8, quality: 84, draw: paintWaiting },
  'pop-shadows': { width: ROW_LOOKS.length * SHADOW, height: SHADOW + 4, quality: 70, draw: paintShadows },
};
