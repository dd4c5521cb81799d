import { stepHands } from '../../shared/boards/hands';
import type { BoardEvent, BoardWorld } from '../../shared/boards/play';
import { BARE, type Crown, type CrownEvent, dropCrown, KING, stepCrown } from './crown';
import { buildPodium, type Podium, type PodiumEvent, planPodium } from './podium';

export type CheckersEvent = BoardEvent | CrownEvent | PodiumEvent | { what: 'crowned' } | { what: 'cheer'; n: number; king: boolean };
export type Checkers = BoardWorld & {
  crowns: Crown[];
  /** Who wears one, as it was a moment ago. */
  kings: number[];
  /** Seconds since somebody has won, or -1. */
  cheers: number;
  /** What the taken discs become for the winners. */
  podium?: Podium;
};

/** So long they cheer. */
const CHEERS = 1.7;
/** A king is two discs high: he follows the hand later, and lands harder. */
const [LIGHT, HEAVY] = [1, 1.9];

const isKing = (thing: { kind: number }) => {
  'worklet';
  return thing.kind === KING;
};

export function newCheckers(board: BoardWorld): Checkers {
  const world: Checkers = {
    ...board,
    crowns: [],
    kings: board.things.map((thing) => (isKing(thing) ? 1 : 0)),
    cheers: board.now.won ? CHEERS : -1,
  };
  if (world.now.won) build(world, 99);
  world.events = [];
  return world;
}

/** All who have won hop for joy, those who only watch as well: from left to right, each a note higher. */
function cheer(world: Checkers, dt: number) {
  'worklet';
  const { things, now, still, cheers } = world;
  if (!now.won || world.after) world.cheers = -1;
  else if (cheers >= 0 || things.every(({ how, h }) => how === 'stands' && !h)) world.cheers = Math.min(CHEERS, Math.max(0, cheers) + dt);
  if (still || world.cheers < 0 || cheers === CHEERS) return;
  const [, { x, z }] = now.last;
  const winner = things.find(({ home }) => home.x === x && home.z === z)?.side;
  const row = things.filter(({ side }) => side === winner).sort((a, b) => a.home.x - b.home.x || b.home.z - a.home.z);
  for (let n = 0; n < row.length; n++) {
    const at = 0.3 + 0.09 * n;
    if (cheers >= at || world.cheers < at) continue;
    const king = isKing(row[n]);
    row[n].vh = king ? 7.5 : 5.6;
    (world.events as CheckersEvent[]).push({ what: 'cheer', n, king });
  }
}

function build(world: Checkers, dt: number) {
  'worklet';
  const { now, things, events, still } = world;
  world.podium ??= planPodium(things, now.last[1]);
  world.lively = !buildPodium(world.podium, things, still ? 99 : dt, events as object[] as PodiumEvent[]);
}

/** The crown of a king that is taken rolls off, and everybody waits until it lies. */
export function stepCheckers(world: Checkers, dt: number, area: { width: number; height: number }) {
  'worklet';
  const { things, crowns, kings } = world;
  const events = world.events as CheckersEvent[];
  stepHands(world, dt, area);
  for (let n = 0; n < things.length; n++) {
    const thing = things[n];
    if (thing.how === 'flies' && isKing(thing)) {
      thing.kind = BARE;
      if (!world.still) crowns.push(dropCrown(thing.x, thing.z));
    }
    const king = isKing(thing) ? 1 : 0;
    if (king && !kings[n]) {
      events.push({ what: 'crowned' });
      if (!world.still) thing.vh = 4;
    }
    kings[n] = king;
    thing.weight = king ? HEAVY : LIGHT;
  }
  // Who moves next brushes it aside, and so does a new game, or a king who has come back with his own.
  const moves = world.held >= 0 || world.show !== undefined || !world.now.line || world.now.ahead > 0;
  for (const crown of crowns) {
    if (crown.does === 'lies' && moves) [crown.does, crown.speed] = ['leaves', 2];
    stepCrown(crown, dt, events as CrownEvent[]);
  }
  if (crowns.some(({ x }) => x < -4 || x > 12)) world.crowns = crowns.filter(({ x }) => x >= -4 && x <= 12);
  const rolls = crowns.some(({ does }) => does === 'rolls' || does === 'rattles');
  if (!rolls) cheer(world, dt);
  if (world.cheers === CHEERS && (world.lively || !world.podium)) build(world, dt);
  else if (world.cheers < 0) [world.podium, world.lively] = [undefined, false];
  const leaves = crowns.some(({ does }) => does === 'leaves');
  world.holds = rolls || leaves || (!world.still && world.now.won === true && world.cheers < CHEERS);
}
