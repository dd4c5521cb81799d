import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { channels, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { hashSeed, randRange, rng } from '@/kit/numbers/random';
import { THEMES, type ThemeId } from '@/mini-apps/mind/affirmations/cards';
import { layGrain } from '@/mini-apps/mind/paperGrain';
import { CLOUDS } from './clouds';
import type { Layout } from './layout';

/** In points, as on a large phone. */
export const CARD = { width: 400, height: 528 };

/** What a painter adds to a theme's three colours: a second pigment for what grows and for shadows, and a blush of the sky. */
const PALETTE: Record<ThemeId, readonly [companion: string, blush: string]> = {
  calm: ['#47786F', '#F3DCC6'],
  worth: ['#7C8466', '#E6D3EA'],
  strength: ['#755468', '#E9B7B0'],
  growth: ['#6F8438', '#F6EDB4'],
  rest: ['#1B2340', '#67557F'],
  courage: ['#B04E34', '#F5BFA0'],
  kindness: ['#82875E', '#F8E6B8'],
  gratitude: ['#8C8850', '#F2C3A6'],
  mine: ['#7C8466', '#E9CFC0'],
};

/** How water ran on this card, from a generator of its own: the layout keeps its thirteen numbers. */
function waterOf(id: string) {
  const rand = rng(hashSeed(`${id}:water`));
  const lost = [randRange(rand, 0.25, 0.75), randRange(rand, 0.2, 0.6)];
  const rim = Math.max(0, randRange(rand, -0.5, 1.1));
  const bloom = [rim, randRange(rand, 0.4, 0.95), randRange(rand, 0.7, 2), randRange(rand, 0.8, 3.2)];
  const blush = [randRange(rand, 0.05, 0.75), randRange(rand, 0.1, 0.24), Math.max(0, randRange(rand, -0.25, 0.8))];
  return [...lost, ...bloom, ...blush];
}

type Painting = {
  id: string;
  theme: ThemeId;
  layout: Layout;
  /** What the brush painted. */
  marks: SkImage;
  /** Hills are 1, a lake is 0. */
  waves: number;
};

/** One card in watercolour, all over the canvas. */
export function paintWatercolour(canvas: SkCanvas, { id, theme, layout, marks, waves }: Painting) {
  const { width, height } = CARD;
  const { pools, washTop, washPhase, angle, seed } = layout;
  const toPoints = Skia.Matrix().scale(width / marks.width(), height / marks.height());
  const laid = marks.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, toPoints);
  // In the order in which the shader names them.
  const numbers = [
    width,
    height,
    seed,
    angle,
    ...pools.flatMap(({ x, y, radius }) => [x, y, radius]),
    washTop,
    washPhase,
    waves,
    ...[...THEMES[theme].colors, ...PALETTE[theme]].flatMap(channels).map((channel) => channel / 255),
    ...waterOf(id),
    theme === 'rest' ? 0.5 : 1, // pale words stand before a night sky
  ];
  const paint = newPaint();
  paint.setShader(WATERCOLOUR.makeShaderWithChildren(numbers, [laid, CLOUDS]));
  canvas.drawPaint(paint);
  layGrain(canvas, 'watercolour', seed, 0.4); // at full strength its fibres look like scratches
}

