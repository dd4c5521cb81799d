/*
 * Draws a sheet through a shader that reads two pictures: the cells with their colour, water and
 * salt, and the tooth of the paper. For each place the shader shifts the point a little by the
 * roughness, leaves early where the paper is bare, then feathers and sharpens the colour and lets
 * it dim the paper by `exp(-colour)`. Wetness adds shine, and salt crystals let the paper through
 * again. `drawSheet` makes the inputs with `glance`, draws with `SOFT` and frees them. Numbers and
 * shaders go in as plain lists, so their order must follow the declarations in `LOOK`.
 */
import { FilterMode, MipmapMode, type SkCanvas, type SkImage, TileMode } from '@shopify/react-native-skia';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import type { Places } from './places';
import { COLS, ROWS } from './sheet';
import { READ } from './water';

/**
 * The sheet as one sees it, with `cell` points for each cell. Colour swallows light as glazes do, one behind another, gathers in the
 * hollows of the paper, and glistens where it is wet.
 */
export const LOOK = compile(`
${READ}
uniform shader tooth;
uniform float2 corner;
uniform float cell;
uniform float3 lamp;

float much(float2 at) {
  return dot(colour(part(at, 0.0)) + colour(part(at, 1.0)), float3(1.0));
}

// Colour that runs out into water does so in feathers: along its way, some of it has got farther than what is beside it.
float2 feathers(float2 at, float2 c, float4 near) {
  float2 slope = near.xz - near.yw;
  float steep = length(slope) / (dot(near, float4(0.5)) + 0.01);
  if (steep < 0.03) return float2(0.0);
  float2 way = normalize(slope);
  float ahead = 0.0;
  float jump = 0.0;
  float most = 0.01;
  float last = much(c - way * 6.0);
  for (int n = -3; n <= 3; n++) {
    ahead += float(tooth.eval((at + way * (5.0 * float(n))) * 0.55).g) - 0.5;
    float here = much(c + way * (1.5 * float(n)));
    jump = max(jump, abs(here - last));
    most = max(most, here);
    last = here;
  }
  return way * clamp(ahead * 4.4, -6.0, 6.0) * smoothstep(0.03, 0.18, steep) * smoothstep(0.5, 0.28, jump / most); // a sharp edge has none
}

// Between cells colour ends as sharply as water does on paper, and not as softly as a small picture that is enlarged.
float3 laid(float2 at, float n) {
  float3 one = float3(1.0);
  float3 all = float3(0.0);
  float most = 0.0;
  for (int y = -1; y <= 1; y++) {
    for (int x = -1; x <= 1; x++) {
      float3 there = colour(part(at + 1.15 * float2(float(x), float(y)), n));
      all += there * (2.0 - abs(float(x))) * (2.0 - abs(float(y))) / 16.0;
      most = max(most, dot(there, one));
    }
  }
  float share = dot(all, one) / max(most, 0.001);
  return all * smoothstep(0.15, 0.7, share) * mix(1.0 / max(share, 0.3), 1.0, smoothstep(0.5, 0.9, share));
}

half4 main(float2 place) {
  float2 at = place - corner;
  float3 rough = float3(tooth.eval(at).rgb) - 0.5;
  float2 wander = float2(tooth.eval(at * 0.23).gb) - 0.5;
  float2 c = at / cell + rough.gb * 0.3 + wander * 1.3;
  float4 near = float4(much(c + float2(2.0, 0.0)), much(c - float2(2.0, 0.0)), much(c + float2(0.0, 2.0)), much(c - float2(0.0, 2.0)));
  float4 here = part(c, 2.0);
  if (dot(near, float4(1.0)) + here.r + here.b + much(c) == 0.0) return half4(half3(lamp * (1.0 - rough.r * 0.05)), 1.0); // bare paper
  c += feathers(at, c, near);
  float3 loose = laid(c, 0.0);
  float3 settled = laid(c, 1.0);
  float4 left = part(c + float2(-0.8, 0.0), 2.0);
  float4 right = part(c + float2(0.8, 0.0), 2.0);
  float4 up = part(c + float2(0.0, -0.8), 2.0);
  float4 down = part(c + float2(0.0, 0.8), 2.0);
  float4 water = 0.25 * (left + right + up + down);
  float wet = smoothstep(0.02, 0.25, water.r);
  float3 light = exp(-(settled * (1.0 + 0.6 * rough.r) + loose * (1.08 + 0.2 * rough.r)));
  float rim = smoothstep(0.04, 0.4, dot(float2(right.r - left.r, down.r - up.r), float2(0.6, 0.8)));
  float pane = smoothstep(-0.3, 0.5, sin((0.9 * at.x + 0.4 * at.y) / cell * 0.11)); // the window, in the water
  float shine = wet * (0.02 * pane + 0.05 * rim);
  float3 paper = lamp * mix(float3(1.0), float3(0.95, 0.964, 0.978), wet) * (1.0 - rough.r * mix(0.05, 0.015, wet));
  float salt = water.b;
  float crystal = smoothstep(0.62, 0.7, salt);
  paper *= 1.0 - 0.25 * smoothstep(0.54, 0.64, salt) * (1.0 - crystal);
  light = mix(light, float3(1.0), crystal);
  return half4(half3(clamp(paper * light + shine, 0.0, 1.0)), 1.0);
}`);

/** Less than one pixel for each point is enough for what is painted with water. */
const SOFT = newCoarse(LOOK, 1.5);

/**
 * Red, green and blue from 0 to 1, in the order of `float3 lamp`.
 */
export type Lamp = readonly [number, number, number];
/**
 * The lamp is multiplied into the paper, so it dims colour and bare paper alike. On dry paper of
 * middling roughness, settled colour of 0.7 in red lets through `exp(-0.7)`, about half: red comes
 * to 126 of 255 in the light and 114 in the dark.
 */
export const LAMPS: Record<'light' | 'dark', Lamp> = { light: [0.992, 0.984, 0.965], dark: [0.9, 0.868, 0.815] };

/** What `LOOK` sees of a sheet. The caller disposes of both. */
export function glance(sheet: SkImage, tooth: SkImage) {
  'worklet';
  // The sheet comes first and the tooth second, as `LOOK` takes them. The sheet is clamped, so a
  // look past its outer edge finds the edge again; the tooth repeats, because it is read in points
  // and a sheet may be larger than its picture.
  return [
    sheet.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    tooth.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None),
  ];
}

/**
 * `x` and `y` serve twice, as the corner that the shader subtracts and as the place of the
 * rectangle. If they differed, the colour would slide within its frame.
 */
export function drawSheet(canvas: SkCanvas, sheet: SkImage, tooth: SkImage, { x, y, cell }: Pick<Places, 'x' | 'y' | 'cell'>, lamp: Lamp) {
  'worklet';
  const seen = glance(sheet, tooth);
  // Six numbers fill `corner`, `cell` and `lamp` in turn. With the corner at (20, 100) and cells
  // of 3 points, the place (50, 130) is (30, 30) on the sheet and so cell (10, 10), before the
  // paper's roughness shifts it.
  drawCoarse(canvas, SOFT, [x, y, cell, ...lamp], seen, { x, y, width: COLS * cell, height: ROWS * cell });
  // Both were made for this one call, and only after the drawing may they go. Without this, each
  // call would leave two more behind.
  for (const shader of seen) shader.dispose();
}
