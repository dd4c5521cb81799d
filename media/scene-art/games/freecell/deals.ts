import { DEALS } from '@/engine/games/freecell/deals';
import { FREECELL } from '@/engine/games/freecell/rules';
import { solve } from '@/engine/games/freecell/solver';

// Plays all deals of src/engine/games/freecell/deals.ts, and names those that it doesn't win:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/freecell/deals.ts').findUnwon());

export const findUnwon = () => Array.from({ length: DEALS }, (_, deal) => deal).filter((deal) => !solve(FREECELL.deal(deal), 4000));
