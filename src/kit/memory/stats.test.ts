import { AppState } from 'react-native';
import { dayKey } from '../time/days';
import { useProgress } from './progress';
import { setSessionFlush, streakFrom, useStats } from './stats';

const changeState = (state: string) => {
  for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) (listener as (state: string) => void)(state);
};
const MINUTE = 60_000;
const { recordSession, submitBest } = useStats.getState();

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 8, 12) });
  await jest.advanceTimersByTimeAsync(0);
  useStats.setState(useStats.getInitialState(), true);
  useProgress.getState().reset();
  setSessionFlush(() => {});
});

describe('a visit', () => {
  const booked = () => {
    const { recents, plays, days } = useStats.getState();
    return { recents, play: plays.ripple, day: days['2026-03-08'] };
  };

  test('that was short and completed nothing is only remembered as recent', () => {
    recordSession('ripple', 2999);
    expect(booked()).toEqual({ recents: ['ripple'], play: undefined, day: undefined });
  });

  test('that was short counts if the game reports a completion when it closes', () => {
    jest.setSystemTime(Date.now() + 2000);
    setSessionFlush(() => useProgress.getState().recordComplete('ripple'));
    recordSession('ripple', 2000);
    expect(booked()).toMatchObject({ play: { count: 1, totalMs: 2000, completed: 1 }, day: { ms: 2000, sessions: 1, completed: 1 } });
    recordSession('ripple', 5000, false);
    expect(booked()).toMatchObject({ play: { count: 2, totalMs: 7000, completed: 1 }, day: { ms: 7000, sessions: 2, completed: 1 } });
  });

  test('does not include time away from the app', () => {
    jest.setSystemTime(Date.now() + 2 * MINUTE);
    changeState('inactive');
    changeState('background');
    jest.setSystemTime(Date.now() + 4 * MINUTE);
    changeState('active');
    jest.setSystemTime(Date.now() + 4 * MINUTE);
    recordSession('ripple', 10 * MINUTE);
    expect(booked().play.totalMs).toBe(6 * MINUTE);

    changeState('background');
    jest.setSystemTime(Date.now() + 3 * MINUTE);
    recordSession('ripple', 5 * MINUTE);
    changeState('active');
    expect(booked().play.totalMs).toBe(8 * MINUTE);
  });

  test('puts its mini-app first among the 24 latest', () => {
    for (let i = 0; i < 25; i++) recordSession(`app-${i}`, 5000);
    recordSession('app-9', 5000);
    const { recents } = useStats.getState();
    expect([recents.length, new Set(recents).size, recents[0], recents[1], recents.at(-1)]).toEqual([24, 24, 'app-9', 'app-24', 'app-1']);
  });
});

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

test.each([
  { daysAgo: [1, 2, 3], streak: 3 },
  { daysAgo: [0, 1, 3], streak: 2 },
  { daysAgo: [2, 3], streak: 0 },
])('visits $daysAgo days ago make a streak of $streak', ({ daysAgo, streak }) => {
  expect(streakFrom(Object.fromEntries(daysAgo.map((days) => [dayKey(new Date(2026, 2, 8 - days)), 0])))).toBe(streak);
});
