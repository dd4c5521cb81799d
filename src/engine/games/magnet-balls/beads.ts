import { hash01, rand } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { LEAN, ROOM, TRAY } from './looks';
import { type Solid, solidAt } from './solids';

/** Places are on the tray, in points: x to the right, y towards us, z up. `size` is 1 on the tray and more for what is lifted to the eye. */
export type Bead = {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  size: number;
  /** How high it shall lie, where it crosses its own chain. */
  rise: number;
  /** Its place in the chain, from the red head at 0, or -1. */
  at: number;
  /** Behind which one of the chain it leaps, and for how many more seconds it flies. */
  onto?: Bead;
  flight: number;
  /** Seconds since it hangs on: at first the chain makes room for it. */
  joined: number;
  /** It lies the wrong way round: the head drives it away. `pressed` is for how long it was cornered. */
  shy: boolean;
  pressed: number;
};

export type Tray = {
  width: number;
  /** Of the middle of its rim, on the tray. */
  left: number;
  right: number;
  far: number;
  near: number;
  corner: number;
  /** How far the middle of a bead stays away from the middle of the rim. */
  keep: number;
  radius: number;
  /** How much larger it is than in its picture. */
  scale: number;
  /** Where sixty beads lie when they are a ring: x and y by turns. */
  ring: number[];
  still: boolean;
};

export type Hand = { id: number; x: number; y: number; bead?: Bead; speed: number; wayX: number; wayY: number };

/**
 * Each round asks for another hand: beads that leap; some that lie the wrong way round; a magnet below the tray instead of the red bead; a
 * ring that rolls away; beads that only the tail takes; and a chain that runs over the rim.
 */
export const KINDS = ['plain', 'brass', 'herd', 'wheel', 'tail', 'fountain'] as const;
export type Kind = (typeof KINDS)[number];
export const kindOf = (round: number) => {
  'worklet';
  return KINDS[round % KINDS.length];
};

export const FIRST = {
  round: 0,
  seed: 7,
  /** How many solids were made, and whether the last one still stands. */
  made: 0,
  stands: false,
  /** How many hang in the chain. */
  count: 1,
  /** Where all lie, those of the chain first: x and y by turns, in ten thousandths of the tray; less than nothing for what lies the wrong way. */
  lying: [] as readonly number[],
  day: '',
};
export type Kept = typeof FIRST;

export type MagnetEvent = { kept?: Partial<Kept> } /** One leaps onto the chain, which has so many now. */ & (
  | { what: 'tick' | 'winds'; count: number }
  /** The chain lies down along itself. */
  | { what: 'zip' }
  /** The tail was whipped so hard that its last one flew off. */
  | { what: 'torn' }
  /** Steel meets steel or the rim: from 0 to 1. */
  | { what: 'clack'; hard: number }
  /** One that lies the wrong way rolls off, or turns over in its corner. */
  | { what: 'shies' | 'flips' }
  /** A finger on the bare tray. */
  | { what: 'knock' }
  | { what: 'ring' | 'wound' }
  /** `round` is the one that begins. */
  | { what: 'scatter'; round: number }
  | { what: 'stands'; solid: string }
  /** A hand has gone. */
  | { what: 'left' }
  /** The ring has stood up, bumps along, and is gone; or the chain runs over the rim, `fast` from 0 to 1. */
  | { what: 'rises' | 'gone' }
  | { what: 'bump' | 'runs'; hard: number }
);

export type Magnets = {
  tray: Tray;
  beads: Bead[];
  chain: Bead[];
  /** Pairs that are near each other, by turns. */
  close: Bead[];
  hand?: Hand;
  /** What happens: the chain is led, the ring closes, it winds itself up, a solid stands. */
  now: 'led' | 'closing' | 'winding' | 'standing' | 'rolling' | 'running';
  since: number;
  /** Which place of the ring the head takes, and which way round the others follow: 1 or -1. */
  shift: number;
  way: number;
  /** Seconds since the last leap. */
  leap: number;
  /** How much the chain has been shaken, from 0 to 1. */
  shaken: number;
  /** Which of the solids comes next, and whether some beads lie the wrong way. */
  round: number;
  solid: Solid;
  /** The one after it. Solids are made outside of frames: see `bringSolid`. */
  next: Solid;
  /** How the solid is turned: right, up and towards us of its own three ways. */
  turn: number[];
  spin: { x: number; y: number };
  calm: number;
  /** The ring that has stood up: its outline, how far it has turned, where it is, and for how long it has been out of sight. */
  wheel: { outline: number[]; turn: number; x: number; most: number; away: number };
  /** The way over which the chain runs. */
  track: number[];
  /** For how long no hand has been there. */
  alone: number;
  /** Where the tray still pulls from yesterday. */
  pulls: { bead: Bead; x: number; y: number }[];
  made: number;
  due: number;
  seed: number;
  events: MagnetEvent[];
};

const COUNT = 60;
/** How much larger the solid is than the beads on the tray. */
export const LIFTED = 1.75;

function newBead(x: number, y: number, radius: number): Bead {
  return { x, y, z: radius, vx: 0, vy: 0, vz: 0, size: 1, rise: radius, at: -1, flight: 0, joined: 1, shy: false, pressed: 0 };
}

