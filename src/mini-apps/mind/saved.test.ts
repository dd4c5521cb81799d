import type { Likeness } from '@/kit/memory/likeness';
import { readSavedState } from '@/kit/memory/savedState';
import { storage } from '@/platform/storage';
import * as affirmations from './affirmations/deck';
import * as focus from './focus-timer/timer';
import * as selfCare from './self-care-wheel/record';
import * as thoughts from './thought-record/draft';
import * as worries from './worry-time/record';

const worry = { id: 'a', text: 'The noise the car makes', at: 1, kept: 0 };
const plan = { id: 'b', worry: worry.text, step: 'Ring the garage', at: 1 };
const session = { at: 1, task: 'Letters', min: 25 };
const own = { id: 'mine-a', text: 'I am here.' };

type Case = {
  id: string;
  first: object;
  usable: Readonly<Partial<Record<string, Likeness>>>;
  field: string;
  good: unknown;
  bad: unknown[];
};

const CASES: Case[] = [
  { id: 'worry-time', first: worries.INITIAL, usable: worries.USABLE, field: 'worries', good: worry, bad: [null, { ...worry, text: 5 }] },
  { id: 'worry-time', first: worries.INITIAL, usable: worries.USABLE, field: 'plans', good: plan, bad: ['', { ...plan, at: 1e20 }] },
  { id: 'focus-timer', first: focus.NEW_TIMER, usable: focus.USABLE, field: 'log', good: session, bad: [null, { at: 1 }] },
  { id: 'affirmations', first: affirmations.NEW_DECK, usable: affirmations.USABLE, field: 'mine', good: own, bad: [own.text, { id: 'b' }] },
  { id: 'self-care-wheel', first: selfCare.NEW_RECORD, usable: selfCare.USABLE, field: 'tried', good: 7, bad: [null, 1e9, 1.5] },
];

const KEY = 'ombri.save.';
const stored = async (key: string) => JSON.parse((await storage.getItem(KEY + key)) ?? 'null');

test.each(CASES)('$id loses a broken item of its $field, and nothing else', async ({ id, first, usable, field, good, bad }) => {
  await storage.setItem(KEY + id, JSON.stringify({ ...first, [field]: [bad[0], good, ...bad.slice(1)] }));
  expect(await readSavedState(id, first, usable as object)).toEqual({ ...first, [field]: [good] });
});

test.each([
  { id: 'thought-record:draft', first: thoughts.EMPTY, usable: thoughts.USABLE, words: { thought: 'I will fail' } },
  { id: 'affirmations', first: affirmations.NEW_DECK, usable: affirmations.USABLE, words: { mine: [own] } },
])('a record of $id with another version is set aside, not lost', async ({ id, first, usable, words }) => {
  const later = { ...first, v: 2, ...words };
  await storage.setItem(KEY + id, JSON.stringify(later));
  expect(await readSavedState<object>(id, first, usable as object)).toEqual(first);
  await new Promise((resolve) => setTimeout(resolve));
  const copies = await Promise.all([`${id}.unread`, `${id}.unread.2`].map(stored));
  expect(copies).toContainEqual(later);
});

test('a timer of no minutes, or of a million, has its usual length', () => {
  const cfg = { ...focus.NEW_TIMER.cfg, focus: 0, short: 1e6, long: 20 };
  expect(focus.mended({ ...focus.NEW_TIMER, cfg }).cfg).toEqual({ ...focus.NEW_TIMER.cfg, long: 20 });
});
