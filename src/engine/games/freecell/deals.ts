import { hashSeed } from '@/kit/numbers/random';

/** All deals from 0 up to this one have been won by `media/scene-art/games/freecell/deals.ts`, but for those in `UNWON`. */
export const DEALS = 2000;
export const UNWON = new Set([
  4, 162, 354, 358, 428, 562, 629, 688, 697, 736, 827, 871, 1026, 1030, 1042, 1267, 1330, 1369, 1386, 1555, 1599, 1685, 1709, 1756, 1920,
  1959,
]);

const won = (deal: number): number => (UNWON.has(deal % DEALS) ? won(deal + 1) : deal % DEALS);

/** The deal of a day is the same for everybody. */
export const dealOf = (day: string) => won(hashSeed(`freecell:${day}`));

/** The nth deal of a day, the first one being 0. */
export function nthDealOf(day: string, n: number) {
  let deal = dealOf(day);
  for (let after = 0; after < n; after++) deal = won(deal + 1);
  return deal;
}
