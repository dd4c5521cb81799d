import { MOST_LANTERNS } from './houses';
import type { Kept, LampEvent } from './lamp';

const isNew = ({ evenings }: Kept) => evenings <= 1;

/** A line of words for what just happened; an empty one takes the last away. */
export function lineFor(event: LampEvent, kept: Kept): string | undefined {
  switch (event.what) {
    case 'switched':
      if (!event.on) return event.byItself ? '' : 'It needs ten minutes to go out.';
      if (kept.evenings === 0) return 'The wax is cold. Warm it with a finger.';
      return kept.houses.length === 2 ? 'Warm wax follows your finger. Lead them together.' : '';
    case 'rises':
      return kept.evenings === 1 && kept.houses.length === 0 ? 'Warm wax follows your finger.' : undefined;
    case 'breathes':
      return isNew(kept) && kept.houses.length === 0 ? 'The large one breathes, six times a minute.' : undefined;
    case 'moves in':
      return event.houses === 1 ? 'Somebody has moved in. Knock at the window.' : 'Somebody else has moved in.';
    case 'neighbours':
      return event.count === 1 && kept.houses.length === 2 ? 'Now they have lights between them.' : undefined;
    case 'post':
      return isNew(kept) ? 'Post.' : undefined;
    case 'answers':
      if (event.count === MOST_LANTERNS) return 'Nine lights. They stay when the lamp is off.';
      return isNew(kept) && event.count === 1 ? 'A light for you. Knock again when it hangs.' : undefined;
  }
}

const count = (number: number, one: string, many: string) => (number === 1 ? `One ${one}` : `${number} ${many}`);

/** What a screen reader says of it. */
export function labelFor({ lit, warm, houses, lanterns }: Kept) {
  const wax = lit ? (warm > 0.9 ? 'Warm wax rises and sinks.' : 'The wax grows warm.') : 'The wax lies in hills.';
  const people = houses.length > 0 ? ` ${count(houses.length, 'tiny house stands', 'tiny houses stand')} on it, with lit windows.` : '';
  const answers = lanterns > 0 ? ` ${count(lanterns, 'lantern hangs', 'lanterns hang')} under the lid.` : '';
  return `A glow lamp, ${lit ? 'lit' : 'switched off'}. ${wax}${people}${answers}`;
}

export const deedsFor = ({ lit, houses, lanterns }: Kept) => [
  { name: 'activate', label: lit ? 'Switch it off' : 'Switch it on' },
  ...(lit ? [{ name: 'warm', label: 'Rest a hand on the glass' }] : []),
  ...(lit && houses.length > 0 && lanterns < MOST_LANTERNS ? [{ name: 'knock', label: 'Knock at a house' }] : []),
];

/** What is only said, for who does not see it. */
export function saidFor(event: LampEvent): string | undefined {
  switch (event.what) {
    case 'switched':
      return event.on ? 'It is lit.' : 'It is off, and fades.';
    case 'rises':
      return 'A ball of wax rises.';
    case 'home':
      return 'One has come down again.';
    case 'post':
      return 'A very small submarine brings the letters.';
    case 'answers':
      return `A house sends up a lantern, number ${event.count}.`;
  }
}
