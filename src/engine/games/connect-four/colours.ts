import type { Colour } from '@/kit/numbers/colour';

/** Yours have a star, theirs a ring. */
export const DISCS: readonly [Colour, Colour] = [
  [246, 208, 92],
  [232, 98, 78],
];
export const PLATE: Colour = [122, 172, 228];
export const GOLD: Colour = [240, 182, 72];

export type RoomColours = {
  wall: Colour;
  felt: Colour;
  shade: Colour;
  light: Colour;
  glow: number;
  dusk: number;
};

export const ROOM: Record<'light' | 'dark', RoomColours> = {
  light: { wall: [52, 94, 140], felt: [66, 118, 174], shade: [18, 38, 74], light: [150, 196, 240], glow: 0.3, dusk: 0.42 },
  dark: { wall: [26, 42, 70], felt: [36, 60, 96], shade: [6, 10, 24], light: [236, 190, 150], glow: 0.14, dusk: 0.6 },
};
/** In the evening all that stands in the room is dimmer and a little warmer. */
export const DUSK: Colour = [0.74, 0.69, 0.68];

/** For words below the table. */
export const INK = '#F3F1EA';
