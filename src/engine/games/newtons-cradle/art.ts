import { type SkCanvas, type SkColorFilter, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, channels, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { newTints, type Tints } from '../../shared/atlas/tints';
import { BIRD, cutBirds } from '../../shared/birds/sheet';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { MOST, type Place } from './cradle';
import { BALL, BALLS, PICTURE } from './looks';
import { paintThings, type Things } from './things';

export type CradleArt = {
  wall: Still;
  step: Still;
  shadow: Still;
  back: Still;
  front: Still;
  /** The same from the left post to the middle, and what goes on and on from there. */
  endless: { back: Still[]; front: Still[] };
  things: Things;
  birds: SkImage;
  /** One on the rail: awake, eyes shut, singing. */
  chick: Still[];
  balls: Tints;
  shades: Tints;
  strings: SkPaint;
  flash: Soft;
  /** Of a lamp. */
  glow: Soft;
  plain: SkPaint;
  night: SkPaint;
  /** What the air leaves of the colours, the farther a row stands. */
  airs: SkColorFilter[];
};

const ROOMS = {
  light: {
    wall: ['#D6D3EE', '#C3BEDF', '#A9A3CB'],
    top: ['#D3CFEC', '#C4BFE2'],
    front: ['#B7B1DA', '#A7A0CD', '#958DBD'],
    edge: 0.55,
    shade: '#3A3260',
    air: '#BDB8DB',
    haze: 0.055,
    pane: '#FFFFFF',
    shine: 0.2,
  },
  dark: {
    wall: ['#34314F', '#232038', '#141223'],
    top: ['#544F7B', '#464168'],
    front: ['#3D3960', '#2F2B4B', '#211E36'],
    edge: 0.22,
    shade: '#07060F',
    air: '#1B182C',
    haze: 0.06,
    pane: '#B9B4F0',
    shine: 0.05,
  },
};

/** Leaves less of a colour and puts the room's in its place. */
function airOf(ink: string, share: number) {
  const [r, g, b] = channels(ink).map((channel) => (share * channel) / 255);
  const left = 1 - share;
  return Skia.ColorFilter.MakeMatrix([left, 0, 0, 0, r, 0, left, 0, 0, g, 0, 0, left, 0, b, 0, 0, 0, 1, 0]);
}

/** A broad step of clay: its top, a round edge that takes the light, and its front. */
function drawStep(canvas: SkCanvas, wide: number, { top, front, edge, shade }: (typeof ROOMS)['light' | 'dark']) {
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-wide, -30, 2 * wide, 500), 22, 22), across([0, 22], [0, 330], evenly(front)));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-wide, -30, 2 * wide, 56), 22, 22), across([-wide, -30], [0.4 * wide, 26], evenly(top)));
  canvas.drawLine(-wide + 18, 25, wide - 18, 25, line('#FFFFFF', 4, edge, 2.4));
  canvas.drawLine(-wide + 18, 33, wide - 18, 33, line(shade, 5, 0.12, 4));
}

/** The cradle stands in its shadow, which falls to the lower right. */
function drawShadow(canvas: SkCanvas, { shade }: (typeof ROOMS)['light' | 'dark']) {
  canvas.drawOval(oval(18, 4, 206, 17), fill(shade, 0.42, 7));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-190, -10, 386, 29), 8, 8), fill(shade, 0.5, 3.4));
}

/** How far the row goes on that has no other end, in points of its own. */
const ON = 900;

/** The left half of a frame, and a piece of its rails and its foot, drawn out. */
function drawnOut({ image }: Still): Still[] {
  const { x, y, width, height, detail } = PICTURE;
  const high = image.height();
  const left = -x * detail;
  const piece = 60 * detail;
  return [
    { image, whole: Skia.XYWHRect(0, 0, left, high), place: Skia.XYWHRect(x, y, width / 2, height) },
    { image, whole: Skia.XYWHRect(left - 1, 0, piece, high), place: Skia.XYWHRect(-0.5, y, ON, height) },
  ];
}

export async function paintCradles({ long }: Place, { dark, area }: Looks): Promise<CradleArt> {
  const names = ['cradle-back', 'cradle-front', 'cradle-balls', 'kenken-birds'] as const;
  const [back, front, balls, birds] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { x, y, width, height } = PICTURE;
  const room = ROOMS[dark ? 'dark' : 'light'];
  const half = BALL.side / 2 / BALL.radius;
  const many = Math.max(BALLS, long);
  const [behind, before] = [back, front].map((image) => stillOf(image, [x, y, width, height]));
  const size = 44 / 100;
  return {
    wall: paintStill([0, 0, area.width, area.height], (canvas) => drawWall(canvas, area, room, 0.15), 0.5),
    step: paintStill([-350, -34, 700, 420], (canvas) => drawStep(canvas, 348, room), 1.2),
    shadow: paintStill([-220, -30, 470, 70], (canvas) => drawShadow(canvas, room), 0.7),
    back: behind,
    front: before,
    endless: { back: drawnOut(behind), front: drawnOut(before) },
    things: paintThings(),
    birds,
    chick: cutBirds()[1].map((whole) => ({
      image: birds,
      whole,
      place: Skia.XYWHRect(-BIRD.x * size, -BIRD.y * size, BIRD.width * size, BIRD.height * size),
    })),
    balls: newTints([-half, -half, 2 * half, 2 * half], 1 + 2 * BALL.gaps.length, 3 * many, 1, balls),
    shades: newTints([-1, -1, 2, 2], 1, many, 32, (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight('#FFFFFF'))),
    strings: line(dark ? '#D5D3EA' : '#F4F3FC', 1.5),
    flash: newSoft('#FFF6E0', 48),
    glow: newSoft('#FFC46B', 48),
    plain: newPaint(),
    night: fill(dark ? '#05040C' : '#100C26'),
    airs: Array.from({ length: MOST }, (_, row) => airOf(room.air, room.haze * row)),
  };
}

export function freeCradles({ wall, step, shadow, back, front, things, birds, balls, shades, flash, glow }: CradleArt) {
  'worklet';
  for (const { image } of [wall, step, shadow, back, front, flash.spot, glow.spot]) image.dispose();
  for (const { image } of Object.values(things)) image.dispose();
  birds.dispose();
  balls.dots.image.dispose();
  shades.dots.image.dispose();
}
