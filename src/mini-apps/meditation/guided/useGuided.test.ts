import { playSound } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { plan } from './plan';
import { type GuidedState, useGuided } from './useGuided';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn() }));

const sounds = () => jest.mocked(playSound).mock.calls.map(([name]) => name);
const bell = (name: string) => ({ title: name, lines: [''], bell: name });
const THREE = plan(['one', 'two', 'three'].map(bell), 3);

function open(bells = true) {
  const onFinish = jest.fn();
  const screen = renderHook<GuidedState>(() => useGuided({ bells, onFinish }));
  const pass = (secs: number) => screen.act(() => jest.advanceTimersByTime(secs * 1000));
  /** The phone sleeps: time passes, and no timer runs. */
  const sleep = (secs: number) => jest.setSystemTime(Date.now() + secs * 1000);
  const press = (action: (g: GuidedState) => void) => screen.act(() => action(screen.result));
  return { onFinish, pass, sleep, press, now: () => screen.result };
}

beforeEach(() => {
  jest.useFakeTimers({ now: 0 });
  jest.mocked(playSound).mockClear();
});

test('rings each step that it enters, but after a sleep only the one it wakes in', () => {
  const { press, pass, sleep, now } = open();
  expect(sounds()).toEqual([]);
  press((g) => g.start(THREE));
  expect(sounds()).toEqual(['one']);
  sleep(130);
  pass(0.25);
  expect(sounds()).toEqual(['one', 'three']);
  expect(now()).toMatchObject({ status: 'running', index: 2 });
});

test.each([
  { how: 'played to its end', end: ['one', 'two', 'three', 'bowl-strike'], secs: 180, completed: true },
  { how: 'ended early', end: ['one', 'two'], secs: 90, completed: false },
])('a session $how is reported once', ({ end, secs, completed }) => {
  const { press, pass, onFinish, now } = open();
  press((g) => g.start(THREE));
  pass(90);
  press((g) => g.pause());
  pass(600);
  press((g) => g.resume());
  if (completed) pass(91);
  press((g) => g.end());
  expect(onFinish).toHaveBeenCalledTimes(1);
  expect(onFinish.mock.calls[0][0]).toMatchObject({ secs, completed, total: 180 });
  expect(sounds()).toEqual(end);
  press((g) => g.reset());
  expect(now().status).toBe('idle');
  expect(onFinish).toHaveBeenCalledTimes(1);
});

test('without bells only the end is heard', () => {
  const { press, pass } = open(false);
  press((g) => g.start(THREE));
  pass(181);
  expect(sounds()).toEqual(['bowl-strike']);
});

test('a clock that is set back neither stops a session nor takes from it', () => {
  const { press, pass, sleep, onFinish } = open();
  press((g) => g.start(THREE));
  pass(60);
  sleep(-3600);
  pass(121);
  expect(onFinish.mock.calls).toMatchObject([[{ secs: 180, completed: true }]]);
  expect(Math.abs(onFinish.mock.calls[0][0].endedAt - Date.now())).toBeLessThan(1500);
});
