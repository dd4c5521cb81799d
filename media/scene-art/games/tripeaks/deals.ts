import { STOCK, TRIPEAKS } from '@/engine/games/tripeaks/rules';
import { solve } from '@/engine/games/tripeaks/solver';

// Plays deals until 300 are won, for src/engine/games/tripeaks/deals.ts, those that ask for the stock least first:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/tripeaks/deals.ts').findWon());

const MANY = 300;

export function findWon() {
  const won: { deal: number; stock: number }[] = [];
  for (let deal = 0; won.length < MANY; deal++) {
    const way = solve(TRIPEAKS.deal(deal), 4000);
    const stock = way?.filter(([from]) => from === STOCK).length ?? 23;
    if (stock < 21) won.push({ deal, stock });
  }
  return won.sort((a, b) => a.stock - b.stock).map(({ deal }) => deal);
}
