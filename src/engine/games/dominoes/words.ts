import { counted } from '@/kit/numbers/counted';
import { kindOf, sizeNext } from './rounds';
import { DOOR } from './sim';
import type { DominoEvent, Kept } from './stones';

/** What a round begins with. */
export function beginningOf({ round, stones }: Kept) {
  switch (kindOf(round)) {
    case 'line':
      return stones.length ? undefined : 'Draw a line, and dominoes stand up along it.';
    case 'gap':
      return stones.length === 18 ? 'Draw across the gap, and push the orange one.' : undefined;
    case 'fork':
      return 'A line can fork. Begin beside it.';
    case 'grow':
      return stones.length ? undefined : `Today each is a little ${sizeNext(round) > 1 ? 'smaller' : 'taller'} than the one before.`;
    case 'bell':
      return 'Lead a line to the bell.';
    case 'rise':
      return stones.length ? undefined : 'One more line, a long one.';
  }
}

/** What is said of an event, if anything. */
export function lineFor(event: DominoEvent, { round, stones }: Kept) {
  switch (event.what) {
    case 'stands':
      return kindOf(round) === 'line' && event.strokes <= 3 && stones.length >= 8 ? 'Push the orange one, or add to the line.' : undefined;
    case 'waits':
      return 'One is missing. Tap where it belongs.';
    case 'asks':
      return 'Touch the last one, and it stands up.';
    case 'end':
      if (event.tall > DOOR)
        return sizeNext(round) > 1
          ? 'It began with a door. The last one would do for a mouse.'
          : 'The last one was a door. There is a draught.';
      if (event.rung) return 'Somebody at the door. It is a snake.';
      if (event.heads > 1 && event.count > 10) return 'Two heads, and they don’t agree on the way.';
      return event.count > 1 ? `${counted(event.count, 'domino', 'dominoes')}, one after the other.` : undefined;
    case 'risen':
      return 'All up again, as if nothing had happened.';
  }
}

/** What a screen reader says of the plate. */
export function labelFor({ stones }: Kept) {
  return stones.length ? `A plate with ${counted(stones.length, 'domino', 'dominoes')} in line` : 'An empty plate for dominoes';
}
