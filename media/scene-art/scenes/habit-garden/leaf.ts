import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { across, around, fill, line, onto, type Point, polygon } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { mix } from '@/mini-apps/mind/habit-garden/plants';

/** Where the light comes from. */
const LIGHT: Point = [-0.6, -0.8];

/**
 * How a leaf or petal swells along its midrib: the first number rounds its base, the second its tip (small is round).
 */
export const FORMS = {
  lens: [1, 1],
  seedLeaf: [0.75, 0.5],
  heart: [0.42, 0.95],
  sword: [0.45, 0.85],
  needle: [0.5, 0.7],
  spoon: [1.5, 0.62],
  leaflet: [0.62, 0.85],
  ray: [0.62, 0.75],
  strap: [0.75, 0.3],
  cup: [0.5, 0.62],
  goblet: [0.5, 0.5],
} satisfies Record<string, [number, number]>;

export type Leaf = {
  at: Point;
  angle: number;
  length: number;
  /** To each side of the midrib, where it is widest. */
  width: number;
  form: keyof typeof FORMS;
  /** How far it turns from base to tip, in radians. */
  curl?: number;
  /** From base to tip. */
  colours: readonly [string, string];
  /** What its shaded half and its veins turn to. */
  shade: string;
  /** How much darker that half is: leaves are folded along the midrib, most petals hardly. */
  fold?: number;
  veins?: number;
  /** Along the whole length, as petals and grasses have them. */
  ribs?: number;
  ribColour?: string;
  midrib?: string;
  /** Notches in the edge. */
  teeth?: number;
  /** Deep and round, as daisies have them. */
  lobes?: number;
  /** How dark the shadow is that it throws on what lies behind. */
  shadow?: number;
  rim?: number;
  /** Too small for veins and glow: hundreds of them make a flower. */
  plain?: boolean;
  seed?: number;
};

/** A leaf or a petal that has grown: bent, lit from one side, veined, and never quite even. Gives the place of its tip. */
export function paintLeaf(canvas: SkCanvas, leaf: Leaf): Point {
  const {
    at,
    angle,
    length,
    width,
    form,
    curl = 0,
    colours,
    shade,
    fold = 0.34,
    veins = 0,
    ribs = 0,
    teeth = 0,
    shadow = 0.3,
    rim = 0.4,
    seed = 1,
  } = leaf;
  const steps = leaf.plain ? 10 : 24;
  const [a, b] = FORMS[form];
  const peak = (a / (a + b)) ** a * (b / (a + b)) ** b;
  const swell = (t: number) => (t ** a * (1 - t) ** b) / peak;

  const ts = Array.from({ length: steps + 1 }, (_, i) => 0.5 - 0.5 * Math.cos((Math.PI * i) / steps));
  let [x, y] = at;
  let before = 0;
  const spine = ts.map((t) => {
    const heading = angle + curl * (t - 0.35);
    x += Math.cos(heading) * length * (t - before);
    y += Math.sin(heading) * length * (t - before);
    before = t;
    return { x, y, t, nx: -Math.sin(heading), ny: Math.cos(heading) };
  });
  const uneven = [1 + 0.08 * wobble(seed), 1 + 0.08 * wobble(seed + 0.5)];
  /** A point of the leaf: `side` is 0 on the midrib, -1 and 1 on the edges. */
  const point = (i: number, side: number): Point => {
    const { x, y, t, nx, ny } = spine[i];
    const tooth = teeth ? 1 - 0.15 * ((t * teeth) % 1) * Math.min(1, 4 * t) : 1;
    const lobe = leaf.lobes ? 1 - 0.42 * Math.min(1, 3 * t) * (0.5 + 0.5 * Math.cos(2 * Math.PI * t * leaf.lobes + 0.8 * side)) : 1;
    const wave = lobe * (1 + 0.03 * Math.sin(9 * t + 7 * seed + side));
    const out = side * width * swell(t) * uneven[side < 0 ? 0 : 1] * tooth * wave;
    return [x + nx * out, y + ny * out];
  };
  const along = (side: number) => spine.map((_, i) => point(i, side));
  const outline = polygon([...along(-1), ...along(1).reverse()]);
  const middle = spine[steps >> 1];
  const lit = middle.nx * LIGHT[0] + middle.ny * LIGHT[1] > 0 ? 1 : -1;

  if (shadow) {
    canvas.save();
    canvas.translate(0.16 * width + 0.012 * length, 0.3 * width + 0.03 * length);
    canvas.drawPath(outline, onto(fill('#0B2418', shadow, 0.16 * width + 0.35)));
    canvas.restore();
  }
  const tip = spine[steps];
  canvas.drawPath(
    outline,
    across(
      at,
      [tip.x, tip.y],
      [
        [0, colours[0]],
        [0.6, mix(colours[0], colours[1], 0.8)],
        [1, colours[1]],
      ],
    ),
  );

  if (leaf.plain) {
    canvas.drawPath(polygon([...along(0), ...along(-lit).reverse()]), fill(shade, fold));
    return [tip.x, tip.y];
  }
  canvas.save();
  canvas.clipPath(outline, ClipOp.Intersect, true);
  canvas.drawPath(polygon([...along(0), ...along(-1.2 * lit).reverse()]), fill(shade, fold, 0.05 * width));
  // Where it is thin the light comes through; where it bends away it does not.
  const [gx, gy] = point(Math.round(steps * (0.6 + 0.1 * wobble(seed + 0.7))), 0.45 * lit);
  canvas.drawPath(
    outline,
    around([gx, gy], 0.42 * length + width, [
      [0, mix(colours[1], '#FFFFE0', 0.6), 0.42],
      [1, colours[1], 0],
    ]),
  );
  canvas.drawPath(
    outline,
    around(at, 0.36 * length, [
      [0, shade, 0.45],
      [1, shade, 0],
    ]),
  );

  for (let i = 0; i < ribs; i++) {
    const side = ribs > 1 ? -0.72 + (1.44 * i) / (ribs - 1) : 0;
    canvas.drawPath(polygon(along(side).slice(1, -3), false), line(leaf.ribColour ?? shade, Math.max(0.3, 0.035 * width), 0.3));
  }
  if (veins && width > 1.6) {
    // Between its veins a leaf bulges: each has a dark and a light bank.
    const groove = line(shade, 0.1 * width, 0.3, 0.02 * width);
    const vein = line(mix(colours[1], '#FFFFFF', 0.4), Math.max(0.3, 0.035 * width), 0.6);
    for (let i = 1; i <= veins; i++) {
      const from = Math.round((i / (veins + 1.2)) * steps * 0.86) + 1;
      for (const side of [-1, 1]) {
        const way = [
          point(from, 0),
          point(Math.min(steps, from + 1), 0.3 * side),
          point(Math.min(steps, from + 3), 0.66 * side),
          point(Math.min(steps, from + 5), 0.92 * side),
        ];
        const path = polygon(way, false);
        canvas.save();
        canvas.translate(0.03 * width, 0.07 * width);
        canvas.drawPath(path, groove);
        canvas.restore();
        canvas.drawPath(path, vein);
      }
    }
  }
  canvas.restore();
  if (leaf.midrib) canvas.drawPath(polygon(along(0).slice(0, -3), false), line(leaf.midrib, Math.max(0.4, 0.075 * width), 0.7));
  if (rim) canvas.drawPath(polygon(along(0.97 * lit).slice(2, -1), false), line('#FFFFFF', Math.max(0.35, 0.045 * width), 0.8 * rim));
  return [tip.x, tip.y];
}

