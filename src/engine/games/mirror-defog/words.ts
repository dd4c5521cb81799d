import type { Answer } from './answers';
import { BATHERS, type Bather, type Kept, type MirrorEvent } from './world';

const CAUGHT: Readonly<Record<Bather, string>> = {
  duck: 'So it was the duck.',
  octopus: 'An octopus. That explains the speed.',
  bear: 'He thought he had locked the door.',
  penguin: 'He asks for colder water.',
  crocodile: 'He only came to borrow the soap.',
  cat: 'You saw nothing.',
};
const DREW: Readonly<Record<Answer, string>> = {
  face: 'a face in your ring',
  fish: 'a fish in your ring',
  sun: 'rays around your ring',
  apple: 'a stem and a leaf on your ring',
  balloon: 'a string on your ring',
  hat: 'a hat on it',
  ears: 'ears and whiskers on it',
  petals: 'petals around your dot',
  bird: 'a bird on your line',
  boat: 'a boat on your line',
  flower: 'a flower on your stem',
  snail: 'a snail on it',
  star: 'a star beside it',
  says: 'a speech bubble around your word',
  heart: 'a heart under your word',
  arrow: 'an arrow through your heart',
  writes: 'letters, and answers your word',
  begun: 'something, and leaves the rest to you',
};

export const batherOf = ({ round }: Kept) => BATHERS[round % BATHERS.length];
export const sayOf = (kept: Kept) => CAUGHT[batherOf(kept)];

/** Said to everybody, and only while it is news. */
export function lineFor(event: MirrorEvent, { round, past }: Kept) {
  if (event.what === 'answer' && round === 0) return past.length ? undefined : 'Somebody draws along. Your turn.';
  if (event.what === 'appears') return round === 0 && !past.length ? 'Somebody drew here before you.' : 'The glass remembers.';
  if (event.what === 'forgot') return 'The glass has forgotten everything.';
  if (event.what === 'over') return 'Steamed over. Rest a finger on it, and breathe.';
  if (event.what === 'clear') return '';
}

export function saidFor(event: MirrorEvent, kept: Kept) {
  if (event.what === 'answer') return `Somebody draws ${DREW[event.answer]}.`;
  if (event.what === 'clear') return `The mirror is clear. In the tub behind you: ${batherOf(kept)}. ${sayOf(kept)}`;
}

export const labelFor = ({ clear, now }: Kept) =>
  clear ? 'A clear mirror' : now.length ? 'A steamed mirror with a drawing' : 'A steamed mirror';
