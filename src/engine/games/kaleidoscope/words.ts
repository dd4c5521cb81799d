import { counted } from '@/kit/numbers/counted';
import { GLASS, PHOTO } from './looks';
import { type Kept, LIGHTS, type TubeEvent } from './tube';

const THINGS = ['a pink bead', 'a blue bead', 'a feather', 'a key', 'a button', 'a leaf'];
export const nameOf = (kind: number) => (kind >= PHOTO ? 'a photograph' : THINGS[kind - GLASS]);

/** Whether something of the drawer lies among the glass. */
const isMixed = (bits: readonly number[]) => bits.some((kind, i) => i % 5 === 0 && kind >= GLASS);

export function lineFor(event: TubeEvent, { shown, bits }: Kept) {
  switch (event.what) {
    case 'turns':
    case 'dropped':
    case 'star':
    case 'pressed':
      return '';
    case 'drawer':
      return 'Drop something in.';
    case 'calm':
      return shown === 0 && isMixed(bits) ? 'Tap the glass to keep a star.' : undefined;
    case 'dark':
      return shown === 1 ? 'It stays in the window.' : undefined;
    case 'window':
      return 'A window. The mirrors moved.';
    case 'beetle':
      return shown === 2 ? 'Somebody has let herself in.' : undefined;
  }
}

export function heardFor(event: TubeEvent) {
  switch (event.what) {
    case 'round':
      return 'The tube has turned once. The star is another one.';
    case 'dropped':
      return event.kind >= PHOTO ? 'A photograph has broken into stars.' : `You dropped in ${nameOf(event.kind)}.`;
    case 'window':
      return 'All three lights of the window are full. The tube has other mirrors now.';
    case 'star':
      return 'The star is kept. Its colours fall on the wall.';
  }
}

const INKS = ['light blue', 'pink', 'yellow', 'white', 'blue', 'orange'];

/** What the star is like, by the colours that there are most of. */
export function labelFor({ bits, stars }: Kept) {
  const counts = INKS.map(() => 0);
  for (let i = 0; i < bits.length; i += 5) if (bits[i] < GLASS) counts[bits[i] % INKS.length]++;
  const most = INKS.map((ink, i) => ({ ink, n: counts[i] })).sort((a, b) => b.n - a.n);
  return `Kaleidoscope: a star of ${most[0].ink}, ${most[1].ink} and ${most[2].ink} glass. ${counted(stars.length, 'star')} of ${LIGHTS} in the window`;
}
