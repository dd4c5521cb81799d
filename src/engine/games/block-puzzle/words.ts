/*
 * Picks the one line of text that suits the state of the game. The first check that fits wins, so
 * an ending hides the stuck message, and that hides the hints; undefined means there is nothing to
 * say.
 */
import type { Now } from './play';
import { canTurn, isStuck, TURNS_FROM } from './rules';
import { FIGURES } from './shapes';

export const INK = { light: '#4A2E12', dark: '#F0DDBF' };

const ENDS = ['It burns, flowers and all. The moth is delighted.', 'It burns. Blow it out when you like.', 'The moth has told nobody.'];

/** One line in the place of tools. */
export function wordsFor({ table, done, moves, n }: Now) {
  if (done) return ENDS[n % ENDS.length];
  if (isStuck(table)) return 'Nothing fits. Rest a finger on a block until it melts.';
  // Round 1 takes the first figure, and after the last one they start over; round 0 names none.
  if (!moves.length && table.round) return `This one begins as ${FIGURES[(table.round - 1) % FIGURES.length].name}, two blocks thick.`;
  // Said where it begins, until somebody has done it.
  const learnt = table.round > 0 || moves.some(([what]) => what === 'turn');
  if (canTurn(table) && !learnt && table.candle.length < TURNS_FROM + 4) return 'The wax is warm: tap a piece to turn it.';
  const grows = table.flowers.length > 0 || table.tray.some((piece) => piece?.flower !== undefined);
  if (grows && !table.pressed.length && !table.round) return 'A flower is in the wax. Melt its line.';
}
