import { usePersistentState } from '@/kit';
import { isShare, nameIn, offeredBy } from '@/kit/memory/likeness';
import { SKY_AMBIENTS, SKY_SPEEDS } from './data';

type StarGazingSave = {
  v: 1;
  /** The names of the stars that somebody has tapped, in their order. */
  found: string[];
  wishes: number;
  speed: keyof typeof SKY_SPEEDS;
  lines: boolean;
  names: boolean;
  milky: boolean;
  ambient: (typeof SKY_AMBIENTS)[number]['value'];
  vol: number;
};

const FIRST: StarGazingSave = {
  v: 1,
  found: [],
  wishes: 0,
  speed: 'drift',
  lines: true,
  names: true,
  milky: true,
  ambient: 'night-crickets',
  vol: 0.45,
};

const USABLE = { found: '', speed: nameIn(SKY_SPEEDS), ambient: offeredBy(SKY_AMBIENTS), vol: isShare };

export const useSaved = () => usePersistentState('star-gazing', FIRST, USABLE);
