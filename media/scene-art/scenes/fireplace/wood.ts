import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile, HASH } from '@/kit/canvas/shader';
import { LOG_ROOM, PAINTED } from '@/mini-apps/sleep/fireplace/pictures';
import { makeLayout } from '@/mini-apps/sleep/fireplace/sim';

const GRAIN = `
uniform float2 cell;    // of the picture, in pixels
uniform float look;
uniform float layer;    // 0 as it grew, 1 burnt, 2 and 3 what glows
${HASH}

float noise(float2 p) {
  float2 i = floor(p);
  float2 f = p - i;
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
}

float cloud(float2 p) {
  return 0.52 * noise(p) + 0.27 * noise(p * 2.03 + 7.1) + 0.14 * noise(p * 4.1 + 3.7) + 0.07 * noise(p * 8.3 + 1.9);
}

// How far the nearest crack between blocks of charcoal is, and a number of the block.
float2 blocks(float2 p) {
  float2 i = floor(p);
  float near = 9.0;
  float next = 9.0;
  float block = 0.0;
  for (int a = -1; a <= 1; a++) {
    for (int b = -1; b <= 1; b++) {
      float2 c = i + float2(float(a), float(b));
      float2 way = c + 0.15 + 0.7 * float2(hash(c), hash(c + 51.7)) - p;
      float far = dot(way, way);
      if (far < near) { next = near; near = far; block = hash(c + 9.3); }
      else if (far < next) next = far;
    }
  }
  return float2(sqrt(next) - sqrt(near), block);
}

// Embers are dim where thin, then bright, then pale. The colours come from the fire.
half4 ember(float heat, float inside) {
  heat = clamp(heat, 0.0, 1.0) * inside;
  float bright = smoothstep(0.2, 0.7, heat);
  float pale = 0.8 * smoothstep(0.65, 1.0, heat);
  return half4(half3(heat * float3((1.0 - pale) * (1.0 - bright), (1.0 - pale) * bright, pale)), 1.0);
}
`;

const LOG = compile(`${GRAIN}
uniform float slim;     // length of a log in thicknesses

float bark(float2 q, float look) {
  float furrow = abs(cloud(float2(q.x * 0.75 + look * 13.0, q.y * 2.6 + 1.3 * noise(float2(q.x * 0.8, look)))) - 0.5) * 2.0;
  return smoothstep(0.02, 0.36, furrow) * 0.7 + 0.3 * cloud(float2(q.x * 3.0, q.y * 9.0) + look * 5.0);
}

half4 main(float2 p) {
  float2 u = p / cell - 0.5;
  float x = u.x * ${LOG_ROOM.x} * slim;           // in thicknesses, from the middle
  float y = u.y * ${LOG_ROOM.y} * 2.0;            // -1 and 1 are the edges

  // No trunk is a pipe: it swells, tapers and bends a little.
  float girth = 0.96 - 0.13 * noise(float2(x * 0.8 + 3.0, look * 7.7)) - 0.05 * noise(float2(x * 4.0, look * 3.1));
  float v = (y - 0.16 * (noise(float2(x * 0.5 + 8.0, look * 4.3)) - 0.5)) / girth;
  float round_ = sqrt(max(1.0 - v * v, 0.0));
  float pixel = 2.4 / cell.y * ${LOG_ROOM.y};
  float cut = 0.5 * slim - 0.32;                   // the middle of the sawn end
  float2 e = float2((x - cut) / 0.29, v * 1.02);
  float rough = 0.05 * noise(float2(atan(e.y, e.x) * 4.0, look));
  float face = smoothstep(1.0 + 4.0 * pixel, 1.0 - 2.0 * pixel, length(e) + rough);
  float left = -0.5 * slim + 0.26 * (1.0 - round_) + 0.1 * noise(float2(v * 5.0, look + 0.5));
  float body = smoothstep(1.0 + pixel, 1.0 - pixel, abs(v)) * smoothstep(left - pixel, left + pixel, x) * step(x, cut);
  float inside = max(body, face);

  float2 q = float2(x, asin(clamp(v, -1.0, 1.0)));
  float light = mix(1.35, 0.3, smoothstep(-0.95, 0.85, v)) * (0.35 + 0.65 * round_);

  if (layer < 1.0) {
    float h = bark(q, look);
    float slope = h - bark(q + float2(0.03, 0.07), look);
    float3 c = float3(0.32, 0.2, 0.12) * (0.32 + 0.95 * h) * (light + 1.5 * slope);
    c = mix(c, float3(0.2, 0.2, 0.15) * light, 0.4 * smoothstep(0.6, 0.8, noise(q * float2(1.3, 2.0) + look * 9.0)));
    float ring = length(e + 0.12 * float2(noise(float2(look, 3.0)), noise(float2(look, 5.0))));
    float rings = 0.5 + 0.5 * sin(ring * 25.0 + 2.5 * noise(e * 2.0 + look));
    float split = smoothstep(0.09, 0.0, abs(e.y - 0.7 * e.x * (noise(float2(look, 1.0)) - 0.5) - 0.06 * noise(e * 6.0))) * step(0.0, e.x * (noise(float2(look, 2.0)) - 0.5)) * ring;
    float3 sawn = float3(0.78, 0.6, 0.4) * (0.5 + 0.16 * rings - 0.12 * e.y) * (1.0 - 0.6 * split);
    sawn *= mix(0.42, 1.0, smoothstep(1.0, 0.86, ring));
    c = mix(c, sawn * 0.8, face);
    float shadow = 0.3 * (1.0 - smoothstep(0.85, 1.35, abs(y - 0.12))) * (1.0 - smoothstep(0.5 * slim - 0.3, 0.5 * slim + 0.15, abs(x)));
    return half4(half3(c * inside), half(mix(shadow, 1.0, inside)));
  }

  // Charcoal breaks along the grain and across it.
  float2 around = face > 0.5 ? e * float2(1.3, 1.5) + 30.0 : q * float2(1.15, 2.1);
  around += 0.8 * (float2(noise(q * 1.7 + look), noise(q * 2.1 + look + 31.0)) - 0.5) + 0.16 * noise(q * 9.0);
  float2 b = blocks(around + look * 17.0);
  float crack = smoothstep(0.11, 0.01, b.x);
  if (layer < 2.0) {
    float h = smoothstep(0.0, 0.42, b.x);
    float sheen = pow(clamp(0.5 - 0.7 * v + 0.5 * (b.y - 0.5), 0.0, 1.0), 2.0);
    float3 c = float3(0.075, 0.066, 0.064) * (0.35 + h) * (0.6 + 1.2 * sheen);
    float ash = smoothstep(0.5, 0.78, cloud(q * float2(3.0, 4.0) + look * 2.3) + 0.22 * sheen - 0.1) * (1.0 - crack);
    c = mix(c, float3(0.36, 0.34, 0.33) * (0.3 + 0.5 * light), 0.55 * ash * smoothstep(0.5, -0.8, v));
    return half4(half3(c * inside), half(inside));
  }

  // The glow sits in the cracks and creeps over the side that faces the coals.
  float other = layer - 2.0;
  float where_ = smoothstep(0.5, 0.72, cloud(q * float2(0.9, 1.5) + look * 3.3 + other * 21.0) + 0.14 * v + 0.05 * face);
  float belly = smoothstep(0.25, 0.98, v + 0.5 * (cloud(q * float2(2.0, 1.0) + other * 7.0) - 0.5)) * (0.45 + 0.5 * b.y) * (1.0 - face);
  float vein = exp(-b.x * 17.0) * where_ * (0.35 + 0.9 * noise(q * 5.0 + look));
  return ember(vein + 0.24 * exp(-b.x * 4.0) * where_ * where_ + 0.8 * belly * (0.55 + 0.6 * crack), inside);
}`);

