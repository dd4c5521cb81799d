import type { Place } from '../../shared/boards/carry';
import { HOLLOWS } from '../../shared/boards/grids';
import { placeAt } from '../../shared/boards/hands';
import { holdPaw, leavePaw, shakePaw } from '../../shared/boards/paw';
import {
  type BoardEvent,
  type BoardWorld,
  type Change,
  isBusy as isBoardBusy,
  isResting as isBoardResting,
  type Standing,
  stepBoard,
  take as takeThings,
} from '../../shared/boards/play';
import { leaveThread, pullThread, takeThread, threadY } from '../../shared/boards/thread';
import { patient } from '../../shared/rest/patient';
import { storeOf } from './board';
import { endOf, hollowAt, isSowing, leadTo, newSowing, type Sowing, scoop, sendSeeds, stepSowing, stepsTo } from './sow';

export type MancalaEvent =
  | BoardEvent
  | Sowing['events'][number]
  /** The next flower opens, so many after the first. */
  | { what: 'blooms'; nth: number };

export type Mancala = BoardWorld & {
  sowing: Sowing;
  /** The hollow under a finger that has not decided yet, for how long, and where its last seed would fall. */
  looked: { hollow: number; seconds: number; end: number };
  /** Your hand has begun a handful, and its game is still to follow. */
  begun: boolean;
  /** How it will stand when all has been sown. */
  next?: Standing;
  /** A handful that a paw reaches for, or leads. */
  reaches?: { hollow: number };
  /** Hollows with which one can go again, shown by those who are kind; seconds for which they have kept it to themselves, or -1. */
  hints: number[];
  kept: number;
  /** How many handfuls in one go whoever sits opposite has had to watch. */
  watched: number;
  /** After a game the stores bloom: seconds since it began, and which seed follows which; less than 0 before. */
  blooming: number;
  beds: number[][];
  /** How much of the flowers is still there: they go back into their seeds before the next game. */
  fresh: number;
};

/** Hollows a second: the dog hurries, the owl does not. */
const PACES = [6.2, 5, 3.6] as const;
const OWN_PACE = 5.2;
/** Who looks for longer has only looked. */
const LOOK = 0.75;
/** Seconds from one flower to the next, and until one is open. */
const APART = 0.13;
export const OPENS = 0.7;
/** The dog shows hints at once before so many moves, and later after so many seconds. */
const SHOWS = 8;
const KEEPS = 7;
const NOBODY = { hollow: -1, seconds: 0, end: -1 };

const bedsOf = (sowing: Sowing) => {
  'worklet';
  return ([0, 1] as const).map((side) => {
    const bed: number[] = [];
    for (let n = 0; n < sowing.seeds.length; n++) if (sowing.seeds[n].hollow === storeOf(side)) bed.push(n);
    return bed;
  });
};

export function newMancala(board: BoardWorld): Mancala {
  const { now, still } = board;
  const sowing = newSowing(
    now.stands.map(({ kind }) => kind),
    still,
  );
  const world: Mancala = {
    ...board,
    sowing,
    looked: { ...NOBODY },
    begun: false,
    hints: [],
    kept: -1,
    watched: 0,
    blooming: now.over ? 100 : -1,
    beds: now.over ? bedsOf(sowing) : [],
    fresh: 1,
  };
  keepHints(world, false);
  return world;
}

const hollowOf = ({ now }: BoardWorld, way: number) => {
  'worklet';
  return now.stands[now.ways[way].thing].kind;
};

/** The hollows with which you may go again, if the dog sits there. */
function hintsOf(world: Mancala) {
  'worklet';
  const { now, sowing } = world;
  const hints: number[] = [];
  if (now.guest !== 0 || now.thinks || now.over) return hints;
  for (let way = 0; way < now.ways.length; way++) {
    const hollow = hollowOf(world, way);
    if (endOf(sowing, hollow, 0) === storeOf(0)) hints.push(hollow);
  }
  return hints;
}

/** They light up, and hop a little unless the game has just been opened. */
function showHints(world: Mancala, hops = !world.still) {
  'worklet';
  const { sowing } = world;
  world.hints = hintsOf(world);
  world.kept = -1;
  if (!hops) return;
  for (const seed of sowing.seeds) {
    if (!world.hints.includes(seed.hollow) || seed.how !== 'lies') continue;
    [seed.how, seed.vh] = ['falls', 4.4];
    sowing.rests = 0;
  }
}

/** The dog shows you how it goes with your first handfuls. Then he lets you find them, but can't keep a secret for long. */
function keepHints(world: Mancala, hops = !world.still) {
  'worklet';
  world.hints = [];
  world.kept = -1;
  if (world.now.line < SHOWS) showHints(world, hops);
  else if (hintsOf(world).length) world.kept = 0;
}

export const isBusy = (world: Mancala) => {
  'worklet';
  return world.next !== undefined || world.begun || isBoardBusy(world);
};

