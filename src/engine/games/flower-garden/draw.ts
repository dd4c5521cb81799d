import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkHostRect, Skia, VertexMode } from '@shopify/react-native-skia';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { newPool, seenIn } from '@/kit/canvas/pool';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import { BAND, CELL, type GardenArt, REACH } from './art';
import { DOOR } from './bee';
import { bloomValues } from './bloom';
import { inkAt } from './genes';
import { type Flower, type Garden, JOINTS, leanIn, poseOf, sizeOf } from './meadow';

const NOTHING = Skia.Color('transparent');

/** How far a head is turned up: a tulip is seen from the side, a daisy looks at us. */
const leanOf = ({ genes }: Flower) => {
  'worklet';
  return 0.3 + 1.05 * genes.cup;
};

const settled = (flower: Flower) => {
  'worklet';
  return flower.ripe && flower.open > 0.995 && Math.abs(flower.opening) < 0.02;
};

/** Once a head is open it is painted, one at each frame. */
function keepHeads(garden: Garden, { effect, petal }: GardenArt) {
  'worklet';
  const { flowers, picked, mole } = garden;
  const flower =
    flowers.find((one) => !one.head && settled(one)) ??
    picked.find(({ head }) => !head) ??
    (mole?.hat && !mole.hat.head ? mole.hat : undefined);
  if (!flower) return;
  garden.pool ??= newPool(CELL, CELL);
  if (!garden.pool) return;
  const canvas = garden.pool.getCanvas();
  canvas.clear(NOTHING);
  const shader = effect.makeShader(bloomValues(flower.genes, 1, leanOf(flower), 0, CELL / 2, CELL / 2, CELL / 2 / REACH, 1, 0));
  petal.setShader(shader);
  canvas.drawRect({ x: 0, y: 0, width: CELL, height: CELL }, petal);
  petal.setShader(null);
  shader.dispose();
  garden.pool.flush();
  flower.head = seenIn(garden.pool, garden.pool.makeImageSnapshot());
}

/** Puts a part of a picture with its middle at a place, `size` wide, turned by so many radians. */
function put(art: GardenArt, dots: Dots, from: SkHostRect, x: number, y: number, size: number, turn: number, pivot = 0) {
  'worklet';
  const at = art.spare.pop();
  if (!at) return;
  const scale = size / from.width;
  const [c, s] = [scale * Math.cos(turn), scale * Math.sin(turn)];
  const [mx, my] = [from.width / 2, from.height * (0.5 + pivot)];
  at.set(c, s, x - c * mx + s * my, y - s * mx - c * my);
  dots.sprites.push(from);
  dots.places.push(at);
}

function flush(canvas: SkCanvas, art: GardenArt, dots: Dots) {
  'worklet';
  drawDots(canvas, dots);
  art.spare.push(...dots.places);
  dots.places.length = 0;
  dots.sprites.length = 0;
  if (dots.shades) dots.shades.length = 0;
}

/** The two edges of a stem, and its leaves. */
function putStem(art: GardenArt, flower: Flower, n: number, crowd: number) {
  'worklet';
  const { pose, points, small, squares } = art;
  const { depth, long, rise, side, genes } = flower;
  poseOf(flower, pose);
  for (let i = 0; i <= JOINTS; i++) {
    const low = Math.max(0, i - 1);
    const high = Math.min(JOINTS, i + 1);
    const [dx, dy] = [pose[2 * high] - pose[2 * low], pose[2 * high + 1] - pose[2 * low + 1]];
    const far = Math.sqrt(dx * dx + dy * dy) || 1;
    const half = depth * (5.9 - (1.8 * i) / JOINTS) * Math.min(1, 0.4 + (long * rise) / 120);
    const at = 2 * (n * (JOINTS + 1) + i);
    points[at].x = pose[2 * i] + (dy / far) * half;
    points[at].y = pose[2 * i + 1] - (dx / far) * half;
    points[at + 1].x = pose[2 * i] - (dy / far) * half;
    points[at + 1].y = pose[2 * i + 1] + (dx / far) * half;
  }
  const leaves = long > 210 ? 3 : long > 90 ? 2 : 1;
  for (let i = 0; i < leaves; i++) {
    const joint = 1 + 2 * i;
    const left = (i % 2 ? -1 : 1) * side < 0;
    const [x, y] = [pose[2 * joint], pose[2 * joint + 1]];
    const up = Math.atan2(pose[2 * joint + 2] - x, y - pose[2 * joint + 3]);
    const size = crowd * depth * (62 - 10 * i) * (0.8 + 0.3 * genes.leaf) * smoothstep(0, 90, long * rise - (joint * long * rise) / JOINTS);
    // leaves hang back when the wind bends the stem
    if (size > 4)
      put(
        art,
        small,
        squares[left ? 'leaf left' : 'leaf'],
        x,
        y,
        size,
        up + (left ? -1 : 1) * (0.85 + 0.16 * i) - 0.35 * flower.bend,
        0.42,
      );
  }
}

