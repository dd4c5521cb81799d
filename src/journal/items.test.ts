/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import type { GratitudeEntry, JournalEntry, MoodEntry, StressCheckEntry, ThoughtEntry } from '@/kit/memory/journal';
import {
  buildItems,
  filterItems,
  itemOf,
  type JournalItem,
  type JournalKind,
  previewOf,
  sectionsOf,
  stressChange,
  stressLevel,
  titleOf,
} from './items';

const at = (...[month, day, hour = 12, minute = 0]: number[]) => new Date(2027, month - 1, day, hour, minute).getTime();
const kept = { id: 'mymood1', at: at(3, 5) };
const mood = (fields: Partial<MoodEntry>): JournalItem => itemOf('mood', { mood: 4, emotions: [], source: 'today', ...kept, ...fields });
const entry = (fields: Partial<JournalEntry>): JournalItem =>
  itemOf('entry', { text: 'Slow rain', source: 'daily-journal', ...kept, ...fields });
const thanks = (fields: Partial<GratitudeEntry>): JournalItem => itemOf('gratitude', { text: 'Tea', ...kept, ...fields });
const stress = (fields: Partial<StressCheckEntry>): JournalItem =>
  itemOf('stress', { score: 20, max: 40, kind: 'pss-10', ...kept, ...fields });
const thought = (fields: Partial<ThoughtEntry>): JournalItem =>
  itemOf('thought', {
    ...{ situation: '', thought: '', emotion: '', balanced: '', evidenceFor: '', evidenceAgainst: '' },
    ...{ intensityBefore: 80, intensityAfter: 20, distortions: [] },
    ...kept,
    ...fields,
  });

test.each([
  [
    mood({ afterPlay: true, source: 'bubble-wrap', before: 2, emotions: ['calm'], note: ' ok ' }),
    'Feeling good',
    'After Bubble Wrap, from low — calm — ok',
  ],
  [mood({ afterPlay: true, source: 'bubble-wrap' }), 'Feeling good', 'After Bubble Wrap'],
  [mood({ afterPlay: true, source: 'gone-by-now', before: 2 }), 'Feeling good', 'Checked in'],
  [mood({ mood: 7, source: 'bubble-wrap', note: ' ' }), 'Feeling great', 'Checked in'],
  [thanks({}), 'Grateful for', 'Tea'],
  [entry({ prompt: '  ' }), 'Journal entry', 'Slow rain'],
  [entry({ prompt: ' What helped? ' }), 'What helped?', 'Slow rain'],
  [thought({ situation: 'Late', thought: ' I fail ', balanced: ' One train ' }), 'Late', '“I fail” → One train'],
  [thought({ thought: 'I fail' }), 'Thought record', '“I fail”'],
  [thought({ balanced: 'One train', emotion: 'sad' }), 'Thought record', 'One train'],
  [thought({ emotion: 'sad' }), 'Thought record', 'sad'],
  [thought({}), 'Thought record', 'Reflected on a thought'],
  [stress({}), 'Moderate stress · 20/40', 'Stress Check'],
  [stress({ score: 3, max: 3, kind: 'sos-calm' }), 'High stress · 3/3', 'SOS Calm'],
])('%j', (item, title, preview) => {
  expect([titleOf(item), previewOf(item)]).toEqual([title, preview]);
});

test('the newest comes first, and records of one moment keep the order of their lists', () => {
  const feeling = { ...kept, mood: 3, emotions: [], source: 'today' };
  const items = buildItems({
    moods: [
      { ...feeling, id: 'b' },
      { ...feeling, id: 'a' },
    ],
    gratitude: [
      { text: 'Tea', id: 'new', at: kept.at + 1 },
      { text: 'Rain', id: 'c', at: kept.at },
    ],
    entries: [],
    thoughts: [],
    stressChecks: [{ ...kept, id: 'd', score: 1, max: 3, kind: 'sos-calm' }],
  });
  expect(items.map(({ id }) => id)).toEqual(['new', 'b', 'a', 'c', 'd']);
});

describe('searching', () => {
  const items = [
    mood({ mood: 3, emotions: ['Tired', 'Calm'], note: 'İstanbul, a café', source: 'emotion-wheel' }),
    thanks({ at: at(3, 6, 0, 5) }),
    entry({ at: at(3, 5, 23, 55) }),
    stress({}),
  ];
  const found = (query: string, kind: JournalKind | 'all' = 'all', day?: string) =>
    filterItems(items, kind, query, day).map((item) => item.kind);

  test.each([
    { query: ' Grateful ', kinds: ['gratitude'] },
    { query: 'okay', kinds: ['mood'] },
    { query: 'tired calm', kinds: ['mood'] },
    { query: 'EMOTION-WHEEL', kinds: ['mood'] },
    { query: '20/40', kinds: ['stress'] },
    { query: 'cafe\u0301', kinds: ['mood'] }, // an é of two signs
    { query: 'cafe', kinds: [] },
    { query: 'my', kinds: [] }, // stands in every id
    { query: '80', kinds: [] },
    { query: '  ', kinds: ['mood', 'gratitude', 'entry', 'stress'] },
  ])('"$query" finds $kinds', ({ query, kinds }) => expect(found(query)).toEqual(kinds));

  test('kind and day narrow it down', () => {
    expect(found('', 'all', '2027-03-05')).toEqual(['mood', 'entry', 'stress']);
    expect(found('', 'entry', '2027-03-05')).toEqual(['entry']);
    expect(found('', 'entry', '2027-03-06')).toEqual([]);
  });

  test('each day has its section, also across midnight', () => {
    const days = sectionsOf(
      [items[1], items[2], items[0], entry({ at: at(2, 20) }), entry({ at: at(2, 20, 1) - 366 * 86_400_000 })],
      at(3, 6, 9),
    );
    expect(days.map(({ key, title, data }) => [key, title, data.length])).toEqual([
      ['2027-03-06', 'Today', 1],
      ['2027-03-05', 'Yesterday', 2],
      ['2027-02-20', 'Saturday, February 20', 1],
      ['2026-02-19', 'Thursday, February 19, 2026', 1],
    ]);
  });
});

test.each([
  { score: 13, max: 40, label: 'Low stress' },
  { score: 14, max: 40, label: 'Moderate stress' },
  { score: 26, max: 40, label: 'Moderate stress' },
  { score: 27, max: 40, label: 'High stress' },
  { score: 1, max: 3, label: 'Low stress' },
  { score: 2, max: 3, label: 'Moderate stress' },
  { score: 5, max: 0, label: 'Low stress' },
])('$score of $max is $label', ({ label, ...check }) => expect(stressLevel(check).label).toBe(label));

test('stress checks of different kinds are compared by their share', () => {
  const calm = { ...kept, score: 1, max: 3, kind: 'sos-calm' as const };
  const scale = { ...kept, score: 20, max: 40, kind: 'pss-10' as const };
  expect(stressChange(scale, calm)).toBe('Higher than last time');
  expect(stressChange(calm, scale)).toBe('Lower than last time');
  expect(stressChange({ ...scale, score: 21 }, scale)).toBe('About the same as last time');
});
