import type { SkCanvas } from '@shopify/react-native-skia';
import { across, shape, stroke } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';

/** A blade of the foreground, 48 high, dark against the meadow: only its edge and its tip reach into the moonlight. */
export function paintBlade(canvas: SkCanvas, kind: number) {
  const bend = [-9, 6, 10][kind];
  const w = [1.7, 2.1, 1.5][kind];
  const up = (shades: readonly [string, string, string]) =>
    across(
      [0, 0],
      [0, -48],
      [
        [0, '#070E13'],
        [0.45, shades[0]],
        [0.8, shades[1]],
        [1, shades[2]],
      ],
    );
  const tip = `${bend} -48`;
  canvas.drawPath(shape(`M${-w} 0Q${-w} -27 ${tip}Q${w + 0.1 * bend} -25 ${w} 0Z`), up(['#10222A', '#223E46', '#44666C']));
  canvas.drawPath(shape(`M${w} 0Q${w + 0.1 * bend} -25 ${tip}`), stroke(up(['#1B333B', '#3E6067', '#7CA0A5']), 0.5));
}

/** A tuft of the meadow, up to 24 high, combed by the wind like the grass around it. */
export function paintTuft(canvas: SkCanvas, kind: number) {
  const comb = [0.5, -0.35, 0.75, -0.6][kind];
  for (let i = 0; i < 8; i++) {
    const id = 20 * kind + i;
    const x = 9 * (hash01(id) - 0.5);
    const height = 10 + 13 * hash01(id + 0.3);
    const lean = height * (comb * (0.5 + 0.5 * hash01(id + 0.1)) + 0.5 * (hash01(id + 0.6) - 0.5));
    const ink = across(
      [0, 0],
      [0, -height],
      [
        [0.1, '#08121A', 0.2],
        [0.95, ['#23414A', '#3A6068', '#5E868D'][i % 3], 0.75],
      ],
    );
    canvas.drawPath(shape(`M${x} 0Q${x + 0.15 * lean} ${-0.65 * height} ${x + lean} ${-height}`), stroke(ink, 1.25));
  }
}
