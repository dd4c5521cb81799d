import { BlendMode, ClipOp, PointMode, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawDots } from '@/kit/canvas/dots';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, SHARP, SMOOTH, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { newTints, putTint, type Tints } from '../../shared/atlas/tints';
import { BIRD, cutBirds } from '../../shared/birds/sheet';
import type { Looks } from '../../shared/stage/useToy';
import { flyTo, LASTS, type Spot } from './flight';
import { CREAM, LAMP, LOOKS, type Look, SHADE } from './looks';
import { type Place, seenX, seenY, sizeAt, TABLE, WIDTH } from './place';
import { paintScenery, railTop } from './scenery';
import { BLADE, THINGS, type Thing } from './sheet';
import { ARM, NET, RISES } from './sim';
import { FAR, NEAR } from './strokes';
import { drawFolded, newBoard, paintNet, paintPuddle, paintTable } from './table';
import type { Bear, World } from './world';

type Name = keyof typeof THINGS;
export type Art = {
  scenery: Still;
  /** The same place later, into which an evening passes. */
  later: Still;
  table: Still;
  net: Still;
  tallNet: Still;
  things: SkImage;
  cuts: Record<Name, SkHostRect>;
  birds: SkImage;
  poses: SkHostRect[][];
  /** The terrace's rail, in units. */
  rail: number;
  arm: SkPaint;
  armShade: SkPaint;
  armLight: SkPaint;
  eye: SkPaint;
  smile: SkPaint;
  gleam: SkPaint;
  cord: SkPaint;
  wall: SkPaint;
  pane: SkPaint;
  light: SkPaint;
  roof: SkPaint;
  chalk: SkPaint;
  puddle: Still;
  board: ReturnType<typeof newBoard>;
  shade: Soft;
  lamp: Soft;
  stars: Tints;
  /** The cord of the lanterns. */
  cordAt: { x: number; y: number }[];
  spot: Spot;
  over: SkPaint;
};

const STARS = 60;
/** How large she is beside him. */
const CUB = 0.56;
const MOON = { x: 292, up: 96, radius: 25 };

export async function paintArt(place: Place, { dark }: Looks): Promise<Art> {
  const { width, height, scale } = place;
  const [things, birds] = await Promise.all([loadImage(artPictures['pong-things']), loadImage(artPictures['kenken-birds'])]);
  const detail = Math.min(2, SHARP);
  const cut = ({ cut: { x, y, width: wide, height: high } }: Thing) => Skia.XYWHRect(x, y, wide, high);
  const netOf = (high: number, tall: boolean) => paintStill([-140, -110, 280, 120], (canvas) => paintNet(canvas, high, tall), detail);
  const far = seenY(place, 0, TABLE.long) - 8;
  const sceneryOf = (look: Look, fine: number) => paintStill([0, 0, width, height], (canvas) => paintScenery(canvas, place, look), fine);
  return {
    scenery: sceneryOf(LOOKS[dark ? 'dark' : 'light'], detail),
    later: sceneryOf(dark ? LOOKS.night : LOOKS.dark, Math.min(1.5, detail)),
    table: paintStill([-20, far, WIDTH + 40, place.high - far], (canvas) => paintTable(canvas, place), detail * scale),
    net: netOf(NET.low, false),
    tallNet: netOf(NET.tall, true),
    things: premultiplied(things),
    cuts: Object.fromEntries(Object.entries(THINGS).map(([name, thing]) => [name, cut(thing)])) as Art['cuts'],
    birds: premultiplied(birds),
    poses: cutBirds(),
    rail: railTop(place),
    arm: line('#EEE7D6', 15),
    armShade: line('#BDB6A6', 16),
    armLight: line('#FFFDF6', 6.5, 0.75, 1.6),
    eye: fill('#2B3340'),
    smile: line('#2B3340', 1.7),
    gleam: fill('#FFFFFF', 0.9),
    cord: line('#4A3A30', 1.1),
    wall: fill('#CDBE9F'),
    pane: fill('#3D4A4C'),
    light: fill('#FFD98A'),
    roof: fill('#C9574E'),
    chalk: fill(CREAM),
    puddle: paintStill([-1.1, -1.1, 2.2, 2.2], (canvas) => paintPuddle(canvas, LOOKS[dark ? 'dark' : 'light']), 90),
    board: newBoard(),
    shade: newSoft(SHADE, 40),
    lamp: newSoft(LAMP, 70, BlendMode.Screen),
    stars: newTints([-6, -6, 12, 12], 1, STARS, 3, (canvas) => {
      canvas.drawCircle(0, 0, 2.2, fill('#FFE9C0', 0.5, 1.4));
      canvas.drawCircle(0, 0, 0.9, fill('#FFF6E4', 1, 0.3));
    }),
    cordAt: Array.from({ length: 13 }, () => ({ x: 0, y: 0 })),
    spot: { x: 0, y: 0, z: 0 },
    over: newPaint(),
  };
}

