import { type SkCanvas, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { across, around, channels, evenly, type Ink, line, mottle, type Point } from '@/kit/canvas/brush';
import { paintStill, SHARP, type Still, spreadLight } from '@/kit/canvas/still';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';

export type TiledRoom = {
  wall: Colour;
  floor: Colour;
  shade: Colour;
  light: Colour;
  /** How strongly the window shines in. */
  glow: number;
  /** Where the wall bends into the floor, from the top of the area. */
  bend: number;
};

/** Glazed tiles run down the wall, round a bend, and over the table towards us, in the light from the upper left. */
export function drawTiledRoom(canvas: SkCanvas, { width, height }: PlayArea, { wall, floor, shade, light, glow, bend }: TiledRoom) {
  const soft = Math.min(60, 0.1 * height);
  const slope = across(
    [0, 0],
    [0, height],
    [
      [0, mix(wall, shade, 0.1)],
      [Math.max(0, (bend - 1.6 * soft) / height), wall],
      [bend / height, mix(wall, shade, 0.34)],
      [Math.min(1, (bend + 1.2 * soft) / height), floor],
      [1, mix(floor, shade, 0.2)],
    ],
  );
  const day = around([0.1 * width, 0.1 * height], 0.9 * height, [
    [0, light, glow],
    [0.45, light, 0.35 * glow],
    [1, light, 0],
  ]);
  const dusk = around([0.36 * width, 0.4 * height], 0.9 * height, [
    [0.4, shade, 0],
    [1, shade, 0.5],
  ]);
  spreadLight(canvas, width, height, 0.2, (small) => {
    for (const paint of [slope, day, dusk]) small.drawPaint(paint);
  });
  // a blur would take ten times as long
  const grooves = [4.6, 3, 1.5].map((wide) => line(shade, wide, 0.13));
  drawJoints(canvas, jointsOf({ width, height }, bend, soft), grooves, line(light, 1.2, 0.2));
}

function jointsOf({ width, height }: PlayArea, bend: number, soft: number) {
  const tile = Math.min(width, 560) / 4.2;
  const joints = Skia.PathBuilder.Make();
  for (let y = bend - 0.62 * tile; y > -tile; y -= tile) joints.moveTo(-4, y).lineTo(width + 4, y);
  for (let n = 0, y = bend + 0.3 * tile; y < height; n++, y += tile * (0.62 + 0.1 * n)) joints.moveTo(-4, y).lineTo(width + 4, y);
  for (let n = -5; n < 5; n++) {
    const at = width / 2 + (n + 0.5) * tile;
    const fan = 0.42 * (n + 0.5) * tile * (1 - bend / height);
    joints
      .moveTo(at, -4)
      .lineTo(at, bend - 0.7 * soft)
      .quadTo(at, bend, at + 0.16 * fan, bend + 0.6 * soft)
      .lineTo(at + fan, height + 4);
  }
  return joints.detach();
}

/** The lower right edge of a groove catches the light. */
function drawJoints(canvas: SkCanvas, joints: SkPath, grooves: SkPaint[], edge: SkPaint) {
  for (const groove of grooves) canvas.drawPath(joints, groove);
  canvas.save();
  canvas.translate(1.5, 1.8);
  canvas.drawPath(joints, edge);
  canvas.restore();
}

/** A tiled room with the window on its wall, and with `more` that stands there. */
export const paintTiles = (area: PlayArea, room: TiledRoom, detail = 1.5, more?: (canvas: SkCanvas) => void): Still =>
  paintStill(
    [0, 0, area.width, area.height],
    (canvas) => {
      drawTiledRoom(canvas, area, room);
      const place = { x: 0.08 * area.width, y: 0.05 * area.height, scale: (0.95 * area.width) / 412 };
      drawWindow(canvas, place, mix(room.light, WHITE, 0.3), 0.5 * room.glow);
      more?.(canvas);
    },
    detail,
  );

export type RoomTone = { wall: Colour; night: Colour };

const SKY: Colour = [226, 240, 255];
const DEEP: Colour = [10, 16, 40];

/** The same of one clay, without a window. `edge` is where it bends. */
export function paintTiledRoom(
  width: number,
  height: number,
  edge: number,
  { wall, night }: RoomTone,
  dark: boolean,
  more?: (canvas: SkCanvas) => void,
): SkImage {
  const own = dark ? night : wall;
  const room = {
    wall: mix(own, SKY, 0.06),
    floor: own,
    shade: mix(own, DEEP, dark ? 0.82 : 0.62),
    light: mix(own, SKY, 0.6),
    glow: dark ? 0.16 : 0.4,
    bend: edge,
  };
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawTiledRoom(canvas, { width, height }, room);
      more?.(canvas);
    },
    Math.min(SHARP, 2),
  ).image;
}

export type TileTones = { wall: readonly Ink[]; shade: Ink; glint: number; sun: number };

/** Square tiles that one looks straight at, in the morning sun. A joint runs each way through the corner that is given. */
export function drawTiles(canvas: SkCanvas, { width, height }: PlayArea, tones: TileTones, [left, top]: Point, tile: number) {
  const { wall, shade, glint, sun } = tones;
  canvas.drawPaint(across([0, 0], [0.8 * width, height], evenly(wall)));
  const joints = Skia.PathBuilder.Make();
  for (let x = left % tile; x < width; x += tile) joints.moveTo(x, -4).lineTo(x, height + 4);
  for (let y = top % tile; y < height; y += tile) joints.moveTo(-4, y).lineTo(width + 4, y);
  drawJoints(canvas, joints.detach(), [line(shade, 1.5, 0.22)], line(WHITE, 1, 0.3 * glint));
  canvas.drawPaint(mottle(shade, [3, 3], 0.05, 3, 2));
  const light = mix(channels(wall[0]), WHITE, 0.7);
  spreadLight(canvas, width, height, 0.4, (small) =>
    small.drawPaint(
      around([0.1 * width, 0.1 * height], 0.9 * height, [
        [0, light, sun],
        [0.5, light, 0.4 * sun],
        [1, light, 0],
      ]),
    ),
  );
}
