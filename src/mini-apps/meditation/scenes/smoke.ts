import { FilterMode, MipmapMode, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';

const SIDE = 256;
/** Noise keeps near its middle: so it reaches from black to white. */
const STRETCH = [1.5, 0, 0, 0, -0.25, 0, 1.5, 0, 0, -0.25, 0, 0, 1.5, 0, -0.25, 0, 0, 0, 0, 1];

/** A noise that repeats without a seam, as a picture: looking it up costs a frame far less than working it out. */
export const SMOKE = paintImage(SIDE, SIDE, (canvas) => {
  const paint = newPaint();
  paint.setShader(Skia.Shader.MakeFractalNoise(0.022, 0.026, 3, 4, SIDE, SIDE));
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix(STRETCH));
  canvas.drawPaint(paint);
}).makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
