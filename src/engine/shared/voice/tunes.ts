import { pitchOf } from './notes';

export type Tune = {
  id: string;
  title: string;
  /** Semitones, as `pitchOf` gives them. */
  notes: readonly number[];
  /** How long each of them lasts. */
  beats: readonly number[];
  /** Where its phrases begin. */
  phrases: readonly number[];
};

/**
 * Old tunes that need no notes but C D E G A, from C4 to G5: the upper five in small letters. A line between two phrases. A note lasts one
 * beat, with a comma half of one, with a dot one and a half, and one more for each dash.
 */
const WRITTEN = {
  'Hot Cross Buns': 'E D C- | E D C- | C, C, C, C, D, D, D, D, | E D C-',
  'Amazing Grace': 'G c- e, c, e- d c- A G- | G c- e, c, e- d g-- | e g. e, g, e, c- G A. c, c, A, G- | G c- e, c, e- d c--',
  'Westminster Chimes': 'c e d G-- | c d e c-- | e c d G-- | G d e c-- | C---',
  'Skye Boat Song': 'G. A, G c- c d. e, d g-- | e. d, e A- A G-- | G. A, G c- c d. e, d g-- | e. d, e A- A G--',
  'Mary Had a Little Lamb': 'E D C D E E E- | D D D- E G G- | E D C D E E E- | E D D E D C--',
  'Morning Mood': 'G E D C D E | G E D C D, E, D E | G E G A E A | G E D C--',
  Arirang:
    'G. A, G, A, c. d, c, d, | e d, e, c, A, | G. A, G, A, c. d, c, d, | e, d, c, A, G, A, c. d, c c-- | g. g, g g e d | e d, e, c, A, | G. A, G, A, c. d, c, d, | e, d, c, A, G, A, c. d, c c--',
  'Rain, Rain': 'G- E- G G E- | G G E A G G E-',
  'From the New World': 'E. G, G- E. D, C- | D. E, G. E, D-- | E. G, G- E. D, C- | D E D. C, C--',
  Alouette: 'c. d, e e | d, c, d, e, c G | c. d, e e | d, c, d, e, c-',
  'Jasmine Flower': 'E E, G, A, c, c, A, G G, A, G- | E E, G, A, c, c, A, G G, A, G- | G G G E, G, A A G- | E D, E, G E, D, C C, D, C-',
  'The Farmer in the Dell': 'C, C C, C C, C. | D, E E, E E, E. | G. G A, G E, C. | D, E E, D D, C.',
  'Au Clair de la Lune': 'C C C D E- D- | C E D D C-- | C C C D E- D- | C E D D C--',
  'Old MacDonald': 'c c c G A A G- | e e d d c-- | G c c c G A A G- | e e d d c--',
  'Lucy Locket': 'G G A A G G E E | G G A A G G E- | G G A A G G E E | G G A A G G E-',
};

const pitch = ([letter]: string) => pitchOf(`${letter.toUpperCase()}${letter < 'a' ? 4 : 5}`);
const LENGTHS: Readonly<Record<string, number>> = { ',': -0.5, '.': 0.5, '-': 1 };
const beats = (note: string) => Array.from(note.slice(1)).reduce((sum, sign) => sum + LENGTHS[sign], 1);

/** The notes of a written line, one after the other; F and B are understood as well. */
export const notesOf = (written: string) => written.split(' ').map((note) => ({ pitch: pitch(note), beats: beats(note) }));

export const TUNES: readonly Tune[] = Object.entries(WRITTEN).map(([title, written]) => {
  const phrases = written.split(' | ').map((phrase) => phrase.split(' '));
  return {
    id: title.toLowerCase().replace(/[^a-z]+/g, '-'),
    title,
    notes: phrases.flat().map(pitch),
    beats: phrases.flat().map(beats),
    phrases: phrases.map((_, at) => phrases.slice(0, at).flat().length),
  };
});
