import {
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImageFilter,
  Skia,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
} from '@shopify/react-native-skia';
import { PixelRatio, Platform } from 'react-native';
import { newPaint } from './brush';

type WebFilter = SkImageFilter & { ref: unknown };

/** Draws what it is given so many times as wide and as high. */
function newLens(wide: number, high: number): SkImageFilter {
  const matrix = Skia.Matrix().scale(wide, high);
  if (Platform.OS !== 'web') return Skia.ImageFilter.MakeMatrixTransform(matrix, FilterMode.Linear, MipmapMode.None);
  // The library leaves this filter out in browsers, though their canvas has it.
  const { ImageFilter, FilterMode: Filter, MipmapMode: Mipmap } = CanvasKit;
  const lens = Skia.ImageFilter.MakeOffset(0, 0) as WebFilter;
  lens.ref = ImageFilter.MakeMatrixTransform(matrix.get(), { filter: Filter.Linear, mipmap: Mipmap.None }, null);
  return lens;
}

/**
 * For a shader that costs much and whose picture is soft, like light, smoke and water: the phone works it out once for each `grain`
 * points, across and down, and scales that up. A phone has some nine pixels for each point, so this is what makes such scenes cheap.
 * What changes less from top to bottom than from side to side can do with another grain `down`.
 */
export function newCoarse(effect: SkRuntimeEffect, grain: number, down = grain) {
  const [wide, high] = [grain * PixelRatio.get(), down * PixelRatio.get()];
  return { effect, lens: newLens(wide, high), small: Skia.Matrix().scale(1 / wide, 1 / high), paint: newPaint() };
}

export type Coarse = ReturnType<typeof newCoarse>;

export function drawCoarse(
  canvas: SkCanvas,
  { effect, lens, small, paint }: Coarse,
  uniforms: number[],
  images: SkShader[],
  place: SkRect,
) {
  'worklet';
  const shader = effect.makeShaderWithChildren(uniforms, images, small);
  const picture = Skia.ImageFilter.MakeShader(shader);
  const enlarged = Skia.ImageFilter.MakeCompose(lens, picture);
  paint.setImageFilter(enlarged);
  canvas.save();
  canvas.clipRect(place, ClipOp.Intersect, false);
  canvas.drawPaint(paint);
  canvas.restore();
  for (const used of [shader, picture, enlarged]) used.dispose(); // the paint keeps what it needs
}
