import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import type { Move } from './board';
import { EACH, isJump, ownerOf, type Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Jumps first, and thinks later.',
  cat: 'Lets you jump, if it suits her.',
  owl: 'Has counted the hops before you sat down.',
  friend: 'Somebody beside you: red and black take turns.',
};

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<Move, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, own, moves, first, left, thinks, turn } = now;
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const wins =
      winner === undefined
        ? table.discs.some(({ at, crowned }) => at >= 0 && !crowned)
          ? 'Forty moves, and nobody jumped.'
          : 'No king catches the other.'
        : winner === table.red
          ? 'Red has the last move.'
          : 'Black has the last move.';
    return seat.guest === 'friend' || own.shaken ? wins : `${wins}\nShake the ${seat.guest === 'owl' ? 'wing' : 'paw'}.`;
  }
  const must = table.moves.some(isJump);
  if (stuck !== undefined && ownerOf(stuck < EACH ? 0 : 1, table.red) === turn)
    return must ? 'Who can jump has to jump.' : 'This one has nowhere to go.';
  if (atKnot) return 'Here it tipped.\nFind something better.';
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Lift a disc.';
  if (must && !thinks && moves.length < 24) return 'Hop.';
}
