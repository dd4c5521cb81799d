import { ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawCat, paintCatShadow } from '@/kit/canvas/cat';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { type BottleArt, drawBottle } from './bottleArt';
import { catOn, type Mode, type Place, paintSill, paintSky, paneOf, SHOWN, sillPlace } from './room';
import { FAR, type Shelved, type TableWorld, tonesOn } from './tones';

type Art = BottleArt & { sill: SillArt };
export type SillArt = {
  sky: Still;
  frame: Still;
  cat: SkImage;
  shadow: Still;
  lit: SkPaint;
  near: SkPaint;
  far: SkPaint;
  veil: SkPaint;
  shade: Soft;
};

/** So much of a colour is left at a distance, and what the air adds. */
const haze = (share: number, [red, green, blue]: readonly number[]) => {
  const paint = newPaint();
  const air = (light: number) => light * (1 - share);
  paint.setColorFilter(
    Skia.ColorFilter.MakeMatrix([share, 0, 0, 0, air(red), 0, share, 0, 0, air(green), 0, 0, share, 0, air(blue), 0, 0, 0, 1, 0]),
  );
  return paint;
};

export async function paintSillArt(place: Place, dark: boolean, mode: Mode): Promise<SillArt> {
  const all = [0, 0, place.width, place.height] as const;
  return {
    sky: paintStill(all, (canvas) => paintSky(canvas, place, dark, mode), 0.6),
    frame: paintStill(all, (canvas) => paintSill(canvas, place, dark, mode), 1.5),
    cat: await loadImage(artPictures['window-grey']),
    shadow: paintCatShadow(),
    lit: newPaint(),
    near: dark ? haze(0.52, [0.24, 0.14, 0.24]) : haze(0.8, [1, 0.88, 0.74]),
    far: dark ? haze(0.3, [0.5, 0.3, 0.36]) : haze(0.45, [1, 0.86, 0.74]),
    veil: newPaint(),
    shade: newSoft(mode.shade, 40),
  };
}

export function freeSill({ sky, frame, cat, shadow, shade }: SillArt) {
  'worklet';
  for (const { image } of [sky, frame, shadow, shade.spot]) image.dispose();
  cat.dispose();
}

/** What a bottle holds, seen as hills: as wide as the window, and low. */
function drawHills(canvas: SkCanvas, { far, land }: Shelved, { place }: TableWorld, rise: number, mirrored: boolean, paint: SkPaint) {
  'worklet';
  const { x, y, width, height } = paneOf(place);
  const part = { x: land.x * FAR, y: land.y * FAR, width: land.width * FAR, height: land.height * FAR };
  const high = (0.3 + 0.4 * Math.min(1, land.height / 112)) * height + rise;
  canvas.save();
  if (mirrored) {
    canvas.translate(2 * x + width, 0);
    canvas.scale(-1, 1);
  }
  // softened, so that its cells are no steps
  canvas.drawImageRectCubic(far, part, { x, y: y + height - high, width, height: high }, 1, 0, paint);
  canvas.restore();
}

/** Outside lies the land that somebody has poured. */
function drawLand(canvas: SkCanvas, table: TableWorld, { sill }: Art) {
  'worklet';
  const bottle = table.shelf[table.land];
  if (!bottle) return;
  const tones = tonesOn(table, bottle);
  const { came, place } = table;
  const pane = paneOf(place);
  canvas.save();
  canvas.clipRect(pane, ClipOp.Intersect, false);
  sill.far.setAlphaf(came);
  sill.near.setAlphaf(came);
  drawHills(canvas, tones, table, 0.13 * pane.height - 16 * (1 - came), true, sill.far);
  drawHills(canvas, tones, table, -34 * (1 - came), false, sill.near);
  canvas.restore();
}

function drawSleeper(canvas: SkCanvas, { place, purr, ran, still }: TableWorld, { sill }: Art) {
  'worklet';
  const { x, y, size } = catOn(place);
  const tail = purr > 1 ? purr - 1 : 0;
  const breath = still ? 0 : 1.4 * ran;
  drawCat(
    canvas,
    { catX: x, base: y, catK: size, lampK: 1, breath, purr, tail, twitch: Math.max(0, purr - 1.9), t: ran },
    sill.cat,
    sill.shadow,
    sill.lit,
  );
}

function drawOnSill(canvas: SkCanvas, table: TableWorld, k: number, arrived: number, art: Art) {
  'worklet';
  const { shelf, place } = table;
  const bottle = shelf[shelf.length - 1 - k];
  const { x, y, size } = sillPlace(place, k);
  canvas.save();
  canvas.translate(x + 30 * size, y + 141 * size);
  canvas.scale(1, 0.13);
  drawSoft(canvas, 0, 0, 150 * size, 0.7 * arrived, art.sill.shade);
  canvas.restore();
  canvas.save();
  canvas.translate(lerp(place.x, x, arrived), lerp(place.y, y, arrived) - 40 * Math.sin(Math.PI * arrived) * (k === 0 ? 1 : 0));
  const scale = lerp(place.scale, size, arrived);
  canvas.scale(scale, scale);
  drawBottle(canvas, { shape: bottle.shape, cork: 1 }, tonesOn(table, bottle).image, art);
  canvas.restore();
}

/** The newest comes from the table, and stands in front of those of other evenings. */
export function drawSill(canvas: SkCanvas, table: TableWorld, art: Art) {
  'worklet';
  const { shelf, sill: arrived } = table;
  const { sill } = art;
  const there = smoothstep(0.12, 0.5, arrived);
  const layer = there < 1;
  if (layer) {
    sill.veil.setAlphaf(there);
    canvas.saveLayer(sill.veil);
  }
  drawStill(canvas, sill.sky, art.plain);
  drawLand(canvas, table, art);
  drawStill(canvas, sill.frame, art.plain);
  const count = Math.min(SHOWN, shelf.length);
  for (let k = count - 1; k >= 1; k--) drawOnSill(canvas, table, k, 1, art);
  if (shelf.length > 1) drawSleeper(canvas, table, art);
  if (layer) canvas.restore();
  if (count) drawOnSill(canvas, table, 0, smoothstep(0.1, 0.95, arrived), art);
}
