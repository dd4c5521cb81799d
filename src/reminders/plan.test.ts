/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { CUES, REMINDER_COPY, WELCOME_COPY } from './copy';
import { copyIndex, fill, lineFor, planReminders, type ReminderPlanInput, type ReminderPrefs, settle } from './plan';
import { canSnoozeLater, clampAwake, cueNear, snoozeAt, weekdaysLabel } from './times';

const HOUR = 3_600_000;
/**
 * Months count from 1 here, and the time is local, so the same expectations can hold in both time
 * zones.
 */
const at = (...[month, day, hour = 0, minute = 0, second = 0]: number[]) => new Date(2026, month - 1, day, hour, minute, second).getTime();
const NOW = at(12, 17, 10); // a Thursday

const OFF: ReminderPrefs = {
  ...{ reminderOn: false, puzzleOn: false, windDownOn: false, weeklyOn: false, welcomeBackOn: false },
  ...{ reminderAt: 1140, windDownAt: 1290, reminderCue: 'custom', reminderDays: [0, 1, 2, 3, 4, 5, 6] },
};

/** "daily 17 19:00" for each reminder planned. */
function plan(prefs: Partial<ReminderPrefs>, rest: Partial<ReminderPlanInput> = {}) {
  // With nothing ignored, the budget is three reminders, not counting welcomes; the rows with
  // ignored: 2 leave room for one.
  const input = { now: NOW, visitedToday: false, sent: [], ignored: 0, paused: false, link: () => ({ url: '/', app: 'Slime' }) };
  return planReminders({ ...input, ...rest, prefs: { ...OFF, ...prefs } }).map(({ type, at }) => {
    // toISOString writes UTC, so the offset is taken off first to print the time on the wall: in
    // Berlin in December, 19:00 is 18:00 UTC, and taking off -60 minutes brings back 19:00.
    const [, date, time] = /-(\d+)T(\d+:\d+)/.exec(new Date(at - new Date(at).getTimezoneOffset() * 60_000).toISOString()) ?? [];
    return `${type} ${date} ${time}`;
  });
}

const all = { reminderOn: true, windDownOn: true, weeklyOn: true, welcomeBackOn: true };
const snooze = { type: 'daily' as const, at: at(12, 18, 19), copyId: 'daily-1', title: 'Here whenever', body: 'Kept', url: '/play/slime' };
const threeDays = ['daily 17 19:00', 'daily 18 19:00', 'daily 19 19:00'];
const welcomes = ['welcome 21 19:00', 'welcome 27 19:00'];

// With everything on, a day may hold two reminders, and the budget of three goes to both of the
// 17th and the daily one of the 18th, so the wind-down of the 18th is dropped; welcomes cost no
// budget. On the full Sunday, weekly and daily outrank the wind-down, although the result is then
// listed by time.
test.each<[string, Partial<ReminderPrefs>, Partial<ReminderPlanInput>, string[]]>([
  ['everything on', all, {}, ['daily 17 19:00', 'winddown 17 21:30', 'daily 18 19:00', ...welcomes]],
  ['a visit today, one ignored', all, { visitedToday: true, ignored: 1 }, ['winddown 17 21:30', 'daily 18 19:00', ...welcomes]],
  ['paused', all, { paused: true }, []],
  ['three ignored', all, { ignored: 3 }, welcomes],
  ['only daily', { reminderOn: true }, {}, threeDays],
  ['a visit today', { reminderOn: true }, { visitedToday: true }, ['daily 18 19:00', 'daily 19 19:00', 'daily 20 19:00']],
  ['chosen days', { reminderOn: true, reminderDays: [1, 4] }, {}, ['daily 17 19:00', 'daily 21 19:00']],
  ['an early wish', { reminderOn: true, reminderAt: 360 }, { ignored: 2 }, ['daily 18 08:00']],
  ['a late wish', { reminderOn: true, reminderAt: 1380 }, { ignored: 2 }, ['daily 17 21:30']],
  ['a late wind-down', { windDownOn: true, windDownAt: 1380 }, { ignored: 2 }, ['winddown 17 23:00']],
  ['less than a minute left', { reminderOn: true }, { now: at(12, 17, 18, 59, 30), ignored: 2 }, ['daily 18 19:00']],
  ['daily and puzzle', { reminderOn: true, puzzleOn: true }, {}, ['daily 17 19:00', 'puzzle 18 19:00', 'daily 19 19:00']],
  ['only puzzle', { puzzleOn: true }, {}, ['puzzle 17 19:00', 'puzzle 18 19:00', 'puzzle 19 19:00']],
  ['a full Sunday', all, { now: at(12, 20, 9), ignored: 1 }, ['weekly 20 18:00', 'daily 20 19:00', 'welcome 24 19:00', 'welcome 30 19:00']],
  ['Sunday of two', { windDownOn: true, weeklyOn: true }, { now: at(12, 20, 9), ignored: 2 }, ['weekly 20 18:00']],
  // Four were sent from the 11th on: each makes room a week later, to the minute.
  [
    'a full week',
    { reminderOn: true },
    { sent: [11, 12, 13, 14].map((day) => at(12, day, 19)) },
    ['daily 18 19:00', 'daily 19 19:00', 'daily 20 19:00'],
  ],
  ['a full week at its end', { welcomeBackOn: true }, { sent: [15, 15, 15, 15].map((day) => at(12, day, 19)) }, ['welcome 27 19:00']],
])('%s', (_, prefs, rest, planned) => expect(plan(prefs, rest)).toEqual(planned));

