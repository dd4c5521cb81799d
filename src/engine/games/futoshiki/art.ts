import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPoint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { BIRD, cutBirds } from '../../shared/birds/sheet';
import { leftFor } from './game';
import { type Places, streetOf, tagOf } from './places';
import { paintArrow, paintHouses, paintMarbles, paintRoom, paintTree } from './room';
import { type Arrow, looks, marblesFor, streetSeconds, type World } from './sim';

export type TownArt = {
  places: Places;
  room: Still;
  roofs: Still;
  walls: Still;
  arrow: Still;
  marbles: Still[];
  tree: Still;
  shade: Still;
  things: SkPaint;
  paint: SkPaint;
  /** A ramp's floor, its rims, its side, its shadow and its edge. */
  ramp: SkPaint[];
  dim: SkPaint;
  plate: SkPaint;
  strike: SkPaint;
  /** Round plots at which a hint points, or whose heights are shown. */
  ring: SkPaint;
  birds: SkImage;
  cuts: ReturnType<typeof cutBirds>;
  batch: Batch;
};

export async function paintTown(places: Places, dark: boolean): Promise<TownArt> {
  const [typeface, birds] = await Promise.all([loadTypeface('Manrope_800ExtraBold'), loadImage(artPictures['kenken-birds'])]);
  const { block, pitch } = places;
  const things = newPaint();
  if (dark) things.setColorFilter(colourShare(0.7, 0.68, 0.78));
  const red = dark ? ['#8E3029', '#B84A3C', '#5E1F1C'] : ['#D24B38', '#F27A62', '#96342A'];
  return {
    places,
    room: paintRoom(places, dark),
    ...paintHouses(places, typeface, dark),
    arrow: paintArrow(pitch - block, dark),
    marbles: paintMarbles(),
    tree: paintTree(),
    shade: paintStill(
      [-0.9 * block, -0.9 * block, 1.8 * block, 1.8 * block],
      (canvas) =>
        canvas.drawRRect(
          Skia.RRectXY(Skia.XYWHRect(-0.5 * block, -0.5 * block, block, block), 0.18 * block, 0.18 * block),
          fill('#0A1426', 1, 0.07 * block),
        ),
      1,
    ),
    things,
    paint: newPaint(),
    ramp: [...red.map((ink) => fill(ink)), fill('#0A1426', 0.2), line('#FFD2C4', 1.1, dark ? 0.5 : 0.95)],
    dim: softLight('#0A1426'),
    plate: fill('#0A1426', 0.72),
    strike: line('#F27A62', 3, 0.95),
    ring: line('#FFE08A', 0.06 * pitch, 0.95),
    birds,
    cuts: cutBirds(),
    batch: newBatch(1),
  };
}

export function freeTown({ room, roofs, walls, arrow, marbles, tree, shade, birds }: TownArt) {
  'worklet';
  birds.dispose();
  for (const { image } of [room, roofs, walls, arrow, ...marbles, tree, shade]) image.dispose();
}

/** The middle of a roof, or of a bare plot. */
function roofAt({ x, y, pitch, block, floor, side }: Places, house: number, height: number) {
  'worklet';
  return { x: x + (house % side) * pitch + block / 2, y: y + Math.floor(house / side) * pitch + block / 2 - height * floor };
}

const PAD = 4;

/** Little roofs on an empty plot where something was crossed out: what it can still be. */
function drawNoted(canvas: SkCanvas, { houses, crossed }: World, plot: number, { places, roofs, things }: TownArt) {
  'worklet';
  if (!crossed[plot]) return;
  const left = leftFor(
    places.side,
    houses.map(({ floors }) => floors),
    plot,
    crossed[plot],
  );
  const at = roofAt(places, plot, 0);
  const size = (left.length > 4 ? 0.29 : 0.4) * places.block;
  const wide = left.length > 4 ? 3 : Math.min(2, left.length);
  const rows = Math.ceil(left.length / wide);
  const cut = roofs.whole.height / 2;
  for (let n = 0; n < left.length; n++) {
    const roof = { x: (left[n] - 1) * cut, y: 0, width: cut, height: cut };
    const place = {
      x: at.x + ((n % wide) - wide / 2) * size,
      y: at.y + (Math.floor(n / wide) - rows / 2) * size,
      width: size,
      height: size,
    };
    canvas.drawImageRectOptions(roofs.image, roof, place, FilterMode.Linear, MipmapMode.None, things);
  }
}

