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
const MANY = ['pink beads', 'blue beads', 'feathers', 'keys', 'buttons', 'leaves'];

/** What the star is like, by the colours and things that there are most of. */
export function labelFor({ bits, shown }: Kept) {
  const counts = [...INKS, ...MANY].map((name, i) => ({ name, glass: i < INKS.length, n: 0 }));
  for (let i = 0; i < bits.length; i += 5) {
    if (bits[i] < GLASS) counts[bits[i] % INKS.length].n++;
    else if (bits[i] < PHOTO) counts[INKS.length + bits[i] - GLASS].n++;
  }
  const most = counts.sort((a, b) => b.n - a.n).slice(0, 3);
  const onlyGlass = most.every(({ glass }) => glass);
  const [first, second, third] = most.map(({ name, glass }) => (glass && !onlyGlass ? `${name} glass` : name));
  const inWindow = shown && ((shown - 1) % LIGHTS) + 1;
  return `Kaleidoscope: a star of ${first}, ${second} and ${third}${onlyGlass ? ' glass' : ''}. ${counted(inWindow, 'star')} of ${LIGHTS} in the window`;
}
