import type { Kept, SlimeEvent } from './slime';

/** What somebody lost in there: its name, and what there is to say about it. */
export const THINGS = [
  ['button', 'A button. No shirt has asked for it.'],
  ['marble', 'A marble. Somebody looked for it for days.'],
  ['key', 'A key. Now it sticks in every lock.'],
  ['die', 'A die. It has shown a five all these years.'],
  ['ring', 'A ring. There must have been trouble.'],
  ['thimble', 'A thimble, or a very small hat.'],
] as const;

const isNew = ({ round, finds }: Kept) => round === 0 && finds === 0;

/** A line of words for what just happened; an empty one takes the last away. */
export function lineFor(event: SlimeEvent, kept: Kept): string | undefined {
  switch (event.what) {
    case 'parted':
      if (!isNew(kept)) return;
      return event.lumps < 5 ? 'Tear off more. They want to be one again.' : 'Rest a finger on the plate. They come.';
    case 'strays':
      return isNew(kept) ? 'One goes the wrong way. Touch it.' : undefined;
    case 'hides':
      return kept.round === 1 ? 'One is missing.' : undefined;
    case 'opens':
      if (kept.holds < 0) return '';
      return kept.holds < kept.finds ? `It has taken the ${THINGS[kept.holds][0]} back.` : '';
    case 'freed':
      return THINGS[event.kind][1];
    case 'spat':
      return `It doesn’t want the ${THINGS[event.kind][0]}, either.`;
    case 'late':
      return 'One was forgotten.';
    case 'home':
      return isNew(kept) ? 'Together again. It goes to bed.' : '';
    case 'turned':
      return '';
  }
}

/** What stands there before anything has happened. */
export function firstLine({ inside, lumps, tears, home, shut, round, finds }: Kept) {
  if (round + finds + tears.length > 0 || home || shut) return;
  if (inside === 1) return 'Lift the jar.';
  if (lumps.length === 1) return inside > 0 ? 'There is more in the jar.' : 'Pull a lump out of it.';
}

/** What a screen reader says of it all. */
export function labelFor({ shut, inside, lumps, odd, hides, thing, finds }: Kept) {
  const says = [];
  if (shut) says.push('A jar with its lid on. It hums.');
  else if (lumps.length === 0) says.push('An open jar, full of slime.');
  else {
    says.push(lumps.length === 1 ? 'A puddle of slime on a plate.' : `${lumps.length} lumps of slime on a plate.`);
    if (inside > 0) says.push('Some is still in the jar.');
    if (odd >= 0) says.push(hides ? 'One hides under the lid.' : 'One has gone the wrong way.');
    if (thing) says.push(`A ${THINGS[thing[0]][0]} ${thing[3] >= 0 ? 'sticks in the slime' : 'lies on the plate'}.`);
  }
  if (finds > 0) {
    const found = THINGS.slice(0, finds).map(([name]) => name);
    says.push(`Behind the plate: ${found.join(', ')}.`);
  }
  return says.join(' ');
}

/** What is only said, for who does not see it. */
export function saidFor(event: SlimeEvent): string | undefined {
  switch (event.what) {
    case 'parted':
      return `Torn off. ${event.lumps} lumps.`;
    case 'met':
      return event.left === 1 ? 'All are one again.' : `Two have met. ${event.left} lumps.`;
    case 'hides':
      return 'One hides under the lid.';
    case 'turned':
      return 'Now it goes to the others.';
    case 'stands':
      return `The ${THINGS[event.kind][0]} stands behind the plate.`;
    case 'home':
      return 'It goes back into its jar.';
    case 'shut':
      return 'The lid is on.';
  }
}

/** What one can do without seeing it, by name. */
export function deedsFor({ shut, inside, lumps, odd, hides, thing }: Kept) {
  if (shut) return [{ name: 'activate', label: 'Open the jar' }];
  if (lumps.length === 0) return [{ name: 'activate', label: 'Pour it out' }];
  const deeds = [{ name: 'activate', label: 'Tear off a lump' }];
  if (odd >= 0) deeds.push({ name: 'fetch', label: hides ? 'Lift the lid' : 'Turn it round' });
  if (thing && thing[3] < 0) deeds.push({ name: 'take', label: `Pick up the ${THINGS[thing[0]][0]}` });
  if (inside > 0) deeds.push({ name: 'pour', label: 'Pour out the rest' });
  return deeds;
}
