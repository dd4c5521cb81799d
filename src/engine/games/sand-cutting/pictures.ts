/** Left, top, width and height of what is shipped as pictures, around the place on the ground where it stands. */
export const PICTURES = {
  plate: [-182, -86, 364, 204],
  blade: [-60, -256, 120, 304],
  mould: [-142, -264, 284, 336],
} as const;

/** The crab in each of its poses, side by side: two steps, and with lifted claws. */
export const CRAB = [-36, -48, 72, 64] as const;
export const POSES = 3;

/** What it finds in the sand, also side by side. */
export const FIND = [-14, -24, 28, 30] as const;
export const FINDS = ['a button', 'a flag', 'a bottle top', 'a marble', 'a die', 'a key', 'a thimble', 'a cocktail umbrella'] as const;
