import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { line, unsmoothed } from '@/kit/canvas/brush';
import { drawStamp, record } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { drawFlag, type Flag, paintFlag } from './flag';
import { drawHill, drawMeadow, type Land, loadLands } from './land';
import { LOOKS } from './looks';
import { heightOf, type Piece } from './pieces';
import { DOWN, type Places, plotX, plotY, SIDE, THICK } from './places';
import type { Slab } from './rules';
import { hanging, hangsAt } from './sim';
import { drawAir, drawClouds, drawSky, paintSky, type Sky, skyPictures } from './sky';
import { type Clay, drawSlab, newClay } from './slab';
import { drawTenant, paintTenants, type TenantArt, tenantPictures } from './tenantArt';
import { hueOf, type World } from './world';

export type Art = { sky: Sky; land: Land; clay: Clay; flag: Flag; tenants: TenantArt; ring: SkPaint; over: SkPaint };

export async function paintArt(places: Places, { dark }: Pick<Looks, 'dark'>): Promise<Art> {
  const look = LOOKS[dark ? 'dark' : 'light'];
  const [land, sky] = await Promise.all([loadLands(look), paintSky(places, look)]);
  return {
    sky,
    land,
    clay: newClay(look.shade, dark),
    flag: paintFlag(dark),
    tenants: paintTenants(look),
    ring: line('#FFF8E4', 2),
    over: unsmoothed(),
  };
}

export function freeArt({ sky, land, flag, tenants }: Art) {
  'worklet';
  for (const { image } of [...skyPictures(sky), land.meadow, land.hill, flag.cloth, ...tenantPictures(tenants)]) image.dispose();
}

function putAt(canvas: SkCanvas, u: number, v: number, height: number) {
  'worklet';
  canvas.save();
  canvas.translate((u - v) * SIDE, (u + v) * DOWN - height * THICK);
}

/** Slabs that are recorded together. */
const STOREY = 10;

function drawStorey(canvas: SkCanvas, { slabs, built }: World, from: number, to: number, clay: Clay) {
  'worklet';
  for (let n = from; n < to; n++) {
    putAt(canvas, slabs[n].u, slabs[n].v, n + 1);
    drawSlab(canvas, slabs[n], n + hueOf(built), clay, slabs[n + 1]);
    canvas.restore();
  }
}

/** All but the highest slab, whose shadow still moves. What stands is recorded once. */
function drawBuilt(canvas: SkCanvas, world: World, least: number, most: number, clay: Clay) {
  'worklet';
  const { drawn, slabs } = world;
  const standing = slabs.length - 1;
  while (drawn.length * STOREY > standing + STOREY) drawn.pop()?.picture.dispose();
  for (let storey = 0; storey * STOREY < standing; storey++) {
    const from = storey * STOREY;
    if (from > most || from + STOREY < least) continue;
    const to = Math.min(standing, from + STOREY);
    let recorded = drawn[storey];
    if (recorded?.slabs !== to) {
      recorded?.picture.dispose();
      recorded = { slabs: to, picture: record((on) => drawStorey(on, world, from, to, clay)) };
      drawn[storey] = recorded;
    }
    canvas.drawPicture(recorded.picture);
  }
}

function drawPiece(canvas: SkCanvas, piece: Piece, hue: number, clay: Clay) {
  'worklet';
  const done = clamp(piece.age / Math.max(0.01, piece.takes), 0, 1);
  // It goes down beside the tower, and out.
  const { from } = piece;
  const turned = smoothstep(0, 1, Math.min(1, piece.age / 0.9, done * 1.2));
  const thick = lerp(THICK, piece.thick, turned);
  const seen = { u: 0, v: 0, wide: lerp(from.wide, piece.wide, turned), deep: lerp(from.deep, piece.deep, turned) };
  putAt(canvas, lerp(from.u, piece.u, done), lerp(from.v, piece.v, done), heightOf(piece) + thick / THICK);
  canvas.rotate(piece.lean * done + 14 * Math.sin(Math.PI * done) * Math.sign(piece.lean), 0, thick / 2);
  drawSlab(canvas, seen, piece.number + hue, clay, undefined, 0, 0, thick);
  canvas.restore();
}

