import { ClipOp, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, SMOOTH, type Still } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { type Arms, drawArm, drawFingers, freeArms, loadArms } from '../../shared/arms/arms';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { berthIn, type Places, paintCandle, paintRoom, paintWater } from './room';
import { DUCK, SIDE } from './rules';
import { ACROSS, ALONG, CORK, cuts, DETAIL, FLEET, foams, TILT } from './sheet';
import { gone, RISES, risen, type Tub, WHISTLES } from './sim';
import type { Bath } from './world';

export type Art = {
  places: Places;
  room: Still;
  waters: readonly [Still, Still];
  things: SkImage;
  /** The duck, as she turns. */
  duck: SkImage;
  turns: SkHostRect[];
  ducks: Batch;
  arms: Arms;
  sprites: ReturnType<typeof cuts>;
  foams: ReturnType<typeof foams>;
  batch: Batch;
  /** Of what is put, all that casts a shadow which can be seen: in the midst of the foam nobody sees it. */
  cast: Pick<Batch, 'sprites' | 'places'>;
  over: SkPaint;
  plain: SkPaint;
  shade: SkPaint;
  /** Turns pictures into their own shadows. */
  dim: SkPaint;
  ring: SkPaint;
  chain: SkPaint;
  shine: SkPaint;
  dent: SkPaint;
  /** In the evening a candle stands on the upper left. */
  candle?: Still;
  /** Four arms around the drain, in cells. */
  whirl: SkPath;
};

function paintWhirl() {
  const arms = Skia.PathBuilder.Make();
  for (let arm = 0; arm < 4; arm++) {
    const points = Array.from({ length: 22 }, (_, n) => {
      const [r, angle] = [0.42 + 0.012 * n * n * (0.4 + 0.1 * arm), 1.57 * arm - 0.2 * n];
      return { x: r * Math.cos(angle), y: r * Math.sin(angle) };
    });
    arms.addPoly(points, false);
  }
  return arms.detach();
}

/** The duck's picture: all ways in which she may look. */
const DUCKS = { columns: 6, rows: 4 };

export async function paintArt(places: Places, dark: boolean): Promise<Art> {
  const { area } = places;
  const dusk = dark ? colourShare(0.69, 0.75, 0.83) : undefined;
  const [things, duck, arms] = await Promise.all([
    loadImage(artPictures['battleship-things']),
    loadImage(artPictures['ice-duck']),
    loadArms(0.55 * places.tubs[0].cell, dusk),
  ]);
  const [wide, high] = [duck.width() / DUCKS.columns, duck.height() / DUCKS.rows];
  const over = newPaint();
  if (dusk) over.setColorFilter(dusk);
  const dim = newPaint();
  dim.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.02, 0, 0, 0, 0, 0.16, 0, 0, 0, 0, 0.26, 0, 0, 0, 0.42, 0]));
  return {
    places,
    dim,
    room: paintRoom(places, dark),
    waters: [paintWater(places.tubs[0], dark), paintWater(places.tubs[1], dark)],
    things,
    duck,
    turns: Array.from({ length: DUCKS.columns * DUCKS.rows }, (_, n) =>
      Skia.XYWHRect((n % DUCKS.columns) * wide, Math.floor(n / DUCKS.columns) * high, wide, high),
    ),
    ducks: newBatch(2),
    arms,
    sprites: cuts(),
    foams: foams(),
    batch: newBatch(260, 40),
    cast: { sprites: [], places: [] },
    over,
    plain: newPaint(),
    shade: fill([8, 34, 54], 0.34),
    ring: line([224, 248, 250], 1.6, 0.8),
    whirl: paintWhirl(),
    chain: fill([134, 124, 104]),
    shine: fill([250, 244, 226]),
    dent: fill([38, 52, 70], 0.92),
    candle: dark ? paintCandle(area) : undefined,
  };
}

export function freeArt({ room, waters, things, duck, arms, candle }: Art) {
  'worklet';
  freeArms(arms);
  duck.dispose();
  candle?.image.dispose();
  for (const image of [room.image, waters[0].image, waters[1].image, things]) image.dispose();
}

