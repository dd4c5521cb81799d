import type { Kind, Table } from './rules';

const WORDS: Record<Kind, { name: string; about: string }> = {
  few: { name: 'A few marbles', about: 'Hop until one is left.' },
  gate: { name: 'With a gate', about: 'One is missing, and has to come in again.' },
  disc: { name: 'With a turning middle', about: 'For new neighbours.' },
  back: { name: 'Backwards', about: 'Call twelve marbles home.' },
  tea: { name: 'With tea', about: 'The last hollow isn’t on the board.' },
  cross: { name: 'The old cross', about: 'All thirty-two. The fewest left are kept.' },
};

export const BOARDS = {
  icon: 'dots-circle',
  label: 'Boards',
  title: 'New board',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = { light: '#F0FBF8', dark: '#CDE4DF' };

/** What is new on a board, before it is touched. */
const NEWS: Record<Kind, string | undefined> = {
  few: undefined,
  gate: 'One is missing. Flick a marble up the groove, into the brass gate.',
  disc: 'Push the wood in the middle, and it turns.',
  back: 'Hop over an empty hollow, and a marble comes home to it.',
  tea: 'Leave the last one next to the tea. Then flick it in.',
  cross: undefined,
};

const ENDED: Record<Kind, string> = {
  few: 'They had only just settled down.',
  gate: 'The gate saw nothing.',
  disc: 'Now nobody knows who lived next door.',
  back: 'All home. They will want to go out again.',
  tea: 'One lump. It won’t dissolve.',
  cross: 'One of thirty-two. The neighbours have heard it, too.',
};

/** One line in the place of tools: what is new, a dead end, or one dry remark. */
export function wordsFor({ kind, on }: Table, done: boolean, untouched: boolean, n: number, lost: boolean, stuck: boolean) {
  if (done) return ENDED[kind];
  if (stuck && kind === 'cross') return `${on.length} left. The fewest are kept.`;
  if (lost) return kind === 'back' ? 'One can’t come home from here.' : 'From here, more than one will be left.';
  return untouched && n < 2 ? NEWS[kind] : undefined;
}
