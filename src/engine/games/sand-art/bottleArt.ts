/*
 * Paints one bottle in layers, back to front: back glass, falling cork, sand, whatever the caller
 * adds, then front glass. Sand is not drawn grain by grain: a runtime effect turns the image of
 * tones into shaded sand within the hull path.
 */
import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  type SkPaint,
  type SkPath,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { Sand } from '../../shared/heights/sand';
import { BOTTLE } from './bottles';
import type { Mode } from './room';

const { mouth } = BOTTLE;

export type BottleArt = {
  mode: Mode;
  /** For each shape of bottle. */
  glass: Still[];
  back: Still[];
  hull: SkPath[];
  cork: Still;
  /**
   * Not the cells of `grains.ts`: only its `grains` are used here, as the effect's second child.
   */
  sand: Sand;
  effect: SkRuntimeEffect;
  traced: SkPaint;
  plain: SkPaint;
  dim: SkPaint;
};

function drawSandIn(canvas: SkCanvas, tones: SkImage, shape: number, { effect, mode, traced, sand, hull }: BottleArt) {
  'worklet';
  const seen = tones.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const shader = effect.makeShaderWithChildren([shape, ...mode.sunlight, ...mode.sky], [seen, sand.grains]);
  traced.setShader(shader);
  canvas.drawPath(hull[shape], traced);
  // The paint is shared between draws, so it lets go of the shader before that is disposed.
  traced.setShader(null);
  shader.dispose();
  seen.dispose();
}

/** A bottle with what is in it, around its middle. `between` draws what is inside with the sand. */
export function drawBottle(
  canvas: SkCanvas,
  { shape, cork }: { shape: number; cork: number },
  tones: SkImage,
  art: BottleArt,
  between?: (canvas: SkCanvas) => void,
) {
  'worklet';
  const { back, glass, cork: plug, dim, plain } = art;
  drawStill(canvas, back[shape], plain);
  if (cork > 0) {
    // The cork starts 130 above its rest and slows as it nears: at 0.275 `down` is 0.5, leaving
    // 32.5. It rests from 0.55 to 0.7, then sinks 14 into the neck.
    const down = cork < 0.55 ? 1 - cork / 0.55 : 0;
    const into = Math.max(0, (cork - 0.7) / 0.3);
    drawStamp(canvas, plug, 0, -mouth - 130 * down * down - 16 + 14 * into, 1, dim);
  }
  drawSandIn(canvas, tones, shape, art);
  between?.(canvas);
  drawStill(canvas, glass[shape], dim);
}
