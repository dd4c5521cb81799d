import { type Coat, newCoat, rub } from '../../shared/wiping/coat';
import { type Answer, before } from './answers';
import type { Place } from './places';
import { type Line, unpackLine } from './strokes';

/** What lies on the glass: fog, water, and the trace that a finger leaves for next time. */
export const [FOG, WATER, TRACE] = [0, 1, 2] as const;
export const CELL = 3;
/** As thick as fog gets. */
export const FULL = 244;
/** Who draws or wipes, how far that reaches, and how it is marked among what is kept. Whoever answers has smaller fingers. */
export type By = 'finger' | 'hand' | 'other';
export const REACH: Readonly<Record<By, number>> = { finger: 11, hand: 46, other: 6.5 };
export const MARKS: Readonly<Record<By, string>> = { finger: '', hand: '!', other: '.' };

/** Water that has gathered under a line, and drops that run. */
export type Bead = {
  x: number;
  y: number;
  amount: number;
  /** From how much on it runs. */
  holds: number;
};
export type Drip = { x: number; y: number; size: number; pace: number; lean: number; until: number };
/** On the glass, in its own points. `still` counts seconds at one place. */
export type Finger = { x: number; y: number; still: number; speed: number; travel: number };

/** Each of those who sit in the tub behind you. */
export const BATHERS = ['duck', 'octopus', 'bear', 'penguin', 'crocodile', 'cat'] as const;
export type Bather = (typeof BATHERS)[number];

export type MirrorEvent =
  | { what: 'rub'; pace: number; by: By }
  | { what: 'breath' | 'runs' | 'caught' | 'shakes' | 'stands' | 'appears' }
  | { what: 'answer'; answer: Answer }
  /** The hand rests: it is somebody else's turn. `fresh` are the lines since the last time; none, if nobody has drawn yet. */
  | { what: 'asks'; fresh: Line[]; all: Line[]; seed: number }
  | { what: 'kept' | 'clear' | 'over' | 'forgot'; kept: Partial<Kept> };

export type Trail = { line: Line; by: By };

/** `now` is what was drawn and wiped since the last steam, `past` up to seven drawings that it remembers, the newest first. */
export const FIRST = { round: 0, now: [] as string[], past: [] as string[][], clear: false };
export type Kept = typeof FIRST;

/** Lines that draw themselves: an answer, or what was asked for without a finger. */
export type Other = { lines: Line[]; at: number; point: number; waits: number; finger?: Finger; answer?: Answer };

export type World = {
  place: Place;
  still: boolean;
  round: number;
  coat: Coat;
  beads: Bead[];
  drips: Drip[];
  /** In the window: one draws, two wipe. */
  hands: { id: number; x: number; y: number }[];
  finger?: Finger;
  /** A wide hand: two fingers, or one that rubs to and fro. */
  wide: boolean;
  /** For telling one that rubs: how often it has turned back of late, and which way it goes. */
  turns: number;
  way: { x: number; y: number };
  line: Line;
  trails: Trail[];
  /** How many of them have had an answer. */
  answered: number;
  answers: number;
  past: string[][];
  /** Who draws from the other side, and what. */
  other?: Other;
  /** A breath that no finger asks for. */
  blows?: Finger;
  /** Seconds since the glass has last changed. */
  calm: number;
  /** How long the brush is held, from 0 to 1: then the glass forgets. */
  held: number;
  holds?: number;
  breath: number;
  /** Seconds that hot water still runs for, and the round that begins in its steam. */
  hot: number;
  next: number;
  /** Seconds since the glass is clear; below 0 it is not. */
  clear: number;
  idle: number;
  /** The next row that steam comes back to. */
  row: number;
  time: number;
  seed: number;
  stale: boolean;
  events: MirrorEvent[];
};

/** The trace of an earlier line: it shows when one breathes on it. */
function remember(coat: Coat, { line, by }: Trail, strength: number) {
  for (let n = 2; n < line.length; n += 2) {
    const way = { x1: line[n - 2], y1: line[n - 1], x2: line[n], y2: line[n + 1] };
    rub(coat, TRACE, way, REACH[by] - 1, Math.round(255 * strength), 1);
  }
}

export const MEMORY = 7;

/** What was drawn or wiped before a reload is there again. */
function retrace(coat: Coat, trail: Trail) {
  const { line, by } = trail;
  for (let n = 2; n < line.length; n += 2) {
    rub(coat, FOG, { x1: line[n - 2], y1: line[n - 1], x2: line[n], y2: line[n + 1] }, REACH[by], 6, 0.94);
  }
  if (by !== 'hand') remember(coat, trail, 1);
}

/** What was kept, as far as it can be read. */
function trailsOf(list: unknown, width: number): Trail[] {
  if (!Array.isArray(list)) return [];
  return list.flatMap((text): Trail[] => {
    const by = text?.[0] === MARKS.hand ? 'hand' : text?.[0] === MARKS.other ? 'other' : 'finger';
    const line = unpackLine(String(text).slice(MARKS[by].length), width);
    return line.length > 3 ? [{ line, by }] : [];
  });
}

export function newWorld(kept: Kept, place: Place): World {
  const { width, height } = place.glass;
  const coat = newCoat(width, height, Math.max(8, Math.round(width / CELL)), [kept.clear ? 0 : FULL, 0, 0]);
  const round = Math.max(0, Math.floor(Number(kept.round)) || 0);
  const past = Array.isArray(kept.past) ? kept.past.slice(0, MEMORY) : [];
  for (let n = past.length - 1; n >= 0; n--) for (const trail of trailsOf(past[n], width)) remember(coat, trail, 1 - 0.11 * n);
  if (round === 0 && !past.length) for (const line of before(place)) remember(coat, { line, by: 'other' }, 0.9);
  const trails = trailsOf(kept.now, width);
  if (!kept.clear) for (const trail of trails) retrace(coat, trail);
  return {
    place,
    still: place.still,
    round,
    next: round,
    coat,
    ...{ beads: [], drips: [], hands: [], wide: false, turns: 0, way: { x: 0, y: 0 } },
    ...{ line: [], trails, answered: trails.length, answers: trails.length ? 1 : 0, past },
    ...{ calm: 0, held: 0, breath: 0, hot: 0, clear: kept.clear ? 60 : -1, idle: 0, row: 0, time: 0 },
    seed: 1 + round,
    stale: true,
    events: [],
  };
}
