import type { SkCanvas } from '@shopify/react-native-skia';
import { across, fill, inside, line, type Point, polygon, type Stop } from '@/kit/canvas/brush';
import type { Colour } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

export const SHADE: Colour = [80, 44, 14];

/** Colours one below the other. */
export const down = (top: number, bottom: number, stops: readonly Stop[]) => across([0, top], [0, bottom], stops);

/** The short fibres of brown paper, and the ribs below it that press through. */
export function drawGrain(canvas: SkCanvas, left: number, top: number, width: number, height: number, seed: number) {
  const ribs = 4.2;
  const rib = fill('#784E24', 0.045);
  for (let x = left; x < left + width; x += ribs) canvas.drawRect({ x, y: top, width: 0.45 * ribs, height }, rib);
  const [pale, dark] = [line('#FFECC8', 0.35, 0.17), line('#603C1A', 0.35, 0.13)];
  const at = (i: number, n: number) => hash01(7 * i + n + 1013 * seed);
  for (let i = 0; i < width * height * 0.035; i++) {
    const [x, y] = [left + width * at(i, 0), top + height * at(i, 1)];
    const angle = (at(i, 2) - 0.5) * 1.6;
    const long = 1 + 3.4 * at(i, 3);
    canvas.drawLine(x, y, x + long * Math.cos(angle), y + long * Math.sin(angle), at(i, 4) > 0.5 ? pale : dark);
  }
}

/** Where cardboard is cut one sees how it is made: two papers, and a wave between them. */
export function drawCut(canvas: SkCanvas, [x0, y0]: Point, [x1, y1]: Point, thick: number) {
  const edge: Point[] = [
    [x0, y0],
    [x1, y1],
    [x1, y1 + thick],
    [x0, y0 + thick],
  ];
  canvas.drawPath(polygon(edge), fill('#8A6238'));
  const steps = Math.round(Math.hypot(x1 - x0, y1 - y0) / 0.7);
  const wave = Array.from({ length: steps + 1 }, (_, i): Point => {
    const part = i / steps;
    const high = 0.5 + 0.3 * Math.sin(1.15 * i + 0.3 * Math.sin(0.31 * i));
    return [x0 + (x1 - x0) * part, y0 + (y1 - y0) * part + thick * high];
  });
  canvas.drawPath(polygon(wave, false), line('#DDB27E', 0.75));
  canvas.drawLine(x0, y0 + 0.4, x1, y1 + 0.4, line('#F6DDB4', 0.9));
  canvas.drawLine(x0, y0 + thick - 0.3, x1, y1 + thick - 0.3, line('#E9C795', 0.7));
}

/** A board of cardboard, in colours from its upper edge down. */
export function drawFlap(canvas: SkCanvas, corners: readonly Point[], colours: readonly string[], seed: number) {
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  const [left, top, right, bottom] = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
  const flap = polygon(corners);
  canvas.drawPath(
    flap,
    down(
      top,
      bottom,
      colours.map((colour, i): Stop => [i / (colours.length - 1), colour]),
    ),
  );
  inside(canvas, flap, () => drawGrain(canvas, left, top, right - left, bottom - top, seed));
}
