import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { paintImage } from '@/kit/canvas/paint';
import { hashSeed, rng } from '@/kit/numbers/random';
import type { ThemeId } from '@/mini-apps/mind/affirmations/cards';
import { newBrush } from './brush';
import { layoutOf } from './layout';
import type { Subject } from './strokes';
import * as water from './water';
import { CARD, paintWatercolour } from './watercolour';

/** The subjects' own measure: a card is 100 wide. */
const UNIT = CARD.width / 100;

const LEVEL = new Set<Subject>(Object.values(water));

/** Paints one card, as wide as `width` pixels. */
export function paintCard(canvas: SkCanvas, width: number, id: string, theme: ThemeId, subject: Subject) {
  const layout = layoutOf(id, CARD.width, CARD.height);
  const detail = width / CARD.width;
  const rand = rng(hashSeed(`${id}:brush`));
  const mirrored = rand() < 0.5;
  const marks = paintImage(width, Math.round(CARD.height * detail), (sheet) => {
    sheet.clear(Skia.Color('black'));
    sheet.scale(UNIT * detail, UNIT * detail);
    if (mirrored) {
      sheet.translate(100, 0);
      sheet.scale(-1, 1);
    }
    subject({ brush: newBrush(sheet), rand, floor: CARD.height / UNIT, ground: layout.washTop / UNIT });
  });
  canvas.scale(detail, detail);
  paintWatercolour(canvas, { id, theme, layout, marks, waves: LEVEL.has(subject) ? 0.15 : 1 });
}
