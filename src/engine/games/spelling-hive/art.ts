import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkFont,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkPoint,
  type SkRect,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint, line as strokeOf } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { loadTypeface } from '@/kit/canvas/typeface';
import { BLACK, mix } from '@/kit/numbers/colour';
import { smoothstep } from '@/kit/numbers/random';
import { guestPlaces } from '../../shared/bees/sheet';
import { LETTER, letterPlaces } from '../../shared/clay/letters';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import type { Jar } from './game';
import { darkOf, HONEY, honeyColour } from './honey';
import { jarAt, type Places, SMALL } from './places';
import { CELL, cellPlaces, GOLD, HOLE, HONEYED, JAR, jarPlaces, POOL, WAX } from './sheet';
import { type Bee, type Hive, heldUp, type Line } from './sim';

export type HiveArt = {
  room: SkImage;
  comb: SkImage;
  guests: SkImage;
  jar: SkImage;
  letters: SkImage;
  cells: SkRect[];
  glyphs: SkRect[];
  guest: ReturnType<typeof guestPlaces>;
  parts: ReturnType<typeof jarPlaces>;
  font: SkFont;
  dark: boolean;
  plain: SkPaint;
  brown: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  sun: SkPaint;
  honey: SkPaint;
  thread: SkPaint;
  under: SkPaint;
  eye: SkPaint;
  glint: SkPaint;
  veil: SkPaint;
  ring: SkPaint;
  /** The queen's crown alone, within the picture of the guests. */
  crown: SkPath;
};

/** In the picture of the guests, in its pixels. */
const CROWN = { x: 396, y: 8, width: 109, height: 72 };

/** `shelf` are the jars of other evenings, by the lengths of their words. */
export async function paintHive(places: Places, shelf: readonly Jar[], dark: boolean): Promise<HiveArt> {
  const [comb, guests, jar, glyphs, typeface] = await Promise.all([
    loadImage(artPictures['spelling-hive-comb']),
    loadImage(artPictures['spelling-hive-guests']),
    loadImage(artPictures['spelling-hive-jar']),
    loadImage(artPictures['clay-letters']),
    loadTypeface('Manrope_800ExtraBold'),
  ]);
  const lamp = [0.84, 0.74, 0.66] as const;
  const plain = newPaint();
  if (dark) plain.setColorFilter(colourShare(...lamp));
  const brown = newPaint();
  brown.setColorFilter(dark ? colourShare(0.4, 0.2, 0.11) : colourShare(0.47, 0.27, 0.16));
  // Across a thread of honey: thin and dark at its edges, bright where the window is.
  const strand = paintImage(4, 32, (canvas) => {
    const inks = ['#C9780F', '#F0A526', '#FFD465', '#FFF0BC', '#FBC044', '#F3A826', '#E29117', '#B0630C'];
    const colours: SkColor[] = inks.map((ink) => Skia.Color(ink));
    const paint = newPaint();
    paint.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: 0 }, { x: 0, y: 32 }, colours, null, TileMode.Clamp));
    canvas.drawPaint(paint);
  });
  const thread = newPaint();
  thread.setShader(strand.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
  if (dark) thread.setColorFilter(colourShare(0.8, 0.74, 0.74));
  const font = Skia.Font(typeface, 20);
  return {
    room: paintRoom(places, shelf, jar, plain, dark),
    comb,
    guests,
    jar,
    letters: glyphs,
    cells: cellPlaces(),
    glyphs: letterPlaces(),
    guest: guestPlaces(),
    parts: jarPlaces(),
    font,
    dark,
    plain,
    brown,
    shade: softLight(dark ? '#02060F' : '#0B2340'),
    glow: softLight('#FFC24A', undefined, BlendMode.Plus),
    sun: softLight('#FFE7AE', undefined, BlendMode.Screen),
    honey: newPaint(),
    thread,
    under: fill('#5A2A08', 0.3),
    eye: fill('#3A2014'),
    glint: fill('#FFFFFF'),
    veil: fill(dark ? '#040813' : '#0E2A48'),
    ring: strokeOf('#FFF3CF', 0.06 * places.radius, 0.95),
    crown: Skia.PathBuilder.Make().moveTo(CROWN.x, CROWN.y).lineTo(505, CROWN.y).lineTo(500, 66).lineTo(409, 78).close().detach(),
  };
}

