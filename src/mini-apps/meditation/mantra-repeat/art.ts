import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { drawStamp, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { fract, smoothstep } from '@/kit/numbers/random';
import { type Breath, fullness, goesIn, progressOf } from './breath';
import { inkOf, type Palette } from './mantras';
import { drawOrb, drawRipple, type Lights, makeLights } from './orb';
import { layoutOf, type MantraScene } from './sim';
import { drawSky, skyColours } from './sky';
import { drawWords, loadLetters, type Words } from './words';

/** What tells when to breathe in and out. */
export type Cue = { into: Still; out: Still };

export async function paintCue(): Promise<Cue> {
  const letters = await loadLetters('Manrope_600SemiBold', 13);
  return { into: letters.paint('breathe in', '#FBF7F0'), out: letters.paint('breathe out', '#FBF7F0') };
}

export function freeCue({ into, out }: Cue) {
  'worklet';
  into.image.dispose();
  out.image.dispose();
}

const PAINT = newPaint();

function drawCue(canvas: SkCanvas, x: number, y: number, breath: Breath, { into, out }: Cue) {
  'worklet';
  const along = progressOf(breath);
  const edge = goesIn(breath) ? 0.15 : 0.12;
  const cue = goesIn(breath) ? into : out;
  PAINT.setAlphaf(0.75 * smoothstep(0, edge, along) * (1 - smoothstep(1 - edge, 1, along)));
  // Its picture has as much room to its left as to its right.
  drawStamp(canvas, cue, x - cue.place.width / 2 - cue.place.x, y, 1, PAINT);
}

export type Look = { colours: number[]; lights: Lights };

export const lookOf = (palette: Palette): Look => ({ colours: skyColours(palette), lights: makeLights(inkOf(palette.glow)) });

/** `split` is the share of a breath that goes in. Words and cue are missing until their letters are there. */
export function drawMantra(
  canvas: SkCanvas,
  { seconds, breaths, ripples }: MantraScene,
  area: PlayArea,
  split: number,
  { colours, lights }: Look,
  words?: Words,
  cue?: Cue,
) {
  'worklet';
  const { cx, cy, size, cueY } = layoutOf(area);
  const breath = { phase: fract(breaths), split };
  const full = fullness(breath);
  drawSky(canvas, area, seconds, full, colours);
  drawOrb(canvas, cx, cy, size, full, lights);
  for (const ripple of ripples) drawRipple(canvas, ripple, lights);
  if (words) drawWords(canvas, area, cy, breath, seconds, words);
  if (cue) drawCue(canvas, cx, cueY, breath, cue);
}
