import { ClipOp, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { breathOf, RISES, SHAKES } from './dog';
import { type DogArt, drawAsleep, drawAwake, drawPaw, freeDog, newDogArt } from './dogArt';
import { BOWL, CUSHION, KINDS, MORE, SHELF, TILE } from './looks';
import { CLICKS } from './sim';
import { bedOf, type Place, type Table, type Tile } from './world';

export type TableArt = {
  room: Still;
  tiles: SkImage;
  cells: SkHostRect[];
  batch: Batch;
  dog: DogArt;
  cloud: Still;
  over: SkPaint;
  plain: SkPaint;
};

const ROOMS = {
  light: { wall: [98, 150, 138], floor: [84, 138, 126], shade: [22, 56, 52], light: [214, 244, 230], glow: 0.3 },
  dark: { wall: [34, 58, 54], floor: [28, 50, 47], shade: [6, 14, 14], light: [150, 200, 184], glow: 0.1 },
} as const;

/** Where he dreams, and where his bowl is, seen from the middle of the pile in his own units. */
const CLOUD = { x: -0.62, y: -1.66 };
const AT_BOWL = { x: 0.12, y: -1.5 };

function paintRoom(place: Place, area: PlayArea, dark: boolean, [cushion, shelf, bowl]: SkImage[]) {
  const { side, x, y, unit } = place;
  const tiles = paintTiles(area, { ...ROOMS[dark ? 'dark' : 'light'], bend: y - 1.35 * unit });
  const shade = dark ? 0.66 : 0.44;
  const room = paintStill([0, 0, area.width, area.height], (canvas) => {
    drawStill(canvas, tiles, newPaint());
    if (dark) {
      // a lamp stands beside his bed
      canvas.drawPaint(
        around([x, y], 2.3 * unit, [
          [0, [255, 220, 160], 0.36],
          [0.6, [255, 212, 150], 0.13],
          [1, [255, 212, 150], 0],
        ]),
      );
    }
    const [wide, high] = [CUSHION.width * unit, CUSHION.height * unit];
    const [left, top] = [x - wide / 2, y - high / 2 + 0.06 * unit];
    canvas.drawOval(Skia.XYWHRect(left + 10, top + 16, wide, high), fill([8, 24, 24], shade, 14));
    drawStill(canvas, stillOf(cushion, [left, top, wide, high]), newPaint());
    const size = 0.8 * unit;
    if (top - place.top > size) {
      const [bowlX, bowlY] = [x + 0.66 * unit, top - 1.02 * size];
      canvas.drawOval(Skia.XYWHRect(bowlX + 0.14 * size, bowlY + 0.46 * size, 1.1 * size, 0.56 * size), fill([8, 24, 24], shade, 7));
      drawStill(canvas, stillOf(bowl, [bowlX, bowlY, BOWL.width * size, BOWL.height * size]), newPaint());
    }
    const plank = [x - (SHELF.width * side) / 2, place.shelf.y - 0.16 * side, SHELF.width * side, SHELF.height * side] as const;
    for (const [blur, off] of [
      [12, 12],
      [3, 4],
    ]) {
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(plank[0] + off, plank[1] + off, plank[2] - 6, plank[3] - 6), 8, 8),
        fill([8, 24, 24], shade, blur),
      );
    }
    drawStill(canvas, stillOf(shelf, plank), newPaint());
  });
  tiles.image.dispose();
  return room;
}

const PUFFS = [
  [-0.6, 0.06, 0.26],
  [-0.28, -0.14, 0.34],
  [0.14, -0.18, 0.36],
  [0.52, 0, 0.3],
  [0.1, 0.1, 0.32],
  [-0.3, 0.16, 0.26],
] as const;

export async function paintTable(place: Place, { dark, area }: Looks): Promise<TableArt> {
  const names = [
    'triple-tile-tiles',
    'triple-tile-cushion',
    'triple-tile-shelf',
    'triple-tile-bowl',
    'triple-tile-asleep',
    'triple-tile-sitting',
    'triple-tile-head',
    'triple-tile-ear',
    'triple-tile-tail',
    'triple-tile-paw',
  ] as const;
  const [tiles, cushion, shelf, bowl, ...dog] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const room = paintRoom(place, area, dark, [cushion, shelf, bowl]);
  for (const image of [cushion, shelf, bowl]) image.dispose();
  const { columns, width, height } = TILE;
  return {
    room,
    tiles,
    cells: Array.from({ length: KINDS + columns }, (_, n) =>
      Skia.XYWHRect((n % columns) * width, Math.floor(n / columns) * height, width, height),
    ),
    batch: newBatch(320),
    dog: newDogArt(dog),
    cloud: paintStill(
      [-1, -0.6, 2, 1.2],
      (canvas) => {
        for (const [x, y, r] of PUFFS) canvas.drawCircle(x, y, r, fill([250, 252, 255], dark ? 0.5 : 0.72, 0.05));
      },
      90,
    ),
    over: newPaint(),
    plain: unsmoothed(),
  };
}

export function freeTable({ room, tiles, dog, cloud }: TableArt) {
  'worklet';
  room.image.dispose();
  cloud.image.dispose();
  tiles.dispose();
  freeDog(dog);
}

/** The pile breathes with whoever lies under it. */
function putTile({ place }: Table, { batch, cells }: TableArt, tile: Tile, cell: number, breath: number) {
  'worklet';
  const { side, unit } = place;
  const { px, py, up, tilt } = tile;
  const [dx, dy] = [(px.at - place.x) / unit, (py.at - place.y) / unit];
  const lifts = tile.where === 'pile' ? breath * Math.exp(-1.3 * (dx * dx + dy * dy)) : 0;
  const high = Math.max(0, up.at);
  const scale = (side / TILE.detail) * (1 + 0.09 * high + 0.012 * lifts);
  const isShade = cell === MORE.shade;
  const off = isShade ? (0.07 + 0.34 * high) * side : 0;
  const x = px.at + 3.4 * lifts * dx + off;
  const y = py.at - 3.6 * lifts - (isShade ? -1.5 * off : 0.62 * up.at * side);
  put(batch, cells[cell], isShade ? scale * (1 - 0.05 * high) : scale, tilt.at, TILE.x, TILE.y, x, y);
}

