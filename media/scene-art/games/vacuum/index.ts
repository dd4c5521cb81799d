import type { SkCanvas } from '@shopify/react-native-skia';
import { CAT, CHAIR, PAW, SOCK, VACUUM, WOOL } from '@/engine/games/vacuum/looks';
import { smoothstep } from '@/kit/numbers/random';
import { block } from '../../shared/block';
import { type Look, march, type Solid, shadows, type Vec } from '../../shared/solids/glazed';
import { catAt, catGlaze } from './cat';
import { rod } from './rod';
import { ballAt, ballGlaze, pawAt, pawGlaze, sockAt, sockGlaze } from './toys';

const LOOK: Look = {
  lean: 0.92,
  room: [
    [0.5, 0.36, 0.6],
    [1, 0.95, 1],
  ],
  dusk: [0.56, 0.44, 0.6],
  least: 0.46,
  stride: 0.6,
};

const FUR: Look = {
  lean: 0.8,
  room: [
    [0.5, 0.46, 0.54],
    [0.76, 0.74, 0.8],
  ],
  dusk: [0.5, 0.46, 0.58],
  least: 0.5,
  stride: 0.6,
};

const parts = (x: number, y: number, z: number) => {
  const p: Vec = [x, y, z];
  const hood = block(x, y - 0.14, z - 0.01, 0.48, 0.13, 0.19, 0.1);
  const bumper = block(x, y - 0.09, z - 0.18, 0.45, 0.055, 0.05, 0.045);
  const body = rod(p, [0, 0.28, -0.14], [0, 0.42, -0.58], 0.205, 0.185);
  // the cup lies on the body, where one looks into it
  const cup = block(x, (y - 0.5) * 0.95 + (z + 0.33) * 0.31, (z + 0.33) * 0.95 - (y - 0.5) * 0.31, 0.135, 0.095, 0.22, 0.09);
  const wheels = Math.max(Math.hypot(y - 0.12, z + 0.17) - 0.115, Math.abs(Math.abs(x) - 0.43) - 0.055) - 0.015;
  const stick = Math.min(rod(p, [0, 0.46, -0.7], [0, 0.58, -1.12], 0.042), rod(p, [0, 0.58, -1.12], [0, 0.52, -1.34], 0.054));
  const lamp = block(x, y - 0.235, z - 0.1, 0.17, 0.05, 0.055, 0.045);
  return [hood, bumper, body, cup, wheels, stick, lamp];
};
const COLOURS: readonly Vec[] = [
  [0.84, 0.3, 0.42],
  [1, 0.92, 0.94],
  [0.86, 0.32, 0.44],
  [1, 0.9, 0.94],
  [0.27, 0.2, 0.34],
  [0.3, 0.22, 0.38],
  [1.1, 0.98, 0.72],
];

function vacuum(canvas: SkCanvas) {
  const { x, y, width, height, detail, turns, step } = VACUUM;
  for (let i = 0; i < turns; i++) {
    const turn = ((i - (turns - 1) / 2) * step * Math.PI) / 180;
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    const own = (px: number, pz: number) => [px * cos - pz * sin, pz * cos + px * sin] as const;
    const solid: Solid = (px, py, pz) => {
      const [u, w] = own(px, pz);
      return 0.9 * Math.min(...parts(u, py, w));
    };
    const glaze = ([px, py, pz]: Vec): Vec => {
      const [u, w] = own(px, pz);
      const all = parts(u, py, w);
      return COLOURS[all.indexOf(Math.min(...all))];
    };
    const [left, top] = [(i % 3) * width * detail, Math.floor(i / 3) * height * detail];
    canvas.save();
    canvas.translate(left, top);
    canvas.clipRect({ x: 0, y: 0, width: width * detail, height: height * detail }, 1, false);
    canvas.save();
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    canvas.rotate((turn * 180) / Math.PI, 0, 0);
    shadows(
      canvas,
      [0.16, 0.06, 0.24],
      [4 * cos + 8 * sin, 5],
      [46, 19],
      [
        [7, 0.42, 0, 0, 0],
        [2.5, 0.4, 0, 0, -1],
      ],
    );
    shadows(canvas, [0.16, 0.06, 0.24], [16 * cos + 20 * sin, 52], [15, 52], [[8, 0.3, 0, 0, 0]]);
    canvas.restore();
    march(width * detail, height * detail, [-x * detail, -y * detail], detail, solid, glaze, LOOK)(canvas);
    canvas.restore();
  }
}

