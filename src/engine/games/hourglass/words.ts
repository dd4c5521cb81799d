import { counted } from '@/kit/numbers/counted';
import { kindOf } from './evenings';
import type { GlassEvent, Kept } from './glass';

/** What is said before the glass is turned, and while it runs. */
export function lineFor(event: GlassEvent, { evening }: Kept) {
  switch (event.what) {
    case 'stuck':
      return 'A shell is stuck in the neck. Shake the glass.';
    case 'lid':
      return 'The lid is off. Hold a finger over the glass, and strew.';
    case 'flips':
      return kindOf(evening) === 'up' ? 'It runs up today. The minutes are as long as ever.' : undefined;
    case 'stands':
      if (kindOf(evening) === 'lean' && event.rest > 0) return 'Rub the lower glass, and the sand leans to your finger.';
      return event.rest > 0 && evening === 0 ? 'The numbers on the rim can be turned, too.' : undefined;
  }
}

/** The dry line after an end; `evening` is the one that comes next, and `alone` the sand if no hand joined in. */
export function endOf({ evening, minutes }: Kept, alone: boolean) {
  switch (kindOf(evening - 1)) {
    case 'shell':
      return 'The shell is the first to have come through twice.';
    case 'strew':
      return alone ? 'The lid is back. It has seen the ceiling.' : 'Your colours are in it now. They will not come out again.';
    case 'up':
      return 'All up there. It looks quite content.';
    case 'dark':
      return 'Morning. Nobody had to switch it on.';
    case 'lean':
      return alone ? 'The hill went where it liked.' : 'A hill where you wanted one.';
    default:
      return minutes === 1 ? 'That was a minute. They are all that long.' : `That was ${counted(minutes, 'minute')}.`;
  }
}

/** What a screen reader says of it. */
export function labelFor({ minutes }: Kept, rest: number) {
  const glass = `Hourglass for ${counted(minutes, 'minute')}`;
  if (rest <= 0) return `${glass}. All the sand has run`;
  return `${glass}. ${rest > 50 ? `${counted(Math.round(rest / 60), 'minute')} left` : 'Less than a minute left'}`;
}
