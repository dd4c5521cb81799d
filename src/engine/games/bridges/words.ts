import type { Kind } from './board';
import type { Table } from './game';
import { isFull, planksAt } from './hint';

const WORDS: Record<Kind, { name: string; about: string }> = {
  first: { name: 'Quiet water', about: 'A few isles. Counting is enough.' },
  adrift: { name: 'A loose isle', about: 'One has to be pulled home first.' },
  storm: { name: 'After the storm', about: 'Too many planks. Take away what does not add up.' },
  channel: { name: 'Deep water', about: 'Too wide to be crossed from one side.' },
  many: { name: 'Many isles', about: 'Nobody must be cut off, so look at the whole.' },
  nought: { name: 'An isle with a 0', about: 'It wants no bridge. It still gets post.' },
};

/** What the other pools are like. */
export const KINDS = {
  icon: 'bridge',
  label: 'Pools',
  title: 'New pool',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = { light: '#12343A', dark: '#DCEFF0' };

/** What is new here, before it is touched. */
const NEWS: Record<Kind, string> = {
  first: 'Draw from isle to isle. The numbers count planks.',
  adrift: 'Pull the loose isle to its ring of buoys.',
  storm: 'Too many planks. Stroke along a bridge to take one away.',
  channel: 'Deep water: lay planks from both sides, and they meet.',
  many: 'In the end every isle can be reached from every other.',
  nought: 'The 0 wants no bridge. Leave it out.',
};

const DELIVERED: Record<Kind, string> = {
  first: 'The post is out. Tap an isle to read its letter.',
  adrift: 'Delivered. Even to the one that tried to leave.',
  storm: 'Delivered, with three planks to spare.',
  channel: 'Delivered. The postwoman did not look down.',
  many: 'All delivered. The ducks had right of way.',
  nought: 'Delivered, even without a bridge.',
};

/** One line in the place of tools. */
export function wordsFor(table: Table, done: boolean, moves: number, n: number, letter?: string) {
  if (letter) return letter;
  if (done) return DELIVERED[table.kind];
  if (table.kind === 'first' && n === 0 && moves === 1) return 'A number says how many planks its isle wants.';
  if (moves === 0 && n < 2) return NEWS[table.kind];
  if (table.kind === 'first' && n < 2 && table.isles.some(([, , wants], isle) => planksAt(table, isle) > wants))
    return 'Too many. Keep stroking along it, and they go.';
  if (isFull(table) && table.moored) return 'All lit, but some isles are cut off from the others.';
}

export const WAITS = 'There is post for the 0, too. Pull the isle to the postwoman.';

export const SEALED = 'This one is for you. It stays sealed until tomorrow.';
