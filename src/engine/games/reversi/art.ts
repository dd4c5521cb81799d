import type { SkCanvas, SkHostRect } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { put } from '../../shared/atlas/batch';
import type { Thing } from '../../shared/boards/carry';
import { drawMarks, type Marks, paintMarks } from '../../shared/boards/marks';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawShades, drawThings, freeScene, paintScene, putShade, RISE, type Scene } from '../../shared/boards/scene';
import { isInStock } from '../../shared/boards/setting';
import { cut, REVERSI, TURN_STEPS } from '../../shared/boards/sheets';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { drawThread, paintThread, type ThreadArt } from '../../shared/boards/threadArt';
import { drawWool } from '../../shared/boards/wool';
import type { Face } from './turnOver';
import type { Reversi } from './world';

const ROOM: RoomColours = { wall: [78, 122, 88], felt: [104, 156, 112], edge: [24, 98, 62] };
/** Where the middle of a lying disc is above the ground. */
const MIDDLE = 0.085;

export type ReversiArt = Scene & { frames: SkHostRect[]; dent: Still; gilt: Still; marks: Marks; thread: ThreadArt; order: number[] };

export async function paintReversi(places: Places, dark: boolean): Promise<ReversiArt> {
  return {
    ...(await paintScene(places, { board: 'reversi-board', set: 'reversi-discs' }, ROOM, dark)),
    frames: cut(REVERSI),
    // Where one may set.
    dent: paintStill(
      [-0.5, -0.5, 1, 1],
      (canvas) => {
        canvas.drawCircle(0.02, 0.03, 0.34, fill([170, 240, 190], 0.5, 0.02));
        canvas.drawCircle(0, 0, 0.33, fill([16, 70, 46], 0.75, 0.02));
        canvas.drawCircle(0.05, 0.07, 0.25, fill([52, 142, 96], 0.75, 0.07));
      },
      48,
    ),
    // Around what stays.
    gilt: paintStill(
      [-0.5, -0.5, 1, 1],
      (canvas) => {
        canvas.drawCircle(0.02, 0.03, 0.445, line([20, 62, 40], 0.07, 0.7, 0.02));
        canvas.drawCircle(0, 0, 0.445, line([214, 150, 50], 0.06));
        canvas.drawCircle(-0.006, -0.01, 0.45, line([255, 226, 140], 0.022));
      },
      64,
    ),
    marks: paintMarks(),
    thread: paintThread(places),
    order: [],
  };
}

export function freeReversi(art: ReversiArt) {
  'worklet';
  freeScene(art, [art.dent, art.gilt, art.marks.glow, art.marks.dread, art.thread.picture]);
}

/** Of eight ways to fall, four are painted: the others are the same disc the other way round. */
function frameOf({ side, turned, way }: Face) {
  'worklet';
  const half = TURN_STEPS / 2;
  const step = Math.round(turned * half);
  const at = (side ? half : 0) + (way >= 4 ? -step : step);
  return (way % 4) * TURN_STEPS + ((at + TURN_STEPS) % TURN_STEPS);
}

function putDisc({ places, things, frames }: ReversiArt, { x, z, h, how }: Thing, face: Face, n: number) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  // On edge its middle is higher.
  const up = h + MIDDLE + 0.36 * Math.sin(Math.PI * face.turned);
  // Nobody stacks quite straight.
  const crooked = how === 'lies' ? 0.05 * (hash01(n) - 0.5) : 0;
  const [left, top] = [screenX(places, x + crooked, z), screenY(places, z) - RISE * up * size];
  put(things, frames[frameOf(face)], (1.04 * size) / REVERSI.detail, 0, REVERSI.x, REVERSI.y, left, top);
}

export function drawReversi(canvas: SkCanvas, world: Reversi, _area: unknown, art: ReversiArt) {
  'worklet';
  const { things, faces, held, now, paw, thread, show } = world;
  drawRoom(canvas, art);
  drawWool(canvas, art.places, now.wool, art.wool);
  canvas.save();
  canvas.concat(art.matrix);
  // What turns over still may open others.
  const lies = faces.every(({ does }) => does === 'lies');
  for (const way of lies ? now.ways : []) {
    const [{ x, z }] = way.stops;
    canvas.save();
    canvas.translate(x, z);
    drawStill(canvas, art.dent, art.over);
    canvas.restore();
  }
  canvas.restore();
  if (held >= 0 || !now.over) drawMarks(canvas, world, art, art.marks);
  canvas.save();
  canvas.concat(art.matrix);
  for (let n = 0; n < faces.length; n++) {
    const [{ gilt }, { x, z, how }] = [faces[n], things[n]];
    if (!gilt || how !== 'stands') continue;
    canvas.save();
    canvas.translate(x, z - 0.04);
    canvas.scale(0.8 + 0.2 * gilt, 0.7 + 0.16 * gilt); // discs are seen flatter than their squares
    drawStill(canvas, art.gilt, art.over);
    canvas.restore();
  }
  canvas.restore();
  if (art.order.length !== things.length) art.order = things.map((_, n) => n);
  const { order } = art;
  // The far ones first, and in a tower the low ones.
  const depth = (n: number) => things[n].z + 0.02 * things[n].h + (things[n].how === 'held' || things[n].how === 'falls' ? 20 : 0);
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && depth(order[m - 1]) > depth(order[m]); m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  const isHidden = (thing: Thing) => isInStock(thing) && thing.how === 'stands';
  for (const n of order) {
    const { x, z, h, how } = things[n];
    if (isHidden(things[n])) continue;
    // A tower throws one long shadow.
    if (how !== 'lies') putShade(art, x, z, Math.min(1.6, h), 0.84);
    else if (Math.round(h / 0.175) % 3 === 0 && h < 3.8) putShade(art, x, z, 0.7 * h, 0.84);
  }
  drawShades(canvas, art);
  const above = (thing: Thing) => thing.how === 'held' || thing.how === 'falls' || thing.how === 'flies';
  for (const n of order) if (!above(things[n]) && !isHidden(things[n])) putDisc(art, things[n], faces[n], n);
  drawThings(canvas, art);
  drawThread(canvas, thread, art.thread, art.over);
  const high = held >= 0 && show ? things[held].h : 0;
  drawGuest(canvas, art, paw, high, 'arm');
  for (const n of order) if (above(things[n]) && !isHidden(things[n])) putDisc(art, things[n], faces[n], n);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, high, 'toes');
}
