import { counted } from '@/kit/numbers/counted';
import { adds, type Kept, kindOf } from './boxes';
import type { TrayEvent } from './tray';

/** What one can roll besides the box. */
export const SETS = {
  box: { name: 'The box', about: 'Nine flaps to lay flat', dice: [] },
  one: { name: 'One die', about: 'Six sides', dice: [6] },
  two: { name: 'Two dice', about: 'Six sides each', dice: [6, 6] },
  five: { name: 'Five dice', about: 'Six sides each', dice: [6, 6, 6, 6, 6] },
  twenty: { name: 'A round one', about: 'Twenty sides', dice: [20] },
  each: { name: 'One of each', about: '6, 8, 12 and 20 sides', dice: [6, 8, 12, 20] },
  six: { name: 'Six strange ones', about: 'Two each with 8, 12 and 20 sides', dice: [8, 8, 12, 12, 20, 20] },
};
export type SetName = keyof typeof SETS;
export const SET_NAMES = Object.keys(SETS) as SetName[];

export function beginningOf({ round, free, thrown }: Kept) {
  if (thrown > 0) return undefined;
  if (free.length) return free.length === 1 ? 'Scoop it up, and let go.' : 'Scoop them up, and let go.';
  switch (kindOf({ round })) {
    case 'pair':
      return 'Scoop up the dice, and let go.';
    case 'tip':
      return 'Throw. Then a tap may tip one die over.';
    case 'solids':
      return 'Throw. Then tap the one that counts.';
    case 'own':
      return 'The dots have not come back. Press in your own.';
    case 'handful':
      return 'Throw all six. Then tap the dice that count.';
    case 'cup':
      return 'Swing the cup over the dice, quickly.';
  }
}

/** Of a throw, for those who see it: the first time in words, then the flaps that lean say it. */
function thrownLine({ values, sum, stuck, tower }: Extract<TrayEvent, { what: 'thrown' }>, { round, free, flat, tipped, thrown }: Kept) {
  if (free.length) return values.length > 1 ? `${values.join(' + ')} = ${sum}` : `${sum}`;
  if (stuck) return;
  const kind = kindOf({ round });
  const fits = adds(flat, sum);
  if (tower) {
    const counts = tower < values.length ? 'The top counts, and what got away' : 'Only the top counts';
    return fits ? `${counts}: ${sum}. Or knock the tower over.` : `Nothing adds up to ${sum}. Knock the tower over.`;
  }
  if (kind === 'own') {
    if (sum === 0) return 'Nothing, thrown twice. Press some dots in first.';
    return fits ? undefined : `Nothing adds up to ${sum}. Other dots, or another throw.`;
  }
  if (kind === 'tip' && !fits && !tipped) return `Nothing adds up to ${sum}. Tap a die to tip it over.`;
  if (thrown > 1) return;
  if (kind === 'solids') return 'Tap the one that counts.';
  if (kind === 'handful') return 'Tap the dice that count, then flaps that add up to them.';
  return `${sum}. Tap flaps that add up to it.`;
}

export function lineFor(event: TrayEvent, kept: Kept) {
  if (event.what === 'thrown') return thrownLine(event, kept);
  if (event.what === 'down') return event.dice ? 'Tap the cup to lift it.' : 'They got away. One quick swing takes them along.';
  if (event.what === 'home') return 'The dots are home. One more than left.';
}

/** The dry line after an end. */
export const endOf = ({ over }: Kept) =>
  over === 0 ? 'Shut. The dots take the day off.' : `${over} left standing. The dots have somewhere to sit.`;

export function labelFor({ shows, left, over, flat, thrown, free }: Kept) {
  const up = flat.filter((one) => !one).length;
  if (over === 0) return 'Dice tray. The box is shut';
  if (over > 0) return `Dice tray. Nothing fits any more, ${over} left standing`;
  if (!thrown) return 'Dice tray. Nothing thrown yet';
  if (free.length) return `Dice tray. Thrown: ${shows.join(', ')}. Together ${shows.reduce((all, value) => all + value, 0)}`;
  return `Dice tray. Thrown: ${shows.join(', ')}. ${left ? `${left} to lay` : 'Nothing to lay'}, ${counted(up, 'flap')} standing`;
}
