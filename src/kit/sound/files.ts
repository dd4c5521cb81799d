/*
 * Lists the app's sounds and leads from their names to the bundled files. The generated tables
 * hold the files; the lists here add labels, icons and an order for display. Ambient loops are
 * looked up through ambientFile, which also lets a ready file pass, while effects and notes share
 * one table of their own. The source tables are typed for any string, so a lookup may come back
 * undefined and has to be checked.
 */
import { ambientSounds, effectSounds, noteSounds } from '@/generated/sounds';

/**
 * Taken from the generated table, so an entry in AMBIENT or in a group whose id has no file does
 * not compile. The reverse, a file without an entry, does compile; the test of the mixes catches
 * it.
 */
export type AmbientId = keyof typeof ambientSounds;
/**
 * The id is also the key of a layer in a mix. After a renaming, a mix that still has the old id
 * loses that layer, as layerIds drops what it does not know.
 */
export type AmbientSound = { id: AmbientId; label: string; icon: string };

/** The loops that can be layered in a mix or lie under a mini-app. Lists of sounds keep this order. */
export const AMBIENT: AmbientSound[] = [
  { id: 'rain', label: 'Rain', icon: 'weather-rainy' },
  { id: 'heavy-rain', label: 'Heavy Rain', icon: 'weather-pouring' },
  { id: 'thunderstorm', label: 'Thunderstorm', icon: 'weather-lightning-rainy' },
  { id: 'rain-roof', label: 'Rain on Roof', icon: 'home-variant-outline' },
  { id: 'ocean', label: 'Ocean Waves', icon: 'waves' },
  { id: 'wind', label: 'Wind', icon: 'weather-windy' },
  { id: 'snow-wind', label: 'Winter Wind', icon: 'snowflake' },
  { id: 'fire', label: 'Fireplace', icon: 'fireplace' },
  { id: 'stream', label: 'Stream', icon: 'water-outline' },
  { id: 'waterfall', label: 'Waterfall', icon: 'waterfall' },
  { id: 'underwater', label: 'Underwater', icon: 'jellyfish-outline' },
  { id: 'forest-birds', label: 'Forest Birds', icon: 'bird' },
  { id: 'night-crickets', label: 'Night Crickets', icon: 'weather-night' },
  { id: 'white-noise', label: 'White Noise', icon: 'blur' },
  { id: 'pink-noise', label: 'Pink Noise', icon: 'blur-linear' },
  { id: 'brown-noise', label: 'Brown Noise', icon: 'blur-radial' },
  { id: 'fan', label: 'Fan', icon: 'fan' },
  { id: 'heartbeat', label: 'Heartbeat', icon: 'heart-pulse' },
  { id: 'cat-purr', label: 'Cat Purr', icon: 'cat' },
  { id: 'clock', label: 'Old Clock', icon: 'clock-outline' },
  { id: 'singing-bowl-drone', label: 'Singing Bowl', icon: 'bowl-mix-outline' },
  { id: 'wind-chimes', label: 'Wind Chimes', icon: 'bell-ring-outline' },
  { id: 'space-drone', label: 'Deep Space', icon: 'orbit' },
  { id: 'om', label: 'Om Drone', icon: 'meditation' },
  { id: 'binaural-delta', label: 'Delta 2 Hz', icon: 'sine-wave' },
  { id: 'binaural-theta', label: 'Theta 6 Hz', icon: 'sine-wave' },
  { id: 'binaural-alpha', label: 'Alpha 10 Hz', icon: 'sine-wave' },
  { id: 'binaural-beta', label: 'Beta 16 Hz', icon: 'sine-wave' },
  { id: 'binaural-gamma', label: 'Gamma 40 Hz', icon: 'sine-wave' },
  { id: 'binaural-memory', label: 'Study Beat', icon: 'brain' },
];

