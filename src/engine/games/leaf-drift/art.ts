import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, colourShare, fill, line, lit, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import { type Place, type Trunk, WIDE } from './forest';
import { BARK, CAT, LEAF, SPOT, SPOTS, type Spot, TWIG } from './looks';
import { drawLeaf, type Knot, newSkin, type Skin } from './mesh';
import { paintAir, paintGround, paintWeb } from './room';
import { drawDew, drawMapleSeed, paintDew, paintMapleSeed } from './small';
import { GROUND, type World } from './world';

/** A net of threads that is drawn out where something hangs in it. */
type Net = { places: Knot[]; at: Knot[]; order: number[] };
export type ForestArt = {
  air: Still;
  ground: Still;
  bark: SkImage;
  leaves: SkImage;
  twig: SkImage;
  places: SkImage;
  spots: Record<Spot, SkHostRect>;
  cat: SkHostRect;
  twigs: Batch;
  whole: SkHostRect;
  crown: Batch;
  upper: SkHostRect;
  under: SkHostRect;
  skin: Skin;
  leaf: SkPaint;
  near: SkPaint;
  /** The further away, the more of the air lies over them. */
  behind: SkPaint;
  farthest: SkPaint;
  web: Still;
  threads: SkPaint;
  net: Net;
  pearl: Still;
  pearls: Batch;
  bead: SkHostRect;
  wisp: Still;
  wisps: Batch;
  breath: SkHostRect;
  shade: Soft;
  over: SkPaint;
  /** Of who lives under the hat: their white, and all that is dark. */
  eyes: SkPaint;
  eye: SkPaint;
  /** What the evening leaves of the leaf's light. */
  dusk: number;
  page: SkPaint;
  ring: SkPaint;
  seed: Still;
  dew: Still;
  stem: SkPaint;
};

const PEARL = 40;
const WISP = 120;
const KNOTS = 9;
const CROWN = 130;
/** From its middle to its tip. */
const LEAF_LONG = 55;

/** Leaves little of a thing's own colours, and puts the air's in their place. */
function misty(air: string, share: number, light: number) {
  const paint = newPaint();
  const own = (1 - share) * light;
  const [red, green, blue] = channels(air).map((channel) => (share * channel) / 255);
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([own, 0, 0, 0, red, 0, own, 0, 0, green, 0, 0, own, 0, blue, 0, 0, 0, 1, 0]));
  return paint;
}

