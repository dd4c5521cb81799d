import type { SkCanvas } from '@shopify/react-native-skia';
import { hash01 } from '@/kit/numbers/random';
import { drawTints, putTint, type Tints } from '../../shared/atlas/tints';
import { INKS } from './murals';
import { MARK, PAW } from './world';

const PAPER = [0.97, 0.95, 0.9] as const;

/** Dabs of powder, and paws in it, from the `first` number on. */
export function putDabs(
  canvas: SkCanvas,
  marks: readonly number[],
  first: number,
  wide: number,
  high: number,
  { dust, paws }: { dust: Tints; paws: Tints },
) {
  'worklet';
  for (let n = first; n < marks.length; n += MARK) {
    const [x, y, size, turn, ink] = [marks[n] * wide, marks[n + 1] * high, marks[n + 2] * wide, marks[n + 3], marks[n + 4]];
    if (ink >= PAW) {
      // What lies below it comes first, what falls on it later.
      drawTints(canvas, dust);
      const [pawRed, pawGreen, pawBlue] = ink === PAW ? PAPER : INKS[ink - PAW - 1];
      putTint(paws, 0, x, y, size, 0.9, pawRed, pawGreen, pawBlue, turn);
      drawTints(canvas, paws);
      continue;
    }
    const [red, green, blue] = INKS[ink];
    // no two handfuls are quite alike
    const own = 0.98 + 0.2 * hash01(n);
    putTint(dust, (n / MARK) % 4, x, y, size, marks[n + 5], own * red, own * green, own * blue, turn);
    if (dust.dots.places.length === dust.pool.places.length) drawTints(canvas, dust);
  }
  drawTints(canvas, dust);
}
