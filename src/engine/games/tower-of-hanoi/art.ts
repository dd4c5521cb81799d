import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, newPaint, oval } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, type Still, spreadLight, stillOf } from '@/kit/canvas/still';
import { drawWindowLight } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import { BOARD, DETAIL, HOLE, LEAN, PEG, RINGLET, radiusOf, SHEET, SPACE, THICK, UPRIGHT } from './looks';
import { type Place, pegX } from './places';
import { droppedTo, SHELF } from './sim';
import { flicker, type Hanoi, RINGLET_LIES, type Ring, sizesFor } from './world';

type Sprite = { from: SkRect; onto: SkRect };

export type HanoiArt = {
  /** Room and board. */
  room: Still;
  sheet: SkImage;
  rings: Sprite[];
  /** A peg in its whole length, from below; the last part is its tip. */
  peg: SkRect;
  ringlet: Sprite;
  knob: Sprite;
  shade: Soft;
  /** What a finger leaves where a peg is missing. */
  glow: Soft;
  over: SkPaint;
  faint: SkPaint;
};

const TILES = { wall: [92, 136, 114] as Colour, night: [24, 40, 36] as Colour };
const DARK: Colour = [14, 26, 22];
const LAMP: Colour = [196, 240, 206];
const GLOW: Colour = [255, 226, 160];
/** The shelf is so much larger than the board would be beside its small towers. */
const SHELF_WIDE = 2.3;
/** And it begins before the holes of the pegs. */
const SHELF_FROM = 29;
/** Where a peg begins in its picture, and how much of its end is round, in points. */
const FOOT = 4;
const ROUND = 4;

const spriteOf = (box: (typeof SHEET)['knob']): Sprite => ({
  from: Skia.XYWHRect(box.x, box.y, box.width, box.height),
  onto: Skia.XYWHRect(-box.midX / DETAIL, -box.midY / DETAIL, box.width / DETAIL, box.height / DETAIL),
});

/** The board, or only what is before its pegs: that is a shelf. */
function drawBoard(canvas: SkCanvas, sheet: SkImage, x: number, y: number, size: number, from = 0) {
  const { board } = SHEET;
  const [wide, high] = [(board.width / DETAIL) * size, (board.height / DETAIL - from) * size];
  canvas.drawImageRectOptions(
    sheet,
    Skia.XYWHRect(board.x, board.y + from * DETAIL, board.width, board.height - from * DETAIL),
    Skia.XYWHRect(x - wide / 2, y, wide, high),
    FilterMode.Linear,
    MipmapMode.Linear,
    newPaint(),
  );
}

/** `gap`: the middle peg is missing, and only its hole is there. */
export async function paintHanoi(place: Place, dark: boolean, gap: boolean): Promise<HanoiArt> {
  const sheet = await loadImage(artPictures['hanoi-set']);
  const { width, height, x, y, size, shelf } = place;
  const room = paintTiledRoom(width, height, y - 0.5 * BOARD.deep * LEAN * size - 34, TILES, dark, (canvas) => {
    const low = y + (BOARD.deep * LEAN + BOARD.thick) * size;
    spreadLight(canvas, width, height, 0.5, (small) => {
      if (dark)
        small.drawPaint(
          around([0.42 * width, y - 0.55 * PEG.high * size], 1.05 * width, [
            [0, LAMP, 0.26],
            [0.45, LAMP, 0.12],
            [1, LAMP, 0],
          ]),
        );
      drawWindowLight(small, { width, height }, 0.15, LAMP, dark ? 0.05 : 0.17);
      // The pegs throw their long shade on the wall behind.
      for (let peg = 0; peg < 3; peg++) {
        if (gap && peg === 1) continue;
        small.save();
        small.translate(x + size * (pegX(peg) + 30), y);
        small.skew(-0.09, 0);
        small.drawRect(
          Skia.XYWHRect(-6 * size, -0.86 * PEG.high * size, 12 * size, 0.84 * PEG.high * size),
          fill(DARK, dark ? 0.2 : 0.17, 5 * size),
        );
        small.restore();
      }
      small.drawOval(oval(x + 12 * size, low - 5 * size, (BOARD.half + 10) * size, 24 * size), fill(DARK, dark ? 0.75 : 0.5, 11 * size));
      small.drawRect(
        Skia.XYWHRect(x - BOARD.half * size + 6, low - 12 * size, 2 * BOARD.half * size - 6, 14 * size),
        fill(DARK, 0.7, 4 * size),
      );
    });
    drawBoard(canvas, sheet, x, y - (BOARD.deep * LEAN + 3) * size, size);
    if (gap) canvas.drawOval(oval(x, y, PEG.radius * size, (PEG.radius + 1) * LEAN * size), fill(DARK, 0.85));
    if (shelf) {
      const wide = SHELF_WIDE * shelf.size;
      canvas.drawRect(
        Skia.XYWHRect(shelf.x - 0.97 * BOARD.half * wide + 9, shelf.y + 10 * wide, 2 * BOARD.half * wide - 4, 32 * wide),
        fill(DARK, dark ? 0.5 : 0.32, 9 * wide),
      );
      drawBoard(canvas, sheet, shelf.x, shelf.y - 8 * wide, wide, SHELF_FROM);
    }
  });
  const { peg } = SHEET;
  return {
    room: stillOf(room, [0, 0, width, height]),
    sheet,
    rings: SHEET.rings.map(spriteOf),
    peg: Skia.XYWHRect(peg.x, peg.y, peg.width, peg.height),
    ringlet: spriteOf(SHEET.ringlet),
    knob: spriteOf(SHEET.knob),
    shade: newSoft(DARK, 48),
    glow: newSoft(GLOW, 48),
    over: newPaint(),
    faint: newPaint(),
  };
}

