import { FillType, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPath, TileMode } from '@shopify/react-native-skia';
import { inside, line, newPaint } from '@/kit/canvas/brush';
import { drawStill, paintStill, record, type Still } from '@/kit/canvas/still';
import { rng } from '@/kit/numbers/random';
import { GARDEN, GRASS, IRIS, MAPLE, STONES, TUFT, TUFTS } from './pictures';
import type { PondState } from './sim';

type Plant = typeof IRIS;
type Size = Pick<PondState, 'W' | 'H' | 's' | 'bank'>;

const PLAIN = newPaint();

/** Draws a part of a picture so that its root stands at a place. */
function plant(canvas: SkCanvas, garden: SkImage, { left, top, width, height, x, y }: Plant, [atX, atY]: [number, number], s: number) {
  const { detail } = GARDEN;
  const from = Skia.XYWHRect(x * detail, y * detail, width * detail, height * detail);
  const to = Skia.XYWHRect(atX + left * s, atY + top * s, width * s, height * s);
  canvas.drawImageRectOptions(garden, from, to, FilterMode.Linear, MipmapMode.Linear, PLAIN);
}

function layGrass(canvas: SkCanvas, bank: SkPath, garden: SkImage, s: number) {
  const tile = paintStill([0, 0, GRASS.width, GRASS.height], (tile) => plant(tile, garden, GRASS, [0, 0], 1), GARDEN.detail);
  const grass = newPaint();
  const size = Skia.Matrix().scale(s / GARDEN.detail, s / GARDEN.detail);
  grass.setShader(tile.image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  canvas.drawPath(bank, grass);
}

/** Stones side by side along the water's edge, each with its moss towards the bank. */
function layStones(canvas: SkCanvas, pond: SkPath, stones: SkImage, { W, H, s }: Size) {
  const rand = rng(4242);
  const cell = Math.ceil(STONES.size * STONES.detail);
  const edge = Skia.ContourMeasureIter(pond, true, 1).next();
  for (let far = 0; edge && s > 0 && far < edge.length(); ) {
    const [point, tangent] = edge.getPosTan(far);
    const inward = -tangent.y * (W / 2 - point.x) + tangent.x * (H / 2 - point.y) < 0 ? -1 : 1;
    const [nx, ny] = [-tangent.y * inward, tangent.x * inward];
    const radius = (15 + 15 * rand()) * s;
    const way = (Math.round(Math.atan2(ny, nx) / (Math.PI / 4)) + STONES.ways) % STONES.ways;
    const from = Skia.XYWHRect(Math.floor(STONES.kinds * rand()) * cell, way * cell, cell, cell);
    const size = (STONES.size * radius) / STONES.radius;
    const to = Skia.XYWHRect(point.x - 0.2 * radius * nx - size / 2, point.y - 0.2 * radius * ny - size / 2, size, size);
    canvas.drawImageRectOptions(stones, from, to, FilterMode.Linear, MipmapMode.Linear, PLAIN);
    far += radius * (1.25 + 0.5 * rand());
  }
}

function growTufts(canvas: SkCanvas, garden: SkImage, { W, H, s, bank }: Size) {
  const rand = rng(17);
  for (let i = 0; i < 22; i++) {
    const at = rand();
    const feet: [number, number][] = [
      [at * W, 0.6 * bank],
      [W - 0.5 * bank, at * H],
      [at * W, H - 0.3 * bank],
      [0.5 * bank, at * H],
    ];
    growTuft(canvas, garden, i, feet[i % 4], s);
  }
}

function growTuft(canvas: SkCanvas, garden: SkImage, i: number, foot: [number, number], s: number) {
  const kind = { ...TUFT, x: TUFT.x + (i % 2) * TUFT.width, y: TUFT.y + (Math.floor(i / 2) % (TUFTS / 2)) * TUFT.height };
  plant(canvas, garden, kind, foot, s);
}

/** The garden behind the header. */
function growGarden(canvas: SkCanvas, garden: SkImage, { W, s }: Size, above: number) {
  const rand = rng(23);
  for (let i = 0; i < 16; i++) growTuft(canvas, garden, i, [rand() * W, -rand() * above], s);
}

/** The bank darkens the water below it. Nothing of that is sharp. */
function shadeWater(canvas: SkCanvas, pond: SkPath, { W, H, s }: Size) {
  const shade = paintStill(
    [0, 0, W, H],
    (soft) =>
      inside(soft, pond, () => {
        soft.drawPath(pond, line('#08201E', 26 * s, 0.55, 12 * s));
        soft.translate(3 * s, 5 * s);
        soft.drawPath(pond, line('#06201E', 44 * s, 0.45, 6 * s));
      }),
    0.25,
  );
  drawStill(canvas, shade, PLAIN);
}

/**
 * The bank around the pond, in four stills along the edges of the scene: its middle is empty. It goes on `above` the pond. The same
 * size always gives the same bank.
 */
export function paintBorder(size: Size, above: number, stones: SkImage, garden: SkImage): Still[] {
  const { W, H, s, bank } = size;
  const corner = 70 * s;
  const water = Skia.RRectXY(Skia.XYWHRect(bank, bank, Math.max(0, W - 2 * bank), Math.max(0, H - 2 * bank)), corner, corner);
  const pond = Skia.PathBuilder.Make().addRRect(water).detach();
  const ground = Skia.PathBuilder.Make()
    .addRect(Skia.XYWHRect(0, -above, W, H + above))
    .addPath(pond);
  const border = record((canvas) => {
    shadeWater(canvas, pond, size);
    layGrass(canvas, ground.setFillType(FillType.EvenOdd).detach(), garden, s);
    layStones(canvas, pond, stones, size);
    growTufts(canvas, garden, size);
    growGarden(canvas, garden, size, above);
    plant(canvas, garden, IRIS, [bank + 30 * s, H - bank - 34 * s], s);
    plant(canvas, garden, MAPLE, [W, 0], s);
  });
  // Whole points and pixels: where two strips overlapped, the shade would show a line.
  const top = Math.ceil(170 * s);
  const left = Math.ceil(64 * s);
  const right = Math.floor(W - left);
  const foot = Math.floor(H - 106 * s);
  const strips = [
    [0, -above, W, top + above],
    [0, top, left, foot - top],
    [right, top, W - right, foot - top],
    [0, foot, W, H - foot],
  ] as const;
  return strips.map((strip) => paintStill(strip, (canvas) => canvas.drawPicture(border), 2));
}
