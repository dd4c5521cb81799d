import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, newPaint, tint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { mix } from '@/kit/numbers/colour';
import { type Look, pictureOf, ROOM } from './pictures';
import { plantTop } from './plants';
import type { GardenSky } from './skies';
import { drawSoil, type SoilArt } from './soil';

const ROWS = 9;

export type GardenLook = Look & {
  H: number;
  /** How much air lies before it, from 0 to 1. */
  far: number;
};

/** A plant as one picture, and the mesh on which it bends. `rim` draws its shape in the light from behind. */
export type GardenPlant = { H: number; top: number; picture: SkImage; texture: SkPoint[]; paint: SkPaint; rim: SkPaint };

export async function loadGardenPlant(look: GardenLook, sky: GardenSky): Promise<GardenPlant> {
  const { kind, stage, H, far } = look;
  const picture = await loadImage(artPictures[`plant-${pictureOf(look)}`]);
  const [wide, high] = [picture.width(), picture.height()];
  const shader = picture.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.Linear);
  const paint = newPaint();
  paint.setShader(shader);
  paint.setColorFilter(throughAir(sky, far));
  const rim = newPaint();
  rim.setShader(shader);
  rim.setColorFilter(Skia.ColorFilter.MakeBlend(tint(...sky.rim), BlendMode.SrcIn));
  const texture: SkPoint[] = [];
  for (let row = 0; row <= ROWS; row++) for (const x of [0, wide]) texture.push({ x, y: high * (1 - row / ROWS) });
  return { H, top: plantTop(kind, stage, H) + ROOM.above * H, picture, texture, paint, rim };
}

export function freeGardenPlant({ picture }: GardenPlant) {
  'worklet';
  picture.dispose();
}

/** The air takes some of each colour, and at night some of all colour. What is far away takes on the air's own. */
export function throughAir({ air, grey, sky, haze }: GardenSky, far = 0) {
  const weights = [0.3, 0.59, 0.11];
  const tone = mix(channels(sky[1]), channels(haze[0]), 0.5);
  const rows = air.flatMap((part, row) => [
    ...weights.map((weight, i) => (1 - far) * part * (weight * grey + (i === row ? 1 - grey : 0))),
    0,
    (far * tone[row]) / 255,
  ]);
  return Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]);
}

/** A breeze in radians. */
function breeze(seconds: number, phase: number, stage: number) {
  'worklet';
  const sway = 0.012 + 0.007 * stage;
  return sway * Math.sin(1.05 * seconds + phase) + 0.5 * sway * Math.sin(0.37 * seconds + 2 * phase);
}

/** A plant springs back from a squash, and a little past its shape: 1 is at rest. */
export function popAfter(seconds: number) {
  'worklet';
  const swing = Math.sqrt(160 - 36); // of a spring with stiffness 160, damping 12 and mass 1
  return 1 - 0.16 * Math.exp(-6 * seconds) * (Math.cos(swing * seconds) + (6 / swing) * Math.sin(swing * seconds));
}

export type Stance = Look & {
  x: number;
  y: number;
  phase: number;
  /** The soil around it. */
  wet: boolean;
};

/** The plant bends from its foot, and its top comes a little after the rest. */
export function drawGardenPlant(
  canvas: SkCanvas,
  { H, top, texture, paint, rim }: GardenPlant,
  { kind, stage, thirsty, wet, x, y, phase }: Stance,
  seconds: number,
  pop: number,
  soil: SoilArt,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  drawSoil(canvas, soil, 'mound', kind, wet, H);
  canvas.save();
  canvas.scale(2 - pop, pop);
  const half = ROOM.side * H;
  const step = (top + ROOM.below * H) / ROWS;
  const points: SkPoint[] = [];
  let cx = 0;
  let cy = ROOM.below * H;
  for (let row = 0; row <= ROWS; row++) {
    const up = row / ROWS;
    // On the whole it leans as far as a stiff plant would, but the foot less and the top more.
    const angle = (breeze(seconds - 0.5 * up, phase, stage) + (thirsty ? 0.09 : 0)) * (0.35 + 1.3 * up);
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    if (row) {
      cx += step * sin;
      cy -= step * cos;
    }
    points.push({ x: cx - half * cos, y: cy - half * sin }, { x: cx + half * cos, y: cy + half * sin });
  }
  const mesh = Skia.MakeVertices(VertexMode.TriangleStrip, points, texture);
  // The sun or the moon stands behind it on the right: a line of light along its edges.
  canvas.translate(1, -0.9);
  canvas.drawVertices(mesh, BlendMode.SrcOver, rim);
  canvas.translate(-1, 0.9);
  canvas.drawVertices(mesh, BlendMode.SrcOver, paint);
  mesh.dispose();
  canvas.restore();
  drawSoil(canvas, soil, 'foot', kind, wet, H);
  canvas.restore();
}
