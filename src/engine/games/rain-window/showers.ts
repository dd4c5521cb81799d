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

/** How often one of them must be down before the rain stops. On ice one way is long enough. */
export function enoughFor(weather: Weather) {
  'worklet';
  return weather === 'frost' ? 1 : 2;
}

/** Places are shares of the glass, sizes of its width. */
export type KeptDrop = readonly [x: number, y: number, size: number, carries: number, drunk: number];

export type Kept = {
  shower: number;
  /** Whether it is over, and the sun is out. */
  clear: boolean;
  drops: readonly KeptDrop[];
  /** Where fingers have been: the mist comes back everywhere but there. Shares of the glass, in thousandths, x and y by turns. */
  lines: readonly (readonly number[])[];
  /** What the drops that raced have left on the sill. */
  sill: readonly number[];
  /** How often the one with the petal was down in this shower, and the one with the leaf. */
  down: readonly [petal: number, leaf: number];
};

export const FIRST: Kept = { shower: 0, clear: false, drops: [], lines: [], sill: [], down: [0, 0] };
/** So many lines the glass remembers, and so many things lie on the sill. */
export const LINES = 12;
export const SILL = 9;
