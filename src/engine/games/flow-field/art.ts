import { ClipOp, type SkImage, Skia, type SkPaint, type SkPath, type SkRuntimeEffect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, colourShare, evenly, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { COLS, INKS, ROWS } from './looks';
import { clayShader, sheetShader } from './shader';
import { formAt, VASE, vaseIn } from './vase';
import type { Place } from './world';

export type FieldArt = {
  wall: Still;
  stones: SkImage;
  shell: Still;
  slug: Still;
  marble: Still;
  gleam: Still;
  seed: Still;
  petals: Still;
  heart: Still;
  /** Lies across the way of the finger. */
  comb: Still;
  cells: Uint8Array;
  /** Of a sheet that lies flat, and of one that rolls up. */
  sheet: SkRuntimeEffect;
  vase: SkRuntimeEffect;
  skin: SkPaint;
  /** Bare clay, all over the sheet. */
  clay: SkPaint;
  /** In the light of the room, as it is, and in the colours of the threads. */
  lit: SkPaint;
  over: SkPaint;
  inks: SkPaint[];
  stem: SkPaint;
  horn: SkPaint;
  shade: Soft;
  /** What can be seen of things that stand in the vase. */
  mouth: SkPath;
  dark: number;
};

/** How much of the day's light falls on the clay in a dark room. */
export const DIM = 0.15;

/** The picture of the shell, around its middle and in its half widths. */
const SHELL_BOX = [-2.11, -2.01, 4.07, 4.07] as const;

const ROOMS = {
  light: { wall: ['#7FA6CA', '#9CBFDD', '#BFD8EC'], table: ['#F4E5C4', '#DFC797'], pane: '#FFFDF0', shine: 0.5, lit: [1, 1, 1] },
  dark: { wall: ['#22324C', '#1A2740', '#121C30'], table: ['#4A4550', '#2C2A38'], pane: '#A9C8F0', shine: 0.1, lit: [0.56, 0.6, 0.72] },
} as const;

type Mode = (typeof ROOMS)[keyof typeof ROOMS];

/** The room in which the vase will stand. Until then the sheet covers it. */
function paintRoom({ width, height }: PlayArea, room: Mode) {
  const { table, pane, shine } = room;
  const edge = 0.66 * height;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height: edge }, room, 0.13);
      canvas.drawRect(Skia.XYWHRect(-20, edge, width + 40, height), across([0, edge], [width * 0.3, height], evenly(table)));
      canvas.drawRect(Skia.XYWHRect(-20, edge - 3, width + 40, 7), fill(pane, shine * 0.7, 3));
    },
    0.6,
  );
}

/** Boxwood, seen from above: nine teeth look out behind its back. */
function paintComb(detail: number) {
  return paintStill(
    [-52, -24, 104, 52],
    (canvas) => {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-42, -6, 90, 22), 9, 9), fill('#152A4C', 0.4, 4));
      for (let i = 0; i < 9; i++) {
        const x = -37 + i * 9.2;
        canvas.drawRRect(
          Skia.RRectXY(Skia.XYWHRect(x - 2.4, 0, 4.8, 17), 2.4, 2.4),
          across([x - 2.4, 0], [x + 2.4, 0], evenly(['#E9C48D', '#9A6B3A'])),
        );
      }
      const back = Skia.RRectXY(Skia.XYWHRect(-44, -12, 88, 18), 9, 9);
      canvas.drawRRect(back, across([0, -12], [0, 6], evenly(['#F3D4A2', '#DDB078', '#B5844E'])));
      canvas.clipRRect(back, ClipOp.Intersect, true);
      for (let i = 0; i < 5; i++) canvas.drawLine(-60, -9 + 3.4 * i, 60, -10.5 + 3.8 * i, line('#8F5F30', 0.7, 0.3));
      canvas.drawLine(-38, -9.4, 38, -9.4, line('#FFF3D8', 1.6, 0.75, 0.6));
    },
    detail,
  );
}

/** What looks out of the shell, from its tail at the left to its head, seen from above. */
const SLUG = shape(
  'M-44 0 C-38 -6 -20 -13 4 -13 C18 -13 24 -9 34 -9 C42 -9 47 -4 47 0 C47 4 42 9 34 9 C24 9 18 13 4 13 C-20 13 -38 6 -44 0Z',
);