/** Puts a heap of foam, or a fleck of it, with its middle at a place. */
function putPuff({ batch, foams }: Art, n: number, scale: number, lean: number, x: number, y: number) {
  'worklet';
  const puff = foams[n % foams.length];
  put(batch, puff.sprite, scale, lean, puff.x, puff.y, x, y);
}

/** What was put last casts a shadow. */
function casts({ batch, cast }: Art) {
  'worklet';
  const last = batch.places.length - 1;
  cast.sprites.push(batch.sprites[last]);
  cast.places.push(batch.places[last]);
}

/** Draws what has been put, with its shadow to the right and below: of all of it, or of what `casts`. */
function drawShaded(canvas: SkCanvas, { batch, cast, things, dim, over }: Art, off: number) {
  'worklet';
  if (!batch.places.length) return;
  const { sprites, places } = cast.places.length ? cast : batch;
  canvas.save();
  canvas.translate(off, 1.3 * off);
  canvas.drawAtlas(things, sprites, places, dim, undefined, undefined, SMOOTH);
  canvas.restore();
  cast.sprites.length = 0;
  cast.places.length = 0;
  flush(canvas, things, batch, over);
}

/** So many seconds a found ship is still under the foam. */
const DEEP = 0.16;

/** Where something floats while the water goes, and how much of it is left: all turns towards the drain, what is near it first. */
function swirl({ drained, turn }: Tub, col: number, row: number): readonly [number, number, number] {
  'worklet';
  if (drained === 0) return [col, row, 1];
  const [dx, dy] = [col - SIDE / 2, row - SIDE / 2];
  const far = Math.hypot(dx, dy);
  const left = Math.max(0, far - 6.6 * drained ** 1.5);
  const angle = (turn * 1.5) / (0.7 + 0.35 * left);
  const [c, s] = [Math.cos(angle), Math.sin(angle)];
  const pull = far ? left / far : 0;
  const inside = (at: number) => Math.min(SIDE - 0.5, Math.max(0.5, at));
  return [
    inside(SIDE / 2 + pull * (c * dx - s * dy)),
    inside(SIDE / 2 + pull * (s * dx + c * dy)),
    Math.min(1, left / 1.3) * (1 - 0.55 * drained),
  ];
}

/** Whether foam has closed over something of yours. */
function isCovered({ covered, gap, ships }: Tub, n: number) {
  'worklet';
  return covered && gap[Math.round(ships[n].row) * SIDE + Math.round(ships[n].col)] < 0.2;
}

/** The duck floats where she is; startled, she turns round and round, and looks who it was. */
function drawDuck(canvas: SkCanvas, art: Art, world: Bath, who: 0 | 1, at: 0 | 1) {
  'worklet';
  const tub = world.tubs[who];
  const ship = tub.ships[DUCK];
  const seen = who === 1 ? ship && !isCovered(tub, DUCK) : ship?.found >= 0 || tub.drained > 0;
  if (!ship || !seen) return;
  const { places, ducks, turns, duck, over, dim } = art;
  const { x, y, cell } = places.tubs[at];
  const { col, row, found } = ship;
  const since = found < 0 || found > 2.4 ? 2.4 : found;
  const up = Math.sin(Math.min(1, since / 0.5) * Math.PI) * 0.9;
  const look = Math.floor(18 + 10 * (2.4 - since) ** 2) % turns.length;
  const [px, py, left] = swirl(tub, col + 0.5, row + 0.5);
  const scale = ((1.35 + 0.3 * up) * cell * (tub.drained ? Math.max(0.8, left) : 1)) / turns[0].width;
  const [cx, cy] = tub.drained ? [col + 0.5, row + 0.5] : [px, py];
  const rock = found >= 0 && since < 2.4 ? 0.12 * Math.sin(14 * since) : 0;
  const [mx, my] = [turns[0].width / 2, 0.66 * turns[0].height];
  put(ducks, turns[look], scale, rock, mx, my, x + cx * cell, y + (cy * TILT - 0.5 * up) * cell);
  canvas.save();
  canvas.translate(0.06 * cell, (0.08 + 0.5 * up) * cell);
  canvas.drawAtlas(duck, ducks.sprites, ducks.places, dim, undefined, undefined, SMOOTH);
  canvas.restore();
  flush(canvas, duck, ducks, over);
}

