/*
 * Mounts the name row and the reminders group in the test renderer, works them through their
 * handlers and checks what ends up in the settings store. The reminder service is mocked, so each
 * case decides which permission it answers with. The mounted tree sits in a module variable, so
 * `open` has to run before `call` or `shows`.
 */
import 'react-native-gesture-handler/jestSetup';
import type { ReactElement } from 'react';
import { useSettings } from '@/kit';
import type { SettingsState } from '@/kit/memory/settings';
import { notifPermission, startReminders, syncReminders } from '@/reminders';
import { NameRow } from './NameRow';
import { RemindersGroup } from './RemindersGroup';

type Node = { props: Record<string, (...args: unknown[]) => void> };
type Screen = { root: { findAll(matches: (node: Node) => boolean): Node[] }; unmount(): void; toJSON(): unknown };
const { act, create } = require('react-test-renderer') as {
  act(run: () => unknown): Promise<void>;
  create(element: ReactElement): Screen;
};

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('@/reminders/service', () => ({
  notifPermission: jest.fn(),
  startReminders: jest.fn(),
  syncReminders: jest.fn(async () => {}),
  previewFor: async () => ({ title: '', body: '' }),
}));

let screen: Screen;
const open = (element: ReactElement) =>
  act(async () => {
    screen = create(element);
  });
const shows = (text: string) => JSON.stringify(screen.toJSON()).includes(text);
/**
 * Several nested nodes can carry the same label, so the first one that also has the handler is
 * taken. If there is none, the call throws and the test fails.
 */
const call = (label: string, handler: string, ...args: unknown[]) =>
  act(async () =>
    screen.root.findAll(({ props }) => props.accessibilityLabel === (label as never) && !!props[handler])[0].props[handler](...args),
  );

beforeEach(() => {
  jest.clearAllMocks();
  // `true` replaces the state instead of merging into it, so nothing is left from the case before.
  useSettings.setState(useSettings.getInitialState(), true);
});

// Trimming comes before cutting: the long name has 28 characters and keeps its first 24, up to
// "Aug". Spaces alone leave an empty name, not the earlier "Ada".
test.each([
  { typed: '  Mia ', kept: 'Mia' },
  { typed: '   ', kept: '' },
  { typed: 'Maximiliana Theodora Augusta', kept: 'Maximiliana Theodora Aug' },
])('a name is kept when its row goes away while "$typed" is being typed', async ({ typed, kept }) => {
  useSettings.setState({ name: 'Ada' });
  await open(<NameRow />);
  await call('Name: Ada. Tap to edit', 'onPress');
  await call('Your name', 'onChangeText', typed);
  await act(() => screen.unmount());
  expect(useSettings.getState().name).toBe(kept);
});

/**
 * One press on the weekly switch, once permission is granted, turns on both of these.
 */
const ON = { weeklyOn: true, welcomeBackOn: true };
const OFF = { weeklyOn: false, welcomeBackOn: false };

// A case with `asks` expects that text on the screen and no sync; one without it expects exactly
// one sync. The daily pause asks even with permission granted, so its setting is still off after
// the press.
test.each<{ permission: string; kind: string; before?: Partial<SettingsState>; after: Partial<SettingsState>; asks?: string }>([
  { permission: 'granted', kind: 'Weekly reflection', after: ON },
  { permission: 'denied', kind: 'Weekly reflection', after: OFF, asks: 'A Sunday look back' },
  { permission: 'unavailable', kind: 'Weekly reflection', after: OFF, asks: 'A Sunday look back' },
  { permission: 'granted', kind: 'Daily pause', after: { reminderOn: false }, asks: 'A gentle daily nudge' },
  { permission: 'granted', kind: 'A note after a break', before: ON, after: { ...ON, welcomeBackOn: false } },
])('with permission $permission, the switch of "$kind" leads to $after', async ({ permission, kind, before = {}, after, asks }) => {
  jest.mocked(notifPermission).mockResolvedValue(permission as 'granted');
  useSettings.setState(before);
  await open(<RemindersGroup />);
  await call(kind, 'onPress');
  expect(useSettings.getState()).toMatchObject(after);
  expect(syncReminders).toHaveBeenCalledTimes(asks ? 0 : 1);
  if (asks) expect(shows(asks)).toBe(true);
  // Compared by identity, so the last case, whose `after` is a copy, is left out. Where reminders
  // are turned on, starting them has to come before the sync.
  if (after === ON) {
    const [started] = jest.mocked(startReminders).mock.invocationCallOrder;
    expect(started).toBeLessThan(jest.mocked(syncReminders).mock.invocationCallOrder[0]);
  }
  await act(() => screen.unmount());
});
