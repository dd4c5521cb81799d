import type { Size, Table, Twist } from './game';

const WORDS: Record<Size, { name: string; about: string }> = {
  twelve: { name: 'Twelve pieces', about: 'For a short break.' },
  twentyFour: { name: 'Twenty-four', about: 'The frame, and then what is in it.' },
  fortyEight: { name: 'Forty-eight', about: 'For a rainy afternoon. The sky comes last.' },
  ninetySix: { name: 'Ninety-six', about: 'They come out of the box by and by, edges first.' },
};

export const KINDS = {
  icon: 'puzzle-outline',
  label: 'Pictures',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#3B2414', dark: '#EADBC4' };

const TWIST: Record<Twist, string> = {
  open: 'Edges first.',
  faces: 'Tap a piece that lies face down.',
  turned: 'Tap a piece to turn it.',
};

export type Guest = 'away' | 'sits' | 'left';

/** One line in the place of tools. */
export function wordsFor({ scene, twist }: Table, done: boolean, untouched: boolean, guest: Guest) {
  const name = scene.replace('-', ' ');
  if (done) return guest === 'away' ? `${name[0].toUpperCase()}${name.slice(1)}. Whole.` : 'Whole. She never doubted it.';
  if (guest === 'sits') return 'She lies on a piece. Scratch her behind the ear.';
  if (untouched) return TWIST[twist];
}
