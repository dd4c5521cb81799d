import { pitchOf } from './notes';

/** A note of a piece, and on which beat it begins. */
export type PieceNote = { pitch: number; at: number; beats: number };
/** What the other hand holds beneath: three notes from the root upwards. */
export type PieceChord = { pitches: readonly number[]; at: number; beats: number };
export type Piece = { title: string; notes: readonly PieceNote[]; chords: readonly PieceChord[]; beats: number };

/**
 * Old pieces as they are written, easy ones first. Small letters are the octave from C5, _ goes one down from C4; # is sharp. A note lasts one
 * beat, with a comma half of one, with a dot one and a half, and one more for each dash. A chord for each bar, or two with a stroke between.
 */
const WRITTEN = {
  'Twinkle, Twinkle': [
    'C C G G | A A G- | F F E E | D D C- | G G F F | E E D- | G G F F | E E D- | C C G G | A A G- | F F E E | D D C-',
    'C | F/C | F/C | G/C | C/F | C/G | C/F | C/G | C | F/C | F/C | G/C',
  ],
  'Frère Jacques': [
    'C D E C | C D E C | E F G- | E F G- | G, A, G, F, E C | G, A, G, F, E C | C _G C- | C _G C-',
    'C | C | C | C | C | C | G/C | G/C',
  ],
  'Row, Row, Row Your Boat': [
    'C. C. | C D, E. | E D, E F, | G-- | c, c, c, G, G, G, | E, E, E, C, C, C, | G F, E D, | C--',
    'C | C | C | C | C | C | G | C',
  ],
  'London Bridge': ['G. A, G F | E F G- | D E F- | E F G- | G. A, G F | E F G- | D- G- | E C--', 'C | C | G | C | C | C | G | C'],
  'Lightly Row': [
    'G E E- | F D D- | C D E F | G G G- | G E E- | F D D- | C E G G | C--- | D D D D | D E F- | E E E E | E F G- | G E E- | F D D- | C E G G | C---',
    'C | G | C | C | C | G | C | C | G | G | C | C | C | G | C | C',
  ],
  'Au Clair de la Lune': [
    'C C C D | E- D- | C E D D | C--- | D D D D | _A- _A- | D C _B _A | _G--- | C C C D | E- D- | C E D D | C---',
    'C | C/G | C/G | C | G | Dm | G | G | C | C/G | C/G | C',
  ],
  'Ode to Joy': [
    'E E F G | G F E D | C C D E | E. D, D- | E E F G | G F E D | C C D E | D. C, C- | D D E C | D E, F, E C | D E, F, E D | C D _G- | E E F G | G F E D | C C D E | D. C, C-',
    'C | C/G | C | C/G | C | C/G | C | G/C | G | G/C | G | Am/G | C | C/G | C | G/C',
  ],
  "Brahms' Lullaby": [
    'E, E, | G. E, E | G- E, G, | c B. A, | A G D, E, | F D D, E, | F- D, F, | B, A, G B | c- C, C, | c- A, F, | G- E, C, | F G A | G- C, C, | c- A, F, | G- E, C, | F E D | C--',
    'C | C | C | C | G | G | G | G | C | F | C | G | C | F | C | G | C',
  ],
  'Silent Night': [
    'G. A, G | E-- | G. A, G | E-- | d- d | B-- | c- c | G-- | A- A | c. B, A | G. A, G | E-- | A- A | c. B, A | G. A, G | E-- | d- d | f. d, B | c-- | e-- | c. G, E | G. F, D | C--',
    'C | C | C | C | G | G | C | C | F | F | C | C | F | F | C | C | G | G | C | C | C | G | C',
  ],
  'Amazing Grace': [
    'G | c- e, c, | e- d | c- A | G- G | c- e, c, | e- d | g-- | g- e | g. e, g, e, | c- G | A. c, c, A, | G- G | c- e, c, | e- d | c--',
    'C | C | C | F | C | C | C | G | G | C | C | F | C | C | G | C',
  ],
  'Jingle Bells': [
    'E E E- | E E E- | E G C. D, | E--- | F F F. F, | F E E E, E, | E D D E | D- G- | E E E- | E E E- | E G C. D, | E--- | F F F. F, | F E E E, E, | G G F D | C---',
    'C | C | C | C | F | C | G | G | C | C | C | C | F | C | G | C',
  ],
  'From the New World': [
    'E. G, G- | E. D, C- | D. E, G. E, | D--- | E. G, G- | E. D, C- | D E D. C, | C---',
    'C | Am | G | G | C | Am | G | C',
  ],
  'Skye Boat Song': [
    'G. A, G | c- c | d. e, d | g-- | e. d, e | A- A | G-- | G. A, G | c- c | d. e, d | g-- | e. d, e | A- A | G--',
    'C | C | G | G | Am | F | C | C | C | G | G | Am | F | C',
  ],
  Sakura: [
    'A A B- | A A B- | A B c B | A B, A, F- | E C E F | E E, C, _B- | A B c B | A B, A, F- | E C E F | E E, C, _B- | A A B- | A A B- | E F B, A, F | E---',
    'Am | Am | Am | F | Am | Em | Am | F | Am | Em | Am | Am | F | Em',
  ],
  'Morning Mood': ['G E D | C D E | G E D | C D, E, D, E, | G E G | A E A | G E D | C--', 'C | C | C | C | Am | Am | G | C'],
  Arirang: [
    'G. A, G, A, | c. d, c, d, | e d, e, c, A, | G. A, G, A, | c. d, c, d, | e, d, c, A, G, A, | c. d, c | c-- | g- g | g e d | e d, e, c, A, | G. A, G, A, | c. d, c, d, | e, d, c, A, G, A, | c. d, c | c--',
    'C | C | C | C | C | Am | F | C | C | C | Am | C | C | Am | F | C',
  ],
  Greensleeves: [
    'A | c- d | e. f#, e | d- B | G. A, B | c- A | A. G#, A | B- G# | E- A | c- d | e. f#, e | d- B | G. A, B | c. B, A | G#. F#, G# | A-- | A-- | g-- | g. f#, e | d- B | G. A, B | c- A | A. G#, A | B- G# | E-- | g-- | g. f#, e | d- B | G. A, B | c. B, A | G#. F#, G# | A--',
    'Am | Am | Am | G | G | Am | Am | E | E | Am | Am | G | G | Am | E | Am | Am | C | C | G | G | Am | Am | E | E | C | C | G | G | Am | E | Am',
  ],
  'Minuet in G': [
    'd G, A, B, c, | d G G | e c, d, e, f#, | g G G | c d, c, B, A, | B c, B, A, G, | F# G, A, B, G, | A-- | d G, A, B, c, | d G G | e c, d, e, f#, | g G G | c d, c, B, A, | B c, B, A, G, | A B, A, G, F#, | G--',
    'G | G | C | G | Am | G | D | D | G | G | C | G | Am | G | D | G',
  ],
  "Pachelbel's Canon": [
    'f#- e- | d- c#- | B- A- | B- c#- | d- c#- | B- A- | G- F#- | G- E- | d, f#, g, f#, e, d, c#, e, | d, c#, B, d, A, F#, A, B, | G, F#, E, G, F#, D, F#, A, | B, A, G, B, A, F#, A, c#, | d---',
    'D/A | Bm/F#m | G/D | G/A | D/A | Bm/F#m | G/D | G/A | D/A | Bm/F#m | G/D | G/A | D',
  ],
  'Jesu, Joy': [
    'G A | B d c | c e d | d g f# | g d B | G A B | c d e | d c B | A B G | F# G A | D F# A | c B A | B G A | B d c | c e d | d g f# | g d B | G A B | E d c | B A G | D G F# | G--',
    'G | G | C | D | G | Em | C | G | Am | D | D | D | G | G | C | D | G | Em | C | G | D | G',
  ],
  'For Elise': [
    'e, d#, | e, d#, e, B, d, c, | A. C, E, A, | B. E, G#, B, | c. E, e, d#, | e, d#, e, B, d, c, | A. C, E, A, | B. E, c, B, | A--',
    'Am | Am | Am | E | Am | Am | Am | E | Am',
  ],
  Gymnopédie: [
    'f# a | g f# c# | B c# d | A-- | F#-- | F#-- | f# a | g f# c# | B c# d | A-- | c#-- | f#-- | E--',
    'D | G | D | G | D | G | D | G | D | G | D | G | D',
  ],
  'Prelude in C': [
    'C, E, G, c, e, G, c, e, | C, D, A, d, f, A, d, f, | _B, D, G, d, f, G, d, f, | C, E, G, c, e, G, c, e, | C, E, A, e, a, A, e, a, | C, D, F#, A, d, F#, A, d, | _B, D, G, d, g, G, d, g, | _B, C, E, G, c, E, G, c, | _A, C, E, G, c, E, G, c, | C---',
    'C | Dm | G | C | Am | D | G | C | Am | C',
  ],
  'Jasmine Flower': [
    'E E, G, A, c, c, A, | G G, A, G- | E E, G, A, c, c, A, | G G, A, G- | G G G E, G, | A A G- | E D, E, G E, D, | C C, D, C-',
    'C | C | C | C | C | F/C | C/G | C',
  ],
} satisfies Record<string, [melody: string, chords: string]>;

