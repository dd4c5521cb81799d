/*
 * Checks how visits are booked per mini-app and per day, how long a visit lasts, and how bests and
 * streaks are found. Completions come from the progress store, so both stores are set back before
 * each test. Date and timers are faked: moving the date alone and moving the timers are different
 * things here, and several tests depend on that.
 */
import { AppState } from 'react-native';
import { dayKey } from '../time/days';
import { useProgress } from './progress';
import { foregroundMs, setSessionFlush, streakFrom, useStats } from './stats';

const changeState = (state: string) => {
  // Calls every listener registered with AppState so far, since the code under test added its own
  // when it was loaded.
  for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) (listener as (state: string) => void)(state);
};
const MINUTE = 60_000;
const { recordSession, submitBest } = useStats.getState();

beforeEach(async () => {
  // Months count from 0, so this is noon on 8 March 2026, the day that `booked` calls today.
  jest.useFakeTimers({ now: new Date(2026, 2, 8, 12) });
  await jest.advanceTimersByTimeAsync(0);
  useStats.setState(useStats.getInitialState(), true);
  useProgress.getState().reset();
  // Takes away the flush of the test before, which might report a completion in the middle of this
  // one.
  setSessionFlush(() => {});
});

describe('a visit', () => {
  const booked = () => {
    const { recents, plays, days } = useStats.getState();
    return { recents, play: plays.ripple, today: days['2026-03-08'], tomorrow: days['2026-03-09'] };
  };

  test('that was short and completed nothing is only remembered as recent', () => {
    expect(recordSession('ripple', 2999, 0)).toBeUndefined();
    // toEqual ignores undefined fields, so this also says that no play and no day was booked.
    expect(booked()).toEqual({ recents: ['ripple'] });
  });

  test('that was short counts if the game reports a completion when it closes', () => {
    setSessionFlush(() => useProgress.getState().recordComplete('ripple'));
    recordSession('ripple', 2000, 0);
    expect(booked()).toMatchObject({ play: { count: 1, totalMs: 2000, completed: 1 }, today: { ms: 2000, sessions: 1, completed: 1 } });
    setSessionFlush(() => {});
    // The last argument is the number of completions when the visit began. Above it was 0 and the
    // flush made it 1, so one was booked; here it is 1 already and `completed` stays 1.
    recordSession('ripple', 5000, 1);
    expect(booked()).toMatchObject({ play: { count: 2, totalMs: 7000, completed: 1 }, today: { ms: 7000, sessions: 2, completed: 1 } });
  });

  test('that goes on after it was booked stays one visit, and is one of each day that it reaches', () => {
    let visit = recordSession('ripple', 60_000, 0);
    useProgress.getState().recordComplete('ripple');
    // The time is that of the whole visit so far, not what was added. Handing back the earlier
    // result makes the total 90,000 ms and not 150,000, and the count stays 1.
    visit = recordSession('ripple', 90_000, 0, visit);
    expect(booked()).toMatchObject({ play: { count: 1, totalMs: 90_000, completed: 1 }, today: { ms: 90_000, sessions: 1, completed: 1 } });

    // Noon and 13 hours is one in the morning of 9 March.
    jest.setSystemTime(Date.now() + 13 * 3_600_000);
    visit = recordSession('ripple', 92_000, 0, visit); // a look is no visit, the next morning either
    expect(booked().tomorrow).toBeUndefined();
    // The 2,000 ms of the look aren't lost: the new day gets 100,000 - 90,000 = 10,000 ms.
    recordSession('ripple', 100_000, 0, visit);
    expect(booked()).toMatchObject({
      play: { count: 1, totalMs: 100_000, completed: 1 },
      tomorrow: { ms: 10_000, sessions: 1, completed: 0 },
    });
  });

  test('lasts as long as the app is in front, whatever becomes of the date', () => {
    const start = foregroundMs();
    jest.advanceTimersByTime(2 * MINUTE);
    // Moves the date by a year but no timer, so a length taken from the date would be far too
    // long.
    jest.setSystemTime(Date.now() + 365 * 24 * 60 * MINUTE);
    changeState('inactive');
    changeState('background');
    jest.advanceTimersByTime(4 * MINUTE);
    expect(foregroundMs() - start).toBe(2 * MINUTE);
    changeState('active');
    jest.advanceTimersByTime(4 * MINUTE);
    // 2 minutes before and 4 after; the 4 in the background don't count.
    expect(foregroundMs() - start).toBe(6 * MINUTE);
  });

  test('puts its mini-app first among the 24 latest', () => {
    for (let i = 0; i < 25; i++) recordSession(`app-${i}`, 5000, 0);
    recordSession('app-9', 5000, 0);
    const { recents } = useStats.getState();
    // app-0 dropped out when the 25th came. app-9 moved to the front instead of standing there
    // twice, so app-24 is second and app-1 still last.
    expect([recents.length, new Set(recents).size, recents[0], recents[1], recents.at(-1)]).toEqual([24, 24, 'app-9', 'app-24', 'app-1']);
  });
});

// A first value is a best whatever it is, and an equal one is not, so a tie isn't celebrated
// again.
test.each([
  { best: undefined, value: 3, lowerIsBetter: true, isNew: true },
  { best: 3, value: 3, lowerIsBetter: false, isNew: false },
  { best: 3, value: 4, lowerIsBetter: false, isNew: true },
  { best: 3, value: 4, lowerIsBetter: true, isNew: false },
  { best: 3, value: 2, lowerIsBetter: true, isNew: true },
])('$value after $best is a new best: $isNew (lower is better: $lowerIsBetter)', ({ best, value, lowerIsBetter, isNew }) => {
  if (best !== undefined) submitBest('ripple', best);
  expect(submitBest('ripple', value, lowerIsBetter)).toBe(isNew);
  expect(useStats.getState().best.ripple).toBe(isNew ? value : best);
});

// Today may still be missing without ending a streak, as in the first row; with yesterday missing
// too it is 0.
test.each([
  { daysAgo: [1, 2, 3], streak: 3 },
  { daysAgo: [0, 1, 3], streak: 2 },
  { daysAgo: [2, 3], streak: 0 },
])('visits $daysAgo days ago make a streak of $streak', ({ daysAgo, streak }) => {
  // Each day holds 0 here, so having the key is enough to count. The dates go back by day of the
  // month, not by 24 hours, so a clock change can't shift them.
  expect(streakFrom(Object.fromEntries(daysAgo.map((days) => [dayKey(new Date(2026, 2, 8 - days)), 0])))).toBe(streak);
});
