import { renderHook } from '@/kit/hook.testing';
import { useSleepTimer } from './useSleepTimer';

const OFF = { minutes: undefined, left: undefined, done: false, fade: 1 };

test('a sleep timer takes the sound along in its last minute', () => {
  jest.useFakeTimers();
  const screen = renderHook(() => useSleepTimer());
  const after = (seconds: number) => screen.act(() => jest.advanceTimersByTime(seconds * 1000));
  expect(screen.result).toMatchObject(OFF);

  screen.act(() => screen.result.start(15));
  expect(screen.result).toMatchObject({ minutes: 15, left: 900_000, done: false, fade: 1 });
  after(840);
  expect(screen.result).toMatchObject({ left: 60_000, fade: 1 });
  after(30);
  expect(screen.result).toMatchObject({ left: 30_000, fade: 0.5, done: false });
  after(30);
  expect(screen.result).toMatchObject({ left: 0, fade: 0, done: true });
  const { renders } = screen;
  after(60);
  expect(screen.renders).toBe(renders);

  screen.act(() => screen.result.start(15));
  expect(screen.result).toMatchObject({ left: 900_000, done: false, fade: 1 });
  screen.act(() => screen.result.start());
  expect(screen.result).toMatchObject(OFF);
});