export type PieceTitle = keyof typeof WRITTEN;

const LENGTHS: Readonly<Record<string, number>> = { ',': -0.5, '.': 0.5, '-': 1 };

function noteOf(written: string, at: number): PieceNote {
  const [, low, letter, sharp, lasts] = /^(_?)([A-Ga-g])(#?)([,.-]*)$/.exec(written) ?? [];
  const octave = low ? 3 : letter < 'a' ? 4 : 5;
  const beats = Array.from(lasts).reduce((sum, sign) => sum + LENGTHS[sign], 1);
  return { pitch: pitchOf(`${letter.toUpperCase()}${octave}`) + (sharp ? 1 : 0), at, beats };
}

/** From the G below upwards, so that no root lies lower than a small speaker reaches. */
function chordOf(written: string) {
  const [, letter, sharp, minor] = /^([A-G])(#?)(m?)$/.exec(written) ?? [];
  const root = pitchOf(`${letter}3`) + (sharp ? 1 : 0);
  const low = root >= pitchOf('G3') ? root - 12 : root;
  return [low, low + (minor ? 3 : 4) + 12, low + 7];
}

function readPiece(title: string, [melody, harmony]: readonly [string, string]): Piece {
  const notes: PieceNote[] = [];
  const chords: PieceChord[] = [];
  const names = harmony.split(' | ');
  let at = 0;
  melody.split(' | ').forEach((bar, n) => {
    const from = at;
    for (const written of bar.split(' ')) {
      notes.push(noteOf(written, at));
      at += notes[notes.length - 1].beats;
    }
    const parts = names[n].split('/');
    parts.forEach((name, part) => {
      const beats = (at - from) / parts.length;
      chords.push({ pitches: chordOf(name), at: from + part * beats, beats });
    });
  });
  return { title, notes, chords, beats: at };
}

export const PIECES: readonly Piece[] = Object.entries(WRITTEN).map(([title, written]) => readPiece(title, written));

export const pieceCalled = (title: PieceTitle) => PIECES.find((piece) => piece.title === title) as Piece;
