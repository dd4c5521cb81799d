import type { SkyName } from '../balloon/skies';

export const HELP = [
  'Write down a thought that keeps coming back. Tie it to the balloon, and let go when you are ready. You can watch it for as long as you like.',
  'The words leave with the balloon. Nothing that you write here is stored anywhere: the app only counts that a thought was let go.',
  'You do not have to argue with a thought or make it go away. Seeing it at a distance, as something that passes, can take some of its weight.',
];

/** The sky of the hour. Somebody who wants a dark screen gets no bright one. */
export function skyAt(hour: number, dark: boolean): SkyName {
  if (hour < 5 || hour >= 21) return 'night';
  if (dark || hour >= 17) return 'dusk';
  return hour < 11 ? 'dawn' : 'day';
}
