import { useEffect, useMemo } from 'react';
import { useArea } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { type Touches, useTouches } from '@/kit/canvas/touches';
import type { PlayArea } from '@/kit/frame/area';
import { LONGEST_STEP } from '../scene-kit/state';
import { drawWindow, freeFrame, loadCat, loadView, paintFrame } from './art';
import { makeLayout } from './layout';
import { makeScene, refit, set, step, type WindowScene, wipeAt } from './sim';
import { useChosen } from './useChosen';
import { useSaved } from './useSaved';

const open = ({ width, height }: PlayArea) => makeScene(makeLayout(width, height));

const WIPING: Touches<WindowScene> = {
  down(scene, id, x, y) {
    'worklet';
    scene.finger = id;
    wipeAt(scene, x, y, true);
  },
  move(scene, id, x, y) {
    'worklet';
    if (id === scene.finger) wipeAt(scene, x, y, false);
  },
};

/** The window as it was chosen, and what wipes it. */
export function useWindow(paused: boolean, onEvent: (code: number) => void) {
  const [{ view, cat, rain, thunder, fog, lights, lamp }] = useSaved();
  const area = useArea();
  const frame = useArt(paintFrame, freeFrame);
  const street = useChosen(view, loadView);
  const sleeper = useChosen(cat, loadCat);
  const art = useMemo(() => frame && street && sleeper && { ...frame, view: street, cat: sleeper.image }, [frame, street, sleeper]);

  const { world, change, picture } = useScene(open, step, drawWindow, {
    art,
    paused,
    longestStep: LONGEST_STEP,
    onEvent: ([code]) => onEvent(code),
  });
  const layout = useMemo(() => makeLayout(area.width, area.height), [area]);
  useEffect(() => {
    change(refit, layout, Math.floor(Math.random() * 1e9));
  }, [change, layout]);
  useEffect(() => {
    change(set, { rain, thunder: Number(thunder), fog: Number(fog), lights: Number(lights), lamp: Number(lamp) });
  }, [change, rain, thunder, fog, lights, lamp]);

  return { layout, change, picture: art && picture, wiping: useTouches(world, WIPING) };
}
