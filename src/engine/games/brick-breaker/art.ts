import {
  BlendMode,
  PointMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, SHARP, SMOOTH, type Still } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import { slopeOf } from './ball';
import { BUILT, DOORSTEP, HOUSE, LIT, ROOMS, wayOf } from './house';
import { EVENING, LAMP, LOOKS, type Look, SHADE, STRING } from './looks';
import { knotX } from './net';
import { BEND, type Place, SIDES, WIDTH } from './place';
import { paintRoom } from './room';
import { BALL_CUT, BAT_CUT, BREAKS, brickCut, CELL, FINE, HUES, KINDS, SHADE_CUT, STONE, STONES, stoneCut } from './sheet';
import { type Brick, type Flip, hasBat, type World } from './world';

/** A point that a frame may move. */
type Knot = { x: number; y: number };
export type Art = {
  room: Still;
  evening: Still;
  clay: SkImage;
  /** By colour, then by kind. */
  bricks: SkHostRect[][];
  stones: SkHostRect[][];
  ball: SkHostRect;
  bat: SkHostRect;
  shade: SkHostRect;
  batch: Batch;
  net: Knot[];
  string: SkPaint;
  under: SkPaint;
  cord: SkPaint;
  dark: Soft;
  chalk: Soft;
  lamp: Soft;
  /** The rooms of the house. */
  inside: SkPaint;
  /** Small lamps along the tube. */
  lights: SkPoint[];
  over: SkPaint;
};

const KNOTS = 17;

/** Along the tube, from its left end to its right one. */
function lightsOf({ roof, net }: Place): SkPoint[] {
  const { left, right } = SIDES;
  const bend = 0.3 * BEND;
  const ends = [0.75, 0.5, 0.25].map((share) => roof + BEND + share * (net - roof - BEND));
  const top = [0.17, 0.34, 0.5, 0.66, 0.83].map((share) => ({ x: left + share * (right - left), y: roof }));
  return [
    ...ends.map((y) => ({ x: left, y })),
    { x: left + bend, y: roof + bend },
    ...top,
    { x: right - bend, y: roof + bend },
    ...ends.reverse().map((y) => ({ x: right, y })),
  ];
}

export async function paintArt(place: Place, { dark }: Looks): Promise<Art> {
  const rect = ({ x, y, width, height }: typeof BALL_CUT) => Skia.XYWHRect(x, y, width, height);
  const roomOf = (look: Look, detail: number) =>
    paintStill([0, 0, place.width, place.height], (canvas) => paintRoom(canvas, place, look), detail);
  const hues = Array.from({ length: HUES }, (_, hue) => hue);
  return {
    room: roomOf(LOOKS[dark ? 'dark' : 'light'], Math.min(2, SHARP)),
    evening: roomOf(EVENING, 1),
    clay: premultiplied(await loadImage(artPictures['brick-clay'])),
    bricks: hues.map((hue) => Array.from({ length: KINDS.mended + BREAKS }, (_, kind) => rect(brickCut(hue, kind)))),
    stones: hues.map((hue) => Array.from({ length: STONES }, (_, n) => rect(stoneCut(hue, n)))),
    ball: rect(BALL_CUT),
    bat: rect(BAT_CUT),
    shade: rect(SHADE_CUT),
    batch: newBatch(360),
    // Two ropes, and strings to and fro between them.
    net: Array.from({ length: 8 * (KNOTS - 1) }, () => ({ x: 0, y: 0 })),
    string: line(STRING, 1.5, 0.95),
    under: line(SHADE, 2.2, 0.3),
    cord: line(STRING, 1.6, 0.9),
    dark: newSoft(SHADE, 40),
    chalk: newSoft(STRING, 30),
    lamp: newSoft(LAMP, 80, BlendMode.Screen),
    inside: fill('#2A1B2E'),
    lights: lightsOf(place),
    over: newPaint(),
  };
}

export function freeArt({ room, evening, clay, dark, chalk, lamp }: Art) {
  'worklet';
  for (const image of [room.image, evening.image, clay, dark.spot.image, chalk.spot.image, lamp.spot.image]) image.dispose();
}

