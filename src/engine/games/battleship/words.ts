import { type Guest, NAMES, type Rival } from '../../shared/rival/rivals';
import { corksOf, type Now } from './game';
import { DUCK } from './rules';

export const ABOUT: Record<Rival, string> = {
  dog: 'Guesses, then sniffs around each hit. Hides near the rim.',
  cat: 'Skips every other place, and follows a line.',
  owl: 'Counts every way in which your ships could lie.',
};

/** What comes to light once the water is out: one thing a game. */
const LOST = [
  'Your glasses.\nThey saw everything.',
  'The other sock.\nIt did not miss the first one.',
  'So that is where\nthe remote control went.',
  'A key.\nNobody knows what for.',
  'The glasses again.\nThey like it here.',
  'Another sock.\nNow there are three.',
  'The remote control\nhas learnt to swim.',
  'The key.\nStill no door for it.',
];

/** What stands below the tubs, if anything has to be said. */
export function wordsFor(now: Now, drained: boolean): string | undefined {
  const { table, seat, over, winner, own, turn, left, thinks } = now;
  const name = NAMES[seat.guest as Guest].toLowerCase();
  const { last, fleets, corks } = table;
  if (over && own.pulled) return drained ? LOST[(own.drained - 1 + LOST.length) % LOST.length] : undefined;
  if (over) return `${winner ? `The ${name} has found all of yours.` : `All found, with ${corksOf(now)} corks.`}\nPull the plug.`;
  if (!fleets[0]) {
    if (left && left.seat.guest !== seat.guest && !fleets[1]) return `The ${name} takes the other tub.`;
    return thinks ? `The ${name} hides first.` : 'Push or turn your ships.\nThen tap the other tub.';
  }
  if (!fleets[1]) return `The ${name} hides.`;
  if (!last) return turn ? undefined : 'Throw a cork\ninto the foam.';
  if (last.found.length && !last.side) return 'Found! It toots,\nand sails to the soap.';
  if (last.hit === DUCK) return last.side ? undefined : 'That was no ship.';
  if (!last.side && last.hit >= 0 && corks[0] < 12) return 'Tin! The cork comes back.\nThrow again.';
}
