import { ClipOp, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import { BLACK, mix } from '@/kit/numbers/colour';
import { smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { NONE } from './maker';
import { balanceOf, type Places } from './places';
import { paintBeam, paintRoom, paintWedge } from './room';
import { cutFigures, FIGURE, NOUGHT, TURNS } from './sheet';
import { CLIMB, farOf, NARROW, type Rider, type World } from './sim';

export type BinaryArt = {
  places: Places;
  room: Still;
  beam: Still;
  wedge: Still;
  figures: SkImage;
  cuts: ReturnType<typeof cutFigures>;
  batch: Batch;
  things: SkPaint;
  paint: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  /** Round cells at which a hint points. */
  ring: SkPaint;
  /** Of photographs: their paper, and what is behind the riders. */
  card: SkPaint;
  skies: SkPaint[];
  /** The sun in them, and the ground on which they ride. */
  suns: SkPaint[];
  grounds: SkPaint[];
};

export async function paintBinary(places: Places, dark: boolean): Promise<BinaryArt> {
  const figures = await loadImage(artPictures['binary-puzzle-figures']);
  const things = newPaint();
  if (dark) things.setColorFilter(colourShare(0.78, 0.77, 0.86));
  return {
    places,
    room: paintRoom(places, dark),
    beam: paintBeam(places.cell, dark),
    wedge: paintWedge(places.cell, dark),
    figures,
    cuts: cutFigures(),
    batch: newBatch(2 * places.side * places.side),
    things,
    paint: newPaint(),
    shade: softLight('#040A1A'),
    glow: softLight('#FFE6A8'),
    ring: line('#FFE08A', 0.07 * places.cell, 0.95),
    card: fill(dark ? '#A9A698' : '#FBF6EA'),
    skies: PLACES.map(([sky]) => fill(mix(channels(sky), BLACK, dark ? 0.4 : 0))),
    suns: PLACES.map(([, sun]) => fill(mix(channels(sun), BLACK, dark ? 0.2 : 0))),
    grounds: PLACES.map(([, , ground]) => fill(mix(channels(ground), BLACK, dark ? 0.4 : 0))),
  };
}

export function freeBinary({ room, beam, wedge, figures }: BinaryArt) {
  'worklet';
  for (const { image } of [room, beam, wedge]) image.dispose();
  figures.dispose();
}

/** How high the middle of a turned nought lies above the ground: it is no good wheel. */
function heightOf(turn: number) {
  'worklet';
  const [s, c] = [NOUGHT.rx * Math.sin(turn), NOUGHT.ry * Math.cos(turn)];
  return Math.sqrt(s * s + c * c);
}

/** A rider: first the one hops up, then both are off, up and down and up. */
function drawRider(canvas: SkCanvas, world: World, rider: Rider, art: BinaryArt) {
  'worklet';
  const { places, cuts, batch, figures, things, shade } = art;
  const { cell, x, y, side } = places;
  const { cells } = world;
  const { age, way, one, nought } = rider;
  const row = Math.floor(nought / side);
  const ground = y + (row + 0.5 + NOUGHT.ry) * cell;
  const far = farOf(rider);
  const px = x + ((nought % side) + 0.5 + way * far) * cell;
  if (px < -cell || px > places.width + cell) return;
  const turn = (way * far) / 0.325;
  const high = heightOf(turn) * cell;
  const middle = ground - high;
  const up = smoothstep(0, CLIMB, age);
  const seat = middle - high - 0.29 * cell;
  const from = { x: x + ((one % side) + 0.5) * cell, y: y + (row + 0.5) * cell };
  const ox = from.x + (px - from.x) * up;
  const oy = from.y + (seat - from.y) * up - 0.75 * cell * Math.sin(Math.PI * up);
  drawLight(canvas, px + 0.1 * cell, ground + 0.02 * cell, 0.42 * cell, 0.5, shade);
  const step = ((Math.round((turn / Math.PI) * TURNS) % TURNS) + TURNS) % TURNS;
  const scale = cell / FIGURE.detail;
  put(batch, cuts.noughts[cells[nought].given ? 1 : 0][step], scale, 0, FIGURE.x, FIGURE.y, px, middle);
  const lean = up < 1 ? 0.5 * way * Math.sin(2 * Math.PI * up) : way * (0.16 + 0.14 * Math.sin(2 * turn));
  put(batch, cuts.ones[cells[one].given ? 1 : 0][age > 0 ? 1 : 0], 0.86 * scale, lean, FIGURE.x, FIGURE.y, ox, oy);
  flush(canvas, figures, batch, things);
}

/** A balance. That of the row or column under a finger is larger: small boards have small ones. */
function drawBalance(canvas: SkCanvas, world: World, n: number, size: number, { places, beam, wedge, glow, shade, paint }: BinaryArt) {
  'worklet';
  const { cell, width } = places;
  const { lean, level } = world.beams[n];
  const at = balanceOf(places, n);
  const x = Math.max(0.52 * size * cell, Math.min(at.x, width - 0.52 * size * cell));
  if (size > 1) drawLight(canvas, x, at.y, 0.9 * size * cell, 0.7, shade);
  if (level) drawLight(canvas, x, at.y, 0.62 * size * cell, 0.42, glow);
  drawStamp(canvas, wedge, x, at.y + 0.04 * cell, size * cell, paint);
  drawStamp(canvas, beam, x, at.y, 0.96 * size * cell, paint, lean.at);
}

const PHOTO = 42;
/** Where they have been, each with its sky, its sun and its ground: meadows, the evening, the sea, the night, the snow. */
const PLACES = [
  ['#A9D4EE', '#FFF3C4', '#7DB56A'],
  ['#F2B184', '#FFE3A0', '#A8604C'],
  ['#7FC4BE', '#FFFBE6', '#2F7F98'],
  ['#39477E', '#F4EFD2', '#202A54'],
  ['#C9D3EC', '#FFE9DC', '#F6F8FF'],
];

/** From each ride comes a photograph, which hangs above the board from then on. */
function drawPhotos(canvas: SkCanvas, { photos }: World, { places, cuts, batch, figures, things, card, skies, shade }: BinaryArt) {
  'worklet';
  const { x, y, width, frame } = places;
  const most = Math.floor((width - 2 * x) / (1.22 * PHOTO));
  const count = Math.min(photos, most);
  const half = PHOTO / 2;
  for (let n = 0; n < count; n++) {
    // They keep their looks while newer ones push them along.
    const ride = photos - count + n;
    const [px, py] = [x + (n + 0.5) * 1.22 * PHOTO, y - frame - 36 + 3 * Math.sin(5 * ride)];
    const turn = 7 * Math.sin(2.3 * ride + 1);
    drawLight(canvas, px + 3, py + 5, 0.85 * PHOTO, 0.5, shade);
    canvas.save();
    canvas.translate(px, py);
    canvas.rotate(turn, 0, 0);
    canvas.drawRRect({ rect: { x: -half, y: -half, width: PHOTO, height: PHOTO }, rx: 3, ry: 3 }, card);
    canvas.drawRect({ x: 3.5 - half, y: 3.5 - half, width: PHOTO - 7, height: PHOTO - 12 }, skies[ride % skies.length]);
    const scale = 21 / FIGURE.detail;
    const lean = 0.25 * Math.sin(3 * ride);
    put(batch, cuts.noughts[ride % 2][(3 * ride) % TURNS], scale, 0, FIGURE.x, FIGURE.y, 0, 5.5);
    put(batch, cuts.ones[(ride + 1) % 2][1], scale, lean, FIGURE.x, FIGURE.y, 0, -8);
    flush(canvas, figures, batch, things);
    canvas.restore();
  }
}

/** On the empty board lies a picture of where they are: their row is on its way over the hills, and one is late. */
function drawPicture(canvas: SkCanvas, { photos, picture, time, still }: World, art: BinaryArt) {
  'worklet';
  const { places, cuts, batch, figures, things, card, skies, suns, grounds, shade } = art;
  const { x, y, side, cell } = places;
  const { at, speed } = picture;
  if (at <= 0.01) return;
  const size = 0.74 * side * cell;
  const half = size / 2;
  const sky = photos % skies.length;
  const [px, py] = [x + (side / 2) * cell, y + (side / 2) * cell - Math.max(0, 1 - at) ** 1.5 * (y + side * cell)];
  drawLight(canvas, px + 6, py + 12, 0.86 * size, 0.6, shade);
  canvas.save();
  canvas.translate(px, py);
  canvas.rotate(5 * Math.sin(2.3 * photos + 1) - 30 * (1 - at), 0, 0);
  canvas.drawRRect({ rect: { x: -half, y: -half, width: size, height: size }, rx: 6, ry: 6 }, card);
  const rim = 0.055 * size;
  const inside = { x: rim - half, y: rim - half, width: size - 2 * rim, height: size - 3.4 * rim };
  canvas.save();
  canvas.clipRect(inside, ClipOp.Intersect, true);
  canvas.drawRect(inside, skies[sky]);
  const sunX = 0.28 * Math.sin(1.9 * photos + 2) * size;
  drawLight(canvas, sunX, -0.22 * size, 0.3 * size, 0.7, art.glow);
  canvas.drawCircle(sunX, -0.22 * size, 0.085 * size, suns[sky]);
  // Two hills, one behind the other.
  grounds[sky].setAlphaf(0.5);
  canvas.drawCircle(-0.3 * size, 0.85 * size, 0.86 * size, grounds[sky]);
  grounds[sky].setAlphaf(1);
  canvas.drawCircle(0.16 * size, 1.32 * size, 1.2 * size, grounds[sky]);
  const scale = (0.155 * size) / FIGURE.detail;
  for (let n = 0; n < 5; n++) {
    const late = n === 4;
    const gx = (late ? -0.38 : -0.12 + 0.15 * n) * size;
    // On the crown of the nearer hill.
    const ground = 1.32 * size - Math.sqrt(1.44 * size * size - (gx - 0.16 * size) ** 2);
    const hop = still ? 0 : 0.012 * size * Math.abs(speed) * Math.abs(Math.sin(9 * time + n));
    const turn = (3 * n + photos) % TURNS;
    const high = 0.155 * size * heightOf((turn * Math.PI) / TURNS);
    const middle = ground - high - hop;
    drawLight(canvas, gx + 0.02 * size, ground, 0.07 * size, 0.5, shade);
    put(batch, cuts.noughts[(n + photos) % 2][turn], scale, 0, FIGURE.x, FIGURE.y, gx, middle);
    const lean = late ? -0.35 : 0.14 * Math.sin(3 * n + photos);
    put(batch, cuts.ones[(n + photos + 1) % 2][1], 0.86 * scale, lean, FIGURE.x, FIGURE.y, gx, middle - high - 0.045 * size - hop);
  }
  flush(canvas, figures, batch, things);
  canvas.restore();
  canvas.restore();
}

export function drawBinary(canvas: SkCanvas, world: World, _area: unknown, art: BinaryArt) {
  'worklet';
  const { places, room, figures, cuts, batch, things, paint, ring } = art;
  const { cell, x, y, side } = places;
  const { cells, riders, hand, lit, empty } = world;
  // Another board was begun, and is not painted yet.
  if (world.places.side !== side) return;
  paint.setAlphaf(1);
  drawStill(canvas, room, paint);
  drawPhotos(canvas, world, art);
  const [row, column] = hand ? [Math.floor(hand.cell / side), side + (hand.cell % side)] : [-1, -1];
  for (let n = 0; n < 2 * side; n++) if (n !== row && n !== column) drawBalance(canvas, world, n, 1, art);
  const scale = cell / FIGURE.detail;
  if (!empty) {
    const away = (n: number) => riders.some((rider) => rider.wait <= 0 && (rider.one === n || rider.nought === n));
    const ridden = riders.length > 0;
    for (const shades of [true, false]) {
      for (let n = 0; n < cells.length; n++) {
        const { is, given, size, tilt } = cells[n];
        if (is === NONE || (ridden && away(n))) continue;
        const [px, py] = [x + ((n % side) + 0.5) * cell, y + (Math.floor(n / side) + 0.5) * cell];
        const matter = given ? 1 : 0;
        const lean = ((n % 2 ? tilt.at : -tilt.at) * Math.PI) / 180;
        if (shades) put(batch, cuts.shade, scale * size.at, 0, FIGURE.x, FIGURE.y, px + 0.07 * cell, py + 0.1 * cell);
        else put(batch, is ? cuts.ones[matter][0] : cuts.noughts[matter][0], scale * size.at, lean, FIGURE.x, FIGURE.y, px, py);
      }
    }
    flush(canvas, figures, batch, things);
  }
  for (const at of lit) {
    const [left, top] = [x + (at % side) * cell, y + Math.floor(at / side) * cell];
    const rect = { x: left + 0.06 * cell, y: top + 0.06 * cell, width: 0.88 * cell, height: 0.88 * cell };
    canvas.drawRRect({ rect, rx: 0.24 * cell, ry: 0.24 * cell }, ring);
  }
  for (const rider of riders) if (rider.wait <= 0) drawRider(canvas, world, rider, art);
  if (empty) drawPicture(canvas, world, art);
  if (!hand) return;
  // It has less room than the other, and must not hide the last column.
  drawBalance(canvas, world, row, 1.24, art);
  drawBalance(canvas, world, column, 1.7, art);
  const { is } = cells[hand.cell];
  if (cell >= NARROW || is === NONE) return;
  // What was pressed shows above the finger that hides it.
  const [px, py] = [x + ((hand.cell % side) + 0.5) * cell, y + Math.floor(hand.cell / side) * cell - 46];
  drawLight(canvas, px + 2, py + 4, 44, 0.8, art.shade);
  put(batch, is ? cuts.ones[0][0] : cuts.noughts[0][0], 54 / FIGURE.detail, 0, FIGURE.x, FIGURE.y, px, py);
  flush(canvas, figures, batch, things);
}
