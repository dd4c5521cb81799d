import type { Board, Kind } from './board';

const WORDS: Record<Kind, { name: string; about: string }> = {
  thirsty: { name: 'The thirsty', about: 'A tap, some copper, and everybody who waits.' },
  green: { name: 'Verdigris', about: 'Old pipes. Some have to be worked free first.' },
  steam: { name: 'Hot and cold', about: 'Two taps. The duck is particular.' },
  boat: { name: 'The paper boat', about: 'It has slipped in, and has to come out.' },
  many: { name: 'A whole wall', about: 'The largest one, and somebody is in it.' },
  air: { name: 'No water today', about: 'Only air comes. It is good for something too.' },
};

/** What the other walls are like. */
export const KINDS = {
  icon: 'pipe',
  label: 'Walls',
  title: 'New wall',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = { light: '#071A24', dark: '#DCEBF2' };

/** What is new here, before it is touched. */
const NEWS: Record<Kind, string> = {
  thirsty: 'Turn pipes until nothing drips.',
  green: 'Green ones are stuck: hold one, and work it to and fro.',
  steam: 'Two taps, and the waters must not meet. Who likes it hot?',
  boat: 'The boat is in the pipes. Lead it to the duck.',
  many: 'The frog is in the pipes. Bring him back to his bucket.',
  air: 'The water is off. Close every end that hisses.',
};

const QUIET: Record<Kind, string> = {
  thirsty: 'Do you hear that? Neither do I.',
  green: 'Quiet. And your hands smell of pennies.',
  steam: 'The duck is in hot water, and pleased.',
  boat: 'The boat has arrived. The duck claims to have steered.',
  many: 'The frog is back. He would like to go again.',
  air: 'Tap the ends. The long pipes are the deep ones.',
};

/** One line in the place of tools. */
export function wordsFor({ kind }: Board, done: boolean, moves: number, n: number, dry: boolean) {
  if (done) return QUIET[kind];
  if (kind === 'thirsty' && n === 0 && moves === 1) return 'Turn them until nothing drips.';
  if (moves) return;
  if (n < 2 && !(dry && kind === 'thirsty' && n)) return NEWS[kind];
  if (dry) return 'The gutter has dried up. Spill some, and the boat floats.';
}
