import { ClipOp, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, line, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { WHITE } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { drawCan, drawGround, drawWeed, type ErrandArt, freeErrands, paintErrands } from './errandArt';
import { FEW } from './hands';
import { BOX, COLUMNS, EARTH, GEM, GROUND, KINDS, PLANT, ROWS } from './looks';
import { columnOf, rowOf } from './rules';
import { RINGS, SINKS } from './sim';
import { type Bee, type Garden, leftIn, type Place, type Plant, type Stone } from './world';

export type GardenArt = ErrandArt & {
  room: Still;
  stones: SkImage;
  plants: SkImage;
  gems: SkHostRect[];
  growing: SkHostRect[];
  ground: Batch;
  beds: Batch;
  shades: Batch;
  above: Batch;
  /** What a stone sounds like to the eye, and its promise. */
  ring: Still;
  glow: Still;
  /** Sunlight, on earth that is still bare. */
  sun: Still;
  bed: SkHostRect;
  over: SkPaint;
  /** For what lies in the shade of a stone. */
  shaded: SkPaint;
  plain: SkPaint;
};

const ROOMS = {
  light: { wall: [152, 186, 152], floor: [138, 174, 140], shade: [50, 78, 62], light: [240, 250, 226], glow: 0.34 },
  dark: { wall: [44, 64, 54], floor: [36, 56, 46], shade: [8, 16, 14], light: [170, 200, 160], glow: 0.12 },
} as const;

/** The bed with its box, on the tiles, and the hive behind it. */
function paintRoom({ x, y, cell, hive }: Place, area: PlayArea, dark: boolean, [earth, box, home]: SkImage[]) {
  const { rim, front } = BOX;
  const [wide, high] = [COLUMNS * cell, ROWS * cell];
  const edge = rim * cell;
  const outer = (grow: number) =>
    Skia.RRectXY(
      Skia.XYWHRect(x - edge - grow, y - edge - grow, wide + 2 * edge + 2 * grow, high + 2 * edge + front * cell + 2 * grow),
      14,
      14,
    );
  const bend = y - edge - (hive.size > 60 ? 0.62 * hive.size : 0);
  const tiles = paintTiles(area, { ...ROOMS[dark ? 'dark' : 'light'], bend });
  const room = paintStill([0, 0, area.width, area.height], (canvas) => {
    drawStill(canvas, tiles, newPaint());
    if (dark) {
      // somebody has left a lamp over the bed
      const middle = [x + wide / 2, y + high / 2] as const;
      canvas.drawPaint(
        around(middle, 0.75 * high, [
          [0, [255, 222, 160], 0.34],
          [0.62, [255, 214, 150], 0.13],
          [1, [255, 214, 150], 0],
        ]),
      );
    }
    if (hive.size > 60) {
      const [left, top] = [hive.x - hive.size / 2, hive.y - 0.78 * hive.size];
      const shade = Skia.XYWHRect(left + 0.2 * hive.size, top + 0.5 * hive.size, 0.9 * hive.size, 0.42 * hive.size);
      canvas.drawOval(shade, fill([16, 28, 22], dark ? 0.6 : 0.42, 0.07 * hive.size));
      drawStill(canvas, stillOf(home, [left, top, hive.size, hive.size]), newPaint());
    }
    const shadow = dark ? 0.7 : 0.42;
    for (const [blur, share, off] of [
      [20, 0.7, 14],
      [5, 1, 4],
    ]) {
      canvas.save();
      canvas.translate(off, off);
      canvas.drawRRect(outer(-3), fill([14, 26, 20], shadow * share, blur));
      canvas.restore();
    }
    const piece = stillOf(earth, [0, 0, EARTH.places * cell, EARTH.places * cell]);
    canvas.save();
    canvas.clipRRect(Skia.RRectXY(Skia.XYWHRect(x - 2, y - 2, wide + 4, high + 4), 8, 8), ClipOp.Intersect, true);
    for (let row = 0; row < ROWS; row += EARTH.places)
      for (let column = 0; column < COLUMNS; column += EARTH.places)
        drawStamp(canvas, piece, x + column * cell, y + row * cell, 1, newPaint());
    canvas.restore();
    drawStill(canvas, stillOf(box, [x - edge, y - edge, wide + 2 * edge, high + 2 * edge + front * cell]), newPaint());
  });
  tiles.image.dispose();
  return room;
}

const cut = (side: number, rows: number) =>
  Array.from({ length: rows * KINDS }, (_, n) => Skia.XYWHRect((n % KINDS) * side, Math.floor(n / KINDS) * side, side, side));

/** Each plant gets its shade on the earth, to the lower right: soft edges are dear in a file, and quickly made. */
function withShades(plants: SkImage) {
  const { side } = PLANT;
  const shaded = paintImage(plants.width(), plants.height(), (canvas) => {
    cut(side, PLANT.rows).forEach((cell, n) => {
      const size = Math.floor(n / KINDS);
      const paint = newPaint();
      const dark = Skia.Color('rgba(24, 10, 16, 0.62)');
      paint.setImageFilter(Skia.ImageFilter.MakeDropShadow(3 + 2 * size, 4 + 3 * size, 2.5 + size, 2.5 + size, dark, null));
      canvas.save();
      canvas.clipRect(cell, ClipOp.Intersect, false);
      canvas.drawImageRect(plants, cell, cell, paint);
      canvas.restore();
    });
  });
  plants.dispose();
  return shaded;
}

export async function paintGarden(place: Place, { dark, area }: Looks): Promise<GardenArt> {
  const names = [
    'gem-garden-stones',
    'gem-garden-plants',
    'gem-garden-earth',
    'gem-garden-box',
    'gem-garden-hive',
    'gem-garden-can',
  ] as const;
  const [stones, plants, earth, box, hive, can] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const room = paintRoom(place, area, dark, [earth, box, hive]);
  for (const image of [earth, box, hive]) image.dispose();
  const { x, y, cell } = place;
  const shaded = newPaint();
  shaded.setColorFilter(colourShare(0.66, 0.63, 0.68));
  return {
    ...paintErrands(place, can, dark),
    room,
    stones,
    plants: withShades(plants),
    gems: cut(GEM.side, GEM.rows),
    growing: cut(PLANT.side, PLANT.rows),
    ground: newBatch(2 * COLUMNS * ROWS),
    beds: newBatch(COLUMNS * ROWS),
    shades: newBatch(2 * COLUMNS * ROWS),
    above: newBatch(2 * COLUMNS * ROWS),
    ring: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 0.9, line(WHITE, 0.05, 1, 0.03)), 90),
    glow: paintStill(
      [-1, -1, 2, 2],
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0, [255, 252, 226], 0.95],
            [0.45, [255, 244, 200], 0.5],
            [1, [255, 244, 200], 0],
          ]),
        ),
      50,
    ),
    sun: paintStill(
      [-1, -1, 2, 2],
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0, [255, 210, 96], 1],
            [0.55, [255, 196, 84], 0.55],
            [1, [255, 186, 70], 0],
          ]),
        ),
      50,
    ),
    bed: Skia.XYWHRect(x, y, COLUMNS * cell, ROWS * cell),
    over: newPaint(),
    shaded,
    plain: unsmoothed(),
  };
}

