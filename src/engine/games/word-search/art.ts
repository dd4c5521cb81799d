import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkFont,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, record, SHARP, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { loadTypeface } from '@/kit/canvas/typeface';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { LETTER, letterPlaces } from '../../shared/clay/letters';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import { drawGuest, type Shadow, shadowOf } from './guest';
import type { Matter } from './matters';
import { drawRing, farFrom, newPencils, type Pencil, paintPencil } from './pencil';
import { middleOf, type Places } from './places';
import { BITS, BOARD, BOARD_SIZE, bitPlaces, COLUMNS, ROWS } from './sheet';
import type { Search } from './sim';

/** Where a word is written, and its places in the picture of all words: as it is looked for, and found. */
type Word = { x: number; y: number; width: number; place: SkHostRect; sought: SkHostRect; found: SkHostRect };
export type SearchArt = {
  room: Still;
  /** The room with the letters, which lie still until they speak: above the board, the board, and below it. */
  lying: Still[];
  letters: SkImage;
  bits: SkImage;
  glyphs: SkHostRect[];
  pieces: ReturnType<typeof bitPlaces>;
  words: Word[];
  written: SkImage;
  navy: SkPaint;
  plain: SkPaint;
  pencil: Pencil;
  /** By the lead of a ring. */
  strikes: SkPaint[];
  amber: SkPaint;
  shade: SkPaint;
  guest: Shadow;
  pool: SkRSXform[];
};

const TONE = { wall: [94, 108, 158] as const, night: [42, 48, 78] as const };

export async function paintSearch(
  places: Places,
  { title, guest }: Matter,
  letters: string,
  words: readonly string[],
  riddles: boolean,
  dark: boolean,
): Promise<SearchArt> {
  const [board, bits, clay, serif] = await Promise.all([
    loadImage(artPictures['word-search-board']),
    loadImage(artPictures['word-search-bits']),
    loadImage(artPictures['clay-letters']),
    loadTypeface('Fraunces_500Medium'),
  ]);
  const { slip } = places;
  const row = (slip.height - 12) / 4.2;
  const font = Skia.Font(serif, Math.min(19, 0.78 * row, slip.width / 19.5));
  font.setSubpixel(true);
  const heading = Skia.Font(serif, Math.min(15, 0.68 * row));
  heading.setSubpixel(true);
  // Columns are as wide as their longest word, with the same gap between them.
  const widths = words.map((text) => textWidth(font, text));
  const columns = [0, 3, 6, 9].map((first) => Math.max(...widths.slice(first, first + 3)));
  const gap = Math.min(34, (slip.width - 32 - columns.reduce((sum, one) => sum + one, 0)) / 3);
  const riddleOf = (text: string) => `${text[0]}${' ·'.repeat(text.length - 1)}`;
  const lines = words.map((text, n): Line => {
    const [column, line] = [Math.floor(n / 3), n % 3];
    const x = slip.x + 16 + columns.slice(0, column).reduce((sum, one) => sum + one + gap, 0);
    return { text, sought: riddles ? riddleOf(text) : text, x, y: slip.y + 8 + (line + 1.84) * row, width: widths[n] };
  });
  const plain = newPaint();
  const navy = newPaint();
  if (dark) plain.setColorFilter(colourShare(0.73, 0.69, 0.73));
  navy.setColorFilter(dark ? colourShare(0.13, 0.16, 0.3) : colourShare(0.19, 0.24, 0.4));
  const amber = fill('#FFD45E', dark ? 0.9 : 1);
  amber.setBlendMode(BlendMode.Multiply);
  const room = paintTiledRoom(places.width, places.height, places.y + 0.72 * ROWS * places.cell, TONE, dark, (canvas) => {
    paintSlip(canvas, places, title, heading, dark);
    paintBoard(canvas, places, board, plain, dark);
  });
  board.dispose();
  const glyphs = letterPlaces();
  return {
    room: stillOf(room, [0, 0, places.width, places.height]),
    lying: layLetters(places, room, letters, clay, glyphs, navy),
    letters: clay,
    bits,
    glyphs,
    pieces: bitPlaces(),
    ...writeWords(places, lines, font, row, dark ? '#F1E4CB' : '#2C3658'),
    navy,
    plain,
    pencil: paintPencil(Math.max(3, 0.085 * places.cell)),
    strikes: newPencils(2.2),
    amber,
    shade: softLight(dark ? '#04060F' : '#1A2144'),
    guest: shadowOf(guest, places, dark),
    pool: Array.from({ length: 2 * COLUMNS * ROWS + 40 }, () => Skia.RSXform(1, 0, 0, 0)),
  };
}