export function freeArt({ scenery, later, table, net, tallNet, things, birds, puddle, shade, lamp, stars }: Art) {
  'worklet';
  for (const still of [scenery, later, table, net, tallNet, puddle, shade.spot, lamp.spot]) still.image.dispose();
  stars.dots.image.dispose();
  things.dispose();
  birds.dispose();
}

function drawThing(canvas: SkCanvas, art: Art, name: Name, x: number, y: number, scale: number) {
  'worklet';
  const thing = THINGS[name];
  const box = { x: x - thing.x * scale, y: y - thing.y * scale, width: thing.width * scale, height: thing.height * scale };
  canvas.drawImageRectOptions(art.things, art.cuts[name], box, SMOOTH.filter, SMOOTH.mipmap, art.over);
}

/** Light on the lake, drawn out towards us. */
function drawGlitter(canvas: SkCanvas, art: Art, x: number, y: number, wide: number, long: number, light: number) {
  'worklet';
  canvas.save();
  canvas.translate(x, y + long * 0.55);
  canvas.scale(wide, long);
  drawSoft(canvas, 0, 0, 1, light, art.lamp);
  canvas.restore();
}

function drawBird(canvas: SkCanvas, art: Art, tint: number, come: number, x: number, y: number, from: number, seconds: number) {
  'worklet';
  if (come <= 0.01) return;
  const flies = come < 0.97;
  const at = x + (from - x) * (1 - come);
  const high = flies ? 70 * Math.sin(Math.PI * come) * (1 - 0.5 * come) + 5 * Math.sin(seconds * 17) : 0;
  const pose = flies ? 3 : Math.sin(0.7 * seconds + tint) > 0.93 ? 1 : 0;
  const size = 21 / 100;
  const box = { x: at - BIRD.x * size, y: y - high - BIRD.y * size, width: BIRD.width * size, height: BIRD.height * size };
  canvas.drawImageRectOptions(art.birds, art.poses[tint][pose], box, SMOOTH.filter, SMOOTH.mipmap, art.over);
}

/** A small house on the other shore, whose windows light up. */
function drawHouse(canvas: SkCanvas, art: Art, y: number, come: number) {
  'worklet';
  const x = 344;
  const up = 15 * smoothstep(0, 0.5, come);
  canvas.drawRect({ x: x - 9, y: y - up, width: 18, height: up }, art.wall);
  canvas.save();
  canvas.translate(x, y - up);
  canvas.rotate(45, 0, 0);
  const roofed = smoothstep(0, 0.2, come);
  canvas.scale(roofed, roofed);
  canvas.drawRect({ x: -8.2, y: -8.2, width: 16.4, height: 16.4 }, art.roof);
  canvas.restore();
  canvas.drawRect({ x: x - 9, y: y - up, width: 18, height: up }, art.wall);
  const lit = smoothstep(0.6, 1, come);
  art.light.setAlphaf(lit);
  for (const side of [-1, 1]) {
    const pane = { x: x + 4.2 * side - 1.9, y: y - 0.72 * up, width: 3.8, height: 0.34 * up };
    canvas.drawRect(pane, art.pane);
    canvas.drawRect(pane, art.light);
  }
  drawSoft(canvas, x, y - 8, 34, 0.5 * lit, art.lamp);
  drawGlitter(canvas, art, x, y, 9, 34, 0.6 * lit);
}