function drawHouse(canvas: SkCanvas, world: World, n: number, art: TownArt) {
  'worklet';
  const { places, roofs, walls, things } = art;
  const { block, floor, side } = places;
  const { height, floors, given, lean } = world.houses[n];
  const shown = clamp(floors || Math.ceil(height), 1, side);
  if (height <= 0.02) return drawNoted(canvas, world, n, art);
  const at = roofAt(places, n, height);
  const ground = at.y + height * floor;
  const wide = block + 2 * PAD;
  const [left, top] = [at.x - block / 2 - PAD, at.y - block / 2 - PAD];
  const detail = roofs.whole.height / (2 * wide);
  // Of the wall, from under the roof as far down as it reaches.
  const long = ground + block / 2 - at.y;
  const end = walls.whole.height;
  const part = Math.min(end, long * detail);
  const from = { x: (shown - 1) * wide * detail, y: end - part, width: wide * detail, height: part };
  canvas.save();
  if (lean.at) canvas.rotate(n % 2 ? lean.at : -lean.at, at.x, ground + block / 2);
  canvas.drawImageRectOptions(
    walls.image,
    from,
    { x: left, y: at.y, width: wide, height: long },
    FilterMode.Linear,
    MipmapMode.None,
    things,
  );
  const roof = { x: (shown - 1) * wide * detail, y: given ? wide * detail : 0, width: wide * detail, height: wide * detail };
  canvas.drawImageRectOptions(
    roofs.image,
    roof,
    { x: left, y: top, width: wide, height: wide },
    FilterMode.Linear,
    MipmapMode.None,
    things,
  );
  canvas.restore();
}

/** Over an empty plot that is held, or was: the roofs that could still stand there. Those crossed out are pale. */
function drawLeft(canvas: SkCanvas, world: World, { places, roofs, things, plate, strike }: TownArt) {
  'worklet';
  const { hand, houses, crossed, open } = world;
  const plot = hand && looks(world) ? hand.house : open;
  if (plot < 0) return;
  const left = leftFor(
    places.side,
    houses.map(({ floors }) => floors),
    plot,
  );
  const { x, y, wide, high, size, edge } = tagOf(places, plot, left.length);
  canvas.drawRRect({ rect: { x, y, width: wide, height: high }, rx: 14, ry: 14 }, plate);
  const cut = roofs.whole.height / 2;
  for (let n = 0; n < left.length; n++) {
    const roof = { x: (left[n] - 1) * cut, y: 0, width: cut, height: cut };
    const place = { x: x + edge + n * size, y: y + edge, width: size, height: size };
    const out = (crossed[plot] & (1 << (left[n] - 1))) > 0;
    things.setAlphaf(out ? 0.32 : 1);
    canvas.drawImageRectOptions(roofs.image, roof, place, FilterMode.Linear, MipmapMode.None, things);
    things.setAlphaf(1);
    if (out) canvas.drawLine(place.x + 9, place.y + size - 9, place.x + size - 9, place.y + 9, strike);
  }
}

/** The finger hides the roof that it pulls, so that is shown above it as well. */
function drawTag(canvas: SkCanvas, { hand, houses }: World, { places, roofs, things, dim }: TownArt) {
  'worklet';
  if (!hand?.moved) return;
  const { floors, given, height } = houses[hand.house];
  if (!floors) return;
  const { block, width } = places;
  const at = roofAt(places, hand.house, height);
  const size = Math.max(58, 0.9 * block);
  const cut = roofs.whole.height / 2;
  const [x, y] = [clamp(at.x, 0.6 * size, width - 0.6 * size), at.y - 0.5 * block - 0.85 * size];
  drawLight(canvas, x + 4, y + 8, 0.9 * size, 0.7, dim);
  const roof = { x: (floors - 1) * cut, y: given ? cut : 0, width: cut, height: cut };
  const place = { x: x - size / 2, y: y - size / 2, width: size, height: size };
  canvas.drawImageRectOptions(roofs.image, roof, place, FilterMode.Linear, MipmapMode.None, things);
}

const abs = (x: number) => {
  'worklet';
  return x < 0 ? -x : x;
};

/** From the edge of the higher roof to that of the lower one. */
function chuteOf({ block, side }: Places, high: number, low: number, a: SkPoint, b: SkPoint) {
  'worklet';
  const grip = 0.5 * block - 4;
  const s = Math.sign(low - high);
  if (abs(high - low) < side) return { x0: a.x + s * grip, y0: a.y + 0.12 * block, x1: b.x - s * grip, y1: b.y + 0.12 * block };
  // Down to the back its end would hide behind the taller house: there it reaches over both roofs.
  const over = s < 0 ? Math.max(0, 0.2 * block - 0.5 * (a.y - b.y - 2 * grip)) : 0;
  return { x0: a.x + 0.29 * block, y0: a.y + s * (grip - over), x1: b.x + 0.29 * block, y1: b.y - s * (grip - over) };
}

