import type { Swing } from '@/kit/numbers/motion';
import { clearAir, type Hole, newHoles, starsOf, type Way } from './holes';
import { MALLET, type Place } from './place';
import { type Habit, SKINS, type Table, tableOf } from './rounds';

/** What a player looks at, how wide its eyes are open, and how glad it is. */
export type Face = { x: number; y: number; open: number; glad: number; blink: number };

/** Whoever has a mallet. Your half is the near one. */
export type Player = {
  /** Which picture it is; yours is 0. */
  skin: number;
  near: boolean;
  /** What it does by itself. Without a habit, only a hand moves it. */
  habit?: Habit;
  /** Of two who share a half, one stays at the goal. */
  post?: 'goal' | 'field';
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Where it is to go, and how fast it may. */
  toX: number;
  toY: number;
  pace: number;
  /** How it leans back from a blow, across and along. */
  leanX: Swing;
  leanY: Swing;
  /** It comes up out of the table, from 0 to 1. */
  here: number;
  face: Face;
  asleep: boolean;
  /** Where in the goal its next shot shall go, for how long it has been after the puck, and for how long it still takes aim and strikes. */
  aim: number;
  /** How far beside the next shot it expects it. */
  guess: number;
  after: number;
  aims: number;
  strikes: number;
};
export type Puck = { x: number; y: number; vx: number; vy: number; turn: number; spin: number /** In a goal it sinks. */; sunk: number };
/** A post that has come out of the table. `up` goes from 0 to 1. */
export type Post = { x: number; y: number; up: number /** For so long it stays down. */; down: number; bow: Swing; way: number };
/** Clay sticks that fly off where two have met hard. */
export type Tick = { x: number; y: number; way: number; hard: number; age: number; vx: number; vy: number };
export type Score = [mine: number, theirs: number];

export type HockeyEvent =
  | { what: 'mallet' | 'rim' | 'post' /** From 0 to 1. */; hard: number }
  | { what: 'begun'; kept: { begun: true } }
  | { what: 'glides'; speed: number }
  /** `rims` is how often it met the rim on its way in. */
  | { what: 'goal'; mine: boolean; rims: number; kept: Partial<Kept> }
  | { what: 'breath'; out: boolean }
  | {
      what:
        | 'strains'
        | 'rises'
        | 'sinks'
        | 'dozes'
        | 'wakes'
        | 'claps'
        | 'yours'
        | 'drops'
        | 'over'
        | 'stands'
        | 'comes'
        | 'sits'
        | 'returns';
    };

export const FIRST = {
  /** How many matches came before, and which rivals were beaten, in this order. */
  round: 0,
  table: tableOf({ round: 0, beaten: [] }),
  beaten: [] as number[],
  won: 0,
  begun: false,
  score: [0, 0] as Score,
  /** How the puck came into each goal, in shares of the table. */
  ways: [] as Way[],
  /** How many of your goals went into the left and the right corner on that day, and the corner that a rival has practised since. */
  day: '',
  liked: [0, 0] as [number, number],
  practised: 0,
};
export type Kept = typeof FIRST;
export const GOALS = 5;

export type World = {
  place: Place;
  table: Table;
  posts: Post[];
  holes: Hole[];
  lit: boolean;
  /** Where the puck has just been, and how it came into each goal. */
  way: Way;
  ways: Way[];
  puck: Puck;
  /** Where it was in the last quarter of a second: nobody sees it any sooner. */
  past: { x: number; y: number; vx: number; vy: number }[];
  me: Player;
  others: Player[];
  finger?: number;
  /** For so long that finger has not moved, and no hand was there. */
  idle: number;
  away: number;
  /** A finger on a rival, which may be a tap. */
  tap?: { finger: number; x: number; y: number; age: number };
  /** They sit and watch, and you have the table for yourself. */
  alone: boolean;
  /** Where you shoot without a hand, from -1 to 1. */
  shot?: number;
  ticks: Tick[];
  /** How far the middle line is stretched, and where. */
  line: { bulge: Swing; x: number };
  score: Score;
  practised: number;
  rims: number;
  /** When it last met a mallet. */
  met: number;
  /** Since something was loud; and how the table breathes with somebody who sleeps, in below 0, out above. */
  quiet: number;
  breath: number;
  breathes: number;
  phase: 'plays' | 'scored' | 'over' | 'stands' | 'leaves';
  since: number;
  /** How far the table is a night sky. */
  night: number;
  hurries: boolean;
  /** Who comes after those who leave, and the corner that they have practised. */
  next?: { table: Table; practised: number };
  seconds: number;
  seed: number;
  ticked: number;
  due: number;
  events: HockeyEvent[];
};

