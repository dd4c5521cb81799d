import { hash01 } from '@/kit/numbers/random';
import type { Waiting } from '../rest/patient';
import {
  type Carried,
  type CarryEvent,
  hop,
  isCalm,
  layDown,
  lift,
  newThing,
  type Place,
  sendHome,
  setDown,
  stepCarried,
  type Taken,
  type Thing,
  throwOff,
} from './carry';
import { isPawCalm, newPaw, offerPaw, type Paw, stepPaw } from './paw';
import { columnAt, type Places, rowAt } from './table';
import { isThreadCalm, lengthen, newThread, stepThread, type Thread, type ThreadEvent, threadY } from './thread';

/** Where a thing belongs between two moves, and as what. */
export type Stand = Place & {
  kind: number;
  lies?: boolean;
  /** Whether nothing can happen to it any more. */
  firm?: boolean;
};
/** A way that a thing may take: the places where it comes down, and who is taken at each. */
export type Way = {
  thing: number;
  stops: readonly Place[];
  takes: readonly (Taken | undefined)[];
  /** Whether it would be taken there. */
  dread?: boolean;
  /** It is not on the board yet: to touch the place is enough. */
  sets?: boolean;
};

/** How a game stands between two moves, as far as it can be seen and touched. */
export type Standing = {
  stands: readonly Stand[];
  /** What your hand may do. */
  ways: readonly Way[];
  /** Things that something is up with, such as a king in check: they hop, and their places glow. */
  calls: readonly number[];
  /** Where the last move began and ended. */
  last: readonly Place[];
  /** How many moves there are, how many of them are taken back, and where a lost game tipped, or -1. */
  line: number;
  ahead: number;
  knot: number;
  /** Whose arm it is: of the dog, the cat or the owl; -1 is a friend. */
  guest: number;
  thinks: boolean;
  over: boolean;
  /** Whether hands have been shaken on it. */
  shaken: boolean;
  /** Who has left wool on the rim of the table. */
  wool: readonly number[];
  /** A row of hops that your hand has begun. */
  begun?: Begun;
  /** Whether somebody has won. */
  won?: boolean;
};
/** Who hops, and where it has come down already. */
export type Begun = { thing: number; path: readonly Place[] };

/** What there is in a game: whose each thing is, how heavy, and how tall they stand, in squares as they are seen. */
export type Things = {
  things: readonly { side: 0 | 1; weight: number }[];
  tall: number;
  /** Whether one wants to see how it ended: then the paw is held out before the board, not over it. */
  telling?: boolean;
};

export type Change =
  /** A move. If your hand has made it, it is there already; else a paw carries the thing, or nobody does. */
  | { how: 'move'; way: Way; paw: boolean; next: Standing }
  | { how: 'stand'; next: Standing }
  /** Another moment of the game, while the thread is pulled. */
  | { how: 'look'; stands: readonly Stand[] }
  /** Somebody touches a place without a finger. */
  | { how: 'touch'; place: Place }
  | { how: 'wool'; wool: readonly number[] }
  /** Where a lost game tipped has been found. */
  | { how: 'knot'; knot: number }
  | { how: 'bored' }
  | { how: 'shake' };

export type BoardEvent =
  | CarryEvent
  | ThreadEvent
  /** Your hand has made a move: which of the ways it was. */
  | { what: 'moved'; way: number }
  /** Your hand is in the middle of one. */
  | { what: 'hopped'; begun: Begun }
  /** The thread was let go where so many moves are made. */
  | { what: 'pulled'; move: number }
  /** Something was touched that can't be moved now. */
  | { what: 'stuck'; thing: number }
  /** A board that has been cleared was touched: the next game may begin. */
  | { what: 'anew' }
  | { what: 'settled' | 'offered' | 'shaken' | 'pat' | 'claw' };

