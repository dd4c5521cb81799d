import { TUNES } from './tunes';

/** A tune that waits: which one, and how many of its notes have been played. */
export type Waiting = { tune: number; at: number };

/** The tune wanted by a save, which may know more tunes than there are. */
const tuneOf = ({ tune }: Waiting) => {
  'worklet';
  return TUNES[tune % TUNES.length];
};

export const waitingTune = (waiting: Waiting) => {
  'worklet';
  return { ...tuneOf(waiting), next: tuneOf(waiting).notes[waiting.at] };
};

/** What waits after a note was played: another note than the one it waits for changes nothing. */
export function heardNote(waiting: Waiting, pitch: number): Waiting {
  'worklet';
  return tuneOf(waiting).notes[waiting.at] === pitch ? { ...waiting, at: waiting.at + 1 } : waiting;
}

export const isOver = (waiting: Waiting) => {
  'worklet';
  return waiting.at >= tuneOf(waiting).notes.length;
};

export const nextTune = ({ tune }: Waiting): Waiting => {
  'worklet';
  return { tune: (tune + 1) % TUNES.length, at: 0 };
};

/** Where the phrase begins that a tune has come to, and where the next one does. */
export function phraseAt(waiting: Waiting) {
  'worklet';
  const { notes, phrases } = tuneOf(waiting);
  let from = 0;
  let to = notes.length;
  for (const phrase of phrases) {
    if (phrase <= waiting.at) from = phrase;
    else to = Math.min(to, phrase);
  }
  return { from, to };
}

/** Who comes back to a tune begins its phrase again: nobody remembers half of one. */
export function takenUp(waiting: Waiting): Waiting {
  'worklet';
  return { ...waiting, at: phraseAt(waiting).from };
}
