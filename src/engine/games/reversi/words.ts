import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { discsOf, type Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Takes all he can get.',
  cat: 'Wants the corners.',
  owl: 'Counts the moves she leaves you.',
  friend: 'Somebody beside you: dark and pale take turns.',
};

const CORNERS = [0, 7, 56, 63];

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<number, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, own, moves, first, left, thinks, turn } = now;
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const [yours, theirs] = [discsOf(table, 0), discsOf(table, 1)];
    const [high, low] = yours > theirs ? [yours, theirs] : [theirs, yours];
    const whose = friend ? (winner === table.dark ? 'dark' : 'pale') : winner ? `the ${name}` : 'you';
    const end = winner === undefined ? `${high} each. Two equal towers.` : `${high} to ${low} for ${whose}.`;
    return friend || own.shaken ? end : `${end}\nShake the ${seat.guest === 'owl' ? 'wing' : 'paw'}.`;
  }
  if (stuck !== undefined && stuck >= table.taken.length) return 'Nothing trapped there.\nSet into a dent.';
  if (atKnot) return 'Here it tipped.\nFind something better.';
  if (table.passed)
    return friend
      ? 'The other side has nowhere to set.'
      : turn
        ? `You have nowhere to set.\nThe ${name} goes on.`
        : `The ${name} has nowhere to set.\nGo on.`;
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (!moves.length) return thinks ? `The ${name} begins.` : `Set a ${table.dark ? 'pale' : 'dark'} disc into a dent.`;
  if (table.last !== undefined && CORNERS.includes(table.last)) return 'A corner. That one stays.';
  if (moves.length < 4 && (friend || thinks)) return 'Stroke along the line.';
  if (friend) return turn === table.dark ? 'Dark is next.' : 'Pale is next.';
}
