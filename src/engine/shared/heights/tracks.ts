import { BlendMode, Skia, type SkPaint, type SkShader, VertexMode } from '@shopify/react-native-skia';
import { joined } from '@/kit/canvas/corners';
import { disturb, type Ground, heightsOf } from './ground';
import { GROOVES } from './pictures';

/** Where a tool was in x and y, how it was turned, and how far it had come: in points and radians. */
export type Pose = { x: number; y: number; angle: number; along: number };

/** What a tool leaves behind on its way. `depth` is 1 for a rake; next to nothing for a board that smooths. */
export type Track = { width: number; grooves: number; paint: SkPaint };

/** After so many points the small flaws of a track come round again. */
const REPEATS = 230;
/** A tool needs so many points to sink in. */
const SINKS_IN = 12;
/** Its edge runs out over so many points, so that neighbours close up without a seam. */
const EDGE = 1.4;

/** The tracks of several tools. They share the shader of the grooves. */
export function newTracks<Name extends string>(
  tools: Readonly<Record<Name, { width: number; grooves: number; depth: number }>>,
  grooves: SkShader,
) {
  const tracks = Object.entries<{ width: number; grooves: number; depth: number }>(tools).map(([name, tool]) => {
    const paint = Skia.Paint();
    paint.setShader(grooves);
    const always = 0.5 * (1 - tool.depth);
    const only = (at: number) => [0, 1, 2, 3].map((channel) => (channel === at ? tool.depth : 0));
    if (tool.depth !== 1) {
      const rows = [0, 1, 2].flatMap((at) => [...only(at), always]);
      paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
    }
    return [name, { width: tool.width, grooves: tool.grooves, paint }];
  });
  return Object.fromEntries(tracks) as Record<Name, Track>;
}

const SUNK = Float32Array.of(1, 1, 1, 1);
const OUTSIDE = Float32Array.of(1, 1, 1, 0);

/** Draws the way of a tool through the ground. */
export function press(ground: Ground, { width, grooves, paint }: Track, poses: readonly Pose[]) {
  'worklet';
  if (poses.length < 2) return;
  const corners = [];
  const texture = [];
  const colours = [];
  const indices = [];
  const reach = width / 2 + EDGE;
  const sides = [-reach, EDGE - width / 2, width / 2 - EDGE, reach];
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { x, y, angle, along } of poses) {
    const acrossX = -Math.sin(angle);
    const acrossY = Math.cos(angle);
    const pressed = along < SINKS_IN ? Float32Array.of(1, 1, 1, along / SINKS_IN) : SUNK;
    const at = corners.length;
    for (const out of sides) {
      corners.push({ x: x + acrossX * out, y: y + acrossY * out });
      texture.push({ x: (out / width + 0.5) * grooves * GROOVES.groove, y: (along / REPEATS) * GROOVES.long });
      colours.push(Math.abs(out) === reach ? OUTSIDE : pressed);
    }
    if (at > 0)
      for (const side of [0, 1, 2]) indices.push(at + side - 4, at + side - 3, at + side, at + side - 3, at + side, at + side + 1);
    left = Math.min(left, x);
    right = Math.max(right, x);
    top = Math.min(top, y);
    bottom = Math.max(bottom, y);
  }
  const strip = Skia.MakeVertices(VertexMode.Triangles, corners, texture, joined(colours), indices);
  heightsOf(ground).drawVertices(strip, BlendMode.Modulate, paint);
  strip.dispose();
  disturb(ground, left - reach, top - reach, right + reach, bottom + reach);
}
