import { FilterMode, MipmapMode, type SkCanvas, type SkFont, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { BLACK, mix } from '@/kit/numbers/colour';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { BIRD, cutBirds, TINTS } from '../../shared/birds/sheet';
import { type Places, perchOf, singerSize } from './places';
import { paintLid, paintNumbers, paintRoom } from './room';
import type { Cage, Singer, World } from './sim';

export type KenkenArt = {
  places: Places;
  room: Still;
  /** By cage. */
  lids: Still[];
  /** From top to bottom: who is further up is drawn first. */
  order: number[];
  numbers: Still;
  keys: Still;
  birds: SkImage;
  cuts: ReturnType<typeof cutBirds>;
  batch: Batch;
  things: SkPaint;
  /** Numbers keep more of the light. */
  lit: SkPaint;
  bench: [SkPaint, SkPaint];
  /** What is under a lid. */
  hole: SkPaint;
  paint: SkPaint;
  shade: SkPaint;
  font: SkFont;
  /** Of the letters that it writes. */
  widths: Record<string, number>;
  label: SkPaint;
  labelShade: SkPaint;
  ring: SkPaint;
  /** Round cells at which a hint points. */
  pointer: SkPaint;
  /** For numbers that are only noted. */
  small: SkFont;
  /** Lids, above a finger that hides its own. */
  tags: SkPaint[];
  note: Still;
};

function paintNote(size: number) {
  const shape = Skia.PathBuilder.Make()
    .addOval(Skia.XYWHRect(-0.44 * size, 0.2 * size, 0.42 * size, 0.3 * size))
    .addRect(Skia.XYWHRect(-0.11 * size, -0.42 * size, 0.09 * size, 0.76 * size))
    .detach();
  const flag = Skia.PathBuilder.Make()
    .moveTo(-0.1 * size, -0.42 * size)
    .cubicTo(0, -0.2 * size, 0.34 * size, -0.2 * size, 0.22 * size, 0.14 * size)
    .cubicTo(0.2 * size, -0.06 * size, 0.02 * size, -0.08 * size, -0.1 * size, -0.12 * size)
    .close()
    .detach();
  return paintStill([-0.6 * size, -0.6 * size, 1.2 * size, 1.3 * size], (canvas) => {
    for (const [down, ink] of [
      [2, fill('#3A2418', 0.5, 1)],
      [1.2, fill('#C9A87C')],
      [0, fill('#FFF8E6')],
    ] as const) {
      canvas.save();
      canvas.translate(0, down);
      canvas.drawPath(shape, ink);
      canvas.drawPath(flag, ink);
      canvas.restore();
    }
  });
}

const LETTERS = '0123456789›';

export async function paintKenken(places: Places, cages: readonly Pick<Cage, 'cells' | 'tint'>[], dark: boolean): Promise<KenkenArt> {
  const { cell, side, tray } = places;
  const [birds, typeface] = await Promise.all([loadImage(artPictures['kenken-birds']), loadTypeface('Manrope_800ExtraBold')]);
  const font = Skia.Font(typeface, Math.max(11, 0.225 * cell));
  const wide = font.getGlyphWidths(font.getGlyphIDs(LETTERS));
  const things = newPaint();
  if (dark) things.setColorFilter(colourShare(0.7, 0.64, 0.66));
  const lit = newPaint();
  if (dark) lit.setColorFilter(colourShare(0.9, 0.83, 0.76));
  const hole = newPaint();
  hole.setColorFilter(colourShare(0.12, 0.08, 0.08));
  return {
    places,
    room: paintRoom(places, dark),
    lids: cages.map(({ cells, tint }) => paintLid(cells, tint, places)),
    order: cages.map((_, n) => n).sort((a, b) => Math.floor(cages[a].cells[0] / side) - Math.floor(cages[b].cells[0] / side)),
    numbers: paintNumbers(0.76 * cell, side, typeface),
    keys: paintNumbers(tray.size, side, typeface),
    birds,
    cuts: cutBirds(),
    batch: newBatch(80),
    things,
    lit,
    bench: [fill(dark ? '#352A2C' : '#5C473C'), fill(dark ? '#4E4042' : '#8A6F5E')],
    hole,
    paint: newPaint(),
    shade: softLight('#140A0A'),
    font,
    widths: Object.fromEntries([...LETTERS].map((letter, n) => [letter, wide[n]])),
    label: fill(dark ? '#E8DCC8' : '#FFFAEE'),
    labelShade: fill('#2A1410', 0.45),
    ring: line('#FFF4DC', 0.045 * cell, 0.95),
    pointer: line('#FFE08A', 0.075 * cell, 0.95),
    small: Skia.Font(typeface, Math.max(11, 0.23 * cell)),
    tags: TINTS.map((tint) => fill(mix(tint, BLACK, dark ? 0.3 : 0))),
    note: paintNote(20),
  };
}

export function freeKenken({ room, lids, numbers, keys, birds, note }: KenkenArt) {
  'worklet';
  for (const { image } of [room, ...lids, numbers, keys, note]) image.dispose();
  birds.dispose();
}

/** A bird with its feet at a place. */
function putBird({ batch, cuts }: KenkenArt, tint: number, pose: number, size: number, lean: number, x: number, y: number) {
  'worklet';
  put(batch, cuts[tint][pose], size / BIRD.detail, lean, BIRD.x, BIRD.y, x, y);
}

/** Where it looks out: over the upper edge, between two numbers if it can, so that it hides none. */
function peepAt({ places: { cell, side, x, y } }: KenkenArt, { cells }: Cage) {
  'worklet';
  const first = cells[0];
  const wide = first % side < side - 1 && cells.includes(first + 1);
  return { x: x + ((first % side) + (wide ? 1 : 0.8)) * cell, y: y + (Math.floor(first / side) + 0.1) * cell };
}

function drawNumber(
  canvas: SkCanvas,
  numbers: Still,
  count: number,
  digit: number,
  x: number,
  y: number,
  size: number,
  squash: number,
  paint: SkPaint,
) {
  'worklet';
  const side = numbers.whole.width / count;
  const from = { x: (digit - 1) * side, y: 0, width: side, height: numbers.whole.height };
  canvas.drawImageRectOptions(
    numbers.image,
    from,
    { x: x - size / 2, y: y - (size * squash) / 2, width: size, height: size * squash },
    FilterMode.Linear,
    MipmapMode.None,
    paint,
  );
}

/** Numbers sit on a drum: they come over its edge, and leave over the other. */
function drawDrum(
  canvas: SkCanvas,
  { places: { side }, numbers, lit }: KenkenArt,
  number: number,
  roll: number,
  x: number,
  y: number,
  size: number,
) {
  'worklet';
  for (const step of [-1, 0, 1]) {
    const shown = (((number + step) % (side + 1)) + side + 1) % (side + 1);
    const angle = 1.25 * (step - roll);
    if (!shown || Math.abs(angle) > 1.45) continue;
    const turned = Math.cos(angle);
    lit.setAlphaf(clamp(1.5 * turned, 0, 1));
    drawNumber(
      canvas,
      numbers,
      side,
      shown,
      x,
      y + 0.43 * size * Math.sin(angle),
      size * (0.72 + 0.28 * turned),
      Math.max(0.12, turned),
      lit,
    );
  }
  lit.setAlphaf(1);
}

function drawCell(canvas: SkCanvas, world: World, n: number, lift: number, art: KenkenArt) {
  'worklet';
  const { places, numbers, lit, small, label, labelShade } = art;
  const { cell, side } = places;
  const { number, notes, roll, fall, tilt } = world.cells[n];
  const x = places.x + ((n % side) + 0.5) * cell;
  const y = places.y + (Math.floor(n / side) + 0.585) * cell - lift;
  if (roll) return drawDrum(canvas, art, number, roll, x, y, 0.76 * cell);
  if (number) {
    const high = fall.at;
    canvas.save();
    canvas.translate(x, y - 0.35 * high * cell);
    if (tilt.at) canvas.rotate(n % 2 ? tilt.at : -tilt.at, 0, 0);
    drawNumber(canvas, numbers, side, number, 0, 0, 0.76 * cell * (1 + 0.34 * high), 1, lit);
    canvas.restore();
    return;
  }
  if (!notes) return;
  for (let noted = 1; noted <= side; noted++) {
    if (!(notes & (1 << (noted - 1)))) continue;
    const [nx, ny] = [x + 0.27 * cell * (((noted - 1) % 3) - 1) - 0.06 * cell, y + (noted > 3 ? 0.3 : 0.04) * cell];
    canvas.drawText(`${noted}`, nx + 0.6, ny + 0.9, labelShade, small);
    canvas.drawText(`${noted}`, nx, ny, label, small);
  }
}

/** The finger hides what it rolls, so that is shown above it as well. */
function drawTag(canvas: SkCanvas, world: World, art: KenkenArt) {
  'worklet';
  const { hand, cells, cages } = world;
  if (!hand?.moved) return;
  const { places, tags, shade, ring } = art;
  const { cell, side } = places;
  const size = Math.max(56, 0.9 * cell);
  const x = clamp(places.x + ((hand.cell % side) + 0.5) * cell, 0.6 * size, places.width - 0.6 * size);
  const y = places.y + (Math.floor(hand.cell / side) + 0.5) * cell - 0.5 * cell - 0.85 * size;
  const { number, roll } = cells[hand.cell];
  let tint = 0;
  for (const cage of cages) if (cage.cells.includes(hand.cell)) tint = cage.tint;
  drawLight(canvas, x + 4, y + 8, 0.95 * size, 0.6, shade);
  const lid = { rect: { x: x - size / 2, y: y - size / 2, width: size, height: size }, rx: 0.24 * size, ry: 0.24 * size };
  canvas.drawRRect(lid, tags[tint]);
  canvas.drawRRect(lid, ring);
  drawDrum(canvas, art, number, roll, x, y, 0.84 * size);
}

function drawSinger(canvas: SkCanvas, world: World, singer: Singer, art: KenkenArt) {
  'worklet';
  const { places, birds, batch, things, shade, note } = art;
  const { cages, singers, time, notes } = world;
  const cage = cages[singer.cage];
  const from = peepAt(art, cage);
  const to = perchOf(places, singers.length, singer.cage);
  const { way, left, since } = singer;
  const eased = way * way * (3 - 2 * way);
  const size = lerp(0.5 * places.cell, singerSize(places, singers.length), eased);
  const x = lerp(from.x, to.x, eased);
  const arc = Math.sin(Math.PI * way);
  // It swells before each note, and hops with it.
  const sings = since < 0.17 && way === 1;
  const hop = sings ? 5 * Math.sin((Math.PI * since) / 0.17) : 0;
  const y = lerp(from.y + 0.3 * places.cell, to.y, eased) - 70 * arc - hop;
  // Who has done its part shuts its eyes, and opens them now and then to see whether the one with the sixty is still at it.
  const peeks = (time * 0.35 + hash01(singer.cage)) % 1 < 0.22;
  const pose = way < 1 ? (way > 0 ? 3 : 0) : sings ? 2 : left > 0 || peeks ? 0 : 1;
  drawLight(canvas, x + 5, to.y + 3, 0.6 * size * (1 - 0.5 * arc), 0.5 * eased, shade);
  const lean = 0.05 * Math.sin(2.1 * time + singer.cage) + (left === 0 && way === 1 ? 0.07 * (singer.cage % 2 ? 1 : -1) : 0) + 0.2 * arc;
  putBird(art, cage.tint, pose, size, lean, x, y);
  flush(canvas, birds, batch, things);
  // They fade before they reach the header.
  const rise = clamp(to.y - size - 76, 22, 74);
  for (const { cage: of, x: side, age } of notes) {
    if (of !== singer.cage) continue;
    const t = age / 1.9;
    const scale = 0.55 + 0.6 * smoothstep(0, 0.25, t);
    art.paint.setAlphaf(smoothstep(0, 0.08, t) * smoothstep(1, 0.55, t));
    canvas.save();
    canvas.translate(x + 46 * side * t + 7 * Math.sin(5 * age + 9 * side), to.y - 0.95 * size - rise * t);
    canvas.rotate(16 * Math.sin(4 * age + 5 * side), 0, 0);
    canvas.scale(scale, scale);
    drawStill(canvas, note, art.paint);
    canvas.restore();
  }
  art.paint.setAlphaf(1);
}

/** You think, the cage reckons: 5 of 12 so far. */
function drawTarget(
  canvas: SkCanvas,
  { sum, met, target, found }: Cage,
  x: number,
  y: number,
  { font, label, labelShade, widths }: KenkenArt,
) {
  'worklet';
  const written = found === '?' || found === '÷' ? '' : found;
  const text = `${sum && !met ? `${sum}›` : ''}${target}${written}`;
  canvas.drawText(text, x + 0.7, y + 1.1, labelShade, font);
  canvas.drawText(text, x, y, label, font);
  if (found !== '÷') return;
  // Written so small, the font's own looks like a plus.
  const size = font.getSize();
  let left = x + 0.08 * size;
  for (const letter of text) left += widths[letter] ?? 0;
  const [middle, dot] = [left + 0.27 * size, 0.085 * size];
  for (const [down, paint] of [
    [1.1, labelShade],
    [0, label],
  ] as const) {
    const line = y - 0.35 * size + down;
    canvas.drawRect({ x: left, y: line - 0.055 * size, width: 0.54 * size, height: 0.11 * size }, paint);
    canvas.drawCircle(middle, line - 0.26 * size, dot, paint);
    canvas.drawCircle(middle, line + 0.26 * size, dot, paint);
  }
}

/** Who stayed from other boards sits on the tray and looks up. */
function drawGuests(canvas: SkCanvas, { guests, greet, time, singers, still }: World, art: KenkenArt) {
  'worklet';
  const { places, batch, birds, things, shade } = art;
  const { tray, side } = places;
  for (let n = 0; n < guests.length; n++) {
    const x = tray.x + side * 0.5 * tray.pitch - 18 - 36 * n;
    const greets = !still && n === greet.guest && greet.after > -0.3 && greet.after < 0;
    const y = tray.y - 0.6 * tray.size - (greets ? 6 * Math.sin((-Math.PI * greet.after) / 0.3) : 0);
    const sings = singers.some(({ left }) => left > 0);
    const blinks = (0.23 * time + hash01(n + 3)) % 1 < 0.04;
    drawLight(canvas, x + 3, y + 1, 15, 0.5, shade);
    const lean = still ? 0 : sings ? 0.16 * Math.sin(4 * time + n) : 0.07 * Math.sin(0.8 * time + 2 * n);
    putBird(art, guests[n], greets ? 2 : blinks ? 1 : 0, 34, lean, x, y);
  }
  flush(canvas, birds, batch, things);
}

export function drawKenken(canvas: SkCanvas, world: World, _area: unknown, art: KenkenArt) {
  'worklet';
  const { places, room, lids, order, paint, things, hole, batch, birds } = art;
  const { cell, side, tray } = places;
  const { cages, singers, time, chosen, key, lit } = world;
  // Another board was begun, and its lids are not painted yet.
  if (cages.length !== lids.length || world.places.side !== side) return;
  paint.setAlphaf(1);
  drawStill(canvas, room, paint);
  const flown = singers.length > 0;
  for (const n of order) {
    const cage = cages[n];
    const out = flown && singers[n].way > 0 ? Math.max(0, 1 - 5 * singers[n].way) : cage.out.at;
    const lift = 0.055 * cell * Math.min(1.2, out);
    canvas.save();
    canvas.translate(places.x, places.y);
    if (out > 0.01) drawStill(canvas, lids[n], hole);
    canvas.restore();
    if (out > 0.03 && !(flown && singers[n].way > 0)) {
      const { x, y } = peepAt(art, cage);
      // It looks to one side, then to the other, and blinks.
      const looks = Math.sin(0.9 * time + 2.4 * n) > 0.3 ? 0.13 : Math.sin(0.9 * time + 2.4 * n) < -0.5 ? -0.13 : 0;
      const blinks = (0.31 * time + hash01(n)) % 1 < 0.035;
      putBird(art, cage.tint, blinks ? 1 : 0, 0.56 * cell, looks, x, y + 0.52 * cell - 0.5 * out * cell);
      flush(canvas, birds, batch, things);
    }
    canvas.save();
    canvas.translate(places.x, places.y - lift);
    drawStill(canvas, lids[n], things);
    canvas.restore();
    const first = cage.cells[0];
    const [lx, ly] = [places.x + (first % side) * cell + 0.12 * cell, places.y + Math.floor(first / side) * cell + 0.285 * cell - lift];
    drawTarget(canvas, cage, lx, ly, art);
    for (const at of cage.cells) drawCell(canvas, world, at, lift, art);
    for (const at of cage.cells) {
      const points = lit.includes(at);
      if (at !== chosen && !points) continue;
      const [cx, cy] = [places.x + (at % side) * cell, places.y + Math.floor(at / side) * cell - lift];
      canvas.drawRRect(
        { rect: { x: cx + 0.07 * cell, y: cy + 0.07 * cell, width: 0.86 * cell, height: 0.86 * cell }, rx: 0.15 * cell, ry: 0.15 * cell },
        points ? art.pointer : art.ring,
      );
    }
  }
  drawGuests(canvas, world, art);
  for (let n = 1; n <= side; n++)
    drawNumber(
      canvas,
      art.keys,
      side,
      n,
      tray.x + (n - 0.5 - side / 2) * tray.pitch,
      tray.y,
      key?.number === n ? 0.86 * tray.size : tray.size,
      1,
      art.lit,
    );
  // The second row stands on a bench that comes up behind the frame.
  if (flown) {
    const up = 17 * smoothstep(0, 0.5, singers[0].way);
    const [left, top, wide] = [places.x - 0.9 * places.frame, places.y - places.frame + 1, side * cell + 1.8 * places.frame];
    canvas.drawRect({ x: left, y: top - up, width: wide, height: up }, art.bench[0]);
    canvas.drawRect({ x: left, y: top - up, width: wide, height: Math.min(5, up) }, art.bench[1]);
  }
  for (const row of [1, 0]) {
    for (const singer of singers) if (singer.way > 0 && singer.cage % 2 === row) drawSinger(canvas, world, singer, art);
  }
  drawTag(canvas, world, art);
}
