import { PathOp, Skia, StrokeCap, StrokeJoin } from '@shopify/react-native-skia';
import { shape } from '@/kit/canvas/brush';
import type { Brush } from './clay';

/** Ranks as one thick line each, 24 high: round, like rolled clay, and told apart from far away. */
export const LINES = [
  'M0 24L8.5 0L17 24M3.4 16.5H13.6',
  'M1 6C1.6 -2 15.6 -2.4 15.6 6.4C15.6 13 2.6 16 1.2 24H16.4',
  'M1.4 3.6C4.6 -1.6 15 -1.2 15 5.8C15 10 11 11.4 7 11.4C12 11.4 16 13.2 16 17.6C16 25.6 4 26.2 .8 20.4',
  'M12.6 24V0L0 16.8H17',
  'M15 0H3.6L2.4 10.8C7.4 8 16 9 16 16.4C16 25.6 4 26.4 .8 20.6',
  'M13.4 0C6 2.4 .8 9 .8 16.2C.8 26.6 16 26.6 16 16.4C16 7.6 4 7 1.2 14.4',
  'M.6 0H16C11 7.4 7.4 14.6 6 24',
  'M8.4 11.2C1 10.6 .6 0 8.4 0C16.2 0 15.8 10.6 8.4 11.2C-2 12 -1.4 24 8.4 24C18.2 24 18.8 12 8.4 11.2Z',
  'M3.4 24C10.8 21.6 16 15 16 7.8C16 -2.6 .8 -2.6 .8 7.6C.8 16.4 12.8 17 15.6 9.6',
  'M0 4.4L4.6 0V24M17 0C11 0 10.6 6 10.6 12S11 24 17 24S23.4 18 23.4 12S23 0 17 0Z',
  'M5 0H13V16.4C13 26 1 26.2 0 18',
  'M9 0C2 0 0 6 0 12S2 24 9 24S18 18 18 12S16 0 9 0ZM11 17L18.6 25.6',
  'M0 0V24M15 0L1 14.4M6.4 9.4L16 24',
];

const INK_WIDTH = 5.4;

/** Paints a rank with its upper left corner at a place, so many times as large. */
export function paintRank({ canvas, clay }: Brush, rank: number, x: number, y: number, size: number, ink: string) {
  const drawn = Skia.Path.Stroke(shape(LINES[rank - 1]), { width: INK_WIDTH, cap: StrokeCap.Round, join: StrokeJoin.Round });
  const line = drawn && Skia.Path.MakeFromOp(drawn, drawn, PathOp.Union); // where a line crosses itself it must not cut itself out
  if (!line) return;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  clay(line.toSVGString(), ink, { thick: 0.5, cast: 0.2, shine: 0.4 });
  canvas.restore();
}
