import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, onto, placed } from '@/kit/canvas/brush';
import { mix, rgba } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';

// An ox-eye daisy from above. Its outermost petals reach 100 from 0, 0. Light falls from the upper left.

type Ring = { petals: number; from: number; to: number; width: number; seed: number };

export const OUTER: Ring = { petals: 17, from: 12, to: 97, width: 13.5, seed: 3 };
export const INNER: Ring = { petals: 14, from: 12, to: 80, width: 12.5, seed: 11 };

/** One ring of petals, each a little different. */
export function drawPetals(canvas: SkCanvas, { petals, from, to, width, seed }: Ring) {
  const chance = rng(seed);
  const order = Array.from({ length: petals }, (_, i) => i).sort((a, b) => ((a * 7) % petals) - ((b * 7) % petals)); // which lies on which
  const grown = order.map((i) => ({
    turn: (i / petals) * 2 * Math.PI + 0.1 * (chance() - 0.5),
    length: to * (0.93 + 0.07 * chance()) - from,
    half: width * (0.88 + 0.2 * chance()),
    curl: 6 * (chance() - 0.5),
    notch: 2 + 3 * chance(),
  }));
  canvas.saveLayer();
  for (const petal of grown) placed(canvas, [0, 0], petal.turn, () => drawPetal(canvas, petal, from, chance));
  // The low sun of a summer evening: warm on one side, dusk on the other.
  const evening = across(
    [-70, -74],
    [76, 80],
    [
      [0, '#FFDC9A', 0.3],
      [0.4, '#F0B45A', 0.22],
      [0.7, '#8F5C1E', 0.42],
      [1, '#33260A', 0.7],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(-110, -110, 220, 220), onto(evening));
  canvas.restore();
}

type Petal = { turn: number; length: number; half: number; curl: number; notch: number };

/** A petal that points to the right. */
function drawPetal(canvas: SkCanvas, { turn, length, half, curl, notch }: Petal, from: number, chance: () => number) {
  const end = from + length;
  const outline = Skia.PathBuilder.Make()
    .moveTo(from, -0.36 * half)
    .cubicTo(from + 0.3 * length, -0.9 * half, from + 0.55 * length, -1.06 * half + 0.3 * curl, from + 0.84 * length, -0.86 * half + curl)
    .cubicTo(end - 2, -0.7 * half + curl, end + 1, -0.42 * half + curl, end - 0.5, -0.28 * half + curl)
    .quadTo(end - notch, -0.12 * half + curl, end, 0.06 * half + curl)
    .cubicTo(end + 1.5, 0.4 * half + curl, end - 3, 0.74 * half + curl, from + 0.84 * length, 0.88 * half + curl)
    .cubicTo(from + 0.55 * length, 1.06 * half + 0.3 * curl, from + 0.3 * length, 0.9 * half, from, 0.36 * half)
    .close()
    .detach();
  // The light comes from one side, however the petal is turned.
  const lit = 0.5 - 0.5 * Math.cos(turn - 0.25 * Math.PI);
  canvas.drawPath(outline, fill('#1A1408', 0.4, 2.6)); // its shadow on the petals below
  canvas.drawPath(
    outline,
    across(
      [from, 0],
      [end, 0],
      [
        [0, '#C9B46A'],
        [0.16, '#EADFB4'],
        [0.42, tone('#D9CFC0', '#FFFBEF', lit)],
        [0.8, tone('#E6DED2', '#FFFFFA', lit)],
        [1, tone('#D5C9B8', '#FFF9EA', lit)],
      ],
    ),
  );
  inside(canvas, outline, () => {
    // Rounded across, with long grooves.
    const up = Math.cos(turn) >= 0 ? 1 : -1;
    canvas.drawPath(
      outline,
      across(
        [0, -half * up],
        [0, half * up],
        [
          [0, '#FFFFFF', 0.32],
          [0.45, '#FFFFFF', 0],
          [1, '#6B5C6E', 0.34],
        ],
      ),
    );
    for (let i = -3; i <= 3; i++) {
      const y = (i / 3.6) * half;
      const groove = Skia.PathBuilder.Make()
        .moveTo(from, 0.3 * y)
        .cubicTo(from + 0.35 * length, 0.9 * y, from + 0.6 * length, y + 0.4 * curl, end - 4 - 5 * chance(), 0.86 * y + curl)
        .detach();
      canvas.drawPath(groove, line('#7A6A72', i === 0 ? 0.9 : 0.55, i === 0 ? 0.26 : 0.17, 0.35));
    }
    canvas.drawPath(outline, line('#FFFFFF', 1.1, 0.5 * lit + 0.1, 0.5));
  });
}

const tone = (shade: string, light: string, lit: number) => rgba(mix(channels(shade), channels(light), lit), 1);

const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));
const HEART = 23;

/** The golden middle: hundreds of tiny blossoms, those in the centre still closed. */
export function drawHeart(canvas: SkCanvas) {
  const chance = rng(5);
  canvas.drawCircle(1.5, 2.5, HEART + 1.5, fill('#2A1C06', 0.5, 3));
  canvas.saveLayer();
  canvas.drawCircle(
    0,
    0,
    HEART,
    around([-6, -7], 34, [
      [0, '#E9A92B'],
      [0.6, '#C47A16'],
      [1, '#7E450C'],
    ]),
  );
  const count = 420;
  for (let i = count; i > 0; i--) {
    const r = HEART * Math.sqrt(i / count);
    const a = i * GOLDEN_ANGLE;
    const [x, y] = [r * Math.cos(a), r * Math.sin(a)];
    const share = r / HEART;
    const lit = 0.62 - 0.5 * ((x + y) / (2 * HEART)) - 0.12 * share + 0.14 * (chance() - 0.5);
    const size = 0.75 + 0.65 * share;
    canvas.drawCircle(x + 0.35, y + 0.5, size, fill('#5E3208', 0.6));
    canvas.drawCircle(x, y, size * 0.92, fill(tone(share < 0.35 ? '#9A7A1E' : '#B8640F', share < 0.35 ? '#F0D468' : '#FFDF7A', lit)));
    canvas.drawCircle(x - 0.22, y - 0.26, size * 0.36, fill('#FFF6CC', 0.55 * Math.max(0, lit)));
  }
  canvas.drawCircle(
    0,
    0,
    HEART + 2,
    onto(
      around([-7, -8], 40, [
        [0, '#FFF2B0', 0.28],
        [0.45, '#FFF2B0', 0],
        [0.62, '#4A2406', 0.1],
        [1, '#4A2406', 0.55],
      ]),
    ),
  );
  canvas.restore();
}
