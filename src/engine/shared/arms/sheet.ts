// The picture of all arms, as `media/scene-art/shared/arms` paints it. Measures are in parts of a hand: what it holds is 43 wide from its
// middle to its edge. The maker paints by this, and games cut by it.

/** Pixels for each part. */
export const DETAIL = 1.5;
/** The dog, the cat, the owl. */
export const GUESTS = 3;
/** A hand that reaches up from behind something, and one that lies open on the table, towards you. */
export const POSES = ['up', 'open'] as const;
export type Pose = (typeof POSES)[number];

type Box = {
  width: number;
  height: number;
  /** The middle of what it holds. */
  x: number;
  y: number;
};
export const HAND: Record<Pose, Box> = {
  up: { width: 160, height: 200, x: 80, y: 80 },
  open: { width: 160, height: 172, x: 80, y: 106 },
};
/** From the middle of the hand to where the sleeve begins. */
export const WRIST = 74;
/** A sleeve, from its cuff upwards. */
export const SLEEVE = { width: 104, height: 420 };

const ROW = HAND.up.height + HAND.open.height;
export const SHEET = { width: GUESTS * (2 * HAND.up.width + SLEEVE.width) * DETAIL, height: Math.max(ROW, SLEEVE.height) * DETAIL };

/** Where each picture lies, in pixels: whole hands, the fingers alone that close over what is held, and sleeves. */
export const handAt = (pose: Pose, guest: number, part: 'hand' | 'fingers') => ({
  x: (2 * guest + (part === 'hand' ? 0 : 1)) * HAND.up.width * DETAIL,
  y: pose === 'up' ? 0 : HAND.up.height * DETAIL,
  width: HAND[pose].width * DETAIL,
  height: HAND[pose].height * DETAIL,
});
export function sleeveAt(guest: number) {
  'worklet';
  return {
    x: (2 * GUESTS * HAND.up.width + guest * SLEEVE.width) * DETAIL,
    y: 0,
    width: SLEEVE.width * DETAIL,
    height: SLEEVE.height * DETAIL,
  };
}
