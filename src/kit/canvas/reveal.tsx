import { Group, Image, Paint, type SkImage, Skia, type SkPath, type SkPathBuilder } from '@shopify/react-native-skia';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Gesture, type PanGesture } from 'react-native-gesture-handler';
import { Easing, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { type Last, replace } from './scene';
import { growStroke, newStroke, type SoftStroke } from './softStroke';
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
  /** The finger's way. */
  path: SharedValue<SkPath>;
  /** What the brush has wiped: one pixel a point, with a margin around the play area for strokes at its edge. */
  stroke: SharedValue<SkImage>;
  margin: number;
  /** Blur of its edge. */
  softness: SharedValue<number>;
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
  /** How many cells are wiped, and the share of them that the screen knows. */
  wiped: number;
  told: number;
  path: SkPathBuilder;
  lastPath: Last<SkPath>;
  stroke: SoftStroke;
  lastStroke: Last<SkImage>;
};

type Shared = Pick<RevealHandle, 'path' | 'stroke' | 'softness' | 'fade' | 'progress' | 'pointer'> & {
  wiping: SharedValue<Wiping>;
  done: SharedValue<boolean>;
  /** Where the stroke ends, and how far it went since `onStroke`. */
  tip: SharedValue<{ x: number; y: number; travel: number }>;
};

const FADE_MS = 650;

/** Lets a finger wipe away a cover, which `RevealLayer` draws. */
export function useReveal(options: RevealOptions): RevealHandle {
  const { brush, threshold = 0.96, enabled = true } = options;
  const grid = useGrid(options);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another brush goes on wiping the same cover
  const margin = useMemo(() => brush, [grid]);
  const shared = useShared(grid, margin);
  const tell = useTell(options);

  const reset = useCallback(() => {
    const wiping = newWiping(grid, margin);
    tell.startAgain();
    shared.wiping.value = wiping;
    shared.path.value = Skia.Path.Make();
    shared.stroke.value = wiping.stroke.soft.makeImageSnapshot();
    shared.done.value = false;
    shared.progress.value = 0;
    shared.fade.value = 0;
  }, [grid, margin, shared, tell]);
  useEffect(reset, [reset]);

  const finish = useCallback(() => {
    shared.fade.value = withTiming(1, { duration: FADE_MS });
    shared.progress.value = 1;
    shared.done.value = true;
    tell.complete();
  }, [shared, tell]);

  const gesture = useMemo(
    () => wipingGesture(shared, brush, margin, threshold, tell).enabled(enabled),
    [shared, brush, margin, threshold, tell, enabled],
  );
  const { path, stroke, softness, fade, progress, pointer } = shared;
  return { path, stroke, margin, softness, fade, progress, pointer, gesture, brush, reset, finish };
}

/** The same grid until it would count differently: a region made anew at each render must not bring back what was wiped. */
function useGrid({ width, height, cols = 36, region }: RevealOptions) {
  const grid = useMemo(() => newGrid(width, height, cols, region && ((x, y) => region.contains(x, y))), [width, height, cols, region]);
  const [held, setHeld] = useState(grid);
  if (grid === held || sameGrid(grid, held)) return held;
  setHeld(grid);
  return grid;
}

const newWiping = (grid: Grid, margin: number): Wiping => ({
  grid: { ...grid, cells: [...grid.cells] },
  wiped: 0,
  told: 0,
  path: Skia.PathBuilder.Make(),
  lastPath: {},
  stroke: newStroke(grid.cols * grid.cell + 2 * margin, grid.rows * grid.cell + 2 * margin),
  lastStroke: {},
});

function useShared(grid: Grid, margin: number): Shared {
  const [first] = useState(() => {
    const wiping = newWiping(grid, margin);
    return { wiping, path: Skia.Path.Make(), stroke: wiping.stroke.soft.makeImageSnapshot() };
  });
  const wiping = useSharedValue(first.wiping);
  const path = useSharedValue(first.path);
  const stroke = useSharedValue(first.stroke);
  const softness = useSharedValue(5);
  const done = useSharedValue(false);
  const fade = useSharedValue(0);
  const progress = useSharedValue(0);
  const pointer = useSharedValue({ x: 0, y: 0, active: false });
  const tip = useSharedValue({ x: 0, y: 0, travel: 0 });
  // biome-ignore lint/correctness/useExhaustiveDependencies: shared values stay the same ones
  return useMemo(() => ({ wiping, path, stroke, softness, done, fade, progress, pointer, tip }), []);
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

function wipingGesture(
  { wiping, path, stroke, softness, done, fade, progress, pointer, tip }: Shared,
  brush: number,
  margin: number,
  threshold: number,
  tell: Tell,
) {
  const { progress: tellProgress, stroke: tellStroke, complete: tellComplete } = tell;

  const draw = (from: { x: number; y: number }, x: number, y: number) => {
    'worklet';
    const state = wiping.value;
    replace(path, state.path.lineTo(x, y).build(), state.lastPath);
    growStroke(state.stroke, from.x + margin, from.y + margin, x + margin, y + margin, brush, softness.value);
    replace(stroke, state.stroke.soft.makeImageSnapshot(), state.lastStroke);
  };

  const mark = (x: number, y: number) => {
    'worklet';
    if (done.value) return;
    const state = wiping.value;
    const wiped = wipeAt(state.grid, x, y, brush);
    if (!wiped) return;
    state.wiped += wiped;
    const share = state.wiped / state.grid.total;
    if (share >= threshold) {
      done.value = true;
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
      tip.value = { ...tip.value, x, y };
      pointer.value = { x, y, active: true };
      if (done.value) return;
      wiping.value.path.moveTo(x, y);
      draw({ x, y }, x + 0.1, y); // so that a tap leaves a dot
      mark(x, y);
    })
    .onUpdate(({ x, y }) => {
      if (done.value) {
        pointer.value = { x, y, active: true };
        return;
      }
      const from = tip.value;
      const distance = Math.hypot(x - from.x, y - from.y);
      const steps = Math.ceil(distance / (0.4 * brush));
      for (let step = 1; step <= steps; step++) mark(from.x + ((x - from.x) * step) / steps, from.y + ((y - from.y) * step) / steps);
      if (distance < 0.5) return; // small movements add up until they are worth a line
      draw(from, x, y);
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
export function RevealLayer({ reveal: { stroke, fade, margin, ...reveal }, children, softness = 5 }: RevealLayerProps) {
  useEffect(() => {
    reveal.softness.value = softness;
  }, [reveal.softness, softness]);
  const opacity = useDerivedValue(() => 1 - fade.value);
  const rect = useDerivedValue(() => Skia.XYWHRect(-margin, -margin, stroke.value.width(), stroke.value.height()));
  return (
    <Group layer={<Paint opacity={opacity} />}>
      {children}
      <Image image={stroke} rect={rect} fit="fill" blendMode="dstOut" />
    </Group>
  );
}
