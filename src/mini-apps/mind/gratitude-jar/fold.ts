import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, line, newPaint, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, lerp, rng } from '@/kit/numbers/random';
import type { JarArt } from './art';
import { STAR_FILLS, STAR_INKS } from './data';
import { foldStages, type JarLayout, R0, STRIP_H } from './layout';
import { addFacets, addMorph } from './outline';
import { DRAWN_R } from './pictures';
import { drawGlint, drawStar } from './stars';

/** What a slip of paper is drawn with while it is folded. */
export type FoldArt = {
  /** The slip's light, fibres and print, for the longest slip. */
  sheen: Still;
  shadow: SkPaint;
  papers: SkPaint[];
  inks: SkPaint[];
  lit: SkPaint;
  shaded: SkPaint;
  edge: SkPaint;
  ring: SkPaint;
  glint: SkPaint;
  over: SkPaint;
  /** For the slip as it appears. */
  fading: SkPaint;
};

const LONGEST = 340;
const ROUND = 3;

function rounded(paint: SkPaint) {
  paint.setPathEffect(Skia.PathEffect.MakeCorner(ROUND));
  return paint;
}

export const newFoldArt = (): FoldArt => ({
  sheen: paintStill([0, 0, LONGEST, STRIP_H], paintSheen, 2),
  shadow: softLight('#1A0A0E'),
  papers: STAR_FILLS.map((colour) => rounded(fill(colour))),
  inks: STAR_INKS.map((colour) => rounded(line(colour, 1.2, 0.6))),
  lit: fill('#FFFAEB'),
  shaded: fill('#461E14'),
  edge: line('#5A2C1E', 1, 0.35),
  ring: line('#FFE9A0', 2),
  glint: fill('#FFF2C8'),
  over: newPaint(),
  fading: newPaint(),
});

function paintSheen(canvas: SkCanvas) {
  const light: Stop[] = [
    [0, 'rgba(255,252,240,0.34)'],
    [0.5, 'rgba(255,250,235,0.05)'],
    [1, 'rgba(110,50,34,0.2)'],
  ];
  canvas.drawPaint(across([0, 0], [60, STRIP_H * 1.4], light));
  const rand = rng(8);
  const fibres = [line('rgba(110,50,34,0.1)', 0.45), line('rgba(255,253,244,0.3)', 0.45)];
  for (let i = 0; i < 420; i++) {
    const x = LONGEST * rand();
    const y = STRIP_H * rand();
    canvas.drawLine(x, y, x + 7 * rand() - 2, y + 2.4 * rand() - 1.2, fibres[i % 2]);
  }
  // Printed borders, as on the stars' paper.
  const print = fill('rgba(255,253,244,0.62)');
  for (const y of [5.5, STRIP_H - 5.5]) for (let x = 6; x < LONGEST; x += 8.2) canvas.drawCircle(x, y, 1.25, print);
}

/** A strip of paper, folded in from both of its ends. */
function drawSlip(canvas: SkCanvas, art: FoldArt, { foldX, foldY, stripW }: JarLayout, fold: number, colour: number) {
  'worklet';
  const { grown, narrow } = foldStages(fold);
  const width = lerp(stripW, STRIP_H, narrow);
  const top = -STRIP_H / 2;
  art.fading.setAlphaf(Math.min(1, 2 * grown));
  if (grown < 0.5) canvas.saveLayer(art.fading);
  else canvas.save();
  canvas.translate(foldX, foldY);
  canvas.scale(0.7 + 0.3 * grown, 0.7 + 0.3 * grown);
  canvas.rotate((0.3 * narrow * 180) / Math.PI, 0, 0);

  canvas.save();
  canvas.translate(3, 9);
  canvas.scale(width / STRIP_H, 1);
  drawLight(canvas, 0, 0, 0.95 * STRIP_H, 0.75 * grown, art.shadow);
  canvas.restore();

  const slip = Skia.RRectXY(Skia.XYWHRect(-width / 2, top, width, STRIP_H), 6, 6);
  canvas.drawRRect(slip, art.papers[colour]);
  canvas.save();
  canvas.clipRRect(slip, ClipOp.Intersect, true);
  canvas.translate(-width / 2, top);
  canvas.scale(width / LONGEST, 1);
  drawStill(canvas, art.sheen, art.over);
  canvas.restore();

  // What has been folded over lies on top, a little darker, with the edge of the paper.
  const flap = Math.min(width * 0.64, (stripW - width) / 2);
  if (flap > 1) {
    art.shaded.setAlphaf(0.16);
    for (const side of [-1, 1]) {
      const outer = (side * width) / 2;
      const inner = outer - side * flap * (side > 0 ? 1 : 0.8);
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(Math.min(outer, inner), top, Math.abs(outer - inner), STRIP_H), 4, 4), art.shaded);
      canvas.drawLine(inner, top + 1, inner - side * 5, -top - 1, art.edge);
    }
  }
  canvas.drawRRect(slip, art.inks[colour]);
  canvas.restore();
}

