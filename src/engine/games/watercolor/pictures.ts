import { AlphaType, ColorType, type SkImage, Skia } from '@shopify/react-native-skia';
import { paintImage } from '@/kit/canvas/paint';
import { toAddress } from '../../shared/strokes/address';
import { glance, LAMPS, type Lamp, LOOK } from './look';
import { unpackSheet } from './pack';
import { paintTooth } from './paper';
import type { Work } from './play';
import { COLS, ROWS } from './sheet';
import { paintSketch } from './sketches';

const RGBA = { alphaType: AlphaType.Premul, colorType: ColorType.RGBA_8888 };

/** What is left of the light for each root of what a colour swallows. */
const LEFT = Array.from({ length: 256 }, (_, root) => Math.exp(-3 * (root / 255) ** 2));

/** The sheet as it looks from afar, a pixel for each cell: no shader is needed for that. */
function mixLight(sheet: SkImage, lamp: Lamp) {
  const cells = sheet.readPixels(0, 0, { ...RGBA, width: 3 * COLS, height: ROWS }) as Uint8Array | null;
  const pixels = new Uint8Array(4 * COLS * ROWS).fill(255);
  for (let row = 0, to = 0; cells && row < ROWS; row++) {
    for (let col = 0, from = 12 * COLS * row; col < COLS; col++, from += 4, to += 4) {
      for (let c = 0; c < 3; c++) pixels[to + c] = 255 * lamp[c] * LEFT[cells[from + c]] * LEFT[cells[from + 4 * COLS + c]];
    }
  }
  return Skia.Image.MakeImage({ ...RGBA, width: COLS, height: ROWS }, Skia.Data.fromBytes(pixels), 4 * COLS);
}

/** A small picture of a work. */
export function paintSmall({ sheet: text, drawing }: Work, lamp = LAMPS.light) {
  const sheet = unpackSheet(text);
  const colours = mixLight(sheet, lamp);
  const sketch = paintSketch(drawing, 2 * COLS);
  const image = paintImage(2 * COLS, 2 * ROWS, (canvas) => {
    canvas.save();
    canvas.scale(2, 2);
    if (colours) canvas.drawImage(colours, 0, 0);
    canvas.restore();
    canvas.drawImage(sketch, 0, 0);
  });
  for (const used of [sheet, colours, sketch]) used?.dispose();
  return image;
}

/** For the shelf, as the address of an image. */
export const smallPicture = (work: Work) => toAddress(paintSmall(work), 88);

/** The work as it looks, so many pixels wide. */
export function paintWork({ sheet: text, drawing }: Work, width: number, lamp = LAMPS.light) {
  const surface = Skia.Surface.MakeOffscreen(width, (width * ROWS) / COLS);
  if (!surface) return;
  const [sheet, tooth, sketch] = [unpackSheet(text), paintTooth(256), paintSketch(drawing, width)];
  const paint = Skia.Paint();
  paint.setShader(LOOK.makeShaderWithChildren([0, 0, 3, ...lamp], glance(sheet, tooth)));
  const canvas = surface.getCanvas();
  canvas.save();
  canvas.scale(width / (3 * COLS), width / (3 * COLS));
  canvas.drawPaint(paint);
  canvas.restore();
  canvas.drawImage(sketch, 0, 0);
  surface.flush();
  const image = surface.makeImageSnapshot().makeNonTextureImage();
  for (const used of [sheet, tooth, sketch, surface]) used.dispose();
  return image;
}

/** The work alone, as the address of an image. */
export function largePicture(work: Work, width: number) {
  const image = paintWork(work, width);
  return image && toAddress(image, 94);
}
