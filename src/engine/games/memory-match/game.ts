import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';

/** What differs: wings, buttons, one tooth of a key, what a blank card sounds like, or how it trembles. */
export type Kind = 'butterflies' | 'buttons' | 'keys' | 'sounds' | 'tremors';
export type Start = { kind: Kind; cards: readonly number[] };
export type Table = Start & { open: readonly number[]; pairs: readonly (readonly number[])[]; turns: number };

const KINDS: readonly Kind[] = ['butterflies', 'buttons', 'keys', 'sounds', 'tremors'];
const PAIRS: Record<Kind, number> = { butterflies: 6, buttons: 8, keys: 10, sounds: 6, tremors: 6 };

/** Of the sounds: what it does, and its file. */
export const VOICES = [
  ['It purrs.', 'cat-purrs'],
  ['It drips.', 'drip'],
  ['It squeaks.', 'mouse-squeak'],
  ['It quacks.', 'ice-quack-0'],
  ['It rings.', 'china-bell-0'],
  ['It sighs.', 'dog-sigh-0'],
  ['It is a door.', 'memory-door'],
  ['It whistles.', 'toy-whistle'],
  ['It hoots.', 'memory-owl'],
  ['It is a clock.', 'memory-clock'],
] as const;

/** How a card trembles: long, and short. */
export const RHYTHMS = ['.', '-', '..', '--', '.-', '-.', '-..', '..-', '...', '.-.'] as const;

const LOOKS: Record<'butterflies' | 'buttons', readonly string[]> = {
  butterflies: [
    'Orange butterfly with diamonds',
    'Amber butterfly with dots',
    'Pink butterfly with spots',
    'Green butterfly with leaves',
    'Violet butterfly with stripes',
    'Orange butterfly with spots',
    'Amber butterfly with leaves',
    'Pink butterfly with stripes',
    'Green butterfly with diamonds',
    'Violet butterfly with dots',
  ],
  buttons: [
    'Amber button, two holes, round',
    'Pink button, four holes, round',
    'Green button, three holes, wavy',
    'Violet button, four holes, wavy',
    'Orange button, one hole, wavy',
    'Amber button, two holes, wavy',
    'Pink button, one hole, round',
    'Green button, four holes, wavy',
    'Violet button, three holes, round',
    'Orange button, two holes, wavy',
  ],
};

/** How long the three teeth of each key are: 0 is short, 2 is long. Some differ in one tooth only. */
export const TEETH = ['012', '212', '010', '202', '110', '021', '121', '220', '001', '102'] as const;

const inWords = (signs: string, words: Record<string, string>) => {
  const all = [...signs].map((sign) => words[sign]).join(', ');
  return `${all[0].toUpperCase()}${all.slice(1)}`;
};

export function nameOf({ kind, cards }: Start, n: number): string {
  const motif = cards[n];
  if (kind === 'sounds') return VOICES[motif][0];
  if (kind === 'tremors') return `${inWords(RHYTHMS[motif], { '.': 'short', '-': 'long' })}.`;
  if (kind === 'keys') return `Key with teeth ${inWords(TEETH[motif], { 0: 'short', 1: 'middling', 2: 'long' }).toLowerCase()}`;
  return LOOKS[kind][motif];
}

export const MEMORY: PuzzleRules<Kind, Start, number, Table> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  make(kind, n) {
    const chance = rng(hashSeed(`${kind} ${n}`));
    const all = Array.from({ length: 10 }, (_, motif) => motif);
    const motifs = shuffle(chance, all).slice(0, PAIRS[kind]);
    return { kind, cards: shuffle(chance, [...motifs, ...motifs]) };
  },
  begin({ kind, cards }) {
    const whole = KINDS.includes(kind) && cards.length === 2 * PAIRS[kind];
    const paired = whole && cards.every((one) => one >= 0 && one < 10 && cards.filter((other) => other === one).length === 2);
    return paired ? { kind, cards, open: [], pairs: [], turns: 0 } : undefined;
  },
  after(table, card) {
    const { cards, open, pairs, turns } = table;
    if (cards[card] === undefined || open.includes(card) || pairs.flat().includes(card)) return;
    if (open.length !== 1) return { ...table, open: [card] };
    const twins = cards[open[0]] === cards[card];
    return { ...table, turns: turns + 1, open: twins ? [] : [open[0], card], pairs: twins ? [...pairs, [open[0], card]] : pairs };
  },
  isDone: ({ cards, pairs }) => pairs.length * 2 === cards.length,
  tell: (before, card, { pairs }) =>
    `${nameOf(before, card).replace(/\.$/, '')}.${pairs.length > before.pairs.length ? ' Twins: they flutter off.' : ''}`,
  fresh: 'New cards.',
};
