/*
 * Holds what a user can choose from: the mantras with their palettes, the paces, the drones and
 * the help text. `mantraOf` turns a stored id and the stored own words into a full `MantraSpec`,
 * by way of `customMantra` where the words are the user's. The saved state holds the ids and the
 * keys of `PACES` and `DRONES`, so renaming one cuts it off from what was saved under the old
 * name.
 */
import type { Colour } from '@/kit/numbers/colour';

export type Rgb = readonly [number, number, number];
/** Its colours, from 0 to 1, are those of the whole scene. */
export type Palette = { deep: Rgb; glow: Rgb; accent: Rgb };

/**
 * A palette counts from 0 to 1 and a `Colour` to 255, so 0.5 becomes 127.5. Nothing is rounded or
 * clamped here.
 */
export const inkOf = ([red, green, blue]: Rgb): Colour => [255 * red, 255 * green, 255 * blue];

export type MantraSpec = {
  /**
   * Saved as the choice, and also the key under which the repetitions are totalled.
   */
  id: string;
  title: string;
  /** Of two, the first goes with the in-breath and the second with the out-breath. */
  parts: readonly string[];
  origin: string;
  /**
   * At most 84 characters, which a test checks, because a small phone gives it two lines.
   */
  meaning: string;
  palette: Palette;
};

/**
 * The first entry stands in for whatever cannot be found, so the list may not be empty and “Om”
 * has to stay in front.
 */
export const MANTRAS: readonly MantraSpec[] = [
  {
    id: 'om',
    title: 'Om',
    parts: ['Om'],
    origin: 'Sanskrit',
    meaning: 'The first of all sounds. Let its closing hum resonate in your chest.',
    palette: { deep: [0.46, 0.18, 0.07], glow: [1, 0.7, 0.38], accent: [1, 0.5, 0.35] },
  },
  {
    id: 'so-hum',
    title: 'So Hum',
    parts: ['So', 'Hum'],
    origin: 'Sanskrit',
    meaning: '“I am that.” Breathe in with So, and out with Hum.',
    palette: { deep: [0.12, 0.36, 0.42], glow: [0.5, 0.88, 0.8], accent: [0.6, 0.75, 1] },
  },
  {
    id: 'om-mani',
    title: 'Om Mani Padme Hum',
    parts: ['Om Mani Padme Hum'],
    origin: 'Tibetan Buddhist',
    meaning: 'The jewel in the lotus. Breathe in compassion, and breathe it out to all.',
    palette: { deep: [0.44, 0.17, 0.17], glow: [1, 0.72, 0.62], accent: [1, 0.86, 0.55] },
  },
  {
    id: 'om-shanti',
    title: 'Om Shanti',
    parts: ['Om Shanti Shanti Shanti'],
    origin: 'Sanskrit',
    meaning: 'Peace for body, speech and mind: with each out-breath a little more of it.',
    palette: { deep: [0.06, 0.24, 0.34], glow: [0.58, 0.84, 0.95], accent: [0.95, 0.85, 0.6] },
  },
  {
    id: 'lokah',
    title: 'Lokah Samastah',
    parts: ['Lokah Samastah Sukhino Bhavantu'],
    origin: 'Sanskrit',
    meaning: 'May all beings be happy and free. Breathe the wish in, and send it out.',
    palette: { deep: [0.32, 0.29, 0.11], glow: [1, 0.88, 0.55], accent: [0.8, 0.9, 0.5] },
  },
  {
    id: 'here-safe',
    title: 'I am here',
    parts: ['I am here', 'I am safe'],
    origin: 'Affirmation',
    meaning: 'Arrive with “I am here” as you breathe in. Rest in “I am safe” as you breathe out.',
    palette: { deep: [0.16, 0.32, 0.22], glow: [0.66, 0.9, 0.64], accent: [0.98, 0.9, 0.6] },
  },
];

/**
 * No entry of `MANTRAS` has this id, so with blank own words the search finds nothing and ends at
 * “Om”.
 */
export const CUSTOM = 'custom';

/** A user's own words. A slash lays them across the breath. */
export function customMantra(text: string): MantraSpec {
  // `second` is undefined without a slash, and pieces after the second are ignored. If either half
  // is blank there is one part, with the first slash turned into a space: “peace/” gives “peace”,
  // and “/” alone leaves nothing, so “Breathe” steps in.
  const [first, second] = text.split('/').map((piece) => piece.trim());
  return {
    id: CUSTOM,
    title: text.trim() || 'My mantra',
    parts: first && second ? [first, second] : [text.replace('/', ' ').trim() || 'Breathe'],
    origin: 'Your own words',
    meaning: 'Words that matter to you, said again and again with care.',
    palette: { deep: [0.3, 0.23, 0.17], glow: [0.98, 0.84, 0.66], accent: [0.7, 0.86, 0.9] },
  };
}

/** The mantra that was chosen. Whatever cannot be found is "Om". */
export const mantraOf = (id: string, custom: string) =>
  id === CUSTOM && custom.trim() ? customMantra(custom) : (MANTRAS.find((mantra) => mantra.id === id) ?? MANTRAS[0]);

/** Seconds of a breath. */
export const PACES = {
  slow: { label: 'Slow', inhale: 5, exhale: 7 },
  medium: { label: 'Steady', inhale: 4, exhale: 6 },
  quick: { label: 'Light', inhale: 3, exhale: 4.5 },
};
/**
 * Taken from the keys, as the options in the settings are, so a pace added above can be chosen at
 * once.
 */
export type Pace = keyof typeof PACES;

/**
 * `loop` is what `useAmbient` is given to play, and null stands for silence.
 */
export const DRONES = {
  none: { label: 'Silence', loop: null },
  om: { label: 'Om drone', loop: 'om' },
  bowl: { label: 'Singing bowl', loop: 'singing-bowl-drone' },
} as const;
export type Drone = keyof typeof DRONES;

export const HELP = [
  'Choose a mantra, or write words of your own, and let them ride on your breath.',
  'They appear as you breathe in and dissolve as you breathe out. Where a mantra has two parts, as So Hum does, the first belongs to the in-breath and the second to the out-breath. Say them aloud or only to yourself.',
  'Each time you have said it, tap anywhere: a chime counts it, and a bell sounds when you reach your goal. In the settings you can have every breath counted for you.',
  'A tip for your own words: a slash lays them across the breath, as in “Let / go”.',
];