function paintBoard(canvas: SkCanvas, { x, y, cell }: Places, board: SkImage, plain: SkPaint, dark: boolean) {
  const scale = cell / BOARD.cell;
  const place = { x: x - BOARD.rim * scale, y: y - BOARD.rim * scale, width: BOARD_SIZE.width * scale, height: BOARD_SIZE.height * scale };
  for (const [off, blur, opacity] of [
    [14, 13, 0.42],
    [5, 4, 0.5],
  ]) {
    const under = Skia.RRectXY(Skia.XYWHRect(place.x + 0.7 * off, place.y + off, place.width - 2, place.height - 2), 11, 11);
    canvas.drawRRect(under, fill(dark ? '#03050E' : '#1A2144', opacity, blur));
  }
  const whole = { x: 0, y: 0, width: board.width(), height: board.height() };
  canvas.drawImageRectOptions(board, whole, place, FilterMode.Linear, MipmapMode.Linear, plain);
}

/** Torn off a pad, and lying a little askew. */
function paintSlip(canvas: SkCanvas, { slip }: Places, title: string, font: SkFont, dark: boolean) {
  const { x, y, width, height } = slip;
  const path = Skia.PathBuilder.Make().moveTo(x + 2, y + 3);
  for (let n = 1; n <= 60; n++) path.lineTo(x + (n * width) / 60, y + 2.4 + 1.6 * Math.sin(2.3 * n) * Math.sin(0.7 * n));
  path
    .lineTo(x + width - 2, y + height)
    .quadTo(x + width / 2, y + height + 2.4, x + 3, y + height - 1)
    .close();
  const paper = path.detach();
  canvas.save();
  canvas.translate(5, 8);
  canvas.drawPath(paper, fill(dark ? '#03050E' : '#1A2144', 0.42, 7));
  canvas.restore();
  const [pale, deep] = dark ? ['#6B6478', '#4A4660'] : ['#FFFBEF', '#EBE1CB'];
  canvas.drawPath(
    paper,
    across(
      [x, y],
      [x + width, y + height],
      [
        [0, pale],
        [1, deep],
      ],
    ),
  );
  canvas.drawPath(paper, line(dark ? '#8A8296' : '#FFFFFF', 1.2, 0.5));
  canvas.drawText(title, x + 16, y + 7 + font.getSize() * 1.12, fill(dark ? '#F2A08E' : '#B8483A'), font);
}

/** On whole pixels, so that what is painted once looks as if it were drawn. */
const whole = (length: number) => Math.round(length * SHARP) / SHARP;

/** Drawn each by itself at every frame, 72 letters would cost more than all the rest. */
function layLetters(places: Places, room: SkImage, letters: string, clay: SkImage, glyphs: SkHostRect[], navy: SkPaint): Still[] {
  const { width, height, y, cell } = places;
  const detail = room.width() / width;
  const part = (from: number, to: number): Still => ({
    image: room,
    whole: Skia.XYWHRect(0, from * detail, room.width(), (to - from) * detail),
    place: Skia.XYWHRect(0, from, width, to - from),
  });
  const [top, end] = [whole(y - 2), whole(y + ROWS * cell + 2)];
  const size = letterSize(cell);
  const half = (LETTER.size * LETTER.detail * size) / 2;
  const board = paintStill([0, top, width, end - top], (canvas) => {
    const { whole, place } = part(top, end);
    canvas.drawImageRectOptions(room, whole, place, FilterMode.Linear, MipmapMode.None);
    const forms = Array.from(letters, (_, n) => {
      const at = middleOf(places, n);
      return Skia.RSXform(size, 0, at.x - half, at.y - half);
    });
    const sprites = Array.from(letters, (letter) => glyphs[letter.charCodeAt(0) - 97]);
    canvas.drawAtlas(clay, sprites, forms, navy, undefined, undefined, SMOOTH);
  });
  return [part(0, top), board, part(end, height)];
}

