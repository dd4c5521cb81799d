import { wishIn } from './game';
import { GUESTS, guestOf } from './guests';
import type { Now } from './play';
import { FULL, LOOKS_IN, UNDYED } from './rules';

export const INK = { light: '#173247', dark: '#D5E4EE' };

/** One line in the place of tools. */
export function wordsFor({ table, done, own }: Now) {
  const { round, rows } = table;
  if (done) return guestOf(round).say;
  const wish = wishIn(table);
  if (wish) return wish;
  if (rows.length === 0 && round === 1) return 'A button is stuck in there. Let it fall out below.';
  if (rows.length === 0 && round === 2) return 'Undyed wool goes with any colour.';
  if (round === 0 && rows.length >= LOOKS_IN[0].row && rows.length < LOOKS_IN[1].row && table.dots.includes(UNDYED)) {
    return 'Undyed wool goes with any colour.';
  }
  if (!own.looped && rows.length > 3 && rows.length < 9) return 'Draw a ring, back to where you began.';
}

export const whoCame = (round: number) => `${GUESTS[round % GUESTS.length].name} with a cold neck comes in, and puts on the scarf.`;
export const left = (rows: number) => FULL - rows;
