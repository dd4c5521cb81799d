import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { type Colour, WHITE } from '@/kit/numbers/colour';
import type { Places } from './places';
import { FRAME, SILL, WALL } from './shipped';

export type Wall = 'mint' | 'cream' | 'sky' | 'rose' | 'sand';
export type Frame = 'pine' | 'white' | 'walnut' | 'green';

const WALLS: Record<Wall, Colour> = {
  mint: [198, 224, 186],
  cream: [240, 222, 186],
  sky: [186, 212, 224],
  rose: [236, 204, 194],
  sand: [226, 206, 176],
};

/** The frame is painted as pale pine; this is what it is multiplied by, for other woods and for paint through which the wood can be seen. */
const WOODS: Record<Frame, Colour> = {
  pine: [255, 255, 255],
  white: [262, 288, 352],
  walnut: [214, 180, 158],
  green: [162, 224, 262],
};

/** The same walls when a lamp burns. */
const EVENING: Record<Wall, Colour> = {
  mint: [40, 70, 58],
  cream: [82, 64, 44],
  sky: [36, 58, 80],
  rose: [86, 54, 54],
  sand: [76, 60, 46],
};

const SHADOW: Colour = [24, 22, 30];

export type Room = {
  images: SkImage[];
  wall: SkPaint;
  light: SkPaint;
  wood: SkPaint;
  window: SkRect;
  /** The frame in eight pieces: where each lies in its picture, and where on the wall. */
  pieces: { from: SkRect; to: SkRect }[];
  sill: { from: SkRect; to: SkRect };
};

export async function newRoom(wall: Wall, frame: Frame, dark: boolean, places: Places, width: number, height: number): Promise<Room> {
  const images = await Promise.all((['window-frame', 'window-sill', 'window-wall'] as const).map((name) => loadImage(artPictures[name])));

  const clay = newPaint();
  const size = Skia.Matrix();
  size.scale(WALL.points / WALL.pixels, WALL.points / WALL.pixels);
  clay.setShader(images[2].makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  const rows = (dark ? EVENING : WALLS)[wall].flatMap((channel) => [(0.2 * channel) / 255, 0, 0, 0, (0.9 * channel) / 255]);
  clay.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 0, 1]));

  const light = across(
    [0, 0],
    [width, 0.95 * height],
    [
      [0, dark ? '#FFC98A' : WHITE, dark ? 0.14 : 0.34],
      [0.5, dark ? '#FFC98A' : WHITE, 0],
      [0.5, SHADOW, 0],
      [1, SHADOW, dark ? 0.45 : 0.24],
    ],
  );
  const wood = newPaint();
  wood.setAntiAlias(false); // the pieces must not show where they meet
  const [red, green, blue] = WOODS[frame].map((channel, at) => (channel / 255) * (dark ? [0.54, 0.47, 0.44][at] : 1));
  wood.setColorFilter(colourShare(red, green, blue));
  return {
    images,
    wall: clay,
    light,
    wood,
    window: Skia.XYWHRect(0, 0, width, height),
    pieces: cut(places),
    sill: {
      from: Skia.XYWHRect(0, 0, images[1].width(), images[1].height()),
      to: Skia.XYWHRect(-6, places.sill - 3, width + 12, (SILL.height * places.deep) / SILL.deep),
    },
  };
}

/** The corners keep their shape, the sides between them are stretched. */
function cut({ pane, bar }: Places) {
  const { detail, margin, corner } = FRAME;
  const scale = bar / FRAME.bar;
  const edge = (1 + margin / FRAME.bar) * bar;
  const lines = (long: number, start: number, size: number) => ({
    from: [0, corner, long - corner, long].map((at) => at * detail),
    to: [start - edge, start - edge + corner * scale, start + size + edge - corner * scale, start + size + edge],
  });
  const [x, y] = [lines(FRAME.width, pane.x, pane.width), lines(FRAME.height, pane.y, pane.height)];
  const rect = (side: 'from' | 'to', col: number, row: number) =>
    Skia.XYWHRect(x[side][col], y[side][row], x[side][col + 1] - x[side][col], y[side][row + 1] - y[side][row]);
  return [0, 1, 2, 3, 5, 6, 7, 8].map((n) => {
    const [col, row] = [n % 3, Math.floor(n / 3)];
    return { from: rect('from', col, row), to: rect('to', col, row) };
  });
}

export function drawWall(canvas: SkCanvas, { wall, light, window }: Room) {
  'worklet';
  canvas.drawRect(window, wall);
  canvas.drawRect(window, light);
}

/** The frame lies over the glass: its shadow falls on it. */
export function drawFrame(canvas: SkCanvas, { images, pieces, sill, wood }: Room) {
  'worklet';
  for (const { from, to } of pieces) canvas.drawImageRectOptions(images[0], from, to, FilterMode.Linear, MipmapMode.None, wood);
  canvas.drawImageRectOptions(images[1], sill.from, sill.to, FilterMode.Linear, MipmapMode.None, wood);
}

export function freeRoom({ images }: Room) {
  'worklet';
  for (const image of images) image.dispose();
}
