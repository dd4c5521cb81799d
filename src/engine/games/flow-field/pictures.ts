/*
 * Makes still images of works. The small one is computed pixel by pixel from the kept text and
 * needs no world; the large one draws the live world into an offscreen surface with the same code
 * as the screen.
 */
import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';
import { channels } from '@/kit/canvas/brush';
import { clamp, lerp } from '@/kit/numbers/random';
import { toAddress } from '../../shared/strokes/address';
import type { FieldArt } from './art';
import { drawField } from './draw';
import { sheetOf, type Work } from './kept';
import { COLS, INKS, ROWS, SHEET, STEP } from './looks';
import { formAt } from './vase';
import type { World } from './world';

const [WIDTH, HEIGHT] = [96, 144];
const CLAY = channels('#7DA9D8');
const THREADS = INKS.map((ink) => channels(ink));

/** A work as it looks from afar, a colour for each thread: no shader is needed for that. */
export function smallPicture(work: Work) {
  const pixels = new Uint8Array(4 * WIDTH * HEIGHT);
  // An untouched or unreadable work gives nothing here and comes out as plain clay.
  const sheet = sheetOf(work);
  for (let n = 0; n < WIDTH * HEIGHT; n++) {
    const x = ((n % WIDTH) + 0.5) / WIDTH;
    const y = (Math.floor(n / WIDTH) + 0.5) / HEIGHT;
    let [across, light, there] = [x, 1, 1];
    if (work.set) {
      // From -1 at the left edge of the vase to 1 at the right; pixels outside stay transparent.
      const side = (x - 0.5) / (0.46 * formAt(clamp((y - 0.04) / 0.92, 0, 1)));
      if (Math.abs(side) >= 1 || y < 0.04 || y > 0.96) continue;
      there = Math.min(1, (1 - Math.abs(side)) * 0.3 * WIDTH);
      // Unrolls the round wall, so that threads crowd towards the edges: a side of 0.5 lies at
      // 0.67 of the sheet.
      across = 0.5 + Math.asin(side) / Math.PI;
      light = 0.62 + 0.5 * Math.sqrt(1 - side * side) * (1 - 0.5 * (side + 0.5) ** 2);
    }
    // The 1 skips the column outside the sheet: the middle, 206 points, becomes 11.3, so columns
    // 11 and 12 are blended with a share of 0.3.
    const column = (across * SHEET.width) / STEP + 1;
    const row = (lerp(0.14, 0.86, y) * SHEET.height) / STEP + 1;
    // Stops one short of the last row and column, because the blend also reads the next ones.
    const at = Math.min(ROWS - 2, Math.floor(row)) * COLS + Math.min(COLS - 2, Math.floor(column));
    const [s, t] = [column % 1, row % 1];
    const between = (values: readonly number[]) =>
      lerp(lerp(values[at], values[at + 1], s), lerp(values[at + COLS], values[at + COLS + 1], s), t);
    const painted = sheet && between(sheet.paint) > 0.5;
    // neighbouring threads are finer than a pixel: three of them count as one
    const ink = painted ? THREADS[((Math.floor(between(sheet.level) / 2) % 7) + 7) % 7] : CLAY;
    // Colours are multiplied by the opacity, as the premultiplied format demands.
    for (let c = 0; c < 3; c++) pixels[4 * n + c] = there * clamp(ink[c] * light, 0, 255);
    pixels[4 * n + 3] = 255 * there;
  }
  const format = { width: WIDTH, height: HEIGHT, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * WIDTH);
  return image ? toAddress(image) : '';
}

/** What stands there now, so many pixels wide, as the address of an image. */
export function largePicture(world: World, art: FieldArt, width: number) {
  const { width: wide, height } = world.place;
  const surface = Skia.Surface.MakeOffscreen(width, Math.round((width * height) / wide));
  if (!surface) return undefined;
  const canvas = surface.getCanvas();
  // The drawing works in window points, so it is scaled to the asked width, and the height keeps
  // its proportion.
  canvas.scale(width / wide, width / wide);
  drawField(canvas, world, undefined, art);
  // Pending drawing has to be finished before the snapshot is taken.
  surface.flush();
  const address = toAddress(surface.makeImageSnapshot(), 92);
  surface.dispose();
  return address;
}
