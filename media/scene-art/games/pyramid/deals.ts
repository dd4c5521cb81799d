import { PYRAMID } from '@/engine/games/pyramid/rules';
import { solve } from '@/engine/games/pyramid/solver';

// Opens chambers until it has 300, for src/engine/games/pyramid/deals.ts, those that need the stock least first:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/pyramid/deals.ts').findWon());
// And 150 where two make fourteen, from FOURTEEN on:
//     findWon(200_000, 150)

export function findWon(from = 0, many = 300) {
  const won: { deal: number; stock: number }[] = [];
  for (let deal = 0; won.length < many; deal++) {
    const way = solve(PYRAMID.deal(from + deal), 3000);
    if (way) won.push({ deal, stock: way.filter(({ stock }) => stock).length });
  }
  return won.sort((a, b) => a.stock - b.stock).map(({ deal }) => deal);
}
