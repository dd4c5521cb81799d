const STEPS: Readonly<Record<string, number>> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/** A note by its name, such as "C4", in semitones: 12 more is an octave higher. */
export const pitchOf = (name: string) => STEPS[name[0]] + 12 * Number(name[1]);

/** C D E G A: whatever is played of them sounds well together. */
const FIVE = [0, 2, 4, 7, 9];

/** So many notes of the five, upwards from a C. */
export const fiveNotes = (from: string, count: number) =>
  Array.from({ length: count }, (_, i) => pitchOf(from) + FIVE[i % 5] + 12 * Math.floor(i / 5));
