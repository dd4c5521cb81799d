import { AlphaType, type SkImage } from '@shopify/react-native-skia';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';

/** Clay as in the pictures of the catalog: bodies are told by their distance, and lit from the upper left. */
export type Rgb = readonly [red: number, green: number, blue: number];
export type Matter = {
  colour: Rgb;
  /** From 0, dull, to 1, a mirror's edges. */
  gloss: number;
  metal?: boolean;
};
/** How far the next body is; `matter` is told through the second part. */
export type Body = (x: number, y: number, z: number, tell: { matter: number }) => number;

export type View = {
  width: number;
  height: number;
  /** Pixels a unit, and samples along each side of a pixel. */
  detail: number;
  samples?: number;
  /** Where the middle of the picture looks, in units. */
  x?: number;
  y?: number;
  /** How the body is turned, in radians, and how far away the eye is. */
  yaw?: number;
  pitch?: number;
  eye?: number;
  deep?: number;
  /** Light of the evening. */
  sun?: Rgb;
  sky?: Rgb;
  /** Only its colours, and the dark of its corners: for what is lit later. */
  bare?: boolean;
};

const linear = (share: number) => share ** 2.2;
const seen = (share: number) => clamp(share, 0, 1) ** (1 / 2.2);

const length = Math.hypot(-0.5, 0.72, 0.62);
export const SUN: Rgb = [-0.5 / length, 0.72 / length, 0.62 / length];

/** What gloss mirrors: a bright room with two windows. */
function mirrored(x: number, y: number, z: number, soft: number) {
  const up = 0.5 + 0.5 * y;
  const window = (cx: number, cy: number, half: number) =>
    smoothstep(half + soft, half - soft, Math.max(Math.abs(x - cx), Math.abs(y - cy)) + (z < 0 ? 9 : 0));
  return 0.2 + 0.5 * up * up + 3.4 * window(-0.42, 0.62, 0.13) + 1.1 * window(0.5, 0.5, 0.09);
}

export type Solid = {
  /** Red, green, blue and cover for each pixel, from 0 to 1. */
  colours: Float32Array;
  /** Where the surface looks to, and its matter. */
  normals: Float32Array;
  matters: Uint8Array;
  columns: number;
  rows: number;
};

