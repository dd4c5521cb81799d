import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import {
  BOARD,
  DETAIL,
  HOLE,
  KNOB,
  LEAN,
  PEG,
  RINGLET,
  radiusOf,
  SHEET,
  SIZES,
  SPACE,
  THICK,
  UPRIGHT,
} from '@/engine/games/tower-of-hanoi/looks';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { type Distance, type Look, marchImage } from '../../shared/solids/cast';
import { ink } from '../../shared/solids/wood';

type Three = readonly [number, number, number];
const unit = (x: number, y: number, z: number): Three => {
  const long = Math.hypot(x, y, z);
  return [x / long, y / long, z / long];
};
const dot = (a: Three, b: Three) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const EYE: Three = [0, LEAN, -UPRIGHT];
const KEY = unit(-0.52, 0.74, -0.5);
const [ACROSS, ALONG] = [unit(0.69, 0, -0.72), unit(0.38, 0.62, 0.36)];
const linear = (share: number) => share ** 2.2;
const shown = (light: number) => (light > 0.82 ? 0.82 + 0.18 * (1 - Math.exp(-(light - 0.82) / 0.18)) : light) ** (1 / 2.2);

/** What lacquer mirrors: a window with two panes at the upper left, a smaller one on the right, a pale ceiling, the green table. */
function mirrored(back: Three): Three {
  const pane = (towards: Three, wide: number, high: number, bar: number) => {
    if (dot(back, towards) < 0.3) return 0;
    const u = dot(back, ACROSS) - dot(towards, ACROSS);
    const v = dot(back, ALONG) - dot(towards, ALONG);
    const frame = smoothstep(wide + 0.035, wide - 0.035, Math.abs(u)) * smoothstep(high + 0.035, high - 0.035, Math.abs(v));
    return frame * smoothstep(0, 0.03, Math.abs(u) - bar);
  };
  const light = 3.4 * pane(unit(-0.5, 0.72, -0.48), 0.2, 0.13, 0.012) + 0.9 * pane(unit(0.66, 0.5, -0.55), 0.07, 0.2, -1);
  const sky = 0.02 + 0.62 * smoothstep(-0.15, 1, back[1]);
  return [sky * 0.96 + light, sky * 1.02 + light, sky + light];
}

/** `open`: how much of the room's light comes here; `gloss`: how clearly it mirrors. */
function lit(colour: readonly number[], n: Three, open: number, gloss: number): Three {
  const facing = clamp(dot(n, EYE), 0, 1);
  const back: Three = [2 * facing * n[0] - EYE[0], 2 * facing * n[1] - EYE[1], 2 * facing * n[2] - EYE[2]];
  const key = smoothstep(-0.35, 1, dot(n, KEY)) ** 1.25;
  const sky = 0.5 + 0.5 * n[1];
  const mirror = mirrored(back);
  const share = gloss * (0.085 + 0.5 * (1 - facing) ** 4);
  const light: Three = [0.9 * key + 0.19 * sky, 0.86 * key + 0.21 * sky, 0.8 * key + 0.23 * sky];
  // The green table throws back what falls on it.
  const below: Three = [0.012, 0.03, 0.02].map((part) => part * (0.5 - 0.5 * n[1])) as unknown as Three;
  return [0, 1, 2].map((part) =>
    shown(clamp((linear(colour[part]) * (light[part] + 0.06) + below[part]) * open + share * mirror[part] * (0.25 + 0.75 * open), 0, 1.6)),
  ) as unknown as Three;
}

/** Turned beech: rings of years as long flames, and fine dark pores. */
function beech(x: number, y: number, z: number, seed: number) {
  const far = Math.hypot(0.16 * y + 0.8 * noise(0.011 * x + seed, 0.05 * z) + 2, 0.09 * z + 0.9 * noise(0.016 * x, seed));
  const year = (2.1 * far + 0.4 * noise(0.02 * x + seed, 0.2 * z)) % 1;
  const late = year ** 1.7 * (1 - smoothstep(0.84, 1, year));
  const thread = noise(0.05 * x + seed, 1.1 * z + 1.3 * y) - 0.5;
  const pore = smoothstep(0.8, 0.95, noise(0.16 * x, 1.9 * z + 2 * y + seed));
  return clamp(0.2 + 0.5 * late + 0.3 * thread + 0.2 * pore, 0, 1);
}
const [PALE, DEEP] = [ink('#C98A5B'), ink('#8A4F2B')];
const wooden = (t: number) => [0, 1, 2].map((part) => lerp(PALE[part], DEEP[part], t));

/** From the smallest ring to the largest. */
const COLOURS = ['#B9A3E8', '#86B8F0', '#79CFCB', '#92D394', '#C6DC7E', '#F6D26C', '#F5B45E', '#F2955A', '#EE7F86', '#E25546'].map(ink);

/** A ring is a cushion: flat in the middle, round all about, and a little worn round its hole. */
const ring = (radius: number, thick = THICK): Distance => {
  const half = thick / 2;
  const [inner, outer] = [Math.min(HOLE + half - 4, radius - half), radius - half];
  return (x, y, z) => {
    const r = Math.sqrt(x * x + z * z);
    const out = Math.max(inner - r, r - outer, 0);
    const up = y - half;
    const body = Math.sqrt(out * out + up * up) - half;
    const hole = HOLE - r;
    const k = 3;
    const h = Math.max(k - Math.abs(body - hole), 0) / k;
    return Math.max(body, hole) + 0.25 * h * h * k;
  };
};

