import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { fiveAt, keysOf } from './board';
import type { Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Forgets lines with a gap in them.',
  cat: 'Sees the gaps, and leaves you one.',
  owl: 'The board keeps silent when she is here.',
  friend: 'Somebody beside you: dark and pale take turns.',
};

/** Whether somebody's next stone there wins. */
const makesFive = (cells: Table['cells'], key: number) =>
  [0, 1].some((side) => {
    const after = [...cells];
    after[key] = side;
    return fiveAt(after, key).length > 0;
  });

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<number, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, own, moves, first, on, left, thinks, turn } = now;
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const whose = friend ? (winner === table.dark ? 'dark' : 'pale') : winner ? `the ${name}` : 'you';
    const end = winner === undefined ? 'All full, and no five.' : `${table.five.length > 5 ? 'More than five' : 'Five'} for ${whose}.`;
    return own.shaken ? end : `${end}\nTilt the board.`;
  }
  if (stuck !== undefined) return 'A stone lies there.';
  // The board says where something is up, but not against the owl.
  const keys = seat.guest === 'owl' || thinks ? [] : keysOf(table.cells);
  if (atKnot) return keys.length ? 'Here it tipped. Your stone\nbelongs where it hums.' : 'Here it tipped.\nFind something better.';
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (on === 1 && moves.length <= first && !thinks) return 'Somebody left\nfour stones.';
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Five in a line. Set a stone.';
  if (keys.length && moves.length < 16)
    return `${keys.some((key) => makesFive(table.cells, key)) ? 'One more makes five' : 'Three lie open'}: go\nwhere the board hums.`;
  if (friend) return turn === table.dark ? 'Dark is next.' : 'Pale is next.';
}
