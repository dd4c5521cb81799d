import type { Room } from '../../shared/stage/room';
import type { Plane } from './air';
import type { Pilot } from './pilot';
import { lotOf, WINDOWS } from './town';

export type Phase =
  | 'folding'
  /** The folded plane goes down to the sill. */
  | 'settling'
  | 'ready'
  | 'flying'
  /** Left in the middle of a flight: it hangs in the air until a finger comes. */
  | 'held'
  | 'sliding'
  | 'falling'
  /** Through the lit window, into somebody's hands. */
  | 'arriving'
  | 'landed'
  /** The next one: the view goes home. */
  | 'leaving';

export type KeptFlight = Plane & { wing: number };
export type Kept = {
  /** The folds that stand; none yet, or a new sheet lies there. */
  wing: number | null;
  best: number;
  /** The day on which each window was reached. */
  reached: string[];
  /** So many answers have been read. */
  read: number;
  flight: KeptFlight | null;
};
export const FIRST: Kept = { wing: null, best: 0, reached: [], read: 0, flight: null };

/** An answer on the sill: sealed until the next day, or come. */
export type Sill = 'sealed' | 'come' | undefined;

/** How many answers can be read on a day, and what lies on the sill. */
export function postOn({ reached, read }: Pick<Kept, 'reached' | 'read'>, today: string) {
  const answers = Math.min(WINDOWS, reached.filter((day) => day < today).length);
  const sill: Sill = answers > read ? 'come' : answers < Math.min(WINDOWS, reached.length) ? 'sealed' : undefined;
  return { answers, sill };
}

/** Who finds a plane that came down elsewhere. */
export type Finder = 'cat' | 'child';
export type PlaneEvent =
  | { what: 'grip' | 'crease' | 'on' | 'lift' | 'stall' | 'home' | 'arrive' }
  | { what: 'folded'; kept: { wing: number } }
  | { what: 'throw' | 'air'; pace: number }
  | { what: 'flight'; kept: { flight: KeptFlight } }
  | { what: 'touch'; hard: number }
  | { what: 'landed'; metres: number; window: boolean; finder?: Finder };

export type Finger = { id: number; x: number; y: number; fromX: number; fromY: number; dragged: boolean };

export type Fold = {
  /** How far the left and right corners, the sides, the tip and the two halves are folded. */
  left: number;
  right: number;
  sides: number;
  tip: number;
  half: number;
  /** Which of them the finger has, and which ones go on by themselves. */
  held?: FoldName;
  going?: FoldName;
  to: number;
};
export type FoldName = 'left' | 'right' | 'sides' | 'tip' | 'half';
export const FLAT: Fold = { left: 0, right: 0, sides: 0, tip: 0, half: 0, to: 0 };

export type View = {
  width: number;
  height: number;
  top: number;
  bottom: number;
  /** Points for each metre. */
  scale: number;
  still: boolean;
};

export type World = {
  view: View;
  phase: Phase;
  since: number;
  seconds: number;
  /** Since the game was opened, in seconds. */
  opened: number;
  plane: Plane;
  wing: number;
  fold: Fold;
  /** So many windows have been reached; the next one is lit, in this lot. */
  reached: number;
  lit: number;
  best: number;
  /** Where the view begins, and how far it is lifted. */
  eye: number;
  lift: number;
  /** It comes nearer when something is to be seen. */
  zoom: number;
  steer: number;
  roll: number;
  finger?: Finger;
  /** The last places of the finger that throws: x, y, seconds. */
  trail: number[];
  /** It steers for somebody who does not see the town, and the very first flight. */
  pilot?: Pilot;
  /** Where a plane came in, and how far its reader has come up. */
  from: { x: number; y: number; pitch: number };
  finder?: Finder;
  window: boolean;
  told: number;
  kept: number;
  warm: boolean;
  torn: boolean;
  /** The sky closes for a moment on the way home. */
  veil: number;
  sill: Sill;
  events: PlaneEvent[];
};

/** The sill of one's own window, and the plane on it. */
export const SILL = { x: -0.2, y: 10.05 };
export const HOME_EYE = -4.4;

export const onSill = (): Plane => {
  'worklet';
  return { x: SILL.x, y: SILL.y, vx: 0, vy: 0, pitch: 0.1, spin: 0 };
};

export function newWorld(view: View, { wing, best, reached, flight }: Kept, sill?: Sill): World {
  return {
    view,
    phase: flight ? 'held' : wing === null ? 'folding' : 'ready',
    since: 0,
    seconds: 0,
    opened: 0,
    plane: flight ? { ...flight } : onSill(),
    wing: flight?.wing ?? wing ?? 1,
    fold: { ...FLAT },
    reached: reached.length,
    lit: lotOf(reached.length),
    best,
    eye: flight ? flight.x - AHEAD : HOME_EYE,
    lift: 0,
    zoom: 1,
    steer: 0,
    roll: 0,
    trail: [],
    from: { x: 0, y: 0, pitch: 0 },
    window: false,
    told: 0,
    kept: 0,
    warm: false,
    torn: false,
    veil: 0,
    sill,
    events: [],
  };
}

/** The plane flies so far from the left edge, in metres. */
export const AHEAD = 4.5;

/** The window is so many metres wide. */
const ACROSS = 17;

export const viewIn = ({ width, height, top, bottom, still }: Room): View => ({
  width,
  height,
  top,
  bottom: height - bottom,
  scale: width / ACROSS,
  still,
});
