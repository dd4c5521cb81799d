import { type Guest, handOf, NAMES } from '../../shared/rival/rivals';
import { oneFriend, sitsDown } from '../../shared/rival/say';
import { type Now, slipOf } from './game';
import { ROWS, sweetsOf } from './rules';

export const ABOUT: Record<Guest, string> = {
  dog: 'Plays for joy, and sees no diagonals.',
  cat: 'Plays well, and sees yours.',
  owl: 'Means it, and sets up two fours at once.',
  friend: oneFriend('Star and ring'),
};

/** What stands below the table, if anything has to be said. */
export function wordsFor(now: Now, tried?: 'bar' | 'full', begins = false) {
  const { seat, left, moves, first, on, over, winner, own } = now;
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    if (winner === 1 && own.pulled && slipOf(now) !== undefined) return `The ${name} wins. The game\nturned at the circled star.`;
    const theirs = winner ? `Four for the ${name}.` : 'Four in a row. You win.';
    const end = winner === undefined ? 'All full.' : friend ? `Four ${winner ? 'rings' : 'stars'}!` : theirs;
    const meets = !friend && own.pulled && !own.clapped;
    return `${end}\n${meets ? `High five: strike ${handOf(seat.guest)}.` : 'Pull the golden bar.'}`;
  }
  if (tried === 'full') return 'This column is full.';
  if (tried === 'bar') return 'Pull the bar all the way, and the discs fall.';
  const sits = sitsDown(now, first);
  if (sits) return sits;
  if (moves.length < 2 && sweetsOf(on).length) return 'Chocolate counts for both of you.';
  if (begins) return left?.seat.guest === seat.guest ? `The ${name} lost, and begins.` : `The ${name} begins.`;
  if (!moves.length && !own.pulled) return 'Tap a column. Four in a row wins.';
}

export const beganAt = (cell: number) =>
  `The game turned with your disc in column ${Math.floor(cell / ROWS) + 1}, row ${(cell % ROWS) + 1}.`;