describe('a reminder put off', () => {
  test('takes the place of its kind on its day, with its own words', () => {
    const link = () => ({ url: '/other' });
    const prefs = { ...OFF, reminderOn: true };
    const planned = planReminders({ now: NOW, prefs, visitedToday: true, sent: [], ignored: 0, paused: false, snooze, link });
    expect(planned[0]).toEqual({ ...snooze, id: 'ombri.daily.2026-12-18' });
    expect(planned[1].url).toBe('/other');
    // The daily reminder is off here, so a day holds one. The one put off is placed first on the
    // 18th and pushes out that day's wind-down.
    expect(plan({ windDownOn: true }, { snooze, visitedToday: true })).toEqual([
      'winddown 17 21:30',
      'daily 18 19:00',
      'winddown 19 21:30',
    ]);
  });

  test('comes even in a full week: it was counted when it first came', () => {
    const sent = [14, 15, 16, 17].map((day) => at(12, day, 8));
    // On the 20th at 19:00 the window of seven days still holds all four; by the 21st, the one
    // from the 14th at 08:00 has left it.
    expect(plan({ reminderOn: true }, { sent })[0]).toBe('daily 21 19:00');
    expect(plan({ reminderOn: true }, { sent, snooze })[0]).toBe('daily 18 19:00');
  });

  test('gives way when its minute has come', () => {
    // Thirty seconds are less than the minute of lead that planReminders asks for, so the one put
    // off is dropped and the day's usual reminder comes back.
    expect(plan({ reminderOn: true }, { snooze: { ...snooze, at: NOW + 30_000 }, ignored: 2 })).toEqual(['daily 17 19:00']);
  });
});

// Each eve is a Saturday, so the second reminder is the first after the change. In the zone where
// a date brings no change, the row checks an ordinary weekend.
test.each([
  { change: 'forward in Berlin', eve: [3, 28] },
  { change: 'back in Berlin', eve: [10, 24] },
  { change: 'forward in New York', eve: [3, 7] },
  { change: 'back in New York', eve: [10, 31] },
])('the time on the wall holds when the clocks go $change', ({ eve: [month, day] }) => {
  // Date carries days over the end of the month: 28 March plus 4 is 1 April, printed as 01.
  const dates = [0, 1, 2, 4, 10].map((days) => String(new Date(2026, month - 1, day + days).getDate()).padStart(2, '0'));
  const [today, next, third, fourth, tenth] = dates;
  const planned = plan({ reminderOn: true, welcomeBackOn: true, reminderAt: 510 }, { now: at(month, day, 7) });
  expect(planned).toEqual([
    `daily ${today} 08:30`,
    `daily ${next} 08:30`,
    `daily ${third} 08:30`,
    `welcome ${fourth} 08:30`,
    `welcome ${tenth} 08:30`,
  ]);
  // Adding 24 hours would not do: from 23:30 on the eve of a spring change, that lands at 00:30
  // two dates on.
  expect(snoozeAt('tomorrow', at(month, day, 23, 30), 1140)).toBe(at(month, day + 1, 19));
});

