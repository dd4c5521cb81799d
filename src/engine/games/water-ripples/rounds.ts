/** What a basin asks for. The far bell is 0, the near one 1, and 2 is the duck's. */
export type Round = {
  bells: readonly number[];
  /** Its drops stay small: they have to keep time. */
  light?: boolean;
};

export const DUCK = 2;
const ROUNDS: readonly Round[] = [
  { bells: [0] },
  { bells: [0, 1] },
  { bells: [DUCK] },
  { bells: [0], light: true },
  { bells: [0, DUCK] },
  { bells: [0, 1], light: true },
  { bells: [DUCK], light: true },
];

/** After the last it goes on with the second. */
export const roundAt = (n: number) => ROUNDS[n < ROUNDS.length ? n : 1 + ((n - 1) % (ROUNDS.length - 1))];

/** Where drops have fallen, and how heavy they were, from 0 to 1. Places are shares of the basin, from its middle. */
export type Fallen = readonly [x: number, y: number, size: number];
/** A finished basin, as it stands on the table: its glaze remembers the last drops. */
export type Bowl = { round: number; drops: readonly Fallen[]; day: string };
export const REMEMBERS = 4;

export type Kept = {
  round: number;
  rung: number[];
  /** Where the duck floats, as shares of the basin from its middle. */
  duck: readonly [x: number, y: number];
  drops: readonly Fallen[];
  /** Whether its rings stand still. */
  set: boolean;
  bowls: readonly Bowl[];
  /** The last day on which somebody was told of what lies in them. */
  told: string;
};

/** Where the duck waits. */
export const START = [0.42, -0.1] as const;
export const FIRST: Kept = { round: 0, rung: [], duck: START, drops: [], set: false, bowls: [], told: '' };
/** So many bowls stand on the table, each in its corner. */
export const CORNERS = 4;
