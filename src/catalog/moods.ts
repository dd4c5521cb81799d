/*
 * Turns a mood into three rows of mini-app ids with fallback categories, and into the words shown
 * in answer. `moodSuggestions` walks the rows in order and takes at most one app from each: a
 * named one if it can, or else one from the row's categories.
 */
import type { MoodLevel } from '@/kit/memory/journal';
import type { CategoryId } from './types';

/** Mini-apps to suggest, and where to look when none of them is left. */
type BandRow = { ids: readonly string[]; cats: readonly CategoryId[] };

/**
 * Three rows a band match the three suggestions. With a fourth, `moodSuggestions` could hold four
 * picks, and its `slice(0, 3 - 4)` would add nearly all the fillers instead of none. An id that
 * the catalog lacks is skipped there.
 */
const MOOD_BANDS: Readonly<Record<'low' | 'middle' | 'high', readonly BandRow[]>> = {
  low: [
    { ids: ['power-wash', 'carpet-cleaning', 'car-wash', 'window-cleaning', 'dog-wash'], cats: ['satisfying'] },
    { ids: ['bubble-wrap', 'pop-it', 'slime', 'jelly-cubes', 'stress-ball'], cats: ['fidget'] },
    { ids: ['zen-garden', 'water-ripples', 'sand-writing', 'kalimba', 'lava-lamp'], cats: ['fidget', 'music', 'create'] },
  ],
  middle: [
    { ids: ['bubble-wrap', 'zen-garden', 'water-ripples', 'power-wash', 'soap-cutting', 'sand-cutting'], cats: ['fidget', 'satisfying'] },
    { ids: ['water-sort', 'zen-snake', 'fruit-merge', 'block-puzzle', 'two-dots'], cats: ['puzzle', 'arcade'] },
    { ids: ['kalimba', 'watercolor', 'mandala-draw', 'handpan', 'sand-art'], cats: ['music', 'create'] },
  ],
  high: [
    { ids: ['mandala-draw', 'watercolor', 'kaleidoscope', 'flow-field', 'sand-art'], cats: ['create'] },
    { ids: ['zen-snake', 'fruit-merge', 'firefly-catch', 'stack-tower', 'paper-plane'], cats: ['arcade'] },
    { ids: ['kalimba', 'handpan', 'bloom', 'tone-matrix', 'soft-piano'], cats: ['music'] },
  ],
};

/**
 * 1 and 2 share the low band, 4 and 5 the high one. Just an exact 3 is the middle, so 2.5 would
 * count as high.
 */
export const moodBand = (mood: number) => (mood <= 2 ? MOOD_BANDS.low : mood === 3 ? MOOD_BANDS.middle : MOOD_BANDS.high);

/** What Today answers to a mood. */
export const MOOD_COPY: Readonly<Record<MoodLevel, { title: string; body: string }>> = {
  1: { title: 'Thank you for telling me', body: 'That sounds really hard. Let’s go gently — one slow thing at a time.' },
  2: { title: 'Thanks for checking in', body: 'Low days happen. Here are a few soft places to land.' },
  3: { title: 'Okay is okay', body: 'A small reset can tip the day the right way.' },
  4: { title: 'Lovely to hear', body: 'Keep the good going with something playful.' },
  5: { title: 'Wonderful!', body: 'Ride the wave — make, play or play music.' },
};
