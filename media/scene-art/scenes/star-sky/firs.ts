import type { SkCanvas } from '@shopify/react-native-skia';
import { fill, line, polygon } from '@/kit/canvas/brush';
import { hash01, lerp } from '@/kit/numbers/random';

/**
 * A spruce against the night: boughs that hang more the lower they grow and turn up again at their tips, each with its curtain of twigs.
 * Some are short or missing, and no two trees are alike. `x` and `base` are its foot, `half` is its reach to either side.
 */
export function drawFir(canvas: SkCanvas, x: number, base: number, height: number, half: number, colour: string, seed: number) {
  const lean = (hash01(seed + 0.3) - 0.5) * 0.05 * height;
  const stem = (t: number) => x + lean * (1 - t) ** 2; // t runs from the top (0) to the foot (1)
  const top = base - height;
  const wood = fill(colour);
  const fine = Math.max(0.28, 0.0055 * height);
  const twig = line(colour, fine);
  canvas.drawPath(
    polygon([
      [stem(0), top - 0.03 * height],
      [x + 0.014 * height, base + 3],
      [x - 0.014 * height, base + 3],
    ]),
    wood,
  );

  let chance = 0;
  const next = () => hash01(seed * 7.7 + chance++ * 1.37);
  const boughs = Math.round(52 + 0.5 * height);
  for (let bough = 0; bough < boughs; bough++) {
    const t = 0.012 + 0.965 * ((bough + 2.4 * next()) / (boughs + 2)) ** 0.95;
    const side = bough % 2 ? 1 : -1;
    const gap = next() < 0.18 ? 0.5 : 1;
    const reach = half * (0.035 + 0.965 * t ** 0.86) * lerp(0.55, 1.12, next()) * gap;
    const [from, y] = [stem(t), top + t * height];
    const droop = lerp(-0.5, 0.78, t ** 0.4) * lerp(0.8, 1.2, next());
    const rise = lerp(0.05, 0.3, t);
    const at = (u: number) => [from + side * reach * u, y + reach * (droop * u - rise * u ** 3)] as const;
    const steps = Math.max(3, Math.round(reach / (1.7 * fine)));
    const hang = lerp(0.003, 0.042, t ** 0.7) * height;
    for (let step = 0; step < steps; step++) {
      const [u, v] = [step / steps, (step + 1) / steps];
      const [x0, y0] = at(u);
      const [x1, y1] = at(v);
      canvas.drawLine(x0, y0, x1, y1, twig);
      const down = hang * (1.15 - 0.85 * u) * lerp(0.45, 1.15, next());
      canvas.drawLine(x1, y1, x1 + side * down * lerp(0.15, 0.7, next()), y1 + down, twig);
      if (step % 2) canvas.drawLine(x1, y1, x1 + side * 0.35 * down, y1 - 0.3 * down * next(), twig);
    }
  }
}
