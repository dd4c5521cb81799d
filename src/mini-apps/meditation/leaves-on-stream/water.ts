import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkRect,
  type SkShader,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint, tint } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { joined } from '@/kit/canvas/corners';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import type { PlayArea } from '@/kit/frame/area';
import { mix, WHITE } from '@/kit/numbers/colour';
import { edgeOf, newBanks, type Rock, type Side } from './course';
import { BANKS, PLACES, ROCKS, TUFTS, WAKE } from './pictures';
import { WATER } from './shaders';

/** What the stream is drawn with, made once for each size. */
export type StreamArt = {
  /** Where there is water to be seen. */
  water: SkRect;
  below: SkShader[];
  land: SkVertices[];
  landPaint: SkPaint;
  rocks: Dots;
  tufts: Dots;
  /** Where each tuft has its foot. */
  feet: { x: number; y: number }[];
  images: SkImage[];
};

const NAMES = ['stream-bed', 'stream-ripples', 'stream-places', 'stream-wake', 'stream-banks', 'stream-rocks', 'stream-tufts'] as const;

export async function paintStream(area: PlayArea): Promise<StreamArt> {
  const [bed, ripples, plain, wake, banks, stones, grass] = await Promise.all(NAMES.map((name) => loadImage(artPictures[name])));
  const { rocks, tufts } = newBanks(area.width, area.height);
  const places = paintPlaces(area, rocks, plain, wake);
  plain.dispose();
  wake.dispose();
  const landPaint = newPaint();
  landPaint.setShader(tiled(banks, TileMode.Repeat));
  return {
    water: waterOf(area),
    below: [tiled(bed, TileMode.Repeat), tiled(places, TileMode.Clamp), tiled(ripples, TileMode.Repeat)],
    land: [bendLand(-1, area), bendLand(1, area)],
    landPaint,
    rocks: {
      image: stones,
      sprites: rocks.map((_, i) => spriteOf(ROCKS, i, 0)),
      places: rocks.map(({ x, y }) => Skia.RSXform(1 / ROCKS.detail, 0, x + ROCKS.left, y + ROCKS.top)),
      paint: newPaint(),
    },
    tufts: {
      image: grass,
      sprites: tufts.map((_, i) => spriteOf(TUFTS, i % TUFTS.columns, Math.floor(i / TUFTS.columns))),
      places: tufts.map(() => Skia.RSXform(1, 0, 0, 0)),
      paint: newPaint(),
    },
    feet: tufts.map(({ x, y }) => ({ x, y })),
    images: [bed, ripples, places, banks, stones, grass],
  };
}

export function freeStream({ images, below }: StreamArt) {
  'worklet';
  for (const each of below) each.dispose();
  for (const each of images) each.dispose();
}

const tiled = (image: SkImage, mode: TileMode) => image.makeShaderOptions(mode, mode, FilterMode.Linear, MipmapMode.None);

const spriteOf = ({ width, height, detail }: { width: number; height: number; detail: number }, column: number, row: number) =>
  Skia.XYWHRect(column * width * detail, row * height * detail, width * detail, height * detail);

/** The rocks stand elsewhere on each screen, and the water knows. */
function paintPlaces({ width, height }: PlayArea, rocks: Rock[], plain: SkImage, wake: SkImage) {
  const whole = Skia.XYWHRect(0, 0, wake.width(), wake.height());
  const add = newPaint(BlendMode.Lighten);
  return paintImage(PLACES.width, PLACES.height, (canvas) => {
    canvas.drawImage(plain, 0, 0);
    canvas.scale(PLACES.width / width, PLACES.height / height);
    for (const rock of rocks) {
      const [rx, ry] = [rock.width / 2, rock.height / 2];
      const place = Skia.XYWHRect(rock.x + WAKE.left * rx, rock.y + WAKE.top * ry, WAKE.width * rx, WAKE.height * ry);
      canvas.drawImageRectOptions(wake, whole, place, FilterMode.Linear, MipmapMode.Linear, add);
    }
  });
}

