import { hashSeed } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { FIGURES, type Figure } from './figures';
import { type Lying, KINDS as PIECES } from './pieces';

export const KINDS = ['shadow', 'own'] as const;
export type Kind = (typeof KINDS)[number];

/** `seams`: one sees where each piece may go. `afloat`: the pieces swim. `swims`: the shadow does. */
export type Start = { figure: number; seams: boolean; afloat: boolean; swims: boolean; seed: number };
/** Where the seven lie, in their order; nothing for those in the basin. */
export type Table = Start & { laid: readonly (Lying | null)[] };
export type Move = readonly ['lay', kind: number, lying: Lying] | readonly ['take', kind: number];
export type Shown = { kind: number; lying?: Lying };

/** What a figure of its own is laid from. */
export const NO_FIGURE = -1;
/** With this chance most pieces of the first figure need not be turned. */
const FIRST_SEED = 14;
/** After so many shadows there is none. */
const SHADOWS = 5;

export const NAMES = [
  'The large white triangle',
  'The large orange triangle',
  'The middle triangle',
  'The small yellow triangle',
  'The small red triangle',
  'The square',
  'The slanting one',
];

export const figureOf = ({ figure }: Pick<Start, 'figure'>): Figure | undefined => FIGURES[figure];

/** Twins may lie in each other's place. */
const TWINS = [1, 0, 2, 4, 3, 5, 6];

/** Whether a piece lies so, however often it was turned to the same. */
function liesSo(kind: number, a: Lying, b: Lying) {
  const same = kind === 5 ? 2 : kind === 6 ? 4 : 8;
  return Math.hypot(a[0] - b[0], a[1] - b[1]) < 0.1 && (a[2] - b[2] + 8) % same === 0 && (kind !== 6 || Boolean(a[3]) === Boolean(b[3]));
}

/** The figure's own way, as far as it agrees with what lies there: places that are free, and pieces that lie otherwise. */
function compare({ laid }: Table, { lying }: Figure) {
  const free = new Set(lying.keys());
  const odd: number[] = [];
  laid.forEach((at, kind) => {
    if (!at) return;
    const place = [kind, TWINS[kind]].find((one) => free.has(one) && liesSo(kind, at, lying[one]));
    if (place === undefined) odd.push(kind);
    else free.delete(place);
  });
  return { free, odd };
}

function hintFor(table: Table): readonly Hint<Move, Shown>[] {
  const figure = figureOf(table);
  if (!figure) return [{ say: 'Nothing is wrong here. Corners find corners.' }];
  const { free, odd } = compare(table, figure);
  const [out] = odd;
  if (out !== undefined) return [{ say: 'This one fits there, but I know a way without it.', lit: { kind: out }, move: ['take', out] }];
  const next = table.laid.findIndex((at, kind) => !at && (free.has(kind) || free.has(TWINS[kind])));
  const place = free.has(next) ? next : TWINS[next];
  const lying = figure.lying[place];
  return [
    { say: `${NAMES[next]} is next.`, lit: { kind: next } },
    {
      say:
        next === 6
          ? 'Hold it until it turns over, if it looks the other way.'
          : PIECES[next].area > 2
            ? 'Large ones first: they have the fewest places.'
            : 'The others leave this place to it.',
      lit: { kind: next, lying },
      move: ['lay', next, lying],
    },
  ];
}

const isLying = (at: Lying | undefined) => at?.slice(0, 3).every((part) => Number.isFinite(part));

export const TANGRAM: PuzzleRules<Kind, Start, Move, Table, Shown> = {
  kinds: KINDS,
  kindAfter: (kind, n) => (kind === 'shadow' && n % SHADOWS === SHADOWS - 1 ? 'own' : 'shadow'),
  make: (kind, n) => ({
    figure: kind === 'own' ? NO_FIGURE : n % FIGURES.length,
    seams: n < 2 || n === 3,
    afloat: kind === 'shadow' && n % SHADOWS === 1,
    swims: kind === 'shadow' && n % SHADOWS === 3,
    seed: kind === 'shadow' && !n ? FIRST_SEED : hashSeed(`${kind}:${n}`) % 97,
  }),
  begin: (start) => (start.figure === NO_FIGURE || figureOf(start) ? { ...start, laid: PIECES.map(() => null) } : undefined),
  after(table, move) {
    const { laid } = table;
    const [what, kind] = move;
    if (!(kind >= 0 && kind < laid.length) || Boolean(laid[kind]) === (what === 'lay')) return;
    if (what === 'lay' && !isLying(move[2])) return;
    return { ...table, laid: laid.map((at, n) => (n !== kind ? at : what === 'lay' ? move[2] : null)) };
  },
  isDone: ({ laid }) => laid.every(Boolean),
  hints: (past) => hintFor(past[past.length - 1]),
  tell(table, [what, kind], now) {
    const left = now.laid.filter((at) => !at).length;
    if (!left) return `All seven are in place. It is a ${figureOf(table)?.name ?? 'thing of your own'}, and it sets out.`;
    return `${NAMES[kind]} ${what === 'lay' ? 'is in its place' : 'is back'}. ${left} to go.`;
  },
  fresh: 'A new figure.',
};
