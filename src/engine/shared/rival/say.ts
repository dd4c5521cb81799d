import type { MatchNow } from './match';
import { type Guest, NAMES } from './rivals';

/** Sentences that every game for two says alike. */
export const TURNED = 'The game turned here.\nTry another move.';

/** What a friend is like; `turns` says who takes turns, such as "Red and black". */
export const oneFriend = (turns: string) => `Two of you, one phone. ${turns} take turns.`;

/** Who has won, after what ended the game. */
export const winnerIs = (guest: Guest, winner: 0 | 1) => (winner ? `The ${NAMES[guest].toLowerCase()} wins.` : 'You win.');

type Sits = Pick<MatchNow<unknown, unknown, unknown>, 'left' | 'seat' | 'moves'>;

/** Somebody else sits there than in the game before; said until so many moves are made. */
export const sitsDown = ({ left, seat, moves }: Sits, until: number) =>
  left && left.seat.guest !== seat.guest && moves.length <= until ? `The ${NAMES[seat.guest].toLowerCase()} sits down.` : undefined;
