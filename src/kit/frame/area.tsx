import { createContext, type ReactNode, useCallback, useContext, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, View } from 'react-native';
import { create } from 'zustand';
import type { CatalogEntry } from '@/catalog/types';

export type PlayArea = { width: number; height: number };

const UNMEASURED: PlayArea = { width: 0, height: 0 };

/** The size that a mini-app may draw in; 0 by 0 until it is measured. */
export const AreaContext = createContext<PlayArea>(UNMEASURED);
/** Takes the size of a frame's body to the `AreaProvider` around it. */
export const ReportAreaContext = createContext<((area: PlayArea) => void) | undefined>(undefined);

export const useArea = () => useContext(AreaContext);

/** Keeps the held area while the new one is the same to half a pixel, so that a wobble of the layout redraws nothing. */
export const steady = (held: PlayArea, next: PlayArea): PlayArea =>
  Math.abs(held.width - next.width) > 0.5 || Math.abs(held.height - next.height) > 0.5 ? next : held;

export function sizeOf({ nativeEvent }: LayoutChangeEvent): PlayArea {
  const { width, height } = nativeEvent.layout;
  return { width, height };
}

/** How long a screen may take to report its size; one without a frame never does. */
const SILENT_MS = 500;

type Measured = { area: PlayArea; ready: boolean };

/** Once ready it stays so: a keyboard that leaves no room must not throw away what the user wrote. */
const measured = (held: Measured, area: PlayArea): Measured => ({ area, ready: held.ready || (area.width > 0 && area.height > 0) });

/** Mounts a mini-app unseen to measure the room it has, then afresh and visible, so that no canvas starts at a wrong size. */
export function AreaProvider({ children }: { children: ReactNode }) {
  const [{ area, ready }, setMeasured] = useState({ area: UNMEASURED, ready: false });
  const fallback = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(fallback.current), []);

  const report = useCallback(
    (next: PlayArea) =>
      setMeasured((held) => {
        const area = steady(held.area, next);
        return area === held.area ? held : measured(held, area);
      }),
    [],
  );

  const takeOwnSize = (event: LayoutChangeEvent) => {
    if (ready) return;
    const area = sizeOf(event);
    clearTimeout(fallback.current);
    fallback.current = setTimeout(() => setMeasured((held) => (held.ready ? held : measured(held, area))), SILENT_MS);
  };

  return (
    <ReportAreaContext.Provider value={report}>
      <AreaContext.Provider value={area}>
        <View
          key={ready ? 'app' : 'probe'}
          // A tap on what cannot be seen yet would be lost with it.
          style={{ flex: 1, opacity: ready ? 1 : 0, pointerEvents: ready ? 'auto' : 'none' }}
          onLayout={takeOwnSize}
        >
          {children}
        </View>
      </AreaContext.Provider>
    </ReportAreaContext.Provider>
  );
}

/** The mini-app being played. */
export const MiniAppContext = createContext<CatalogEntry | undefined>(undefined);

export type FrameGround = {
  color: string;
  gradient?: readonly string[];
  /** Of the phone's signs on it. */
  ink: 'light' | 'dark';
};

/** Remembers the background of the newest frame, for what stays when the mini-app has been taken down. */
export const GroundContext = createContext<{ current?: FrameGround } | undefined>(undefined);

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
