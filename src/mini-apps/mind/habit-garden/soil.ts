import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { FOOT, SOIL, type SoilPart, STEM } from './pictures';
import type { PlantKind } from './plants';

/** The ground that a plant stands in: a mound behind it, and crumbs against its foot, so that it grows out of the ground. */
export type SoilArt = { things: SkImage; paint: SkPaint };

const stampOf = ({ x, left, top, width, height }: SoilPart, wet: boolean) => {
  const { detail, H } = STEM;
  const y = wet ? SOIL.height / 2 : 0;
  return {
    source: Skia.XYWHRect(x * detail, y * detail, width * detail, height * detail),
    place: Skia.XYWHRect(left / H, top / H, width / H, height / H),
  };
};
const stampsOf = (wet: boolean) => ({ mound: stampOf(SOIL.mound, wet), feet: SOIL.feet.map((foot) => stampOf(foot, wet)) });
const DRY = stampsOf(false);
const WET = stampsOf(true);

export function drawSoil(canvas: SkCanvas, { things, paint }: SoilArt, part: 'mound' | 'foot', kind: PlantKind, wet: boolean, H: number) {
  'worklet';
  const stamps = wet ? WET : DRY;
  const { source, place } = part === 'mound' ? stamps.mound : stamps.feet[FOOT[kind]];
  canvas.save();
  canvas.scale(H, H);
  canvas.drawImageRectOptions(things, source, place, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}