export function freeGarden(art: GardenArt) {
  'worklet';
  const { room, ring, glow, sun, stones, plants } = art;
  freeErrands(art);
  for (const { image } of [room, ring, glow, sun]) image.dispose();
  stones.dispose();
  plants.dispose();
}

function putPlant({ place, full }: Garden, { beds, growing }: GardenArt, plant: Plant, cell: number) {
  'worklet';
  const { kind, size, open, pressed } = plant;
  // pressed down it spreads; when all is done, it may stand as high as it likes
  const grown = Math.max(0, open.at) * (0.93 + 0.07 * pressed + (full === undefined ? 0 : 0.26 * smoothstep(0.5, 2, full)));
  const scale = ((0.5 * place.cell) / PLANT.detail) * grown * (size === 2 ? 1.24 : 1.12);
  const turn = 1.9 * cell + 0.7 * (1 - open.at);
  const middle = PLANT.side / 2;
  const [x, y] = [place.x + (columnOf(cell) + 0.5) * place.cell, place.y + (rowOf(cell) + 0.5) * place.cell];
  put(beds, growing[size * KINDS + kind], scale, 0.5 * Math.sin(turn), middle, middle, x, y);
}

function putStone(world: Garden, art: GardenArt, stone: Stone, cell: number) {
  'worklet';
  const { place, hand, paths } = world;
  const { gems, shades, above, ground } = art;
  const { kind, x, y, tilt, rings = 0, glow } = stone;
  const row = rowOf(cell);
  const slides = paths.includes(row);
  const middle = GEM.side / 2;
  const isHeld = hand?.cell === cell;
  const sunk = smoothstep(RINGS, RINGS + SINKS, rings);
  const hum = rings > 0 && rings < RINGS ? 0.05 * Math.sin(75 * rings) * (1 - rings / RINGS) : 0;
  const up = (isHeld ? 0.07 : 0) + 0.05 * glow + (rings > 0 ? 0.1 * smoothstep(0, 0.08, rings) * (1 - sunk) : 0);
  const size = ((0.365 * place.cell) / GEM.detail) * (1 + up + hum) * (1 - 0.62 * sunk);
  const wide = columnOf(cell) + 0.5 + x.at;
  const column = slides ? ((wide % COLUMNS) + COLUMNS) % COLUMNS : wide;
  const top = place.y + (row + 0.5 + y.at - 0.5 * up) * place.cell;
  // on a path a stone that leaves at one side already comes in at the other
  for (const again of slides && (column < 0.5 || column > COLUMNS - 0.5) ? [0, column < 1 ? COLUMNS : -COLUMNS] : [0]) {
    const left = place.x + (column + again) * place.cell;
    const off = (0.035 + 0.6 * up) * place.cell;
    if (sunk < 0.9)
      put(shades, gems[KINDS + kind], size * (1.04 - 0.4 * sunk), 0, middle, middle, left + off, top + 1.3 * off + 0.5 * up * place.cell);
    put(above, gems[kind], size, 0.34 * tilt.at, middle, middle, left, top);
  }
  // the earth gives way, and closes over it
  if (rings > RINGS && !slides && world.full === undefined) {
    const heap = (place.cell / GEM.side) * 1.02 * smoothstep(RINGS, RINGS + 0.6 * SINKS, rings);
    put(
      ground,
      gems[2 * KINDS + GROUND.heap],
      heap,
      cell,
      middle,
      middle,
      place.x + (columnOf(cell) + 0.5) * place.cell,
      place.y + (row + 0.5) * place.cell,
    );
  }
}

