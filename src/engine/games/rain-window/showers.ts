/** What else happens while it rains. */
export type Weather = 'calm' | 'gusts' | 'cat' | 'frost';
const WEATHERS: readonly Weather[] = ['calm', 'gusts', 'cat', 'frost', 'calm', 'cat', 'gusts', 'frost'];

/** The first shower has nothing but rain; then they take turns. */
export function weatherOf(shower: number) {
  'worklet';
  return WEATHERS[shower % WEATHERS.length];
}

/** What the two carry that race: one a petal, the other a leaf. */
export const PETAL = 0;
export const LEAF = 1;
export const NOTHING = -1;

/** Places are shares of the glass, sizes of its width. */
export type KeptDrop = readonly [x: number, y: number, size: number, carries: number, drunk: number];

export type Kept = {
  shower: number;
  /** Whether it is over, and the sun is out. */
  clear: boolean;
  drops: readonly KeptDrop[];
  /** Where fingers have been: the mist comes back everywhere but there. Shares of the glass, in thousandths, x and y by turns. */
  lines: readonly (readonly number[])[];
  /** What the winners have left on the sill. */
  sill: readonly number[];
};

export const FIRST: Kept = { shower: 0, clear: false, drops: [], lines: [], sill: [] };
/** So many lines the glass remembers, and so many things lie on the sill. */
export const LINES = 12;
export const SILL = 9;
