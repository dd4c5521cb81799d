import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPath, type SkRect, TileMode } from '@shopify/react-native-skia';
import type { Matter, NightArt } from './art';
import { COARSE } from './film';
import { LAND } from './looks';

/** What the torch draws now: its bright line begins earlier, as on the sheet. */
export type Live = { way: SkPath; bright: SkPath };
export type Sky = { open: number; print: number; live?: Live; glowing: SkImage };

/** A place or somebody in it, in all the light that has fallen there. `x`, `y` and `size` say where its picture stands; `left` and
 * `top`, where the canvas has been moved to. */
export function drawMatter(
  canvas: SkCanvas,
  { colours, faces }: Matter,
  [x, y, size, detail, left = 0, top = 0]: readonly number[],
  light: SkImage,
  high: number,
  { open, print }: Sky,
  { effect, skin, dusk, base }: NightArt,
  parts?: readonly SkRect[],
) {
  'worklet';
  const lit = light.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  // a place has no sides that could be seen
  const sides = parts ? TileMode.Clamp : TileMode.Decal;
  const day = colours.makeShaderOptions(sides, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const turned = faces.makeShaderOptions(sides, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const shader = effect.makeShaderWithChildren(
    [detail, x, y, size, -left, LAND.height - high - top, COARSE, dusk * open, print, ...base.map((part) => part * (1 - open))],
    [day, turned, lit],
  );
  skin.setShader(shader);
  if (parts) for (const part of parts) canvas.drawRect(part, skin);
  else canvas.drawRect({ x, y, width: (colours.width() * size) / detail, height: (colours.height() * size) / detail }, skin);
  skin.setShader(null);
  for (const used of [shader, lit, day, turned]) used.dispose();
}