export async function paintForest(place: Place, { dark }: Looks): Promise<ForestArt> {
  const [bark, leaves, twig, places] = await Promise.all(
    (['leaf-drift-bark', 'leaf-drift-leaf', 'leaf-drift-twig', 'leaf-drift-places'] as const).map((name) => loadImage(artPictures[name])),
  );
  const leaf = newPaint();
  leaf.setShader(leaves.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
  const web = paintWeb(dark);
  const threads = newPaint();
  threads.setShader(web.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
  const near = newPaint();
  if (dark) near.setColorFilter(colourShare(0.66, 0.72, 0.74));
  const rect = (n: number) => Skia.XYWHRect((n % SPOT.columns) * SPOT.size, Math.floor(n / SPOT.columns) * SPOT.size, SPOT.size, SPOT.size);
  const knots = Array.from({ length: KNOTS * KNOTS }, (_, n) => [(n % KNOTS) / (KNOTS - 1), Math.floor(n / KNOTS) / (KNOTS - 1)] as const);
  return {
    air: paintAir(place, dark),
    ground: paintGround(leaves, dark, place.view.height - place.view.bottom + GROUND + 14),
    bark,
    leaves,
    twig,
    places,
    spots: Object.fromEntries(Object.keys(SPOTS).map((kind, n) => [kind, rect(n)])) as Record<Spot, SkHostRect>,
    cat: rect(CAT),
    twigs: newBatch(48),
    whole: Skia.XYWHRect(0, 0, TWIG.width, TWIG.height),
    crown: newBatch(CROWN),
    upper: Skia.XYWHRect(0, 0, LEAF.size, LEAF.size),
    under: Skia.XYWHRect(LEAF.size, 0, LEAF.size, LEAF.size),
    skin: newSkin(),
    leaf,
    near,
    behind: misty(dark ? '#2C463F' : '#9CBB98', 0.62, dark ? 0.5 : 0.95),
    farthest: misty(dark ? '#2C463F' : '#9ABA96', 0.8, dark ? 0.5 : 0.95),
    web,
    threads,
    net: {
      places: knots.map(() => ({ x: 0, y: 0 })),
      at: knots.map(([u, v]) => ({ x: u * web.image.width(), y: v * web.image.height() })),
      order: knots.flatMap((_, n) =>
        n % KNOTS < KNOTS - 1 && n < KNOTS * (KNOTS - 1) ? [n, n + 1, n + KNOTS, n + KNOTS, n + 1, n + KNOTS + 1] : [],
      ),
    },
    pearl: paintStill(
      [0, 0, PEARL, PEARL],
      (canvas) => {
        canvas.drawCircle(PEARL / 2 + 2, PEARL / 2 + 3, 14, fill('#2F4A3A', 0.3, 2));
        canvas.drawCircle(PEARL / 2, PEARL / 2, 14, lit(PEARL / 2, PEARL / 2, 14, ['#FFFFFF', '#F4F3EE', '#C9CFC4', '#A9B5A8']));
      },
      1,
    ),
    pearls: newBatch(24),
    bead: Skia.XYWHRect(0, 0, PEARL, PEARL),
    wisp: paintStill(
      [0, 0, WISP, WISP / 2],
      (canvas) => {
        for (const [x, y, rx, ry, opacity, blur] of [
          [60, 30, 38, 8, 0.4, 7],
          [66, 26, 30, 1.6, 0.75, 1.6],
          [52, 37, 22, 1.2, 0.55, 1.4],
        ] as const) {
          canvas.drawOval(Skia.XYWHRect(x - rx, y - ry, 2 * rx, 2 * ry), fill('#FFFFFF', opacity, blur));
        }
      },
      1,
    ),
    wisps: newBatch(40),
    breath: Skia.XYWHRect(0, 0, WISP, WISP / 2),
    shade: newSoft(dark ? '#07110E' : '#20382A', 40),
    over: newPaint(),
    eyes: fill('#FFFDF2'),
    eye: fill('#3A2A28'),
    page: fill('#FBF3E4'),
    ring: line('#FFFFFF', 1.3),
    seed: paintMapleSeed(),
    dew: paintDew(),
    stem: line('#7E9A4E', 3),
    dusk: dark ? 0.94 : 1,
  };
}

export function freeForest({ air, ground, bark, leaves, twig, places, web, pearl, wisp, shade, seed, dew }: ForestArt) {
  'worklet';
  for (const still of [air, ground, web, pearl, wisp, seed, dew, shade.spot]) still.image.dispose();
  for (const image of [bark, leaves, twig, places]) image.dispose();
}

/** A trunk is one piece of bark, again and again. */
function drawTrunk(canvas: SkCanvas, { x, radius, far, from }: Trunk, { place, camera, forest }: World, art: ForestArt) {
  'worklet';
  const { width, height } = place.view;
  const left = x * (0.45 + 0.55 * far) - camera.x * far + width / 2;
  const wide = (2 * radius * BARK.width) / BARK.trunk;
  if (left < -wide || left > width + wide) return;
  const high = (wide * BARK.height) / BARK.width;
  const foot = Math.min(height, forest.deep - camera.y - 4 + 14 * far);
  const paint = far === 1 ? art.near : far > 0.6 ? art.behind : art.farthest;
  const share = (camera.y * far) / high + from;
  const start = (Math.floor(share) - share) * high;
  for (let top = start; top < foot; top += high) {
    const rest = Math.min(1, (foot - top) / high);
    const source = { x: 0, y: 0, width: BARK.width, height: BARK.height * rest };
    const goal = { x: left - wide / 2, y: top, width: wide, height: high * rest + 0.5 };
    canvas.drawImageRectOptions(art.bark, source, goal, FilterMode.Linear, MipmapMode.Linear, paint);
  }
}

function drawTwigs(canvas: SkCanvas, { twigs, camera, place }: World, art: ForestArt) {
  'worklet';
  const { height } = place.view;
  for (const { x, y, way, long, bend } of twigs) {
    if (y < camera.y - 60 || y > camera.y + height + 60) continue;
    const lean = Math.atan2(0.05 * long + bend.at, long);
    // to the left it grows upside down, as a twig may
    put(art.twigs, art.whole, long / TWIG.reach, way > 0 ? lean : Math.PI - lean, TWIG.px, TWIG.py, x, y);
  }
  flush(canvas, art.twig, art.twigs, art.near);
}

/** The crown from which it comes: near leaves, and behind them a haze of others. */
function drawCrown(canvas: SkCanvas, { camera, seconds, place }: World, art: ForestArt) {
  'worklet';
  if (camera.y > 240) return;
  const half = LEAF.size / 2;
  for (const near of [0, 1]) {
    const count = near ? 56 : CROWN;
    for (let n = 0; n < count; n++) {
      const seed = n + 500 * near;
      const x = WIDE * ((n + hash01(seed + 4)) / count - 0.5);
      const low = 64 - 46 * Math.cos(0.011 * x + 1.4 * near);
      const y = low - (near ? 100 : 330) * hash01(seed + 50);
      const wind = place.still ? 0 : 0.06 * Math.sin(0.9 * seconds + 0.02 * x);
      const sheet = hash01(seed + 90) < 0.3 ? art.under : art.upper;
      const size = (near ? 0.24 : 0.3) + 0.16 * hash01(seed + 130);
      put(art.crown, sheet, size, 2.6 + 1.1 * hash01(seed + 170) + wind, half, half + 40, x, y);
    }
    flush(canvas, art.leaves, art.crown, near ? art.near : art.behind);
  }
}

/** Others are on their way, too, further back. */
function drawOthers(canvas: SkCanvas, { camera, seconds, place, forest }: World, art: ForestArt) {
  'worklet';
  const half = LEAF.size / 2;
  for (let n = 0; n < 22; n++) {
    const y = 420 + ((n * 293 + (place.still ? 0 : 34 * seconds)) % (forest.deep - 560));
    if (y < camera.y - 40 || y > camera.y + place.view.height + 40) continue;
    const rocks = Math.sin(1.1 * seconds + 2 * n);
    const x = WIDE * (hash01(n + 600) - 0.5) + 46 * rocks;
    put(art.crown, n % 3 ? art.upper : art.under, 0.12 + 0.05 * hash01(n + 640), 0.7 * rocks + n, half, half, x, y);
  }
  flush(canvas, art.leaves, art.crown, art.behind);
}

function drawWebs(canvas: SkCanvas, { forest, web, camera, place }: World, art: ForestArt) {
  'worklet';
  const { net } = art;
  for (let n = 0; n < forest.webs.length; n++) {
    const { x, y, radius } = forest.webs[n];
    if (y + radius < camera.y || y - radius > camera.y + place.view.height) continue;
    const [px, py] = web.which === n ? [web.x.at / radius, web.y.at / radius] : [0, 0];
    const torn = web.spent.includes(n);
    for (let k = 0; k < net.places.length; k++) {
      const u = (k % KNOTS) / ((KNOTS - 1) / 2) - 1;
      const v = Math.floor(k / KNOTS) / ((KNOTS - 1) / 2) - 1;
      const r = Math.sqrt(u * u + v * v);
      // the middle goes along, the rim holds
      const give = torn ? 0 : Math.max(0, 1 - 0.96 * r);
      net.places[k].x = x + radius * 1.04 * (u + give * px);
      net.places[k].y = y + radius * 1.04 * (v + give * py);
    }
    art.threads.setAlphaf(torn ? 0.5 : 1);
    const mesh = Skia.MakeVertices(VertexMode.Triangles, net.places, net.at, undefined, net.order);
    canvas.drawVertices(mesh, BlendMode.Dst, art.threads);
    mesh.dispose();
  }
}

/** What became of yesterday's leaf, where that is more than lying there: a sail, a bookmark, a hat. */
const USES: Partial<Record<Spot, { x: number; y: number; lean: number; flat: number; size: number }>> = {
  boat: { x: -4, y: -62, lean: 0, flat: 1, size: 0.3 },
  book: { x: 34, y: -32, lean: 150, flat: 0.9, size: 0.2 },
  dog: { x: -13, y: -88, lean: -8, flat: 0.62, size: 0.25 },
};

function drawUsed(canvas: SkCanvas, kind: Spot, art: ForestArt) {
  'worklet';
  const { x, y, turn, size } = SPOTS[kind];
  const use = USES[kind] ?? { x, y, lean: (turn * 180) / Math.PI, flat: 0.55, size: 0.4 * size };
  const side = use.size * LEAF.size;
  canvas.save();
  canvas.translate(use.x, use.y);
  canvas.scale(1, use.flat);
  canvas.rotate(use.lean, 0, 0);
  const goal = { x: -side / 2, y: -side / 2, width: side, height: side };
  canvas.drawImageRectOptions(art.leaves, art.upper, goal, FilterMode.Linear, MipmapMode.Linear, art.near);
  canvas.restore();
}

/** Where a seed comes to lie on the ground, there is a small tree. */
function drawSeedling(canvas: SkCanvas, { leaf }: World, art: ForestArt) {
  'worklet';
  const grown = smoothstep(1, 4.2, leaf.since);
  if (!grown) return;
  const high = 74 * grown;
  const [x, y] = [leaf.x + 6, leaf.y + 4];
  canvas.drawLine(x, y, x + 3, y - high, art.stem);
  const half = LEAF.size / 2;
  for (const way of [-1, 1, 0]) {
    const size = (way ? 0.17 : 0.13) * smoothstep(0.25, 1, grown);
    put(art.crown, art.upper, size, way * 1.1, half, half + 110, x + 3, y - high * (way ? 0.72 : 1));
  }
  flush(canvas, art.leaves, art.crown, art.near);
}

function drawSpot(canvas: SkCanvas, world: World, n: number, art: ForestArt) {
  'worklet';
  const { forest, answer, spot, leaf, camera, place, used } = world;
  const { kind, x, y } = forest.spots[n];
  if (y < camera.y - 10 || y > camera.y + place.view.height + 190) return;
  const mine = spot === n && leaf.does === 'lies';
  const t = mine ? leaf.since : 0;
  const side = SPOT.size / SPOT.drawn;
  if (mine && kind === 'hat' && answer.y < -1) {
    // two eyes look out
    const blink = Math.abs(Math.sin(1.5 * t)) < 0.1 ? 0.15 : 1;
    canvas.drawOval({ x: x - 30, y: y - 32, width: 60, height: 30 }, art.eye);
    for (const way of [-1, 1]) {
      canvas.drawOval({ x: x + 11 * way - 6, y: y - 15 - 6 * blink, width: 12, height: 12 * blink }, art.eyes);
      if (blink === 1) canvas.drawCircle(x + 11 * way + 2 * Math.sin(2.1 * t), y - 15, 3.1, art.eye);
    }
  }
  canvas.save();
  canvas.translate(x + (mine ? answer.x : 0), y + (mine ? answer.y : 0));
  if (mine) {
    canvas.rotate((answer.turn * 180) / Math.PI, 0, 0);
    canvas.scale(1 + 0.5 * answer.flat, 1 - answer.flat);
  }
  const goal = { x: -side / 2, y: -SPOT.foot / SPOT.drawn, width: side, height: side };
  canvas.drawImageRectOptions(art.places, art.spots[kind], goal, FilterMode.Linear, MipmapMode.Linear, art.over);
  if (used === kind) drawUsed(canvas, kind, art);
  canvas.restore();
  if (mine && kind === 'window') {
    // somebody has seen it come
    const up = smoothstep(0.9, 1.7, t);
    const size = 0.54 * side;
    canvas.save();
    canvas.clipRect({ x: x - 37, y: y - 112, width: 74, height: 73 }, ClipOp.Intersect, true);
    const cat = { x: x - size / 2 - 3 + 3 * Math.sin(1.1 * t), y: y - 42 - size * 0.88 * up, width: size, height: size };
    canvas.drawImageRectOptions(art.places, art.cat, cat, FilterMode.Linear, MipmapMode.Linear, art.over);
    canvas.restore();
  }
  if (mine && kind === 'pond') {
    for (let ring = 0; ring < 4; ring++) {
      const age = t - 0.5 * ring;
      if (age < 0 || age > 3) continue;
      art.ring.setAlphaf(0.6 * smoothstep(3, 0.4, age));
      const wide = Math.min(70, 16 + 22 * age);
      canvas.drawOval({ x: x - wide, y: y - 12.5 - 0.2 * wide, width: 2 * wide, height: 0.4 * wide }, art.ring);
    }
  }
}

/** The page that turns over the leaf, and keeps it. */
function drawPage(canvas: SkCanvas, { forest, spot, leaf }: World, art: ForestArt) {
  'worklet';
  const on = forest.spots[spot];
  if (leaf.does !== 'lies' || on?.kind !== 'book' || leaf.since < 1.4) return;
  const turn = Math.PI * smoothstep(1.4, 3.4, leaf.since);
  const c = -Math.cos(turn);
  art.page.setAlphaf(0.97);
  canvas.save();
  canvas.translate(on.x, on.y - 11);
  canvas.skew(0, -0.5 * Math.sin(turn) * Math.sign(c || 1));
  canvas.drawRRect({ rect: { x: Math.min(0, 61 * c), y: -24, width: Math.abs(61 * c), height: 21 }, rx: 1.5, ry: 1.5 }, art.page);
  canvas.restore();
}

export function drawForest(canvas: SkCanvas, world: World, _: unknown, art: ForestArt) {
  'worklet';
  const { place, forest, camera, leaf, puffs, trail, seconds, mate, kind, dew } = world;
  const { width, height } = place.view;
  art.over.setAlphaf(1);
  drawStill(canvas, art.air, art.over);
  canvas.save();
  canvas.scale(place.scale, place.scale);
  for (const trunk of forest.trunks) drawTrunk(canvas, trunk, world, art);
  canvas.translate(width / 2 - camera.x, -camera.y);
  drawOthers(canvas, world, art);
  if (camera.y + height > forest.deep - 60) {
    canvas.save();
    canvas.translate(0, forest.deep);
    drawStill(canvas, art.ground, art.over);
    canvas.restore();
    const near = clamp(1 - (forest.deep - leaf.y) / 420, 0, 1);
    canvas.save();
    canvas.translate(leaf.x + 0.24 * (forest.deep - leaf.y), forest.deep + 2);
    canvas.scale(1, 0.24);
    if (world.spot < 0) drawSoft(canvas, 0, 0, 70 - 16 * near, 0.6 * near * near, art.shade);
    canvas.restore();
  }
  for (let n = 0; n < forest.spots.length; n++) drawSpot(canvas, world, n, art);
  drawTwigs(canvas, world, art);
  drawCrown(canvas, world, art);
  drawWebs(canvas, world, art);

  for (const { x, y, vx, vy, age, seed } of puffs) {
    const speed = Math.sqrt(vx * vx + vy * vy);
    const size = (0.55 + 0.5 * seed + 0.0012 * speed) * smoothstep(0, 0.2, age) * smoothstep(1.9, 0.9, age);
    const curl = 0.3 * Math.sin(3 * age + 7 * seed);
    put(art.wisps, art.breath, size, Math.atan2(vy, vx) + curl, WISP / 2, WISP / 4, x + 10 * (seed - 0.5), y + 22 * (seed - 0.5));
  }
  flush(canvas, art.wisp.image, art.wisps, art.over);
  // where it came from, as a string of pearls
  const lies = leaf.does === 'lies';
  const fades = lies ? smoothstep(1, 0, leaf.since) : 1;
  for (let n = 0; n < trail.length; n++) {
    const { x, y, at } = trail[n];
    const size = 0.2 + 0.021 * n;
    const there = fades * smoothstep(3, 2, seconds - at) * smoothstep(0.25, 0.7, seconds - at);
    if (there > 0.02) put(art.pearls, art.bead, size * there, 0, PEARL / 2, PEARL / 2, x, y);
  }
  flush(canvas, art.pearl.image, art.pearls, art.over);

  const on = forest.spots[world.spot];
  // it comes to lie further away from us than it fell
  const small = lerp(1, on ? SPOTS[on.kind].size : 0.7, lies ? smoothstep(0, 0.5, leaf.since) : 0);
  if (mate) {
    const away = mate.does === 'lies' ? 0.7 : 1;
    canvas.save();
    canvas.translate(mate.x, mate.y);
    canvas.scale(away, 0.9 * away);
    drawLeaf(canvas, art.skin, mate, 0.86 * LEAF_LONG, art.leaf, 0.94 * art.dusk);
    canvas.restore();
  }
  if (kind === 'seed' && lies && world.spot < 0) drawSeedling(canvas, world, art);
  canvas.save();
  canvas.translate(leaf.x, leaf.y);
  canvas.scale(small, lies ? small * 0.84 : small);
  if (lies) drawSoft(canvas, 5, 9, 52, 0.5, art.shade);
  if (kind === 'seed') drawMapleSeed(canvas, art.seed, leaf, LEAF_LONG, art.over);
  else drawLeaf(canvas, art.skin, leaf, LEAF_LONG, art.leaf, art.dusk);
  if (dew?.there) drawDew(canvas, art.dew, leaf, dew.at, art.over);
  canvas.restore();
  drawPage(canvas, world, art);
  canvas.restore();
}
