import { BlendMode, FilterMode, MipmapMode, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';

const SIDE = 256;

/** A noise that repeats without a seam, as a picture: looking it up costs a frame far less than working it out. */
export const SMOKE = paintImage(SIDE, SIDE, (canvas) => {
  const paint = newPaint(BlendMode.Plus);
  paint.setShader(Skia.Shader.MakeFractalNoise(0.022, 0.026, 3, 4, SIDE, SIDE));
  canvas.drawColor(Skia.Color('#000000')); // noise has an opacity of its own, which would dim its colours
  canvas.drawPaint(paint);
}).makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
