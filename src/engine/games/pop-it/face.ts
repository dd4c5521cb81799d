import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import type { ToyArt } from './art';
import type { Board } from './boards';
import { BUCKLED, FRONT, REACH, SHADOW_SIDE, SILICONE, SPREAD } from './looks';
import { SHIVER_SECONDS, type Toy } from './sim';

type FaceArt = Pick<ToyArt, 'slabs' | 'domes' | 'looks' | 'unit' | 'paint' | 'edge'>;
type ShadowArt = Pick<ToyArt, 'shadows' | 'shadowLooks' | 'shade' | 'deep'>;

/** Where a dome's picture lies around it, in its radii. */
export const UNIT = Skia.XYWHRect(-REACH, -REACH, 2 * REACH, 2 * REACH);

/** Where in the picture of the domes each colour stands, and in each how far it is pushed. */
export function looksIn(domes: SkImage) {
  const side = domes.width() / BUCKLED.length;
  return SILICONE.map((_, colour) => BUCKLED.map((__, state) => Skia.XYWHRect(state * side, colour * side, side, side)));
}

/** `wide` is how much of its width is seen while it is turned, `lift` how high it is then. */
export function drawShadow(canvas: SkCanvas, { index, width, height }: Board, back: number, wide: number, lift: number, art: ShadowArt) {
  'worklet';
  const spread = (SPREAD / SHADOW_SIDE) * width;
  art.shade.setAlphaf(art.deep * (1 - 0.8 * lift));
  canvas.save();
  // The light comes from the upper left: what is lifted throws its shadow farther to the lower right.
  canvas.translate((0.02 + 0.14 * lift) * width, (0.032 + 0.16 * lift) * width);
  canvas.scale(Math.max(0.05, wide), 1);
  canvas.drawImageRectOptions(
    art.shadows,
    art.shadowLooks[index][back],
    Skia.XYWHRect(-width / 2 - spread, -height / 2 - spread, width + 2 * spread, height + 2 * spread),
    FilterMode.Linear,
    MipmapMode.None,
    art.shade,
  );
  canvas.restore();
}

/** A board around (0, 0), with its domes as they stand. */
export function drawFace(canvas: SkCanvas, board: Board, back: number, domes: Toy['domes'] | undefined, art: FaceArt) {
  'worklet';
  const { width, height, index } = board;
  const slab = art.slabs[index][back];
  const whole = Skia.XYWHRect(0, 0, slab.width(), slab.height());
  const place = Skia.XYWHRect(-width / 2, -height / 2, width, height);
  // One looks at it a little from below, and so sees how thick it is.
  const front = Skia.XYWHRect(-width / 2, -height / 2 + FRONT * width, width, height);
  canvas.drawImageRectOptions(slab, whole, front, FilterMode.Linear, MipmapMode.None, art.edge);
  canvas.drawImageRectOptions(slab, whole, place, FilterMode.Linear, MipmapMode.None, art.paint);
  for (let n = 0; n < board.domes.length; n++) {
    const { x, y, radius, colour } = board.domes[n];
    let size = radius;
    let state = 0;
    if (domes) {
      const { buckled, since, shiver } = domes[n];
      while (state < BUCKLED.length - 1 && BUCKLED[state] < buckled - 0.06) state++;
      if (since > 0 && since < SHIVER_SECONDS) size *= 1 + shiver * Math.exp(-since / 0.09) * Math.cos(34 * since);
    }
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(size, size);
    canvas.drawImageRectOptions(art.domes, art.looks[colour][state], art.unit, FilterMode.Linear, MipmapMode.None, art.paint);
    canvas.restore();
  }
}