const COAL = compile(`${GRAIN}
half4 main(float2 p) {
  float2 u = (p / cell - 0.5) * 2.3;
  float turn = atan(u.y, u.x);
  float edge = 0.82 + 0.3 * (noise(float2(cos(turn), sin(turn)) * 1.6 + look * 9.0) - 0.5) + 0.12 * (noise(float2(cos(turn), sin(turn)) * 5.0 + look) - 0.5);
  float r = length(u) / edge;
  float inside = smoothstep(1.04, 0.95, r);
  float2 b = blocks(u * 1.5 + look * 11.0);
  float up = -u.y;
  float grain = cloud(u * 4.0 + look * 3.0);
  if (layer < 1.0) {
    float3 c = float3(0.12, 0.07, 0.06) * (0.5 + 0.9 * grain) * (0.75 + 0.5 * up) * smoothstep(0.0, 0.3, b.x + 0.1);
    return half4(half3(c * inside), half(inside));
  }
  if (layer < 2.0) {
    float3 c = float3(0.42, 0.38, 0.36) * (0.25 + 0.6 * grain) * (0.7 + 0.45 * up);
    float ash = inside * smoothstep(0.35, 0.75, grain + 0.35 * up);
    return half4(half3(c * ash), half(ash));
  }
  // A coal glows most where the air reaches it: low, at its edges and in its cracks. Ash veils its top.
  float other = layer - 2.0;
  float veil = smoothstep(0.35, 0.75, grain + 0.4 * up - 0.1 * other);
  float heat = (0.3 + 0.3 * r - 0.42 * up) * (1.0 - 0.85 * veil) + 0.5 * exp(-b.x * 12.0);
  return ember(heat * (0.75 + 0.5 * cloud(u * 2.0 + other * 13.0)), inside);
}`);

/** As it grew, burnt to charcoal, and two patterns of glow, so that the glow can wander from one to the other. */
export type Layer = 0 | 1 | 2 | 3;

export function paintLog(canvas: SkCanvas, width: number, height: number, look: number, layer: Layer) {
  const { logLen, logD } = makeLayout(PAINTED.width, PAINTED.height);
  const paint = newPaint();
  paint.setShader(LOG.makeShader([width, height, look, layer, logLen / logD]));
  canvas.drawPaint(paint);
}

export function paintCoal(canvas: SkCanvas, size: number, look: number, layer: Layer) {
  const paint = newPaint();
  paint.setShader(COAL.makeShader([size, size, look, layer]));
  canvas.drawPaint(paint);
}
