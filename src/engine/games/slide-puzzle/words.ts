import { givesAway, type Own, type Size, type Table } from './game';
import { BLIND, DARK, GOODS, LOADS, TAKES, WAITS } from './scenes';

const WORDS: Record<Size, { name: string; about: string }> = {
  three: { name: 'Three by three', about: 'Eight pieces. About as long as a cup of tea.' },
  four: { name: 'Four by four', about: 'Fifteen pieces, and the fewest pushes are kept.' },
  five: { name: 'Five by five', about: 'Twenty-four pieces, for a long evening.' },
};

export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Pictures',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#F2FBF6', dark: '#CFE3DA' };

/** One line in the place of tools. */
export function wordsFor({ scene }: Table, done: boolean, untouched: boolean, n: number, kind: Size, news: string, hasCard: boolean) {
  if (done) return news;
  if (!untouched) return;
  if (kind === 'three' && n === 0) return 'Push a piece towards the gap.';
  if (DARK.includes(scene)) return 'Dark tonight. Pieces that light up one after the other belong side by side.';
  if (BLIND.includes(scene) && hasCard) return 'The rails show the way. Tap the card for a look.';
  if (WAITS.includes(scene) && n < 3) return 'This driver waits until the rails meet.';
}

export const ON_TIME = 'Three rounds, and on time.';

/** What a picture that is whole sends along, or takes. */
export function newsOf(own: Own, scene: number) {
  const { loads } = own;
  if (givesAway(own)) return `${TAKES[scene]} the ${GOODS[loads[loads.length - 1]]}.`;
  return loads.includes(scene) ? ON_TIME : LOADS[scene];
}
