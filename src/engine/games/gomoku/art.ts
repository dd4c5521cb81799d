import { FilterMode, MipmapMode, type SkCanvas, type SkHostRect, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp } from '@/kit/numbers/random';
import { put } from '../../shared/atlas/batch';
import type { Place, Thing } from '../../shared/boards/carry';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawShades, drawThings, freeScene, paintScene, putShade, RISE, type Scene } from '../../shared/boards/scene';
import { aimOf, isInStock, STOCK } from '../../shared/boards/setting';
import { BOWL, cut, GOMOKU, sheetSize } from '../../shared/boards/sheets';
import { columnAt, type Places, rowAt, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { threadY } from '../../shared/boards/thread';
import { drawThread, paintThread, type ThreadArt } from '../../shared/boards/threadArt';
import { drawWool } from '../../shared/boards/wool';
import { EDGE } from './pour';
import type { Gomoku } from './world';

const ROOM: RoomColours = { wall: [74, 148, 140], felt: [98, 178, 166], edge: [216, 162, 88] };
/** So many stones of a bowl are seen; the others lie below them. */
const SEEN = 22;
/** So many seconds after the last stone the five are tied together. */
const TIES = 0.9;

type Bowl = { x: number; y: number; r: number };
export type GomokuArt = Scene & {
  pictures: SkHostRect[];
  bowl: SkRect;
  bowls: readonly [Bowl, Bowl];
  aim: Still;
  /** A woollen thread, with its shadow. */
  tie: readonly SkPaint[];
  thread: ThreadArt;
  order: number[];
};

/** Two bowls stand between you and the board: the dark one's on the left. */
function bowlsOf(places: Places): readonly [Bowl, Bowl] {
  const top = places.near + (places.frame + places.thick) * places.unit;
  const room = threadY(places) - 12 - top;
  const r = Math.min(0.2 * places.width, 0.62 * room);
  const y = top + 0.5 * room + 0.3 * r;
  const apart = Math.max(1.16 * r, 0.17 * places.width);
  return [
    { x: places.x - apart, y, r },
    { x: places.x + apart, y, r },
  ];
}

export async function paintGomoku(places: Places, dark: boolean): Promise<GomokuArt> {
  return {
    ...(await paintScene(places, { board: 'gomoku-board', set: 'gomoku-stones' }, ROOM, dark, 130)),
    pictures: cut(GOMOKU),
    bowl: Skia.XYWHRect(0, sheetSize(GOMOKU).height, BOWL.width, BOWL.height),
    bowls: bowlsOf(places),
    // Where the stone will fall, and where the last one lies.
    tie: [line([30, 8, 12], 0.3, 0.45, 0.05), line([134, 28, 34], 0.2), line([226, 92, 82], 0.11)],
    aim: paintStill(
      [-1, -1, 2, 2],
      (canvas) => {
        canvas.drawCircle(0, 0, 0.42, fill([60, 28, 10], 0.5, 0.09));
        canvas.drawCircle(0, 0, 0.56, line([255, 250, 230], 0.07, 0.95, 0.01));
      },
      48,
    ),
    thread: paintThread(places),
    order: [],
  };
}

export function freeGomoku(art: GomokuArt) {
  'worklet';
  freeScene(art, [art.aim, art.thread.picture]);
}

/** Where a stone lies in its bowl: they fill it from the middle, and the last are taken first. */
function inBowl({ x, y, r }: Bowl, n: number) {
  'worklet';
  const rank = Math.max(0, SEEN - 1 - (n >> 1));
  const layer = Math.floor(rank / 13);
  const round = 2.4 * rank + layer;
  const out = (0.16 + 0.5 * Math.sqrt((rank % 13) / 13)) * (1 - 0.12 * layer) * r;
  return { x: x + out * Math.cos(round), y: y + 0.66 * out * Math.sin(round) - (0.22 + 0.1 * layer) * r };
}

function putStone(art: GomokuArt, world: Gomoku, stone: Thing, n: number, z = stone.z) {
  'worklet';
  const { places, things, pictures, bowls } = art;
  const { side, x, h, lean, how } = stone;
  const slide = world.slides[n];
  let size = places.unit * sizeAt(places, Math.min(z, EDGE));
  const flat = how === 'lies' ? 0 : lean;
  const tall = 1 + 0.1 * Math.min(1, h);
  let [left, top] = [screenX(places, x, Math.min(z, EDGE)), screenY(places, Math.min(z, EDGE)) - RISE * h * size];
  // Between the board and its bowl.
  const t = slide.does === 'drops' ? Math.min(1, slide.gone) : clamp((z - EDGE) / (STOCK.z - EDGE), 0, 1);
  if (t > 0) {
    const to = inBowl(bowls[side], n);
    left += (to.x - left) * t;
    top += (to.y - top) * t - 2.4 * size * t * (1 - t);
    // Small bowls stand farther off.
    size += (Math.min(size, 0.56 * bowls[side].r) - size) * t;
  }
  put(things, pictures[2 * side + (n % 2)], (size / GOMOKU.detail) * tall, flat, GOMOKU.x, GOMOKU.y, left, top);
}

function drawBowls(canvas: SkCanvas, { set, bowl, bowls, over, shadow, plain }: GomokuArt) {
  'worklet';
  for (const { x, y, r } of bowls) {
    const scale = r / BOWL.detail;
    plain.setAlphaf(0.9);
    const below = { x: x - 1.1 * r, y: y - 0.75 * r, width: 2.7 * r, height: 2.1 * r };
    canvas.drawImageRectOptions(shadow.image, shadow.whole, below, FilterMode.Linear, MipmapMode.None, plain);
    const place = { x: x - BOWL.x * scale, y: y - BOWL.y * scale, width: BOWL.width * scale, height: BOWL.height * scale };
    canvas.drawImageRectOptions(set, bowl, place, FilterMode.Linear, MipmapMode.Linear, over);
  }
}

/** Where the stone in the hand will fall, with rings that grow where the board hums; what won, or where the last one lies. */
function drawAims(canvas: SkCanvas, world: Gomoku, { matrix, aim, plain, places }: GomokuArt) {
  'worklet';
  const { held, now, waiting, hum, age, tilt } = world;
  canvas.save();
  canvas.concat(matrix);
  const mark = ({ x, z }: Place, size: number, opacity: number) => {
    'worklet';
    canvas.save();
    canvas.translate(x, z);
    canvas.scale(size, size);
    plain.setAlphaf(opacity);
    drawStill(canvas, aim, plain);
    canvas.restore();
  };
  if (held < 0 && tilt < 0.3 && !now.shaken) for (const place of now.last) mark(place, now.last.length > 1 ? 1.15 : 1.05, 0.85);
  const to = held >= 0 ? aimOf(world) : undefined;
  if (to) {
    mark(to, 1, 1);
    for (let n = 0; n < 2 && hum > 0; n++) {
      const grown = world.still ? 0.4 + 0.4 * n : (1.4 * age + 0.5 * n) % 1;
      mark(to, 1 + 1.7 * grown, hum * (1 - grown));
    }
  }
  if (waiting) {
    const z = Math.round(rowAt(places, waiting.y));
    const x = Math.round(columnAt(places, waiting.x, z));
    if (x >= 0 && z >= 0 && x <= places.columns && z <= places.rows) mark({ x, z }, 0.8, 0.7);
  }
  canvas.restore();
}

/** The thread of the game ties five in a line together. */
function drawTie(canvas: SkCanvas, { now, won, tilt, still, held }: Gomoku, { matrix, tie }: GomokuArt) {
  'worklet';
  if (now.last.length < 2 || won <= TIES || tilt > 0.3 || now.shaken || held >= 0) return;
  const [from, to] = [now.last[0], now.last[now.last.length - 1]];
  const part = still ? 1 : Math.min(1, (won - TIES) / 0.5);
  canvas.save();
  canvas.concat(matrix);
  for (const paint of tie)
    canvas.drawLine(from.x, from.z - 0.1, from.x + part * (to.x - from.x), from.z - 0.1 + part * (to.z - from.z), paint);
  canvas.restore();
}

export function drawGomoku(canvas: SkCanvas, world: Gomoku, _area: unknown, art: GomokuArt) {
  'worklet';
  const { things, slides, held, tilt, paw, thread, show, now } = world;
  const { places } = art;
  canvas.save();
  // The far side comes up towards you.
  canvas.translate(0, places.near);
  canvas.scale(1 + 0.02 * tilt, 1 + 0.09 * tilt);
  canvas.translate(-0.01 * tilt * places.width, -places.near);
  drawRoom(canvas, art);
  drawWool(canvas, places, now.wool, art.wool);
  drawAims(canvas, world, art);
  if (art.order.length !== things.length) art.order = things.map((_, n) => n);
  const { order } = art;
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && things[order[m - 1]].z > things[order[m]].z; m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  const above = ({ how }: Thing) => how === 'held' || how === 'falls' || how === 'flies';
  for (const n of order) {
    const { x, z, h } = things[n];
    if (z < EDGE) putShade(art, x, z, h, 0.92);
  }
  drawShades(canvas, art);
  for (const n of order) if (things[n].z < EDGE && !above(things[n]) && slides[n].does !== 'drops') putStone(art, world, things[n], n);
  drawThings(canvas, art);
  drawTie(canvas, world, art);
  canvas.restore();
  drawBowls(canvas, art);
  // Those that are taken last lie below.
  for (let n = Math.min(2 * SEEN, things.length) - 1; n >= 0; n--) {
    const stone = things[n];
    if (slides[n].does === 'in' || (isInStock(stone) && stone.how === 'stands')) putStone(art, world, stone, n, STOCK.z);
  }
  for (const n of order) if (slides[n].does === 'drops') putStone(art, world, things[n], n);
  drawThings(canvas, art);
  drawThread(canvas, thread, art.thread, art.over);
  const high = held >= 0 && show ? things[held].h : 0;
  drawGuest(canvas, art, paw, high, 'arm');
  for (const n of order) if (above(things[n])) putStone(art, world, things[n], n);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, high, 'toes');
}
