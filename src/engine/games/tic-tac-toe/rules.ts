import { MINDS } from '../../shared/rival/rivals';
import { type MatchRules, type Played, type Side, sideOpposite } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { type Trial, WON, weigh } from '../../shared/rival/weigh';

/** The fields on which each side has biscuits, the oldest first; fields count from the far left one, row by row. */
export type Laid = readonly [readonly number[], readonly number[]];
export type Table = {
  laid: Laid;
  next: Side;
  won: boolean;
  /** Fields on which sugar lies: nobody can lay a biscuit there. */
  sugar: readonly number[];
  /** How many lumps the last biscuit has sent into the tea. */
  stirred: number;
};

export const MOST = 3;
/** With the fifth biscuit the sugar goes: then whoever began is one biscuit ahead, and the other one first at what it kept free. */
const MELTS = 5;
/** The lumps of each game of a cup: when everybody knows the rule, there is another one. */
const SUGAR: readonly (readonly number[])[] = [[], [], [4], [2, 6], [0, 2, 7]];
const LINES = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [0, 3, 6],
  [1, 4, 7],
  [2, 5, 8],
  [0, 4, 8],
  [2, 4, 6],
];
const isRow = (fields: readonly number[]) => LINES.some((line) => line.every((field) => fields.includes(field)));

/** The fourth biscuit is the oldest one, which is taken up again; it can't stay where it was. */
const freeIn = ({ laid, sugar }: Table) =>
  [0, 1, 2, 3, 4, 5, 6, 7, 8].filter((field) => ![...laid, sugar].some((taken) => taken.includes(field)));

export function after(table: Table, field: number): Table | undefined {
  const { laid, next, sugar } = table;
  if (!freeIn(table).includes(field)) return;
  const own = [...laid[next].slice(laid[next].length === MOST ? 1 : 0), field];
  const melts = own.length + laid[sideOpposite(next)].length >= MELTS;
  return {
    laid: next ? [laid[0], own] : [own, laid[1]],
    next: sideOpposite(next),
    won: isRow(own),
    sugar: melts ? [] : sugar,
    stirred: melts ? sugar.length : 0,
  };
}

const bit = (field: number) => 1 << field;
const BITS = LINES.map((line) => line.reduce((all, field) => all | bit(field), 0));
const ALL = 511;
/** How near somebody is to a row, for each set of fields: two of it count much more than one. */
const WORTH = Array.from({ length: ALL + 1 }, (_, own) =>
  BITS.map((line) => {
    const count = LINES[BITS.indexOf(line)].filter((field) => own & bit(field)).length;
    return count === 2 ? 9 : count;
  }),
);

/** The board in somebody's head: quick to change, and to change back. */
function newBoard({ laid, next, won, sugar }: Table): Trial<number> {
  const bitsOf = (own: readonly number[]) => own.reduce((all, field) => all | bit(field), 0);
  const fields = laid.map(bitsOf);
  const lumps = bitsOf(sugar);
  const rows = laid.map((own) => [...own]);
  let side: number = next;
  let over = won;
  const done: { left: number; over: boolean }[] = [];
  const worthOf = (own: number, other: number, leaves: number) => {
    // What leaves next is worth little.
    const stays = own & ~leaves;
    let worth = stays & bit(4) ? 2 : 0;
    for (let n = 0; n < BITS.length; n++) if (!(BITS[n] & other)) worth += WORTH[stays][n];
    return worth;
  };
  const leaving = (who: number) => (rows[who].length === MOST ? bit(rows[who][0]) : 0);
  return {
    moves() {
      const moves: number[] = [];
      const taken = fields[0] | fields[1] | (rows[0].length + rows[1].length < MELTS ? lumps : 0);
      for (let field = 0; field < 9; field++) if (!(taken & bit(field))) moves.push(field);
      return moves;
    },
    play(field) {
      const left = rows[side].length === MOST ? (rows[side].shift() as number) : -1;
      done.push({ left, over });
      if (left >= 0) fields[side] &= ~bit(left);
      rows[side].push(field);
      fields[side] |= bit(field);
      over = BITS.includes(fields[side]);
      side = 1 - side;
    },
    back() {
      const last = done.pop();
      if (!last) return;
      side = 1 - side;
      fields[side] &= ~bit(rows[side].pop() as number);
      if (last.left >= 0) {
        rows[side].unshift(last.left);
        fields[side] |= bit(last.left);
      }
      over = last.over;
    },
    isOver: () => over,
    worth: () =>
      over ? -WON : worthOf(fields[side], fields[1 - side], leaving(side)) - worthOf(fields[1 - side], fields[side], leaving(1 - side)),
    slight: 3,
  };
}

const begin = (first: Side, sip = 0): Table => ({ laid: [[], []], next: first, won: false, sugar: SUGAR[sip] ?? [], stirred: 0 });
const tableAt = ({ moves, first, on }: Played<number>, n: number) =>
  moves.slice(0, n).reduce((table, field) => after(table, field) ?? table, begin(first, on));

/** On so small a board one soon sees all: the cat looks three moves ahead, and the owl as far as she likes. */
const MIND: typeof MINDS = { ...MINDS, cat: { weighs: 160, careless: 1, hasty: 0.06 }, owl: { weighs: 9000, careless: 0, hasty: 0 } };
/** After so many biscuits even the owl is full, and overlooks things: so no game goes round for ever. */
const FULL = 50;

export const TEA: MatchRules<number, Table> = {
  begin,
  after,
  turnOf: ({ next, won }) => (won ? undefined : next),
  winnerOf: ({ next, won }) => (won ? sideOpposite(next) : undefined),
  mind: (who, { table, moves }, random) => weigh(newBoard(table), MIND[moves.length > FULL ? 'dog' : who], random),
  tipped: (game) =>
    findTipped(
      game.moves.length,
      (n) => tableAt(game, n).next === 0,
      (n) => newBoard(tableAt(game, n)),
      -WON / 2,
    ),
  // Whoever begins in the middle of a side can force it. The owl knows that, and leaves it to you.
  firstWith: (guest, usual) => (guest === 'owl' ? 0 : usual),
  tell(who, field, { laid, next, won, stirred }) {
    const moved = laid[sideOpposite(next)].length === MOST;
    const sugar = stirred ? ' The sugar hops into the tea.' : '';
    return `${who}: ${NAMES[field]}.${sugar}${won ? ' Three in a row!' : moved && laid[next].length === MOST ? ` Next to leave: ${NAMES[laid[next][0]]}.` : ''}`;
  },
  sides: ['Sticks', 'Rings'],
  fresh: 'Fresh biscuits.',
};

export const NAMES = [
  'far left',
  'far middle',
  'far right',
  'middle left',
  'the very middle',
  'middle right',
  'near left',
  'near middle',
  'near right',
] as const;