const ROOM = { wall: [76, 133, 178] as const, night: [34, 58, 88] as const };

function paintRoom(places: Places, shelf: readonly Jar[], glass: SkImage, plain: SkPaint, dark: boolean) {
  const { width, height, jar, cells, radius } = places;
  const foot = jar.y + (JAR.height - 8) * jar.scale;
  return paintTiledRoom(width, height, foot - 20, ROOM, dark, (canvas) => {
    const shade = (opacity: number, blur: number) => fill(dark ? '#02060F' : '#0B2A48', opacity, blur);
    const x = jar.x + JAR.x * jar.scale;
    // Glass throws a pale shadow with honey's light in it.
    canvas.drawOval({ x: x - 66 * jar.scale, y: foot - 9, width: 170 * jar.scale, height: 24 }, shade(0.4, 8));
    canvas.drawOval({ x: x - 60 * jar.scale, y: foot - 7, width: 122 * jar.scale, height: 11 }, shade(0.5, 3));
    for (const cell of cells) canvas.drawCircle(cell.x + 0.12 * radius, cell.y + 0.2 * radius, 0.9 * radius, shade(0.42, 0.16 * radius));
    const parts = jarPlaces();
    shelf.forEach((lengths, n) => {
      const place = places.shelf[n];
      if (!place) return;
      const scale = SMALL * jar.scale;
      canvas.save();
      canvas.translate(place.x, place.y);
      canvas.scale(scale, scale);
      canvas.drawOval({ x: -70, y: -12, width: 170, height: 26 }, shade(0.5, 9));
      canvas.translate(-JAR.x, -JAR.floor);
      drawPart(canvas, glass, parts.back, 0, 0, JAR.width, JAR.height, plain);
      paintHoney(canvas, lengths, dark);
      drawPart(canvas, glass, parts.front, 0, 0, JAR.width, JAR.height, plain);
      drawPart(canvas, glass, parts.lid, 0, -12, JAR.width, 60, plain);
      canvas.restore();
    });
  });
}

/** The stripes of another evening, from afar. */
function paintHoney(canvas: SkCanvas, lengths: Jar, dark: boolean) {
  const high = 2 * JAR.high;
  const inside = Skia.RRectXY(Skia.XYWHRect(JAR.x - JAR.half, JAR.y - JAR.high, 2 * JAR.half, high), JAR.round, JAR.round);
  canvas.save();
  canvas.clipRRect(inside, ClipOp.Intersect, true);
  lengths.forEach((length, n) => {
    const top = JAR.y + JAR.high - ((n + 1) * high) / lengths.length;
    const ink = mix(honeyColour(darkOf(length, n)), BLACK, dark ? 0.45 : 0.08);
    canvas.drawRect({ x: JAR.x - JAR.half, y: top, width: 2 * JAR.half, height: high / lengths.length + 1 }, fill(ink));
  });
  canvas.restore();
}

export function freeHive({ room, comb, guests, jar, letters }: HiveArt) {
  'worklet';
  for (const image of [room, comb, guests, jar, letters]) image.dispose();
}

