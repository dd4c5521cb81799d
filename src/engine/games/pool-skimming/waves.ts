import { clamp } from '@/kit/numbers/random';

/** Water as a grid of heights in points, and how fast they change. One grid moves the leaves and bends the light. */
export type Waves = { cols: number; rows: number; heights: Float32Array; speeds: Float32Array; bytes: Uint8Array; calm: boolean };

export const CELL = 10;
/** Bytes are as many for each point; still water is 128. */
export const FINE = 18;
/** Lower than this, nobody sees a wave. */
const FLAT = 0.04;

export function newWaves(width: number, height: number): Waves {
  const [cols, rows] = [Math.ceil(width / CELL) + 1, Math.ceil(height / CELL) + 1];
  const bytes = new Uint8Array(4 * cols * rows).fill(128);
  for (let at = 3; at < bytes.length; at += 4) bytes[at] = 255;
  return { cols, rows, heights: new Float32Array(cols * rows), speeds: new Float32Array(cols * rows), bytes, calm: true };
}

/** Presses the water down around a place, or draws it up. */
export function press(waves: Waves, x: number, y: number, reach: number, force: number) {
  'worklet';
  const { cols, rows, speeds } = waves;
  const [c0, c1] = [Math.max(0, Math.floor((x - reach) / CELL)), Math.min(cols - 1, Math.ceil((x + reach) / CELL))];
  const [r0, r1] = [Math.max(0, Math.floor((y - reach) / CELL)), Math.min(rows - 1, Math.ceil((y + reach) / CELL))];
  waves.calm = false;
  for (let row = r0; row <= r1; row++) {
    for (let col = c0; col <= c1; col++) {
      const far = ((col * CELL - x) ** 2 + (row * CELL - y) ** 2) / (reach * reach);
      if (far < 1) speeds[row * cols + col] += force * (1 - far) ** 2;
    }
  }
}

/** One step of a sixtieth of a second. The pool's walls throw waves back. Calm water costs nothing. */
export function moveWaves(waves: Waves) {
  'worklet';
  if (waves.calm) return;
  const { cols, rows, heights, speeds, bytes } = waves;
  const last = cols - 1;
  let most = 0;
  for (let row = 0, n = 0; row < rows; row++) {
    const up = row ? -cols : 0;
    const down = row < rows - 1 ? cols : 0;
    let left = heights[n];
    let here = left;
    for (let col = 0; col < cols; col++, n++) {
      const right = col < last ? heights[n + 1] : here;
      const speed = (speeds[n] + 0.12 * (left + right + heights[n + up] + heights[n + down] - 4 * here)) * 0.984;
      speeds[n] = speed;
      if (speed > most) most = speed;
      left = here;
      here = right;
    }
  }
  for (let n = 0, at = 0; n < heights.length; n++, at += 4) {
    const height = (heights[n] + speeds[n]) * 0.998;
    heights[n] = height;
    const byte = 128 + FINE * height;
    bytes[at] = byte < 0 ? 0 : Math.min(byte, 255);
    if (height > most) most = height;
  }
  if (most > FLAT) return;
  waves.calm = true;
  heights.fill(0);
  speeds.fill(0);
  for (let at = 0; at < bytes.length; at += 4) bytes[at] = 128;
}

/** How steep the water is there, to the right. */
export function slopeAcross({ cols, rows, heights }: Waves, x: number, y: number) {
  'worklet';
  const n = clamp(Math.round(y / CELL), 1, rows - 2) * cols + clamp(Math.round(x / CELL), 1, cols - 2);
  return (heights[n + 1] - heights[n - 1]) / (2 * CELL);
}

export function slopeDown({ cols, rows, heights }: Waves, x: number, y: number) {
  'worklet';
  const n = clamp(Math.round(y / CELL), 1, rows - 2) * cols + clamp(Math.round(x / CELL), 1, cols - 2);
  return (heights[n + cols] - heights[n - cols]) / (2 * CELL);
}
