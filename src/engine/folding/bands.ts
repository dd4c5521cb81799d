import { BlendMode, type SkCanvas, type SkColor, Skia, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { type Ink, newPaint, tint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { type Layer, reachOf } from './layers';

/** A line along an outline: so much outside it, moved on the table, in a colour. From line to line the colours go over. */
export type Line = { out: number; x: number; y: number; colour: SkColor };

/** How much of a shadow there is, from its outermost line inwards: its edge is soft without a blur. */
const SOFT = [
  [1, 0],
  [0.5, 0.12],
  [0, 0.5],
  [-0.5, 0.88],
  [-1, 1],
];

/** A soft shadow of strength 1 reaches one point out. */
export const shadowLines = (ink: Ink, strength: number): Line[] =>
  SOFT.map(([out, part]) => ({ out, x: 0, y: 0, colour: tint(ink, part * strength) }));

/**
 * The round edge of a cloth of some thickness, seen from above: light where it looks to the window, then deeper down to the table.
 * As a narrow band it costs far less than the whole cloth drawn again for each shade.
 */
export function edgeLines(thick: number, lit: Ink, round: Ink, turn: Ink, side: Ink): Line[] {
  const at = (x: number, y: number, ink: Ink, opacity = 1): Line => ({ out: 0, x, y, colour: tint(ink, opacity) });
  return [
    at(-1, -1.2, lit, 0),
    at(-0.4, -0.5, lit),
    at(0, 0, round),
    at(0, 0.38 * thick, round),
    at(0, 0.56 * thick, turn),
    at(0, 0.8 * thick, side),
    at(0, thick - 0.4, side),
    at(0, thick + 0.4, side, 0),
  ];
}

const PLAIN = newPaint();

/** Draws lines along the outline of a layer, moved by (x, y) and with what lies outside them `grown`; `whole` also fills their inside. */
export function drawBands(
  canvas: SkCanvas,
  outline: readonly SkPoint[],
  { place: [a, b, c, d, e, f] }: Layer,
  lines: readonly Line[],
  x: number,
  y: number,
  grown = 1,
  whole = false,
) {
  'worklet';
  const [across, down] = [reachOf(outline, 1, 0), reachOf(outline, 0, 1)];
  const [mx, my] = [(across.least + across.most) / 2, (down.least + down.most) / 2];
  // What is smaller than its shadow is soft has a shadow that ends in its middle.
  const [wide, high] = [Math.max(grown, (across.most - across.least) / 2, 1), Math.max(grown, (down.most - down.least) / 2, 1)];
  const corners: SkPoint[] = [];
  const colours: SkColor[] = [];
  const order: number[] = [];
  const many = outline.length;
  lines.forEach((line, row) => {
    const out = line.out * grown;
    const [sx, sy] = [1 + out / wide, 1 + out / high];
    for (let n = 0; n < many; n++) {
      const [px, py] = [mx + (outline[n].x - mx) * sx, my + (outline[n].y - my) * sy];
      corners.push({ x: a * px + c * py + e + x + line.x, y: b * px + d * py + f + y + line.y });
      colours.push(line.colour);
      if (!row) continue;
      const [here, next] = [row * many + n, row * many + ((n + 1) % many)];
      order.push(here, next, here - many, next, next - many, here - many);
    }
  });
  if (whole) {
    const last = many * (lines.length - 1);
    corners.push({ x: a * mx + c * my + e + x, y: b * mx + d * my + f + y });
    colours.push(lines[lines.length - 1].colour);
    for (let n = 0; n < many; n++) order.push(last + n, last + ((n + 1) % many), corners.length - 1);
  }
  const bands = Skia.MakeVertices(VertexMode.Triangles, corners, undefined, joined(colours), order);
  canvas.drawVertices(bands, BlendMode.Dst, PLAIN);
  bands.dispose();
}
