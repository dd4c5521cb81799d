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
import { SMOOTH } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { loadTypeface } from '@/kit/canvas/typeface';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { LETTER, letterPlaces } from '../../shared/clay/letters';
import { paintTiledRoom } from '../../shared/clay/room';
import { drawGuest, type Shadow, shadowOf } from './guest';
import type { Matter } from './matters';
import { newPencils, ringPath } from './pencil';
import { middleOf, type Places } from './places';
import { BITS, BOARD, BOARD_SIZE, bitPlaces, COLUMNS, ROWS } from './sheet';
import type { Search } from './sim';

type Written = { text: string; x: number; y: number; width: number /** What stands there until it is found. */; riddle?: string };
export type SearchArt = {
  room: SkImage;
  letters: SkImage;
  bits: SkImage;
  glyphs: SkHostRect[];
  pieces: ReturnType<typeof bitPlaces>;
  words: Written[];
  font: SkFont;
  ink: SkPaint;
  found: SkPaint;
  navy: SkPaint;
  plain: SkPaint;
  /** By the lead of a ring. */
  pencils: SkPaint[];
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
  words: readonly string[],
  riddles: boolean,
  dark: boolean,
): Promise<SearchArt> {
  const [board, bits, letters, serif] = await Promise.all([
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
  const written = words.map((text, n): Written => {
    const [column, line] = [Math.floor(n / 3), n % 3];
    return {
      text,
      x: slip.x + 16 + columns.slice(0, column).reduce((sum, one) => sum + one + gap, 0),
      y: slip.y + 8 + (line + 1.84) * row,
      width: widths[n],
      riddle: riddles ? `${text[0]}${' ·'.repeat(text.length - 1)}` : undefined,
    };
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
  return {
    room,
    letters,
    bits,
    glyphs: letterPlaces(),
    pieces: bitPlaces(),
    words: written,
    font,
    ink: fill(dark ? '#F1E4CB' : '#2C3658'),
    found: fill(dark ? '#F1E4CB' : '#2C3658', 0.42),
    navy,
    plain,
    pencils: newPencils(Math.max(3, 0.085 * places.cell)),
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

export function freeSearch({ room, letters, bits }: SearchArt) {
  'worklet';
  for (const image of [room, letters, bits]) image.dispose();
}

function put(canvas: SkCanvas, image: SkImage, from: SkHostRect, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

function drawLetters(canvas: SkCanvas, { letters, glyphs, places, speaks, speech }: Search, art: SearchArt) {
  'worklet';
  const { cell } = places;
  const tile = (50 / BOARD.cell) * cell;
  for (let n = 0; n < letters.length; n++) {
    const { lit } = letters[n];
    if (lit <= 0) continue;
    const at = middleOf(places, n);
    art.plain.setAlphaf(lit);
    put(canvas, art.bits, art.pieces.lit, at.x - tile / 2, at.y - tile / 2, tile, tile, art.plain);
  }
  art.plain.setAlphaf(1);
  const size = (1.14 * cell) / BOARD.cell / LETTER.detail;
  const sprites: SkHostRect[] = [];
  const forms: SkRSXform[] = [];
  const spoken = speech.map(({ cell: n }) => n);
  for (let n = 0; n < letters.length; n++) {
    const { x, y, high, lit } = letters[n];
    if (spoken.includes(n)) continue;
    const scale = size * (1 + 0.1 * lit + 0.08 * Math.min(0, high));
    const form = art.pool[n];
    const half = (LETTER.size * LETTER.detail * scale) / 2;
    form.set(scale, 0, x - half, y - half);
    forms.push(form);
    sprites.push(art.glyphs[glyphs[n]]);
  }
  art.navy.setAlphaf(speaks < 0 ? 1 : lerp(1, 0.1, smoothstep(0.5, 1.6, speaks)));
  canvas.drawAtlas(art.letters, sprites, forms, art.navy, undefined, undefined, SMOOTH);
  art.navy.setAlphaf(1);
  // Those that speak stand on tiles of their own.
  for (const { cell: n } of speech) {
    const { x, y, high } = letters[n];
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

function drawRings(canvas: SkCanvas, { ring, rings, places, speaks }: Search, art: SearchArt) {
  'worklet';
  const there = speaks < 0 ? 1 : 1 - smoothstep(0.4, 1.5, speaks);
  if (there === 0) return;
  for (const one of rings) {
    const pencil = art.pencils[one.lead % art.pencils.length];
    pencil.setAlphaf(there * (1 - 0.5 * one.gone));
    if (one.closing < 1) {
      canvas.drawPath(ringPath(one, places), pencil);
      continue;
    }
    // A closed ring is reckoned once, and kept.
    one.path ??= ringPath(one, places);
    canvas.drawPath(one.path, pencil);
  }
  if (!ring) return;
  const pencil = art.pencils[ring.lead % art.pencils.length];
  pencil.setAlphaf(1);
  canvas.drawPath(ringPath(ring, places), pencil);
}

function drawTable(canvas: SkCanvas, search: Search, art: SearchArt) {
  'worklet';
  const { width, height } = search.places;
  art.plain.setAlphaf(1);
  canvas.drawImageRectOptions(
    art.room,
    { x: 0, y: 0, width: art.room.width(), height: art.room.height() },
    { x: 0, y: 0, width, height },
    FilterMode.Linear,
    MipmapMode.None,
  );
  drawLetters(canvas, search, art);
  drawRings(canvas, search, art);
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
  drawTable(canvas, search, art);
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
    const { text, x, y, width, riddle } = art.words[n];
    const ring = rings.find(({ word }) => word === n);
    canvas.drawText(ring || !riddle ? text : riddle, x, y, ring ? art.found : art.ink, art.font);
    if (!ring || ring.closing <= 0.4) continue;
    const end = x - 3 + (width + 7) * smoothstep(0.4, 1, ring.closing);
    canvas.drawLine(x - 3, y - 4 + (n % 3), end, y - 6 + ((n + 1) % 3), art.strikes[ring.lead % art.strikes.length]);
  }
  drawLens(canvas, search, art);
  drawGuest(canvas, search, art.guest);
}
