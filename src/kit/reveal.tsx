import { BlurMask, Group, Paint, Path, Skia, type SkPath, type SkPathBuilder } from '@shopify/react-native-skia';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Gesture, type PanGesture } from 'react-native-gesture-handler';
import { Easing, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { type Grid, newGrid, sameGrid, wipeAt } from './wipe';

export type RevealOptions = {
  width: number;
  height: number;
  /** Radius of the wiped stroke. */
  brush: number;
  /** Columns of the grid that counts what is wiped. */
  cols?: number;
  /** Only what lies inside counts. */
  region?: SkPath;
  /** The share at which the rest of the cover fades away by itself. */
  threshold?: number;
  onProgress?: (revealed: number) => void;
  onComplete?: () => void;
  /** Called once for every brush radius that the finger has travelled. */
  onStroke?: (x: number, y: number) => void;
  enabled?: boolean;
};

export type RevealHandle = {
  path: SharedValue<SkPath>;
  /** 0 to 1: how far the rest of the cover has faded. */
  fade: SharedValue<number>;
  progress: SharedValue<number>;
  pointer: SharedValue<{ x: number; y: number; active: boolean }>;
  /** For the view that holds the canvas. */
  gesture: PanGesture;
  brush: number;
  reset(): void;
  finish(): void;
};

/** What the finger has done to the cover. It lives on the UI thread and changes in place. */
type Wiping = {
  grid: Grid;
  /** The path so far. */
  stroke: SkPathBuilder;
  wiped: number;
  done: boolean;
  /** The share that the screen knows. */
  told: number;
};

type Shared = Pick<RevealHandle, 'path' | 'fade' | 'progress' | 'pointer'> & {
  wiping: SharedValue<Wiping>;
  /** Where the stroke ends, and how far it went since `onStroke`. */
  tip: SharedValue<{ x: number; y: number; travel: number }>;
};

const FADE_MS = 650;

/** Lets a finger wipe away a cover, which `RevealLayer` draws. */
export function useReveal(options: RevealOptions): RevealHandle {
  const { brush, threshold = 0.96, enabled = true } = options;
  const grid = useGrid(options);
  const shared = useWiping(grid);
  const tell = useTell(options);

  const reset = useCallback(() => {
    tell.startAgain();
    shared.wiping.value = newWiping(grid);
    shared.path.value = Skia.Path.Make();
    shared.progress.value = 0;
    shared.fade.value = 0;
  }, [grid, shared, tell]);
  useEffect(reset, [reset]);

  const finish = useCallback(() => {
    shared.fade.value = withTiming(1, { duration: FADE_MS });
    shared.progress.value = 1;
    shared.wiping.modify((wiping) => {
      'worklet';
      wiping.done = true;
      return wiping;
    });
    tell.complete();
  }, [shared, tell]);

  const gesture = useMemo(() => wipingGesture(shared, brush, threshold, tell).enabled(enabled), [shared, brush, threshold, tell, enabled]);
  const { path, fade, progress, pointer } = shared;
  return { path, fade, progress, pointer, gesture, brush, reset, finish };
}

/** The same grid until it would count differently: a region made anew at each render must not bring back what was wiped. */
function useGrid({ width, height, cols = 36, region }: RevealOptions) {
  const grid = useMemo(() => newGrid(width, height, cols, region && ((x, y) => region.contains(x, y))), [width, height, cols, region]);
  const [held, setHeld] = useState(grid);
  if (grid === held || sameGrid(grid, held)) return held;
  setHeld(grid);
  return grid;
}

const newWiping = (grid: Grid): Wiping => ({
  grid: { ...grid, cells: [...grid.cells] },
  stroke: Skia.PathBuilder.Make(),
  wiped: 0,
  done: false,
  told: 0,
});

function useWiping(grid: Grid): Shared {
  const [first] = useState(() => ({ wiping: newWiping(grid), path: Skia.Path.Make() }));
  const wiping = useSharedValue(first.wiping);
  const path = useSharedValue(first.path);
  const fade = useSharedValue(0);
  const progress = useSharedValue(0);
  const pointer = useSharedValue({ x: 0, y: 0, active: false });
  const tip = useSharedValue({ x: 0, y: 0, travel: 0 });
  return useMemo(() => ({ wiping, path, fade, progress, pointer, tip }), [wiping, path, fade, progress, pointer, tip]);
}

type Tell = ReturnType<typeof useTell>;

/** Calls the screen's latest callbacks on the script thread, and tells it of the end only once. */
function useTell(options: RevealOptions) {
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });
  const [tell] = useState(() => {
    let complete = false;
    return {
      startAgain() {
        complete = false;
      },
      progress(revealed: number) {
        if (!complete) latest.current.onProgress?.(revealed);
      },
      stroke(x: number, y: number) {
        latest.current.onStroke?.(x, y);
      },
      complete() {
        if (complete) return;
        complete = true;
        latest.current.onProgress?.(1);
        latest.current.onComplete?.();
      },
    };
  });
  return tell;
}