export function freeHanoi({ room, sheet, shade, glow }: HanoiArt) {
  'worklet';
  room.image.dispose();
  shade.spot.image.dispose();
  glow.spot.image.dispose();
  sheet.dispose();
}

/** What is seen of a peg above a height: the rest stands in rings. It lies in the picture, so it is set upright here. */
function drawPeg(canvas: SkCanvas, { peg, sheet }: HanoiArt, x: number, from: number, bend: number, over: SkPaint) {
  'worklet';
  const low = from * UPRIGHT;
  const long = peg.width / DETAIL - FOOT - low;
  if (long < 2 * ROUND) return;
  const half = peg.height / DETAIL / 2;
  canvas.save();
  canvas.translate(x, 0);
  canvas.skew(-bend, 0);
  canvas.rotate(-90, 0, 0);
  canvas.drawImageRectOptions(
    sheet,
    Skia.XYWHRect(peg.x + (low + FOOT + ROUND) * DETAIL, peg.y, (long - ROUND) * DETAIL, peg.height),
    Skia.XYWHRect(low + ROUND, -half, long - ROUND, 2 * half),
    FilterMode.Linear,
    MipmapMode.Linear,
    over,
  );
  // Its foot is round, as is the hole from which it comes.
  canvas.drawImageRectOptions(
    sheet,
    Skia.XYWHRect(peg.x, peg.y, (ROUND + 1) * DETAIL, peg.height),
    Skia.XYWHRect(low - 1, -half, ROUND + 1.2, 2 * half),
    FilterMode.Linear,
    MipmapMode.Linear,
    over,
  );
  canvas.restore();
}

function drawSprite(canvas: SkCanvas, { sheet, over }: HanoiArt, { from, onto }: Sprite) {
  'worklet';
  canvas.drawImageRectOptions(sheet, from, onto, FilterMode.Linear, MipmapMode.Linear, over);
}

/** `worn`: how many brass rings lie on it. */
function drawRing(canvas: SkCanvas, art: HanoiArt, ring: Ring, lean: number, worn: number) {
  'worklet';
  canvas.save();
  canvas.translate(ring.x + lean * ring.high * UPRIGHT, -ring.high * UPRIGHT);
  // It leans about its middle.
  canvas.rotate((ring.tilt.at * 180) / Math.PI, 0, -0.5 * THICK);
  drawSprite(canvas, art, art.rings[ring.size]);
  canvas.translate(0, -THICK * UPRIGHT);
  for (let n = 0; n < worn; n++) {
    drawSprite(canvas, art, art.ringlet);
    canvas.translate(0, -RINGLET.thick * UPRIGHT);
  }
  canvas.restore();
}

/** A peg of light, where there is none of wood: as long as a finger stands there, and a little longer. */
function drawFinger(canvas: SkCanvas, art: HanoiArt, gap: NonNullable<Hanoi['gap']>, seconds: number, bend: number) {
  'worklet';
  const glimmer = 0.4 * Math.sin((Math.PI * (gap.glimmers % 1.6)) / 1.6);
  const light = Math.max(gap.up * (1 - 0.6 * flicker(gap, seconds)), glimmer);
  if (light < 0.01) return;
  const high = PEG.high * UPRIGHT;
  canvas.save();
  canvas.skew(-bend, 0);
  canvas.translate(0, -0.5 * high);
  canvas.scale(0.12, 1);
  drawSoft(canvas, 0, 0, 0.66 * high, 0.85 * light, art.glow);
  canvas.restore();
  art.faint.setAlphaf(0.6 * light);
}

