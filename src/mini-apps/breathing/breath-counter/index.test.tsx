/*
 * Plays whole sessions on the breath counter with a fake clock and looks at the labels, the result
 * sheet and what has been saved. `open` mounts the screen, gives it a size and returns helpers
 * that look up the props anew at each call. That matters because the handlers hold the count of
 * the render they come from.
 */
import 'react-native-gesture-handler/jestSetup';
import { act, create, type ReactTestInstance } from 'react-test-renderer';
import { APP_BY_ID } from '@/catalog';
import { Button, clearPersistentCache, MiniAppContext, ResultSheet, useStats } from '@/kit';
import { FontIcon } from '@/kit/controls/fontIcon';
import { dayKey } from '@/kit/time/days';
import { storage } from '@/platform/storage';
import BreathCounter from '.';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
// Stands in for the canvas drawing. The screen takes both numbers from this module, so they have
// to be here.
jest.mock('./Mala', () => ({ BEADS: 10, MIDDLE: 0.42, Mala: () => null }));

beforeAll(FontIcon.loadFont);

async function open() {
  jest.useFakeTimers();
  // Forgets what earlier mounts have kept in memory.
  clearPersistentCache();
  let screen: { root: ReactTestInstance } | undefined;
  await act(async () => {
    screen = create(
      <MiniAppContext value={APP_BY_ID['breath-counter']}>
        <BreathCounter />
      </MiniAppContext>,
    );
  });
  const { root } = screen as { root: ReactTestInstance };
  act(() => {
    // The test renderer lays nothing out, so each host view that asks for its size is told one.
    for (const view of root.findAll(({ type }) => typeof type === 'string'))
      view.props.onLayout?.({ nativeEvent: { layout: { x: 0, y: 0, width: 360, height: 560 } } });
  });
  const area = () => root.findAll(({ props }) => props.onPressIn && /^Count a breath/.test(props.accessibilityLabel))[0]?.props;
  const button = (label: string) => root.findAllByType(Button).find(({ props }) => props.label === label)?.props;
  const result = () => root.findByType(ResultSheet).props;
  return {
    area,
    button,
    result,
    press: (label: string) => act(() => button(label)?.onPress()),
    // A finger gives both events, and a breath must count once: twelve breaths have to come out as
    // 12, not 24.
    breathe: (times: number, ms = 4000) => {
      for (let i = 0; i < times; i++) {
        act(() => jest.advanceTimersByTime(ms));
        act(() => area()?.onPressIn());
        act(() => area()?.onPress());
      }
    },
  };
}

test('ten breaths are a round, a lost count loses only the count, and the result stands until its sheet has gone', async () => {
  const { area, button, result, press, breathe } = await open();
  expect([button('Lost count')?.disabled, button('Finish')?.disabled]).toEqual([true, true]);
  // Ten fill a round and two begin the next.
  breathe(12);
  expect(area()?.accessibilityLabel).toBe('Count a breath. Current count 2 of 10');
  press('Lost count');
  breathe(1);
  expect(area()?.accessibilityLabel).toBe('Count a breath. Current count 1 of 10');

  press('Finish');
  // Thirteen breaths lie twelve gaps of four seconds apart, which makes 48 seconds: the time
  // before the first breath does not count. The lost count has taken neither breaths nor the round
  // away.
  const counted = {
    title: 'Beautifully counted',
    subtitle: '0:48 of quiet attention',
    newBest: true,
    stats: [
      { label: 'Breaths', value: 13 },
      { label: 'Rounds', value: 1 },
      { label: 'Minutes', value: '<1' },
    ],
  };
  expect(result()).toMatchObject({ ...counted, visible: true });
  act(() => result().primary.onPress());
  // The count is already back at zero here, yet the closing sheet must still show the old numbers.
  expect(result()).toMatchObject({ ...counted, visible: false });
  expect([area()?.accessibilityLabel, button('Finish')?.disabled]).toEqual(['Count a breath. Current count 0 of 10', true]);

  // Lets timers and promises run before the storage is read.
  await act(() => jest.advanceTimersByTimeAsync(500));
  const stored = async (key: string) => JSON.parse((await storage.getItem(`ombri.save.${key}`)) ?? '{}');
  expect(await stored('breath-counter')).toMatchObject({ breaths: 13, rounds: 1, bestRounds: 1 });
  expect(await stored('b01-breathe:days')).toEqual({ v: 1, days: { [dayKey()]: { ms: 48_000, sessions: 1 } } });
  expect(useStats.getState().best['b01-breathe:streak']).toBe(1);
});
