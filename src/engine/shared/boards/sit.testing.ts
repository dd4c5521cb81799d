import type { Rand } from '@/kit/numbers/random';
import { newMatch } from '../rival/match';
import { HANDS, stepHands } from './hands';
import { type BoardEvent, type BoardWorld, type Change, newBoardWorld, take as takeThings } from './play';
import { type Carrying, changeOf, lookOf, standingOf, UNSHAKEN } from './standing';
import { layTable, screenX, screenY } from './table';

type Saved<Move, Table> = Parameters<typeof newMatch<Move, Table, typeof UNSHAKEN>>[1];
type How<World> = {
  width?: number;
  height?: number;
  rate?: number;
  still?: boolean;
  make?: (board: BoardWorld) => World;
  step?: typeof stepHands;
  hands?: typeof HANDS;
  take?: (world: World, change: Change) => void;
};

/** Somebody at a board without a canvas: its game, its world, and a finger. Needs fake timers. */
export function sitDown<Move, Table, World extends BoardWorld = BoardWorld>(
  game: Carrying<Move, Table>,
  saved: Saved<Move, Table>,
  random: Rand,
  {
    width = 360,
    height = 640,
    rate = 60,
    still = false,
    make = (board) => board as World,
    step = stepHands,
    hands = HANDS,
    take = takeThings,
  }: How<World> = {},
) {
  let kept = saved;
  const keep = (next: typeof saved) => {
    kept = JSON.parse(JSON.stringify(next));
  };
  const match = newMatch(game.rules, saved, keep, UNSHAKEN, random);
  const places = layTable({ width, height }, game.grid, 64 / height, 0);
  const world = make(newBoardWorld(places, game.things, standingOf(game, match.now(), -1), still));
  match.listen((now, before) => take(world, changeOf(game, now, before, -1)));
  match.wake();
  const heard: BoardEvent[] = [];
  const answer = (event: BoardEvent) => {
    heard.push(event);
    if (event.what === 'moved') match.move(game.waysOf(match.now().table)[event.way].move);
    if (event.what === 'hopped') match.remember({ begun: event.begun });
    if (event.what === 'settled') match.settled();
    if (event.what === 'stitch') {
      const look = lookOf(game, match.now(), event.move, event.led);
      if (look) take(world, look);
    }
    if (event.what === 'pulled') match.goTo(event.move);
  };
  /** One frame after the other. */
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * rate; frame++) {
      step(world, 1 / rate, { width, height });
      for (const event of world.events.splice(0)) answer(event);
      jest.advanceTimersByTime(1000 / rate);
    }
  };
  const settle = (most = 30) => {
    for (let n = 0; n < most * 4; n++) {
      live(0.25);
      if (!match.now().thinks && hands.resting(world)) return;
    }
    throw new Error(`It still moves after ${most} seconds`);
  };
  const pointOf = (x: number, z: number) => [screenX(places, x, z), screenY(places, z)] as const;
  const tap = (x: number, z: number) => {
    hands.down(world, 1, ...pointOf(x, z));
    live(0.05);
    hands.up(world, 1, ...pointOf(x, z));
  };
  /** Whether all stands where the game says. */
  const isInPlace = () =>
    game.standsOf(match.now().table).every(({ x, z, kind }, n) => {
      const thing = world.things[n];
      return Math.hypot(thing.x - x, thing.z - z) < 0.02 && thing.kind === kind && thing.h === 0;
    });
  return { match, world, places, heard, live, settle, tap, isInPlace, kept: () => kept };
}
