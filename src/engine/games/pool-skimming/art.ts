import {
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, newPaint } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { COMES, wayOf } from './company';
import { LEAF, paintLeaves } from './leaves';
import type { Place } from './places';
import { poolAt } from './pools';
import { MODES, type Mode, paintDeck } from './room';
import { LADDER, NET } from './shipped';
import { fewLeft, TOSS } from './sim';
import { drawSwimmer, paintBall, paintFrog, paintGloss, paintSwimmer, type SwimmerArt } from './swimmers';
import { WATER } from './water';
import { slopeAcross, slopeDown } from './waves';
import type { Leaf, World } from './world';

export type PoolArt = {
  mode: Mode;
  deck: Still;
  light: SkShader;
  water: SkPaint;
  leaves: SkImage;
  /** What is drawn at once: a place for each leaf, and where its picture is cut out, first as it is and then as a shadow. */
  places: SkRSXform[];
  now: SkRSXform[];
  fields: SkHostRect[];
  from: SkHostRect[];
  net: Still;
  ladder: Still;
  bee: Still;
  wing: Still;
  beating: Still;
  frog?: Still;
  ball?: Still;
  gloss?: Still;
  guest: SwimmerArt;
  over: SkPaint;
  /** What is under water. */
  sunk: SkPaint;
  shade: SkPaint;
  glint: SkPaint;
  plain: SkPaint;
};

const MOST = 60;

export async function paintPool(place: Place, { dark }: Looks, round: number): Promise<PoolArt> {
  const names = ['pool-light', 'pool-net', 'pool-ladder', 'bee', 'bee-wings', 'bee-wings-beating'] as const;
  const [glints, net, ladder, bee, wing, beating] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const mode = MODES[dark ? 'dark' : 'light'];
  const pool = poolAt(round);
  const over = newPaint();
  over.setColorFilter(colourShare(...mode.share));
  const sunk = newPaint();
  const [r, g, b] = mode.share;
  sunk.setColorFilter(
    Skia.ColorFilter.MakeMatrix([0.62 * r, 0, 0, 0, 0.02, 0, 0.74 * g, 0, 0, 0.14 * g, 0, 0, 0.74 * b, 0, 0.18 * b, 0, 0, 0, 0.9, 0]),
  );
  const whole = Skia.Matrix();
  whole.scale(1 / glints.width(), 1 / glints.height());
  const side = LEAF.size * LEAF.detail;
  return {
    mode,
    deck: paintDeck(place, mode),
    light: glints.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, whole),
    water: newPaint(),
    leaves: paintLeaves(),
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    now: [],
    fields: Array.from({ length: 2 * LEAF.kinds }, (_, n) =>
      Skia.XYWHRect((n % LEAF.kinds) * side, Math.floor(n / LEAF.kinds) * side, side, side),
    ),
    from: [],
    net: stillOf(net, [-NET.x, -NET.y, NET.width, NET.height]),
    ladder: stillOf(ladder, [-LADDER.x, -LADDER.y, LADDER.width, LADDER.height]),
    bee: stillOf(bee, [-18, -15, 36, 45]),
    wing: stillOf(wing, [-1, -2.4, 21.2, 18]),
    beating: stillOf(beating, [-8.4, -17.7, 27.5, 35.8]),
    frog: pool.frog ? paintFrog() : undefined,
    ball: pool.ball ? paintBall() : undefined,
    gloss: pool.ball ? paintGloss() : undefined,
    guest: paintSwimmer(pool.guest),
    over,
    sunk,
    shade: softLight('#04303C'),
    glint: softLight('#FFFFFF'),
    plain: newPaint(),
  };
}

export function freePool(art: PoolArt) {
  'worklet';
  const { deck, net, ladder, bee, wing, beating, frog, ball, gloss, guest } = art;
  for (const still of [deck, net, ladder, bee, wing, beating, frog, ball, gloss, guest.body, guest.limb]) still?.image.dispose();
  art.leaves.dispose();
  art.light.dispose();
}

