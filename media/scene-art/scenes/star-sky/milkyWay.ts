import type { SkCanvas } from '@shopify/react-native-skia';
import { clamp, lerp, rng, smoothstep } from '@/kit/numbers/random';
import { MAP } from '@/mini-apps/sleep/star-gazing/pictures';
import { imageOf } from '../../pixels';

/** Where a patch lies along the band and above it, its reach both ways (all in degrees), and how much it gives or takes. */
type Patch = readonly [along: number, above: number, wide: number, high: number, strength: number];

/** Clouds of stars that the eye knows. */
const CLOUDS: Patch[] = [
  [1, -3.5, 7, 3.2, 0.85], // the great Sagittarius cloud
  [13, -1.6, 2.6, 1.5, 0.6], // the small one
  [27, -2.8, 4.5, 2.6, 0.65], // Scutum
  [40, -4, 8, 3, 0.2],
  [73, 2.5, 9, 3.6, 0.5], // Cygnus
  [86, -1.5, 5, 3, 0.22],
  [118, -1.5, 11, 3.5, 0.16], // Cassiopeia
  [135, -3, 7, 3, 0.1],
  [-150, 0, 14, 4, 0.1], // beside Orion
  [-115, -2, 10, 4, 0.12],
  [-73, -0.6, 7, 2.6, 0.5], // Carina
  [-52, 0.5, 9, 3.2, 0.34], // Centaurus
  [-31, -2.2, 6, 2.8, 0.5], // Norma
  [-14, -3, 6, 3, 0.4], // the tail of the Scorpion
  [-79.5, -32.9, 3.1, 2.2, 0.24], // the Large Magellanic Cloud, and its bar
  [-79.9, -33.5, 1.9, 0.5, 0.6],
  [-57.2, -44.3, 1.5, 0.9, 0.36], // the Small one
  [121.2, -21.6, 1.3, 0.5, 0.3], // Andromeda
];

/** Dust that hides what lies behind it. */
const DUST: Patch[] = [
  [78, 0.4, 10, 1.6, 1.1],
  [62, 0.3, 12, 1.7, 1.5],
  [46, 1.4, 11, 2.2, 2],
  [31, 3, 10, 2.9, 2.4], // the rift in the Eagle
  [16, 3.6, 9, 2.6, 2.2],
  [3, 3.4, 8, 2.6, 2.2],
  [0, 0.2, 26, 1, 1.8],
  [-9, 2.4, 7, 2, 1.6],
  [-7, 15, 5, 3.4, 1.6], // the arms that reach up to Antares
  [-1, 9, 5, 2, 1.5],
  [-24, 0.6, 10, 1.2, 1.4],
  [-40, 0.2, 9, 1.2, 1.1],
  [-57.5, -0.4, 2.6, 2.1, 2.6], // the Coalsack
  [-66, 1.4, 5, 0.9, 0.9],
  [92, 2.4, 5, 1.6, 1.5],
  [110, 2.6, 9, 2, 0.9],
  [172, -13, 9, 4, 1],
  [150, 1, 18, 2, 0.8],
];

/** Mist around the Pleiades. */
const MIST: Patch[] = [[166.6, -23.5, 1, 0.8, 0.3]];

/** Clouds of glowing gas. */
const GAS: Patch[] = [
  [-72.4, -0.7, 1.3, 0.9, 0.9],
  [6, -1.3, 0.8, 0.5, 0.8],
  [17, 0.8, 0.6, 0.5, 0.5],
  [85, -0.8, 1.3, 1, 0.5],
  [-151, -19.4, 0.7, 0.6, 0.7],
  [-153.7, -2, 0.8, 0.7, 0.4],
  [134.5, 0.9, 1.4, 0.8, 0.35],
  [160.5, -12.3, 1.2, 0.5, 0.25],
];

const SIDE = 64;
const rand = rng(8);
const CHANCES = Float32Array.from({ length: SIDE ** 3 }, () => rand());

/** Smooth noise in space, from 0 to 1, the same again after 64 units. */
function noise(x: number, y: number, z: number) {
  const [i, j, k] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  const [fx, fy, fz] = [x - i, y - j, z - k];
  const [u, v, w] = [fx * fx * (3 - 2 * fx), fy * fy * (3 - 2 * fy), fz * fz * (3 - 2 * fz)];
  const last = SIDE - 1;
  const [x0, x1] = [i & last, (i + 1) & last];
  const [y0, y1] = [SIDE * (j & last), SIDE * ((j + 1) & last)];
  const [z0, z1] = [SIDE * SIDE * (k & last), SIDE * SIDE * ((k + 1) & last)];
  const near = lerp(lerp(CHANCES[x0 + y0 + z0], CHANCES[x1 + y0 + z0], u), lerp(CHANCES[x0 + y1 + z0], CHANCES[x1 + y1 + z0], u), v);
  const far = lerp(lerp(CHANCES[x0 + y0 + z1], CHANCES[x1 + y0 + z1], u), lerp(CHANCES[x0 + y1 + z1], CHANCES[x1 + y1 + z1], u), v);
  return lerp(near, far, w);
}

