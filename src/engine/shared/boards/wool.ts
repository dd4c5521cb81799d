import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { line } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import type { Places } from './table';

/** Everybody who has shaken hands at this table leaves a twist of wool round its golden rim: the colour of a sleeve, or of your thread. */
const WOOL: readonly Colour[] = [
  [104, 158, 124],
  [66, 88, 158],
  [116, 84, 152],
  [206, 70, 62],
];
const STEP = 0.034;

export type WoolArt = readonly (readonly [SkPaint, SkPaint, SkPaint])[];

export const newWool = (dark: boolean): WoolArt =>
  WOOL.map((colour) => {
    const own = mix(colour, BLACK, dark ? 0.35 : 0);
    return [line(mix(own, BLACK, 0.55), 8.6), line(own, 7), line(mix(own, WHITE, 0.42), 1.2)] as const;
  });

/** `wool` names them in the order in which they left it. */
export function drawWool(canvas: SkCanvas, { table, width }: Places, wool: readonly number[], art: WoolArt) {
  'worklet';
  for (let n = 0; n < wool.length; n++) {
    // Where the rim is far from those who were taken and sit beside the board.
    const across = (width * (0.24 + STEP * n) - table.x) / table.rx;
    const x = table.x + across * table.rx;
    const up = Math.sqrt(1 - across * across);
    const y = table.y - table.ry * up;
    // Across the rim, a little aslant.
    const [outX, outY] = [across / table.rx, -up / table.ry];
    const long = Math.hypot(outX, outY);
    const [dx, dy] = [(3.4 * outX) / long + 0.9, (3.4 * outY) / long];
    const [under, own, lit] = art[wool[n]];
    canvas.drawLine(x - dx, y - dy + 1, x + dx, y + dy + 1, under);
    canvas.drawLine(x - dx, y - dy, x + dx, y + dy, own);
    for (let twist = -2; twist <= 2; twist += 2) canvas.drawLine(x - dx + twist, y - dy, x + dx + twist, y + dy, lit);
  }
}