function drawWater(canvas: SkCanvas, { waves, place, time, clear }: World, art: PoolArt) {
  'worklet';
  const { pool } = place;
  const seen = showCells(waves.bytes, waves.cols, waves.rows);
  if (!seen) return;
  const dance = smoothstep(0.4, 3, clear);
  const shader = WATER.makeShaderWithChildren([pool.width, pool.height, pool.corner, time, dance, ...art.mode.water], [seen, art.light]);
  art.water.setShader(shader);
  shader.dispose();
  seen.dispose();
  canvas.drawRect({ x: 0, y: 0, width: pool.width, height: pool.height }, art.water);
}

/** Puts a leaf, or its shadow, among those that are drawn next. */
function put({ places, now, from, fields }: PoolArt, leaf: Leaf, x: number, y: number, scale: number, shadow = false) {
  'worklet';
  const at = places[now.length];
  if (!at) return;
  const long = (0.76 * leaf.size * scale) / LEAF.detail;
  const cos = long * Math.cos(leaf.turn);
  const sin = long * Math.sin(leaf.turn);
  const half = (LEAF.size * LEAF.detail) / 2;
  at.set(cos, sin, x - half * (cos - sin), y - half * (cos + sin));
  now.push(at);
  from.push(fields[leaf.kind + (shadow ? LEAF.kinds : 0)]);
}

/** Draws at once what was put. */
function drawPut(canvas: SkCanvas, { leaves, now, from }: PoolArt, paint: SkPaint) {
  'worklet';
  if (now.length) canvas.drawAtlas(leaves, from, now, paint, undefined, undefined, SMOOTH);
  now.length = 0;
  from.length = 0;
}

function drawNet(canvas: SkCanvas, { net, place }: World, art: PoolArt) {
  'worklet';
  // The pole leans to the hand, away from the nearer side.
  const turn = 148 - 34 * clamp((net.x - place.width / 2) / (place.width / 2), -1, 1);
  canvas.save();
  canvas.translate(net.x, net.y - 16 * net.high);
  canvas.rotate(turn, 0, 0);
  canvas.scale(1 + 0.07 * net.high, 1 + 0.07 * net.high);
  drawStill(canvas, art.net, net.high < 0.35 ? art.sunk : art.over);
  if (net.high < 0.35) {
    // The pole comes out of the water.
    canvas.clipRect({ x: -60, y: -280, width: 120, height: 206 }, ClipOp.Intersect, true);
    drawStill(canvas, art.net, art.over);
  }
  canvas.restore();
}

function drawBee(canvas: SkCanvas, { bee, time, still }: World, art: PoolArt) {
  'worklet';
  if (!bee || bee.state === 'gone') return;
  const flying = bee.state === 'flying';
  const rise = flying ? Math.min(1, bee.since) : 0;
  drawLight(canvas, bee.x + 4 + 26 * rise, bee.y + 5 + 40 * rise, 17, 0.6 - 0.25 * rise, art.shade);
  canvas.save();
  canvas.translate(bee.x, bee.y);
  canvas.rotate((bee.turn * 180) / Math.PI, 0, 0);
  const size = 0.82 + 0.3 * rise;
  canvas.scale(size, size);
  drawStill(canvas, art.bee, art.over);
  // Wet wings stick to her back; on the warm edge they open, and tremble.
  const dry = bee.state === 'edge' ? smoothstep(1.4, 3.4, bee.since) : flying ? 1 : 0;
  const tremble = dry > 0.3 && !flying && !still ? 7 * Math.sin(41 * time) * smoothstep(0.3, 1, dry) : 0;
  for (const side of [1, -1]) {
    canvas.save();
    canvas.scale(side, 1);
    canvas.translate(2.4, -2);
    canvas.rotate(flying ? 0 : 58 - 44 * dry + tremble, 0, 0);
    drawStill(canvas, flying ? art.beating : art.wing, art.over);
    canvas.restore();
  }
  canvas.restore();
}