function drawLive(canvas: SkCanvas, art: GardenArt, flower: Flower, pixel: number, crowd: number) {
  'worklet';
  const { x, y, turn } = poseOf(flower);
  const open = flower.open;
  const size = crowd * sizeOf(flower) * (flower.ripe ? 1 : smoothstep(10, 120, flower.long) * (0.62 + 0.38 * flower.swell)) * flower.rise;
  const shown = Math.max(0.02, Math.min(1.1, open + 0.16 * flower.swell * (1 - Math.min(1, open))));
  const values = bloomValues(
    flower.genes,
    shown,
    leanOf(flower) * (0.4 + 0.6 * Math.min(1, open)) + 1.25 * (1 - Math.min(1, open)) * 0.6,
    turn,
    x,
    y,
    size,
    pixel,
    0,
  );
  const shader = art.effect.makeShader(values);
  art.live.setShader(shader);
  canvas.drawRect({ x: x - size * REACH, y: y - size * REACH, width: 2 * size * REACH, height: 2 * size * REACH }, art.live);
  art.live.setShader(null);
  shader.dispose();
}

function drawBand(canvas: SkCanvas, garden: Garden, art: GardenArt, from: number, pixel: number, crowd: number) {
  'worklet';
  const { points, small, blooms, squares, cell } = art;
  const to = Math.min(garden.flowers.length, from + BAND);
  for (const point of points) point.x = point.y = 0;
  for (let i = from; i < to; i++) putStem(art, garden.flowers[i], i - from, crowd);
  const stems = Skia.MakeVertices(VertexMode.Triangles, points, art.sides, undefined, art.triangles);
  canvas.drawVertices(stems, BlendMode.Dst, art.stem);
  stems.dispose();
  for (let i = from; i < to; i++) {
    const { x, y, depth } = garden.flowers[i];
    put(art, small, squares.tuft, x, y - 1, 34 * depth, 0);
  }
  flush(canvas, art, small);
  for (let i = from; i < to; i++) {
    const flower = garden.flowers[i];
    if (!flower.head) {
      if (flower.long * flower.rise > 14) drawLive(canvas, art, flower, pixel, crowd);
      continue;
    }
    const { x, y, turn } = poseOf(flower);
    blooms.image = flower.head;
    put(art, blooms, cell, x, y, 2 * REACH * crowd * sizeOf(flower) * (1 + 0.05 * flower.ringing), turn);
    flush(canvas, art, blooms);
  }
}

function drawBee(canvas: SkCanvas, garden: Garden, art: GardenArt) {
  'worklet';
  const { bee, time } = garden;
  if (!bee || bee.home) return;
  const { things, squares, paint } = art;
  paint.setAlphaf(1);
  canvas.save();
  canvas.translate(bee.x, bee.y);
  const sitting = bee.sits > 0;
  if (bee.vx < 0) canvas.scale(-1, 1);
  canvas.rotate(sitting ? 12 : -8 + 0.1 * bee.vy, 0, 0);
  const beat = sitting ? 0.25 + 0.05 * Math.sin(3 * time) : Math.abs(Math.sin(61 * time));
  for (const side of [0, 1]) {
    canvas.save();
    canvas.translate(-3 + 3 * side, -5);
    canvas.rotate((side ? 26 : -18) - 46 * beat, 0, 0);
    canvas.drawImageRectOptions(
      things,
      squares.wing,
      { x: -9, y: -17, width: 18, height: 18 + 2 * side },
      FilterMode.Linear,
      MipmapMode.Linear,
      paint,
    );
    canvas.restore();
    if (!side)
      canvas.drawImageRectOptions(
        things,
        squares.bee,
        { x: -15, y: -15, width: 30, height: 30 },
        FilterMode.Linear,
        MipmapMode.Linear,
        paint,
      );
  }
  canvas.restore();
}

/** He looks out behind his hill, and wears what he took. */
function drawMole(canvas: SkCanvas, { mole }: Garden, art: GardenArt) {
  'worklet';
  if (!mole) return;
  const { x, y, up, hat } = mole;
  canvas.save();
  canvas.translate(x, y);
  canvas.save();
  canvas.clipRect({ x: -60, y: -130, width: 120, height: 136 }, ClipOp.Intersect, true);
  canvas.translate(0, 56 * (1 - up));
  drawStill(canvas, art.mole, art.shade);
  if (hat?.head) {
    const wide = 62;
    const whole = { x: 0, y: 0, width: CELL, height: CELL };
    const place = { x: -wide / 2 + 3, y: -50 - wide / 2, width: wide, height: 0.8 * wide };
    canvas.drawImageRectOptions(hat.head, whole, place, FilterMode.Linear, MipmapMode.Linear, art.paint);
  }
  canvas.restore();
  drawStill(canvas, art.hill, art.shade);
  canvas.restore();
}

