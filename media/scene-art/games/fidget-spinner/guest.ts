import { AlphaType, type SkCanvas } from '@shopify/react-native-skia';
import { GUEST } from '@/engine/games/fidget-spinner/looks';
import { fill, oval, placed } from '@/kit/canvas/brush';
import { clamp } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { type Body, type Matter, render } from '../../shared/solids/bodies';

const [RED, BLACK, WHITE] = [0, 1, 2];
const MATTERS: readonly Matter[] = [
  { colour: [0.9, 0.2, 0.15], gloss: 0.75 },
  { colour: [0.1, 0.08, 0.11], gloss: 0.6 },
  { colour: [0.97, 0.93, 0.86], gloss: 0.3 },
];

const egg = (x: number, y: number, z: number, a: number, b: number, c: number) => (Math.hypot(x / a, y / b, z / c) - 1) * Math.min(a, b, c);

function leg(x: number, y: number, z: number, fromY: number, toX: number, toY: number) {
  const [dx, dy, dz] = [toX - 0.2, toY - fromY, -0.12];
  const t = clamp(((Math.abs(x) - 0.2) * dx + (y - fromY) * dy + (z - 0.06) * dz) / (dx * dx + dy * dy + dz * dz), 0, 1);
  return Math.hypot(Math.abs(x) - 0.2 - dx * t, y - fromY - dy * t, z - 0.06 - dz * t) - 0.034;
}

/** Spots of one wing case, seen from above; the one in the middle belongs to both. */
const SPOTS = [
  [0, 0.24, 0.12],
  [0.2, 0.06, 0.095],
  [0.26, -0.2, 0.085],
  [0.1, -0.3, 0.085],
];

/** A ladybird from above that looks up; `step` moves its legs, `open` lifts its wing cases. */
const ladybird =
  (step: number, open: number): Body =>
  (x, y, z, tell) => {
    // each case turns on its shoulder
    const side = x < 0 ? -1 : 1;
    const [hx, hy] = [Math.abs(x) - 0.06 * open, y - 0.26];
    const [cos, sin] = [Math.cos(open), Math.sin(open)];
    const [ox, oy] = [hx * cos - -hy * sin, hy * cos + -hx * -sin * -1 + 0.26];
    const shell = open ? Math.max(egg(ox, oy, z - 0.04, 0.4, 0.47, 0.34), -ox) : egg(x, y + 0.06, z, 0.43, 0.47, 0.36);
    const belly = egg(x, y + 0.05, z, 0.3, 0.42, 0.2);
    const collar = egg(x, y - 0.36, z - 0.02, 0.27, 0.14, 0.22);
    const head = egg(x, y - 0.47, z - 0.02, 0.15, 0.12, 0.14);
    const sway = 0.07 * step * side;
    const legs = Math.min(
      leg(x, y, z, 0.22, 0.5, 0.36 + sway),
      leg(x, y, z, -0.02, 0.56, -0.02 - sway),
      leg(x, y, z, -0.24, 0.5, -0.38 + sway),
    );
    const near = Math.min(shell, belly, collar, head, legs);
    tell.matter = BLACK;
    if (near === shell) {
      const seam = open ? 1 : Math.abs(x);
      const spotted = SPOTS.some(([sx, sy, r]) => Math.hypot((open ? ox : Math.abs(x)) - sx, (open ? oy : y + 0.06) - sy) < r);
      tell.matter = spotted || seam < 0.018 ? BLACK : RED;
    } else if (near === collar && Math.hypot(Math.abs(x) - 0.2, y - 0.38) < 0.08) tell.matter = WHITE;
    return near * 0.8;
  };

const { side, detail } = GUEST;
const POSES = [ladybird(0, 0), ladybird(1, 0), ladybird(-1, 0), ladybird(0, 0.95)];

export const guest = {
  width: POSES.length * side,
  height: side,
  quality: 88,
  draw(canvas: SkCanvas) {
    POSES.forEach((pose, i) => {
      const { colours, columns, rows } = render(
        { width: side / detail, height: side / detail, detail, samples: 3, eye: 40, deep: 1 },
        pose,
        MATTERS,
      );
      const pixels = new Uint8Array(4 * columns * rows);
      for (let n = 0; n < pixels.length; n++)
        pixels[n] = Math.round(255 * clamp(colours[n], 0, 1) * (n % 4 < 3 ? colours[n - (n % 4) + 3] : 1));
      // The wings it flies with are thin, and lie under the rest.
      if (i === 3) {
        for (const way of [-1, 1]) {
          placed(canvas, [i * side + side / 2 + way * 0.1 * detail, side / 2 - 0.1 * detail], way * -1.05, () =>
            canvas.drawOval(oval(0, 0.42 * detail, 0.17 * detail, 0.42 * detail), fill('#F4EEE2', 0.62, 0.8)),
          );
        }
      }
      canvas.drawImage(imageOf(pixels, columns, rows, AlphaType.Premul), i * side, 0);
    });
  },
};
