import { APPLE_NAMES } from './colours';
import type { Kept } from './world';

export const stripes = (count: number) => (count === 1 ? 'one stripe' : count ? `${count} stripes` : 'no stripes yet');

/** The game for somebody who does not see it. */
export function describe({ snake }: Kept) {
  const count = snake?.stripes.length ?? 0;
  if (snake?.asleep) return `The snake sleeps, with ${stripes(count)}`;
  const apples = snake?.apples.map(({ kind }) => APPLE_NAMES[kind]).join(' and ');
  return `Snake with ${stripes(count)}${apples ? `, apples: ${apples}` : ''}`;
}

/** When there is somebody in the garden for the first time. */
export const STILL = 'The other one still sleeps. Mind its tail.';
export const WAKE = 'A touch wakes another.';

/** What is said when it has rolled up. */
export function goodNight(count: number, longest: number) {
  const has = `${count} ${count === 1 ? 'stripe' : 'stripes'}`;
  if (longest === 0) return `${has}. Sleep well. ${WAKE}`;
  if (count > longest) return `${has}: your longest snake. ${WAKE}`;
  return count === longest ? `${has}, as long as your longest.` : `${has}. Your longest has ${longest}.`;
}

export const DRAG = 'Drag anywhere, and it bends that way.';
export const RING = 'Lay its body round an apple first: then it is worth three.';
export const THREE = 'A ring! Now bite.';
export const LONGEST = 'Your longest snake yet.';
