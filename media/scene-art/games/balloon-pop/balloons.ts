import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, line, shape } from '@/kit/canvas/brush';
import { type Body, imageOfSolid, type Matter, type Rgb, render, stick } from '../../shared/solids/bodies';

// Balloons in six colours, and a cactus. One unit is the radius of a balloon.

export const BALLOON = { width: 2.3, height: 2.86, middle: -0.27, detail: 104 };

const INKS: readonly Rgb[] = [
  [0.88, 0.3, 0.25],
  [0.94, 0.66, 0.17],
  [0.88, 0.32, 0.56],
  [0.2, 0.58, 0.7],
  [0.5, 0.4, 0.8],
  [0.38, 0.66, 0.38],
];

/** Round above, and drawn down to its knot. */
const balloon: Body = (x, y, z, tell) => {
  const around = Math.hypot(x, z);
  tell.matter = 0;
  if (y > 0) return 0.62 * (Math.hypot(around, y) - 1);
  const low = Math.min(1, -y / 1.3);
  const side = Math.sqrt(Math.max(0, 1 - low * low)) * (1 - 0.16 * low * low) + 0.045 * low;
  const skin = Math.max((around - side) * 0.62, -1.31 - y);
  const skirt = Math.max((around - 0.07 - 0.62 * Math.max(0, -1.29 - y)) * 0.7, Math.abs(y + 1.38) - 0.085) - 0.012;
  return Math.min(skin, skirt);
};

/** The window in its skin, bent by it, and the light that comes through from behind. */
function paintWindow(canvas: SkCanvas) {
  canvas.drawPath(shape('M-0.62 -0.52Q-0.52 -0.66 -0.38 -0.73L-0.26 -0.5Q-0.38 -0.44 -0.45 -0.33Z'), fill('#FFFFFF', 0.62, 0.022));
  canvas.drawPath(shape('M-0.34 -0.75Q-0.25 -0.79 -0.14 -0.81L-0.08 -0.57Q-0.16 -0.55 -0.22 -0.52Z'), fill('#FFFFFF', 0.34, 0.022));
  canvas.drawPath(shape('M0.3 0.82Q0.72 0.56 0.84 0.1'), line('#FFFFFF', 0.09, 0.2, 0.05));
}

export const balloons = {
  width: 6 * Math.round(BALLOON.width * BALLOON.detail),
  height: Math.round(BALLOON.height * BALLOON.detail),
  quality: 84,
  draw(canvas: SkCanvas) {
    const { width, height, middle, detail } = BALLOON;
    INKS.forEach((colour, n) => {
      const skin: Matter = { colour, gloss: 0.62 };
      const image = imageOfSolid(render({ width, height, detail, y: middle, samples: 2, sky: [0.8, 0.82, 0.9] }, balloon, [skin]));
      const left = n * Math.round(width * detail);
      canvas.drawImage(image, left, 0, Skia.Paint());
      canvas.save();
      canvas.translate(left + (width * detail) / 2, (height / 2 + middle) * detail);
      canvas.scale(detail, detail);
      paintWindow(canvas);
      canvas.restore();
    });
  },
};

const PIECE = { width: 3.2, height: 1.1, detail: 60 };

/** A piece of a long balloon, for twisting: its middle can be drawn out. */
export const sausages = {
  width: PIECE.width * PIECE.detail,
  height: INKS.length * PIECE.height * PIECE.detail,
  quality: 84,
  draw(canvas: SkCanvas) {
    const piece: Body = (x, y, z, tell) => {
      tell.matter = 0;
      return Math.hypot(Math.max(0, Math.abs(x) - 1.02), y, z) - 0.5;
    };
    INKS.forEach((colour, n) => {
      const top = n * PIECE.height * PIECE.detail;
      canvas.drawImage(
        imageOfSolid(render({ ...PIECE, samples: 3, sky: [0.8, 0.82, 0.9] }, piece, [{ colour, gloss: 0.62 }])),
        0,
        top,
        Skia.Paint(),
      );
      canvas.drawPath(shape(`M34 ${top + 17}H158`), line('#FFFFFF', 5, 0.5, 1.6));
    });
  },
};

const GREEN: Matter = { colour: [0.3, 0.62, 0.36], gloss: 0.25 };
const SPINE: Matter = { colour: [1, 0.95, 0.8], gloss: 0.3 };
const POT: Matter = { colour: [0.93, 0.48, 0.34], gloss: 0.3 };
const FLOWER: Matter = { colour: [0.96, 0.36, 0.62], gloss: 0.3 };
const EARTH: Matter = { colour: [0.35, 0.22, 0.18], gloss: 0 };

/** A ball with ribs, two arms, a flower, and spines all round. */
const cactus: Body = (x, y, z, tell) => {
  const ribs = (px: number, py: number, pz: number, r: number) =>
    (Math.hypot(px, 0.86 * py, pz) - r - 0.05 * r * Math.cos(10 * Math.atan2(px, pz))) * 0.72;
  const side = Math.abs(x);
  const body = Math.min(ribs(x, y - 0.62, z, 0.52), ribs(side - 0.62, y - 0.78, z, 0.17));
  let spines = 9;
  for (let n = 0; n < 34; n++) {
    const up = 0.92 - (1.5 * (n + 0.5)) / 34;
    const turn = 2.4 * n;
    const far = Math.sqrt(1 - up * up);
    const [sx, sy, sz] = [far * Math.sin(turn), 1.14 * up, far * Math.cos(turn)];
    if (sz < -0.4) continue;
    spines = Math.min(spines, stick(x, y - 0.62, z, [0.5 * sx, 0.5 * sy, 0.5 * sz], [0.7 * sx, 0.7 * sy, 0.7 * sz], 0.014));
  }
  let petals = Math.hypot(x - 0.06, y - 1.28, z) - 0.07;
  for (let n = 0; n < 6; n++) {
    const turn = (Math.PI * n) / 3;
    petals = Math.min(petals, Math.hypot(x - 0.06 - 0.13 * Math.cos(turn), y - 1.27, z - 0.13 * Math.sin(turn)) - 0.08);
  }
  const around = Math.hypot(x, z);
  const pot = Math.max(around - 0.36 - 0.16 * (y + 0.55), Math.abs(y + 0.3) - 0.3) * 0.9 - 0.02;
  const rim = Math.max(around - 0.5, Math.abs(y - 0.02) - 0.07) - 0.025;
  const ways = [body, spines, Math.min(pot, rim), petals, Math.max(around - 0.44, Math.abs(y - 0.08) - 0.03)];
  let best = 0;
  for (let n = 1; n < ways.length; n++) if (ways[n] < ways[best]) best = n;
  tell.matter = best;
  return ways[best];
};

export const plant = {
  width: 220,
  height: 270,
  quality: 84,
  draw(canvas: SkCanvas) {
    const view = { width: 2.2, height: 2.7, detail: 100, y: 0.42, pitch: 0.16 };
    canvas.drawImage(imageOfSolid(render(view, cactus, [GREEN, SPINE, POT, FLOWER, EARTH])), 0, 0, Skia.Paint());
  },
};
