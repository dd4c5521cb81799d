import type { MatchNow } from '../../shared/rival/match';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown } from '../../shared/rival/say';
import { countOf, nameOf, type Table } from './rules';
import { gridFor } from './sheets';

/** What is kept besides the lines. */
export type Own = {
  /** Whether the longest animal has left with the pencil. */
  gone: boolean;
  /** Who sat there when a sheet was full, the last ones last. */
  wool: readonly number[];
};
export type Now = MatchNow<number, Table, Own>;

export const ABOUT: Record<Guest, string> = {
  dog: 'Closes every box he sees.',
  cat: 'Gives nothing away before she has to.',
  owl: 'Leaves you two boxes, and wants the long row.',
  friend: oneFriend('Yellow and blue'),
};

/** What stands below the sheet; `gift` is how many boxes went from where a lost game was taken up again. */
export function wordsFor(now: Now, gift: number) {
  const { table, seat, over, moves, first, on, thinks, own } = now;
  const name = NAMES[seat.guest].toLowerCase();
  const [yours, theirs] = [countOf(table, 0), countOf(table, 1)];
  if (over) {
    if (yours === theirs) return `${yours} each.`;
    if (seat.guest === 'friend') return `${yours > theirs ? 'Yellow' : 'Blue'} has ${Math.max(yours, theirs)}.`;
    return yours > theirs ? `${yours} to ${theirs}, for you.` : `${theirs} to ${yours}, for the ${name}.`;
  }
  if (gift) return `${gift} boxes were lost here.\nFind a quieter line.`;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (moves.length <= first && !thinks) {
    if (on === 1) return `${seat.guest === 'friend' ? 'Somebody' : `The ${name}`}\ncouldn’t wait.`;
    if (!own.wool.length && !moves.length) return 'Draw from dot to dot.';
  }
  // The first three animals are introduced.
  if (own.wool.length || thinks || !table.got) return;
  const row = rowOf(table);
  return ['One box: a snail.\nGo on.', 'Two in one go: a cat.', 'Three: a dachshund.\nHe can get longer.'][row - 1];
}

/** How many boxes were closed in this turn. */
function rowOf({ closed }: Table) {
  let row = 0;
  for (const { goesOn } of closed) row = goesOn ? row + 1 : 1;
  return row;
}

/** What a screen reader says of a line. */
export function describe({ paper, drawn }: Table, line: number) {
  const name = nameOf(paper, line);
  if (drawn.includes(line)) return `${name}: drawn`;
  const { sides, boxes } = gridFor(paper);
  const most = Math.max(...boxes[line - paper.from].map((box) => sides[box].filter((side) => drawn.includes(side + paper.from)).length));
  return `${name}${most === 3 ? ': closes a box' : most === 2 ? ': would be a third side' : ''}`;
}