export type BoardWorld = Carried & {
  places: Places;
  tall: number;
  telling: boolean;
  paw: Paw;
  thread: Thread;
  now: Standing;
  /** How it will stand when what moves has landed. */
  after?: Standing;
  /** The move that somebody else makes, and how long they still wait before they go on. */
  show?: { way: Way; paw: boolean; wait: number };
  /** Where the thing in the hand has come down already, and where it goes without a finger. */
  path: Place[];
  going: Place[];
  /** The finger that leads something: where it came down, what stood there, and whether it has moved since. */
  finger: { id: number; at: Place; from: Place; moved: boolean; fresh: boolean };
  /** What moved has not come to rest, or not all of it has been seen. */
  unsettled: boolean;
  /** For games in which something else goes on after a move: whoever sits opposite waits for it. */
  holds: boolean;
  /** Something of the game's own still moves, and nobody has to wait for it. */
  lively?: boolean;
  /** Where the paw is at work besides, such as on what it turns over. */
  points?: Place;
  /** Where whoever sits opposite has their hand, in games that lead it themselves. */
  leads?: Place;
  /** Whether somebody without a finger wants to shake the paw: perhaps before it is there. */
  shakes?: boolean;
  /** So many seconds an ending is looked at before a paw is held out. */
  looks: number;
  /** For how long somebody has been doing something small while you think; less than 0 if nobody does. */
  bored: number;
  waiting?: Waiting;
  /** Places that were touched without a finger while somebody else moved. */
  asked?: Place[];
  events: BoardEvent[];
};

/** How each of them moves things: squares a second, how hard they set them down, and for how long they rest on the way. */
const MANNERS = [
  { pace: 15, haste: 1.5, rest: 0.12 },
  { pace: 9, haste: 0.6, rest: 0.2 },
  { pace: 7, haste: 0.2, rest: 0.32 },
] as const;
/** So long an ending stands alone. */
const ENDING = 1.5;
const OWN = { pace: 12, haste: 0.7, rest: 0.1 } as const;

/** Where a paw is held out that hides nothing of the board: before it, above the thread. */
export function besideOf(places: Places): Place {
  'worklet';
  const z = rowAt(places, threadY(places) - 0.9 * Math.min(places.unit, 44));
  return { x: columnAt(places, 0.66 * places.width, z), z };
}

export function newBoardWorld(places: Places, all: Things, now: Standing, still: boolean): BoardWorld {
  const things = all.things.map(({ side, weight }, n): Thing => {
    const { x, z, kind, lies } = now.stands[n];
    const thing = newThing(side, kind, weight, x, z);
    return lies ? { ...thing, how: 'lies', lean: 1.5 } : thing;
  });
  const paw = newPaw(now.guest, places);
  if (now.over && now.guest >= 0 && !now.shaken) {
    offerPaw(paw, all.telling ? besideOf(places) : undefined);
    Object.assign(paw, paw.offered);
  }
  const nowhere = { x: 0, z: 0 };
  const world: BoardWorld = {
    places,
    tall: all.tall,
    telling: all.telling === true,
    things,
    held: -1,
    hand: { ...nowhere },
    hops: 0,
    reach: [],
    glow: 0,
    still,
    paw,
    thread: newThread(now.line, now.knot, now.ahead),
    now,
    path: [],
    going: [],
    finger: { id: -1, at: nowhere, from: nowhere, moved: false, fresh: false },
    unsettled: false,
    holds: false,
    looks: 0,
    bored: -1,
    events: [],
  };
  if (now.begun) hopOn(world, now.begun);
  return world;
}

const same = (one: Place | undefined, other: Place | undefined) => {
  'worklet';
  return one !== undefined && other !== undefined && Math.abs(one.x - other.x) < 0.1 && Math.abs(one.z - other.z) < 0.1;
};

/** Whether a way begins like the one that the thing in the hand has gone. */
function fits({ held, path }: BoardWorld, { thing, stops }: Way) {
  'worklet';
  return thing === held && stops.length > path.length && path.every((place, n) => same(place, stops[n]));
}

/** All places that the thing in the hand may still come to, also by way of others. */
export function stopsAhead(world: BoardWorld) {
  'worklet';
  const stops: Place[] = [];
  for (const way of world.now.ways) if (fits(world, way)) stops.push(...way.stops.slice(world.path.length));
  return stops;
}

const waysOf = ({ show, now }: BoardWorld) => {
  'worklet';
  return show ? [show.way] : now.ways;
};

/** The places where the thing in the hand may come down next. */
function openReach(world: BoardWorld) {
  'worklet';
  const reach: Place[] = [];
  for (const way of waysOf(world)) {
    const next = way.stops[world.path.length];
    if (fits(world, way) && !reach.some((place) => same(place, next))) reach.push(next);
  }
  world.reach = reach;
}

