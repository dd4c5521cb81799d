import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, type Ink, line } from '@/kit/canvas/brush';
import { clamp } from '@/kit/numbers/random';
import { type Crease, type Layer, lyingPoints, type Place, partOf, reachOf } from './layers';
import { layersNow, type Sheet } from './sheet';

/** What a sheet is drawn with. `front` and `back` are seen from above, `side` where a layer ends. */
export type Cloth = {
  front: SkPaint;
  back: SkPaint;
  side: SkPaint;
  /** Between the side and the round of an edge. */
  turn: SkPaint;
  /** The round of an edge, between its light and its dark. */
  round: SkPaint;
  /** Where an edge looks to the light. */
  lit: SkPaint;
  /** How thick one layer is, in points. */
  thick: number;
  /** What is sewn on its front: drawn in the flat cloth's own points, inside the layer. */
  sewn?: (canvas: SkCanvas) => void;
};

/** What all sheets share, made once. */
export type Shades = { near: SkPaint[]; wide: SkPaint; strength: number; bend: SkPaint };

export function newShades(ink: Ink, strength = 1): Shades {
  return {
    near: [line(ink, 7, 0.07 * strength), line(ink, 3.4, 0.11 * strength)],
    wide: fill(ink),
    strength,
    // From the crease on: the round of the bend, its light, and the hollow behind it.
    bend: across(
      [0, 0],
      [1, 0],
      [
        [0, ink, 0.42],
        [0.07, ink, 0.16],
        [0.16, '#FFFFFF', 0.17],
        [0.3, '#FFFFFF', 0.08],
        [0.42, ink, 0.02],
        [0.7, ink, 0.1],
        [1, ink, 0],
      ],
    ),
  };
}

/** How round the corners of a cloth are, in points. */
const ROUND = 9;

/** An edge that turns by less, in radians, goes straight on. */
const STRAIGHT = 0.07;

function pairsOf(points: readonly number[]) {
  'worklet';
  const corners = [];
  for (let i = 0; i < points.length; i += 2) corners.push({ x: points[i], y: points[i + 1] });
  return corners;
}

/** The corners of an outline. Where it hardly turns there is none, so that a paint can round the others. */
function cornersOf(points: readonly number[]) {
  'worklet';
  const all = pairsOf(points);
  let before = all[all.length - 1];
  const corners = all.filter((point, i) => {
    const after = all[(i + 1) % all.length];
    const [ax, ay, bx, by] = [point.x - before.x, point.y - before.y, after.x - point.x, after.y - point.y];
    const turns = Math.abs(ax * by - ay * bx) > STRAIGHT * Math.hypot(ax, ay) * Math.hypot(bx, by);
    if (turns) before = point;
    return turns;
  });
  return corners.length > 2 ? corners : all;
}

function pathOf(points: readonly number[]) {
  'worklet';
  return Skia.PathBuilder.Make().addPoly(cornersOf(points), true).detach();
}

/** No corner of a cloth is sharp. It is rounded here once, as a path effect would do it again for each paint. */
function softPathOf(points: readonly number[], radius: number) {
  'worklet';
  const corners = cornersOf(points);
  const path = Skia.PathBuilder.Make();
  corners.forEach(({ x, y }, i) => {
    const before = corners[(i + corners.length - 1) % corners.length];
    const after = corners[(i + 1) % corners.length];
    const one = Math.min(0.5, radius / Math.max(0.01, Math.hypot(before.x - x, before.y - y)));
    const two = Math.min(0.5, radius / Math.max(0.01, Math.hypot(after.x - x, after.y - y)));
    const [fromX, fromY] = [x + (before.x - x) * one, y + (before.y - y) * one];
    if (i) path.lineTo(fromX, fromY);
    else path.moveTo(fromX, fromY);
    path.quadTo(x, y, x + (after.x - x) * two, y + (after.y - y) * two);
  });
  return path.close().detach();
}

const asMatrix = ([a, b, c, d, e, f]: Place, x: number, y: number) => {
  'worklet';
  return [a, c, e + x, b, d, f + y, 0, 0, 1];
};

/** A soft shadow without a blur: the same shape again and again, each time a little smaller. */
function drawShadow(
  canvas: SkCanvas,
  { points, place }: Layer,
  x: number,
  y: number,
  soft: number,
  /** What is smaller by more than this is hidden below the cloth. */
  hidden: number,
  { wide: paint, strength }: Shades,
) {
  'worklet';
  const steps = Math.round(clamp(soft, 6, 8));
  const path = softPathOf(points, 20);
  paint.setAlphaf((0.6 * strength) / steps);
  const corners = pairsOf(points);
  const [across, down] = [reachOf(corners, 1, 0), reachOf(corners, 0, 1)];
  const [mx, my] = [(across.least + across.most) / 2, (down.least + down.most) / 2];
  canvas.save();
  canvas.concat(asMatrix(place, x, y));
  canvas.translate(mx, my);
  for (let n = 0; n < steps; n++) {
    const grown = soft * (0.9 - (1.8 * n) / (steps - 1));
    const [wide, high] = [1 + (2 * grown) / (across.most - across.least + 1), 1 + (2 * grown) / (down.most - down.least + 1)];
    if (wide <= 0 || high <= 0 || grown < -hidden) break;
    canvas.save();
    canvas.scale(wide, high);
    canvas.translate(-mx, -my);
    canvas.drawPath(path, paint);
    canvas.restore();
  }
  canvas.restore();
  path.dispose();
}

