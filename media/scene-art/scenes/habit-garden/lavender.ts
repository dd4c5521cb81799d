import type { SkCanvas } from '@shopify/react-native-skia';
import type { Point } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { mix, PLANTS, STEM_HEIGHT } from '@/mini-apps/mind/habit-garden/plants';
import { paintLeaf, paintStalk } from './leaf';
import type { Foliage } from './plant';

const UP = -Math.PI / 2;

/** A grey-green tuft, and above it slender stems that end in spikes of small flowers. */
export function paintLavender(canvas: SkCanvas, stage: number, H: number, { light, dark, droop }: Foliage) {
  const { stem } = PLANTS.lavender;
  const count = [0, 1, 3, 4, 5, 6][stage];
  const h = H * STEM_HEIGHT[stage];

  const needle = (at: Point, angle: number, length: number, seed: number, width = 0.0125) =>
    paintLeaf(canvas, {
      at,
      angle,
      length,
      width: width * H,
      form: 'needle',
      curl: (angle - UP) * (0.35 + 0.5 * droop),
      colours: [mix(dark, '#4C7A66', 0.3), mix(light, '#E4F0DC', 0.3)],
      shade: dark,
      midrib: mix(light, '#FFFFFF', 0.4),
      rim: 0.45,
      shadow: 0.28,
      seed,
    });

  const tuft = stage * stage + stage;
  for (let i = 0; i < tuft; i++) {
    const turn = 1.25 * (((i * 7) % tuft) / tuft - 0.5) * 2;
    needle(
      [0.02 * H * turn, 0.002 * H],
      UP + turn + 0.1 * wobble(i),
      H * (0.07 + 0.02 * stage) * (1 - 0.3 * Math.abs(turn)),
      i + 40,
      0.009,
    );
  }

  const stems = Array.from({ length: count }, (_, i) => {
    const u = count === 1 ? 0 : i / (count - 1) - 0.5;
    const s = h * (1 - 0.35 * Math.abs(u)) * (1 + 0.03 * wobble(i + 2));
    return { u, s, tip: 0.32 * u * H, i };
  }).sort((a, b) => Math.abs(b.u) - Math.abs(a.u)); // the middle one stands in front
  for (const { u, s, tip, i } of stems) {
    const on = (t: number): Point => {
      const [a, b, c] = [(1 - t) ** 2, 2 * t * (1 - t), t * t];
      return [a * 0.04 * u * H + b * 0.3 * tip + c * tip, -s * (0.5 * b + c)];
    };
    paintStalk(canvas, on(0), [0.3 * tip, -0.5 * s], on(1), Math.max(1.4, 0.012 * H), [mix(stem, '#4F7A60', 0.5), stem], 0.75);
    for (let pair = 0; pair < Math.min(3, stage); pair++)
      for (const side of [-1, 1]) {
        const t = 0.16 + 0.13 * pair + 0.04 * wobble(i + pair + 0.3 * side);
        needle(on(t), UP + side * (0.62 + 0.3 * droop) + 0.4 * u, H * (0.1 - 0.02 * pair) * (0.6 + 0.08 * stage), i + pair + side, 0.0095);
      }
    if (stage < 4) {
      for (const turn of [-0.85, 0.85, -0.4, 0.4, 0])
        needle(on(0.985), UP + turn + 0.4 * u, (0.052 - 0.012 * Math.abs(turn)) * H, i + turn, 0.0055);
      for (const side of [-1, 1]) for (const t of [0.62, 0.8]) needle(on(t), UP + 0.75 * side + 0.4 * u, 0.045 * H, i + t + side, 0.0055);
      continue;
    }
    const lean = 0.35 * u;
    paintSpike(canvas, H, stage === 5, (j) => on(1 - 0.04 * j), lean, i);
  }

  const basal = Math.min(4, stage + 1);
  for (let i = 0; i < basal; i++) {
    const side = i % 2 ? 1 : -1;
    needle([side * 0.01 * H, -0.01 * H], UP + side * (0.5 + 0.18 * i), H * (0.13 + 0.012 * stage), i, 0.016);
  }
}

const WHORLS = 10;

/** Whorl above whorl, painted from below; the lowest stands a little apart, as in a garden. */
function paintSpike(canvas: SkCanvas, H: number, open: boolean, place: (j: number) => Point, lean: number, seed: number) {
  const { leaf, petal, petal2 } = PLANTS.lavender;
  const bud = mix(leaf, petal, 0.45);
  const deep = mix(petal2, '#43308C', 0.5);
  for (let j = WHORLS; j >= 0; j--) {
    const [x, y] = place(j === WHORLS ? j + 1.3 : 0.9 * j);
    const size = H * (j === WHORLS ? 0.72 : 0.62 + 0.46 * Math.sin((Math.PI * (j + 0.6)) / (WHORLS + 1.5))) * (open ? 1 : 0.86);
    const age = j / WHORLS; // the lowest open first
    for (const turn of [-1.1, 1.1, -0.75, 0.75, -0.4, 0.4, 0]) {
      const v = wobble(seed * 7 + j + turn);
      paintLeaf(canvas, {
        at: [x + 0.006 * size * Math.sign(turn), y + 0.01 * size],
        angle: UP + lean + turn + 0.2 * v,
        length: 0.035 * size * (1 + 0.15 * v),
        width: 0.0072 * size,
        form: 'cup',
        curl: -0.8 * turn,
        colours: open ? [deep, mix(petal2, deep, 0.3 + 0.3 * v)] : [mix(bud, '#5E7F74', 0.4), mix(bud, petal, 0.25 + 0.2 * v)],
        shade: open ? deep : mix(bud, '#4E6A72', 0.6),
        shadow: turn === 0 ? 0.4 : 0,
        plain: true,
        seed: seed + j + turn,
      });
    }
    if (!open || j < 1) continue;
    // Small lips open out of the buds, paler than these.
    const flowers = 2 + Math.round(2 * age + wobble(seed + 3 * j));
    for (let f = 0; f < flowers; f++) {
      const side = flowers > 1 ? (2 * f) / (flowers - 1) - 1 : 0;
      const v = wobble(seed * 3 + j * 5 + f);
      const at: Point = [x + 0.0225 * size * (side + 0.25 * v), y - 0.011 * size + 0.012 * size * Math.abs(side) + 0.006 * size * v];
      for (const turn of [-1.5, 1.5, -0.5, 0.5, 3])
        paintLeaf(canvas, {
          at,
          angle: UP + lean + 0.5 * side + turn + 0.3 * v,
          length: 0.0125 * size,
          width: 0.0042 * size,
          form: 'strap',
          colours: [petal2, mix(petal, '#F3ECFF', 0.3 + 0.3 * v)],
          shade: petal2,
          shadow: 0,
          plain: true,
        });
    }
  }
}
