import { BlendMode, Skia } from '@shopify/react-native-skia';
import { newPaint, tint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { COLS, ROWS } from './sheet';

/** Noise of three kinds, one in each colour, so strong around the middle. */
function noise(across: number, octaves: number, seed: number, strength: number) {
  const paint = newPaint();
  paint.setShader(Skia.Shader.MakeFractalNoise(1 / across, 1 / across, octaves, seed, 0, 0));
  const middle = 0.5 - strength / 2;
  paint.setColorFilter(
    Skia.ColorFilter.MakeMatrix([strength, 0, 0, 0, middle, 0, strength, 0, 0, middle, 0, 0, strength, 0, middle, 0, 0, 0, 0, 1]),
  );
  return paint;
}

/** How easily water goes through the sheet, in red: along fine threads. How rough it is, in green. One pixel for each cell. */
export function paintFibres() {
  const away = newPaint(BlendMode.Difference);
  away.setColor(tint('#800000'));
  const threads = newPaint();
  threads.setColorFilter(Skia.ColorFilter.MakeMatrix([-3.4, 0, 0, 0, 1.05, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1]));
  const raw = paintImage(COLS, ROWS, (canvas) => {
    canvas.drawPaint(noise(11, 3, 11, 2.4));
    canvas.drawPaint(away);
  });
  const fibres = paintImage(COLS, ROWS, (canvas) => canvas.drawImage(raw, 0, 0, threads));
  raw.dispose();
  return fibres;
}

/** The tooth of the paper, of so many pixels: colour gathers in its hollows. */
export const paintTooth = (size: number) => paintImage(size, size, (canvas) => canvas.drawPaint(noise(2.6, 2, 5, 1.8)));
