import { AlphaType } from '@shopify/react-native-skia';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';

export type Three = readonly [number, number, number];
type View = { x: number; y: number; width: number; height: number; detail: number };

const unit = (x: number, y: number, z: number): Three => {
  const long = Math.hypot(x, y, z);
  return [x / long, y / long, z / long];
};
const KEY = unit(-0.5, -0.62, 0.6);
const RIM = unit(0.8, 0.52, 0.18);

/** What bright metal mirrors from where a ray goes: a soft square window at the upper left, a pale wall, and the cloth below. Down is y. */
export function room(x: number, y: number, z: number, blur: number): Three {
  const k = x * KEY[0] + y * KEY[1] + z * KEY[2];
  const wall = smoothstep(-0.45, 0.95, k);
  // the window in its own two ways
  const u = Math.abs(0.78 * x - 0.63 * y) / 0.3;
  const v = Math.abs(0.5 * x + 0.62 * y + 0.76) / 0.3;
  const pane = k > 0 ? smoothstep(1 + blur, 1 - blur, u) * smoothstep(1 + blur, 1 - blur, v) : 0;
  const rim = smoothstep(0.72 - 0.4 * blur, 1, x * RIM[0] + y * RIM[1] + z * RIM[2]);
  return [
    0.15 + 0.5 * wall + 1.25 * pane + 0.4 * rim,
    0.13 + 0.46 * wall + 1.16 * pane + 0.42 * rim,
    0.17 + 0.36 * wall + 0.98 * pane + 0.62 * rim,
  ];
}

export type Lit = {
  x: number;
  y: number;
  /** Which way the surface looks. */
  n: Three;
  /** What a mirror would throw back. */
  back: Three;
  sun: number;
  /** How deep it lies, from 0 to 1. */
  deep: number;
};

/** A surface with height as a picture, seen from straight above. `look` gives red, green, blue and cover from 0 to 1. */
export function reliefImage(
  { x: left, y: top, width, height, detail }: View,
  heightAt: (x: number, y: number) => number,
  look: (lit: Lit) => readonly [number, number, number, number],
  hollow = 0.035,
) {
  const [columns, rows] = [Math.round(width * detail), Math.round(height * detail)];
  const heights = new Float32Array(columns * rows);
  for (let n = 0; n < heights.length; n++)
    heights[n] = heightAt(left + ((n % columns) + 0.5) / detail, top + (Math.floor(n / columns) + 0.5) / detail);
  const at = (column: number, row: number) => heights[clamp(column, 0, columns - 1) + columns * clamp(row, 0, rows - 1)];
  const bytes = new Uint8Array(4 * columns * rows);
  const far = Math.round(hollow * detail);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const n = unit(
        0.5 * detail * (at(column - 1, row) - at(column + 1, row)),
        0.5 * detail * (at(column, row - 1) - at(column, row + 1)),
        1,
      );
      const back: Three = [2 * n[2] * n[0], 2 * n[2] * n[1], 2 * n[2] * n[2] - 1];
      let around = 0;
      for (let k = 0; k < 8; k++)
        around += at(column + Math.round(far * Math.cos(k * 0.785)), row + Math.round(far * Math.sin(k * 0.785))) / 8;
      const deep = clamp((around - at(column, row)) / hollow, 0, 1);
      const sun = Math.max(0, n[0] * KEY[0] + n[1] * KEY[1] + n[2] * KEY[2]);
      const [r, g, b, a] = look({ x: left + (column + 0.5) / detail, y: top + (row + 0.5) / detail, n, back, sun, deep });
      const pixel = 4 * (column + columns * row);
      bytes[pixel] = Math.round(255 * clamp(r, 0, 1) * a);
      bytes[pixel + 1] = Math.round(255 * clamp(g, 0, 1) * a);
      bytes[pixel + 2] = Math.round(255 * clamp(b, 0, 1) * a);
      bytes[pixel + 3] = Math.round(255 * a);
    }
  }
  return imageOf(bytes, columns, rows, AlphaType.Premul);
}
