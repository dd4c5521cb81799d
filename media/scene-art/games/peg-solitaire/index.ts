import type { SkCanvas } from '@shopify/react-native-skia';
import { BOARD, CUP, DISC, GATE, LEANS, MARBLE, ROWS } from '@/engine/games/peg-solitaire/looks';
import { paintBoard, paintCup, paintDisc, paintGate } from './board';
import { paintMarbles } from './marbles';

const picture = (width: number, height: number, detail: number, quality: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw,
});

export const pictures = {
  'peg-solitaire-board': picture(BOARD.width, BOARD.height, BOARD.detail, 66, paintBoard),
  'peg-solitaire-gate': picture(GATE.width, GATE.height, BOARD.detail, 80, paintGate),
  'peg-solitaire-disc': picture(2 * DISC.radius, 2 * DISC.radius, DISC.detail, 66, paintDisc),
  'peg-solitaire-marbles': picture(LEANS, ROWS + 1, MARBLE.side, 84, paintMarbles),
  'peg-solitaire-cup': picture(CUP.width, CUP.height, CUP.detail, 80, paintCup),
};
