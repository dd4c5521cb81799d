import type { SkCanvas } from '@shopify/react-native-skia';
import { DROP, PITCH } from '@/engine/games/pyramid/places';
import { rowOf, SLABS } from '@/engine/games/pyramid/rules';
import { CARD_HEIGHT } from '@/engine/shared/cards/sheet';
import { across, around, fill, inside, mottle, onto, shape } from '@/kit/canvas/brush';
import { hashSeed, randRange, rng } from '@/kit/numbers/random';
import { box, disc, leaf, newBrush } from '../../shared/cards/clay';

/** In hundredths of a slab's width. */
const WIDE = 7 * PITCH * 100;
const HIGH = 600 * DROP + CARD_HEIGHT;
const DETAIL = 1.1;
export const CHAMBER = { width: Math.round(WIDE * DETAIL), height: Math.round(HIGH * DETAIL) };

const OCHRE = '#E0A04A';
const TEAL = '#3E9AA0';
const RED = '#C2503A';
const PALE = '#F0DCB0';

type Paint = (svg: string, colour: string) => void;

/** What is painted on the wall behind each row, from the sky down to the river: 0, 0 is the middle of a strip. */
const FRIEZE: readonly ((paint: Paint, n: number) => void)[] = [
  () => {},
  // Two suns, one of them a lamp.
  (paint) => {
    paint(disc(0, 0, 13), OCHRE);
    for (let i = 0; i < 10; i++) {
      const [sin, cos] = [Math.sin((i * Math.PI) / 5), Math.cos((i * Math.PI) / 5)];
      paint(`M${17 * sin - 2 * cos} ${17 * cos + 2 * sin}L${27 * sin} ${27 * cos}L${17 * sin + 2 * cos} ${17 * cos - 2 * sin}Z`, RED);
    }
  },
  // Starlings.
  (paint, n) => {
    const side = n % 2 ? -1 : 1;
    paint(`M${-26 * side} -4C${-8 * side} -16 ${12 * side} -10 ${20 * side} 0C${10 * side} 12 ${-8 * side} 10 ${-26 * side} -4Z`, TEAL);
    paint(
      `M${-4 * side} -6C${-10 * side} -22 ${-20 * side} -26 ${-30 * side} -26C${-22 * side} -14 ${-14 * side} -6 ${6 * side} -2Z`,
      PALE,
    );
    paint(`M${18 * side} -2L${30 * side} 2L${18 * side} 4Z`, OCHRE);
  },
  // Cats and jars.
  (paint, n) => {
    if (n % 2) {
      paint('M-11 -20H11V-15C20 -6 18 20 8 25H-8C-18 20 -20 -6 -11 -15Z', RED);
      paint('M-15 -2H15V3H-15Z', PALE);
      return;
    }
    paint('M-4 -26L-1 -18H5L8 -26L10 -12C10 -6 6 -4 6 -2C16 6 16 18 14 25H-10C-14 10 -10 2 -4 -4C-8 -8 -6 -18 -4 -26Z', OCHRE);
    paint('M14 25C28 25 28 8 20 6L18 9C24 12 22 20 12 20Z', OCHRE);
  },
  // Palms.
  (paint) => {
    paint('M-2 -6C2 6 0 16 -3 27H4C6 14 6 4 3 -6Z', OCHRE);
    for (const turn of [-104, -64, -26, 26, 64, 104]) paint(leaf(0, -6, 27, turn), TEAL);
    for (const x of [-5, 1, 6]) paint(disc(x, -1, 3), RED);
  },
  // Boats.
  (paint, n) => {
    paint('M-30 4C-18 8 18 8 30 2C26 18 16 20 0 20S-24 18 -30 4Z', RED);
    paint(n % 2 ? 'M-1 -26C12 -20 16 -8 14 0H-1Z' : 'M-16 -24H16V0H-16Z', PALE);
    paint('M-2 -28H1V6H-2Z', OCHRE);
  },
  // Fish, and the river.
  (paint, n) => {
    const side = n % 2 ? 1 : -1;
    if (n % 3) {
      paint(
        `M${-22 * side} 0C${-8 * side} -16 ${10 * side} -14 ${18 * side} -2L${30 * side} -12V12L${18 * side} 2C${10 * side} 14 ${-8 * side} 16 ${-22 * side} 0Z`,
        n % 2 ? OCHRE : RED,
      );
      paint(disc(-12 * side, -2, 2.4), PALE);
    } else
      for (const y of [-14, 0, 14]) paint(`M-36 ${y}l12 -8l12 8l12 -8l12 8l12 -8l12 8v6l-12 -8l-12 8l-12 -8l-12 8l-12 -8l-12 8Z`, TEAL);
  },
];

