import {
  AlphaType,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkMatrix,
  type SkPaint,
  type SkRect,
  type SkRRect,
  type SkRSXform,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import { turfPaint } from '../../shared/turf/paint';
import { shapeOf } from './gardens';
import { ANIMAL, CHICK, HEDGEHOG, HEN, LAWN, MOWER, POST, RISE, SHEEP, TUFT } from './looks';
import { riseOf } from './sim';
import { drawVillage, LOT, outlineOf } from './village';
import { BITS, COLS, copiedFrom, type Kept, MOWN, NEST, type Place, ROWS, SEEDS, STAYS, TUFTS, type World } from './world';

/** A row of tall grass, put together anew when it has changed. */
type Row = { sprites: SkHostRect[]; places: SkRSXform[]; changes: number };

/** Somebody from all sides, clockwise from one who goes to the right. */
type Turned = { image: SkImage; turns: SkRect[]; place: SkRect };

type Flying = { image: SkImage; whole: SkHostRect; batch: Batch };

export type LawnArt = {
  near: Still;
  far: Still;
  outline: SkRRect;
  ground: SkPaint;
  cells: SkMatrix;
  painted: number;
  turf: SkPaint;
  tufts: SkImage;
  kinds: SkHostRect[];
  rows: Row[];
  pool: SkRSXform[];
  mower: Turned;
  sheep: Turned;
  animals: Turned;
  egg: Still;
  daisy: Still;
  /** What grows next door where seeds came down. */
  yellow: Still;
  post: Still;
  bits: Flying;
  seeds: Flying;
  shade: Soft;
  steel: SkPaint[];
  grip: SkPaint[];
  rope: SkPaint[];
  plain: SkPaint;
};

/** When the view has risen, the window shows ours and half of those beside it. */
const WIDE = 1.6 * LOT.width;

const paintBit = () =>
  paintStill(
    [-6, -6, 12, 12],
    (canvas) => {
      canvas.drawLine(-4, 2.4, 4, -0.6, line('#3F7F2C', 2.8));
      canvas.drawLine(-4, 1.8, 4, -1.2, line('#9CCB5B', 1.9));
      canvas.drawLine(-2.4, -2, 2.6, -3.4, line('#3F7F2C', 2.2));
      canvas.drawLine(-2.4, -2.4, 2.6, -3.8, line('#B7DD77', 1.3));
    },
    4,
  );

/** A parachute that carries one seed. */
const paintSeed = () =>
  paintStill(
    [-6, -6, 12, 12],
    (canvas) => {
      canvas.drawLine(0, -1, 0.6, 5, line('#8A7350', 0.7));
      for (let i = 0; i < 9; i++) canvas.drawLine(0, 0, (i - 4) * 1.15, -4.6 + 0.16 * (i - 4) ** 2, line('#FFFFFF', 0.7));
    },
    4,
  );
const flying = ({ image }: Still, count: number): Flying => ({
  image,
  whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
  batch: newBatch(count),
});

const cut = (count: number, across: number, { width, height, detail }: { width: number; height: number; detail: number }) =>
  Array.from({ length: count }, (_, i) =>
    Skia.XYWHRect((i % across) * width * detail, Math.floor(i / across) * height * detail, width * detail, height * detail),
  );
const box = ({ x, y, width, height }: { x: number; y: number; width: number; height: number }) => Skia.XYWHRect(x, y, width, height);

const NAMES = [
  'lawn-mower-turns',
  'lawn-tufts',
  'lawn-animals',
  'lawn-sheep',
  'lawn-post',
  'lawn-house',
  'lawn-tree',
  'turf-short',
] as const;

const EGG = (canvas: SkCanvas) => {
  canvas.drawOval(oval(2, 3, 9, 5), fill('#123016', 0.5, 2));
  canvas.drawOval(oval(0, -3, 8, 9), around([-3, -7], 14, evenly(['#FFFDF4', '#F1E2C6', '#C9AE88'])));
};

/** A daisy on its stem, held from below. */
const DAISY = (canvas: SkCanvas) => {
  canvas.drawLine(0, 0, 3, 40, line('#2F6E28', 4));
  canvas.drawLine(-0.6, 0, 2.4, 40, line('#86BF52', 1.8));
  canvas.drawCircle(1.5, 3, 12, fill('#123016', 0.35, 2.5));
  for (let i = 0; i < 13; i++) {
    canvas.save();
    canvas.rotate((360 / 13) * i, 0, 0);
    canvas.drawOval(oval(0, -8.6, 2.7, 5.6), fill(i % 2 ? '#FFFFFF' : '#E9EFF2'));
    canvas.restore();
  }
  canvas.drawCircle(0, 0, 4.6, around([-1.5, -2], 7, evenly(['#FFE27A', '#F8BC2E', '#C9821A'])));
};

const YELLOW = (canvas: SkCanvas) => {
  for (let i = 0; i < 230; i++) {
    const [x, y] = [(hash01(i) - 0.5) * (LAWN.width - 30), (hash01(i + 0.5) - 0.5) * (LAWN.height - 30)];
    canvas.drawCircle(x + 1, y + 2, 6, fill('#173F1C', 0.3, 1.5));
    canvas.drawCircle(x, y, 6.6, fill(i % 3 ? '#FFD23F' : '#F7B92C'));
    canvas.drawCircle(x - 1, y - 1, 2.8, fill('#FFE98A'));
  }
};

export async function paintLawn(place: Place, { dark, area }: Looks, kept: Kept, round: number): Promise<LawnArt> {
  const shape = shapeOf(round);
  const copied = copiedFrom(kept, dayKey());
  const [mower, tufts, animals, sheep, post, house, tree, turf] = await Promise.all(NAMES.map((name) => loadImage(artPictures[name])));
  const { width, height } = area;
  const { x, y, scale } = place;
  const high = (WIDE * height) / width;
  const village = (view: readonly [number, number]) => (canvas: SkCanvas) =>
    drawVillage(canvas, shape, round, dark, house, tree, copied, view);
  const cells = Skia.Matrix();
  cells.translate(-LAWN.width / 2, -LAWN.height / 2);
  cells.scale(LAWN.cell, LAWN.cell);
  const art: LawnArt = {
    near: paintStill(
      [-x / scale, -y / scale, width / scale, height / scale],
      village([width / 2 / scale, height / 2 / scale + 20]),
      2 * scale,
    ),
    far: paintStill([-WIDE / 2, -0.52 * high, WIDE, 1.04 * high], village([WIDE / 2, 0.52 * high]), (2 * width) / WIDE),
    outline: outlineOf(shape),
    ground: newPaint(),
    cells,
    painted: -1,
    turf: turfPaint(turf),
    tufts,
    kinds: cut(TUFT.kinds, TUFT.kinds, TUFT),
    rows: Array.from({ length: ROWS }, () => ({ sprites: [], places: [], changes: -1 })),
    pool: Array.from({ length: TUFTS }, () => Skia.RSXform(1, 0, 0, 0)),
    mower: { image: mower, turns: cut(MOWER.turns, MOWER.across, MOWER), place: box(MOWER) },
    sheep: { image: sheep, turns: cut(SHEEP.turns, SHEEP.across, SHEEP), place: box(SHEEP) },
    animals: { image: animals, turns: cut(3 * ANIMAL.turns, ANIMAL.across, ANIMAL), place: box(ANIMAL) },
    egg: paintStill([-14, -16, 28, 28], EGG, 3),
    daisy: paintStill([-18, -18, 38, 62], DAISY, 3),
    yellow: paintStill([-LAWN.width / 2, -LAWN.height / 2, LAWN.width, LAWN.height], YELLOW, 1),
    post: stillOf(post, [POST.x, POST.y, POST.width, POST.height]),
    bits: flying(paintBit(), BITS),
    seeds: flying(paintSeed(), SEEDS),
    shade: newSoft('#123016', 50),
    steel: [line('#5B6360', 4.6), line('#C3CBC9', 3.2), line('#FFFFFF', 1.1, 0.9)],
    grip: [line('#1D1F19', 7.6), line('#3A3C33', 5.4), line('#8D9082', 1.3, 0.8)],
    rope: [line('#123016', 3, 0.3), line('#B99A63', 2.6), line('#F6E6BC', 1.2)],
    plain: newPaint(),
  };
  house.dispose();
  tree.dispose();
  return art;
}

/** The ground as it is mown, a pixel for each cell, smoothed as it is enlarged. */
function refresh(art: LawnArt, { shades, painted }: World) {
  'worklet';
  art.painted = painted;
  const data = Skia.Data.fromBytes(shades);
  const format = { width: LAWN.cols, height: LAWN.rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, data, 4 * LAWN.cols);
  data.dispose();
  if (!image) return;
  const shader = image.makeShaderCubic(TileMode.Clamp, TileMode.Clamp, 1, 0, art.cells);
  art.ground.setShader(shader);
  shader.dispose();
  image.dispose();
}

function gather(row: number, { state, lean, x, y, changes, kind, blown }: World, { rows, pool, kinds }: LawnArt) {
  'worklet';
  const one = rows[row];
  one.changes = changes[row];
  one.sprites.length = 0;
  one.places.length = 0;
  const [px, py] = [-TUFT.x * TUFT.detail, -TUFT.y * TUFT.detail];
  for (let i = row * COLS; i < (row + 1) * COLS; i++) {
    if (state[i] === MOWN) continue;
    const own = hash01(i + 0.25);
    const size = (1.06 + 0.26 * own) / TUFT.detail;
    const turn = lean[i] + 0.22 * (own - 0.5);
    const [c, s] = [size * Math.cos(turn), size * Math.sin(turn)];
    pool[i].set(c, s, x[i] - c * px + s * py, y[i] + 3 - s * px - c * py);
    one.places.push(pool[i]);
    // lighter and darker, as if a wind had gone over it
    const wave = 3 + 2.2 * Math.sin(0.021 * x[i] + 0.034 * y[i]) + 1.3 * Math.sin(0.047 * x[i] - 0.03 * y[i]) + 2 * (own - 0.5);
    // flowers stand in patches
    const blooms = state[i] !== STAYS && Math.sin(0.03 * x[i] + 1.7) * Math.cos(0.024 * y[i]) > 0.35 && own > 0.66;
    if (kind === 'clocks' && own > 0.48 && !blown[i]) one.sprites.push(kinds[8]);
    else one.sprites.push(kinds[blooms ? 6 + (x[i] > 0 ? 1 : 0) : clamp(Math.floor(wave), 0, 5)]);
  }
}

function drawHandle(canvas: SkCanvas, { mower, time }: World, { steel, grip }: LawnArt) {
  'worklet';
  const [cos, sin] = [Math.cos(mower.angle), Math.sin(mower.angle)];
  // it trembles with the motor, and comes up when the mower strains
  const high = 44 + (mower.pace > 1 || mower.strain ? 0.8 * Math.sin(80 * time) : 0) + 7 * mower.strain;
  for (const paint of steel)
    for (const side of [-11, 11])
      canvas.drawLine(
        mower.x - 19 * cos - side * sin,
        mower.y - 19 * sin + side * cos - 8,
        mower.x - 47 * cos - 1.1 * side * sin,
        mower.y - 47 * sin + 1.1 * side * cos - RISE * high,
        paint,
      );
  for (let i = 0; i < 3; i++) {
    const up = RISE * high + (i === 2 ? 1.6 : 0);
    const [x, y] = [mower.x - 47 * cos, mower.y - 47 * sin - up];
    canvas.drawLine(x - 14 * sin, y + 14 * cos, x + 14 * sin, y - 14 * cos, grip[i]);
  }
}

/** One of its pictures, turned by what that is short of its way. `from` is the first of them. */
function drawTurned(
  canvas: SkCanvas,
  { image, turns, place }: Turned,
  from: number,
  all: number,
  x: number,
  y: number,
  angle: number,
  paint: SkPaint,
) {
  'worklet';
  const part = (2 * Math.PI) / all;
  const nth = Math.round(angle / part);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(((angle - nth * part) * 180) / Math.PI, 0, 0);
  canvas.drawImageRectOptions(image, turns[from + (((nth % all) + all) % all)], place, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

function drawMower(canvas: SkCanvas, world: World, art: LawnArt) {
  'worklet';
  const { mower, time, kind } = world;
  drawSoft(canvas, mower.x + 7, mower.y + 7, 46, 0.62, art.shade);
  if (kind === 'sheep') {
    // she rocks as she walks, and looks for a daisy
    const rocks = mower.pace > 1 ? 0.05 * Math.sin(9 * time) : 0;
    drawTurned(canvas, art.sheep, 0, SHEEP.turns, mower.x, mower.y - Math.abs(30 * rocks), mower.angle + rocks, art.plain);
    return;
  }
  const behind = Math.sin(mower.angle) > 0.2;
  if (behind) drawHandle(canvas, world, art);
  const runs = mower.pace > 1 || mower.strain > 0;
  const trembles = runs ? 0.5 * Math.sin(80 * time) * (1 + 2 * mower.load) - 2.2 * mower.strain * Math.abs(Math.sin(13 * time)) : 0;
  drawTurned(canvas, art.mower, 0, MOWER.turns, mower.x, mower.y + trembles, mower.angle, art.plain);
  if (!behind) drawHandle(canvas, world, art);
}

function drawAnimal(canvas: SkCanvas, who: number, x: number, y: number, angle: number, { animals, shade, plain }: LawnArt) {
  'worklet';
  drawSoft(canvas, x + 3, y + 2, who === CHICK ? 13 : 25, 0.5, shade);
  drawTurned(canvas, animals, who * ANIMAL.turns, ANIMAL.turns, x, y, angle, plain);
}

/** Whoever and whatever stands between two rows of grass. */
function drawBetween(canvas: SkCanvas, world: World, art: LawnArt, from: number, to: number) {
  'worklet';
  const { mower, guest, chick, kind, rope } = world;
  const within = (y: number) => {
    'worklet';
    return y > from && y <= to;
  };
  if (rope && within(2)) drawStamp(canvas, art.post, 0, 0, 1, art.plain);
  if (kind === 'hen' && within(NEST.y)) drawStamp(canvas, art.egg, NEST.x, NEST.y, 1, art.plain);
  // awake, somebody small looks over the grass before him
  if (guest.does !== 'gone' && within(guest.y + (guest.does === 'sleeps' ? 0 : 15))) {
    const nods = guest.does === 'looks' ? 0.2 * Math.sin(Math.min(1, guest.since / 0.35) * Math.PI) : 0;
    const steps = guest.does === 'walks' ? 0.08 * Math.sin(16 * guest.since) : 0;
    drawAnimal(canvas, kind === 'hen' ? HEN : HEDGEHOG, guest.x, guest.y, guest.angle + nods + steps, art);
  }
  if (chick && within(chick.y)) drawAnimal(canvas, CHICK, chick.x, chick.y - 4 * Math.abs(Math.sin(0.16 * chick.hops)), chick.angle, art);
  if (within(mower.y + 5)) drawMower(canvas, world, art);
}

function drawBits(canvas: SkCanvas, { bits }: World, { bits: { image, whole, batch }, plain }: LawnArt) {
  'worklet';
  const half = whole.width / 2;
  for (let at = 0; at < bits.length; at += 8)
    if (bits[at + 7] > 0)
      put(
        batch,
        whole,
        (0.9 * smoothstep(0, 0.5, bits[at + 7]) * 12) / whole.width,
        bits[at + 6],
        half,
        half,
        bits[at],
        bits[at + 1] - bits[at + 2],
      );
  flush(canvas, image, batch, plain);
}

function drawSeeds(canvas: SkCanvas, { seeds, time }: World, { seeds: { image, whole, batch }, plain }: LawnArt) {
  'worklet';
  const half = whole.width / 2;
  for (let at = 0; at < seeds.length; at += 5) {
    const age = seeds[at + 3];
    if (age <= 0) continue;
    const own = seeds[at + 4];
    const size = (1 + 0.006 * seeds[at + 2]) * smoothstep(0, 0.3, age) * 12;
    put(batch, whole, size / whole.width, 0.4 * Math.sin(2 * time + 6 * own), half, half, seeds[at], seeds[at + 1] - seeds[at + 2]);
  }
  flush(canvas, image, batch, plain);
}

/** From the post to the near side of the mower, slack or taut. */
function drawRope(canvas: SkCanvas, { mower, rope }: World, { rope: paints }: LawnArt) {
  'worklet';
  if (!rope) return;
  const slack = 9 * (1 - rope.taut);
  for (let i = 0; i < 3; i++) {
    const down = i ? 0 : 9;
    let [fromX, fromY] = [0, -16 + down];
    for (let n = 1; n <= 6; n++) {
      const k = n / 6;
      const x = lerp(0, mower.x, k);
      const y = lerp(-16, mower.y - 9, k) + slack * Math.sin(Math.PI * k) + down;
      canvas.drawLine(fromX, fromY, x, y, paints[i]);
      [fromX, fromY] = [x, y];
    }
  }
}

export function drawLawn(canvas: SkCanvas, world: World, _area: unknown, art: LawnArt) {
  'worklet';
  const { place, changes } = world;
  const { plain, rows } = art;
  const rise = riseOf(world);
  const scale = place.scale * (place.width / WIDE / place.scale) ** rise;
  canvas.save();
  canvas.translate(lerp(place.x, place.width / 2, rise), lerp(place.y, 0.5 * place.height, rise));
  canvas.scale(scale, scale);
  const near = clamp(1 - 3 * rise, 0, 1);
  plain.setAlphaf(1);
  if (near < 1) drawStill(canvas, art.far, plain);
  plain.setAlphaf(near);
  if (near > 0) drawStill(canvas, art.near, plain);
  plain.setAlphaf(1);
  if (art.painted !== world.painted) refresh(art, world);
  canvas.drawRRect(art.outline, art.ground);
  art.turf.setAlphaf(1 - 0.6 * rise);
  canvas.drawRRect(art.outline, art.turf);
  if (rise > 0 && world.flown > 12) {
    plain.setAlphaf(smoothstep(0.7, 1, rise) * clamp(world.flown / 90, 0.35, 1));
    drawStamp(canvas, art.yellow, LOT.width, 0, 1, plain);
    plain.setAlphaf(1);
  }
  let before = -1e4;
  for (let row = 0; row < ROWS; row++) {
    const y = ((row + 0.5) / ROWS - 0.5) * LAWN.height;
    drawBetween(canvas, world, art, before, y);
    before = y;
    if (rows[row].changes !== changes[row]) gather(row, world, art);
    if (rows[row].places.length) canvas.drawAtlas(art.tufts, rows[row].sprites, rows[row].places, plain, undefined, undefined, SMOOTH);
  }
  drawBetween(canvas, world, art, before, 1e4);
  drawRope(canvas, world, art);
  drawBits(canvas, world, art);
  const { hand, time } = world;
  if (world.kind === 'sheep' && (hand.down || hand.goes) && world.phase === 'mowing')
    drawStamp(canvas, art.daisy, hand.x, hand.y, 1, plain, 5 * Math.sin(3 * time));
  if (world.kind === 'clocks') drawSeeds(canvas, world, art);
  canvas.restore();
}

export function freeLawn({ near, far, ground, turf, tufts, mower, sheep, animals, egg, daisy, yellow, post, bits, seeds, shade }: LawnArt) {
  'worklet';
  for (const { image } of [near, far, mower, sheep, animals, egg, daisy, yellow, post, bits, seeds, shade.spot]) image.dispose();
  tufts.dispose();
  ground.dispose();
  turf.dispose();
}
