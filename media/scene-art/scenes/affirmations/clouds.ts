import { AlphaType, BlendMode, ColorType, FilterMode, MipmapMode, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Rand, rng } from '@/kit/numbers/random';

const CLOUD = [1, 1, 0] as const;
const TOOTH = [0, 0, 1] as const;

/** Small images of chance, drawn large over one another. */
const LAYERS = [
  { cells: 4, part: 0.5, channels: CLOUD },
  { cells: 8, part: 0.25, channels: CLOUD },
  { cells: 16, part: 0.125, channels: CLOUD },
  { cells: 32, part: 0.0625, channels: CLOUD },
  { cells: 64, part: 0.0625, channels: CLOUD },
  { cells: 64, part: 0.3, channels: TOOTH },
  { cells: 128, part: 0.5, channels: TOOTH },
  { cells: 256, part: 0.2, channels: TOOTH },
];
const SIDE = 256;

/** The noise that the watercolour reads, laid edge to edge: red and green are clouds, blue is the tooth of the paper. */
export const CLOUDS = paintClouds();

function paintClouds() {
  const rand = rng(11);
  const image = paintImage(SIDE, SIDE, (canvas) => {
    canvas.clear(Skia.Color('black'));
    for (const { cells, part, channels } of LAYERS) {
      const dots = randomDots(rand, cells, channels);
      const paint = newPaint(BlendMode.Plus);
      paint.setAlphaf(part);
      const size = Skia.Matrix().scale(SIDE / cells, SIDE / cells);
      // Only in the large clouds would straight lines between the dots be seen.
      paint.setShader(
        cells < 32
          ? dots.makeShaderCubic(TileMode.Repeat, TileMode.Repeat, 0, 0.5, size)
          : dots.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size),
      );
      canvas.drawPaint(paint);
    }
  });
  return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
}

function randomDots(rand: Rand, cells: number, channels: readonly [number, number, number]) {
  const bytes = new Uint8Array(4 * cells * cells);
  for (let i = 0; i < bytes.length; i += 4) bytes.set([...channels.map((part) => 255 * part * rand()), 255], i);
  const format = { width: cells, height: cells, alphaType: AlphaType.Opaque, colorType: ColorType.RGBA_8888 };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(bytes), 4 * cells);
  if (!image) throw new Error('There is no memory for this noise');
  return image;
}
