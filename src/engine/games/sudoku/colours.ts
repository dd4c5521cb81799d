import type { Colour } from '@/kit/numbers/colour';

type Mode = 'light' | 'dark';

/** The kinds of tiles: given ones are of wood, one's own of clay. */
export const GIVEN = 0;
export const OWN = 1;

/** For words on the table. */
export const INK: Record<Mode, string> = { light: '#4A3622', dark: '#E6D8BF' };

/** What is chosen and where a hint points. */
export const BRASS: Record<Mode, Colour> = { light: [255, 206, 106], dark: [240, 180, 84] };
export const CHALK: Record<Mode, Colour> = { light: [240, 240, 232], dark: [206, 204, 196] };

/** The pencil's. */
export const LACQUER: Colour = [236, 176, 60];
