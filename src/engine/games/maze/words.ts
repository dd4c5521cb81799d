import { foundIn, type Table } from './game';
import type { Kind } from './garden';

const WORDS: Record<Kind, { name: string; about: string }> = {
  paths: { name: 'Long paths', about: 'Few forks. A walk, more than a riddle.' },
  thin: { name: 'No way in', about: 'But hedges are thinner than they look.' },
  dusk: { name: 'Dusk', about: 'Whoever stands still sees furthest.' },
  twins: { name: 'Two hats', about: 'The other one does it all the other way round.' },
  forks: { name: 'Many forks', about: 'Short ways, and a great many of them.' },
  bare: { name: 'A bare tray', about: 'You plant, the hat walks.' },
};

/** What the other gardens are like. */
export const KINDS = {
  icon: 'pine-tree',
  label: 'Gardens',
  title: 'New garden',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = { light: '#2E2A16', dark: '#F0EAD2' };

/** What is new here, before it is touched. */
const NEWS: Record<Kind, string> = {
  paths: 'Lead the hat to the fountain.',
  thin: 'No way in. Lean on the hedge where you can see through it.',
  dusk: 'Dusk. Stand still, and you see further.',
  twins: 'Two hats, one finger. Lead both to the fountain.',
  forks: 'Many forks. Visit the cat, if you like company.',
  bare: 'Draw hedges, the longer the way, the better. Then tap the hat.',
};

/** One line in the place of tools. */
export function wordsFor(table: Table, done: boolean, untouched: boolean, n: number, shoes: number) {
  const { kind, finds, trail } = table;
  if (done) {
    const steps = trail.length - 1;
    if (kind === 'bare')
      return steps < 12 ? `${steps} steps. It barely noticed your hedges.` : `${steps} steps. The hat says that it was worth it.`;
    const found = foundIn(table);
    if (found === finds.length) return `All ${found} finds. The cat denies everything.`;
    if (found === 0) return 'Straight there. The gnome waves from behind a hedge.';
    return shoes === 5 && kind === 'paths'
      ? 'Two of the shoes at the gate are a pair.'
      : `${found} of ${finds.length} finds, and wet shoes.`;
  }
  if (kind === 'paths' && n === 0 && trail.length > 1 && trail.length < 12) return 'There is something in every dead end.';
  if (untouched && n < 2) return NEWS[kind];
}
