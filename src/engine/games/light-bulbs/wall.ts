import { HASH } from '@/kit/canvas/shader';
import { CAT, SHAPES, THROWN } from './looks';
import { BULBS } from './sim';

const { left, top, width, height, detail, columns, reach } = SHAPES;

/**
 * The wall in the light of all lamps: each one's light is missing where the things stand in its way. When one burns alone, the shadows melt
 * into a picture. Soft as all of it is, it is worked out for a part of the pixels.
 */
export const WALL = `
uniform float4 lamps[${BULBS}]; // x, y, light, and how red it still is
uniform float4 shelf; // x, y, size of the things, size of the picture
uniform float4 picture; // which, how far it has come together, whose it is, how far the lamp swings
uniform float4 second; // what stands on it: which, how far it has come together, whose it is, how high
uniform float4 looks; // to which side the picture looks, how far it bobs, how many ears too many, and where
uniform float4 moon; // its light, where its window stands, and the cat
uniform float3 paper;
uniform float3 dusk;
uniform shader shapes;
${HASH}

// how deep a place lies in a shadow, in points
float deep(float2 at, float which) {
  float2 from = at - float2(${left}.0, ${top}.0);
  at = clamp(from, float2(1.0), float2(${width - 1}.0, ${height - 1}.0));
  float beyond = length(float2(from.x - at.x, min(from.y - at.y, 0.0)));
  at *= ${detail};
  float row = floor((which + 0.5) / ${columns}.0);
  float2 cell = float2(which - ${columns}.0 * row, row) * float2(${Math.round(width * detail)}.0, ${Math.round(height * detail)}.0);
  return (shapes.eval(cell + at).r - 0.5) * ${2 * reach}.0 - beyond;
}

// what the shadows have become, at a place of the picture
float shaped(float2 at) {
  float2 low = float2(at.x / (abs(looks.x) < 0.08 ? 0.08 : looks.x), at.y + looks.y);
  float dark = deep(low, picture.x);
  if (looks.z > 0.5) {
    float2 ear = float2(abs(low.x) - 17.0, low.y + looks.w);
    dark = max(dark, 0.42 * min(ear.y + 27.0 - 2.3 * abs(ear.x), 8.0 - ear.y));
  }
  if (second.y > 0.002) dark = max(dark, mix(-9.0, 0.55 * deep((at + float2(0.0, second.w)) / 0.55, second.x), second.y));
  return dark;
}

half4 main(float2 p) {
  float2 things = (p - shelf.xy) / shelf.z;
  float2 drawn = (p - shelf.xy) / shelf.w + float2(0.0, 10.0);
  float up = max(-things.y, 0.0);
  float above = (1.0 - smoothstep(-2.0, 16.0, things.y));
  // eyes that see lamps find the evening darker
  float shine = 0.0;
  for (int i = 0; i < ${BULBS}; i++) shine += lamps[i].z;
  float3 light = dusk * (0.84 + 0.16 * above) * mix(1.0, 0.28, 1.0 - exp(-1.6 * shine));
  for (int i = 0; i < ${BULBS}; i++) {
    float4 lamp = lamps[i];
    if (lamp.z < 0.003) continue;
    float aside = (lamp.x - shelf.x) / shelf.z;
    // farther from the lamp a shadow is larger, and softer
    float dark = deep(float2(things.x * 0.84 + 0.17 * aside, things.y * 0.8) * ${THROWN}, 0.0);
    float soft = 3.0 + 0.035 * up;
    bool whose = abs(float(i) - picture.z) < 0.5 || (second.y > 0.002 && abs(float(i) - second.z) < 0.5);
    if (whose && picture.y > 0.002) {
      float sway = picture.w * (0.35 + 0.0045 * max(-drawn.y, 0.0));
      dark = mix(dark, shaped(drawn + float2(sway, 0.0)), picture.y);
      soft = mix(soft, 1.5, picture.y);
    }
    dark = smoothstep(-soft, soft, dark);
    float2 way = (p - lamp.xy) / shelf.z;
    float near = 0.82 / (1.0 + dot(way, way) / 95000.0) + 0.3 * exp(-dot(way, way) / 3600.0);
    float3 ink = mix(float3(1.0, 0.84, 0.53), float3(1.0, 0.22, 0.06), lamp.w);
    light += ink * lamp.z * near * (1.0 - 0.88 * dark) * mix(0.3, 1.0, above);
  }
  if (moon.x > 0.003) {
    // the window leans on the wall, with all that stands before it
    float2 pane = (p - moon.yz) / shelf.w;
    pane.x += 0.22 * pane.y;
    float2 within = float2(76.0, 96.0) - abs(pane);
    float2 bars = abs(pane);
    float edge = smoothstep(-4.0, 4.0, min(within.x, within.y)) * smoothstep(1.5, 6.0, min(bars.x, bars.y));
    float standing = smoothstep(-3.5, 3.5, deep(float2(things.x * 0.84 - 12.0, things.y * 0.8) * ${THROWN}, 0.0));
    float sitting = moon.w * smoothstep(-3.0, 3.0, deep(pane * 0.92 + float2(4.0, -88.0), ${CAT}.0) - 12.0 * (1.0 - moon.w));
    light += float3(0.44, 0.56, 0.8) * moon.x * edge * (1.0 - 0.85 * max(standing, sitting)) * above;
  }
  // paper with broad stripes, and a small leaf on every second one
  float stripe = abs(fract((p.x - shelf.x) / (46.0 * shelf.z) + 0.25) - 0.5) * 2.0;
  float2 tile = float2(fract((p.x - shelf.x) / (46.0 * shelf.z) + 0.25), fract(p.y / (52.0 * shelf.z)));
  float2 leaf = (tile - 0.5) * float2(46.0, 52.0);
  float sprig = (1.0 - smoothstep(-1.0, 1.0, abs(leaf.x) - 4.6 * (1.0 - leaf.y * leaf.y / 130.0))) * step(abs(leaf.y), 11.4);
  float3 colour = paper * light * (0.97 + 0.045 * smoothstep(0.42, 0.58, stripe) + 0.07 * sprig);
  colour = colour / (0.8 + 0.5 * max(colour.r, colour.g));
  colour += (hash(floor(p * 0.7)) - 0.5) * 0.012;
  return half4(half3(colour), 1.0);
}`;