function wipingGesture({ wiping, path, fade, progress, pointer, tip }: Shared, brush: number, threshold: number, tell: Tell) {
  const { progress: tellProgress, stroke: tellStroke, complete: tellComplete } = tell;

  const mark = (x: number, y: number) => {
    'worklet';
    const state = wiping.value;
    const wiped = wipeAt(state.grid, x, y, brush);
    if (state.done || !wiped) return;
    state.wiped += wiped;
    const share = state.wiped / state.grid.total;
    if (share >= threshold) {
      state.done = true;
      progress.value = 1;
      fade.value = withTiming(1, { duration: FADE_MS, easing: Easing.out(Easing.quad) });
      scheduleOnRN(tellComplete);
      return;
    }
    progress.value = share;
    if (share - state.told < 0.01) return;
    state.told = share;
    scheduleOnRN(tellProgress, share);
  };

  return Gesture.Pan()
    .minDistance(0)
    .maxPointers(1)
    .onBegin(({ x, y }) => {
      const { done, stroke } = wiping.value;
      tip.value = { ...tip.value, x, y };
      pointer.value = { x, y, active: true };
      if (done) return;
      path.value = stroke
        .moveTo(x, y)
        .lineTo(x + 0.1, y)
        .build(); // the short line makes a tap leave a dot
      mark(x, y);
    })
    .onUpdate(({ x, y }) => {
      const { done, stroke } = wiping.value;
      if (done) {
        pointer.value = { x, y, active: true };
        return;
      }
      const from = tip.value;
      const distance = Math.hypot(x - from.x, y - from.y);
      const steps = Math.ceil(distance / (0.4 * brush));
      for (let step = 1; step <= steps; step++) mark(from.x + ((x - from.x) * step) / steps, from.y + ((y - from.y) * step) / steps);
      if (distance < 0.5) return; // small movements add up until they are worth a line
      path.value = stroke.lineTo(x, y).build();
      pointer.value = { x, y, active: true };
      const travel = from.travel + distance;
      tip.value = { x, y, travel: travel > brush ? 0 : travel };
      if (travel > brush) scheduleOnRN(tellStroke, x, y);
    })
    .onFinalize(() => {
      pointer.value = { ...pointer.value, active: false };
    });
}

export type RevealLayerProps = {
  reveal: RevealHandle;
  /** The cover. */
  children: ReactNode;
  /** Blur of the wiped edge. */
  softness?: number;
};

/** A cover on a canvas, without what has been wiped away. */
export function RevealLayer({ reveal: { path, fade, brush }, children, softness = 5 }: RevealLayerProps) {
  const opacity = useDerivedValue(() => 1 - fade.value);
  return (
    <Group layer={<Paint opacity={opacity} />}>
      {children}
      <Path path={path} style="stroke" strokeWidth={2 * brush} strokeCap="round" strokeJoin="round" color="black" blendMode="dstOut">
        {softness > 0 && <BlurMask blur={softness} style="normal" />}
      </Path>
    </Group>
  );
}
