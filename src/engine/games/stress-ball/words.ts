import { type BallEvent, type Kept, moodOf } from './foam';
import { signOf } from './signs';

/** What is the matter with him, the first time and later on. */
const MORNINGS = {
  hot: ['Squeeze him where he glows.', 'Somebody set an alarm. Squeeze him.'],
  hiccups: ['He drank too fast. Rest one finger on him.', 'Hiccups again. It was the milk.'],
  knots: ['He slept badly. Rub the knots out.', 'He slept on his key again. Rub the knots out.'],
  awake: ['He is wide awake. Rock him, slowly.', 'He had a coffee. Rock him, slowly.'],
};

export const morningOf = (round: number) => MORNINGS[moodOf(round)][round < 4 ? 0 : 1];

/** A line of words for what just happened; an empty one takes the last away. */
export function lineFor(event: BallEvent, again: boolean): string | undefined {
  switch (event.what) {
    case 'wakes':
      return morningOf(event.round);
    case 'squeezed':
      return event.long > 1 ? '' : undefined;
    case 'cools':
      return '';
    case 'startled':
      return 'Fright helps.';
    case 'hic':
      if (again) return 'For a moment.';
      return event.tight ? 'Too tight, he slipped out. One light finger will do.' : event.held ? '' : undefined;
    case 'rocks':
      return event.slow ? '' : 'Slower. He thinks that it is a dance.';
    case 'slips':
      return 'It slips away. Rub it, round and round.';
    case 'loosened':
      return '';
  }
}

const HEATS = ['yellow and soft', 'orange', 'red and tight'];

const starsOf = (count: number) => (count === 1 ? 'one star' : `${count} stars`);

/** What a screen reader says of him. */
export function labelFor({ heat, asleep, stars, round, knots }: Kept) {
  if (asleep)
    return `A ball of foam, asleep. He shines like the moon${stars.length > 0 ? `, under ${starsOf(stars.length)}` : ''}. In the sky there is ${signOf(round).name}.`;
  const look = HEATS[Math.round(2 * heat)];
  const mood = moodOf(round);
  const more =
    mood === 'awake'
      ? ' He is wide awake.'
      : mood === 'hiccups'
        ? ' He has the hiccups.'
        : mood === 'knots' && knots.length > 0
          ? ` Knots under his skin: ${knots.length}.`
          : '';
  return `A ball of foam with a face, ${look}.${more}`;
}

export function deedsFor({ asleep, round }: Kept) {
  if (asleep) return [{ name: 'activate', label: 'Wake him' }];
  const label = { hot: 'Squeeze him', hiccups: 'Rest a hand on him', knots: 'Rub a knot out', awake: 'Rock him' }[moodOf(round)];
  return [{ name: 'activate', label }];
}

/** What is only said, for who does not see it. */
export function saidFor(event: BallEvent): string | undefined {
  switch (event.what) {
    case 'squeezed':
      return event.long > 1 ? 'He swells back.' : undefined;
    case 'cools':
      return 'Some of his heat steams off.';
    case 'yawns':
      return 'He yawns.';
    case 'hic':
      return event.held ? `Held. ${event.left} left.` : 'Hic.';
    case 'rocks':
      return event.slow ? 'He sways, and grows heavier.' : undefined;
    case 'loosened':
      return event.left > 0 ? `Gone. ${event.left} left.` : 'The last one is gone.';
    case 'sleeps':
      return 'He has fallen asleep, and lights the room.';
    case 'moth':
      return 'A moth comes to his light.';
  }
}
