import {
  ClipOp,
  FilterMode,
  MipmapMode,
  PathOp,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRuntimeEffect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, newPaint, oval, stroke } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { JAR, LID, MOUTH, PLATE, THING } from './looks';
import { slimeShader } from './shader';
import { BUBBLE_SECONDS, bubblePlace, type Lump, lidPlace, type Place, radiusOf, shelfAt, type Thread, type World } from './slime';

/** Each lump and each thread is drawn with the drops that touch it, at most so many. */
const DROPS = 36;
const THREADS = 3;

export type SlimeArt = {
  wall: Still;
  plate: Still;
  jar: Still;
  lids: SkImage;
  things: SkImage;
  shade: Still;
  bubble: Still;
  body: SkPath;
  look: SkRuntimeEffect;
  skin: SkPaint;
  china: SkPaint;
  dish: SkPaint;
  /** Seen through the slime. */
  sunk: SkPaint;
  paint: SkPaint;
  line: SkPaint;
  lit: number;
  pixels: number;
};

const ROOMS = {
  light: { wall: ['#C6DDB6', '#B0CBA0', '#93B287'], pane: '#FFFFF0', shine: 0.34, shade: '#1F3A1D', china: [1, 1, 1], plate: [1, 1, 1] },
  dark: {
    wall: ['#2E4736', '#1F3328', '#13221B'],
    pane: '#B9E0C0',
    shine: 0.07,
    shade: '#040A06',
    china: [0.74, 0.76, 0.74],
    plate: [0.5, 0.6, 0.56],
  },
} as const;

/** A wall that bends forward and becomes the table, with the window's light on it: all of it soft, so it is painted small. */
function paintWall({ width, height }: PlayArea, { x, y, scale }: Place, dark: boolean) {
  const room = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, 0.1);
      drawGlow(canvas, [x - 60 * scale, y - 40 * scale], 330 * scale, room.pane, 0.8 * room.shine);
    },
    0.5,
  );
}

/** A skin of slime around nothing. */
function paintBubble(canvas: SkCanvas) {
  const skin = around([0, 0], 1, [
    [0, '#8FE08C', 0.1],
    [0.72, '#6FCB70', 0.22],
    [0.93, '#4FAE56', 0.75],
    [1, '#3F9A4A', 0],
  ]);
  canvas.drawCircle(0, 0, 1, skin);
  canvas.save();
  canvas.rotate(-38, 0, 0);
  canvas.drawOval(oval(0, -0.62, 0.3, 0.13), fill('#F4FFEE', 0.9));
  canvas.drawOval(oval(0.05, 0.66, 0.2, 0.06), fill('#E6FFDC', 0.5));
  canvas.restore();
}

/** What the jar hides: all of it but its mouth, seen along its way out. */
function bodyPath() {
  const { radius } = JAR;
  const [wide, high] = [0.386 * 0.86 * radius, 0.86 * radius];
  const body = Skia.PathBuilder.Make()
    .addRect(Skia.XYWHRect(-156, -1.04 * radius, 157, 2.08 * radius))
    .detach();
  const mouth = Skia.PathBuilder.Make()
    .addOval(oval(0, 0, wide, high))
    .detach();
  return Skia.Path.MakeFromOp(body, mouth, PathOp.Difference) ?? body;
}

