/*
 * Keeps the stored state, counts repetitions and runs the animated scene. A tap and, with
 * automatic counting, the end of a breath both lead to `count`, which saves, sounds and adds a
 * ripple. `count` uses `change`, which is assigned only further down, so it may not be called
 * during the render itself.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useMemo, useState } from 'react';
import { haptics, playNote, useAmbient, useArea, usePersistentState, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { isAmount, nameIn, within } from '@/kit/memory/likeness';
import { useFlow } from '../scenes/flow';
import { drawMantra, freeCue, lookOf, paintCue } from './art';
import { DRONES, type Drone, inkOf, type MantraSpec, mantraOf, PACES, type Pace } from './mantras';
import { addRipple, layoutOf, type MantraScene, newScene, stepScene } from './sim';
import { freeWords, paintWords } from './words';

type MantraState = {
  v: 1;
  /** Of `MANTRAS`, or `CUSTOM`. */
  mantra: string;
  custom: string;
  pace: Pace;
  /** 0 is an open count. */
  goal: number;
  auto: boolean;
  drone: Drone;
  meaning: boolean;
  /**
   * Runs towards the goal. Choosing another mantra does not reset it.
   */
  count: number;
  /** How often each mantra was ever repeated. */
  totals: Record<string, number>;
};

const FIRST: MantraState = {
  v: 1,
  mantra: 'om',
  custom: '',
  pace: 'medium',
  goal: 108,
  auto: false,
  drone: 'none',
  meaning: true,
  count: 0,
  totals: {},
};

const USABLE = {
  pace: nameIn(PACES),
  goal: within(0, 1e4),
  drone: nameIn(DRONES),
  totals: isAmount,
};

export const useMantraState = () => usePersistentState('mantra-repeat', FIRST, USABLE);

/** Of the chimes, one for each repetition. */
const MELODY = [0, 2, 4, 1, 3, 5, 2, 0];
const SOUNDS = [...[0, 1, 2, 3, 4, 5].map((n) => `chime-${n}`), 'bowl-1'];

/** The words that come and go with the breath, and how often they were said. */
export function useMantra() {
  const [{ mantra: id, custom, auto, drone }, save, ready] = useMantraState();
  // `customMantra` builds a new object on each call. Without the memo, own words would be painted
  // again at every render.
  const mantra = useMemo(() => mantraOf(id, custom), [id, custom]);
  const [reached, setReached] = useState(false);
  const area = useArea();

  const count = (x: number, y: number) => {
    if (!ready) return;
    // Both are filled from the newest state inside the updater, and the lines after `save` rely on
    // its having run by then.
    let [n, goal] = [0, 0];
    save((now) => {
      [n, goal] = [now.count + 1, now.goal];
      return { ...now, count: n, totals: { ...now.totals, [now.mantra]: (now.totals[now.mantra] ?? 0) + 1 } };
    });
    // The first repetition plays `MELODY[1]`, the eighth `MELODY[0]`. The rate goes round in
    // fives, from 0.98 to 1.02.
    playNote('chime', MELODY[n % MELODY.length], { volume: 0.35, rate: 0.98 + 0.01 * (n % 5) });
    haptics.soft();
    change(addRipple, x, y);
    // With a goal of 108 the bell sounds at 108, 216 and so on. An open count has to leave first:
    // n % 0 is NaN, which is not above 0 and would ring each time.
    if (goal === 0 || n % goal > 0) return;
    playNote('bowl', 1, { volume: 0.8 });
    setReached(true);
  };
  const countOnOrb = () => {
    const { cx, cy } = layoutOf(area);
    count(cx, cy);
  };
  const { change, picture } = useMantraScene(mantra, () => auto && !reached && countOnOrb());

  useSounds(SOUNDS);
  useAmbient(area.width > 0 ? (DRONES[drone]?.loop ?? null) : null, 0.3);
  return { mantra, picture: ready ? picture : undefined, count, countOnOrb, reached, keepGoing: () => setReached(false) };
}

function useMantraScene({ parts, palette }: MantraSpec, onBreath: () => void) {
  const [{ pace }] = useMantraState();
  const { inhale, exhale } = PACES[pace] ?? PACES.medium;
  const cycle = inhale + exhale;
  const breaths = useFlow(1 / cycle);
  const look = useMemo(() => lookOf(palette), [palette]);
  // The callback changes only with the parts or the palette, so a new pace does not paint the
  // words again.
  const words = useArt(
    useCallback((area: PlayArea) => paintWords(area, parts, inkOf(palette.glow)), [parts, palette]),
    freeWords,
  );
  const cue = useArt(paintCue, freeCue);

  const step = useCallback(
    (scene: MantraScene, dt: number) => {
      'worklet';
      stepScene(scene, dt, breaths.value);
    },
    [breaths],
  );
  const draw = useCallback(
    (canvas: SkCanvas, scene: MantraScene, area: PlayArea) => {
      'worklet';
      // The in-breath's share of the whole: 4 / 10 = 0.4 at the steady pace.
      drawMantra(canvas, scene, area, inhale / cycle, look, words, cue);
    },
    [inhale, cycle, look, words, cue],
  );
  return useScene(newScene, step, draw, { onEvent: onBreath });
}
