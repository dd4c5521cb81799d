import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import { drawLaid, type Laid, lay, newLaid, show } from '../../shared/atlas/laid';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import { BIRD, cutBirds } from '../../shared/birds/sheet';
import type { Looks } from '../../shared/stage/useToy';
import { BLADE, LEAF, LEAN, LUMP, POT, ROSETTE, SHEARS, SHOOT, TUFT } from './looks';
import { shapeOf } from './pots';
import { paintRoom, paintString, SMALL } from './room';
import { isName, type Name, SHAPES } from './shapes';
import { ABOVE, LEAVES } from './sim';
import { FALLEN, type Kept, look, newHedge, type Place, STANDING, seatOf, shelfOf, type World, wildAmong } from './world';
import { tipOf } from './young';

export type HedgeArt = {
  room: Still;
  shelf: number;
  /** Those that are done, as they stand there: round, and as they have sprouted. */
  standing: { round: Still; wild?: Still }[];
  string: Still;
  pot: Still;
  shears: { image: SkImage; halves: SkRect[]; place: SkRect };
  tufts: Tints;
  birds: SkImage;
  bird: SkRect[];
  young: SkRect[];
  stem: SkPaint[];
  core: SkPaint;
  hollow: Still;
  shade: Soft;
  plain: SkPaint;
  grown: Grown;
};

const MOST = 1700;
const LAYERS = 48;
/** Half as deep as the deepest bush. */
const DEEP = 130;

const NAMES = ['hedge-tufts', 'hedge-pot', 'hedge-shears', 'kenken-birds'] as const;

/** How a bush was drawn the last time. */
type Grown = { laid: Laid; size: Float32Array; bend: Float32Array; yaw: number; shape?: Name; first: Int16Array; next: Int16Array };

const newGrown = (): Grown => ({
  laid: newLaid(TUFT, MOST),
  size: new Float32Array(MOST).fill(Number.NaN),
  bend: new Float32Array(MOST),
  yaw: Number.NaN,
  first: new Int16Array(LAYERS),
  next: new Int16Array(MOST),
});

/** Near ones last. */
function sortOut({ sz, count }: World, { first, next }: Grown) {
  'worklet';
  first.fill(-1);
  for (let i = count - 1; i >= 0; i--) {
    const layer = clamp(Math.floor(((sz[i] + DEEP) / (2 * DEEP)) * LAYERS), 0, LAYERS - 1);
    next[i] = first[layer];
    first[layer] = i;
  }
}

/** A lump with the light that falls on its side of the bush, or a shoot that stands out from there. */
function layTuft({ lumps, nx, ny, nz, sx, sy, sz, size, bend, yaw }: World, i: number, laid: Laid) {
  'worklet';
  const [c, s] = [Math.cos(yaw), Math.sin(yaw)];
  const [outX, outY, outZ] = [nx[i] * c + nz[i] * s, ny[i], nz[i] * c - nx[i] * s];
  const lit = clamp(0.6 - 0.3 * outX - 0.36 * outY + 0.22 * outZ, 0.42, 1);
  if (i < lumps) {
    const grows = size[i] * (0.9 + 0.16 * ((i * 7) % 5) * 0.25);
    return lay(laid, i, LUMP + (i % 3), sx[i], sy[i], grows, 0, lit * 0.98, lit, lit * 0.96);
  }
  const light = clamp(0.3 + lit, 0.55, 1) * (sz[i] < -20 ? 0.78 : 1);
  if (outZ > 0.74) {
    const aside = 9 * outX + 8 * bend[i];
    return lay(laid, i, ROSETTE + (i % 2), sx[i] + aside, sy[i] + 9 * outY, 1.14 * size[i], i + bend[i], light, light, light);
  }
  // shoots reach for the light
  const turn = Math.atan2(outX, -(outY - 0.3)) + bend[i] + 0.24 * (((i * 13) % 7) / 3 - 1);
  const long = size[i] * (1.12 - 0.34 * Math.max(0, outZ));
  lay(laid, i, SHOOT + (i % 3), sx[i] + 3 * outX, sy[i] + 3 * outY, long, turn, light, light, light);
}

/** Shows what grows in some layers, and places anew what has changed. */
function showLayers(world: World, grown: Grown, from: number, to: number) {
  'worklet';
  const { size, bend, sz, lumps } = world;
  const { first, next, laid } = grown;
  for (let layer = from; layer < to; layer++)
    for (let i = first[layer]; i >= 0; i = next[i]) {
      if (size[i] === 0 || (i < lumps && sz[i] < -34)) continue;
      if (size[i] !== grown.size[i] || bend[i] !== grown.bend[i]) {
        layTuft(world, i, laid);
        grown.size[i] = size[i];
        grown.bend[i] = bend[i];
      }
      show(laid, i);
    }
}