/** Comes down the ladder, with a shadow on the floor below. */
function drawGuest(canvas: SkCanvas, world: World, art: PoolArt) {
  'worklet';
  const { guest, clear, pool, still } = world;
  if (clear < COMES) return;
  const { x, y, turn, beat } = guest;
  // they come out from behind the rim
  const there = still ? smoothstep(COMES, COMES + 1, clear) : smoothstep(-46, -24, y);
  drawLight(canvas, x + 15, y + 22, 46, 0.5 * there, art.shade);
  art.over.setAlphaf(there);
  canvas.save();
  canvas.translate(x, y);
  drawSwimmer(canvas, art.guest, turn, beat, 1, art.over);
  canvas.restore();
  const small = pool.guest === 'ducks' ? (pool.family ? 9 : 4) : pool.family ? 3 : 0;
  if (small) {
    // The small ones follow, each a little late; those of larger animals keep their distance.
    let last = guest;
    const apart = pool.guest === 'ducks' ? 0.34 : 0.62;
    for (let n = 1; n <= small; n++) {
      const at = wayOf(world, 0.32 + apart * n);
      art.over.setAlphaf(Math.min(there, smoothstep(-46, -24, at.y)));
      canvas.save();
      canvas.translate(at.x, at.y);
      drawSwimmer(canvas, art.guest, Math.atan2(last.x - at.x, at.y - last.y) + 0.12 * Math.sin(beat - n), beat, 0.5, art.over);
      canvas.restore();
      last = { ...guest, ...at };
    }
  }
  art.over.setAlphaf(1);
}

function drawFloating(canvas: SkCanvas, world: World, art: PoolArt) {
  'worklet';
  const { ball, frog, leaves, idle, clear, still } = world;
  if (ball && art.ball && art.gloss) {
    drawLight(canvas, ball.x + 16, ball.y + 24, 36, 0.6, art.shade);
    drawStamp(canvas, art.ball, ball.x, ball.y, 1, art.over, (180 * ball.turn) / Math.PI);
    drawStamp(canvas, art.gloss, ball.x, ball.y, 1, art.over);
  }
  for (const leaf of leaves) if (leaf.where === 'water' && leaf.deep === 0) put(art, leaf, leaf.x, leaf.y, 1);
  drawPut(canvas, art, art.over);
  const shimmer = clear < 0 && fewLeft(world) ? shimmerAfter(idle, still) : 0;
  if (shimmer > 0) for (const { where, x, y } of leaves) if (where === 'water') drawLight(canvas, x, y, 30, 0.5 * shimmer, art.glint);
  if (frog && art.frog) {
    const up = still ? 0 : Math.sin(Math.PI * frog.leap);
    drawLight(canvas, frog.x + 3 + 14 * up, frog.y + 4 + 24 * up, 16, 0.6 - 0.3 * up, art.shade);
    drawStamp(canvas, art.frog, frog.x, frog.y - 22 * up, 1 + 0.3 * up, art.over, (180 * frog.turn) / Math.PI);
  }
}

/** From the tree: large and soft-edged near the eye, and smaller the nearer they are to their shadow. */
function drawFalling(canvas: SkCanvas, { leaves, place }: World, art: PoolArt) {
  'worklet';
  const { x, y } = place.pool;
  for (const shadow of [true, false]) {
    for (const leaf of leaves) {
      if (leaf.where !== 'air' || leaf.away < 0) continue;
      const high = 1 - leaf.away;
      const sway = 26 * high * Math.sin(7 * leaf.away + leaf.kind);
      if (shadow) put(art, leaf, x + leaf.x + sway + 13 + 40 * high, y + leaf.y + 19 + 60 * high, 0.97, true);
      else put(art, leaf, x + leaf.x + sway, y + leaf.y - (y + leaf.y + 60) * high * high, 1 + 0.8 * high);
    }
    drawPut(canvas, art, shadow ? art.plain : art.over);
  }
}

