import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkRuntimeEffect,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { CULPRIT, CULPRITS } from './culprits';
import { BALL, type Mood, moodOf, type Place, REACH, SPOKES, type World } from './foam';
import { PLATE } from './looks';
import { bulges, give } from './matter';
import { BALL_SHADER, HOLLOWS } from './shader';
import { signOf } from './signs';
import { alive, faceOf, floorOf } from './sim';

const RINGS = [0.3, 0.56, 0.78, 0.92, 1, 1.05] as const;

export type BallArt = {
  wall: Still;
  plate: Still;
  shade: Still;
  effect: SkRuntimeEffect;
  skin: SkPaint;
  dish: SkPaint;
  paint: SkPaint;
  /** What he throws on the plate: red at first, then gold. */
  warm: SkPaint;
  puff: SkPaint;
  night: SkPaint;
  moon: SkPaint;
  star: Soft;
  thread: SkPaint;
  wing: Still;
  culprits: Record<Mood, Still>;
  moth: SkPaint;
  at: SkPoint[];
  triangles: number[];
  lit: number;
  pixels: number;
};

const ROOMS = {
  light: { wall: ['#B7DCEC', '#9CC7DC', '#7DABC4'], pane: '#FFFFFF', shine: 0.3, shade: '#12304A', dish: [1, 1, 1] },
  dark: { wall: ['#25425A', '#182F44', '#0E1E2E'], pane: '#B5DCF5', shine: 0.07, shade: '#030A12', dish: [0.46, 0.5, 0.56] },
} as const;

function paintWall({ width, height }: PlayArea, { x, y, scale }: Place, dark: boolean) {
  const room = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, 0.12);
      drawGlow(canvas, [x - 70 * scale, y + 60 * scale], 340 * scale, room.pane, 0.8 * room.shine);
    },
    0.5,
  );
}

/** Half of a moth, grey as dust, with the light on it. */
function paintWing(canvas: SkCanvas) {
  const light = across(
    [0, -16],
    [20, 8],
    [
      [0, '#F6E6BE'],
      [0.6, '#D9BC8C'],
      [1, '#A98A63'],
    ],
  );
  for (const wing of ['M0 0 C2 8 9 13 14 10 C18 7 12 0 0 -1Z', 'M0 1 C1 -10 12 -19 21 -17 C25 -13 19 -1 0 1Z']) {
    canvas.drawPath(shape(wing), light);
    canvas.drawPath(shape(wing), line('#8A6A48', 0.7, 0.55));
  }
  canvas.drawCircle(14.5, -10.5, 2.1, fill('#7A5A3E', 0.8));
  canvas.drawCircle(14, -11, 0.8, fill('#FFF3D2', 0.9));
}

/** A net over the ball: its middle, and rings around it. */
function newNet() {
  const at: SkPoint[] = [{ x: 0, y: 0 }];
  const triangles: number[] = [];
  RINGS.forEach((ring, k) => {
    for (let i = 0; i < SPOKES; i++) {
      const turn = (2 * Math.PI * i) / SPOKES;
      at.push({ x: ring * Math.cos(turn), y: ring * Math.sin(turn) });
      const next = (i + 1) % SPOKES;
      const here = 1 + k * SPOKES;
      const inner = here - SPOKES;
      if (k === 0) triangles.push(0, here + i, here + next);
      else triangles.push(inner + i, here + i, here + next, inner + i, here + next, inner + next);
    }
  });
  return { at, triangles };
}

export async function paintBall(place: Place, { dark, area, pixelRatio }: Looks): Promise<BallArt> {
  const plate = await loadImage(artPictures['stress-ball-plate']);
  const { shade, dish: share } = ROOMS[dark ? 'dark' : 'light'];
  const dish = newPaint();
  dish.setColorFilter(colourShare(share[0], share[1], share[2]));
  return {
    wall: paintWall(area, place, dark),
    plate: stillOf(plate, [-PLATE.x, -PLATE.y, PLATE.width, PLATE.height]),
    shade: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 1, softLight(shade)), 48),
    effect: compile(BALL_SHADER),
    skin: newPaint(),
    dish,
    paint: newPaint(),
    warm: softLight(dark ? '#E58A2E' : '#FFB14A'),
    puff: softLight(dark ? '#FFC9A8' : '#FFFFFF'),
    night: fill('#0A1A30'),
    moon: softLight('#FFD98A'),
    star: newSoft('#FFF0C8', 32),
    thread: line('#FFF0C8', 1.3),
    culprits: {
      hot: paintStill(CULPRIT, CULPRITS.hot, 4),
      hiccups: paintStill(CULPRIT, CULPRITS.hiccups, 4),
      knots: paintStill(CULPRIT, CULPRITS.knots, 4),
      awake: paintStill(CULPRIT, CULPRITS.awake, 4),
    },
    wing: paintStill([-1, -20, 26, 34], paintWing, 4),
    moth: fill('#6B4E36'),
    ...newNet(),
    lit: dark ? 0.25 : 1,
    pixels: pixelRatio,
  };
}

