import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { keysOf } from './board';
import type { Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Forgets lines with a gap in them.',
  cat: 'Sees the gaps, and leaves you one.',
  owl: 'The board keeps silent when she is here.',
  friend: 'Somebody beside you: dark and pale take turns.',
};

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
  if (atKnot) return 'Here it tipped.\nFind something better.';
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (on === 1 && moves.length <= first && !thinks) return 'Somebody left\nfour stones.';
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Five in a line. Set a stone.';
  if (seat.guest !== 'owl' && !thinks && moves.length < 16 && keysOf(table.cells).length)
    return 'The board hums.\nFeel for it with your stone.';
  if (friend) return turn === table.dark ? 'Dark is next.' : 'Pale is next.';
}
