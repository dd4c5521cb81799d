import type { SkCanvas, SkPaint, SkShader } from '@shopify/react-native-skia';
import { clamp, hash01 } from '@/kit/numbers/random';
import { LEAF_SHEET, LEAVES, type LeafName } from './pictures';
import { LEAF, LOOP_SECONDS } from './shaders';
import type { TankLayout, TankState } from './sim';

export type TankPlant = {
  /** Its foot on the sand, and its full height. */
  x: number;
  h: number;
  /** 0 grass, 1 broad blades, 2 rosette, 3 stems that turn red towards the tips. */
  kind: 0 | 1 | 2 | 3;
  /** Where its sway begins, from 0 to 6.28. */
  ph: number;
  /** From 0 to 1: picks the colours of its blades. */
  hue: number;
  /** It stands behind the fish. */
  back: boolean;
};

const HEIGHTS = [0.28, 0.45, 0.14, 0.3];

/** The same tank always has the same plants. */
export function makePlants({ W, H }: TankLayout): TankPlant[] {
  const count = Math.round(W / 34);
  return Array.from({ length: count }, (_, i) => {
    const back = i % 3 !== 0;
    let x = ((i + 0.5 + (hash01(3.3 * i) - 0.5) * 0.8) * W) / count;
    // The middle stays open for the fish.
    if (!back && Math.abs(x - W / 2) < 0.12 * W) x += (x < W / 2 ? -0.18 : 0.18) * W;
    const kind = Math.floor(4 * hash01(7.7 * i)) as TankPlant['kind'];
    const h = HEIGHTS[kind] * H * (0.7 + 0.5 * hash01(5.1 * i)) * (back ? 0.85 : 1);
    return { x, h, kind, ph: 6.28 * hash01(2.2 * i), hue: hash01(9.4 * i), back };
  });
}

/** How far a finger's current bends a plant, in points at its tip. */
export function pushOn({ x }: TankPlant, { touch, fx, fvx }: TankState, scale: number) {
  'worklet';
  const far = Math.abs(x - fx) / (140 * scale);
  return touch > 0 && far < 1 ? clamp(0.05 * fvx, -40, 40) * (1 - far) * touch : 0;
}

/** One leaf of a plant. */
type Strand = {
  /** Its picture's corner and size on the sheet, in pixels of this phone. */
  cell: [number, number, number, number];
  /** Half its width and its height, in points. */
  half: number;
  high: number;
  aside: number;
  /** How far its tip stands out while the water is still. */
  lean: number;
  /** When it sways, and how far. */
  turn: number;
  swing: number;
};

export type RootedPlant = TankPlant & { foot: number; strands: Strand[] };

/** `detail` is how large the sheet of leaves is beside the one that was painted. */
export function rootPlants(layout: TankLayout, detail: number): RootedPlant[] {
  const { sand, s } = layout;
  const leaf = (name: LeafName, kind: number, high: number, wide = 1) => {
    const { x, y, width, height } = LEAF_SHEET.cells[name][kind];
    const cell: Strand['cell'] = [x * detail, y * detail, width * detail, height * detail];
    return { cell, half: LEAVES[name].half * wide * s, high, aside: 0, lean: 0, turn: 0, swing: 1 };
  };
  const strands = ({ kind, h, hue }: TankPlant): Strand[] => {
    if (kind === 2) return [{ ...leaf('rosette', 0, 1.12 * h, h / (142 * s)), swing: 0.4 }];
    if (kind === 3) {
      return [0, 2, 1].map((k) => ({
        ...leaf('stems', k, h * (0.75 + 0.125 * k)),
        aside: 8 * (k - 1) * s,
        lean: 11 * (k - 1) * s,
        turn: k,
      }));
    }
    const count = kind === 0 ? 4 : 2;
    return Array.from({ length: count }, (_, k) => ({
      ...leaf(kind === 0 ? 'grass' : 'broad', (k + Math.floor(3 * hue)) % 3, h * (0.65 + 0.35 * Math.sin(2.1 * k + 5 * hue) ** 2)),
      aside: 5 * (k - count / 2) * s,
      lean: (kind === 0 ? 13 : 26) * (k - (count - 1) / 2) * s,
      turn: k,
    }));
  };
  // Those in front of the fish stand nearer to the eye, lower in the picture.
  return makePlants(layout).map((plant) => ({
    ...plant,
    foot: sand + (plant.back ? 5 : 12 + 12 * plant.hue) * s,
    strands: strands(plant),
  }));
}

/** `push` is a current's, in points; `dim` is how bright the light leaves the plants. */
export function drawPlant(
  canvas: SkCanvas,
  { x: root, ph, foot, back, strands }: RootedPlant,
  { s, t, push, dim }: { s: number; t: number; push: number; dim: number },
  [leaves, light]: SkShader[],
  paint: SkPaint,
) {
  'worklet';
  const shade = dim * (back ? 0.62 : 1);
  for (const { cell, half, high, aside, lean: still, turn, swing } of strands) {
    const x = root + aside;
    const wave = 0.8 * t + ph + turn;
    const reach = 10 * s * swing;
    const lean = 6 * s * swing * Math.sin(0.33 * t + 2 * ph) + still + push;
    const uniforms = [
      ...[...cell, half, high],
      ...[wave % (2 * Math.PI), reach, lean, t % LOOP_SECONDS],
      ...[x, foot, 0.9 * dim, 1.2 * s],
      // Water takes the red out of what stands farther back.
      ...[shade * (back ? 0.85 : 1), shade, shade * (back ? 1.2 : 1)],
    ];
    const shader = LEAF.makeShaderWithChildren(uniforms, [leaves, light]);
    paint.setShader(shader);
    // Only where the leaf is now: most of the room in which it sways is empty water.
    const tip = reach * Math.sin(wave + 2.2) + lean;
    const middle = 0.42 * (reach * Math.sin(wave + 1.43) + lean);
    const left = Math.min(0, tip, middle) - half - 3 * s;
    canvas.save();
    canvas.translate(x, foot);
    canvas.drawRect({ x: left, y: -high, width: Math.max(0, tip, middle) + half + 3 * s - left, height: high }, paint);
    canvas.restore();
    shader.dispose();
  }
}