/** Takes up what lies in a hollow, if it is allowed; then the game hears of it. */
function begin(world: Mancala, hollow: number) {
  'worklet';
  const { now, sowing } = world;
  const way = now.ways.findIndex((_, n) => hollowOf(world, n) === hollow);
  world.looked = { ...NOBODY };
  if (way < 0) return false;
  scoop(sowing, hollow, hollow < 7 ? 0 : 1, OWN_PACE);
  world.begun = true;
  world.hints = [];
  world.kept = -1;
  world.events.push({ what: 'lift', weight: sowing.hand.length, x: HOLLOWS[hollow].x }, { what: 'moved', way });
  return true;
}

function fade(world: Mancala) {
  'worklet';
  if (world.still) world.blooming = -1;
  else if (world.blooming >= 0) world.fresh = Math.min(world.fresh, 0.99);
}

function stand(world: Mancala, next: Standing) {
  'worklet';
  const { now, sowing, paw, places } = world;
  const yours = !now.thinks && !next.thinks && !next.over && next.line === now.line + 1 && next.guest >= 0;
  world.watched = yours ? world.watched + 1 : 0;
  // While you go again, and again, a paw hangs in the air and waits.
  paw.away = yours
    ? { x: 0.72 * places.columns, z: 0.1 + 0.24 * Math.min(4, world.watched) }
    : { x: places.columns / 2, z: -1.25 * places.rows };
  world.next = world.reaches = world.leads = undefined;
  world.begun = false;
  world.looked = { ...NOBODY };
  takeThings(world, { how: 'stand', next });
  keepHints(world);
  if (next.over && (world.blooming < 0 || world.fresh < 1)) {
    world.blooming = world.still ? 100 : 0;
    world.beds = bedsOf(sowing);
    world.fresh = 1;
  }
  if (!next.over) fade(world);
}

export function takeMancala(world: Mancala, change: Change) {
  'worklet';
  const { sowing, paw } = world;
  if (change.how === 'touch') {
    if (isBusy(world)) return;
    const hollow = hollowAt(change.place.x, change.place.z);
    if (!begin(world, hollow)) world.events.push({ what: 'stuck', thing: hollow });
  } else if (change.how === 'look') {
    fade(world);
    sendSeeds(sowing, change.stands, 0);
  } else if (change.how === 'stand') {
    sendSeeds(sowing, change.next.stands, 0.012);
    stand(world, change.next);
  } else if (change.how === 'move') {
    world.bored = -1;
    if (world.next) {
      // After a hurried undo a move can come before the last one has been sown to its end.
      sendSeeds(sowing, world.next.stands, 0);
      stand(world, world.next);
    }
    world.next = change.next;
    if (world.begun) return; // your hand sows already
    const hollow = world.now.stands[change.way.thing].kind;
    if (change.paw && !world.still) {
      world.reaches = { hollow };
      paw.does = 'reaches';
    } else scoop(sowing, hollow, hollow < 7 ? 0 : 1, OWN_PACE);
  } else takeThings(world, change);
}

/** Somebody else's hand: it reaches for the handful, and leads it round. */
function stepGuest(world: Mancala) {
  'worklet';
  const { reaches, paw, sowing, now } = world;
  if (!reaches) return;
  const { x, y } = HOLLOWS[reaches.hollow];
  if (paw.does === 'reaches') {
    world.leads = { x, z: y };
    if (Math.hypot(paw.x - x, paw.z - y) > 0.35) return;
    scoop(sowing, reaches.hollow, reaches.hollow < 7 ? 0 : 1, PACES[now.guest] ?? OWN_PACE);
    world.events.push({ what: 'lift', weight: sowing.hand.length, x });
    paw.does = 'carries';
  }
  world.leads = { x: sowing.x, z: sowing.z };
  if (sowing.hand.length) return;
  world.reaches = world.leads = undefined;
  paw.does = 'rests';
}

/** Once all is sown, seeds that were won go to their store; then the game goes on. */
function follow(world: Mancala) {
  'worklet';
  const { next, sowing } = world;
  if (!next || world.reaches || isSowing(sowing)) return;
  const many = sowing.seeds.filter(({ hollow }, n) => hollow !== next.stands[n].kind).length;
  if (many) sendSeeds(sowing, next.stands, Math.min(0.09, 1.2 / many));
  else stand(world, next);
}

/** How long both beds take, in seconds. */
const bloomsFor = ({ beds }: Mancala) => {
  'worklet';
  return beds.length ? APART * Math.max(beds[0].length, beds[1].length) + OPENS : 0;
};

/** How far a seed has grown, from 0 to 1: both beds at once, so the fuller one is heard for longer. */
export function grown({ blooming, fresh }: Pick<Mancala, 'blooming' | 'fresh'>, nth: number) {
  'worklet';
  return blooming < 0 ? 0 : fresh * Math.min(1, Math.max(0, (blooming - APART * nth) / OPENS));
}

