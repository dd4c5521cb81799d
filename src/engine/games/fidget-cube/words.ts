import { LIVES, type Twist, twistOf } from './lives';
import { SIDES, type Side } from './sim';

export const BEGIN = 'Press, turn, flick. Drag a corner to turn the block.';
export const FIRST_FOUND = 'That answered deeper. Find one on each side.';

/** Said when a life begins that wants another hand. */
const TWISTED: Record<Twist, string | undefined> = {
  plain: undefined,
  through: 'These buttons go right through.',
  wound: 'Wind up the dial, and let go.',
  folds: undefined,
};
export const beginning = (life: number) => TWISTED[twistOf(life)];

export const STIFF = 'It is out on the far side. Turn the block over.';
export const FOLD = 'Tap a side to change it. Then push all four in.';
export const SLEPT = 'It lay down on its own, with the side up that you like best.';

const NAMES: Record<Side, string> = {
  buttons: 'Buttons',
  dial: 'Dial',
  stick: 'Stick',
  switch: 'Switch',
  wheels: 'Wheels',
  hollow: 'Thumb rest',
};
export const sideLabel = (side: Side, found: boolean) => `${NAMES[side]}${found ? ', found' : ''}`;

export const labelOf = (found: readonly boolean[]) =>
  `A block with ${SIDES.length} sides: ${found.filter(Boolean).length} of ${SIDES.length} answered deeper`;

const COLOURS = ['mint', 'coral', 'teal', 'sand', 'lilac', 'plum'] as const;
/** What was finished, as people call it. */
export const finished = (life: number) => `The ${COLOURS[life % LIVES.length]} block, inside out`;
