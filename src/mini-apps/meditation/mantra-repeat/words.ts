/*
 * Paints a mantra's words ahead of time and draws them as letters that turn to smoke and sparks.
 * `paintWords` sets the lines and keeps a sharp, a soft and a glowing picture of each part.
 * `drawWords` then takes the breath, lets `partAlpha` say how present each part is, draws it with
 * `drawPart` and lays the sparks over it with `drawMotes`. The pictures belong to `Words` and are
 * released by `freeWords`.
 */
import {
  BlendMode,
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
import { type Dots, drawDots, putDot } from '@/kit/canvas/dots';
import { newLetters } from '@/kit/canvas/letters';
import { compile } from '@/kit/canvas/shader';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { loadFont } from '@/kit/canvas/typeset';
import { evenLines, paintLines } from '@/kit/canvas/written';
import type { PlayArea } from '@/kit/frame/area';
import type { FontName } from '@/kit/look/fonts';
import { type Colour, hex } from '@/kit/numbers/colour';
import { clamp, fract } from '@/kit/numbers/random';
import { MOTE, makeMotes } from '../lights/mote';
import { SMOKE } from '../scenes/smoke';
import { type Breath, dissolved, goesIn, partAlpha, progressOf } from './breath';
import { whitened } from './orb';

/** Words that turn to smoke and back: a noise eats them and carries them up. */
const DISSOLVE = compile(`
uniform shader sharp;
uniform shader soft;
uniform shader noise;
uniform float gone;
uniform float time;

half4 main(float2 p) {
  float2 fine = float2(noise.eval(2.3 * p + float2(0.0, 9.0 * time)).rg) * 2.0 - 1.0;
  float2 broad = float2(noise.eval(0.9 * p + float2(4.0 * time, 15.0 * time)).rg) * 2.0 - 1.0;
  float2 push = gone * (float2(26.0, 20.0) * broad + 6.0 * fine);
  push.y += 34.0 * gone * gone;
  float eaten = smoothstep(1.5 * gone - 0.85, 1.5 * gone - 0.05, 0.5 + 0.4 * fine.x + 0.4 * broad.y);
  eaten = mix(1.0, eaten, min(1.0, 8.0 * gone));
  half4 letters = sharp.eval(p + 0.35 * push) * half(eaten);
  half4 smoke = soft.eval(p + push) * half(2.6 * gone * (1.0 - 0.5 * gone) * (0.8 + 0.5 * broad.x));
  return letters + smoke * (1.0 - letters.a);
}`);

/** One part of a mantra at every sharpness that it needs, so that no frame has to blur. */
type Part = { glow: Still; letters: SkShader[]; images: SkImage[] };
export type Words = {
  parts: Part[];
  motes: Dots;
  /** Half the room that the words take. */
  spanX: number;
  spanY: number;
};

const LEADING = 1.22;
const INK = '#FBF7F0';
/** Around the words, for their smoke. */
const ROOM = 56;

/** The font's letters, or those of another if it does not come. */
export async function loadLetters(font: FontName, size: number) {
  await loadFont(font).catch(() => {});
  return newLetters(font, size);
}

/** Long words are written smaller. */
export function sizeOfWords(width: number, texts: readonly string[]) {
  // One long part makes both small, so that they match. At a width of 390, short words get 42.9,
  // rounded to 43, and long ones 31.2, rounded to 31.
  const long = texts.some((text) => text.length > 14);
  return Math.round(long ? clamp(0.08 * width, 26, 36) : clamp(0.11 * width, 32, 50));
}

export async function paintWords({ width }: PlayArea, texts: readonly string[], glow: Colour): Promise<Words> {
  const size = sizeOfWords(width, texts);
  const letters = await loadLetters('Fraunces_500Medium', size);
  const lines = texts.map((text) => evenLines(letters, text, 0.84 * width));
  // `spanX` is half the widest line of any part. `spanY` goes by the part with the most lines and
  // leaves out the leading: two lines at a size of 40 give 40.
  return {
    parts: lines.map((text) => paintPart(paintLines(letters, text, { size, leading: LEADING, ink: INK }), hex(glow))),
    motes: makeMotes(MOTES.length, 1, { shine: '#FFFFFF', core: hex(whitened(glow)), glow: hex(glow) }),
    spanX: Math.max(...lines.flat().map(letters.width)) / 2,
    spanY: (Math.max(...lines.map(({ length }) => length)) * size) / 2,
  };
}

function paintPart(words: Still, glow: string): Part {
  const { x, y, width, height } = words.place;
  // A picture 200 wide gets a box 312 wide. Smoke that is pushed further than this is cut off.
  const box = [x - ROOM, y - ROOM, width + 2 * ROOM, height + 2 * ROOM] as const;
  // With a colour, the blurred shape keeps its opacity but gives up the ink for that colour.
  const blurred = (sigma: number, detail: number, colour?: string) => {
    const paint = newPaint();
    paint.setImageFilter(Skia.ImageFilter.MakeBlur(sigma, sigma, TileMode.Decal));
    if (colour) paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color(colour), BlendMode.SrcIn));
    return paintStill(box, (canvas) => drawStill(canvas, words, paint), detail);
  };
  const sharp = paintStill(box, (canvas) => drawStill(canvas, words, newPaint()), SHARP);
  const soft = blurred(5, 1);
  const halo = blurred(14, 0.5, glow);
  // Only now, as all three pictures above are painted from this one.
  words.image.dispose();
  // Scales the picture back to points, so that the sharp and the soft one share coordinates in the
  // shader although their detail differs.
  const shaderOf = ({ image }: Still, detail: number) =>
    image.makeShaderOptions(
      TileMode.Decal,
      TileMode.Decal,
      FilterMode.Linear,
      MipmapMode.None,
      Skia.Matrix().scale(1 / detail, 1 / detail),
    );
  // The order of `letters` must match `sharp` and `soft` in `DISSOLVE`; `drawPart` adds the noise
  // as the third. The images are kept beside their shaders so that `freeWords` can dispose of them
  // too.
  return { glow: halo, letters: [shaderOf(sharp, SHARP), shaderOf(soft, 1)], images: [sharp.image, soft.image] };
}

