import type { SkCanvas } from '@shopify/react-native-skia';
import { AHEAD, drawGaze, newGazes, seat } from '@/engine/shared/cards/gaze';
import { LOOKS } from '@/engine/shared/cards/looks';
import { INKS, suitAt } from '@/engine/shared/cards/suits';
import { hashSeed, randRange, rng } from '@/kit/numbers/random';
import { type Brush, newBrush } from './clay';
import { CLUBS } from './clubs';
import { DIAMONDS } from './diamonds';
import { GUESTS } from './guests';
import { HEARTS } from './hearts';
import { paintHome } from './homes';
import { paintRank } from './ranks';
import { SPADES } from './spades';
import { OUTLINE, stock } from './stock';

const COURTS = [HEARTS, SPADES, DIAMONDS, CLUBS].flatMap(({ jack, queen, king }) => [jack, queen, king]);
const GAZES = newGazes();

/** Behind a court: suits can be told by it before one can see the person. */
const NICHES = ['#EDBFAE', '#AEBBD0', '#F0D096', '#BED0A8'];

/** How many suits lie in each row, and how large they are: from 2 to 10. */
const ROWS: readonly (readonly [rows: readonly number[], size: number])[] = [
  [[1, 1], 38],
  [[1, 2], 38],
  [[2, 2], 36],
  [[2, 1, 2], 30],
  [[2, 2, 2], 28],
  [[2, 3, 2], 27],
  [[3, 2, 3], 27],
  [[3, 3, 3], 26],
  [[3, 2, 3, 2], 23],
];

function pips(brush: Brush, suit: number, rank: number) {
  const [rows, size] = ROWS[rank - 2];
  const [top, bottom] = [46 + size * 0.5, 134.5 - size * 0.5];
  const step = Math.min(size * 1.2, (89 - size) / Math.max(1, Math.max(...rows) - 1));
  rows.forEach((count, row) => {
    const y = top + ((bottom - top) * row) / (rows.length - 1);
    for (let i = 0; i < count; i++) {
      const outline = suitAt(suit, 50 + (i - (count - 1) / 2) * step, y, size, randRange(brush.rand, -4, 4));
      brush.clay(outline, INKS[suit], { thick: size * 0.045, cast: 0.34, shine: 0.8 });
    }
  });
  if (GUESTS[suit].rank === rank) GUESTS[suit].paint(brush);
}

function court(brush: Brush, suit: number, rank: number) {
  const n = suit * 3 + rank - 11;
  const { paint, crown } = COURTS[n];
  brush.press('M8 150V76A42 42 0 0 1 92 76V150Z', NICHES[suit], 2.4);
  brush.canvas.save();
  seat(brush.canvas, LOOKS[n].lean);
  paint(brush, LOOKS[n]);
  crown?.(brush);
  brush.canvas.restore();
  drawGaze(brush.canvas, GAZES[n], AHEAD);
}

/** Paints a card's face, 100 wide. */
export function paintFace(canvas: SkCanvas, card: number) {
  const [suit, rank] = [Math.floor(card / 13), (card % 13) + 1];
  const brush = newBrush(canvas, rng(hashSeed(`card ${card}`)));
  stock(brush);
  brush.inside(OUTLINE, () => {
    if (rank > 10) court(brush, suit, rank);
    else if (rank > 1) pips(brush, suit, rank);
    else paintHome(brush, suit);
    // Rank on the left and suit on the right: both show when the next card leaves only a strip.
    paintRank(brush, rank, rank === 10 ? 8.4 : 9.4, 8.6, 1.2, INKS[suit]);
    brush.clay(suitAt(suit, 81, 22.4, 27), INKS[suit], { thick: 0.7, cast: 0.25, shine: 0.5 });
  });
}
