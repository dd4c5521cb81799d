import { DEALS } from '@/engine/freecell/deals';
import { FREECELL } from '@/engine/freecell/rules';
import { solve } from '@/engine/freecell/solver';

// Plays all deals of src/engine/freecell/deals.ts, and names those that it doesn't win:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/freecell/deals.ts').findUnwon());

export const findUnwon = () => Array.from({ length: DEALS }, (_, deal) => deal).filter((deal) => !solve(FREECELL.deal(deal), 4000));
