import { clamp } from '@/kit/numbers/random';

/** The colour of the room where no light reaches. */
export const ROOM = '#0B0705';

export const WAX = {
  ivory: { label: 'Ivory', light: '#FBF1E1', mid: '#E6D2B2', dark: '#A88C68' },
  honey: { label: 'Beeswax', light: '#FAD995', mid: '#E2AE55', dark: '#9A6526' },
  rose: { label: 'Rose', light: '#FADCDF', mid: '#E4A9B3', dark: '#9F6474' },
  sage: { label: 'Sage', light: '#E3EDD6', mid: '#B9CDA5', dark: '#6F8760' },
};
export type Wax = keyof typeof WAX;
export const WAXES = Object.keys(WAX) as Wax[];

/** Where candle and flame stand on a canvas of this size, in its points. */
export function candleGeometry(width: number, height: number) {
  'worklet';
  const cx = width / 2;
  const tableY = 0.8 * height;
  const cw = clamp(0.24 * width, 70, 120);
  const ch = clamp(0.3 * height, 110, 240);
  const bottom = tableY + 0.06 * cw;
  const top = bottom - ch;
  const ry = 0.13 * cw;
  const fh = clamp(0.56 * ch, 64, 140);
  const fw = 0.4 * fh;
  const flameBase = top - 4;
  const glowY = flameBase - 0.45 * fh;
  return { cx, tableY, cw, ch, bottom, top, ry, fh, fw, flameBase, glowY };
}
export type CandleGeometry = ReturnType<typeof candleGeometry>;

/** The flame's unrest after so many seconds, from -1 to 1. */
export function flick(t: number) {
  'worklet';
  return 0.5 * Math.sin(7.3 * t) + 0.3 * Math.sin(13.1 * t + 1.3) + 0.2 * Math.sin(23.7 * t + 2.1);
}
