import { usePersistentState } from '@/kit';
import { isShare, nameIn, offeredBy } from '@/kit/memory/likeness';
import { COLOURS, GLOW, NIGHT_SOUNDS, SPEED } from './data';

type Saved = {
  v: 1;
  /** Its place in `PALETTES`. */
  palette: number;
  evolve: boolean;
  glow: keyof typeof GLOW;
  speed: keyof typeof SPEED;
  snow: boolean;
  /** Whether the sky chimes under a finger. */
  shimmer: boolean;
  ambient: (typeof NIGHT_SOUNDS)[number]['value'];
  vol: number;
};

const FIRST: Saved = {
  v: 1,
  palette: 0,
  evolve: true,
  glow: 'normal',
  speed: 'slow',
  snow: true,
  shimmer: true,
  ambient: 'snow-wind',
  vol: 0.5,
};

const USABLE = {
  palette: offeredBy(COLOURS),
  glow: nameIn(GLOW),
  speed: nameIn(SPEED),
  ambient: offeredBy(NIGHT_SOUNDS),
  vol: isShare,
};

export const useSaved = () => usePersistentState('northern-lights', FIRST, USABLE);
