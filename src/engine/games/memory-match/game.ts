import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';

/** What differs: wings, buttons, one tooth of a key, or only what a blank card sounds like. */
export type Kind = 'butterflies' | 'buttons' | 'keys' | 'sounds';
export type Start = { kind: Kind; cards: readonly number[] };
export type Table = Start & { open: readonly number[]; pairs: readonly (readonly number[])[]; turns: number };

const KINDS: readonly Kind[] = ['butterflies', 'buttons', 'keys', 'sounds'];
const PAIRS: Record<Kind, number> = { butterflies: 6, buttons: 8, keys: 8, sounds: 6 };

/** Of the sounds: what it does, and its file. */
export const VOICES = [
  ['purrs', 'cat-purrs'],
  ['drips', 'drip'],
  ['squeaks', 'mouse-squeak'],
  ['quacks', 'ice-quack-0'],
  ['rings', 'china-bell-0'],
  ['sighs', 'dog-sigh-0'],
] as const;

export const nameOf = ({ kind, cards }: Start, n: number) =>
  kind === 'sounds'
    ? `It ${VOICES[cards[n]][0]}.`
    : `${{ butterflies: 'Butterfly', buttons: 'Button', keys: 'Key' }[kind]} ${cards[n] + 1}`;

export const MEMORY: PuzzleRules<Kind, Start, number, Table> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  make(kind, n) {
    const chance = rng(hashSeed(`${kind} ${n}`));
    const all = Array.from({ length: kind === 'sounds' ? VOICES.length : 10 }, (_, motif) => motif);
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
  tell: (before, card, { pairs }) => `${nameOf(before, card)}${pairs.length > before.pairs.length ? ' Twins: they flutter off.' : ''}`,
  fresh: 'New cards.',
};
