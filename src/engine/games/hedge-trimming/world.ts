import { hash01, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { LEAN } from './looks';
import { type Kind, kindOf, shapeOf } from './pots';
import { cover, isName, type Name, rimOf, SHAPES } from './shapes';

export const FALLEN = 150;
/** Lumps are so far apart, and shoots. */
const LUMPS = 15.5;
const SHOOTS = 19.5;
/** What waits for so long does not grow by itself. */
export const NEVER = 1e6;

export type Place = Room & { x: number; y: number; scale: number };
/** First one side of it, then the other; it shows itself and stands there, done, until the next pot is wanted: then it goes to the shelf. */
export type Phase = 'front' | 'turns' | 'back' | 'fills' | 'shows' | 'done' | 'leaves' | 'away';
export type HedgeEvent =
  | { what: 'snip'; cut: number; pace: number }
  | { what: 'neat'; nth: number }
  | { what: 'cut'; kept: Pick<Kept, 'phase' | 'cut' | 'met'> }
  | {
      what: 'bite' | 'grown' | 'nest' | 'clink' | 'turns' | 'clean' | 'holds' | 'fills' | 'lands' | 'flees' | 'home' | 'stands' | 'shelved';
    };

/**
 * `cut` has a 1 for each shoot that is gone, or for each place of the string that a young one holds; `met` is whether the bird was seen.
 * `done` are the trees on the shelf, and `days` when each was last made round: after a night they sprout.
 */
export const FIRST = { round: 0, phase: 'front' as Phase, cut: '', met: false, done: [] as Name[], days: [] as string[] };
export type Kept = typeof FIRST;
/** So many stand on the shelf, and there is room for one more. */
export const STANDING = 5;

/** Those on the shelf that have sprouted since yesterday, the newest last. */
export const wildAmong = ({ done, days }: Pick<Kept, 'done' | 'days'>, today: string) =>
  done.map((_, n) => days[n] !== today).slice(-STANDING);

export type World = Seeded & {
  place: Place;
  kind: Kind;
  shape: Name;
  /** The pot turns by itself while one holds the shears to it. */
  lathe: boolean;
  phase: Phase;
  since: number;
  time: number;
  rest: number;
  /** How far the pot is turned, in radians. */
  yaw: number;
  /** How far it was when it was last looked at. */
  seen: number;
  spin: number;
  hand: { id?: number; down: boolean; x: number; y: number; away: number };
  /** The middle of the blades, where they point, how far they are open (0 to 1), and how much of a snip is done. */
  shears: { x: number; y: number; turn: number; open: number; beat: number; pace: number; held: number; out: number };
  /** All that grows: first the lumps of the shape, then the shoots that hide it. Places and ways out, as they are at a yaw of 0. */
  lumps: number;
  count: number;
  px: Float32Array;
  py: Float32Array;
  pz: Float32Array;
  nx: Float32Array;
  ny: Float32Array;
  nz: Float32Array;
  /** Where each is seen, and how near. */
  sx: Float32Array;
  sy: Float32Array;
  sz: Float32Array;
  /** From 0 to 1: lumps grow back, shoots do not. */
  size: Float32Array;
  /** When a lump begins to grow again; how far a shoot is bent. */
  wait: Float32Array;
  bend: Float32Array;
  left: number;
  all: number;
  /** Cut tufts: x, y, their speeds, turn, how fast that changes, the height at which each comes to lie, and its kind. */
  fallen: Float32Array;
  nextFallen: number;
  /** Behind one of the shoots somebody breeds. */
  nest: { at: number; seen: boolean; peeps: number; since: number };
  /** Places of the string that a young bush has to reach, and how much each has taken hold, from 0 to 1. */
  rim: { x: number; y: number }[];
  holds: Float32Array;
  /** The bird from the nest, on his first flight. */
  bird: { does: 'away' | 'comes' | 'sits' | 'flees' | 'leaves' | 'home'; x: number; y: number; since: number; calm: number };
  /** Which trees on the shelf have sprouted, and how high it hangs. */
  wild: boolean[];
  shelf: number;
  /** Whether something was cut that is not kept yet. */
  changed: boolean;
  tick: number;
  /** How far the string has dropped. */
  string: number;
  stirred: number;
  events: HedgeEvent[];
};

/** Where the finished ones stand, in points from the foot of the pot. */
export function seatOf(n: number) {
  'worklet';
  return -126 + 50.5 * (n % 6);
}
/** Where a bird ends up that can fly, on the shelf. */
export const PERCH = 146;
export const shelfOf = ({ y, scale, top }: Place) => (Math.max(top, 100) - y) / scale + 88;

/** Where all that grows is seen, as the pot is turned now. */
export function look(world: World) {
  'worklet';
  const { yaw, count, px, py, pz, sx, sy, sz } = world;
  if (yaw === world.seen) return;
  world.seen = yaw;
  const [c, s] = [Math.cos(yaw), Math.sin(yaw)];
  for (let i = 0; i < count; i++) {
    sx[i] = px[i] * c + pz[i] * s;
    sz[i] = pz[i] * c - px[i] * s;
    sy[i] = py[i] + LEAN * sz[i];
  }
}

/** Whether a lump lies beside a place of the string that is held. */
export function nearHold({ rim, holds, px, py, pz }: World, i: number) {
  'worklet';
  for (let n = 0; n < rim.length; n++) if (holds[n] > 0 && Math.hypot(rim[n].x - px[i], rim[n].y - py[i] - LEAN * pz[i]) < 25) return true;
  return false;
}

export function newHedge(seed: number, place: Place, shape: Name, kind: Kind = 'string'): World {
  const lathe = kind === 'lathe';
  const lumps = cover(SHAPES[shape], LUMPS);
  // none below, where only the pot could be reached
  const shoots = cover(SHAPES[shape], SHOOTS).filter(({ x, y, z }) => y < -106 || Math.hypot(x, z) > 72);
  const all = [...lumps, ...shoots];
  const numbers = () => new Float32Array(all.length);
  const world: World = {
    seed,
    place,
    kind,
    shape,
    lathe,
    phase: 'front',
    since: 0,
    time: 0,
    rest: 0,
    yaw: 0,
    seen: Number.NaN,
    spin: 0,
    hand: { down: false, x: 0, y: 0, away: 0 },
    shears: { x: 128, y: -110, turn: 0.35, open: 0.5, beat: 0.5, pace: 0, held: 0, out: 0 },
    lumps: lumps.length,
    count: all.length,
    px: numbers(),
    py: numbers(),
    pz: numbers(),
    nx: numbers(),
    ny: numbers(),
    nz: numbers(),
    sx: numbers(),
    sy: numbers(),
    sz: numbers(),
    size: numbers().fill(1),
    wait: numbers(),
    bend: numbers(),
    left: 0,
    all: 0,
    fallen: new Float32Array(8 * FALLEN),
    nextFallen: 0,
    nest: { at: -1, seen: false, peeps: 0, since: 0 },
    rim: kind === 'young' ? rimOf(SHAPES[shape], 9, 15) : [],
    holds: new Float32Array(0),
    bird: { does: 'away', x: 190, y: -380, since: 0, calm: 0 },
    wild: [],
    shelf: shelfOf(place),
    changed: false,
    tick: 0,
    string: kind === 'blind' ? 1 : 0,
    stirred: 1,
    events: [],
  };
  all.forEach(({ x, y, z, nx, ny, nz }, i) => {
    world.px[i] = x;
    world.py[i] = y;
    world.pz[i] = z;
    world.nx[i] = nx;
    world.ny[i] = ny;
    world.nz[i] = nz;
    if (i >= lumps.length) world.size[i] = 0.8 + 0.45 * hash01(i + seed);
  });
  world.holds = new Float32Array(world.rim.length);
  if (kind === 'young') {
    world.size.fill(0);
    world.wait.fill(NEVER);
  }
  if (kind !== 'nest') return world;
  // on the front, a little to the left, where a bird can look out
  let best = 9e9;
  for (let i = lumps.length; i < all.length; i++) {
    const off = Math.hypot(world.px[i] + 24, world.py[i] + 186) - 1.4 * world.pz[i];
    if (off < best) {
      best = off;
      world.nest.at = i;
    }
  }
  return world;
}

const PHASES: readonly Phase[] = ['front', 'back', 'done'];

/** A pot as it was left. */
export function openHedge(kept: Kept, place: Place, today: string): World {
  const round = Number.isInteger(kept.round) && kept.round > 0 ? kept.round : 0;
  const world = newHedge(3 + round, place, shapeOf(round), kindOf(round));
  const { lumps, count, size, wait, holds, nest, kind } = world;
  const cut = typeof kept.cut === 'string' ? kept.cut : '';
  world.phase = PHASES.includes(kept.phase) ? kept.phase : 'front';
  world.wild = wildAmong({ done: Array.isArray(kept.done) ? kept.done.filter(isName) : [], days: kept.days ?? [] }, today);
  if (world.phase === 'done') {
    for (let i = 0; i < count; i++) size[i] = i < lumps ? 1 : 0;
    world.string = 1;
  } else if (kind === 'young') {
    for (let i = 0; i < holds.length; i++) holds[i] = cut[i] === '1' ? 1 : 0;
    for (let i = 0; i < lumps; i++) if (nearHold(world, i)) [size[i], wait[i]] = [1, 0];
  } else for (let i = lumps; i < count; i++) if (cut[i - lumps] === '1') size[i] = 0;
  if (world.phase === 'back') world.yaw = Math.PI;
  if (world.phase === 'done') world.shears.out = 1;
  look(world);
  if (!kept.met) return world;
  nest.seen = nest.at >= 0;
  nest.since = 9;
  nest.peeps = 0.42;
  if (nest.at >= 0) size[nest.at] = 0;
  if (kind === 'fledgling') Object.assign(world.bird, { does: 'home', x: PERCH, y: world.shelf });
  return world;
}

/** The pot stands low, and above it there is room for those that are done. */
export function placeHedge(room: Room): Place {
  const { width, height, top } = room;
  const [from, to] = [Math.max(top, 100), height - 90];
  const scale = Math.max(0.1, Math.min(width / 350, (to - from) / 556, 2));
  return { ...room, x: width / 2, y: to - 44 * scale, scale };
}
