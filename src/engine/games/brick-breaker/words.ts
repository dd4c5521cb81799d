import { counted } from '@/kit/numbers/counted';
import type { Kind } from './walls';
import type { Kept } from './world';

const BEGINS: Record<Kind, string> = {
  wall: 'Send the ball through the gap, and wait.',
  curtain: 'These hang on cords.\nDraw them aside with another finger.',
  arch: 'The one with the gold holds all the others.',
  sling: 'No bat today. Pull the ball down, aim, and let go.',
  flips: 'Two bats. Tap left or right to flip one up.',
};
export const DRAG = 'Drag the bat under the ball.\nThere is a gap in the wall.';
export const KNOCK = 'There is still a light on. Knock.';

export const beginning = (kind: Kind, nth: number) => (nth ? BEGINS[kind] : DRAG);
export const runLine = (run: number) => `${run} at one go.`;

export function result({ most }: Kept, best: number) {
  if (best >= 12) return `${best} bricks at one go. None of them saw it coming.`;
  return most > best && most > 11 ? 'No brick was lost.' : 'No brick was lost. Some have moved in with others.';
}

export function describe({ over }: Kept, left: number, kind: Kind) {
  if (over) return 'The bricks have built a house, with the ball as its lamp';
  return `${kind === 'curtain' ? 'A curtain' : kind === 'arch' ? 'An arch' : 'A wall'} of ${counted(left, 'brick')}`;
}