function drawBee(canvas: SkCanvas, { place, seconds }: Garden, { above, gems, stones, over }: GardenArt, bee: Bee, nth: number) {
  'worklet';
  const { x, y, vx, vy, sits } = bee;
  const scale = (0.46 * place.cell) / GEM.side;
  const turn = vx || vy ? Math.atan2(vy, vx) : nth + 2 * bee.visits;
  const [left, top] = [place.x + x * place.cell, place.y + y * place.cell];
  const high = sits > 0 ? 2 : 9;
  const middle = GEM.side / 2;
  put(above, gems[KINDS + 3], 0.5 * scale, 0, middle, middle, left + high, top + 1.4 * high);
  put(above, gems[2 * KINDS + GROUND.bee], scale, turn, middle, middle, left, top);
  // in flight there are more wings than one can see
  const beat = sits > 0 ? 0.5 + 0.06 * Math.sin(3 * seconds + nth) : 0.2 + 0.5 * Math.abs(Math.sin(61 * seconds + nth));
  for (const side of [-1, 1])
    put(above, gems[2 * KINDS + GROUND.wing], scale, turn + side * beat + (side > 0 ? Math.PI - 0.4 : 0.4), middle, middle, left, top);
  flush(canvas, stones, above, over);
}

/** A finger on the hive: as long as it is there, one sees a garden that the bees remember. */
function seenIn(now: Garden): Garden {
  'worklet';
  if (now.errand?.does !== 'recalls') return now;
  return { ...now, ...now.memories[now.recalled], stones: [], bees: [], weed: [], dry: false, seeds: 0, full: 60 };
}