function bloom(world: Mancala, dt: number) {
  'worklet';
  // Whoever sits opposite waits for all of it.
  const sows = world.next !== undefined || world.begun;
  if (world.fresh < 1 && world.blooming >= 0) {
    world.fresh -= 3 * dt;
    if (world.fresh <= 0) world.blooming = -1;
    world.holds = sows;
    return;
  }
  const end = bloomsFor(world);
  const events = world.events as MancalaEvent[];
  const blooms = world.blooming >= 0 && world.blooming < end;
  world.holds = blooms || sows;
  if (!blooms) return;
  const before = Math.floor(world.blooming / APART);
  world.blooming += dt;
  const now = Math.floor(world.blooming / APART);
  if (now > before && now <= Math.max(world.beds[0].length, world.beds[1].length)) events.push({ what: 'blooms', nth: now - 1 });
}

function stepMancala(world: Mancala, dt: number) {
  'worklet';
  const { sowing, looked } = world;
  const events = world.events as MancalaEvent[];
  if (looked.hollow >= 0) looked.seconds += dt;
  if (sowing.raised !== looked.hollow) [sowing.raised, sowing.rests] = [looked.hollow, 0];
  if (world.kept >= 0 && looked.hollow < 0) world.kept += dt;
  if (world.kept > KEEPS) showHints(world);
  stepGuest(world);
  stepSowing(sowing, dt);
  for (const event of sowing.events) events.push(event);
  sowing.events.length = 0;
  follow(world);
  bloom(world, dt);
  stepBoard(world, dt);
}

function down(world: Mancala, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, places, now, sowing } = world;
  if (finger.id >= 0) return;
  const at = placeAt(world, x, y);
  world.bored = -1;
  world.finger = { id, at, from: at, moved: false, fresh: true };
  if (holdPaw(paw, at.x, at.z)) return;
  // Whoever does not want to wait for the flowers has seen them.
  if (world.blooming >= 0 && world.fresh === 1) world.blooming = Math.max(world.blooming, bloomsFor(world) - 0.3);
  const hollow = hollowAt(at.x, at.z);
  if (hollow < 0 && Math.abs(y - threadY(places)) < 24 && thread.moves) {
    takeThread(thread, x, places);
    return;
  }
  if (hollow < 0 || now.over) return;
  if (now.ways.some((_, n) => hollowOf(world, n) === hollow)) {
    world.looked = { hollow, seconds: 0, end: endOf(sowing, hollow, hollow < 7 ? 0 : 1) };
    world.events.push({ what: 'lift', weight: 0, x: at.x });
  } else world.events.push({ what: 'stuck', thing: hollow });
}

/** So far a finger leaves a hollow before it takes its seeds along. */
const LEAVES = 0.5;

function move(world: Mancala, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, looked, sowing } = world;
  if (finger.id !== id) return;
  const at: Place = placeAt(world, x, y);
  if (paw.grip) return shakePaw(paw, at.x, at.z);
  if (thread.grip) return pullThread(thread, x);
  if (sowing.hand.length && world.begun) return leadTo(sowing, at.x, at.z);
  const { hollow } = looked;
  if (hollow < 0) return;
  const from = HOLLOWS[hollow];
  if (Math.hypot(Math.max(0, Math.abs(at.x - from.x) - from.long), at.z - from.y) < LEAVES) return;
  const side = hollow < 7 ? 0 : 1;
  // On its way round the board it takes the seeds along; anywhere else it has changed its mind.
  const hand = sowing.seeds.flatMap((seed, n) => (seed.hollow === hollow ? [n] : []));
  if (stepsTo({ at: hollow, side, hand }, at.x, at.z) > 0) {
    if (begin(world, hollow)) leadTo(sowing, at.x, at.z);
    return;
  }
  const other = hollowAt(at.x, at.z);
  const free = world.now.ways.some((_, n) => hollowOf(world, n) === other);
  if (free && other !== hollow) world.looked = { hollow: other, seconds: 0, end: endOf(sowing, other, side) };
  else if (other !== hollow) world.looked = { ...NOBODY };
}

function up(world: Mancala, id: number, _x: number, _y: number) {
  'worklet';
  const { paw, thread, finger, looked, sowing } = world;
  if (finger.id !== id) return;
  world.finger.id = -1;
  sowing.finger.on = false;
  if (paw.grip) return leavePaw(paw);
  if (thread.grip) {
    world.events.push({ what: 'pulled', move: leaveThread(thread) });
    return;
  }
  const { hollow, seconds } = looked;
  world.looked = { ...NOBODY };
  if (hollow < 0) return;
  if (seconds < LOOK) begin(world, hollow);
  else (world.events as MancalaEvent[]).push({ what: 'stuck', thing: -1 });
}

export function isResting(world: Mancala) {
  'worklet';
  const { sowing, looked, next, begun, kept, fresh, blooming } = world;
  if (next || begun || kept >= 0 || (fresh < 1 && blooming >= 0) || sowing.hand.length || sowing.rests <= 0.3) return false;
  // A finger that has looked for long enough may rest, too.
  if (looked.hollow >= 0 && looked.seconds > LOOK) return true;
  return isBoardResting(world);
}

const { hands, step } = patient(isBusy, { down, move, up }, stepMancala);
export const MANCALA_HANDS = { ...(hands as Required<typeof hands>), resting: isResting };
export const stepMancalaHands = step;
