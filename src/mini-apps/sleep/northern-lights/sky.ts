import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import { paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { FBM_PERIOD, NOISE_PERIOD, noiseTable, TABLE_WIDTH } from './noise';
import { MOUNTAINS } from './pictures';
import { type Aurora, coloursOf, type Layout, type Light } from './sim';
import { drawStars, newStars, type Stars } from './stars';

// A phone works out both sides of a branch for most pixels. So the sky, the lake and the mountains in it have a shader each.

/** How much more of the sky's light snow takes on than stone. */
const SNOWY = 0.288;

/** What all of them know. Lengths are shares of the scene's height. */
const NIGHT = `
uniform shader table;
uniform float2 res;
uniform float t;
uniform float hz;
uniform float3 ca;
uniform float3 cb;
uniform float glow;
uniform float2 touch;
uniform float th;
uniform float pull;
uniform float dragX;
uniform float2 rip;
uniform float ripT;

float noise(float x) {
  return table.eval(float2(fract(x / ${NOISE_PERIOD}.0) * ${TABLE_WIDTH}.0, 0.5)).g;
}

// Dark slopes of light show steps on a phone; a grain finer than one step hides them.
float grain(float2 p) {
  return (fract(52.9829189 * fract(0.06711056 * p.x + 0.00583715 * p.y)) - 0.5) / 255.0;
}`;

const HEAVEN = `
half4 fbm(float x) {
  return table.eval(float2(fract(x / ${FBM_PERIOD}.0) * ${TABLE_WIDTH}.0, 0.5));
}

float3 lights(float u, float hh, float infl) {
  float3 sum = float3(0.0);
  for (int i = 0; i < 3; i++) {
    float k = float(i);
    float xs = u * (0.85 + 0.33 * k) + 3.7 * k + 0.2 * infl * dragX;
    half4 fold = fbm(1.3 * xs + 0.025 * (1.0 + k) * t);
    float e = 0.17 + 0.1 * k + 0.24 * (fold.r - 0.5) + 0.045 * sin(2.1 * xs + 0.06 * t + 2.0 * k);
    e += (th - 0.04 - e) * clamp(0.75 * infl, 0.0, 0.9);
    // The curtain hangs in folds, and we look up at its hem.
    float turn = 15.0 * xs + 0.09 * t + 6.0 * fold.r + 2.0 * k;
    float2 way = float2(sin(turn), cos(turn));
    e += 0.012 * dot(way, float2(0.4536, 0.8912));
    float above = hh - e;
    if (above < -0.1) continue; // nothing shines so far below its hem
    // High up the rays lean towards each other, as long parallel lines do; where a fold turns away they stand close, and are brighter.
    float xr = xs + (u - 0.23) * 0.22 * above + 0.038 * way.x;
    float pleat = 1.0 + 0.55 * way.y;
    float fine = noise(55.0 * xr + 0.35 * t + 9.0 * k);
    float rays = (0.3 + 0.7 * fine) * (0.5 + 0.5 * noise(12.0 * xr - 0.18 * t + k)) * pleat;
    above += 0.01 * (fine - 0.5); // every ray has a foot of its own, and a length
    float high = exp(-above * (3.4 + 1.8 * k) * (1.7 - 1.2 * fine));
    float hem = exp(above > 0.0 ? -16.0 * above : 60.0 * above);
    float curtain = above > 0.0 ? 0.6 * high + 0.75 * hem : 1.35 * hem;
    float reach = fbm(0.6 * xs - 0.018 * t + 4.0 * k).r;
    // No curtain reaches from end to end.
    float strength = (0.15 + 1.7 * smoothstep(0.22, 0.68, reach)) * (1.0 - 0.24 * k);
    float3 colour = mix(ca, cb, clamp(3.0 * above, 0.0, 1.0));
    colour = mix(colour, float3(0.85, 1.0, 0.9), 0.35 * clamp(1.0 - 40.0 * abs(above), 0.0, 1.0));
    sum += colour * curtain * rays * strength;
  }
  return sum;
}

float3 heaven(float x, float hh) {
  float u = x / res.y;
  float far = (x - touch.x) / res.y;
  float infl = pull * exp(-far * far / 0.035);
  float3 sky = mix(float3(0.05, 0.085, 0.15), float3(0.008, 0.012, 0.04), clamp(1.7 * hh, 0.0, 1.0));
  sky += lights(u, hh, infl) * glow * (0.85 + 0.5 * infl) * smoothstep(0.0, 0.07, hh);
  return sky + ca * glow * 0.05 * exp(-9.0 * hh);
}`;

const WATER = `
float waveAt(float2 p, float depth) {
  // Waves of one length look shorter the farther away they are, and between them the water lies still.
  float far = log(depth + 0.05);
  float breeze = 0.2 + 0.8 * noise(7.0 * far + 0.004 * p.x + 0.06 * t) * noise(0.018 * p.x / (depth + 0.15) + 0.09 * t);
  return breeze * (0.6 * sin(92.0 * far + 1.3 * t + 0.02 * p.x) + 0.4 * sin(131.0 * far + 0.8 * t - 0.05 * p.x));
}

float ringAt(float2 p) {
  float rd = length(float2(p.x - rip.x, 3.2 * (p.y - rip.y)));
  float front = 70.0 * ripT;
  return sin(0.22 * rd - 7.0 * ripT) * exp(-0.7 * ripT) * (1.0 - smoothstep(front, front + 30.0, rd)) * smoothstep(0.0, 8.0, rd);
}

// The place in the world that the water shows here: how far across and how high.
float2 mirrored(float2 p, float depth, float wave, float ring) {
  // The nearer the water, the steeper we look into it: more of the sky finds room there than its height would have.
  float high = depth * (1.0 + 2.4 * depth);
  return float2(p.x + wave * (1.0 + 26.0 * depth) + 7.0 * ring, high + 0.0015 * wave + 0.006 * ring);
}

// What the water makes of a light that covers it so far.
float3 onWater(float3 light, float cover, float depth, float wave, float ring) {
  float3 water = float3(0.008, 0.016, 0.035) + 0.05 * float3(0.6, 0.8, 1.0) * max(0.0, ring);
  water += float3(0.04, 0.06, 0.09) * (1.0 - smoothstep(0.0, 0.05, depth));
  return light * (1.0 + 0.3 * wave * smoothstep(0.0, 0.1, depth) + 0.6 * ring) * (0.72 - 0.5 * depth) + cover * water;
}`;

const SKY = compile(`${NIGHT}${HEAVEN}

half4 main(float2 p) {
  return half4(half3(heaven(p.x, (hz - p.y) / res.y) + grain(p)), 1.0);
}`);

const LAKE = compile(`${NIGHT}${HEAVEN}${WATER}

half4 main(float2 p) {
  float depth = (p.y - hz) / res.y;
  float wave = waveAt(p, depth);
  float ring = ringAt(p);
  float2 at = mirrored(p, depth, wave, ring);
  return half4(half3(onWater(heaven(at.x, at.y), 1.0, depth, wave, ring) + grain(p)), 1.0);
}`);

/** The mountains in the water. They have edges, and so need each pixel. */
const MIRRORED = compile(`${NIGHT}
uniform shader land;
${WATER}

half4 main(float2 p) {
  float depth = (p.y - hz) / res.y;
  float wave = waveAt(p, depth);
  float ring = ringAt(p);
  float2 at = mirrored(p, depth, wave, ring);
  half4 rock = land.eval(float2(at.x, hz - at.y * res.y));
  float3 lit = float3(rock.rgb) + ca * glow * ${SNOWY} * float(rock.g);
  return half4(half3(onWater(lit, float(rock.a), depth, wave, ring)), rock.a);
}`);

/** Mountains with the mist at their feet, as they stand in the scene. */
const LAND = compile(`
uniform shader mountains;
uniform float2 res;
uniform float hz;

half4 main(float2 p) {
  float hh = (hz - p.y) / res.y;
  half4 rock = mountains.eval(float2(p.x, (${MOUNTAINS.above} - hh) * res.y));
  return half4(rock.rgb + half3(0.04, 0.06, 0.09) * half(1.0 - smoothstep(0.0, 0.05, hh)) * rock.a, rock.a);
}`);

/** No mountain ends below the first height or above the second one. What they hide is not worked out. */
const SOLID = 0.09;
const PEAKS = 0.17;
/** How deep in the lake these heights are seen, with some room for waves. */
const SOLID_BELOW = 0.065;
const PEAKS_BELOW = 0.145;

/** Light in the air hangs down in rays, and on water it lies flat. */
const LIGHTS = newCoarse(SKY, 2, 4);
const SHINE = newCoarse(LAKE, 3, 2);

export type Sky = { table: SkImage; land: Still; tables: SkShader[]; mirrored: SkShader[]; stars: Stars; paint: SkPaint };

export function newSky(mountains: SkImage, layout: Layout): Sky {
  const table = noiseTable();
  const land = paintLand(mountains, layout);
  const place = Skia.Matrix();
  place.translate(land.place.x, land.place.y);
  place.scale(1 / SHARP, 1 / SHARP);
  const tables = [table.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None)];
  return {
    table,
    land,
    tables,
    mirrored: [...tables, land.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place)],
    stars: newStars(layout),
    paint: newPaint(),
  };
}

