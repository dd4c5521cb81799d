import type { SkCanvas } from '@shopify/react-native-skia';
import { HEART, PETAL } from '@/mini-apps/meditation/grounding-54321/flowerArt';
import { CARD_HEIGHT, SHADOW, WIDEST } from '@/mini-apps/meditation/grounding-54321/pileGeometry';
import { SENSES } from '@/mini-apps/meditation/grounding-54321/senses';
import { BUBBLE } from '@/mini-apps/meditation/noting-practice/bubbles';
import { LABELS } from '@/mini-apps/meditation/noting-practice/labels';
import { drawBubble } from './bubble';
import { drawCard } from './card';
import { drawEmptyPetal, drawPetal, drawPollen } from './petal';

type Box = readonly [x: number, y: number, width: number, height: number];

const placed = ([x, y, width, height]: Box, detail: number, draw: (canvas: SkCanvas) => void, quality = 88) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    draw(canvas);
  },
});

const CARD: Box = [-SHADOW, -SHADOW, WIDEST + 2 * SHADOW, CARD_HEIGHT + 2 * SHADOW];
const MODES = ['dark', 'light'] as const;

/** A bubble's radius leaves a point around it for its smooth edge. */
const SKIN = BUBBLE / (BUBBLE - 2);

export const pictures = {
  ...Object.fromEntries([
    ...SENSES.map(({ verb, color, deep }, k) => [
      `petal-${verb}`,
      placed(PETAL, 240, (canvas) => drawPetal(canvas, color, deep, (2 * Math.PI * k) / SENSES.length, 7 * k)),
    ]),
    ...MODES.flatMap((mode) =>
      SENSES.map(({ verb, color, deep }) => [
        `card-${verb}-${mode}`,
        placed(CARD, 2, (canvas) => drawCard(canvas, WIDEST, color, deep, mode)),
      ]),
    ),
    ...LABELS.map(({ id, color, deep }) => [
      `bubble-${id}`,
      placed([-SKIN, -SKIN, 2 * SKIN, 2 * SKIN], 112, (canvas) => drawBubble(canvas, color, deep)),
    ]),
  ]),
  'petal-empty-dark': placed(PETAL, 240, (canvas) => drawEmptyPetal(canvas, 'dark')),
  'petal-empty-light': placed(PETAL, 240, (canvas) => drawEmptyPetal(canvas, 'light')),
  'petal-heart': placed(HEART, 68, drawPollen),
};
