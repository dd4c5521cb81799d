import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown, TURNED } from '../../shared/rival/say';
import { discsOf, type Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Takes all he can get.',
  cat: 'Wants the corners.',
  owl: 'Counts the moves she leaves you.',
  friend: oneFriend('Dark and pale'),
};

const CORNERS = [0, 7, 56, 63];

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<number, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, moves, first, thinks, turn } = now;
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const [yours, theirs] = [discsOf(table, 0), discsOf(table, 1)];
    const [high, low] = yours > theirs ? [yours, theirs] : [theirs, yours];
    const whose = friend ? (winner === table.dark ? 'dark' : 'pale') : winner ? `the ${name}` : 'you';
    return winner === undefined ? `${high} each. Two equal towers.` : `${high} to ${low} for ${whose}.`;
  }
  if (stuck !== undefined && stuck >= table.taken.length) return 'Nothing is trapped there.\nChoose a dent.';
  if (atKnot) return TURNED;
  if (table.passed)
    return friend
      ? `${turn === table.dark ? 'Pale has' : 'Dark has'} no move.\n${turn === table.dark ? 'Dark' : 'Pale'} goes again.`
      : turn
        ? `You have no move.\nThe ${name} goes again.`
        : `The ${name} has no move.\nYou go again.`;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (!moves.length) return thinks ? `The ${name} begins.` : `Put a ${table.dark ? 'pale' : 'dark'} disc into a dent.`;
  if (table.last !== undefined && CORNERS.includes(table.last)) return 'A corner. That one stays.';
  if (moves.length < 4 && thinks && now.by === 'move') return 'Stroke along the line.';
  if (friend) return turn === table.dark ? 'Dark is next.' : 'Pale is next.';
}
