import { type Guest, NAMES } from '../../shared/rival/rivals';
import { type Now, slipOf } from './game';
import { ROWS } from './rules';

export const ABOUT: Record<Guest, string> = {
  dog: 'Plays for joy, and sees no diagonals.',
  cat: 'Plays well, and sees yours.',
  owl: 'Means it, and sets up two fours at once.',
  friend: 'Somebody beside you: the star and the ring take turns.',
};

/** What stands below the table, if anything has to be said. */
export function wordsFor(now: Now, tried?: 'bar' | 'full', begins = false) {
  const { seat, left, moves, first, over, winner, own } = now;
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (over) {
    const theirs = winner ? `Four for the ${name}.` : 'Four in a row!';
    const end = winner === undefined ? 'All full.' : friend ? `Four ${winner ? 'rings' : 'stars'}!` : theirs;
    return `${end}\n${own.pulled && slipOf(now) !== undefined ? 'It began at the bright star.' : 'Pull the golden bar.'}`;
  }
  if (tried === 'full') return 'This column is full.';
  if (tried === 'bar') return 'Pull the bar along, and all discs fall.';
  if (left && left.seat.guest !== seat.guest && moves.length <= first) return `The ${name} takes the chair.`;
  if (begins) return left?.seat.guest === seat.guest ? `The ${name} has lost, and begins.` : `The ${name} begins.`;
  if (!moves.length && !own.pulled) return 'Tap a column. Four in a row wins.';
}

export const beganAt = (cell: number) => `It began with yours in column ${Math.floor(cell / ROWS) + 1}, row ${(cell % ROWS) + 1}.`;