function drawStars(canvas: SkCanvas, stars: Tints, horizon: number, sky: number, seconds: number) {
  'worklet';
  for (let n = 0; n < STARS; n++) {
    const [x, y] = [WIDTH * hash01(n), 8 + (horizon - 62) * hash01(n + 60) ** 0.9];
    const shines = sky * (0.45 + 0.4 * hash01(n + 9) + 0.15 * Math.sin(seconds * 1.3 + n));
    putTint(stars, 0, x, y, 0.45 + 0.9 * hash01(n + 30) ** 3, shines);
  }
  const { dots } = stars;
  drawDots(canvas, dots);
  dots.places.length = 0;
  dots.sprites.length = 0;
  if (dots.shades) dots.shades.length = 0;
}

/** Five lanterns on a cord: they come down, swing a little, and light up one after the other. */
function drawLanterns(canvas: SkCanvas, { horizon }: Place, come: number, seconds: number, art: Art) {
  'worklet';
  const top = horizon - 64 - 160 * (1 - smoothstep(0, 0.5, come));
  const cord = art.cordAt;
  for (let n = 0; n < cord.length; n++) {
    const share = n / (cord.length - 1);
    cord[n].x = -6 + 424 * share;
    cord[n].y = top + 96 * share * (1 - share);
  }
  canvas.drawPoints(PointMode.Polygon, cord, art.cord);
  for (let n = 0; n < 5; n++) {
    const share = (n + 0.6) / 5.2;
    const [lx, ly] = [-6 + 424 * share, top + 96 * share * (1 - share)];
    const lit = smoothstep(0.5 + 0.08 * n, 0.62 + 0.08 * n, come);
    canvas.save();
    canvas.translate(lx, ly);
    canvas.rotate(3 * Math.sin(0.9 * seconds + n), 0, 0);
    drawThing(canvas, art, 'lantern', 0, 0, 0.62);
    drawSoft(canvas, 0, 12, 13, 0.7 * lit, art.lamp);
    drawSoft(canvas, 0, 12, 42, 0.5 * lit, art.lamp);
    canvas.restore();
  }
}

/** What has joined the evening, behind the rail. */
function drawSights(canvas: SkCanvas, { place, sights, seconds: lived, phase, since }: World, art: Art) {
  'worklet';
  const seconds = place.still ? 0 : lived;
  const { horizon } = place;
  const night = phase === 'stands' ? 1 : phase === 'rises' ? smoothstep(1.4, RISES, since) : 0;
  const [, lanterns, boat, house, , stars] = sights;
  const sky = Math.max(night, stars);
  if (sky > 0) drawStars(canvas, art.stars, horizon, sky, seconds);
  if (house > 0.01) drawHouse(canvas, art, horizon + 1, house);
  if (boat > 0.01) {
    const x = lerp(-50, 176, 1 - (1 - boat) ** 2) + 3 * Math.sin(0.4 * seconds);
    const y = horizon + 40 + Math.sin(1.1 * seconds);
    drawSoft(canvas, x + 3, y + 3, 26, 0.24, art.shade);
    drawThing(canvas, art, 'boat', x, y, 0.66);
    drawSoft(canvas, x + 1, y - 17, 13, 0.75, art.lamp);
    drawGlitter(canvas, art, x + 2, y + 5, 8, 26, 0.5);
  }
  if (lanterns > 0.01) drawLanterns(canvas, place, lanterns, seconds, art);
}

