import { CARD_HEIGHT, CORNER } from '@/engine/shared/cards/sheet';
import { type Brush, box } from './clay';

export const OUTLINE = box(0, 0, 100, CARD_HEIGHT, CORNER);

/** Stiff paper: its edge is round and catches the light. */
export function stock(brush: Brush) {
  brush.clay(OUTLINE, '#F8F2E4', { thick: 1.5, cast: 0, shine: 1.5 });
  brush.line(OUTLINE, 2.2, '#4A3A38', 0.5); // parts white from white where cards overlap
}
