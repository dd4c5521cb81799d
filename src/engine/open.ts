import { create } from 'zustand';
import type { HostSettings } from '@/platform/engine.types';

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

/** What the engine's view shows. */
export const useOwnEngine = create<{ game?: OpenGame; paused: boolean }>(() => ({ paused: false }));