function putBrick(art: Art, hue: number, kind: number, x: number, y: number, lean = 0, scale = 1) {
  'worklet';
  put(art.batch, art.bricks[hue][kind], scale / FINE, lean, (CELL.width / 2) * FINE, (CELL.height / 2) * FINE, x, y);
}

function putShade(art: Art, x: number, y: number, scale = 1) {
  'worklet';
  put(art.batch, art.shade, scale / FINE, 0, 42 * FINE, 30 * FINE, x, y);
}

/** A struck brick shows its crack, and trembles with all that is near. */
function putStanding(art: Art, { x, y, lean, hue, way, ring, struck, home, holds }: Brick, seconds: number) {
  'worklet';
  const off = ring * 1.5 * Math.sin(230 * seconds + home.x);
  if (struck === undefined || struck < 0) {
    // The keystone has a seam of gold.
    putBrick(art, hue, holds ? KINDS.mended : KINDS.whole, x + off, y + 0.4 * off, lean);
    return;
  }
  const gap = 0.4 + 11 * struck;
  putBrick(art, hue, KINDS.left + way, x + off - gap, y, lean - 0.25 * struck);
  putBrick(art, hue, KINDS.right + way, x + off + gap, y, lean + 0.25 * struck);
}

function putHeap(art: Art, { stones, since, phase }: World) {
  'worklet';
  // They are what the house is built of.
  const left = phase === 'builds' || phase === 'stands' ? stones.length * clamp(1 - since / (BUILT - 0.8), 0, 1) : stones.length;
  for (let n = 0; n < left; n++) {
    const { x, y, hue, shape, turn } = stones[n];
    put(art.batch, art.stones[hue][shape], 1.12 / FINE, turn, (STONE / 2) * FINE, (STONE / 2) * FINE, x, y);
  }
}

/** It sits down with a nod. */
function nodOf(way: number) {
  'worklet';
  return way > 1 ? 3 * Math.exp(-7 * (way - 1)) * Math.sin(16 * (way - 1)) : 0;
}

/** Each brick rises out of the heap and turns over once. All shadows lie below all bricks. */
function putHouse(art: Art, { place, since }: World, shades: boolean) {
  'worklet';
  for (let n = 0; n < HOUSE.length; n++) {
    const way = wayOf(n, since);
    if (way <= 0) continue;
    const { x, y, hue } = HOUSE[n];
    const t = Math.min(1, way);
    const ease = 1 - (1 - t) ** 3;
    const from = SIDES.left + 40 + (SIDES.right - SIDES.left - 80) * hash01(n + 3);
    const at = from + (WIDTH / 2 + x - from) * ease;
    const high = place.floor + y * ease - 74 * Math.sin(Math.PI * t) * (1 - 0.4 * t) + nodOf(way);
    if (!shades) putBrick(art, hue, KINDS.mended + (n % BREAKS), at, high, (1 - ease) * (n % 2 ? 2.6 : -2.6), 0.35 + 0.65 * ease);
    else if (t > 0.6) putShade(art, at + 5, high + 8);
  }
}

/** One string of the net: its two ends stand one after the other. */
function tie(points: Knot[], at: number, x0: number, y0: number, x1: number, y1: number) {
  'worklet';
  points[at].x = x0;
  points[at].y = y0;
  points[at + 1].x = x1;
  points[at + 1].y = y1;
}

function drawNet(canvas: SkCanvas, { net }: World, art: Art) {
  'worklet';
  const points = art.net;
  const top = net.rest[0];
  for (let n = 0; n + 1 < KNOTS; n++) {
    const [a, b] = [knotX(n), knotX(n + 1)];
    const [frontA, frontB] = [net.y[n], net.y[n + 1]];
    const [backA, backB] = [top - 4 + 0.42 * (frontA - top), top - 4 + 0.42 * (frontB - top)];
    tie(points, 8 * n, a, frontA, b, frontB);
    tie(points, 8 * n + 2, a, backA, b, backB);
    tie(points, 8 * n + 4, a, backA, b, frontB);
    tie(points, 8 * n + 6, a, frontA, b, backB);
  }
  canvas.save();
  canvas.translate(4, 7);
  canvas.drawPoints(PointMode.Lines, points, art.under);
  canvas.restore();
  canvas.drawPoints(PointMode.Lines, points, art.string);
}

