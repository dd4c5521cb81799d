import type { Colour } from '@/kit/numbers/colour';

export type WallColours = {
  clay: Colour;
  /** Where the window's light falls, and where none does. */
  sun: Colour;
  shade: Colour;
  /** How strong the window's light is on the wall. */
  day: number;
};

export const WALL: Record<'light' | 'dark', WallColours> = {
  light: { clay: [208, 142, 112], sun: [255, 226, 196], shade: [96, 46, 36], day: 0.3 },
  dark: { clay: [92, 60, 54], sun: [206, 168, 146], shade: [20, 13, 20], day: 0.13 },
};

/** For words and tools on the wall. */
export const INK = { light: '#2A110A', dark: '#F0DACB' };

/** How much of its light a glass keeps. */
export const GLOW = { light: 1, dark: 0.8 };