export function freeBall({ wall, plate, shade, star, wing, culprits, effect }: BallArt) {
  'worklet';
  for (const { image } of [wall, plate, shade, star.spot, wing, culprits.hot, culprits.hiccups, culprits.knots, culprits.awake])
    image.dispose();
  effect.dispose();
}

/** Where a finger closes an eye of his: in the ball's own points. */
const EYE = { x: 29, y: 11, near: 34 };

/** From tight and red through orange to soft and yellow: bright, middle and deep. */
const HEAT = [
  [1.0, 0.85, 0.44, 0.98, 0.73, 0.25, 0.76, 0.47, 0.13],
  [1.0, 0.71, 0.27, 0.94, 0.55, 0.13, 0.62, 0.29, 0.06],
  [0.96, 0.42, 0.3, 0.85, 0.23, 0.17, 0.5, 0.08, 0.09],
] as const;

function drawShade(canvas: SkCanvas, { shade, paint }: BallArt, x: number, y: number, wide: number, high: number, strength: number) {
  'worklet';
  paint.setAlphaf(Math.min(1, strength));
  const place = { x: x - wide, y: y - high, width: 2 * wide, height: 2 * high };
  canvas.drawImageRectOptions(shade.image, shade.whole, place, FilterMode.Linear, MipmapMode.None, paint);
}

/** Where each corner of the net is now. */
function spanNet(world: World) {
  'worklet';
  const out = bulges(world);
  const { dents, tint: heat, breath, sleep, squash } = world;
  const soft = 1 - heat;
  const breathing = Math.sin(breath) * (0.006 + 0.012 * sleep) * alive(world);
  const floor = floorOf(heat);
  const wide = 1 + 0.035 * soft + 0.02 * sleep - 0.3 * breathing + 0.22 * squash.at;
  const high = 1 - 0.045 * soft - 0.045 * sleep + breathing - 0.36 * squash.at;
  const settled = (x: number, y: number) => {
    // it sits on the plate, and is flat there
    const ground = floor - 40 - 0.0013 * x * x;
    const from = floor + (y - floor) * high;
    const under = from - ground;
    return under > 0 ? ground + (58 * under) / (58 + under) : from;
  };
  const at = { x: 0, y: 0 };
  give(dents, 0, 0, at);
  const net = [{ x: at.x * wide, y: settled(at.x, at.y) }];
  let lowest = 0;
  for (const ring of RINGS) {
    for (let i = 0; i < SPOKES; i++) {
      const turn = (2 * Math.PI * i) / SPOKES;
      const cos = Math.cos(turn);
      const sin = Math.sin(turn);
      give(dents, ring * BALL.x * cos, ring * BALL.y * sin, at);
      const x = (at.x + out[i] * cos * ring * ring) * wide;
      const y = settled(x, at.y + out[i] * sin * ring * ring);
      if (ring === 1 && y > lowest) lowest = y;
      net.push({ x, y });
    }
  }
  // however he is pushed, he lies on the plate
  const down = settled(0, BALL.y) - lowest;
  for (const point of net) {
    point.x += world.sway.at * (floor - point.y);
    point.y += down - world.high;
  }
  return net;
}

/**
 * Each squeeze of the day, over the place where it was. They come out one after the other; and before the moth comes, they join into what
 * was to blame.
 */