/** What can be seen of a ship through the holes, or all of it. */
function putShip(art: Art, tub: Tub, n: number, at: 0 | 1, whole: boolean) {
  'worklet';
  const { batch, sprites, places } = art;
  const { x, y, cell } = places.tubs[at];
  const { col, row, along } = tub.ships[n];
  const sprite = (along ? sprites.along : sprites.across)[n];
  const scale = cell / DETAIL;
  const long = FLEET[n];
  if (whole) {
    const [mx, my] = along ? [col + 0.5, row + long / 2] : [col + long / 2, row + 0.5];
    const [px, py] = along ? [sprite.width / 2, (ALONG.y + (long * TILT) / 2) * DETAIL] : [sprite.width / 2, ACROSS.y * DETAIL];
    put(batch, sprite, scale, 0, px, py, x + mx * cell, y + my * TILT * cell);
    return;
  }
  for (let k = 0; k < long; k++) {
    const [c, r] = along ? [col, row + k] : [col + k, row];
    const cut = batch.cut[batch.places.length];
    if (!tub.open[r * SIDE + c] || !cut) continue;
    if (along) {
      const top = (ALONG.y + (k - 0.12) * TILT) * DETAIL;
      cut.setXYWH(sprite.x, sprite.y + top, sprite.width, 1.24 * TILT * DETAIL);
      put(batch, cut, scale, 0, sprite.width / 2, 0.12 * TILT * DETAIL, x + (c + 0.5) * cell, y + r * TILT * cell);
    } else {
      const left = ACROSS.more / 2 + k - 0.12;
      cut.setXYWH(sprite.x + left * DETAIL, sprite.y + 0.3 * DETAIL, 1.24 * DETAIL, 1.3 * DETAIL);
      put(batch, cut, scale, 0, 0.12 * DETAIL, (ACROSS.y - 0.3) * DETAIL, x + c * cell, y + (r + 0.5) * TILT * cell);
    }
  }
}

/** Foam lies in two layers: small heaps where four cells meet, and one heap on each cell. */
function putFoam(art: Art, tub: Tub, at: 0 | 1) {
  'worklet';
  const { x, y, cell } = art.places.tubs[at];
  const scale = cell / DETAIL;
  const { gap, finger } = tub;
  const lay = (n: number, col: number, row: number, size: number, seen: boolean) => {
    if (size < 0.06) return;
    const [px, py, left] = swirl(tub, col, row);
    const share = size * left;
    if (share < 0.05) return;
    putPuff(art, n, scale * share, ((n * 7) % 5) * 0.12 - 0.24, x + px * cell, y + py * TILT * cell);
    if (seen || left < 1) casts(art);
  };
  for (let row = 1; row < SIDE; row++) {
    for (let col = 1; col < SIDE; col++) {
      const n = row * SIDE + col;
      const open = gap[n] + gap[n - 1] + gap[n - SIDE] + gap[n - SIDE - 1];
      lay(n * 5, col + 0.5 * tub.x[n], row + 0.5 * tub.y[n], 0.6 * (1 - 0.42 * open), open > 0.02);
    }
  }
  for (let n = 0; n < SIDE * SIDE; n++) {
    const [col, row] = [(n % SIDE) + 0.5, Math.floor(n / SIDE) + 0.5];
    const near = finger.deep > 0.01 ? finger.deep * Math.max(0, 1 - Math.hypot(col - finger.x, row - finger.y) / 1.1) : 0;
    const cover = (0.82 + 0.03 * ((n * 5) % 4)) * (1 - gap[n]) * (1 - 0.55 * near);
    // Its shadow falls to the right and below, and between the foam and the tub.
    const rim = n < SIDE || n % SIDE === 0 || n % SIDE === SIDE - 1 || n >= SIDE * (SIDE - 1);
    const seen = rim || near > 0 || gap[n + 1] + gap[n + SIDE - 1] + gap[n + SIDE] + gap[n + SIDE + 1] > 0.02;
    // What stands in the row below it is tall: foam makes room for that, too.
    const tall = n + SIDE < gap.length ? gap[n + SIDE] * (1 - gap[n]) : 0;
    // At the edge it lies a little further in.
    const top = row + tub.y[n] + 0.025 * (4 - row) - 0.02 - 0.2 * tall;
    lay(n * 3 + 1, col + tub.x[n] + 0.02 * (4 - col), top, cover * (1 - 0.2 * tall), seen);
  }
}

