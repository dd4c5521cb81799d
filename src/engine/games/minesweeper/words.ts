import type { Garden } from './game';
import type { Kind } from './ground';
import { pictureOf } from './pictures';

const WORDS: Record<Kind, { name: string; about: string }> = {
  ten: { name: 'Ten bees', about: 'One number at a time is enough.' },
  pairs: { name: 'Fourteen, two and two', about: 'Each bee has one other at her side, no more.' },
  crosses: { name: 'Eighteen bees', about: 'A number with arrows counts two squares each way, none slanting.' },
  picture: { name: 'Twelve in a picture', about: 'The bees lie in a picture. What is it?' },
};

/** What the other gardens are like. */
export const KINDS = {
  icon: 'flower-outline',
  label: 'Gardens',
  words: WORDS,
  fresh: 'New',
};

/** Words in the place of tools: for somebody new, and for the first touch of a garden with a rule of its own. */
export function wordsFor({ kind, bees, flags }: Garden, gardens: number, moves: number) {
  const newcomer = gardens === 0;
  if (!bees.length) return kind === 'ten' ? (newcomer ? 'Stroke the grass aside, anywhere.' : undefined) : WORDS[kind].about;
  // Whoever meets a rule for the first time keeps it in sight for two touches more.
  if (kind !== 'ten' && gardens < 4 && moves < 3) return WORDS[kind].about;
  if (!newcomer || flags.includes(true)) return;
  if (moves === 1) return 'A number says how many bees sleep around it.';
  if (moves === 2) return 'Sure of a bee? Hold your finger there for a flag.';
}

const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'];

/** One dry line about the night. */
export function endOf({ kind, bees }: Garden, woken: number) {
  const picture = kind === 'picture' && pictureOf(bees);
  if (picture) return woken ? `They slept in ${picture}, more or less.` : `They slept in ${picture}.`;
  if (woken === 0) return 'All slept through. A full jar.';
  const who = `${NUMBERS[woken] ?? 'Many'} ${woken > 1 ? 'were' : 'was'} up early.`;
  return `${who} A little less honey.`;
}
