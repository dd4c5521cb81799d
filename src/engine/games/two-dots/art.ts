import {
  ClipOp,
  FilterMode,
  loadData,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { GUESTS } from './guests';
import { DOT, DYES, GOOSE, HALF, LOW, ROWS, SLAB } from './looks';
import { acrossOf, type Place, sideOf } from './place';
import { colourOf, DYED } from './rules';
import { drawStitch, drawWrapped, dressScarf, freeScarf, newScarf, type Scarf } from './scarf';
import { COMES, DUCKS, LEAVES, LOOKS, POPS, WRAPPED } from './sim';
import { SCARF, STITCH } from './stitch';
import { FULL, STITCHES, type World, xOf, yOf } from './world';
import { drawYarn, newYarn, newYarnShade, type Yarn } from './yarn';

export type DotsArt = {
  room: Still;
  slab: Still;
  dots: SkImage;
  /** Undyed wool, and a button. */
  loose: SkImage;
  kinds: SkHostRect[];
  batch: Batch;
  others: Batch;
  shade: Still;
  over: SkPaint;
  plain: SkPaint;
  yarns: Yarn[];
  yarnShade: Yarn;
  /** Thread round a dot. */
  rings: Still[];
  scarf: Scarf;
  needles: [Still, Still];
  guests: Still[];
  dim?: ReturnType<typeof colourShare>;
};

const ROOMS = {
  light: { wall: [122, 163, 189], floor: [108, 150, 178], shade: [38, 66, 92], light: [224, 242, 250], glow: 0.36 },
  dark: { wall: [50, 70, 88], floor: [42, 60, 78], shade: [9, 15, 24], light: [150, 182, 205], glow: 0.14 },
} as const;

/** What the evening leaves of red, green and blue. */
const EVENING = [0.73, 0.73, 0.79] as const;

const NATURAL: Colour = [236, 226, 204];
const inkOf = (dye: readonly [number, number, number]): Colour => [255 * dye[0], 255 * dye[1], 255 * dye[2]];

const WIDE = 0.17;

/** Round wood with a knob; its tip is at 0, 0. */
const paintNeedle = (long: number) =>
  paintStill(
    [-long - 12, -10, long + 16, 24],
    (canvas) => {
      const shaft = Skia.PathBuilder.Make()
        .moveTo(0, 0)
        .quadTo(-9, -3.4, -20, -3.4)
        .lineTo(-long, -3.4)
        .lineTo(-long, 3.4)
        .lineTo(-20, 3.4)
        .quadTo(-9, 3.4, 0, 0)
        .close()
        .detach();
      canvas.save();
      canvas.translate(2, 5);
      canvas.drawPath(shaft, fill('#0E1E2C', 0.34, 2.6));
      canvas.restore();
      const wood = across(
        [0, -3.4],
        [0, 3.4],
        [
          [0, '#F3D3A0'],
          [0.35, '#DDAE70'],
          [1, '#9A6636'],
        ],
      );
      canvas.drawPath(shaft, wood);
      canvas.drawLine(-long + 4, -1.7, -16, -1.7, line('#FFFFFF', 1, 0.5));
      canvas.drawCircle(-long, 0, 7, fill('#B33F35'));
      canvas.drawCircle(-long - 0.6, -0.8, 6, fill('#DC5C4E'));
      canvas.drawCircle(-long - 2.2, -2.6, 1.8, fill('#FFFFFF', 0.75, 0.5));
    },
    3,
  );

/** Whoever comes only later is not decoded before it is seen: there are many. */
async function loadGuest(picture: keyof typeof artPictures, soon: boolean) {
  const later = soon ? undefined : await loadData(artPictures[picture], (data) => Skia.Image.MakeImageFromEncoded(data));
  return later ?? loadImage(artPictures[picture]);
}

export async function paintDots(place: Place, { area, dark, pixelRatio }: Looks, nth: number): Promise<DotsArt> {
  const load = (name: keyof typeof artPictures) => loadImage(artPictures[name]);
  const [slabPicture, dots, loose] = await Promise.all((['two-dots-slab', 'two-dots-dots', 'two-dots-loose'] as const).map(load));
  const guests = await Promise.all(GUESTS.map(({ picture }, n) => loadGuest(picture, n === nth % GUESTS.length)));
  const { pitch, x, y, scarf } = place;
  const look = ROOMS[dark ? 'dark' : 'light'];
  const foot = y + HALF.z * LOW * pitch;
  const over = newPaint();
  const dim = dark ? colourShare(...EVENING) : undefined;
  if (dim) over.setColorFilter(dim);
  const slab = stillOf(slabPicture, [SLAB.left, SLAB.top * LOW, SLAB.width, SLAB.height * LOW]);
  const tiles = { ...look, bend: foot + 0.56 * (area.height - foot) };
  const room = paintTiles(area, tiles, Math.min(2.5, pixelRatio), (canvas) => {
    const ink = dark ? '#04080E' : '#16304A';
    const form = (grow: number, right: number, down: number) =>
      Skia.RRectXY(
        Skia.XYWHRect(
          x - HALF.x * pitch + right - grow,
          y - HALF.z * LOW * pitch + down - grow,
          2 * (HALF.x * pitch + grow),
          2 * (HALF.z * LOW * pitch + grow),
        ),
        0.42 * pitch,
        0.42 * pitch,
      );
    canvas.drawRRect(form(2, 12, 20), fill(ink, 0.32, 15));
    canvas.drawRRect(form(0, 4, 9), fill(ink, 0.42, 5));
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(pitch, pitch);
    drawStill(canvas, slab, over);
    canvas.restore();
  });
  const yarns = [...DYES.map(inkOf), NATURAL].map(newYarn);
  const yarnShade = newYarnShade();
  if (dim) for (const { paint } of yarns) paint.setColorFilter(dim);
  const wools = newScarf([...DYES.map(inkOf), NATURAL], loose);
  if (dim) for (const paint of [wools.paint, wools.cloth]) paint.setColorFilter(dim);
  const round = Array.from({ length: 33 }, (_, n) => (n * Math.PI) / 16);
  const { size } = DOT;
  return {
    room,
    slab,
    dots,
    loose,
    kinds: DYES.map((_, kind) => Skia.XYWHRect(kind * size, 0, size, size)),
    batch: newBatch(48),
    others: newBatch(24),
    shade: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 0.62, fill('#3A2A1C', 0.55, 0.16)), 32),
    over,
    plain: newPaint(),
    yarns,
    yarnShade,
    rings: yarns.map((yarn) =>
      paintStill(
        [-0.6, -0.6, 1.2, 1.2],
        (canvas) => {
          const [xs, ys] = [round.map((turn) => 0.345 * Math.cos(turn)), round.map((turn) => 0.345 * LOW * Math.sin(turn) + 0.03)];
          drawYarn(canvas, xs, ys, 0, 32, 0.125, yarn, yarnShade);
        },
        pitch * Math.min(3, pixelRatio),
      ),
    ),
    scarf: wools,
    needles: [paintNeedle(SCARF.wide * scarf.scale + 58), paintNeedle(0.5 * SCARF.wide * scarf.scale + 24)],
    guests: guests.map((image) => stillOf(image, [GOOSE.left, GOOSE.top, GOOSE.width, GOOSE.height])),
    dim,
  };
}

