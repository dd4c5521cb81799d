import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown, TURNED } from '../../shared/rival/say';
import type { Move } from './board';
import { EACH, isJump, ownerOf, type Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Jumps first, and thinks later.',
  cat: 'Lets you jump, if it suits her.',
  owl: 'Had counted the hops before you sat down.',
  friend: oneFriend('Red and black'),
};

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<Move, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, moves, first, thinks, turn } = now;
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    if (winner === undefined)
      return table.discs.some(({ at, crowned }) => at >= 0 && !crowned)
        ? 'Nobody has jumped for long: a draw.'
        : 'No king can catch the other: a draw.';
    const [wins, loses] = winner === table.red ? ['Red', 'Black'] : ['Black', 'Red'];
    const who = seat.guest === 'friend' ? wins : winner ? `The ${name}` : 'You';
    return `${loses} can’t move. ${who} ${who === 'You' ? 'win' : 'wins'}.`;
  }
  const must = table.moves.some(isJump);
  if (stuck !== undefined && ownerOf(stuck < EACH ? 0 : 1, table.red) === turn)
    return must ? 'If you can jump, you must.' : 'This one has nowhere to go.';
  if (atKnot) return TURNED;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Lift a disc.';
  if (must && !thinks && moves.length < 24) return 'Hop.';
}
