import { KLONDIKE } from '@/engine/games/klondike/rules';
import { solve } from '@/engine/games/klondike/solver';

// Plays deals until 360 are won, for src/engine/games/klondike/deals.ts, the gentlest first:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/klondike/deals.ts').findWon());

const MANY = 360;

export function findWon() {
  const won: { deal: number; taps: number }[] = [];
  for (let deal = 0; won.length < MANY; deal++) {
    const way = solve(KLONDIKE.deal(deal), 1000);
    if (way) won.push({ deal, taps: way.reduce((sum, { turns }) => sum + turns + 1, 0) });
  }
  return won.sort((a, b) => a.taps - b.taps).map(({ deal }) => deal);
}