const seatAt = (x: number, y: number, z: number) => {
  const r = Math.hypot(x, z);
  const [a, b] = [r - 0.33, Math.abs(y - 0.62) - 0.035];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - 0.045;
};
const legsAt = (x: number, y: number, z: number) => rod([Math.abs(x), y, Math.abs(z)], [0.28, 0.03, 0.25], [0.2, 0.6, 0.17], 0.04, 0.045);
const chairGlaze = ([x, y, z]: Vec): Vec => {
  if (seatAt(x, y, z) > legsAt(x, y, z)) return [0.92, 0.62, 0.4];
  const r = Math.hypot(x, z);
  const ring = 0.025 * Math.sin(90 * r) + 0.03 * Math.sin(16 * Math.atan2(z, x)) * smoothstep(0, 0.2, r);
  return r < 0.29 && y > 0.6 ? [1 + ring, 0.86 + ring, 0.7 + ring] : [0.98, 0.74, 0.5];
};
function chair(canvas: SkCanvas) {
  const { x, y, width, height, detail } = CHAIR;
  canvas.save();
  canvas.scale(detail, detail);
  shadows(canvas, [0.16, 0.06, 0.24], [-x + 12, -y + 8], [34, 29], [[7, 0.4, 0, 0, 0]]);
  for (const [fx, fz] of [
    [-28, -23],
    [28, -23],
    [-28, 23],
    [28, 23],
  ])
    shadows(canvas, [0.16, 0.06, 0.24], [-x + fx + 2, -y + fz], [5, 4], [[2, 0.5, 0, 0, 0]]);
  canvas.restore();
  const solid: Solid = (a, b, c) => 0.9 * Math.min(seatAt(a, b, c), legsAt(a, b, c));
  march(width * detail, height * detail, [-x * detail, -y * detail], detail, solid, chairGlaze, LOOK)(canvas);
}

function cat(canvas: SkCanvas) {
  const { x, y, width, height, detail, steps, all, across } = CAT;
  for (let i = 0; i < all; i++) {
    canvas.save();
    canvas.translate((i % across) * width * detail, Math.floor(i / across) * height * detail);
    canvas.clipRect({ x: 0, y: 0, width: width * detail, height: height * detail }, 1, false);
    canvas.save();
    canvas.scale(detail, detail);
    const low = smoothstep(steps - 1, all - 1, i);
    shadows(canvas, [0.16, 0.06, 0.24], [-x + 6 - 4 * low, -y + 4], [38 + 2 * low, 14 + 16 * low], [[6, 0.42, 0, 0, 0]]);
    canvas.restore();
    march(width * detail, height * detail, [-x * detail, -y * detail], detail, catAt(i), catGlaze(i), FUR)(canvas);
    canvas.restore();
  }
}

type Small = { x: number; y: number; width: number; height: number; detail: number };
const thing =
  ({ x, y, width, height, detail }: Small, shade: readonly number[], solid: Solid, glazes: readonly ((p: Vec) => Vec)[], look: Look) =>
  (canvas: SkCanvas) => {
    const [right, down, rx, ry] = shade;
    glazes.forEach((glaze, i) => {
      canvas.save();
      canvas.translate(i * width * detail, 0);
      canvas.clipRect({ x: 0, y: 0, width: width * detail, height: height * detail }, 1, false);
      canvas.save();
      canvas.scale(detail, detail);
      shadows(canvas, [0.16, 0.06, 0.24], [-x + right, -y + down], [rx, ry], [[4, 0.45, 0, 0, 0]]);
      canvas.restore();
      march(width * detail, height * detail, [-x * detail, -y * detail], detail, solid, glaze, look)(canvas);
      canvas.restore();
    });
  };
const rolls = Array.from({ length: WOOL.steps }, (_, i) => ballGlaze((2 * Math.PI * i) / WOOL.steps));

const sheet = (
  { width, height, detail }: { width: number; height: number; detail: number },
  across: number,
  down: number,
  draw: (canvas: SkCanvas) => void,
  quality = 76,
) => ({
  width: width * detail * across,
  height: height * detail * down,
  quality,
  draw,
});
export const pictures = {
  'vacuum-machine': sheet(VACUUM, 3, 3, vacuum, 70),
  'vacuum-chair': sheet(CHAIR, 1, 1, chair),
  'vacuum-cat': sheet(CAT, CAT.across, CAT.all / CAT.across, cat),
  'vacuum-paw': sheet(PAW, 1, 1, thing(PAW, [90, 6, 84, 9], pawAt, [pawGlaze], FUR)),
  'vacuum-sock': sheet(SOCK, 1, 1, thing(SOCK, [4, 3, 34, 24], sockAt, [sockGlaze], LOOK)),
  'vacuum-wool': sheet(WOOL, WOOL.steps, 1, thing(WOOL, [5, -2, 22, 18], ballAt, rolls, LOOK)),
};
