/*
 * Runs the whole desk stretch screen on fake timers and checks it by what a user would notice: the
 * sounds, second by second, and the saved totals. `open` has to come first, as it renders the
 * screen and plays the part of the layout; `tap` and `hear` then work on the shared `screen`. The
 * streak rule is tested directly, without a screen.
 */
import { act, create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import { clearPersistentCache, playSound } from '@/kit';
import { storage } from '@/platform/storage';
import DeskStretch from './index';
import { streakOn } from './useStretch';

// Jest lifts these mocks above the imports, so the screen is loaded with them. `Stage` multiplies
// by `TALLEST`, so the mock must supply a number.
jest.mock('./StretchScene', () => ({ StretchScene: () => null, TALLEST: 0.92 }));
jest.mock('../Ring', () => ({ Ring: ({ children }: { children: unknown }) => children }));
jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('@/kit/canvas/scene', () => ({ useFrames: () => {} }));
jest.mock('@/kit', () => ({
  ...jest.requireActual('@/kit'),
  playSound: jest.fn(),
  useSounds: () => {},
  ResultSheet: () => null,
}));

let screen: ReactTestRenderer;

function open() {
  act(() => {
    screen = create(<DeskStretch />);
  });
  const layout = { width: 412, height: 863 };
  // Nothing is measured in the test renderer, so the sizes are handed out by hand. Taking host
  // elements only keeps a handler from being called again through the components that pass it
  // down.
  const measured = screen.root.findAll(({ type, props }) => typeof type === 'string' && props.onLayout);
  act(() => {
    for (const view of measured) view.props.onLayout({ nativeEvent: { layout } });
  });
}

async function tap(label: string) {
  const isButton = ({ props }: ReactTestInstance) => props.accessibilityLabel === label && props.onPress;
  act(() => screen.root.findAll(isButton)[0].props.onPress());
  await act(() => jest.advanceTimersByTimeAsync(0));
}

/** Lets seconds pass, and tells in which of them which sounds began. */
async function hear(seconds: number) {
  const heard: string[] = [];
  for (let second = 0; second < seconds; second++) {
    await act(() => jest.advanceTimersByTimeAsync(1000));
    // Calls are cleared after each second, so a sound is listed once, under the second in which it
    // began.
    heard.push(...jest.mocked(playSound).mock.calls.map(([name]) => `${second + 1} ${name}`));
    jest.mocked(playSound).mockClear();
  }
  return heard;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  clearPersistentCache();
});
// A streak case that runs on its own has opened no screen.
afterEach(() => act(() => screen?.unmount()));

test('a stretch of two sides and one whose circles turn, as they are heard', async () => {
  open();
  await hear(1);
  await tap('Start stretching');
  expect(jest.mocked(playSound).mock.calls).toEqual([['bell-soft', { volume: 0.6 }]]);
  jest.mocked(playSound).mockClear();
  // The first side lasts 15 seconds, with a tick in each of the three before its end, and the
  // chime leads over to the other side.
  expect(await hear(16)).toEqual(['12 tick', '13 tick', '14 tick', '15 chime-high']);
  for (let step = 1; step < 14; step++) await tap('Next stretch');
  jest.mocked(playSound).mockClear();
  // This one lasts 20 seconds and chimes halfway, where the circles turn.
  expect(await hear(20)).toEqual(['10 chime-high', '17 tick', '18 tick', '19 tick', '20 bell-soft']);
});

test('a skipped routine counts as a whole one, and one that is left does not', async () => {
  open();
  await hear(1);
  await tap('Start stretching');
  await hear(1);
  await tap('Next stretch');
  await tap('Back to routine list');
  await hear(1);
  expect(await storage.getItem('ombri.save.desk-stretch')).toBeNull();
  await tap('Start stretching');
  await hear(1);
  for (let step = 0; step < 20; step++) await tap('Next stretch');
  await hear(1);
  // The full five minutes are booked, though only seconds have passed, and taps beyond the last
  // step add no second session.
  expect(JSON.parse((await storage.getItem('ombri.save.desk-stretch')) ?? '')).toMatchObject({ sessions: 1, ms: 300_000, streak: 1 });
});

test.each([
  { lastDay: null, streak: 1 },
  { lastDay: '2026-03-09', streak: 4 },
  { lastDay: '2026-03-08', streak: 5 },
  { lastDay: '2026-03-07', streak: 1 },
])('after four days until $lastDay, a routine on 9 March makes $streak', ({ lastDay, streak }) => {
  // Half past midnight shows that calendar days count: the 8th is yesterday and makes 5, the 9th
  // itself leaves 4, and a gap or no day starts again at 1.
  expect(streakOn(new Date(2026, 2, 9, 0, 30), { lastDay, streak: 4 })).toBe(streak);
});