const ringLook =
  (size: number): Look =>
  (x, y, z, nx, ny, nz) => {
    const colour = COLOURS[size];
    const r = Math.hypot(x, z);
    // Dark in the hole, and below, where the next one lies.
    const open = (0.3 + 0.7 * smoothstep(HOLE - 0.5, HOLE + 4, r + 0.3 * (y - THICK + 4))) * (0.62 + 0.38 * smoothstep(-1, 10, y));
    const brush = 1 + 0.03 * (noise(0.5 * r + size, 3 * Math.atan2(z, x)) - 0.5) + 0.02 * (noise(0.1 * x, 0.8 * y) - 0.5);
    const [red, green, blue] = lit(
      colour.map((part) => part * brush),
      [nx, ny, nz],
      open,
      1,
    );
    return [red, green, blue, 1];
  };

const BRASS = ink('#E9B84E');
const brassLook: Look = (x, y, z, nx, ny, nz) => {
  const open = 0.45 + 0.55 * smoothstep(HOLE - 0.5, HOLE + 2.5, Math.max(Math.hypot(x, z), y));
  const [red, green, blue] = lit(BRASS, [nx, ny, nz], open, 2.2);
  return [red, green, blue, 1];
};
const knob: Distance = (x, y, z) => Math.hypot(x, y - KNOB, z) - KNOB;

const slab: Distance = (x, y, z) => {
  const round = 5;
  const [a, b, c] = [
    Math.abs(x) - BOARD.half + round,
    Math.abs(y + BOARD.thick / 2) - BOARD.thick / 2 + round,
    Math.abs(z) - BOARD.deep + round,
  ];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0), Math.max(c, 0)) + Math.min(Math.max(a, b, c), 0) - round;
};
const slabLook: Look = (x, y, z, nx, ny, nz) => {
  let open = 1;
  for (const peg of [-SPACE, 0, SPACE])
    open = Math.min(open, 0.45 + 0.55 * smoothstep(PEG.radius - 1, PEG.radius + 9, Math.hypot(x - peg - 3, z - 2)));
  open *= lerp(0.44 + 0.1 * smoothstep(-BOARD.thick, 0, y), 1, smoothstep(0.25, 0.8, ny));
  const [red, green, blue] = lit(wooden(beech(x, y, z, 4.2)), [nx, ny, nz], open, 0.42);
  return [red, green, blue, 1];
};

const peg: Distance = (x, y, z) => {
  const out = Math.max(y - PEG.high + PEG.radius, -y, 0);
  return Math.hypot(Math.hypot(x, z), out) - PEG.radius;
};
const pegLook: Look = (x, y, z, nx, ny, nz) => {
  const [red, green, blue] = lit(wooden(beech(y, x, z, 1.7)), [nx, ny, nz], 1, 0.5);
  return [red, green, blue, 1];
};

export const pictures = {
  'hanoi-set': {
    width: SHEET.width,
    height: SHEET.height,
    quality: 82,
    draw(canvas: SkCanvas) {
      for (let size = 0; size < SIZES; size++) {
        const { x, y, width, height, midX, midY } = SHEET.rings[size];
        const view = { x: -midX / DETAIL, y: -midY / DETAIL, width: width / DETAIL, height: height / DETAIL, detail: DETAIL };
        canvas.drawImage(marchImage(view, LEAN, ring(radiusOf(size)), ringLook(size)), x, y);
      }
      const { board, peg: lying } = SHEET;
      for (const [{ x, y, width, height, midX, midY }, body] of [
        [SHEET.ringlet, ring(RINGLET.radius, RINGLET.thick)],
        [SHEET.knob, knob],
      ] as const) {
        const view = { x: -midX / DETAIL, y: -midY / DETAIL, width: width / DETAIL, height: height / DETAIL, detail: DETAIL };
        canvas.drawImage(marchImage(view, LEAN, body, brassLook), x, y);
      }
      const wide = { width: board.width / DETAIL, height: board.height / DETAIL, detail: DETAIL };
      canvas.drawImage(marchImage({ ...wide, x: -wide.width / 2, y: -BOARD.deep * LEAN - 3 }, LEAN, slab, slabLook), board.x, board.y);
      // Upright it would be as high as all the rest.
      const tall = { width: lying.height / DETAIL, height: lying.width / DETAIL, detail: DETAIL };
      const image = marchImage({ ...tall, x: -tall.width / 2, y: 4 - tall.height }, LEAN, peg, pegLook);
      canvas.save();
      canvas.translate(lying.x + lying.width, lying.y);
      canvas.rotate(90, 0, 0);
      canvas.drawImageRect(
        image,
        Skia.XYWHRect(0, 0, image.width(), image.height()),
        Skia.XYWHRect(0, 0, image.width(), image.height()),
        Skia.Paint(),
      );
      canvas.restore();
    },
  },
};
