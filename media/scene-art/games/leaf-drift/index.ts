import { AlphaType, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BARK, CAT, LEAF, SPOT, SPOTS, type Spot, TWIG } from '@/engine/games/leaf-drift/looks';
import { fill, newPaint, type Point, polygon } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { distanceTo } from '../../distance';
import { cloud, noise } from '../../noise';
import { imageOf } from '../../pixels';
import { egg, type Far, limb, type Part, roundBox, sculpt, slab, tube } from '../../shared/clay/sculpt';

/** Half of a maple leaf's outline, from its foot to its tip: 1 is the tip. */
const HALF: readonly Point[] = [
  [0.03, -0.3],
  [0.2, -0.46],
  [0.36, -0.36],
  [0.74, -0.4],
  [0.62, -0.16],
  [0.74, -0.05],
  [0.66, 0.04],
  [1.0, 0.3],
  [0.8, 0.36],
  [0.76, 0.56],
  [0.54, 0.42],
  [0.3, 0.24],
  [0.4, 0.6],
  [0.27, 0.62],
  [0.0, 1.0],
];
const TIPS: readonly Point[] = [
  [0, 0.86],
  [0.82, 0.27],
  [-0.82, 0.27],
  [0.58, -0.32],
  [-0.58, -0.32],
];
/** Points of the leaf's picture from its middle to its tip. */
const R = 33;

function leafFar(): Far {
  const side = 1000;
  const outline = polygon([...HALF, ...HALF.map(([x, y]): Point => [-x, y]).reverse()]);
  const image = paintImage(side, side, (canvas) => {
    canvas.drawColor(Skia.Color('black'));
    canvas.translate(side / 2, side / 2);
    canvas.scale(0.42 * side, -0.42 * side);
    canvas.drawPath(outline, fill('white'));
  });
  const pixels = image.readPixels() as Uint8Array;
  const inside = distanceTo((at) => pixels[4 * at] < 128, side, side);
  const outside = distanceTo((at) => pixels[4 * at] >= 128, side, side);
  const unit = 0.42 * side;
  return (x, y) => {
    const [px, py] = [clamp((x / R) * unit + side / 2, 0, side - 2), clamp((y / R) * unit + side / 2, 0, side - 2)];
    const [i, j] = [Math.floor(px), Math.floor(py)];
    // pixels make steps, which a few of them together do not
    let far = 0;
    for (let n = 0; n < 25; n++) {
      const at = clamp(j + 5 * (Math.floor(n / 5) - 2), 0, side - 1) * side + clamp(i + 5 * ((n % 5) - 2), 0, side - 1);
      far += (outside[at] - inside[at]) / 25;
    }
    return (far / unit) * R - 1;
  };
}

const vein = (to: Point, thick: number): Far => limb(0, 0.24 * R, thick, to[0] * R, -to[1] * R, 0.35 * thick);
const leaf = {
  width: 2 * LEAF.size,
  height: LEAF.size,
  quality: 88,
  draw(canvas: SkCanvas) {
    const far = leafFar();
    const detail = LEAF.reach / R;
    const side = LEAF.size / detail;
    const look = { fine: 3, room: [150, 180, 150] as const, x: -side / 2, y: -side / 2 };
    const flat = slab(far, 3.4, 4.2);
    const fine = TIPS.flatMap((tip, n) =>
      [0.4, 0.62].flatMap((at) =>
        [-1, 1].map((way) => {
          const [x, y] = [tip[0] * at, 0.24 * (at - 1) + tip[1] * at];
          const angle = Math.atan2(tip[1] + 0.24, tip[0]) + 0.72 * way;
          const long = (n ? 0.2 : 0.24) * (1.2 - at);
          return limb(x * R, -y * R, 0.5, (x + long * Math.cos(angle)) * R, -(y + long * Math.sin(angle)) * R, 0.2);
        }),
      ),
    );
    const side2 = (colours: readonly [Colour, Colour, Colour], ribs: Colour, raised: number): Part[] => {
      const skin = (x: number, y: number): Colour => {
        const out = smoothstep(0.2, 1.05, Math.hypot(x, y) / R);
        const spots = smoothstep(0.62, 0.8, cloud(0.12 * x + 5, 0.12 * y + 3));
        let rib = 0;
        for (const one of fine) rib = Math.max(rib, smoothstep(0.35, -0.1, one(x, y)));
        return mix(mix(mix(colours[0], colours[1], out), colours[2], 0.5 * spots), ribs, 0.5 * rib);
      };
      const within = (of: Far, half: number) => (x: number, y: number) => (far(x, y) > -0.4 ? Number.NaN : raised + tube(of, half)(x, y));
      return [
        { skin: { colour: colours[0], gloss: 0.42, warm: [255, 190, 90], rough: 0.03, paint: skin }, high: flat },
        ...TIPS.map((tip) => ({ skin: { colour: ribs, gloss: 0.3 }, high: within(vein(tip, 1.5), 1.5) })),
        {
          skin: { colour: ribs, gloss: 0.3 },
          high: (x: number, y: number) => 2.2 + tube(limb(0, 0.22 * R, 1.7, 0.07 * R, 0.86 * R, 1.3), 1.7)(x, y),
        },
      ];
    };
    const top = side2(
      [
        [244, 138, 70],
        [226, 92, 54],
        [250, 176, 84],
      ],
      [252, 190, 92],
      3.1,
    );
    const under = side2(
      [
        [242, 178, 128],
        [224, 146, 104],
        [246, 200, 150],
      ],
      [252, 214, 160],
      3.3,
    );
    canvas.drawImage(sculpt(side, side, detail, top, look), 0, 0, newPaint());
    canvas.drawImage(sculpt(side, side, detail, under, look), LEAF.size, 0, newPaint());
  },
};

