import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { rng } from '@/kit/numbers/random';
import { blend, imageOfSolid, type Matter, render } from '../../shared/solids/bodies';

// Flakes as they burst: clouds round a brown hull. Two of them look like somebody.

type Ball = readonly [x: number, y: number, z: number, r: number];
type Flake = { balls: readonly Ball[] /** Where the hull is still seen. */; hull?: Ball; soft?: number };

export const FLAKE = { side: 84, across: 6, kinds: 12 };

const CREAM: Matter = { colour: [0.9, 0.85, 0.72], gloss: 0.08 };
const BUTTER: Matter = { colour: [0.92, 0.78, 0.46], gloss: 0.12 };
const HULL: Matter = { colour: [0.62, 0.3, 0.1], gloss: 0.3 };
const GRAIN: Matter = { colour: [0.93, 0.58, 0.14], gloss: 0.75 };
const TIP: Matter = { colour: [0.97, 0.85, 0.62], gloss: 0.3 };

/** Lobes round a middle, each with smaller ones on its back. */
function burst(seed: number, lobes: number): Flake {
  const chance = rng(seed);
  const balls: Ball[] = [[0, 0, 0, 0.36]];
  for (let n = 0; n < lobes; n++) {
    const turn = (2 * Math.PI * (n + 0.5 * chance())) / lobes + seed;
    const far = 0.33 + 0.13 * chance();
    const r = 0.3 + 0.1 * chance();
    const [x, y, z] = [far * Math.cos(turn), far * Math.sin(turn), 0.34 * (chance() - 0.35)];
    balls.push([x, y, z, r]);
    for (let k = 0; k < 2; k++) {
      const a = turn + 1.9 * (chance() - 0.5);
      balls.push([x + 0.6 * r * Math.cos(a), y + 0.6 * r * Math.sin(a), z + 0.55 * r * chance(), 0.58 * r]);
    }
  }
  return { balls, hull: [0.16 * Math.cos(seed), 0.16 * Math.sin(seed), 0.27, 0.11] };
}

const RABBIT: Flake = {
  balls: [
    [0.02, -0.36, 0, 0.4],
    [-0.02, 0.12, 0.12, 0.29],
    [-0.16, 0.42, 0.08, 0.13],
    [-0.2, 0.58, 0.06, 0.135],
    [-0.21, 0.74, 0.04, 0.12],
    [0.14, 0.42, 0.08, 0.13],
    [0.22, 0.56, 0.06, 0.135],
    [0.33, 0.68, 0.04, 0.12],
    [0.42, -0.52, -0.02, 0.17],
    [-0.24, -0.66, 0.2, 0.15],
    [0.12, -0.68, 0.24, 0.15],
  ],
  soft: 0.07,
};
const DUCK: Flake = {
  balls: [
    [0.1, -0.3, 0, 0.42],
    [-0.2, -0.28, 0.04, 0.32],
    [0.5, -0.12, 0, 0.19],
    [0.66, 0.04, 0, 0.1],
    [-0.28, 0.3, 0.1, 0.28],
    [-0.58, 0.22, 0.12, 0.11],
    [-0.7, 0.2, 0.12, 0.075],
    [0.18, -0.14, 0.34, 0.2],
  ],
  soft: 0.07,
};

const FLAKES: readonly Flake[] = [burst(1, 4), burst(2, 3), burst(5, 5), burst(7, 4), burst(11, 3), burst(14, 5), RABBIT, DUCK];

function paintFlake({ balls, hull, soft = 0.045 }: Flake, butter: boolean, detail = FLAKE.side / 2) {
  const body = (x: number, y: number, z: number, tell: { matter: number }) => {
    let far = 9;
    for (const [bx, by, bz, r] of balls) far = blend(far, Math.hypot(x - bx, y - by, z - bz) - r, soft);
    tell.matter = 0;
    if (hull) {
      const husk = Math.hypot(x - hull[0], y - hull[1], z - hull[2]) - hull[3];
      if (husk < far) {
        tell.matter = 1;
        return husk;
      }
    }
    return far;
  };
  return render({ width: 2, height: 2, detail, samples: 3 }, body, [butter ? BUTTER : CREAM, HULL]);
}

/** A hard kernel, with its pale tip. The second one has begun to gape. */
function paintKernel(open: number) {
  const body = (x: number, y: number, z: number, tell: { matter: number }) => {
    const grain = blend(Math.hypot(x, y - 0.12, 1.3 * z) - 0.56, Math.hypot(x, y + 0.42, 1.2 * z) - 0.28, 0.3) * 0.8;
    const cloud = open ? Math.min(Math.hypot(x - 0.2, y - 0.3, z - 0.4) - 0.34, Math.hypot(x + 0.16, y - 0.1, z - 0.46) - 0.28) : 9;
    tell.matter = cloud < grain ? 2 : y < -0.46 ? 1 : 0;
    return Math.min(grain, cloud);
  };
  return render({ width: 2, height: 2, detail: FLAKE.side / 2, samples: 3 }, body, [GRAIN, TIP, CREAM]);
}

/** A kernel as large as a fist, not yet toasted, and what becomes of it. */
export const giants = {
  width: 480,
  height: 320,
  quality: 84,
  draw(canvas: SkCanvas) {
    const kernel = (x: number, y: number, z: number, tell: { matter: number }) => {
      const far = blend(Math.hypot(x, y - 0.14, 1.2 * z) - 0.8, Math.hypot(x, y + 0.62, 1.2 * z) - 0.34, 0.36) * 0.8;
      tell.matter = y < -0.72 ? 1 : 0;
      return far;
    };
    const pale: Matter = { colour: [0.96, 0.78, 0.36], gloss: 0.6 };
    canvas.drawImage(imageOfSolid(render({ width: 2, height: 2, detail: 80, samples: 2 }, kernel, [pale, TIP])), 0, 80, Skia.Paint());
    const balls = [burst(3, 6), burst(8, 7)].flatMap((flake, n) =>
      flake.balls.map(([x, y, z, r]): Ball => [(n ? 1.12 : 0.8) * x, (n ? 0.86 : 0.8) * y, z + 0.1 * n, 0.84 * r]),
    );
    const flake = { balls, hull: [0.2, -0.1, 0.42, 0.1] as Ball, soft: 0.05 };
    canvas.drawImage(imageOfSolid(paintFlake(flake, false, 160)), 160, 0, Skia.Paint());
  },
};

/** All that is in the pot, on one sheet. */
export const flakes = {
  width: FLAKE.across * FLAKE.side,
  height: 2 * FLAKE.side,
  quality: 86,
  draw(canvas: SkCanvas) {
    const shade = Skia.Paint();
    shade.setImageFilter(Skia.ImageFilter.MakeDropShadowOnly(0, 0, 2.6, 2.6, Skia.Color('rgba(92,46,40,0.45)'), null));
    const things = [
      ...FLAKES.map((flake, n) => paintFlake(flake, n === 4)),
      paintFlake(burst(21, 4), true),
      paintKernel(0),
      paintKernel(1),
    ];
    things.forEach((thing, n) => {
      const image = imageOfSolid(thing);
      const [x, y] = [(n % FLAKE.across) * FLAKE.side, Math.floor(n / FLAKE.across) * FLAKE.side];
      // Each throws a little shade on what lies behind it: white on white would else be one lump.
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(x, y, FLAKE.side, FLAKE.side), ClipOp.Intersect, false);
      canvas.drawImage(image, x + 1, y + 2, shade);
      canvas.drawImage(image, x, y, Skia.Paint());
      canvas.restore();
    });
  },
};
