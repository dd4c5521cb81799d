import { FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { flush, put } from '../../shared/atlas/batch';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { PopcornArt } from './art';
import { IN } from './grains';
import { POT } from './place';
import { COB, GIANT, kindOf, LOOKS, type World } from './world';

// What only some evenings have.

/** The cob, and what nobody has rubbed off yet. */
export function drawCob(canvas: SkCanvas, { bare, grains, round, still, seconds, idle }: World, art: PopcornArt) {
  'worklet';
  if (kindOf(round) !== 'cob' || bare === 1) return;
  const sway = still ? 0 : 0.6 * Math.sin(1.3 * seconds);
  drawStamp(canvas, art.cob, sway, COB.y - 420 * bare * bare, 1, art.over);
  for (const { at, x, y, radius } of grains)
    if (at === IN.cob) put(art.batch, art.cuts[LOOKS.kernel], (1.62 * radius) / 42, 0, 42, 42, x + sway, y);
  flush(canvas, art.flakes, art.batch, art.over);
  const shines = shimmerAfter(idle, still);
  if (shines > 0) for (const { at, x, y } of grains) if (at === IN.cob) drawSoft(canvas, x + sway, y, 9, 0.5 * shines, art.steam);
}

/** Golden, and thinner the longer they get. */
export function drawThreads(canvas: SkCanvas, { bonds }: World, { thread }: PopcornArt, inBox: boolean) {
  'worklet';
  for (const { a, b } of bonds) {
    if ((a.at >= IN.box && b.at >= IN.box) !== inBox) continue;
    const far = Math.hypot(b.x - a.x, b.y - a.y) - a.radius - b.radius;
    if (far < 1) continue;
    thread.setStrokeWidth(clamp(2.8 - 0.05 * far, 0.6, 2.4));
    // They sag until they are tight.
    const [x, y] = [(a.x + b.x) / 2, (a.y + b.y) / 2 + 7 * (1 - Math.min(1, far / 40))];
    canvas.drawLine(a.x, a.y, x, y, thread);
    canvas.drawLine(x, y, b.x, b.y, thread);
  }
}

/** The steam stays on the glass until the lid is off. */
export function drawFog(canvas: SkCanvas, { popped, off, round }: World, { fog, over }: PopcornArt) {
  'worklet';
  if (kindOf(round) !== 'fog') return;
  over.setAlphaf(0.95 * smoothstep(1, 7, popped) * (1 - off));
  drawStamp(canvas, fog, 0, 0, 1, over);
  over.setAlphaf(1);
}

const KERNEL = { x: 0, y: 80, width: 160, height: 160 };
const FLAKE = { x: 160, y: 0, width: 320, height: 320 };

/** Pale at first; each side that has lain over the flame is golden. */
export function drawGiant(canvas: SkCanvas, { giant }: World, art: PopcornArt) {
  'worklet';
  const { over, giants, gold, golden } = art;
  const { x, y, turn, open, squash, hat } = giant;
  const thin = clamp(squash, -0.25, 0.25);
  const radius = open < 0 ? GIANT.radius : GIANT.radius + (GIANT.flake - GIANT.radius) * Math.min(1, open / 0.12);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1 + thin, 1 - thin);
  canvas.save();
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  const place = { x: -radius, y: -radius, width: 2 * radius, height: 2 * radius };
  canvas.drawImageRectOptions(giants, open < 0 ? KERNEL : FLAKE, place, FilterMode.Linear, MipmapMode.Linear, over);
  if (open < 0) {
    canvas.clipPath(golden, 1, true);
    for (let side = 0; side < giant.gold.length; side++) {
      const at = (2 * Math.PI * side) / GIANT.sides + Math.PI / 2;
      drawSoft(canvas, 0.66 * radius * Math.cos(at), 0.66 * radius * Math.sin(at), 0.72 * radius, 0.85 * giant.gold[side], gold);
    }
  }
  canvas.restore();
  // Its light stays where it is, however it rolls.
  if (open < 0) drawSoft(canvas, -0.34 * radius, -0.4 * radius, 0.34 * radius, 0.6, art.steam);
  canvas.restore();
  if (hat < -0.16) return;
  // Long after, its lid comes down.
  const down = hat < 0 ? hat / -0.16 : 0;
  const rocks = hat < 0 ? 0 : 16 * Math.exp(-2.6 * hat) * Math.sin(13 * hat);
  canvas.save();
  canvas.translate(x + 6, y - 0.62 * GIANT.flake * (1 - thin) - 520 * down);
  canvas.rotate(-7 + rocks + 60 * down, 0, 0);
  canvas.scale(0.8, 0.8);
  drawStamp(canvas, art.lid, 0, 0, 1, over);
  drawStamp(canvas, art.knob, 0, -33, 1, art.things);
  canvas.restore();
}

/** It flies off with the pot's lid, when the one kernel goes. */
export function lidFlies({ giant, round }: World) {
  'worklet';
  return kindOf(round) === 'giant' && giant.open >= 0 ? giant.open : 0;
}

const BIRD_SIZE = 0.36;

export function drawBird(canvas: SkCanvas, { bird }: World, { birds, over }: PopcornArt) {
  'worklet';
  if (!bird.here) return;
  const up = 9 * Math.abs(Math.sin(11 * bird.hop));
  const dips = bird.pecks > 0 ? 14 * Math.max(0, Math.sin(14 * bird.pecks)) : 0;
  drawStamp(canvas, birds[bird.pecks > 0 && dips > 9 ? 1 : 0], bird.x, 86 - up + 0.3 * dips, BIRD_SIZE, over, -1.6 * dips);
}

/** Who was lifted out last plays tonight. */
export function drawPoster(canvas: SkCanvas, star: number, art: PopcornArt) {
  'worklet';
  const [x, y] = [112, -(POT.high + 226)];
  drawStamp(canvas, art.poster, x, y, 1, art.things, 2);
  put(art.batch, art.cuts[star], 0.72, 0.04, 42, 42, x, y - 10);
  flush(canvas, art.flakes, art.batch, art.shadow);
}