export function drawGarden(canvas: SkCanvas, now: Garden, _area: unknown, art: GardenArt) {
  'worklet';
  const world = seenIn(now);
  const { place, stones, plants, paths, hand, bees, full = 0 } = world;
  const { ground, beds, shades, above, gems, over, plain } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.room, plain);
  const middle = GEM.side / 2;
  for (const row of paths) {
    for (let n = 0; n < COLUMNS; n++)
      put(
        ground,
        gems[2 * KINDS + GROUND.slab + ((n + row) % GROUND.slabs)],
        (0.99 * place.cell) / GEM.side,
        0,
        middle,
        middle,
        place.x + (n + 0.5) * place.cell,
        place.y + (row + 0.5) * place.cell,
      );
  }
  flush(canvas, art.stones, ground, over);
  drawGround(canvas, world, art);
  // what stands free is taller than what a stone weighs down
  for (const weighed of [true, false]) {
    for (let size = 0; size < 3; size++) {
      for (let cell = 0; cell < plants.length; cell++) {
        const plant = plants[cell];
        if (plant?.size === size && plant.pressed > 0.5 === weighed) putPlant(world, art, plant, cell);
      }
    }
    flush(canvas, art.plants, beds, weighed ? art.shaded : over);
  }

  canvas.save();
  canvas.clipRect(art.bed, ClipOp.Intersect, false);
  // among so many flowers, sunlight shows the last earth that is bare
  const left = world.full === undefined ? leftIn(world) : [];
  if (left.length <= FEW) {
    over.setAlphaf(0.62);
    for (const cell of left)
      drawStamp(
        canvas,
        art.sun,
        place.x + (columnOf(cell) + 0.5) * place.cell,
        place.y + (rowOf(cell) + 0.5) * place.cell,
        0.82 * place.cell,
        over,
      );
    over.setAlphaf(1);
  }
  for (let cell = 0; cell < stones.length; cell++) {
    const stone = stones[cell];
    if (stone && cell !== hand?.cell) putStone(world, art, stone, cell);
  }
  flush(canvas, art.stones, shades, over);
  for (let cell = 0; cell < stones.length; cell++) {
    const stone = stones[cell];
    if (!stone || stone.glow < 0.02) continue;
    over.setAlphaf(0.55 * stone.glow);
    drawStamp(
      canvas,
      art.glow,
      place.x + (columnOf(cell) + 0.5 + stone.x.at) * place.cell,
      place.y + (rowOf(cell) + 0.5 + stone.y.at) * place.cell,
      0.58 * place.cell,
      over,
    );
  }
  over.setAlphaf(1);
  flush(canvas, art.stones, above, over);
  flush(canvas, art.stones, ground, over);
  const held = hand && stones[hand.cell];
  if (held) {
    putStone(world, art, held, hand.cell);
    flush(canvas, art.stones, shades, over);
    flush(canvas, art.stones, above, over);
  }
  canvas.restore();

  for (let cell = 0; cell < stones.length; cell++) {
    const rings = stones[cell]?.rings ?? 0;
    if (rings <= 0 || rings > 1.5 * RINGS) continue;
    const far = clamp(rings / (1.5 * RINGS), 0, 1);
    over.setAlphaf(0.9 * (1 - far) ** 1.4);
    drawStamp(
      canvas,
      art.ring,
      place.x + (columnOf(cell) + 0.5) * place.cell,
      place.y + (rowOf(cell) + 0.5) * place.cell,
      (0.4 + 0.75 * Math.sqrt(far)) * place.cell,
      over,
    );
  }
  over.setAlphaf(1);
  drawWeed(canvas, world, art);
  if (full > 2) for (const [n, bee] of bees.entries()) if (!bee.home) drawBee(canvas, world, art, bee, n);
  drawCan(canvas, world, art);
}