/** It stands in the gap and says who is taller. Obeyed, it lies down from one roof to the other. */
function drawArrow(canvas: SkCanvas, world: World, { high, low, down: { at: down } }: Arrow, art: TownArt) {
  'worklet';
  const { places, arrow, things, ramp } = art;
  const { block } = places;
  const { houses } = world;
  const level = abs(high - low) === 1;
  const [a, b] = [roofAt(places, high, houses[high].height), roofAt(places, low, houses[low].height)];
  const [ga, gb] = [roofAt(places, high, 0), roofAt(places, low, 0)];
  const way = level ? (low > high ? 0 : 180) : low > high ? 90 : -90;
  if (down < 0.98) {
    // A tall house in front would hide what stands behind it.
    const front = low > high ? b : a;
    const middle = (ga.y + gb.y) / 2;
    const [x, y] = [(ga.x + gb.x) / 2, (level ? middle : Math.min(middle, front.y - 0.64 * block)) - 3 - 3 * down];
    things.setAlphaf(1 - down);
    drawStamp(canvas, arrow, x, y, 1 - 0.25 * down, things, way);
    things.setAlphaf(1);
  }
  if (down <= 0.02) return;
  const half = 0.125 * block;
  const { x0, y0, x1, y1 } = chuteOf(places, high, low, a, b);
  const [ex, ey] = [lerp(x0, x1, down), lerp(y0, y1, down)];
  const [wx, wy] = level ? [0, half] : [half, 0];
  // A chute of red clay with a rim on either side.
  for (let n = 3; n >= 0; n--) {
    const [drop, wide] = [
      [0, 0.62],
      [0.8, 1],
      [3.6, 1],
      [6.4, 1.12],
    ][n];
    const path = Skia.PathBuilder.Make()
      .moveTo(x0 - wx * wide, y0 - wy * wide + drop)
      .lineTo(ex - wx * wide, ey - wy * wide + drop)
      .lineTo(ex + wx * wide, ey + wy * wide + drop)
      .lineTo(x0 + wx * wide, y0 + wy * wide + drop)
      .close()
      .detach();
    canvas.drawPath(path, ramp[n]);
    path.dispose();
  }
  canvas.drawLine(x0 - 0.98 * wx, y0 - 0.98 * wy, ex - 0.98 * wx, ey - 0.98 * wy, ramp[4]);
}

const glassOf = ({ marbles }: TownArt, n: number) => {
  'worklet';
  return marbles[Math.max(0, n) % marbles.length];
};

/** Twice up, then a rest: from 0 to 1. */
const hopAt = (time: number) => {
  'worklet';
  return time % 2.4 < 1.2 ? Math.max(0, Math.sin(5.2 * time)) : 0;
};

type Rolling = World['rolled'][number];

function drawMarble(canvas: SkCanvas, world: World, marble: Rolling, art: TownArt) {
  'worklet';
  const { houses } = world;
  const { places, dim, things } = art;
  const { block, pitch, floor } = places;
  const r = 0.175 * block;
  const from = marble.way[0];
  const a = roofAt(places, from, houses[from].height);
  const { part } = marble;
  let x = a.x;
  let y = a.y;
  let up = 0;
  let turn = 0;
  if (marble.way.length > 1) {
    const b = roofAt(places, marble.way[1], houses[marble.way[1]].height);
    // It rolls to the edge, falls, and bounces.
    const fall = clamp((part - 0.42) / 0.4, 0, 1);
    x = lerp(a.x, b.x, part);
    y = lerp(a.y, b.y, part < 0.42 ? 0 : part < 0.82 ? fall * fall : 1);
    if (a.x === b.x) y = lerp(a.y, b.y, part);
    // Where there is a chute, it takes it.
    if (world.arrows.some(({ high, low, down }) => high === from && low === marble.way[1] && down.at > 0.9)) {
      const { x0, y0, x1, y1 } = chuteOf(places, from, marble.way[1], a, b);
      const [p, q, t] =
        part < 0.3
          ? [a, { x: x0, y: y0 }, part / 0.3]
          : part < 0.75
            ? [{ x: x0, y: y0 }, { x: x1, y: y1 }, (part - 0.3) / 0.45]
            : [{ x: x1, y: y1 }, b, (part - 0.75) / 0.25];
      x = lerp(p.x, q.x, t);
      y = lerp(p.y, q.y, t);
    }
    up = part > 0.82 ? 5 * Math.sin((Math.PI * (part - 0.82)) / 0.18) : 0;
    turn = 260 * part;
  } else {
    // Into the street beside the house, and down it, until it lies before the town.
    const ground = a.y + houses[from].height * floor;
    const end = places.y + streetOf(places.side) * pitch;
    const gone = Math.min(1, marble.street / streetSeconds(places.side, from));
    x += 0.5 * marble.aside * pitch * part + 0.27 * pitch * gone * (marble.lane % 2 ? 1 : -1) * Math.ceil(marble.lane / 2);
    y = lerp(a.y, ground, part * part) - 16 * Math.sin(Math.PI * part) + (end - ground) * gone * (2 - gone);
    turn = 3 * (y - a.y);
  }
  drawLight(canvas, x + 0.5 * r + 0.4 * up, y + 0.6 * r + 0.4 * up, 1.7 * r, 0.75, dim);
  drawStamp(canvas, glassOf(art, world.marbles - marble.lane), x, y - 0.4 * r - up, r, things, turn);
}

