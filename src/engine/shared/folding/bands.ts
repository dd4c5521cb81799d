import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { across, type Ink, type Stop } from '@/kit/canvas/brush';
import type { Layer } from './layers';

/** A line along an outline: so much outside it, moved on the table, and where its colour stands on the band's own gradient. */
type Line = { out: number; x: number; y: number; on: SkPoint };

/**
 * A soft band along an outline. A phone reads each corner of its mesh by name, so it has as few lines as its shape needs: how the colours
 * go over between them is a matter of its paint.
 */
export type Band = { lines: Line[]; paint: SkPaint };

// A phone reads native points far faster than plain ones, and this one for each corner.
const line = (out: number, x: number, y: number, at: number): Line => ({ out, x, y, on: Skia.Point(at, 0) });
const band = (lines: Line[], stops: readonly Stop[]): Band => ({ lines, paint: across([0, 0], [1, 0], stops) });

/**
 * A soft edge without a blur: how much of a shadow there is so far out. The first line of what lies is under the cloth itself, so that no
 * light comes between them.
 */
export function shadowBand(ink: Ink, strength: number, how: 'lies' | 'flies'): Band {
  const stops = (parts: readonly (readonly [number, number])[]) => parts.map(([at, part]): Stop => [at, ink, part * strength]);
  if (how === 'lies') {
    const lines = [line(0, 0, 0, 0), line(0, 0, 0, 0.5), line(1, 0, 0, 1)];
    return band(lines, stops([[0, 0.9], [0.5, 0.5], [0.75, 0.12], [1, 0]])); // biome-ignore format: a table
  }
  return band([line(0, 0, 0, 0), line(1.6, 0, 0, 1)], stops([[0, 1], [0.25, 0.78], [0.5, 0.34], [0.75, 0.09], [1, 0]])); // biome-ignore format: a table
}

/**
 * The round edge of a cloth of some thickness, seen from above: light where it looks to the window, then deeper down to the table.
 * As a narrow band it costs far less than the whole cloth drawn again for each shade.
 */
export function edgeBand(thick: number, lit: Ink, round: Ink, turn: Ink, side: Ink): Band {
  const lines = [line(0, -1, -1.2, 0), line(0, 0, 0, 0.25), line(0, 0, thick + 0.4, 1)];
  const down = (points: number) => 0.25 + (0.75 * points) / (thick + 0.4);
  return band(lines, [
    [0, lit, 0],
    [0.15, lit],
    [0.25, round],
    [down(0.38 * thick), round],
    [down(0.56 * thick), turn],
    [down(0.8 * thick), side],
    [down(thick - 0.4), side],
    [1, side, 0],
  ]);
}

/**
 * Draws a band along the outline of a layer, moved by (x, y) and with what lies outside `grown`. Its first line is moved by `first` alone,
 * if that is given.
 */
export function drawBand(
  canvas: SkCanvas,
  outline: readonly SkPoint[],
  { place }: Layer,
  { lines, paint }: Band,
  x: number,
  y: number,
  grown = 0,
  first?: number,
) {
  'worklet';
  // Plain loops, numbers and lists of a known length: this is most of what a frame with a fold does.
  const a = place[0];
  const b = place[1];
  const c = place[2];
  const d = place[3];
  const many = outline.length;
  const corners = new Array<SkPoint>(lines.length * many);
  const colours = new Array<SkPoint>(lines.length * many);
  // One strip for all lines: a corner that is named twice takes it over to the next.
  const order = new Array<number>((lines.length - 1) * (2 * many + 4) - 2);
  let at = 0;
  for (let row = 0; row < lines.length; row++) {
    const line = lines[row];
    const alone = row === 0 && first !== undefined;
    const toX = place[4] + (alone ? 0 : x + line.x);
    const toY = place[5] + (alone ? first : y + line.y);
    const out = grown * line.out;
    for (let n = 0; n < many; n++) {
      const point = outline[n];
      let atX = point.x;
      let atY = point.y;
      if (out) {
        const before = outline[n ? n - 1 : many - 1];
        const after = outline[n + 1 < many ? n + 1 : 0];
        const dx = after.x - before.x;
        const dy = after.y - before.y;
        const far = out / Math.max(0.01, Math.hypot(dx, dy));
        atX += far * dy;
        atY -= far * dx;
      }
      corners[row * many + n] = { x: a * atX + c * atY + toX, y: b * atX + d * atY + toY };
      colours[row * many + n] = line.on;
    }
    if (!row) continue;
    const here = row * many;
    if (row > 1) {
      order[at++] = here - 2 * many;
      order[at++] = here;
    }
    for (let n = 0; n <= many; n++) {
      const next = n < many ? here + n : here;
      order[at++] = next;
      order[at++] = next - many;
    }
  }
  const mesh = Skia.MakeVertices(VertexMode.TriangleStrip, corners, colours, undefined, order);
  canvas.drawVertices(mesh, BlendMode.SrcOver, paint);
  mesh.dispose();
}
