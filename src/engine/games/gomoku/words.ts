import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown, TURNED } from '../../shared/rival/say';
import { fiveAt, keysOf } from './board';
import type { Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Forgets lines with a gap in them.',
  cat: 'Sees the gaps, and leaves you one.',
  owl: 'The board gives you no hints while she plays.',
  friend: oneFriend('Dark and pale'),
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
  const { table, seat, over, winner, own, moves, first, on, thinks, turn } = now;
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
  if (atKnot) return keys.length ? 'The game turned here. Go\nwhere the board hums.' : TURNED;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (on === 1 && moves.length <= first && !thinks) return 'Somebody left\nfour stones.';
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Five in a line wins.\nPlace a stone.';
  if (keys.length && moves.length < 16)
    return `${keys.some((key) => makesFive(table.cells, key)) ? 'One more makes five' : 'An open row of three'}:\ngo where the board hums.`;
  if (friend) return turn === table.dark ? 'Dark is next.' : 'Pale is next.';
}
