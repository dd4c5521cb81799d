import {
  BlendMode,
  BlurStyle,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
} from '@shopify/react-native-skia';
import { fill, type Stop, tint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { BLACK, type Colour, luminance, mix, WHITE } from '@/kit/numbers/colour';
import { randRange, rng } from '@/kit/numbers/random';
import type { WorldSpec } from '@/mini-apps/meditation/landscapes/worlds';
import { downwards, drawGlow, patches } from './brush';
import { paintPlants } from './plants';
import { colourOf, deepen, paintRidge, type View } from './ridges';

/** What a phone shows of the width: things of the foreground stand there. */
const PHONE_W = 420;
const NO_SUN = { x: 0.5, y: 0.5, r: 0.1, color: '#000000', amt: 0 };

function paintStars(canvas: SkCanvas, { width, height }: View, horizon: number) {
  const rand = rng(21);
  for (let i = 0; i < width / 3; i++) {
    const y = rand() ** 1.5 * horizon * 0.72;
    const bright = rand() ** 4;
    const tint: Colour = rand() < 0.6 ? [214, 228, 255] : [255, 232, 204];
    canvas.drawCircle(rand() * width, y * height, 0.45 + 0.65 * bright, fill(tint, (0.16 + 0.6 * bright) * (1 - y / horizon)));
  }
}

/** Layers of thin cloud: a stretched noise, of which only the peaks are seen. `share` is how much of the sky they take. */
function paintVeil(
  canvas: SkCanvas,
  { width, height }: View,
  long: number,
  high: number,
  seed: number,
  share: number,
  tone: Colour,
  mask: SkPaint,
) {
  const all = Skia.XYWHRect(0, 0, width, height);
  canvas.saveLayer();
  canvas.drawRect(all, patches(tone, long, high, seed, share, 5));
  mask.setBlendMode(BlendMode.DstIn);
  canvas.drawRect(all, mask);
  canvas.restore();
}

/** The sun lights them from below; away from it they are hardly there. */
function paintVeils(canvas: SkCanvas, view: View, horizon: number, sunY: number, low: Colour) {
  const end = horizon * view.height;
  // A high sun stands where the screen shows its own things, so the clouds keep back.
  const calm = end - sunY > 0.2 * view.height ? 0.4 : 1;
  const haze = mix(low, view.air, 0.5);
  paintVeil(
    canvas,
    view,
    420,
    62,
    3,
    0.35,
    haze,
    downwards(0, end, [
      [0.08, BLACK, 0],
      [0.4, BLACK, 0.2 * calm],
      [0.8, BLACK, 0.14 * calm],
      [1, BLACK, 0],
    ]),
  );
  paintVeil(
    canvas,
    view,
    300,
    17,
    8,
    0.4,
    deepen(haze, 0.4),
    downwards(0, end, [
      [0.5, BLACK, 0],
      [0.85, BLACK, 0.26 * calm],
      [1, BLACK, 0.1 * calm],
    ]),
  );
  const lit = fill(BLACK);
  const strength = Math.min(1, 1.1 * view.sunlight) * calm;
  const colours = [1, 0.75, 0.3, 0.06, 0].map((part) => tint(BLACK, strength * part));
  lit.setShader(
    Skia.Shader.MakeRadialGradient({ x: view.sunX, y: sunY }, 0.42 * view.height, colours, [0, 0.25, 0.55, 0.8, 1], TileMode.Clamp),
  );
  paintVeil(canvas, view, 360, 24, 14, 0.42, mix(view.sun, [255, 236, 214], 0.24), lit);
}

function paintSky(canvas: SkCanvas, spec: WorldSpec, view: View) {
  const { width, height } = view;
  const { top, mid, low, horizon, sun = NO_SUN } = spec;
  canvas.drawRect(
    Skia.XYWHRect(0, 0, width, height),
    downwards(0, horizon * height, [
      [0, colourOf(top)],
      [0.6, colourOf(mid)],
      [1, colourOf(low)],
    ]),
  );
  const [x, y, radius] = [sun.x * width, sun.y * height, sun.r * height];
  if (spec.stars) paintStars(canvas, view, horizon);
  drawGlow(canvas, x, y, radius * 6.5, view.sun, 0.3 * sun.amt);
  drawGlow(canvas, x, y, radius * 2.3, view.sun, 0.75 * sun.amt);
  paintVeils(canvas, view, horizon, y, colourOf(low));
  // High up stands what the practice shows: a glow is enough there.
  if (!sun.amt || spec.sun?.veiled || horizon - sun.y >= 0.07) return;
  // By day the sun has to be brighter than a sky that is almost white.
  const day = luminance(view.air) > 0.4;
  const hot = day ? mix(view.sun, WHITE, 0.72) : mix(view.sun, [255, 244, 224], 0.62);
  const disc = Math.min(radius * 0.24, 0.027 * height);
  drawGlow(canvas, x, y, disc * (day ? 6 : 3.6), hot, (day ? 1.5 : 0.5) * sun.amt);
  const strength = day ? 0.95 : 0.45 + 0.5 * sun.amt;
  const face = downwards(y - disc, y + disc, [
    [0, hot, strength],
    [1, mix(hot, view.sun, 0.6), strength * 0.85],
  ]);
  face.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.8, true));
  canvas.drawCircle(x, y, disc, face);
}

