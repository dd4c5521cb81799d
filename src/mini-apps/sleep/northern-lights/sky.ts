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
import { FBM_PERIOD, NOISE_PERIOD, noiseTable, TABLE_WIDTH } from './noise';
import { MOUNTAINS } from './pictures';
import { type Aurora, coloursOf, type Layout } from './sim';

/** Mountains in the light of the sky, with mist at their feet. */
const LAND = `
half4 land(float x, float hh) {
  half4 rock = mountains.eval(float2(x, (${MOUNTAINS.above} - hh) * res.y));
  float3 lit = float3(rock.rgb);
  lit += ca * glow * 0.12 * 2.4 * lit.g; // snow takes on more of the light than stone
  lit += float3(0.04, 0.06, 0.09) * (1.0 - smoothstep(0.0, 0.05, hh)) * float(rock.a); // mist over the far shore
  return half4(half3(lit), rock.a);
}`;

/** The sky with its lights, and all that the lake mirrors of it. Lengths are shares of the scene's height. */
const AURORA = compile(`
uniform shader table;
uniform shader mountains;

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

half4 fbm(float x) {
  return table.eval(float2(fract(x / ${FBM_PERIOD}.0) * ${TABLE_WIDTH}.0, 0.5));
}

float noise(float x) {
  return table.eval(float2(fract(x / ${NOISE_PERIOD}.0) * ${TABLE_WIDTH}.0, 0.5)).g;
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
    e += 0.012 * sin(turn + 1.1);
    float above = hh - e;
    if (above < -0.1) continue; // nothing shines so far below its hem
    // High up the rays lean towards each other, as long parallel lines do; where a fold turns away they stand close, and are brighter.
    float xr = xs + (u - 0.23) * 0.22 * above + 0.038 * sin(turn);
    float pleat = 1.0 + 0.55 * cos(turn);
    float fine = noise(55.0 * xr + 0.35 * t + 9.0 * k);
    float rays = (0.3 + 0.7 * fine) * (0.5 + 0.5 * noise(12.0 * xr - 0.18 * t + k)) * pleat;
    above += 0.01 * (fine - 0.5); // every ray has a foot of its own, and a length
    float high = exp(-above * (3.4 + 1.8 * k) * (1.7 - 1.2 * fine));
    float curtain = above > 0.0 ? 0.6 * high + 0.75 * exp(-above * 16.0) : 1.35 * exp(60.0 * above);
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
}

${LAND}

float3 scene(float x, float hh) {
  half4 rock = land(x, hh);
  if (rock.a > 0.99) return float3(rock.rgb);
  return heaven(x, hh) * (1.0 - float(rock.a)) + float3(rock.rgb);
}

half4 main(float2 p) {
  // Dark slopes of light show steps on a phone; a grain finer than one step hides them.
  float grain = (fract(52.9829189 * fract(0.06711056 * p.x + 0.00583715 * p.y)) - 0.5) / 255.0;
  if (p.y <= hz) return half4(half3(heaven(p.x, (hz - p.y) / res.y) + grain), 1.0);

  float depth = (p.y - hz) / res.y;
  // Waves of one length look shorter the farther away they are, and between them the water lies still.
  float far = log(depth + 0.05);
  float breeze = 0.2 + 0.8 * noise(7.0 * far + 0.004 * p.x + 0.06 * t) * noise(0.018 * p.x / (depth + 0.15) + 0.09 * t);
  float wave = breeze * (0.6 * sin(92.0 * far + 1.3 * t + 0.02 * p.x) + 0.4 * sin(131.0 * far + 0.8 * t - 0.05 * p.x));
  float rd = length(float2(p.x - rip.x, 3.2 * (p.y - rip.y)));
  float front = 70.0 * ripT;
  float ring = sin(0.22 * rd - 7.0 * ripT) * exp(-0.7 * ripT) * (1.0 - smoothstep(front, front + 30.0, rd)) * smoothstep(0.0, 8.0, rd);
  // The nearer the water, the steeper we look into it: more of the sky finds room there than its height would have.
  float high = depth * (1.0 + 2.4 * depth);
  float3 lake = scene(p.x + wave * (1.0 + 26.0 * depth) + 7.0 * ring, high + 0.0015 * wave + 0.006 * ring);
  lake *= 1.0 + 0.3 * wave * smoothstep(0.0, 0.1, depth) + 0.6 * ring;
  lake = lake * (0.72 - 0.5 * depth) + float3(0.008, 0.016, 0.035);
  lake += float3(0.04, 0.06, 0.09) * (1.0 - smoothstep(0.0, 0.05, depth));
  lake += 0.05 * float3(0.6, 0.8, 1.0) * max(0.0, ring);
  return half4(half3(lake + grain), 1.0);
}`);