type Line = { text: string; sought: string; x: number; y: number; width: number };

/** Writes all words into one picture, and once more below, as they look when they are found. */
function writeWords({ slip }: Places, lines: Line[], font: SkFont, row: number, ink: string) {
  const [left, top] = [whole(slip.x), whole(slip.y)];
  const high = whole(slip.height + 8);
  const { image } = paintStill([left, top, slip.width, 2 * high], (canvas) => {
    const [clear, pale] = [fill(ink), fill(ink, 0.42)];
    for (const { text, sought, x, y } of lines) {
      canvas.drawText(sought, x, y, clear, font);
      canvas.drawText(text, x, y + high, pale, font);
    }
  });
  const words = lines.map(({ sought, x, y, width }): Word => {
    const wide = whole(Math.max(width, textWidth(font, sought)) + 8);
    const place = Skia.XYWHRect(whole(x - 4), whole(y - 0.74 * row), wide, whole(row));
    const from = (off: number) =>
      Skia.XYWHRect((place.x - left) * SHARP, (place.y - top + off) * SHARP, place.width * SHARP, place.height * SHARP);
    return { x, y, width, place, sought: from(0), found: from(high) };
  });
  return { words, written: image };
}

export function freeSearch({ room, lying, letters, bits, written, pencil }: SearchArt) {
  'worklet';
  for (const image of [room.image, lying[1].image, letters, bits, written, pencil.line]) image.dispose();
}

/** Of a pixel in the picture of raised letters. */
const letterSize = (cell: number) => {
  'worklet';
  return (1.14 * cell) / BOARD.cell / LETTER.detail;
};

function put(canvas: SkCanvas, image: SkImage, from: SkHostRect, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** What is seen through the lens; the whole table, if it is left out. */
type View = { x: number; y: number; reach: number };
const isSeen = (view: View | undefined, x: number, y: number) => {
  'worklet';
  return !view || Math.hypot(x - view.x, y - view.y) < view.reach;
};

function drawLetters(canvas: SkCanvas, { letters, glyphs, places, speaks, speech }: Search, art: SearchArt, view?: View) {
  'worklet';
  const { cell } = places;
  const tile = (50 / BOARD.cell) * cell;
  for (let n = 0; n < letters.length; n++) {
    const { lit } = letters[n];
    if (lit <= 0) continue;
    const at = middleOf(places, n);
    if (!isSeen(view, at.x, at.y)) continue;
    art.plain.setAlphaf(lit);
    put(canvas, art.bits, art.pieces.lit, at.x - tile / 2, at.y - tile / 2, tile, tile, art.plain);
  }
  art.plain.setAlphaf(1);
  const size = letterSize(cell);
  const sprites: SkHostRect[] = [];
  const forms: SkRSXform[] = [];
  const spoken = speech.map(({ cell: n }) => n);
  for (let n = 0; n < letters.length; n++) {
    const { x, y, high, lit } = letters[n];
    if (spoken.includes(n) || (speaks < 0 && lit <= 0 && !view) || !isSeen(view, x, y)) continue;
    const scale = size * (1 + 0.1 * lit + 0.08 * Math.min(0, high));
    const form = art.pool[n];
    const half = (LETTER.size * LETTER.detail * scale) / 2;
    form.set(scale, 0, x - half, y - half);
    forms.push(form);
    sprites.push(art.glyphs[glyphs[n]]);
  }
  art.navy.setAlphaf(speaks < 0 ? 1 : lerp(1, 0.1, smoothstep(0.5, 1.6, speaks)));
  if (forms.length) canvas.drawAtlas(art.letters, sprites, forms, art.navy, undefined, undefined, SMOOTH);
  art.navy.setAlphaf(1);
  // Those that speak stand on tiles of their own.
  for (const { cell: n } of speech) {
    const { x, y, high } = letters[n];
    if (!isSeen(view, x, y)) continue;
    const up = Math.max(0, high);
    const grown = tile * (1 + 0.16 * Math.max(0, up - 1) + 0.02 * up);
    const there = Math.min(1, 1.6 * up);
    drawLight(canvas, x + 3 + 7 * up, y + 5 + 10 * up, 0.72 * grown, 0.45 * there, art.shade);
    art.plain.setAlphaf(there);
    put(canvas, art.bits, art.pieces.raised, x - grown / 2, y - grown / 2 - 3 * up, grown, grown, art.plain);
    const letter = (LETTER.size / BOARD.cell) * cell * 1.14 * (grown / tile);
    put(canvas, art.letters, art.glyphs[glyphs[n]], x - letter / 2, y - letter / 2 - 3 * up, letter, letter, art.navy);
  }
  art.plain.setAlphaf(1);
}

function drawRings(canvas: SkCanvas, { ring, rings, places, speaks }: Search, { pencil }: SearchArt, view?: View) {
  'worklet';
  const there = speaks < 0 ? 1 : 1 - smoothstep(0.4, 1.5, speaks);
  if (there === 0) return;
  for (const one of ring ? [...rings, ring] : rings) {
    if (view && farFrom(one, places, view.x, view.y) > view.reach) continue;
    const clear = there * (1 - 0.5 * one.gone);
    if (one.closing < 1 || clear < 1) {
      drawRing(canvas, one, places, pencil, clear);
      continue;
    }
    // A closed ring is laid once, and kept.
    one.drawn ??= record((kept) => {
      'worklet';
      drawRing(kept, one, places, pencil, 1);
    });
    canvas.drawPicture(one.drawn);
  }
}

function lay(canvas: SkCanvas, { image, whole, place }: Still) {
  'worklet';
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None);
}

