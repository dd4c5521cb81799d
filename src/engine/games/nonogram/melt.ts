import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { channels, fill, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import type { Find } from './finds';

/** Pixels to a square, and squares of room around them. */
const FINE = 16;
const ROOM = 1;

/**
 * Enamel that was poured over squares. A field says how near each colour is; where their sum is a half, the shape ends. It is mixed
 * from a field of squares and one in which they have run into each other.
 */
const ENAMEL = `
uniform shader squares;
uniform shader run;
uniform shader whole;
uniform float melt;
uniform float pixel;    // of the screen, in squares
uniform float dusk;
uniform float3 tone[3];

float3 field(float2 p) {
  float2 at = (p + ${ROOM}.0) * ${FINE}.0;
  return mix(squares.eval(at).rgb, run.eval(at).rgb, melt);
}
float height(float2 p) {
  float2 at = (p + ${ROOM}.0) * ${FINE}.0;
  float3 f = squares.eval(at).rgb;
  return mix(f.r + f.g + f.b, whole.eval(at).r, melt);
}

half4 main(float2 p) {
  float3 f = field(p);
  float h = height(p);
  float e = 0.09;
  float2 slope = float2(height(p + float2(e, 0.0)), height(p + float2(0.0, e))) - h;
  float steep = length(slope) / e;
  float far = (h - 0.5) / max(steep, 0.25);
  float cover = saturate(far / pixel + 0.5);
  // Its front, below the edge.
  float3 g = field(p - float2(0.0, 0.16));
  float front = saturate((height(p - float2(0.0, 0.16)) - 0.5) / max(steep, 0.6) / pixel + 0.5);
  float3 who = cover > 0.0 ? f : g;
  float3 c = tone[0];
  c = mix(c, tone[1], smoothstep(-0.04, 0.04, who.g - max(who.r, who.b)));
  c = mix(c, tone[2], smoothstep(-0.04, 0.04, who.b - max(who.r, who.g)));
  float round_ = 1.0 - smoothstep(0.0, mix(0.2, 0.42, melt), far);
  float2 lean = -slope / max(length(slope), 0.02) * round_ * 1.1;
  float3 n = normalize(float3(lean, 1.0));
  float3 light = normalize(float3(-0.46, -0.62, 0.72));
  float lit = dot(n, light) / light.z;
  float3 shown = c * (0.36 + 0.66 * lit);
  float shine = pow(saturate(dot(n, normalize(light + float3(0.0, 0.0, 1.0)))), 70.0);
  shown += 0.5 * shine * smoothstep(0.02, 0.3, round_);
  shown += c * 0.22 * saturate(-lean.y) ;
  shown *= 1.07 - 0.016 * p.y;
  float3 low = c * 0.5;
  float3 all_ = mix(low, shown, cover) * mix(float3(1.0), float3(0.56, 0.6, 0.74), dusk);
  float a = max(cover, front);
  return half4(half3(all_ * a), half(a));
}`;

export type Enamel = { effect: SkRuntimeEffect; squares: SkImage; run: SkImage; whole: SkImage; tones: number[]; paint: SkPaint };

/** The squares of a find, each colour in a channel of its own, and how far they have run. */
function paintField({ rows }: Find, inset: number, corner: number, blur: number, one = false) {
  const side = (rows.length + 2 * ROOM) * FINE;
  const inks = ['#FF0000', '#00FF00', '#0000FF'].map((ink) => {
    const paint = fill(ink, 1, blur * FINE);
    paint.setBlendMode(BlendMode.Plus);
    return paint;
  });
  return paintImage(side, side, (canvas) => {
    canvas.drawPaint(fill('#000000'));
    rows.forEach((row, y) => {
      for (let x = 0; x < row.length; x++) {
        const tone = one ? Math.min(0, 'abc'.indexOf(row[x])) : 'abc'.indexOf(row[x]);
        if (tone < 0) continue;
        const wide = (1 - 2 * inset) * FINE;
        const place = Skia.XYWHRect((x + ROOM + inset) * FINE, (y + ROOM + inset) * FINE, wide, wide);
        canvas.drawRRect(Skia.RRectXY(place, corner * FINE, corner * FINE), inks[tone]);
      }
    });
  });
}

/** Made once a find is found. */
export const pourEnamel = (find: Find): Enamel => ({
  effect: compile(ENAMEL),
  squares: paintField(find, 0.07, 0.2, 0.035),
  run: paintField(find, 0, 0, 0.36),
  whole: paintField(find, 0, 0, 0.56, true),
  tones: find.tones.flatMap((tone) => channels(tone).map((channel) => channel / 255)),
  paint: newPaint(),
});

export function freeEnamel({ effect, squares, run, whole }: Enamel) {
  'worklet';
  for (const used of [effect, squares, run, whole]) used.dispose();
}

/** What a shader reads; `pixel` is how much of a square one pixel of the screen is. */
export function pour({ effect, squares, run, whole, tones }: Enamel, melt: number, pixel: number, dark: boolean) {
  'worklet';
  const read = (image: SkImage) => image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  return effect.makeShaderWithChildren([melt, pixel, dark ? 1 : 0, ...tones], [read(squares), read(run), read(whole)]);
}
