import 'react-native-gesture-handler/jestSetup';
import { act, create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import { APP_BY_ID } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import { clearPersistentCache, MiniAppContext, playSound, useAmbient } from '@/kit';
import { storage } from '@/platform/storage';
import { cueOf } from './Exercises';
import EyeRelax from './index';
import { blinkAt, dotAt, EXERCISES, K } from './patterns';

jest.mock('./EyeStage', () => ({ EyeStage: () => null }));
jest.mock('../Ring', () => ({ Ring: ({ children }: { children: unknown }) => children }));
jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('@/kit/canvas/scene', () => ({ useSeconds: () => ({ value: 0 }) }));
jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn(), useSounds: () => {}, useAmbient: jest.fn() }));

const KEY = 'ombri.save.eye-relax';
let screen: ReactTestRenderer;

async function open() {
  await act(async () => {
    screen = create(
      <MiniAppContext value={APP_BY_ID['eye-relax'] as CatalogEntry}>
        <EyeRelax />
      </MiniAppContext>,
    );
  });
  const layout = { width: 412, height: 863 };
  const measured = screen.root.findAll(({ type, props }) => typeof type === 'string' && props.onLayout);
  act(() => {
    for (const view of measured) view.props.onLayout({ nativeEvent: { layout } });
  });
  await pass(1);
}

/** At most to the end of one step: the next one only begins when the screen has been drawn again. */
const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
const buttons = (label: string) =>
  screen.root.findAll(({ props }: ReactTestInstance) => props.accessibilityLabel === label && props.onPress);
const tap = (label: string) => act(() => buttons(label)[0].props.onPress());
const says = (text: string) => screen.root.findAll(({ props }) => props.children === text).length > 0;
const heard = () => {
  const names = jest.mocked(playSound).mock.calls.map(([name]) => name);
  jest.mocked(playSound).mockClear();
  return names;
};
const kept = async () => {
  await pass(1);
  return JSON.parse((await storage.getItem(KEY)) ?? '{}');
};

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 8, 8, 30) });
  jest.clearAllMocks();
  clearPersistentCache();
  await storage.removeItem(KEY);
});
afterEach(() => act(() => screen?.unmount()));

test.each([
  { t: 0, open: 1 },
  { t: 2.1, open: 1 },
  { t: 2.35, open: 0 },
  { t: 2.6, open: 1 },
])('after $t s the eye is open to $open', ({ t, open }) => {
  expect(blinkAt(t)).toBeCloseTo(open, 5);
});

test.each([
  { when: 'a swing begins to the right', kind: K.horiz, t: 1.25, at: [190, 200, 1] },
  { when: 'the light goes down first', kind: K.vert, t: 1.25, at: [100, 260, 1] },
  { when: 'the first diagonal ends low', kind: K.diag, t: 1.25, at: [176.5, 242, 1] },
  { when: 'the second one ends high', kind: K.diag, t: 6.25, at: [176.5, 158, 1] },
  { when: 'a circle begins at its top, and is round', kind: K.circle, t: 0, at: [100, 140, 1] },
  { when: 'it runs clockwise', kind: K.circle, t: 1.25, at: [160, 200, 1] },
  { when: 'it has turned back', kind: K.circle, t: 28.75, at: [160, 200, 1] },
  { when: 'an eight turns right and down', kind: K.fig8, t: 0.78125, at: [163.64, 233, 1] },
  { when: 'the light is far', kind: K.nearfar, t: 0, at: [100, 200, 0.45] },
  { when: 'it is near', kind: K.nearfar, t: 5 / 1.2, at: [100, 200, 3.05] },
  { when: 'there is nothing to follow', kind: K.palm, t: 7, at: [100, 200, 1] },
])('$when', ({ kind, t, at }) => {
  dotAt(kind, t, 5, 100, 200, 90, 60, 30).forEach((value, i) => {
    expect(value).toBeCloseTo(at[i], 2);
  });
});

test.each([
  [7900, 'Rub your palms warm, then cup them over your eyes, without touching the lids.'],
  [8200, 'Breathe out…'],
  [10_000, 'Breathe in…'],
  [15_000, 'Breathe out…'],
])('%i ms into palming it says “%s”', (elapsed, cue) => {
  expect(cueOf(EXERCISES[7], { elapsed, dur: 40_000 })).toBe(cue);
});

test('a whole routine, with a pause in it', async () => {
  await open();
  tap('Begin');
  expect(heard()).toEqual(['chime-high']);
  expect(useAmbient).toHaveBeenLastCalledWith('space-drone', 0.28);
  await pass(10);
  tap('Pause');
  expect(useAmbient).toHaveBeenLastCalledWith(null, 0.28);
  await pass(100);
  expect(heard()).toEqual([]);
  tap('Resume');
  await pass(5);
  for (const { name, secs } of EXERCISES.slice(1)) {
    expect(heard()).toEqual(['chime-high']);
    expect(says(name)).toBe(true);
    await pass(secs);
  }
  expect(heard()).toEqual(['bowl-strike']);
  expect(says('Eyes refreshed')).toBe(true);
  expect(await kept()).toMatchObject({ sessions: 1, breaks: 0 });
  tap('Start 20-20-20 timer');
  expect(says('Next eye break in')).toBe(true);
});

test('breaks follow one another, each counted on its day, until the timer is stopped', async () => {
  jest.setSystemTime(new Date(2026, 2, 8, 23, 35));
  await storage.setItem(KEY, JSON.stringify({ v: 1, speed: 'slow', work: 10, breaks: 7, day: '2026-03-07', today: 5 }));
  await open();
  tap('20-20-20 breaks');
  expect(says('10:00')).toBe(true);
  expect(says('0 breaks today')).toBe(true);
  await pass(1);
  tap('Start focus timer');
  expect(heard()).toEqual([]);
  await pass(601);
  expect(heard()).toEqual(['chime']);
  expect(says('Eye break')).toBe(true);
  await pass(20);
  expect(heard()).toEqual(['bell-soft']);
  expect(says('Next eye break in')).toBe(true);
  expect(says('1 break today')).toBe(true);

  tap('Eye exercises');
  await pass(600);
  await pass(20);
  expect(heard()).toEqual(['chime', 'bell-soft']);
  expect(await kept()).toMatchObject({ breaks: 9, day: '2026-03-08', today: 2 });

  tap('20-20-20 breaks');
  await pass(5 * 60);
  expect(says('0 breaks today')).toBe(true);
  tap('Break now');
  await pass(10);
  tap('Stop timer');
  await pass(3600);
  expect(heard()).toEqual(['chime']);
  expect(await kept()).toMatchObject({ breaks: 9 });
});
