import { PIECES, type Piece as Written } from '../../shared/voice/pieces';
import type { Drawing } from './drawing';

/** A piece in rows: where the melody is played, and which black keys the other hand plays beneath it. */
export type Song = {
  title: string;
  rows: number;
  /** Rows a second, until the player's own pace is known. */
  pace: number;
  /** `also` is a second key in its row, for the other thumb. */
  notes: {
    row: number;
    lane: number;
    pitch: number;
    /** A second voice, not far below. */
    below: number;
    also?: { lane: number; pitch: number };
    /** The ladybird dozes here. Woken on its key, it flies up over these. */
    run?: number[];
  }[];
  under: { row: number; seam: number; pitch: number }[];
  /** What the ribbon draws when it is over. */
  drawing: Drawing;
};

/** Any key plays; only the golden one is loud; some want both thumbs. */
export type Grade = 'any' | 'lanes' | 'thumbs';
const GRADES = ['any', 'lanes', 'thumbs'] as const;
const EACH = PIECES.length / GRADES.length;

const DRAWINGS: Partial<Record<string, Drawing>> = {
  'Twinkle, Twinkle': 'star',
  'Frère Jacques': 'bell',
  'Row, Row, Row Your Boat': 'boat',
  'London Bridge': 'boat',
  "Brahms' Lullaby": 'flower',
  'Silent Night': 'bell',
  'Amazing Grace': 'heart',
  'Jingle Bells': 'bell',
  'Skye Boat Song': 'boat',
  Sakura: 'flower',
  'Morning Mood': 'star',
  Arirang: 'heart',
  Greensleeves: 'heart',
  'Jesu, Joy': 'star',
  'For Elise': 'flower',
  'Jasmine Flower': 'flower',
};

/** Higher is further right, and at the edge it begins again at the left: so lanes move as the tune does. */
function lanesOf({ notes }: Written) {
  let lane = 1;
  let same = 0;
  return notes.map(({ pitch }, n) => {
    const way = n ? Math.sign(pitch - notes[n - 1].pitch) : 0;
    same = way === 0 ? same + 1 : 0;
    // Three in one lane would look like one long key.
    const step = way || (same % 2 === 0 && n ? 1 : 0);
    lane = (lane + step + 3) % 3;
    return lane;
  });
}

/** Notes that linger have time for a run above them; where none does, the ladybird dozes after a while all the same. */
function napsOf({ notes, beats }: Written, apart: number) {
  const naps = new Set<number>();
  let last = 0;
  for (let n = 3; n < notes.length - 1; n++) {
    const lingers = notes[n + 1].at - notes[n].at > (1.3 * beats) / notes.length;
    if (n - last < (lingers ? apart : 2 * apart)) continue;
    naps.add(n);
    last = n;
  }
  return naps;
}

function songOf(piece: Written, grade: Grade): Song {
  const { title, notes, chords, beats } = piece;
  const fine = notes.some(({ at }) => at % 1 !== 0) ? 2 : 1;
  const lanes = lanesOf(piece);
  const naps = napsOf(piece, grade === 'thumbs' ? 12 : 6);
  const chordAt = (at: number) => chords.findLast((chord) => chord.at <= at) ?? chords[0];
  return {
    title,
    rows: Math.ceil(beats * fine) + 1,
    pace: 1.7 * fine,
    notes: notes.map(({ pitch, at }, n) => {
      const chord = chordAt(at);
      const tones = chord.pitches.flatMap((low) => [low, low + 12, low + 24, low + 36]).sort((a, b) => a - b);
      const below = Math.max(...tones.filter((low) => low <= pitch - 3));
      const note = { row: Math.round(at * fine), lane: lanes[n], pitch, below };
      if (naps.has(n)) return { ...note, run: tones.filter((high) => high >= pitch + 3).slice(0, 4) };
      if (grade !== 'thumbs' || chord.at !== at || n === 0) return note;
      return { ...note, also: { lane: (lanes[n] + (n % 2 ? 1 : 2)) % 3, pitch: below } };
    }),
    under: chords.flatMap(({ pitches: [root, third, fifth], at, beats: long }, bar) =>
      Array.from({ length: Math.max(1, Math.round(long)) }, (_, beat) => ({
        row: Math.round((at + beat) * fine),
        seam: (bar + beat) % 2,
        pitch: [root, fifth, third, fifth][beat % 4],
      })),
    ),
    drawing: DRAWINGS[title] ?? 'clef',
  };
}

export const gradeOf = (round: number): Grade => GRADES[round % GRADES.length];

/** So many rounds until a song comes again. */
export const SONGS = PIECES.length;

/** Each round is of another grade than the last one: all pieces come before one comes again. */
export const songAt = (round: number) => {
  const grade = round % GRADES.length;
  return songOf(PIECES[grade * EACH + (Math.floor(round / GRADES.length) % EACH)], GRADES[grade]);
};
