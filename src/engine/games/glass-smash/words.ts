import { counted } from '@/kit/numbers/counted';
import { kindOf, paneOf } from './panes';
import type { GlassEvent, Kept } from './world';

/** A line of words for what just happened; an empty one takes the last away. `held` counts blows that the glass withstood. */
export function lineFor(event: GlassEvent, kept: Kept, held: number): string | undefined {
  const { round } = kept;
  const { holds } = paneOf(round);
  const kind = kindOf(kept);
  switch (event.what) {
    case 'heap':
      if (event.round === 0) return 'Rest a finger on the heap.';
      return kind === 'all' ? 'It was lovely while it stood.' : '';
    case 'free':
      return round === 1 ? 'A fly. She had been in there since autumn.' : 'The same fly. She does not learn.';
    case 'holds':
      if (held < 2) return;
      if (kind === 'edge') return 'Its middle can take anything. Its rim cannot.';
      return kind === 'cut' ? 'It only gets a bruise. Draw a line through it.' : undefined;
    case 'sings':
      return held === 1 ? 'It likes to sing. Stroke it, or strike it again.' : undefined;
    case 'crack':
      return holds > 4 && held === 3 ? 'Hold the hammer back, and it hits harder.' : undefined;
    case 'breath':
      return 'That air was a hundred years old.';
    case 'new':
      return paneOf(event.round).kind === 'all' ? 'All ten of them.' : '';
    case 'melt':
    case 'cuts':
    case 'dice':
      return '';
  }
}

/** What is read aloud of the glass. */
export function labelFor({ round, standing, lying, second }: Kept) {
  const { name, behind } = paneOf(round);
  const broken = standing.length + lying.length > 0;
  if (broken && !standing.length) return 'A heap of broken glass.';
  const whole = name.charAt(0).toUpperCase() + name.slice(1);
  if (second) return `The second pane of ${name}. The first lies before it.`;
  return `${whole}${broken ? ', cracked' : ''}.${behind && !broken ? ' A fly sits between its panes.' : ''}`;
}

/** What is only said, for who does not see it. */
export function saidFor(event: GlassEvent): string | undefined {
  switch (event.what) {
    case 'fallen':
      return event.left ? `${counted(event.left, 'piece')} still ${event.left === 1 ? 'stands' : 'stand'}.` : undefined;
    case 'heap':
      return 'Nothing is left standing.';
    case 'holds':
      return 'It holds.';
    case 'sings':
      return 'It sings.';
    case 'layer':
      return 'A second pane stands behind it.';
    case 'new':
      return `The heap has become ${paneOf(event.round).name}.`;
  }
}

/** What one can do without seeing it. */
export function deedsFor(kept: Kept) {
  const { standing, lying } = kept;
  if (!standing.length && lying.length) return [{ name: 'activate', label: 'Melt the heap' }];
  const kind = kindOf(kept);
  const deeds = [
    { name: 'activate', label: 'Strike it' },
    { name: 'hard', label: 'Strike it hard' },
  ];
  if (kind === 'edge') deeds.push({ name: 'edge', label: 'Strike its rim' });
  if (kind === 'singing') deeds.push({ name: 'stroke', label: 'Stroke it' });
  if (kind === 'cut') deeds.push({ name: 'cut', label: 'Draw a line through it' });
  return deeds;
}