/** The picked ones, held together below the lawn: in points of the window. */
export function drawBouquet(canvas: SkCanvas, { picked, place, night }: Garden, art: GardenArt) {
  'worklet';
  // at night it is taken in
  const away = smoothstep(0.6, 0.95, night);
  if (!picked.length || away === 1) return;
  canvas.save();
  canvas.translate(place.width / 2, place.bottom - 20 + 130 * away);
  const count = picked.length;
  for (const heads of [false, true]) {
    for (let n = 0; n < count; n++) {
      const { head } = picked[n];
      const lean = leanIn(count, n);
      const long = 40 + 13 * (n % 3);
      const [x, y] = [long * Math.sin(lean), -long * Math.cos(lean)];
      if (!heads) canvas.drawLine(-8 * Math.sin(lean), 14, x, y, art.stalk);
      else if (head) {
        const whole = { x: 0, y: 0, width: CELL, height: CELL };
        canvas.drawImageRectOptions(
          head,
          whole,
          { x: x - 26, y: y - 26, width: 52, height: 52 },
          FilterMode.Linear,
          MipmapMode.Linear,
          art.paint,
        );
      }
    }
  }
  canvas.drawLine(-6, 1, 6, 1, art.ribbon);
  canvas.restore();
}

const crowdOf = ({ flowers }: Garden) => {
  'worklet';
  return Math.min(1, Math.max(0.6, 1.13 - 0.0105 * flowers.length));
};

export function drawGarden(canvas: SkCanvas, garden: Garden, area: PlayArea, art: GardenArt) {
  'worklet';
  keepHeads(garden, art);
  // the more flowers there are, the smaller are all heads and leaves
  const crowd = crowdOf(garden);
  const { wall, lawn, small, squares, paint, shade, glow, dusk, motes } = art;
  const { place, night, time, bee, flowers } = garden;
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, paint);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, lawn, shade);
  put(art, small, squares.shade, DOOR.x + 16, DOOR.y + 18, 96, 0);
  put(art, small, squares.hive, DOOR.x, DOOR.y - 14, 92, 0);
  for (const flower of flowers) {
    const wide = 0.9 * sizeOf(flower) * Math.min(1, (flower.long * flower.rise) / 100);
    put(art, small, squares.shade, flower.x + 0.42 * wide, flower.y + 0.14 * wide, 1.5 * wide + 12, 0);
  }
  flush(canvas, art, small);
  const pixel = 1 / (place.scale * art.pixels);
  for (let from = 0; from < flowers.length; from += BAND) drawBand(canvas, garden, art, from, pixel, crowd);

  drawMole(canvas, garden, art);
  for (const { x, y, age, ink, size } of garden.motes) {
    const at = art.spare.pop();
    if (!at) break;
    const scale = 0.17 * size;
    at.set(scale, 0, x - 16 * scale, y - 16 * scale);
    motes.places.push(at);
    motes.sprites.push(art.grain);
    motes.shades?.push(Float32Array.of(inkAt(ink, 0), inkAt(ink, 1), inkAt(ink, 2), smoothstep(3.4, 2.2, age)));
  }
  flush(canvas, art, motes);
  canvas.restore();

  if (night > 0.01) {
    dusk.setAlphaf(0.8 * night);
    canvas.drawRect({ x: 0, y: 0, width: area.width, height: area.height }, dusk);
  }
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (night > 0.01) {
    // her door is lit, and the new ones shine in the grass
    const home = bee?.home ? 1 : 0.45;
    drawSoft(canvas, DOOR.x + 4, DOOR.y + 3, 230, 0.62 * night * home, glow);
    drawSoft(canvas, DOOR.x + 4, DOOR.y + 3, 19, 0.95 * night * home, glow);
    for (const flower of flowers) {
      if (flower.genes.glow < 0.5 || flower.open < 0.5) continue;
      const head = poseOf(flower);
      drawSoft(canvas, head.x, head.y, 2.6 * sizeOf(flower), 0.75 * night * (0.85 + 0.15 * Math.sin(1.3 * time + flower.x)), glow);
    }
    for (const { x, y, grown } of garden.sprouts) {
      const breath = 0.8 + 0.2 * Math.sin(1.7 * time + x);
      drawSoft(canvas, x, y - 8, 84, 0.62 * grown * night * breath, glow);
      put(art, small, squares.sprout, x, y, 36 * grown * (1.5 - 0.5 * grown), 0, 0.4);
    }
    flush(canvas, art, small);
    if (bee && !bee.home) drawSoft(canvas, bee.x, bee.y, 70, 0.4 * night, glow);
  }
  drawBee(canvas, garden, art);
  canvas.restore();
  drawBouquet(canvas, garden, art);
}

/** Lets go of what drawing has left in a garden. */
export function clearGarden({ flowers, picked, mole, pool }: Garden) {
  'worklet';
  for (const flower of flowers) flower.head?.dispose();
  for (const flower of picked) flower.head?.dispose();
  mole?.hat?.head?.dispose();
  pool?.dispose();
}