function drawStars(canvas: SkCanvas, world: World, area: PlayArea, art: BallArt) {
  'worklet';
  const { stars, sleep, breath, place, moth, still, round } = world;
  const wide = area.width / place.scale - 24;
  const high = place.sky - 60;
  const shines = alive(world);
  const { points, ways } = signOf(round);
  const size = Math.min(0.8 * high, 190);
  const middle = -BALL.y - 44 - 0.5 * high;
  const gathered = still ? 1 : smoothstep(-6.4, -3.2, moth);
  const joined = smoothstep(-3.6, -0.6, moth);
  for (const way of ways) {
    for (let i = 1; i < way.length && joined > 0; i++) {
      const [fromX, fromY] = points[way[i - 1]];
      const [toX, toY] = points[way[i]];
      const part = clamp(joined * way.length - i + 1, 0, 1);
      art.thread.setAlphaf(0.42 * part);
      canvas.drawLine(
        size * fromX,
        middle + size * fromY,
        size * lerp(fromX, toX, part),
        middle + size * lerp(fromY, toY, part),
        art.thread,
      );
    }
  }
  for (let i = 0; i < Math.max(stars.length, points.length); i++) {
    // where a short day left too few, the sky has some of its own
    const [x, y, bright] = stars[i] ?? [0.5, 0.5, 0.25];
    const out = stars[i] ? smoothstep(0, 0.25, sleep - 0.4 - (0.35 * i) / stars.length) : joined;
    if (out <= 0) continue;
    const flickers = 1 - 0.3 * shines * (0.5 + 0.5 * Math.sin(1.9 * breath + 2.4 * i));
    const home = points[i];
    const near = !home ? 0 : stars[i] ? gathered : 1;
    const px = lerp((x - 0.5) * wide, size * (home?.[0] ?? 0), near);
    const py = lerp(-BALL.y - 44 - y * high, middle + size * (home?.[1] ?? 0), near);
    drawSoft(canvas, px, py, 9 + 13 * bright, 0.34 * out * flickers, art.star);
    drawSoft(canvas, px, py, 2.2 + 2.6 * bright, out * flickers, art.star);
  }
}

/** It flutters in loops round his light, and sits down on his head. */
function drawMoth(canvas: SkCanvas, world: World, top: number, art: BallArt) {
  'worklet';
  const { moth, away } = world;
  const x = 34 + away * 150 * Math.sin(0.9 * moth + 2.2);
  const y = top + 3 - away * (86 + 62 * Math.cos(1.9 * moth));
  const flies = away > 0.04;
  const open = flies ? 0.25 + 0.75 * Math.abs(Math.sin(17 * moth)) : 0.82 + 0.16 * Math.sin(1.1 * moth) * alive(world);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(flies ? 22 * Math.cos(0.9 * moth + 2.2) : 14, 0, 0);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(0.82 * side * open, 0.82);
    drawStill(canvas, art.wing, art.paint);
    canvas.restore();
  }
  canvas.drawOval({ x: -1.7, y: -6, width: 3.4, height: 13 }, art.moth);
  canvas.restore();
}

