import { createContext, type ReactNode, useContext } from 'react';
import { create } from 'zustand';
import type { CatalogEntry } from '@/catalog/types';

export type PlayArea = { width: number; height: number };

/** The size that a mini-app may draw in; 0 by 0 until it is measured. */
export const AreaContext = createContext<PlayArea>({ width: 0, height: 0 });
/** Takes the size of a frame's body to the `AreaProvider` around it. */
export const ReportAreaContext = createContext<((area: PlayArea) => void) | undefined>(undefined);

export const useArea = () => useContext(AreaContext);

export function AreaProvider({ children }: { children: ReactNode }) {
  return children;
}

/** The mini-app being played. */
export const MiniAppContext = createContext<CatalogEntry | undefined>(undefined);

export function useMiniApp() {
  const entry = useContext(MiniAppContext);
  if (!entry) throw new Error('useMiniApp must be used inside /play/[id]');
  return entry;
}

export type GodotStatus = { state: 'idle' | 'loading' | 'ready' | 'error'; attempt: number; retry(): void };

/** Where the open engine game stands. */
export const useGodotStatus = create<GodotStatus>((set) => ({
  state: 'idle',
  attempt: 0,
  retry: () => set((s) => ({ attempt: s.attempt + 1, state: 'loading' })),
}));
