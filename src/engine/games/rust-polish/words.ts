import { type Deed, FINDS, findAt } from './finds';
import type { Kept, MetalEvent } from './sim';

const WORKS: Record<Deed, readonly [says: string, again: string]> = {
  turns: ['It turns the bolt, and a drawer comes.', 'Turn it'],
  rings: ['It rings. Somewhere a door opens.', 'Ring it'],
  blows: ['It has been holding its breath.', 'Let it blow'],
  pulls: ['It wants all its rust back.', 'Let it pull'],
  whistles: ['The water is ready.', 'Let it whistle'],
  plays: ['It still knows its tune.', 'Play it'],
  chimes: ['The wind has missed it.', 'Touch a tube'],
  ticks: ['It has all the time in the world.', 'Let it swing'],
  booms: ['Supper is ready. In the next valley, too.', 'Strike it'],
  opens: ['It has forgotten what it was guarding.', 'Snap it shut'],
  sings: ['It always wanted to be a violin.', 'Let it sing'],
  jingles: ['Somewhere a horse looks up.', 'Shake it'],
  presses: ['It would like to see your shirts.', 'Let it steam'],
  mirrors: ['In there, everybody stands on their head.', 'Tap it'],
};

/** What one can do with some of them besides rubbing. */
const ASKS: Partial<Record<Deed, string>> = {
  booms: 'This one wants to be struck.',
  opens: 'Hold still: oil finds its own way.',
  sings: 'Long strokes, from end to end.',
  jingles: 'Swing it: it shakes itself clean.',
  presses: 'Quickly, until it is hot.',
};

/** By what has been done, from what was kept. */
export function labelFor({ round, coat, done }: Kept) {
  const { name } = findAt(round);
  if (done) return `A bright ${name} that works again. A rusty key lies beside it.`;
  return coat ? `A ${name}, partly polished.` : `A rusty ${name}.`;
}
export const deedFor = ({ coat }: Kept) => (coat ? 'Keep rubbing' : 'Rub it');
export const againFor = ({ round }: Kept) => WORKS[findAt(round).deed][1];
const endOf = (round: number) => WORKS[findAt(round).deed][0];

/** One dry line about what just happened; an empty one takes the last away. */
export function lineFor({ what }: MetalEvent, { round }: Kept) {
  if (what === 'bare' && round === 0) return 'Under all that it is still a spanner.';
  if (what === 'asks') return ASKS[findAt(round).deed];
  if (what === 'bare' && findAt(round).deed === 'mirrors') return 'Hold still, and your breath is on it.';
  if (what === 'loose') return 'Push it round, and hold still.';
  if (what === 'works') return endOf(round);
  if (what === 'waits') return 'Three rubs, and the key may fit.';
  if (what === 'bright' || what === 'runs' || what === 'fits' || what === 'oil' || what === 'breath') return '';
}

export function saidFor({ what }: MetalEvent, { round }: Kept) {
  const { name } = findAt(round);
  if (what === 'bare') return `The rust is off the ${name}.`;
  if (what === 'bright') return `The ${name} is bright. A warm room is mirrored in it.`;
  if (what === 'key') return 'A rusty key falls onto the plate.';
  if (what === 'fits') return `The key fits. In the next drawer lies a ${FINDS[(round + 1) % FINDS.length].name}.`;
}
