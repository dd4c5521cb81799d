import type { Colour } from '@/kit/numbers/colour';
import type { Matter } from '../../shared/wood/matter';
import type { TableColours } from './table';

const wood = (pale: Colour, deep: Colour): Matter => ({ of: 'wood', pale, deep });
const clay = (pale: Colour, deep: Colour): Matter => ({ of: 'clay', pale, deep });

export type Light = {
  table: TableColours;
  board: Matter;
  /** How dark shadows are on the table. */
  shadow: number;
  /** Given tiles, and one's own, with the colour of their digits. */
  kinds: readonly Matter[];
  inks: readonly Colour[];
};

export const DAY: Light = {
  table: { cloth: [232, 220, 196], light: [255, 247, 226], dark: [120, 88, 56], by: 'window' },
  board: wood([92, 125, 184], [56, 84, 140]),
  shadow: 0.55,
  kinds: [wood([245, 234, 210], [216, 190, 148]), clay([219, 104, 62], [199, 80, 42])],
  inks: [
    [42, 72, 130],
    [255, 246, 230],
  ],
};

export const EVENING: Light = {
  table: { cloth: [27, 24, 22], light: [255, 184, 112], dark: [6, 6, 9], by: 'lamp' },
  board: wood([44, 58, 88], [24, 34, 58]),
  shadow: 0.9,
  kinds: [wood([104, 82, 62], [66, 48, 35]), clay([158, 80, 54], [134, 62, 40])],
  inks: [
    [240, 224, 192],
    [255, 238, 212],
  ],
};