const paintSlug = (detail: number) =>
  paintStill(
    [-50, -20, 104, 42],
    (canvas) => {
      canvas.save();
      canvas.translate(2, 4);
      canvas.drawPath(SLUG, fill('#152A4C', 0.4, 3));
      canvas.restore();
      canvas.drawPath(SLUG, across([0, -13], [0, 13], evenly(['#F3DDBB', '#D9B68A', '#A98258'])));
      canvas.clipPath(SLUG, ClipOp.Intersect, true);
      // its foot is a little frilled, and its back has fine wrinkles
      for (let i = 0; i < 13; i++) canvas.drawLine(-40 + 7 * i, -16, -37 + 7 * i, -7, line('#FFF4DF', 1.2, 0.4, 0.6));
      for (let i = 0; i < 6; i++) canvas.drawLine(22 + 4 * i, -5, 23 + 4 * i, 6, line('#8A6238', 0.7, 0.25, 0.4));
      canvas.drawLine(-30, -7, 40, -6, line('#FFFFFF', 2.4, 0.5, 1.6));
    },
    detail,
  );

const paintMarble = (detail: number) =>
  paintStill(
    [-1.1, -1.1, 2.2, 2.2],
    (canvas) => {
      canvas.drawCircle(
        0,
        0,
        1,
        around([0.1, 0.15], 1.15, [
          [0, '#FFF6DC'],
          [0.55, '#F7CE9F'],
          [1, '#C9785B'],
        ]),
      );
      const ribbon = shape('M-0.8 -0.3 C-0.3 -0.75 0.1 0.2 0.85 -0.25 C0.5 0.35 0 0.05 -0.2 0.55 C-0.35 0.1 -0.5 0.1 -0.8 -0.3Z');
      canvas.drawPath(ribbon, fill('#2F63B5', 0.85, 0.03));
      canvas.rotate(150, 0, 0);
      canvas.scale(0.7, 0.7);
      canvas.drawPath(ribbon, fill('#F2708D', 0.8, 0.04));
    },
    detail,
  );

/** On glass the light stays where it is, however it rolls. */
const paintGleam = (detail: number) =>
  paintStill(
    [-1.1, -1.1, 2.2, 2.2],
    (canvas) => {
      const rim = around([0, 0], 1, [
        [0.6, '#1B2C55', 0],
        [1, '#1B2C55', 0.55],
      ]);
      canvas.drawCircle(0, 0, 1, rim);
      canvas.drawOval(Skia.XYWHRect(0.05, 0.35, 0.65, 0.35), fill('#FFFFFF', 0.5, 0.12));
      canvas.drawOval(Skia.XYWHRect(-0.62, -0.72, 0.62, 0.42), fill('#FFFFFF', 0.92, 0.07));
    },
    detail,
  );

const paintSeed = (detail: number) =>
  paintStill(
    [-1.3, -1.3, 2.8, 2.8],
    (canvas) => {
      canvas.rotate(-28, 0, 0);
      const hull = shape('M-1.05 0 C-0.7 -0.72 0.35 -0.8 1.1 0 C0.35 0.8 -0.7 0.72 -1.05 0Z');
      canvas.save();
      canvas.translate(0.12, 0.2);
      canvas.drawPath(hull, fill('#152A4C', 0.5, 0.14));
      canvas.restore();
      canvas.drawPath(hull, across([0, -0.7], [0.2, 0.7], evenly(['#E9C79A', '#B4824F', '#6F4624'])));
      canvas.clipPath(hull, ClipOp.Intersect, true);
      for (const y of [-0.34, -0.05, 0.25]) canvas.drawLine(-1, y * 0.4, 0.9, y, line('#4D2F16', 0.07, 0.5));
      canvas.drawLine(-0.5, -0.42, 0.4, -0.45, line('#FFF3DC', 0.12, 0.8, 0.06));
    },
    detail,
  );

const PETAL = shape('M0 0 C0.3 -0.25 0.36 -0.78 0.12 -0.95 C0.04 -1 -0.04 -1 -0.12 -0.95 C-0.36 -0.78 -0.3 -0.25 0 0Z');
const PETALS = 8;