/** Mirrors what stands above the water line row by row: near rows tremble more. */
function paintWater(canvas: SkCanvas, far: SkImage, pixelRatio: number, spec: WorldSpec, view: View) {
  if (!spec.water) return;
  const { width, height } = view;
  const line = spec.water.y * height;
  const colour = colourOf(spec.water.color);
  const paint = fill(BLACK);
  const step = 1 / pixelRatio;
  for (let y = line; y < height; y += step) {
    const down = y - line;
    // Waves of one length look shorter the farther away they are.
    const rows = 34 * Math.log(down + 12);
    const calm = 0.35 + 0.65 * Math.sin(2.9 * Math.log(down + 20) + 1) ** 2;
    const wave = calm * (Math.sin(rows) + 0.6 * Math.sin(1.7 * rows + 1.3));
    const from = Math.max(0, line - 0.85 * down - 1 - wave * (0.5 + 0.035 * down));
    const shift = wave * (0.6 + 0.045 * down);
    const source = Skia.XYWHRect(0, from * pixelRatio, width * pixelRatio, 1);
    canvas.drawImageRectOptions(
      far,
      source,
      Skia.XYWHRect(shift - 14, y, width + 28, step * 1.5),
      FilterMode.Linear,
      MipmapMode.None,
      paint,
    );
  }
  canvas.drawRect(
    Skia.XYWHRect(0, line, width, height - line),
    downwards(line, height, [
      [0, colour, 0.3],
      [1, colour, 0.78],
    ]),
  );

  // Ripples: lens-shaped lights, thick on the path of the sun.
  const rand = rng(5);
  const [lights, darks] = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
  const count = width * 1.5;
  for (let i = 0; i < count; i++) {
    const down = (height - line) * (0.008 + 0.99 * rand() ** 2.1);
    const path = i % 3 > 0;
    const spread = 0.06 * width + 0.2 * down;
    const x = path ? view.sunX + (rand() + rand() + rand() - 1.5) * 1.3 * spread : rand() * width;
    const long = randRange(rand, 3, 12) + down * randRange(rand, 0.04, 0.16);
    const thick = 0.3 + down * 0.0052;
    const target = path || rand() < 0.4 ? lights : darks;
    target.moveTo(x - long / 2, line + down).quadTo(x, line + down - thick, x + long / 2, line + down + 0.2 * thick);
    target.quadTo(x, line + down + thick, x - long / 2, line + down);
  }
  const bright = mix(view.sun, WHITE, 0.14);
  canvas.drawPath(darks.detach(), fill(mix(colour, BLACK, 0.25), 0.2));
  canvas.drawPath(
    lights.detach(),
    downwards(line, height, [
      [0, bright, 0.75 * view.sunlight],
      [0.5, bright, 0.36 * view.sunlight],
      [1, bright, 0.05],
    ]),
  );
  const mist = mix(view.air, view.sun, 0.4 * view.sunlight);
  canvas.drawRect(
    Skia.XYWHRect(0, line - 16, width, 44),
    downwards(line - 16, line + 28, [
      [0, mist, 0],
      [0.36, mist, 0.34],
      [1, mist, 0],
    ]),
  );
}

