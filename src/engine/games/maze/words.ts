import { foundIn, type Table } from './game';
import { inSquare, type Kind } from './garden';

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
  thin: 'No way in. Lean on the hedge where it is thin.',
  dusk: 'Dusk. Stand still, and you see further.',
  twins: 'Two hats, one finger. Lead both to the fountain.',
  forks: 'Many forks. Visit the cat, if you like company.',
  bare: 'Draw hedges: the longer the way, the better. Then tap the hat.',
};

/** Who went past everything. */
const STRAIGHT: Record<Exclude<Kind, 'bare'>, string> = {
  paths: 'Straight there. The gnome waves from behind a hedge.',
  thin: 'Straight through. There is a leaf on the hat.',
  dusk: 'There before dark, nearly.',
  twins: 'Two hats, four wet shoes.',
  forks: 'Not one wrong turn. The cat had saved you a place.',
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
    if (found === 0) return STRAIGHT[kind];
    return shoes === 5 && kind === 'paths'
      ? 'Two of the shoes at the gate are a pair.'
      : `${found} of ${finds.length} finds, and wet shoes.`;
  }
  if (kind !== 'bare' && inSquare(table, table.at) && (table.gate === undefined || table.sits)) return 'Here you are. Touch the fountain.';
  if (table.sits && n < 2) return 'One hat is there. Now lead the other.';
  if (kind === 'paths' && n === 0 && trail.length > 1 && trail.length < 12) return 'There is something in every dead end.';
  if (untouched && n < 2) return NEWS[kind];
}
