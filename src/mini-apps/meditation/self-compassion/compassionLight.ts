import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, line, type Stop, stroke } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawVeil, loadVeil, type Veil } from '../lights/veil';
import { type Arms, drawArms, makeArms } from './arms';
import { type Constellation, drawConstellation, makeConstellation } from './stars';

const LOOKS = {
  dark: { line: '#FFE9DC', glow: '#FFBE9C', veil: '#FFCFB2', star: { shine: '#FFFFFF', core: '#FFF4EA', glow: '#FFCDAF' } },
  light: { line: '#E58A62', glow: '#FFAA82', veil: '#FFFFFF', star: { shine: '#FFD9C2', core: '#E58A62', glow: '#EE9468' } },
};

/** A small sun, almost white in its middle. */
const SUN: readonly Stop[] = [
  [0, '#FFFFFF'],
  [0.36, '#FFF8F0'],
  [0.62, '#FFE2CF'],
  [0.8, '#FFC9AC'],
  [0.88, '#FFC2A3', 0.72],
  [0.95, '#FFBA98', 0.18],
  [1, '#FFB491', 0],
];

export type CompassionLight = {
  glow: SkPaint;
  veil: Veil;
  ripple: SkPaint;
  wake: SkPaint;
  constellation: Constellation;
  arms: Arms;
  shine: SkPaint;
  sun: SkPaint;
};

async function loadCompassionLight(mode: 'dark' | 'light'): Promise<CompassionLight> {
  const look = LOOKS[mode];
  const [arm, veil] = await Promise.all([loadImage(artPictures[`arm-${mode}`]), loadVeil(look.veil)]);
  return {
    glow: softLight(look.glow),
    veil,
    ripple: line(look.line, 1),
    wake: newWake(look.line),
    constellation: makeConstellation(look.line, look.star),
    arms: makeArms(arm),
    shine: softLight('#FFE0CA'),
    sun: softLight('#FFFFFF', SUN),
  };
}

export const loadDark = () => loadCompassionLight('dark');
export const loadLight = () => loadCompassionLight('light');

export function freeCompassionLight({ veil, arms, constellation }: CompassionLight) {
  'worklet';
  for (const { image } of [veil.wisps, arms, constellation.stars]) image.dispose();
  for (const arm of arms.closed) arm.dispose();
}

/** How far the light of a ripple reaches to both sides, in parts of its radius. */
const WAKE = 0.13;

/** The light around a ripple of radius 1. */
function newWake(colour: string) {
  const stops = [0, 0.06, 0.2, 0.42, 0.2, 0.06, 0].map((opacity, i): Stop => [(1 + WAKE * (i / 3 - 1)) / (1 + WAKE), colour, opacity]);
  return stroke(around([0, 0], 1 + WAKE, stops), 2 * WAKE);
}

function drawRipples(canvas: SkCanvas, { ripple, wake }: CompassionLight, level: number, px: number, seconds: number) {
  'worklet';
  ripple.setStrokeWidth(1.2 * px);
  for (let i = 0; i < 3; i++) {
    const part = (seconds / 6 + i / 3) % 1;
    // They come out of the light and end in the air: no ring appears or goes at once.
    const here = Math.min(1, part / 0.16, (1 - part) / 0.3) * level;
    const radius = 0.18 + 0.75 * part;
    ripple.setAlphaf(0.35 * here);
    canvas.drawCircle(0, 0, radius, ripple);
    drawLight(canvas, 0, 0, radius, 0.25 * here, wake);
  }
}

/** Each from 0 to 1: how clear the ripples are, how much of the constellation is drawn, how far the arms have closed. */
export type CompassionState = { rip: number; con: number; hug: number; seconds: number };

/** A light that breathes, with ripples around it. Stars join it, and at last two arms hold it. */
export function drawCompassionLight(
  canvas: SkCanvas,
  art: CompassionLight,
  width: number,
  height: number,
  { rip, con, hug, seconds }: CompassionState,
) {
  'worklet';
  const radius = 0.46 * Math.min(width, height);
  const px = 1 / radius;
  const breath = 0.5 - 0.5 * Math.cos((2 * Math.PI * seconds) / 9);
  canvas.save();
  canvas.translate(width / 2, 0.48 * height);
  canvas.scale(radius, radius);
  const halo = 0.5 + 0.08 * breath + 0.25 * hug;
  drawLight(canvas, 0, 0, halo + 0.14, 0.55, art.glow);
  drawVeil(canvas, art.veil, 0, 0, 0.95 * halo, 0.16, seconds);
  drawRipples(canvas, art, rip, px, seconds);
  drawConstellation(canvas, art.constellation, con, px, seconds);
  drawArms(canvas, art.arms, hug, breath);
  const size = 0.13 + 0.02 * breath + 0.03 * hug;
  drawLight(canvas, 0, 0, 2.6 * size, 0.5 + 0.3 * breath, art.shine);
  drawLight(canvas, 0, 0, 1.22 * size, 1, art.sun);
  canvas.restore();
}
