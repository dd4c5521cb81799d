import { stepHands } from '../../shared/boards/hands';
import type { BoardEvent, BoardWorld } from '../../shared/boards/play';
import { BARE, type Crown, type CrownEvent, dropCrown, KING, stepCrown } from './crown';

export type CheckersEvent = BoardEvent | CrownEvent | { what: 'crowned' };
export type Checkers = BoardWorld & {
  crowns: Crown[];
  /** Who wears one, as it was a moment ago. */
  kings: number[];
};

/** A king is two discs high: he follows the hand later, and lands harder. */
const [LIGHT, HEAVY] = [1, 1.9];

const isKing = (thing: { kind: number }) => {
  'worklet';
  return thing.kind === KING;
};

export const newCheckers = (board: BoardWorld): Checkers => ({
  ...board,
  crowns: [],
  kings: board.things.map((thing) => (isKing(thing) ? 1 : 0)),
});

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
  // Who moves next brushes it aside.
  const moves = world.held >= 0 || world.show !== undefined;
  for (const crown of crowns) {
    if (crown.does === 'lies' && moves) [crown.does, crown.speed] = ['leaves', 2];
    stepCrown(crown, dt, events as CrownEvent[]);
  }
  if (crowns.some(({ x }) => x < -4 || x > 12)) world.crowns = crowns.filter(({ x }) => x >= -4 && x <= 12);
  world.holds = crowns.some(({ does }) => does === 'rolls' || does === 'rattles');
}
