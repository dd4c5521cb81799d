import type { SkCanvas } from '@shopify/react-native-skia';
import { GRAINS, GROOVES } from '@/engine/shared/heights/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { compile, HASH } from '@/kit/canvas/shader';

/** Red and green tilt each grain, blue is how light it is. */
const GRAIN = `${HASH}
half4 main(float2 p) {
  float2 cell = floor(p);
  float2 clump = floor(p / 2.0);
  float coarse = hash(clump + 211.0);
  float light = 0.5 + 0.2 * (hash(cell + 139.0) - 0.5) + 0.2 * (coarse - 0.5);
  if (coarse > 0.992) light = 0.25;
  return half4(mix(hash(cell), coarse, 0.4), mix(hash(cell + 71.0), hash(clump + 17.0), 0.4), light, 1);
}`;

/** Grooves side by side, seen as heights: broad soft ridges, and here and there a crumb that rolled down. The picture repeats to all sides. */
const GROOVE = `${HASH}
uniform float2 size;
uniform float grooves;
float lumps(float2 p, float2 over) {
  float2 i = floor(p), f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float2 a = mod(i, over), b = mod(i + 1.0, over);
  return mix(mix(hash(a), hash(float2(b.x, a.y)), f.x), mix(hash(float2(a.x, b.y)), hash(b), f.x), f.y);
}
half4 main(float2 p) {
  float2 u = p / size;
  float crumbs = lumps(u * float2(grooves * 6.0, 60.0), float2(grooves * 6.0, 60.0)) - 0.5;
  float drift = lumps(u * float2(grooves, 9.0) + 0.5, float2(grooves, 9.0)) - 0.5;
  float far = abs(fract(u.x * grooves) - 0.5) + 0.03 * drift + 0.03 * crumbs;
  float ridge = smoothstep(0.08, 0.4, far);
  float crest = smoothstep(0.5, 0.3, far);
  return half4(half3(0.33 + 0.3 * ridge + 0.05 * ridge * (1.0 - crest) + 0.07 * crumbs * ridge + 0.02 * drift), 1);
}`;

function paintAll(canvas: SkCanvas, source: string, uniforms: number[]) {
  const paint = newPaint();
  paint.setShader(compile(source).makeShader(uniforms));
  canvas.drawPaint(paint);
}

const { groove, painted, long } = GROOVES;

export const sand = {
  'sand-grains': { width: GRAINS, height: GRAINS, quality: 60, draw: (canvas: SkCanvas) => paintAll(canvas, GRAIN, []) },
  'sand-grooves': {
    width: painted * groove,
    height: long,
    quality: 90,
    draw: (canvas: SkCanvas) => paintAll(canvas, GROOVE, [painted * groove, long, painted]),
  },
};
