import { type SkCanvas, type SkHostRect, Skia } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { clamp } from '@/kit/numbers/random';
import { flush, put } from '../../shared/atlas/batch';
import type { Thing } from '../../shared/boards/carry';
import { drawMarks, type Marks, paintMarks } from '../../shared/boards/marks';
import type { BoardWorld } from '../../shared/boards/play';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawThings, freeScene, paintScene, RISE, type Scene } from '../../shared/boards/scene';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { drawThread, paintThread, type ThreadArt } from '../../shared/boards/threadArt';
import { drawWool } from '../../shared/boards/wool';
import { FIGURE, figureAt, KINDS, LOOKS, LYING, lyingAt, newFigures } from './sheet';

const ROOM: RoomColours = { wall: [76, 116, 134], felt: [96, 142, 160], edge: [104, 60, 40] };
/** How tall they are, in squares, as they are seen. */
const TALL = [0.62, 0.86, 0.88, 0.64, 0.86, 0.98];
/** They fill their squares. */
const BROAD = 1.17;
/** Where a foot ends, in squares from its middle. */
const RIM = 0.33;

export type ChessArt = Scene & {
  figures: SkHostRect[];
  lying: SkHostRect[];
  /** What each kind throws on the board. */
  shadows: Still;
  shades: SkHostRect[];
  marks: Marks;
  thread: ThreadArt;
  order: number[];
};

/** Pixels to a square in the picture of shadows. */
const SOFT = 24;

const paintShadows = () =>
  paintStill(
    [0, 0, KINDS * 2, 2],
    (canvas) => {
      for (let kind = 0; kind < KINDS; kind++) {
        canvas.save();
        canvas.translate(2 * kind + 0.8, 0.8);
        const long = 0.5 * TALL[kind];
        canvas.drawOval({ x: -0.4, y: -0.29, width: 0.86, height: 0.66 }, fill([30, 14, 12], 0.7, 0.045));
        canvas.drawLine(0.1, 0.06, 0.16 + long, 0.08 + 0.5 * long, line([30, 14, 12], 0.34, 0.42, 0.06));
        canvas.restore();
      }
    },
    SOFT,
  );

export async function paintChess(places: Places, dark: boolean): Promise<ChessArt> {
  return {
    ...(await paintScene(places, { board: 'chess-board', set: 'chess-set' }, ROOM, dark)),
    figures: newFigures(),
    lying: [0, 1].map((side) => Skia.XYWHRect(...lyingAt(side), LYING.width, LYING.height)),
    shadows: paintShadows(),
    shades: Array.from({ length: KINDS }, (_, kind) => Skia.XYWHRect(2 * kind * SOFT, 0, 2 * SOFT, 2 * SOFT)),
    marks: paintMarks(),
    thread: paintThread(places),
    order: [],
  };
}

export function freeChess(art: ChessArt) {
  'worklet';
  freeScene(art, [art.shadows, art.marks.glow, art.marks.dread, art.thread.picture]);
}

function isUp({ how }: Pick<Thing, 'how'>) {
  'worklet';
  return how !== 'stands' && how !== 'lies';
}

/** A king who has no room to fall is caught by his own: he lies on their heads, where everybody sees him. */
const CAUGHT = 0.62;

function isCaught(king: Thing, things: readonly Thing[]) {
  'worklet';
  return things.some(({ x, z, how }) => how === 'stands' && x - king.x > -0.5 && x - king.x < 1.6 && z - king.z > -0.5 && z - king.z < 1.5);
}

/** A king falls to the right, and yet stays on the board. */
function lyingX(x: number) {
  'worklet';
  return Math.min(x + RIM, 6.75);
}

function putShadow({ places, ground, shades }: ChessArt, { x, z, h, kind, lean, how }: Thing) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  const scale = (size / SOFT) * (1 + 0.12 * h);
  const foot = 0.8 * SOFT;
  const y = screenY(places, z);
  if (how === 'lies' && lean > 1.2) {
    for (const along of [0.3, 0.75])
      put(ground, shades[0], scale, 0, foot, foot, screenX(places, lyingX(x) + along, z), y + (0.06 - 0.12 * along) * size);
    return;
  }
  put(ground, shades[kind], scale, 0, foot, foot, screenX(places, x, z) + (0.42 * h + 0.1 * lean) * size, y + 0.34 * h * size);
}

function putThing({ places, things, figures, lying }: ChessArt, { side, kind, x, z, h, lean, look, how }: Thing) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  const scale = ((BROAD * size) / FIGURE.detail) * (1 + 0.1 * Math.min(1, h));
  const [atX, atY] = [screenX(places, x, z), screenY(places, z) - RISE * h * size];
  if (how === 'lies' && lean > 1.2) {
    put(things, lying[side], scale, lean - 1.5, LYING.x, LYING.y, screenX(places, lyingX(x), z), atY + 0.12 * size);
    return;
  }
  const figure = figures[figureAt(side, kind, clamp(Math.round((look + 1) * 0.5 * (LOOKS - 1)), 0, LOOKS - 1))];
  if (isUp({ how })) {
    // It hangs from its head.
    const head = TALL[kind] * RISE * FIGURE.detail;
    put(things, figure, scale, lean, FIGURE.x, FIGURE.y - head, atX, atY - scale * head);
    return;
  }
  const [px, py] = [Math.sign(lean) * RIM * FIGURE.detail, 0.08 * FIGURE.detail];
  put(things, figure, scale, lean, FIGURE.x + px, FIGURE.y + py, atX + scale * px, atY + scale * py);
}

/** The far ones first; from one frame to the next hardly any change their order. */
function sort(things: readonly Thing[], art: ChessArt) {
  'worklet';
  if (art.order.length !== things.length) art.order = things.map((_, n) => n);
  const { order } = art;
  const depth = (n: number) => things[n].z + (isUp(things[n]) ? 20 : 0);
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && depth(order[m - 1]) > depth(order[m]); m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  return order;
}

export function drawChess(canvas: SkCanvas, world: BoardWorld, _area: unknown, art: ChessArt) {
  'worklet';
  const { things, paw, thread } = world;
  const { plain } = art;
  const king = things.find(({ how, lean }) => how === 'lies' && lean > 1.2);
  const caught = king && isCaught(king, things) ? king : undefined;
  drawRoom(canvas, art);
  drawWool(canvas, art.places, world.now.wool, art.wool);
  drawMarks(canvas, world, art, art.marks);
  const order = sort(things, art);
  for (const n of order) putShadow(art, things[n]);
  plain.setAlphaf(1);
  flush(canvas, art.shadows.image, art.ground, plain);
  for (const n of order) if (!isUp(things[n]) && things[n] !== caught) putThing(art, things[n]);
  if (caught) putThing(art, { ...caught, h: CAUGHT });
  drawThings(canvas, art);
  drawThread(canvas, thread, art.thread, art.over);

  // The arm is above all that stands, and under what it carries.
  const high = world.held >= 0 ? things[world.held].h : 0;
  drawGuest(canvas, art, paw, high, 'arm');
  for (const n of order) if (isUp(things[n])) putThing(art, things[n]);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, high, 'toes');
}