function litOf(phase: World['phase'], since: number) {
  'worklet';
  if (phase === 'rises') return 1 - smoothstep(0, 0.5, since);
  return phase === 'stands' ? 1 : phase === 'builds' ? smoothstep(BUILT - 0.2, BUILT + 1.2, since) : 0;
}

/** Behind door and window it is dark, and then bright. */
function drawRooms(canvas: SkCanvas, { place, phase, since }: World, art: Art) {
  'worklet';
  const lit = litOf(phase, since);
  const built = smoothstep(BUILT - 1.6, BUILT - 0.6, phase === 'stands' ? 99 : since);
  for (const { x, y, half, tall } of ROOMS) {
    const [cx, cy] = [WIDTH / 2 + x, place.floor + y];
    art.inside.setAlphaf(0.85 * built);
    canvas.drawRect({ x: cx - half, y: cy - tall, width: 2 * half, height: 2 * tall }, art.inside);
    drawSoft(canvas, cx, cy, 2.3 * half, lit, art.lamp);
    drawSoft(canvas, cx, cy + 4, 1.2 * half, 0.5 * lit, art.lamp);
  }
}

/** Smoke, from behind the roof. */
function drawSmoke(canvas: SkCanvas, { place, phase, since }: World, art: Art) {
  'worklet';
  const lit = litOf(phase, since);
  for (let n = 0; n < 5; n++) {
    const rises = smoothstep(0, 1, lit * 5 - n);
    const [x, y] = [WIDTH / 2 + 46 + 7 * Math.sin(1.4 * n) + 5 * n, place.floor + DOORSTEP - 182 - 23 * n * rises];
    drawSoft(canvas, x, y, 11 + 5.5 * n, 0.44 * rises * (1 - 0.16 * n), art.chalk);
  }
}

/** In the end the tube lights up, lamp by lamp. */
function drawLights(canvas: SkCanvas, { phase, since }: World, art: Art) {
  'worklet';
  const { lights, lamp } = art;
  for (let n = 0; n < lights.length; n++) {
    const begins = BUILT + 0.2 + (1.3 * n) / lights.length;
    const lit = phase === 'stands' ? 1 : smoothstep(begins, begins + 0.5, since);
    drawSoft(canvas, lights[n].x, lights[n].y, 34, 0.55 * lit, lamp);
    drawSoft(canvas, lights[n].x, lights[n].y, 9, lit, lamp);
  }
}

function drawBall(canvas: SkCanvas, { ball, phase, since }: World, art: Art) {
  'worklet';
  const { x, y, flat, way } = ball;
  const lit = litOf(phase, since);
  if (phase === 'plays') {
    for (let n = 0; n < ball.trail.length; n++)
      drawSoft(canvas, ball.trail[n].x, ball.trail[n].y, 17 - 1.5 * n, 0.34 - 0.04 * n, art.chalk);
  }
  if (lit < 1) drawSoft(canvas, x + 8, y + 11, 23, 0.5 * (1 - lit), art.dark);
  const turn = (way * 180) / Math.PI;
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  canvas.scale(1 - flat.at, 1 + 0.7 * flat.at);
  canvas.rotate(-turn, 0, 0);
  canvas.drawImageRectOptions(art.clay, art.ball, { x: -18, y: -18, width: 36, height: 36 }, SMOOTH.filter, SMOOTH.mipmap, art.over);
  canvas.restore();
  if (lit <= 0) return;
  drawSoft(canvas, x, y, 30, lit, art.lamp);
  // It falls out of the door, onto the ground.
  canvas.save();
  canvas.translate(x, y + 44);
  canvas.scale(1, 0.42);
  drawSoft(canvas, 0, 0, 150, 0.8 * lit, art.lamp);
  canvas.restore();
}

