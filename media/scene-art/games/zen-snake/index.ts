import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { APPLES, LOOKS, type Look } from '@/engine/games/zen-snake/colours';
import { BUSHES } from '@/engine/games/zen-snake/garden';
import { AROUND, type Box, LEAVES, RINGS, SAND as SANDS, SHEET } from '@/engine/games/zen-snake/sheet';
import { GLOSS } from '@/engine/games/zen-snake/snake';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile, HASH, rgb } from '@/kit/canvas/shader';
import { paintApple, paintEdge } from './things';

const CELL = 4;
/** A rake has its teeth so far apart. */
const RAKE = 8;

/** Raked sand, lit from the upper left: in waves, or in rings round a bush if that has a radius. */
const SAND = ({ sand, sun, shade }: Look) => `${HASH}
uniform float radius;
uniform float fine;
const half3 sand = ${rgb(sand)};
const half3 sun = ${rgb(sun)};
const half3 shade = ${rgb(shade)};
const float wave = ${((2 * Math.PI) / SANDS.width).toFixed(6)};
half4 main(float2 pixel) {
  float2 p = pixel / fine;
  float2 q = p - radius - ${RINGS.toFixed(1)};
  float from = length(q);
  float far = from - radius;
  float calm = p.y + 7.0 * sin(p.x * wave + 1.0) + 4.0 * sin(p.x * wave * 2.0);
  float2 way = radius > 0.5 ? q / max(from, 1.0) : float2(0.11 * cos(p.x * wave + 1.0) + 0.126 * cos(p.x * wave * 2.0), 1.0);
  float turn = (radius > 0.5 ? far : calm) * ${((2 * Math.PI) / RAKE).toFixed(5)};
  float high = 0.5 + 0.5 * cos(turn);
  float lit = -0.39 * sin(turn) * dot(way, float2(-0.55, -0.83));
  float grain = hash(floor(p * 2.5) + 7.0) - 0.5;
  half3 colour = sand * half(1.0 + 0.075 * grain);
  colour = mix(colour, lit < 0.0 ? shade : sun, half(min(abs(lit) * (lit < 0.0 ? 0.36 : 0.26), 0.5)));
  colour *= half(0.93 + 0.09 * high);
  float cover = radius > 0.5 ? smoothstep(${RINGS.toFixed(1)}, ${(RINGS - 1.4).toFixed(1)}, far) : 1.0;
  return half4(colour * half(cover), half(cover));
}`;

/** Small clipped leaves that overlap. They repeat, so that a piece of hedge can be laid beside itself. */
const SHADER = (look: Look) => `${HASH}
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
    float light = dot(normalize(float3(leaf.xy * 0.38, 1.0)), normalize(float3(-0.5, -0.62, 0.62)));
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
  float edge = length(off) / (1.0 + 0.03 * (max(leaf.z, 0.0) - 0.5));
  float cover = smoothstep(1.0, 1.0 - 1.2 / radius, edge);
  float up = sqrt(max(1.0 - min(edge * edge, 1.0), 0.0));
  float3 towards = normalize(float3(-0.5, -0.62, 0.62));
  float light = dot(normalize(float3(off * 0.95 + leaf.xy * 0.24, up + 0.12)), towards);
  float soft = dot(normalize(float3(off, up + 0.1)), towards);
  half3 c = mix(shade, hedge, half(smoothstep(-0.55, 0.45, 0.55 * soft + 0.45 * light) * (0.55 + 0.45 * smoothstep(-0.2, 0.8, leaf.z))));
  c = mix(c, mix(hedge * 1.5, mix(sand, sun, 0.3), 0.5), half(0.62 * glow * smoothstep(0.4, 1.0, light) * smoothstep(0.1, 0.95, soft)));
  c += sand * half(0.12 * smoothstep(0.7, 1.0, edge) * max(0.0, off.x * 0.6 + off.y * 0.6));
  float a = cover + dark * (1.0 - cover);
  return half4(c * half(cover) + shade * half(dark * (1.0 - cover)), half(a));
}`;

const sheet = (mode: 'light' | 'dark') => ({
  width: Math.ceil(SHEET.width),
  height: Math.ceil(SHEET.height),
  quality: 80,
  draw(canvas: SkCanvas) {
    const hedge = compile(SHADER(LOOKS[mode]));
    const sand = compile(SAND(LOOKS[mode]));
    const finer = 2;
    const lay = (shader: typeof hedge, radius: number, { x, y, width, height, fine }: Box) => {
      const paint = newPaint();
      paint.setShader(shader.makeShader([radius, fine * finer]));
      const columns = Math.round(width * finer);
      const rows = Math.round(height * finer);
      const image = paintImage(columns, rows, (to) => to.drawPaint(paint));
      const whole = Skia.XYWHRect(0, 0, columns, rows);
      canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(x, y, width, height), 1, 2, newPaint());
    };
    BUSHES.forEach((radius, i) => {
      lay(hedge, radius, SHEET.bushes[i]);
      lay(sand, radius, SHEET.rings[i]);
    });
    lay(hedge, 0, SHEET.leaves);
    lay(sand, 0, SHEET.sand);
    const put = ({ x, y, fine }: Box, draw: () => void) => {
      canvas.save();
      canvas.translate(x, y);
      canvas.scale(fine, fine);
      draw();
      canvas.restore();
    };
    const gloss = newPaint();
    gloss.setShader(compile(GLOSS(mode === 'dark')).makeShader([]));
    APPLES.forEach((apple, n) => {
      put(SHEET.apples[n], () => {
        canvas.translate(1.3, 1.3);
        paintApple(canvas, apple, gloss);
      });
    });
    put(SHEET.edge, () => paintEdge(canvas, LOOKS[mode]));
  },
});

export const pictures = { 'snake-hedges-light': sheet('light'), 'snake-hedges-dark': sheet('dark') };
