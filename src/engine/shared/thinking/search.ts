/** How a puzzle goes on, for somebody who looks for its end. */
export type Ways<Table, Move> = {
  movesOf: (table: Table) => readonly Move[];
  after: (table: Table, move: Move) => Table;
  /** The same for tables that come to the same. */
  nameOf: (table: Table) => string;
  /** How far the end looks to be after so many moves: a whole number, from 0. */
  far: (table: Table, moves: number) => number;
  isDone: (table: Table) => boolean;
};

type Node<Table, Move> = { table: Table; moves: number; move?: Move; before?: Node<Table, Move> };

/**
 * Looks for a way to the end, nearest tables first. It rests after each of them, so that `think` can run it in slices; at its end it gives
 * the moves, or nothing if it found none among `most` tables.
 */
export function* search<Table, Move>(
  start: Table,
  { movesOf, after, nameOf, far, isDone }: Ways<Table, Move>,
  most: number,
): Generator<undefined, Move[] | undefined> {
  const seen = new Set([nameOf(start)]);
  /** By how far the end looks to be. */
  const open: Node<Table, Move>[][] = [];
  let nearest = 0;
  const add = (node: Node<Table, Move>) => {
    const at = far(node.table, node.moves);
    open[at] ??= [];
    open[at].push(node);
    if (at < nearest) nearest = at;
  };
  add({ table: start, moves: 0 });
  for (let looked = 0; looked < most; looked++) {
    while (nearest < open.length && !open[nearest]?.length) nearest++;
    const node = open[nearest]?.pop();
    if (!node) return;
    if (isDone(node.table)) return wayTo(node);
    for (const move of movesOf(node.table)) {
      const table = after(node.table, move);
      const name = nameOf(table);
      if (seen.has(name)) continue;
      seen.add(name);
      add({ table, moves: node.moves + 1, move, before: node });
    }
    yield;
  }
}

function wayTo<Table, Move>(end: Node<Table, Move>) {
  const way: Move[] = [];
  for (let node: Node<Table, Move> | undefined = end; node?.move; node = node.before) way.unshift(node.move);
  return way;
}
