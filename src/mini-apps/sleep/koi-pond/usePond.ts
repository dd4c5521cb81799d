import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { haptics, playSound, useArea, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useHeadroom } from '@/kit/frame/insets';
import { useTimers } from '@/kit/time/timers';
import { LONGEST_STEP, type SceneEventQueue } from '../scene-kit/state';
import { drawPond, freePond, paintPond } from './art';
import { type Mode, TIMES } from './data';
import {
  EV_EAT,
  EV_FEED,
  EV_GROW,
  EV_SCATTER,
  EV_TAP,
  makePond,
  measure,
  type PondState,
  ROSTER,
  refillPond,
  step,
  touchDown,
  touchMove,
  touchUp,
  withBite,
} from './sim';
import { useSaved } from './useSaved';

const newPond = ({ width, height }: PlayArea) => makePond(width, height);

type Choices = Pick<PondState, 'mode' | 'night' | 'showPetals'>;

function choose(st: PondState, choices: Choices) {
  'worklet';
  Object.assign(st, choices);
}

/** The living pond: its picture, the finger on it, and what it tells. */
export function usePond(mode: Mode['id']) {
  const [{ theme, count, petals, eaten }, , ready] = useSaved();
  const { width, height } = useArea();
  const { hint, grown, answer } = useAnswers();
  const above = useHeadroom();
  const paint = useCallback((area: PlayArea) => paintPond(area, above), [above]);
  const art = useArt(paint, freePond);
  const { world, change, picture } = useScene(newPond, step, drawPond, { art, onEvent: answer, longestStep: LONGEST_STEP });

  const bites = useRef(eaten);
  useEffect(() => {
    bites.current = eaten;
  });
  useEffect(() => {
    if (ready) change(refillPond, measure(width, height), count, bites.current, Math.floor(Math.random() * 1e9));
  }, [change, ready, count, width, height]);

  useEffect(() => {
    const night = TIMES.findIndex(({ value }) => value === theme) as PondState['night'];
    change(choose, { mode: mode === 'feed' ? 1 : 0, night, showPetals: petals ? 1 : 0 });
  }, [change, mode, theme, petals]);

  const gesture = useMemo(
    () =>
      Gesture.Pan()
        .minDistance(0)
        .maxPointers(1)
        .onBegin(({ x, y }) => touchDown(world.value, x, y))
        .onUpdate(({ x, y, velocityX, velocityY }) => touchMove(world.value, x, y, velocityX, velocityY))
        .onFinalize(() => touchUp(world.value)),
    [world],
  );
  return { picture: art && picture, gesture, hint, grown };
}

const HINT_MS = 8000;
const GROWN_MS = 2600;

const SOUNDS = ['bubble', 'drip', 'drop', 'splash', 'pop-soft'];

/** Lets what happens in the pond be heard and felt, and keeps the bites. */
function useAnswers() {
  const [, save] = useSaved();
  const measured = useArea().width > 0;
  const [hint, setHint] = useState(true);
  const [grown, setGrown] = useState<{ id: number; name: string }>();
  const timers = useTimers();
  useSounds(SOUNDS);

  useEffect(() => {
    if (measured) return timers.after(HINT_MS, () => setHint(false));
  }, [measured, timers]);
  useEffect(() => {
    if (grown) return timers.after(GROWN_MS, () => setGrown(undefined));
  }, [grown, timers]);

  const sound = (name: string, volume: number, slowest: number, range: number) =>
    playSound(name, { volume, rate: slowest + range * Math.random() });

  const answer = ([code, koi]: SceneEventQueue[number]) => {
    if (code === EV_EAT) {
      save((s) => withBite(s, koi));
      sound('bubble', 0.5, 0.85, 0.3);
      haptics.soft();
    } else if (code === EV_GROW) {
      setGrown((last) => ({ id: (last?.id ?? 0) + 1, name: ROSTER[koi].name }));
      playSound('pop-soft', { volume: 0.4 });
      haptics.success();
    } else {
      setHint(false);
      if (code === EV_SCATTER) {
        sound('splash', 0.35, 0.9, 0.2);
        haptics.light();
      } else if (code === EV_FEED) {
        sound('drop', 0.35, 0.95, 0.15);
        haptics.selection();
      } else if (code === EV_TAP) {
        sound('drip', 0.4, 0.85, 0.3);
        haptics.soft();
      }
    }
  };
  return { hint, grown, answer };
}
