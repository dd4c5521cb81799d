import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { FIGURES } from './figures';

/** Points from knot to knot of the net that holds the currents. */
export const MESH = 25;
/** A finger of nobody, which waits until all has run back. */
export const HOLDER = -99;
/** The pearls' radii, as shares of a figure's unit. */
const PEARLS = [0.134, 0.082, 0.065];

export type Kept = {
  /** What lies in the syrup, or would if nobody had stirred. */
  figure: number;
  /** How often it has run back, and all that has come of it. */
  returns: number;
  found: readonly number[];
  /** The last strokes: for each, step, x and y by turns, the places in thousandths of the window. */
  strokes: readonly (readonly number[])[];
  /** The last day on which it was open. */
  day: string;
};
export const FIRST: Kept = { figure: 0, returns: 0, found: [], strokes: [], day: '' };

export type Finger = {
  id: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  still: number;
  wayX: number;
  wayY: number;
  line: number[];
};
/** A stroke of before, or of nobody. */
export type Ghost = { id: number; line: readonly number[] };
/** For each knot, how far to the right and down lay what is there now, when the fold began. */
export type Fold = Float32Array;
export type Pearl = { x: number; y: number; radius: number };
export type SwirlEvent =
  | { what: 'stirred'; speed: number }
  | { what: 'note' | 'echo'; high: number }
  | { what: 'forgets' }
  | { what: 'turns' | 'kept'; kept?: Partial<Kept> }
  | { what: 'whole'; figure: number; kept: Partial<Kept> };

export type Syrup = {
  room: Room;
  /** Where a figure lies, and how large its unit is. */
  middle: { x: number; y: number; unit: number };
  cols: number;
  rows: number;
  /** The currents: they run along its lines of equal height, the quicker the steeper it is. */
  stream: Float32Array;
  /** How near each knot is to the edge of the dish, from 0 there to 1. */
  free: Float32Array;
  /** What has moved since the last whole fold. */
  fold: Fold;
  spare: Fold;
  /** All folds, and the note of each, -1 if it has none. Of a long stirring the first ones are forgotten: so many. */
  folds: Fold[];
  gone: number;
  tune: number[];
  /** Before time runs back it stands still, from 0 to 1; then so many folds are left, with a fraction. */
  turn?: number;
  back?: number;
  /** What lay there, and what will. */
  figure: number;
  next: number;
  returns: number;
  found: readonly number[];
  /** Which way it was stirred, in turns to the right, and with how many fingers for how long. */
  spin: number;
  alone: number;
  together: number;
  /** They float on top. For each fold, where they were when it began. */
  pearls: Pearl[];
  tracks: number[][];
  fingers: Finger[];
  ghosts: Ghost[];
  /** The steps of this stirring, and how many of them pass at once, to be where it was. */
  step: number;
  hurries: boolean;
  /** For somebody new it is stirred a little, so that one sees what it does: without a sound, until they do it themselves. */
  shows: boolean;
  strokes: readonly (readonly number[])[];
  due: number;
  speed: number;
  /** Fades from 1 after all is whole again; the figure trembles as long. */
  glow: number;
  events: SwirlEvent[];
};

const PLACES = FIGURES.map(({ pearls }) => pearls);

export const pearlsOf = ({ x, y, unit }: Syrup['middle'], figure: number): Pearl[] => {
  'worklet';
  return PLACES[figure].map((place, n) => ({ x: x + place[0] * unit, y: y + place[1] * unit, radius: PEARLS[n] * unit }));
};

export const netOf = ({ width, height }: Room) => ({ cols: Math.ceil(width / MESH) + 1, rows: Math.ceil(height / MESH) + 1 });

export const middleOf = ({ width, top, bottom }: Room) => {
  const free = bottom - top;
  return { x: width / 2, y: top + 0.48 * free, unit: Math.min(0.39 * width, 0.31 * free) };
};

export function newSyrup(kept: Kept, room: Room, today: string): Syrup {
  const { cols, rows } = netOf(room);
  const free = new Float32Array(cols * rows);
  for (let n = 0; n < free.length; n++) {
    const x = Math.abs((2 * (n % cols)) / (cols - 1) - 1);
    const y = Math.abs((2 * Math.floor(n / cols)) / (rows - 1) - 1);
    free[n] = smoothstep(0, 0.8, 1 - Math.hypot(x ** 2.2, y ** 3));
  }
  const middle = middleOf(room);
  const figure = clamp(Math.round(kept.figure), 0, FIGURES.length - 1) || 0;
  // overnight somebody has been here; otherwise it is stirred on to where it was
  const untouched = !kept.strokes.length && !room.still;
  const overnight = untouched && kept.day !== '' && kept.day !== today;
  const shows = untouched && !overnight && kept.returns === 0;
  const strokes = shows ? [INVITES] : overnight ? [SOMEBODY] : kept.strokes;
  return {
    room,
    middle,
    cols,
    rows,
    stream: new Float32Array(cols * rows),
    free,
    fold: new Float32Array(2 * cols * rows),
    spare: new Float32Array(2 * cols * rows),
    folds: [],
    gone: 0,
    tune: [],
    figure,
    next: figure,
    returns: kept.returns,
    found: kept.found,
    spin: 0,
    alone: 0,
    together: 0,
    pearls: pearlsOf(middle, figure),
    tracks: [],
    fingers: [],
    ghosts: strokes.map((line, n) => ({ id: -1 - n, line })),
    step: 0,
    hurries: strokes.length > 0 && !shows,
    shows,
    strokes,
    due: 0,
    speed: 0,
    glow: 0,
    events: [],
  };
}

/** A stroke as it is kept: round and round, ever wider, for some seconds. */
function swirl(seconds: number, turns: number, way: 1 | -1, from = 0): number[] {
  const line: number[] = [];
  for (let step = 0; step <= 60 * seconds; step += 3) {
    const part = step / (60 * seconds);
    const turn = from + way * 2 * Math.PI * turns * part;
    const far = 120 + 230 * Math.sin(Math.PI * (0.15 + 0.75 * part));
    line.push(step, Math.round(500 + far * Math.cos(turn)), Math.round(480 + 0.8 * far * Math.sin(turn) + 90 * Math.sin(2.3 * turn)));
  }
  return line;
}
/** For those who do not stir themselves: to the right, to the left, and with two fingers. */
export const SPOONS = [[swirl(15, 14, 1)], [swirl(15, 14, -1)], [swirl(10, 8, 1), swirl(10, 8, 1, Math.PI)]];
export const SOMEBODY = SPOONS[0][0];
/** Once round, slowly, right through the three drops. */
const INVITES = swirl(4, 1.2, 1, -2.2);