/** They stand behind the table, which hides the rest of them. She is half as tall, and has a crate. */
function drawBear(canvas: SkCanvas, { place, phase, since }: World, bear: Bear, size: number, art: Art) {
  'worklet';
  const k = 0.93 * size;
  const [x, y] = [seenX(bear.x, FAR + 16), seenY(place, -10, FAR + 16)];
  const edge = seenY(place, 0, TABLE.long) - 1.5;
  canvas.save();
  canvas.clipRect({ x: -100, y: 0, width: WIDTH + 200, height: edge }, ClipOp.Intersect, false);
  const nod = 1.5 * bear.glad * Math.sin(since * 9);
  drawSoft(canvas, x + 14 * size, y - 40 * size, 74 * size, 0.2, art.shade);
  drawThing(canvas, art, 'bear', x, y + nod, k);
  const [ex, ey] = [x + 4.5 * size * bear.lookX, y - 88 * k + nod + 2.6 * size * bear.lookY];
  for (const side of [-1, 1]) {
    const at = ex + 10.5 * side * k;
    if (bear.glad > 0.5) {
      canvas.drawArc(oval(at, ey + size, 3.3 * size, 3.6 * size), 200, 140, false, art.smile);
    } else {
      canvas.drawOval(oval(at, ey, 2.3 * size, (bear.blink < 0 ? 0.5 : 2.9) * size), art.eye);
      if (bear.blink >= 0) canvas.drawCircle(at - 0.7 * size, ey - size, 0.8 * size, art.gleam);
    }
  }
  // The other paw holds the ball, or rests on the table.
  const paw = phase === 'waits' && size === 1 ? 27 : 8;
  drawThing(canvas, art, 'paw', x - 30 * size, seenY(place, paw, FAR) + 5, 0.72 * size);
  canvas.restore();
}

function drawTheirBat(canvas: SkCanvas, { place, phase, since }: World, bear: Bear, size: number, art: Art) {
  'worklet';
  const laid = phase === 'stands' ? 1 : phase === 'rises' ? smoothstep(0.9, 1.7, since) : 0;
  if (laid === 1) {
    // It lies on the table, and his paws on its edge.
    canvas.save();
    canvas.translate(seenX(size === 1 ? 36 : -34, TABLE.long - 44), seenY(place, 1, TABLE.long - 44));
    canvas.scale(size, 0.55 * size);
    drawSoft(canvas, 4, 7, 26, 0.4, art.shade);
    canvas.rotate(118, 0, 0);
    drawThing(canvas, art, 'white', 0, 0, 0.62);
    canvas.restore();
    drawThing(canvas, art, 'paw', seenX(bear.x, FAR) + 30 * size, seenY(place, 8, FAR) + 5, 0.72 * size);
    return;
  }
  const [x, y] = [seenX(bear.batX, FAR), seenY(place, bear.batY, FAR) - 9 * bear.push.at + 40 * laid];
  const shoulder = [seenX(bear.x, FAR + 16) + 26 * size, seenY(place, 43 * size - 10, FAR + 16)];
  const edge = seenY(place, 0, TABLE.long) - 1.5;
  const lean = clamp((x - shoulder[0]) * 0.9, -62, 62);
  const k = 0.56 * (size === 1 ? 1 : 0.72);
  const turn = (lean * Math.PI) / 180;
  // Where the grip is, which the paw holds.
  const [gx, gy] = [x - Math.sin(turn) * 45 * k, y + Math.cos(turn) * 45 * k];
  canvas.save();
  canvas.clipRect({ x: -100, y: 0, width: WIDTH + 200, height: edge + 3 }, ClipOp.Intersect, false);
  const thick = size === 1 ? 1 : 0.6;
  art.armShade.setStrokeWidth(16 * thick);
  art.arm.setStrokeWidth(15 * thick);
  art.armLight.setStrokeWidth(6.5 * thick);
  canvas.drawLine(shoulder[0] + 0.9, shoulder[1] + 1.2, gx + 0.9, gy + 1.2, art.armShade);
  canvas.drawLine(shoulder[0], shoulder[1], gx, gy, art.arm);
  canvas.drawLine(shoulder[0] - 2, shoulder[1] - 2.6, gx - 2, gy - 2.6, art.armLight);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(lean, 0, 0);
  canvas.scale(1 - 0.2 * Math.abs(bear.push.at), 1);
  drawThing(canvas, art, 'white', 0, 0, k);
  canvas.restore();
  drawThing(canvas, art, 'paw', gx, gy, 0.8 * thick);
  canvas.restore();
}