const WATERCOLOUR = compile(`
uniform shader marks;      // red and green: the two pigments of the brush; blue: paper kept white
uniform shader clouds;     // noise, see clouds.ts
uniform float2 size;
uniform float seed;
uniform float angle;
uniform float3 pools[3];   // x, y, radius
uniform float3 wash;       // height, phase, and how high its waves are
uniform float3 pale;
uniform float3 middle;
uniform float3 deep;
uniform float3 companion;
uniform float3 warm;
uniform float2 lost;       // how much of each wash's edge ran into the wet base
uniform float4 bloom;      // how strong its rim is, its size, its width to its height, how far the sky is drawn out sideways
uniform float3 blush;      // how far down the sky, how high, how strong
uniform float light;       // how bright clear water leaves the paper

// The clouds repeat after 256 steps, so each card reads them from another place.
float2 there(float2 q) { return q * 64.0 + seed * float2(37.1, 91.7); }
float cloud(float2 q) { return clouds.eval(there(q)).r - 0.5; }
float2 drifts(float2 q) { return clouds.eval(there(q)).rg - 0.5; }
float grain(float2 q) { return clouds.eval(q + seed * float2(17.3, 5.9)).b - 0.5; }

// One wash: how much pigment lies below its edge. The edge dries dark in some places and is lost in others.
float glaze(float below, float lost, float flow) {
  float soft = mix(1.1, 46.0, lost);
  float body = smoothstep(-soft, soft, below);
  float rim = (1.0 - lost) * exp(-max(below, 0.0) / 3.2) * step(-0.6, below);
  float bleed = 0.55 + 0.45 * exp(-max(below, 0.0) / 70.0);
  return body * bleed * (1.0 + 1.1 * flow) + 0.55 * rim;
}

half4 main(float2 p) {
  float2 drift = drifts(p * 0.009);
  float2 ragged = drifts(p * 0.11 + 0.7);
  float2 q = p + 85.0 * drift + 4.0 * ragged;
  float flow = cloud(q * float2(0.013 / bloom.w, 0.013) + 0.3);

  // The base runs across the card, thicker here and thinner there.
  float2 from = float2(angle > 0.5 ? 0.0 : size.x, 0.0);
  float2 run = float2(angle > 0.5 ? 0.4 : -0.4, 1.0) * size;
  float along = saturate(dot(q - from, run) / dot(run, run) + 0.45 * flow);
  float3 colour = mix(pale, middle, along);
  colour = pow(colour, float3(1.0 + 0.9 * flow));
  colour *= 1.0 + 0.16 * drift.y * float3(1.0, 0.1, -1.0);

  float off = (q.y / size.y - blush.x + 0.5 * flow) / blush.y;
  colour = mix(colour, warm, blush.z * exp(-off * off));

  // Pigment dropped into the wet base spreads in feathers.
  for (int i = 1; i < 3; i++) {
    float reach = length(q - pools[i].xy) / pools[i].z + 1.1 * flow;
    colour = mix(colour, deep, 0.44 * smoothstep(1.0, 0.0, reach));
  }

  // Clear water dropped in pushes it away, up to a crinkled rim.
  float2 away = (p - pools[0].xy) * float2(1.0, bloom.z);
  float crinkle = 90.0 * drift.x + 50.0 * cloud(p * 0.02 + 3.0) + 4.0 * ragged.x;
  float edge = length(away) + crinkle - bloom.y * pools[0].z;
  float kept = bloom.x * smoothstep(0.4, 0.65, 0.5 + 1.6 * cloud(away * 0.005 + 2.3));
  colour = mix(colour, float3(1.0), 0.34 * light * smoothstep(1.0, 0.0, length(q - pools[0].xy) / pools[0].z));
  colour = mix(colour, float3(1.0), 0.14 * light * kept * smoothstep(0.0, -50.0, edge));
  float rim = smoothstep(2.5, 0.0, edge) * smoothstep(-14.0, 0.0, edge);
  colour = mix(colour, mix(middle, deep, 0.5), 0.3 * kept * rim);

  // Two washes along the bottom, laid when the base was dry.
  float x = p.x / size.x;
  float first = wash.x - wash.z * size.y * (0.035 * sin(3.1 * x + wash.y) + 0.012 * sin(7.3 * x + 2.0 * wash.y));
  float second = wash.x + 0.08 * size.y - wash.z * 0.03 * size.y * sin(2.2 * x + wash.y + 2.0);
  float wobble = 22.0 * cloud(p * 0.0055 + 1.3) + 1.2 * ragged.y;
  float lost1 = smoothstep(0.42, 0.72, lost.x + 1.5 * cloud(float2(p.x * 0.007, 0.4)));
  float lost2 = smoothstep(0.42, 0.72, lost.y + 1.5 * cloud(float2(p.x * 0.008, 2.6)));
  float pigment = 0.22 * glaze(p.y - first + wobble, lost1, flow) + 0.25 * glaze(p.y - second - wobble, lost2, -flow);

  // The brush's marks are pale within and dry dark at their edges, where they were wet enough.
  float2 m = p + 1.3 * ragged + 6.0 * drift;
  float3 mark = marks.eval(m).rgb;
  float3 near = 0.25 * (marks.eval(m + float2(2.4, 0.8)).rgb + marks.eval(m + float2(-0.8, 2.4)).rgb + marks.eval(m + float2(-2.4, -0.8)).rgb + marks.eval(m + float2(0.8, -2.4)).rgb);
  float lamp = smoothstep(0.65, 0.95, mark.g / (mark.b + 0.02)) * step(0.01, mark.b);
  mark.g -= lamp * mark.b;
  float pooled = 0.85 + 2.2 * cloud(p * 0.035 + 1.9);
  float2 laid = mark.rg * clamp(pooled, 0.35, 1.6) + 0.9 * max(float2(0.0), mark.rg - near.rg) * (1.0 - lamp);

  // Pigment settles in the hollows of the paper.
  float tooth = grain(p * 0.95);
  float relief = tooth - grain(p * 0.95 + float2(0.9, 1.1));
  pigment *= 1.0 + 1.1 * tooth;
  laid *= 1.0 + 0.9 * tooth;

  float3 stain = -log(max(deep, float3(0.06)));
  colour *= exp(-stain * (1.1 * pigment + laid.x) + log(max(companion, float3(0.06))) * laid.y);
  float white = mark.b * saturate(0.92 + 0.6 * cloud(p * 0.04 + 4.1));
  colour = mix(colour, mix(float3(1.0, 0.985, 0.95), float3(1.0, 0.8, 0.47), lamp), white);
  colour *= 1.0 + 0.06 * tooth + 0.07 * relief;

  float corner = length(p - float2(0.4, 0.38) * size) / (0.85 * max(size.x, size.y));
  colour = mix(colour, float3(0.157, 0.094, 0.039), 0.16 * smoothstep(0.6, 1.0, corner));
  return half4(half3(saturate(colour)), 1.0);
}`);
