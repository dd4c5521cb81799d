/*
 * Draws the honey in a jar from two pictures: colour stripes, and the words that lie on them.
 * `paintLayers` paints both from the layers and wraps them as shaders; `HONEY` reads them as
 * `bands` and `words` and works out the surface, the light and the ink for each pixel. Both sides
 * measure in jar units and count heights up from the same bottom, so they have to change together.
 * The `JAR` sizes are pasted into the shader text with .0 behind them, so they must be whole
 * numbers.
 */
import { FilterMode, MipmapMode, type SkFont, type SkImage, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { textWidth } from '@/kit/canvas/textWidth';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { JAR } from './sheet';
import type { Layer } from './sim';

/** Honey in its jar: light falls in from the upper left, gathers at the lower right, and shines through when it is held up. */
export const HONEY = compile(`
const float BOTTOM = ${JAR.y + JAR.high}.0;
uniform shader bands;
uniform shader words;
uniform float top;
uniform float lean;
uniform float bulge;
uniform float lit;
uniform float dusk;

half4 main(float2 p) {
  float2 q = abs(p - float2(${JAR.x}.0, ${JAR.y}.0)) - float2(${JAR.half - JAR.round}.0, ${JAR.high - JAR.round}.0);
  float far = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - ${JAR.round}.0;
  float u = (p.x - ${JAR.x}.0) / ${JAR.half}.0;
  float bow = 5.5 * sqrt(max(0.0, 1.0 - u * u));
  float surface = top + lean * u + bulge * (1.0 - 3.0 * u * u);
  float cover = clamp(0.5 - 2.0 * far, 0.0, 1.0) * clamp(0.5 + 2.0 * (p.y - surface + bow), 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float deep = p.y - surface - bow;
  // The stripes lie between the near edge of the surface and the bottom.
  float high = BOTTOM - top;
  float2 at = float2(p.x, BOTTOM - (BOTTOM - p.y + bow - 5.5) * high / max(high - 5.5, 1.0));
  half3 own = bands.eval(float2(4.0, at.y)).rgb;
  // Round glass: the rims are thick with honey, the middle is thin.
  float rim = 1.0 - sqrt(max(0.0, 1.0 - u * u));
  float gather = exp(-3.2 * ((u - 0.42) * (u - 0.42) + 0.00022 * (p.y - 162.0) * (p.y - 162.0)));
  float fall = smoothstep(1.1, -0.5, u) * smoothstep(200.0, 60.0, p.y);
  half light = half(0.74 + 0.16 * fall + 0.42 * gather - 0.42 * rim - 0.3 * smoothstep(-9.0, 0.0, far));
  // Less light makes honey redder, not greyer.
  half3 seen = pow(own, half3(1.0, 1.12, 1.3) / max(light, half(0.3))) * min(half(1.0), half(0.45) + light * half(0.6)) + half3(0.16, 0.1, 0.01) * half(gather);
  half3 through = pow(own, half3(0.72, 0.86, 1.0)) * half3(1.08, 0.98, 0.9) * half(1.04 - 0.34 * rim) + half3(0.1, 0.09, 0.05) * half(gather + 0.5 * fall);
  half written = words.eval(at).a * half(lit);
  seen = mix(seen * half(1.0 - 0.45 * dusk), through, half(lit));
  // Dark on light honey, and light on dark.
  half3 ink = mix(half3(1.0, 0.9, 0.62), half3(0.24, 0.08, 0.02), step(0.3, own.g));
  seen = mix(seen, ink, written * 0.9);
  if (deep < 0.0) {
    // The surface, seen a little from above.
    half sheen = half(0.5 + 0.5 * smoothstep(0.9, -0.7, u));
    seen = mix(seen, own * 1.06 + half3(0.2, 0.17, 0.08) * sheen, half(0.8 * (1.0 - 0.4 * dusk)));
  }
  seen += half3(0.3, 0.22, 0.08) * half(exp(-0.5 * deep * deep) * (1.0 - 0.5 * dusk));
  float hold = mix(0.95, 1.0, lit);
  return half4(saturate(seen) * half(cover * hold), half(cover * hold));
}`);

const LIGHT: Colour = [255, 208, 84];
const AMBER: Colour = [232, 134, 18];
const DARK: Colour = [138, 52, 14];
/**
 * Expects 0 to 1, with amber in the middle: 0.25 lies halfway from `LIGHT` to `AMBER`, 0.75
 * halfway from `AMBER` to `DARK`.
 */
export const honeyColour = (dark: number): Colour => (dark < 0.5 ? mix(LIGHT, AMBER, 2 * dark) : mix(AMBER, DARK, 2 * dark - 1));

/** Short words make light honey, long ones dark. Two alike still differ a little, so that each is a stripe. */
export const darkOf = (length: number, n: number) => clamp((length - 4) / 4.5 + (n % 2) * 0.16, 0, 1);

const BOTTOM = JAR.y + JAR.high;
/** Thick glass shines over the lowest honey: the first word lies above it. */
const FOOT = 10;
/**
 * `JAR.high` is half the height of the jar. Sizes that add up to 1 fill this much, and with `FOOT`
 * below them they reach exactly to the top.
 */
const TALL = 2 * JAR.high - FOOT;
const FINE = 4;

/**
 * Shrinks the picture by the detail it was painted with, so that the shader can look it up in jar
 * units. `detail` has to match the scale of the painting.
 */
const shaderOf = (image: SkImage, detail: number): SkShader => {
  const size = Skia.Matrix();
  size.scale(1 / detail, 1 / detail);
  return image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, size);
};

