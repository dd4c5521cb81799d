import { type SkCanvas, type SkHostRect, Skia } from '@shopify/react-native-skia';
import { line } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { hash01 } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { HOLLOWS } from '../../shared/boards/grids';
import { placeAt } from '../../shared/boards/hands';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawShades, drawThings, freeScene, paintScene, putShade, RISE, type Scene } from '../../shared/boards/scene';
import { cut, SEEDS } from '../../shared/boards/sheets';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { drawThread, paintThread, type ThreadArt } from '../../shared/boards/threadArt';
import { drawWool } from '../../shared/boards/wool';
import { type Flowers, FOOT, MIDDLE, paintFlowers, SHARP, STEM } from './flowers';
import { CELL, GLANCE, type Numbers, paintNumbers } from './numbers';
import { hollowAt, type Seed } from './sow';
import { grown, type Mancala } from './world';

const ROOM: RoomColours = { wall: [42, 96, 116], felt: [58, 122, 142], edge: [222, 178, 112] };
const POSES = 6;

export type MancalaArt = Scene & {
  pictures: SkHostRect[];
  rims: Still[];
  thread: ThreadArt;
  flowers: Flowers;
  numbers: Numbers;
  burnt: Batch;
  garden: Batch;
  order: number[];
};

export async function paintMancala(places: Places, dark: boolean): Promise<MancalaArt> {
  return {
    ...(await paintScene(places, { board: 'mancala-board', set: 'mancala-seeds' }, ROOM, dark)),
    pictures: cut(SEEDS),
    // The light round a hollow, and round a store.
    rims: [HOLLOWS[0], HOLLOWS[6]].map(({ long, r }) =>
      paintStill(
        [-long - r - 0.2, -r - 0.2, 2 * (long + r + 0.2), 2 * (r + 0.2)],
        (canvas) => {
          const outline = Skia.RRectXY(Skia.XYWHRect(-long - r, -r, 2 * (long + r), 2 * r), r, r);
          canvas.drawRRect(outline, line([255, 214, 120], 0.12, 0.75, 0.045));
          canvas.drawRRect(outline, line([255, 244, 206], 0.04, 1, 0.008));
        },
        64,
      ),
    ),
    thread: paintThread(places),
    flowers: paintFlowers(),
    numbers: paintNumbers(await loadTypeface('Manrope_800ExtraBold')),
    burnt: newBatch(HOLLOWS.length),
    garden: newBatch(100),
    order: [],
  };
}

export function freeMancala(art: MancalaArt) {
  'worklet';
  freeScene(art, [...art.rims, art.thread.picture, art.flowers.picture, art.numbers.picture]);
}

function putSeed({ places, things, pictures }: MancalaArt, { tree, x, z, h, vx }: Seed, n: number) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  // As it rolls, it shows another side.
  const pose = (((n + Math.round(5 * x + 3 * z)) % POSES) + POSES) % POSES;
  const scale = ((0.98 * size) / SEEDS.detail) * (1 + 0.1 * h);
  const up = (RISE * h + 0.04) * size;
  put(things, pictures[tree * POSES + pose], scale, 0.04 * vx, SEEDS.x, SEEDS.y, screenX(places, x, z), screenY(places, z) - up);
}

/** A flower that has grown so far: first its stem, then it opens. */
function putFlower({ places, garden, flowers }: MancalaArt, { tree, x, z }: Seed, n: number, far: number) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  const stem = Math.min(1, far / 0.6);
  const high = stem * (2 - stem) * (0.74 + 0.4 * hash01(5 * n + 1));
  const lean = 0.5 * (hash01(11 * n) - 0.5) + 0.16 * (x - 1.5);
  const [left, ground] = [screenX(places, x, z), screenY(places, z)];
  const scale = (size / SHARP) * high;
  put(garden, flowers.cells[0], scale, lean, FOOT.x * SHARP, FOOT.y * SHARP, left, ground);
  if (far < 0.45) return;
  const open = Math.min(1, (far - 0.45) / 0.55);
  // It opens a little too far, and settles.
  const wide = open * (1 + 0.7 * Math.sin(Math.PI * open)) * (0.62 + 0.2 * hash01(3 * n + 2));
  const [headX, headY] = [left + Math.sin(lean) * STEM * size * high, ground - Math.cos(lean) * STEM * size * high];
  const middle = MIDDLE.x * SHARP;
  put(garden, flowers.cells[1 + tree], (size / SHARP) * wide, lean + hash01(n), middle, MIDDLE.y * SHARP, headX, headY);
}

