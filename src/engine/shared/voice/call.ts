/** A note of an instrument, by its number from the lowest up, and the seconds until the next one. */
export type Sung = { note: number; seconds: number };

/** An instrument that plays by itself. */
export type Recital = {
  phrase: readonly Sung[];
  next: number;
  /** Seconds until the next note. */
  left: number;
};

export const recite = (phrase: readonly Sung[], after = 0): Recital => {
  'worklet';
  return { phrase, next: 0, left: after };
};

/** Moves it on, and gives the notes that are due. It has ended once `left` has run out after the last of them. */
export function stepRecital(recital: Recital, dt: number) {
  'worklet';
  const due: Sung[] = [];
  recital.left -= dt;
  while (recital.left <= 0 && recital.next < recital.phrase.length) {
    const sung = recital.phrase[recital.next++];
    recital.left += sung.seconds;
    due.push(sung);
  }
  return due;
}

export const hasEnded = ({ phrase, next, left }: Recital) => {
  'worklet';
  return next >= phrase.length && left <= 0;
};

/** Of a long call only the end is answered. */
const MOST = 8;
/** The last note rings for so long at least. */
const RINGS = 0.7;

/** The note nearest to this one that a tune may end on: the first of the five, in any octave. */
function home(note: number, notes: number) {
  'worklet';
  const near = 5 * Math.round(note / 5);
  return near < notes ? near : near - 5;
}

/**
 * What an instrument of C D E G A says to a call: it has listened, so the rhythm is the same, and yet it means something of its own.
 * `turn` counts how often it has answered; `notes` is how many it has.
 */
export function answerTo(call: readonly Sung[], turn: number, notes: number): Sung[] {
  'worklet';
  const heard = call.slice(-MOST);
  const last = heard.length - 1;
  const way = turn % 4;
  return heard.map(({ seconds }, at) => {
    'worklet';
    // The same again, one step higher, backwards, and each note mirrored about the first.
    const { note } = heard[way === 2 ? last - at : at];
    const changed = way === 1 ? note + 1 : way === 3 ? 2 * heard[0].note - note : note;
    const kept = changed < 0 || changed >= notes ? note : changed;
    return { note: at === last ? home(kept, notes) : kept, seconds: at === last ? Math.max(RINGS, seconds) : seconds };
  });
}
