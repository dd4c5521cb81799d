import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint, tint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { newGlow } from '../scene-kit/glow';
import { paintBorder } from './border';
import { TIMES } from './data';
import { bendKoi, drawKoi, drawKoiShadow, type KoiArt, newKoiArt, SUN, straighten } from './koi';
import { LEAF_ROOM, THINGS } from './pictures';
import { LEAF } from './shaders';
import { MOON, makePond, type Pad, type PondState } from './sim';
import { drawWater, lightOf, newWaterArt, paintFloor, type WaterArt } from './water';

/** What the pond is drawn with, made once for each size. Of lists of three, each time of day has one. */
export type PondArt = {
  images: SkImage[];
  /** How far the garden goes on above the pond, behind the header. */
  above: number;
  border: Still[];
  koi: KoiArt;
  water: WaterArt;
  leaf: SkRuntimeEffect;
  leaves: SkShader[];
  things: Record<'lily' | 'heart' | 'ring' | 'petal' | 'pellet' | 'moon', Still>;
  /** For all that gives no light of its own. */
  paints: SkPaint[];
  add: SkPaint;
  shade: SkPaint;
  halo: SkPaint;
  flies: SkPaint[];
};

const FILES = ['skins', 'relief', 'things', 'light', 'ground', 'pebbles', 'stones', 'garden'] as const;
const UNIT = Skia.XYWHRect(-1, -1, 2, 2);

export async function paintPond({ width, height }: PlayArea, above: number): Promise<PondArt> {
  const [skins, relief, things, light, ground, pebbles, stones, garden] = await Promise.all(
    FILES.map((name) => loadImage(artPictures[`koi-${name}`])),
  );
  const size = makePond(width, height);
  const floor = paintFloor(size, ground, pebbles);
  const border = paintBorder(size, above, stones, garden);
  for (const used of [ground, pebbles, stones, garden]) used.dispose();
  // The first two are the leaves.
  const thing = (n: number): Still => ({
    image: things,
    whole: Skia.XYWHRect((n % THINGS.columns) * THINGS.size, Math.floor(n / THINGS.columns) * THINGS.size, THINGS.size, THINGS.size),
    place: UNIT,
  });
  return {
    images: [skins, relief, things, light, floor, ...border.map(({ image }) => image)],
    above,
    border,
    koi: newKoiArt(skins, relief),
    water: newWaterArt(light, floor),
    leaf: compile(LEAF),
    leaves: [0, 1].map((n) => {
      const onUnit = Skia.Matrix()
        .translate(-1 - 2 * n, -1)
        .scale(2 / THINGS.size, 2 / THINGS.size);
      return things.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, onUnit);
    }),
    things: { lily: thing(2), heart: thing(3), ring: thing(4), petal: thing(5), pellet: thing(6), moon: thing(7) },
    paints: TIMES.map(({ tint: colour }) => {
      const paint = newPaint();
      if (colour) paint.setColorFilter(Skia.ColorFilter.MakeBlend(tint(colour), BlendMode.Modulate));
      return paint;
    }),
    add: newPaint(BlendMode.Plus),
    shade: softLight('#06262A', [
      [0, '#06262A'],
      [0.62, '#06262A', 0.95],
      [0.8, '#06262A', 0.5],
      [1, '#06262A', 0],
    ]),
    halo: softLight(
      '#E6EEFF',
      [
        [0, '#E6EEFF'],
        [0.3, '#E6EEFF', 0.72],
        [0.6, '#E6EEFF', 0.24],
        [1, '#E6EEFF', 0],
      ],
      BlendMode.Plus,
    ),
    flies: ['#000000', '#FFE7A0', '#E8FF9A'].map(newGlow),
  };
}

export function freePond({ images, koi, water, leaves }: PondArt) {
  'worklet';
  for (const shader of [...koi.skins, koi.relief, water.net, water.ground, ...leaves]) shader.dispose();
  for (const image of images) image.dispose();
}

/** Draws a thing at a radius, turned by so many radians. */
function put(canvas: SkCanvas, thing: Still, x: number, y: number, radius: number, turn: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity < 0.01) return;
  paint.setAlphaf(Math.min(1, opacity));
  drawStamp(canvas, thing, x, y, radius, paint, (turn * 180) / Math.PI);
}