/** A bat on its hinge: as long as it has to be. */
function drawFlip(canvas: SkCanvas, { place }: World, flip: Flip, art: Art) {
  'worklet';
  const slope = slopeOf(flip);
  canvas.save();
  canvas.translate(flip.x, place.bat);
  for (const along of [20, 60, 100]) {
    drawSoft(canvas, -flip.side * along * Math.cos(slope) + 7, along * Math.sin(slope) + 12, 26, 0.34, art.dark);
  }
  canvas.scale(-flip.side, 1);
  canvas.rotate((slope * 180) / Math.PI, 0, 0);
  canvas.save();
  canvas.scale(1.56, 1);
  canvas.drawImageRectOptions(art.clay, art.bat, { x: -19, y: -18, width: 116, height: 36 }, SMOOTH.filter, SMOOTH.mipmap, art.over);
  canvas.restore();
  canvas.drawImageRectOptions(art.clay, art.ball, { x: -7, y: -7, width: 14, height: 14 }, SMOOTH.filter, SMOOTH.mipmap, art.over);
  canvas.restore();
}

/** Where the ball would go: a few crumbs of chalk. */
function drawAim(canvas: SkCanvas, { sling, ball }: World, art: Art) {
  'worklet';
  if (!sling || sling.y < 10) return;
  const far = Math.sqrt(sling.x ** 2 + sling.y ** 2);
  const [ux, uy] = [-sling.x / far, -sling.y / far];
  for (let n = 0; n < 9; n++) drawSoft(canvas, ball.x + ux * (46 + 27 * n), ball.y + uy * (46 + 27 * n), 7, 0.9 - 0.09 * n, art.chalk);
}

/** In the end the bat is a doorstep. Where there was none, it comes up out of the ground. */
function drawBat(canvas: SkCanvas, { bat, place, phase, since, kind }: World, art: Art) {
  'worklet';
  const back = phase === 'rises' ? 1 - smoothstep(0, 1.1, since) : 0;
  const down = phase === 'stands' ? 1 : phase === 'builds' ? smoothstep(0, 1.3, since) : back;
  if (!hasBat(kind) && down === 0) return;
  const low = place.floor + DOORSTEP;
  const y = hasBat(kind) ? place.bat + bat.dip.at + (low - place.bat) * down : low;
  art.over.setAlphaf(hasBat(kind) ? 1 : down);
  for (const aside of [-30, 0, 30]) drawSoft(canvas, bat.x + aside + 7, y + 12, 26, 0.34, art.dark);
  canvas.save();
  canvas.translate(bat.x, y);
  canvas.rotate((bat.tilt.at * 180) / Math.PI, 0, 0);
  canvas.drawImageRectOptions(art.clay, art.bat, { x: -58, y: -18, width: 116, height: 36 }, SMOOTH.filter, SMOOTH.mipmap, art.over);
  canvas.restore();
  art.over.setAlphaf(1);
}

export function drawWorld(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { place, bricks, pieces, cords, phase, since, seconds, flips } = world;
  const builds = phase === 'builds' || phase === 'stands';
  drawStill(canvas, art.room, art.over);
  const evening =
    phase === 'stands' ? 1 : builds ? smoothstep(BUILT - 2, LIT - 1, since) : phase === 'rises' ? 1 - smoothstep(0, 1.4, since) : 0;
  if (evening > 0) {
    art.over.setAlphaf(evening);
    drawStill(canvas, art.evening, art.over);
    art.over.setAlphaf(1);
  }
  canvas.save();
  canvas.translate(place.x, 0);
  canvas.scale(place.scale, place.scale);
  if (phase !== 'rises') {
    for (const { x, long, lean } of cords) {
      if (long > 12) canvas.drawLine(x, place.roof, x + long * Math.sin(lean), place.roof + long * Math.cos(lean), art.cord);
    }
  }
  for (const { x, y } of bricks) putShade(art, x + 7, y + 10);
  // Who wants no motion sees no trembling.
  for (const brick of bricks) putStanding(art, brick, place.still ? 0 : seconds);
  for (const { x, y, hue, kind, turn } of pieces) putBrick(art, hue, kind, x, y, turn);
  putHeap(art, world);
  flush(canvas, art.clay, art.batch, art.over);
  drawNet(canvas, world, art);
  if (builds) {
    drawSmoke(canvas, world, art);
    drawRooms(canvas, world, art);
    putHouse(art, world, true);
    putHouse(art, world, false);
    flush(canvas, art.clay, art.batch, art.over);
    drawLights(canvas, world, art);
  }
  for (const flip of flips) if (!builds) drawFlip(canvas, world, flip, art);
  drawAim(canvas, world, art);
  drawBat(canvas, world, art);
  drawBall(canvas, world, art);
  canvas.restore();
}