/** When all houses stand, trees grow along the road behind the town and in front of it. */
function drawTrees(canvas: SkCanvas, world: World, art: TownArt, front: boolean) {
  'worklet';
  const { places, tree, things } = art;
  const { x, y, pitch, side } = places;
  const count = 2 * side - 1;
  for (let n = 0; n < count; n++) {
    const own = clamp(2.4 * world.green - 1.4 * hash01(n + (front ? 30 : 0)), 0, 1);
    if (own <= 0) continue;
    const grown = (0.74 + 0.34 * hash01(n + 5)) * (own + 0.24 * Math.sin(Math.PI * own));
    const px = x + (0.5 * n + 0.37 + 0.12 * (hash01(n + 50) - 0.5)) * pitch;
    const py = front ? y + (side + 0.3 + 0.16 * hash01(n + 70)) * pitch : y - (0.3 + 0.1 * hash01(n + 90)) * pitch;
    drawStamp(canvas, tree, px, py, 0.2 * pitch * grown, things, 2 * Math.sin(0.9 * world.time + n));
  }
}

/** Marbles of other days lie in the street before the town; the next that may roll hops. */
function drawMarbles(canvas: SkCanvas, { marbles, rolled, carried, done, green, time, still }: World, art: TownArt) {
  'worklet';
  const { places, things, dim } = art;
  const { x, y, pitch, side, block } = places;
  const lying = marbles - Math.max(0, rolled.length - 1);
  const first = Math.max(0, lying - 2 * side);
  const hops = done && green === 1 && !still && rolled.length > 0 && rolled.length < marblesFor(marbles);
  const r = 0.15 * block;
  const taken = rolled.length > 0 && carried?.lane === rolled.length ? 1 : 0;
  for (let n = first; n < lying - taken; n++) {
    const hop = hops && n === lying - 1 ? 0.2 * pitch * hopAt(time) : 0;
    const [mx, my] = [x + 0.2 * pitch + 2.06 * r * (n - first), y + streetOf(side) * pitch];
    drawLight(canvas, mx + 0.5 * r, my + 0.7 * r, 1.6 * r, 0.7, dim);
    drawStamp(canvas, glassOf(art, n), mx, my - hop, r, things, 47 * n);
  }
}

/** Somebody sleeps at the back of a roof, and is up and away when the marble comes. */
function drawGuest(canvas: SkCanvas, { guest, houses, green, time, still }: World, { places, birds, cuts, batch, things, dim }: TownArt) {
  'worklet';
  if (!guest || green < 1 || guest.away === 1) return;
  const { block } = places;
  const { roof, away, awake } = guest;
  const at = roofAt(places, roof, houses[roof].height);
  const size = Math.max(26, 0.46 * block);
  const [x, y] = [at.x + 0.3 * block + 150 * away * away, at.y - 0.26 * block - 260 * away ** 1.4 - 9 * Math.sin(22 * away)];
  if (!away) drawLight(canvas, x + 4, y + 1, 0.5 * size, 0.5, dim);
  const breath = still || away ? 0 : 0.05 * Math.sin(1.3 * time);
  put(batch, cuts[roof % cuts.length][away ? 3 : awake ? 0 : 1], size / BIRD.detail, breath + 0.3 * away, BIRD.x, BIRD.y, x, y);
  flush(canvas, birds, batch, things);
}