/** What lies on one side of the tower is recorded once; what falls is drawn anew. */
function drawPieces(canvas: SkCanvas, world: World, front: boolean, seesLawn: boolean, clay: Clay) {
  'worklet';
  const { pieces, heap } = world;
  const hue = hueOf(world.built);
  const side = front ? 1 : 0;
  if (seesLawn) {
    const lying = pieces.filter((piece) => piece.down && piece.front === front);
    let recorded = heap[side];
    if (recorded?.pieces !== lying.length) {
      recorded?.picture.dispose();
      lying.sort((a, b) => a.ground - b.ground || a.u + a.v - b.u - b.v);
      const picture = record((on) => {
        for (const piece of lying) drawPiece(on, piece, hue, clay);
      });
      recorded = { pieces: lying.length, picture };
      heap[side] = recorded;
    }
    canvas.drawPicture(recorded.picture);
  }
  for (const piece of pieces) if (!piece.down && piece.front === front) drawPiece(canvas, piece, hue, clay);
}

/** An exact slab sends a line of light outwards. */
function drawRings(canvas: SkCanvas, { rings, slabs }: World, ring: SkPaint) {
  'worklet';
  for (const { age, slab, strong } of rings) {
    if (age > 0.7 || !slabs[slab]) continue;
    const { u, v, wide, deep } = slabs[slab];
    const grow = (strong ? 34 : 18) * (1 - (1 - age / 0.7) ** 3);
    const [w, d] = [wide / 2 + grow, deep / 2 + grow];
    ring.setAlphaf((strong ? 0.9 : 0.65) * (1 - age / 0.7) ** 2);
    ring.setStrokeWidth(strong ? 3.5 : 2);
    putAt(canvas, u, v, slab);
    const [lx, ly, fx, fy] = [-(w + d) * SIDE, (d - w) * DOWN, (w - d) * SIDE, (w + d) * DOWN];
    // Behind the tower the line is hidden.
    canvas.drawLine(lx, ly, fx, fy, ring);
    canvas.drawLine(fx, fy, -lx, -ly, ring);
    canvas.restore();
  }
}

function drawTop(canvas: SkCanvas, world: World, clay: Clay, held?: Slab) {
  'worklet';
  const { slabs, built, since, does, rings } = world;
  const number = slabs.length - 1;
  const top = slabs[number];
  // It gives a little under the blow.
  const fresh = does === 'swings' && number > 0 ? Math.exp(-11 * since) : 0;
  const dip = 4 * fresh * Math.cos(24 * since);
  const last = rings.length ? rings[rings.length - 1] : undefined;
  const shine = last?.slab === number ? (last.strong ? 0.75 : 0.5) * Math.max(0, 1 - last.age / 0.5) ** 2 : 0;
  putAt(canvas, top.u, top.v, number + 1);
  canvas.translate(0, dip);
  drawSlab(canvas, top, number + hueOf(built), clay, held, hangsAt(world), shine);
  canvas.restore();
}

function drawHanging(canvas: SkCanvas, world: World, held: Slab, clay: Clay) {
  'worklet';
  const { slabs, built, since, does, seconds } = world;
  // A new one sinks in from above.
  const comes = does === 'swings' ? 1 - smoothstep(0, 0.25, since) : 0;
  putAt(canvas, held.u, held.v, slabs.length + 1);
  canvas.translate(0, -hangsAt(world) - 26 * comes + (does === 'falls' ? 0 : 1.2 * Math.sin(2.3 * seconds)));
  drawSlab(canvas, held, slabs.length + hueOf(built), clay);
  canvas.restore();
}

function drawTown(canvas: SkCanvas, { town, pictures, places, back, does, since }: World, art: Art, low: number, size: number) {
  'worklet';
  // The newest walks to its plot, and the others make room.
  const walked = does === 'begins' ? smoothstep(0, 0.6, since) : 1;
  for (const row of [1, 0])
    for (const { built, plot, passed } of town) {
      const still = pictures[built];
      if (!still || Math.floor(plot / 2) % 2 !== row || plot > 11) continue;
      const to = plotX(places, plot, town.length, back);
      const x = lerp(plot ? plotX(places, plot - 1, town.length, back) : places.x, to, walked);
      const y = low + plotY(places, plot) * lerp(1, 1.6, back);
      const hop = walked < 1 ? -9 * Math.abs(Math.sin(3 * Math.PI * walked)) : -5 * Math.exp(-3 * passed) * Math.abs(Math.sin(9 * passed));
      drawStamp(canvas, still, x, y + hop * places.scale, size, art.over);
    }
}

