import { counted } from '@/kit/numbers/counted';
import { type EveningEvent, type Kept, KINDS } from './evening';

export function beginning({ evening, caught, jar }: Kept) {
  if (jar === 'closed') return evening === 0 ? 'Lift the lid when you like.' : undefined;
  if (jar === 'empty' || caught.some(Boolean)) return undefined;
  if (evening === 0) return 'Blink as they do: tap, or hold.';
  if (evening === 1) return 'One is too tired to fly. Lend it a finger.';
  if (evening === 2) return 'One of them is shy. It likes it dark.';
  if (evening === 3) return 'One does not talk. It wants to be chased.';
}

export function lineFor({ what }: EveningEvent, { evening }: Kept) {
  if (what === 'teases') return 'The last one does not talk. Try to touch it.';
  if (what === 'dodge' && evening === 0) return 'They come to the light, not to the hand.';
  if (what === 'hide') return 'The last one is shy. Leave the lantern dark.';
  if (what === 'slip') return 'Slowly. It has only six feet to hold on.';
  if (what === 'dizzy') return 'Moths, all of them.';
  if (what === 'unknown' && evening === 0) return 'They don’t know that signal. Watch how this one blinks.';
  if (what === 'echo') return 'Somebody in the bush has an opinion.';
  if (what === 'lid' && evening === 0) return 'Lift the lid when you like.';
}

export const ending = ({ evening, friends }: Kept) =>
  `${counted(friends, 'light')} in the trees now.${evening === 0 ? ' Blink at them.' : ''}`;

/** How a firefly blinks, in words. */
export const blinking = (kind: number) => [...KINDS[kind]].map((sign) => (sign === '-' ? 'long' : 'short')).join(', ');

export function labelFor({ caught, jar, friends, warm }: Kept) {
  if (jar === 'closed') return 'A closed jar that beats like a heart';
  if (jar === 'empty') return `An empty jar, and ${counted(friends, 'light')} in the trees`;
  const inside = caught.filter(Boolean).length;
  return inside
    ? `An open jar with ${counted(inside, 'firefly', 'fireflies')}`
    : `An open jar and a ${warm ? 'warm' : 'cold'} lantern, fireflies about`;
}

export function heard({ what, kind }: EveningEvent) {
  switch (what) {
    case 'heard':
      return `It answers: ${blinking(kind)}`;
    case 'climb':
      return 'It climbs onto your finger';
    case 'enter':
      return 'One is in the jar';
    case 'chorus':
      return 'They all blink it back';
    case 'lid':
      return 'All are in. The lid closes';
    case 'lift':
      return 'They rise into the trees';
  }
}