function drawPad(canvas: SkCanvas, { x, y, r, rot, flower }: Pad, i: number, { s, t, night }: PondState, art: PondArt) {
  'worklet';
  const paint = art.paints[night];
  drawLight(canvas, x + 5 * s, y + 7 * s, 1.22 * r, 0.34, art.shade);
  const cos = Math.cos(rot);
  const sin = Math.sin(rot);
  // Towards the light, as the turned leaf sees it.
  const shader = art.leaf.makeShaderWithChildren([SUN.x * cos + SUN.y * sin, SUN.y * cos - SUN.x * sin], [art.leaves[i % 2]]);
  paint.setShader(shader);
  paint.setAlphaf(1);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((rot * 180) / Math.PI, 0, 0);
  canvas.scale(r * LEAF_ROOM, r * LEAF_ROOM);
  canvas.drawRect(UNIT, paint);
  canvas.restore();
  paint.setShader(null);
  shader.dispose();
  if (flower === 0) return;
  const fx = x + 0.25 * r * Math.cos(rot + 3.6);
  const fy = y + 0.25 * r * Math.sin(rot + 3.6);
  const size = 0.55 * r;
  const breath = 0.04 * Math.sin(0.3 * t + rot);
  drawLight(canvas, fx + 2.5 * s, fy + 3.5 * s, 1.1 * size, 0.4, art.shade);
  put(canvas, art.things.lily, fx, fy, size, breath, 1, paint);
  put(canvas, art.things.heart, fx, fy, size, -breath, 1, paint);
}

/** How much of a pellet is there: it fades in as it lands, and away when nobody has come for it. */
function freshness(age: number) {
  'worklet';
  return age < 0.3 ? age / 0.3 : Math.min(1, Math.max(0, (40 - age) / 4));
}

function drawSurface(canvas: SkCanvas, st: PondState, { things, paints }: PondArt) {
  'worklet';
  const { s, t } = st;
  const paint = paints[st.night];
  for (const { on, x, y, age, ph } of st.food)
    if (on === 1) put(canvas, things.pellet, x, y + 0.6 * s * Math.sin(2 * t + ph), 6.6 * s, 0, freshness(age), paint);
  for (const { x, y, R, age, life } of st.ripples) {
    if (age >= life) continue;
    const k = age / life;
    put(canvas, things.ring, x, y, (R * k ** 0.6 + 2 * s) / 0.86, 0, 1.3 * (1 - k) ** 1.6, paint);
  }
}

/** The moon as the water holds it: broken into streaks below. */
function drawMoon(canvas: SkCanvas, { W, H, s, t }: PondState, { halo, things, add }: PondArt) {
  'worklet';
  const x = MOON.x * W;
  const y = MOON.y * H;
  drawLight(canvas, x, y, 92 * s, 0.13, halo);
  for (let i = 0; i < 7; i++) {
    const wobble = 4 * s * Math.sin(1.3 * t + 1.7 * i);
    const wide = (26 - 2 * i) * s * (1 + 0.18 * Math.sin(0.9 * t + 2.3 * i));
    canvas.save();
    canvas.translate(x + wobble, y - 17 * s + 7 * i * s);
    canvas.scale(1, (3.4 * s) / wide);
    drawLight(canvas, 0, 0, 1.9 * wide, 0.2 - 0.022 * i, halo);
    canvas.restore();
  }
  put(canvas, things.moon, x + 0.6 * s * Math.sin(1.1 * t), y, 24 * s, 0, 0.5, add);
}

function drawFlies(canvas: SkCanvas, { s, night, flies }: PondState, lights: SkPaint[]) {
  'worklet';
  for (let i = 0; i < flies.length; i++) {
    const { x, y, ph } = flies[i];
    const blink = Math.sin(2.2 * ph + i);
    if (blink > 0.05) drawLight(canvas, x, y, (1.8 + 1.6 * blink) * 7 * s, (night === 1 ? 0.6 : 0.95) * blink, lights[night]);
  }
}

export function drawPond(canvas: SkCanvas, st: PondState, _area: PlayArea, art: PondArt) {
  'worklet';
  const paint = art.paints[st.night];
  const light = lightOf(st);
  canvas.save();
  canvas.translate(0, art.above);
  drawWater(canvas, st, light, art.water);

  // A copy, the deepest first: a koi's place in the pond's own list is who it is.
  const kois = st.kois.map(straighten).sort((a, b) => b.depth - a.depth);
  const ribbons = kois.map((koi) => bendKoi(koi, st, art.koi));
  for (let i = 0; i < kois.length; i++) drawKoiShadow(canvas, kois[i], ribbons[i], st, art.koi);
  for (let i = 0; i < kois.length; i++) drawKoi(canvas, kois[i], ribbons[i], st, art.koi, light, art.water.net);
  for (const ribbon of ribbons) ribbon.dispose();
  if (st.night === 2) drawMoon(canvas, st, art);

  drawSurface(canvas, st, art);
  for (let i = 0; i < st.pads.length; i++) drawPad(canvas, st.pads[i], i, st, art);
  if (st.showPetals === 1) for (const { x, y, rot, size } of st.petals) put(canvas, art.things.petal, x, y, 1.3 * size, rot, 1, paint);
  paint.setAlphaf(1);
  for (const strip of art.border) drawStill(canvas, strip, paint);
  if (st.night > 0) drawFlies(canvas, st, art.flies);
  canvas.restore();
}
