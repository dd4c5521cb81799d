import { clamp, fract, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { LAND, RACK } from './looks';
import type { Burst } from './sparks';
import type { Pattern } from './stars';

/** Where the rocket's foot stands, how large a point of the show is, and how much sky there is above it. */
export type Place = { x: number; y: number; scale: number; high: number };

export function placeShow({ width, height, top }: Pick<Room, 'width' | 'height' | 'top'>): Place {
  const scale = Math.min(width / LAND.width, height / 640);
  const land = Math.min(LAND.height * scale, 0.285 * height);
  const y = height - land + RACK.y * scale;
  return { x: width / 2 + (RACK.x - LAND.width / 2) * scale, y, scale, high: (y - top) / scale };
}

export const busyOn = ({ y, scale, high }: Place): Busy => ({ top: y - high * scale, bottom: y + 4 * scale });

// The sky is measured from the foot of the rocket, x to the right and y up, and is 412 wide on every phone.

/** What somebody drew on the sky: places evenly along the line, around its middle. */
export type Figure = {
  x: number;
  y: number;
  xs: number[];
  ys: number[];
  ink: number;
  /** From 0, drawn slowly, to 1, flung there. */
  wild: number;
  /** Somebody only tapped; and which burst that makes. */
  round: boolean;
  bloom: number;
};

/** One that was drawn: `fuse` while its light runs down into the rocket. */
export type Flight = {
  figure: Figure;
  phase: 'fuse' | 'climb' | 'burst';
  since: number;
  /** Of its climb and of its sparks. */
  climbs: number;
  lasts: number;
  /** So long its sparks stand still before they sink. */
  hangs: number;
  /** Made anew for each burst, so that no two are alike. */
  number: number;
  thundered: number;
  /** This one has its own way, and bursts upside down. */
  strays: boolean;
  /** The stars that it joins, or -1. */
  joins: number;
  /** For people who want no motion: it is there at once, and fades. */
  still: boolean;
  /** In the finale it may go up elsewhere, and smaller. */
  x: number;
  y: number;
  size: number;
};

export type Smoke = { x: number; y: number; since: number; size: number; number: number };
export type Cue = { at: number; figure: number; x: number; y: number; size: number; lasts: number; hangs: number };

export type ShowEvent =
  | { what: 'hiss' | 'climb' | 'burst' | 'boom' | 'echo' | 'window'; x: number; size: number; wild?: number }
  | { what: 'strays' | 'ready' | 'show' | 'hung' | 'over' | 'dots' }
  /** A finger draws: how fast, from 0 to 1. */
  | { what: 'draws'; pace: number }
  | { what: 'joined'; pattern: number }
  | { what: 'kept'; kept: Kept };

/** Where it goes on: a drawing is its ink, how wild it was, its middle, and its places, or which burst it makes if it was a tap. */
export const FIRST = {
  evening: 0,
  tonight: [] as number[][],
  /** Patterns of stars that have been joined: they stand there for good. */
  joined: [] as number[],
  over: false,
};
export type Kept = typeof FIRST;

export type Show = {
  place: Place;
  still: boolean;
  evening: number;
  patterns: Pattern[];
  joined: number[];
  /** Which stars wait to be joined, or -1, and since when. */
  dots: number;
  dotted: number;
  idle: number;
  seconds: number;
  seed: number;
  /** How much sky there is above the rocket. */
  high: number;
  /** `back` of its dots had run down for so long when the next stroke called them back. */
  drawing?: { figure: Figure; step: number; length: number; since: number; pens: Pen[]; back: number; ran: number };
  flights: Flight[];
  /** The meshes of those that have burst; whoever draws makes and frees them. */
  bursts: Burst[];
  smokes: Smoke[];
  tonight: Figure[];
  /** So many of them are kept. */
  saved: number;
  /** When the next one may burst: at most three do in a second. */
  free: number;
  /** Windows that are lit, and those of the far houses come last. */
  awake: number;
  /** The fuse by the houses: not there, ready, burning, then the show; at last the village goes to bed. */
  finale?: { phase: 'ready' | 'burning' | 'show' | 'bedtime' | 'over'; since: number; cues: Cue[]; next: number };
  events: ShowEvent[];
};

/** `told` is how far it has come since it was heard last. */
export type Pen = { id: number; x: number; y: number; left: number; told: number };

export const MOST = 120;
/** Between two bursts. */
export const BREATH = 0.34;
/** Of the sky, seen from the rocket. */
export const MIDDLE = LAND.width / 2 - RACK.x;
export const DOZEN = 12;
export const HOMES = 7;
export const FUSE_SECONDS = 0.75;
export const BURN_SECONDS = 2.4;
const INKS = 5;

/** How sparks fly: quickly at first, then the air holds them; they hang, and sink. Three kinds of them differ a little. */
export function flying(since: number, kind: number, { hangs, still, figure: { wild } }: Flight) {
  'worklet';
  if (still) return { out: 1, sunk: 0, aside: 0 };
  const held = 4.6 + 0.7 * kind - 1.2 * wild;
  const hung = Math.max(0, since - hangs - 0.1 * kind);
  return {
    out: (1 - Math.exp(-held * since)) * (1 + 0.012 * (kind - 1) + 0.006 * since * (kind - 1)),
    sunk: ((7 + 2.4 * kind + 5 * wild) * (hung * hung)) / (1 + 0.12 * hung),
    aside: (1.6 + kind) * hung,
  };
}

/** Where a dot of a drawing is on its way into the rocket. What was drawn first runs down first, drawn out to a thread. */
export function running({ xs, ys, x, y, round }: Figure, i: number, since: number) {
  'worklet';
  const t = clamp((since / FUSE_SECONDS - (0.42 * i) / xs.length) / 0.56, 0, 1);
  const wide = round ? 0.08 : 1;
  return { t, x: (x + wide * xs[i]) * (1 - smoothstep(0, 1, t ** 0.8)), y: lerp(y + wide * ys[i], 16, t * t * (1.6 - 0.6 * t)) };
}

/** A rocket climbs steeply, leans over, and has no swing left when it bursts. */
export function climbing({ x, y, climbs, number, strays }: Flight, since: number) {
  'worklet';
  const t = clamp(since / climbs, 0, 1);
  const up = 1 - (1 - t) ** 2.1;
  const sway = 5 * Math.sin(9 * t + number) * t * (1 - t);
  if (!strays) return { x: x * up ** 1.7 + sway, y: 17 + (y - 17) * up };
  // it thinks better of it, twice
  const loops = 4 * t * (1 - t);
  return { x: x * t + 74 * loops * Math.sin(12.6 * t), y: 17 + (y - 17) * t + 62 * loops * (1 - Math.cos(12.6 * t)) - 60 * loops };
}

/** Sparks of a tap, and how many bursts it has by turns. */
const SPARKS = 84;
const BLOOMS = 6;

/** What a tap sends up: a ball as it is seen from below, a flower, a palm, a planet, a whirl, or ring in ring. */
export function bloomOf(bloom: number): Pick<Figure, 'xs' | 'ys' | 'bloom'> {
  'worklet';
  const [xs, ys]: number[][] = [[], []];
  const form = bloom % BLOOMS;
  for (let i = 0; i < SPARKS; i++) {
    const part = i / SPARKS;
    const loose = hash01(i + bloom);
    let turn = 2 * Math.PI * part;
    let far = 84;
    if (form === 1) far = 60 + 30 * Math.cos(5 * turn);
    else if (form === 2) {
      const along = Math.floor(i / 7) / 11;
      far = 16 + 82 * along;
      turn = (2 * Math.PI * (i % 7)) / 7 + 0.3 + 0.1 * (loose - 0.5);
    } else if (form === 4) {
      const along = Math.floor(i / 4) / 20;
      far = 10 + 84 * along;
      turn = (Math.PI * (i % 4)) / 2 + 2.1 * along;
    } else if (form === 5) {
      far = i % 3 ? 92 : 48;
    } else if (form === 0 || i % 2) {
      // a ball, or the one in the planet's ring
      const z = 1 - 2 * (part + 0.5 / SPARKS);
      far = Math.sqrt(1 - z * z) * (form ? 46 : 78 + 8 * loose);
      turn = 2.39996 * i + 0.3 * hash01(i + 7);
    } else {
      const [x, y] = [106 * Math.cos(turn), 26 * Math.sin(turn)];
      far = Math.hypot(x, y);
      turn = Math.atan2(y, x) + 0.35;
    }
    xs.push(far * Math.cos(turn));
    ys.push(far * Math.sin(turn));
  }
  return { xs, ys, bloom };
}

export const inkOf = (number: number) => {
  'worklet';
  return number % INKS;
};

/** Half a minute out of what went up tonight: one by one, then in pairs, and at last all of them side by side. */
export function compose(figures: readonly Figure[], high: number, seed: number): Cue[] {
  'worklet';
  const cues: Cue[] = [];
  const low = 0.3 * high;
  let at = 0.4;
  figures.forEach((figure, i) => {
    const { x, y } = figure;
    cues.push({ at, figure: i, x, y: clamp(y, low, high - 60), size: 1, lasts: 3.4, hangs: 0.5 });
    // Small ones answer from the other side.
    if (i > 2) {
      const aside = x > 0 ? -1 : 1;
      const answer = (i + 1 + Math.floor(3 * hash01(seed + i))) % figures.length;
      cues.push({
        at: at + 0.55,
        figure: answer,
        x: aside * lerp(70, 140, hash01(i + seed)),
        y: lerp(low, high - 70, fract(0.618 * i + 0.2)),
        size: 0.5,
        lasts: 2.8,
        hangs: 0.5,
      });
    }
    at += i < 3 ? 2.3 : 1.55 - 0.05 * i;
  });
  at += 2.2;
  // a few of them hang there larger
  const columns = figures.length > 8 ? 3 : 2;
  const rows = Math.ceil(figures.length / columns);
  const wide = columns > 2 ? 128 : 178;
  const tall = Math.min(wide - 8, (high - 190) / rows);
  for (let n = 0; n < figures.length; n++) {
    // From the middle outwards, as one would hang up pictures.
    const row = Math.floor(n / columns);
    const beside = Math.min(columns, figures.length - columns * row);
    const x = MIDDLE + ((n % columns) - (beside - 1) / 2) * wide + (row % 2 ? 4 : -4);
    // They wait for each other, and rain down together.
    const late = 0.36 * (figures.length - 1 - n);
    cues.push({ at: at + 0.36 * n, figure: n, x, y: high - 20 - tall * (row + 0.5), size: -tall, lasts: 7.6 + late, hangs: 2.6 + late });
  }
  return cues;
}

/** How much a figure must shrink to fit into a square. */
export function fitting({ xs, ys }: Figure, side: number) {
  'worklet';
  let reach = 1;
  for (let i = 0; i < xs.length; i++) reach = Math.max(reach, Math.abs(xs[i]), Math.abs(ys[i]));
  return Math.min(1, (0.5 * side) / reach);
}
