import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { ARM } from '@/engine/games/connect-four/sheet';
import { across, around, fill, inside, line, shape } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { type Rand, rng } from '@/kit/numbers/random';

type Coat = { fur: Colour; deep: Colour; toe: Colour; pad: Colour; wide: number; stripes?: boolean };

const DOG: Coat = { fur: [176, 116, 68], deep: [92, 52, 34], toe: [206, 152, 100], pad: [98, 62, 58], wide: 45 };
const CAT: Coat = { fur: [150, 158, 176], deep: [74, 80, 102], toe: [240, 240, 244], pad: [226, 150, 156], wide: 37, stripes: true };

/** In a lock of fur. */
const HAIRS = 5;

/** Fur that lies along the arm: in locks, whose hairs meet at the tip, and which lean this way and that. */
function hairs(canvas: SkCanvas, rand: Rand, outline: SkPath, count: number, { fur, deep }: Coat, long = 22) {
  const { x, y, width, height } = outline.computeTightBounds();
  for (const [part, colour, opacity] of [
    [0.4, mix(fur, deep, 0.55), 0.27],
    [0.35, mix(fur, WHITE, 0.28), 0.22],
    [0.25, mix(fur, [255, 226, 180], 0.5), 0.2],
  ] as const) {
    const paths = Skia.PathBuilder.Make();
    for (let n = 0; n < count * part; n += HAIRS) {
      const [a, b] = [x + rand() * width, y + rand() * height];
      if (!outline.contains(a, b)) continue;
      const lean = 0.5 * ((a - x) / width - 0.5) + 0.45 * Math.sin(0.06 * a + 0.035 * b) + 0.3 * (rand() - 0.5);
      const l = long * (0.7 + 0.6 * rand());
      for (let hair = 0; hair < HAIRS; hair++) {
        const from = a + 0.3 * long * ((hair + rand()) / HAIRS - 0.5);
        paths.moveTo(from, b + 0.2 * l * rand()).quadTo(from + 0.2 * lean * l, b + 0.6 * l, a + lean * l, b + l);
      }
    }
    canvas.drawPath(paths.detach(), line(colour, 1.6, opacity));
  }
}

/** Tufts that stand out of an edge, so that it is no outline. */
function tufts(canvas: SkCanvas, rand: Rand, edge: (t: number) => readonly [number, number, number], coat: Coat, count: number) {
  const paths = Skia.PathBuilder.Make();
  for (let n = 0; n < count; n++) {
    const [x, y, out] = edge((n + rand()) / count);
    const l = 7 + 8 * rand();
    paths
      .moveTo(x - 3 * out, y - 6)
      .quadTo(x + 1.5 * out, y, x + out * 0.34 * l, y + l)
      .lineTo(x - 4 * out, y + 4);
  }
  canvas.drawPath(paths.detach(), fill(mix(coat.fur, coat.deep, 0.2)));
}

/** Toes around the upper edge of the disc: their angle from above, their size. */
const TOES = [
  [-52, 15.5],
  [-18, 18],
  [18, 18],
  [52, 15.5],
] as const;

function paw(canvas: SkCanvas, coat: Coat, seed: number) {
  const rand = rng(seed);
  const { x, y, height } = ARM;
  const { wide, fur, deep } = coat;
  const arm = shape(
    `M${x - 52} ${y + 6} C${x - 56} ${y - 40} ${x - 30} ${y - 56} ${x} ${y - 56} C${x + 30} ${y - 56} ${x + 56} ${y - 40} ${x + 52} ${y + 6} ` +
      `C${x + 50} ${y + 56} ${x + wide - 2} ${y + 84} ${x + wide} ${y + 150} L${x + wide + 12} ${height + 20} H${x - wide - 12} L${x - wide} ${y + 150} ` +
      `C${x - wide + 2} ${y + 84} ${x - 50} ${y + 56} ${x - 52} ${y + 6}Z`,
  );
  for (const side of [-1, 1])
    tufts(canvas, rand, (t) => [x + side * (wide + 12 * t - 1), y + 120 + t * (height - y - 130), side], coat, 60);
  canvas.drawPath(
    arm,
    across(
      [x - 60, 0],
      [x + 62, 0],
      [
        [0, mix(fur, WHITE, 0.1)],
        [0.3, mix(fur, WHITE, 0.2)],
        [0.62, fur],
        [1, mix(fur, deep, 0.8)],
      ],
    ),
  );
  inside(canvas, arm, () => {
    if (coat.stripes) {
      for (let n = 0; n < 9; n++) {
        const top = y + 104 + 62 * n + 8 * rand();
        const stripe = `M${x - 62} ${top - 8} Q${x - 20} ${top + 20} ${x - 4} ${top + 10} M${x + 62} ${top + 2} Q${x + 24} ${top + 24} ${x + 8} ${top + 16}`;
        canvas.drawPath(shape(stripe), line(deep, 13, 0.5, 2.5));
      }
    }
    hairs(canvas, rand, arm, 13000, coat);
    canvas.drawPath(arm, line(mix(deep, BLACK, 0.2), 24, 0.5, 9)); // an arm is round
    // The disc leans on the palm, and shades it.
    canvas.drawCircle(x + 4, y + 9, 47, fill(mix(deep, BLACK, 0.4), 0.34, 7));
    pads(canvas, x, y, coat.pad);
  });
}