function drawCore(canvas: SkCanvas, shape: Name, yaw: number, core: SkPaint) {
  'worklet';
  const [c, s] = [Math.cos(yaw), Math.sin(yaw)];
  for (const [x, y, z, rx, ry, rz] of SHAPES[shape]) {
    const [wide, deep] = [Math.hypot(rx * c, rz * s), Math.hypot(rz * c, rx * s)];
    const high = Math.hypot(ry, LEAN * deep);
    const [cx, cy] = [x * c + z * s, y + LEAN * (z * c - x * s)];
    canvas.drawOval({ x: cx - 0.95 * wide, y: cy - 0.95 * high, width: 1.9 * wide, height: 1.9 * high }, core);
  }
}

/** The bush: what is behind, its dark inside, and what is before. */
function drawBush(canvas: SkCanvas, world: World, { grown, tufts, core }: Pick<HedgeArt, 'grown' | 'tufts' | 'core'>) {
  'worklet';
  const { kind, phase, since, yaw, shape } = world;
  if (grown.yaw !== yaw || grown.shape !== shape) {
    grown.yaw = yaw;
    grown.shape = shape;
    grown.size.fill(-1);
    sortOut(world, grown);
  }
  const middle = Math.floor(LAYERS * 0.42);
  showLayers(world, grown, 0, middle);
  drawLaid(canvas, grown.laid, tufts.dots.image);
  // a young one is still empty
  const full = kind !== 'young' || (phase !== 'front' && phase !== 'fills');
  const fills = full ? 1 : phase === 'fills' ? smoothstep(1, 2.6, since) : 0;
  core.setAlphaf(fills);
  if (fills > 0) drawCore(canvas, shape, yaw, core);
  showLayers(world, grown, middle, LAYERS);
  drawLaid(canvas, grown.laid, tufts.dots.image);
}

/** One that is done, as small as it stands on the shelf. */
function paintSmall(shape: Name, wild: boolean, place: Place, art: Pick<HedgeArt, 'tufts' | 'core' | 'pot' | 'plain'>) {
  const world = newHedge(1, place, shape);
  // after a night it has a fringe, and a beard
  const { lumps, count, size, py } = world;
  const top = Math.min(...py);
  for (let i = lumps; i < count; i++) if (!wild || (py[i] > top + 44 && hash01(i) < 0.72)) size[i] = 0;
  look(world);
  return paintStill(
    [-180, -440, 360, 460],
    (canvas) => {
      drawStill(canvas, art.pot, art.plain);
      drawBush(canvas, world, { ...art, grown: newGrown() });
    },
    SMALL * 4,
  );
}

/** Dark behind, and a bed of straw. */
const paintHollow = () =>
  paintStill(
    [-28, -26, 56, 52],
    (canvas) => {
      canvas.drawOval(oval(0, -1, 24, 21), fill('#123F26', 0.9, 2.5));
      canvas.drawOval(
        oval(0, -2, 21, 18.5),
        around([2, 4], 24, [
          [0, '#0B2315'],
          [0.6, '#0E2C1B'],
          [1, '#1B4D30'],
        ]),
      );
      for (let i = 0; i < 34; i++) {
        const [from, to] = [3.3 * hash01(i) - 0.1, 3.3 * hash01(i + 0.5) - 0.1];
        const wide = 16 + 4 * hash01(i + 0.2);
        canvas.drawLine(
          wide * Math.cos(from),
          2 + 0.72 * wide * Math.sin(from),
          wide * Math.cos(to),
          3 + 0.72 * wide * Math.sin(to),
          line(['#C79A56', '#E6C27E', '#93693A'][i % 3], 1.1),
        );
      }
    },
    3,
  );

export async function paintHedge(place: Place, { dark, area }: Looks, kept: Kept, round: number): Promise<HedgeArt> {
  const shape = shapeOf(round);
  const done = kept.done.filter(isName).slice(-STANDING);
  const wild = wildAmong(kept, dayKey());
  const [sheet, pot, shears, birds] = await Promise.all(NAMES.map((name) => loadImage(artPictures[name])));
  const [w, h] = [SHEARS.width * SHEARS.detail, SHEARS.height * SHEARS.detail];
  const shared = {
    pot: stillOf(pot, [POT.x, POT.y, POT.width, POT.height]),
    tufts: newTints([TUFT.x, TUFT.y, TUFT.width, TUFT.height], TUFT.kinds, 2 * FALLEN, TUFT.detail, sheet),
    core: fill('#1F5A38'),
    plain: newPaint(),
  };
  return {
    ...shared,
    grown: newGrown(),
    room: paintRoom(area, place, dark),
    shelf: shelfOf(place),
    standing: done.map((one, n) => ({
      round: paintSmall(one, false, place, shared),
      wild: wild[n] ? paintSmall(one, true, place, shared) : undefined,
    })),
    string: paintString(shape),
    shears: {
      image: shears,
      halves: [0, 1].map((i) => Skia.XYWHRect(i * w, 0, w, h)),
      place: Skia.XYWHRect(SHEARS.x, SHEARS.y, SHEARS.width, SHEARS.height),
    },
    birds,
    bird: cutBirds()[0],
    young: cutBirds()[1],
    stem: [line('#1E4A24', 5), line('#6FA653', 3.2), line('#C3E08D', 1, 0.8)],
    hollow: paintHollow(),
    shade: newSoft('#0E3220', 50),
  };
}

