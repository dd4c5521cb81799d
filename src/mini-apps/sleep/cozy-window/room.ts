import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPicture } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { fitTo } from '@/kit/canvas/paint';
import { record, SHARP } from '@/kit/canvas/still';
import type { WindowLayout } from './layout';
import { BOOKS, MUG, PAINTED, type Part, PLANT, ROOM, THINGS } from './pictures';

/** All that never moves, by lamp light and by night. The panes are holes. */
export type Room = { lamp: SkPicture; night: SkPicture };

/**
 * Where the painted room may be stretched to fit another window: between these lines, by turns. Corners, bars and the sill keep
 * their size, and so does everything below.
 */
const cuts = ({ s, W, H, wx, wy, ww, gx, gy, gw, gh, midX, midY, sillY }: WindowLayout, bottom: number) => ({
  across: [0, wx - 4 * s, gx + 12 * s, midX - 16 * s, midX + 16 * s, gx + gw - 12 * s, wx + ww + 4 * s, W],
  down: [
    0,
    wy - 4 * s,
    gy + 12 * s,
    midY - 16 * s,
    midY + 16 * s,
    gy + gh - 12 * s,
    sillY + 2 * s,
    Math.max(H, sillY + (bottom - PAINTED.sillY) * s),
  ],
});

const SOURCE = cuts(PAINTED, ROOM.height);

/** Both upper panes are empty: there is only the street. */
const isEmpty = (i: number, j: number) => (i === 3 || i === 5) && j === 3;

export function fitRoom(layout: WindowLayout, picture: SkImage, things: SkImage): Room {
  const { s, base, plantX, mugX, bookX } = layout;
  const target = cuts(layout, ROOM.height);
  const { image: room, detail } = fitTo(picture, (SHARP * s) / ROOM.detail);
  const edges = newPaint();
  edges.setAntiAlias(false); // or the pieces would show their seams
  const wall = newPaint(BlendMode.Src); // nothing shines through it
  wall.setAntiAlias(false);

  const drawPieces = (canvas: SkCanvas, row: number) => {
    for (let i = 1; i < target.across.length; i++) {
      for (let j = 1; j < target.down.length; j++) {
        if (isEmpty(i, j)) continue;
        const solid = i === 1 || j === 1 || i === target.across.length - 1 || j === target.down.length - 1;
        const source = between(SOURCE, i, j, ROOM.detail * detail, row * ROOM.height);
        canvas.drawImageRectOptions(room, source, between(target, i, j), FilterMode.Linear, MipmapMode.None, solid ? wall : edges);
      }
    }
  };
  const drawThing = (canvas: SkCanvas, { left, top, width, height, x, y }: Part, standsAt: number, row: number) => {
    const { detail } = THINGS;
    const source = Skia.XYWHRect(x * detail, (y + row * THINGS.height) * detail, width * detail, height * detail);
    const place = Skia.XYWHRect(standsAt + left * s, base + top * s, width * s, height * s);
    canvas.drawImageRectOptions(things, source, place, FilterMode.Linear, MipmapMode.Linear, newPaint());
  };
  const fit = (row: number) =>
    record((canvas) => {
      drawPieces(canvas, row);
      drawThing(canvas, PLANT, plantX, row);
      drawThing(canvas, MUG, mugX, row);
      drawThing(canvas, BOOKS, bookX, row);
    });
  const fitted = { lamp: fit(0), night: fit(1) };
  room.dispose();
  return fitted;
}

/** The piece before these two lines. */
function between({ across, down }: ReturnType<typeof cuts>, i: number, j: number, detail = 1, above = 0) {
  const [x, y] = [across[i - 1], down[j - 1]];
  return Skia.XYWHRect(x * detail, (y + above) * detail, (across[i] - x) * detail, (down[j] - y) * detail);
}

const FADING = newPaint();

/** Fades from one light to the other. */
export function drawWalls(canvas: SkCanvas, { lamp, night }: Room, lampK: number) {
  'worklet';
  if (lampK > 0.99) {
    canvas.drawPicture(lamp);
    return;
  }
  canvas.drawPicture(night);
  if (lampK < 0.01) return;
  FADING.setAlphaf(lampK);
  canvas.saveLayer(FADING);
  canvas.drawPicture(lamp);
  canvas.restore();
}