/** Whoever stands on a square may be lifted if it can go somewhere. */
export function pickUp(world: BoardWorld, thing: number) {
  'worklet';
  const { x, z } = world.things[thing];
  world.path = [];
  world.going = [];
  lift(world, thing, x, z, []);
  openReach(world);
}

/** A row of hops goes on where it was: those who were jumped sit there already. */
function hopOn(world: BoardWorld, { thing, path }: Begun) {
  const way = world.now.ways.find(
    (one) => one.thing === thing && one.stops.length > path.length && path.every((place, n) => same(place, one.stops[n])),
  );
  const at = path[path.length - 1];
  if (!way || !at) return;
  pickUp(world, thing);
  world.events = [];
  for (const taken of way.takes.slice(0, path.length)) {
    if (!taken) continue;
    const home = { x: taken.x, z: taken.z };
    Object.assign(world.things[taken.thing], { ...home, home });
  }
  Object.assign(world.things[thing], { x: at.x, z: at.z, h: 0.6 });
  world.hand = { x: at.x, z: at.z };
  world.path = [...path];
  world.hops = path.length;
  openReach(world);
}

/** Puts back what is in the hand, if it has not begun to hop. */
export function putBack(world: BoardWorld) {
  'worklet';
  if (world.path.length) return;
  world.reach = [];
  world.going = [];
  setDown(world);
}

/** The thing in the hand has come to a place where it may come down: it stays there, or hops on. */
export function comeDown(world: BoardWorld, place: Place) {
  'worklet';
  const { path, show } = world;
  const ways = waysOf(world);
  const which = ways.findIndex((way) => fits(world, way) && same(way.stops[path.length], place));
  if (which < 0) return;
  const { stops, takes } = ways[which];
  const taken = takes[path.length];
  path.push(place);
  if (path.length < stops.length) {
    hop(world, taken);
    openReach(world);
    if (!show) world.events.push({ what: 'hopped', begun: { thing: world.held, path: [...path] } });
    return;
  }
  world.prey = taken;
  world.hand = { x: place.x, z: place.z };
  world.reach = [place];
  const thing = world.things[world.held];
  setDown(world);
  world.going = [];
  world.unsettled = true;
  if (show) thing.haste = (show.paw ? (MANNERS[world.now.guest] ?? OWN) : OWN).haste;
  else {
    world.now = { ...world.now, ways: [], last: [] };
    world.events.push({ what: 'moved', way: which });
  }
}

/** All things go to where they belong. Those that are there already stay. */
function gather(world: BoardWorld, stands: readonly Stand[], haste: number) {
  'worklet';
  const { things } = world;
  // Where all of them go home, they go one after the other.
  const away = things.filter(({ home }, n) => !same(home, stands[n])).length;
  let gone = 0;
  for (let n = 0; n < things.length; n++) {
    const [thing, { x, z, kind, lies }] = [things[n], stands[n]];
    thing.kind = kind;
    const up = thing.how === 'held' || (thing.how === 'lies' && !lies);
    if (up || !same(thing.home, stands[n]))
      sendHome(world, thing, { x, z }, haste * (0.8 + 0.5 * hash01(n)), away > 6 ? (1.1 * gone++) / away : 0);
    if (lies && thing.how === 'stands') layDown(thing);
  }
}

function stand(world: BoardWorld, next: Standing) {
  'worklet';
  const { paw, things } = world;
  world.now = next;
  world.after = world.show = world.prey = undefined;
  world.path = [];
  world.going = [];
  world.reach = [];
  world.finger.id = -1;
  world.shakes = false;
  gather(world, next.stands, 0.45);
  world.thread.grip = undefined;
  lengthen(world.thread, next.line, next.ahead, next.knot);
  paw.guest = next.guest;
  paw.shaken = next.shaken;
  if (paw.does !== 'offers' || !next.over) paw.does = 'rests';
  if (!world.still) for (const n of next.calls) if (things[n].how === 'stands') things[n].vh = 5;
  world.unsettled = true;
}

/** Whether somebody else moves, or something has still to land. */
function isMoving({ show, after, thread }: BoardWorld) {
  'worklet';
  return show !== undefined || after !== undefined || (!thread.grip && Math.abs(thread.pulled - thread.stays) > 0.6);
}