/** A ring of clay petals without a colour of their own. */
const paintPetals = (detail: number) =>
  paintStill(
    [-1.05, -1.05, 2.1, 2.1],
    (canvas) => {
      for (let n = 0; n < PETALS; n++) {
        canvas.drawPath(PETAL, line('#3B4668', 0.05, 0.3, 0.03));
        // each lies a little over the last one, lit from the upper left wherever it points
        const lights = 0.5 + 0.5 * Math.cos(((n + 1) / PETALS) * 2 * Math.PI);
        const [near, far] = [lights > 0.5 ? '#D8D6E2' : '#B5B6CC', lights > 0.5 ? '#FFFFFF' : '#DEDEEA'];
        canvas.drawPath(PETAL, across([0, 0], [0, -1], evenly([near, far, '#FFFFFF'])));
        canvas.drawLine(0, -0.3, 0, -0.8, line('#7F86A6', 0.03, 0.35, 0.01));
        canvas.rotate(360 / PETALS, 0, 0);
      }
    },
    detail,
  );

const paintHeart = (detail: number) =>
  paintStill(
    [-1.2, -1.2, 2.4, 2.4],
    (canvas) => {
      canvas.drawCircle(0.1, 0.15, 1, fill('#5B3B1D', 0.45, 0.12));
      canvas.drawCircle(
        0,
        0,
        1,
        around([-0.35, -0.4], 1.5, [
          [0, '#FFE9A8'],
          [0.6, '#E9B04C'],
          [1, '#A8692A'],
        ]),
      );
      for (let n = 1; n < 26; n++) {
        const [far, turn] = [0.19 * Math.sqrt(n), 2.4 * n];
        canvas.drawCircle(far * Math.cos(turn), far * Math.sin(turn), 0.08, fill('#8A5420', 0.45));
      }
    },
    detail,
  );

/** All above the front of its rim. */
function mouthOf(area: PlayArea) {
  const { x, top, wide, high } = vaseIn(area);
  const r = wide * formAt(0);
  const mouth = Skia.PathBuilder.Make();
  const lean = VASE.lean * r;
  mouth
    .moveTo(-high, top)
    .lineTo(-high, -high)
    .lineTo(2 * area.width, -high)
    .lineTo(2 * area.width, top)
    .lineTo(x + r - 1, top);
  mouth.cubicTo(x + 0.95 * r, top + 1.25 * lean, x - 0.95 * r, top + 1.25 * lean, x - r + 1, top).close();
  return mouth.build();
}

export async function paintField({ ground, high, scale }: Place, { dark, pixelRatio }: Looks): Promise<FieldArt> {
  const [stones, shell] = await Promise.all([loadImage(artPictures['flow-field-stones']), loadImage(artPictures['beach-snail'])]);
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const area = { width: ground.wide, height: high };
  const detail = Math.min(3, pixelRatio * scale);
  const lit = newPaint();
  const clay = newPaint();
  const bare = clayShader();
  clay.setShader(bare.makeShader([area.width, area.height, dark ? DIM : 1]));
  bare.dispose();
  const [red, green, blue] = mode.lit;
  if (dark) lit.setColorFilter(colourShare(red, green, blue));
  return {
    wall: paintRoom(area, mode),
    stones,
    shell: stillOf(shell, SHELL_BOX),
    slug: paintSlug(detail),
    marble: paintMarble(18 * detail),
    gleam: paintGleam(18 * detail),
    seed: paintSeed(12 * detail),
    petals: paintPetals(36 * detail),
    heart: paintHeart(10 * detail),
    comb: paintComb(detail),
    cells: new Uint8Array(4 * COLS * ROWS).fill(255),
    sheet: sheetShader(false),
    vase: sheetShader(true),
    skin: newPaint(),
    clay,
    lit,
    over: newPaint(),
    inks: INKS.map((ink) => {
      const paint = newPaint();
      const [r, g, b] = channels(ink);
      paint.setColorFilter(colourShare((r / 255) * red, (g / 255) * green, (b / 255) * blue));
      return paint;
    }),
    stem: line(dark ? '#4B7358' : '#6FA36B', 4.5),
    horn: line(dark ? '#80694F' : '#C39C6D', 2.2),
    shade: newSoft(dark ? '#050A18' : '#1C3560', 50),
    mouth: mouthOf(area),
    dark: dark ? 1 : 0,
  };
}

export function freeField({ wall, stones, shell, slug, marble, gleam, seed, petals, heart, comb, sheet, vase, shade }: FieldArt) {
  'worklet';
  for (const { image } of [wall, shell, slug, marble, gleam, seed, petals, heart, comb, shade.spot]) image.dispose();
  stones.dispose();
  sheet.dispose();
  vase.dispose();
}