const BANDS = 24;
/** From this band on nothing can be seen through the haze, once it is thick. */
const DENSE = 13;

function hazeOf({ places, rise }: World) {
  'worklet';
  const from = Math.floor(places.far - 20 * places.scale);
  const each = Math.ceil((places.height - from) / BANDS); // whole points: between others a line would show
  const thick = smoothstep(3, 24, rise);
  return { from, each, thick, hides: thick < 1 ? places.height : from + DENSE * each };
}

/** Up in the air the feet of the town are lost in it. */
function drawHaze(canvas: SkCanvas, sky: Sky, { places, rise }: World, { from, each, thick }: ReturnType<typeof hazeOf>) {
  'worklet';
  if (thick <= 0) return;
  for (let n = 0; n < BANDS; n++)
    drawAir(canvas, sky, places, rise, from + n * each, from + (n + 1) * each, thick * smoothstep(0, DENSE, n + 1));
}

export function drawWorld(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { places, rise, back, seconds, does, slabs } = world;
  const own = world.pictures[world.built];
  const { scale } = places;
  const size = scale * Math.exp(back * Math.log(world.smaller));
  const foot = lerp(places.far, places.near, back);
  const ground = lerp(places.base, places.near + 16 * scale, back);

  const adrift = places.still ? 0 : seconds;
  drawSky(canvas, art.sky, places, rise, adrift);
  const townSize = scale * lerp(world.small, world.smaller, back);
  const haze = hazeOf(world);
  const low = foot + rise * THICK * townSize;
  const tallest = world.town.reduce((most, tower) => Math.max(most, tower.slabs), 2);
  if (low - (tallest + 6) * THICK * townSize < haze.hides) {
    drawMeadow(canvas, art.land, places, low);
    drawTown(canvas, world, art, low, townSize);
    drawHaze(canvas, art.sky, world, haze);
  }
  drawClouds(canvas, art.sky, places, rise, adrift, world.birds);

  // The tower has shrunk into the town when its picture takes over.
  const picture = own && (does === 'ends' || does === 'town') ? smoothstep(0.9, 1, back) : 0;
  canvas.save();
  canvas.translate(places.x - world.aside * size, ground + rise * THICK * size);
  canvas.scale(size, size);
  const lawn = rise * THICK * size + ground - 120 * size < places.height;
  if (lawn) drawHill(canvas, art.land, 1 - smoothstep(0.25, 0.85, back));
  const sees = (y: number) => (ground + rise * THICK * size - y) / (THICK * size);
  const drawTenants = () => {
    art.over.setAlphaf(1);
    for (const tenant of world.tenants) {
      if (tenant.slab < sees(places.height) - 3 || tenant.slab > sees(0) + 3) continue;
      drawTenant(canvas, tenant, slabs, adrift, art.tenants, art.over);
    }
  };
  if (world.plain) {
    canvas.drawPicture(world.plain);
    drawTenants();
  } else if (picture < 1) {
    drawPieces(canvas, world, false, lawn, art.clay);
    drawBuilt(canvas, world, sees(places.height) - 3, sees(0) + 3, art.clay);
    const held = does === 'swings' || does === 'dozes' || does === 'falls' ? hanging(world) : undefined;
    drawTop(canvas, world, art.clay, held);
    drawTenants();
    drawPieces(canvas, world, true, lawn, art.clay);
    drawRings(canvas, world, art.ring);
    if (held) drawHanging(canvas, world, held, art.clay);
    if (world.flag > 0) {
      const top = slabs[slabs.length - 1];
      putAt(canvas, top.u, top.v, slabs.length);
      drawFlag(canvas, art.flag, world.flag, places.still ? 0 : seconds);
      canvas.restore();
    }
  }
  if (picture > 0 && own) {
    art.over.setAlphaf(picture);
    drawStamp(canvas, own, 0, 0, 1, art.over);
    art.over.setAlphaf(1);
  }
  canvas.restore();
}

/** What a world has had painted and recorded. */
export function freeWorld({ drawn, heap, pictures }: World) {
  'worklet';
  for (const recorded of [...drawn, ...heap]) recorded?.picture.dispose();
  for (const picture of Object.values(pictures)) picture?.image.dispose();
}