function drawPart(canvas: SkCanvas, image: SkImage, from: SkRect, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

function drawCell(canvas: SkCanvas, hive: Hive, art: HiveArt, n: number) {
  'worklet';
  const { x, y } = hive.places.cells[n];
  const { press, honey, gold } = hive.cells[n];
  const side = (CELL.size / CELL.radius) * hive.places.radius * (1 - 0.055 * press);
  const low = 0.05 * hive.places.radius * press;
  for (const [kind, much] of [
    [WAX, gold < 0.99 ? 1 : 0],
    [GOLD, gold],
    [HONEYED, honey * (1 - 0.7 * gold)],
  ]) {
    if (much < 0.02) continue;
    art.plain.setAlphaf(Math.min(1, much));
    drawPart(canvas, art.comb, art.cells[kind], x - side / 2, y - side / 2 + low, side, side, art.plain);
  }
  art.plain.setAlphaf(1);
}

/** What wells up where a finger presses: the threads begin under it. */
function drawPools(canvas: SkCanvas, { places, cells, finger, line }: Hive, art: HiveArt) {
  'worklet';
  const { radius } = places;
  const put = (x: number, y: number, size: number, honey: number) => {
    'worklet';
    art.plain.setAlphaf(Math.min(1, honey));
    drawPart(canvas, art.comb, art.cells[POOL], x - size / 2, y - size / 2, size, size, art.plain);
  };
  for (let n = 0; n < cells.length; n++) {
    const { honey, press } = cells[n];
    if (honey > 0.02)
      put(places.cells[n].x, places.cells[n].y + 0.05 * radius * press, radius * (1.3 + 0.75 * honey) * (1 + 0.12 * press), honey);
  }
  if (finger && line.cells.length) put(finger.x, finger.y, 0.8 * radius, 1);
  art.plain.setAlphaf(1);
}

const STEPS = 12;

/** One ribbon for a word: where it has no width, it has torn, or the bee has drunk it. */
function drawThreads(canvas: SkCanvas, places: Places, { cells: word, threads, drunk, how }: Line, finger: Hive['finger'], art: HiveArt) {
  'worklet';
  const { cells, radius } = places;
  const count = word.length - 1 + (finger && word.length ? 1 : 0);
  if (count < 1) return;
  const points: SkPoint[] = [];
  const across: SkPoint[] = [];
  for (let n = 0; n < count; n++) {
    const from = cells[word[n]];
    const loose = n === word.length - 1;
    const to = loose && finger ? finger : cells[word[n + 1]];
    const { sag, gap } = loose ? { sag: 0, gap: 0 } : threads[n];
    const long = Math.hypot(to.x - from.x, to.y - from.y);
    if (long < 1) continue;
    const [nx, ny] = [(to.y - from.y) / long, (from.x - to.x) / long];
    // The upper left side is the lit one.
    const side = nx + ny > 0 ? -1 : 1;
    const thick = radius * (loose ? 0.23 * Math.min(1, (1.4 * radius) / long) : 0.23);
    for (let k = 0; k <= STEPS; k++) {
      const t = k / STEPS;
      const middle = 1 - Math.abs(2 * t - 1);
      let half = thick * (1 - 0.55 * smoothstep(0, 0.7, middle)) * (loose ? 1 - 0.4 * t : 1);
      if (gap > 0) half *= smoothstep(gap - 0.02, gap + 0.18, 1 - middle) * (1 + 0.7 * gap);
      if (how === 'taken') half *= smoothstep(drunk - 0.02, drunk + 0.12, n + t);
      const x = from.x + (to.x - from.x) * t;
      const y = from.y + (to.y - from.y) * t + 4 * sag * t * (1 - t);
      if (k === 0 && points.length) {
        // A new thread begins elsewhere: the ribbon gets there without a width.
        points.push(points[points.length - 1], { x: x + nx * half * side, y: y + ny * half * side });
        across.push({ x: 2, y: 31.5 }, { x: 2, y: 0.5 });
      }
      points.push({ x: x + nx * half * side, y: y + ny * half * side }, { x: x - nx * half * side, y: y - ny * half * side });
      across.push({ x: 2, y: 0.5 }, { x: 2, y: 31.5 });
    }
  }
  if (points.length < 4) return;
  const vertices = Skia.MakeVertices(VertexMode.TriangleStrip, points, across);
  // Its shade first: honey that hangs is not honey that lies.
  canvas.save();
  canvas.translate(0.05 * radius, 0.1 * radius);
  canvas.drawVertices(vertices, BlendMode.Src, art.under);
  canvas.restore();
  canvas.drawVertices(vertices, BlendMode.Src, art.thread);
  vertices.dispose();
}

function drawLetter(canvas: SkCanvas, art: HiveArt, letter: number, x: number, y: number, size: number, paint: SkPaint) {
  'worklet';
  drawPart(canvas, art.letters, art.glyphs[letter], x - size / 2, y - size / 2, size, size, paint);
}

/** The golden cell opens like a lid on a hinge; she comes up, looks round, and goes in again. */
function drawQueen(canvas: SkCanvas, { places, queen, stays, gold, still }: Hive, art: HiveArt) {
  'worklet';
  const { x, y } = places.cells[gold];
  const { radius } = places;
  const side = (CELL.size / CELL.radius) * radius;
  const open = still ? 1 : smoothstep(0, 0.5, queen) * smoothstep(stays, stays - 0.4, queen);
  const up = still ? 1 : smoothstep(0.4, 1.1, queen) * smoothstep(stays - 0.35, stays - 1, queen);
  drawPart(canvas, art.comb, art.cells[HOLE], x - side / 2, y - side / 2, side, side, art.plain);
  // The lid turns about its upper edge, until it stands up behind her; then one sees it from below, in the shade.
  const turn = 1.72 * open;
  const high = Math.cos(turn);
  const edge = y - 0.47 * side;
  canvas.save();
  canvas.translate(x, edge);
  canvas.scale(1 + 0.16 * Math.sin(turn), high < 0 ? Math.min(-0.13, high) : Math.max(0.13, high));
  drawPart(canvas, art.comb, art.cells[high < 0 ? WAX : GOLD], -side / 2, -0.03 * side, side, side, art.plain);
  canvas.restore();
  // Two pins hold it.
  for (const off of [-0.2, 0.2]) canvas.drawCircle(x + off * side, edge + 0.035 * side, 0.045 * radius, art.eye);
  if (up <= 0) return;
  const scale = (1.38 * radius) / 76;
  const looks = smoothstep(1.3, 1.6, queen) * -1 + smoothstep(2.1, 2.45, queen) * 2 - smoothstep(3, 3.3, queen);
  const look = still ? 0 : looks;
  const bottom = y + 0.62 * radius;
  canvas.save();
  canvas.clipRect({ x: x - radius, y: y - 3 * radius, width: 2 * radius, height: bottom - y + 3 * radius }, ClipOp.Intersect, true);
  canvas.translate(x + 2 * look - 38 * scale, bottom - 84 * scale * up);
  canvas.scale(scale, scale);
  drawPart(canvas, art.guests, art.guest.queen, 0, 0, 76, 84, art.plain);
  const blink = !still && (Math.abs(queen - 1.95) < 0.07 || Math.abs(queen - 2.9) < 0.07) ? 0.15 : 1;
  for (const at of [27, 49]) {
    canvas.drawOval({ x: at - 4 + 4 * look, y: 49 - 5 * blink, width: 8, height: 10 * blink }, art.eye);
    if (blink === 1) canvas.drawCircle(at - 1.4 + 4.6 * look, 46.6, 1.7, art.glint);
  }
  canvas.restore();
}

/** It lies on the letter with which her next word begins. */
function drawCrown(canvas: SkCanvas, { places, crown, queen, gold }: Hive, art: HiveArt) {
  'worklet';
  const { cell, down } = crown;
  if (cell < 0 || down <= 0 || (queen >= 0 && cell === gold)) return;
  const { radius } = places;
  const falls = (1 - smoothstep(0, 0.55, down)) ** 2;
  const bounce = 0.14 * Math.sin(Math.PI * smoothstep(0.5, 1, down));
  const { x, y } = places.cells[cell];
  const high = radius * (1.4 * falls + bounce);
  drawLight(canvas, x + 3 + 0.2 * high, y - 0.6 * radius + 0.3 * high, 0.36 * radius, 0.5 * (1 - falls), art.shade);
  const scale = (0.62 * radius) / CROWN.width;
  canvas.save();
  canvas.translate(x, y - 0.72 * radius - high);
  canvas.scale(scale, scale);
  canvas.translate(-CROWN.x - CROWN.width / 2, -CROWN.y - CROWN.height / 2);
  canvas.clipPath(art.crown, ClipOp.Intersect, true);
  art.plain.setAlphaf(Math.min(1, 4 * down));
  drawPart(canvas, art.guests, CROWN, CROWN.x, CROWN.y, CROWN.width, CROWN.height, art.plain);
  art.plain.setAlphaf(1);
  canvas.restore();
}

/** The word as it stands, small, above the comb. */
function drawWord(canvas: SkCanvas, { places, letters }: Hive, { cells, threads, how, drunk }: Line, art: HiveArt) {
  'worklet';
  const { word, width } = places;
  const step = Math.min(0.72 * word.size, (width - 40) / Math.max(1, cells.length));
  const gone = how === 'torn' ? (threads[0]?.gap ?? 1) : 0;
  for (let n = 0; n < cells.length; n++) {
    if (how === 'taken' && n < drunk - 0.2) continue;
    const x = word.x + (n - (cells.length - 1) / 2) * step + 3 * Math.sin(30 * gone) * (1 - gone);
    art.plain.setAlphaf(1 - gone);
    drawLetter(canvas, art, letters[cells[n]], x, word.y + 14 * gone * gone, 1.25 * word.size, art.plain);
  }
  art.plain.setAlphaf(1);
}

function drawComb(canvas: SkCanvas, hive: Hive, art: HiveArt) {
  'worklet';
  const { places, queen, gold, sent, line, finger, letters, lit } = hive;
  const { cells, radius } = places;
  for (let n = 0; n < cells.length; n++) if (queen < 0 || n !== gold) drawCell(canvas, hive, art, n);
  for (const one of sent) drawThreads(canvas, places, one, undefined, art);
  const own = hive.shown?.line;
  if (own) drawThreads(canvas, places, own, undefined, art);
  drawThreads(canvas, places, line, finger, art);
  drawPools(canvas, hive, art);
  const size = (LETTER.size / 21) * radius * 0.84;
  for (let n = 0; n < cells.length; n++) {
    if (queen >= 0 && n === gold) continue;
    const { press, gold: golden } = hive.cells[n];
    const scale = size * (1 - 0.05 * press);
    drawLetter(canvas, art, letters[n], cells[n].x, cells[n].y + 0.05 * radius * press, scale, golden > 0.5 ? art.plain : art.brown);
  }
  if (queen >= 0) drawQueen(canvas, hive, art);
  drawCrown(canvas, hive, art);
  for (let n = 0; n < lit.length; n++) canvas.drawCircle(cells[lit[n]].x, cells[lit[n]].y, (0.74 - 0.07 * n) * radius, art.ring);
  // What is written now hides what she still drinks.
  const shown = line.cells.length ? line : (own ?? sent[0]);
  if (shown) drawWord(canvas, hive, shown, art);
}

function drawBee(canvas: SkCanvas, bee: Bee, seconds: number, radius: number, art: HiveArt) {
  'worklet';
  const scale = (1.25 * radius) / 88;
  canvas.save();
  canvas.translate(bee.x, bee.y);
  canvas.rotate((bee.lean * 180) / Math.PI, 0, 0);
  canvas.scale(scale * (bee.face < 0 ? Math.min(-0.25, bee.face) : Math.max(0.25, bee.face)), scale);
  // Two wings beat too fast to be seen: each is there twice.
  const sleeps = bee.doing === 'sleeps';
  for (const [x, turn, phase] of [
    [12, 34, 0],
    [4, -4, 1.3],
  ]) {
    for (let n = 0; n < (sleeps ? 1 : 2); n++) {
      const beat = sleeps ? 26 : 19 * Math.sin(61 * seconds + phase + 1.9 * n);
      canvas.save();
      canvas.translate(x, -14);
      canvas.rotate(turn + beat, 0, 0);
      art.plain.setAlphaf(sleeps ? 0.85 : 0.66);
      drawPart(canvas, art.guests, art.guest.wing, -15, -43, 30, 44, art.plain);
      canvas.restore();
    }
  }
  art.plain.setAlphaf(1);
  drawPart(canvas, art.guests, art.guest.bee, -44, -32, 88, 60, art.plain);
  if (bee.belly > 0.02) drawLight(canvas, 10, 6, 24, 0.75 * bee.belly, art.glow);
  canvas.restore();
}

function drawJar(canvas: SkCanvas, hive: Hive, art: HiveArt) {
  'worklet';
  const { places, surface, level, closed, stripes } = hive;
  const { width, height } = places;
  const lit = heldUp(hive);
  const { x, y, scale } = jarAt(places, lit);
  if (lit > 0) {
    art.veil.setAlphaf(0.62 * lit);
    canvas.drawRect({ x: 0, y: 0, width, height }, art.veil);
    drawLight(canvas, x - 0.1 * width, y - 0.1 * height, 1.15 * width, 0.95 * lit, art.sun);
  }
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(-3.5 * Math.sin(Math.PI * lit), 0, 0);
  canvas.scale(scale, scale);
  canvas.translate(-JAR.x, -JAR.y);
  drawPart(canvas, art.jar, art.parts.back, 0, 0, JAR.width, JAR.height, art.plain);
  if (level > 0.002 && stripes) {
    const top = JAR.y + JAR.high - 2 * JAR.high * level;
    const shader = HONEY.makeShaderWithChildren([top, surface.lean, surface.bulge, lit, art.dark ? 1 : 0], [stripes.bands, stripes.words]);
    art.honey.setShader(shader);
    canvas.drawRect({ x: 0, y: 0, width: JAR.width, height: JAR.height }, art.honey);
    shader.dispose();
  }
  drawPart(canvas, art.jar, art.parts.front, 0, 0, JAR.width, JAR.height, art.plain);
  if (closed >= 0) {
    // It comes down, and is turned until it holds.
    const down = smoothstep(0, 0.32, closed);
    const turn = 2 * Math.sin(16 * Math.min(0.8, closed)) * smoothstep(0.85, 0.3, closed);
    art.plain.setAlphaf(down);
    drawPart(canvas, art.jar, art.parts.lid, turn, -12 - 70 * (1 - down) ** 2, JAR.width, 60, art.plain);
    art.plain.setAlphaf(1);
  }
  canvas.restore();
}

export function drawHive(canvas: SkCanvas, hive: Hive, _area: unknown, art: HiveArt) {
  'worklet';
  const { places, bee, drop, seconds } = hive;
  const { width, height, radius } = places;
  canvas.drawImageRectOptions(
    art.room,
    { x: 0, y: 0, width: art.room.width(), height: art.room.height() },
    { x: 0, y: 0, width, height },
    FilterMode.Linear,
    MipmapMode.None,
    art.honey,
  );
  const lit = heldUp(hive);
  if (lit === 0) drawJar(canvas, hive, art);
  drawComb(canvas, hive, art);
  if (drop) {
    const size = (0.34 * radius * (0.3 + 0.7 * drop.size)) / 20;
    const long = 1 + Math.min(0.5, drop.speed / 1400);
    drawPart(canvas, art.guests, art.guest.drop, drop.x - 10 * size, drop.y - 20 * size * long, 20 * size, 30 * size * long, art.plain);
  }
  if (lit > 0) drawJar(canvas, hive, art);
  if (bee.doing !== 'sleeps') drawLight(canvas, bee.x + 14, bee.y + 0.85 * radius, 0.5 * radius, 0.3 * (1 - lit), art.shade);
  drawBee(canvas, bee, seconds, radius, art);
}
