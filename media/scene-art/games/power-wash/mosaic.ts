import { AlphaType, ColorType, type SkCanvas } from '@shopify/react-native-skia';
import { fill, inside, line, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { clamp, hash01, rng } from '@/kit/numbers/random';
import { distanceTo } from '../../distance';
import { imageOf } from '../../pixels';

export const MOSAIC = 420;
/** The drawing is worked out in a small picture; the stones are then laid over it. */
const DRAWN = 210;
const STONES = 1250;
const GROUT = [0.62, 0.53, 0.42];

const BODY = 'M-58 8 C-44 -30 2 -46 34 -22 C44 -14 50 -4 54 6 C40 22 6 36 -22 28 C-38 23 -50 18 -58 8Z';
const TAIL = 'M46 0 C58 -10 66 -30 80 -34 C76 -16 78 2 88 22 C72 20 58 14 48 8Z';
const FIN = 'M-14 -32 C-2 -54 22 -56 32 -44 C26 -38 22 -32 24 -24Z';
const FIN_BELOW = 'M-10 28 C-6 44 8 52 20 48 C16 40 14 34 14 24Z';

/** What is laid in the middle of the floor, in a circle of radius 73, and its outlines, which the rows of stones follow. */
type Motif = { lay: (canvas: SkCanvas) => void; outlines: (canvas: SkCanvas) => void };

/** An old floor. Its place is told in a circle of radius 100. */
function design(canvas: SkCanvas, { lay }: Motif) {
  canvas.drawCircle(0, 0, 100, fill('#F1E2C8'));
  canvas.drawCircle(0, 0, 95, fill('#28598A'));
  canvas.drawCircle(0, 0, 89, fill('#F1E2C8'));
  for (let n = 0; n < 20; n++) {
    const way = (n * 2 * Math.PI) / 20;
    canvas.drawCircle(83 * Math.cos(way), 83 * Math.sin(way), 5.4, fill(n % 2 ? '#E0793A' : '#2F7FBF'));
  }
  canvas.drawCircle(0, 0, 77, fill('#28598A'));
  canvas.drawCircle(0, 0, 73, fill('#5FAAD6'));
  lay(canvas);
}

/** A fish in waves. */
function layFish(canvas: SkCanvas) {
  inside(canvas, shape('M-73 0 A73 73 0 1 0 73 0 A73 73 0 1 0 -73 0Z'), () => {
    for (let row = 0; row < 7; row++) {
      const y = -58 + 20 * row;
      let wave = `M-110 ${y}`;
      for (let n = 0; n < 9; n++) wave += ` q13 ${n % 2 ? 14 : -14} 26 0`;
      canvas.drawPath(shape(wave), line(row % 2 ? '#3C88BF' : '#B5DBEA', 7));
    }
  });
  canvas.save();
  canvas.rotate(-14, 0, 0);
  canvas.scale(0.8, 0.8);
  canvas.translate(-10, 2);
  for (const part of [TAIL, FIN, FIN_BELOW, BODY]) canvas.drawPath(shape(part), line('#23384E', 7));
  for (const part of [TAIL, FIN, FIN_BELOW]) canvas.drawPath(shape(part), fill('#C9552B'));
  canvas.drawPath(shape(BODY), fill('#E8823A'));
  inside(canvas, shape(BODY), () => {
    canvas.drawPath(shape('M-70 14 C-30 18 20 22 60 4 L60 50 L-70 50Z'), fill('#F7DDB0'));
    canvas.drawPath(shape('M-30 -40 Q-18 -4 -32 34'), line('#C9552B', 5));
    for (const [x, y] of [
      [-8, -12],
      [8, -14],
      [24, -10],
      [0, 0],
      [16, 0],
      [32, 0],
    ])
      canvas.drawCircle(x, y, 4, fill('#F4A65A'));
  });
  canvas.drawCircle(-42, -1, 7, fill('#FFF6E4'));
  canvas.drawCircle(-43, -1, 3.6, fill('#1B2836'));
  canvas.restore();
}

const SHELL = 'M-34 26 C-52 -10 -26 -50 12 -46 C48 -42 58 -4 36 18 C24 30 0 32 -34 26Z';
const FOOT = 'M-66 4 C-64 -14 -48 -16 -44 -2 C-42 12 -36 24 -20 26 C10 28 40 22 66 32 C62 42 -10 44 -34 40 C-56 36 -68 22 -66 4Z';
const HORNS = 'M-60 -6 L-68 -30 M-52 -10 L-50 -34';
const WHORL = 'M-18 20 C-36 -6 -14 -34 12 -30 C36 -26 38 4 18 10 C2 14 -10 -2 0 -12 C8 -18 18 -10 12 -2';

/** A snail under the sun. */
function laySnail(canvas: SkCanvas) {
  inside(canvas, shape('M-73 0 A73 73 0 1 0 73 0 A73 73 0 1 0 -73 0Z'), () => {
    canvas.drawPaint(fill('#F0D08A'));
    canvas.drawCircle(30, -52, 17, fill('#E0793A'));
    for (let n = 0; n < 9; n++) {
      const way = (n * 2 * Math.PI) / 9;
      const ray = `M${30 + 24 * Math.cos(way)} ${24 * Math.sin(way) - 52} L${30 + 34 * Math.cos(way)} ${34 * Math.sin(way) - 52}`;
      canvas.drawPath(shape(ray), line('#E0793A', 6));
    }
    canvas.drawPath(shape('M-90 36 C-40 26 30 46 90 30 L90 90 L-90 90Z'), fill('#4F9A78'));
    canvas.drawPath(shape('M-90 56 C-40 46 30 66 90 50'), line('#2F7258', 7));
  });
  canvas.save();
  canvas.scale(0.86, 0.86);
  canvas.translate(2, 6);
  for (const part of [FOOT, SHELL]) canvas.drawPath(shape(part), line('#23384E', 7));
  canvas.drawPath(shape(HORNS), line('#23384E', 6));
  canvas.drawPath(shape(FOOT), fill('#F7EBD2'));
  canvas.drawPath(shape(SHELL), fill('#2F7FBF'));
  canvas.drawPath(shape(WHORL), line('#CFE9F2', 8));
  canvas.restore();
}

const FISH: Motif = {
  lay: layFish,
  outlines(canvas) {
    canvas.rotate(-14, 0, 0);
    canvas.scale(0.8, 0.8);
    canvas.translate(-10, 2);
    for (const part of [TAIL, FIN, FIN_BELOW, BODY]) canvas.drawPath(shape(part), line('#000000', 3));
  },
};
const SNAIL: Motif = {
  lay: laySnail,
  outlines(canvas) {
    canvas.scale(0.86, 0.86);
    canvas.translate(2, 6);
    for (const part of [FOOT, SHELL, WHORL]) canvas.drawPath(shape(part), line('#000000', 3));
  },
};

const mosaic = (motif: Motif) => (canvas: SkCanvas) => {
  const picture = paintImage(DRAWN, DRAWN, (small) => {
    small.translate(DRAWN / 2, DRAWN / 2);
    small.scale(DRAWN / 200, DRAWN / 200);
    design(small, motif);
  });
  const lines = paintImage(DRAWN, DRAWN, (small) => {
    small.translate(DRAWN / 2, DRAWN / 2);
    small.scale(DRAWN / 200, DRAWN / 200);
    small.drawCircle(0, 0, 75, line('#000000', 2));
    motif.outlines(small);
  });
  const info = { width: DRAWN, height: DRAWN, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const ink = picture.readPixels(0, 0, info) as Uint8Array;
  const edge = lines.readPixels(0, 0, info) as Uint8Array;
  const far = distanceTo((at) => edge[4 * at + 3] > 100, DRAWN, DRAWN);
  // Rows of stones follow the outlines.
  const wayAt = (x: number, y: number) => {
    const at = (u: number, v: number) => far[clamp(Math.round(v), 0, DRAWN - 1) * DRAWN + clamp(Math.round(u), 0, DRAWN - 1)];
    const r = Math.hypot(x - DRAWN / 2, y - DRAWN / 2) / (DRAWN / 2);
    if (r > 0.74) return Math.atan2(y - DRAWN / 2, x - DRAWN / 2);
    return Math.atan2(at(x, y + 3) - at(x, y - 3), at(x + 3, y) - at(x - 3, y));
  };
  const chance = rng(12);
  const stones: { x: number; y: number; cos: number; sin: number }[] = [];
  while (stones.length < STONES) {
    const [x, y] = [chance() * DRAWN, chance() * DRAWN];
    if (Math.hypot(x - DRAWN / 2, y - DRAWN / 2) < DRAWN / 2 - 1) stones.push({ x, y, cos: 1, sin: 0 });
  }
  const side = Math.sqrt((Math.PI * (DRAWN / 2) ** 2) / STONES);
  const grid = Math.ceil(DRAWN / side) + 1;
  let cells: number[][] = [];
  const sort = () => {
    cells = Array.from({ length: grid * grid }, () => []);
    stones.forEach((stone, n) => {
      const way = wayAt(stone.x, stone.y);
      stone.cos = Math.cos(way);
      stone.sin = Math.sin(way);
      cells[clamp(Math.floor(stone.y / side), 0, grid - 1) * grid + clamp(Math.floor(stone.x / side), 0, grid - 1)].push(n);
    });
  };
  const found = { n: 0, first: 0, second: 0 };
  const seek = (x: number, y: number) => {
    let [best, first, second] = [-1, 99, 99];
    const [col, row] = [Math.floor(x / side), Math.floor(y / side)];
    for (let r = Math.max(0, row - 2); r <= Math.min(grid - 1, row + 2); r++) {
      for (let c = Math.max(0, col - 2); c <= Math.min(grid - 1, col + 2); c++) {
        for (const n of cells[r * grid + c]) {
          const { x: sx, y: sy, cos, sin } = stones[n];
          const [dx, dy] = [x - sx, y - sy];
          const near = Math.max(Math.abs(dx * cos + dy * sin), Math.abs(dy * cos - dx * sin)) + 0.15 * Math.hypot(dx, dy);
          if (near < first) [best, first, second] = [n, near, first];
          else if (near < second) second = near;
        }
      }
    }
    found.n = best;
    found.first = first;
    found.second = second;
  };
  for (let round = 0; round < 26; round++) {
    sort();
    const sums = new Float64Array(3 * STONES);
    for (let at = 0; at < DRAWN * DRAWN; at++) {
      const [x, y] = [(at % DRAWN) + 0.5, Math.floor(at / DRAWN) + 0.5];
      if (Math.hypot(x - DRAWN / 2, y - DRAWN / 2) > DRAWN / 2) continue;
      seek(x, y);
      if (found.n < 0) continue;
      sums[3 * found.n] += x;
      sums[3 * found.n + 1] += y;
      sums[3 * found.n + 2]++;
    }
    stones.forEach((stone, n) => {
      const count = sums[3 * n + 2];
      if (count) Object.assign(stone, { x: sums[3 * n] / count, y: sums[3 * n + 1] / count });
    });
  }
  sort();
  const colours = stones.map(({ x, y }, n) => {
    const at = 4 * (clamp(Math.floor(y), 0, DRAWN - 1) * DRAWN + clamp(Math.floor(x), 0, DRAWN - 1));
    const bright = 0.86 + 0.24 * hash01(n + 0.3);
    return [0, 1, 2].map((c) => (ink[at + c] / 255) * bright + 0.04 * (hash01(n + c) - 0.5));
  });
  const pixels = new Uint8Array(4 * MOSAIC * MOSAIC);
  for (let at = 0; at < MOSAIC * MOSAIC; at++) {
    const sum = [0, 0, 0, 0];
    for (let n = 0; n < 4; n++) {
      const x = (((at % MOSAIC) + 0.25 + 0.5 * (n % 2)) / MOSAIC) * DRAWN;
      const y = ((Math.floor(at / MOSAIC) + 0.25 + 0.5 * (n >> 1)) / MOSAIC) * DRAWN;
      if (Math.hypot(x - DRAWN / 2, y - DRAWN / 2) > DRAWN / 2) continue;
      seek(x, y);
      const { n: stone, first, second } = found;
      const gap = second - first;
      const { x: sx, y: sy } = stones[stone];
      // Each stone is a little round, and lit from the upper left.
      const light = 1 + 0.055 * clamp((sx - x + (sy - y) * 1.3) / 1.6, -2, 2);
      const solid = clamp((gap - 0.42) / 0.35, 0, 1);
      for (let c = 0; c < 3; c++) sum[c] += GROUT[c] * (1 - solid) + colours[stone][c] * light * solid;
      sum[3]++;
    }
    for (let c = 0; c < 3; c++) pixels[4 * at + c] = clamp(Math.round((255 * sum[c]) / 4), 0, 255);
    pixels[4 * at + 3] = Math.round((255 * sum[3]) / 4);
  }
  canvas.drawImage(imageOf(pixels, MOSAIC, MOSAIC, AlphaType.Premul), 0, 0);
};

export const drawFish = mosaic(FISH);
export const drawSnail = mosaic(SNAIL);