describe('settling', () => {
  // Ids are places in the argument list, so '2' is the third one given, whatever its time.
  // Negative hours lie ahead.
  const due = (...hoursAgo: number[]) => hoursAgo.map((hours, i) => ({ id: `${i}`, at: NOW - hours * HOUR }));
  // settle goes from oldest to newest. In the third row, the one of 50 hours ago was opened and
  // sets the count to 0, then those of 30 and 7 hours ago raise it to 2. One younger than six
  // hours also sets it to 0, as the fourth row shows.
  test.each([
    ['the last was opened', due(50, 30, 7), ['2'], 1, 0],
    ['all were let pass', due(50, 30, 7), [], 1, 4],
    ['an old one was opened, listed last', due(7, 30, 50), ['2'], 1, 2],
    ['it is fresh', due(2), [], 2, 0],
    ['none is due', due(-2), [], 2, 2],
  ])('%s', (_, pending, opened, ignored, count) => expect(settle(pending, opened, NOW, ignored).ignored).toBe(count));

  test('tells what was sent and what is left', () => {
    const [first, second, third] = due(1, 2, -1);
    expect(settle([first, second, third], [], NOW, 0)).toEqual({ ignored: 0, sent: [second.at, first.at], left: [third] });
  });
});

describe('words', () => {
  const day = new Date(2026, 11, 17);
  test('a day has its line, a Sunday the line of its week', () => {
    // This is day 20804 since 1970. With coffee there are 15 lines, and 20804 % 15 = 14 is the
    // last daily one; without a cue, 20804 % 12 = 8.
    expect(lineFor('daily', copyIndex('daily', day), 'coffee').copyId).toBe('daily-11');
    expect(lineFor('daily', copyIndex('daily', day)).copyId).toBe('daily-8');
    expect(lineFor('daily', 16, 'coffee').copyId).toBe('coffee-1');
    expect(lineFor('winddown', copyIndex('winddown', day)).copyId).toBe('winddown-4');
    expect(lineFor('weekly', copyIndex('weekly', new Date(2026, 11, 20))).copyId).toBe('weekly-2');
    expect(lineFor('puzzle', -1).copyId).toBe('puzzle-9');
    expect(lineFor('welcome', 1).copyId).toBe('welcome-1');
  });

  test('no line is lost, and each reads well without a name', () => {
    const lines = [...Object.values(CUES).flatMap((cue) => cue.lines), ...Object.values(REMINDER_COPY).flat(), ...WELCOME_COPY];
    // 12 cue lines, 42 by kind and two welcomes make 56. A new line needs the number raised, and a
    // repeated title makes the set smaller.
    expect(new Set(lines.map(({ title }) => title)).size).toBe(56);
    for (const { title, body } of lines) expect(fill(title + body)).not.toContain('{');
    expect(fill('{app} is waiting, no rush at all.')).toBe('Something gentle is waiting, no rush at all.');
    expect(fill('Try {app}.', '')).toBe('Try something gentle.');
    expect(fill('Try {app}.', 'Rust & Polish')).toBe('Try Rust & Polish.');
  });
});

test('times of day', () => {
  // 600 and 660 each lie 90 minutes from a cue and take that cue's own time. 900 is 150 minutes
  // from lunch and 180 from home, so it stays custom; 300 does too, but is moved up to 480.
  expect([600, 660, 1200, 900, 300, 1170].map(cueNear)).toEqual([
    { cue: 'coffee', at: 510 },
    { cue: 'lunch', at: 750 },
    { cue: 'bed', at: 1290 },
    { cue: 'custom', at: 900 },
    { cue: 'custom', at: 480 },
    { cue: 'home', at: 1080 },
  ]);
  expect([0, 600, 1439].map(clampAwake)).toEqual([480, 600, 1290]);
  // Later means two hours on, up to 21:30: from 19:30 that just fits, and a minute after it no
  // longer does.
  expect(snoozeAt('later', at(12, 17, 19, 30), 0)).toBe(at(12, 17, 21, 30));
  expect(snoozeAt('later', at(12, 17, 19, 31), 0)).toBeUndefined();
  expect([at(12, 17, 19), at(12, 17, 20)].map(canSnoozeLater)).toEqual([true, false]);
  // Sunday is 0, yet it is named last, and the order in which days were chosen does not matter.
  expect(
    [
      [1, 2, 3, 4, 5],
      [6, 0],
      [0, 3, 1],
      [6, 5, 4, 3, 2, 1, 0],
    ].map(weekdaysLabel),
  ).toEqual(['Weekdays', 'Weekends', 'Mon, Wed, Sun', 'Every day']);
});
