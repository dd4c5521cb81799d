import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint, type SkPath, type SkRuntimeEffect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, shape, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { areNeighbours, submarineOf } from './houses';
import { BUTTON, COS, type Lamp, type Place } from './lamp';
import { GLASS, LEAN, SHOWN } from './looks';
import { WAX_SHADER } from './shader';
import { discsOf, poolOf } from './wax';

const ROOMS = {
  light: { wall: ['#C9A9D6', '#B08CC3', '#9473AC'], air: [0.66, 0.5, 0.74], share: [1.3, 1.34, 1.3], day: 1, own: 0.62 },
  dark: { wall: ['#4A3160', '#372449', '#241731'], air: [0.2, 0.125, 0.26], share: [0.52, 0.45, 0.55], day: 0.42, own: 1 },
} as const;

export type LampArt = {
  wall: Still;
  /** The lamp's light on the wall. */
  halo: Still;
  body: Still;
  glow: Still;
  /** Of each kind of house. */
  walls: Still[];
  panes: Still[];
  submarine: Still;
  lantern: Still;
  button: Still;
  shine: Soft;
  over: SkPaint;
  bulb: SkPaint;
  string: SkPaint;
  bubble: SkPaint;
  glass: SkPath;
  effect: SkRuntimeEffect;
  wax: SkPaint;
  plain: SkPaint;
  tinted: SkPaint;
  added: SkPaint;
  /** Of the screen, a point. */
  pixels: number;
  mode: (typeof ROOMS)['light'] | (typeof ROOMS)['dark'];
};

function glassPath(): SkPath {
  const { foot, top, high } = GLASS;
  const lid = -high * COS;
  const round = foot * LEAN + 7;
  return Skia.PathBuilder.Make()
    .moveTo(-top, lid)
    .lineTo(-foot - 1, -6)
    .cubicTo(-foot - 1, 7, -0.62 * foot, round, 0, round)
    .cubicTo(0.62 * foot, round, foot + 1, 7, foot + 1, -6)
    .lineTo(top, lid)
    .close()
    .detach();
}

/** How many of the lamp's points one of a house's own takes. */
const HOUSE = 1.25;

/** Somebody's house, as high as a thumbnail: its walls, and its windows when they are lit. */
const HOUSES = [
  { walls: 'M-9 0 L-9 -11 L0 -19 L9 -11 L9 0Z M4 -15 L4 -21 L7 -21 L7 -12Z', panes: 'M-5 -3 L-5 -9 L-1 -9 L-1 -3Z M2 0 L2 -8 L6 -8 L6 0Z' },
  {
    walls: 'M-6 0 L-6 -17 L-8 -17 L0 -28 L8 -17 L6 -17 L6 0Z',
    panes: 'M-2.4 -10 L-2.4 -15 A2.4 2.4 0 0 1 2.4 -15 L2.4 -10Z M-2 0 L-2 -6 L2 -6 L2 0Z',
  },
  {
    walls: 'M-11 0 L-11 -9 L-8 -15 L8 -15 L11 -9 L11 0Z M-7 -14 L-7 -20 L-4 -20 L-4 -14Z',
    panes: 'M-8 -2 L-8 -7 L-4 -7 L-4 -2Z M-2 0 L-2 -7 L2 -7 L2 0Z M4 -2 L4 -7 L8 -7 L8 -2Z',
  },
] as const;

const house = (svg: string, inks: readonly [string, string]) =>
  paintStill([-13, -30, 26, 32], (canvas) => canvas.drawPath(shape(svg), across([-9, -24], [9, 0], evenly(inks))), 5);

/** A brushed button in a dark ring, with a drop of glass that glows when it is in. */
function paintButton(canvas: SkCanvas) {
  const { radius: r } = BUTTON;
  canvas.drawCircle(0, 0, r + 4, across([-r, -r], [r, r], evenly(['#5B4A5C', '#EADFE6'])));
  canvas.drawCircle(0, 0, r + 2.2, fill('#2C1F33'));
  canvas.drawCircle(0, 0, r, across([-0.7 * r, -r], [0.7 * r, r], evenly(['#FBF3F4', '#B9A8B4', '#8C7A8C'])));
  canvas.drawCircle(0, 0, 0.82 * r, across([-0.7 * r, -r], [0.7 * r, r], evenly(['#A594A3', '#C9BAC5', '#EFE5EA'])));
  canvas.drawCircle(0, 0, 4.6, fill('#3A2430'));
}

