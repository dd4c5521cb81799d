/*
 * Names the kinds of tiles by their number, so the order of the list must match the numbering that
 * starts the seasons at SPRING.
 */
import { SPRING } from './sheet';

const COUNTED = (one: string, many: string) => Array.from({ length: 9 }, (_, n) => (n ? `${n + 1} ${many}` : `1 ${one}`));

/** The faces, as one would call them across a table. */
export const NAMES: readonly string[] = [
  ...COUNTED('dot', 'dots'),
  ...COUNTED('bamboo', 'bamboos'),
  ...COUNTED('character', 'characters'),
  'East wind',
  'South wind',
  'West wind',
  'North wind',
  'red dragon',
  'green dragon',
  'white dragon',
  'cherry blossom',
  'sun',
  'maple leaf',
  'snowflake',
];

/**
 * Five for four pairs: the index is how many are gone, from 0.
 */
export const SEASONS = ['spring', 'summer', 'autumn', 'winter', 'snow'] as const;
export const isSeason = (kind: number) => kind >= SPRING;
