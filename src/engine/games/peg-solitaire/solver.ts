import { HOPS, NEAR_CUP, TOP, TURNED } from './hollows';
import type { Move, Table } from './rules';

// Which hollows are taken is a number of 33 bits: two halves, as a script reckons with 32.

/** `called`: how many came back from the groove. */
type State = { low: number; high: number; called: number };
type Node = State & { move?: Move; before?: Node };

const HALF = 17;
const bit = (hollow: number) => (hollow < HALF ? { low: 1 << hollow, high: 0 } : { low: 0, high: 1 << (hollow - HALF) });
const BITS = Array.from({ length: 33 }, (_, n) => bit(n));
const both = (hollows: readonly number[]) =>
  hollows.reduce((sum, n) => ({ low: sum.low | BITS[n].low, high: sum.high | BITS[n].high }), { low: 0, high: 0 });

const leaps = (back: boolean) =>
  HOPS.map(({ from, over, to }) => ({
    move: ['hop', from, to] as const,
    taken: both(back ? [from] : [from, over]),
    free: both(back ? [over, to] : [to]),
    all: both([from, over, to]),
  }));
const [LEAPS, LEAPS_BACK] = [leaps(false), leaps(true)];

const isAlone = ({ low, high }: State) => (low && high ? false : (low & (low - 1)) === 0 && (high & (high - 1)) === 0);
const has = ({ low, high }: State, hollow: number) => (low & BITS[hollow].low) !== 0 || (high & BITS[hollow].high) !== 0;

function turned(state: State, way: 1 | -1) {
  let [low, high] = [0, 0];
  for (let n = 0; n < TURNED.length; n++) {
    const [from, to] = way > 0 ? [n, TURNED[n]] : [TURNED[n], n];
    if (!has(state, from)) continue;
    low |= BITS[to].low;
    high |= BITS[to].high;
  }
  return { low, high };
}

/** More than so many throws help nobody. */
const THROWS = 2;

/**
 * Looks for a way to the last marble. It rests from time to time; at its end it gives the moves, nothing if there is no way, and `false` if
 * that would take longer than `most` positions.
 */
export function* solve({ kind, on, waiting }: Table, most = 400_000): Generator<undefined, Move[] | undefined | false> {
  const seen = new Set<number>();
  const open: Node[] = [{ ...both(on), called: 0 }];
  const back = kind === 'back';
  for (let looked = 0; open.length; looked++) {
    if (looked > most) return false;
    if (looked % 300 === 299) yield;
    const node = open.pop() as Node;
    const { low, high, called } = node;
    const key = (high * 2 ** HALF + low) * 16 + called;
    if (seen.has(key)) continue;
    seen.add(key);
    if (back ? node.called === waiting : isAlone(node) && (kind !== 'tea' || has(node, NEAR_CUP))) return wayTo(node, kind === 'tea');
    if (kind === 'gate' && called < THROWS && !has(node, TOP))
      open.push({ low: low | BITS[TOP].low, high: high | BITS[TOP].high, called: called + 1, move: ['throw'], before: node });
    if (kind === 'disc') for (const way of [1, -1] as const) open.push({ ...turned(node, way), called, move: ['turn', way], before: node });
    for (const { move, taken, free, all } of back ? LEAPS_BACK : LEAPS) {
      if ((low & taken.low) !== taken.low || (high & taken.high) !== taken.high || low & free.low || high & free.high) continue;
      open.push({ low: low ^ all.low, high: high ^ all.high, called: back ? called + 1 : called, move, before: node });
    }
  }
}

/** Whether nobody can be the last any more. */
export function* noWay(table: Table): Generator<undefined, boolean> {
  return (yield* solve(table)) === undefined;
}

/** How often somebody gets to the last marble who takes any hop, from 0 to 1. It rests from time to time. */
export function* luckOf({ on }: Table): Generator<undefined, number> {
  const known = new Map<number, number>();
  let looked = 0;
  function* luck(low: number, high: number): Generator<undefined, number> {
    const key = high * 2 ** HALF + low;
    const before = known.get(key);
    if (before !== undefined) return before;
    if (++looked % 200 === 0) yield;
    let [sum, hops] = [0, 0];
    for (const { taken, free, all } of LEAPS) {
      if ((low & taken.low) !== taken.low || (high & taken.high) !== taken.high || low & free.low || high & free.high) continue;
      sum += yield* luck(low ^ all.low, high ^ all.high);
      hops++;
    }
    const now = hops ? sum / hops : isAlone({ low, high, called: 0 }) ? 1 : 0;
    known.set(key, now);
    return now;
  }
  const { low, high } = both(on);
  return yield* luck(low, high);
}

function wayTo(end: Node, drops: boolean) {
  const way: Move[] = drops ? [['drop']] : [];
  for (let node: Node | undefined = end; node?.move; node = node.before) {
    way.unshift(node.move);
    const [a, b, c] = way;
    // Three turns are one the other way.
    if (a[0] === 'turn' && b?.[0] === 'turn' && c?.[0] === 'turn' && a[1] === b[1] && b[1] === c[1])
      way.splice(0, 3, ['turn', a[1] > 0 ? -1 : 1]);
  }
  return way;
}
