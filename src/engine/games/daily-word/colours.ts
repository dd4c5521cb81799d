import type { Colour } from '@/kit/numbers/colour';

type Mode = 'light' | 'dark';

/** Of the letters on the tiles. */
export const INLAY: Record<Mode, Colour> = { light: [78, 54, 38], dark: [250, 238, 214] };

export type RoomColours = { floor: Colour; joint: Colour; light: Colour; glow: number; shade: Colour; dusk: number };
/** Large tiles of sand-coloured clay, lit by a window, or by a lamp at night. */
export const ROOM: Record<Mode, RoomColours> = {
  light: { floor: [214, 186, 136], joint: [150, 116, 72], light: [255, 240, 206], glow: 0.5, shade: [120, 84, 44], dusk: 0.26 },
  dark: { floor: [46, 38, 29], joint: [16, 12, 9], light: [255, 190, 116], glow: 0.2, shade: [8, 7, 7], dusk: 0.6 },
};

export type PaperColours = { paper: Colour; edge: Colour; ink: Colour; date: Colour; band: Colour };
export const PAPER: Record<Mode, PaperColours> = {
  light: { paper: [252, 246, 232], edge: [214, 196, 164], ink: [70, 48, 34], date: [86, 116, 70], band: [124, 168, 106] },
  dark: { paper: [74, 60, 46], edge: [38, 30, 23], ink: [244, 232, 208], date: [166, 196, 140], band: [74, 112, 68] },
};

/** For words on the floor. */
export const INK: Record<Mode, string> = { light: '#4A3420', dark: '#E6D8BF' };
export const BRASS: Record<Mode, Colour> = { light: [255, 252, 240], dark: [240, 190, 104] };
