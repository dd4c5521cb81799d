import type { Room } from '../../shared/stage/room';
import { growFur, raiseEars, type Tuft } from './fur';
import { readFoam, readHair } from './keep';
import { DOGS, FOAM } from './looks';

export type Phase = 'suds' | 'rinse' | 'shake' | 'wipe' | 'towel' | 'fluffy';

/** The middle of his head in the window, and how large a point is. */
export type Place = Room & { x: number; y: number; scale: number };

/** Where a bath goes on: `hair` and `photos` are written by `keep.ts`. A photograph hangs at the place of its dog. */
export type Kept = { round: number; phase: Phase; hair: string; foam: number[]; drops: number[]; photos: string[] };
export const FIRST: Kept = { round: 0, phase: 'suds', hair: '', foam: [], drops: [], photos: [] };

/** A lump of foam on his head, in points from its middle; one that has let go falls into the tub. */
export type Lump = { x: number; y: number; r: number; vx: number; vy: number; own: number; mud: number; falling: boolean };
/** Water on its way: it runs down over his hair, or flies. */
export type Run = { x: number; y: number; vx: number; vy: number; r: number; mud: number; left: number; flies: boolean };
/** A drop on the glass between him and you. It waits a moment, then runs down, or stays. */
export type Drop = { x: number; y: number; r: number; vy: number; wait: number };
export type Box = { left: number; top: number; right: number; bottom: number };

export type DogEvent =
  | {
      what: 'hand';
      phase: Phase;
      pace: number;
      /** Whether it is on him. */
      on: boolean;
    }
  | { what: 'howl'; high: 0 | 1 | 2 }
  | { what: 'splash' | 'wiped'; size: number }
  | {
      what:
        | 'touch'
        | 'spot'
        | 'kick'
        | 'shower'
        | 'shakes'
        | 'wet'
        | 'towel'
        | 'fluffy'
        | 'tickles'
        | 'sneeze'
        | 'hurried'
        | 'gulp'
        | 'hic'
        | 'dips'
        | 'up'
        | 'lick'
        | 'bites'
        | 'growl'
        | 'gives';
    }
  | { what: 'kept'; kept: Partial<Kept> };

export type World = {
  place: Place;
  seed: number;
  /** With reduced motion he shakes slowly, and once. */
  calm: boolean;
  round: number;
  dog: number;
  phase: Phase;
  since: number;
  time: number;
  /** How fast it moves, in points a second, and how long it has been away. */
  hand: { id?: number; down: boolean; x: number; y: number; toX: number; toY: number; vx: number; vy: number; away: number; told: number };
  /** Somebody who can't see the screen has asked for a hand: so long it has been at work. */
  helped: { since: number; beard: boolean } | undefined;
  /** Where his head is, how it leans (roll), turns (yaw) and nods (pitch), and how fast each of them changes. */
  head: {
    x: number;
    y: number;
    roll: number;
    yaw: number;
    pitch: number;
    vx: number;
    vy: number;
    vroll: number;
    vyaw: number;
    vpitch: number;
  };
  /** What he does on his own account: where it brings his head, how long it lasts already, and how often he has done it. */
  own: { x: number; y: number; pitch: number; since: number; times: number; busy: boolean; mouth: number; pulled: number };
  /** Both ears: how far they swing out, and how fast. */
  ears: { turn: number; speed: number; perk: number }[];
  /** `drowsy` grows when nobody comes: then he sleeps, and nothing moves. */
  eye: { open: number; blink: number; joy: number; drowsy: number };
  tail: { wag: number; glad: number };
  kick: { up: number; beat: number };
  tufts: Tuft[];
  lumps: Lump[];
  runs: Run[];
  drops: Drop[];
  /** A soap bubble out of his own mouth. */
  bubble: { x: number; y: number; r: number; age: number } | undefined;
  /** How much of his mud is in the tub. */
  murk: number;
  /** Seconds since the last foam and mud went. */
  rinsed: number;
  /** The shower and the towel wait on their hook, and come along with the hand. */
  tool: { x: number; y: number; out: number; turn: number };
  /** What of his room the window shows, in points from the middle of his head. */
  view: Box;
  /** Seconds since it was last noted where this goes on. */
  noted: number;
  /** Nothing of him has been drawn yet. */
  fresh: boolean;
  events: DogEvent[];
};

/** On the wall, to the right of him. */
export const HOOK = { x: 122, y: -178 } as const;

/** His head lies where a thumb reaches it, with room above for a hat. */
export function placeDog(room: Room): Place {
  const { width, height, top } = room;
  const scale = Math.max(0.01, Math.min((1.14 * width) / 412, (height - top) / 610, 1.7));
  return { ...room, x: width / 2, y: height - Math.max(372 * scale, (height - top) * 0.47), scale };
}

export const busyOn = ({ y, scale }: Place) => ({ top: y - 190 * scale, bottom: y + (FOAM + 84) * scale });

export function newWorld(kept: Kept, place: Place, still: boolean): World {
  const { x, y, scale, width, height } = place;
  const round = Math.max(0, Math.floor(kept.round) || 0);
  const tufts = growFur();
  const { ears, raised } = DOGS[round % DOGS.length];
  raiseEars(tufts, ears, raised);
  const seed = 7 + 13 * round;
  for (const tuft of tufts) {
    // mud comes in splashes, and most of it sits low
    const at = Math.sin(0.05 * tuft.x + seed) * Math.cos(0.043 * tuft.y + 2 * seed) + Math.sin(0.021 * (tuft.x - tuft.y) + seed);
    tuft.mud = Math.max(0, Math.min(1, 0.66 + 0.5 * at + 0.35 * (tuft.own - 0.5) + 0.0015 * tuft.y));
  }
  const read = readHair(tufts, kept.hair);
  return {
    place,
    seed,
    calm: still,
    round,
    dog: round % 8,
    phase: read ? kept.phase : 'suds',
    since: 0,
    time: 0,
    hand: { down: false, x: 0, y: 0, toX: 0, toY: 0, vx: 0, vy: 0, away: 0, told: 0 },
    helped: undefined,
    head: { x: 0, y: 0, roll: 0, yaw: 0, pitch: 0, vx: 0, vy: 0, vroll: 0, vyaw: 0, vpitch: 0 },
    own: { x: 0, y: 0, pitch: 0, since: 0, times: 0, busy: false, mouth: 0, pulled: 0 },
    ears: [0, 1].map(() => ({ turn: 0, speed: 0, perk: 0 })),
    eye: { open: 1, blink: 2, joy: 0, drowsy: 0 },
    tail: { wag: 0, glad: 0 },
    kick: { up: 0, beat: 0 },
    tufts,
    ...readFoam(kept),
    runs: [],
    bubble: undefined,
    murk: 0,
    rinsed: 0,
    tool: { ...HOOK, out: 0, turn: 0 },
    view: { left: -x / scale, top: -y / scale, right: (width - x) / scale, bottom: (height - y) / scale },
    noted: 0,
    fresh: true,
    events: [],
  };
}