function paintLand(mountains: SkImage, { W, H, hz }: Layout) {
  const size = Skia.Matrix();
  size.scale(H / MOUNTAINS.detail, H / MOUNTAINS.detail);
  const picture = mountains.makeShaderOptions(TileMode.Mirror, TileMode.Decal, FilterMode.Linear, MipmapMode.Linear, size);
  const paint = newPaint();
  paint.setShader(LAND.makeShaderWithChildren([W, H, hz], [picture]));
  const top = Math.floor(hz - PEAKS * H);
  return paintStill([0, top, W, Math.ceil(hz) - top], (canvas) => canvas.drawPaint(paint));
}

export function freeSky({ table, land, stars }: Sky) {
  'worklet';
  for (const image of [table, land.image, stars.sprites.dots.image]) image.dispose();
}

/** The mountains take on the colour of the lights. */
function drawLand(canvas: SkCanvas, { image, whole, place }: Still, [r, g, b]: Light, glow: number, paint: SkPaint) {
  'worklet';
  const lit = SNOWY * glow;
  const filter = Skia.ColorFilter.MakeMatrix([1, lit * r, 0, 0, 0, 0, 1 + lit * g, 0, 0, 0, 0, lit * b, 1, 0, 0, 0, 0, 0, 1, 0]);
  paint.setShader(null);
  paint.setColorFilter(filter);
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None, paint);
  paint.setColorFilter(null);
  filter.dispose();
}

/** Down to the near shore: below lies snow. */
export function drawSky(canvas: SkCanvas, sky: Sky, { W, H, hz, shore }: Layout, aurora: Aurora) {
  'worklet';
  const { tables, mirrored, stars, land, paint } = sky;
  const { t, glow, bend, pull, drag, ripple } = aurora;
  const { a, b } = coloursOf(aurora);
  const above = Math.max(0.05, (hz - bend.y) / H);
  const seen = [W, H, t, hz, ...a, ...b, glow, bend.x, bend.y, above, pull, drag, ripple.x, ripple.y, ripple.age];
  drawCoarse(canvas, LIGHTS, seen, tables, { x: 0, y: 0, width: W, height: hz - SOLID * H });
  drawStars(canvas, stars, t);
  drawLand(canvas, land, a, glow, paint);

  const from = hz + SOLID_BELOW * H;
  drawCoarse(canvas, SHINE, seen, tables, { x: 0, y: from, width: W, height: shore - from });
  const shader = MIRRORED.makeShaderWithChildren(seen, mirrored);
  paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
  canvas.drawRect({ x: 0, y: hz, width: W, height: PEAKS_BELOW * H }, paint);
}
