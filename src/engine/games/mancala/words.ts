import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { sitsDown, TURNED } from '../../shared/rival/say';
import { storeOf } from './board';
import type { Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Takes the fullest hollow. Can’t help giving you hints.',
  cat: 'Has an eye on what lies opposite.',
  owl: 'Counts seeds in her sleep.',
  friend: 'Two of you, one phone. The left side is yours, the right side theirs.',
};

const TIMES = ['', '', 'Twice in one go.', 'Three in one go.', 'Four in one go.', 'Five in one go.'];

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<number, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, moves, first, thinks, turn } = now;
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const [yours, theirs] = [table.counts[storeOf(0)], table.counts[storeOf(1)]];
    const whose = seat.guest === 'friend' ? (winner ? 'the right side' : 'the left side') : winner ? `the ${name}` : 'you';
    const [most, least] = [Math.max(yours, theirs), Math.min(yours, theirs)];
    return winner === undefined ? `${yours} flowers each.` : `${most} flowers to ${least}, for ${whose}.`;
  }
  if (stuck === -1) return 'That was a look.\nTap to sow.';
  if (stuck === storeOf(0) || stuck === storeOf(1)) return 'What is in a store\nstays there.';
  if (stuck !== undefined && turn !== undefined) {
    if (Math.floor(stuck / 7) !== turn) return turn ? 'It is your friend’s turn.' : 'Yours is the left side.';
    return 'Nothing in there.';
  }
  if (atKnot) return TURNED;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Sow a hollow, seed by seed.\nYours is the left side.';
  const { last, row } = table;
  if (!last || last.side !== turn)
    return last?.takes.length && last.side && moves.length < 30 ? 'Their last seed took\nthose opposite.' : undefined;
  if (turn && seat.guest !== 'friend') return;
  return TIMES[row + 1] ? (row === 1 ? 'Last seed in your store:\nyou go again.' : TIMES[row]) : `${row} in one go.`;
}