export function render(view: View, body: Body, kinds: readonly Matter[]): Solid {
  const { width, height, detail, samples = 2, x: midX = 0, y: midY = 0, yaw = 0, pitch = 0, eye = 40, deep = 8 } = view;
  const { sun = [1.75, 1.62, 1.45], sky = [0.62, 0.7, 0.8], bare } = view;
  const [columns, rows] = [Math.round(width * detail), Math.round(height * detail)];
  const [sy, cy, sp, cp] = [Math.sin(yaw), Math.cos(yaw), Math.sin(pitch), Math.cos(pitch)];
  const tell = { matter: 0 };
  const at = (x: number, y: number, z: number) => {
    const y1 = cp * y + sp * z;
    const z1 = cp * z - sp * y;
    return body(cy * x - sy * z1, y1, sy * x + cy * z1, tell);
  };
  const colours = new Float32Array(4 * columns * rows);
  const normals = new Float32Array(3 * columns * rows);
  const matters = new Uint8Array(columns * rows);
  const lights = kinds.map(({ colour }) => colour.map(linear));
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const pixel = row * columns + column;
      for (let n = 0; n < samples * samples; n++) {
        const px = (column + ((n % samples) + 0.5) / samples) / detail - width / 2;
        const py = height / 2 - (row + (Math.floor(n / samples) + 0.5) / samples) / detail;
        const long = Math.hypot(px, py, eye);
        const [dx, dy, dz] = [px / long, py / long, -eye / long];
        let far = long - deep;
        let hit = false;
        for (let step = 0; step < 110; step++) {
          const near = at(midX + dx * far, midY + dy * far, eye + dz * far);
          if (near < 0.0012) {
            hit = true;
            break;
          }
          far += near * 0.9;
          if (far > long + deep) break;
        }
        if (!hit) continue;
        const kind = tell.matter;
        const [x, y, z] = [midX + dx * far, midY + dy * far, eye + dz * far];
        const e = 0.004;
        let nx = at(x + e, y, z) - at(x - e, y, z);
        let ny = at(x, y + e, z) - at(x, y - e, z);
        let nz = at(x, y, z + e) - at(x, y, z - e);
        const size = Math.hypot(nx, ny, nz) || 1;
        nx /= size;
        ny /= size;
        nz /= size;
        // A soft shadow, and the dark of corners.
        let lit = 1;
        for (let way = 0.05, step = 0; !bare && step < 26 && way < 5; step++) {
          const near = at(x + nx * 0.01 + SUN[0] * way, y + ny * 0.01 + SUN[1] * way, z + nz * 0.01 + SUN[2] * way);
          lit = Math.min(lit, 0.5 + (7 * near) / way);
          if (lit < 0.02) break;
          way += clamp(near, 0.03, 0.4);
        }
        lit = smoothstep(0, 1, clamp(lit, 0, 1));
        let open = 0;
        for (let step = 1; step <= 5; step++)
          open += (0.07 * step - at(x + nx * 0.07 * step, y + ny * 0.07 * step, z + nz * 0.07 * step)) / 1.6 ** step;
        open = clamp(1 - 2.3 * open, 0, 1);
        const { gloss, metal } = kinds[kind];
        const facing = Math.max(0, nx * SUN[0] + ny * SUN[1] + nz * SUN[2]) * lit;
        const turn = -2 * (dx * nx + dy * ny + dz * nz);
        const mirror = mirrored(dx + turn * nx, dy + turn * ny, dz + turn * nz, 0.16 - 0.14 * gloss) * (0.3 + 0.7 * open);
        const rim = (1 - Math.max(0, turn / 2)) ** 5;
        const share = metal ? 0.75 : gloss * (0.05 + 0.5 * rim);
        for (let c = 0; bare && c < 3; c++) colours[4 * pixel + c] += lights[kind][c] * (0.35 + 0.65 * open);
        for (let c = 0; !bare && c < 3; c++) {
          const light = sun[c] * facing + sky[c] * open * (0.36 + 0.3 * ny) + 0.1 * open;
          const matt = lights[kind][c] * light;
          colours[4 * pixel + c] += metal ? matt * 0.35 + share * mirror * lights[kind][c] : matt + share * mirror;
        }
        colours[4 * pixel + 3] += 1;
        normals[3 * pixel] += nx;
        normals[3 * pixel + 1] += ny;
        normals[3 * pixel + 2] += nz;
        matters[pixel] = kind + 1;
      }
      const cover = colours[4 * pixel + 3];
      if (!cover) continue;
      for (let c = 0; c < 3; c++) colours[4 * pixel + c] = seen(colours[4 * pixel + c] / cover);
      colours[4 * pixel + 3] = cover / (samples * samples);
      for (let c = 0; c < 3; c++) normals[3 * pixel + c] /= cover;
    }
  }
  return { colours, normals, matters, columns, rows };
}

export function imageOfSolid({ colours, columns, rows }: Solid): SkImage {
  const pixels = new Uint8Array(4 * columns * rows);
  for (let n = 0; n < columns * rows; n++) {
    const cover = colours[4 * n + 3];
    for (let c = 0; c < 3; c++) pixels[4 * n + c] = Math.round(255 * colours[4 * n + c] * cover);
    pixels[4 * n + 3] = Math.round(255 * cover);
  }
  return imageOf(pixels, columns, rows, AlphaType.Premul);
}

/** A stick with round ends. */
export function stick(x: number, y: number, z: number, a: Rgb, b: Rgb, r: number) {
  const [bx, by, bz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
  const [px, py, pz] = [x - a[0], y - a[1], z - a[2]];
  const along = clamp((px * bx + py * by + pz * bz) / (bx * bx + by * by + bz * bz), 0, 1);
  return Math.hypot(px - along * bx, py - along * by, pz - along * bz) - r;
}

/** A tube with flat ends whose rims are round. */
export function tube(x: number, y: number, z: number, a: Rgb, b: Rgb, r: number, round: number) {
  const [bx, by, bz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
  const long = Math.hypot(bx, by, bz);
  const [px, py, pz] = [x - a[0], y - a[1], z - a[2]];
  const along = (px * bx + py * by + pz * bz) / long;
  const aside = Math.sqrt(Math.max(0, px * px + py * py + pz * pz - along * along));
  const [dx, dy] = [aside - r + round, Math.abs(along - long / 2) - long / 2 + round];
  return Math.min(Math.max(dx, dy), 0) + Math.hypot(Math.max(dx, 0), Math.max(dy, 0)) - round;
}

export function blend(a: number, b: number, soft: number) {
  const h = clamp(0.5 + (0.5 * (b - a)) / soft, 0, 1);
  return b + (a - b) * h - soft * h * (1 - h);
}