/** On flat ground the light lies in a pool, and the horizon is lost in haze. */
function paintPlain(canvas: SkCanvas, line: number, { width, height, sunX, sun, air }: View) {
  canvas.save();
  canvas.translate(sunX, line);
  canvas.scale(1, 0.16);
  drawGlow(canvas, 0, 0, 0.62 * width, mix(sun, air, 0.3), 0.75);
  canvas.restore();
  const haze = mix(air, sun, 0.3);
  canvas.drawRect(
    Skia.XYWHRect(0, line - 0.03 * height, width, 0.06 * height),
    downwards(line - 0.03 * height, line + 0.03 * height, [
      [0, haze, 0],
      [0.5, haze, 0.6],
      [1, haze, 0],
    ]),
  );
}

/** What a lens does: the corners of what a phone shows darken. Above, the picture melts into the frame. */
function paintFinish(canvas: SkCanvas, { top, bottom, vignette = 0.25 }: WorldSpec, { width, height, left, shown }: View) {
  const corners = fill(BLACK);
  const shade = mix(colourOf(bottom), BLACK, 0.3); // black would look dirty on a light page
  const dark = [0, 0.12, 0.47, 0.84, 1].map((part) => tint(shade, 1.6 * vignette * part));
  const oval = Skia.Matrix()
    .translate(left + shown / 2, height / 2)
    .scale(shown / 1.1, height / 0.8);
  corners.setShader(Skia.Shader.MakeRadialGradient({ x: 0, y: 0 }, 1, dark, [0.32, 0.45, 0.6, 0.75, 0.9], TileMode.Clamp, oval));
  canvas.drawRect(Skia.XYWHRect(0, 0, width, height), corners);
  const sky = colourOf(top);
  const fade = [0, 0.15, 0.3, 0.5, 0.7, 0.85, 1].map((at): Stop => [at, sky, 1 - at * at * (3 - 2 * at)]);
  canvas.drawRect(Skia.XYWHRect(0, 0, width, 0.12 * height), downwards(0, 0.12 * height, fade));
}

/**
 * Paints a landscape, `width` × `height` large, as one image of `pixelRatio` pixels a px; 2 is enough for the eye.
 * It takes a moment, so paint it again only when the landscape or its size changes.
 */
export function paintWorld(spec: WorldSpec, width: number, height: number, pixelRatio: number): SkImage {
  const { sun = NO_SUN, ridges = [], covers = [] } = spec;
  const left = (sun.x * (width - PHONE_W)) | 0;
  const view: View = {
    width,
    height,
    left,
    shown: PHONE_W,
    sunX: sun.x * width,
    sun: colourOf(sun.color),
    sunlight: sun.amt,
    air: colourOf(spec.low),
  };
  const [wide, high] = [Math.ceil(width * pixelRatio), Math.ceil(height * pixelRatio)];
  const far = paintImage(wide, high, (canvas) => {
    canvas.scale(pixelRatio, pixelRatio);
    paintSky(canvas, spec, view);
    ridges.slice(0, 2).forEach((ridge, i) => void paintRidge(canvas, ridge, covers[i], view));
    // The light spills over the hills before it.
    if (sun.amt) drawGlow(canvas, view.sunX, sun.y * height, sun.r * height * 2.4, view.sun, 0.16 * sun.amt, BlendMode.Screen);
  });
  const world = paintImage(wide, high, (canvas) => {
    canvas.drawImage(far, 0, 0);
    canvas.scale(pixelRatio, pixelRatio);
    paintWater(canvas, far, pixelRatio, spec, view);
    if (ridges[0]?.[1] === 0) paintPlain(canvas, ridges[0][0] * height, view);
    if (ridges[2]) paintRidge(canvas, ridges[2], covers[2], view);
    if (spec.front) {
      const nearest = ridges[ridges.length - 1];
      const ground = mix(nearest ? colourOf(nearest[4]) : view.air, BLACK, 0.12);
      paintPlants(canvas, spec.front, { ...view, ground, light: mix(view.sun, view.air, 0.3), sky: view.air });
    }
    paintFinish(canvas, spec, view);
  });
  far.dispose();
  return world;
}