/** A stalk from its foot to its top, thinner on the way up and round. */
export function paintStalk(
  canvas: SkCanvas,
  from: Point,
  bend: Point,
  to: Point,
  width: number,
  colours: readonly [string, string],
  thin = 0.7,
) {
  const points = Array.from({ length: 17 }, (_, i) => {
    const t = i / 16;
    const [u, v, w] = [(1 - t) ** 2, 2 * t * (1 - t), t * t];
    const [dx, dy] = [(1 - t) * (bend[0] - from[0]) + t * (to[0] - bend[0]), (1 - t) * (bend[1] - from[1]) + t * (to[1] - bend[1])];
    const size = Math.hypot(dx, dy) || 1;
    const half = (width / 2) * (1 + (thin - 1) * t);
    return {
      x: u * from[0] + v * bend[0] + w * to[0],
      y: u * from[1] + v * bend[1] + w * to[1],
      nx: (-dy / size) * half,
      ny: (dx / size) * half,
    };
  });
  const strip = (left: number, right: number) =>
    polygon([
      ...points.map(({ x, y, nx, ny }): Point => [x + nx * left, y + ny * left]),
      ...points.map(({ x, y, nx, ny }): Point => [x + nx * right, y + ny * right]).reverse(),
    ]);
  const whole = strip(-1, 1);
  canvas.drawPath(
    whole,
    across(from, to, [
      [0, colours[0]],
      [1, colours[1]],
    ]),
  );
  // Round: its shaded side melts into its lit one.
  const dark = points[8].nx * LIGHT[0] + points[8].ny * LIGHT[1] > 0 ? -1 : 1;
  canvas.save();
  canvas.clipPath(whole, ClipOp.Intersect, true);
  canvas.drawPath(strip(0.35 * dark, 1.6 * dark), fill('#0C3320', 0.42, 0.16 * width));
  canvas.drawPath(strip(-0.72 * dark, -0.28 * dark), fill('#FBFFD8', 0.42, 0.1 * width));
  canvas.restore();
}
