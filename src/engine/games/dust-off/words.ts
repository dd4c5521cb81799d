import { digAt } from './digs';
import type { Frieze } from './frieze';
import type { DigEvent, Kept } from './world';

const FIGURES: Record<Frieze, readonly [painted: string, end: string]> = {
  runners: ['runners', 'They have been waiting two thousand years for this lap.'],
  dolphins: ['dolphins', 'Some water was in it after all.'],
  cranes: ['cranes', 'They are a little late for the south.'],
  jugglers: ['jugglers', 'Not one ball dropped, in all that time.'],
  frogs: ['frogs', 'That is one way to cross a pond.'],
};

export const endOf = ({ round }: Kept) => FIGURES[digAt(round).frieze][1];

export function labelFor({ round, sand, free, off, joined }: Kept) {
  const { vessel, frieze, broken } = digAt(round);
  if (free) return `A ${vessel.name} with painted ${FIGURES[frieze][0]}, on a dish.`;
  if (!sand) return 'A tray of sand. Something lies in it.';
  const more = [off.length > 0 && 'Some lime is off.', broken && !joined && 'One of its handles lies in the sand.'].filter(Boolean);
  return ['A tray of sand, half brushed aside.', ...more].join(' ');
}
export const deedFor = ({ free }: Kept) => (free ? 'Give it a turn' : 'Keep brushing');

/** One dry line about what just happened; an empty one takes the last away. */
export function lineFor({ what }: DigEvent, { round }: Kept) {
  if (what === 'scarab') return round === 0 ? 'A beetle lives here.' : undefined;
  if (what === 'bare') {
    const { around, broken } = digAt(round);
    if (round < 3 && broken) return 'One handle has come off. It can’t be far.';
    if (round < 3 && around) return 'It has a back, too.';
  }
  if (what === 'free' || what === 'joins') return '';
}

export function saidFor({ what }: DigEvent, { round }: Kept) {
  const { vessel, frieze } = digAt(round);
  if (what === 'bare') return `The sand is off a ${vessel.name}.`;
  if (what === 'joins') return 'The handle fits.';
  if (what === 'stands') return `A ${vessel.name} with painted ${FIGURES[frieze][0]} stands on a dish.`;
  if (what === 'runs') return `It turns, and the ${FIGURES[frieze][0]} move.`;
}
