/*
 * Pins down which mini-apps are suggested, in which order and for which reason, and checks that
 * the word lists and the rules fit together.
 */
import { APP_BY_ID } from '@/catalog';
import type { MoodLevel } from '@/kit/memory/journal';
import { suggest } from './suggest';
import { EMOTIONS, LEVEL_RULES, WORD_RULES } from './words';

const all = () => true;
const idsFor = (level: MoodLevel, words: string[], exists: (id: string) => boolean = all) =>
  suggest(level, words, exists)
    .map(({ id }) => id)
    .join(', ');

// In the fifth row 'anxious' comes second, yet box-breathing leads: 6 for the word and 3 for level
// 2 make 9, against 6 * 1.4 = 8.4 for zen-garden.
test.each([
  { level: 3, words: [], ids: 'mindful-minute, zen-garden, cloud-watching' },
  { level: 2, words: ['anxious'], ids: 'box-breathing, grounding-54321, worry-burn' },
  { level: 4, words: ['calm'], ids: 'meditation-timer, daily-journal, cloud-watching' },
  { level: 3, words: ['calm', 'bored'], ids: 'zen-garden, daily-journal, meditation-timer' },
  { level: 2, words: ['bored', 'anxious'], ids: 'box-breathing, zen-garden, kaleidoscope' },
  { level: 5, words: ['unheard-of'], ids: 'gratitude-jar, fireworks, drum-circle' },
] as const)('level $level with $words leads to $ids', ({ level, words, ids }) => expect(idsFor(level, [...words])).toBe(ids));

test('what is missing makes room for the next, and reasons come from the first word', () => {
  expect(idsFor(2, ['anxious'], (id) => id !== 'box-breathing')).toBe('grounding-54321, worry-burn, physiological-sigh');
  expect(suggest(2, ['anxious'], all).map(({ reason }) => reason)).toEqual(Array(3).fill('Slows the breath and settles a busy mind'));
});

test('every word leads somewhere, once, and every way leads to a mini-app', () => {
  const words = Object.values(EMOTIONS).flat();
  // Five moods have twelve words each; a word under two moods would make the set smaller than 60.
  expect(new Set(words).size).toBe(60);
  // Sorted, both lists must match entry for entry, so a word that is missing, misspelt or in two
  // rules fails.
  expect(WORD_RULES.flatMap((rule) => rule.words).sort()).toEqual([...words].sort());
  const ids = [...WORD_RULES, ...Object.values(LEVEL_RULES)].flatMap(({ apps }) => apps);
  expect(ids.filter((id) => !APP_BY_ID[id])).toEqual([]);
});
