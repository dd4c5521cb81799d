import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { guestOf, type Wish } from './guests';
import { COLUMNS, ROWS } from './looks';
import {
  aLine,
  aLoop,
  aWish,
  BUTTON,
  belowButton,
  colourOf,
  DYED,
  FULL,
  isLoop,
  isTugged,
  lookedIn,
  type Move,
  newTable,
  pulled,
  type Table,
  taken,
} from './rules';

export const COLOURS = ['red', 'yellow', 'green', 'blue', 'plum', 'undyed', 'button'];
/** The dots that a hint means. */
export type Lit = readonly number[];
export type Own = {
  /** Whether somebody has closed a loop: until then one shows itself. */
  looped: boolean;
};

export const describe = ({ dots }: Table, cell: number) =>
  `Row ${Math.floor(cell / COLUMNS) + 1}, column ${(cell % COLUMNS) + 1}: ${COLOURS[dots[cell]]}`;

function isTable(table: Partial<Table> | undefined): table is Table {
  const known = (most: number) => (kind: number) => Number.isInteger(kind) && kind >= 0 && kind <= most;
  return (
    table?.dots?.length === COLUMNS * ROWS &&
    table.dots.every(known(BUTTON)) &&
    Array.isArray(table.rows) &&
    table.rows.length <= FULL &&
    table.rows.every((row) => known(BUTTON - 1)(row?.kind)) &&
    [table.likes, table.second].every((kind) => kind === undefined || known(DYED - 1)(kind)) &&
    [table.buttons, table.round, table.seed].every(Number.isInteger)
  );
}

const WISHES: Record<Wish, (colour: string) => string> = {
  any: (colour) => `would like ${colour}`,
  saved: (colour) => `is saving up for ${colour}`,
  striped: (colour) => `would like ${colour}`,
  long: (colour) => `would like 5 ${colour} at once`,
  high: (colour) => `would like ${colour}, 3 dots high`,
  flat: (colour) => `would like ${colour}, 3 dots wide`,
  ring: (colour) => `would like a ring of ${colour}`,
  corner: (colour) => `would like an L of ${colour}`,
};

/** Whoever looks round the corner, and what it waits for. */
export function wishIn({ round, likes, second }: Table) {
  if (likes === undefined) return;
  const { name, wish } = guestOf(round);
  return `${name} ${WISHES[wish](COLOURS[likes])}${second === undefined ? '' : `, then ${COLOURS[second]}`}.`;
}

function hintsFor(past: readonly Table[]): readonly Hint<Move, Lit>[] {
  const table = past[past.length - 1];
  const { dots } = table;
  const under = belowButton(dots);
  const wish = under ? undefined : aWish(table);
  const loop = under || wish ? undefined : aLoop(dots);
  const line = under ?? wish ?? loop ?? aLine(dots);
  const colour = COLOURS[colourOf(dots, line)];
  const why = under
    ? 'They lie below a button. Take them, and it comes down.'
    : wish
      ? `${guestOf(table.round).name} waits for them, and tugs: all ${taken(table, wish).length} come along.`
      : loop
        ? `Close the ring, and all ${taken(table, loop).length} ${colour} ones go with it.`
        : `${line.length} in a row: that is the longest thread here.`;
  return [
    { say: `Look at the ${colour} ones that hop.`, lit: line },
    { say: why, lit: line, move: line },
  ];
}

/** What a screen reader announces. */
function tell(before: Table, move: Move, after: Table) {
  const { rows, buttons, round } = after;
  const count = taken(before, move).length;
  const colour = COLOURS[colourOf(before.dots, move)];
  const { name } = guestOf(round);
  const what = isLoop(move)
    ? `The ring takes all ${count} ${colour} dots, and knits bobbles.`
    : isTugged(before, move)
      ? `${name} tugs, and all ${count} ${colour} dots come along.`
      : `${count} ${colour} dots.`;
  const button = buttons > before.buttons ? ' A button fell out, and is sewn on.' : '';
  const looks = lookedIn(before.rows.length, rows.length) ? ` ${name} looks round the corner, and undyed wool rolls in.` : '';
  const wish = after.likes === before.likes ? undefined : wishIn(after);
  return `${what}${button}${looks}${wish ? ` ${wish}` : ''} ${rows.length === FULL ? 'The scarf is done.' : `Row ${rows.length} of ${FULL}.`}`;
}

export const DOTS: PuzzleRules<'scarf', Table, Move, Table, Lit> = {
  kinds: ['scarf'],
  make: (_, n) => newTable(n, (Date.now() % 1e9) + n),
  begin: (table) => (isTable(table) ? table : undefined),
  after: (table, move) => (Array.isArray(move) ? pulled(table, move)?.after : undefined),
  isDone: ({ rows }) => rows.length >= FULL,
  startAt: (table) => table,
  hints: hintsFor,
  tell,
  fresh: 'A new scarf.',
};