function drawTable(canvas: SkCanvas, search: Search, art: SearchArt, view?: View) {
  'worklet';
  if (search.speaks < 0 && !view) for (const part of art.lying) lay(canvas, part);
  else lay(canvas, art.room);
  drawLetters(canvas, search, art, view);
  drawRings(canvas, search, art, view);
}

/** What lies under it is seen larger, and in the colour of honey. */
function drawLens(canvas: SkCanvas, search: Search, art: SearchArt) {
  'worklet';
  const { lens, finger, places } = search;
  const { x, y, near } = lens;
  const scale = (places.cell / BOARD.cell) * lerp(places.home.size, 1, near);
  const hole = BITS.hole * scale;
  // Its handle points to the finger that holds it.
  const away = finger ? Math.atan2(finger.y - y, finger.x - x) : 0.14;
  drawLight(canvas, x + (8 + 10 * near) * scale, y + (10 + 14 * near) * scale, 74 * scale, 0.6, art.shade);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((away * 180) / Math.PI, 0, 0);
  canvas.scale(scale, scale);
  put(canvas, art.bits, art.pieces.handle, BITS.hole + 6, -16, 108, 32, art.plain);
  canvas.restore();
  canvas.save();
  canvas.clipRRect({ rect: { x: x - hole, y: y - hole, width: 2 * hole, height: 2 * hole }, rx: hole, ry: hole }, ClipOp.Intersect, true);
  canvas.translate(x, y);
  const large = lerp(1.25, 1.9, near);
  canvas.scale(large, large);
  canvas.translate(-x, -y);
  drawTable(canvas, search, art, { x, y, reach: hole / large + places.cell });
  canvas.restore();
  art.amber.setAlphaf(near * near);
  canvas.drawCircle(x, y, hole, art.amber);
  const whole = BITS.lens * scale;
  put(canvas, art.bits, art.pieces.lens, x - whole / 2, y - whole / 2, whole, whole, art.plain);
}

export function drawSearch(canvas: SkCanvas, search: Search, _area: unknown, art: SearchArt) {
  'worklet';
  drawTable(canvas, search, art);
  const { rings } = search;
  for (let n = 0; n < art.words.length; n++) {
    const { x, y, width, place, sought, found } = art.words[n];
    const ring = rings.find(({ word }) => word === n);
    canvas.drawImageRectOptions(art.written, ring ? found : sought, place, FilterMode.Linear, MipmapMode.None);
    if (!ring || ring.closing <= 0.4) continue;
    const end = x - 3 + (width + 7) * smoothstep(0.4, 1, ring.closing);
    canvas.drawLine(x - 3, y - 4 + (n % 3), end, y - 6 + ((n + 1) % 3), art.strikes[ring.lead % art.strikes.length]);
  }
  drawLens(canvas, search, art);
  drawGuest(canvas, search, art.guest);
}
