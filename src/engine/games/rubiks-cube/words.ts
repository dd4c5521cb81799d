import type { Kind, Table } from './game';

const WORDS: Record<Kind, { name: string; about: string }> = {
  three: { name: 'Three by three', about: 'One turn from whole. The next is two, and so on.' },
  two: { name: 'Two by two', about: 'Only corners. Fits into a short wait.' },
  four: { name: 'Four by four', about: 'Large, and it keeps two layers for two fingers.' },
};

export const KINDS = {
  icon: 'cube-outline',
  label: 'Cubes',
  title: 'Cubes',
  words: WORDS,
  fresh: 'Start again',
  left: ({ trail }: Table) => (trail.length > 20 ? 'Continue, a long way from whole' : 'Continue'),
};

export const INK = { light: '#1F3350', dark: '#D8E4F5' };

const NEWS = [
  undefined,
  'Two turns now. Lost? Rest two fingers on it, and it feels its way back.',
  'A large one, and two layers are off. Two fingers turn both.',
  'A ladybird lives on yellow. She waits where the next yellow belongs.',
  'Four turns hide well. Push beside the cube to look round it.',
  'Five are far, so take turns: one by you, one by the cube.',
  'Six. Bring it one nearer, and the cube joins in.',
];

const ENDS = [
  'Whole, and now it is round. That happens.',
  'Two turns. Nobody taught you that.',
  'Large cubes make the same ball.',
  'She has flown home. It was not that far.',
  'Four turns. It used to be one.',
  'Three turns were yours. It will say it was four.',
  'Whole. Most people peel the colours off.',
  'Seven, and no one explained a thing.',
];

/** One line in the place of tools. */
export function wordsFor(kind: Kind, n: number, done: boolean, untouched: boolean, away: number) {
  if (done)
    return kind === 'three'
      ? (ENDS[n] ?? `It had been ${away} turns from whole.`)
      : `Whole again, from ${away} ${away === 1 ? 'turn' : 'turns'} away.`;
  if (!untouched) return;
  if (kind === 'three') return NEWS[n];
  if (kind === 'four' && n === 0) return NEWS[2];
}
