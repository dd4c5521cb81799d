import { useMemo } from 'react';
import { usePersistentState } from '@/kit';
import { CATS, type CatName, RAINS, VIEWS, type ViewName } from './data';

type CozyWindowSave = {
  v: 1;
  view: ViewName;
  rain: (typeof RAINS)[number]['value'];
  thunder: boolean;
  /** Misty glass. */
  fog: boolean;
  lights: boolean;
  cat: CatName;
  clock: boolean;
  lamp: boolean;
};

const FIRST: CozyWindowSave = {
  v: 1,
  view: 'city',
  rain: 1,
  thunder: false,
  fog: true,
  lights: true,
  cat: 'ginger',
  clock: false,
  lamp: true,
};

const known = <Value>(options: readonly { value: Value }[], value: Value, otherwise: Value) =>
  options.some((option) => option.value === value) ? value : otherwise;

export function useSaved() {
  const [saved, save, ready] = usePersistentState('cozy-window', FIRST);
  const chosen = useMemo(
    () => ({
      ...saved,
      view: known(VIEWS, saved.view, FIRST.view),
      rain: known(RAINS, saved.rain, FIRST.rain),
      cat: known(CATS, saved.cat, FIRST.cat),
    }),
    [saved],
  );
  return [chosen, save, ready] as const;
}