/** The inside of the pyramid: a painted wall that gets darker away from the lamp, and at its top a niche where somebody sits. */
export function paintChamber(canvas: SkCanvas) {
  canvas.scale(DETAIL, DETAIL);
  const brush = newBrush(canvas, rng(hashSeed('chamber')));
  const places = Array.from({ length: SLABS }, (_, n) => {
    const { row, at } = rowOf(n);
    return { row, at, x: WIDE / 2 + (at - row / 2) * PITCH * 100, y: row * DROP * 100 };
  });
  const steps = places
    .filter(({ at }) => !at)
    .map(({ row, y }) => box(WIDE / 2 - (row / 2) * PITCH * 100 - 48, y + 2, row * PITCH * 100 + 96, CARD_HEIGHT - 4, 3));
  for (const step of steps) canvas.drawPath(shape(step), fill('#8A5C30'));
  canvas.drawPaint(
    onto(
      around([WIDE / 2, 90], HIGH, [
        [0, '#C98E48'],
        [0.3, '#96642F'],
        [0.7, '#6A4424'],
        [1, '#4A3020'],
      ]),
    ),
  );
  canvas.drawPaint(onto(mottle('#3A2412', [30, 20], 0.5, 4, 4)));
  canvas.drawPaint(onto(mottle('#F2C98A', [5, 4], 0.07, 9, 2)));
  for (const { row, at, x, y } of places) {
    if (!row) continue;
    canvas.save();
    canvas.translate(x, y + CARD_HEIGHT - 46);
    canvas.rotate(randRange(brush.rand, -3, 3), 0, 0);
    FRIEZE[row]((svg, colour) => {
      brush.flat(svg, colour, 0.82);
      canvas.drawPath(shape(svg), mottle('#7A4E28', [6, 6], 0.55, row * 9 + at, 3));
      brush.line(svg, 0.8, '#3A2010', 0.4);
    }, at + row);
    canvas.restore();
  }
  for (let row = 1; row < 7; row++) {
    const [y, half] = [row * DROP * 100 + CARD_HEIGHT - 88, (row / 2) * PITCH * 100 + 46];
    brush.line(`M${WIDE / 2 - half} ${y + 82}H${WIDE / 2 + half}`, 2.4, PALE, 0.34);
    brush.line(`M${WIDE / 2 - half} ${y + 86}H${WIDE / 2 + half}`, 1.4, RED, 0.5);
  }
  // The stones above hang over: the wall lies deep behind them.
  for (let row = 0; row < 7; row++) {
    const [top, half] = [row ? (row - 1) * DROP * 100 + CARD_HEIGHT : 0, (row / 2) * PITCH * 100 + 48];
    inside(canvas, shape(steps[row]), () => {
      brush.line(`M${WIDE / 2 - half} ${top - 2}H${WIDE / 2 + half}`, 20, '#1C0F08', 0.55, 7);
      brush.line(`M${WIDE / 2 - half} ${top - 40}V${top + 140}`, 16, '#1C0F08', 0.5, 6);
      brush.line(`M${WIDE / 2 + half} ${top - 40}V${top + 140}`, 4, '#F2C98A', 0.25, 2);
    });
  }
  paintNiche(canvas);
}

/** The top: a doorway full of light, and a very small king in it. */
function paintNiche(canvas: SkCanvas) {
  const brush = newBrush(canvas, rng(7));
  const x = WIDE / 2;
  const door = `M${x - 30} 128V52A30 34 0 0 1 ${x + 30} 52V128Z`;
  brush.flat(disc(x, 82, 60, 66), '#FFD58A', 0.34, 16);
  brush.press(door, '#F4C469', 4);
  brush.inside(door, () => {
    canvas.drawPath(
      shape(door),
      across(
        [x - 20, 30],
        [x + 26, 128],
        [
          [0, '#FFE7AE'],
          [1, '#D9913F'],
        ],
      ),
    );
    brush.flat(disc(x, 124, 26, 6), '#7E4A1C', 0.5, 3);
    brush.clay(box(x - 17, 92, 34, 34, 3), '#C9964E', { thick: 1.4 });
    brush.clay(box(x - 13, 62, 26, 42, 9), '#DDB266', { thick: 1.2 });
    brush.clay(`M${x - 9} 112C${x - 10} 96 ${x + 10} 96 ${x + 9} 112Z`, '#F4EBDA', { thick: 1 });
    brush.clay(`M${x - 12} 96C${x - 14} 74 ${x + 14} 74 ${x + 12} 96C${x + 8} 100 ${x - 8} 100 ${x - 12} 96Z`, '#2F7F8C', { thick: 1 });
    brush.clay(disc(x, 89, 7.6, 8), '#B9784A', { thick: 0.9 });
    for (const side of [-1, 1]) {
      brush.flat(disc(x + side * 3, 88.4, 2), '#FFF8E8');
      brush.flat(disc(x + side * 3, 88.8, 1), '#22161A');
      brush.clay(disc(x + side * 4, 114, 2.4, 3.4), '#B9784A', { thick: 0.5 });
    }
  });
  brush.line(door, 2, '#5A3616', 0.5);
}