export async function paintSlime(place: Place, { dark, area, pixelRatio }: Looks): Promise<SlimeArt> {
  const names = ['slime-plate', 'slime-jar', 'slime-lid', 'slime-things'] as const;
  const [plate, jar, lids, things] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { shade, china, plate: dish } = ROOMS[dark ? 'dark' : 'light'];
  const glaze = ([red, green, blue]: readonly [number, number, number]) => {
    const paint = newPaint();
    paint.setColorFilter(colourShare(red, green, blue));
    return paint;
  };
  return {
    wall: paintWall(area, place, dark),
    plate: stillOf(plate, [-PLATE.x, -PLATE.y, PLATE.width, PLATE.height]),
    jar: stillOf(jar, [-JAR.x, -JAR.y, JAR.width, JAR.height]),
    lids,
    things,
    shade: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 1, softLight(shade)), 48),
    bubble: paintStill([-1, -1, 2, 2], paintBubble, 60),
    body: bodyPath(),
    look: compile(slimeShader(DROPS, THREADS)),
    skin: newPaint(),
    china: glaze(china),
    dish: glaze(dish),
    sunk: glaze(dark ? [0.3, 0.52, 0.3] : [0.42, 0.78, 0.42]),
    paint: newPaint(),
    line: stroke(fill(shade, 0.2), 4),
    lit: dark ? 0.25 : 1,
    pixels: pixelRatio,
  };
}

export function freeSlime({ wall, plate, jar, lids, things, shade, bubble, look }: SlimeArt) {
  'worklet';
  for (const { image } of [wall, plate, jar, shade, bubble]) image.dispose();
  lids.dispose();
  things.dispose();
  look.dispose();
}

function drawShade(canvas: SkCanvas, { shade, paint }: SlimeArt, x: number, y: number, wide: number, high: number, strength: number) {
  'worklet';
  paint.setAlphaf(strength);
  const place = { x: x - wide, y: y - high, width: 2 * wide, height: 2 * high };
  canvas.drawImageRectOptions(shade.image, shade.whole, place, FilterMode.Linear, MipmapMode.None, paint);
}

/** A lump or a thread: four numbers a drop, or four for where it is and four for how thick, and how far it reaches. */
type Piece = {
  drops: number[];
  ends: number[];
  necks: number[];
  left: number;
  right: number;
  top: number;
  low: number;
  /** It comes out of the jar. */
  out: boolean;
};

function newPiece(out = false): Piece {
  'worklet';
  return { drops: [], ends: [], necks: [], left: 1e9, right: -1e9, top: 1e9, low: -1e9, out };
}

function reach(piece: Piece, x: number, y: number, far: number) {
  'worklet';
  if (x - far < piece.left) piece.left = x - far;
  if (x + far > piece.right) piece.right = x + far;
  if (y - far < piece.top) piece.top = y - far;
  if (y + far > piece.low) piece.low = y + far;
}

function addDrop(piece: Piece, x: number, y: number, radius: number, much = 1) {
  'worklet';
  piece.drops.push(x, y, radius, much);
  reach(piece, x, y, 1.5 * radius);
}

function lumpPiece(lump: Lump, out: boolean) {
  'worklet';
  const piece = newPiece(out);
  const { x, y, size, into, held, lift, swell, seed, drops } = lump;
  // what is still, or again, part of another one shows only as a soft swelling of it
  const part = into || held;
  const much = part ? smoothstep(0, into ? 0.1 : 0.04, size) : 1;
  const least = part ? (into ? 34 : 24) : 0;
  const radius = Math.max(least, radiusOf(size)) * (1 + 0.12 * swell);
  const up = 0.75 * lift;
  const small = smoothstep(0.35, 0.1, size);
  addDrop(piece, x, y - up, (0.74 + 0.12 * small) * radius, much);
  for (let i = 0; i < drops.length; i++) {
    addDrop(piece, drops[i].x, drops[i].y - up, (0.36 + 0.06 * small + 0.22 * hash01(seed + 11 * i)) * radius, much);
  }
  return piece;
}

function threadPiece(x0: number, y0: number, x1: number, y1: number, a: number, b: number, thick: number, hang: number, out = false) {
  'worklet';
  const piece = newPiece(out);
  piece.ends.push(x0, y0, x1, y1);
  piece.necks.push(Math.max(a, thick), Math.max(b, thick), thick, hang);
  reach(piece, x0, y0, 1.4 * Math.max(a, thick));
  reach(piece, x1, y1, 1.4 * Math.max(b, thick));
  reach(piece, (x0 + x1) / 2, (y0 + y1) / 2 + hang, 2 * thick);
  return piece;
}

