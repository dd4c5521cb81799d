import type { Swing } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { BOX, COLUMNS, KINDS, ROWS } from './looks';
import { columnOf, groupsOf, isLeft, rowOf } from './rules';

type Spot = { x: number; y: number };
/** In points: the upper left of the bed, the side of a place, where the bees live, where the can stands, and the row of tools below. */
export type Place = Spot & { cell: number; hive: Spot & { size: number }; can: Spot & { size: number }; toolsTop: number; still: boolean };

/** What is new about a bed: a path of slabs, dry earth, a pond, both of the first, bindweed. */
export type Rule = 'plain' | 'path' | 'dry' | 'pond' | 'terrace' | 'weed';
export type Kept = {
  /** How many beds were full before. */
  round: number;
  seed: number;
  /** The stones as they lie, row by row, a digit for each; nothing as long as they are still to be dealt. */
  stones: string;
  /** What has grown: a dot is bare earth, then come six flowers, six bushes and six trees. */
  plants: string;
  /** Which places have been watered. */
  wet: readonly number[];
  /** Whether bindweed still holds some of them, and how many seeds of yesterday are left to shake out. */
  tied: boolean;
  seeds: number;
  full: boolean;
  /** When the last one was full. */
  day: string;
  /** What grew in the last beds, the newest first: the bees remember. */
  gardens: readonly { round: number; plants: string }[];
};

export type Stone = {
  kind: number;
  /** How far it is from its place, in places, and how it leans. */
  x: Swing;
  y: Swing;
  tilt: Swing;
  /** It was dropped, and comes down at this speed. */
  falling: boolean;
  /** How much it promises to ring, from 0 to 1. */
  glow: number;
  /** Seconds since it began to ring, and how long it waits before that. */
  rings?: number;
  /** What grows in its place: 0 a flower, 1 a bush, 2 a tree. */
  leaves: number;
};

export type Plant = {
  kind: number;
  size: number;
  open: Swing;
  /** How much the stone on it weighs, from 0 to 1. */
  pressed: number;
};

export type Bee = { x: number; y: number; vx: number; vy: number; to: number; sits: number; visits: number; home: boolean };

export type Hand = {
  finger: number;
  cell: number;
  /** Where it came down, where it is, and how fast it goes, in places. */
  fromX: number;
  fromY: number;
  x: number;
  y: number;
  wasX: number;
  wasY: number;
  speedX: number;
  speedY: number;
  /** Along the rows or down the columns, once that is clear. */
  across?: boolean;
  other: number;
  far: number;
  knocked: boolean;
};

/** A hand with something else than a stone: the can, the tip of the weed, a handful of seeds. */
export type Errand = Spot & {
  finger: number;
  does: 'waters' | 'weeds' | 'sows' | 'recalls';
  wasX: number;
  wasY: number;
  speed: number;
  last: number;
};
export type Drop = Spot & { vx: number; age: number };

export type GardenEvent =
  | {
      what:
        | 'touch'
        | 'clink'
        | 'refused'
        | 'lands'
        | 'slides'
        | 'bee'
        | 'pours'
        | 'recalls'
        | 'hums'
        | 'skips'
        | 'tied'
        | 'tears'
        | 'slips'
        | 'weeded'
        | 'sown'
        | 'stands';
    }
  /** All lies still again; `chain` is how much followed from the last swap. */
  | { what: 'settled'; chain: number; kept: Partial<Kept> }
  | { what: 'full' | 'swapped'; kept: Partial<Kept> }
  /** The nth stone of a group rings; `chain` counts what followed from one swap. */
  | { what: 'rings'; kind: number; nth: number; chain: number }
  | { what: 'grows'; kind: number; size: number };

