import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { LOOKS } from '@/engine/zen-snake/colours';
import { BUSHES } from '@/engine/zen-snake/garden';
import { AROUND, FINE, LEAVES, SHEET } from '@/engine/zen-snake/sheet';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile, HASH, rgb } from '@/kit/canvas/shader';

const CELL = 5.2;

/** Small clipped leaves that overlap. They repeat, so that a piece of hedge can be laid beside itself. */
const SHADER = (look: (typeof LOOKS)['light']) => `${HASH}
uniform float radius;
uniform float fine;
const half3 hedge = ${rgb(look.hedge)};
const half3 sun = ${rgb(look.sun)};
const half3 shade = ${rgb(look.shade)};
const half3 sand = ${rgb(look.sand)};
const float glow = ${look.glow.toFixed(2)};

float3 leaves(float2 p) {
  float2 cell = floor(p);
  float3 best = float3(0, 0, -1);
  for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++) {
    float2 c = cell + float2(float(x), float(y));
    float2 id = mod(c, ${(LEAVES / CELL).toFixed(1)}) + 3.0;
    float2 at = c + 0.2 + 0.6 * float2(hash(id), hash(id + 31.7));
    float turn = 6.283 * hash(id + 9.1);
    float2 d = p - at;
    d = float2(d.x * cos(turn) + d.y * sin(turn), d.y * cos(turn) - d.x * sin(turn));
    float in_ = 1.0 - length(d / float2(0.95, 0.52));
    float high = hash(id + 4.4) + 0.35 * in_;
    if (in_ > 0.0 && high > best.z) {
      float2 lean = 0.55 * float2(cos(turn + 1.57), sin(turn + 1.57)) * sign(d.y) * 0.7 + 0.4 * (float2(hash(id + 2.2), hash(id + 6.6)) - 0.5);
      best = float3(lean, high);
    }
  }
  return best;
}

half4 main(float2 pixel) {
  float2 p = pixel / fine;
  if (radius < 0.5) {
    float3 leaf = leaves(p / ${CELL.toFixed(1)});
    float light = dot(normalize(float3(leaf.xy * 0.42, 1.0)), normalize(float3(-0.5, -0.62, 0.62)));
    half3 c = mix(shade, hedge, half(smoothstep(0.0, 0.75, light) * (0.5 + 0.5 * smoothstep(-0.2, 0.9, leaf.z))));
    c = mix(c, mix(hedge, sun, 0.5), half(0.42 * glow * smoothstep(0.66, 0.95, light)));
    return half4(c, 1);
  }
  float2 q = p - radius - ${AROUND.toFixed(1)};
  // A long soft shadow to the lower right.
  float dark = 0.0;
  for (int k = 0; k < 5; k++) {
    float far = float(k) / 4.0;
    float d = length(q - float2(0.62, 0.8) * min(radius * 0.6, 17.0) * far) - radius * (1.0 - 0.12 * far);
    dark = max(dark, (0.60 - 0.16 * far) * smoothstep(3.0 + 6.0 * far, -6.0, d));
  }
  float2 off = q / radius;
  float3 leaf = leaves(p / ${CELL.toFixed(1)} + radius);
  float edge = length(off) / (1.0 + 0.045 * (leaf.z - 0.5) + 0.016 * sin(atan(off.y, off.x) * 9.0 + radius));
  float cover = smoothstep(1.0, 1.0 - 1.2 / radius, edge);
  float up = sqrt(max(1.0 - min(edge * edge, 1.0), 0.0));
  float3 towards = normalize(float3(-0.5, -0.62, 0.62));
  float light = dot(normalize(float3(off * 0.95 + leaf.xy * 0.34, up + 0.12)), towards);
  float soft = dot(normalize(float3(off, up + 0.1)), towards);
  half3 c = mix(shade, hedge, half(smoothstep(-0.55, 0.45, 0.55 * soft + 0.45 * light) * (0.55 + 0.45 * smoothstep(-0.2, 0.8, leaf.z))));
  c = mix(c, mix(hedge, sun, 0.55) * 1.05, half(0.62 * glow * smoothstep(0.4, 1.0, light) * smoothstep(0.1, 0.95, soft)));
  c += sand * half(0.12 * smoothstep(0.7, 1.0, edge) * max(0.0, off.x * 0.6 + off.y * 0.6));
  float a = cover + dark * (1.0 - cover);
  return half4(c * half(cover) + shade * half(dark * (1.0 - cover)), half(a));
}`;

const sheet = (mode: 'light' | 'dark') => ({
  width: Math.ceil(SHEET.width * FINE),
  height: Math.ceil(SHEET.height * FINE),
  quality: 74,
  draw(canvas: SkCanvas) {
    const shader = compile(SHADER(LOOKS[mode]));
    const finer = 2;
    const lay = (radius: number, { x, y, size }: { x: number; y: number; size: number }) => {
      const paint = newPaint();
      paint.setShader(shader.makeShader([radius, FINE * finer]));
      const pixels = Math.round(size * FINE * finer);
      const image = paintImage(pixels, pixels, (to) => to.drawPaint(paint));
      const whole = Skia.XYWHRect(0, 0, pixels, pixels);
      canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(x * FINE, y * FINE, size * FINE, size * FINE), 1, 2, newPaint());
    };
    BUSHES.forEach((radius, i) => {
      lay(radius, SHEET.bushes[i]);
    });
    lay(0, SHEET.leaves);
  },
});

export const pictures = { 'snake-hedges-light': sheet('light'), 'snake-hedges-dark': sheet('dark') };