export function freeDots({ room, slab, dots, loose, shade, yarns, yarnShade, rings, scarf, needles, guests }: DotsArt) {
  'worklet';
  for (const { image } of [room, slab, shade, ...rings, ...needles, ...guests, yarnShade.still]) image.dispose();
  loose.dispose();
  for (const { still } of yarns) still.image.dispose();
  dots.dispose();
  freeScarf(scarf);
}

const BENDS = 6;

const kindsOf = (dots: World['dots']) => {
  'worklet';
  return dots.map((dot) => dot?.kind);
};

/** The thread from dot to dot, and its loose end at the finger. */
function drawChain(canvas: SkCanvas, world: World, art: DotsArt) {
  'worklet';
  const { chain, strings, finger, dots, looped } = world;
  if (!chain.length) return;
  const kind = colourOf(kindsOf(dots), chain);
  const x = [xOf(chain[0])];
  const y = [yOf(chain[0]) * LOW];
  for (let n = 1; n < chain.length; n++) {
    const [ax, ay, bx, by] = [xOf(chain[n - 1]), yOf(chain[n - 1]) * LOW, xOf(chain[n]), yOf(chain[n]) * LOW];
    const bend = strings[n - 1]?.bend ?? 0;
    for (let i = 1; i <= BENDS; i++) {
      const t = i / BENDS;
      const out = 4 * bend * t * (1 - t);
      x.push(ax + (bx - ax) * t - (by - ay) * out);
      y.push(ay + (by - ay) * t + (bx - ax) * out);
    }
  }
  if (finger && !looped) {
    const [ax, ay] = [x[x.length - 1], y[y.length - 1]];
    const [dx, dy] = [finger.x - ax, finger.y * LOW - ay];
    const far = Math.hypot(dx, dy);
    const reach = Math.min(1, 1.25 / (far || 1));
    for (let i = 1; i <= BENDS && far > 0.3; i++) {
      const t = i / BENDS;
      x.push(ax + dx * reach * t);
      y.push(ay + dy * reach * t + 0.5 * t * (1 - t) * clamp(1.3 - far, 0, 1));
    }
  }
  drawYarn(canvas, x, y, 0, x.length - 1, WIDE, art.yarns[kind], art.yarnShade);
}

