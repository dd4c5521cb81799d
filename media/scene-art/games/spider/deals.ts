import { dealIn, SPIDER } from '@/engine/games/spider/rules';
import { solve } from '@/engine/games/spider/solver';

// Plays deals of one or two suits for src/engine/games/spider/deals.ts, and names those that it wins. Two suits take half a second each.
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/spider/deals.ts').findWon(2, 0, 400));

export const findWon = (suits: 1 | 2, from: number, to: number) =>
  Array.from({ length: to - from }, (_, n) => from + n).filter((deal) => solve(SPIDER.deal(dealIn(suits, deal)), 5000));
