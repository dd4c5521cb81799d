import { BlendMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { inside, newPaint } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';
import { CLOUD, HILLS, KINDS } from '@/mini-apps/meditation/cloud-watching/pictures';
import { SKY, type SkyMode } from '@/mini-apps/meditation/cloud-watching/sky';
import { downwards, drawGlow } from '../landscapes/brush';
import { paintPlants } from '../landscapes/plants';
import { colourOf, deepen, paintLand, type View } from '../landscapes/ridges';
import { paintCloud } from './cloud';
import { type Light, paintTrees } from './trees';

/** Pixels that a cloud is wide without its room. */
const WIDE = 400;
const CELL = { width: 2 * CLOUD.side * WIDE, height: (CLOUD.up + CLOUD.down) * WIDE };

/** No two of these look alike. */
const SEEDS = Array.from({ length: KINDS }, (_, kind) => 1000 * kind + 7);

function drawClouds(canvas: SkCanvas, mode: SkyMode) {
  for (const [kind, seed] of SEEDS.entries()) {
    canvas.save();
    canvas.translate((kind % CLOUD.columns) * CELL.width, Math.floor(kind / CLOUD.columns) * CELL.height);
    canvas.translate(CLOUD.side * WIDE, CLOUD.up * WIDE);
    paintCloud(canvas, seed, WIDE, mode);
    canvas.restore();
  }
}

/** The same clouds when they have almost gone, which need fewer pixels. */
const HAZE = 1 / 4;

function drawHaze(canvas: SkCanvas, mode: SkyMode) {
  const blurred = newPaint();
  blurred.setImageFilter(Skia.ImageFilter.MakeBlur(3.6, 2.8, TileMode.Decal));
  canvas.saveLayer(blurred);
  canvas.scale(HAZE, HAZE);
  drawClouds(canvas, mode);
  canvas.restore();
}

const { width, height, top, detail } = HILLS;

/** Three ridges, each with a line of its own. */
const RIDGES = [
  [0.8, 0.05, 1.6, 0.4, 0.8],
  [0.86, 0.04, 2.2, 2.1, 4.2],
  [0.93, 0.025, 3.1, 4, 8],
].map(([base, amp, f, p1, p2]) => (x: number) => {
  const at = (Math.PI * f * x) / width;
  return height * (base - amp * Math.sin(at + p1) - 0.3 * amp * Math.sin(2.3 * at + p2));
});

function below(line: (x: number) => number) {
  const path = Skia.PathBuilder.Make().moveTo(0, height);
  for (let x = 0; x <= width + 8; x += 8) path.lineTo(x, line(x));
  return path
    .lineTo(width + 8, height)
    .close()
    .detach();
}

function drawHills(canvas: SkCanvas, mode: SkyMode) {
  const { sky, sun, hills } = SKY[mode];
  const dusk = mode === 'dusk';
  const [far, middle, near] = hills.map(colourOf);
  const [core, glow] = [colourOf(sun.core), colourOf(sun.glow)];
  const sunX = sun.fx * width;
  const view: View = {
    width,
    height,
    left: 0,
    shown: width,
    sunX,
    sun: dusk ? glow : core,
    sunlight: dusk ? 0.5 : 0.3,
    air: colourOf(sky[3]),
  };
  canvas.scale(detail, detail);
  canvas.translate(0, -top * height);
  const light: Light = { sun: dusk ? -1 : 1, shine: dusk ? mix(glow, BLACK, 0.35) : [244, 246, 170], air: view.air };
  const shade = (hill: Colour) => mix(deepen(hill, 0.75), dusk ? [34, 22, 26] : [40, 104, 92], dusk ? 0.55 : 0.25);
  paintLand(canvas, RIDGES[0], far, { ground: 'grass' }, view, rng(31));
  paintTrees(canvas, rng(31), RIDGES[0], shade(far), { tall: 12, dense: 0.5, rows: 3, width }, light);
  const haze: Colour = dusk ? glow : WHITE;
  inside(canvas, below(RIDGES[0]), () =>
    canvas.drawRect(
      Skia.XYWHRect(0, 0.7 * height, width, 0.3 * height),
      downwards(0.7 * height, 0.85 * height, [
        [0, haze, 0.18],
        [1, haze, 0],
      ]),
    ),
  );
  paintLand(canvas, RIDGES[1], middle, { ground: 'grass' }, view, rng(8));
  paintTrees(canvas, rng(8), RIDGES[1], shade(middle), { tall: 27, dense: 0.32, rows: 2, width }, light);
  paintLand(canvas, RIDGES[2], near, { ground: 'grass' }, view, rng(5));
  // The sun stands just behind the far hill, and its light spills over it.
  if (dusk) drawGlow(canvas, sunX, sun.fy * height, 4 * sun.r, glow, 0.4, BlendMode.SrcATop);
  const bloom = dusk ? mix(near, glow, 0.4) : mix(near, [236, 246, 170], 0.75);
  const ground = mix(near, BLACK, dusk ? 0.25 : 0.1);
  paintPlants(canvas, 'flowers', { ...view, ground, light: dusk ? bloom : WHITE, sky: bloom });
}

export const pictures = Object.fromEntries(
  (['day', 'dusk'] as const).flatMap((mode) => [
    [
      `clouds-${mode}`,
      {
        width: Math.round(CELL.width * CLOUD.columns),
        height: Math.round(CELL.height * CLOUD.rows),
        quality: 78,
        draw: (canvas: SkCanvas) => drawClouds(canvas, mode),
      },
    ],
    [
      `cloud-haze-${mode}`,
      {
        width: Math.round(CELL.width * CLOUD.columns * HAZE),
        height: Math.round(CELL.height * CLOUD.rows * HAZE),
        quality: 70,
        draw: (canvas: SkCanvas) => drawHaze(canvas, mode),
      },
    ],
    [
      `cloud-hills-${mode}`,
      {
        width: Math.round(width * detail),
        height: Math.round((1 - top) * height * detail),
        quality: 78,
        draw: (canvas: SkCanvas) => drawHills(canvas, mode),
      },
    ],
  ]),
);