/** Birch: pale bark with fine bands, and dark scars like eyes. Its end fits on its beginning. */
const bark = {
  width: BARK.width,
  height: BARK.height,
  quality: 84,
  draw(canvas: SkCanvas) {
    const { width, height, trunk } = BARK;
    const pixels = new Uint8Array(4 * width * height);
    const scars = [
      { x: -0.62, y: 44, wide: 0.5, high: 17 },
      { x: 0.66, y: 138, wide: 0.36, high: 14 },
      { x: -0.1, y: 226, wide: 0.3, high: 9 },
      { x: -1.05, y: 318, wide: 0.42, high: 19 },
      { x: 0.42, y: 392, wide: 0.52, high: 20 },
      { x: 1.1, y: 492, wide: 0.34, high: 15 },
      { x: -0.46, y: 556, wide: 0.28, high: 10 },
    ];
    const bands = Array.from({ length: 46 }, (_, n) => ({
      x: (hash01(n + 102) - 0.5) * 2.4,
      y: height * hash01(n + 120),
      wide: 0.12 + 0.3 * hash01(n + 140),
      high: 1.1 + 1.6 * hash01(n + 160),
    }));
    const off = (y: number, to: number) => {
      const d = y - to;
      return d - height * Math.round(d / height);
    };
    for (let row = 0; row < height; row++) {
      // a wave that closes
      const turn = (2 * Math.PI * row) / height;
      const edge = 2.4 * Math.sin(turn + 1) + 1.4 * Math.sin(3 * turn);
      for (let column = 0; column < width; column++) {
        const across = (column + 0.5 - width / 2 - edge) / (trunk / 2);
        const cover = clamp((1 - Math.abs(across)) * (trunk / 2) + 0.5, 0, 1);
        if (!cover) continue;
        const a = Math.asin(clamp(across, -1, 1));
        let [dark, dent] = [0, 0];
        for (const scar of scars) {
          const [dx, dy] = [(a - scar.x) / scar.wide, off(row, scar.y) / scar.high];
          // like an eye: pointed at both ends
          const eye = Math.abs(dy) + dx * dx * 0.9 - 0.9;
          dark = Math.max(dark, smoothstep(0.06, -0.1, eye));
          if (Math.abs(dx) < 1.3) dent += Math.exp(-((dy - 0.95) ** 2) * 9) * smoothstep(1.3, 0.4, Math.abs(dx));
        }
        for (const band of bands) {
          const [dx, dy] = [(a - band.x) / band.wide, off(row, band.y) / band.high];
          dark = Math.max(dark, 0.34 * smoothstep(1, 0.3, dx * dx + dy * dy));
        }
        const fibre = noise(2.2 * a + 40, (row % height) * 0.5) - 0.5;
        const seam = smoothstep(0, 22, row) * smoothstep(height, height - 22, row);
        const light = 0.54 + 0.52 * smoothstep(1.25, -0.75, a) - 0.12 * smoothstep(-0.9, -1.5, a) + 0.05 * fibre * seam + 0.07 * dent;
        const back = 0.1 * smoothstep(0.9, 1.5, a);
        const bare = mix([250, 241, 226], [126, 112, 100], 0.92 * dark);
        const at = 4 * (row * width + column);
        const tone = [1, 0.985, 0.95];
        for (let i = 0; i < 3; i++) pixels[at + i] = clamp(bare[i] * (light * tone[i] + back * [0.8, 1.05, 0.85][i]), 0, 255);
        pixels[at + 3] = 255 * cover;
      }
    }
    canvas.drawImage(imageOf(pixels, width, height, AlphaType.Unpremul), 0, 0, newPaint());
  },
};

const brown: Colour = [150, 104, 70];
const twig = {
  width: TWIG.width,
  height: TWIG.height,
  quality: 86,
  draw(canvas: SkCanvas) {
    const detail = 3;
    const wood = (of: Far, half: number): Part => ({ skin: { colour: brown, gloss: 0.14, rough: 0.16 }, high: tube(of, half) });
    const green = (x: number, y: number, turn: number, size: number, ink: Colour): Part => {
      const [c, s] = [Math.cos(turn), Math.sin(turn)];
      const blade: Far = (px, py) => {
        const [u, v] = [(px - x) * c + (py - y) * s, (py - y) * c - (px - x) * s];
        const t = clamp(u / size, 0, 1);
        return Math.max(Math.abs(v) - 0.4 * size * Math.sin(Math.PI * t ** 0.8) ** 0.85, -u, u - size);
      };
      const rib: Far = (px, py) => Math.abs((py - y) * c - (px - x) * s);
      return {
        skin: { colour: ink, gloss: 0.34, warm: [255, 220, 120] },
        high: (px, py) => 3 + slab(blade, 1.8, 2.2)(px, py) - 0.6 * Math.exp(-((rib(px, py) / 0.5) ** 2)),
      };
    };
    const parts = [
      wood(limb(0, 0, 3.1, 52, -3, 2), 3.1),
      wood(limb(52, -3, 2, 96, 2, 0.9), 2),
      wood(limb(40, -2, 1.7, 66, 11, 0.7), 1.7),
      green(94, 2, 0.3, 15, [244, 190, 92]),
      green(80, 0, -0.7, 13, [232, 152, 78]),
      green(64, 10, 0.9, 14, [238, 172, 84]),
      green(56, -3, -1.1, 12, [178, 186, 104]),
      green(70, -1, 1.2, 10, [206, 186, 96]),
    ];
    const image = sculpt(TWIG.width / detail, TWIG.height / detail, detail, parts, {
      fine: 3,
      room: [150, 180, 150],
      x: -TWIG.px / detail,
      y: -TWIG.py / detail,
    });
    canvas.drawImage(image, 0, 0, newPaint());
  },
};

// Places on the ground, in points of so many pixels: 0, 0 is the middle of their foot.

const DETAIL = 2.5;

const cream: Colour = [246, 234, 214];
const ball = (x: number, y: number, rx: number, ry: number, rz: number, colour: Colour, gloss = 0.3, z = 0, turn = 0): Part => ({
  skin: { colour, gloss },
  high: egg(x, y, rx, ry, rz, z, turn),
});
const plate = (far: Far, round: number, tall: number, colour: Colour, gloss = 0.3, low = 0): Part => ({
  skin: { colour, gloss },
  high: slab(far, round, tall, low),
});
const rod = (far: Far, half: number, colour: Colour, z = 0, gloss = 0.3): Part => ({ skin: { colour, gloss }, high: tube(far, half, z) });
const oval =
  (x: number, y: number, rx: number, ry: number): Far =>
  (px, py) => {
    const [a, b] = [(px - x) / rx, (py - y) / ry];
    const r = Math.hypot(a, b);
    return r < 0.001 ? -Math.min(rx, ry) : ((r - 1) * r) / Math.hypot(a / rx, b / ry);
  };