function threadOf({ from, to, x, y, thick }: Thread, out: boolean) {
  'worklet';
  // it begins where the lump slopes down, and widens into it
  const a = radiusOf(from.size);
  const b = to ? radiusOf(to.size) : 0;
  const y0 = from.y - 0.75 * from.lift;
  const dx = (to ? to.x : x) - from.x;
  const dy = (to ? to.y - 0.75 * to.lift : y) - y0;
  const long = Math.sqrt(dx * dx + dy * dy) || 1;
  const start = Math.min(0.62 * a, 0.4 * long) / long;
  const end = 1 - Math.min(0.5 * b, 0.3 * long) / long;
  const hang = to ? Math.min(22, 0.0007 * long * long) * smoothstep(9, 2, thick) : 0;
  const flare = Math.min(0.36 * a, 26);
  return threadPiece(from.x + dx * start, y0 + dy * start, from.x + dx * end, y0 + dy * end, flare, to ? 0.42 * b : 1.2, thick, hang, out);
}

/** Where pieces touch, their skin closes over both: each is drawn with all that reaches into its place. */
function drawPiece(canvas: SkCanvas, piece: Piece, pieces: Piece[], art: SlimeArt, scale: number) {
  'worklet';
  const { left, right, top, low } = piece;
  const values = [...piece.drops];
  const ends = [...piece.ends];
  const necks = [...piece.necks];
  for (const other of pieces) {
    // the jar hides what comes out of it only where that is drawn itself
    if (!piece.out && other.out && other.drops.length > 0) continue;
    if (other === piece || other.left > right || other.right < left || other.top > low || other.low < top) continue;
    if (values.length + other.drops.length <= 4 * DROPS) for (const value of other.drops) values.push(value);
    if (other.ends.length === 0 || ends.length >= 4 * THREADS) continue;
    for (const value of other.ends) ends.push(value);
    for (const value of other.necks) necks.push(value);
  }
  const [drops, threads] = [values.length / 4, ends.length / 4];
  while (values.length < 4 * DROPS) values.push(0);
  while (ends.length < 4 * THREADS) {
    ends.push(0);
    necks.push(0);
  }
  for (const value of ends) values.push(value);
  for (const value of necks) values.push(value);
  values.push(drops, threads, 1 / (scale * art.pixels), art.lit);
  const shader = art.look.makeShader(values);
  art.skin.setShader(shader);
  canvas.drawRect({ x: left, y: top, width: right - left, height: low - top }, art.skin);
  art.skin.setShader(null);
  shader.dispose();
}

/** One of the lost things, on the plate or in the air. */
function drawThing(canvas: SkCanvas, art: SlimeArt, kind: number, x: number, y: number, paint: SkPaint) {
  'worklet';
  const side = THING.size * THING.detail;
  const size = THING.shown;
  const place = { x: x - size / 2, y: y - 0.64 * size, width: size, height: size };
  canvas.drawImageRectOptions(
    art.things,
    { x: kind * side, y: 0, width: side, height: side },
    place,
    FilterMode.Linear,
    MipmapMode.Linear,
    paint,
  );
}

function drawLid(canvas: SkCanvas, art: SlimeArt, x: number, y: number, turn: number) {
  'worklet';
  const size = LID.size * LID.detail;
  const from = { x: Math.round(turn * (LID.turns - 1)) * size, y: 0, width: size, height: size };
  const place = { x: x - LID.size / 2, y: y - LID.size / 2, width: LID.size, height: LID.size };
  canvas.drawImageRectOptions(art.lids, from, place, FilterMode.Linear, MipmapMode.None, art.china);
}

/** What touches the slime in the jar is one skin with it, and is hidden by the jar as well. */
function liesBeforeMouth({ x, y, size, lift }: Lump) {
  'worklet';
  const [dx, dy] = [x - MOUTH.x, y - MOUTH.y];
  const reaches = 1.5 * radiusOf(size) + 40;
  return lift < 12 && dx * MOUTH.outX + dy * MOUTH.outY > 0 && dx * dx + dy * dy < reaches * reaches;
}

