/*
 * Answers colour questions with constants: parsing and skins give undefined, luminance 0, contrast
 * 1, and legible returns the colour it was handed.
 */
import type { Theme } from './theme';

export type Colour = [number, number, number];

export const parseColor = (_text: string): Colour | undefined => undefined;
export const luminance = (_colour: Colour) => 0;
export const contrast = (_a: Colour, _b: Colour) => 1;
export const legible = (colour: Colour, _against: Colour, _target: number) => colour;
export const skinFrom = (_backgrounds: string | readonly string[], _accent: string | undefined, _base: Theme): Theme | undefined =>
  undefined;