/** A touch has to wait until somebody else has moved. */
export function isBusy(world: BoardWorld) {
  'worklet';
  return world.now.thinks || isMoving(world);
}

/** What can't be moved only rocks. */
export function refuse(world: BoardWorld, thing: number) {
  'worklet';
  if (!world.still && world.things[thing].how === 'stands') world.things[thing].spin = 1.6;
  world.events.push({ what: 'stuck', thing });
}

/** A place was meant: what is in the hand goes there, or what stands there is lifted. */
export function touchPlace(world: BoardWorld, place: Place) {
  'worklet';
  const { held, path, things, now } = world;
  if (isBusy(world)) return;
  if (held >= 0) {
    const way = now.ways.find((one) => fits(world, one) && one.stops.some((stop, n) => n >= path.length && same(stop, place)));
    if (way) {
      world.going = way.stops.slice(path.length, way.stops.findIndex((stop, n) => n >= path.length && same(stop, place)) + 1);
      return;
    }
    if (path.length) return;
    putBack(world);
    if (same(things[held].home, place)) return;
  }
  const sets = now.ways.find((way) => way.sets && same(way.stops[0], place));
  if (sets) {
    pickUp(world, sets.thing);
    world.going = [...sets.stops];
    return;
  }
  const thing = things.findIndex(({ home }) => same(home, place));
  if (thing < 0) return;
  if (now.ways.some((way) => way.thing === thing)) pickUp(world, thing);
  else refuse(world, thing);
}

/** What somebody else than a finger does: the game itself, a screen reader, a key. */
export function take(world: BoardWorld, change: Change) {
  'worklet';
  const { paw, now, held } = world;
  if (change.how === 'look') gather(world, change.stands, 0.5);
  else if (change.how === 'wool') world.now = { ...now, wool: change.wool };
  else if (change.how === 'knot') {
    world.thread.knot = change.knot;
    if (world.after) world.after = { ...world.after, knot: change.knot };
  } else if (change.how === 'shake') {
    world.shakes = true;
  } else if (change.how === 'bored') {
    if (now.ways.length && held < 0 && !isBusy(world)) world.bored = 0;
  } else if (change.how === 'touch') {
    // What was lifted, and where it goes: both are heard.
    if (isBusy(world)) world.asked = [...(world.asked ?? []), change.place].slice(-2);
    else touchPlace(world, change.place);
  } else if (change.how === 'stand') {
    world.asked = undefined;
    stand(world, change.next);
  } else {
    world.bored = -1;
    world.after = change.next;
    world.unsettled = true;
    if (world.path.length && held < 0) return; // your hand has made it
    if (held >= 0) putBack(world);
    world.path = [];
    world.show = { way: change.way, paw: change.paw, wait: 0 };
    if (change.paw) paw.does = 'reaches';
  }
}

/** Somebody else's hand: it reaches for the thing, lifts it, and leads it. */
function stepShow(world: BoardWorld, dt: number) {
  'worklet';
  const { show, paw, things, now } = world;
  if (!show || world.path.length === show.way.stops.length) return;
  const { thing, stops } = show.way;
  const one = things[thing];
  if (world.held !== thing) {
    if (show.paw && !world.still && Math.hypot(paw.x - one.x, paw.z - one.z) > 0.3) return;
    pickUp(world, thing);
    if (show.paw) paw.does = 'carries';
    show.wait = world.still ? 0 : 0.16;
    return;
  }
  show.wait -= dt;
  if (show.wait > 0 || world.going.length) return;
  world.going = [stops[world.path.length]];
  show.wait = (show.paw ? (MANNERS[now.guest] ?? OWN) : OWN).rest;
}

/** What goes somewhere without a finger goes in a straight line, as fast as its hand. */
function stepGoing(world: BoardWorld, dt: number) {
  'worklet';
  const { going, hand, show, now, things } = world;
  const thing = things[world.held];
  if (!going.length || !thing) return;
  const [{ x, z }] = going;
  const { pace } = show?.paw ? (MANNERS[now.guest] ?? OWN) : OWN;
  const far = Math.hypot(x - hand.x, z - hand.z);
  const part = world.still || far < pace * dt ? 1 : (pace * dt) / far;
  hand.x += part * (x - hand.x);
  hand.z += part * (z - hand.z);
  if (world.still) [thing.x, thing.z] = [x, z];
  if (part < 1 || Math.hypot(thing.x - x, thing.z - z) > 0.12) return;
  world.going = going.slice(1);
  comeDown(world, { x, z });
}

