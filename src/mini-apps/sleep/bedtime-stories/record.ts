import { usePersistentState } from '@/kit';
import { isShare, nameIn, offeredBy, placeOf, within } from '@/kit/memory/likeness';
import type { ShelfStory } from './library';
import { LINE_SPACING, PAGES } from './pages';

/** Points a second, the slowest first. */
export const PACE_SPEEDS = [6, 10, 15, 22, 32, 46];

export const STORY_SOUNDS = [
  { value: 'rain', label: 'Rain' },
  { value: 'fire', label: 'Fire' },
  { value: 'ocean', label: 'Waves' },
  { value: 'night-crickets', label: 'Night' },
  { value: 'none', label: 'Off' },
] as const;

export type BedtimeStoriesState = {
  v: 1;
  /** The share that has been read, by story. */
  progress: Record<string, number>;
  /** Read to the end, in the order in which they were first finished. */
  done: string[];
  /** Opened most recently. */
  last: string | null;
  size: number;
  serif: boolean;
  spacing: keyof typeof LINE_SPACING;
  theme: keyof typeof PAGES;
  /** How much of the light a black sheet takes away. */
  dim: number;
  /** An index into PACE_SPEEDS. */
  speed: number;
  ambient: (typeof STORY_SOUNDS)[number]['value'];
  vol: number;
};

const FIRST: BedtimeStoriesState = {
  v: 1,
  progress: {},
  done: [],
  last: null,
  size: 19,
  serif: true,
  spacing: 'comfy',
  theme: 'night',
  dim: 0,
  speed: 1,
  ambient: 'rain',
  vol: 0.45,
};

const USABLE = {
  progress: isShare,
  done: '',
  last: (value: unknown) => value === null || typeof value === 'string',
  size: within(10, 40),
  spacing: nameIn(LINE_SPACING),
  theme: nameIn(PAGES),
  dim: isShare,
  speed: placeOf(PACE_SPEEDS.length),
  ambient: offeredBy(STORY_SOUNDS),
  vol: isShare,
};

export const useSaved = () => usePersistentState('bedtime-stories', FIRST, USABLE);

/** Nobody scrolls to the very last line. */
export const isRead = (share: number) => share > 0.985;

export const isBegun = (share: number) => share > 0.01 && share < 0.985;

export const minutesLeft = ({ minutes }: ShelfStory, share: number) => `${Math.max(1, Math.round(minutes * (1 - share)))} min left`;

/** Notes how far a story has been read, and that it has been read to the end. */
export const noted =
  (id: string, share: number) =>
  (saved: BedtimeStoriesState): BedtimeStoriesState => ({
    ...saved,
    progress: { ...saved.progress, [id]: share },
    done: isRead(share) && !saved.done.includes(id) ? [...saved.done, id] : saved.done,
  });
