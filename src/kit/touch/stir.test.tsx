/*
 * Checks the two hooks that depend on when somebody last stirred: one lets the screen go dark, the
 * other holds back what shines. The sign of life is a letter typed into a real `TextField`, so its
 * tie to `stir` is tested as well. The clock is fake, and minutes and hours pass at once.
 */
import { TextInput } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { isWatched } from '@/platform/watched';
import { TextField } from '../controls/TextField';
import { renderHook } from '../hook.testing';
import { useOnceAwake, useRestAfter } from './stir';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));

/** A letter from an on-screen keyboard, which gives no touches. */
function writing() {
  let screen: ReactTestRenderer | undefined;
  act(() => {
    screen = create(<TextField label="Wish" />);
  });
  return () => act(() => screen?.root.findByType(TextInput).props.onChange({}));
}

test('once it is over the screen may go dark after a minute, but not under somebody who writes', () => {
  jest.useFakeTimers();
  const type = writing();
  const screen = renderHook<void, boolean>((over) => useRestAfter(60_000, over), false);
  const after = (ms: number) => screen.act(() => jest.advanceTimersByTime(ms));
  // Eight hours change nothing while `over` is false, for no timer runs yet. The minute is counted
  // from the rerender below.
  after(8 * 3_600_000);
  expect(isWatched()).toBe(true);
  screen.rerender(true);
  after(55_000);
  expect(isWatched()).toBe(true);
  type();
  // 110 seconds after the end, but 55 after the letter. Ten more make 65, and the check that runs
  // every five seconds finds the minute full.
  after(55_000);
  expect(isWatched()).toBe(true);
  after(10_000);
  expect(isWatched()).toBe(false);
  type();
  expect(isWatched()).toBe(true);
  screen.unmount();
});

test('what shines waits for somebody who has fallen asleep', () => {
  jest.useFakeTimers();
  const type = writing();
  type();
  const screen = renderHook<boolean, boolean>(useOnceAwake, false);
  screen.rerender(true);
  expect(screen.result).toBe(true);
  screen.rerender(false);
  // Ten minutes are far beyond `ASLEEP_MS`, so being wanted again is not enough and the next
  // letter has to wake it.
  screen.act(() => jest.advanceTimersByTime(600_000));
  screen.rerender(true);
  expect(screen.result).toBe(false);
  type();
  expect(screen.result).toBe(true);
});
