/**
 * How the browser's test tries a game, from `journey.ts` in its folder: it opens, answers one touch, and is found so after a reload in a
 * smaller window. A game that is the first of its kind has a spec of its own as well, with a whole round.
 */
export type Journey = {
  /** What can be read, by label or text, when somebody new opens the game. */
  first: string | RegExp;
  /** The way of one finger in a window of 412 × 915 points; a single place is a tap. */
  touch: readonly (readonly [x: number, y: number])[];
  /** What can be read then, and after the reload. */
  after: string | RegExp;
};
