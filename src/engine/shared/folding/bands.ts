import { BlendMode, type SkCanvas, type SkColor, Skia, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { type Ink, newPaint, tint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import type { Layer } from './layers';

/** A line along an outline: so much outside it, moved on the table, in a colour. From line to line the colours go over. */
export type Line = { out: number; x: number; y: number; colour: SkColor };

/**
 * A soft edge without a blur: how much of a shadow there is so far out. The first line of what lies is under the cloth itself, so that no
 * light comes between them.
 */
const SOFT = {
  lies: [
    [0, 0.9],
    [0, 0.5],
    [0.5, 0.12],
    [1, 0],
  ],
  flies: [
    [0, 1],
    [0.4, 0.78],
    [0.8, 0.34],
    [1.2, 0.09],
    [1.6, 0],
  ],
};

export const shadowLines = (ink: Ink, strength: number, how: keyof typeof SOFT): Line[] =>
  SOFT[how].map(([out, part]) => ({ out, x: 0, y: 0, colour: tint(ink, part * strength) }));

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

/**
 * Draws lines along the outline of a layer, moved by (x, y) and with what lies outside them `grown`. The first of them is moved by `first`
 * alone, if that is given.
 */
export function drawBands(
  canvas: SkCanvas,
  outline: readonly SkPoint[],
  { place: [a, b, c, d, e, f] }: Layer,
  lines: readonly Line[],
  x: number,
  y: number,
  grown = 0,
  first?: number,
) {
  'worklet';
  const corners: SkPoint[] = [];
  const colours: SkColor[] = [];
  const order: number[] = [];
  const many = outline.length;
  const lying = outline.map((point, n) => {
    const at = { x: a * point.x + c * point.y + e, y: b * point.x + d * point.y + f, outX: 0, outY: 0 };
    if (!grown) return at;
    const [before, after] = [outline[(n + many - 1) % many], outline[(n + 1) % many]];
    const [dx, dy] = [after.x - before.x, after.y - before.y];
    const far = grown / Math.max(0.01, Math.hypot(dx, dy));
    at.outX = far * (a * dy - c * dx);
    at.outY = far * (b * dy - d * dx);
    return at;
  });
  lines.forEach((line, row) => {
    const [sx, sy] = row || first === undefined ? [x + line.x, y + line.y] : [0, first];
    for (let n = 0; n < many; n++) {
      const at = lying[n];
      corners.push({ x: at.x + at.outX * line.out + sx, y: at.y + at.outY * line.out + sy });
      colours.push(line.colour);
      if (!row) continue;
      const [here, next] = [row * many + n, row * many + ((n + 1) % many)];
      order.push(here, next, here - many, next, next - many, here - many);
    }
  });
  const bands = Skia.MakeVertices(VertexMode.Triangles, corners, undefined, joined(colours), order);
  canvas.drawVertices(bands, BlendMode.Dst, PLAIN);
  bands.dispose();
}
