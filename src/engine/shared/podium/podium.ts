import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { channels, fill, type Ink, newPaint, oval } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { drawGlow, drawWall, type WallTones } from '../rooms/walls';
import { PODIUM, type PodiumView } from './looks';

export type PodiumRoom = WallTones & {
  /** The stand itself. */
  stand: Ink;
  /** What its shade turns to: clay glows there, and never goes grey. */
  deep: Ink;
  shade: Ink;
  /** How much of the day is left on the glaze. */
  gloss: number;
};
type Place = { x: number; y: number; scale: number };
/** All that is soft is painted small; the stand is drawn from its picture, in the colour of its game. */
export type Ground = { wall: Still; stand: Still; plain: SkPaint; glaze: SkPaint };

function glazeOf({ stand, deep, gloss }: PodiumRoom) {
  const bright = channels(stand).map((channel) => channel / 255);
  const dim = channels(deep).map((channel) => channel / 255);
  const rows = bright.flatMap((channel, n) => [channel - dim[n], gloss, 0, 0, dim[n]]);
  const glaze = newPaint();
  glaze.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
  return glaze;
}

/** A wall that bends forward and becomes the table, and the round stand on it: `image` is the stand's picture of this view. */
export function paintGround(area: PlayArea, place: Place, view: PodiumView, image: SkImage, room: PodiumRoom): Ground {
  const { x, y, scale } = place;
  const { radius, lean, ...box } = PODIUM[view];
  const { pane, shine, shade } = room;
  const paint = (canvas: SkCanvas) => {
    drawWall(canvas, area, room);
    drawGlow(canvas, [x - 90 * scale, y - 120 * scale], 360 * scale, pane, 0.7 * shine);
    canvas.translate(x, y);
    canvas.scale(scale, scale);
    const under = 40 * Math.sqrt(1 - lean * lean);
    canvas.drawOval(oval(34, under + 14, radius * 1.02, radius * lean * 1.02), fill(shade, 0.34, 20));
    canvas.drawOval(oval(9, under + 5, radius * 0.99, radius * lean), fill(shade, 0.4, 7));
  };
  return {
    wall: paintStill([0, 0, area.width, area.height], paint, 0.5),
    stand: stillOf(image, [x - box.x * scale, y - box.y * scale, box.width * scale, box.height * scale]),
    plain: newPaint(),
    glaze: glazeOf(room),
  };
}

export function drawGround(canvas: SkCanvas, { wall, stand, plain, glaze }: Ground) {
  'worklet';
  drawStill(canvas, wall, plain);
  drawStill(canvas, stand, glaze);
}

export function freeGround({ wall, stand }: Ground) {
  'worklet';
  wall.image.dispose();
  stand.image.dispose();
}

/** The soft shade of something that lies there or flies by; `wide` and `high` are from its middle to its rim. */
export function drawShade(
  canvas: SkCanvas,
  { shade, over }: { shade: Still; over: SkPaint },
  x: number,
  y: number,
  wide: number,
  high: number,
  strength: number,
) {
  'worklet';
  over.setAlphaf(clamp(strength, 0, 1));
  const place = { x: x - wide, y: y - high, width: 2 * wide, height: 2 * high };
  canvas.drawImageRectOptions(shade.image, shade.whole, place, FilterMode.Linear, MipmapMode.None, over);
  over.setAlphaf(1);
}
