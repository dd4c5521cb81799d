import {
  BlendMode,
  BlurStyle,
  ClipOp,
  PaintStyle,
  type SkCanvas,
  type SkColor,
  Skia,
  type SkPaint,
  type SkPath,
  StrokeCap,
  StrokeJoin,
  TileMode,
} from '@shopify/react-native-skia';
import { type Colour, parseColor, rgba, WHITE } from '../numbers/colour';

// For what is painted once: all but `newPaint` make new colours at each call, and a blur is too dear for a frame.

/** A colour as a text or as its three channels. */
export type Ink = string | Colour;
export type Point = readonly [x: number, y: number];
/** Where a colour stands on a gradient, from 0 to 1, and how much it covers. */
export type Stop = readonly [at: number, ink: Ink, opacity?: number];

/** Colours at the same distance from each other, the first at 0 and the last at 1. */
export const evenly = (inks: readonly Ink[]) => inks.map((ink, i): Stop => [i / (inks.length - 1), ink]);

export const channels = (ink: Ink): Colour => (typeof ink === 'string' ? (parseColor(ink) ?? WHITE) : ink);

/** A text may bring an opacity of its own, which another one replaces. */
export const tint = (ink: Ink, opacity = 1): SkColor =>
  Skia.Color(typeof ink === 'string' && opacity === 1 ? ink : rgba(channels(ink), opacity));

/** Opaque black, until it is told otherwise. */
export function newPaint(blend = BlendMode.SrcOver): SkPaint {
  const paint = Skia.Paint();
  paint.setAntiAlias(true);
  paint.setBlendMode(blend);
  return paint;
}

/** Leaves so much of the red, green and blue of what a paint draws. */
export function colourShare(red: number, green = red, blue = red) {
  'worklet';
  return Skia.ColorFilter.MakeMatrix([red, 0, 0, 0, 0, 0, green, 0, 0, 0, 0, 0, blue, 0, 0, 0, 0, 0, 1, 0]);
}

/** For pictures that are clear at their edges, or meet without a seam. Smoothed ones would also take another program of the graphics card. */
export function unsmoothed(blend?: BlendMode) {
  const paint = newPaint(blend);
  paint.setAntiAlias(false);
  return paint;
}

export function fill(ink: Ink, opacity = 1, blur = 0) {
  const paint = newPaint();
  paint.setColor(tint(ink, opacity));
  if (blur > 0) paint.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
  return paint;
}

/** Makes a paint draw lines, with round ends and corners. */
export function stroke(paint: SkPaint, width: number) {
  paint.setStyle(PaintStyle.Stroke);
  paint.setStrokeWidth(width);
  paint.setStrokeCap(StrokeCap.Round);
  paint.setStrokeJoin(StrokeJoin.Round);
  return paint;
}

export const line = (ink: Ink, width: number, opacity = 1, blur = 0) => stroke(fill(ink, opacity, blur), width);

const split = (stops: readonly Stop[]) => [stops.map(([, ink, opacity]) => tint(ink, opacity)), stops.map(([at]) => at)] as const;

/** Colours from one point to another. */
export function across([x0, y0]: Point, [x1, y1]: Point, stops: readonly Stop[], blend?: BlendMode) {
  const paint = newPaint(blend);
  paint.setDither(true);
  paint.setShader(Skia.Shader.MakeLinearGradient({ x: x0, y: y0 }, { x: x1, y: y1 }, ...split(stops), TileMode.Clamp));
  return paint;
}

/** Colours from a point outwards. */
export function around([x, y]: Point, radius: number, stops: readonly Stop[], blend?: BlendMode) {
  const paint = newPaint(blend);
  paint.setDither(true);
  paint.setShader(Skia.Shader.MakeRadialGradient({ x, y }, radius, ...split(stops), TileMode.Clamp));
  return paint;
}

/** Something round with the light from the upper left: its colours from bright to dark. */
export const lit = (x: number, y: number, radius: number, inks: readonly Ink[]) =>
  around([x - 0.4 * radius, y - 0.5 * radius], 1.7 * radius, evenly(inks));

/** Falls only on what is painted already, like a shadow or a light on a shape. */
export function onto(paint: SkPaint, blend = BlendMode.SrcATop) {
  paint.setBlendMode(blend);
  return paint;
}

/** Spots of a colour where a noise is high, as in stone, bark and sand. The noise repeats after `x` points across and `y` down. */
export function mottle(ink: Ink, [x, y]: Point, strength: number, seed: number, octaves = 3) {
  const paint = fill(ink);
  paint.setShader(Skia.Shader.MakeFractalNoise(1 / x, 1 / y, octaves, seed, 0, 0));
  const [red, green, blue] = channels(ink).map((channel) => channel / 255);
  const cover = [strength * 4, 0, 0, 0, -strength * 2];
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, ...cover]));
  return paint;
}

/** A path from its SVG text, at a size; a negative width mirrors it. */
export function shape(svg: string, width = 1, height = Math.abs(width)): SkPath {
  const path = Skia.Path.MakeFromSVGString(svg);
  if (!path) throw new Error(`This is no path: ${svg}`);
  if (width === 1 && height === 1) return path;
  const size = Skia.Matrix();
  size.scale(width, height);
  return Skia.PathBuilder.Make().addPath(path, size).detach();
}

/** An outline with straight edges, or an open line. */
export function polygon(points: readonly Point[], closed = true): SkPath {
  const corners = points.map(([x, y]) => ({ x, y }));
  return Skia.PathBuilder.Make().addPoly(corners, closed).detach();
}

/** The box around an oval or a disc. */
export function oval(x: number, y: number, rx: number, ry = rx) {
  'worklet';
  return { x: x - rx, y: y - ry, width: 2 * rx, height: 2 * ry };
}

/** Draws only what lies inside a shape. */
export function inside(canvas: SkCanvas, outline: SkPath, draw: () => void) {
  canvas.save();
  canvas.clipPath(outline, ClipOp.Intersect, true);
  draw();
  canvas.restore();
}

/** Draws around (0, 0) what stands at a place, turned clockwise by so many radians. */
export function placed(canvas: SkCanvas, [x, y]: Point, turn: number, draw: () => void) {
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  draw();
  canvas.restore();
}
