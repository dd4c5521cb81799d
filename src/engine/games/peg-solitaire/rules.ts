import { HOPS, NEAR_CUP, TOP, TURNED } from './hollows';

export const KINDS = ['few', 'gate', 'disc', 'back', 'tea', 'cross'] as const;
export type Kind = (typeof KINDS)[number];

/** Who lies on the board, by hollow, and where the rosy one is (-1: not on the board); the others wait in the groove. */
export type Table = { kind: Kind; on: readonly number[]; rosy: number; waiting: number };
/** A hop, a marble thrown up the groove and through the gate, a quarter turn of the middle, the last one into the tea. */
export type Move = readonly ['hop', number, number] | readonly ['throw'] | readonly ['turn', 1 | -1] | readonly ['drop'];

const byNumber = (a: number, b: number) => a - b;

/** A hop, or one backwards: then somebody comes out of the groove to lie where it was leapt over. */
function hopped(table: Table, from: number, to: number): Table | undefined {
  const { kind, on, rosy, waiting } = table;
  const hop = HOPS.find((one) => one.from === from && one.to === to);
  const back = kind === 'back';
  if (!hop || !on.includes(from) || on.includes(to) || on.includes(hop.over) === back || (back && !waiting)) return;
  const left = on.filter((n) => n !== from && n !== hop.over);
  return {
    ...table,
    on: [...left, to, ...(back ? [hop.over] : [])].sort(byNumber),
    rosy: rosy === from ? to : rosy === hop.over ? -1 : rosy,
    waiting: waiting + (back ? -1 : 1),
  };
}

export function after(table: Table, move: Move): Table | undefined {
  const { kind, on, rosy, waiting } = table;
  if (move[0] === 'hop') return hopped(table, move[1], move[2]);
  if (move[0] === 'throw')
    return kind === 'gate' && waiting && !on.includes(TOP)
      ? { ...table, on: [...on, TOP].sort(byNumber), waiting: waiting - 1 }
      : undefined;
  if (move[0] === 'drop') return kind === 'tea' && on.length === 1 && on[0] === NEAR_CUP ? { ...table, on: [], rosy: -1 } : undefined;
  if (kind !== 'disc') return;
  const turn = (n: number) => (move[1] > 0 ? TURNED[n] : TURNED.indexOf(n));
  return { ...table, on: on.map(turn).sort(byNumber), rosy: rosy < 0 ? rosy : turn(rosy) };
}

export const isDone = ({ kind, on, waiting }: Table) => (kind === 'back' ? !waiting : on.length === (kind === 'tea' ? 0 : 1));

/** All hops that are free now. */
export const hopsOf = (table: Table) => HOPS.filter(({ from, to }) => hopped(table, from, to));
