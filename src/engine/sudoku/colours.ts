import type { Colour } from '@/kit/numbers/colour';
import type { Style } from '../board/art';
import type { Glyph } from '../board/glyphs';
import type { Matter } from '../board/matter';
import type { TableColours } from './table';

type Mode = 'light' | 'dark';

const wood = (pale: Colour, deep: Colour): Matter => ({ of: 'wood', pale, deep });
const clay = (pale: Colour, deep: Colour): Matter => ({ of: 'clay', pale, deep });

/** Sudoku: given ones are of wood, one's own of clay. The glyphs are 1 to 9 for wood, then 1 to 9 for clay. */
export const GIVEN = 0;
export const OWN = 1;
const digits = (ink: Colour): Glyph[] => Array.from({ length: 9 }, (_, n) => ({ text: String(n + 1), ink }));

export const SUDOKU: Record<Mode, Style> = {
  light: {
    board: wood([92, 125, 184], [56, 84, 140]),
    kinds: [wood([245, 234, 210], [216, 190, 148]), clay([219, 104, 62], [199, 80, 42])],
    glyphs: [...digits([42, 72, 130]), ...digits([255, 246, 230])],
    shadow: 0.55,
    proud: 0.075,
    writing: 0.72,
  },
  dark: {
    board: wood([44, 58, 88], [24, 34, 58]),
    kinds: [wood([104, 82, 62], [66, 48, 35]), clay([158, 80, 54], [134, 62, 40])],
    glyphs: [...digits([240, 224, 192]), ...digits([255, 238, 212])],
    shadow: 0.9,
    proud: 0.075,
    writing: 0.72,
  },
};

export const TABLE: Record<Mode, TableColours> = {
  light: { cloth: [232, 220, 196], light: [255, 247, 226], dark: [120, 88, 56], by: 'window' },
  dark: { cloth: [27, 24, 22], light: [255, 184, 112], dark: [6, 6, 9], by: 'lamp' },
};

/** For words on the table. */
export const INK: Record<Mode, string> = { light: '#4A3622', dark: '#E6D8BF' };

/** What is chosen and where a hint points. */
export const BRASS: Record<Mode, Colour> = { light: [255, 206, 106], dark: [240, 180, 84] };
export const CHALK: Record<Mode, Colour> = { light: [240, 240, 232], dark: [206, 204, 196] };

/** The pencil's. */
export const LACQUER: Colour = [236, 176, 60];

/** The rack below a sudoku: stacks of clay, one for each digit. */
const rack = ({ board, kinds, glyphs, shadow }: Style): Style => ({
  board,
  kinds: [kinds[OWN]],
  glyphs: glyphs.slice(9),
  shadow,
  proud: 0.12,
  writing: 0.62,
});
export const RACK: Record<Mode, Style> = { light: rack(SUDOKU.light), dark: rack(SUDOKU.dark) };
