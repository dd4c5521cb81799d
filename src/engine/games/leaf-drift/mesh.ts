import { BlendMode, type SkCanvas, type SkColor, Skia, type SkPaint, VertexMode } from '@shopify/react-native-skia';
import { joined } from '@/kit/canvas/corners';
import { clamp } from '@/kit/numbers/random';
import { LEAF } from './looks';
import type { Leaf } from './wind';

const SIDE = 7;
/** How steeply we look down on it. */
const [LOW, HIGH] = [0.8, 0.6];

export type Knot = { x: number; y: number };
/** The leaf as a skin that bends: it is seen from both sides. */
export type Skin = { places: Knot[]; top: Knot[]; under: Knot[]; light: SkColor[]; order: number[] };

const at = (n: number) => [(n % SIDE) / (SIDE - 1), Math.floor(n / SIDE) / (SIDE - 1)] as const;

export const newSkin = (): Skin => {
  const knots = Array.from({ length: SIDE * SIDE }, (_, n) => at(n));
  return {
    places: knots.map(() => ({ x: 0, y: 0 })),
    top: knots.map(([u, v]) => ({ x: u * LEAF.size, y: v * LEAF.size })),
    under: knots.map(([u, v]) => ({ x: (2 - u) * LEAF.size, y: v * LEAF.size })),
    light: knots.map(() => Float32Array.of(1, 1, 1, 1)),
    order: knots.flatMap((_, n) =>
      n % SIDE < SIDE - 1 && n < SIDE * (SIDE - 1) ? [n, n + 1, n + SIDE, n + SIDE, n + 1, n + SIDE + 1] : [],
    ),
  };
};

/** Draws it around 0, 0: from its middle to its tip it is `size` long. */
export function drawLeaf(
  canvas: SkCanvas,
  skin: Skin,
  { turn, heads, curl }: Pick<Leaf, 'turn' | 'heads' | 'curl'>,
  size: number,
  paint: SkPaint,
  dusk: number,
) {
  'worklet';
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  const [hc, hs] = [Math.cos(heads), Math.sin(heads)];
  const half = (size * LEAF.size) / (2 * LEAF.reach);
  const seen = c > 0;
  for (let n = 0; n < skin.places.length; n++) {
    const u = (n % SIDE) / ((SIDE - 1) / 2) - 1;
    const v = Math.floor(n / SIDE) / ((SIDE - 1) / 2) - 1;
    // it heads somewhere, bends like a shallow bowl, slants, and we look down on it
    const across = u * hc - v * hs;
    const deep = u * hs + v * hc;
    const up = curl.at * (0.8 * u * u + 0.34 * v * v - 0.28) + 0.07 * Math.sin(3 * u + 2 * v);
    const place = skin.places[n];
    place.x = half * (across * c + up * s);
    place.y = half * ((across * s - up * c) * HIGH + deep * LOW);
    // light from the upper left, and some that comes through
    const slant = curl.at * 1.6 * (u * hc) + 0.5 * (s + 0.2 * deep);
    const lit = clamp(0.97 - 0.3 * slant + (seen ? 0 : 0.05), 0.66, 1) * dusk;
    const shade = skin.light[n];
    shade[0] = lit;
    shade[1] = lit * lit ** 0.12;
    shade[2] = lit * lit ** 0.3;
  }
  const mesh = Skia.MakeVertices(VertexMode.Triangles, skin.places, seen ? skin.top : skin.under, joined(skin.light), skin.order);
  canvas.drawVertices(mesh, BlendMode.Modulate, paint);
  mesh.dispose();
}
