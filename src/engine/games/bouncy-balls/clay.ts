import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, evenly, line } from '@/kit/canvas/brush';

export type Clay = { plank: string[]; red: string[]; shade: string; way: string };

export const CLAY: Record<'light' | 'dark', Clay> = {
  light: { plank: ['#F7FBF8', '#DCEBEA', '#93B9BC'], red: ['#EE8A78', '#D2604F', '#8E3A33'], shade: '#24505A', way: '#FFF6DC' },
  dark: { plank: ['#C9D6D8', '#93ABB0', '#4C6A72'], red: ['#D97565', '#B0493C', '#652924'], shade: '#04141A', way: '#FFE2A6' },
};

/** A bar of clay with round ends, lit from above. */
export function drawBar(canvas: SkCanvas, [x, y, width, height]: readonly [number, number, number, number], inks: readonly string[]) {
  const bar = Skia.RRectXY(Skia.XYWHRect(x, y, width, height), height / 2, height / 2);
  canvas.drawRRect(bar, across([0, y], [0, y + height], evenly(inks)));
  canvas.drawLine(
    x + 0.5 * height,
    y + 0.22 * height,
    x + width - 0.6 * height,
    y + 0.22 * height,
    line('#FFFFFF', 0.14 * height, 0.5, 0.6),
  );
}
