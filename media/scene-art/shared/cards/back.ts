import type { SkCanvas } from '@shopify/react-native-skia';
import { CARD_HEIGHT } from '@/engine/shared/cards/sheet';
import { suitAt } from '@/engine/shared/cards/suits';
import { hashSeed, rng } from '@/kit/numbers/random';
import { box, disc, newBrush } from './clay';
import { stock } from './stock';

/** The back: half day, half night, and the same when it is turned round. */
export function paintBack(canvas: SkCanvas) {
  const rand = rng(hashSeed('back'));
  const brush = newBrush(canvas, rand);
  stock(brush);
  const panel = box(6, 6, 88, CARD_HEIGHT - 12, 5);
  brush.press(panel, '#33476A', 1.6);
  brush.inside(panel, () => {
    for (const { day, sky, glow, hills } of HALVES) {
      const { clay, inside, flat, line } = newBrush(canvas, rand, day ? -1 : 1);
      canvas.save();
      if (day) canvas.rotate(180, 50, CARD_HEIGHT / 2);
      inside(`M0 0V94${HORIZON}V0Z`, () => {
        flat('M0 0H100V100H0Z', sky);
        flat(disc(34, 36, 34), glow, 0.4, 12);
        if (day) {
          for (let i = 0; i < 16; i++) {
            const [sin, cos] = [Math.sin((i * Math.PI) / 8), Math.cos((i * Math.PI) / 8)];
            line(
              `M${32 + sin * 15.6} ${35 - cos * 15.6}L${32 + sin * (i % 2 ? 17.6 : 20.4)} ${35 - cos * (i % 2 ? 17.6 : 20.4)}`,
              1.5,
              '#FFF0C8',
              0.95,
            );
          }
          clay(disc(32, 35, 12), '#FBE3A6', { thick: 1.4 });
        } else {
          for (const [x, y, size] of STARS) clay(suitAt(2, x, y, size), '#F4DFA8', { thick: 0.3, cast: 0.2 });
          clay('M36 21.6A14 14 0 1 0 45.6 39.6A11.4 11.4 0 0 1 36 21.6Z', '#F7E7BC', { thick: 1.4 });
        }
        hills.forEach((colour, i) => {
          const d = i * 8.4;
          clay(
            `M-6 ${68 + d}C10 ${60 + d} 22 ${76 + d} 38 ${66 + d}S62 ${37 + d} 78 ${32 + d}S98 ${24 + d} 108 ${28 + d}V130H-6Z`,
            colour,
            { thick: 1.4, shine: 0.6 },
          );
        });
      });
      canvas.restore();
    }
    brush.line(`M0 94${HORIZON}`, 2.4, '#3A1E18', 0.4, 1);
    brush.line(`M0 94${HORIZON}`, 1.6, '#E9BE62');
  });
  brush.line(panel, 1.1, '#D9A441');
}

/** Where day and night meet: it falls on itself when the card is turned. */
const HORIZON = 'C26 98 38 82 50 70S74 42 100 46';

const HALVES = [
  { day: false, sky: '#2C3E60', glow: '#7E93C4', hills: ['#4A6284', '#3A5072', '#2B3D5A'] },
  { day: true, sky: '#E9A06C', glow: '#FFE0A0', hills: ['#D9824E', '#C4663F', '#A64E38'] },
] as const;

const STARS = [
  [16, 18, 4.4],
  [60, 15, 3.4],
  [74, 27, 4.8],
  [86, 14, 3.2],
  [58, 32, 2.8],
  [15, 48, 3],
  [86, 30, 2.4],
  [24, 12, 2.2],
] as const;
