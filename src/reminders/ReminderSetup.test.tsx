/*
 * Drives the form through its accessibility labels, as a user would, and checks what lands in the
 * settings, in the events and in `onDone`. The service is mocked, so each test decides what the
 * phone answers to the request for notifications. The stores are real and are put back before each
 * test.
 */
import type { ReactElement } from 'react';
import { useEvents } from '@/kit/memory/events';
import { useSettings } from '@/kit/memory/settings';
import { ReminderSetup, type ReminderSetupProps } from './ReminderSetup';
import { allowReminders, syncReminders } from './service';

type Node = { props: Record<string, (...args: unknown[]) => void> };
type Screen = { root: { findAll(matches: (node: Node) => boolean): Node[] }; unmount(): void; toJSON(): unknown };
/**
 * The cast describes just the part of the renderer that these tests use.
 */
const { act, create } = require('react-test-renderer') as {
  act(run: () => unknown): Promise<void>;
  create(element: ReactElement): Screen;
};

jest.mock('./service', () => ({
  allowReminders: jest.fn(),
  syncReminders: jest.fn(async () => {}),
  previewFor: async () => ({ title: 'A soft start', body: 'With Slime', app: 'Slime' }),
  openNotificationSettings() {},
}));
const allow = jest.mocked(allowReminders);

let screen: Screen;
const onDone = jest.fn();
const shows = (text: string) => JSON.stringify(screen.toJSON()).includes(text);
/**
 * All labels of one call are pressed in the same `act`, with no wait between them. Naming a label
 * twice therefore makes a double tap, while separate calls let promises and renders settle first.
 */
const press = (...labels: string[]) =>
  act(async () => {
    for (const label of labels)
      screen.root.findAll(({ props }) => props.accessibilityLabel === (label as never) && !!props.onPress)[0].props.onPress();
  });

async function open(props: Partial<ReminderSetupProps> = {}) {
  await act(async () => {
    screen = create(<ReminderSetup type="daily" source="settings" onDone={onDone} {...props} />);
  });
}

afterEach(() => act(() => screen.unmount()));

const offers = () => useEvents.getState().events.map(({ p }) => p);

beforeEach(() => {
  onDone.mockReset();
  // The reset also drops the implementation that an earlier test gave, so the phone says yes
  // unless a test decides otherwise.
  allow.mockReset().mockResolvedValue(true);
  useEvents.setState({ events: [] });
  useSettings.setState(useSettings.getInitialState(), true);
});

test('an accepted offer is kept, planned, and told once', async () => {
  await open({ source: 'offer', initialAt: { cue: 'lunch', at: 750 } });
  // Sunday is 0 and was on, so this tap takes it out of the days.
  await press('Sun');
  // The second tap finds the form already asking and is ignored. So is the "Not now" that follows,
  // as the form is over by then.
  await press('Yes please', 'Yes please');
  await press('Not now');
  expect(useSettings.getState()).toMatchObject({ reminderOn: true, welcomeBackOn: true, reminderCue: 'lunch', reminderAt: 750 });
  expect(useSettings.getState().reminderDays).toEqual([1, 2, 3, 4, 5, 6]);
  expect(syncReminders).toHaveBeenCalled();
  expect(onDone.mock.calls).toEqual([[true]]);
  expect(offers()).toEqual([{ result: 'accepted', type: 'daily', cue: 'lunch', time: 750, source: 'offer' }]);
});

test('a custom time begins at the last moment chosen, and stays in the waking hours', async () => {
  await open();
  await press('Getting into bed');
  // Choosing the custom cue leaves the time alone, so the steps start from the moment of the
  // bedtime cue.
  await press('Custom time');
  await press('30 minutes later');
  await press('30 minutes earlier');
  await press('Turn on');
  expect(useSettings.getState()).toMatchObject({ reminderCue: 'custom', reminderAt: 1260 });
});

// A request that rejects has to end like a plain no, with the same screen and the same event.
test.each([
  ['refuses', async () => false],
  ['fails', () => Promise.reject(new Error('no answer'))],
])('a phone that %s leaves everything as it was', async (_, answer) => {
  allow.mockImplementation(answer);
  await open({ type: 'weekly' });
  expect(shows('Sundays · 6:00 PM')).toBe(true);
  await press('Turn on');
  expect(shows('Notifications are off for Ombri')).toBe(true);
  expect(offers()).toMatchObject([{ result: 'denied', type: 'weekly' }]);
  // The first tap ends the form, so the second must not call `onDone` again.
  await press('Close', 'Close');
  expect(onDone.mock.calls).toEqual([[false]]);
  expect(useSettings.getState()).toMatchObject({ weeklyOn: false, welcomeBackOn: false });
});

test('an answer after the form has gone changes nothing', async () => {
  // Holds the promise's resolver, so that the phone can answer after the form has been unmounted.
  let answer = (_: boolean) => {};
  allow.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  await open();
  await press('Turn on');
  await act(async () => screen.unmount());
  await act(async () => answer(true));
  expect(useSettings.getState().reminderOn).toBe(false);
  expect(onDone).not.toHaveBeenCalled();
});