const spots: Record<Spot, readonly Part[]> = {
  pond: [
    plate(oval(0, -8, 56, 14), 3.5, 5, [122, 152, 124], 0.1),
    {
      skin: {
        colour: [134, 188, 196],
        gloss: 0.7,
        paint: (x, y) => mix([96, 156, 176], [196, 228, 222], smoothstep(-2, -18, y + 0.05 * x)),
      },
      high: (x, y) => (oval(0, -8.5, 50, 10.5)(x, y) > 0 ? Number.NaN : 5.2),
    },
    ...[-52, -44, -30, 34, 46, 54].map((x, n) =>
      ball(
        x,
        -4 - 5 * hash01(n),
        5 + 3 * hash01(n + 4),
        4 + 2 * hash01(n + 8),
        6,
        mix([168, 164, 150], [206, 198, 182], hash01(n + 12)),
        0.15,
        2,
      ),
    ),
    ...[-47, -41, -37].map((x, n) => rod(limb(x, -12, 1.4, x - 3 + 2 * n, -42 + 7 * n, 0.6), 1.4, [110, 150, 104], 8)),
    ball(-46, -42, 2.3, 6, 2.3, [138, 92, 62], 0.2, 9, 0.08),
  ],
  hat: [
    plate(oval(0, -12, 42, 10), 4, 6, [222, 182, 118], 0.16),
    {
      skin: { colour: [232, 194, 130], gloss: 0.16, rough: 0.1 },
      high: (x, y) => (y > -13 ? Number.NaN : egg(0, -16, 23, 33, 20, 4)(x, y)),
    },
    plate((x, y) => Math.max(Math.abs(x) - 24, Math.abs(y + 21 - 0.006 * x * x) - 4), 2, 24, [196, 92, 78], 0.2),
    ball(21, -22, 5, 4.4, 5, [196, 92, 78], 0.3, 22),
  ],
  book: [
    plate((x, y) => roundBox(0, -9, 46, 8, 3)(x, y - 0.06 * x), 2, 4, [96, 122, 150], 0.3),
    ...[-1, 1].map(
      (side): Part => ({
        skin: {
          colour: cream,
          gloss: 0.08,
          paint: (x, y) => {
            const lines =
              Math.abs(((y + 40 + 0.05 * Math.abs(x)) % 3.1) - 1.5) < 0.42 && Math.abs(x) > 6 && Math.abs(x) < 37 && y > -21 && y < -8.5;
            return lines ? [172, 158, 144] : cream;
          },
        },
        high: (x, y) => {
          const u = side * x;
          if (u < 0 || u > 43) return Number.NaN;
          const lift = 5.5 * Math.sin(Math.PI * clamp(u / 43, 0, 1) ** 0.6);
          const top = -19 - lift;
          const low = -7 - 0.5 * lift;
          return y < top || y > low ? Number.NaN : 7 + lift;
        },
      }),
    ),
    rod(limb(0, -20, 0.8, 0, -6, 0.8), 0.8, [206, 188, 160], 6),
    rod(limb(3, -8, 1.5, 7, 1, 1.2), 1.5, [210, 96, 84], 9),
  ],
  dog: [
    ball(18, -20, 28, 20, 18, brown, 0.16),
    ball(40, -16, 9, 14, 12, brown, 0.16, 2),
    rod(limb(44, -24, 4, 56, -40, 2.6), 4, brown, 4),
    ball(4, -5, 12, 5.5, 8, [176, 128, 90], 0.16, 8),
    ball(-16, -5, 11, 5.5, 8, [176, 128, 90], 0.16, 10),
    ball(-8, -40, 19, 18, 18, [162, 114, 78], 0.18, 10),
    ball(-21, -36, 13, 9.5, 13, [214, 178, 142], 0.18, 18),
    ball(-30, -41, 5, 4, 5, [58, 42, 40], 0.8, 27),
    ball(8, -38, 7, 15, 6, [112, 74, 52], 0.18, 24, -0.2),
    ball(-13, -46, 2.6, 3.2, 2, [42, 32, 34], 0.9, 26),
    rod(limb(-28, -32, 0.8, -17, -29, 0.6), 0.8, [96, 62, 50], 30),
  ],
  cup: [
    plate(oval(0, -6, 36, 7.5), 3, 4, [236, 224, 208], 0.6),
    {
      skin: { colour: [236, 226, 212], gloss: 0.7, paint: (_, y) => (Math.abs(y + 25) < 2.4 ? [126, 164, 142] : [240, 230, 216]) },
      high: (x, y) => {
        const half = 16 + 8 * smoothstep(-6, -34, y);
        return y > -6 || y < -40 || Math.abs(x) > half ? Number.NaN : 5 + 0.8 * Math.sqrt(half * half - x * x);
      },
    },
    plate(oval(0, -40, 24, 6), 1.4, 5, [248, 240, 228], 0.6, 22),
    { skin: { colour: [160, 96, 54], gloss: 0.8 }, high: (x, y) => (oval(0, -39.6, 21, 4.4)(x, y) > 0 ? Number.NaN : 28.4) },
    rod((x, y) => Math.abs(Math.hypot(x - 27, (y + 25) * 0.9) - 8.5) - 2.4, 2.4, [240, 230, 216], 6, 0.7),
  ],
  mushroom: [
    {
      skin: { colour: [244, 232, 210], gloss: 0.2, rough: 0.06 },
      high: (x, y) => {
        const half = 9 + 4 * smoothstep(-26, 0, y);
        return y > 0 || y < -36 || Math.abs(x) > half ? Number.NaN : 0.9 * Math.sqrt(half * half - x * x);
      },
    },
    {
      skin: { colour: [206, 84, 66], gloss: 0.5, warm: [255, 150, 100] },
      high: (x, y) => (y > -27 + 0.0032 * x * x ? Number.NaN : egg(0, -30, 38, 31, 30, 4)(x, y)),
    },
    ...(
      [
        [-19, -40, 5],
        [2, -50, 6.4],
        [20, -38, 5],
        [-4, -34, 3.6],
        [-30, -33, 3],
        [30, -33, 2.6],
        [11, -56, 2.6],
      ] as const
    ).map(([x, y, r]) => {
      const cap = egg(0, -30, 38, 31, 30, 4)(x, y);
      return ball(x, y, r, 0.86 * r, 3, cream, 0.3, cap - 1);
    }),
    ball(23, -6, 5, 5, 5, [206, 84, 66], 0.4, 2),
    rod(limb(23, -4, 2, 23, 0, 2), 2, cream),
  ],
  boat: [
    plate(oval(0, -7, 56, 11), 2, 3, [116, 168, 182], 0.7),
    {
      skin: { colour: cream, gloss: 0.1, paint: (x, y) => mix([252, 246, 234], [206, 212, 216], smoothstep(-4, 30, x + 0.4 * y)) },
      high: (x, y) => {
        const half = 26 + 14 * smoothstep(-6, -24, y);
        const top = -20 - 7 * (Math.abs(x) / 40) ** 2;
        return y > -6 || y < top || Math.abs(x) > half ? Number.NaN : 8 + 0.15 * (x + 40) * 0.1;
      },
    },
    {
      skin: { colour: cream, gloss: 0.1, paint: (x) => (x < 0 ? [252, 246, 234] : [214, 218, 220]) },
      high: (x, y) => (y > -20 || y < -47 + 1.25 * Math.abs(x) ? Number.NaN : 5 - 0.04 * Math.abs(x)),
    },
  ],
  snail: [
    rod(limb(-30, -6, 6, 30, -4, 2.6), 6, [226, 196, 152], 2, 0.5),
    rod(limb(-30, -7, 5.6, -36, -18, 4.6), 5.6, [226, 196, 152], 3, 0.5),
    ...[-40, -32].map((x) => rod(limb(x + 3, -20, 1.2, x, -33, 0.9), 1.2, [214, 180, 136], 5)),
    ...[-40, -32].map((x) => ball(x, -34, 2, 2, 2, [58, 44, 42], 0.8, 6)),
    {
      skin: {
        colour: [196, 138, 96],
        gloss: 0.5,
        paint: (x, y) => {
          const [a, r] = [Math.atan2(y + 27, x - 6), Math.hypot(x - 6, y + 27)];
          const coil = 0.5 + 0.5 * Math.cos(a - 0.95 * r);
          return mix([176, 108, 78], [240, 206, 156], smoothstep(0.25, 0.8, coil));
        },
      },
      high: (x, y) => {
        const [a, r] = [Math.atan2(y + 27, x - 6), Math.hypot(x - 6, y + 27)];
        const high = egg(6, -27, 25, 24, 18, 5)(x, y);
        return high + 1.3 * Math.cos(a - 0.95 * r);
      },
    },
  ],
  window: [
    {
      skin: {
        colour: [186, 136, 92],
        gloss: 0.14,
        rough: 0.05,
        paint: (x, y) => {
          const plank = Math.floor((x + 100) / 10.5);
          const grain = noise(1.1 * x + 9 * plank, 0.1 * y + 3 * plank);
          const gap = smoothstep(1, 0.3, Math.abs(((x + 100) % 10.5) - 5.25) - 4.4);
          return mix([112, 76, 54], mix([176, 124, 84], [212, 164, 116], grain), gap);
        },
      },
      high: (x, y) =>
        Math.max(Math.abs(x) - 25, -76 - y, y + 28) < 0
          ? Number.NaN
          : slab((px, py) => Math.max(roundBox(0, -54, 43, 54, 4)(px, py), -103 - py + 0.46 * Math.abs(px)), 2.5, 8)(x, y),
    },
    {
      skin: {
        colour: [255, 220, 150],
        gloss: 0,
        paint: (x, y) => mix([255, 232, 168], [214, 140, 86], smoothstep(4, 40, Math.hypot(x + 6, y + 58))),
      },
      high: (x, y) => (Math.max(Math.abs(x) - 25.5, -77 - y, y + 27) > 0 ? Number.NaN : 6),
    },
    ...[-1, 1].map(
      (side): Part => ({
        skin: { colour: [238, 224, 206], gloss: 0.08, paint: (x) => mix([214, 196, 176], [250, 240, 224], 0.5 + 0.5 * Math.sin(1.5 * x)) },
        high: (x, y) =>
          side * x > 25 || side * x < 13 + 8 * Math.sin(((y + 76) / 48) * 2.6) || y < -76 || y > -29
            ? Number.NaN
            : 7 + 0.7 * Math.sin(1.5 * x),
      }),
    ),
    ...(
      [
        [-26, -78, -26, -27],
        [26, -78, 26, -27],
        [-26, -78, 26, -78],
      ] as const
    ).map(([a, b, c, d]) => rod(limb(a, b, 2.4, c, d, 2.4), 2.4, cream, 8)),
    // open shutters
    ...[-1, 1].map((side) => plate(roundBox(36 * side, -52, 7.5, 25, 1.6), 1.5, 3, [110, 150, 128], 0.2, 9)),
    ...[-1, 1].flatMap((side) =>
      [0, 1, 2, 3, 4].map((n) =>
        rod(limb(36 * side - 4.6, -69 + 8.4 * n, 1.3, 36 * side + 4.6, -69 + 8.4 * n, 1.3), 1.3, [134, 174, 150], 11),
      ),
    ),
    plate(roundBox(0, -26, 34, 3.4, 1.6), 1.6, 8, [232, 206, 170], 0.2, 11),
    ...[-1, 1].map((side) => rod(limb(0, -106, 4.6, 52 * side, -82, 4.6), 4.6, [172, 92, 74], 12, 0.2)),
    plate((x, y) => roundBox(22, -34, 5.6, 5, 1)(x + 0.14 * (y + 34) * Math.sign(x - 22), y), 2, 6, [204, 112, 84], 0.2, 16),
    ...(
      [
        [18, -43, 3.4],
        [25, -44, 3.6],
        [21.5, -47.5, 3.6],
      ] as const
    ).map(([x, y, r]) => ball(x, y, r, r, 3, [232, 168, 190], 0.3, 18)),
    rod(limb(-30, 0, 3, 30, 0, 3), 3, [140, 98, 66], 9),
  ],
  drum: [
    plate(oval(0, -8, 30, 7), 2, 4, [150, 74, 60], 0.3),
    {
      skin: {
        colour: [196, 88, 70],
        gloss: 0.3,
        // a cord goes to and fro
        paint: (x, y) => (Math.abs(Math.abs(((x + 96) % 16) - 8) * 3.1 - (y + 35)) < 2.2 ? [250, 236, 210] : [196, 88, 70]),
      },
      high: (x, y) =>
        y > -8 + 6 * Math.sqrt(Math.max(0, 1 - (x / 30) ** 2)) || y < -37 || Math.abs(x) > 30
          ? Number.NaN
          : 5 + 0.7 * Math.sqrt(900 - x * x),
    },
    plate(oval(0, -37, 32, 8.4), 2, 6, [222, 174, 104], 0.4, 22),
    plate(oval(0, -38, 28, 6.4), 1, 2, [252, 242, 222], 0.2, 27),
  ],
  frog: [
    ...[-1, 1].map((side) => ball(23 * side, -9, 12, 9, 10, [112, 160, 88], 0.5, 0)),
    ...[-1, 1].map((side) => ball(22 * side, -3, 13, 3.6, 6, [142, 188, 108], 0.5, 10)),
    ball(0, -17, 25, 17, 18, [126, 176, 96], 0.5, 2),
    ball(0, -10, 16, 10, 10, [226, 232, 182], 0.4, 12),
    ball(0, -30, 22, 13, 17, [134, 184, 102], 0.5, 6),
    ...[-1, 1].map((side) => ball(12 * side, -41, 7.4, 7.4, 7, [134, 184, 102], 0.5, 12)),
    ...[-1, 1].map((side) => ball(12 * side, -41, 5, 5.2, 4, [252, 246, 220], 0.7, 17)),
    ...[-1, 1].map((side) => ball(12 * side, -41, 2.6, 3.4, 3, [38, 40, 34], 0.9, 20)),
    ...[-1, 1].map((side) => rod(limb(0, -25, 0.9, 14 * side, -28, 0.7), 0.9, [76, 112, 60], 22)),
  ],
  hedgehog: [
    ...[-14, 16].map((x) => ball(x, -3, 7, 4, 6, [196, 158, 122], 0.2, 6)),
    ball(6, -21, 31, 20, 18, [122, 92, 72], 0.1),
    ...Array.from({ length: 120 }, (_, n): Part => {
      const [x, y] = [-14 + 46 * hash01(n + 3), -8 - 28 * hash01(n + 70)];
      const [dx, dy] = [(x - 0) / 31 + 0.25, (y + 14) / 20];
      const long = 11 / Math.max(0.6, Math.hypot(dx, dy));
      const ink = mix([108, 78, 60], [226, 192, 148], hash01(n + 140));
      return rod(limb(x, y, 1.5, x + dx * long, y + dy * long, 0.4), 1.5, ink, 13 + 4 * hash01(n + 200), 0.2);
    }),
    ball(-24, -13, 14, 10, 13, [218, 182, 142], 0.16, 12),
    ball(-35, -11, 7, 5.4, 7, [218, 182, 142], 0.16, 13),
    ball(-41.5, -13, 3.4, 3, 3.4, [52, 40, 40], 0.8, 18),
    ball(-27, -17, 2.3, 2.8, 2, [42, 32, 34], 0.9, 24),
    ball(-15, -22, 5, 5, 4, [186, 140, 108], 0.16, 20),
  ],
  pillow: [
    ...[-1, 1].flatMap((side) => [-30, -5].map((y) => ball(36 * side, y, 7, 5, 6, [150, 116, 158], 0.14, 0, 0.5 * side))),
    {
      skin: {
        colour: [170, 134, 176],
        gloss: 0.12,
        paint: (x) => (Math.abs(((x + 104) % 13) - 6.5) < 1.4 ? [230, 206, 222] : [170, 134, 176]),
      },
      high: (x, y) =>
        slab((px, py) => roundBox(0, -17, 39, 16, 9)(px, py), 9, 13)(x, y) + 4 * Math.exp(-((x / 26) ** 2) - ((y + 16) / 10) ** 2),
    },
    ball(0, -15, 2.6, 2.2, 2, [250, 232, 214], 0.5, 16),
  ],
  letters: [
    rod(limb(0, 0, 4.4, 0, -52, 4), 4.4, [168, 120, 82], 0, 0.14),
    plate((x, y) => Math.max(roundBox(0, -66, 28, 18, 13)(x, y), y + 50), 4, 16, [96, 134, 160], 0.4),
    plate(roundBox(0, -51, 29, 2.4, 1.4), 1.4, 18, [232, 216, 190], 0.3),
    plate(roundBox(-3, -67, 14, 2.4, 1.6), 0.8, 1, [44, 58, 72], 0.1, 19.5),
    plate(roundBox(-3, -62, 10, 4, 0.8), 0.6, 1.4, [250, 244, 230], 0.1, 19.6),
    rod(limb(22, -62, 1.3, 22, -78, 1.3), 1.3, [206, 92, 74], 20),
    plate(roundBox(27, -76, 5.4, 3.4, 0.8), 0.8, 2, [206, 92, 74], 0.3, 20),
  ],
  pie: [
    plate(oval(0, -8, 40, 8), 3, 6, [232, 236, 226], 0.6),
    ball(0, -13, 34, 12, 18, [222, 158, 84], 0.3, 2),
    {
      skin: {
        colour: [150, 62, 54],
        gloss: 0.6,
        paint: (x, y) => {
          const net = Math.min(Math.abs(((x + 1.9 * y + 200) % 13) - 6.5), Math.abs(((x - 1.9 * y + 200) % 13) - 6.5));
          return net < 2.5 ? [240, 188, 112] : [158, 58, 56];
        },
      },
      high: (x, y) => (oval(0, -16, 28, 7.4)(x, y) > 0 ? Number.NaN : egg(0, -13, 34, 12, 18, 3)(x, y)),
    },
    ...Array.from({ length: 15 }, (_, n) => {
      const a = (Math.PI * (n + 0.5)) / 15;
      return ball(33 * Math.cos(a), -12 + 6.5 * Math.sin(a), 4.4, 3.6, 4, [236, 180, 104], 0.3, 14);
    }),
  ],
  duck: [
    plate(oval(0, -7, 54, 10), 2, 3, [116, 168, 182], 0.7),
    ball(6, -19, 27, 15, 16, [246, 200, 84], 0.6, 3),
    ball(30, -27, 8, 6, 7, [246, 200, 84], 0.6, 4, -0.6),
    ball(11, -21, 14, 8, 6, [234, 178, 64], 0.6, 16, -0.14),
    ball(-14, -39, 14, 13.5, 14, [250, 208, 94], 0.6, 7),
    ball(-29, -36, 8, 3.6, 7, [228, 122, 62], 0.5, 11, 0.1),
    ball(-19, -43, 2.4, 3, 2, [40, 34, 36], 0.9, 20),
  ],
  turtle: [
    ...[-18, 22].map((x) => ball(x, -4, 9, 5.4, 8, [150, 172, 106], 0.3, 4)),
    ball(-36, -19, 10, 8.6, 10, [164, 186, 116], 0.3, 5),
    rod(limb(-22, -10, 5, -34, -17, 4.6), 5, [164, 186, 116], 3),
    ball(-39, -21, 2, 2.5, 2, [42, 38, 36], 0.9, 13),
    rod(limb(34, -8, 2.6, 44, -5, 1), 2.6, [150, 172, 106], 2),
    {
      skin: {
        colour: [122, 104, 70],
        gloss: 0.4,
        paint: (x, y) => {
          const row = Math.floor((y + 100) / 11);
          const [u, v] = [((x + 100 + (row % 2) * 8) % 16) - 8, ((y + 100) % 11) - 5.5];
          return mix([92, 78, 58], [188, 156, 92], smoothstep(1, 0.7, Math.max(Math.abs(u) / 7.4, Math.abs(v) / 5)));
        },
      },
      high: (x, y) => (y > -7 ? Number.NaN : egg(4, -10, 32, 30, 24, 4)(x, y)),
    },
    plate(roundBox(4, -8, 34, 3, 2.6), 2.4, 10, [214, 184, 118], 0.3, 8),
  ],
  pumpkin: [
    ...[-25, 25, -14, 14, 0].map((x, n) =>
      ball(
        x,
        -22,
        n < 2 ? 13 : 12,
        20 + 0.08 * (25 - Math.abs(x)),
        13 + 0.3 * (25 - Math.abs(x)),
        mix([222, 116, 48], [240, 146, 66], n / 4),
        0.4,
        1,
      ),
    ),
    rod(limb(0, -40, 3.6, 6, -51, 2.6), 3.6, [118, 136, 78], 12),
    rod(limb(2, -41, 1.1, 20, -46, 0.7), 1.1, [118, 136, 78], 14),
  ],
  sheep: [
    ...[-12, -2, 18, 28].map((x) => rod(limb(x, -16, 3.2, x, -2, 2.8), 3.2, [150, 118, 96], 2)),
    ...Array.from({ length: 30 }, (_, n) => {
      const [a, r] = [2.4 * n, Math.sqrt((n + 0.5) / 30)];
      return ball(
        8 + 27 * r * Math.cos(a),
        -31 + 14 * r * Math.sin(a),
        9,
        8.4,
        9,
        mix([236, 226, 208], [252, 246, 234], hash01(n)),
        0.1,
        12 * (1 - r * r),
      );
    }),
    ball(-27, -35, 9.6, 12, 11, [220, 188, 158], 0.2, 10, 0.3),
    ...[-1, 1].map((side) => ball(-25 + 12 * side, -43 + 2 * side, 6, 3, 4, [220, 188, 158], 0.2, 12, 0.3 * side)),
    ball(-26, -47, 9, 6, 8, [252, 246, 234], 0.1, 14),
    ...[-31, -23].map((x) => ball(x, -37, 2.6, 3, 2, [46, 38, 38], 0.9, 20)),
    ball(-33, -29, 3, 2, 3, [150, 104, 96], 0.4, 19),
  ],
  boot: [
    plate(roundBox(-4, -4, 31, 4, 3), 2.4, 16, [92, 66, 56], 0.3),
    ball(-10, -16, 26, 13, 17, [226, 176, 66], 0.6, 3),
    plate((x, y) => roundBox(12, -33, 15, 27, 9)(x - 0.05 * (y + 34), y), 14, 17, [226, 176, 66], 0.6, 1),
    plate(roundBox(12, -59, 17, 3.6, 3), 2.4, 19, [240, 200, 104], 0.6),
    rod(limb(27, -52, 1.6, 31, -42, 1.6), 1.6, [196, 142, 50], 6),
  ],
  stump: [
    {
      skin: {
        colour: [146, 106, 76],
        gloss: 0.1,
        rough: 0.2,
        paint: (x, y) => mix([112, 80, 60], [176, 134, 98], noise(0.55 * x + 20, 0.08 * y + 8)),
      },
      high: (x, y) => {
        const half = 29 + 7 * smoothstep(-16, 0, y);
        return y > -2 + 5 * Math.sqrt(Math.max(0, 1 - (x / half) ** 2)) - 4 || y < -34 || Math.abs(x) > half
          ? Number.NaN
          : 4 + 0.6 * Math.sqrt(half * half - x * x);
      },
    },
    {
      skin: {
        colour: [232, 200, 150],
        gloss: 0.12,
        paint: (x, y) => mix([240, 212, 164], [196, 150, 102], 0.5 + 0.5 * Math.cos(1.5 * Math.hypot(x, 3.6 * (y + 34)))),
      },
      high: (x, y) => slab(oval(0, -34, 30, 8), 1.4, 4, 19)(x, y),
    },
  ],
  ball: [
    {
      skin: {
        colour: [240, 232, 214],
        gloss: 0.5,
        paint: (x, y) => {
          const turn = Math.atan2(x + 4, -(y + 27) + 10);
          return Math.floor((turn + 9) / 0.62) % 2 ? [216, 92, 76] : [250, 242, 224];
        },
      },
      high: egg(0, -26, 26, 26, 26, 0),
    },
  ],
  nest: [
    ball(0, -12, 38, 13, 16, [150, 112, 76], 0.08),
    ...[-13, 1, 15].map((x, n) =>
      ball(
        x,
        -25,
        8.4,
        10,
        9,
        [
          [166, 204, 210],
          [186, 216, 214],
          [158, 196, 206],
        ][n] as unknown as Colour,
        0.5,
        8,
        0.14 * (n - 1),
      ),
    ),
    ...Array.from({ length: 70 }, (_, n): Part => {
      const [x, y] = [-32 + 64 * hash01(n + 5), -6 - 13 * hash01(n + 90)];
      const lean = 0.5 * (hash01(n + 180) - 0.5) - 0.007 * x;
      const ink = mix([118, 84, 58], [214, 174, 118], hash01(n + 260));
      return rod(limb(x - 9, y + 9 * lean, 1.2, x + 9, y - 9 * lean, 0.8), 1.2, ink, 15 + 3 * hash01(n + 330), 0.1);
    }),
  ],
  wagon: [
    rod(limb(30, -14, 1.8, 52, -34, 1.6), 1.8, [92, 84, 84], 2),
    rod(limb(48, -36, 2, 56, -32, 2), 2, [92, 84, 84], 3),
    plate(roundBox(0, -23, 35, 11, 3), 3, 16, [206, 84, 70], 0.5),
    plate(roundBox(0, -34, 37, 2.4, 2), 2, 19, [232, 128, 104], 0.5),
    ...[-21, 21].flatMap((x) => [ball(x, -9, 9.4, 9.4, 4, [66, 60, 64], 0.3, 17), ball(x, -9, 5, 5, 3, [246, 232, 206], 0.4, 20)]),
  ],
  clock: [
    ...[-1, 1].map((side) => rod(limb(12 * side, -10, 2.4, 18 * side, -1, 2), 2.4, [206, 168, 92], 2, 0.6)),
    ...[-1, 1].map((side) => ball(15 * side, -53, 9.6, 7.4, 9, [226, 186, 104], 0.7, 3, 0.5 * side)),
    plate((x, y) => Math.hypot(x, y + 31) - 25, 4, 12, [104, 156, 148], 0.5, 4),
    plate((x, y) => Math.hypot(x, y + 31) - 19, 1.2, 1.6, [252, 246, 230], 0.2, 16),
    ...Array.from({ length: 12 }, (_, n) => {
      const a = (Math.PI * n) / 6;
      return ball(15.6 * Math.sin(a), -31 - 15.6 * Math.cos(a), 1.3, 1.3, 1, [86, 74, 70], 0.2, 17.4);
    }),
    rod(limb(0, -31, 1.2, -6, -38, 1), 1.2, [62, 54, 56], 18),
    rod(limb(0, -31, 1, 9, -40, 0.8), 1, [62, 54, 56], 18),
    ball(0, -31, 2, 2, 2, [206, 92, 74], 0.4, 19),
  ],
  ladybird: [
    ...[-14, 4, 22].map((x) => rod(limb(x, -8, 2, x - 5, -1, 1.4), 2, [48, 42, 46], 8)),
    ball(-24, -15, 12, 11, 12, [54, 46, 50], 0.5, 3),
    ...[-29, -22].map((x) => ball(x, -18, 3, 3.4, 2, [252, 246, 232], 0.5, 13)),
    ...[-29.6, -22.6].map((x) => ball(x, -17.6, 1.5, 1.9, 2, [30, 28, 32], 0.9, 14.6)),
    ...[-32, -24].map((x) => rod(limb(x + 3, -24, 1, x - 2, -35, 0.8), 1, [54, 46, 50], 8)),
    {
      skin: {
        colour: [210, 70, 56],
        gloss: 0.7,
        paint: (x, y) => {
          const dots = [
            [-4, -22, 4.6],
            [12, -30, 4.4],
            [13, -15, 5],
            [28, -20, 4.2],
            [-8, -11, 3.2],
          ];
          return dots.some(([a, b, r]) => Math.hypot(x - a, y - b) < r) ? [50, 40, 44] : [214, 72, 56];
        },
      },
      high: (x, y) => (y > -5 ? Number.NaN : egg(8, -7, 30, 31, 24, 5)(x, y)),
    },
  ],
  gnome: [
    ...[-1, 1].map((side) => ball(10 * side, -4, 10, 5, 9, [92, 66, 54], 0.4, 6)),
    ball(0, -22, 21, 19, 17, [96, 134, 164], 0.2),
    ...[-1, 1].map((side) => ball(20 * side, -22, 6, 10, 7, [96, 134, 164], 0.2, 6, 0.3 * side)),
    ball(0, -46, 13, 11, 12, [240, 196, 164], 0.3, 4),
    ball(0, -30, 15, 17, 9, [250, 246, 238], 0.1, 12),
    ...[-1, 1].map((side) => ball(6 * side, -41, 7, 3.6, 4, [252, 250, 244], 0.1, 18, 0.3 * side)),
    ball(0, -45, 4, 3.6, 5, [232, 158, 132], 0.4, 17),
    ...[-1, 1].map((side) => ball(5.6 * side, -50, 1.5, 2, 2, [44, 38, 40], 0.9, 15)),
    plate((x, y) => Math.max(Math.abs(x - 0.05 * (y + 55)) - 0.42 * (y + 93), y + 52 - 0.01 * x * x), 5, 14, [206, 82, 68], 0.2, 8),
  ],
  teapot: [
    rod((x, y) => Math.abs(Math.hypot(x - 27, (y + 24) * 0.86) - 11) - 2.8, 2.8, [122, 160, 148], 2, 0.7),
    rod(limb(-20, -18, 5.4, -41, -38, 3), 5.4, [122, 160, 148], 3, 0.7),
    ball(0, -22, 28, 21, 24, [132, 172, 160], 0.7, 2),
    plate(oval(0, -3, 16, 3.4), 2, 12, [112, 148, 138], 0.6),
    ball(0, -40, 15, 6, 14, [146, 186, 172], 0.7, 8),
    ball(0, -48, 4.4, 4.4, 4.4, [246, 222, 170], 0.7, 14),
    ...[0, 1, 2, 3, 4].map((n) => {
      const a = (2 * Math.PI * n) / 5;
      return ball(-2 + 5 * Math.sin(a), -21 - 5 * Math.cos(a), 3.4, 3.4, 1.6, [250, 236, 222], 0.4, 25);
    }),
    ball(-2, -21, 2.8, 2.8, 2, [238, 182, 84], 0.4, 26),
  ],
  bucket: [
    {
      skin: {
        colour: [150, 168, 176],
        gloss: 0.7,
        paint: (_, y) => (Math.abs(y + 36) < 1.2 || Math.abs(y + 12) < 1.2 ? [116, 134, 144] : [168, 186, 194]),
      },
      high: (x, y) => {
        const half = 19 + 9 * smoothstep(0, -48, y);
        return y > -3 + 4 * Math.sqrt(Math.max(0, 1 - (x / half) ** 2)) - 2 || y < -46 || Math.abs(x) > half
          ? Number.NaN
          : 4 + 0.7 * Math.sqrt(half * half - x * x);
      },
    },
    plate(oval(0, -46, 29, 7), 1.6, 5, [196, 210, 216], 0.7, 20),
    { skin: { colour: [104, 164, 184], gloss: 0.8 }, high: (x, y) => (oval(0, -45.6, 25.6, 5)(x, y) > 0 ? Number.NaN : 26) },
    rod((x, y) => Math.max(Math.abs(Math.hypot(x, 1.15 * (y + 40)) - 28) - 1.2, -40 - y), 1.2, [110, 122, 130], 27, 0.6),
  ],
  cactus: [
    {
      skin: { colour: [204, 118, 82], gloss: 0.2 },
      high: (x, y) => {
        const half = 14 + 6 * smoothstep(0, -24, y);
        return y > -1 || y < -24 || Math.abs(x) > half ? Number.NaN : 4 + 0.7 * Math.sqrt(half * half - x * x);
      },
    },
    plate(roundBox(0, -24, 22, 3.6, 2), 2, 19, [220, 138, 98], 0.2),
    rod(limb(12, -42, 5, 25, -44, 5), 5, [112, 154, 98], 2),
    rod(limb(25, -44, 5, 26, -58, 4.6), 5, [112, 154, 98], 3),
    ...[-11, 11, -6, 6, 0].map((x, n) =>
      ball(x, -47, 6.4, 24 - 0.4 * Math.abs(x), 7, mix([104, 146, 92], [136, 178, 112], n / 4), 0.3, 4 + 2 * n),
    ),
    ...Array.from({ length: 26 }, (_, n) => {
      const [x, y] = [-13 + 26 * hash01(n + 7), -30 - 36 * hash01(n + 50)];
      return rod(limb(x, y, 0.5, x + 0.12 * x, y - 3, 0.3), 0.5, [250, 242, 216], 20);
    }),
  ],
};

