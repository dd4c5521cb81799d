import { FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { lerp, type Rand } from '@/kit/numbers/random';
import { PEBBLES, SILT } from './shaders';

const KINDS = 24;
const TILE = 64;

/** Draws one pebble of a kind, with the shadow that it throws on its neighbours. */
export type PebbleBrush = (canvas: SkCanvas, kind: number, x: number, y: number, size: number) => void;

export function newPebbles(): PebbleBrush {
  const paint = newPaint();
  paint.setShader(PEBBLES.makeShader([TILE]));
  const stones = paintImage(KINDS * TILE, TILE, (canvas) => canvas.drawPaint(paint));
  const shadow = paintImage(TILE, TILE, (canvas) => canvas.drawCircle(TILE / 2, TILE / 2, TILE * 0.34, fill('#060806', 0.75, 5)));
  const whole = Skia.XYWHRect(0, 0, TILE, TILE);
  const plain = newPaint();
  return (canvas, kind, x, y, size) => {
    const fallen = Skia.XYWHRect(x - 0.53 * size, y - 0.48 * size, 1.24 * size, 1.24 * size);
    canvas.drawImageRectOptions(shadow, whole, fallen, FilterMode.Linear, MipmapMode.None, plain);
    const its = Skia.XYWHRect((kind % KINDS) * TILE, 0, TILE, TILE);
    canvas.drawImageRectOptions(
      stones,
      its,
      Skia.XYWHRect(x - size / 2, y - size / 2, size, size),
      FilterMode.Linear,
      MipmapMode.Linear,
      plain,
    );
  };
}

/** What crosses an end of a tile goes on at the other. */
function wrapping(size: number, draw: PebbleBrush): PebbleBrush {
  return (canvas, kind, x, y, wide) => {
    for (const across of [-size, 0, size]) {
      for (const down of [-size, 0, size]) {
        const near = Math.abs(x + across - size / 2) < size / 2 + wide && Math.abs(y + down - size / 2) < size / 2 + wide;
        if (near) draw(canvas, kind, x + across, y + down, wide);
      }
    }
  };
}

/** The fine gravel between larger stones repeats after so many points. */
export const GRAVEL = 120;

export function newGravel(detail: number, rand: Rand, pebble: PebbleBrush) {
  const draw = wrapping(GRAVEL, pebble);
  const tile = paintImage(GRAVEL * detail, GRAVEL * detail, (canvas) => {
    canvas.scale(detail, detail);
    canvas.drawColor(Skia.Color('#221E16'));
    for (let i = 0; i < 900; i++) draw(canvas, Math.floor(24 * rand()), rand() * GRAVEL, rand() * GRAVEL, lerp(4, 9, rand() * rand()));
  });
  const paint = newPaint();
  const small = Skia.Matrix().scale(1 / detail, 1 / detail);
  paint.setShader(tile.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, small));
  return paint;
}

/** The ground below the water: gravel first, then ever larger stones, then silt. */
export function paintBed(canvas: SkCanvas, size: number, detail: number, rand: Rand) {
  const pebble = newPebbles();
  canvas.drawPaint(newGravel(detail, rand, pebble));
  const draw = wrapping(size, pebble);
  const many = Math.round(size ** 2 / 170);
  for (let i = 0; i < many; i++) {
    draw(canvas, Math.floor(24 * rand()), rand() * size, rand() * size, lerp(7, 11, rand()) + 17 * (i / many) ** 6 * rand());
  }
  const silt = newPaint();
  silt.setShader(SILT.makeShader([size]));
  canvas.drawPaint(silt);
}
