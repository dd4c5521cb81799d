import type { Place } from './place';
import { type BalloonEvent, colouredBy, type Kept, kindOf, muralOf } from './world';

/** What a wall asks for, until its first balloon has answered. */
export const firstLine = ({ round, marks, done }: Kept) => (done || marks.length > 0 ? undefined : askOf(round));

/** What the hand does there. */
export function askOf(round: number) {
  switch (kindOf(round)) {
    case 'plain':
      return round === 0 ? 'Tap a balloon. Or hold the air to blow one up.' : 'Tap a balloon.';
    case 'inside':
      return 'Some have another one inside. Catch it, if you like.';
    case 'cactus':
      return 'Fingers are too soft today. Pick up the cactus.';
    case 'long':
      return 'Stroke across a long one, three times.';
    case 'pegs':
      return 'Touch one to pull its peg off, and lead it with your finger.';
    case 'ceiling':
      return 'Your picture has flown off. Burst left and right by turns.';
  }
}

/** What is said about something that just happened. */
export function lineFor(event: BalloonEvent) {
  switch (event.what) {
    case 'dog':
      return 'A dog. Better not burst that one.';
    case 'askew':
      return 'Not quite straight. Give it a push.';
    case 'young':
      return 'Young again. It has been saving up colours all night.';
  }
}

/** What was drawn on the wall in wax. */
const DRAWN = [
  'A balloon trip',
  'A sleeping whale',
  'An apple tree with a swing',
  'A balloon dog',
  'A cat on a roof',
  'An elephant in the garden',
] as const;

export const drawnOn = (round: number) => DRAWN[muralOf(round)];

/** A dry line for who has stepped back. */
const ENDS = [
  'A balloon trip. It was there all along.',
  'A whale. It slept through all of it.',
  'An apple tree. The hedgehog has time.',
  'A balloon dog. He sat for it himself.',
  'A cat. She has seen louder birthdays.',
  'An elephant. The flowers had asked for her.',
] as const;

export const endOf = ({ round, album }: Kept) =>
  kindOf(round) === 'ceiling'
    ? album.length < 6
      ? 'All of them yours. One nail is still free.'
      : 'All of them yours.'
    : ENDS[muralOf(round)];

/** For those who can't see it. */
export function labelFor({ round, done, marks }: Kept, place: Place) {
  if (kindOf(round) === 'ceiling')
    return done ? 'Your pictures, side by side on the wall' : 'Your last picture hangs from nine balloons at the ceiling';
  if (done) return `${drawnOn(round)}, in colours, in a frame`;
  if (marks.length === 0) return 'Balloons before a white wall';
  const share = Math.round(10 * colouredBy(marks, place));
  return `Balloons before a wall, ${share === 0 ? 'with its first colours' : `${10 * share} percent coloured`}`;
}

export function saidFor(event: BalloonEvent) {
  switch (event.what) {
    case 'blubber':
      return 'A balloon shoots around the room.';
    case 'squeak':
      return 'Twisted.';
    case 'unpegged':
      return 'The peg is off.';
    case 'nailed':
      return 'The picture is back on its nail.';
  }
}
