import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkMatrix,
  type SkPaint,
  type SkPoint,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { across, newPaint, shape, tint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { CLOUDS, MOON, placeOf, sourceOf } from './pictures';
import { type Meadow, type MeadowLayout, makeLayout, SHOOT_SECONDS } from './sim';

/** So many stars shine before the first sheep has jumped. */
const BASE_STARS = 14;
const STARS = 220;
/** No star stands where the sky melts into the header. */
const TOP = 24;

export type Star = readonly [x: number, y: number, r: number, phase: number];

/** In the order in which they light. */
export function makeStars(area: PlayArea): Star[] {
  const { horizon, moonX, moonY, moonR } = makeLayout(area);
  return Array.from({ length: STARS }, (_, i) => {
    const x = hash01(3.1 * i + 1) * area.width;
    const y = lerp(TOP, horizon * 0.92, hash01(5.7 * i + 2) ** 1.1);
    const r = (0.7 + 1.9 * hash01(1.9 * i) ** 3) * besideWords(x, y, area);
    const phase = 6.28 * hash01(2.3 * i);
    const besideMoon = Math.hypot(x - moonX, y - moonY) > 2.2 * moonR;
    return besideMoon ? [x, y, r, phase] : [(x + 0.4 * area.width) % area.width, 0.7 * y + 8, r, phase];
  });
}

/** Behind the words stars are small, or they would be read as dots and commas. */
const besideWords = (x: number, y: number, { width, height }: PlayArea) =>
  lerp(0.35, 1, smoothstep(0.8, 1.2, Math.hypot((x - width / 2) / (0.42 * width), (y - 0.27 * height - 66) / 66)));

export type Sky = {
  air: Still;
  things: SkImage;
  paint: SkPaint;
  stars: Star[];
  lights: Dots;
  halo: SkPaint;
  trail: SkPaint;
  clouds: SkPaint;
  haze: SkImage;
  light: SkVertices;
  /** Where the clouds have drifted to. */
  place: SkMatrix;
};

export function newSky(area: PlayArea, things: SkImage, haze: SkImage): Sky {
  return {
    air: paintAir(area),
    things,
    paint: newPaint(),
    stars: makeStars(area),
    lights: paintLights(),
    halo: softLight('#D9D9FF', [
      [0, '#D9D9FF'],
      [0.3, '#D9D9FF', 0.4],
      [1, '#D9D9FF', 0],
    ]),
    // A shooting star that flies to the right, from its head at 0 back to -1.
    trail: across(
      [0, 0],
      [-1, 0],
      [
        [0, '#FFFFFF'],
        [0.25, '#D9E0FF', 0.5],
        [1, '#B3BFFF', 0],
      ],
    ),
    clouds: newPaint(),
    haze,
    light: spreadLight(area),
    place: Skia.Matrix(),
  };
}

export function freeSky({ air, lights, haze, light }: Sky) {
  'worklet';
  air.image.dispose();
  lights.image.dispose();
  haze.dispose();
  light.dispose();
}

/** The air is soft, so few pixels do; as one image it costs a frame far less than its gradients. */
function paintAir(area: PlayArea) {
  const { horizon, moonX, moonY, moonR } = makeLayout(area);
  const air = across(
    [0, 0],
    [0, horizon + 30],
    [
      [0, '#060A20'],
      [0.45, '#101C44'],
      [0.85, '#22335E'],
      [1, '#3D4A6E'],
    ],
  );
  const halo = softLight('#FFECBE', [
    [0, '#FFECBE', 0.34],
    [0.2, '#FAEBC9', 0.22],
    [0.45, '#BECDFF', 0.08],
    [1, '#BECDFF', 0],
  ]);
  return paintStill(
    [0, 0, area.width, horizon + 30],
    (canvas) => {
      canvas.drawPaint(air);
      drawLight(canvas, moonX, moonY, 5 * moonR, 1, halo);
    },
    1,
  );
}

const MOON_SOURCE = sourceOf(MOON);
const MOON_PLACE = placeOf(MOON);

function drawMoon(canvas: SkCanvas, { s, moonX, moonY }: MeadowLayout, { things, paint }: Sky) {
  'worklet';
  canvas.save();
  canvas.translate(moonX, moonY);
  canvas.scale(s, s);
  canvas.drawImageRectOptions(things, MOON_SOURCE, MOON_PLACE, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

/** Not all stars are equally hot. */
const TINTS = ['#FFF9F0', '#DFE8FF', '#FFE8C8'];
/** Points: four times as wide as the star in its middle. */
const LIGHT = 16;

/** For each tint a small hard light in a soft one. */
function paintLights(): Dots {
  const { image } = paintStill([0, 0, TINTS.length * LIGHT, LIGHT], (canvas) => {
    for (const [i, ink] of TINTS.entries()) {
      const light = softLight(ink, [
        [0, ink],
        [0.2, ink],
        [0.32, ink, 0.34],
        [0.6, '#D9D9FF', 0.09],
        [1, '#D9D9FF', 0],
      ]);
      drawLight(canvas, (i + 0.5) * LIGHT, LIGHT / 2, LIGHT / 2, 1, light);
    }
  });
  const size = LIGHT * SHARP;
  return {
    image,
    sprites: Array.from({ length: STARS }, (_, i) => Skia.XYWHRect((i % TINTS.length) * size, 0, size, size)),
    places: Array.from({ length: STARS }, () => Skia.RSXform(1, 0, 0, 0)),
    paint: newPaint(),
  };
}

/** What fades or twinkles grows smaller instead of greyer, as points of light do. */
function drawStars(canvas: SkCanvas, { t, shown }: Meadow, { stars, lights, halo }: Sky) {
  'worklet';
  const lit = shown + BASE_STARS;
  for (let i = 0; i < stars.length; i++) {
    const [x, y, r, phase] = stars[i];
    const light = clamp(lit - i, 0, 1);
    const twinkle = 0.6 + 0.4 * Math.sin(t * (0.8 + 0.21 * (i % 7)) + phase);
    // The star of the sheep that has just jumped shines brighter, until the next one comes.
    const fresh = i >= BASE_STARS && light > 0 ? Math.max(0, 2 + i - lit) : 0;
    // None may shrink to nothing, or none of them would be drawn.
    const reach = 4 * r * Math.max(0.02, Math.sqrt(light * twinkle) * (1 + 0.7 * fresh));
    lights.places[i].set((2 * reach) / LIGHT / SHARP, 0, (light > 0 ? x : -99) - reach, y - reach);
    if (fresh > 0.05) drawLight(canvas, x, y, 7 * r + 6, light * twinkle * 0.5 * fresh, halo);
  }
  drawDots(canvas, lights);
}

/** Thin at its end. */
const DROP = shape('M-1 0Q-.2-.9 0-1Q.02 0 0 1Q-.2 .9-1 0Z');

function drawShootingStar(canvas: SkCanvas, { width, height }: PlayArea, s: number, meadow: Meadow, { trail, halo }: Sky) {
  'worklet';
  if (meadow.shoot <= 0) return;
  const flown = 1 - meadow.shoot / SHOOT_SECONDS;
  const fade = Math.sin(flown * Math.PI);
  canvas.save();
  canvas.translate(meadow.shootX + 0.45 * width * flown, meadow.shootY + 0.16 * height * flown);
  drawLight(canvas, 0, 0, 9, 0.8 * fade, halo);
  canvas.rotate(19.6, 0, 0);
  canvas.scale(95 * s, 1.1);
  trail.setAlphaf(fade);
  canvas.drawPath(DROP, trail);
  canvas.restore();
}

/** Points that clouds drift in a second. */
const DRIFT = 2.2;

/** In radii of the moon, what it makes of white clouds: over its disc they are darker than the moon itself, far away they are blue. */
const CLOUD_LIGHT = [
  [0, 178, 162, 139, 1],
  [0.96, 178, 162, 139, 1],
  [1.04, 246, 225, 196, 0.96],
  [2, 213, 203, 198, 0.84],
  [3.2, 171, 173, 199, 0.68],
  [5, 136, 148, 199, 0.56],
  [40, 128, 143, 199, 0.54],
];
const SPOKES = 20;

/** A net around the moon, whose knots have the colours that clouds take there: cheaper than working them out for every pixel. */
function spreadLight(area: PlayArea) {
  const { moonX, moonY, moonR } = makeLayout(area);
  const places: SkPoint[] = [];
  const colours: SkColor[] = [];
  const corners: number[] = [];
  for (const [ring, [away, r, g, b, opacity]] of CLOUD_LIGHT.entries()) {
    for (let i = 0; i < SPOKES; i++) {
      const turn = (2 * Math.PI * i) / SPOKES;
      places.push(Skia.Point(moonX + away * moonR * Math.cos(turn), moonY + away * moonR * Math.sin(turn)));
      colours.push(tint([r, g, b], opacity));
      if (ring === 0) continue;
      const [here, next] = [ring * SPOKES + i, ring * SPOKES + ((i + 1) % SPOKES)];
      corners.push(here, next, here - SPOKES, next, here - SPOKES, next - SPOKES);
    }
  }
  return Skia.MakeVertices(VertexMode.Triangles, places, places, joined(colours), corners);
}

function drawClouds(canvas: SkCanvas, { width, height }: PlayArea, t: number, { haze, light, clouds, place }: Sky) {
  'worklet';
  const wide = 2.2 * width;
  const high = 0.53 * height;
  place.identity();
  place.translate((DRIFT * t) % wide, 0);
  place.scale(wide / CLOUDS.columns, high / CLOUDS.rows);
  const shader = haze.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  clouds.setShader(shader);
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(0, 0.1 * height, width, high - 0.1 * height), ClipOp.Intersect, false);
  canvas.drawVertices(light, BlendMode.Modulate, clouds);
  canvas.restore();
  shader.dispose();
}

export function drawSky(canvas: SkCanvas, area: PlayArea, layout: MeadowLayout, meadow: Meadow, sky: Sky) {
  'worklet';
  drawStill(canvas, sky.air, sky.paint);
  drawMoon(canvas, layout, sky);
  drawStars(canvas, meadow, sky);
  drawShootingStar(canvas, area, layout.s, meadow, sky);
  drawClouds(canvas, area, meadow.t, sky);
}
