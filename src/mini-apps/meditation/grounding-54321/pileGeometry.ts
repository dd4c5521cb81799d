export const CARD_HEIGHT = 58;
/** From one card of the pile to the next. */
export const OFFSET = 14;

/** The widest card, as its picture was painted, and the room for its shadow on every side. */
export const WIDEST = 340;
export const SHADOW = 20;

export const pileHeight = (cards: number) => CARD_HEIGHT + (cards - 1) * OFFSET;

/** Smaller than this nobody could read a card. */
const SMALLEST = 0.45;

/** How large a pile is drawn where it has `room` above and below; 0 is not measured yet. */
export const pileScale = (cards: number, room: number) => (room > 0 ? Math.min(1, Math.max(SMALLEST, (room - 8) / pileHeight(cards))) : 1);

/** How card `i` lies on the pile when it has come so far, from 0 to 1. */
export function cardPose(i: number, way: number) {
  'worklet';
  const tilt = (i % 2 ? -1 : 1) * (1.2 + ((7 * i) % 3) * 0.6);
  return { opacity: Math.min(1, 2 * way), down: (1 - way) * 180 + i * OFFSET, turn: tilt * way, scale: 0.85 + 0.15 * way };
}