const cat: readonly Part[] = [
  ...[-1, 1].map((side) =>
    plate((x, y) => Math.max(Math.abs(x - 24 * side) * 1.05 - 0.62 * (y + 84), y + 54), 3, 10, [150, 152, 164], 0.2, 2),
  ),
  ...[-1, 1].map((side) =>
    plate((x, y) => Math.max(Math.abs(x - 24 * side) * 1.05 - 0.62 * (y + 76), y + 56), 2, 3, [234, 176, 176], 0.2, 11),
  ),
  ball(0, -36, 38, 31, 26, [158, 160, 172], 0.14),
  ball(-8, -25, 12, 9, 8, [236, 234, 230], 0.14, 21),
  ball(8, -25, 12, 9, 8, [236, 234, 230], 0.14, 21),
  ...[-1, 1].map((side) => ball(15 * side, -41, 6.6, 7.6, 3, [226, 206, 112], 0.7, 24)),
  ...[-1, 1].map((side) => ball(15 * side, -41, 2.6, 6.6, 3, [38, 32, 40], 0.9, 26)),
  ball(0, -31, 3.6, 2.6, 3, [218, 128, 128], 0.5, 30),
  ...[-1, 1].flatMap((side) => [-1, 0, 1].map((n) => rod(limb(13 * side, -25 + 2 * n, 0.6, 42 * side, -26 + 6 * n, 0.3), 0.6, cream, 30))),
];

const places = {
  width: SPOT.columns * SPOT.size,
  height: Math.ceil((CAT + 1) / SPOT.columns) * SPOT.size,
  quality: 84,
  draw(canvas: SkCanvas) {
    const side = SPOT.size / DETAIL;
    [...Object.keys(SPOTS).map((name) => spots[name as Spot]), cat].forEach((parts, n) => {
      const look = { fine: 3, room: [150, 180, 150] as const, x: -side / 2, y: -SPOT.foot / DETAIL };
      const image = sculpt(side, side, DETAIL, parts, look);
      canvas.drawImage(image, (n % SPOT.columns) * SPOT.size, Math.floor(n / SPOT.columns) * SPOT.size, newPaint());
    });
  },
};

export const pictures = { 'leaf-drift-leaf': leaf, 'leaf-drift-bark': bark, 'leaf-drift-twig': twig, 'leaf-drift-places': places };
