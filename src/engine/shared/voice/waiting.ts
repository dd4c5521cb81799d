import { TUNES } from './tunes';

/** A tune that waits: which one, and how many of its notes have been played. */
export type Waiting = { tune: number; at: number };

/** The tune wanted by a save, which may know more tunes than there are. */
const tuneOf = ({ tune }: Waiting) => TUNES[tune % TUNES.length];

export const waitingTune = (waiting: Waiting) => ({ ...tuneOf(waiting), next: tuneOf(waiting).notes[waiting.at] });

/** What waits after a note was played: another note than the one it waits for changes nothing. */
export function heardNote(waiting: Waiting, pitch: number): Waiting {
  return tuneOf(waiting).notes[waiting.at] === pitch ? { ...waiting, at: waiting.at + 1 } : waiting;
}

export const isOver = (waiting: Waiting) => waiting.at >= tuneOf(waiting).notes.length;

export const nextTune = ({ tune }: Waiting): Waiting => ({ tune: (tune + 1) % TUNES.length, at: 0 });

/** Who comes back to a tune begins its phrase again: nobody remembers half of one. */
export function takenUp(waiting: Waiting): Waiting {
  const begun = tuneOf(waiting).phrases.filter((phrase) => phrase <= waiting.at);
  return { ...waiting, at: begun[begun.length - 1] ?? 0 };
}