/** The soft soles, which one sees when the paw holds nothing. */
function pads(canvas: SkCanvas, x: number, y: number, pad: Colour) {
  const sole = shape(
    `M${x} ${y - 14} C${x + 16} ${y - 14} ${x + 20} ${y + 2} ${x + 28} ${y + 12} C${x + 36} ${y + 26} ${x + 20} ${y + 36} ${x} ${y + 28} C${x - 20} ${y + 36} ${x - 36} ${y + 26} ${x - 28} ${y + 12} C${x - 20} ${y + 2} ${x - 16} ${y - 14} ${x} ${y - 14}Z`,
  );
  canvas.drawPath(sole, fill(mix(pad, BLACK, 0.55), 0.6, 4));
  canvas.drawPath(
    sole,
    around([x - 8, y - 4], 44, [
      [0, mix(pad, WHITE, 0.3)],
      [0.5, pad],
      [1, mix(pad, BLACK, 0.35)],
    ]),
  );
}

function toes(canvas: SkCanvas, { toe, deep }: Coat, seed: number) {
  const rand = rng(seed);
  const { x, y } = ARM;
  for (const [angle, r] of TOES) {
    const turn = (angle * Math.PI) / 180;
    canvas.save();
    canvas.translate(x + 46 * Math.sin(turn), y - 46 * Math.cos(turn));
    canvas.rotate(angle, 0, 0);
    const body = shape(
      `M${-r} ${-0.3 * r} C${-r} ${-1.2 * r} ${r} ${-1.2 * r} ${r} ${-0.3 * r} C${r} ${0.8 * r} ${0.5 * r} ${1.1 * r} 0 ${1.1 * r} C${-0.5 * r} ${1.1 * r} ${-r} ${0.8 * r} ${-r} ${-0.3 * r}Z`,
    );
    canvas.save();
    canvas.translate(2, 4);
    canvas.drawPath(body, fill([40, 14, 14], 0.4, 3));
    canvas.restore();
    canvas.drawPath(
      body,
      around([-0.3 * r, -0.5 * r], 2 * r, [
        [0, mix(toe, WHITE, 0.35)],
        [0.45, toe],
        [1, mix(toe, deep, 0.7)],
      ]),
    );
    inside(canvas, body, () => hairs(canvas, rand, body, 260, { fur: toe, deep, toe, pad: toe, wide: 0 }, 8));
    canvas.restore();
  }
}

const FEATHER = 'M0 -1 C.62 -.86 .74 .1 .3 .82 Q.1 1.04 0 1.04 Q-.1 1.04 -.3 .82 C-.74 .1 -.62 -.86 0 -1Z';

/** One feather, its tip below. */
function feather(canvas: SkCanvas, x: number, y: number, long: number, wide: number, turn: number, colour: Colour) {
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  const vane = shape(FEATHER, wide, long);
  canvas.save();
  canvas.translate(1.5, 3);
  canvas.drawPath(vane, fill([30, 16, 14], 0.34, 2.4));
  canvas.restore();
  canvas.drawPath(
    vane,
    across(
      [-wide, 0],
      [wide, 0],
      [
        [0, mix(colour, WHITE, 0.26)],
        [0.5, colour],
        [1, mix(colour, [60, 34, 26], 0.5)],
      ],
    ),
  );
  inside(canvas, vane, () => {
    for (let n = 0; n < 3; n++) {
      const [side, middle] = [long * (0.1 + 0.3 * n), long * (0.26 + 0.3 * n)];
      canvas.drawPath(shape(`M${-wide} ${side} Q0 ${middle} ${wide} ${side}`), line([96, 62, 42], 0.07 * long, 0.3));
    }
  });
  canvas.drawLine(0, -0.8 * long, 0, 0.9 * long, line(mix(colour, WHITE, 0.55), 1.4, 0.7));
  canvas.restore();
}

const OWL: readonly Colour[] = [
  [164, 120, 82],
  [188, 148, 106],
  [140, 98, 68],
  [212, 180, 140],
];

function wing(canvas: SkCanvas) {
  const rand = rng(5);
  const { x, y, height } = ARM;
  // From below upwards, so that each row covers the roots of the one under it.
  for (let row = 18; row >= 0; row--) {
    const top = y - 8 + row * 36;
    const wide = 44 + 10 * Math.min(1, row / 5);
    for (const n of [-2, 2, -1, 1, 0]) {
      const at = x + (n / 2) * wide * 0.82;
      const colour = mix(OWL[(row + n + 4) % 4], OWL[2], 0.25 + 0.15 * rand());
      if (top < height) feather(canvas, at, top + 5 * Math.abs(n), 44, 27, -5 * n + 5 * (rand() - 0.5), colour);
    }
  }
}

function wingTips(canvas: SkCanvas) {
  const { x, y } = ARM;
  for (const [n, angle] of [-50, 50, -25, 25, 0].entries()) {
    const turn = (angle * Math.PI) / 180;
    feather(canvas, x + 56 * Math.sin(turn), y - 56 * Math.cos(turn), 24, 21, angle, OWL[(n + 1) % 4]);
  }
}

/** What holds the disc from behind, and what reaches over its edge: of the dog, the cat and the owl. */
export const ARMS = [
  { arm: (canvas: SkCanvas) => paw(canvas, DOG, 3), toes: (canvas: SkCanvas) => toes(canvas, DOG, 4) },
  { arm: (canvas: SkCanvas) => paw(canvas, CAT, 5), toes: (canvas: SkCanvas) => toes(canvas, CAT, 6) },
  { arm: wing, toes: wingTips },
] as const;