/** While it runs out, it turns, grows clear and shrinks to a puddle. */
function drawWater(canvas: SkCanvas, { places, waters, plain, ring, whirl }: Art, { drained, turn }: Tub, at: 0 | 1) {
  'worklet';
  plain.setAlphaf(1 - 0.62 * drained);
  if (drained === 0) {
    drawStill(canvas, waters[at], plain);
    return;
  }
  const { x, y, cell } = places.tubs[at];
  const low = smoothstep(0.35, 1, drained);
  canvas.save();
  canvas.translate(x + (SIDE / 2) * cell, y + (SIDE / 2) * TILT * cell);
  const half = (SIDE / 2) * cell * (1 - low);
  const round = half * Math.min(1, 0.15 + 1.7 * low);
  const puddle = { rect: { x: -half, y: -half * TILT, width: 2 * half, height: 2 * half * TILT }, rx: round, ry: round * TILT };
  canvas.save();
  canvas.clipRRect(puddle, ClipOp.Intersect, true);
  canvas.translate(-x - (SIDE / 2) * cell, -y - (SIDE / 2) * TILT * cell);
  drawStill(canvas, waters[at], plain);
  canvas.translate(x + (SIDE / 2) * cell, y + (SIDE / 2) * TILT * cell);
  const size = cell * (1 - 0.6 * low);
  canvas.scale(size, size * TILT);
  canvas.rotate(150 * turn, 0, 0);
  ring.setStrokeWidth(0.07);
  ring.setAlphaf(0.8 * Math.min(1, 6 * drained) * (1 - low));
  canvas.drawPath(whirl, ring);
  ring.setStrokeWidth(1.6);
  canvas.restore();
  ring.setAlphaf(0.75 * Math.min(1, 5 * low) * Math.min(1, 8 * (1 - low)));
  canvas.drawRRect(puddle, ring);
  canvas.restore();
}

/** The plug hangs on a chain from the rim; once it is out, it comes to lie there. */
function drawPlug(canvas: SkCanvas, art: Art, { plug, drained }: Tub, at: 0 | 1) {
  'worklet';
  const { places, batch, sprites, chain, shine } = art;
  const { x, y, cell } = places.tubs[at];
  const out = Math.min(1, 4 * drained);
  const rest = out * out * (3 - 2 * out);
  const [fromX, fromY] = [x + 4 * cell, y + (4 - 1.6 * plug) * TILT * cell];
  const [mx, my] = [fromX + 1.5 * cell * rest, fromY + (y - 0.02 * cell - fromY) * rest - Math.sin(Math.PI * rest) * 0.6 * cell];
  const [ax, ay] = [x + 3.1 * cell, y - 0.16 * cell];
  const beads = 24;
  for (let n = 0; n <= beads; n++) {
    const t = n / beads;
    const sag = 4 * t * (1 - t) * (0.25 + 0.4 * rest) * cell;
    canvas.drawCircle(ax + (mx - ax) * t, ay + (my - 0.25 * cell - ay) * t + sag, 0.05 * cell, chain);
    canvas.drawCircle(ax + (mx - ax) * t - 0.016 * cell, ay + (my - 0.25 * cell - ay) * t + sag - 0.018 * cell, 0.022 * cell, shine);
  }
  put(batch, sprites.plug, cell / DETAIL, 0.25 * rest, 0.75 * DETAIL, 0.75 * DETAIL, mx, my);
  drawShaded(canvas, art, 0.08 * cell);
}

/** A cork leaves a dent in tin: it tells a hit from a hole in the foam, also where a ship lies bare. */
function drawDents(canvas: SkCanvas, { places, dent, shine }: Art, { ships, open, drained }: Tub, at: 0 | 1) {
  'worklet';
  const { x, y, cell } = places.tubs[at];
  for (let n = 0; n < DUCK && n < ships.length; n++) {
    const { col, row, along, found } = ships[n];
    if (found >= 0 || drained > 0) continue;
    for (let k = 0; k < FLEET[n]; k++) {
      const [c, r] = along ? [col, row + k] : [col + k, row];
      if (!open[Math.round(r) * SIDE + Math.round(c)]) continue;
      const [px, py] = [x + (c + 0.5) * cell, y + (r + 0.46) * TILT * cell];
      canvas.drawCircle(px + 0.03 * cell, py + 0.035 * cell, 0.2 * cell, shine);
      canvas.drawCircle(px, py, 0.19 * cell, dent);
    }
  }
}

