import { create } from 'zustand';
import type { GameEngine, HostSettings } from '@/platform/engine.types';
import { loadGame } from './games';
import { obeyReset, readHost } from './inbox';

export type OpenGame = {
  /** Another one each time that a game opens. */
  visit: number;
  /** Its engine name, such as "bubble_wrap". */
  name: string;
  /** Its id in the catalog, such as "bubble-wrap". */
  id: string;
  /** Shares of the window's height to keep clear. */
  top: number;
  bottom: number;
  dark: boolean;
  inbox: string;
  host: HostSettings;
};

let visits = 0;

/** What the engine's view shows. */
export const useOwnEngine = create<{ game?: OpenGame; paused: boolean }>(() => ({ paused: false }));

/** Our own engine: it answers to the name of every game, and shows its own toy for those that are still to be made. */
export const ownEngine: GameEngine = {
  start() {
    loadGame('').catch(() => {}); // the first game tries again, and tells
  },
  open(name, top = 0, bottom = 0, dark = false, inbox = '') {
    if (!name) return useOwnEngine.setState({ game: undefined });
    obeyReset(inbox);
    const id = name.replaceAll('_', '-');
    useOwnEngine.setState({ game: { visit: ++visits, name, id, top, bottom, dark, inbox, host: readHost(inbox) } });
  },
  background: (paused) => useOwnEngine.setState({ paused }),
};
