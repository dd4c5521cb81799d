/**
 * How it has snowed: powder that flies; wet snow that rolls up; a crust that breaks in plates; powder, and then a snow plough; a path that
 * only the cat knows; and snow that is beaten flat for a sledge.
 */
export type Kind = 'powder' | 'wet' | 'crust' | 'plough' | 'tracks' | 'flat';
const KINDS: readonly Kind[] = ['powder', 'wet', 'crust', 'plough', 'tracks', 'flat'];
export const kindOf = (round: number): Kind => KINDS[round % KINDS.length];

/** How much red, green and blue the walls have of those in their picture. */
const WALLS: readonly (readonly [number, number, number])[] = [
  [1, 1, 1],
  [1.22, 1.02, 0.84],
  [0.92, 1.08, 0.86],
  [1.2, 0.9, 0.9],
  [1.06, 1.06, 1.04],
  [0.94, 0.94, 1.14],
];
export const wallsOf = (round: number) => WALLS[round % WALLS.length];