/** Draws the slime where the jar lets it be seen. */
function beforeJar(canvas: SkCanvas, art: SlimeArt, tilt: number) {
  'worklet';
  canvas.translate(MOUTH.x, MOUTH.y);
  const turn = 27.2 + tilt;
  canvas.rotate(turn, 0, 0);
  canvas.clipPath(art.body, ClipOp.Difference, true);
  canvas.rotate(-turn, 0, 0);
  canvas.translate(-MOUTH.x, -MOUTH.y);
}

export function drawSlime(canvas: SkCanvas, world: World, _area: PlayArea, art: SlimeArt) {
  'worklet';
  const { place } = world;
  const { wall, plate, jar, paint, china, line } = art;
  const { lumps, threads, inside, tilt, lid, shake, hop, late, drips, stream, thing, finds, lidUp, under, peek } = world;
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, paint);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, plate, art.dish);

  // shadows: of the jar, the lid, the lumps, and of threads in the air
  const lean = 24 * tilt + (world.still ? 0 : 1.2 * shake * Math.sin(30 * shake) + 1.6 * hop);
  drawShade(canvas, art, MOUTH.x - 50 + 16 * tilt, MOUTH.y + 22 + 10 * tilt, 118, 58, 0.5 - 0.2 * tilt);
  const at = lidPlace(world, MOUTH.x + 5, MOUTH.y + 3);
  if (lid < 0.97) {
    const low = world.lidY + 20 + 10 * lidUp + (MOUTH.y - LID.y + 26) * at.turn;
    drawShade(canvas, art, at.x + 10 + 10 * lidUp, low, 74, 48, 0.5 - 0.2 * Math.max(lidUp, Math.sin(Math.PI * at.turn)));
  }
  for (const { x, y, size, lift } of lumps) {
    const radius = radiusOf(size);
    const low = 1 / (1 + lift / 20);
    drawShade(
      canvas,
      art,
      x + 0.16 * radius + 0.5 * lift,
      y + 0.24 * radius + 0.5 * lift,
      1.5 * radius + 8,
      1.25 * radius + 8,
      0.34 + 0.3 * low,
    );
  }
  for (const { from, to, thick } of threads) {
    if (!to) continue;
    line.setStrokeWidth(thick + 3);
    canvas.drawLine(from.x + 8, from.y + 12, to.x + 0.5 * to.lift, to.y + 0.5 * to.lift + 6, line);
  }
  for (let kind = 0; kind < finds; kind++) {
    const stands = shelfAt(kind);
    if (kind === thing?.kind || kind === world.holds) continue;
    drawShade(canvas, art, stands.x + 6, stands.y + 4, 27, 16, 0.5);
    drawThing(canvas, art, kind, stands.x, stands.y, china);
  }
  const inHand = lidUp > 0 || under !== null;
  if (at.turn === 0 && !inHand) drawLid(canvas, art, at.x, at.y, 0);
  if (thing && !thing.in && thing.way === 0) {
    drawShade(canvas, art, thing.x + 6, thing.y + 4, 27, 16, 0.6);
    drawThing(canvas, art, thing.kind, thing.x, thing.y, china);
  }

  canvas.save();
  canvas.translate(MOUTH.x, MOUTH.y);
  canvas.rotate(lean, 0, 0);
  drawStill(canvas, jar, china);
  canvas.restore();

  const running = stream > 0.06 && lumps.length > 0;
  const pieces = lumps.map((lump, i) => lumpPiece(lump, (running && i === 0) || (inside > 0 && liesBeforeMouth(lump))));
  if (late) pieces.push(lumpPiece(late, false));
  for (const thread of threads) pieces.push(threadOf(thread, pieces[lumps.indexOf(thread.from)]?.out ?? false));
  for (const { from, aside, long } of drips) {
    const [x, y] = [from.x + aside, from.y + 0.78 * radiusOf(from.size)];
    const wide = 7 + 5 * smoothstep(0, 40, long);
    const drop = newPiece();
    addDrop(drop, x, y + 8 + long, wide);
    pieces.push(drop, threadPiece(x, y, x, y + 6 + long, 17, wide, Math.max(2.6, 10 - 0.13 * long), 0));
  }
  const full = smoothstep(0, 0.25, inside) * (1 - smoothstep(0.96, 1, lid));
  if (full > 0.01) {
    // what is still in the jar looks out of it, and runs over its lip
    const plug = newPiece(true);
    // knocked at, it looks out, and draws back
    const out = -8 + 8 * tilt + 3 * shake + 80 * peek * (1 - peek) * (1 - tilt);
    addDrop(plug, MOUTH.x + out * MOUTH.outX - 9, MOUTH.y + out * MOUTH.outY + 13, 27 * Math.sqrt(full));
    addDrop(plug, MOUTH.x + out * MOUTH.outX + 6, MOUTH.y + out * MOUTH.outY - 11, 25 * Math.sqrt(full));
    pieces.push(plug);
    if (running) {
      const { x, y, size } = lumps[0];
      const radius = radiusOf(size);
      const thick = Math.min(26 * full, 0.5 * radius + 6) * stream;
      pieces.push(threadPiece(MOUTH.x - 4, MOUTH.y + 4, x, y, (24 * full + 3) * stream, 0.5 * radius * stream, thick, 0, true));
    } else if (lid > 0 && lid < 0.97) {
      // the arm: it feels its way to the lid, and brings it
      const way = smoothstep(0, 0.34, lid);
      const x = MOUTH.x + (at.x - 34 + 22 * at.turn - MOUTH.x) * way;
      const y = MOUTH.y + (at.y + 4 - MOUTH.y) * way - 26 * Math.sin(Math.PI * way);
      const hand = newPiece(true);
      addDrop(hand, x, y, 10);
      pieces.push(hand, threadPiece(MOUTH.x, MOUTH.y + 4, x, y, 22, 9, 6.5, -14 * way * (1 - at.turn), true));
    }
    canvas.save();
    beforeJar(canvas, art, lean);
    for (const piece of pieces) if (piece.out) drawPiece(canvas, piece, pieces, art, place.scale);
    canvas.restore();
  }
  for (const piece of pieces) if (!piece.out || full <= 0.01) drawPiece(canvas, piece, pieces, art, place.scale);
  if (thing && thing.bare < 1 && thing.way === 0) {
    art.sunk.setAlphaf(0.72 * (1 - thing.bare));
    drawThing(canvas, art, thing.kind, thing.x, thing.y, art.sunk);
  }
  if (at.turn > 0) {
    // what hums in there lifts it a little
    const up = world.still ? 0 : 5 * hop;
    drawLid(canvas, art, at.x + up * MOUTH.outX, at.y + up * MOUTH.outY, at.turn);
  } else if (inHand) drawLid(canvas, art, at.x, at.y - 16 * lidUp, 0);
  for (const bubble of world.bubbles) {
    const { age } = bubble;
    const { x, y, radius } = bubblePlace(bubble, world.still);
    const ends = BUBBLE_SECONDS - 0.15;
    paint.setAlphaf(smoothstep(0, 0.2, age) * smoothstep(BUBBLE_SECONDS, ends, age));
    drawStamp(canvas, art.bubble, x, y, age > ends ? 1.25 * radius : radius, paint);
  }
  paint.setAlphaf(1);
  if (thing && thing.way > 0) {
    const stands = shelfAt(thing.kind);
    const way = smoothstep(0, 1, thing.way);
    const high = world.still ? 0 : 70 * Math.sin(Math.PI * thing.way);
    drawThing(canvas, art, thing.kind, lerp(thing.x, stands.x, way), lerp(thing.y, stands.y, way) - high, china);
  }
  canvas.restore();
}
