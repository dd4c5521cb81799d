import { COLUMNS } from './looks';
import type { Place } from './place';
import type { Now } from './play';
import { isLoop, isTugged, pulled, type Row, type Stage, type Table } from './rules';
import { DUCKS, LOOKS, letGo, sendOff, WAITS, WRAPPED } from './sim';
import { newWorld, type World } from './world';

/** What the world has to show of a stroke, or of another slab. */
export type Change = { loop?: readonly number[]; likes?: number } & (
  | { how: 'pull'; cells: readonly number[]; loops: boolean; stages: Stage[]; rows: readonly Row[] }
  | { how: 'lie'; dots: readonly number[]; rows: readonly Row[]; round: number; fresh: boolean }
);

export function changeOf({ by, moves, table }: Now, before: Now, loop: readonly number[] | undefined): Change {
  const cells = moves.at(-1);
  const what = by === 'move' && cells ? pulled(before.table, cells) : undefined;
  const { dots, rows, round, likes } = table;
  if (!what || !cells) return { how: 'lie', dots, rows, round, fresh: by === 'open', loop, likes };
  const loops = isLoop(cells) || isTugged(before.table, cells);
  return { how: 'pull', cells, loops, stages: what.stages, rows: rows.slice(before.table.rows.length), loop, likes };
}

const dotOf = (kind: number, above: number) => {
  'worklet';
  return { kind, above, speed: 0, hop: 0, hopping: 0 };
};

export function take(world: World, change: Change) {
  'worklet';
  world.loop = change.loop;
  world.idle = 0;
  if (change.how === 'pull') {
    world.chain = [...change.cells];
    world.looped = change.loops;
    const tugged = world.likes !== undefined && world.likes !== change.likes;
    world.likes = change.likes;
    letGo(world, change.rows);
    if (tugged && world.looks !== undefined) {
      // it has what it wanted, and is gone, unless it has seen something else
      world.poked = 0;
      world.looks = change.likes === undefined ? LOOKS - DUCKS - 0.8 : 0.9;
      world.events.push({ what: 'poked' });
    }
    world.queue = change.stages;
    return;
  }
  const { dots, rows, round, fresh } = change;
  const falls = fresh && !world.still;
  world.dots = dots.map((kind, cell) => dotOf(kind, falls ? 8 - 0.2 * Math.floor(cell / COLUMNS) : 0));
  world.queue = [];
  world.chain = [];
  world.strings = [];
  world.rope = undefined;
  world.finger = undefined;
  world.next = round;
  world.likes = change.likes;
  if (fresh && (world.visit ?? 0) > WRAPPED) return sendOff(world);
  world.round = round;
  world.rows = [...rows];
  world.visit = undefined;
  world.leaving = undefined;
  world.looks = change.likes === undefined ? undefined : WAITS;
}

/** A thread that is laid dot by dot, without a finger. */
export function lay(world: World, cells: readonly number[]) {
  'worklet';
  world.chain = [...cells];
  world.looped = false;
  world.strings = cells.slice(1).map(() => ({ bend: 0, speed: 0 }));
  world.idle = 0;
  const dot = world.dots[cells[cells.length - 1]];
  if (!dot) return;
  dot.hopping = -2.2;
  world.events.push({ what: 'linked', nth: cells.length });
}

/** The dots that a hint means hop. */
export function point(world: World, cells: readonly number[]) {
  'worklet';
  for (const cell of cells) {
    const dot = world.dots[cell];
    if (dot) dot.hopping = -3.2;
  }
}

export function lying({ dots, rows, round, likes }: Table, place: Place, still: boolean, done: boolean, loop?: readonly number[]): World {
  const world = newWorld(dots, place, still, round);
  world.rows = [...rows];
  world.loop = loop;
  world.likes = likes;
  if (likes !== undefined) world.looks = WAITS;
  if (done) world.visit = WRAPPED + 9;
  return world;
}
