import type { Now } from '../../shared/boards/standing';
import { type Guest, NAMES } from '../../shared/rival/rivals';
import { storeOf } from './board';
import type { Table } from './game';

export const ABOUT: Record<Guest, string> = {
  dog: 'Takes the fullest, but can count to three. Can’t keep a hint for long.',
  cat: 'Has an eye on what lies opposite.',
  owl: 'Counts seeds in her sleep.',
  friend: 'Somebody beside you: the left side is yours, the right side theirs.',
};

const TIMES = ['', '', 'Twice in one go.', 'Three in one go.', 'Four in one go.', 'Five in one go.'];

/** What stands below the board, if anything has to be said. */
export function wordsFor(now: Now<number, Table>, stuck: number | undefined, atKnot: boolean): string | undefined {
  const { table, seat, over, winner, own, moves, first, left, thinks, turn } = now;
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const [yours, theirs] = [table.counts[storeOf(0)], table.counts[storeOf(1)]];
    const end = winner === undefined ? `${yours} flowers each.` : `${Math.max(yours, theirs)} flowers to ${Math.min(yours, theirs)}.`;
    return seat.guest === 'friend' || own.shaken ? end : `${end}\nShake the ${seat.guest === 'owl' ? 'wing' : 'paw'}.`;
  }
  if (stuck === -1) return 'Only looked.\nA tap sows it.';
  if (stuck === storeOf(0) || stuck === storeOf(1)) return 'What is in a store\nstays there.';
  if (stuck !== undefined && turn !== undefined) {
    if (Math.floor(stuck / 7) !== turn) return turn ? 'It is your friend’s turn.' : 'Yours is the left side.';
    return 'Nothing in there.';
  }
  if (atKnot) return 'Here it tipped.\nFind something better.';
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (!moves.length) return thinks ? `The ${name} begins.` : 'Lead a handful round.\nYours is the left side.';
  const { last, row } = table;
  if (!last || last.side !== turn)
    return last?.takes.length && last.side && moves.length < 30 ? 'An empty hollow,\nand a full one opposite.' : undefined;
  if (turn && seat.guest !== 'friend') return;
  return TIMES[row + 1] ? (row === 1 ? 'The last one fell into\nyour store: once more.' : TIMES[row]) : `${row} in one go.`;
}
