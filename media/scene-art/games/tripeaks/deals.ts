import { CARDS, isWon, STOCK, TRIPEAKS, tapped } from '@/engine/games/tripeaks/rules';
import { solve } from '@/engine/games/tripeaks/solver';
import type { Piles } from '@/engine/shared/cards/patience';
import { pick, rng } from '@/kit/numbers/random';

// Plays deals until 300 are won, for src/engine/games/tripeaks/deals.ts. First come those that one wins without a thought:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/tripeaks/deals.ts').findWon());

const MANY = 300;
const TRIES = 60;

/** How often somebody comes up there who takes any card that fits. */
function luckOf(deal: number) {
  const random = rng(deal);
  let won = 0;
  for (let n = 0; n < TRIES; n++) {
    let piles: Piles | undefined = TRIPEAKS.deal(deal);
    while (piles && !isWon(piles)) {
      const now: Piles = piles;
      const fitting = now.flatMap((_, pile) => {
        const move = pile < CARDS ? tapped(now, pile) : undefined;
        return move ? [move] : [];
      });
      const move = fitting.length ? pick(random, fitting) : tapped(now, STOCK);
      piles = move && TRIPEAKS.play(now, move)?.at(-1);
    }
    if (piles) won++;
  }
  return won;
}

export function findWon() {
  const won: { deal: number; luck: number }[] = [];
  for (let deal = 0; won.length < MANY; deal++) {
    const way = solve(TRIPEAKS.deal(deal), 4000);
    const stock = way?.filter(([from]) => from === STOCK).length ?? 23;
    if (stock < 21) won.push({ deal, luck: luckOf(deal) });
  }
  return won.sort((a, b) => b.luck - a.luck).map(({ deal }) => deal);
}