/** Seconds at which the dog pats the board, and the owl lets her claws click. */
const BEATS = [[0.9, 1.15, 1.9, 2.15], [1.6], [0.9, 1.05, 1.2]] as const;
const TIRED = 2.8;

/** Whoever waits for long does something small: the dog pats the board, the owl clicks with her claws, the cat pushes something off it. */
function fidget(world: BoardWorld, dt: number) {
  'worklet';
  const { paw, now, things, places } = world;
  if (world.bored < 0) return undefined;
  const before = world.bored;
  world.bored += dt;
  if (world.held >= 0 || world.show || world.bored > TIRED || now.guest < 0) {
    world.bored = -1;
    paw.does = 'rests';
    return undefined;
  }
  paw.does = 'reaches';
  const outside = things.findIndex(({ home, how }) => how === 'stands' && home.z < 0 && home.x < places.columns);
  for (const beat of BEATS[now.guest]) {
    if (before >= beat || world.bored < beat) continue;
    world.events.push({ what: now.guest === 2 ? 'claw' : 'pat' });
    if (now.guest !== 1) for (const thing of things) if (thing.how === 'stands' && thing.z < 1.4 && !world.still) thing.vh = 1.6;
    if (now.guest === 1 && outside >= 0) throwOff(world, { thing: outside, x: -5, z: things[outside].z - 1 });
  }
  const cat = now.guest === 1 && outside >= 0 && world.bored < 1.6 ? things[outside] : undefined;
  const down = BEATS[now.guest].some((beat) => world.bored < beat && world.bored > beat - 0.14);
  return cat ?? { x: 0.62 * places.columns, z: down ? 0.1 : -0.5 };
}

export function stepBoard(world: BoardWorld, dt: number) {
  'worklet';
  const { paw, things, thread, events, places } = world;
  if (world.shakes && paw.does === 'offers') {
    world.shakes = false;
    paw.nods ||= 0.9;
  }
  stepShow(world, dt);
  stepGoing(world, dt);
  stepCarried(world, dt);
  const spot = fidget(world, dt) ?? world.points;
  stepPaw(paw, spot ?? world.leads ?? things[world.show?.way.thing ?? world.held], dt);
  if (paw.shaken && !world.now.shaken) {
    world.now = { ...world.now, shaken: true };
    events.push({ what: 'shaken' });
  }
  stepThread(thread, dt, events as object[] as ThreadEvent[]);
  const { asked } = world;
  if (asked && !isBusy(world)) {
    world.asked = asked.length > 1 ? asked.slice(1) : undefined;
    touchPlace(world, asked[0]);
  }

  if (things.some(({ how }) => how === 'falls' || how === 'flies')) return;
  const { after, show } = world;
  if (after && world.held < 0 && (!show || world.path.length === show.way.stops.length)) stand(world, after);
  else if (world.unsettled && !after && !world.holds) {
    world.unsettled = false;
    events.push({ what: 'settled' });
    if (world.now.over && world.now.guest >= 0 && !paw.shaken) world.looks = ENDING;
  }
  if (world.looks <= 0) return;
  world.looks -= dt;
  if (world.looks > 0 || !world.now.over) return;
  offerPaw(paw, world.telling ? besideOf(places) : undefined);
  events.push({ what: 'offered' });
}

export function isResting(world: BoardWorld) {
  'worklet';
  const { held, things, glow, finger, going, unsettled, bored, paw, thread } = world;
  if (unsettled || world.holds || world.lively || world.looks > 0 || isMoving(world) || finger.id >= 0 || going.length || bored >= 0)
    return false;
  if (!isPawCalm(paw) || !isThreadCalm(thread)) return false;
  if (held < 0) return isCalm(world);
  // A thing that was tapped hangs in the air until it is said where it goes.
  const { vx, vz, vh, spin } = things[held];
  return glow === 1 && Math.abs(vx) + Math.abs(vz) + Math.abs(vh) + Math.abs(spin) < 0.01;
}
