import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkPoint, type SkVertices, VertexMode } from '@shopify/react-native-skia';
import { colourShare } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { clamp, hash01 } from '@/kit/numbers/random';
import { LEAF_SHEET, LEAVES, type LeafName } from './pictures';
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

/** A leaf is a ribbon that is bent at these heights, from its foot to its tip. Below the second one it comes out of the sand. */
const CUTS = [0, 0.03, 0.16, 0.3, 0.44, 0.58, 0.72, 0.86, 1];

/**
 * How far to the left and to the right a leaf reaches at each of them, as shares of its picture's width: for every kind, and up to the
 * next cut on both sides. What is empty beside it need not be drawn.
 */
const OUTLINES: Record<LeafName, readonly (readonly [left: number, right: number])[]> = {
  grass: [
    [0.38, 0.65],
    [0.33, 0.71],
    [0.27, 0.77],
    [0.23, 0.88],
    [0.2, 0.94],
    [0.17, 0.94],
    [0.17, 0.62],
    [0.38, 0.6],
    [0.4, 0.59],
  ],
  broad: [
    [0.36, 0.64],
    [0.29, 0.69],
    [0.19, 0.75],
    [0.08, 0.8],
    [0.08, 0.87],
    [0.08, 0.9],
    [0.34, 0.9],
    [0.36, 0.7],
    [0.4, 0.59],
  ],
  stems: [
    [0.03, 0.96],
    [0, 1],
    [0, 1],
    [0.01, 0.97],
    [0.06, 0.92],
    [0.09, 0.88],
    [0.14, 0.83],
    [0.22, 0.75],
    [0.25, 0.73],
  ],
  rosette: [
    [0.44, 0.55],
    [0.04, 0.96],
    [0.04, 0.96],
    [0.04, 0.95],
    [0.19, 0.85],
    [0.27, 0.7],
    [0.27, 0.56],
    [0.45, 0.56],
    [0.45, 0.56],
  ],
};

/** One leaf of a plant. */
type Strand = {
  /** Its picture's corner and size on the sheet, in pixels of this phone. */
  cell: [number, number, number, number];
  outline: (typeof OUTLINES)[LeafName];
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
    return { cell, outline: OUTLINES[name], half: LEAVES[name].half * wide * s, high, aside: 0, lean: 0, turn: 0, swing: 1 };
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

/** So many times as bright as it was painted a leaf can get: the colours of a ribbon only darken. */
const BRIGHTEST = 2.4;
const SHADES = Array.from({ length: 25 }, (_, i) => Float32Array.of(i / 24, i / 24, i / 24, 1));
const HIDDEN = Float32Array.of(0, 0, 0, 0);

/** What never changes of the ribbons of some plants: their places on the sheet of leaves, and how their corners hang together. */
export function newThicket(plants: RootedPlant[]) {
  const texture: SkPoint[] = [];
  const triangles: number[] = [];
  for (const { strands } of plants)
    for (const { cell, outline } of strands) {
      const [x, y, width, height] = cell;
      for (const [cut, up] of CUTS.entries()) {
        if (up > 0) {
          const i = texture.length;
          triangles.push(i - 2, i - 1, i, i - 1, i, i + 1);
        }
        for (const edge of outline[cut]) texture.push({ x: x + edge * width, y: y + (1 - up) * height });
      }
    }
  return { plants, texture, triangles, last: { step: -1, ribbons: undefined as SkVertices | undefined } };
}

export type Thicket = ReturnType<typeof newThicket>;

/** Takes the light of the tank into account. Water takes the red out of what stands farther back. */
function tone(dim: number, back: boolean) {
  'worklet';
  const shade = BRIGHTEST * dim * (back ? 0.62 : 1);
  const [red, green, blue] = [shade * (back ? 0.85 : 1), shade, shade * (back ? 1.2 : 1)];
  return colourShare(red, green, blue);
}

/** The leaves as they stand in the water now. */
function bend(tank: TankState, { plants, texture, triangles }: Thicket, s: number, dim: number) {
  'worklet';
  const { t } = tank;
  const points: SkPoint[] = [];
  const colours: Float32Array[] = [];
  for (const plant of plants) {
    const { x: root, ph, foot, strands } = plant;
    const push = pushOn(plant, tank, s);
    for (const { outline, half, high, aside, lean: still, turn, swing } of strands) {
      const wave = 0.8 * t + ph + turn;
      const lean = 6 * s * swing * Math.sin(0.33 * t + 2 * ph) + still + push;
      for (let cut = 0; cut < CUTS.length; cut++) {
        const up = CUTS[cut];
        const [left, right] = outline[cut];
        const bent = (10 * s * swing * Math.sin(wave + 2.2 * up) + lean) * up * up;
        const x = root + aside + bent - 1.2 * s * up * Math.sin(1.7 * t + 11 * up + wave);
        const y = foot - up * high;
        points.push({ x: x + (2 * left - 1) * half, y }, { x: x + (2 * right - 1) * half, y });
        // Light that the waves let through wanders over the leaves.
        const sun = 0.55 + 0.3 * Math.sin(0.045 * x + 0.9 * t) + 0.35 * Math.sin(0.06 * y - 0.02 * x - 0.7 * t);
        const lit = (1 + 0.9 * dim * up * Math.max(0, sun)) / BRIGHTEST;
        const colour = up > 0 ? SHADES[Math.min(24, Math.round(24 * lit))] : HIDDEN;
        colours.push(colour, colour);
      }
    }
  }
  return Skia.MakeVertices(VertexMode.Triangles, points, texture, joined(colours), triangles);
}

/** Leaves sway so slowly that it is enough to bend them so many times a second: by turns, those behind the fish and those before them. */
const BENT = 30;

/** Draws plants that stand equally far away, with a paint that holds the sheet of leaves. */
export function drawPlants(canvas: SkCanvas, tank: TankState, thicket: Thicket, s: number, dim: number, paint: SkPaint) {
  'worklet';
  const { plants, last } = thicket;
  if (!plants.length) return;
  const { back } = plants[0];
  const step = Math.floor(BENT * tank.t + (back ? 0 : 0.5));
  if (!last.ribbons || step !== last.step) {
    last.ribbons?.dispose();
    last.ribbons = bend(tank, thicket, s, dim);
    last.step = step;
  }
  const filter = tone(dim, back);
  paint.setColorFilter(filter);
  canvas.drawVertices(last.ribbons, BlendMode.Modulate, paint);
  filter.dispose();
}