/** Those of a heap lie in rings, the last ones on top; tossed up, each flies as high as it likes and turns on its way down. */
function heapUp({ place: { heap }, tossed }: World, art: PoolArt, leaf: Leaf, n: number, wide: number, high: number, shadow: boolean) {
  'worklet';
  const ring = Math.sqrt(n / 40);
  const x = heap.x + wide * ring * Math.cos(2.4 * n);
  const y = heap.y + 15 * ring * Math.sin(2.4 * n) - 3 - high * Math.max(0, 1 - ring);
  const flight = Math.min(1, tossed / (TOSS * (0.6 + 0.4 * Math.abs(Math.sin(5 * n)))));
  const up = Math.sin(Math.PI * Math.sqrt(flight)) * (26 + 50 * Math.abs(Math.cos(3 * n)));
  const aside = 0.8 * up * Math.cos(2.4 * n);
  if (shadow) return put(art, leaf, x + aside + 5 + 0.3 * up, y + 5 + 0.1 * up, 0.92 / (1 + 0.04 * up), true);
  const { turn } = leaf;
  leaf.turn += 6.28 * (n % 2 ? flight : -flight);
  put(art, leaf, x + aside, y - up, 0.92 + 0.003 * up);
  leaf.turn = turn;
}

/** Leaves that were lifted lie in a heap beside the pool, on those of the pools before. */
function drawHeap(canvas: SkCanvas, world: World, art: PoolArt) {
  'worklet';
  const { leaves, heaped } = world;
  for (const shadow of [true, false]) {
    for (let n = 0; n < heaped.length; n++) heapUp(world, art, heaped[n], n, 64, 0, shadow);
    drawPut(canvas, art, shadow ? art.plain : art.over);
  }
  for (const shadow of [true, false]) {
    for (let n = 0; n < leaves.length; n++)
      if (leaves[n].where === 'heap') heapUp(world, art, leaves[n], n, 58, 0.3 * heaped.length, shadow);
    drawPut(canvas, art, shadow ? art.plain : art.over);
  }
}

export function drawPool(canvas: SkCanvas, world: World, _: unknown, art: PoolArt) {
  'worklet';
  const { place, leaves, net, waves } = world;
  const { pool, heap } = place;
  drawStill(canvas, art.deck, art.plain);
  canvas.save();
  canvas.translate(pool.x, pool.y);
  drawWater(canvas, world, art);
  // Those on the floor sway as waves pass over them.
  for (const leaf of leaves) {
    if (leaf.where !== 'water' || leaf.deep === 0) continue;
    const [x, y] = waves.calm ? [0, 0] : [slopeAcross(waves, leaf.x, leaf.y), slopeDown(waves, leaf.x, leaf.y)];
    put(art, leaf, leaf.x - 60 * x * leaf.deep, leaf.y - 60 * y * leaf.deep, 1 - 0.26 * leaf.deep);
  }
  drawPut(canvas, art, art.sunk);
  for (const leaf of leaves) {
    if (leaf.where !== 'water' || leaf.deep > 0) continue;
    const [x, y] = waves.calm ? [0, 0] : [slopeAcross(waves, leaf.x, leaf.y), slopeDown(waves, leaf.x, leaf.y)];
    put(art, leaf, leaf.x + 13 - 60 * x, leaf.y + 19 - 60 * y, 0.97, true);
  }
  drawPut(canvas, art, art.plain);
  canvas.restore();
  // The net's shadow: on the floor, or on the water.
  drawLight(canvas, net.x + 16 + 16 * net.high, net.y + 22 + 20 * net.high, 64, 0.42, art.shade);
  if (net.high < 0.5) drawNet(canvas, world, art);
  canvas.save();
  canvas.translate(pool.x, pool.y);
  drawFloating(canvas, world, art);
  drawGuest(canvas, world, art);
  canvas.restore();
  drawStamp(canvas, art.ladder, pool.x + 0.8 * pool.width, pool.y - 6, 1, art.over);
  drawHeap(canvas, world, art);
  if (net.high >= 0.5) drawNet(canvas, world, art);
  for (const leaf of leaves) {
    if (leaf.where !== 'net') continue;
    const t = smoothstep(0, 1, leaf.away);
    const [x, y] = [pool.x + leaf.x, pool.y + leaf.y - 16 * net.high];
    put(art, leaf, x + (heap.x - x) * t, y + (heap.y - y) * t - 70 * Math.sin(Math.PI * t), 1 + 0.1 * Math.sin(Math.PI * t));
  }
  drawPut(canvas, art, art.over);
  drawFalling(canvas, world, art);
  drawBee(canvas, world, art);
}
