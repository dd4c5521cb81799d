import { usePersistentState } from '@/kit';
import { offeredBy } from '@/kit/memory/likeness';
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

const USABLE = { view: offeredBy(VIEWS), rain: offeredBy(RAINS), cat: offeredBy(CATS) };

export const useSaved = () => usePersistentState('cozy-window', FIRST, USABLE);
