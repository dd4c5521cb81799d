import type { ListedEntry } from '../types';

/** A game's screen, made from its id when it is first opened. */
export const game =
  (id: string): ListedEntry['load'] =>
  () =>
    import('@/mini-apps/games').then((games) => games.gameScreen(id));

/** The screen of a mini-app that is still to be built. */
export const coming: ListedEntry['load'] = () => import('@/mini-apps/coming');
