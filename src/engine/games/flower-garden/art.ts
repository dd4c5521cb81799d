import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkRSXform,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, onto, oval, shape } from '@/kit/canvas/brush';
import type { Dots } from '@/kit/canvas/dots';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { BLOOM } from './bloom';
import { LAWN_PICTURE, THING_SIDE, THINGS, type Thing } from './looks';
import { JOINTS, type Place } from './meadow';

/** The picture of an open head is so many pixels wide. */
export const CELL = 240;
/** A head reaches so far from its middle, in halves of its width. */
export const REACH = 1.12;

export type GardenArt = {
  wall: Still;
  lawn: Still;
  things: SkImage;
  squares: Record<Thing, SkHostRect>;
  effect: SkRuntimeEffect;
  cell: SkHostRect;
  stem: SkPaint;
  small: Dots;
  blooms: Dots;
  motes: Dots;
  grain: SkHostRect;
  spare: SkRSXform[];
  points: { x: number; y: number }[];
  sides: SkPoint[];
  triangles: number[];
  pose: number[];
  /** Of heads that are painted once, and of those that are opening. */
  petal: SkPaint;
  live: SkPaint;
  paint: SkPaint;
  shade: SkPaint;
  glow: Soft;
  mole: Still;
  hill: Still;
  ribbon: SkPaint;
  stalk: SkPaint;
  dusk: SkPaint;
  dark: boolean;
  pixels: number;
};

const ROOMS = {
  light: { wall: ['#A5D196', '#8DC27F', '#6FA866'], pane: '#E9FFD0', shine: 0.34, shade: '#2E6B3A', night: '#3C4F93' },
  dark: { wall: ['#27503F', '#1B3B32', '#102621'], pane: '#BDF0B8', shine: 0.08, shade: '#04120C', night: '#7B8CC9' },
} as const;

function paintWall({ width, height, x, y, scale }: Place, dark: boolean) {
  const room = ROOMS[dark ? 'dark' : 'light'];
  const { pane, shine, shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, { x: 0.14 * width, y: 0.12 * height, scale: width / 240 });
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      canvas.drawOval(Skia.XYWHRect(-170, 8, 420, 110), fill(shade, dark ? 0.7 : 0.5, 22));
      canvas.drawOval(Skia.XYWHRect(-176, 40, 366, 62), fill(shade, 0.6, 9));
      drawGlow(canvas, [-60, 60], 330, pane, 0.5 * shine);
    },
    0.5,
  );
}

