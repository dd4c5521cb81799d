import { isFull, isStuck, type Own, type Table } from './game';
import { PARTS, type Trick, trickOf } from './world';

export const INK = { light: '#FFFFFF', dark: '#D3DCEF' };

/** What the machine can do by now, for so many parts that run. */
const SO_FAR = [
  '',
  'A wheel turns. For nothing, so far.',
  'A wheel and a belt. They lead nowhere, so far.',
  'Two wheels turn, and nobody knows what for.',
  'It can ring now. Nobody asked it to.',
  'It rings and waves an arm. At whom?',
  'Something in there is getting warm.',
  'There is toast. What is missing is a knife.',
];

/** What one says of the next machines. */
const MADE: Record<Trick, string> = {
  stands: 'It stands. One gets used to being lucky.',
  falls: 'Butter side down. It always knows. Tap to eat it all the same.',
  nut: 'It has buttered a nut. Tap it, if you have good teeth.',
  bitten: 'Somebody up there was quicker. The rest is yours.',
  dry: 'It has changed its mind about the butter. Tap for a dry bite.',
};

/** One line in the place of tools. */
export function wordsFor(table: Table, n: number, done: boolean, { parts, slices }: Own, lifted: boolean) {
  if (done) {
    if (parts < PARTS) return SO_FAR[parts];
    return slices ? MADE[trickOf({ slices })] : 'So that is what it is for. Tap the toast for a bite.';
  }
  if (isStuck(table)) return 'Nothing fits any more.';
  if (n > 1) return;
  const full = table.stacks.some((_, bolt) => isFull(table, bolt));
  if (n === 0 && full && !table.tight.includes(true)) return 'All one colour: now circle on it with your thumb.';
  const fresh = !table.tight.includes(true) && table.stacks.every(({ length }) => length === 0 || length === table.room);
  if (n === 1) return fresh ? 'Under the rust there are colours. Lift the uppermost to see the next.' : undefined;
  if (lifted) return 'And onto its own colour, or a bare bolt.';
  return fresh ? 'Flick a nut up.' : undefined;
}
