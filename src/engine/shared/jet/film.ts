import {
  FilterMode,
  MipmapMode,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { showCells } from '@/kit/canvas/cells';

/** How a surface that is being washed is shown, and pictures of what it looks like clean and dirty. */
export type WetFilm = { effect: SkRuntimeEffect; uniforms: number[]; pictures: SkShader[] };

/** What a world shows of it just now, and paints for those parts that need less. It is the world's own: a portrait of the game is drawn from another one, on another thread. */
export type Wet = { paint: SkPaint; calm: SkPaint[]; dirt?: SkShader; pool?: SkShader };

type Cells = { cols: number; rows: number };

/** Call it in frames in which dirt or water have changed. `stale` says that the dirt has. The first numbers of the shader are `now`. */
export function refreshWet(
  film: WetFilm,
  wet: Wet | undefined,
  dirt: Cells & { cells: Uint8Array },
  water: Cells & { bytes: Uint8Array },
  stale: boolean,
  now: readonly number[],
): Wet {
  'worklet';
  const shown: Wet = wet ?? { paint: Skia.Paint(), calm: [], dirt: undefined, pool: undefined };
  if (stale || !shown.dirt) {
    shown.dirt?.dispose();
    shown.dirt = showCells(dirt.cells, dirt.cols, dirt.rows);
  }
  const pool = showCells(water.bytes, water.cols, water.rows);
  if (!shown.dirt || !pool) return shown;
  for (let n = 0; n < now.length; n++) film.uniforms[n] = now[n];
  const shader = film.effect.makeShaderWithChildren(film.uniforms, [shown.dirt, pool, ...film.pictures]);
  shown.paint.setShader(shader);
  // The paint keeps what it needs. Left to the garbage collector, these would fill the memory during a long stroke.
  shader.dispose();
  shown.pool?.dispose();
  shown.pool = pool;
  return shown;
}

/** At the end of a world, or before another one takes its place. */
export function freeWet(world: { wet?: Wet }) {
  'worklet';
  world.wet?.paint.dispose();
  world.wet?.dirt?.dispose();
  world.wet?.pool?.dispose();
  for (const paint of world.wet?.calm ?? []) paint.dispose();
  world.wet = undefined;
}

export function freeWetFilm({ pictures }: WetFilm) {
  'worklet';
  for (const picture of pictures) picture.dispose();
}

/** A picture as a shader; the picture itself is no longer needed. */
export function textureOf(image: SkImage, tile = TileMode.Clamp) {
  const shader = image.makeShaderOptions(tile, tile, FilterMode.Linear, MipmapMode.None);
  image.dispose();
  return shader;
}
