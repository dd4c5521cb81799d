import type { Own, Size, Table } from './game';
import { BLIND, DARK, LOADS, WAITS } from './scenes';

const WORDS: Record<Size, { name: string; about: string }> = {
  three: { name: 'Three by three', about: 'Eight pieces. A cup of tea long.' },
  four: { name: 'Four by four', about: 'Fifteen pieces, and the fewest pushes are kept.' },
  five: { name: 'Five by five', about: 'Twenty-four pieces, for a long evening.' },
};

export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Pictures',
  title: 'Another picture',
  words: WORDS,
  fresh: 'A new one',
  left: ({ order }: Table) => `Go on, ${order.filter((home, cell) => home !== cell).length} to go`,
};

export const INK = { light: '#F2FBF6', dark: '#CFE3DA' };

/** One line in the place of tools. */
export function wordsFor({ scene }: Table, done: boolean, untouched: boolean, n: number, kind: Size, isNew: boolean, hasCard: boolean) {
  if (done) return isNew ? LOADS[scene] : 'Three rounds, and on time.';
  if (!untouched) return;
  if (kind === 'three' && n === 0) return 'Push a piece towards the gap.';
  if (DARK.includes(scene)) return 'Dark tonight. The beam passes neighbours one after the other.';
  if (BLIND.includes(scene) && hasCard) return 'The rails show the way. Tap the card for a look.';
  if (WAITS.includes(scene) && n < 3) return 'This driver waits until the rails meet.';
}

/** What a picture has sent stays on the train. */
export const loaded = ({ loads }: Own, scene: number): Own => ({ loads: loads.includes(scene) ? loads : [...loads, scene] });
