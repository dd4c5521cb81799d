import { pitchOf } from '../../shared/voice/notes';
import { PIECES } from '../../shared/voice/pieces';

/** The old tune that waits, and how many of its notes have been played. */
export type Next = { tune: number; at: number };

const LOWEST = pitchOf('C4');

/** Those that stay between the eight white keys, with the chord that begins under a note. */
const TUNES = PIECES.filter(({ notes }) => notes.every(({ pitch }) => pitch >= LOWEST && pitch <= LOWEST + 12)).map(
  ({ title, notes, chords }) => ({
    title,
    keys: notes.map(({ pitch }) => pitch - LOWEST),
    under: notes.map(({ at, beats }) => chords.find((chord) => chord.at >= at && chord.at < at + beats)?.pitches),
  }),
);

export const nextOf = ({ tune, at }: Next) => {
  'worklet';
  const { title, keys } = TUNES[tune % TUNES.length];
  return { title, key: keys[at % keys.length] };
};

type Heard = { next: Next; pitches?: readonly number[]; over?: string };

/** What follows from a note: what the other hand plays to it, and what waits then. Other notes than the one that waits change nothing. */
export function heardTune(next: Next, key: number): Heard {
  'worklet';
  const { title, keys, under } = TUNES[next.tune % TUNES.length];
  if (keys[next.at % keys.length] !== key) return { next };
  const pitches = under[next.at % keys.length];
  if (next.at + 1 < keys.length) return { next: { tune: next.tune, at: next.at + 1 }, pitches };
  return { next: { tune: (next.tune + 1) % TUNES.length, at: 0 }, pitches, over: title };
}
