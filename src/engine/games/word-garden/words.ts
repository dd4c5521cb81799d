import { counted } from '@/kit/numbers/counted';
import { isReady, type Kept, type Rule } from './garden';

export const INK = { light: '#F8FCF2', dark: '#DCE8D2' };

const NEW: Record<Rule, string | undefined> = {
  plain: undefined,
  bud: 'It is still a bud. Draw its petals open, slowly.',
  rain: 'Two petals are heavy with rain. Spell across them.',
  storm: 'A wet bud. Draw its petals open, slowly.',
  fading: 'It is fading. Pull off a petal: the rest must be a word.',
  carrot: undefined,
};
export const HOLDS: Partial<Record<Rule, string>> = {
  fading: 'That one holds on: without it there is no word.',
  carrot: 'It won’t come. Pull again, the others help.',
};
export const GUIDED = 'The bee slept in your last flower. A long word begins where she sits.';

/** What the hand does now, as long as that is not plain to see. */
export function lineFor(kept: Kept, more: boolean) {
  const { rule, words, shut, wet, round, letters } = kept;
  if (isReady(kept))
    return round < 2 || !more || rule === 'carrot' || rule === 'fading' ? 'Pull at its heart, and it goes into the bed.' : undefined;
  if (rule === 'fading') return words.length === 1 ? NEW.fading : undefined;
  if (shut.length) return NEW[rule];
  if (wet.length && (rule === 'storm' || words.length === 0 || words.length >= 5))
    return 'Some petals are heavy with rain. Spell across them.';
  if (round === 0 && words.length === 0) return 'Draw from petal to petal, and spell a word.';
  if (round === 0 && words.length === 3 && !words.some((word) => word.length === letters.length)) return 'One word has all five letters.';
}

const quoted = (word: string) => `“${word}”`;
const leading = (word: string) => quoted(word[0].toUpperCase() + word.slice(1));

/** One dry line about what stands in the bed now. */
export function afterwards({ rule, words, round }: Kept) {
  const longest = [...words].sort((a, b) => b.length - a.length)[0];
  if (rule === 'carrot') return `A carrot, ${longest.length} letters long.`;
  if (rule === 'fading') return `${words.map((word, n) => (n ? quoted(word) : leading(word))).join(', ')}. Less and less.`;
  const others = round === 1 ? ' Hold a finger on the other flower to read it.' : '';
  return `${leading(longest)} and ${counted(words.length - 1, 'other petal')}.${others}`;
}

/** Of a flower that fades: which petal can go, and what the others make. */
export const without = (letter: string, word: string) => `Without its ${letter.toUpperCase()} it says ${quoted(word)}.`;

const NUMBERS = ['', '', '', 'three', 'four', 'five'];

/** A hint lends letters: they are golden already. */
export const lends = (word: string, many: number) =>
  many >= word.length - 1
    ? `It is ${quoted(word)}.`
    : many === 1
      ? `A word with ${NUMBERS[word.length]} letters begins with ${word[0].toUpperCase()}.`
      : `It goes on: ${word.slice(0, many).toUpperCase()}.`;
