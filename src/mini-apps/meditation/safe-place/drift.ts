import type { PlayArea } from '@/kit/frame/area';

const CYCLE = 80;
/** The painting is so much larger than what it has to cover. */
const SPARE = 1.08;

/** How a painting wanders and grows: its middle, away from that of the view, and its size. It never shows an edge. */
export type Drift = { x: number; y: number; width: number; height: number };

export function driftOf(seconds: number, { width, height }: PlayArea, seed: number, format: number): Drift {
  'worklet';
  const along = 0.5 - 0.5 * Math.cos((2 * Math.PI * seconds) / CYCLE);
  const zoom = seed % 3 ? 1.03 + 0.13 * along : 1.16 - 0.13 * along;
  const wide = SPARE * zoom * Math.max(width, height * format);
  const high = wide / format;
  const way = seed % 2 ? 1 : -1;
  return {
    x: (way * (2 * along - 1) * 0.88 * (wide - width)) / 2,
    y: (Math.sin((Math.PI * seconds) / CYCLE) * 0.3 * (high - height)) / 2,
    width: wide,
    height: high,
  };
}
