import { counted } from '@/kit/numbers/counted';
import { kindOf } from './night';
import type { Kept, StarEvent } from './world';

const LESSONS = {
  meadow: 'Slide the basket under the stars.',
  cloud: 'Catch what falls past the cloud.',
  flyer: 'Slide the basket under the stars.',
  lamp: 'Catch the big one first.',
  both: 'The cloud is back. Shake it.',
  moon: 'Push the basket to and fro.',
};

export function beginning({ night, notes, phase, tune, large }: Kept) {
  if (phase === 'full') return 'Pull the basket over to one side.';
  if (phase === 'sky' || notes.length > 1 || large) return undefined;
  return tune.length ? 'Yesterday’s tune. The lowest star falls first.' : LESSONS[kindOf(night)];
}

const ending = ({ notes, missed }: Kept) =>
  missed.length
    ? `${counted(notes.length + 1, 'star')} in the sky, ${counted(missed.length, 'flower')} in the grass.`
    : 'All of them are back up. Touch them.';

export function lineFor({ what, row }: StarEvent, kept: Kept) {
  const { night, notes, missed } = kept;
  if (what === 'sky') return ending(kept);
  const kind = kindOf(night);
  if (what === 'last') return 'Pull the basket over to one side.';
  if (what === 'wish') return kind === 'lamp' ? 'One more. It is very small.' : 'Time for a wish.';
  if (what === 'waits') return 'The stars wait until you are back.';
  if (what === 'cloud' && night === 1) return 'The cloud keeps them. Take hold of it, and shake.';
  if (what === 'slips' && night === 1) return 'It was only holding them.';
  if (what === 'flies') return 'Run along beneath it.';
  if (what === 'hops') return 'Gently. One hopped out.';
  if (what === 'caught' && kind === 'lamp' && notes.length === 0) return 'Now keep still. The others come to the light.';
  if (what === 'missed' && night === 0 && missed.length === 1) return 'Missed. It is a flower now.';
  if (what === 'caught' && row === 12 && night === 0) return 'Twelve in a row. The basket hums along.';
}

export function labelFor({ notes, large, phase, missed }: Kept) {
  const stars = counted(notes.length + (large ? 1 : 0), 'star');
  if (phase === 'sky') return `An empty basket, and ${stars} in the sky`;
  const flowers = missed.length ? `, and ${counted(missed.length, 'flower')} in the grass` : '';
  return `${phase === 'full' ? 'A full basket' : 'A basket'} with ${stars}${flowers}`;
}

export function heard({ what }: StarEvent) {
  if (what === 'last') return 'The last star is in the basket';
  if (what === 'sky') return 'They all float back up';
  if (what === 'hops') return 'A star hopped out of the basket';
}
