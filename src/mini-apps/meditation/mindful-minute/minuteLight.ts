import { type SkCanvas, Skia, type SkPaint, type SkPicture, type SkRect, StrokeCap, TileMode } from '@shopify/react-native-skia';
import { around, line, oval, type Stop, stroke, tint } from '@/kit/canvas/brush';
import { type Dots, drawDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { record } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { onRing } from '../guided/ring';
import { MOTE, makeMotes } from '../lights/mote';
import { drawVeil, loadVeil, type Veil } from '../lights/veil';

export const RING_PALETTE = {
  dark: {
    ring: ['#FFCB8A', '#F2946A', '#FFE3A6', '#FFCB8A'],
    glow: '#FFC98A',
    halo: '#F2A66E',
    head: '#F2946A',
    track: 'rgba(255,236,210,0.09)',
    ticks: 'rgba(255,236,210,0.18)',
  },
  light: {
    ring: ['#E39A57', '#D9734F', '#EDB56A', '#E39A57'],
    glow: '#F0A868',
    halo: '#E39A57',
    head: '#D9734F',
    track: 'rgba(110,60,25,0.08)',
    ticks: 'rgba(110,60,25,0.18)',
  },
} as const;

/** Of the track, in px. */
const WIDE = 10;
const SPARKS = 12;
/** Seconds until a spark is gone. */
const SINKS = 8;

/** Where the ring stands in the play area. */
export const ringPlace = ({ width, height }: PlayArea) => ({
  cx: width / 2,
  cy: Math.min(0.4 * height, height / 2 - 40),
  R: Math.min(0.34 * width, 0.27 * height),
});

export type RingArt = {
  R: number;
  still: SkPicture;
  air: SkPaint;
  halo: SkPaint;
  core: SkPaint;
  veil: Veil;
  /** Of the ring that fills: its colours, and the light that makes a cord of them. */
  cord: SkPaint[];
  box: SkRect;
  headGlow: SkPaint;
  bead: SkPaint;
  sparks: Dots;
};

async function paintRing(area: PlayArea, mode: 'dark' | 'light'): Promise<RingArt> {
  const { R } = ringPlace(area);
  const { ring, glow, halo, head, track, ticks } = RING_PALETTE[mode];
  const dark = mode === 'dark';
  return {
    R,
    still: record((canvas) => drawStill(canvas, R, track, ticks, dark)),
    air: softLight(glow),
    halo: band(halo),
    // By night its middle stays calm: white words stand on it.
    core: softLight(glow, [
      [0, glow, dark ? 0.13 : 0.42],
      [0.4, glow, dark ? 0.2 : 0.3],
      [0.65, halo, 0.15],
      [0.85, halo, 0.05],
      [1, halo, 0],
    ]),
    veil: await loadVeil(dark ? '#FFD9A6' : '#FFF6E6'),
    cord: [colours(ring), roundness(R)],
    box: oval(0, 0, R),
    headGlow: softLight(head),
    bead: softLight('#FFFFFF', [
      [0, '#FFFFFF'],
      [0.6, '#FFFFFF'],
      [1, '#FFF6E4', 0],
    ]),
    sparks: makeMotes(SPARKS, 0.9, {
      shine: dark ? '#FFFFFF' : '#FFE3C4',
      core: dark ? '#FFF0D2' : '#E39A57',
      glow,
    }),
  };
}

export const paintDark = (area: PlayArea) => paintRing(area, 'dark');
export const paintLight = (area: PlayArea) => paintRing(area, 'light');

export function freeRing({ still, veil, sparks }: RingArt) {
  'worklet';
  still.dispose();
  for (const { image } of [veil.wisps, sparks]) image.dispose();
}

/** The marks of the seconds, and the groove in which the ring runs. */
function drawStill(canvas: SkCanvas, R: number, track: string, ticks: string, dark: boolean) {
  const mark = line(ticks, 1.5);
  for (let second = 0; second < 60; second++) {
    const [from, to] = [R + 14, R + (second % 5 ? 18 : 22)].map((far) => onRing(far, second / 60));
    canvas.drawLine(from.x, from.y, to.x, to.y, mark);
  }
  canvas.drawCircle(0, 0, R, line(track, WIDE));
  canvas.drawCircle(0, 0, R + WIDE / 2, line(dark ? 'rgba(255,236,210,0.1)' : 'rgba(255,255,255,0.6)', 1));
  canvas.drawCircle(0, 0, R - WIDE / 2, line(dark ? 'rgba(0,0,0,0.3)' : 'rgba(110,60,25,0.14)', 1));
}

function colours(ring: readonly string[]) {
  const paint = line('#000000', WIDE);
  const inks = ring.map((ink) => tint(ink));
  paint.setShader(Skia.Shader.MakeSweepGradient(0, 0, inks, null, TileMode.Clamp));
  return paint;
}

/** Bright along its back and darker at both sides. */
function roundness(R: number) {
  const outer = R + WIDE / 2;
  const at = (share: number) => (R - WIDE / 2 + WIDE * share) / outer;
  const shade: Stop[] = [
    [at(0), '#78280A', 0.32],
    [at(0.3), '#FFFFFF', 0],
    [at(0.56), '#FFFCF0', 0.5],
    [at(0.76), '#FFFFFF', 0.05],
    [at(1), '#78280A', 0.28],
  ];
  return stroke(around([0, 0], outer, shade), WIDE);
}

/** How far a band of light of radius 1 reaches to both sides. */
const REACH = 0.18;

function band(ink: string) {
  const stops = [0, 0.12, 0.5, 1, 0.5, 0.12, 0].map((opacity, i): Stop => [(1 + REACH * (i / 3 - 1)) / (1 + REACH), ink, opacity]);
  const paint = stroke(around([0, 0], 1 + REACH, stops), 2 * REACH);
  paint.setStrokeCap(StrokeCap.Butt);
  return paint;
}

/** A calm breath: six in a minute. */
export const BREATH_SECS = 10;

/** How far the minute is, and how bright its end: both from 0 to 1. */
export type RingState = { progress: number; bloom: number; seconds: number };

/** They come off the head of the ring and sink. */
function drawSparks(canvas: SkCanvas, { R, sparks }: RingArt, progress: number, seconds: number) {
  'worklet';
  for (let i = 0; i < SPARKS; i++) {
    const part = (seconds / SINKS + 0.618 * i) % 1;
    const age = part * SINKS;
    const born = progress - age / 60;
    const { x, y } = onRing(R + (i % 2 ? 1 : -1) * (5 + 12 * part) + 2 * Math.sin(1.3 * age + i), born);
    const here = born > 0 && progress < 1 ? Math.sin(Math.PI * part) : 0;
    putDot(sparks.places[i], x + 3 * Math.sin(age + i), y + 15 * part * part, here * (0.8 + 0.35 * (i % 3)), MOTE);
  }
  drawDots(canvas, sparks);
}

/** A minute as a ring around a glow that breathes. Its middle is at (0, 0). */
export function drawRing(canvas: SkCanvas, art: RingArt, { progress, bloom, seconds }: RingState) {
  'worklet';
  const { R, still, air, halo, core, veil, cord, box, headGlow, bead } = art;
  const breath = 0.5 - 0.5 * Math.cos((2 * Math.PI * seconds) / BREATH_SECS);
  drawLight(canvas, 0, 0, 1.9 * R, 0.16, air);
  drawLight(canvas, 0, 0, R + 30 + 14 * breath + 26 * bloom, 0.4 * (0.1 + 0.14 * breath + 0.5 * bloom), halo);
  const size = R * (0.55 + 0.3 * breath);
  drawLight(canvas, 0, 0, 1.12 * size, 0.55 + 0.45 * breath, core);
  drawVeil(canvas, veil, 0, 0, 0.9 * size, 0.04 + 0.06 * breath, seconds);
  canvas.drawPicture(still);
  if (progress > 0.002) {
    for (const paint of cord) canvas.drawArc(box, -90, 359.99 * Math.min(1, progress), false, paint);
    drawSparks(canvas, art, progress, seconds);
    const { x, y } = onRing(R, progress);
    drawLight(canvas, x, y, 24, 0.9, headGlow);
    drawLight(canvas, x, y, 6, 1, bead);
  }
  drawLight(canvas, 0, 0, R, 0.55 * bloom, halo);
}
