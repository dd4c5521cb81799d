import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, type Ink } from '@/kit/canvas/brush';
import { type Band, drawBand, shadowBand } from './bands';
import { areaOf, type Crease, type Layer, lyingPoints, type Place, type Point, partOf, reachOf } from './layers';
import { layersNow, type Sheet } from './sheet';

/** What a sheet is drawn with. `front` and `back` are seen from above, `side` between what lies and what is lifted. */
export type Cloth = {
  front: SkPaint;
  back: SkPaint;
  side: SkPaint;
  /** The round of its edges. */
  edge: Band;
  /** How thick one layer is, in points. */
  thick: number;
  /** What is sewn on its front: drawn in the flat cloth's own points, inside the layer. */
  sewn?: (canvas: SkCanvas) => void;
};

/** What all sheets share, made once: the shadow of one layer on the next, of all on the table, of a flap in the air, and its bend. */
export type Shades = { near: Band; wide: Band; air: Band; below: SkPaint; bend: SkPaint };

export function newShades(ink: Ink, strength = 1): Shades {
  const below = fill(ink, 0.5 * strength);
  below.setAntiAlias(false); // its soft edge begins where it ends, without a seam
  return {
    near: shadowBand(ink, 0.28 * strength, 'lies'),
    wide: shadowBand(ink, 0.55 * strength, 'lies'),
    air: shadowBand(ink, 0.5 * strength, 'flies'),
    below,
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

/** Corners that are nearer to each other are one, in points: a crease may go through a corner, or just beside it. */
const ONE = 0.4;

function pairsOf(points: readonly number[]) {
  'worklet';
  const corners: Point[] = [];
  let last = { x: points[points.length - 2], y: points[points.length - 1] };
  for (let i = 0; i < points.length; i += 2) {
    const [x, y] = [points[i], points[i + 1]];
    if (Math.abs(x - last.x) + Math.abs(y - last.y) < ONE) continue;
    last = { x, y };
    corners.push(last);
  }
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

function pathOf(points: readonly Point[]) {
  'worklet';
  return Skia.PathBuilder.Make().addPoly(points.slice(), true).detach();
}

/** So much of a short edge is round at each end. Without a straight piece between them a path counts as hollow, and takes far longer. */
const NARROW = 0.46;

/** Where a round corner has its points, between the two edges that it joins; one that hardly turns needs no more than its ends. */
const ARC = [0, 0.22, 0.5, 0.78, 1];
const SLIGHT_ARC = [0, 1];
const SLIGHT = 0.2;

/** The outline of a cloth: no corner of it is sharp. */
function softOutline(points: readonly number[]) {
  'worklet';
  const corners = cornersOf(points);
  const outline: Point[] = [];
  let before = corners[corners.length - 1];
  for (let i = 0; i < corners.length; i++) {
    const corner = corners[i];
    const after = corners[i + 1 < corners.length ? i + 1 : 0];
    const ax = before.x - corner.x;
    const ay = before.y - corner.y;
    const bx = after.x - corner.x;
    const by = after.y - corner.y;
    const [long, next] = [Math.max(0.01, Math.hypot(ax, ay)), Math.max(0.01, Math.hypot(bx, by))];
    const [one, two] = [Math.min(NARROW, ROUND / long), Math.min(NARROW, ROUND / next)];
    const slight = ax * bx + ay * by < 0 && Math.abs(ax * by - ay * bx) < SLIGHT * long * next;
    for (const t of slight ? SLIGHT_ARC : ARC) {
      const from = one * (1 - t) * (1 - t);
      const to = two * t * t;
      outline.push({ x: corner.x + ax * from + bx * to, y: corner.y + ay * from + by * to });
    }
    before = corner;
  }
  return outline;
}

const asMatrix = ([a, b, c, d, e, f]: Place, x: number, y: number) => {
  'worklet';
  return [a, c, e + x, b, d, f + y, 0, 0, 1];
};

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
  for (const { x, y } of lyingPoints(band)) points.push(far - x * nx - y * ny, x * ny - y * nx);
  const path = pathOf(softOutline(points).map(({ x, y }) => ({ x: x / broad, y })));
  canvas.save();
  canvas.concat([-broad * nx, ny, far * nx, -broad * ny, -nx, far * ny - high, 0, 0, 1]);
  bend.setAlphaf(strength);
  canvas.drawPath(path, bend);
  canvas.restore();
  path.dispose();
}

/** What is carried through the air casts one shadow, that of its largest layer. */
function drawShadow(canvas: SkCanvas, flying: readonly Layer[], air: number, up: number, { air: soft, below }: Shades) {
  'worklet';
  const largest = flying.reduce((most, layer) => (Math.abs(areaOf(layer.points)) > Math.abs(areaOf(most.points)) ? layer : most));
  const outline = softOutline(largest.points);
  const path = pathOf(outline);
  const [x, y] = [1.2 + 0.2 * air, 1.4 + 0.3 * air - up];
  canvas.save();
  canvas.concat(asMatrix(largest.place, x, y));
  canvas.drawPath(path, below);
  canvas.restore();
  path.dispose();
  drawBand(canvas, outline, largest, soft, x, y, 2 + 0.2 * air);
}

/** A bend is never quite opaque: it would have to be drawn in another way, which a phone makes ready only when it is first seen. */
const SHEER = 0.99;

/** A strip that is narrower, in points, is not drawn: crooked folds cut many, and they look like threads. */
const STRIP = 5;

function isStrip(points: readonly number[]) {
  'worklet';
  let round = Math.hypot(points[0] - points[points.length - 2], points[1] - points[points.length - 1]);
  for (let i = 2; i < points.length; i += 2) round += Math.hypot(points[i] - points[i - 2], points[i + 1] - points[i - 1]);
  return 2 * Math.abs(areaOf(points)) < STRIP * round;
}

/** Between what lies and what is lifted one sees the cloth go up. */
function drawWall(canvas: SkCanvas, layer: Layer, crease: Crease, air: number, up: number, { front, back, side }: Cloth) {
  'worklet';
  const bow = partOf([layer], { ...crease, far: crease.far - 4 - 0.12 * air }, 1)[0];
  if (!bow) return;
  const wall = pathOf(softOutline(bow.points));
  for (let high = 0; high < SEEN * air; high += 2.2) {
    canvas.save();
    canvas.concat(asMatrix(layer.place, 0, -up - high));
    canvas.drawPath(wall, layer.back ? back : front);
    side.setAlphaf(0.92 - (0.7 * high) / (SEEN * HIGH));
    canvas.drawPath(wall, side);
    canvas.restore();
  }
  side.setAlphaf(1);
  wall.dispose();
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
  const { thick, front, back, edge, sewn } = cloth;
  const air = HIGH * lift;
  layers.forEach((layer, i) => {
    const flies = i >= rest && lift > 0;
    const up = i * thick + (flies ? SEEN * air : 0);
    const outline = softOutline(layer.points);
    const strip = isStrip(layer.points);
    if (i === 0) drawBand(canvas, outline, layer, shades.wide, 1.8, 3.5, 8, 0);
    else if (i === rest && flies) drawShadow(canvas, layers.slice(rest), air, i * thick, shades);
    else if (!strip) drawBand(canvas, outline, layer, shades.near, 1, 1.6 - up + thick, 3.5, -up);
    if (strip) return;
    if (i === rest && flies && crease) drawWall(canvas, layer, crease, air, i * thick, cloth);
    drawBand(canvas, outline, layer, edge, 0, -up);
    const path = pathOf(outline);
    canvas.save();
    canvas.concat(asMatrix(layer.place, 0, -up));
    canvas.drawPath(path, layer.back ? back : front);
    if (sewn && !layer.back) {
      canvas.clipPath(path, ClipOp.Intersect, true);
      sewn(canvas);
    }
    canvas.restore();
    path.dispose();
  });
  const top = layers[layers.length - 1];
  if (!crease || lift <= 0.01 || rest >= layers.length) return;
  const { least, most } = reachOf(lyingPoints(top), crease.nx, crease.ny);
  const broad = Math.min(64, most - least);
  drawBend(canvas, top, crease, Math.max(8, broad), (layers.length - 1) * thick + SEEN * air, Math.min(SHEER, 1.4 * lift), shades);
}

export function drawSheet(canvas: SkCanvas, sheet: Sheet, cloth: Cloth, shades: Shades) {
  'worklet';
  const { layers, rest, crease } = layersNow(sheet);
  drawLayers(canvas, layers, rest, sheet.fold?.lift ?? 0, crease, cloth, shades);
}