export function drawBall(canvas: SkCanvas, world: World, area: PlayArea, art: BallArt) {
  'worklet';
  const { place } = world;
  const { wall, plate, paint, dish, warm, puff, night, moon } = art;
  const { tint: heat, sleep, dents, puffs } = world;
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, paint);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  canvas.save();
  canvas.translate(0, floorOf(heat) - 2);
  drawStill(canvas, plate, dish);
  canvas.restore();

  const net = spanNet(world);
  let left = 0;
  let right = 0;
  let top = 0;
  for (const { x, y } of net) {
    if (x < left) left = x;
    if (x > right) right = x;
    if (y < top) top = y;
  }
  const middle = (left + right) / 2;
  const half = (right - left) / 2;
  const floor = floorOf(heat);
  drawShade(canvas, art, middle + 40, floor + 6, 1.42 * half, 66, 0.62);
  // the glaze mirrors him
  canvas.save();
  canvas.translate(0, floor + 2);
  canvas.scale(1, 0.34);
  drawLight(canvas, middle - 10, 0, 1.15 * half, 0.34 + 0.3 * sleep, warm);
  canvas.restore();
  drawShade(canvas, art, middle + 5, floor - 19, (1.04 - 0.003 * world.high) * half, 27, 1 - 0.008 * Math.min(90, world.high));

  if (world.round > 0) {
    // on his first morning nothing is to blame
    drawShade(canvas, art, 113, floor + 33, 36, 15, 0.7);
    drawStamp(canvas, art.culprits[moodOf(world.round)], 104, floor + 32, 1.2, dish);
  }

  // asleep, he is the only light in the room
  if (sleep > 0) {
    canvas.restore();
    night.setAlphaf((art.lit < 1 ? 0.6 : 0.8) * sleep);
    canvas.drawRect({ x: 0, y: 0, width: area.width, height: area.height }, night);
    canvas.save();
    canvas.translate(place.x, place.y);
    canvas.scale(place.scale, place.scale);
    const breathing = 1 + 0.05 * Math.sin(world.breath);
    drawLight(canvas, 0, -6, 400 * breathing, 0.42 * sleep, moon);
    canvas.save();
    canvas.translate(0, floor + 20);
    canvas.scale(1, 0.34);
    drawLight(canvas, 0, 0, 250 * breathing, 0.62 * sleep, moon);
    canvas.restore();
    drawStars(canvas, world, area, art);
  }

  // heat leaves him, behind his head
  for (const { x, y, age, size } of puffs) {
    const strength = 0.2 * smoothstep(0, 0.6, age) * smoothstep(2.4, 0.9, age);
    canvas.save();
    canvas.translate(x, y - 0.8 * size);
    canvas.rotate(16 * Math.sin(1.7 * age + size), 0, 0);
    canvas.scale(0.62 + 0.2 * age, 1.7);
    drawLight(canvas, 0, 0, 1.3 * size, strength, puff);
    drawLight(canvas, 0.3 * size, -0.7 * size, size, 0.8 * strength, puff);
    canvas.restore();
  }

  const values: number[] = [];
  let count = 0;
  const add = (x: number, y: number, wide: number, deep: number) => {
    if (count >= HOLLOWS) return;
    values.push(x / BALL.y, y / BALL.y, wide / BALL.y, deep);
    count++;
  };
  for (const { x, y, depth } of dents) add(x, y, 0.74 * REACH, 0.7 * depth);
  for (const { x, y, size } of world.knots) add(x, y, 25 + 4 * size, -0.42 * size);
  // between two fingers that come closer the foam bulges
  for (let a = 0; a < dents.length; a++) {
    for (let b = a + 1; b < dents.length; b++) {
      const [one, two] = [dents[a], dents[b]];
      const dx = two.x - one.x;
      const dy = two.y - one.y;
      const far = Math.sqrt(dx * dx + dy * dy) + 1;
      const closer = -((two.asideX - one.asideX) * dx + (two.asideY - one.asideY) * dy) / far;
      if (closer > 6 && count < 5) add(one.x + dx / 2, one.y + dy / 2, 0.3 * far + 14, -0.003 * Math.min(70, closer));
    }
  }
  while (values.length < 4 * HOLLOWS) values.push(0);
  const face = faceOf(world);
  const winks = [0, 0];
  for (const { x, y, depth } of dents) {
    for (const side of [0, 1]) {
      const far = (x - EYE.x * (2 * side - 1)) ** 2 + (y - EYE.y) ** 2;
      if (far < EYE.near ** 2) winks[side] = Math.min(1, Math.max(winks[side], 3 * depth));
    }
  }
  const { ember } = world;
  const flickers = 1 - 0.14 * alive(world) * (1 + Math.sin(2.6 * world.breath));
  values.push(
    count,
    ember.x / BALL.y,
    ember.y / BALL.y,
    ember.glow * flickers,
    ember.twin.glow * flickers,
    face.smile,
    face.pout,
    face.wide,
    face.eyes,
    winks[0],
    winks[1],
    world.gaze.x,
    world.gaze.y,
  );
  const from = heat > 0.5 ? HEAT[1] : HEAT[0];
  const to = heat > 0.5 ? HEAT[2] : HEAT[1];
  const part = heat > 0.5 ? 2 * heat - 1 : 2 * heat;
  for (let i = 0; i < 9; i++) values.push(lerp(from[i], to[i], smoothstep(0, 1, part)));
  values.push(1 / (BALL.y * place.scale * art.pixels), art.lit, sleep);
  const look = art.effect.makeShader(values);
  const form = Skia.MakeVertices(VertexMode.Triangles, net, art.at, undefined, art.triangles);
  art.skin.setShader(look);
  canvas.drawVertices(form, BlendMode.Dst, art.skin);
  art.skin.setShader(null);
  look.dispose();
  form.dispose();

  if (sleep >= 1 && world.moth >= 0) drawMoth(canvas, world, top, art);
  canvas.restore();
}
