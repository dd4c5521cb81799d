import type { AppTag, CatalogEntry } from './types';

/** The parts in which the satisfying category shows itself, with guests from other categories. */
export const SATISFYING_GROUPS: readonly { key: string; title: string; ids: readonly string[] }[] = [
  {
    key: 'cleaning',
    title: 'Cleaning',
    ids: [
      'power-wash',
      'car-wash',
      'carpet-cleaning',
      'dish-washing',
      'window-cleaning',
      'dog-wash',
      'shoe-cleaning',
      'fish-tank-clean',
      'dust-off',
      'rust-polish',
      'mirror-defog',
      'vacuum',
      'sweeping',
      'wood-sanding',
      'pool-skimming',
      'ice-melt',
      'snow-shovel',
    ],
  },
  { key: 'cutting', title: 'Cutting', ids: ['soap-cutting', 'sand-cutting', 'fruit-slice', 'paper-shredder', 'glass-smash'] },
  {
    key: 'tidying',
    title: 'Tidying',
    ids: ['tidy-sort', 'bookshelf-sort', 'fridge-organize', 'laundry-folding', 'ironing', 'gift-wrapping'],
  },
  { key: 'garden', title: 'Garden', ids: ['lawn-mower', 'leaf-raking', 'hedge-trimming', 'zen-garden', 'zen-stones'] },
  { key: 'pop', title: 'Pop', ids: ['bubble-wrap', 'pop-it', 'balloon-pop', 'popcorn'] },
  { key: 'doodle', title: 'Doodle', ids: ['sketchbook', 'etch-sketch', 'magna-doodle', 'chalkboard', 'crayon-box', 'sand-writing'] },
];

export const DURATION_LABEL: Readonly<Record<CatalogEntry['duration'], string>> = { '1m': '1 min', '5m': '5 min', '15m+': '15+ min' };

export const hasTag = (app: CatalogEntry, tag: AppTag) => app.tags.includes(tag);

/** The list in rows of n; the last may be shorter. */
export const chunk = <Item>(list: readonly Item[], n: number) =>
  Array.from({ length: Math.ceil(list.length / n) }, (_, row) => list.slice(row * n, row * n + n));