function drawNet(canvas: SkCanvas, { place, net, evening, up }: World, art: Art) {
  'worklet';
  const z = TABLE.long / 2;
  canvas.save();
  canvas.translate(WIDTH / 2, seenY(place, 0, z));
  canvas.skew(0.1 * net.at, 0);
  canvas.scale(1, up * (1 - 0.16 * Math.abs(net.at)));
  drawStill(canvas, evening === 'tall' ? art.tallNet : art.net, art.over);
  canvas.restore();
}

/** Small white balls tell where it has been, and the shadow how high it is. */
function drawBall(canvas: SkCanvas, { ball, flight, t, phase, place }: World, art: Art) {
  'worklet';
  const { spot, over } = art;
  if (phase === 'plays') {
    for (let n = 1; n <= 8; n++) {
      const then = (Math.floor(t / 0.07) - n + 1) * 0.07;
      if (then <= 0.02 || then > t - 0.03) continue;
      flyTo(spot, flight, Math.min(then, LASTS));
      art.chalk.setAlphaf(1 - 0.11 * n);
      canvas.drawCircle(seenX(spot.x, spot.z), seenY(place, spot.y, spot.z), (1.9 - 0.12 * n) * sizeAt(spot.z), art.chalk);
    }
  }
  const size = sizeAt(ball.z);
  const inside = Math.abs(ball.x) < TABLE.half && ball.z > -2 && ball.z < TABLE.long + 2;
  if (inside && ball.y > -1) {
    const soft = clamp(ball.y / 90, 0, 1);
    canvas.save();
    canvas.translate(seenX(ball.x + 0.22 * ball.y, ball.z), seenY(place, 0, ball.z));
    canvas.scale(1, 0.5);
    drawSoft(canvas, 0, 0, (8 + 8 * soft) * size, 0.85 - 0.45 * soft, art.shade);
    canvas.restore();
  }
  drawThing(canvas, art, 'ball', seenX(ball.x, ball.z), seenY(place, ball.y + 3, ball.z), (size * 5.4) / 16);
  over.setAlphaf(1);
}

/** The last ball flies out over the lake, slower and slower, and stays there as the moon. */
function drawMoon(canvas: SkCanvas, { flight, place, since, phase }: World, art: Art) {
  'worklet';
  const t = phase === 'stands' ? 1 : clamp(since / (RISES - 1.2), 0, 1);
  const ease = 1 - (1 - t) ** 3;
  const { from } = flight;
  const [x0, y0] = [seenX(from.x, from.z), seenY(place, from.y, from.z)];
  const [x1, y1] = [MOON.x, place.horizon - MOON.up];
  const [x, y] = [lerp(x0, x1, ease), lerp(y0, y1, ease) - 60 * Math.sin(Math.PI * ease)];
  // First it gets smaller, as all that flies away; then it is far larger than one thought.
  const radius = lerp(12, 6, smoothstep(0, 0.35, t)) + (MOON.radius - 6) * smoothstep(0.35, 1, t);
  const lit = smoothstep(0.4, 1, t);
  drawSoft(canvas, x, y, 130, 0.55 * lit, art.lamp);
  drawSoft(canvas, x, y, 50, 0.6 * lit, art.lamp);
  drawThing(canvas, art, 'ball', x, y, radius / 16);
  if (lit <= 0) return;
  for (let n = 0; n < 7; n++) {
    const down = place.horizon + 7 + 11 * n + 1.3 * n * n;
    const wide = 12 + 4.2 * n + 5 * Math.sin(since * 1.7 + 2 * n);
    if (down > art.rail - 8) continue;
    canvas.save();
    canvas.translate(MOON.x + 3 * Math.sin(n * 2.3), down);
    canvas.scale(wide, 2.6 + 0.3 * n);
    drawSoft(canvas, 0, 0, 1, 0.95 * lit, art.lamp);
    canvas.restore();
  }
}

