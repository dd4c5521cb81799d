import type { Swing } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Kind, kindOf } from './houses';
import { type Place, pathAt, SILL, WIDE } from './place';

/** Points from one height of the snow to the next. */
export const CELL = 6;
/** Half the blade's width. */
export const BLADE = 38;
/** So far above the gate the blade rests: its handle isn't under the words. */
export const HANDLE = 204;
/** Sum of heights that fill the blade, and of those from the plough's hard wall. */
export const FULL = 5000;
export const BLOCK = 1000;
/** An igloo has so many blocks. */
export const IGLOO = 7;

/**
 * `snow` has a letter for each height, in `rows`; `balls` are x, y, size and who carries each. `lane` is the middle of the last path that was
 * dug, from the door to the gate, `man` where a snowman stands, and `day` when both were left: it has snowed since.
 */
export const FIRST = {
  round: 0,
  snow: '',
  rows: 0,
  balls: [] as number[],
  blocks: 0,
  done: false,
  lane: [] as number[],
  man: [] as number[],
  day: '',
};
export type Kept = typeof FIRST;

export type Shovel = {
  x: number;
  y: number;
  angle: number;
  twist: Swing;
  load: number;
  /** Whether it is a block out of the plough's wall. */
  block: boolean;
  jam: number;
  speed: number;
  along: number;
  held: boolean;
  lifted: number;
};
/** One piece of snow in the air. */
export type Flight = {
  x: number;
  y: number;
  high: number;
  vx: number;
  vy: number;
  rise: number;
  load: number;
  block: boolean;
  turn: number;
  spin: number;
};
/** Wet snow rolls up. `turn` says how it lies: three directions of its own. `on` is the ball that carries it, and `hop` its way up there, or before that for how long it has rolled. */
export type Ball = { x: number; y: number; vx: number; vy: number; r: number; turn: number[]; on: number; hop: number };
type Puff = { x: number; y: number; vx: number; vy: number; high: number; rise: number; size: number; age: number };
export type Region = { left: number; top: number; right: number; bottom: number };
export type SnowEvent =
  | { what: 'scrape'; speed: number }
  | {
      what:
        | 'thrown'
        | 'thump'
        | 'heavy'
        | 'apart'
        | 'hop'
        | 'snowman'
        | 'rattle'
        | 'cracks'
        | 'holds'
        | 'pat'
        | 'plough'
        | 'block'
        | 'igloo';
    }
  /** From 0 to 1. */
  | { what: 'metres'; share: number }
  /** `lane` and `man` are what will show under the next snow. */
  | { what: 'opens'; lane: number[]; man: number[] }
  | { what: 'rides' | 'stands' }
  | { what: 'lies'; kept: Pick<Kept, 'snow' | 'rows' | 'balls' | 'blocks'> };

export type Yard = Place & {
  round: number;
  kind: Kind;
  /** Where a frozen crust is still whole. */
  crust: Uint8Array;
  /** Blocks of an igloo, and for how long the snow plough has been passing; -1 before it comes. */
  blocks: number;
  plough: number;
  /** Where somebody is on the sledge, from the door (0) to the gate (1). */
  ride: number;
  /** A snowman of yesterday stands there, up to his buttons in new snow. */
  old: boolean;
  /** Whether snow lies elsewhere than was kept. */
  moved: boolean;
  /** Whether somebody has touched it in this visit. */
  played: boolean;
  /** Whether a hand has changed the path since it was last looked at. */
  unseen: boolean;
  cols: number;
  rows: number;
  heights: Float32Array;
  /** Where heights have changed since they were drawn, in cells. */
  changed: Region;
  /** Snow that may still slide, and for how many seconds. */
  loose: Region & { seconds: number };
  shovel: Shovel;
  /** `ball` is the one that it rolls without a shovel, or -1. */
  finger?: { id: number; x: number; y: number; vx: number; vy: number; age: number; ball: number };
  flights: Flight[];
  balls: Ball[];
  puffs: Puff[];
  /** How much of the path is free; the lamp follows it. */
  share: number;
  lamp: number;
  /** The door: 0 is shut, 1 wide open. Snow before it holds it. */
  door: Swing;
  ended: number;
  seconds: number;
  rest: number;
  slides: number;
  seed: number;
  events: SnowEvent[];
};

export const none = (): Region => {
  'worklet';
  return { left: 1e9, top: 1e9, right: -1, bottom: -1 };
};

export function grow(region: Region, left: number, top: number, right: number, bottom: number) {
  'worklet';
  region.left = Math.min(region.left, left);
  region.top = Math.min(region.top, top);
  region.right = Math.max(region.right, right);
  region.bottom = Math.max(region.bottom, bottom);
}

/** Fresh snow, with drifts, higher towards both sides; under the eaves lies less. */
function snowAt(x: number, y: number, seed: number, deep: number) {
  const drift = 3.4 * Math.sin(x * 0.021 + seed) * Math.sin(y * 0.017 + 2 * seed) + 2 * Math.sin(x * 0.05 + y * 0.031);
  const side = 7 * Math.abs((x - WIDE / 2) / (WIDE / 2)) ** 2;
  const step = Math.abs(x - WIDE / 2) < 54 ? smoothstep(2, 30, y) : 1;
  return Math.max(0, (deep + drift + side) * (0.45 + 0.55 * smoothstep(0, 46, y)) * step);
}

