import type { SkCanvas, SkImage, SkPaint } from '@shopify/react-native-skia';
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
import { CLIMB, farOf, type Rider, type World } from './sim';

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
    skies: PLACES.map((ink) => fill(mix(channels(ink), BLACK, dark ? 0.4 : 0))),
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
/** The sky, the evening and the sea, where they have been. */
const PLACES = ['#A9D4EE', '#F2B184', '#7FC4BE'];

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

/** In points: figures that are smaller are hidden by a finger. */
const SMALL = 40;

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
  if (!hand) return;
  drawBalance(canvas, world, row, 1.7, art);
  drawBalance(canvas, world, column, 1.7, art);
  const { is } = cells[hand.cell];
  if (cell >= SMALL || is === NONE) return;
  // What was pressed shows above the finger that hides it.
  const [px, py] = [x + ((hand.cell % side) + 0.5) * cell, y + Math.floor(hand.cell / side) * cell - 46];
  drawLight(canvas, px + 2, py + 4, 44, 0.8, art.shade);
  put(batch, is ? cuts.ones[0][0] : cuts.noughts[0][0], 54 / FIGURE.detail, 0, FIGURE.x, FIGURE.y, px, py);
  flush(canvas, figures, batch, things);
}