function drawTub(canvas: SkCanvas, art: Art, world: Bath, who: 0 | 1) {
  'worklet';
  const { places, batch, ring, sprites } = art;
  const at = who === world.large ? 0 : 1;
  const tub = world.tubs[who];
  const { x, y, cell } = places.tubs[at];
  const high = cell * TILT;
  const all = who === 1 || tub.drained > 0;
  if (tub.drained > 0) {
    if (who === 0) {
      const sprite = sprites.lost[world.now.lost % sprites.lost.length];
      const { x: lx, y: ly } = world.lies;
      put(
        batch,
        sprite,
        (1.5 * cell) / DETAIL,
        0.3 * world.now.lost - 0.4,
        sprite.width / 2,
        sprite.height / 2,
        x + lx * cell,
        y + ly * high,
      );
    }
    drawShaded(canvas, art, 0.05 * cell);
  }
  if (tub.drained < 1) drawWater(canvas, art, tub, at);
  for (const { to, col, row, age, does } of world.corks) {
    if (to !== who || does === 'flies' || age > 1.4 || tub.drained) continue;
    for (let n = 0; n < 2; n++) {
      const wide = Math.min(0.52, 0.75 * (age - 0.22 * n)) * cell;
      if (wide <= 0) continue;
      ring.setAlphaf(0.7 * (1 - age / 1.4));
      canvas.drawOval(
        { x: x + (col + 0.5) * cell - wide, y: y + (row + 0.5) * high - wide * TILT, width: 2 * wide, height: 2 * wide * TILT },
        ring,
      );
    }
  }
  for (let n = 0; n < DUCK && n < tub.ships.length; n++) {
    if (tub.ships[n].found < DEEP && !isCovered(tub, n)) putShip(art, tub, n, at, all || tub.ships[n].found >= 0);
  }
  drawShaded(canvas, art, 0.05 * cell);
  drawDents(canvas, art, tub, at);
  putFoam(art, tub, at);
  const [half, scale] = [(CORK * DETAIL) / 2, cell / DETAIL];
  for (const { to, col, row, age, does } of world.corks) {
    if (to !== who || does !== 'floats') continue;
    const [px, py, left] = swirl(tub, col + 0.5, row + 0.5);
    if (left < 0.05) continue;
    const bob = Math.exp(-2 * age) * Math.sin(13 * age) * 0.2 + 0.02 * Math.sin(1.7 * world.age + col);
    put(
      batch,
      sprites.corks[(col + row) % 2],
      scale * Math.sqrt(left),
      0.5 * bob + 2 * tub.turn,
      half,
      half,
      x + px * cell,
      y + (py + bob) * high,
    );
    casts(art);
  }
  for (const { tub: to, x: fx, y: fy, z, size } of world.flecks) {
    if (to !== who) continue;
    putPuff(art, 0, scale * size, 0, x + fx * cell, y + (fy * TILT - 0.55 * z) * cell);
    casts(art);
  }
  drawShaded(canvas, art, 0.09 * cell);
  drawDuck(canvas, art, world, who, at);
  if (tub.plug > 0) drawPlug(canvas, art, tub, at);
}