/** The short effects. */
export const SFX = [
  'tap',
  'click-soft',
  'tick',
  'toggle-on',
  'toggle-off',
  'select',
  'back',
  'pop',
  'pop-soft',
  'bubble',
  'success',
  'chime',
  'win',
  'level-up',
  'sparkle',
  'error-soft',
  'squish',
  'rubber-snap',
  'film-snap-0',
  'film-snap-1',
  'film-snap-2',
  'film-snap-3',
  'film-snap-4',
  'film-snap-5',
  'dome-plop-0',
  'dome-plop-1',
  'dome-plop-2',
  'dome-plop-3',
  'thud',
  'wood-place',
  'stone-place',
  'disc-clack-0',
  'disc-clack-1',
  'disc-clack-2',
  'switch-clack-0',
  'switch-clack-1',
  'switch-clack-2',
  'switch-clack-3',
  'switch-clack-4',
  'switch-clack-5',
  'ratchet-purr',
  'lamp-hum',
  'card-flip',
  'card-place',
  'shuffle',
  'crack',
  'soap-crackle-0',
  'soap-crackle-1',
  'soap-crackle-2',
  'soap-crackle-3',
  'sand-hiss',
  'iron-crackle',
  'slide-rasp',
  'rustle',
  'cloth-flop-0',
  'cloth-flop-1',
  'cloth-lift',
  'jelly-slap-0',
  'jelly-slap-1',
  'jelly-boing',
  'brush',
  'foam-rub-0',
  'foam-rub-1',
  'blade-wipe-0',
  'blade-wipe-1',
  'glass-squeak-0',
  'glass-squeak-1',
  'splash',
  'drop',
  'gulp',
  'drip',
  'pour',
  'whoosh',
  'swoosh',
  'wind-gust',
  'sizzle',
  'flame',
  'bell',
  'bell-soft',
  'gong',
  'bowl-strike',
  'breath-in',
  'breath-out',
  'hold',
  'wood-block',
  'chime-high',
] as const;

/**
 * `count` takes in the skipped positions, and positions begin at 0. The kalimba has 15 notes and
 * skips 3 and 13, which are F4 and B5, so 13 recordings remain; the harp skips 7 of 15 and keeps
 * 8. `notes` may end in a remark in brackets, so its words are no measure of the count: the bowl's
 * line splits into 8 words for 3 notes.
 */
export type NoteSet = { count: number; notes: string; skip?: string };

/** `notes` from the lowest, `skip` the positions without a recording. A note is named "<instrument>-<position>". */
export const INSTRUMENTS: Record<
  'kalimba' | 'harp' | 'chime' | 'bowl' | 'horn' | 'pulse' | 'handpan' | 'glass' | 'bamboo' | 'felt' | 'comb' | 'marimba' | 'drum',
  NoteSet
> = {
  kalimba: { count: 15, notes: 'C4 D4 E4 F4 G4 A4 B4 C5 D5 E5 F5 G5 A5 B5 C6', skip: '3 13' },
  harp: { count: 15, notes: 'C3 D3 E3 G3 A3 C4 D4 E4 G4 A4 C5 D5 E5 G5 A5', skip: '0 2 3 4 11 13 14' },
  chime: { count: 8, notes: 'C5 D5 E5 G5 A5 C6 D6 E6' },
  bowl: { count: 3, notes: 'A3 D4 G4 (struck singing bowls, long ring)' },
  horn: { count: 3, notes: 'G3 G4 G5 (warm, without an edge)' },
  handpan: { count: 5, notes: 'D3 A3 D4 G4 D5 (steel, each with its octave)' },
  glass: { count: 2, notes: 'E5 C6 (hanging tubes)' },
  bamboo: { count: 2, notes: 'E4 C5 (hanging tubes)' },
  felt: { count: 5, notes: 'E3 B3 F4 C5 G5 (a small piano with felt on its strings)' },
  comb: { count: 4, notes: 'E4 C5 A5 F6 (a music box)' },
  marimba: { count: 3, notes: 'C3 G3 D4 (rosewood, each over its pipe)' },
  drum: { count: 3, notes: 'G2 G4 E6 (a hand drum: its middle, its edge, a slap)' },
  pulse: { count: 3, notes: 'D4 G4 C5 (a plucked synthesiser)' },
};

/** A sound file bundled with the app: a number on the phone, its path in a browser. */
export type SoundFile = number | string;

/**
 * The same object as the generated table under a wider type, so nothing in it is read here.
 */
export const AMBIENT_SOURCES: Partial<Record<string, SoundFile>> = ambientSounds;
/** Effects and notes. The tables are laid together without asking them for a file: each is a module to evaluate. */
export const SOUND_SOURCES: Partial<Record<string, SoundFile>> = Object.defineProperties(
  {},
  { ...Object.getOwnPropertyDescriptors(effectSounds), ...Object.getOwnPropertyDescriptors(noteSounds) },
);

/** The file of an ambient id; a file is its own. */
export function ambientFile(source: string | SoundFile) {
  // A slash tells a path from an id, so no ambient id may contain one. Numbers are let through
  // first, 0 included, because `includes` exists on strings alone.
  if (typeof source === 'number' || source.includes('/')) return source;
  // Ids can come from a stored mix and be any word. A plain lookup of "constructor" would find the
  // function that every object inherits and pass it on as a file; asking for an own key gives
  // undefined instead.
  return Object.hasOwn(AMBIENT_SOURCES, source) ? AMBIENT_SOURCES[source] : undefined;
}
