import { FilterMode, MipmapMode, type SkCanvas, Skia, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawGaze, newGazes, seat } from '../../shared/cards/gaze';
import { LOOKS } from '../../shared/cards/looks';
import { CARD_HEIGHT, CORNER } from '../../shared/cards/sheet';
import { CROWNS, KINGS, UNDER } from './kingSheet';
import type { Places } from './places';
import { COLUMNS, HOMES } from './rules';

// Once all are home, the four kings come to the middle of the table, and take off their crowns.

/** Seconds until all has been seen. */
export const GREETING = 4.6;

/** Where the kings stand in the end, and how large: two above and two below, or all in a row where the window is wide. */
function stands({ places, width, height, room, floor }: Places) {
  const top = places[COLUMNS[0]].y;
  const row = room > 1.1 * (floor - top) ? 4 : 2;
  const lines = 4 / row;
  const size = Math.min((room * 0.9) / row, ((floor - top) / lines / CARD_HEIGHT) * 100) * 0.93;
  const pitch = { x: size * 1.07, y: size * (CARD_HEIGHT / 100) * 1.05 };
  return HOMES.map((pile, n) => ({
    from: { x: places[pile].x + width / 2, y: places[pile].y + height / 2, size: width },
    to: {
      x: room / 2 + ((n % row) - (row - 1) / 2) * pitch.x,
      y: (top + floor) / 2 + (Math.floor(n / row) - (lines - 1) / 2) * pitch.y,
      size,
    },
    /** Nobody lies quite straight. */
    tilt: [-2.6, 1.8, 1.4, -2][n],
  }));
}

export async function newKings(places: Places, dark: boolean) {
  const light: Colour = dark ? [0.8, 0.74, 0.65] : [1, 1, 1];
  const paper = newPaint();
  if (dark) paper.setColorFilter(colourShare(...light));
  const stand = stands(places);
  const outline = Skia.RRectXY(Skia.XYWHRect(0, 0, 100, CARD_HEIGHT), CORNER, CORNER);
  return {
    image: await loadImage(artPictures['klondike-kings']),
    stand,
    paper,
    over: newPaint(),
    shadow: paintStill(
      [-30, -30, 160, CARD_HEIGHT + 60],
      (canvas) => canvas.drawRRect(outline, fill([14, 18, 20], dark ? 0.62 : 0.42, 7)),
      1,
    ),
    gazes: newGazes(light),
  };
}

export type Kings = Awaited<ReturnType<typeof newKings>>;

/** Springs up from 0, swings a little, and stands at 1. */
function spring(t: number) {
  'worklet';
  return t <= 0 ? 0 : 1 - Math.exp(-5.5 * t) * Math.cos(13 * t);
}

function put(canvas: SkCanvas, { image, paper }: Kings, from: SkRect, x: number, y: number, width: number, height: number) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.None, paper);
}

/** The kings, so many seconds after the last card came home. */
export function drawKings(canvas: SkCanvas, kings: Kings, time: number) {
  'worklet';
  const { stand, shadow, over, gazes } = kings;
  for (let suit = 0; suit < 4; suit++) {
    const { from, to, tilt } = stand[suit];
    const t = time - 0.16 * suit;
    const way = smoothstep(0, 0.9, t);
    const up = Math.sin(Math.PI * way);
    // First one takes his off, then the others see it.
    const off = time - 1.5 - [0, 0.75, 0.5, 0.95][suit];
    const crown = smoothstep(0, 1.05, off);
    const nod = Math.sin(Math.PI * clamp((off - 0.95) / 0.8, 0, 1));
    const size = (from.size + (to.size - from.size) * way) * (1 + 0.06 * up);
    canvas.save();
    canvas.translate(from.x + (to.x - from.x) * way, from.y + (to.y - from.y) * way - 18 * up);
    canvas.rotate(tilt * way + 5 * up * (suit % 2 ? 1 : -1), 0, 0);
    canvas.scale(size / 100, size / 100);
    canvas.translate(-50, -CARD_HEIGHT / 2);
    over.setAlphaf(Math.min(1, way * 2));
    drawStamp(canvas, shadow, 2 + 9 * up, 4 + 16 * up, 1, over);
    put(canvas, kings, KINGS[suit], 0, 0, 100, CARD_HEIGHT);
    // His eyes follow the crown down, and come back to whoever plays.
    const down = Math.sin(Math.PI * clamp(off / 1.5, 0, 1));
    const look = {
      x: 0.1 + 0.1 * down,
      y: 0.16 + 0.7 * down - 0.5 * (1 - smoothstep(-0.5, 0, off)) * smoothstep(-0.9, -0.5, off),
      drowsy: nod * 0.9,
      yawn: 0,
    };
    drawGaze(canvas, gazes[suit * 3 + 2], look);
    seat(canvas, LOOKS[suit * 3 + 2].lean);
    const grown = spring(off - 0.22);
    if (grown > 0.02) {
      const [wide, high] = [36 * (1.25 - 0.25 * grown), 36 * grown];
      put(canvas, kings, UNDER[suit], 50 - wide / 2, 43.5 - 0.84 * high, wide, high);
    }
    // Up, in a bow to the side, and to his heart.
    const lift = Math.sin(Math.PI * Math.min(1, crown * 1.02));
    canvas.translate(50 + 30 * lift + 9 * crown, 40 - 22 * Math.sin(Math.PI * Math.min(1, crown * 1.6)) + 82 * crown ** 1.6);
    canvas.rotate(34 * lift + 11 * crown, 0, 0);
    put(canvas, kings, CROWNS[suit], -26, -32, 52, 52);
    canvas.restore();
  }
}
