import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, line, polygon, type Stop } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawWall } from '../../shared/rooms/walls';
import type { Room } from '../../shared/stage/room';
import { BACK, BAR } from './bar';
import { THINGS } from './things';
import type { Place } from './world';

/** How high a bar stands with the knife over it, and how far the dish reaches below its foot. */
const ABOVE = BAR.high - BACK.y + 58;

/** Shelves for the things that were free: their middle and how wide each thing is. */
export type Shelves = { x: number; y: number; size: number; inRow: number; gap: number };
export type Layout = { place: Place; shelves: Shelves };

/** Bar and dish in the lower half, where the thumb is; the shelves in what is left above them. */
export function layRoom({ width, height, top }: Room): Layout {
  const scale = Math.min(width / 420, height / 660, 1.6);
  const foot = Math.round(height * 0.635);
  const place = { x: width / 2 - ((BAR.long + BACK.x) / 2) * scale, y: foot, scale };
  const high = foot - ABOVE * scale - top;
  const rows = high > 190 ? 3 : 2;
  const inRow = Math.ceil(THINGS.length / rows);
  const size = Math.min((width - 40) / inRow, high / rows - 12, 64);
  const gap = Math.min(size + 26, high / rows);
  return { place, shelves: { x: width / 2, y: top + 8 + Math.max(0, (high - rows * gap) * 0.3), size, inRow, gap } };
}

/** Where a thing stands on its shelf: the middle of its foot. */
export function shelfPlace({ x, y, size, inRow, gap }: Shelves, thing: number) {
  'worklet';
  const row = Math.floor(thing / inRow);
  return { x: x + ((thing % inRow) - (inRow - 1) / 2) * size, y: y + row * gap + size };
}

const WALL = {
  light: {
    wall: ['#E6DDF4', '#D5C9E7', '#C3B5DB'],
    pane: '#FFFCF4',
    shine: 0.5,
    table: [
      [0, '#FBF7FF', 0],
      [0.14, '#FBF7FF', 0.42],
      [0.6, '#E9E0F6', 0.36],
      [1, '#CDBFE3', 0.3],
    ] satisfies Stop[],
    plank: ['#FDFBFF', '#E3D8F2', '#C5B5DF'],
    shade: '#57408A',
  },
  dark: {
    wall: ['#332B49', '#262038', '#1A152A'],
    pane: '#96A5EB',
    shine: 0.09,
    table: [
      [0, '#8E7FC0', 0],
      [0.14, '#8E7FC0', 0.3],
      [0.6, '#6A5D98', 0.24],
      [1, '#3F3661', 0.2],
    ] satisfies Stop[],
    plank: ['#6F6492', '#564B78', '#3D345A'],
    shade: '#07040F',
  },
};

/** The wall with the window's light on it. All of it is soft, so it is painted small. */
export function paintWall({ width, height }: PlayArea, { x, y, scale }: Place, dark: boolean): Still {
  const room = WALL[dark ? 'dark' : 'light'];
  const { table, shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, { x: 0.2 * width, y: 0.1 * height, scale: width / 440, rows: 3 });
      // The wall bends forward and becomes the table, which is lit around the dish.
      const back = y - 74 * scale;
      canvas.drawRect(Skia.XYWHRect(0, back, width, height - back), across([0, back], [0, height], table));
      canvas.save();
      canvas.translate(x + 172 * scale, y + 34 * scale);
      canvas.scale(scale, 0.5 * scale);
      canvas.drawCircle(0, 0, 214, fill(shade, 0.3, 26));
      canvas.restore();
    },
    0.5,
  );
}

/** One board with its shadow on the wall; its top edge lies at y = 0. */
export function paintShelf({ size, inRow }: Shelves, dark: boolean): Still {
  const { plank, shade } = WALL[dark ? 'dark' : 'light'];
  const half = (size * inRow) / 2 + 6;
  return paintStill([-half - 12, -10, 2 * half + 40, 44], (canvas) => {
    canvas.drawRect(Skia.XYWHRect(-half + 10, 6, 2 * half - 4, 12), fill(shade, dark ? 0.6 : 0.34, 5));
    const board = Skia.RRectXY(Skia.XYWHRect(-half, -3, 2 * half, 10), 4, 4);
    canvas.drawRRect(
      board,
      across(
        [0, -3],
        [0, 7],
        [
          [0, plank[0]],
          [0.42, plank[1]],
          [1, plank[2]],
        ],
      ),
    );
  });
}