function drawSlab(canvas: SkCanvas, world: World, area: PlayArea, art: DotsArt) {
  'worklet';
  const { dots, chain, rope, looped, place } = world;
  const { pitch } = place;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(pitch, pitch);
  const kind = chain.length ? colourOf(kindsOf(dots), chain) : (rope?.kind ?? 0);
  // what is still on its pins lies under the dots
  let pinned = -1;
  for (const { point } of rope?.pins ?? []) pinned = Math.max(pinned, point);
  const ropeY = rope?.y.map((y) => y * LOW) ?? [];
  for (const [cell, dot] of dots.entries()) {
    const wound =
      dot && (dot.going !== undefined ? dot.going > 0 : chain.includes(cell) || (looped && chain.length > 0 && dot.kind === kind));
    if (wound) drawStamp(canvas, art.rings[kind], xOf(cell), yOf(cell) * LOW, 1, art.over);
  }
  if (chain.length) drawChain(canvas, world, art);
  if (rope && pinned > 0) drawYarn(canvas, rope.x, ropeY, 0, pinned, WIDE, art.yarns[rope.kind], art.yarnShade);
  canvas.restore();

  // new ones come out from behind the slab's upper edge
  canvas.save();
  canvas.clipRect({ x: 0, y: place.y - HALF.z * LOW * pitch + 2, width: area.width, height: area.height }, ClipOp.Intersect, false);
  for (const [cell, dot] of dots.entries()) {
    if (!dot) continue;
    const gone = dot.going !== undefined && dot.going < 0 ? clamp(1 + dot.going / POPS, 0, 1) : 1;
    const x = place.x + xOf(cell) * pitch;
    const y = place.y + (yOf(cell) - dot.above) * LOW * pitch;
    const rolled = dot.rolling && dot.rolling.at > 0 ? Math.sin(Math.PI * dot.rolling.at) : 0;
    const size = (pitch / DOT.detail) * (1 - 0.07 * dot.hop * 6) * gone * (1 - 0.35 * rolled) * (1 + 0.25 * (1 - gone));
    if (dot.kind < DYED) put(art.batch, art.kinds[dot.kind], size, 2.2 * rolled, DOT.x, DOT.y, x, y - 0.1 * (1 - gone) * pitch);
    else put(art.others, art.kinds[dot.kind - DYED], size, 0, DOT.x, DOT.y, x, y);
  }
  flush(canvas, art.dots, art.batch, art.over);
  flush(canvas, art.loose, art.others, art.over);
  canvas.restore();

  if (!rope) return;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(pitch, pitch);
  drawYarn(canvas, rope.x, ropeY, Math.max(0, pinned), rope.x.length - 1, WIDE, art.yarns[rope.kind], art.yarnShade);
  canvas.restore();
}