/** The square that becomes a star; its last folds turn the flat shape into a full one. */
function drawFolding(canvas: SkCanvas, { fold: art, stars, layout }: JarArt, fold: number, colour: number) {
  'worklet';
  const { foldX, foldY } = layout;
  const { star, pop } = foldStages(fold);
  const radius = R0 * (1 + 0.18 * Math.sin(Math.PI * pop));
  const angle = 0.3 + 0.6 * Math.PI * star;
  const full = clamp((star - 0.4) / 0.6, 0, 1);
  if (full < 1) {
    drawLight(canvas, foldX + 4, foldY + 9, 44, 0.7 * (1 - full), art.shadow);
    const shape = Skia.PathBuilder.Make();
    addMorph(shape, foldX, foldY, STRIP_H / 2, radius, star, angle);
    const path = shape.detach();
    canvas.drawPath(path, art.papers[colour]);
    canvas.save();
    canvas.clipPath(path, ClipOp.Intersect, true);
    drawStamp(canvas, art.sheen, foldX - 90, foldY - 30, 1.3, art.over);
    canvas.restore();
    const lit = Skia.PathBuilder.Make();
    const shaded = Skia.PathBuilder.Make();
    addFacets(lit, foldX, foldY, radius * 0.94, angle, 1);
    addFacets(shaded, foldX, foldY, radius * 0.94, angle, -1);
    art.lit.setAlphaf(0.3 * star);
    art.shaded.setAlphaf(0.16 * star);
    canvas.drawPath(lit.detach(), art.lit);
    canvas.drawPath(shaded.detach(), art.shaded);
    canvas.drawPath(path, art.inks[colour]);
  }
  if (full > 0) drawStar(canvas, stars, colour, foldX, foldY, radius, angle, full);
}

/** The ring around the finished star, and sparks that fly off with it. */
function drawSparkles(canvas: SkCanvas, art: FoldArt, { foldX, foldY }: JarLayout, fold: number) {
  'worklet';
  const out = (fold - 0.86) / 0.14;
  if (out <= 0 || out >= 1) return;
  const radius = R0 * (1 + 1.8 * out);
  art.ring.setAlphaf(0.8 * (1 - out));
  canvas.drawCircle(foldX, foldY, radius, art.ring);
  for (let i = 0; i < 7; i++) {
    const angle = i * 0.898 + 0.4;
    const far = radius * (1.06 + 0.22 * ((i * 3) % 4));
    const size = (4 + ((i * 5) % 4)) * Math.sin(Math.PI * Math.min(1, out * 1.1));
    drawGlint(canvas, foldX + far * Math.cos(angle), foldY + far * Math.sin(angle), size, 1 - out, art.glint);
  }
}

/** Where the star is on its curve up and over into the mouth. */
function flightAt({ foldX, foldY, mouthX, mouthY, width }: JarLayout, fly: number) {
  'worklet';
  const [a, b, c] = [(1 - fly) * (1 - fly), 2 * (1 - fly) * fly, fly * fly];
  const above = Math.max(mouthY - 90, -0.7 * mouthY); // on a small phone it must not leave the picture
  return { x: a * foldX + b * (foldX + 0.2 * width) + c * mouthX, y: a * foldY + b * above + c * mouthY };
}

function drawFlight(canvas: SkCanvas, { fold: art, stars, layout }: JarArt, fly: number, colour: number) {
  'worklet';
  for (let i = 6; i > 0; i--) {
    const then = fly - 0.035 * i - 0.02 * ((i * 7) % 3);
    if (then <= 0) continue;
    const { x, y } = flightAt(layout, then);
    drawGlint(canvas, x + 7 * Math.sin(i * 2.4), y + 3 * i * fly, 6 - 0.7 * i, 0.8 - 0.11 * i, art.glint);
  }
  const { x, y } = flightAt(layout, fly);
  drawStar(canvas, stars, colour, x, y, lerp(R0, DRAWN_R * layout.s, fly), 0.3 + 0.6 * Math.PI + 2 * Math.PI * fly);
}

/** The slip that folds into a star and flies into the jar. Both ways are from 0 to 1. */
export function drawFold(canvas: SkCanvas, art: JarArt, fold: number, fly: number, colour: number) {
  'worklet';
  if (fold <= 0) return;
  if (fly > 0) return drawFlight(canvas, art, fly, colour);
  if (foldStages(fold).star <= 0) return drawSlip(canvas, art.fold, art.layout, fold, colour);
  drawFolding(canvas, art, fold, colour);
  drawSparkles(canvas, art.fold, art.layout, fold);
}
