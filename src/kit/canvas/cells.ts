import { AlphaType, ColorType, FilterMode, MipmapMode, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';

/** A grid of cells as a shader, a pixel for each cell. Free it after use: the garbage collector is too slow for one a frame. */
export function showCells(cells: Uint8Array, cols: number, rows: number): SkShader | undefined {
  'worklet';
  const data = Skia.Data.fromBytes(cells);
  const format = { width: cols, height: rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, data, 4 * cols);
  data.dispose();
  const shader = image?.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  image?.dispose();
  return shader;
}
