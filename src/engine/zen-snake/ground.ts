import { BlendMode, BlurStyle, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, type Stop, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile, HASH, rgb } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Look } from './colours';
import { BUSHES, CORNER, type Garden } from './garden';
import { FINE, SHEET } from './sheet';

/** A rake has its teeth so far apart. */
const RAKE = 8;
/** After so many units the sand repeats, from top to bottom. */
const GRAIN = 64;
/** So far the rings round a bush reach. */
const RINGS = 37;

/** Raked sand, lit from the upper left: in waves, or in rings round a bush if that has a radius. */
const SAND = ({ sand, sun, shade }: Look) => `${HASH}
uniform float radius;
uniform float fine;
const half3 sand = ${rgb(sand)};
const half3 sun = ${rgb(sun)};
const half3 shade = ${rgb(shade)};
half4 main(float2 pixel) {
  float2 p = pixel / fine;
  float2 q = p - radius - ${RINGS.toFixed(1)};
  float from = length(q);
  float far = from - radius;
  float calm = p.y + 7.0 * sin(p.x * 0.013 + 1.0) + 4.0 * sin(p.x * 0.031);
  float2 way = radius > 0.5 ? q / max(from, 1.0) : float2(0.09 * cos(p.x * 0.013 + 1.0) + 0.124 * cos(p.x * 0.031), 1.0);
  float turn = (radius > 0.5 ? far : calm) * ${((2 * Math.PI) / RAKE).toFixed(5)};
  float high = 0.5 + 0.5 * cos(turn);
  float lit = -0.39 * sin(turn) * dot(way, float2(-0.55, -0.83));
  float grain = hash(mod(floor(p * 2.5), ${(GRAIN * 2.5).toFixed(1)}) + 7.0) - 0.5;
  half3 colour = sand * half(1.0 + 0.075 * grain);
  colour = mix(colour, lit < 0.0 ? shade : sun, half(min(abs(lit) * (lit < 0.0 ? 0.36 : 0.26), 0.5)));
  colour *= half(0.93 + 0.09 * high);
  float cover = radius > 0.5 ? smoothstep(${RINGS.toFixed(1)}, ${(RINGS - 1.4).toFixed(1)}, far) : 1.0;
  return half4(colour * half(cover), half(cover));
}`;

export type Ground = {
  sand: SkPaint;
  rings: Still[];
  /** The hedge all round, its shadow, and the light over everything. */
  over: Still;
  bushes: { image: SkImage; from: ReturnType<typeof Skia.XYWHRect>; to: ReturnType<typeof Skia.XYWHRect> }[];
  sheet: SkImage;
  plain: SkPaint;
};

function paintSand(look: Look, garden: Garden, detail: number) {
  const shader = compile(SAND(look));
  const painted = (radius: number, width: number, height: number) => {
    const paint = newPaint();
    paint.setShader(shader.makeShader([radius, detail]));
    return paintImage(Math.ceil(width * detail), Math.ceil(height * detail), (canvas) => canvas.drawPaint(paint));
  };
  const strip = painted(0, garden.width, GRAIN);
  const toUnits = Skia.Matrix();
  toUnits.scale(1 / detail, 1 / detail);
  const sand = newPaint();
  sand.setShader(strip.makeShaderOptions(TileMode.Clamp, TileMode.Repeat, 1, 0, toUnits));
  strip.dispose(); // the paint keeps what it needs
  const rings = BUSHES.map((radius) => {
    const half = radius + RINGS;
    const image = painted(radius, 2 * half, 2 * half);
    const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
    return { image, whole, place: Skia.XYWHRect(-half, -half, image.width() / detail, image.height() / detail) };
  });
  return { sand, rings };
}

function paintHedge(canvas: SkCanvas, { width, height, left, top, right, bottom }: Garden, look: Look, leaves: SkPaint) {
  const inner = Skia.RRectXY(Skia.XYWHRect(left, top, right - left, bottom - top), CORNER, CORNER);
  const all = Skia.XYWHRect(-40, -40, width + 80, height + 80);
  const ring = () => Skia.PathBuilder.Make().addRRect(inner).addRect(all).setFillType(1).detach();
  // What is soft is painted small: a blur over a whole phone takes too long.
  const soften = (draw: (small: SkCanvas) => void) => {
    const soft = paintStill([0, 0, width, height], draw, 0.6);
    drawStill(canvas, soft, newPaint());
    soft.image.dispose();
  };
  // It is as high as a bush, so its shadow lies on the sand to the right and below.
  canvas.save();
  canvas.clipRRect(inner, ClipOp.Intersect, true);
  soften((small) => {
    small.translate(3, 4);
    small.drawPath(ring(), fill(look.shade, 0.42, 2.5));
    small.translate(4, 6);
    small.drawPath(ring(), fill(look.shade, 0.34, 7));
  });
  canvas.restore();
  canvas.save();
  canvas.clipPath(ring(), ClipOp.Intersect, true);
  canvas.drawPaint(leaves);
  // Clipped flat on top, round at the edge: bright where it faces the sun.
  const rim: Stop[] = [
    [0.35, look.sun, 0],
    [0.75, look.sun, 0.34 * look.glow],
  ];
  soften((small) => {
    small.translate(-3.5, -4.5);
    small.drawRRect(inner, line(look.shade, 12, 0.75, 3.5));
    small.translate(6.5, 8.5);
    const bright = across([left, top], [right, bottom], rim);
    bright.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 2, true));
    small.drawRRect(inner, stroke(bright, 5));
  });
  canvas.restore();
}

function paintLight(canvas: SkCanvas, { width, height }: Garden, { sun, shade, glow }: Look) {
  const morning: Stop[] = [
    [0, sun, 0.2 * glow],
    [1, sun, 0],
  ];
  const corners: Stop[] = [
    [0.4, shade, 0],
    [1, shade, 0.4],
  ];
  const light = paintStill(
    [0, 0, width, height],
    (small) => {
      small.drawPaint(around([0.1 * width, 0.06 * height], 0.8 * height, morning));
      small.drawPaint(around([0.42 * width, 0.42 * height], 0.8 * height, corners));
    },
    0.25,
  );
  drawStill(canvas, light, newPaint());
  light.image.dispose();
}

export function paintGround(garden: Garden, look: Look, sheet: SkImage, pixelRatio: number): Ground {
  const { width, height, scale } = garden;
  const detail = Math.min(pixelRatio, 2.5) * scale;
  const { leaves } = SHEET;
  const piece = paintImage(leaves.size * FINE, leaves.size * FINE, (canvas) => canvas.drawImage(sheet, -leaves.x * FINE, -leaves.y * FINE));
  const toUnits = Skia.Matrix();
  toUnits.scale(1 / FINE, 1 / FINE);
  const cover = newPaint();
  cover.setShader(piece.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, 1, 0, toUnits));
  piece.dispose();
  return {
    ...paintSand(look, garden, detail),
    over: paintStill(
      [0, 0, width, height],
      (canvas) => {
        paintHedge(canvas, garden, look, cover);
        paintLight(canvas, garden, look);
      },
      Math.min(detail, 2),
    ),
    bushes: SHEET.bushes.map(({ x, y, size }) => ({
      image: sheet,
      from: Skia.XYWHRect(x * FINE, y * FINE, size * FINE, size * FINE),
      to: Skia.XYWHRect(-size / 2, -size / 2, size, size),
    })),
    sheet,
    plain: newPaint(BlendMode.SrcOver),
  };
}

export function freeGround({ rings, over, sheet }: Ground) {
  'worklet';
  for (const { image } of [...rings, over]) image.dispose();
  sheet.dispose();
}
