import { notesOf } from '../../shared/voice/tunes';

/** A note or a chord's tone: when it comes, in beats, how high it is, and how loud. */
type Tone = readonly [at: number, pitch: number, loud: number];
/** `pace` is in beats a second, when the spring is wound up. */
type Tune = { tones: readonly Tone[]; beats: number; pace: number };

/** The tune sounds an octave above what is written. */
const OCTAVE = 12;

/**
 * A melody over broken chords, as a comb plays it: root, fifth and tenth, spread over each bar. `before` is how many beats the first
 * bar waits for.
 */
function arranged(written: string, bar: number, before: number, chords: string, pace: number): Tune {
  const tones: Tone[] = [];
  let at = 0;
  for (const { pitch, beats } of notesOf(written)) {
    tones.push([at, pitch + OCTAVE, 0.62]);
    at += beats;
  }
  Array.from(chords).forEach((chord, n) => {
    const [{ pitch: root }] = notesOf(chord);
    // the upper roots would stand in the way of the melody
    const low = root > notesOf('F')[0].pitch ? root - 12 : root;
    for (const [i, up] of [0, 7, 16].entries()) tones.push([before + n * bar + (i * bar) / 3, low + up, i ? 0.2 : 0.32]);
  });
  return { tones: tones.sort(([a], [b]) => a - b), beats: Math.ceil(at / bar) * bar + bar, pace };
}

/** Two old lullabies, by Johannes Brahms and Franz Xaver Gruber. */
export const TUNES: readonly Tune[] = [
  arranged(
    'E, E, G. E, E G- E, G, c B. A, A G D, E, F D D, E, F- D, F, B, A, G B c- C, C, c- A, F, G- E, C, F G A G- C, C, c- A, F, G- E, C, F E D C-',
    3,
    1,
    'CCCCGGGCFCGCFCGC',
    1.75,
  ),
  arranged(
    'G. A, G E-- G. A, G E-- d- d B-- c- c G-- A- A c. B, A G. A, G E-- A- A c. B, A G. A, G E-- d- d f. d, B c-- e-- c. G, E G. F, D C--',
    6,
    0,
    'CCGCFCFCGCCC',
    3,
  ),
];
