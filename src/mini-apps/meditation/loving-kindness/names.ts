import { usePersistentState } from '@/kit';
import { fill } from '../guided/fill';
import { DEFAULT_NAMES, type Person } from './script';

/** As they were typed. */
export type KindnessNames = Record<Person, string>;

export const LONGEST_NAME = 40;

export const useNames = () => usePersistentState<KindnessNames>('loving-kindness:names', { loved: '', neutral: '', difficult: '' });

/** Puts the names into a title or a line of the script. */
export const withNames = (text: string, { loved, neutral, difficult }: KindnessNames) =>
  fill(text, {
    loved: loved.trim() || DEFAULT_NAMES.loved,
    neutral: neutral.trim() || DEFAULT_NAMES.neutral,
    difficult: difficult.trim() || DEFAULT_NAMES.difficult,
  });

export const NAME_SUGGESTIONS: Readonly<Record<Person, readonly string[]>> = {
  loved: ['My partner', 'My mum', 'My best friend', 'My dog'],
  neutral: ['A neighbour', 'The barista', 'A colleague', 'The bus driver'],
  difficult: ['A coworker', 'An ex', 'A relative', 'A stranger online'],
};

/** As it reads inside a sentence. */
export const asName = (suggestion: string) => suggestion.charAt(0).toLowerCase() + suggestion.slice(1);