/** Found ships come up out of the foam, whistle, and paddle to the soap; yours go to the soap next door, out of the picture. */
function drawFound(canvas: SkCanvas, art: Art, world: Bath, who: 0 | 1) {
  'worklet';
  const { places, batch, sprites } = art;
  const { dish } = places;
  const { x, y, cell } = places.tubs[who === world.large ? 0 : 1];
  const { ships } = world.tubs[who];
  for (let n = 0; n < DUCK && n < ships.length; n++) {
    const { col, row, along, found } = ships[n];
    if (found < DEEP || (who === 1 && gone(ships[n]) === 1)) continue;
    const [up, way] = [risen(ships[n]), gone(ships[n])];
    const long = FLEET[n];
    const berth = berthIn(dish, n);
    const [sx, sy] = along ? [col + 0.5, row + long / 2] : [col + long / 2, row + 0.5];
    const [fromX, fromY] = [x + sx * cell, y + sy * TILT * cell];
    const [toX, toY] = who === 1 ? [places.area.width / 2, places.tubs[0].y - 0.3 * places.tubs[0].cell] : [berth.x, berth.y];
    // Over the rim it hops.
    const hop = Math.sin(Math.PI * way) * 1.1 * cell;
    const size = (cell + (berth.cell - cell) * way) * (1 + 0.1 * up * (1 - way));
    const [px, py] = [fromX + (toX - fromX) * way, fromY + (toY - fromY) * way];
    const lift = 0.22 * up * cell * (1 - way) + hop;
    const lying = !along && way < 0.5;
    const sprite = (lying ? sprites.across : sprites.along)[n];
    const rock = way > 0 && way < 1 ? 0.09 * Math.sin(19 * way) : 0.05 * Math.sin(9 * found) * (1 - way) * up;
    put(batch, sprite, size / DETAIL, rock, sprite.width / 2, (lying ? ACROSS.y : ALONG.y + (long * TILT) / 2) * DETAIL, px, py - lift);
    drawShaded(canvas, art, 0.07 * size + 0.36 * lift);
    const whistle = found - 0.7 * RISES;
    for (let k = 0; k < 5; k++) {
      const age = whistle - 0.16 * k;
      if (age <= 0 || age > WHISTLES) continue;
      const share = age / WHISTLES;
      const puff = 0.46 * Math.sin(Math.PI * Math.min(1, 0.15 + 0.85 * share));
      const [left, top] = [px + (0.05 * k + 0.5 * share) * cell, py - lift - (0.5 + 1.3 * share) * cell];
      putPuff(art, k, (puff * cell) / DETAIL, 0, left, top);
    }
    drawShaded(canvas, art, 0.16 * cell);
  }
}

/** Corks on their way, from one tub to the other and back. */
function drawCorks(canvas: SkCanvas, { places, batch, sprites, things, over, shade }: Art, world: Bath) {
  'worklet';
  for (const { to, col, row, age, long, does } of world.corks) {
    if (does !== 'flies' && does !== 'returns') continue;
    const [there, here] = [places.tubs[to], places.tubs[1 - to]];
    const way = does === 'flies' ? age / long : 1 - age / 0.8;
    const [fx, fy] = [here.x + (SIDE / 2) * here.cell, here.y + (to ? 7 : 1) * TILT * here.cell];
    const [tx, ty] = [there.x + (col + 0.5) * there.cell, there.y + (row + 0.5) * TILT * there.cell];
    const [x, y] = [fx + (tx - fx) * way, fy + (ty - fy) * way];
    const high = 4 * way * (1 - way);
    const cell = here.cell + (there.cell - here.cell) * way;
    const up = high * 2.6 * places.tubs[0].cell;
    const wide = cell * (0.2 + 0.1 * high);
    canvas.drawOval({ x: x - wide + 0.25 * up, y: y - 0.7 * wide + 0.15 * up, width: 2 * wide, height: 1.4 * wide }, shade);
    put(batch, sprites.corks[0], (cell / DETAIL) * (1 + 0.75 * high), 11 * way, (CORK * DETAIL) / 2, (CORK * DETAIL) / 2, x, y - up);
  }
  flush(canvas, things, batch, over);
}

export function drawArt(canvas: SkCanvas, world: Bath, _area: unknown, art: Art) {
  'worklet';
  const { arm, places } = world;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);
  drawTub(canvas, art, world, 0);
  drawTub(canvas, art, world, 1);
  drawFound(canvas, art, world, 1);
  drawFound(canvas, art, world, 0);
  if (arm.seen && arm.y > -150) {
    // It comes from the other side of the tub.
    const from = { x: 0.6 * places.area.width, y: -60 };
    const reach = { x: arm.x, y: arm.y, from, long: 0.8 * places.area.height, pose: 'open' } as const;
    drawArm(canvas, art.arms, world.now.guest, reach, 10, 16);
    drawFingers(canvas, art.arms, world.now.guest, reach);
  }
  drawCorks(canvas, art, world);
  art.plain.setAlphaf(1);
  if (art.candle) drawStill(canvas, art.candle, art.plain);
}