/** What has edges before the sky: stars and mountains. */
const SHORE = compile(`
uniform shader mountains;
uniform float2 res;
uniform float t;
uniform float hz;
uniform float3 ca;
uniform float glow;

float hash2d(float2 p) {
  return fract(sin(127.1 * p.x + 311.7 * p.y) * 43758.5453);
}

float3 stars(float u, float hh) {
  float2 place = float2(u, hh) * 150.0;
  float2 cell = floor(place);
  float r = hash2d(cell);
  if (r <= 0.984) return float3(0.0);
  float2 middle = 0.2 + 0.6 * float2(hash2d(cell + 3.1), hash2d(cell + 7.7));
  float d = distance(place - cell, middle);
  float twinkle = 0.55 + 0.45 * sin(t * (0.8 + 3.0 * r) + 60.0 * r);
  return float3(0.88, 0.92, 1.0) * (1.0 - smoothstep(0.0, 0.14, d)) * twinkle * smoothstep(0.03, 0.18, hh) * (0.5 + 30.0 * (r - 0.984));
}

${LAND}

half4 main(float2 p) {
  float hh = (hz - p.y) / res.y;
  half4 rock = land(p.x, hh);
  if (rock.a > 0.99) return rock;
  return half4(rock.rgb + half3(stars(p.x / res.y, hh)) * (1.0 - rock.a), rock.a);
}`);

/** Light in the air and on water is soft. */
const LIGHTS = newCoarse(AURORA, 2);

export type Sky = { table: SkImage; mountains: SkImage; images: SkShader[]; paint: SkPaint };

export function newSky(mountains: SkImage, { H }: Layout): Sky {
  const table = noiseTable();
  const size = Skia.Matrix();
  size.scale(H / MOUNTAINS.detail, H / MOUNTAINS.detail);
  const images = [
    table.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    mountains.makeShaderOptions(TileMode.Mirror, TileMode.Decal, FilterMode.Linear, MipmapMode.None, size),
  ];
  return { table, mountains, images, paint: newPaint() };
}

export function freeSky({ table, mountains }: Sky) {
  'worklet';
  table.dispose();
  mountains.dispose();
}

/** Down to the near shore: below lies snow. */
export function drawSky(canvas: SkCanvas, { images, paint }: Sky, { W, H, hz, shore }: Layout, aurora: Aurora) {
  'worklet';
  const { t, glow, bend, pull, drag, ripple } = aurora;
  const { a, b } = coloursOf(aurora);
  const above = Math.max(0.05, (hz - bend.y) / H);
  const seen = [W, H, t, hz, ...a, ...b, glow, bend.x, bend.y, above, pull, drag, ripple.x, ripple.y, ripple.age];
  drawCoarse(canvas, LIGHTS, seen, images, { x: 0, y: 0, width: W, height: shore });
  const shader = SHORE.makeShaderWithChildren([W, H, t, hz, ...a, glow], [images[1]]);
  paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
  canvas.drawRect({ x: 0, y: 0, width: W, height: hz }, paint);
}
