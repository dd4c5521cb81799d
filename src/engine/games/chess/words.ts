import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown, TURNED, winnerIs } from '../../shared/rival/say';
import { ENDS, KINDS, ownerOf, type Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Loves his horses, and never sees a bishop coming.',
  cat: 'Lets you run, like a mouse. Not for ever.',
  owl: 'Will beat you, and then show you where.',
  friend: oneFriend('White and dark'),
};

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<string, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, moves, thinks, turn, tipped, line, past } = now;
  const name = NAMES[seat.guest].toLowerCase();
  if (over && table.end) {
    if (seat.guest === 'friend')
      return table.end === 'mate' ? `Checkmate.\n${winner === table.white ? 'White' : 'Dark'} wins.` : ENDS[table.end];
    return winner === undefined ? ENDS[table.end] : `${ENDS[table.end]} ${winnerIs(seat.guest, winner)}`;
  }
  if (stuck !== undefined) {
    const own = ownerOf(stuck < 16 ? 0 : 1, table.white) === turn;
    if (own && table.check) return 'Your king is in check.';
    return own ? `This ${KINDS[table.men[stuck].kind]} can’t go anywhere now.` : undefined;
  }
  if (atKnot) return TURNED;
  if (table.check && !thinks) return 'Check.';
  const sits = sitsDown(now, Number(table.white));
  if (sits) return sits;
  if (tipped !== undefined || line.length > past.length) return undefined;
  if (!moves.length && now.on === 1 && seat.guest === 'dog') return 'The dog has practised.';
  if (!moves.length) return thinks ? `The ${name} has white, and begins.` : 'Lift a piece.';
}
