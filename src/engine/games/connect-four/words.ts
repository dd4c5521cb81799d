import { type Guest, NAMES } from '../../shared/rival/rivals';
import type { Play } from './play';

export const ABOUT: Record<Guest, string> = {
  dog: 'Plays for joy, and sees no diagonals.',
  cat: 'Plays well, and sees yours.',
  owl: 'Means it, and sets up two fours at once.',
  friend: 'Somebody beside you: the star and the ring take turns.',
};

/** What stands below the table, if anything has to be said. */
export function wordsFor({ saved: { game, seat, left, pulled }, winner, slip }: Play, tried?: 'bar' | 'full') {
  const friend = seat.guest === 'friend';
  const name = NAMES[seat.guest].toLowerCase();
  if (winner !== undefined) {
    const end =
      winner < 0 ? 'All full.' : friend ? `Four ${winner ? 'rings' : 'stars'}!` : winner ? `Four for the ${name}.` : 'Four in a row!';
    return `${end}\n${pulled && slip !== undefined ? 'It began at the bright star.' : 'Pull the golden bar.'}`;
  }
  if (tried === 'full') return 'This column is full.';
  if (tried === 'bar') return 'Pull the bar along, and all discs fall.';
  if (left && left.seat.guest !== seat.guest && game.moves.length <= game.first) return `The ${name} takes the chair.`;
  if (!game.moves && !pulled) return 'Tap a column. Four in a row wins.';
}
