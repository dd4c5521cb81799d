/*
 * Picks the sounds on offer out of the kit's AMBIENT list by id, silence first and then in the
 * order of CHOICES.
 */
import { AMBIENT } from '@/kit';

const CHOICES = [
  'rain',
  'rain-roof',
  'stream',
  'ocean',
  'forest-birds',
  'fire',
  'night-crickets',
  'wind',
  'white-noise',
  'pink-noise',
  'brown-noise',
  'fan',
  'clock',
  'singing-bowl-drone',
  'binaural-alpha',
  'binaural-beta',
];

export type FocusSound = { id: string | null; label: string; icon: string };

const SILENCE: FocusSound = { id: null, label: 'Silence', icon: 'volume-off' };

/**
 * An id without a match gives SILENCE, so a mistyped choice would appear as another silent entry,
 * not as an error.
 */
export const soundOf = (id: string | null): FocusSound => AMBIENT.find((sound) => sound.id === id) ?? SILENCE;

/** What can be heard while somebody works. */
export const FOCUS_SOUNDS = [SILENCE, ...CHOICES.map(soundOf)];