/** How high a flap is carried, in points, and how much of a height one sees from where one stands. */
const HIGH = 30;
const SEEN = 0.42;

/** The bend of a flap, seen from above: `broad` points from the crease on. */
function drawBend(canvas: SkCanvas, top: Layer, crease: Crease, broad: number, high: number, strength: number, { bend }: Shades) {
  'worklet';
  const { nx, ny, far } = crease;
  const band = partOf([top], { nx, ny, far: far - broad }, 1)[0];
  if (!band) return;
  const points: number[] = [];
  for (const { x, y } of lyingPoints(band)) points.push((far - x * nx - y * ny) / broad, x * ny - y * nx);
  const path = pathOf(points);
  canvas.save();
  canvas.concat([-broad * nx, ny, far * nx, -broad * ny, -nx, far * ny - high, 0, 0, 1]);
  bend.setAlphaf(strength);
  canvas.drawPath(path, bend);
  canvas.restore();
  path.dispose();
}

/** Draws layers one over the other; those from `rest` on are `lift` in the air, where 1 is as high as a hand carries them. */
export function drawLayers(
  canvas: SkCanvas,
  layers: readonly Layer[],
  rest: number,
  lift: number,
  crease: Crease | undefined,
  cloth: Cloth,
  shades: Shades,
) {
  'worklet';
  const { thick, front, back, side, turn, round, lit, sewn } = cloth;
  const air = HIGH * lift;
  layers.forEach((layer, i) => {
    const flies = i >= rest && lift > 0;
    const up = i * thick + (flies ? SEEN * air : 0);
    const path = softPathOf(layer.points, ROUND);
    const put = (x: number, y: number, paint: SkPaint) => {
      canvas.save();
      canvas.concat(asMatrix(layer.place, x, y));
      canvas.drawPath(path, paint);
      canvas.restore();
    };
    const lowest = i === 0 || (i === rest && flies);
    if (lowest) {
      const deep = i === 0 ? 3 : 2 + 0.36 * air;
      drawShadow(canvas, layer, 0.6 * deep, deep - i * thick, i === 0 ? 7 : 3 + 0.3 * air, i === 0 ? 4 : 99, shades);
    } else for (const shade of shades.near) put(1, 1.6 - up + thick, shade);
    if (i === rest && flies && crease) {
      // Between what lies and what is lifted one sees the cloth go up.
      const bow = partOf([layer], { ...crease, far: crease.far - 4 - 0.12 * air }, 1)[0];
      const wall = bow && softPathOf(bow.points, ROUND);
      if (wall) {
        for (let high = 0; high < SEEN * air; high += 2.2) {
          canvas.save();
          canvas.concat(asMatrix(layer.place, 0, -i * thick - high));
          canvas.drawPath(wall, layer.back ? back : front);
          side.setAlphaf(0.92 - (0.7 * high) / (SEEN * HIGH));
          canvas.drawPath(wall, side);
          canvas.restore();
        }
        side.setAlphaf(1);
        wall.dispose();
      }
    }
    // The round of its edge: from the shade below to where the light still comes.
    put(0, thick - up, side);
    put(0, 0.72 * thick - up, turn);
    put(0, 0.46 * thick - up, round);
    put(-0.5, -0.6 - up, lit);
    put(0, -up, layer.back ? back : front);
    if (sewn && !layer.back) {
      canvas.save();
      canvas.concat(asMatrix(layer.place, 0, -up));
      canvas.clipPath(path, ClipOp.Intersect, true);
      sewn(canvas);
      canvas.restore();
    }
    path.dispose();
  });
  const top = layers[layers.length - 1];
  if (!crease || lift <= 0.01 || rest >= layers.length) return;
  const { least, most } = reachOf(lyingPoints(top), crease.nx, crease.ny);
  const broad = Math.min(64, most - least);
  drawBend(canvas, top, crease, Math.max(8, broad), (layers.length - 1) * thick + SEEN * air, Math.min(1, 1.4 * lift), shades);
}

export function drawSheet(canvas: SkCanvas, sheet: Sheet, cloth: Cloth, shades: Shades) {
  'worklet';
  const now = layersNow(sheet);
  drawLayers(canvas, now.layers, now.rest, sheet.fold?.lift ?? 0, 'crease' in now ? now.crease : undefined, cloth, shades);
}
