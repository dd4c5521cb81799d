import { counted } from '@/kit/numbers/counted';
import type { Hint } from '../../shared/puzzle/rules';
import { HOLLOWS, TOP } from './hollows';
import { after, hopsOf, type Move, type Table } from './rules';
import { solve } from './solver';

/** With so many on the board a search is sure to know. */
export const KNOWN = 16;
/** For a hint one may look a little longer. */
const LOOKED = 120_000;

type Says = Hint<Move, readonly number[]>;

/** Why it is this hop: what every other one would lead to. */
function* reasonFor(table: Table, from: number, to: number): Generator<undefined, string> {
  const others = hopsOf(table).filter((hop) => hop.from !== from || hop.to !== to);
  if (table.on.length > KNOWN) return 'I know a way on from there, down to the last one.';
  if (!others.length) return 'It is the only one that can hop.';
  for (const hop of others) {
    const next = after(table, ['hop', hop.from, hop.to]);
    if (next && (yield* solve(next))) return 'Then the others can still reach each other.';
  }
  return table.kind === 'back' ? 'After any other hop, one can’t come home.' : 'After any other hop, more than one is left.';
}

function* next(table: Table, move: Move): Generator<undefined, readonly Says[]> {
  const [what, from, to] = move;
  if (what === 'hop')
    return [
      { say: 'This one hops next.', lit: [from] },
      { say: yield* reasonFor(table, from, to), lit: [from, to], move },
    ];
  if (what === 'throw')
    return [
      { say: 'One is missing, behind the brass gate.', lit: [TOP] },
      { say: 'Flick a marble up the groove. At the top it has to be slow.', lit: [TOP], move },
    ];
  if (what === 'drop') return [{ say: 'It is near enough. Flick it into the tea.', lit: table.on, move }];
  const turning = HOLLOWS.map((_, n) => n).filter((n) => Math.hypot(HOLLOWS[n].x, HOLLOWS[n].y) < 1.5);
  return [
    { say: 'From here, they can’t all reach each other.', lit: table.on },
    { say: `Turn the middle to the ${from > 0 ? 'right' : 'left'}: new neighbours.`, lit: turning, move },
  ];
}

/** The next hop of a way to the last marble; or how far one has to go back to find one. */
export function* hintsFor(past: readonly Table[]): Generator<undefined, readonly Says[]> {
  for (let back = 0; back < past.length; back++) {
    const table = past[past.length - 1 - back];
    const way = yield* solve(table, LOOKED);
    if (way === false && !back) return [{ say: `Nobody can see that far yet. With ${KNOWN} left, the rosy one knows.` }];
    if (!way) continue;
    if (!back) return yield* next(table, way[0]);
    return [{ say: `${counted(back, 'step')} ago, it could still be done.`, back }];
  }
  return [];
}