/** Noise in ever finer layers. Each is turned, so that no grid shows through. */
function curl(x: number, y: number, z: number, layers = 6) {
  let sum = 0;
  let part = 0.5;
  for (let layer = 0; layer < layers; layer++) {
    sum += part * noise(x, y, z);
    [x, y, z] = [1.62 * y - 1.22 * z + 3.1, 1.62 * z + 1.22 * x + 1.7, 1.62 * x - 1.22 * y + 5.3];
    part *= 0.53;
  }
  return sum;
}

const bell = (x: number) => Math.exp(-x * x);

function total(patches: Patch[], along: number, above: number) {
  let sum = 0;
  for (const [x, y, wide, high, strength] of patches) {
    const dy = (above - y) / high;
    if (dy * dy > 9) continue;
    const dx = ((((along - x + 540) % 360) - 180) * Math.cos((above * Math.PI) / 180)) / wide;
    sum += strength * Math.exp(-dx * dx - dy * dy);
  }
  return sum;
}

const COOL = [0.7, 0.79, 1];
const WARM = [1, 0.83, 0.64];
/** Dust takes blue first: the edges of the lanes turn brown. */
const TAKEN = [0.86, 1.05, 1.24];
const PINK = [0.38, 0.13, 0.22];

/** Red, green and blue from 0 to 1, for a place along the band and above it in degrees. */
function lightAt(along: number, above: number) {
  const [a, b] = [(along * Math.PI) / 180, (above * Math.PI) / 180];
  const [x, y, z] = [Math.cos(b) * Math.cos(a), Math.cos(b) * Math.sin(a), Math.sin(b)];
  // Everything is stirred a little, so that no patch shows its shape.
  const stirX = curl(5 * x + 20, 5 * y, 5 * z, 5) - 0.5;
  const stirY = curl(5 * x, 5 * y + 31, 5 * z, 5) - 0.5;
  const stirZ = curl(14 * x, 14 * y, 14 * z + 43, 4) - 0.5;
  const [p, q] = [along + 9 * stirX + 3 * stirZ, above + 5 * stirY + 3 * stirZ];

  const heart = bell(p / 52);
  const band = (0.2 + 0.36 * heart) * Math.exp(-((Math.abs(q) / (5.5 + 4.5 * heart)) ** 1.35));
  const bulge = 0.62 * bell(p / 13) * bell((q + 0.5) / 8.5);
  const veil = 0.07 * (0.6 + heart) * Math.exp(-Math.abs(q) / 17);
  const curds = curl(9 * x + 4 * stirX, 9 * y + 4 * stirY, 9 * z + 4 * stirZ);
  const grain = curl(46 * x + 7, 46 * y, 46 * z, 7);
  const light =
    (band + bulge + total(CLOUDS, p, q)) * (0.25 + 1.5 * curds) * (0.55 + 0.9 * grain) + veil + total(MIST, along, above) * grain;

  const wisps = curl(13 * x + 6 * stirZ + 31, 13 * y + 6 * stirX, 13 * z + 6 * stirY, 8);
  const threads = 1 - Math.abs(2 * curl(21 * x + 5 * stirX, 21 * y + 5 * stirY + 17, 21 * z, 7) - 1);
  const lanes =
    1.5 * total(DUST, p, q) * smoothstep(0.26, 0.66, wisps) +
    1.5 * bell(q / 6.5) * smoothstep(0.5, 0.78, wisps) * (0.5 + heart) +
    0.5 * bell(q / 9) * smoothstep(0.72, 1.02, threads) * (0.35 + heart);

  const warmth = clamp(0.9 * bell(p / 24) * bell(q / 12) + 0.3 * heart, 0, 1);
  const gas = total(GAS, lerp(along, p, 0.15), lerp(above, q, 0.15)) * (0.4 + grain);
  return COOL.map((cool, i) => 1 - Math.exp(-1.25 * (light * lerp(cool, WARM[i], warmth) * Math.exp(-lanes * TAKEN[i]) + gas * PINK[i])));
}

/** The sine of the height above the band at a row, from 1 at the top to -1: the rows lie closest where there is most to see. */
const sineAt = (row: number) => (Math.sign(row) * (1.9 - Math.sqrt(3.61 - 3.6 * Math.abs(row)))) / 1.8;

/** Takes a minute: a task for the workshop, not for a phone. */
export function paintMilkyWay(canvas: SkCanvas) {
  const { width, height } = MAP;
  const bytes = new Uint8Array(4 * width * height).fill(255);
  for (let row = 0; row < height; row++) {
    const above = (Math.asin(sineAt(1 - (2 * (row + 0.5)) / height)) * 180) / Math.PI;
    for (let column = 0; column < width; column++) {
      const light = lightAt((0.5 - (column + 0.5) / width) * 360, above);
      const star = rand() < 0.05 ? 1 + 1.6 * rand() ** 3 : 1;
      for (let i = 0; i < 3; i++) bytes[4 * (row * width + column) + i] = Math.min(255, 255 * light[i] * star + rand());
    }
  }
  canvas.drawImage(imageOf(bytes, width, height), 0, 0);
}