function drawKnitting(canvas: SkCanvas, world: World, art: DotsArt) {
  'worklet';
  const { place, rows, rope, knitted, needles, sway, visit = 0 } = world;
  const { x, y, scale } = place.scarf;
  const whole = rows.length - (rope ? world.coming : 0);
  const side = sideOf(world);
  const image = dressScarf(art.scarf, rows, whole);
  const half = (SCARF.wide / 2) * scale;
  const gone = smoothstep(COMES - 0.3, COMES + 0.5, visit);
  if (visit < COMES) {
    // finished rows hang below the one that is being knitted
    const high = SCARF.high - (FULL - whole) * STITCH.high;
    const { detail } = STITCH;
    canvas.save();
    canvas.translate(x, y);
    canvas.skew(-0.12 * sway, 0);
    canvas.scale(scale, scale);
    const from = { x: 0, y: (SCARF.high - high) * detail, width: SCARF.wide * detail, height: high * detail };
    // where a stitch was knitted, the rows below have gone down by one
    const right = rope ? STITCH.high * clamp(3 * knitted, 0, 1) : 0;
    const left = rope ? STITCH.high * clamp(3 * knitted - 2, 0, 1) : 0;
    const down = (left + right) / 2;
    canvas.skew(0, (side * (right - left)) / SCARF.wide);
    const place_ = { x: -SCARF.wide / 2, y: down, width: SCARF.wide, height: high };
    canvas.drawImageRectOptions(image, from, place_, FilterMode.Linear, MipmapMode.None, art.scarf.paint);
    for (let n = 0; rope && n < Math.floor(knitted * STITCHES); n++) {
      drawStitch(canvas, art.scarf, rope.kind, side * (SCARF.wide / 2 - (n + 0.5) * STITCH.wide), down - STITCH.high / 2 + 1);
    }
    canvas.restore();
  }
  // one needle holds the row, the other dips into each stitch
  art.over.setAlphaf(1 - gone);
  if (gone < 1) {
    drawStamp(canvas, art.needles[0], x + half + 22 + 60 * gone, y - 3 - 30 * gone, 1, art.over, -2 + 0.8 * Math.sin(6.283 * needles));
    const turn = 6.283 * needles;
    const tip = rope ? 2 * half * acrossOf(world) : half - 8;
    drawStamp(
      canvas,
      art.needles[1],
      x + tip - 7 + 4 * Math.cos(turn) - 60 * gone,
      y + 3 + 3.5 * Math.sin(turn) - 30 * gone,
      1,
      art.over,
      212 + 5 * Math.sin(turn),
    );
  }
  art.over.setAlphaf(1);
}

