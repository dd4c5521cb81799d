import { hash01, smoothstep } from '@/kit/numbers/random';
import { type Coat, newCoat, put, rub } from '../../shared/wiping/coat';
import { packCoat, unpackCoat } from '../../shared/wiping/pack';
import { BOWL, type Place, SAND, SURFACE } from './looks';

/** Algae on the glass, and the dirt that lies in the sand. */
export const ALGAE = 0;
export const MUD = 1;
export const COLS = 84;
const CELL = (2 * BOWL) / COLS;

/** `green` is how much had grown when this cleaning began; `day` is that of the last one that was finished. */
export const FIRST = { cleaned: 0, green: 1, coat: '', spots: '', clear: false, day: '' };
export type Kept = typeof FIRST;

/** Joints of a skin of algae. */
export const JOINTS = 9;

/** All in points from the middle of the bowl. */
export type Skin = {
  x: number[];
  y: number[];
  vx: number[];
  vy: number[];
  long: number;
  wide: number;
  /** Still on the sponge. */
  held: boolean;
  age: number;
  /** What the fish have left of it, from 1 to 0. */
  left: number;
  own: number;
};

export type FishKind = 'gold' | 'young' | 'black';

export type Fish = {
  kind: FishKind;
  size: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** To the right at 0, towards us at half of pi, to the left at pi. */
  turn: number;
  /** Of its tail. */
  beat: number;
  nibble: number;
  /** How far it stands on its head: it eats from the ground too. */
  dip: number;
  wants: { x: number; y: number };
  bored: number;
};

export type Grain = { x: number; y: number; vx: number; vy: number; size: number; dirty: boolean; up: boolean };

/** A hard green spot. It holds on for so many rubs, then it sinks like a coin. */
export type Spot = { x: number; y: number; size: number; holds: number; rubbed: number; sinks: number; lies: number };

/** Who lives there, in the order in which they move in. */
export const GUESTS = ['snail', 'shy', 'young', 'shrimp', 'school', 'tiny', 'crab', 'black', 'frog', 'cat'] as const;
export type Guest = (typeof GUESTS)[number];

/** They stay as they are while days go by. */
export type Life = {
  fish: Fish[];
  /** It grazes a lane of its own, and for a while a wider one after it was set on some green. */
  snail: { x: number; y: number; way: number; hungry: number; hides: number };
  /** How far the one in the jar dares to come out, from 0 to 1. */
  peep: number;
  shrimp: { perch: number; from: number; leap: number };
  school: { x: number; y: number; toX: number; toY: number; turn: number; until: number };
  crab: { x: number; walks: number };
};

export type TankEvent =
  | { what: 'rub'; pace: number; clean: number }
  | { what: 'peel'; size: number }
  | { what: 'suck'; dirty: boolean }
  | { what: 'nibble' | 'tick' | 'off' | 'clink' | 'rattle' | 'hides' | 'grazes' | 'leap' | 'plop' | 'stands' }
  | { what: 'left'; sand: boolean }
  | { what: 'found'; thing: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'clear'; kept: Partial<Kept> };

export type Hand = {
  id: number;
  tool: 'sponge' | 'pipe' | 'snail';
  x: number;
  y: number;
  toX: number;
  toY: number;
  travel: number;
  vx: number;
  vy: number;
};

export type World = {
  place: Place;
  still: boolean;
  today: string;
  cleaned: number;
  green: number;
  coat: Coat;
  grown: number;
  muddy: number;
  /** How green the water is; it follows the glass. */
  murk: number;
  /** How much of the work is the sand, from 0 to 1. */
  sand: number;
  /** While days go by, from 0 to 1. */
  days: number;
  hand?: Hand;
  skins: Skin[];
  spots: Spot[];
  /** What somebody once lost in the sand: where it is, and whether it has come to light. */
  find?: { thing: number; x: number; y: number; found: boolean; up: number };
  life: Life;
  grains: Grain[];
  bubbles: { x: number; y: number; size: number }[];
  time: number;
  /** Seconds without a hand, and where one should look for what is left; in the sand, the pipe waits there. */
  idle: number;
  left?: { x: number; y: number; sand?: boolean };
  /** Seconds since the last green went. */
  clear: number;
  seed: number;
  events: TankEvent[];
};

/** Where the water ends on the glass before us. */
const brimAt = (x: number) => SURFACE.y + SURFACE.ry * Math.sqrt(Math.max(0, 1 - (x / SURFACE.rx) ** 2));