export type Garden = {
  place: Place;
  still: boolean;
  seed: number;
  stones: (Stone | undefined)[];
  plants: (Plant | undefined)[];
  /** Rows with slabs: nothing grows there, and all their stones slide together. */
  paths: readonly number[];
  /** Places under water: nothing lies or grows there, and stones skip across. */
  pond: readonly number[];
  /** Whether the earth is dry, and where it has been watered. What grows in dry earth stays small. */
  dry: boolean;
  wet: boolean[];
  /** The can, from its place, in points; how it leans, and what falls out of it. */
  can: { x: Swing; y: Swing; lean: Swing };
  drops: Drop[];
  /** Seeds on their way to bare earth. */
  seedlings: { from: number; to: number; kind: number; age: number }[];
  /** Bindweed, from its root to its tip, and how much of it has been pulled out, in places. */
  weed: readonly number[];
  torn: number;
  /** When all of it is out, it is looked at, and thrown away. */
  thrown: number;
  /** Where it was let go of, in points. */
  dropped: Spot;
  seeds: number;
  errand?: Errand;
  /** The gardens that were full before, and which of them was looked at last. */
  memories: Pick<Garden, 'plants' | 'paths' | 'pond'>[];
  recalled: number;
  /** Whether the can or its water still moves. */
  carries: boolean;
  /** Rings on the pond. */
  ripples: { x: number; y: number; age: number }[];
  /** The stones that a hint means, and for how long nobody has done anything. */
  shown: readonly number[];
  idle: number;
  hand?: Hand;
  /** What was just swapped, or how far a path was pulled, until it is clear whether that leads anywhere. */
  tried?: { one: number; other: number } | { row: number; by: number };
  /** And the one after it, of a quick hand. */
  waiting?: { one: number; other: number };
  unsure: boolean;
  /** For how long places have lain open. */
  bare: number;
  chain: number;
  /** Seconds since the last earth was covered. */
  full?: number;
  bees: Bee[];
  seconds: number;
  due: number;
  events: GardenEvent[];
};

export function placeGarden({ width, top, bottom, still }: Room): Place {
  const wide = COLUMNS + 2 * BOX.rim;
  const high = ROWS + 2 * BOX.rim + BOX.front;
  const toolsTop = bottom - TOOLS;
  const cell = Math.min((width - 12) / wide, (toolsTop - top - 8) / high, 72);
  const spare = toolsTop - top - high * cell;
  const size = Math.max(56, Math.min(150, spare - 16));
  const y = top + (size > 56 ? 0.8 : 0.5) * spare + BOX.rim * cell;
  const behind = y - BOX.rim * cell - 0.18 * size;
  const aside = 0.27 * width;
  return {
    x: (width - COLUMNS * cell) / 2,
    y,
    cell,
    hive: { x: width / 2 - aside, y: behind, size },
    can: { x: width / 2 + aside, y: behind, size },
    toolsTop,
    still,
  };
}

export const newStone = (kind: number, above = 0): Stone => {
  'worklet';
  return {
    kind,
    x: { at: 0, speed: 0 },
    y: { at: -above, speed: 0 },
    tilt: { at: 0, speed: 0 },
    falling: above > 0,
    glow: 0,
    leaves: 0,
  };
};

const newPlant = (code: number): Plant => {
  'worklet';
  return { kind: code % KINDS, size: Math.floor(code / KINDS), open: { at: 1, speed: 0 }, pressed: 0 };
};

export function kindsIn({ stones }: Garden) {
  'worklet';
  return stones.map((stone) => stone?.kind ?? -1);
}

/** Nothing rings yet, and something can. */
function dealt(state: { seed: number }, pond: readonly number[], weed: readonly number[]) {
  const kinds: number[] = [];
  do {
    for (let cell = 0; cell < COLUMNS * ROWS; cell++) {
      do kinds[cell] = pond.includes(cell) ? -1 : Math.floor(KINDS * rand(state));
      while (
        kinds[cell] >= 0 &&
        ((columnOf(cell) > 1 && kinds[cell - 1] === kinds[cell] && kinds[cell - 2] === kinds[cell]) ||
          (rowOf(cell) > 1 && kinds[cell - COLUMNS] === kinds[cell] && kinds[cell - 2 * COLUMNS] === kinds[cell]))
      );
    }
  } while (!isLeft(kinds, pond, weed) || groupsOf(kinds).length);
  return kinds;
}

const RULES: readonly Rule[] = ['plain', 'path', 'dry', 'pond', 'terrace', 'weed'];
export const ruleOf = (round: number) => RULES[round % RULES.length];

const at = (column: number, row: number) => row * COLUMNS + column;
const POND = [at(2, 3), at(3, 3), at(4, 3), at(2, 4), at(3, 4), at(4, 4)];
/** From its root at the lower left to its tip, right through the bed. */
const WEED = [at(0, 7), at(1, 6), at(1, 5), at(2, 4), at(3, 4), at(4, 3), at(4, 2), at(5, 1), at(6, 0)];

export const FIRST: Kept = {
  round: 0,
  seed: 11,
  stones: '',
  plants: '',
  wet: [],
  tied: false,
  seeds: 0,
  full: false,
  day: '',
  gardens: [],
};
/** So many seeds are in what was a bed yesterday. */
const SEEDS = 9;
/** So many gardens the bees remember. */
const REMEMBERED = 8;

