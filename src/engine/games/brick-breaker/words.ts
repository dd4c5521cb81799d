import { counted } from '@/kit/numbers/counted';
import type { Kind } from './walls';
import type { Kept } from './world';

const BEGINS: Record<Kind, string> = {
  wall: 'Send the ball through the gap, and wait.',
  curtain: 'These bricks hang on cords.\nPull them aside with another finger.',
  arch: 'Aim for the gold brick. It holds up the others.',
  sling: 'No bat today. Pull the ball down, aim, and let go.',
  flips: 'Two bats. Tap left or right to flip one up.',
};
export const DRAG = 'Drag the bat under the ball.\nThere is a gap in the wall.';
export const KNOCK = 'There is still a light on. Knock.';

export const beginning = (kind: Kind, nth: number) => (nth ? BEGINS[kind] : DRAG);
/** What is said to somebody who comes back to this wall: its own rule, if it has one. */
export const hello = (kind: Kind, { wall, gone, over }: Kept) =>
  over || (kind === 'wall' && (wall || gone.length)) ? undefined : beginning(kind, wall);
export const yours = (left: number) => `The ball is yours. ${counted(left, 'brick')} left.`;
export const runLine = (run: number) => `${run} at one go.`;

export function result({ most }: Kept, best: number) {
  if (best >= 12) return `${best} bricks at one go. None saw it coming.`;
  return most > best && most > 11 ? 'No brick was lost.' : 'No brick was lost. Some now live together.';
}

export function describe({ over }: Kept, left: number, kind: Kind) {
  if (over) return 'The bricks have built a house, with the ball as its lamp';
  return `${kind === 'curtain' ? 'A curtain' : kind === 'arch' ? 'An arch' : 'A wall'} of ${counted(left, 'brick')}`;
}
