import type { SkCanvas } from '@shopify/react-native-skia';
import { clamp, lerp, rng, smoothstep } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { GRAIN_SIZE } from './grain';

/** Noise from 0 to 1 with so many cells across and down the whole texture. */
function newNoise(seed: number, across: number, down: number) {
  const rand = rng(seed);
  const knots = Float32Array.from({ length: across * down }, rand);
  return (u: number, v: number) => {
    const [x, y] = [u * across, v * down];
    const [left, top] = [Math.floor(x), Math.floor(y)];
    const [a, b] = [x - left, y - top];
    const [fa, fb] = [a * a * (3 - 2 * a), b * b * (3 - 2 * b)];
    const row = (top % down) * across;
    const next = ((top + 1) % down) * across;
    const [here, right] = [left % across, (left + 1) % across];
    return lerp(lerp(knots[row + here], knots[row + right], fa), lerp(knots[next + here], knots[next + right], fa), fb);
  };
}

/**
 * Growth rings, fibres with pores, and clouds with a fine tooth, one below the other.
 * In grey, because compressed pictures smear one colour into the next.
 */
export function paintGrain() {
  const years = 23;
  const widths = Float32Array.from({ length: years }, rng(5)).map((width) => 0.35 + 0.65 * width);
  const sweep = newNoise(2, 2, 3);
  const drift = newNoise(3, 4, 8);
  const waver = newNoise(4, 9, 40);
  const streak = newNoise(6, 6, 210);
  const threads = [newNoise(7, 14, 420), newNoise(8, 8, 190), newNoise(9, 56, 512)];
  const pores = newNoise(10, 64, 512);
  const porous = newNoise(11, 7, 30);
  const mists = [5, 11, 23, 53, 131, 400].map((cells) => newNoise(cells, cells, cells));
  const shares = [0.36, 0.23, 0.15, 0.1, 0.08, 0.08];
  const pixels = new Uint8Array(12 * GRAIN_SIZE * GRAIN_SIZE).fill(255);
  const put = (layer: number, x: number, y: number, value: number) => {
    const at = 4 * ((layer * GRAIN_SIZE + y) * GRAIN_SIZE + x);
    pixels.fill(255 * clamp(value, 0, 1), at, at + 3);
  };
  for (let y = 0; y < GRAIN_SIZE; y++) {
    for (let x = 0; x < GRAIN_SIZE; x++) {
      const [u, v] = [x / GRAIN_SIZE, y / GRAIN_SIZE];
      const age = v * years + 7.5 * sweep(u, v) + 2.1 * drift(u, v) + 0.3 * waver(u, v);
      const year = age % 1;
      const ring = year ** 1.8 * (1 - smoothstep(0.86, 1, year)) * widths[Math.floor(age) % years] + 0.22 * (streak(u, v) - 0.5);
      const thread = 0.45 * threads[0](u, v) + 0.25 * threads[1](u, v) + 0.3 * threads[2](u, v);
      const pore = smoothstep(0.78, 0.94, pores(u, v)) * smoothstep(0.3, 0.75, porous(u, v));
      const mist = mists.reduce((sum, noise, layer) => sum + shares[layer] * noise(u, v), 0);
      put(0, x, y, ring);
      put(1, x, y, 1.2 * thread + 0.3 - 0.5 * pore);
      put(2, x, y, 1.5 * (mist - 0.5) + 0.5);
    }
  }
  return imageOf(pixels, GRAIN_SIZE, 3 * GRAIN_SIZE);
}

/** Only other makers read it, so it stays here. */
export const home = __dirname;
export const pictures = {
  'wood-and-clay': {
    width: GRAIN_SIZE,
    height: 3 * GRAIN_SIZE,
    quality: 60,
    draw: (canvas: SkCanvas) => canvas.drawImage(paintGrain(), 0, 0),
  },
};
