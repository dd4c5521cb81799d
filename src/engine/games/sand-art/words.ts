import { sandFrom } from './grains';
import { SANDS } from './sands';
import type { Kept, TableEvent } from './table';

const SHAPED = ['A round bottle', 'A flask', 'A jar'];

/** The sands in a bottle, from the most to the least. */
function sandsIn({ sand, shape }: Pick<Kept, 'sand' | 'shape'>) {
  const counts = new Map<number, number>();
  for (const tone of sandFrom(sand, shape).cells) if (tone) counts.set(tone - 1, (counts.get(tone - 1) ?? 0) + 1);
  return [...counts].sort((a, b) => b[1] - a[1]).map(([tone]) => SANDS[tone][0]);
}

/** For people who can't see it. */
export function toldOf(kept: Kept) {
  const names = sandsIn(kept);
  const inside = names.length ? `with ${names.join(', ')}` : 'without sand';
  return `${SHAPED[kept.shape]} ${inside}${kept.done ? ', on the window sill' : ''}`;
}

export const SAID: Partial<Record<TableEvent['what'], string>> = {
  full: 'The bottle is full.',
  undone: 'The last sand is out again.',
  begins: 'An empty bottle stands on the table.',
  stands: 'The bottle stands on the sill. Outside lies your land.',
};

/** One dry line about what just happened; nothing leaves the last one, no words take it away. */
export function lineFor(event: TableEvent, { shelf, steps }: Kept) {
  if (event.what === 'takes') return '';
  if (event.what === 'laid' && steps.length === 2 && !shelf.length)
    return 'Your finger is a stick in the sand.\nAt the neck, it tips the bottle.';
  if (event.what === 'full') return 'To the brim.';
  if (event.what === 'stands') return 'That land is yours.';
  if (event.what === 'other') return 'And that was another evening.';
  if (event.what === 'begins') return 'Another bottle, another ground.';
}
