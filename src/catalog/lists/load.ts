import type { CatalogEntry } from '../types';

/** A game's screen, made from its id when it is first opened. */
export const game =
  (id: string): CatalogEntry['load'] =>
  () =>
    import('@/mini-apps/games').then((games) => games.gameScreen(id));
