/*
 * Checks how the rails choose and order their mini-apps, and how the week's note is worded. The
 * rail tests run against the real catalog and vary the hour and what is known about the person,
 * from a stranger with no plays to somebody whose mood rose after playing. The tables sit on both
 * sides of the limits, such as 3 and 4 o'clock or a lift of 0.24 and 0.25.
 */
import { APP_BY_ID, BROWSE } from '@/catalog';
import { contextRail, recentApps, weekWords } from './rails';

const ids = (apps: readonly { id: string }[]) => apps.map(({ id }) => id);

test('recent mini-apps come first, then the favourites that are not among them', () => {
  const recents = ids(BROWSE.slice(0, 10));
  // The unknown id is dropped and recents[2] is a duplicate. recents[9] lies beyond the eight
  // recents that are kept, so it comes in as a favourite.
  const favorites = ['gone-from-the-catalog', recents[2], recents[9], BROWSE[20].id];
  expect(ids(recentApps(recents, favorites))).toEqual([...recents.slice(0, 8), recents[9], BROWSE[20].id]);
});

const played = (...names: string[]) => Object.fromEntries(names.map((id) => [id, { count: 1, totalMs: 1, lastAt: 1 }]));
const lifted = { id: 'm', at: 0, mood: 5, emotions: [], source: 'slime', afterPlay: true, before: 2 };
const stranger = { moods: [], plays: {}, goals: [], prefs: {} };
/**
 * Three played mini-apps are the least for which contextRail looks for new ones.
 */
const regular = { ...stranger, plays: played('slime', 'sudoku', 'kalimba') };
const helped = { ...regular, moods: [lifted, lifted] };

// At 12:00 the two people differ just in their moods, which turns "week" into "helps". At 18:00
// the stranger has too few plays for "new" and gets "daily".
test.each([
  { hour: 3, who: helped, kind: 'tonight' },
  { hour: 4, who: helped, kind: 'daily' },
  { hour: 12, who: helped, kind: 'helps' },
  { hour: 12, who: regular, kind: 'week' },
  { hour: 17, who: helped, kind: 'helps' },
  { hour: 18, who: regular, kind: 'new' },
  { hour: 18, who: stranger, kind: 'daily' },
  { hour: 20, who: regular, kind: 'tonight' },
])('at $hour:00 the rail is "$kind"', ({ hour, who, kind }) => {
  const rail = contextRail(new Date(2027, 2, 7, hour), who);
  expect(rail.kind).toBe(kind);
  expect(rail.apps.length).toBeGreaterThan(0);
});

test('the evening rail leaves out what the user wants less of; the puzzles begin elsewhere each day', () => {
  const evening = new Date(2027, 2, 7, 22);
  // Without zen-garden, the second entry of the evening list moves up to the front.
  expect(ids(contextRail(evening, { ...stranger, prefs: { 'zen-garden': -1 } }).apps)[0]).toBe('water-ripples');

  const puzzles = (day: number) => ids(contextRail(new Date(2027, 2, day, 8), stranger).apps);
  expect(puzzles(7)).not.toEqual(puzzles(8));
  // Equal sets with unequal order show that the list is rotated, with nothing lost or added.
  expect(new Set(puzzles(7))).toEqual(new Set(puzzles(8)));
  expect(puzzles(7).every((id) => APP_BY_ID[id]?.tags.includes('daily'))).toBe(true);
});

test.each([
  { days: 1, ms: 59_999, words: ['You made time for yourself once this week.', 'A few quiet moments, all yours.'] },
  { days: 3, ms: 5_400_000, lift: 0.24, words: ['You made time for yourself on 3 days.', '1h 30m of calm, all yours.'] },
  { days: 3, ms: 0, lift: 0.25, words: ['You made time for yourself on 3 days.', 'You tended to feel a little lighter after playing.'] },
])('the note about $days days', ({ words, ...week }) => {
  expect(weekWords(week)).toEqual(words);
});
