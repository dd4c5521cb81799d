import { type SkCanvas, Skia, type SkPicture } from '@shopify/react-native-skia';
import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { PixelRatio } from 'react-native';
import { type SharedValue, startMapper, stopMapper, useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { type PlayArea, useArea } from '../frame/area';

export type LoopOptions = {
  paused?: boolean;
  /** In seconds, 0.05 if not given: after a stall a scene goes on from where it was and does not jump. */
  longestStep?: number;
};

/** Moves a world on by `dt` seconds, in place. A worklet. */
export type Step<World> = (world: World, dt: number, area: PlayArea) => void;
/** Draws a world. A worklet that keeps its paints and paths outside, made once: in `art`, or in its module. */
export type Draw<World, Art = undefined> = (canvas: SkCanvas, world: World, area: PlayArea, art: Art) => void;
/** What happens in a world, if it notes it in a list `events`. */
export type EventOf<World> = World extends { events: (infer Event)[] } ? Event : never;

export type SceneOptions<World, Art> = LoopOptions & {
  /** From `useArt`. The scene stands still and empty until it is painted. */
  art?: Art;
  /** Gets each event of the world on the script thread, for sounds, counts and saves: always the newest function, and none after the end. */
  onEvent?: (event: EventOf<World>) => void;
};

/**
 * A world that moves, and the picture of it for a canvas:
 *
 *     const art = useArt(paintPond, freePond);
 *     const { world, change, picture } = useScene(newPond, stepPond, drawPond, { art, onEvent: answer });
 *     return <Backdrop><Picture picture={picture} /></Backdrop>;
 *
 * The world lives on the UI thread; only `make` runs on the script thread, once. From there a worklet of yours changes it in place:
 * `change(throwStone, x, y)` calls `throwStone(pond, x, y)`, and also redraws a paused scene. `useTouches` gives it the fingers.
 * `step` and `draw` are best functions of a module: new ones at each render start the loop anew.
 */
export function useScene<World extends object, Art = undefined>(
  make: (area: PlayArea) => World,
  step: Step<World>,
  draw: Draw<World, Art>,
  options: SceneOptions<World, Art> = {},
) {
  const { art, onEvent, paused, longestStep } = options;
  const area = useArea();
  const [first] = useState(() => make(area));
  const world = useSharedValue(first);
  const tell = useNewest(onEvent);
  const move = useCallback(
    (dt: number) => {
      'worklet';
      const now = world.value as World & { events?: EventOf<World>[] };
      step(now, dt, area);
      if (now.events?.length) {
        scheduleOnRN(tell, now.events);
        now.events = [];
      }
      world.modify(); // the same object, so the picture has to be told
    },
    [world, step, area, tell],
  );
  const waiting = 'art' in options && art === undefined;
  const unmeasured = area.width <= 0 || area.height <= 0;
  useFrames(move, { paused: paused || waiting || unmeasured, longestStep });

  const paint = useCallback(
    (canvas: SkCanvas, now: World, size: PlayArea) => {
      'worklet';
      if (!waiting) draw(canvas, now, size, art as Art);
    },
    [draw, art, waiting],
  );
  const change = useCallback(
    <Rest extends unknown[]>(how: (world: World, ...rest: Rest) => void, ...rest: Rest) =>
      world.modify((now) => {
        'worklet';
        how(now, ...rest);
        return now;
      }),
    [world],
  );
  return { world, change, picture: usePicture(world, paint) };
}

/** Hands events to the newest listener, and to nobody once the screen has closed. */
function useNewest<Event>(listener?: (event: Event) => void) {
  const newest = useRef(listener);
  useEffect(() => {
    newest.current = listener;
  });
  useEffect(
    () => () => {
      newest.current = undefined;
    },
    [],
  );
  return useCallback((events: Event[]) => {
    for (const event of events) newest.current?.(event);
  }, []);
}

/**
 * What a scene paints once for its size, or loads: undefined until it is there, which is after the first frame, so that the screen
 * opens at once. `free` is a worklet; it runs after the last frame that drew the art. Both are best functions of a module.
 */
export function useArt<Art extends object>(
  paint: (area: PlayArea, pixelRatio: number) => Art | Promise<Art>,
  free: (art: Art) => void,
): Art | undefined {
  const area = useArea();
  const [painted, setPainted] = useState<{ art: Art; area: PlayArea; paint: unknown }>();
  useEffect(() => {
    if (area.width <= 0 || area.height <= 0) return;
    let wanted = true;
    let painting: Promise<Art> | undefined;
    const afterFrame = requestAnimationFrame(() => {
      painting = (async () => paint(area, PixelRatio.get()))();
      painting.then(
        (art) => wanted && setPainted({ art, area, paint }),
        (error) =>
          setPainted(() => {
            throw error; // the screen's boundary offers to try again
          }),
      );
    });
    return () => {
      wanted = false;
      cancelAnimationFrame(afterFrame);
      painting?.then((art) => scheduleOnUI(free, art)).catch(() => {});
    };
  }, [area, paint, free]);
  return painted?.area === area && painted.paint === paint ? painted.art : undefined;
}

/** Seconds that pass while the screen can be seen: all that a scene needs which follows from the time alone. */
export function useSeconds(options?: LoopOptions) {
  const seconds = useSharedValue(0);
  const move = useCallback(
    (dt: number) => {
      'worklet';
      seconds.value += dt;
    },
    [seconds],
  );
  useFrames(move, options);
  return seconds;
}

/** Records a picture of a value at each of its changes: of `useSeconds`, or one more layer of a scene's world. */
export function usePicture<Value>(value: SharedValue<Value>, draw: (canvas: SkCanvas, value: Value, area: PlayArea) => void) {
  const area = useArea();
  const [empty] = useState(emptyPicture);
  const picture = useSharedValue(empty);
  const last = useSharedValue<Last<SkPicture>>({});
  useEffect(() => {
    const recording = startMapper(
      () => {
        'worklet';
        const recorder = Skia.PictureRecorder();
        draw(recorder.beginRecording(), value.value, area);
        const next = recorder.finishRecordingAsPicture();
        recorder.dispose();
        replace(picture, next, last.value);
      },
      [value],
      [picture as SharedValue<unknown>], // so that the canvas draws it in the same frame
    );
    return () => stopMapper(recording);
  }, [value, draw, area, picture, last]);
  return picture;
}

export type Last<Drawn> = { drawn?: Drawn };

/**
 * Shows the next picture or image and frees the one before the last: the garbage collector is slow to see how large they are.
 * The last one may still be in React's hands, on the other thread.
 */
export function replace<Drawn extends { dispose(): void }>(shown: SharedValue<Drawn>, next: Drawn, last: Last<Drawn>) {
  'worklet';
  last.drawn?.dispose();
  last.drawn = shown.value;
  shown.value = next;
}

/** Calls a worklet with the seconds since the last frame, as long as the screen can be seen. */
export function useFrames(onFrame: (dt: number) => void, { paused = false, longestStep = 0.05 }: LoopOptions = {}) {
  const focused = useIsFocused();
  const foreground = useSyncExternalStore(onForegroundChange, isForeground);
  const running = focused && foreground && !paused;
  // Reanimated forgets when the last frame was as soon as it gets another function.
  const last = useSharedValue(0);
  const frame = useCallback(
    ({ timestamp }: { timestamp: number }) => {
      'worklet';
      onFrame(stepTo(timestamp, last.value, longestStep));
      last.value = timestamp;
    },
    [onFrame, last, longestStep],
  );
  const loop = useFrameCallback(frame, false);
  useEffect(() => {
    last.value = 0;
    loop.setActive(running);
  }, [loop, running, last]);
}

/** The step in seconds between two frames in milliseconds; 0 is none. Never nothing, so that no scene divides by zero. */
export function stepTo(timestamp: number, last: number, longest: number) {
  'worklet';
  return last ? Math.min(Math.max((timestamp - last) / 1000, 0.001), longest) : 0.016;
}

function emptyPicture() {
  const recorder = Skia.PictureRecorder();
  recorder.beginRecording();
  const picture = recorder.finishRecordingAsPicture();
  recorder.dispose();
  return picture;
}