/** It waits before the new town, and hops now and then. */
function drawWaiting(canvas: SkCanvas, { done, rolled, carried, marbles, green, time, still }: World, art: TownArt) {
  'worklet';
  if (!done || rolled.length || carried || green < 1) return;
  const { places, things, dim } = art;
  const { x, y, pitch, side, block } = places;
  const r = 0.19 * block;
  const [mx, my] = [x + (side / 2 - 0.13) * pitch, y + streetOf(side) * pitch];
  const hop = still ? 0 : 0.26 * pitch * hopAt(time);
  drawLight(canvas, mx + 0.5 * r + 0.3 * hop, my + 0.7 * r, 1.7 * r, 0.75, dim);
  drawStamp(canvas, glassOf(art, marbles), mx, my - hop, r, things, 20);
}

/** Above the finger, so that one sees on which roof it will lie. */
function drawCarried(canvas: SkCanvas, { carried, marbles }: World, art: TownArt) {
  'worklet';
  if (!carried) return;
  const { places, things, dim } = art;
  const r = 0.22 * places.block;
  const { x, y } = carried;
  drawLight(canvas, x + 0.9 * r, y + 0.9 * r, 1.9 * r, 0.6, dim);
  drawStamp(canvas, glassOf(art, marbles - carried.lane), x, y - r, r, things, 20 + 2 * x);
}

const isOut = ({ street, way }: Rolling, side: number) => {
  'worklet';
  return street > 0.72 * streetSeconds(side, way[0]);
};

function drawRing(canvas: SkCanvas, { houses }: World, at: number, { places, ring }: TownArt) {
  'worklet';
  const { block } = places;
  const { x, y } = roofAt(places, at, houses[at].height);
  const rect = { x: x - block / 2, y: y - block / 2, width: block, height: block };
  canvas.drawRRect({ rect, rx: 0.18 * block, ry: 0.18 * block }, ring);
}

export function drawTown(canvas: SkCanvas, world: World, _area: unknown, art: TownArt) {
  'worklet';
  const { places, room, shade, paint } = art;
  const { houses, arrows, rolled, lit } = world;
  const { side } = places;
  // Another town was begun, whose ground is not painted yet.
  if (world.places.side !== side) return;
  paint.setAlphaf(1);
  drawStill(canvas, room, paint);
  // The taller, the longer its shadow.
  paint.setAlphaf(0.4);
  for (let n = 0; n < houses.length; n++) {
    const { height } = houses[n];
    if (height <= 0.02) continue;
    const { x, y } = roofAt(places, n, 0);
    const { width: wide } = shade.place;
    for (const part of [0.45, 1]) {
      const [left, top] = [x + 0.6 * part * (2 + height * places.floor), y + part * (4 + 0.8 * height * places.floor)];
      const place = { x: left - wide / 2, y: top - wide / 2, width: wide, height: wide };
      canvas.drawImageRectOptions(shade.image, shade.whole, place, FilterMode.Linear, MipmapMode.None, paint);
    }
  }
  paint.setAlphaf(1);
  drawTrees(canvas, world, art, false);
  drawMarbles(canvas, world, art);
  // Down the street it rolls behind the houses, and comes out before the trees.
  for (const marble of rolled) if (marble.street > 0 && !isOut(marble, side)) drawMarble(canvas, world, marble, art);
  for (let row = 0; row < side; row++) {
    for (const arrow of arrows)
      if (Math.floor(Math.min(arrow.high, arrow.low) / side) === row - 1 && abs(arrow.high - arrow.low) > 1 && arrow.down.at <= 0.02)
        drawArrow(canvas, world, arrow, art);
    for (let n = row * side; n < (row + 1) * side; n++) drawHouse(canvas, world, n, art);
    for (const arrow of arrows) {
      const upright = abs(arrow.high - arrow.low) > 1;
      if (Math.floor(Math.max(arrow.high, arrow.low) / side) === row && (!upright || arrow.down.at > 0.02))
        drawArrow(canvas, world, arrow, art);
    }
    for (const marble of rolled)
      if (!marble.street && Math.floor(Math.max(marble.way[0], marble.way[1] ?? 0) / side) === row) drawMarble(canvas, world, marble, art);
  }
  drawTrees(canvas, world, art, true);
  for (const marble of rolled) if (isOut(marble, side) && marble.lane !== world.carried?.lane) drawMarble(canvas, world, marble, art);
  drawWaiting(canvas, world, art);
  drawGuest(canvas, world, art);
  drawCarried(canvas, world, art);
  for (const at of lit) drawRing(canvas, world, at, art);
  if (world.open >= 0) drawRing(canvas, world, world.open, art);
  drawTag(canvas, world, art);
  drawLeft(canvas, world, art);
}
