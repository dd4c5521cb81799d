import type { Move, Stack } from '../../shared/stacks/stacks';
import type { Hand } from './glasses';
import type { Places } from './places';
import type { WaterPuzzle } from './play';
import { bringIn, hold, nudge, point, pour, type World } from './world';

/** What the player does, for the world on the other thread. */
export type Change =
  | { how: 'pour'; move: Move; kind: number; back: boolean }
  | { how: 'nudge'; glass: number }
  | { how: 'hold'; hand?: Hand }
  | { how: 'point'; chosen: number; lit: number }
  | { how: 'bringIn'; places: Places; glasses: readonly Stack[]; bouquet: readonly number[] };

export function take(world: World, change: Change) {
  'worklet';
  if (change.how === 'pour') pour(world, change.move, change.kind, change.back);
  else if (change.how === 'nudge') nudge(world, change.glass);
  else if (change.how === 'hold') hold(world, change.hand);
  else if (change.how === 'point') point(world, change.chosen, change.lit);
  else bringIn(world, change.places, change.glasses, change.bouquet);
}

type Now = ReturnType<WaterPuzzle['now']>;
const topOf = (glass: Stack) => glass[glass.length - 1];

/** The pours that lead from one table to the other: the last one, or those that were taken back. Nothing if it is another shelf. */
export function poursOf(now: Now, before: Now): Extract<Change, { how: 'pour' }>[] | undefined {
  if (now.start !== before.start) return;
  if (now.by === 'move') {
    const move = now.moves[now.moves.length - 1];
    return [{ how: 'pour', move, kind: topOf(now.table[move[1]]), back: false }];
  }
  const back = before.moves.slice(now.moves.length).map(([from, to, count], n): Extract<Change, { how: 'pour' }> => {
    const kind = topOf(before.past[now.moves.length + n + 1][to]);
    return { how: 'pour', move: [to, from, count], kind, back: true };
  });
  return back.reverse();
}
