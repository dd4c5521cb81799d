import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { loadImage, paintImage } from '@/kit/canvas/paint';

/** A cup of tea on its saucer, and a puff of its steam. */
export type Cup = { picture: SkImage; puff: SkImage; radius: number; over: SkPaint };

/** The picture's half side, in radii of the saucer. */
export const REACH = 1.35;
export const CUP_PIXELS = 440;
const CUP = Skia.XYWHRect(0, 0, CUP_PIXELS, CUP_PIXELS);
const AROUND = Skia.XYWHRect(-1, -1, 2, 2);

export async function loadCup(radius: number, dark: boolean): Promise<Cup> {
  const picture = await loadImage(artPictures[dark ? 'tea-evening' : 'tea-day']);
  const puff = paintImage(64, 64, (canvas) => {
    const steam = Skia.Paint();
    const fade = [0.5, 0.18, 0].map((opacity) => Float32Array.of(1, 0.98, 0.95, opacity));
    steam.setShader(Skia.Shader.MakeRadialGradient({ x: 32, y: 32 }, 32, fade, [0, 0.5, 1], TileMode.Clamp));
    canvas.drawPaint(steam);
  });
  return { picture, puff, radius, over: Skia.Paint() };
}

/** Around (0, 0), as is its steam. */
export function drawCup(canvas: SkCanvas, { picture, radius, over }: Cup, here: number) {
  'worklet';
  over.setAlphaf(here);
  canvas.save();
  canvas.scale(REACH * radius, REACH * radius);
  canvas.drawImageRectOptions(picture, CUP, AROUND, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
}

const PUFFS = 9;
const PUFF = Skia.XYWHRect(0, 0, 64, 64);

/** Two thin wisps that rise, lean over and are gone. */
export function drawSteam(canvas: SkCanvas, { puff, radius, over }: Cup, seconds: number, strength: number) {
  'worklet';
  for (let n = 0; n < 2 * PUFFS; n++) {
    const age = (seconds * 0.13 + n / PUFFS + (n < PUFFS ? 0 : 0.055)) % 1;
    const wisp = n < PUFFS ? -1 : 1;
    const sway = Math.sin(age * 5 - seconds * 0.5 + wisp) * 0.2 * age;
    over.setAlphaf(0.55 * strength * Math.sin(Math.PI * Math.sqrt(age)) * (1 - 0.4 * age));
    canvas.save();
    canvas.translate(radius * (wisp * 0.13 + sway + 0.12 * age), -radius * (0.3 + 1.5 * age));
    canvas.scale(radius * (0.1 + 0.16 * age), radius * (0.24 + 0.2 * age));
    canvas.drawImageRectOptions(puff, PUFF, AROUND, FilterMode.Linear, MipmapMode.None, over);
    canvas.restore();
  }
}