/** She looks out of her hollow, with some leaves before her. */
function drawNest(canvas: SkCanvas, { nest, sx, sy, sz, since, phase }: World, { birds, bird, hollow, tufts, plain }: HedgeArt) {
  'worklet';
  if (!nest.seen || sz[nest.at] < 16 || nest.peeps <= 0.02) return;
  const [x, y] = [sx[nest.at], sy[nest.at]];
  drawStamp(canvas, hollow, x, y, 1, plain);
  const up = nest.peeps;
  const size = 44 / BIRD.detail;
  canvas.save();
  canvas.clipRect({ x: x - 30, y: y - 50, width: 60, height: 66 }, 1, true);
  canvas.translate(x, y + 40 - 22 * up);
  canvas.rotate(nest.since < 3 ? 9 * Math.sin(4 * nest.since) : 0, 0, 0);
  const pose = nest.since < 1.4 || since % 4 > 0.2 || phase === 'done' ? 0 : 1;
  canvas.drawImageRectOptions(
    birds,
    bird[pose],
    { x: -BIRD.x * size, y: -BIRD.y * size, width: BIRD.width * size, height: BIRD.height * size },
    FilterMode.Linear,
    MipmapMode.Linear,
    plain,
  );
  canvas.restore();
  for (let i = 0; i < 5; i++) {
    const out = (i - 2) / 2;
    putTint(tufts, LEAF, x + 19 * out, y + 17 - 5 * out * out, 1.3, 1, 1, 1, 1, 0.5 * out - 0.3);
  }
  drawTints(canvas, tufts);
}

function drawFallen(canvas: SkCanvas, { fallen }: World, tufts: Tints) {
  'worklet';
  for (let at = 0; at < fallen.length; at += 8) {
    const kind = fallen[at + 7];
    if (kind === 0) continue;
    const lies = fallen[at + 5] === 0;
    // on the plate they are small and flat
    if (lies) putTint(tufts, LEAF, fallen[at], fallen[at + 1], 0.85 + 0.1 * kind, 1, 1, 1, 1, 0.3 * Math.sin(fallen[at + 4]));
    else putTint(tufts, kind === 4 ? LUMP : SHOOT + kind - 1, fallen[at], fallen[at + 1], 0.8, 1, 0.94, 0.96, 0.94, fallen[at + 4]);
  }
  drawTints(canvas, tufts);
}

function drawShears(canvas: SkCanvas, { shears }: World, { shears: { image, halves, place }, shade, plain }: HedgeArt) {
  'worklet';
  if (shears.out >= 1) return;
  const [dx, dy] = [Math.sin(shears.turn), -Math.cos(shears.turn)];
  drawSoft(canvas, shears.x + 12, shears.y + 16, 52, 0.34 * (1 - shears.out), shade);
  canvas.save();
  canvas.translate(shears.x - BLADE * dx + 230 * shears.out, shears.y - BLADE * dy + 190 * shears.out);
  canvas.rotate((shears.turn * 180) / Math.PI, 0, 0);
  for (const side of [1, 0]) {
    canvas.save();
    canvas.rotate((side ? -1 : 1) * 17 * shears.open, 0, 0);
    canvas.drawImageRectOptions(image, halves[side], place, FilterMode.Linear, MipmapMode.Linear, plain);
    canvas.restore();
  }
  canvas.restore();
}