/** An even ring that looks round to us: on the tray it is longer than wide. */
function ringOf(middleX: number, middleY: number, across: number) {
  const points = Array.from({ length: 1441 }, (_, n) => {
    const turn = Math.PI / 2 + (2 * Math.PI * n) / 1440;
    return [middleX + across * Math.cos(turn), middleY + (across / LEAN) * Math.sin(turn)];
  });
  const ways = [0];
  for (let n = 1; n < points.length; n++)
    ways.push(ways[n - 1] + Math.hypot(points[n][0] - points[n - 1][0], points[n][1] - points[n - 1][1]));
  const long = ways[ways.length - 1];
  const ring = Array.from({ length: COUNT }, (_, n) => points[ways.findIndex((way) => way >= (long * n) / COUNT)]);
  return { ring: ring.flat(), long };
}

export function trayOf({ width, height, still }: Room): Tray {
  const scale = Math.min(width / ROOM.width, height / 700);
  const left = TRAY.aside * scale;
  const far = (TRAY.top * scale) / LEAN;
  const near = (height - TRAY.low * scale) / LEAN;
  const room = Math.min(width / 2 - left, ((near - far) * LEAN) / 2) - (TRAY.rim + 3) * scale;
  // sixty beads fill the ring: it is as wide as the tray lets it be
  const { long } = ringOf(0, 0, 1);
  const radius = room / (1 + (2 * COUNT) / long);
  const { ring } = ringOf(width / 2, (far + near) / 2, room - radius);
  const keep = TRAY.rim * scale + radius - 2;
  return { width, left, right: width - left, far, near, corner: TRAY.corner * scale, keep, radius, scale, ring, still };
}

export const busyOn = ({ far, near }: Tray) => ({ top: far * LEAN, bottom: near * LEAN });

/** Beads lie scattered, but none so near to the red one that it would leap by itself. */
function scattered(tray: Tray, seed: number) {
  const state = { seed };
  const { left, right, far, near, keep, radius } = tray;
  const head = newBead((left + right) / 2, near - 0.2 * (near - far), radius);
  const beads = [head];
  for (let tries = 0; beads.length < COUNT; tries++) {
    const inset = keep + 0.2 * tray.corner;
    const x = left + inset + rand(state) * (right - left - 2 * inset);
    const y = far + inset + rand(state) * (near - far - 2 * inset);
    const room = Math.max(2.1, 4.6 - tries / 500) * radius;
    if (beads.some((bead, n) => Math.hypot(bead.x - x, bead.y - y) < (n ? room : 7 * radius))) continue;
    beads.push(newBead(x, y, radius));
  }
  return beads;
}

/** Which of them lie the wrong way round in a round. */
export function turnOver(beads: readonly Bead[], head: Bead, round: number, seed: number) {
  'worklet';
  const share = { brass: 0.2, tail: 1 }[kindOf(round) as string] ?? 0;
  for (let n = 0; n < beads.length; n++) beads[n].shy = beads[n] !== head && hash01(n + 0.37 * seed) < share;
}

/** In ten thousandths of the tray. */
const FINE = 1e4;

export function lyingOf({ beads, chain, tray }: Magnets) {
  'worklet';
  const { left, right, far, near } = tray;
  return [...chain, ...beads.filter(({ at }) => at < 0)].flatMap(({ x, y, shy }) => [
    Math.round((FINE * (x - left)) / (right - left)) * (shy ? -1 : 1),
    Math.round((FINE * (y - far)) / (near - far)),
  ]);
}

function found({ lying, count }: Kept, { left, right, far, near, radius }: Tray) {
  const beads: Bead[] = [];
  for (let n = 0; n < lying.length; n += 2) {
    const bead = newBead(left + (Math.abs(lying[n]) / FINE) * (right - left), far + (lying[n + 1] / FINE) * (near - far), radius);
    bead.shy = lying[n] < 0;
    if (n / 2 < count) bead.at = n / 2;
    beads.push(bead);
  }
  return beads;
}

export function newMagnets(kept: Kept, tray: Tray): Magnets {
  const { round, seed, made, stands, count, lying } = kept;
  const lies = lying.length === 2 * COUNT;
  const beads = lies ? found(kept, tray) : scattered(tray, seed);
  beads[0].at = 0;
  if (!lies) turnOver(beads, beads[0], round, seed);
  const chain = lies ? beads.slice(0, Math.max(1, count)) : [beads[0]];
  return {
    tray,
    beads,
    chain,
    close: [],
    now: stands && chain.length === COUNT ? 'standing' : 'led',
    since: 5,
    shift: 0,
    way: 1,
    leap: 1,
    shaken: 0,
    round,
    // one that stands was counted already
    solid: solidAt(stands ? made - 1 : made),
    next: solidAt(stands ? made : made + 1),
    turn: [1, 0, 0, 0, 1, 0, 0, 0, 1],
    spin: { x: 0, y: 0 },
    calm: 0,
    wheel: { outline: [], turn: 0, x: 0, most: 0, away: 0 },
    track: [],
    alone: 0,
    pulls: [],
    made,
    due: 0,
    seed,
    events: [],
  };
}

/** Once one stands, the next is made: `act(bringSolid, solidAt(made))`. */
export function bringSolid(world: Magnets, next: Solid) {
  'worklet';
  world.next = next;
}
