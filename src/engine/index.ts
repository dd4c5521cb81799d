import { create } from 'zustand';
import { canvasReady } from '@/platform/canvas';
import type { GameEngine, HostSettings } from '@/platform/engine.types';
import { obeyReset, readHost } from './inbox';

export type OpenGame = {
  /** Another one each time that a game opens. */
  visit: number;
  /** Its engine name, such as "bubble_wrap". */
  name: string;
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

/** The code of our one game, fetched when the engine starts so that the first game opens at once. */
export const loadPond = () => canvasReady().then(() => import('./pond/Pond'));

/** Our own small engine. It answers to the name of every game, with one calm toy in that game's colours. */
export const ownEngine: GameEngine = {
  start() {
    loadPond().catch(() => {}); // the first game tries again, and tells
  },
  open(name, top = 0, bottom = 0, dark = false, inbox = '') {
    if (!name) return useOwnEngine.setState({ game: undefined });
    obeyReset(inbox);
    useOwnEngine.setState({ game: { visit: ++visits, name, top, bottom, dark, inbox, host: readHost(inbox) } });
  },
  background: (paused) => useOwnEngine.setState({ paused }),
};