/** Along the string runs what holds on to it, in leaf; and the tip that one leads comes from the nearest of it, or from the pot. */
function drawShoots(canvas: SkCanvas, world: World, { tufts, stem }: HedgeArt) {
  'worklet';
  const { rim, holds, hand, phase, since } = world;
  const fades = phase === 'fills' ? 1 - smoothstep(0.6, 2, since) : 1;
  if (fades <= 0) return;
  const tip = tipOf(world, ABOVE);
  let [fromX, fromY, near] = [0, -80, hand.down ? Math.hypot(tip.x, tip.y + 80) : 0];
  for (let n = 0; n < rim.length; n++) {
    if (holds[n] === 0) continue;
    const { x, y } = rim[n];
    const before = rim[n - 1];
    if (n > 0 && holds[n - 1] > 0 && Math.hypot(x - before.x, y - before.y) < 24)
      for (const paint of stem) canvas.drawLine(before.x, before.y, x, y, paint);
    const far = hand.down ? Math.hypot(x - tip.x, y - tip.y) : 1e9;
    if (far >= near) continue;
    near = far;
    [fromX, fromY] = [x, y];
  }
  if (hand.down && phase === 'front') {
    const [midX, midY] = [(fromX + tip.x) / 2, (fromY + tip.y) / 2 + 0.16 * near];
    for (const paint of stem) {
      canvas.drawLine(fromX, fromY, midX, midY, paint);
      canvas.drawLine(midX, midY, tip.x, tip.y, paint);
    }
    putTint(tufts, SHOOT, tip.x, tip.y + 6, 1.1, 1, 1, 1, 1, Math.atan2(tip.x - midX, midY - tip.y));
  }
  // what waits to be taken
  else if (phase === 'front') for (let n = -1; n <= 1; n++) putTint(tufts, SHOOT + n + 1, 22 * n, -80, 1.7, 1, 1, 1, 1, 0.5 * n);
  for (let n = 0; n < rim.length; n++)
    if (holds[n] > 0) putTint(tufts, ROSETTE + (n % 2), rim[n].x, rim[n].y, 0.85 * holds[n], fades, 1, 1, 1, n);
  drawTints(canvas, tufts);
}

function drawFledgling(canvas: SkCanvas, { bird, time }: World, { birds, young, plain }: HedgeArt) {
  'worklet';
  if (bird.does === 'away') return;
  const flies = bird.does === 'comes' || bird.does === 'flees' || bird.does === 'leaves';
  const pose = flies && Math.floor(14 * time) % 2 ? 3 : bird.does === 'sits' && time % 3 < 0.16 ? 1 : 0;
  const size = 30 / BIRD.detail;
  // out of breath, he heaves
  const breath = bird.does === 'sits' ? 1 + 0.06 * Math.sin(17 * time) * Math.max(0, 1 - bird.calm / 2.6) : 1;
  canvas.save();
  canvas.translate(bird.x, bird.y);
  canvas.scale(1, breath);
  canvas.drawImageRectOptions(
    birds,
    young[pose],
    { x: -BIRD.x * size, y: -BIRD.y * size, width: BIRD.width * size, height: BIRD.height * size },
    FilterMode.Linear,
    MipmapMode.Linear,
    plain,
  );
  canvas.restore();
}

export function drawHedge(canvas: SkCanvas, world: World, _area: unknown, art: HedgeArt) {
  'worklet';
  const { place, phase, since, string, yaw, wild, kind } = world;
  const { plain, standing, shelf } = art;
  plain.setAlphaf(1);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.room, plain);
  for (let n = 0; n < standing.length; n++)
    drawStamp(canvas, (wild[n] && standing[n].wild) || standing[n].round, seatOf(n), shelf, SMALL, plain);
  const goes = phase === 'away' ? 1 : phase === 'leaves' ? smoothstep(0, 1, since / LEAVES) : 0;
  canvas.save();
  canvas.translate(seatOf(standing.length) * goes, lerp(0, shelf, goes) - 34 * Math.sin(Math.PI * goes));
  canvas.scale(lerp(1, SMALL, goes), lerp(1, SMALL, goes));
  drawStill(canvas, art.pot, plain);
  drawBush(canvas, world, art);
  drawNest(canvas, world, art);
  canvas.restore();
  const grows = kind === 'young' && (phase === 'front' || phase === 'fills');
  if (string < 1) {
    const there = phase === 'turns' ? Math.abs(Math.cos(yaw)) : 1;
    plain.setAlphaf((1 - string * string) * there);
    canvas.save();
    canvas.translate(0, -84 * string);
    canvas.scale(Math.cos(yaw) < 0 ? -1 : 1, 1 - string);
    drawStill(canvas, art.string, plain);
    canvas.restore();
    plain.setAlphaf(1);
  }
  if (grows) drawShoots(canvas, world, art);
  drawFallen(canvas, world, art.tufts);
  if (kind !== 'young') drawShears(canvas, world, art);
  if (kind === 'fledgling') drawFledgling(canvas, world, art);
  canvas.restore();
}

/** On another thread, and so with places of its own. */
export const drawKeptHedge = (canvas: SkCanvas, world: World, area: unknown, art: HedgeArt) =>
  drawHedge(canvas, world, area, { ...art, grown: newGrown() });

export function freeHedge({ room, standing, string, pot, shears, hollow, tufts, birds, shade }: HedgeArt) {
  'worklet';
  for (const { image } of [
    room,
    string,
    pot,
    shears,
    hollow,
    shade.spot,
    ...standing.flatMap(({ round, wild }) => (wild ? [round, wild] : [round])),
  ])
    image.dispose();
  tufts.dots.image.dispose();
  birds.dispose();
}
