import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawGaze, newGazes } from '../../shared/cards/gaze';
import { KING_ROOM, KINGS } from './kingPlaces';
import type { Places } from './places';

const PICTURES = [0, 1, 2, 3, 4] as const;
export const kingOf = (deal: number) => PICTURES[deal % KINGS.length];

/** In every other game from the fourth on, two of them sit in there. */
export const areTwo = (nth: number) => {
  'worklet';
  return nth > 2 && nth % 2 === 1;
};
/** How large they are then, and how far each is from the middle, in parts of a room for one. */
const TWO = { size: 0.64, x: 0.2, y: 0.17 };

/** Seconds until the chamber stands open. */
export const OPENING = 2.4;

export async function newKingArt(places: Places, which: (typeof PICTURES)[number], dark: boolean) {
  const roomWidth = places.room;
  const { width, height } = KING_ROOM;
  const tall = places.floor - places.places[0].y + 20;
  const size = Math.min((roomWidth * 0.92) / width, tall / height);
  const image = await loadImage(artPictures[`pyramid-king-${which}`]);
  const paper = newPaint();
  if (dark) paper.setColorFilter(colourShare(0.86, 0.78, 0.68));
  return {
    paper,
    over: newPaint(),
    still: stillOf(image, [-width / 2, -height / 2, width, height]),
    shadow: paintStill(
      [-width, -height, 2 * width, 2 * height],
      (canvas) =>
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-width / 2 + 4, -height / 2, width - 8, height), 100, 80), fill([6, 10, 16], 0.7, 16)),
      0.5,
    ),
    gaze: newGazes(dark ? [0.86, 0.78, 0.68] : [1, 1, 1])[KINGS[which].look],
    /** From the niche at the top, where he is as large as a thumb, to the middle of the room. */
    from: { x: roomWidth / 2, y: places.places[0].y + 0.78 * places.width, size: (0.6 * places.width) / width },
    to: { x: roomWidth / 2, y: places.places[0].y + tall / 2 - 10, size },
  };
}

export type KingArt = Awaited<ReturnType<typeof newKingArt>>;

/** The chamber comes near, so many seconds after the last stone is gone. He looks about, blinks in the light, and looks at you. */
export function drawKing(canvas: SkCanvas, { still, shadow, gaze, from, to, paper, over }: KingArt, time: number) {
  'worklet';
  const way = smoothstep(0, 1.5, time);
  const size = from.size * (to.size / from.size) ** way;
  canvas.save();
  canvas.translate(from.x + (to.x - from.x) * way, from.y + (to.y - from.y) * way);
  canvas.scale(size, size);
  over.setAlphaf(way);
  drawStamp(canvas, shadow, 5, 9, 1, over);
  drawStamp(canvas, still, 0, 0, 1, paper);
  const { width, height, head } = KING_ROOM;
  canvas.translate(head.x - width / 2, head.y - height / 2);
  canvas.scale(head.size, head.size);
  // `drawGaze` sits its people a little lower and smaller: this king fills his own place.
  canvas.rotate(-gaze.look.lean, 50, 140);
  canvas.scale(1 / 0.89, 1 / 0.89);
  canvas.translate(-5.5, -19);
  const dazzled = 1 - smoothstep(1.3, 2.2, time);
  const blink = Math.max(0, 1 - Math.abs(((time + 1) % 3.4) - 1.7) * 11);
  const about = clamp(Math.sin(time * 0.8) * 1.6, -1, 1) * smoothstep(2.6, 3.2, time) * (1 - smoothstep(6, 7, time));
  drawGaze(canvas, gaze, {
    x: 0.05 + 0.6 * about,
    y: 0.1 - 0.3 * Math.abs(about),
    drowsy: Math.max(0.72 * dazzled, blink),
    yawn: 0,
  });
  canvas.restore();
}

export type Kings = readonly [KingArt, KingArt];

/** Whoever was in there: one in the middle, or two, of whom neither has understood the other. */
export function drawKings(canvas: SkCanvas, kings: Kings, two: boolean, time: number) {
  'worklet';
  if (!two) {
    drawKing(canvas, kings[0], time);
    return;
  }
  const { to } = kings[0];
  const way = smoothstep(0.3, 1.6, time);
  for (let n = 0; n < 2; n++) {
    const side = n ? 1 : -1;
    canvas.save();
    canvas.translate(to.x + side * way * TWO.x * to.size * KING_ROOM.width, to.y + side * way * TWO.y * to.size * KING_ROOM.height);
    canvas.scale(TWO.size, TWO.size);
    canvas.translate(-to.x, -to.y);
    drawKing(canvas, kings[n], time + 0.9 * n);
    canvas.restore();
  }
}
