import type { Hint } from '../../shared/puzzle/rules';
import { solve } from '../../shared/stacks/solve';
import { isWhole, type Move, moved, run, type Stack } from '../../shared/stacks/stacks';
import { ROOM, WATERS } from './waters';

type Glasses = readonly Stack[];
const nameOf = (kind: number) => WATERS[kind].name;

/** A hint must be there at once: what a longer search would find is given up. */
const MOST = 3000;

function explain(glasses: readonly Stack[], move: Move): string {
  const [from, to] = move;
  const hue = nameOf(glasses[from][glasses[from].length - 1]);
  const after = moved(glasses, move);
  const where = `${hue} can go ${glasses[to].length ? `onto ${hue.toLowerCase()}` : 'into an empty glass'}`;
  if (isWhole(after[to], ROOM)) return `${where}. Then that glass is done.`;
  const below = after[from];
  if (!below.length) return `${where}. Then a glass is free.`;
  if (run(glasses[from]) > move[2]) return `${where}, as much as there is room for.`;
  return `${where}. Then ${nameOf(below[below.length - 1]).toLowerCase()} lies on top.`;
}

/** The next pour of the way that the solver sees from here, or how far to go back until there is one. */
export function hintsFor(past: readonly Glasses[]): readonly Hint<Move>[] {
  const glasses = past[past.length - 1];
  const way = solve(glasses, ROOM, MOST);
  if (way) return way.length ? [{ say: explain(glasses, way[0]), move: way[0] }] : [];
  // From the mixed glasses there is a way; it is lost at one pour.
  let [good, lost] = [0, past.length - 1];
  while (lost - good > 1) {
    const middle = (good + lost) >> 1;
    if (solve(past[middle], ROOM, MOST)) good = middle;
    else lost = middle;
  }
  const back = past.length - 1 - good;
  return [{ say: `This way is closed. ${back === 1 ? 'One pour' : `${back} pours`} ago there was another.`, back }];
}
