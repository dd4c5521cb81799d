import { Skia, type SkPaint, type SkRuntimeEffect, type SkShader } from '@shopify/react-native-skia';
import { showCells } from '@/kit/canvas/cells';
import type { Coat } from './coat';

/** Shows a coat through a shader whose first child is `coat`, with a pixel for each cell. Its paint is for `drawRect`. */
export type Film = { effect: SkRuntimeEffect; uniforms: number[]; textures: SkShader[]; paint: SkPaint };

export const newFilm = (effect: SkRuntimeEffect, uniforms: number[], textures: SkShader[]): Film => ({
  effect,
  uniforms,
  textures,
  paint: Skia.Paint(),
});

/** Call it in frames after the coat has changed, not in others. */
export function refreshFilm({ effect, uniforms, textures, paint }: Film, { cols, rows, cells }: Coat) {
  'worklet';
  const coat = showCells(cells, cols, rows);
  if (!coat) return;
  const shader = effect.makeShaderWithChildren(uniforms, [coat, ...textures]);
  paint.setShader(shader);
  // The paint keeps what it needs. Left to the garbage collector, these would fill the memory during a long stroke.
  shader.dispose();
  coat.dispose();
}

export function freeFilm({ paint }: Film) {
  'worklet';
  paint.dispose();
}
