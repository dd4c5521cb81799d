import { FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp } from '@/kit/numbers/random';
import type { BloomArt } from './art';
import { FLAT, FLOWER, NEEDLE, PETALS, RECORD, UPRIGHT } from './layout';
import { type Bloom, MOTE_SECONDS, ROUND_SECONDS, ROUNDS } from './sim';

/** How large a petal is, compared with its picture. */
const PETAL = (FLOWER.reach - 0.085) / PETALS.length;
const LABEL = 0.118;

/** All that lies on the record is drawn as seen from above, and laid down. */
function drawRecord(canvas: SkCanvas, { turn, fresh, piece, sparks, heard }: Bloom, art: BloomArt, open: number) {
  'worklet';
  const { over, labels } = art;
  const lit = sparks.map(({ r, left, rounds, low }, at) => {
    'worklet';
    const angle = NEEDLE - (2 * Math.PI * left) / ROUND_SECONDS;
    const out = rounds >= ROUNDS ? Math.max(0, 1 - heard[at]) : 1;
    const life = out * (1 - 0.62 * (rounds / ROUNDS));
    return {
      r,
      angle,
      x: r * Math.cos(angle),
      y: r * Math.sin(angle),
      out,
      life,
      pitch: low ? 'low' : 'high',
      flash: Math.exp(-heard[at] / 0.35),
    } as const;
  });
  canvas.save();
  canvas.scale(1, FLAT);
  drawStamp(canvas, art.warp, 0, 0, RECORD.r, over, 360 * turn);
  const label = labels[piece % labels.length];
  if (fresh < 1) {
    drawStamp(canvas, labels[(piece + labels.length - 1) % labels.length], 0, 0, LABEL, over, 360 * turn);
    over.setAlphaf(fresh);
  }
  drawStamp(canvas, label, 0, 0, LABEL, over, 360 * turn);
  drawSoft(canvas, FLOWER.x, 0.13, 0.28, 0.16 * open, art.mirrored);
  // One kind after the other, so that each of them is one thing to draw.
  for (const { r, angle, life, pitch } of lit) {
    over.setAlphaf(life);
    drawStamp(canvas, art.tail[pitch], 0, 0, r, over, (angle * 180) / Math.PI);
  }
  for (const { x, y, out, life, flash, pitch } of lit) {
    over.setAlphaf(Math.min(1, 0.25 + life) * out);
    drawStamp(canvas, art.spark[pitch], x, y, (0.03 + 0.025 * life) * (1 + 0.5 * flash), over);
  }
  const shine = 0.8 / (1 + sparks.length / 12); // many together would be one white patch
  for (const { x, y, life, flash } of lit) {
    if (flash > 0.05) drawSoft(canvas, x, y, 0.05 + 0.1 * life, shine * flash * life, art.flare);
  }
  over.setAlphaf(1);
  canvas.restore();
}

function drawNeedle(canvas: SkCanvas, { needle }: Bloom, { bead, over }: BloomArt) {
  'worklet';
  drawStamp(canvas, bead, needle * Math.cos(NEEDLE), needle * Math.sin(NEEDLE) * FLAT - 0.036 * UPRIGHT, 0.016, over);
}

function turnPetal(canvas: SkCanvas, at: number, open: number) {
  'worklet';
  const place = at > 4 ? at - 8 : at;
  const t = clamp(open, 0, 1);
  const way = t * t * (3 - 2 * t);
  const size = PETAL * (1 + 0.9 * (open - t)) * (1 - 0.28 * Math.sin(Math.PI * t));
  canvas.rotate(place * lerp(11, 45, way), 0, 0);
  canvas.translate(0, open < 0.5 ? lerp(0.15, -0.11, 2 * t) : lerp(-0.11, -0.085, 2 * t - 1));
  canvas.scale(size, size * lerp(1.06 - 0.02 * Math.abs(place), 1, way));
}