/** A place on the knife: along its edge, from the near end of the bar to the far one, and so far up the blade, which leans back from its way. */
const onKnife = (way: -1 | 1) => (along: number, lean: number) =>
  [BACK.x * along - way * lean * 0.95, BACK.y * along - lean * 0.34] as const;

/** A broad blade that lies across the bar; the near end of its edge is at 0, 0. */
export function paintBlade(way: -1 | 1): Still {
  const at = onKnife(way);
  return paintStill([-70, -88, 170, 106], (canvas) => {
    const blade = polygon([at(-0.2, 0), at(1.22, 0), at(1.18, 58), at(-0.2, 62)]);
    canvas.drawPath(blade, line('#C9D1DC', 6));
    const steel = across(at(0, 0), at(1, 60), [
      [0, '#F7FAFD'],
      [0.16, '#C3CCD8'],
      [0.45, '#DDE3EA'],
      [0.7, '#EDF1F5'],
      [1, '#B4BECC'],
    ]);
    canvas.drawPath(blade, steel);
    // The ground edge, and the light along the back.
    drawLine(canvas, at(-0.2, 0), at(1.22, 0), '#FFFFFF', 1.6, 0.95);
    drawLine(canvas, at(-0.2, 9), at(1.22, 9), '#98A5B8', 1, 0.5);
    drawLine(canvas, at(-0.2, 64), at(1.18, 60), '#FFFFFF', 1.6, 0.8);
  });
}

/** It comes towards the hand. */
export function paintHandle(way: -1 | 1): Still {
  const at = onKnife(way);
  return paintStill([-100, -10, 140, 110], (canvas) => {
    const stroke = (width: number, tone: string, shift: number, opacity = 1) => {
      const [[x0, y0], [x1, y1]] = [at(-0.42, 34), at(-1.95, 34)];
      canvas.drawLine(x0 + shift, y0 + shift * 0.4, x1 + shift, y1 + shift * 0.4, line(tone, width, opacity));
    };
    stroke(22, '#2F5377', 0);
    stroke(19, '#44739F', -0.8);
    stroke(11, '#5B8DB9', -2.8);
    stroke(3.4, '#A9CCE8', -5.2, 0.85);
  });
}

function drawLine(
  canvas: SkCanvas,
  [x0, y0]: readonly [number, number],
  [x1, y1]: readonly [number, number],
  tone: string,
  width: number,
  opacity: number,
) {
  canvas.drawLine(x0, y0, x1, y1, line(tone, width, opacity));
}

/** The bar's shadow on the dish falls to the right, and is darkest right under it. */
export function paintBarShade(): Still {
  return paintStill(
    [-20, -90, BAR.long + 110, 120],
    (canvas) => {
      const long = BAR.long;
      canvas.drawPath(
        polygon([
          [5, 4],
          [long + 10, 9],
          [long + 56, -12],
          [long + 42, -50],
          [40, -50],
        ]),
        fill('#4A2C6E', 0.42, 8),
      );
      canvas.drawRect(Skia.XYWHRect(4, -6, long - 2, 9), fill('#3C1A5A', 0.55, 2.6));
    },
    1,
  );
}

/** Clear, with a rainbow in its rim and the window in it twice. Its radius is 1. */
export function paintBubble(): Still {
  return paintStill(
    [-1.1, -1.1, 2.2, 2.2],
    (canvas) => {
      const film = around([0.04, 0.06], 1, [
        [0, '#FFFFFF', 0.03],
        [0.66, '#E1CDFF', 0.1],
        [0.86, '#A0E1FF', 0.34],
        [0.95, '#FFBEE1', 0.6],
        [1, '#FFFFFF', 0.25],
      ]);
      canvas.drawCircle(0, 0, 0.95, film);
      canvas.drawArc(Skia.XYWHRect(-0.73, -0.73, 1.46, 1.46), 198, 46, false, line('#FFFFFF', 0.09, 0.75, 0.03));
      canvas.drawArc(Skia.XYWHRect(-0.75, -0.75, 1.5, 1.5), 28, 34, false, line('#BEFFF0', 0.045, 0.5, 0.02));
    },
    60,
  );
}