/**
 * The words must not be drawn after this. `PAINT` and `SMOKE` serve all words and are left alone.
 */
export function freeWords({ parts, motes }: Words) {
  'worklet';
  for (const { glow, letters, images } of parts) for (const each of [glow.image, ...letters, ...images]) each.dispose();
  motes.image.dispose();
}

const PAINT: SkPaint = newPaint();

/** The words of one part around a point. `seconds` lets their smoke drift. */
function drawPart(canvas: SkCanvas, { glow, letters }: Part, x: number, y: number, here: number, rise: number, seconds: number) {
  'worklet';
  canvas.save();
  canvas.translate(x, y + rise);
  // Takes off the shader that the last call left on the shared paint, so that the glow is drawn
  // without it.
  PAINT.setShader(null);
  PAINT.setAlphaf(0.7 * here);
  drawStill(canvas, glow, PAINT);
  const { x: left, y: top, width, height } = glow.place;
  // The shader reads its pictures from (0, 0), so the origin moves to the corner of the box.
  canvas.translate(left, top);
  const shader = DISSOLVE.makeShaderWithChildren([1 - here, seconds], [...letters, SMOKE]);
  PAINT.setShader(shader);
  // Full from 0.625 of `here` upwards. Below that the words fade as well as dissolve.
  PAINT.setAlphaf(Math.min(1, 1.6 * here));
  canvas.drawRect({ x: 0, y: 0, width, height }, PAINT);
  // Each call makes a new shader, and they would pile up frame after frame if they were not
  // released.
  shader.dispose();
  canvas.restore();
}

/** Sparks into which the words dissolve: where they begin, how fast they rise and sway, how large they are and when they leave. */
const MOTES = Array.from({ length: 46 }, (_, i) => ({
  fx: fract(0.618034 * i) * 2 - 1,
  fy: fract(7 * 0.381966 * i) * 2 - 1,
  sp: 0.55 + ((37 * i) % 11) / 20,
  ph: (1.7 * i) % (2 * Math.PI),
  r: 1 + ((13 * i) % 5) * 0.35,
  delay: ((29 * i) % 10) / 30,
}));

function drawMotes(canvas: SkCanvas, cx: number, cy: number, spanX: number, spanY: number, gone: number, motes: Dots) {
  'worklet';
  if (gone <= 0 || gone >= 1) return;
  // The sparks as a whole are invisible at both ends and strongest, at 0.9, halfway.
  motes.paint.setAlphaf(0.9 * Math.sin(Math.PI * gone));
  for (let i = 0; i < MOTES.length; i++) {
    const { fx, fy, sp, ph, r, delay } = MOTES[i];
    // Each spark has its own clock, which starts after its delay and ends with the others at 1.
    // With a delay of 0.2, a `gone` of 0.6 gives 0.4 / 0.8 = 0.5.
    const k = (gone - delay) / (1 - delay);
    const shown = k > 0 && k < 1;
    // A spark that is not due is parked to the left of the screen, since its place would otherwise
    // keep the values of an earlier frame.
    const x = shown ? cx + fx * spanX + 8 * Math.sin(4 * k + ph) : -99;
    const y = cy + fy * spanY - 70 * k * sp;
    const twinkle = Math.min(1, 6 * k) * (0.8 + 0.2 * Math.sin(17 * k + 3 * ph));
    // None may shrink to nothing, or none of them would be drawn.
    putDot(motes.places[i], x, y, shown ? Math.max(0.1, r * (1 - 0.5 * k) * twinkle) : 0.1, MOTE);
  }
  drawDots(canvas, motes);
}

export function drawWords(
  canvas: SkCanvas,
  { width }: PlayArea,
  cy: number,
  breath: Breath,
  seconds: number,
  { parts, motes, spanX, spanY }: Words,
) {
  'worklet';
  const two = parts.length === 2;
  const along = progressOf(breath);
  for (let i = 0; i < parts.length; i++) {
    const here = partAlpha(breath, two, i);
    // Of two parts, one is at 0 at any moment, so this also spares its shader.
    if (here < 0.004) continue;
    // Negative is upwards. A single part comes from 6 points below and drifts to 18 above; each of
    // two settles from 6 above and leaves the same way.
    const rise = two ? -6 * (1 - here) : goesIn(breath) ? 6 * (1 - along) : -18 * along;
    drawPart(canvas, parts[i], width / 2, cy, here, rise, seconds);
  }
  drawMotes(canvas, width / 2, cy, spanX, spanY, dissolved(breath, two), motes);
}
