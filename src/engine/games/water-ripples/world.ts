import type { SkPicture } from '@shopify/react-native-skia';
import { type Basin, type Table, TILT } from './basin';
import { CORNERS, DUCK, type Fallen, type Kept, type Round, roundAt, START } from './rounds';
import { stillWaves, type Waves } from './waves';

/** From the last bell on, in seconds: the waves have slowed down, and the glaze is hard. */
export const STANDS = 2.3;
export const SET = 3.4;
/** What is left of a bell's glow once it has rung. */
export const GLOWS = 0.4;

/** Places are in cells, heights in points. A finger moves on with the next step. */
export type Finger = {
  id: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  held: number;
  out: boolean;
  /** Since it was last heard, in cells. */
  way: number;
};
/** `size` is from 0.3 to 1; `hangs`: seconds until it lets go. */
export type Drop = { x: number; y: number; size: number; high: number; speed: number; right: number; down: number; hangs: number };
type Source = { x: number; y: number; size: number; age: number };
export type Spire = { x: number; y: number; high: number; speed: number };
/** `quiet`: seconds since it rang. */
export type Bell = { swing: number; speed: number; glow: number; rung: boolean; quiet: number };
/** Where rings meet again. */
export type Heart = Spire & { bell?: Bell };
export type Duck = {
  x: number;
  y: number;
  right: number;
  down: number;
  high: number;
  speed: number;
  lean: number;
  left: boolean;
  drifts: boolean;
};
/** `flies`: from the basin's place to its own. */
export type Standing = {
  round: number;
  fallen: readonly Fallen[];
  corner: number;
  flies: number;
  found: boolean;
  ring: number;
  drawn?: SkPicture;
};
/** A ring of light over a hard glaze, from where it was touched. */
type Gleam = { x: number; y: number; age: number };
/** So many seconds it is seen. */
export const GLEAMS = 1.6;
/** Water on the table, which dries. */
export type Spot = { x: number; y: number; size: number; wet: number };

export type RippleEvent =
  | { what: 'touch' | 'lap' | 'knock' | 'clink' | 'slop'; size: number }
  | { what: 'splash'; size: number; kept?: Pick<Kept, 'drops'> }
  | { what: 'leap'; heart: number; high: number; meant: boolean }
  | { what: 'bell'; bell: number; strength: number; kept: Pick<Kept, 'rung'> }
  | { what: 'drifted'; kept: Pick<Kept, 'duck'> }
  /** Glazed china was touched: one of four notes. */
  | { what: 'bowl'; note: number }
  | { what: 'setting' }
  | { what: 'set'; kept: Pick<Kept, 'set'> };

export type Water = {
  table: Table;
  basin: Basin;
  round: number;
  bells: readonly number[];
  light: boolean;
  /** For people who want no motion. */
  still: boolean;
  waves: Waves;
  /** The last drops, for the glaze. */
  fallen: readonly Fallen[];
  due: number;
  fingers: Finger[];
  drops: Drop[];
  sources: Source[];
  spires: Spire[];
  hearts: Heart[];
  duck?: Duck;
  rung: number[];
  /** Seconds since the last bell rang; nothing while one is missing. */
  set?: number;
  gleams: Gleam[];
  bowls: Standing[];
  spots: Spot[];
  /** Seconds since anything moved. */
  calm: number;
  events: RippleEvent[];
};

function floating({ cols, rows, cell, wide, high }: Basin, [x, y]: Kept['duck']): Duck {
  'worklet';
  const at = { x: cols / 2 + (x * wide) / cell, y: rows / 2 + (y * high) / cell / TILT };
  return { ...at, right: 0, down: 0, high: 0, speed: 0, lean: 0, left: x > 0, drifts: false };
}

type Begun = Pick<Kept, 'round' | 'rung' | 'duck' | 'drops' | 'set'>;

function basinOf(basin: Basin, { bells, light = false }: Round, { round, rung, duck, drops, set }: Begun) {
  'worklet';
  const { cols, rows, heart } = basin;
  const hearts = [-1, 1].map((side, n): Heart => {
    'worklet';
    const done = rung.includes(n);
    const bell = bells.includes(n) ? { swing: 0, speed: 0, glow: done ? GLOWS : 0, rung: done, quiet: 9 } : undefined;
    return { x: cols / 2, y: rows / 2 + side * heart, high: 0, speed: 0, bell };
  });
  return {
    round,
    bells,
    light,
    rung,
    hearts,
    fallen: drops,
    set: set ? SET : undefined,
    waves: stillWaves(basin),
    duck: bells.includes(DUCK) ? floating(basin, duck) : undefined,
    due: 0,
    fingers: [] as Finger[],
    drops: [] as Drop[],
    sources: [] as Source[],
    spires: [] as Spire[],
    gleams: [] as Gleam[],
    calm: 0,
  };
}

export function newWater(kept: Kept, table: Table, still: boolean, today: string): Water {
  return {
    table,
    basin: table.basin,
    still,
    bowls: kept.bowls.map(({ round, drops, day }): Standing => {
      return { round, fallen: drops, corner: round % CORNERS, flies: 1, found: day < today, ring: 9 };
    }),
    spots: [],
    events: [],
    ...basinOf(table.basin, roundAt(kept.round), kept),
  };
}

/** The finished basin goes to its corner, and there is new water. */
export function pour(water: Water, next: Round) {
  'worklet';
  const { basin, round, fallen, bowls, still } = water;
  const corner = round % CORNERS;
  water.bowls = bowls.filter((bowl) => bowl.corner !== corner);
  water.bowls.push({ round, fallen, corner, flies: still ? 1 : 0, found: false, ring: 9 });
  Object.assign(water, basinOf(basin, next, { round: round + 1, rung: [], duck: START, drops: [], set: false }));
  // it still rocks from the pouring
  water.sources.push({ x: basin.cols / 2, y: basin.rows / 2, size: 0.4, age: 0 });
}
