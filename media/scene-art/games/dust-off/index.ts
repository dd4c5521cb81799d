import { FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { showOutline } from '@/engine/games/dust-off/art';
import { standingShader } from '@/engine/games/dust-off/clay';
import { DIGS } from '@/engine/games/dust-off/digs';
import { PITCH } from '@/engine/games/dust-off/form';
import { paintFrieze } from '@/engine/games/dust-off/frieze';
import { MODES } from '@/engine/games/dust-off/room';
import { BRUSH, DISH, FIND } from '@/engine/games/dust-off/shipped';
import { bendHands, handsOf, reachOf } from '@/engine/games/dust-off/world';
import { newPaint } from '@/kit/canvas/brush';
import { paintSolid } from '../../shared/solids/shaded';

/** It lies flat, its hairs down: a green handle, a band of tin, and hairs of a goat. */
const brush = `
float box(float3 p, float3 b, float r) {
  float3 q = abs(p) - b + r;
  return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - r;
}
float2 body(float3 p) {
  // Seen from the front: x to the right, y up along the brush, z to the eye.
  float hairs = box(p - float3(0, 26, 0), float3(24.5 + 2.6 * smoothstep(40.0, 0.0, p.y), 27, 7.5), 4.0) - 0.3 * sin(p.x * 1.5 + 0.6 * sin(p.y * 0.09 + p.x)) - 0.12 * sin(p.x * 4.3);
  float tin = box(p - float3(0, 64, 0), float3(26.5, 14, 10.5), 3.0);
  tin = min(tin, box(p - float3(0, 76, 0), float3(27.5, 2.2, 11.5), 1.8));
  tin = min(tin, box(p - float3(0, 54, 0), float3(27.5, 2.2, 11.5), 1.8));
  float t = clamp((p.y - 76.0) / 118.0, 0.0, 1.0);
  float wide = 8.4 + 5.2 * exp(-t * 9.0) - 2.2 * exp(-pow((t - 0.28) * 6.0, 2.0)) + 1.6 * smoothstep(0.5, 0.95, t);
  float handle = length(p - float3(0, clamp(p.y, 78.0, 192.0), 0)) - wide;
  handle = max(handle, -(length(p.xy - float2(0, 190)) - 3.2));
  float2 best = float2(hairs * 0.6, 0.0);
  if (tin < best.x) best = float2(tin, 1.0);
  if (handle * 0.8 < best.x) best = float2(handle * 0.8, 2.0);
  return best;
}
float4 matter(float kind, float3 p) {
  if (kind < 0.5) {
    float strand = 0.5 + 0.5 * sin(p.x * 4.1 + 0.9 * sin(p.y * 0.08 + p.x * 0.7));
    return float4(float3(0.95, 0.87, 0.75) * (0.82 + 0.2 * strand) * mix(float3(0.86, 0.76, 0.6), float3(1), smoothstep(0.0, 16.0, p.y)), 0.04);
  }
  if (kind < 1.5) return float4(0.62, 0.63, 0.67, 0.8);
  return float4(0.33, 0.74, 0.64, 0.75);
}`;

/** Rose glaze, and a heap of sand on it. */
const dish = `
float2 body(float3 p) {
  float r = length(p.xz);
  float2 q = float2(r - 166.0, abs(p.y - 13.0) - 2.0);
  float plate = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - 12.0;
  float hollow = length(float2(max(r - 138.0, 0.0), p.y - 30.0)) - 9.0;
  plate = max(plate, -hollow);
  float heap = (p.y - 17.0 - 21.0 * exp(-r * r / 12500.0) + 9.0 * smoothstep(112.0, 138.0, r) - 1.1 * sin(p.x * 0.11 + sin(p.z * 0.07)) * exp(-r * r / 12000.0)) * 0.7;
  heap = max(max(heap, r - 139.0), 9.0 - p.y);
  return heap < plate ? float2(heap, 0.0) : float2(plate, 1.0);
}
float grainAt(float3 p) { return fract(sin(dot(floor(p.xz * 1.3), float2(12.99, 78.23))) * 43758.5453); }
float4 matter(float kind, float3 p) {
  if (kind < 0.5) return float4(float3(0.93, 0.78, 0.51) * (0.9 + 0.16 * grainAt(p)), 0.0);
  return float4(0.83, 0.64, 0.73, 0.7);
}`;

/** What stands on the shelf: each vessel as the game draws it, clean and small. */
function paintFinds(canvas: SkCanvas) {
  const clean = Skia.Shader.MakeColor(Skia.Color('#000000'));
  const grains = Skia.Shader.MakeFractalNoise(0.4, 0.4, 2, 3, 0, 0);
  canvas.scale(FIND.detail, FIND.detail);
  DIGS.forEach(({ vessel, frieze }, n) => {
    const painted = paintFrieze(frieze);
    const whole = Skia.Matrix();
    whole.scale(1 / painted.width(), 1 / painted.height());
    const figures = painted.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear, whole);
    const turn = 1.1 + 0.4 * n;
    const scale = FIND.height / 400;
    const foot = vessel.outline[0][0];
    const middle = [FIND.width * (n + 0.5), FIND.height - 4 + scale * foot * Math.cos(PITCH), scale, 0];
    const bent = bendHands(handsOf({ vessel, turn, loose: { x: 0, y: 0, joined: 1 } }));
    const hands = [...bent, ...reachOf(bent, vessel.thick)];
    const paint = newPaint();
    paint.setShader(
      standingShader(vessel).makeShaderWithChildren(
        [...middle, ...hands, turn, 0, ...MODES.light.light],
        [grains, figures, clean, showOutline(vessel)],
      ),
    );
    canvas.drawRect(Skia.XYWHRect(FIND.width * n, 0, FIND.width, FIND.height), paint);
  });
}

const size = ({ width, height, detail }: typeof BRUSH) => ({ width: width * detail, height: height * detail });

export const pictures = {
  'dust-brush': { ...size(BRUSH), quality: 84, draw: (canvas: SkCanvas) => paintSolid(canvas, { ...BRUSH, pitch: 0 }, brush) },
  'dust-finds': { width: DIGS.length * FIND.width * FIND.detail, height: FIND.height * FIND.detail, quality: 86, draw: paintFinds },
  'dust-dish': { ...size(DISH), quality: 82, draw: (canvas: SkCanvas) => paintSolid(canvas, { ...DISH, pitch: PITCH + 0.06 }, dish, 1) },
};
