/*
 * Paints a board with vases as one still picture, and fills the vases with roses from a single row
 * of sprites. `paintShelf` takes size and height from the wall above the bars and prepares a fixed
 * number of sprites. `drawShelf` writes their places anew from `vases` and `bloom`, and fades all
 * of it while a garden opens. Sprites without a flower are made tiny, not removed.
 */
import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, fill, line, oval, shape } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Place } from './layout';
import { BLOOMS, type Marimba, VASES } from './sim';

/** Room for a bunch: two leaves, and three roses or buds. */
const EACH = 5;
/**
 * Sideways, down, width and turn of each sprite. The two leaves must come first, as `drawShelf`
 * tells them by their index.
 */
const SPOTS = [
  [-13, -4, 0.5, -0.9],
  [14, -3, 0.5, 0.9],
  [0, -21, 0.62, 0],
  [-12, -10, 0.52, 0.5],
  [12, -9, 0.46, -0.4],
] as const;
const APART = 70;
const VASE =
  'M-0.26 -0.5 C-0.2 -0.3 -0.5 -0.16 -0.5 0.12 C-0.5 0.36 -0.32 0.5 0 0.5 C0.32 0.5 0.5 0.36 0.5 0.12 C0.5 -0.16 0.2 -0.3 0.26 -0.5 Z';

export type Shelf = { board: Still; bunches: Dots; kinds: readonly ReturnType<typeof Skia.XYWHRect>[]; size: number; y: number };

/** On a board on the wall stand vases: one for each garden that has been. In a tall window it hangs higher, and they are larger. */
export function paintShelf({ y, scale, top }: Place, garden: Dots['image'], cell: number, paint: Dots['paint'], dark: boolean): Shelf {
  const roof = (top - y) / scale;
  // `roof` is negative, in the instrument's own points. At -309 the size is (-117 + 309) / 160 =
  // 1.2.
  const size = clamp((-117 - roof) / 160, 0.85, 1.4);
  const board = paintStill(
    [-206, -70 * size, 412, 70 * size + 44],
    (canvas) => {
      canvas.drawRect(Skia.XYWHRect(-176, 6, 372, 22), fill('#0E0820', dark ? 0.5 : 0.34, 9));
      // The row is centred on 0. `drawShelf` has the same formula for the bunches, so the two must
      // change together.
      for (let n = 0; n < VASES; n++) paintVase(canvas, (n - (VASES - 1) / 2) * APART, size * (0.92 + 0.16 * hash01(n + 3)), n, dark);
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(-186, -1, 372, 9), 4, 4),
        around([-140, -30], 360, [
          [0, dark ? '#A8543C' : '#D27A58'],
          [1, dark ? '#4A1E1C' : '#7E3628'],
        ]),
      );
      canvas.drawLine(-182, 0.4, 182, 0.4, line('#FFD0A8', 1.2, dark ? 0.3 : 0.6));
    },
    2,
  );
  const kinds = [0, 1, 2, 3].map((kind) => Skia.XYWHRect(2 * cell * kind, 0, 2 * cell, 2 * cell));
  const count = VASES * EACH;
  const bunches = {
    image: garden,
    sprites: Array.from({ length: count }, () => kinds[3]),
    places: Array.from({ length: count }, () => Skia.RSXform(0.002, 0, 0, 0)),
    paint,
  };
  // About a quarter of the way from -117 up to the roof: with the roof at -309 it hangs at -163.
  return { board, bunches, kinds, size, y: lerp(-117, roof, 0.24) };
}

/** Thin glazed clay, like the balls. */
function paintVase(canvas: SkCanvas, x: number, size: number, n: number, dark: boolean) {
  canvas.save();
  canvas.translate(x, -17 * size);
  canvas.scale(size, size);
  canvas.drawOval(oval(7, 15, 17, 5), fill('#0E0820', 0.5, 4));
  const clay = shape(VASE, 29, 36);
  canvas.drawPath(
    clay,
    around([-7, -6], 30, [
      [0, ['#D6F5DC', '#F4E4D4', '#DCD6F6'][n % 3]],
      [0.45, ['#86CDA2', '#DDB596', '#A79CD6'][n % 3]],
      [1, ['#2F6A5A', '#7C4A44', '#4A3E7C'][n % 3]],
    ]),
  );
  if (dark) canvas.drawPath(clay, fill('#171238', 0.42));
  canvas.drawOval(oval(0, -17.6, 7.4, 1.9), fill('#1C1030', 0.7));
  canvas.restore();
}

/** Where roses grow out of the bars there is no shelf; when they go, it has one bunch more. */
export function drawShelf(
  canvas: SkCanvas,
  { vases, bloom, closes }: Marimba,
  { board, bunches, kinds, size, y }: Shelf,
  paint: Dots['paint'],
) {
  'worklet';
  // Below 0 there is no garden and the shelf is fully seen. From 0 to 1.6 it fades, and it returns
  // as `bloom` falls.
  const seen = bloom < 0 ? 1 : smoothstep(1.6, 0, bloom);
  if (seen === 0) return;
  canvas.save();
  canvas.translate(0, y);
  paint.setAlphaf(seen);
  drawStill(canvas, board, paint);
  // This paint belongs to the caller, so it gets its full strength back.
  paint.setAlphaf(1);
  if (vases.length > 0) {
    bunches.paint.setAlphaf(seen);
    for (let n = 0; n < VASES * EACH; n++) {
      const at = Math.floor(n / EACH);
      const [dx, dy, wide, turn] = SPOTS[n % EACH];
      const bars = vases[at];
      // Sprite 12 is the third of vase 2, so it reads that vase's bar 0. Leaves and empty vases
      // find nothing and get -1.
      const bar = bars?.[(n % EACH) - 2] ?? -1;
      const leaf = n % EACH < 2;
      // Only the newest bunch grows, and only while the garden closes; older ones keep their full
      // size.
      const fresh = closes && at === vases.length - 1 ? smoothstep(0.7 * BLOOMS, 0, bloom) : 1;
      const grown = bars && (leaf || bar >= 0) ? Math.max(0.002, 0.72 * wide * size * fresh) : 0.002;
      bunches.sprites[n] = kinds[leaf ? 3 : bar < 0 ? 0 : bar % 4 === 3 ? 2 : bar % 2];
      const way = turn + (leaf ? 0 : 0.7 * bar);
      const [cos, sin] = [grown * Math.cos(way), grown * Math.sin(way)];
      const x = (at - (VASES - 1) / 2) * APART + dx * size;
      // A sprite turns about its corner, so half its side, 64, is turned along and taken off to
      // bring its middle to the point.
      bunches.places[n].set(cos, sin, x - 64 * (cos - sin), (dy - 38) * size - 64 * (sin + cos));
    }
    drawDots(canvas, bunches);
  }
  canvas.restore();
}