function drawPetal(canvas: SkCanvas, at: number, open: number, { petals, shades, columns, petal, inside, over }: BloomArt) {
  'worklet';
  const column = open < 0.5 ? 0 : at;
  canvas.save();
  canvas.translate(0.005, 0.009);
  turnPetal(canvas, at, open);
  canvas.drawImageRectOptions(petals, shades[column], petal, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
  canvas.save();
  turnPetal(canvas, at, open);
  canvas.drawImageRectOptions(petals, columns[column], petal, FilterMode.Linear, MipmapMode.Linear, inside);
  canvas.restore();
}

function drawMotes(canvas: SkCanvas, { motes }: Bloom, { loose, over }: BloomArt) {
  'worklet';
  for (const { x, y, age, size } of motes) {
    const t = age / MOTE_SECONDS;
    if (t >= 1) continue;
    over.setAlphaf(Math.min(1, 8 * t, 2.5 * (1 - t)));
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(360 * size + 50 * age, 0, 0);
    canvas.scale(0.65 + 0.35 * Math.cos(2.2 * age + 9 * size), 1); // it tumbles
    drawStamp(canvas, loose, 0, 0, 0.036 * size * Math.min(1, 0.3 + 4 * t), over);
    canvas.restore();
  }
  over.setAlphaf(1);
}

const BEE = 0.058;

/** It hovers before the horn. In its depth it is small, and in the shade. */
function drawBee(canvas: SkCanvas, { bee, still }: Bloom, { bee: body, wing, shade, over }: BloomArt) {
  'worklet';
  const { does, x, y, vx, size, seconds } = bee;
  if (does === 'away') return;
  const flies = does !== 'sleeps' && !still;
  const beat = flies ? 0.55 + 0.45 * Math.cos(61 * seconds) : 0.25; // quicker than frames, so it never looks regular
  if (does === 'drinks') drawSoft(canvas, x + 0.03, y + 0.045, 0.09, 0.35, shade);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(BEE * size, BEE * size);
  canvas.rotate(Math.max(-30, Math.min(30, 60 * vx)), 0, 0);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(0.4 * side, -0.62);
    canvas.scale(side, 1);
    canvas.rotate(14 - 50 * beat, 0, 0);
    drawStamp(canvas, wing, 0.8, 0, 0.95, over);
    canvas.restore();
  }
  drawStamp(canvas, body, 0, 0, 1, over);
  canvas.restore();
}

/** From the outermost petal of the bud to the one in front. */
const BUD = [4, 3, 5, 2, 6, 1, 7, 0];

/** A closed horn is a bud: all petals stand up before its mouth. They rise, and turn each to its place behind it. */
function drawHorn(canvas: SkCanvas, bloom: Bloom, art: BloomArt, open: number) {
  'worklet';
  const { horn, air, weight, still } = bloom;
  const { mouth, inside, glow } = art;
  canvas.save();
  canvas.translate(FLOWER.x, FLOWER.y);
  if (!still) canvas.scale(1 - 0.03 * weight, 1 + 0.05 * weight); // a deep tone hangs heavy in the petals
  for (const at of BUD) if (horn[at].open >= 0.5) drawPetal(canvas, at, horn[at].open, art);
  drawStamp(canvas, mouth, 0, 0, FLOWER.mouth * lerp(0.72, 1, clamp(2.5 * open, 0, 1)), inside); // the bell widens with the first petals
  drawSoft(canvas, 0.025, 0.03, 0.1, 0.3 * air, glow);
  drawMotes(canvas, bloom, art);
  if (bloom.bee.does !== 'leaves') drawBee(canvas, bloom, art);
  for (const at of BUD) if (horn[at].open < 0.5) drawPetal(canvas, at, horn[at].open, art);
  if (bloom.bee.does === 'leaves') drawBee(canvas, bloom, art);
  canvas.restore();
}

export function drawBloom(canvas: SkCanvas, bloom: Bloom, _: PlayArea, art: BloomArt) {
  'worklet';
  const { x, y, width } = bloom.place;
  const { over } = art;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(width, width);
  if (bloom.quiet > 0.12 && bloom.quiet < 0.2) {
    // What a phone draws for the first time holds it up. So a note is drawn before the first touch, behind the cloth.
    drawPetal(canvas, 1, 0.7, art);
    over.setAlphaf(0.5);
    drawStamp(canvas, art.loose, 0, 0, 0.04, over, 40);
    drawStamp(canvas, art.tail.high, 0, 0, 0.3, over, 40);
    drawSoft(canvas, 0, 0, 0.1, 0.5, art.flare);
  }
  canvas.restore();
  over.setAlphaf(1);
  drawStill(canvas, art.cloth, over);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(width, width);
  let open = 0;
  for (const petal of bloom.horn) open += petal.open / PETALS.count;
  drawSoft(canvas, FLOWER.x + 0.12, FLOWER.y + 0.1, 0.28 + 0.24 * open, 0.3, art.shade);
  drawStill(canvas, art.gramophone, over);
  if (bloom.weight > 0) {
    art.dusk.setAlphaf(0.3 * bloom.weight);
    canvas.drawPaint(art.dusk);
  }
  drawRecord(canvas, bloom, art, open);
  drawStill(canvas, art.arm, over);
  drawNeedle(canvas, bloom, art);
  drawHorn(canvas, bloom, art, open);
  canvas.restore();
}
