/** What each jacket asks of the hand; then the first again, with others asleep. */
export const TWISTS = ['plain', 'strap', 'twins', 'halves', 'stiff', 'inside'] as const;
export type Twist = (typeof TWISTS)[number];

export const twistOf = (round: number): Twist => {
  'worklet';
  return TWISTS[round % TWISTS.length];
};

/** Where the zip of a jacket is rusty that was left in the rain, from top to bottom. */
export const RUST: readonly number[] = [0, 0, 0, 1, 1, 0, 0, 0, 1, 1, 1, 0, 0, 0, 0, 0];
/** Above this a slider sticks. */
export const RUSTY = 0.25;