/** The stripes of an evening, with their words. Painted when one is new, and not in a frame. */
export function paintLayers(layers: readonly Layer[], font: SkFont) {
  // Eight wide is enough, because `HONEY` reads the stripes only at x = 4. The rectangles reach
  // far past both sides, which keeps their side edges away from that column.
  const bands = paintImage(8, JAR.height, (canvas) => {
    canvas.drawColor(Skia.Color('#F2A72E'));
    let y = BOTTOM + 6;
    layers.forEach(({ dark, size }, n) => {
      // The lowest stripe also covers the foot and the 6 that it starts below the bottom. Its top
      // is then `BOTTOM - FOOT - size * TALL`, the same edge that the words below count from.
      const high = size * TALL + (n ? 0 : FOOT + 6);
      // The topmost stripe is drawn 40 higher than this edge, so a surface that leans or bulges
      // above its level still finds the right colour.
      y -= high;
      // Honey never parts sharply from honey.
      canvas.drawRect(
        Skia.XYWHRect(-20, y - (n === layers.length - 1 ? 40 : 0), 50, high + (n === layers.length - 1 ? 40 : 0)),
        fill(honeyColour(dark), 1, n ? 0.9 : 0),
      );
    });
  });
  const words = paintImage(JAR.width * FINE, JAR.height * FINE, (canvas) => {
    canvas.scale(FINE, FINE);
    let y = BOTTOM - FOOT;
    // Only the alpha of the words is read; `HONEY` picks the ink itself, by how light the stripe
    // is.
    const ink = fill('black');
    for (const { word, size } of layers) {
      const high = size * TALL;
      y -= high;
      const wide = textWidth(font, word);
      // The tighter limit wins: nearly the height of the stripe, or three quarters of the jar's
      // width. With a font of 20, a stripe of 30, a word 60 wide and a half width of 50, that is
      // the smaller of 1.47 and 1.25.
      const scale = Math.min((0.98 * high) / font.getSize(), (1.5 * JAR.half) / wide);
      canvas.save();
      // Text hangs on its baseline, so it goes a third of a letter size below the middle of the
      // stripe to look centred.
      canvas.translate(JAR.x - (wide * scale) / 2, y + high / 2 + 0.34 * font.getSize() * scale);
      canvas.scale(scale, scale);
      canvas.drawText(word, 0, 0, ink, font);
      canvas.restore();
    }
  });
  return { bands: shaderOf(bands, 1), words: shaderOf(words, FINE), images: [bands, words] };
}
export type Stripes = ReturnType<typeof paintLayers>;
