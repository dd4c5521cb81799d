import { usePersistentState } from '@/kit';
import { characters } from '@/kit/canvas/lines';
import { isShare, isTime, offeredBy } from '@/kit/memory/likeness';
import { AMBIENT_OPTIONS, DENSITIES } from './data';

export type Wish = {
  id: string;
  /** Empty for a silent wish. */
  text: string;
  /** When it was released. */
  at: number;
};

export type SkyLanternsSave = {
  v: 1;
  /** The newest first. */
  wishes: Wish[];
  /** Lanterns released in all. */
  total: number;
  ambient: (typeof AMBIENT_OPTIONS)[number]['value'];
  vol: number;
  density: (typeof DENSITIES)[number]['value'];
};

const FIRST: SkyLanternsSave = { v: 1, wishes: [], total: 0, ambient: 'night-crickets', vol: 0.5, density: 'many' };

const USABLE = {
  wishes: { id: '', text: '', at: isTime },
  ambient: offeredBy(AMBIENT_OPTIONS),
  vol: isShare,
  density: offeredBy(DENSITIES),
};

export const useSaved = () => usePersistentState('sky-lanterns', FIRST, USABLE);

const MOST_WISHES = 200;

export const withWish = (saved: SkyLanternsSave, wish: Wish): SkyLanternsSave => ({
  ...saved,
  total: saved.total + 1,
  wishes: [wish, ...saved.wishes].slice(0, MOST_WISHES),
});

export const LONGEST = 90;

/** What of a text has room in a wish: whole characters. */
export const shortened = (text: string) => (text.length > LONGEST ? characters(text).slice(0, LONGEST).join('') : text);

export const SILENT = 'A silent wish';

/** A wish in the list. */
export function titleOf(text: string) {
  const whole = characters(text);
  return whole.length > 34 ? `${whole.slice(0, 33).join('')}…` : text || SILENT;
}

const DAY = 86_400_000;

/** How long ago a wish was released, seen from the moment `now`. */
export function ageOf(at: number, now: number) {
  const days = Math.floor((now - at) / DAY);
  if (days <= 0) return 'tonight';
  if (days === 1) return 'last night';
  return days < 30 ? `${days} nights ago` : new Date(at).toLocaleDateString();
}