function drawRims(canvas: SkCanvas, world: Mancala, art: MancalaArt) {
  'worklet';
  const { looked, hints, waiting, sowing } = world;
  canvas.save();
  canvas.concat(art.matrix);
  const rim = (hollow: number, light: number) => {
    'worklet';
    canvas.save();
    canvas.translate(HOLLOWS[hollow].x, HOLLOWS[hollow].y);
    art.plain.setAlphaf(light);
    drawStill(canvas, art.rims[hollow % 7 === 6 ? 1 : 0], art.plain);
    canvas.restore();
  };
  if (looked.hollow >= 0) rim(looked.hollow, 0.4);
  if (looked.end >= 0) rim(looked.end, 1);
  else if (!sowing.hand.length) for (const hollow of hints) rim(hollow, 0.55);
  if (waiting) {
    const { x, z } = placeAt(world, waiting.x, waiting.y);
    const hollow = hollowAt(x, z);
    if (hollow >= 0) rim(hollow, 0.5);
  }
  canvas.restore();
}

/** How many lie in a crowded hollow, on the wood between the two rows; of a store, on its inner side. */
function drawNumbers(canvas: SkCanvas, { seeds }: Mancala['sowing'], { places, burnt, numbers, plain }: MancalaArt) {
  'worklet';
  for (let hollow = 0; hollow < HOLLOWS.length; hollow++) {
    let many = 0;
    for (const seed of seeds) if (seed.hollow === hollow && seed.how !== 'held') many++;
    if (many <= GLANCE) continue;
    const { y } = HOLLOWS[hollow];
    const isStore = hollow % 7 === 6;
    const near = hollow < 7 ? -1 : 1;
    // those of two neighbours do not meet
    const x = 1.5 + (isStore ? 0 : 0.04 * near);
    const z = y + (isStore ? 0.59 : 0.2) * near;
    const size = places.unit * sizeAt(places, z);
    put(
      burnt,
      numbers.cells[many],
      (0.27 * size) / CELL.size,
      0,
      CELL.width / 2,
      CELL.height / 2,
      screenX(places, x, z),
      screenY(places, z),
    );
  }
  plain.setAlphaf(1);
  flush(canvas, numbers.picture.image, burnt, plain);
}

export function drawMancala(canvas: SkCanvas, world: Mancala, _area: unknown, art: MancalaArt) {
  'worklet';
  const { sowing, paw, thread, beds, blooming, now } = world;
  const { seeds } = sowing;
  drawRoom(canvas, art);
  drawWool(canvas, art.places, now.wool, art.wool);
  drawRims(canvas, world, art);
  if (blooming < 0) drawNumbers(canvas, sowing, art);
  if (art.order.length !== seeds.length) art.order = seeds.map((_, n) => n);
  const { order } = art;
  const depth = (n: number) => seeds[n].z + 3 * seeds[n].h;
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && depth(order[m - 1]) > depth(order[m]); m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  for (const { x, z, h } of seeds) putShade(art, x, z, 0.8 * h, 0.36);
  drawShades(canvas, art, 0.8);
  const isUp = ({ how, h }: Seed) => how === 'held' || how === 'flies' || h > 0.6;
  for (const n of order) if (!isUp(seeds[n])) putSeed(art, seeds[n], n);
  drawThings(canvas, art);
  if (blooming > 0) {
    for (const n of order) {
      const nth = Math.max(beds[0].indexOf(n), beds[1].indexOf(n));
      const far = nth < 0 ? 0 : grown(world, nth);
      if (far > 0) putFlower(art, seeds[n], n, far);
    }
    flush(canvas, art.flowers.picture.image, art.garden, art.over);
  }
  drawThread(canvas, thread, art.thread, art.over);
  drawGuest(canvas, art, paw, 0.7, 'arm');
  for (const n of order) if (isUp(seeds[n])) putSeed(art, seeds[n], n);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, 0.7, 'toes');
}