export function playerAt(skin: number, near: boolean, x: number, y: number, habit?: Habit, post?: 'goal' | 'field'): Player {
  'worklet';
  return {
    skin,
    near,
    habit,
    post,
    x,
    y,
    vx: 0,
    vy: 0,
    toX: x,
    toY: y,
    pace: 0,
    leanX: { at: 0, speed: 0 },
    leanY: { at: 0, speed: 0 },
    here: 0,
    face: { x: 0, y: near ? -1 : 1, open: 1, glad: 0, blink: 2 },
    asleep: false,
    aim: 0,
    guess: 0,
    after: 0,
    aims: 0,
    strikes: 0,
  };
}

const POSTS = [
  [-104, 0.43],
  [13, 0.5],
  [104, 0.57],
] as const;

/** Puts a table's players and posts in their places. They come up out of it. */
export function lay(world: World, table: Table) {
  'worklet';
  const { long } = world.place;
  const { them, mate, posts } = table;
  world.table = table;
  world.others = them.map((skin, n) => {
    const field = n > 0;
    const post = them.length < 2 ? undefined : field ? 'field' : 'goal';
    return playerAt(skin, false, 0, field ? 0.34 * long : MALLET + 34, SKINS[skin], post);
  });
  if (mate) world.others.push(playerAt(mate, true, 0, long - MALLET - 30, SKINS[mate], 'goal'));
  world.posts = posts ? POSTS.map(([x, y], n) => ({ x, y: y * long, up: 0, down: 1 + 0.4 * n, bow: { at: 0, speed: 0 }, way: 0 })) : [];
}

/** Clears the table for another match. */
export function clear(world: World) {
  'worklet';
  const { puck, place } = world;
  world.score = [0, 0];
  world.ways = [];
  world.way = [];
  clearAir(world.holes);
  puck.x = 0;
  puck.y = place.long * 0.62;
  puck.vx = 0;
  puck.vy = 0;
  puck.sunk = 1;
}

export function newWorld({ score, ways, practised, begun, round, table }: Kept, place: Place): World {
  const { long } = place;
  const over = Math.max(...score) >= GOALS;
  const world: World = {
    place,
    table,
    posts: [],
    holes: newHoles(place),
    lit: false,
    way: [],
    ways: ways.map((way) => way.map(({ x, y }) => ({ x, y: y * long }))),
    puck: { x: 0, y: long * (over ? 0.5 : 0.62) - (over ? 110 : 0), vx: 0, vy: 0, turn: 0, spin: 0, sunk: 0 },
    past: [],
    me: playerAt(0, true, 0, long - MALLET - 80),
    others: [],
    idle: 0,
    away: 0,
    alone: false,
    ticks: [],
    line: { bulge: { at: 0, speed: 0 }, x: 0 },
    score: [...score],
    practised,
    rims: 0,
    met: -1,
    quiet: 0,
    breath: 0,
    breathes: 0,
    phase: over ? 'stands' : 'plays',
    since: 0,
    night: over ? 1 : 0,
    hurries: false,
    seconds: 0,
    seed: 77 + round,
    ticked: 0,
    due: 0,
    events: [],
  };
  lay(world, table);
  world.me.here = 1;
  for (const player of world.others) player.here = 1;
  if (over) {
    starsOf(world.holes, world.ways);
    seat(world, 1);
  } else if (begun) {
    for (const post of world.posts) post.down = 0.2;
  }
  return world;
}

/** In the end all sit side by side and look up. `share` is how much of the way there they go. */
export function seat({ me, others, place }: Pick<World, 'me' | 'others' | 'place'>, share: number) {
  'worklet';
  const apart = 2 * MALLET + 2;
  const y = place.long / 2 + 96;
  for (let n = 0; n <= others.length; n++) {
    const player = n ? others[n - 1] : me;
    player.toX = (n - others.length / 2) * apart;
    player.toY = y;
    player.x += (player.toX - player.x) * share;
    player.y += (y - player.y) * share;
  }
}