function drawBat(canvas: SkCanvas, { bat, place, phase, since, seconds }: World, art: Art) {
  'worklet';
  const down = phase === 'stands' ? 1 : phase === 'rises' ? smoothstep(0.7, 1.9, since) : 0;
  // Wiping, it lies on the table under the hand.
  const { low } = bat;
  const flat = Math.max(low, down);
  const size = lerp(1, sizeAt(bat.z) / sizeAt(NEAR), low);
  const x = lerp(lerp(seenX(bat.x, NEAR), seenX(bat.x, bat.z), low), 128, down);
  const y = lerp(lerp(seenY(place, bat.y, NEAR) - 12 * bat.push.at, seenY(place, 2, bat.z), low), seenY(place, 1, 40), down);
  const lean = lerp(lerp((bat.turn.at * 180) / Math.PI, -8, low), -74, down);
  canvas.save();
  canvas.translate(x + 9, y + 15);
  canvas.scale(size, lerp(1, 0.5, flat) * size);
  drawSoft(canvas, 0, 0, 1.5 * BLADE, 0.4, art.shade);
  canvas.restore();
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, lerp(1, 0.62, flat) * size);
  canvas.rotate(lean, 0, 0);
  // Where an arm ends, the bat still stretches towards the finger, and trembles.
  const strain = Math.max(0, bat.y - ARM) / 12;
  if (!place.still) canvas.rotate(2.4 * strain * Math.sin(seconds * 46), 0, 0);
  canvas.scale(1 - 0.25 * Math.min(1, Math.abs(bat.turn.at)) - 0.06 * strain, 1 + 0.04 * bat.push.at + 0.13 * strain);
  drawThing(canvas, art, 'red', 0, 0, 1);
  canvas.restore();
}

/** Rain that has stayed: the sky is in it. */
function drawPuddles(canvas: SkCanvas, { puddles, place }: World, art: Art) {
  'worklet';
  for (const { x, z, size, wet } of puddles) {
    if (wet === 0) continue;
    const radius = size * Math.sqrt(wet) * sizeAt(z);
    canvas.save();
    canvas.translate(seenX(x, z), seenY(place, 0, z));
    canvas.scale(radius, radius * 0.5);
    art.over.setAlphaf(Math.min(1, 0.3 + wet));
    drawStill(canvas, art.puddle, art.over);
    canvas.restore();
  }
  art.over.setAlphaf(1);
}

export function drawWorld(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { place, ball, phase, since, sights, seconds, bear, cub, folded } = world;
  const ends = phase === 'rises' || phase === 'stands';
  const night = phase === 'stands' ? 1 : phase === 'rises' ? smoothstep(1, RISES - 0.6, since) : 0;
  drawStill(canvas, art.scenery, art.over);
  // With each thing that joins, it gets a little later.
  let late = 0;
  for (const come of sights) late += come / sights.length;
  const share = Math.max(0.5 * late, night);
  if (share > 0) {
    art.over.setAlphaf(share);
    drawStill(canvas, art.later, art.over);
    art.over.setAlphaf(1);
  }
  canvas.save();
  canvas.translate(place.left, 0);
  canvas.scale(place.scale, place.scale);
  drawSights(canvas, world, art);
  if (ends) drawMoon(canvas, world, art);
  drawBird(canvas, art, 0, sights[0], 52, art.rail - 3, -60, seconds);
  drawBird(canvas, art, 3, sights[4], 82, art.rail - 3, 460, seconds);
  if (cub) drawBear(canvas, world, cub, CUB, art);
  drawBear(canvas, world, bear, 1, art);
  if (folded > 0) {
    canvas.save();
    canvas.clipRect({ x: -200, y: 0, width: WIDTH + 400, height: seenY(place, 0, TABLE.long / 2) }, ClipOp.Intersect, false);
    drawStill(canvas, art.table, art.over);
    canvas.restore();
  } else {
    drawStill(canvas, art.table, art.over);
    drawPuddles(canvas, world, art);
  }
  if (cub) drawTheirBat(canvas, world, cub, CUB, art);
  drawTheirBat(canvas, world, bear, 1, art);
  const beyond = ball.z > TABLE.long / 2;
  if (!ends && beyond) drawBall(canvas, world, art);
  drawNet(canvas, world, art);
  if (folded > 0) drawFolded(canvas, place, folded, art.board);
  if (!ends && !beyond && ball.z > NEAR - 1) drawBall(canvas, world, art);
  drawBat(canvas, world, art);
  if (!ends && ball.z <= NEAR - 1) drawBall(canvas, world, art);
  canvas.restore();
}
