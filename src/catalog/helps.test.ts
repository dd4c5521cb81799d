/*
 * Checks when a visit ends with a question and what the answers say about each mini-app. Moods are
 * built by two helpers as plain check-ins or as answers after play, since the code under test
 * treats the two kinds differently. Times are offsets back from one fixed moment that is passed in
 * as the current time, so results do not depend on the clock.
 */
import type { MoodEntry } from '@/kit/memory/journal';
import { APP_BY_ID, recentCheckin, reliefByGame, shouldAsk, skipsHelpAsk, whatHelps } from '.';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const NOW = Date.UTC(2026, 11, 17, 12);

const checkin = (mood: number, ago: number): MoodEntry => ({ id: '', at: NOW - ago, mood, emotions: [], source: 'today' });
/**
 * Spreads a check-in first and then overrides its source. Without `before`, the lift is measured
 * against the usual mood instead.
 */
const answer = (source: string, mood: number, before?: number, ago = 0): MoodEntry => ({
  ...checkin(mood, ago),
  source,
  before,
  afterPlay: true,
});

// Both limits are inclusive: 45,000 ms and a gap of exactly three hours are enough. A last
// question dated in the future must not block new ones.
test.each([
  { visit: 'just short', foregroundMs: 44_999, asks: false },
  { visit: 'long enough', foregroundMs: 45_000, asks: true },
  { visit: 'short but completed', foregroundMs: 10_000, completed: true, asks: true },
  { visit: 'soon after the last question', foregroundMs: HOUR, lastAsk: NOW - 3 * HOUR + MINUTE, asks: false },
  { visit: 'three hours after it', foregroundMs: HOUR, lastAsk: NOW - 3 * HOUR, asks: true },
  { visit: 'after a question that was noted on a wrong date', foregroundMs: HOUR, lastAsk: NOW + 1, asks: true },
  { visit: 'switched off', foregroundMs: HOUR, enabled: false, asks: false },
])('a visit that is $visit: question $asks', ({ asks, visit: _, ...rest }) => {
  expect(shouldAsk({ enabled: true, now: NOW, lastAsk: 0, completed: false, ...rest })).toBe(asks);
});

test('private writing is never asked about', () => {
  const visited = ['reframe-cards', 'paper-shredder', 'self-compassion', 'breathe'];
  // flatMap drops an id that has no entry, because an empty array adds nothing.
  const asked = visited
    .flatMap((id) => APP_BY_ID[id] ?? [])
    .filter((app) => !skipsHelpAsk(app))
    .map(({ id }) => id);
  expect(asked).toEqual(['breathe']);
});

test('only the newest check-in tells the mood before', () => {
  // The slime answer is newer but came after play, so it is passed over. A check-in exactly two
  // hours old still counts.
  expect(recentCheckin([answer('slime', 5), checkin(2, 2 * HOUR)], NOW)).toBe(2);
  // The search stops at the newest check-in; one millisecond over the limit gives undefined.
  expect(recentCheckin([checkin(2, 2 * HOUR + 1), checkin(4, 2 * HOUR + 2)], NOW)).toBeUndefined();
  expect(recentCheckin([], NOW)).toBeUndefined();
});

test('relief is the mean rise, against the usual mood where none was told before', () => {
  const moods = [answer('slime', 5, 3, 5), answer('slime', 4, 4, 9), answer('', 5, 1), answer('harp', 4)];
  // Slime rose by 2 and 0, a mean of 1. Harp has no mood before, so 4 is held against the default
  // of 3, also 1. The tie goes to the higher mean mood, 4.5 over 4. The answer with an empty
  // source is left out.
  expect(reliefByGame(moods, NOW)).toEqual([
    { id: 'slime', n: 2, avgAfter: 4.5, lift: 1, last: NOW - 5 },
    { id: 'harp', n: 1, avgAfter: 4, lift: 1, last: NOW },
  ]);
  // The check-in from 31 days ago is outside the 30-day window, so the usual mood is 2 and harp's
  // lift becomes 4 - 2 = 2, ahead of slime.
  const usual = [checkin(2, HOUR), checkin(5, 31 * 24 * HOUR)];
  expect(reliefByGame([...moods, ...usual], NOW)[0]).toMatchObject({ id: 'harp', lift: 2 });
});

test('what helps must have helped twice', () => {
  const moods = [
    answer('once', 5, 1),
    ...[answer('hardly', 3, 3), answer('hardly', 3, 3)],
    ...[answer('good-anyway', 4, 4), answer('good-anyway', 4, 4)],
    ...[answer('helps', 3, 2), answer('helps', 2, 2)],
  ];
  // 'once' has a single answer and 'hardly' has lift 0 with mean 3, so both fall out. 'helps'
  // passes by its lift of 0.5 despite a mean of 2.5, 'good-anyway' by its mean of 4.
  expect(whatHelps(moods, NOW).map(({ id }) => id)).toEqual(['helps', 'good-anyway']);
  expect(whatHelps(moods, NOW, 1)).toHaveLength(1);
});