/** From the farthest bend on the left to that on the right, and a little more: the banks lie over it. */
function waterOf({ width, height }: PlayArea): SkRect {
  const heights = Array.from({ length: Math.ceil(height / 20) + 1 }, (_, i) => 20 * i);
  const left = Math.min(...heights.map((y) => edgeOf(-1, y, width, height))) - 6;
  const right = Math.max(...heights.map((y) => edgeOf(1, y, width, height))) + 6;
  return { x: left, y: 0, width: right - left, height };
}

const SHADE = [10, 20, 8] as const;

/** The straight picture of a bank, bent along the water. Trees stand to both sides, so it lies in their shade. */
function bendLand(side: Side, { width, height }: PlayArea) {
  const { wide, wet, detail } = BANKS;
  const scale = Math.max(1, width / 450); // on a tablet a bank is wider than its picture
  const columns = [1 - wet, 24, 64, 104, wide - wet - 1];
  const places: SkPoint[] = [];
  const sources: SkPoint[] = [];
  const colours: SkColor[] = [];
  const corners: number[] = [];
  const edge = side < 0 ? wide - wet : wide + wet;
  for (let row = 0; 10 * (row - 1) < height; row++) {
    const y = 10 * row;
    for (const [column, far] of columns.entries()) {
      const x = edgeOf(side, y, width, height) + side * far * scale;
      const shade = 0.55 * Math.min(1, Math.max(0, 1 - (side < 0 ? x : width - x) / (0.25 * width)));
      places.push(Skia.Point(x, y));
      sources.push(Skia.Point((edge + side * far) * detail, (y / scale) * detail));
      colours.push(tint(mix(WHITE, SHADE, shade)));
      if (row === 0 || column === 0) continue;
      const here = row * columns.length + column;
      const above = here - columns.length;
      corners.push(above - 1, above, here - 1, above, here - 1, here);
    }
  }
  return Skia.MakeVertices(VertexMode.Triangles, places, sources, joined(colours), corners);
}

/** How fast the surface runs, in points for each second of the water's time: as fast as the leaves on it. */
const FLOW = 41;
/** How long each layer of ripples is along the stream, and how its speed differs from that of the leaves. */
const LAYERS = [
  { long: 230 / 0.55, pace: 1 },
  { long: 128 / 0.5, pace: 0.86 },
  { long: 230 / 0.16, pace: 1.2 },
];

/** The stones on the ground are hardly painted finer than a pixel a point, and the water blurs them. */
const MOVING = newCoarse(WATER, 1);

/** `time` is the water's own, in seconds. */
export function drawWater(canvas: SkCanvas, { width, height }: PlayArea, time: number, { water, below }: StreamArt) {
  'worklet';
  // Whole tiles are left out: the numbers stay small all night.
  const drift = LAYERS.map(({ long, pace }) => ((time * FLOW * pace) / long) % 1);
  drawCoarse(canvas, MOVING, [width, height, ...drift], below, water);
}

export function drawBanks(canvas: SkCanvas, seconds: number, { land, landPaint, rocks, tufts, feet }: StreamArt) {
  'worklet';
  for (const bank of land) canvas.drawVertices(bank, BlendMode.Modulate, landPaint);
  drawDots(canvas, rocks);
  const { left, top, detail } = TUFTS;
  for (let i = 0; i < feet.length; i++) {
    const { x, y } = feet[i];
    // A breath of wind now and then, which runs down the valley.
    const wind = 0.5 + 0.5 * Math.sin(0.4 * seconds - y / 110);
    const turn = 0.07 * wind * Math.sin(1.3 * seconds + 2.4 * i);
    const cos = Math.cos(turn) / detail;
    const sin = Math.sin(turn) / detail;
    const footX = -left * detail;
    const footY = -top * detail;
    tufts.places[i].set(cos, sin, x - cos * footX + sin * footY, y - sin * footX - cos * footY);
  }
  drawDots(canvas, tufts);
}