/** Light on a round stem, and darker towards the ground. */
function stemPaint(dark: boolean) {
  const { image } = paintStill(
    [0, 0, 16, 64],
    (canvas) => {
      canvas.drawRect(
        Skia.XYWHRect(1.5, 0, 13, 64),
        across(
          [0, 0],
          [16, 0],
          [
            [0.1, '#5FA552'],
            [0.35, '#74BC62'],
            [0.62, '#439048'],
            [0.9, '#256834'],
          ],
        ),
      );
      canvas.drawRect(
        Skia.XYWHRect(1.5, 0, 13, 64),
        across(
          [0, 64],
          [0, 0],
          [
            [0, '#0F4423', 0.55],
            [0.25, '#0F4423', 0.1],
            [1, '#C9F09A', 0.12],
          ],
        ),
      );
    },
    1,
  );
  const paint = newPaint();
  paint.setShader(image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
  if (dark) paint.setColorFilter(colourShare(0.72, 0.76, 0.78));
  return paint;
}

/** So many flowers are drawn at once, from the back to the front. */
export const BAND = 6;
const MOST = 62;
const newDots = (image: SkImage, paint: SkPaint, shades = false): Dots => ({
  image,
  sprites: [],
  places: [],
  shades: shades ? [] : undefined,
  paint,
});

export async function paintGarden(place: Place, { dark, pixelRatio }: Looks): Promise<GardenArt> {
  const [lawn, things] = await Promise.all([loadImage(artPictures['flower-lawn']), loadImage(artPictures['flower-things'])]);
  const { x, y, width, height } = LAWN_PICTURE;
  const shade = newPaint();
  const live = newPaint();
  if (dark) for (const paint of [shade, live]) paint.setColorFilter(colourShare(0.7, 0.74, 0.78));
  const grain = paintImage(32, 32, (canvas) =>
    canvas.drawCircle(
      16,
      16,
      13,
      around([12, 11], 17, [
        [0, '#FFFFFF'],
        [1, '#D0D0D0'],
      ]),
    ),
  );
  const sides: SkPoint[] = [];
  const triangles: number[] = [];
  for (let n = 0; n < BAND; n++) {
    for (let i = 0; i <= JOINTS; i++) {
      const v = 64 - (64 * i) / JOINTS;
      sides.push({ x: 0, y: v }, { x: 16, y: v });
      if (i === JOINTS) continue;
      const at = 2 * (n * (JOINTS + 1) + i);
      triangles.push(at, at + 1, at + 2, at + 1, at + 3, at + 2);
    }
  }
  return {
    wall: paintWall(place, dark),
    lawn: stillOf(lawn, [x, y, width, height]),
    things,
    squares: Object.fromEntries(
      THINGS.map((thing, i) => [thing, Skia.XYWHRect((i % 4) * THING_SIDE, Math.floor(i / 4) * THING_SIDE, THING_SIDE, THING_SIDE)]),
    ) as Record<Thing, SkHostRect>,
    effect: compile(BLOOM),
    cell: Skia.XYWHRect(0, 0, CELL, CELL),
    stem: stemPaint(dark),
    small: newDots(things, shade),
    blooms: newDots(things, shade),
    motes: newDots(grain, newPaint(), true),
    grain: Skia.XYWHRect(0, 0, 32, 32),
    spare: Array.from({ length: 5 * MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    points: Array.from({ length: 2 * (JOINTS + 1) * BAND }, () => ({ x: 0, y: 0 })),
    sides,
    triangles,
    pose: Array.from({ length: 2 * (JOINTS + 1) }, () => 0),
    petal: newPaint(),
    live,
    paint: newPaint(),
    shade,
    glow: newSoft('#FFB550', 60, BlendMode.Screen),
    mole: paintMole(2 * pixelRatio * place.scale),
    hill: paintHill(2 * pixelRatio * place.scale),
    ribbon: line('#F26D86', 5),
    stalk: line(dark ? '#3F7A48' : '#4E9A50', 3),
    dusk: onto(fill(ROOMS[dark ? 'dark' : 'light'].night), BlendMode.Multiply),
    dark,
    pixels: pixelRatio,
  };
}

/** What looks out of the hill: velvet, a nose, and hands like shovels. He sees next to nothing, and likes that. */
const paintMole = (detail: number) =>
  paintStill(
    [-34, -62, 68, 74],
    (canvas) => {
      const body = shape('M-23 12 C-26 -20 -20 -46 0 -48 C20 -46 26 -20 23 12Z');
      canvas.drawPath(
        body,
        around([-9, -32], 58, [
          [0, '#8C7F9B'],
          [0.4, '#5E5470'],
          [1, '#2E2840'],
        ]),
      );
      for (let n = 0; n < 46; n++) {
        const [x, y] = [-18 + 36 * hash01(n), -40 + 46 * hash01(n + 60)];
        canvas.drawLine(x, y, x + 0.6, y + 3.6, line(n % 2 ? '#A99CBB' : '#2A2439', 0.8, 0.28));
      }
      for (const side of [-1, 1]) {
        canvas.drawLine(side * 7 - 2.2, -31, side * 7 + 2.2, -31, line('#17131F', 1.6));
        canvas.save();
        canvas.translate(side * 19, -6);
        canvas.rotate(side * 24, 0, 0);
        canvas.drawOval(oval(0, 0, 8, 6), across([0, -6], [0, 6], evenly(['#FFD3CB', '#E99A95'])));
        for (const claw of [-1, 0, 1]) canvas.drawLine(4 * claw, 3, 5 * claw, 8, line('#FFF1E6', 2));
        canvas.restore();
      }
      canvas.drawOval(oval(0, -23, 8.5, 6.5), across([0, -30], [0, -16], evenly(['#C9B7C6', '#8E7C95'])));
      canvas.drawOval(oval(0, -26, 4.6, 3.6), across([0, -30], [0, -22], evenly(['#FFB9BE', '#E2737F'])));
      canvas.drawOval(oval(-1.4, -27.2, 1.3, 0.9), fill('#FFFFFF', 0.8));
    },
    detail,
  );

/** The soil that he has thrown up; he stands behind it. */
const paintHill = (detail: number) =>
  paintStill(
    [-46, -20, 92, 40],
    (canvas) => {
      canvas.drawOval(oval(6, 9, 40, 9), fill('#0F3A1C', 0.5, 4));
      const hill = shape('M-38 10 C-34 -6 -18 -13 0 -12 C20 -13 34 -4 38 10 C20 17 -20 17 -38 10Z');
      canvas.drawPath(hill, across([-20, -14], [14, 16], evenly(['#A77A55', '#7B5438', '#4A3020'])));
      for (let n = 0; n < 34; n++) {
        const [x, y, size] = [-30 + 60 * hash01(n + 9), -6 + 17 * hash01(n + 90), 1.2 + 2.4 * hash01(n + 30)];
        canvas.drawCircle(x, y, size, fill(n % 3 ? '#5A3B27' : '#C2946C', 0.75));
      }
    },
    detail,
  );

export function freeGarden({ wall, lawn, things, effect, glow, mole, hill, small, motes }: GardenArt) {
  'worklet';
  for (const { image } of [wall, lawn, glow.spot, mole, hill, motes]) image.dispose();
  if (small.image !== things) small.image.dispose();
  things.dispose();
  effect.dispose();
}