/** The next bed: bare, and with other stones. */
export const bedAfter = ({ round, seed, day, plants, gardens }: Kept, today: string): Kept => ({
  ...FIRST,
  round: round + 1,
  seed: seed + 1,
  tied: ruleOf(round + 1) === 'weed',
  seeds: day !== today ? SEEDS : 0,
  day,
  gardens: [{ round, plants }, ...gardens].slice(0, REMEMBERED),
});

const BARE = '.';
const codeOf = ({ kind, size }: Plant) => {
  'worklet';
  return String.fromCharCode(97 + kind + KINDS * size);
};

/** What is kept of it, once all lies still. */
export function keptOf({ seed, stones, plants, wet, weed, thrown, seeds }: Garden): Partial<Kept> {
  'worklet';
  return {
    seed,
    stones: stones.map((stone) => (stone ? String(stone.kind) : BARE)).join(''),
    plants: plants.map((plant) => (plant ? codeOf(plant) : BARE)).join(''),
    wet: wet.map((is, cell) => (is ? cell : -1)).filter((cell) => cell >= 0),
    tied: weed.length > 0 && thrown === 0,
    seeds,
  };
}

const still = (): Swing => ({ at: 0, speed: 0 });

/** Where nothing grows. */
const layOf = (rule: Rule) => ({ pond: rule === 'pond' ? POND : [], paths: rule === 'path' ? [3] : rule === 'terrace' ? [2, 5] : [] });

const plantsOf = (signs: string) =>
  Array.from({ length: COLUMNS * ROWS }, (_, cell) => {
    const code = signs.charCodeAt(cell) - 97;
    return code >= 0 ? newPlant(code) : undefined;
  });

export function newGarden(kept: Kept, place: Place): Garden {
  const rule = ruleOf(kept.round);
  const lay = layOf(rule);
  const weed = kept.tied ? WEED : [];
  const state = { seed: kept.seed };
  const kinds = kept.stones.length === COLUMNS * ROWS ? Array.from(kept.stones, Number) : dealt(state, lay.pond, weed);
  const garden: Garden = {
    place,
    still: place.still,
    seed: state.seed,
    stones: kinds.map((kind) => (kind >= 0 && !kept.full ? newStone(kind) : undefined)),
    plants: plantsOf(kept.plants),
    ...lay,
    dry: rule === 'dry' || rule === 'terrace',
    wet: kinds.map((_, cell) => kept.wet.includes(cell)),
    can: { x: still(), y: still(), lean: still() },
    drops: [],
    seedlings: [],
    weed,
    torn: 0,
    thrown: 0,
    dropped: { x: place.x + 3 * place.cell, y: place.y + 2 * place.cell },
    seeds: kept.seeds,
    carries: false,
    memories: kept.gardens.map(({ round, plants }) => ({ ...layOf(ruleOf(round)), plants: plantsOf(plants) })),
    recalled: -1,
    ripples: [],
    shown: [],
    idle: 0,
    unsure: false,
    bare: 0,
    chain: 0,
    full: kept.full ? 60 : undefined,
    bees: [],
    seconds: 0,
    due: 0,
    events: [],
  };
  // It may have been left while stones still rang.
  garden.unsure = !kept.full && (groupsOf(kinds).length > 0 || isGrown(garden));
  return garden;
}

/** Whether something may grow there. */
export function isEarth({ paths, pond }: Pick<Garden, 'paths' | 'pond'>, cell: number) {
  'worklet';
  return !paths.includes(rowOf(cell)) && !pond.includes(cell);
}

/** What grows in dry earth stays small until it is watered. */
export function thrives({ dry, wet }: Garden, cell: number) {
  'worklet';
  return !dry || wet[cell];
}

/** Where nothing grows yet, or only something small and dry. */
export function leftIn(world: Garden) {
  'worklet';
  const left: number[] = [];
  for (let cell = 0; cell < world.plants.length; cell++)
    if (isEarth(world, cell) && !(world.plants[cell] && thrives(world, cell))) left.push(cell);
  return left;
}

/** All grows, and nothing is tied: what still rolls may come to rest, and then it is seen. */
export function isGrown(world: Garden) {
  'worklet';
  return (!world.weed.length || world.thrown > 0) && !leftIn(world).length;
}

/** Whether bindweed holds what lies there. */
export function isTied({ weed, torn }: Garden, cell: number) {
  'worklet';
  const n = weed.indexOf(cell);
  return n >= 0 && n < weed.length - torn;
}
