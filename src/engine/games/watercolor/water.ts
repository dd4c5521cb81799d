import { FilterMode, MipmapMode, type SkImage, Skia, type SkSurface, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { seenIn } from '@/kit/canvas/pool';
import { compile, HASH } from '@/kit/canvas/shader';
import { COLS, type Dab, NO_INK, ROWS } from './sheet';

/** A cell that has less water than this is dry. */
const DRY = 0.004;

/**
 * The wet sheet is one picture with three parts beside each other: the colour that is loose in the water, the colour that has settled,
 * and the water itself, whose fine part lies in green and whose salt lies in blue. Colour is kept as the root of how much light it
 * swallows, from 0 to 3, so that pale washes have the finest steps.
 */
export const READ = `
uniform shader sheet;
const float2 SIZE = float2(${COLS}.0, ${ROWS}.0);
float4 part(float2 at, float n) {
  return float4(sheet.eval(clamp(at, float2(0.5), SIZE - 0.5) + float2(n * SIZE.x, 0.0)));
}
float3 colour(float4 c) {
  return 3.0 * c.rgb * c.rgb;
}`;

const STEP = `
${READ}
${HASH}
uniform shader paper;
uniform float4 way;
uniform float4 brush;
uniform float3 ink;
uniform float2 tilt;
uniform float seed;
uniform float air;

float2 wet(float2 at) {
  float4 c = floor(part(at, 2.0) * 255.0 + 0.5);
  return float2((c.r * 256.0 + c.g) / 65535.0, c.b / 255.0);
}

// What flows in from a neighbour: from where more stands, along the tilt, and through some paper faster than through other.
float flow(float here, float there, float lean, float ease) {
  float push = there - here + lean * max(here, there);
  float from = push > 0.0 ? there : here;
  float into = push > 0.0 ? here : there;
  float gate = into > ${DRY} ? 1.0 : 0.6 * step(0.54 + 0.5 * (1.0 - ease) - 0.55 * abs(lean), from);
  return clamp(0.22 * push * gate * (0.2 + 0.8 * ease), -0.2 * from, 0.2 * from);
}

// How much of the brush is here, rough at its edge.
float under(float2 at) {
  float2 a = at - way.xy;
  float2 b = way.zw - way.xy;
  float far = length(a - b * clamp(dot(a, b) / max(dot(b, b), 0.0001), 0.0, 1.0));
  float rough = (float(paper.eval(at).g) - 0.5) * 0.16 * brush.x;
  if (brush.w > 0.0) return max(0.0, 1.0 - far * (1.0 + 0.4 * sin(atan(a.y, a.x) * 7.0 + seed)) / brush.x); // a grain of salt is a star
  return brush.x > 0.0 ? smoothstep(brush.x, brush.x * 0.6, far + rough) : 0.0;
}

// How much colour it leaves: as much as it passes over this place, so that one piece of a stroke goes over into the next.
float laid(float2 at) {
  float2 b = way.zw - way.xy;
  float far = length(b);
  if (far < 0.02) return under(at);
  float2 a = at - way.xy;
  float along = dot(a, b) / far;
  float aside = (a.x * b.y - a.y * b.x) / far;
  float reach = sqrt(max(0.0, brush.x * brush.x - aside * aside));
  return under(at) * max(0.0, min(far, along + reach) - max(0.0, along - reach)) / (1.5 * brush.x);
}

// To whole steps of a byte, by chance: what is less than a step still moves on.
float3 whole(float3 x, float2 at) {
  float3 chance = float3(hash(at + seed), hash(at + seed + 31.7), hash(at + seed + 67.3));
  return floor(clamp(x, 0.0, 1.0) * 255.0 + 0.002 + 0.996 * chance) / 255.0;
}

half4 kept(float3 colour, float2 at) {
  return half4(half3(whole(sqrt(max(colour, float3(0.0)) / 3.0), at)), 1.0);
}

// What settles of the loose colour, less what comes loose again.
float3 settling(float3 loose, float3 settled, float w) {
  float sinks = 0.4 * smoothstep(0.03, 0.0, w) + 0.0012 * smoothstep(0.45, 0.1, w);
  float lifts = 0.012 * smoothstep(0.7, 0.95, w);
  return sinks * loose - lifts * settled;
}`;

const MEETING = `
// How far two colours beside each other differ: only then do they run into one another, and a stripe keeps its shape.
// All that goes between two cells in one step must stay below a quarter, or a chequered pattern grows.
float meeting(float3 a, float3 b) {
  float2 much = float2(dot(a, float3(1.0)), dot(b, float3(1.0)));
  return smoothstep(0.0, 0.1, distance(a / max(much.x, 0.01), b / max(much.y, 0.01))) * smoothstep(0.02, 0.12, min(much.x, much.y));
}

// The first wet place that way, if it is near, and its water.
float3 shore(float2 at, float2 way) {
  float3 found = float3(at, 0.0);
  for (int n = 1; n <= 3; n++) {
    float2 there = at + float(n) * way;
    float w = wet(there).x;
    if (found.z == 0.0 && w > 0.1) found = float3(there, w);
  }
  return found;
}

// Water that closes a narrow dry gap between two colours.
float between(float2 at, float2 way) {
  float3 a = shore(at, way);
  if (a.z == 0.0) return 0.0;
  float3 b = shore(at, -way);
  float w = min(a.z, b.z);
  if (w == 0.0) return 0.0;
  return 0.8 * w * meeting(colour(part(a.xy, 0.0)), colour(part(b.xy, 0.0))) * smoothstep(0.15, 0.4, float(paper.eval(at).r));
}`;

const around = (body: string) =>
  ['1.0, 0.0', '-1.0, 0.0', '0.0, 1.0', '0.0, -1.0'].map((way) => `{ float2 d = float2(${way}); ${body} }`).join('\n');

/** In the order of the parts. */
const STEPS = [
  `
${MEETING}
half4 main(float2 at) {
  float2 own = wet(at);
  float3 loose = colour(part(at, 0.0));
  float3 now = loose - settling(loose, colour(part(at, 1.0)), own.x);
  if (own.x > ${DRY}) { ${around(`
    float2 next = wet(at + d);
    if (next.x > ${DRY}) {
      float3 other = colour(part(at + d, 0.0));
      float ease = float(paper.eval(at + 0.5 * d).r);
      float runs = flow(own.x, next.x, -dot(tilt, d), ease);
      float fresh = smoothstep(0.3, 0.62, min(own.x, next.x));
      float meets = meeting(loose, other) * smoothstep(0.04, 0.3, min(own.x, next.x));
      float crowd = (1.0 - meets) * dot(other - loose, float3(1.0)) / (0.5 + dot(other + loose, float3(1.0)));
      float share = runs / max(0.03, runs > 0.0 ? next.x : own.x) + ease * (2.0 * (next.y - own.y) + 0.55 * fresh * crowd);
      share = clamp(share, -0.2, 0.2);
      now += share * (share > 0.0 ? other : loose) + (0.002 + ease * (0.03 * fresh + 0.12 * meets)) * (other - loose);
    }`)} }
  float on = under(at);
  now += laid(at) * ink * max(0.0, 1.0 - dot(loose, float3(0.16)));
  return kept(now * (1.0 - on * brush.z), at);
}`,
  `
half4 main(float2 at) {
  float3 settled = colour(part(at, 1.0));
  float3 now = settled + settling(colour(part(at, 0.0)), settled, wet(at).x);
  return kept(now * (1.0 - 0.3 * under(at) * brush.z), at);
}`,
  `
${MEETING}
half4 main(float2 at) {
  float2 own = wet(at);
  float w = own.x;
  float rim = 0.0;
  ${around(`
    float2 next = wet(at + d);
    w += flow(own.x, next.x, -dot(tilt, d), float(paper.eval(at + 0.5 * d).r));
    rim += next.x > ${DRY} ? 0.0 : 1.0;`)}
  if (own.x <= ${DRY}) w = max(w, max(between(at, float2(1.0, 0.0)), between(at, float2(0.0, 1.0))));
  w -= 0.00022 * air * (1.0 + 1.5 * rim);
  float on = under(at);
  w = (w + on * max(0.0, brush.y - w)) * (1.0 - on * brush.z);
  float fine = floor(clamp(w, 0.0, 1.0) * 65535.0 + 0.5);
  float rough = floor(fine / 256.0);
  return half4(half(rough / 255.0), half((fine - 256.0 * rough) / 255.0), half(whole(float3(max(own.y * 0.999, on * brush.w)), at).x), 1.0);
}`,
].map((main) => compile(STEP + main));

const PAINT = newPaint();
const PART = Skia.XYWHRect(0, 0, COLS, ROWS);

/** A sheet as it is at one moment, and the picture of it that a canvas can draw: on a phone, the same. */
export type Moment = { sheet: SkImage; seen: SkImage };

export function freeMoment({ sheet, seen }: Moment) {
  'worklet';
  sheet.dispose();
  if (seen !== sheet) seen.dispose();
}

const NO_DAB: Dab = { way: [0, 0, 0, 0], radius: 0, water: 0, lifts: 0, salt: 0, ink: NO_INK };

function step(pool: SkSurface, sheet: SkImage, fibres: SkImage, dab: Dab, lean: readonly [number, number], seed: number, air: number) {
  'worklet';
  const cells = sheet.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None);
  const paper = fibres.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const values = [...dab.way, dab.radius, dab.water, dab.lifts, dab.salt, ...dab.ink, ...lean, seed, air];
  const canvas = pool.getCanvas();
  canvas.save();
  for (const part of STEPS) {
    const shader = part.makeShaderWithChildren(values, [cells, paper]);
    PAINT.setShader(shader);
    canvas.drawRect(PART, PAINT);
    canvas.translate(COLS, 0);
    shader.dispose(); // the paint keeps what it needs
  }
  canvas.restore();
  cells.dispose();
  paper.dispose();
  pool.flush();
  return pool.makeImageSnapshot();
}

/** What any canvas can draw, and a thread can read. A browser reads only from the surface that it has last turned to. */
export function copyOf(sheet: SkImage, pool: SkSurface | null | undefined) {
  'worklet';
  pool?.flush();
  return sheet.makeNonTextureImage();
}

/** Lets the water run for so many steps, one for each dab or none. What comes of it is the caller's. */
export function runOn(
  pool: SkSurface,
  from: Moment,
  fibres: SkImage,
  dabs: readonly (Dab | undefined)[],
  lean: readonly [number, number],
  seed: number,
  /** How quickly it dries; 1 on the table. */
  air = 1,
): Moment {
  'worklet';
  let { sheet } = from;
  dabs.forEach((dab, n) => {
    const next = step(pool, sheet, fibres, dab ?? NO_DAB, lean, (seed + 7.31 * n) % 97, air);
    if (sheet !== from.sheet) sheet.dispose();
    sheet = next;
  });
  return { sheet, seen: seenIn(pool, sheet) };
}