/** No longer than a house: a brass tube with two windows. It sails to the right. */
function paintSubmarine(canvas: SkCanvas) {
  const brass = across([0, -7], [0, 8], evenly(['#FFE2A0', '#D99A45', '#7E4A2C']));
  canvas.drawPath(shape('M-14 -5 L-10 -1 L-10 1 L-14 5 L-16 5 L-16 -5Z'), brass);
  canvas.drawPath(shape('M-2 -6 L-2 -11 L5 -11 L5 -6Z M2 -11 L2 -15 L6 -15 L6 -13.6 L3.4 -13.6 L3.4 -11Z'), brass);
  canvas.drawPath(shape('M-12 0 C-12 -8 12 -9 14 0 C12 8 -12 8 -12 0Z'), brass);
  for (const x of [-3, 5]) {
    canvas.drawCircle(x, -0.5, 2.7, fill('#6B3F2A'));
    canvas.drawCircle(x, -0.5, 1.9, fill('#FFF3C4'));
  }
}

/** Paper with a light in it. */
function paintLantern(canvas: SkCanvas) {
  canvas.drawPath(
    shape('M-4.6 0 C-4.6 -7 4.6 -7 4.6 0 C4.6 6 2.6 7 2.6 7 L-2.6 7 C-2.6 7 -4.6 6 -4.6 0Z'),
    across([-2, -6], [2, 7], evenly(['#FFC56B', '#FFE9A6', '#F79A45'])),
  );
  canvas.drawPath(shape('M-3 6.4 L3 6.4 L3 8 L-3 8Z M-1.6 -6 L1.6 -6 L1.6 -4.6 L-1.6 -4.6Z'), fill('#4A2E58'));
}

export async function paintLamp(place: Place, { dark, area: { width, height }, pixelRatio: pixels }: Looks): Promise<LampArt> {
  const [room, own] = await Promise.all([loadImage(artPictures['lava-lamp-room']), loadImage(artPictures['lava-lamp-glow'])]);
  const box = [SHOWN.x, SHOWN.y, SHOWN.width, SHOWN.height] as const;
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const { x, y, scale } = place;
  const tinted = newPaint();
  tinted.setColorFilter(colourShare(mode.share[0], mode.share[1], mode.share[2]));
  return {
    wall: paintStill([0, 0, width, height], (canvas) => canvas.drawPaint(across([0, 0], [0.7 * width, height], evenly(mode.wall))), 0.5),
    halo: paintStill(
      [0, 0, width, height],
      (canvas) =>
        canvas.drawPaint(
          around([x, y - 300 * scale], 430 * scale, [
            [0, '#F2684A', 0.66],
            [0.25, '#E65A4C', 0.42],
            [0.5, '#C9404F', 0.2],
            [0.75, '#A32F55', 0.07],
            [1, '#8A2A58', 0],
          ]),
        ),
      0.5,
    ),
    body: stillOf(room, box),
    glow: stillOf(own, box),
    walls: HOUSES.map(({ walls }) => house(walls, ['#5A3A66', '#2B1838'])),
    panes: HOUSES.map(({ panes }) => house(panes, ['#FFF0B8', '#FFC862'])),
    submarine: paintStill([-18, -17, 36, 28], paintSubmarine, 5),
    lantern: paintStill([-6, -8, 12, 18], paintLantern, 5),
    button: paintStill([-24, -24, 48, 48], paintButton, 4),
    shine: newSoft('#FFC46A', 32, BlendMode.Plus),
    over: newPaint(),
    bulb: fill('#FFE9A8'),
    string: line('#3A2348', 0.9, 0.8),
    bubble: line('#FFE3D0', 0.8, 0.7),
    glass: glassPath(),
    effect: compile(WAX_SHADER),
    wax: newPaint(),
    plain: unsmoothed(),
    tinted,
    added: unsmoothed(BlendMode.Plus),
    pixels,
    mode,
  };
}

export function freeLamp({ wall, halo, body, glow, walls, panes, submarine, lantern, button, shine, effect }: LampArt) {
  'worklet';
  for (const { image } of [wall, halo, body, glow, ...walls, ...panes, submarine, lantern, button, shine.spot]) image.dispose();
  effect.dispose();
}

/** How bright a window is: when the lamp is out they go to bed one after the other, and the first one reads on. */
function windowOf({ lit, light, houses }: Lamp, n: number) {
  'worklet';
  return lit || n === 0 ? 1 : smoothstep(0, 0.03, light - 0.02 - (0.28 * n) / houses.length);
}

