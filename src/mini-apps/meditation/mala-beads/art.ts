import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { grainPaint } from '../landscapes/grainPaint';
import { malaGeometry, type Stone } from './beads';
import { CLOTH } from './pictures';
import { LAMPLIGHT } from './shaders';
import { drawString, drawTassel } from './strung';

/** The colour of the frame, which the cloth melts into. */
export const TABLE = '#140C08';

/** What the scene is drawn with, made once for each size. */
export type MalaArt = {
  cloth: Still;
  skins: SkImage;
  skin: SkShader;
  tassels: SkImage;
};

export async function paintMala(area: PlayArea, pixelRatio: number): Promise<MalaArt> {
  const [weave, skins, tassels] = await Promise.all(
    (['mala-cloth', 'mala-skins', 'mala-tassels'] as const).map((name) => loadImage(artPictures[name])),
  );
  const cloth = paintStill([0, 0, area.width, area.height], (canvas) => paintCloth(canvas, area, weave), Math.min(1.5, pixelRatio));
  weave.dispose();
  return {
    cloth,
    skins,
    skin: skins.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    tassels,
  };
}

export function freeMala({ cloth, skins, skin, tassels }: MalaArt) {
  'worklet';
  cloth.image.dispose();
  skin.dispose();
  skins.dispose();
  tassels.dispose();
}

const MELT = 44;
const MELTING = across(
  [0, 0],
  [0, MELT],
  [
    [0, TABLE],
    [1, TABLE, 0],
  ],
);

/** Linen under one lamp that hangs over the focus point. */
function paintCloth(canvas: SkCanvas, { width, height }: PlayArea, weave: SkImage) {
  const { ax, ay } = malaGeometry(width, height);
  const paint = newPaint();
  const size = Skia.Matrix().scale(CLOTH / weave.width(), CLOTH / weave.height());
  paint.setShader(weave.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear, size));
  canvas.drawPaint(paint);
  // Light and folds are soft: few pixels do.
  const light = newPaint();
  light.setShader(LAMPLIGHT.makeShader([width, height, ax - 0.1 * width, ay]));
  const lamplight = paintStill([0, 0, width, height], (still) => still.drawPaint(light), 0.25);
  drawStill(canvas, lamplight, newPaint());
  lamplight.image.dispose();
  canvas.drawPaint(grainPaint(0.03));
}

const PLAIN = newPaint();
const FOCUS = softLight('#FFD696', [
  [0, '#FFD696', 0.6],
  [0.5, '#FFCA8B', 0.24],
  [1, '#FFBE78', 0],
]);

/** Where the string is, in beads, what trails behind it, and how much of it can be seen. */
export type MalaMoment = { pos: number; trail: number; opacity: number; pulse: number };

export function drawMala(
  canvas: SkCanvas,
  { pos, trail, opacity, pulse }: MalaMoment,
  area: PlayArea,
  stone: Stone,
  size: number,
  art: MalaArt,
) {
  'worklet';
  const geo = malaGeometry(area.width, area.height);
  drawStill(canvas, art.cloth, PLAIN);
  drawLight(canvas, geo.ax, geo.ay, geo.r * (1.7 + 0.9 * pulse), 0.25 + 0.55 * (1 - pulse), FOCUS);
  if (opacity <= 0) return;
  drawTassel(canvas, geo, pos, trail, size, opacity, stone, art.tassels);

  drawString(canvas, geo, pos, size, opacity, stone, art.skin);
  canvas.drawRect(Skia.XYWHRect(0, 0, area.width, MELT), MELTING);
}
