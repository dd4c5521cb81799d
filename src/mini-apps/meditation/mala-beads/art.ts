import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, newPaint, type Point, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { grainPaint } from '../landscapes/grainPaint';
import { GURU, type MalaGeometry, malaGeometry, STONE_IDS, STONES, type Stone } from './beads';
import { CLOTH, KNOT, SKIN, TASSEL } from './pictures';
import { FOLDS, STRING } from './shaders';

/** The colour of the frame, which the cloth melts into. */
export const TABLE = '#140C08';

/** What the scene is drawn with, made once for each size. */
export type MalaArt = { cloth: Still; skins: SkImage; skin: SkShader; tassels: SkImage };

export async function paintMala(area: PlayArea, pixelRatio: number): Promise<MalaArt> {
  const [weave, skins, tassels] = await Promise.all(
    (['mala-cloth', 'mala-skins', 'mala-tassels'] as const).map((name) => loadImage(artPictures[name])),
  );
  const cloth = paintStill([0, 0, area.width, area.height], (canvas) => paintCloth(canvas, area, weave), Math.min(2, pixelRatio));
  weave.dispose();
  return { cloth, skins, skin: skins.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None), tassels };
}

export function freeMala({ cloth, skins, skin, tassels }: MalaArt) {
  'worklet';
  cloth.image.dispose();
  skin.dispose();
  skins.dispose();
  tassels.dispose();
}

/** Linen under one lamp that hangs over the focus point. */
function paintCloth(canvas: SkCanvas, { width, height }: PlayArea, weave: SkImage) {
  const { ax, ay } = malaGeometry(width, height);
  const paint = newPaint();
  const size = Skia.Matrix().scale(CLOTH / weave.width(), CLOTH / weave.height());
  paint.setShader(weave.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear, size));
  canvas.drawPaint(paint);
  // Folds are soft: few pixels do.
  const folds = newPaint();
  folds.setShader(FOLDS.makeShader([]));
  const shade = paintStill([0, 0, width, height], (still) => still.drawPaint(folds), 0.25);
  drawStill(canvas, shade, newPaint());
  shade.image.dispose();

  const lamp: Point = [ax - 0.1 * width, ay];
  const reach = 0.8 * Math.max(width, height);
  canvas.drawPaint(
    around(lamp, reach, [
      [0, '#0C0603', 0.08],
      [0.5, '#0C0603', 0.46],
      [1, '#0C0603', 0.9],
    ]),
  );
  canvas.drawPaint(
    around(
      lamp,
      0.4 * reach,
      [
        [0, '#FFC78C', 0.09],
        [0.5, '#FFC78C', 0.035],
        [1, '#FFC78C', 0],
      ],
      BlendMode.Plus,
    ),
  );
  const melt = (from: number, to: number) => {
    const stops: Stop[] = [
      [0, TABLE],
      [1, TABLE, 0],
    ];
    canvas.drawRect(Skia.XYWHRect(0, Math.min(from, to), width, Math.abs(to - from)), across([0, from], [0, to], stops));
  };
  melt(0, Math.min(110, 0.15 * height));
  melt(height, height - Math.min(90, 0.12 * height));
  canvas.drawPaint(grainPaint(0.03));
}

const rgb = (colour: string) => channels(colour).map((channel) => channel / 255);

/** What the shader of the string knows of each stone. */
const LOOKS = Object.fromEntries(
  STONE_IDS.map((id) => {
    const { clear, cord, body, vein } = STONES[id];
    return [id, [clear, SKIN, ...rgb(cord), ...body.flatMap(rgb), ...rgb(vein)]];
  }),
) as Record<Stone, number[]>;
const TASSEL_OF = Object.fromEntries(STONE_IDS.map((id, i) => [id, i])) as Record<Stone, number>;

const PLAIN = newPaint();
const STRUNG = newPaint();
const SILK = newPaint();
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

  const { r, spacing, R, cx, cy, ax } = geo;
  const half = area.height / 2;
  const shader = STRING.makeShaderWithChildren([cx, cy, R, r, spacing, GURU, pos, size + 1, SHARP, half, ...LOOKS[stone]], [art.skin]);
  STRUNG.setShader(shader);
  STRUNG.setAlphaf(opacity);
  const end = half + 2 * r;
  const left = cx + Math.sqrt(Math.max(0, R * R - end * end)) - 3 * r;
  canvas.drawRect(Skia.XYWHRect(left, 0, ax + 3.6 * r - left, area.height), STRUNG);
  shader.dispose();
}

/** It hangs on the guru bead, and its silk follows a little later. */
function drawTassel(
  canvas: SkCanvas,
  { r, spacing, R, cx, cy }: MalaGeometry,
  pos: number,
  trail: number,
  size: number,
  opacity: number,
  stone: Stone,
  tassels: SkImage,
) {
  'worklet';
  const guru = Math.round(pos / (size + 1)) * (size + 1);
  const along = (pos - guru) * spacing;
  if (Math.abs(along) > cy + 4 * r) return;
  const b = r * GURU;
  const angle = along / R;
  const away = along / cy;
  const lamp = Math.min(1, 0.2 + 0.92 * Math.exp(-2.1 * away * away));
  const rows = tassels.height() / 3;
  canvas.save();
  canvas.translate(cx + R * Math.cos(angle), cy + R * Math.sin(angle));
  canvas.rotate((angle * 180) / Math.PI, 0, 0);
  canvas.scale(b, b);
  canvas.translate(KNOT, 0);
  canvas.rotate(Math.max(-26, Math.min(26, 16 * (trail - pos))), 0, 0);
  canvas.translate(-KNOT, 0);
  SILK.setAlphaf(opacity);
  const from = Skia.XYWHRect(0, TASSEL_OF[stone] * rows, tassels.width(), rows);
  const to = Skia.XYWHRect(TASSEL.left, -TASSEL.height / 2, TASSEL.width, TASSEL.height);
  canvas.drawImageRectOptions(tassels, from, to, FilterMode.Linear, MipmapMode.Linear, SILK);
  canvas.restore();
}