/** Towers that have arrived, as small ones on the wall. The newest still falls into its place, ring by ring. */
function drawShelf(canvas: SkCanvas, art: HanoiArt, { place, shelf, drops }: Hanoi) {
  'worklet';
  if (!place.shelf) return;
  const { x, y, size } = place.shelf;
  const apart = (2 * BOARD.half * SHELF_WIDE) / (SHELF + 0.3);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  for (let at = 0; at < shelf.length; at++) {
    const count = shelf[at];
    const falls = drops >= 0 && at === shelf.length - 1;
    const home = (at - (SHELF - 1) / 2) * apart;
    canvas.save();
    canvas.translate(home, 0);
    drawSoft(canvas, 10, 2, 92, 0.35, art.shade);
    // Only as much of a peg as it wants.
    const short = PEG.high - THICK * count - 12;
    canvas.save();
    canvas.translate(0, short * UPRIGHT);
    drawPeg(canvas, art, 0, short, 0, art.over);
    canvas.restore();
    const sizes = sizesFor(count);
    for (let n = 0; n < count; n++) {
      const above = falls ? droppedTo(drops, n) : 0;
      if (above === 1) break;
      canvas.save();
      canvas.translate(0, -(THICK * n + 240 * above) * UPRIGHT);
      drawSprite(canvas, art, art.rings[sizes[count - 1 - n]]);
      canvas.restore();
    }
    if (!falls) {
      canvas.translate(0, short * UPRIGHT);
      drawPeg(canvas, art, 0, PEG.high - 12 - (HOLE * LEAN) / UPRIGHT + 1, 0, art.over);
    }
    canvas.restore();
  }
  canvas.restore();
}

/** Whether a ring is round a peg, or above its tip. */
function isRound(ring: Ring, peg: number) {
  'worklet';
  return ring.high < PEG.high && Math.abs(ring.x - pegX(peg)) <= 0.14 * SPACE;
}

export function drawHanoi(canvas: SkCanvas, world: Hanoi, _area: PlayArea, art: HanoiArt) {
  'worklet';
  const { place, rings, bends, gap, worn, ringlet } = world;
  const { x, y, size } = place;
  drawStill(canvas, art.room, art.over);
  drawShelf(canvas, art, world);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  for (const ring of rings) {
    // Near the board a shade is small and dark, from above it is wide and faint.
    const high = clamp(ring.high / PEG.high, 0, 1.2);
    canvas.save();
    canvas.translate(ring.x + 7 + 20 * high, 3 + 4 * high);
    canvas.scale(1, LEAN + 0.06);
    drawSoft(canvas, 0, 0, radiusOf(ring.size) * (1.42 + 0.5 * high), 0.75 * (1 - 0.72 * Math.min(1, high)) ** 2, art.shade);
    canvas.restore();
  }
  for (let peg = 0; peg < 3; peg++) {
    const home = pegX(peg);
    const bend = bends[peg].at;
    const missing = gap !== undefined && peg === 1;
    const wood = missing ? art.faint : art.over;
    art.faint.setAlphaf(0);
    if (missing) drawFinger(canvas, art, gap, world.seconds, bend);
    drawPeg(canvas, art, home, 0, bend, wood);
    // From below to above; out of the uppermost one, and wherever there is a gap, the peg is seen again.
    let done = -1;
    for (let count = 0; count < rings.length; count++) {
      let next = -1;
      for (let at = 0; at < rings.length; at++) {
        if (rings[at].high <= done || !isRound(rings[at], peg)) continue;
        if (next < 0 || rings[at].high < rings[next].high) next = at;
      }
      if (next < 0) break;
      done = rings[next].high;
      const brass = next ? 0 : worn;
      drawRing(canvas, art, rings[next], bend, brass);
      drawPeg(canvas, art, home, done + THICK + brass * RINGLET.thick - (HOLE * LEAN) / UPRIGHT + 1, bend, wood);
    }
    if (peg < 2 || done > PEG.high - THICK - worn * RINGLET.thick) continue;
    canvas.save();
    canvas.translate(home + bend * PEG.high * UPRIGHT, -(PEG.high - 5) * UPRIGHT);
    drawSprite(canvas, art, art.knob);
    canvas.restore();
  }
  for (let at = 0; at < rings.length; at++) {
    const peg = clamp(Math.round(rings[at].x / SPACE) + 1, 0, 2);
    if (!isRound(rings[at], peg)) drawRing(canvas, art, rings[at], 0, at ? 0 : worn);
  }
  if (ringlet) {
    const lies = smoothstep(0, 30, 30 - Math.abs(ringlet.high - RINGLET_LIES.high));
    canvas.save();
    canvas.translate(ringlet.x, -ringlet.high * UPRIGHT);
    canvas.save();
    canvas.scale(1, LEAN + 0.1);
    drawSoft(canvas, 4, 4, 30, 0.7 * lies, art.shade);
    canvas.restore();
    drawSprite(canvas, art, art.ringlet);
    canvas.restore();
  }
  canvas.restore();
}