function drawPile(canvas: SkCanvas, world: Table, art: TableArt, breath: number) {
  'worklet';
  const { tiles } = world;
  for (let z = 0; z < 4; z++) {
    for (const tile of tiles) if (tile.where === 'pile' && tile.z === z) putTile(world, art, tile, MORE.shade, breath);
    for (const tile of tiles) {
      if (tile.where !== 'pile' || tile.z !== z) continue;
      putTile(world, art, tile, tile.kind, breath);
      if (tile.covered) putTile(world, art, tile, MORE.veil, breath);
      else if (tile.tells > 0.3) putTile(world, art, tile, MORE.edge, breath);
    }
  }
  flush(canvas, art.tiles, art.batch, art.over);
}

/** What he dreams of drifts above him; the newest has only just come. */
function drawDream(canvas: SkCanvas, { place, dream, dreamt, seconds, still, dog }: Table, art: TableArt) {
  'worklet';
  if (!dream.length || dog.wakes !== undefined) return;
  const { unit } = place;
  const grows = 0.5 + 0.5 * Math.min(1, dream.length / 5);
  const drifts = still ? 0 : 0.03 * Math.sin(0.8 * seconds);
  const [x, y] = [place.x + (CLOUD.x + drifts) * unit, place.y + CLOUD.y * unit];
  drawStamp(canvas, art.cloud, x, y, 0.74 * unit * grows, art.over);
  const shown = dream.slice(-4);
  for (let n = 0; n < shown.length; n++) {
    const fresh = n === shown.length - 1 ? smoothstep(0, 0.9, dreamt) : 1;
    const size = (0.2 * unit * (0.3 + 0.7 * fresh)) / TILE.detail;
    const at = x + (n - (shown.length - 1) / 2) * 0.24 * unit * grows;
    put(
      art.batch,
      art.cells[shown[n]],
      size,
      drifts * (n % 2 ? 3 : -3),
      TILE.x,
      TILE.y,
      at,
      y + (1 - fresh) * 0.6 * unit + 0.02 * unit * (n % 2),
    );
  }
  flush(canvas, art.tiles, art.batch, art.over);
}

/** He who got up too soon goes to his bowl, and shakes himself there: the pile shall not be hidden for long. */
function drawFirst(canvas: SkCanvas, world: Table, art: TableArt, behind: boolean) {
  'worklet';
  const { first, place } = world;
  if (!first) return;
  const goes = smoothstep(RISES + 0.4, SHAKES + 0.1, first.wakes ?? 0);
  if (goes > 0.7 !== behind) return; // there he looks over the pile
  const hops = 0.12 * Math.abs(Math.sin(3 * Math.PI * goes));
  const [x, y] = [place.x + AT_BOWL.x * goes * place.unit, place.y + (AT_BOWL.y * goes - hops) * place.unit];
  drawAwake(canvas, { ...world, dog: first, place: { ...place, x, y, unit: place.unit * (1 - 0.55 * goes) } }, art.dog, art);
}

export function drawTable(canvas: SkCanvas, world: Table, area: PlayArea, art: TableArt) {
  'worklet';
  const { dog, tiles, shelf, trio, place } = world;
  art.over.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);
  const breath = breathOf(dog);
  const bed = world.first ? { ...world, place: bedOf(world) } : world;
  if (dog.wakes === undefined || dog.wakes < 1.2) drawAsleep(canvas, bed, art.dog, breath);
  drawDream(canvas, world, art);
  drawFirst(canvas, world, art, true);
  drawPile(canvas, world, art, breath + 0.9 * dog.kick.at);
  drawPaw(canvas, world, art.dog);
  if (dog.wakes !== undefined) drawAwake(canvas, bed, art.dog, art);
  drawFirst(canvas, world, art, false);

  // what leaves falls down behind the shelf
  if (trio) {
    const falls = trio.since > CLICKS + 0.3;
    if (falls) {
      canvas.save();
      canvas.clipRect({ x: 0, y: 0, width: area.width, height: place.shelf.y - 0.14 * place.side }, ClipOp.Intersect, false);
    }
    for (const at of trio.tiles) putTile(world, art, tiles[at], tiles[at].kind, 0);
    if (!falls && trio.since > CLICKS) for (const at of trio.tiles) putTile(world, art, tiles[at], MORE.edge, 0);
    flush(canvas, art.tiles, art.batch, art.over);
    if (falls) canvas.restore();
  }
  for (const at of shelf) if (tiles[at].where === 'shelf') putTile(world, art, tiles[at], MORE.shade, 0);
  for (const at of shelf) if (tiles[at].where === 'shelf') putTile(world, art, tiles[at], tiles[at].kind, 0);
  flush(canvas, art.tiles, art.batch, art.over);
  for (const tile of tiles) {
    if (tile.where !== 'held' && tile.where !== 'flies') continue;
    // the higher it flies, the fainter is its shade
    art.over.setAlphaf(0.8 / (1 + 2.2 * Math.max(0, tile.up.at)));
    putTile(world, art, tile, MORE.shade, 0);
    flush(canvas, art.tiles, art.batch, art.over);
    art.over.setAlphaf(1);
    putTile(world, art, tile, tile.kind, 0);
    flush(canvas, art.tiles, art.batch, art.over);
  }
}