/** Grows more in the light, and leaves a hole here and there. `share` is 1 for a bowl that was never cleaned. */
function grow(coat: Coat, seed: number, share: number, work: Work) {
  const green = work === 'drawn' ? 0.14 : work === 'plain' ? share : 0.6 * share;
  const dirt = work === 'sandy' ? 1.15 : work === 'plain' ? share : 0.5 * share;
  for (let row = 0; row < COLS; row++) {
    for (let col = 0; col < COLS; col++) {
      const [x, y] = [(col + 0.5) * CELL - BOWL, (row + 0.5) * CELL - BOWL];
      const brim = brimAt(x) - 4;
      if (Math.hypot(x, y) > BOWL - 5 || y < brim) continue;
      const patch = 0.5 + 0.5 * Math.sin(0.027 * x + seed) * Math.sin(0.031 * y + 1.3 * seed + 0.01 * x);
      const glass = smoothstep(brim, brim + 16, y) * smoothstep(SAND.y + 44, SAND.y + 6, y) * (0.68 + 0.4 * patch - 0.0009 * (x + y));
      put(coat, col, row, ALGAE, 255 * green * glass);
      const ground = smoothstep(SAND.y - 24, SAND.y - 8, y) * smoothstep(BOWL - 8, BOWL - 26, Math.hypot(x, y));
      put(coat, col, row, MUD, 215 * dirt * ground * (0.5 + 0.6 * hash01(Math.floor(x / 26) + 9 * Math.floor(y / 14))));
    }
  }
}

/** What the snail leaves of the green when she feels like it, in points of the bowl. */
const round = (x: number, y: number, rx: number, ry: number, from = 0, to = 2 * Math.PI) =>
  Array.from({ length: 17 }, (_, n) => {
    const turn = from + ((to - from) * n) / 16;
    return [x + rx * Math.cos(turn), y + ry * Math.sin(turn)];
  });
const DRAWINGS = [
  // a heart
  [
    Array.from({ length: 25 }, (_, n) => {
      const turn = (2 * Math.PI * n) / 24;
      const up = 13 * Math.cos(turn) - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn);
      return [3.9 * 16 * Math.sin(turn) ** 3, 22 - 3.4 * up];
    }),
  ],
  // a fish, with an eye
  [
    [...round(-14, 24, 58, 33, 0.35, 2 * Math.PI - 0.35), [84, 52], [80, -4], [40, 35]],
    [
      [-44, 15],
      [-43, 16],
    ],
  ],
  // herself
  [
    Array.from({ length: 24 }, (_, n) => [12 + 2 * n * Math.cos(0.45 * n), 12 + 1.8 * n * Math.sin(0.45 * n)]),
    [
      [60, 58],
      [-62, 58],
      [-82, 36],
      [-86, 8],
    ],
  ],
];

/** From the fourth bowl on they differ in what there is to do: a drawing on the glass, a bed of dirty sand, or cushions that hold on. */
export type Work = 'plain' | 'drawn' | 'sandy' | 'cushions';
export const workOf = (cleaned: number): Work => (cleaned < 3 ? 'plain' : (['drawn', 'sandy', 'cushions'] as const)[cleaned % 3]);

function leaveDrawing(coat: Coat, cleaned: number) {
  for (const lane of DRAWINGS[(Math.floor(cleaned / 3) - 1) % DRAWINGS.length])
    for (let n = 1; n < lane.length; n++) {
      const [[x1, y1], [x2, y2]] = [lane[n - 1], lane[n]];
      rub(coat, ALGAE, { x1: x1 + BOWL, y1: y1 + BOWL, x2: x2 + BOWL, y2: y2 + BOWL }, 12, 235, 1);
    }
}

/** So many rubs does a spot hold on for. */
const HOLDS = 4;

/** None in the first bowl: from the second one on the glass has spots that want more than a wipe. */
function spotsOf(cleaned: number, kept: string): Spot[] {
  const work = workOf(cleaned);
  const count = cleaned === 0 || work === 'sandy' || work === 'drawn' ? 0 : work === 'cushions' ? 11 : 4 + (cleaned % 3);
  return Array.from({ length: count }, (_, n) => {
    const turn = 2.4 * n + cleaned;
    const far = 38 + 74 * Math.sqrt((n + 0.5) / count);
    const holds = kept[n] === undefined ? HOLDS : Math.min(HOLDS, Number(kept[n]) || 0);
    return {
      x: far * Math.cos(turn),
      y: 20 + 0.52 * far * Math.sin(turn),
      size: 8 + 5 * hash01(n + 9 * cleaned),
      holds,
      rubbed: 0,
      sinks: 0,
      lies: holds ? 0 : 9,
    };
  });
}

