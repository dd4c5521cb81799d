import { counted } from '@/kit/numbers/counted';
import { DOZEN, type Kept, type ShowEvent } from './show';
import { PATTERNS } from './stars';

/** A line of words for what just happened; an empty one takes the last away. */
export function lineFor(event: ShowEvent, { evening, joined }: Kept): string | undefined {
  switch (event.what) {
    case 'ready':
      return evening === 0 ? 'A fuse lies by the houses. Touch it.' : '';
    case 'dots':
      return joined.length === 0 ? 'Some stars would like to be joined.' : undefined;
    case 'joined':
      return `${PATTERNS[event.pattern].name.replace(/^a/, 'A')}. It stays there.`;
    case 'strays':
      return 'That one has a mind of its own.';
    case 'climb':
    case 'show':
      return '';
  }
}

export const firstLine = ({ evening, tonight }: Kept) =>
  evening + tonight.length === 0 ? 'Draw something in the sky, and let go.' : undefined;

/** What is read aloud of the evening. */
export function labelFor({ tonight, joined, over }: Kept, dots: boolean) {
  const says = [over ? 'Night over a sleeping village.' : 'An evening sky over a village.'];
  if (tonight.length && !over) says.push(`${counted(tonight.length, 'rocket')} tonight.`);
  if (tonight.length >= DOZEN && !over) says.push('A fuse lies ready for all of them.');
  if (dots) says.push('Some stars wait to be joined.');
  if (joined.length) says.push(`Among the stars: ${joined.map((n) => PATTERNS[n].name).join(', ')}.`);
  return says.join(' ');
}

/** What is only said, for who does not see it. */
export function saidFor(event: ShowEvent): string | undefined {
  switch (event.what) {
    case 'ready':
      return 'A fuse lies ready.';
    case 'dots':
      return 'Some stars wait to be joined.';
    case 'show':
      return 'All of them go up again.';
    case 'hung':
      return 'They hang in the sky side by side, and rain down together.';
    case 'over':
      return 'The last window is dark.';
  }
}

type Deed = { name: string; label: string; does: 'rocket' | 'stars' | 'fuse' };

/** What one can do without seeing it: the first is what a double tap does. */
export function deedsFor({ tonight }: Kept, dots: boolean): Deed[] {
  const deeds: Deed[] = [{ name: 'rocket', label: 'Send up a rocket', does: 'rocket' }];
  if (dots) deeds.unshift({ name: 'stars', label: 'Join the stars', does: 'stars' });
  if (tonight.length >= DOZEN) deeds.unshift({ name: 'fuse', label: 'Light the fuse', does: 'fuse' });
  deeds[0].name = 'activate';
  return deeds;
}
