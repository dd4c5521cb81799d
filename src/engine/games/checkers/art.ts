import type { SkCanvas, SkHostRect } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';
import { put } from '../../shared/atlas/batch';
import type { Thing } from '../../shared/boards/carry';
import { drawMarks, type Marks, paintMarks } from '../../shared/boards/marks';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawShades, drawThings, freeScene, paintScene, putShade, RISE, type Scene } from '../../shared/boards/scene';
import { CHECKERS, CROWN, cut, sheetSize } from '../../shared/boards/sheets';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { drawThread, paintThread, type ThreadArt } from '../../shared/boards/threadArt';
import { drawWool } from '../../shared/boards/wool';
import { type Crown, KING } from './crown';
import { THICK } from './podium';
import type { Checkers } from './world';

const ROOM: RoomColours = { wall: [86, 138, 178], felt: [112, 168, 208], edge: [226, 206, 172] };
const LOOKS = 5;

export type CheckersArt = Scene & { discs: SkHostRect[]; rolling: SkHostRect[]; marks: Marks; thread: ThreadArt; order: number[] };

export async function paintCheckers(places: Places, dark: boolean): Promise<CheckersArt> {
  return {
    ...(await paintScene(places, { board: 'checkers-board', set: 'checkers-set' }, ROOM, dark)),
    discs: cut(CHECKERS),
    rolling: cut(CROWN, sheetSize(CHECKERS).height),
    marks: paintMarks(),
    thread: paintThread(places),
    order: [],
  };
}

export function freeCheckers(art: CheckersArt) {
  'worklet';
  freeScene(art, [art.marks.glow, art.marks.dread, art.thread.picture]);
}

function putChecker({ places, things, discs }: CheckersArt, { side, kind, x, z, h, look, how, ...thing }: Thing) {
  'worklet';
  const lean = how === 'lies' ? 0 : thing.lean;
  const size = places.unit * sizeAt(places, z);
  const scale = ((1.06 * size) / CHECKERS.detail) * (1 + 0.08 * Math.min(1, h));
  const rim = how === 'stands' ? 0.4 * Math.sign(lean) * CHECKERS.detail : 0;
  const left = screenX(places, x, z) + scale * rim;
  const ground = screenY(places, z) - RISE * h * size;
  const seen = clamp(Math.round((look + 1) * 0.5 * (LOOKS - 1)), 0, LOOKS - 1);
  const storey = THICK * RISE * CHECKERS.detail;
  put(things, discs[side * (LOOKS + 1) + seen], scale, lean, CHECKERS.x + rim, CHECKERS.y, left, ground);
  if (kind) put(things, discs[side * (LOOKS + 1) + LOOKS], scale, lean, CHECKERS.x + rim, CHECKERS.y + storey, left, ground);
  if (kind === KING) put(things, discs[2 * (LOOKS + 1)], scale, lean, CHECKERS.x + rim, CHECKERS.y + 2 * storey, left, ground);
}

/** Whether it is on the board, or on the podium. */
function isDown({ how }: Thing) {
  'worklet';
  return how === 'stands' || how === 'lies';
}

/** Which picture shows a crown that rolls or rattles. */
function crownFrame({ slant, facing, rolled }: Crown) {
  'worklet';
  const row = slant > 76 ? Math.floor(2.6 * rolled) % 2 : slant > 48 ? 2 : slant > 23 ? 3 : 4;
  return row * 12 + (((Math.round((facing * 6) / Math.PI) % 12) + 12) % 12);
}

function putCrown({ places, things, discs, rolling }: CheckersArt, crown: Crown) {
  'worklet';
  const size = places.unit * sizeAt(places, crown.z);
  const [x, y] = [screenX(places, crown.x, crown.z), screenY(places, crown.z)];
  if (crown.slant < 4) put(things, discs[2 * (LOOKS + 1)], (1.06 * size) / CHECKERS.detail, 0, CHECKERS.x, CHECKERS.y, x, y);
  else {
    const up = (0.17 + 0.17 * Math.sin((crown.slant * Math.PI) / 180)) * RISE * size;
    put(things, rolling[crownFrame(crown)], (1.06 * size) / CROWN.detail, 0, CROWN.x, CROWN.y, x, y - up);
  }
}

export function drawCheckers(canvas: SkCanvas, world: Checkers, _area: unknown, art: CheckersArt) {
  'worklet';
  const { things, held, crowns, paw, thread } = world;
  drawRoom(canvas, art);
  drawWool(canvas, art.places, world.now.wool, art.wool);
  drawMarks(canvas, world, art, art.marks);
  if (art.order.length !== things.length) art.order = things.map((_, n) => n);
  const { order } = art;
  const depth = (n: number) => things[n].z + 0.02 * things[n].h + (isDown(things[n]) ? 0 : 20);
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && depth(order[m - 1]) > depth(order[m]); m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  for (const { x, z, h, how } of things) if (how !== 'lies' || !h) putShade(art, x, z, h, 0.9);
  for (const { x, z } of crowns) putShade(art, x, z, 0, 0.6);
  drawShades(canvas, art);
  let next = 0;
  for (const n of order) {
    while (next < crowns.length && crowns[next].z < depth(n)) putCrown(art, crowns[next++]);
    if (isDown(things[n])) putChecker(art, things[n]);
  }
  while (next < crowns.length) putCrown(art, crowns[next++]);
  drawThings(canvas, art);
  drawThread(canvas, thread, art.thread, art.over);
  const high = held >= 0 ? things[held].h : 0;
  drawGuest(canvas, art, paw, high, 'arm');
  for (const n of order) if (!isDown(things[n])) putChecker(art, things[n]);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, high, 'toes');
}