export const THINGS = 6;
/** From the third bowl on. */
export const LOSES_FROM = 2;
/** In front of the stones, each thing at a place of its own. */
export const lyingAt = (n: number) => {
  'worklet';
  const x = -88 + ((n * 67) % 174);
  return { x, y: 105 + 15 * (n % 2) + 3 * Math.sin(5 * n) - 0.0006 * x * x };
};

export const newFish = (kind: FishKind): Fish => {
  'worklet';
  const size = kind === 'gold' ? 1 : kind === 'young' ? 0.56 : 0.7;
  const [x, y] = kind === 'gold' ? [-30, 20] : kind === 'young' ? [40, -24] : [-60, 50];
  return { kind, size, x, y, vx: 0, vy: 0, turn: 0.2, beat: 0, nibble: 0, dip: 0, wants: { x: -x, y }, bored: 1 };
};

const newLife = (cleaned: number): Life => ({
  fish: [newFish('gold'), ...(cleaned > 2 ? [newFish('young')] : []), ...(cleaned > 7 ? [newFish('black')] : [])],
  snail: { x: 96, y: 44, way: -2.1, hungry: 0, hides: 0 },
  peep: 0,
  shrimp: { perch: 0, from: 0, leap: 1 },
  school: { x: 30, y: -20, toX: 60, toY: 0, turn: 0, until: 0 },
  crab: { x: 92, walks: 0 },
});

const DAY_MS = 86_400_000;

/** A clean bowl is a little green again on another day. The fish are as well as ever, however long one was away. */
export function asOfToday(kept: Kept, today: string): Kept {
  if (!kept.clear || kept.day === today) return kept;
  const days = (Date.parse(today) - Date.parse(kept.day)) / DAY_MS;
  return greenAgain(kept, days > 0 ? days : 1);
}

export const greenAgain = (kept: Kept, days: number): Kept => ({
  ...kept,
  green: Math.min(0.9, 0.46 + 0.07 * days),
  coat: '',
  spots: '',
  clear: false,
});

export function newWorld(before: Kept, place: Place, still: boolean, today = ''): World {
  const kept = asOfToday(before, today);
  const cleaned = Math.max(0, Math.floor(Number(kept.cleaned)) || 0);
  const green = Math.min(1, Math.max(0.3, Number(kept.green) || 1));
  const seed = 11 + 7 * cleaned;
  const coat = newCoat(2 * BOWL, 2 * BOWL, COLS);
  const work = workOf(cleaned);
  grow(coat, seed, green, work);
  if (work === 'drawn') leaveDrawing(coat, cleaned);
  const sand = work === 'sandy' ? 0.6 : 0.25;
  const [grown, muddy] = [coat.sums[ALGAE] + 1, coat.sums[MUD] + 1];
  if (kept.clear)
    for (const kind of [ALGAE, MUD] as const) for (let n = 0; n < COLS * COLS; n++) put(coat, n % COLS, Math.floor(n / COLS), kind, 0);
  else if (kept.coat) unpackCoat(coat, kept.coat);
  const thing = cleaned - LOSES_FROM;
  const murk = (1 - sand) * (coat.sums[ALGAE] / grown) + sand * (coat.sums[MUD] / muddy);
  return {
    place,
    still,
    today,
    cleaned,
    green,
    coat,
    grown,
    muddy,
    murk: green * murk,
    sand,
    days: 1,
    skins: [],
    spots: kept.clear ? [] : spotsOf(cleaned, String(kept.spots)),
    find: thing >= 0 && !kept.clear ? { thing, ...lyingAt(thing), found: false, up: 0 } : undefined,
    life: newLife(cleaned),
    grains: [],
    bubbles: [],
    time: 0,
    idle: 0,
    clear: kept.clear ? 100 : 0,
    seed,
    events: [],
  };
}

/** Where it goes on the next time. */
export function keepTank({ cleaned, green, coat, spots }: World): Partial<Kept> {
  'worklet';
  return { cleaned, green, clear: false, coat: packCoat(coat), spots: spots.map(({ holds }) => holds).join('') };
}
