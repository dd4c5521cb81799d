import { fiveNotes } from '../../shared/voice/notes';

/** What a note becomes at each return, in steps of the five notes: an octave is five of them. */
const WAYS = [
  [0, 5, 7, 2, 5, 9, 4, 10],
  [0, 2, 5, 3, -2, 5, 7, 5],
  [0, 5, 3, 5, 8, 0, 5, 10],
  [0, -3, 5, 2, 7, 4, 5, 9],
  [0, 3, 5, 8, 5, 1, 6, 5],
];

/** On which of the notes the rim of each record lies: so each has a mood of its own. */
const RIMS = [5, 3, 6, 4, 7];

const DAY = fiveNotes('C3', 19);
const NIGHT = fiveNotes('C2', 19);

/** By day the record plays an octave higher. */
export const isDeep = (hour: number) => hour >= 19 || hour < 7;

type Note = { groove: number; way: number; round: number; piece: number; low?: boolean };

/** How a touch is heard at once (round 0), and each time that it comes round: other, softer, slower to swell and farther away. */
export function returned({ groove, way, round, piece, low }: Note, deep: boolean) {
  const notes = deep ? NIGHT : DAY;
  let step = RIMS[piece % RIMS.length] + groove + WAYS[way % WAYS.length][round];
  if (step >= notes.length) step -= 10; // two octaves: one could bring back the note before
  const high = step / notes.length;
  return {
    pitch: notes[step] - (low ? 12 : 0),
    loudness: (0.68 - 0.12 * high) * 0.89 ** round,
    swell: round === 0 ? 0.04 : 0.11 + 0.05 * round,
    far: round / 7,
  };
}