/** Somebody with a cold neck comes in, waddling, and gets it. */
function drawVisitor(canvas: SkCanvas, world: World, area: PlayArea, art: DotsArt) {
  'worklet';
  const { visit, place, round } = world;
  if (visit === undefined) return;
  const { x, y, size } = place.goose;
  const here = smoothstep(0, COMES, visit);
  const { leaving = 0 } = world;
  const gone = leaving / LEAVES;
  const left = x + (1 - here) * (area.width - x + 1.2 * size) - gone * gone * (x + 1.2 * size);
  const walking = Math.sin(Math.PI * Math.min(1, visit / COMES)) + Math.min(1, 3 * gone);
  const { neck: own, hops } = GUESTS[round % GUESTS.length];
  const step = Math.sin((hops ? 6.5 : 9.5) * visit) * walking;
  const proud = smoothstep(WRAPPED, WRAPPED + 0.5, visit) * Math.exp(-0.5 * Math.max(0, visit - WRAPPED - 0.5));
  const { poked = 9 } = world;
  const bow = 7 * Math.sin(9 * poked) * Math.exp(-4.5 * poked);
  const lean = bow + (hops ? 1.6 : 3.4) * step - 4 * proud * Math.abs(Math.sin(3.2 * (visit - WRAPPED)));
  const lift = (hops ? 0.13 : 0.03) * size * Math.abs(step);
  canvas.save();
  canvas.translate(left + 0.06 * size, y - 0.02 * size);
  canvas.scale(0.86 * size, 0.17 * size);
  art.plain.setAlphaf(0.8);
  drawStill(canvas, art.shade, art.plain);
  art.plain.setAlphaf(1);
  canvas.restore();
  canvas.save();
  canvas.translate(left, y - lift);
  canvas.rotate(lean, 0, 0);
  const neck = { x: own.x * size, y: own.y * size, wide: own.wide * size, lean: own.lean };
  const from = { x: place.scarf.x - left, y: place.scarf.y - y, scale: place.scarf.scale };
  if (visit >= COMES) drawWrapped(canvas, world, art.scarf, from, neck, false);
  canvas.save();
  canvas.scale(size, size);
  drawStill(canvas, art.guests[round % GUESTS.length], art.over);
  canvas.restore();
  if (visit >= COMES) drawWrapped(canvas, world, art.scarf, from, neck, true);
  canvas.restore();
}

/** Long before, it looks round the corner, to see how far it is. */
function drawLook(canvas: SkCanvas, { looks, place, round, poked = 9 }: World, area: PlayArea, art: DotsArt) {
  'worklet';
  if (looks === undefined) return;
  const { y, size } = place.goose;
  const { neck } = GUESTS[round % GUESTS.length];
  const here = smoothstep(0, 0.9, looks) * (1 - smoothstep(LOOKS - DUCKS, LOOKS, looks));
  // as far as its neck, and a little more when it has seen the needles
  const seen = 0.08 * smoothstep(1.6, 2.1, looks);
  const startled = 0.06 * Math.sin(9 * poked) * Math.exp(-4.5 * poked);
  canvas.save();
  canvas.translate(area.width - (neck.x + seen - startled) * size + 0.9 * (1 - here) * size, y);
  canvas.rotate(-5 * here + 1.5 * Math.sin(2.4 * looks), 0, 0);
  canvas.scale(size, size);
  drawStill(canvas, art.guests[round % GUESTS.length], art.over);
  canvas.restore();
}

export function drawDots(canvas: SkCanvas, world: World, area: PlayArea, art: DotsArt) {
  'worklet';
  drawStill(canvas, art.room, art.plain);
  // he comes in behind the scarf
  const { visit = COMES } = world;
  if (visit < COMES) drawVisitor(canvas, world, area, art);
  drawKnitting(canvas, world, art);
  drawLook(canvas, world, area, art);
  drawSlab(canvas, world, area, art);
  if (visit >= COMES) drawVisitor(canvas, world, area, art);
  const { button, place } = world;
  if (!button) return;
  // a button falls out of the slab, and onto the scarf
  const { at } = button;
  const [fromX, fromY] = [place.x + button.x * place.pitch, place.y + (ROWS / 2) * LOW * place.pitch];
  put(
    art.others,
    art.kinds[1],
    (place.pitch / DOT.detail) * (1 - 0.5 * at),
    7 * at,
    DOT.x,
    DOT.y,
    lerp(fromX, place.scarf.x, at),
    lerp(fromY, place.scarf.y + 8, at) - 30 * Math.sin(Math.PI * at),
  );
  flush(canvas, art.loose, art.others, art.over);
}
