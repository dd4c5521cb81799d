import { kindOf } from './gardens';
import type { Kept, LeafEvent } from './world';

const BEGINS = {
  lawn: 'Another tree. He has all day.',
  ball: 'Cherry leaves. Something round is under them.',
  pond: 'Stir the pond, round and round.',
  shadow: 'The leaves are still up there. Shake a branch by its shadow.',
  pup: 'He has brought somebody small.',
  bed: 'He is staying there. Rake the leaves over him.',
} as const;

/** A line about what has just happened; what is kept knows of it already. */
export function lineFor(event: LeafEvent, { round, nuts }: Kept) {
  const kind = kindOf(round);
  switch (event.what) {
    case 'landed':
      return BEGINS[kind];
    case 'found':
      if (event.thing === 'glove') return kind === 'pup' ? 'The other glove.' : 'One red glove.';
      return nuts < 2 ? 'A chestnut. Leave it out overnight.' : undefined;
    case 'ball':
      return 'A tennis ball. Flick it.';
    case 'fetched':
      return 'He ran around the heap. He is saving it.';
    case 'hang':
      return 'More hang above. Shake the next branch by its shadow.';
    case 'bare':
      return 'That was all of them. Now rake.';
    case 'pup':
      return 'The small one could not wait.';
    case 'moves':
      return 'All right. He moves to your heap.';
    case 'buried':
      return 'Only his nose is out.';
    case 'breeze':
      return 'The wind brings the last ones.';
  }
}

export const LESSON = 'Rake the leaves into one heap.';

/** For somebody who opens it; `grown` is on the day after chestnuts were found. */
export function firstLine({ round, lies }: Kept, grown: boolean) {
  const kind = kindOf(round);
  const asks = lies.length === 0 && (kind === 'pond' || kind === 'shadow' || kind === 'bed');
  if (grown && !asks) return 'Your chestnuts have found legs.';
  if (lies.length > 0) return undefined;
  return round > 0 ? BEGINS[kind] : LESSON;
}

const GARDENS = {
  lawn: 'A lawn',
  ball: 'A lawn with a ball',
  pond: 'A pond',
  shadow: 'A lawn under a tree that still has its leaves',
  pup: 'A lawn with two dogs',
  bed: 'A lawn with a dog lying in the middle',
} as const;

export function describe({ round, lies }: Kept) {
  const kind = kindOf(round);
  if (lies.length > 0) return `${GARDENS[kind]}, raked in part`;
  return kind === 'shadow' ? GARDENS.shadow : `${GARDENS[kind]}, full of leaves`;
}

export const HELPS = {
  lawn: 'Rake a quarter of the leaves into the heap',
  ball: 'Rake a quarter of the leaves into the heap',
  pond: 'Gather a quarter of the leaves in the middle',
  shadow: 'Shake the tree, then rake',
  pup: 'Rake a quarter of the leaves into the heap',
  bed: 'Rake a quarter of the leaves over the dog',
} as const;

export const saidOf = (share: number) => `${Math.round(100 * share)} percent of the leaves are in the heap.`;