function drawHouses(canvas: SkCanvas, lamp: Lamp, art: LampArt) {
  'worklet';
  const { houses, time, still, warm } = lamp;
  for (const one of houses) {
    for (const other of houses) {
      if (!areNeighbours(one, other, houses)) continue;
      // a string of lights, from roof to roof
      let [x, y] = [one.x, -one.y - 18];
      for (let n = 1; n <= 4; n++) {
        const t = n / 4;
        const [nextX, nextY] = [lerp(one.x, other.x, t), lerp(-one.y, -other.y, t) - 18 + 22 * t * (1 - t)];
        canvas.drawLine(x, y, nextX, nextY, art.string);
        [x, y] = [nextX, nextY];
        if (n === 4) continue;
        drawSoft(canvas, x, y + 1.5, 6, 0.6, art.shine);
        canvas.drawCircle(x, y + 1.5, 1.5, art.bulb);
      }
    }
  }
  for (let n = 0; n < houses.length; n++) {
    const { x, y, out } = houses[n];
    const kind = n % art.walls.length;
    const light = out * windowOf(lamp, n);
    const sway = still ? 0 : 2.4 * Math.sin(0.8 * time + 2 * n) * warm;
    art.over.setAlphaf(1);
    drawStamp(canvas, art.walls[kind], x, -y + 2, HOUSE * (0.3 + 0.7 * out), art.over, sway);
    art.over.setAlphaf(light);
    drawStamp(canvas, art.panes[kind], x, -y + 2, HOUSE * (0.3 + 0.7 * out), art.over, sway);
    drawSoft(canvas, x, -y - 5, 20, 0.4 * light, art.shine);
    if (still || warm < 0.3 || out < 0.9) continue;
    // they live in a liquid: their chimneys give off bubbles
    for (const late of [0, 0.47]) {
      const rises = (time / 5 + 0.31 * n + late) % 1;
      const up = y + 24 + 95 * rises;
      if (up > GLASS.high - 30) continue;
      art.bubble.setAlphaf(0.6 * warm * smoothstep(0, 0.1, rises) * smoothstep(1, 0.6, rises));
      canvas.drawCircle(x + 5 + 3 * Math.sin(9 * rises + n), -up, 1.2 + 1.6 * rises, art.bubble);
    }
  }
}

function drawLanterns(canvas: SkCanvas, { lanterns, time, still, warm, light }: Lamp, art: LampArt) {
  'worklet';
  for (let n = 0; n < lanterns.length; n++) {
    const { x, y, bright } = lanterns[n];
    // in the dark they are all the stars there are
    drawSoft(canvas, x, -y, lerp(26, 17, light), lerp(0.7, 0.45, light) * art.mode.own * bright, art.shine);
    art.over.setAlphaf(bright);
    drawStamp(canvas, art.lantern, x, -y, 0.95, art.over, still ? 0 : 5 * Math.sin(0.9 * time + 1.7 * n) * warm);
  }
}

export function drawLamp(canvas: SkCanvas, lamp: Lamp, _area: unknown, art: LampArt) {
  'worklet';
  const { place } = lamp;
  const { mode, added, wax } = art;
  // As it fades, it turns to embers before it goes out.
  const light = lamp.light * (0.72 + 0.28 * lamp.warm);
  drawStill(canvas, art.wall, art.plain);
  added.setAlphaf(mode.own * 0.8 * light);
  drawStill(canvas, art.halo, added);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);

  const pool = poolOf(lamp);
  let warmX = 0;
  let warmY = -300;
  let warmth = 0;
  for (const { x, y, since } of lamp.fingers) {
    if (warmth > 0) continue;
    warmX = x;
    warmY = y;
    warmth = 0.35 + 0.65 * smoothstep(0, 1.2, since);
  }
  const behind = 0.2 * light * mode.own;
  const look = art.effect.makeShader([
    ...discsOf(lamp),
    pool,
    lamp.lean,
    lamp.rise,
    1 - smoothstep(0.05, 0.5, lamp.warm),
    light,
    mode.day,
    warmX,
    warmY,
    warmth,
    mode.air[0] + behind,
    mode.air[1] + 0.3 * behind,
    mode.air[2] + 0.2 * behind,
    lamp.time,
    place.scale * art.pixels,
  ]);
  canvas.save();
  canvas.translate(0, -GLASS.floor * COS);
  wax.setShader(look);
  canvas.drawPath(art.glass, wax);
  wax.setShader(null);
  look.dispose();
  canvas.clipPath(art.glass, ClipOp.Intersect, true);
  drawHouses(canvas, lamp, art);
  drawLanterns(canvas, lamp, art);
  if (lamp.post >= 0 && lamp.houses.length > 0) {
    const { x, y } = submarineOf(lamp);
    art.over.setAlphaf(1);
    drawSoft(canvas, x + 22, -y + 2, 16, 0.5, art.shine);
    drawStamp(canvas, art.submarine, x, -y, 0.8, art.over, lamp.still ? 0 : 3 * Math.sin(1.1 * lamp.time + 1));
  }
  canvas.restore();

  drawStill(canvas, art.body, art.tinted);
  added.setAlphaf(mode.own * light);
  drawStill(canvas, art.glow, added);

  art.tinted.setAlphaf(1);
  drawStamp(canvas, art.button, BUTTON.x, BUTTON.y + 0.6 * lamp.pressed, 1 - 0.05 * lamp.pressed, art.tinted);
  // off, it still glimmers: somebody has to find it in the dark
  const shimmers = lamp.evenings === 0 && !lamp.still ? 0.25 + 0.2 * Math.sin(2.2 * lamp.time) : 0.2;
  drawSoft(canvas, BUTTON.x, BUTTON.y, 13, lerp(shimmers, 0.9, lamp.pressed), art.shine);
  canvas.restore();
}