/** Where the path of another day runs now, as a soft dent. */
function dentAt(lane: readonly number[], x: number, y: number, rows: number) {
  const middle = lane[Math.min(lane.length - 1, Math.floor((y / CELL / rows) * lane.length))];
  return middle === undefined ? 1 : 0.5 + 0.5 * smoothstep(22, 52, Math.abs(x - middle));
}

const FIRST_LETTER = 48;
const CRUSTED = 100;

/** Heights as letters, and whether a crust is whole there. */
export function written({ heights, crust }: Yard) {
  'worklet';
  const letters: string[] = [];
  for (let n = 0; n < heights.length; n++)
    letters.push(String.fromCharCode(FIRST_LETTER + Math.round(heights[n]) + (crust[n] ? CRUSTED : 0)));
  return letters.join('');
}

const numbersIn = (list: unknown): number[] => (Array.isArray(list) ? list.filter(Number.isFinite) : []);

/** A yard as it was left, or under fresh snow; what was dug on another day can still be seen in it. */
export function makeYard(kept: Kept, place: Place, today: string): Yard {
  const round = Number.isInteger(kept.round) && kept.round > 0 ? kept.round : 0;
  const kind = kindOf(round);
  const seed = 5 + 3 * round;
  const cols = Math.ceil(WIDE / CELL) + 1;
  const rows = Math.ceil((place.tall - SILL + 70) / CELL) + 1;
  const heights = new Float32Array(cols * rows);
  const crust = new Uint8Array(cols * rows);
  const snowed = kept.day !== '' && kept.day !== today;
  const lane = snowed ? numbersIn(kept.lane) : [];
  const left = typeof kept.snow === 'string' && kept.rows > 0 && kept.snow.length === cols * kept.rows ? kept.snow : '';
  for (let n = 0; n < heights.length; n++) {
    const [col, row] = [n % cols, Math.floor(n / cols)];
    if (left) {
      // in another window the yard is longer or shorter
      const letter = left.charCodeAt(Math.min(kept.rows - 1, Math.round((row * kept.rows) / rows)) * cols + col) - FIRST_LETTER;
      crust[n] = letter >= CRUSTED ? 1 : 0;
      heights[n] = clamp(letter - (letter >= CRUSTED ? CRUSTED : 0), 0, 76);
      continue;
    }
    const deep = kind === 'wet' ? 15 : kind === 'crust' ? 18 : 23;
    heights[n] = snowAt(col * CELL, row * CELL, seed, deep) * dentAt(lane, col * CELL, row * CELL, rows);
    crust[n] = kind === 'crust' ? 1 : 0;
  }
  const yard: Yard = {
    ...place,
    round,
    kind,
    cols,
    rows,
    heights,
    crust,
    blocks: kept.blocks || 0,
    plough: kept.blocks > 0 ? 99 : -1,
    ride: 0,
    old: false,
    moved: false,
    played: false,
    unseen: true,
    changed: { left: 0, top: 0, right: cols - 1, bottom: rows - 1 },
    loose: { ...none(), seconds: 0 },
    shovel: {
      x: pathAt(place.gate, place),
      y: place.gate - HANDLE,
      angle: 0,
      twist: { at: 0, speed: 0 },
      load: 0,
      block: false,
      jam: 0,
      speed: 0,
      along: 0,
      held: false,
      lifted: 0,
    },
    flights: [],
    balls: [],
    puffs: [],
    share: 0,
    lamp: 0,
    door: { at: 0, speed: 0 },
    ended: 0,
    seconds: 0,
    rest: 0,
    slides: 0,
    seed,
    events: [],
  };
  const ball = (x: number, y: number, r: number, on: number) =>
    yard.balls.push({ x, y, vx: 0, vy: 0, r, turn: [1, 0, 0, 0, 1, 0, 0, 0, 1], on, hop: on < 0 ? 0 : 1 });
  const balls = numbersIn(kept.balls);
  for (let n = 0; n + 3 < balls.length; n += 4) ball(balls[n], balls[n + 1] * place.gate, balls[n + 2], balls[n + 3]);
  const man = numbersIn(kept.man);
  if (kind !== 'wet' && snowed && man.length === 2) {
    yard.old = true;
    ball(man[0], man[1] * place.gate, 30, -1);
    ball(man[0], man[1] * place.gate, 23, 0);
    ball(man[0], man[1] * place.gate, 17, 1);
  }
  if (kind === 'tracks' && !left) {
    // she went home before us
    for (let y = 14, step = 0; SILL + y < place.gate; y += 15, step++) {
      const x = pathAt(SILL + y, place) + (step % 2 ? 6 : -6);
      const at = Math.round(y / CELL) * cols + Math.round(x / CELL);
      heights[at] = Math.max(5, heights[at] - 17);
    }
  }
  if (kept.done) {
    yard.ended = 20;
    yard.share = 1;
    yard.lamp = 1;
    yard.door.at = 1;
    yard.ride = kind === 'flat' ? 1 : 0;
    Object.assign(yard.shovel, { x: 52, y: place.gate - HANDLE, angle: -0.16 });
  }
  return yard;
}
