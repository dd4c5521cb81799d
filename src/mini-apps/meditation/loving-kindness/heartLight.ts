import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { line, newPaint, oval } from '@/kit/canvas/brush';
import { type Dots, drawDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, type Still } from '@/kit/canvas/still';
import { clamp } from '@/kit/numbers/random';
import { MOTE, makeMotes } from '../lights/mote';
import { asStill, drawVeil, loadVeil, type Veil } from '../lights/veil';

/** Where the picture of the heart stands, in the heart's own measure: left, top, width and height. */
export const HEART = [-1.2, -1.2, 2.4, 2.3] as const;

/** How many motes there are on each ring, from the innermost. */
export const ORBIT_MOTES = [5, 7, 9, 11, 13];
const ALL_MOTES = ORBIT_MOTES.reduce((sum, count) => sum + count, 0);
/** Of the rings, in parts of the unit. */
const [FIRST, NEXT, FLAT] = [1.25, 0.42, 0.82];
const SPARKLES = 46;

const LOOKS = {
  dark: { halo: '#F79BC4', veil: '#FFB4D2', core: '#FFF0E9', mote: { shine: '#FFFFFF', core: '#FFE3EF', glow: '#FFAFD2' } },
  light: { halo: '#FF96BE', veil: '#FFFFFF', core: '#FFF6F2', mote: { shine: '#FFD3E4', core: '#E77BAA', glow: '#EE82AE' } },
};

/** How the light around the heart falls off: slowly at first, so that it is seen beside the bright heart. */
const HALO = [
  [0, 1],
  [0.2, 0.86],
  [0.4, 0.6],
  [0.6, 0.32],
  [0.8, 0.1],
  [1, 0],
] as const;

export type HeartLight = {
  heart: Still;
  veil: Veil;
  halo: SkPaint;
  core: SkPaint;
  motes: Dots;
  sparkles: Dots;
  orbit: SkPaint;
  paint: SkPaint;
};

async function loadHeartLight(mode: 'dark' | 'light'): Promise<HeartLight> {
  const { halo, veil, core, mote } = LOOKS[mode];
  const [heart, wisps] = await Promise.all([loadImage(artPictures[`heart-${mode}`]), loadVeil(veil)]);
  return {
    heart: asStill(heart, ...HEART),
    veil: wisps,
    halo: softLight(
      halo,
      HALO.map(([at, strength]) => [at, halo, strength]),
    ),
    core: softLight(core),
    motes: makeMotes(ALL_MOTES, 0.7, mote),
    sparkles: makeMotes(SPARKLES, 0.7, mote, true),
    orbit: line(mote.core, 1),
    paint: newPaint(),
  };
}

export const loadDark = () => loadHeartLight('dark');
export const loadLight = () => loadHeartLight('light');

export function freeHeartLight({ heart, veil, motes, sparkles }: HeartLight) {
  'worklet';
  for (const { image } of [heart, veil.wisps, motes, sparkles]) image.dispose();
}

export type HeartState = {
  /** The circle that is reached, from 0 to 5. */
  grow: number;
  /** How many rings there are, from 0 to 5. */
  orbits: number;
  /** 1 while the practice is paused. */
  dim: number;
  seconds: number;
};

function drawOrbits(canvas: SkCanvas, art: HeartLight, x: number, y: number, unit: number, { orbits, seconds }: HeartState) {
  'worklet';
  if (orbits <= 0) return;
  let next = 0;
  for (let ring = 0; ring < ORBIT_MOTES.length; ring++) {
    const here = clamp(orbits - ring, 0, 1);
    const far = unit * (FIRST + NEXT * ring);
    if (here > 0) {
      art.orbit.setAlphaf(0.09 * here);
      canvas.drawOval(oval(x, y, far, FLAT * far), art.orbit);
    }
    const turn = (ring % 2 ? -1 : 1) * seconds * (0.08 - 0.01 * ring) + ring;
    for (let mote = 0; mote < ORBIT_MOTES[ring]; mote++) {
      const angle = (2 * Math.PI * mote) / ORBIT_MOTES[ring] + turn;
      const place = art.motes.places[next++];
      putDot(place, x + far * Math.cos(angle), y + FLAT * far * Math.sin(angle), (1.4 + 0.6 * (mote % 3)) * here, MOTE);
    }
  }
  drawDots(canvas, art.motes);
}

function drawSparkles(canvas: SkCanvas, { sparkles }: HeartLight, width: number, height: number, shown: number, seconds: number) {
  'worklet';
  if (shown <= 0) return;
  for (let i = 0; i < SPARKLES; i++) {
    const twinkle = 0.75 + 0.25 * Math.sin(seconds * (0.7 + 0.11 * (i % 5)) + i * 2.4);
    const [x, y] = [(Math.sin(91.7 * i) * 0.5 + 0.5) * width, (Math.sin(37.3 * i) * 0.5 + 0.5) * height];
    putDot(sparkles.places[i], x, y, (0.8 + 0.5 * (i % 3)) * shown * twinkle, MOTE);
  }
  drawDots(canvas, sparkles);
}

/** A heart in its halo. With each circle of people it grows and gets another ring of motes; at last there are sparkles everywhere. */
export function drawHeartLight(canvas: SkCanvas, art: HeartLight, width: number, height: number, state: HeartState) {
  'worklet';
  const { grow, dim, seconds } = state;
  const unit = 0.2 * Math.min(width, height);
  const [x, y] = [width / 2, 0.47 * height];
  const breath = 0.5 - 0.5 * Math.cos((2 * Math.PI * seconds) / 10);
  const halo = unit * (1.5 + 0.32 * grow + 0.12 * breath);
  const shine = 0.75 - 0.25 * dim + 0.2 * breath;
  drawLight(canvas, x, y, halo + 0.7 * unit, 0.62 * shine, art.halo);
  drawVeil(canvas, art.veil, x, y, halo, 0.16 * shine, seconds);
  drawOrbits(canvas, art, x, y, unit, state);
  drawSparkles(canvas, art, width, height, clamp(grow - 3.4, 0, 1), seconds);
  const size = unit * (0.62 + 0.09 * grow) * (1 + 0.05 * breath);
  drawStamp(canvas, art.heart, x, y, size, art.paint);
  drawLight(canvas, x, y - 0.1 * size, size * (0.36 + 0.08 * breath), 0.04 + 0.34 * breath, art.core);
}
