import type { Colour } from '@/kit/numbers/colour';
import type { Matter } from '../../shared/wood/matter';

const wood = (pale: Colour, deep: Colour): Matter => ({ of: 'wood', pale, deep });
const clay = (pale: Colour, deep: Colour): Matter => ({ of: 'clay', pale, deep });

/** Board and tiles by day, as they are shipped. The kinds: typed, right, elsewhere, not in it. */
export const DAY = {
  board: wood([226, 196, 146], [178, 138, 88]),
  kinds: [
    clay([250, 242, 226], [232, 216, 190]),
    clay([152, 200, 134], [122, 176, 108]),
    clay([242, 196, 88], [226, 168, 62]),
    wood([240, 226, 200], [214, 190, 154]),
  ],
  shadow: 0.55,
};

/** What the evening leaves of each colour: of the kinds, and of the board. */
export const EVENING = {
  kinds: [
    [0.53, 0.45, 0.36],
    [0.52, 0.63, 0.57],
    [0.68, 0.6, 0.46],
    [0.36, 0.31, 0.28],
  ],
  board: [0.41, 0.36, 0.34],
} satisfies { kinds: Colour[]; board: Colour };
